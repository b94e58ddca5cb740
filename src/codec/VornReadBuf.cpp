/*
 * Implements the parts of the reader that set its range, copy texts and dump unread bytes. The
 * reader does not own its bytes: it holds a pointer, a length and a position, and the array must
 * outlive it. Reads at a given position work on a copy made by At, which leaves the original where
 * it was.
 */
#include "codec/VornReadBuf.h"

#include <algorithm>
#include <limits>

#include "codec/VornWriteBuf.h"

using enum VornError::ErrorType;

// One position for all users: a new top-level read that begins before the last one has finished
// replaces its array and position.
VornReadBuf VornReadBuf::Ins;

VornReadBuf::VornReadBuf(const VornWriteBuf& writer) {
    set({writer.getBeginPtr(), static_cast<size_t>(writer.getUsedSize())}, writer.getUsedSize());
}

VornReadBuf& VornReadBuf::set(Bytes array, int32_t len) {
    const size_t maxSize = std::min<size_t>(array.size(), std::numeric_limits<int32_t>::max());
    beginPtr = array.data();
    // For an array of 10 bytes, a `len` of 20 becomes 10 and a `len` of -1 becomes 0.
    length = std::clamp(len, 0, static_cast<int32_t>(maxSize));
    // May lie beyond the end: a skipped header of 12 bytes in an array of 8 leaves -4 bytes, so
    // reads fail.
    position = std::max(nSkipHeader, 0);
    return *this;
}

VornReadBuf VornReadBuf::At(int32_t pos) const {
    VornReadBuf other = *this;
    // At the end no bytes are left, so an invalid `pos` makes the read fail instead of reaching
    // outside the array.
    other.position = pos < 0 || pos > length ? length : pos;
    return other;
}

VornError::ErrorType VornReadBuf::readCString(std::span<uint8_t> dest, int32_t count) {
    if (!beginPtr || dest.empty() || static_cast<int64_t>(dest.size()) < count)
        return VORN_ERR_ARG_IS_NULL;
    // A negative count reads nothing; read() would turn it into a huge size.
    return read(dest.data(), std::max(count, 0));
}

VornError::ErrorType VornReadBuf::readWString(std::span<int16_t> dest, int32_t count) {
    if (!beginPtr || dest.empty() || static_cast<int64_t>(dest.size()) < count)
        return VORN_ERR_ARG_IS_NULL;
    // Compares units rather than bytes, so that doubling the count below cannot overflow. With 7
    // bytes left, at most 3 units can be read.
    if (count > getLeftSize() / 2) return VORN_ERR_SHORT_BUF_FOR_READ;
    return read(dest.data(), 2 * std::max(count, 0));
}

std::string_view VornReadBuf::Left() const {
    if (!beginPtr) return {};
    // The position can be past the end after a skipped header, and the subtraction below must not
    // become negative.
    const int32_t from = std::min(position, length);
    return {reinterpret_cast<const char*>(beginPtr) + from, static_cast<size_t>(length - from)};
}

VornError::ErrorType VornReadBuf::toHexStr(std::span<char> buffer, int32_t& usedsize) const {
    std::string text;
    toHexStr(text);
    usedsize = 0;
    if (buffer.size() < text.size()) return VORN_ERR_SHORT_BUF_FOR_WRITE;
    std::ranges::copy(text, buffer.begin());
    usedsize = static_cast<int32_t>(text.size());
    return VORN_NO_ERROR;
}

VornError::ErrorType VornReadBuf::toHexStr(std::string& buffer) const {
    constexpr std::string_view kDigits = "0123456789abcdef";
    for (const char byte : Left()) {
        // Without the cast, a byte above 127 could be negative as a char and give a negative
        // index. The bytes 1f a0 produce "1fa00" with the final character.
        buffer += kDigits[static_cast<uint8_t>(byte) >> 4];
        buffer += kDigits[static_cast<uint8_t>(byte) & 15];
    }
    buffer += '0';
    return VORN_NO_ERROR;
}
