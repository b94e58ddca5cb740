#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <vector>

/// The bytes of a received battle frame.
struct ILG_Buffer {
    std::vector<uint8_t> data;
    size_t dataLen = 0;  // the part of `data` in use
    int32_t frame = 0;
};

/// Reuses buffers of similar sizes. Buffers return to the pool automatically.
class BufferPool {
  public:
    struct ReturnToPool {
        void operator()(ILG_Buffer* buffer) const;
    };
    using Buffer = std::unique_ptr<ILG_Buffer, ReturnToPool>;

    static BufferPool& GetInst();
    /// Returns a buffer with room for at least `size` bytes.
    Buffer GetBuffer(size_t size);

  private:
    static constexpr size_t POOL_SIZE_GROW = 50, MAX_POOL_COUNT = 1000;

    std::vector<std::unique_ptr<ILG_Buffer>> m_Root[MAX_POOL_COUNT];  // by size
};
