/*
 * Hands out byte buffers and takes them back through their deleter, sorted by capacity in steps of
 * 50 bytes.
 */
#include "foundation/BufferPool.h"

BufferPool& BufferPool::GetInst() {
    static auto* const pool = new BufferPool;  // never destroyed: buffers may outlive statics
    return *pool;
}

BufferPool::Buffer BufferPool::GetBuffer(size_t size) {
    const size_t kind = size / POOL_SIZE_GROW;
    if (kind < MAX_POOL_COUNT && !m_Root[kind].empty()) {
        Buffer buffer(m_Root[kind].back().release());
        m_Root[kind].pop_back();
        return buffer;
    }
    Buffer buffer(new ILG_Buffer);
    // Rounded up, so that a stored buffer fits every request of its kind: 120 bytes are kind 2 and
    // get 150.
    buffer->data.resize(kind < MAX_POOL_COUNT ? (kind + 1) * POOL_SIZE_GROW : size);
    return buffer;
}

void BufferPool::ReturnToPool::operator()(ILG_Buffer* buffer) const {
    std::unique_ptr<ILG_Buffer> owned(buffer);
    buffer->dataLen = 0;
    buffer->frame = 0;
    // The inverse of GetBuffer(): 150 / 50 - 1 is kind 2. From 50050 bytes on the result is 1000
    // or more; `owned` then deletes the buffer.
    const size_t kind = buffer->data.size() / POOL_SIZE_GROW - 1;
    if (kind < MAX_POOL_COUNT) GetInst().m_Root[kind].push_back(std::move(owned));
}
