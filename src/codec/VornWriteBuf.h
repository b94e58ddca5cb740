#pragma once

#include <cstdint>
#include <cstring>
#include <span>
#include <vector>

#include "codec/CopyBytes.h"
#include "codec/VornError.h"

/// Writes little-endian numbers and bytes into the caller's array or its own. Every write checks
/// that there is room; a failed write changes nothing.
class VornWriteBuf {
  public:
    using ErrorType = VornError::ErrorType;
    using Bytes = std::span<uint8_t>;

    /// Shared by all top-level writes of battle messages.
    static VornWriteBuf Ins;

    VornWriteBuf() = default;
    VornWriteBuf(Bytes array, int32_t len) { set(array, len); }
    explicit VornWriteBuf(int32_t len);
    VornWriteBuf(const VornWriteBuf&) = delete;
    VornWriteBuf& operator=(const VornWriteBuf&) = delete;

    void reset() { set({}, 0); }
    /// Writes into the first `len` bytes of the array, or into all of it if it is shorter.
    VornWriteBuf& set(Bytes array, int32_t len);

    int32_t getUsedSize() const { return position; }
    int32_t getTotalSize() const { return length; }
    int32_t getLeftSize() const { return length - position; }
    uint8_t* getBeginPtr() const { return beginPtr; }

    /// Skips bytes, for example for a length that is written later.
    ErrorType reserve(int32_t gap) {
        if (gap < 0 || getLeftSize() < gap) return VornError::VORN_ERR_SHORT_BUF_FOR_WRITE;
        position += gap;
        return VornError::VORN_NO_ERROR;
    }

    ErrorType writeInt8(int8_t src) { return write(&src, sizeof(src)); }
    ErrorType writeUInt8(uint8_t src) { return write(&src, sizeof(src)); }
    ErrorType writeInt16(int16_t src) { return write(&src, sizeof(src)); }
    ErrorType writeUInt16(uint16_t src) { return write(&src, sizeof(src)); }
    ErrorType writeInt32(int32_t src) { return write(&src, sizeof(src)); }
    ErrorType writeUInt32(uint32_t src) { return write(&src, sizeof(src)); }
    ErrorType writeInt64(int64_t src) { return write(&src, sizeof(src)); }
    ErrorType writeUInt64(uint64_t src) { return write(&src, sizeof(src)); }
    /// Writes the bytes without length or terminator.
    ErrorType writeCString(std::span<const uint8_t> src, int32_t count);

    // These write at `pos` and leave the position unchanged.
    ErrorType writeInt8(int8_t src, int32_t pos) { return WriteAt(&src, sizeof(src), pos); }
    ErrorType writeUInt8(uint8_t src, int32_t pos) { return WriteAt(&src, sizeof(src), pos); }
    ErrorType writeInt16(int16_t src, int32_t pos) { return WriteAt(&src, sizeof(src), pos); }
    ErrorType writeUInt16(uint16_t src, int32_t pos) { return WriteAt(&src, sizeof(src), pos); }
    ErrorType writeInt32(int32_t src, int32_t pos) { return WriteAt(&src, sizeof(src), pos); }
    ErrorType writeUInt32(uint32_t src, int32_t pos) { return WriteAt(&src, sizeof(src), pos); }
    ErrorType writeInt64(int64_t src, int32_t pos) { return WriteAt(&src, sizeof(src), pos); }
    ErrorType writeUInt64(uint64_t src, int32_t pos) { return WriteAt(&src, sizeof(src), pos); }

    /// Copies `size` bytes. `size` must not be negative.
    ErrorType write(const void* src, int32_t size) {
        if (!beginPtr) return VornError::VORN_ERR_ARG_IS_NULL;
        if (getLeftSize() < size) return VornError::VORN_ERR_SHORT_BUF_FOR_WRITE;
        codec::CopyBytes(beginPtr + position, src, static_cast<size_t>(size));
        position += size;
        return VornError::VORN_NO_ERROR;
    }

    // Write numbers of a packet header, little-endian. False when they do not fit.
    static bool ConvertIntToByteArray(int32_t m, Bytes arry) { return Put(m, arry, 0); }
    static bool ConvertInt16ToByteArray(int16_t m, Bytes arry) { return Put(m, arry, 0); }
    static bool ConvertLongToByteArray(int64_t m, Bytes arry) { return Put(m, arry, 0); }
    static bool WriteInt32ToBuf(int32_t m, Bytes dst, int32_t offset) {
        return Put(m, dst, offset);
    }
    static bool WriteInt16ToBuf(int16_t m, Bytes dst, int32_t offset) {
        return Put(m, dst, offset);
    }

  private:
    ErrorType WriteAt(const void* src, int32_t size, int32_t pos);
    template <class Number>
    static bool Put(Number value, Bytes dst, int32_t offset) {
        if (offset < 0 || dst.size() < offset + sizeof(value)) return false;
        std::memcpy(dst.data() + offset, &value, sizeof(value));
        return true;
    }

    uint8_t* beginPtr = nullptr;
    int32_t position = 0;
    int32_t length = 0;
    std::vector<uint8_t> m_OwnedBytes;
};
