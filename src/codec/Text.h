#pragma once

#include <algorithm>
#include <cstring>
#include <string>
#include <string_view>

namespace codec {

/// A text in a record: UTF-8 in a fixed number of bytes, ended by a zero byte. A text that fills
/// all bytes is kept, but packing the record then fails.
template <int Capacity>
struct Text {
    char bytes[Capacity] = {};

    Text() = default;
    Text(std::string_view text) { *this = text; }

    /// Also clears the rest of the field.
    Text& operator=(std::string_view text) {
        const size_t size = std::min<size_t>(text.size(), Capacity);
        std::copy_n(text.data(), size, bytes);
        std::fill(bytes + size, bytes + Capacity, '\0');
        return *this;
    }

    operator std::string_view() const { return {bytes, strnlen(bytes, Capacity)}; }
    std::string ToString() const { return std::string(std::string_view(*this)); }
    friend bool operator==(const Text& a, std::string_view b) { return std::string_view(a) == b; }
};

}  // namespace codec
