#pragma once

#include <algorithm>
#include <cstring>
#include <memory>
#include <span>
#include <string_view>

/// A fixed-size buffer for received bytes that wait to be read.
class NetByteBuffer {
  public:
    static constexpr size_t m_BuferSize = 524288;

    /// Returns space for up to `size` more bytes, less when the buffer is nearly full.
    /// Invalidates what Data() returned before.
    std::span<char> FreeSpace(size_t size) {
        if (m_BuferSize - m_EndPos < size) {
            std::memmove(m_Buffer.get(), m_Buffer.get() + m_BeginPos, GetDataLen());
            m_EndPos = GetDataLen();
            m_BeginPos = 0;
        }
        return {m_Buffer.get() + m_EndPos, std::min(size, m_BuferSize - m_EndPos)};
    }
    /// Call after writing `len` bytes into FreeSpace().
    void Push(size_t len) { m_EndPos += len; }

    std::string_view Data() const { return {m_Buffer.get() + m_BeginPos, GetDataLen()}; }
    size_t GetDataLen() const { return m_EndPos - m_BeginPos; }
    void Pop(size_t size) { m_BeginPos += size; }

  private:
    const std::unique_ptr<char[]> m_Buffer{new char[m_BuferSize]};
    size_t m_BeginPos = 0;
    size_t m_EndPos = 0;
};
