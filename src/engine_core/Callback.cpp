/*
 * Stores the bytes of a callback's function object on the heap.
 */
#include "engine_core/Callback.h"

#include <cstring>

namespace engine {

std::shared_ptr<void> AnyCallback::Copy(const void* function, size_t size) {
    using Block = std::max_align_t;
    // Rounds up: with 32-byte blocks, 40 bytes take two.
    auto copy = std::make_shared_for_overwrite<Block[]>((size + sizeof(Block) - 1) / sizeof(Block));
    std::memcpy(copy.get(), function, size);
    return copy;
}

}  // namespace engine
