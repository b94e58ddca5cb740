#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <vector>

/// Bytes that wait for their frame.
struct ILG_Buffer {
    std::vector<uint8_t> data;
    size_t dataLen = 0;  // of them in use
    int32_t frame = 0;
};

/// Buffers of similar sizes, used again and again. Each finds its way back by itself.
class BufferPool {
  public:
    struct Return {
        void operator()(ILG_Buffer* buffer) const;
    };
    using Buffer = std::unique_ptr<ILG_Buffer, Return>;

    static BufferPool& GetInst();
    /// With room for at least so many bytes.
    Buffer GetBuffer(size_t size);

  private:
    static constexpr size_t POOL_SIZE_GROW = 50, MAX_POOL_COUNT = 1000;

    std::vector<std::unique_ptr<ILG_Buffer>> m_Root[MAX_POOL_COUNT];  // by size
};
