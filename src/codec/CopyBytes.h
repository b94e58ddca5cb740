#pragma once

#include <cstdint>
#include <cstring>

namespace codec {

/// Copies `size` bytes. Faster than calling memcpy for the small sizes that are typical here.
[[gnu::always_inline]] inline void CopyBytes(void* to, const void* from, size_t size) {
    char* dest = static_cast<char*>(to);
    const char* src = static_cast<const char*>(from);
    const auto ends = [&]<class Part>(Part first) {  // the first part and the last may overlap
        Part last;
        std::memcpy(&first, src, sizeof(Part));
        std::memcpy(&last, src + size - sizeof(Part), sizeof(Part));
        std::memcpy(dest, &first, sizeof(Part));
        std::memcpy(dest + size - sizeof(Part), &last, sizeof(Part));
    };
    struct Bytes16 {
        uint64_t half[2];
    };
    if (size > 32)
        std::memcpy(dest, src, size);
    else if (size >= 16)
        ends(Bytes16{});
    else if (size >= 8)
        ends(uint64_t{});
    else if (size >= 4)
        ends(uint32_t{});
    else if (size >= 2)
        ends(uint16_t{});
    else if (size == 1)
        *dest = *src;
}

}  // namespace codec
