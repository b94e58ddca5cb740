#pragma once

#include <bit>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>

#include "codec/CopyBytes.h"
#include "codec/VornError.h"

class VornWriteBuf;

static_assert(std::endian::native == std::endian::little,
              "messages and files are little-endian, and numbers are copied without conversion");

/// Reads little-endian numbers and bytes from the caller's array. Every read checks that enough
/// bytes are left; a failed read does not move the position.
class VornReadBuf {
  public:
    using ErrorType = VornError::ErrorType;
    using Bytes = std::span<const uint8_t>;

    /// Shared by all top-level reads of battle messages.
    static VornReadBuf Ins;

    /// While this object exists, all readers skip the header of a received battle packet. Do not
    /// read tables during this time.
    class SkipHeader {
      public:
        explicit SkipHeader(int32_t size) : m_PreviousSize(nSkipHeader) { nSkipHeader = size; }
        ~SkipHeader() { nSkipHeader = m_PreviousSize; }
        SkipHeader(const SkipHeader&) = delete;
        SkipHeader& operator=(const SkipHeader&) = delete;

      private:
        int32_t m_PreviousSize;
    };

    VornReadBuf() = default;
    VornReadBuf(Bytes array, int32_t len) { set(array, len); }
    /// Reads what `writer` has written.
    explicit VornReadBuf(const VornWriteBuf& writer);

    void reset() { *this = VornReadBuf(); }
    /// Reads the first `len` bytes of the array, or all of it if it is shorter.
    VornReadBuf& set(Bytes array, int32_t len);

    int32_t getUsedSize() const { return position; }
    int32_t getTotalSize() const { return length; }
    /// Negative when the array is shorter than the skipped header.
    int32_t getLeftSize() const { return length - position; }

    ErrorType readInt8(int8_t& dest) { return ReadOrZero(dest); }
    ErrorType readUInt8(uint8_t& dest) { return read(&dest, sizeof(dest)); }
    ErrorType readInt16(int16_t& dest) { return read(&dest, sizeof(dest)); }
    ErrorType readUInt16(uint16_t& dest) { return ReadOrZero(dest); }
    ErrorType readInt32(int32_t& dest) { return read(&dest, sizeof(dest)); }
    ErrorType readUInt32(uint32_t& dest) { return ReadOrZero(dest); }
    ErrorType readInt64(int64_t& dest) { return read(&dest, sizeof(dest)); }
    ErrorType readUInt64(uint64_t& dest) { return ReadOrZero(dest); }
    ErrorType readCString(std::span<uint8_t> dest, int32_t count);
    ErrorType readWString(std::span<int16_t> dest, int32_t count);

    // These read at `pos` and leave the position unchanged.
    ErrorType readInt8(int8_t& dest, int32_t pos) const { return At(pos).readInt8(dest); }
    ErrorType readUInt8(uint8_t& dest, int32_t pos) const { return At(pos).readUInt8(dest); }
    ErrorType readInt16(int16_t& dest, int32_t pos) const { return At(pos).readInt16(dest); }
    ErrorType readUInt16(uint16_t& dest, int32_t pos) const { return At(pos).readUInt16(dest); }
    ErrorType readInt32(int32_t& dest, int32_t pos) const { return At(pos).readInt32(dest); }
    ErrorType readUInt32(uint32_t& dest, int32_t pos) const { return At(pos).readUInt32(dest); }
    ErrorType readInt64(int64_t& dest, int32_t pos) const { return At(pos).readInt64(dest); }
    ErrorType readUInt64(uint64_t& dest, int32_t pos) const { return At(pos).readUInt64(dest); }
    ErrorType readCString(std::span<uint8_t> dest, int32_t count, int32_t pos) const {
        return At(pos).readCString(dest, count);
    }
    ErrorType readWString(std::span<int16_t> dest, int32_t count, int32_t pos) const {
        return At(pos).readWString(dest, count);
    }

    /// Copies `size` bytes. `size` must not be negative.
    ErrorType read(void* dest, int32_t size) {
        if (!beginPtr) return VornError::VORN_ERR_ARG_IS_NULL;
        if (getLeftSize() < size) return VornError::VORN_ERR_SHORT_BUF_FOR_READ;
        codec::CopyBytes(dest, beginPtr + position, static_cast<size_t>(size));
        position += size;
        return VornError::VORN_NO_ERROR;
    }
    /// Skips bytes.
    ErrorType reserve(int32_t gap) {
        if (gap < 0 || getLeftSize() < gap) return VornError::VORN_ERR_SHORT_BUF_FOR_READ;
        position += gap;
        return VornError::VORN_NO_ERROR;
    }
    /// The unread bytes; null when there is no array.
    std::string_view Left() const;

    /// Writes the unread bytes as hexadecimal digits, followed by one more character '0' (not a
    /// terminator). Leaves `buffer` unchanged if it is too small.
    ErrorType toHexStr(std::span<char> buffer, int32_t& usedsize) const;
    /// Appends the same characters to `buffer`.
    ErrorType toHexStr(std::string& buffer) const;

  private:
    template <class Number>
    ErrorType ReadOrZero(Number& dest) {
        const ErrorType result = read(&dest, sizeof(dest));
        if (result != VornError::VORN_NO_ERROR) dest = 0;
        return result;
    }
    /// A reader of the same bytes at another position; at the end if `pos` is invalid.
    VornReadBuf At(int32_t pos) const;

    static inline int32_t nSkipHeader = 0;

    const uint8_t* beginPtr = nullptr;
    int32_t position = 0;
    int32_t length = 0;
};
