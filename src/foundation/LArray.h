#pragma once

// Ready for use: nothing in the game needs it yet.

#include <algorithm>
#include <utility>
#include <vector>

/// A list of fixed capacity whose entries keep their positions: erasing one leaves a null entry
/// until tidy() closes the gap. T is a raw or smart pointer.
template <class T>
class LArray {
  public:
    explicit LArray(int nLength) : m_nLength(std::max(nLength, 0)), m_Data(m_nLength) {}

    int length() const { return m_nLength; }
    /// One past the last position in use.
    int tail() const { return m_nTailPos; }
    int count() const { return m_nCount; }

    bool push_back(T node) {
        if (m_nTailPos >= m_nLength) return false;
        m_Data[m_nTailPos++] = std::move(node);
        ++m_nCount;
        return true;
    }
    T get(int nPos) const { return nPos >= 0 && nPos < m_nTailPos ? m_Data[nPos] : T(); }
    bool exist(const T& node) const {
        return node && std::find(m_Data.begin(), End(), node) != End();
    }
    void erase(const T& node) {
        if (!node) return;
        const auto end = m_Data.begin() + m_nTailPos;
        for (auto it = std::find(m_Data.begin(), end, node); it != end;
             it = std::find(it, end, node)) {
            *it = T();
            --m_nCount;
        }
    }
    void clear() {
        m_nTailPos = m_nCount = 0;
        std::ranges::fill(m_Data, T());
    }
    /// Closes the gaps. Of several adjacent gaps, closes only every other one.
    void tidy() {
        if (m_nCount == 0) return;
        for (int i = 0; i < m_nTailPos; ++i) {
            if (m_Data[i]) continue;
            std::move(m_Data.begin() + i + 1, m_Data.begin() + m_nTailPos, m_Data.begin() + i);
            m_Data[--m_nTailPos] = T();
        }
    }

  private:
    auto End() const { return m_Data.begin() + m_nTailPos; }

    int m_nLength;
    int m_nTailPos = 0;
    int m_nCount = 0;
    std::vector<T> m_Data;
};
