/*
 * Replaces the global operators new and delete for the whole program, so that what is allocated
 * through them raises one total, which AllocationCounter reads before and after a loop. Direct
 * calls of malloc are not counted.
 */
#include "Allocations.h"

#include <cstdlib>
#include <new>

static long s_Total = 0;

long AllocationCounter::Total() {
    return s_Total;
}

void* operator new(size_t size) {
    ++s_Total;
    if (void* memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}

/// For classes that are aligned to a cache line.
void* operator new(size_t size, std::align_val_t alignment) {
    ++s_Total;
    const auto line = static_cast<size_t>(alignment);
    // aligned_alloc wants a size that is a multiple of the alignment, so the size is rounded up:
    // 100 bytes at an alignment of 64 become 128.
    if (void* memory = std::aligned_alloc(line, (size + line - 1) / line * line)) return memory;
    throw std::bad_alloc();
}

// Both forms of new take their memory from the C library, so free suits all four forms of delete.
void operator delete(void* memory) noexcept {
    std::free(memory);
}

void operator delete(void* memory, size_t) noexcept {
    std::free(memory);
}

void operator delete(void* memory, std::align_val_t) noexcept {
    std::free(memory);
}

void operator delete(void* memory, size_t, std::align_val_t) noexcept {
    std::free(memory);
}
