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

void operator delete(void* memory) noexcept {
    std::free(memory);
}

void operator delete(void* memory, size_t) noexcept {
    std::free(memory);
}
