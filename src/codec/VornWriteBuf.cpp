/*
 * Holds the parts of the write buffer that are not inline: attaching an array, which also rewinds
 * the position, and writes that first limit or check a size.
 */
#include "codec/VornWriteBuf.h"

#include <algorithm>
#include <limits>

using enum VornError::ErrorType;

VornWriteBuf VornWriteBuf::Ins;

VornWriteBuf::VornWriteBuf(int32_t len) : m_OwnedBytes(static_cast<size_t>(std::max(len, 0))) {
    set(m_OwnedBytes, len);
}

VornWriteBuf& VornWriteBuf::set(Bytes array, int32_t len) {
    // Capped before the cast below, as a larger size could become a negative upper bound for the
    // clamp.
    const size_t maxSize = std::min<size_t>(array.size(), std::numeric_limits<int32_t>::max());
    beginPtr = array.data();
    length = std::clamp(len, 0, static_cast<int32_t>(maxSize));
    position = 0;
    return *this;
}

VornError::ErrorType VornWriteBuf::writeCString(std::span<const uint8_t> src, int32_t count) {
    const int64_t size = std::clamp<int64_t>(count, 0, static_cast<int64_t>(src.size()));
    return write(src.data(), static_cast<int32_t>(size));
}

VornError::ErrorType VornWriteBuf::WriteAt(const void* src, int32_t size, int32_t pos) {
    if (!beginPtr) return VORN_ERR_ARG_IS_NULL;
    // Subtracting avoids the overflow that `pos + size` could have. The limit is the whole buffer,
    // not the part written so far.
    if (pos < 0 || length - pos < size) return VORN_ERR_SHORT_BUF_FOR_WRITE;
    std::memcpy(beginPtr + pos, src, static_cast<size_t>(size));
    return VORN_NO_ERROR;
}
