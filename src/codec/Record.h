#pragma once

#include <cstdint>
#include <memory>  // members of generated records
#include <span>
#include <string>

#include "codec/Text.h"
#include "codec/VornError.h"

class VornReadBuf;
class VornVisualBuf;
class VornWriteBuf;

namespace codec {
struct RecordInfo;
}

/// Reads and writes any record by its field table. Refers to the record without owning it.
///
/// A record has two binary forms. The wire form is used in messages, replays and map files: texts
/// are stored with their length, and counted arrays contain only the elements in use. The
/// table-file form is a row of a game table, in which every text and array has its full width.
///
/// An operation stops at the first error and returns it; what was read or written until then
/// remains. `cutVer` would select the version of a record, but each record has only one.
class VornRecordInterface {
  public:
    using ErrorType = VornError::ErrorType;

    /// A union is treated as the member that `selector` names.
    VornRecordInterface(const codec::RecordInfo& info, void* record, int64_t selector = 0)
        : m_Info(&info), m_Record(record), m_Selector(selector) {}
    template <class T>
    requires requires { T::Info; }
    VornRecordInterface(T& record) : VornRecordInterface(T::Info, &record) {}

    /// Creates the selected member of a union. Does nothing for records.
    ErrorType construct();

    /// Writes the wire form. `usedSize` is set only on success.
    ErrorType pack(std::span<uint8_t> buffer, int32_t size, int32_t& usedSize,
                   uint32_t cutVer) const;
    ErrorType pack(VornWriteBuf& destBuf, uint32_t cutVer) const;
    /// Reads the wire form. `usedSize` is the number of bytes read, even after an error.
    ErrorType unpack(std::span<const uint8_t> buffer, int32_t size, int32_t& usedSize,
                     uint32_t cutVer);
    ErrorType unpack(VornReadBuf& srcBuf, uint32_t cutVer);

    /// Reads the table-file form.
    ErrorType load(std::span<const uint8_t> buffer, int32_t size, int32_t& usedSize,
                   uint32_t cutVer);
    ErrorType load(VornReadBuf& srcBuf, uint32_t cutVer);
    /// Writes the table-file form.
    ErrorType save(VornWriteBuf& destBuf) const;

    /// False when the counter of an array that is always sent whole exceeds its size: unpack() does
    /// not check these counters. A negative counter means zero elements.
    bool countsFit() const;

    /// Dumps the record for debugging, one line per field, with children indented one level deeper.
    ErrorType visualize(std::string& buffer, int32_t indent, char separator) const;
    ErrorType visualize(VornVisualBuf& destBuf, int32_t indent, char separator) const;

    /// Always fails, as records do not store their size.
    ErrorType getSizeInfo(std::span<const uint8_t> buffer, int32_t size, uint32_t& sizeInfo) const;
    ErrorType getSizeInfo(VornReadBuf& srcBuf, uint32_t& sizeInfo) const;

  private:
    const codec::RecordInfo* m_Info;
    void* m_Record;
    int64_t m_Selector;
};

namespace codec {

/// Adds the operations of VornRecordInterface to a record. The derived class is generated: it has
/// plain fields, and `Info`, their field table.
template <class T>
class Record {
  public:
    using ErrorType = VornError::ErrorType;
    static constexpr uint32_t BASEVERSION = 1;
    static constexpr uint32_t CURRVERSION = 1;

    ErrorType construct() { return Self().construct(); }
    ErrorType pack(auto&&... args) const { return Self().pack(args...); }
    ErrorType unpack(auto&&... args) { return Self().unpack(args...); }
    ErrorType load(auto&&... args) { return Self().load(args...); }
    ErrorType save(VornWriteBuf& destBuf) const { return Self().save(destBuf); }
    bool countsFit() const { return Self().countsFit(); }
    ErrorType visualize(auto&&... args) const { return Self().visualize(args...); }
    ErrorType getSizeInfo(auto&&... args) const { return Self().getSizeInfo(args...); }

  private:
    VornRecordInterface Self() const {
        return {T::Info, const_cast<T*>(static_cast<const T*>(this))};
    }
};

/// Like Record, for unions. Members are null until they are selected, and are then kept.
template <class T>
class Union {
  public:
    using ErrorType = VornError::ErrorType;

    ErrorType construct(int64_t selector) { return Self(selector).construct(); }
    ErrorType pack(int64_t selector, auto&&... args) const { return Self(selector).pack(args...); }
    ErrorType unpack(int64_t selector, auto&&... args) { return Self(selector).unpack(args...); }
    ErrorType load(int64_t selector, auto&&... args) { return Self(selector).load(args...); }
    ErrorType visualize(int64_t selector, auto&&... args) const {
        return Self(selector).visualize(args...);
    }

  private:
    VornRecordInterface Self(int64_t selector) const {
        return {T::Info, const_cast<T*>(static_cast<const T*>(this)), selector};
    }
};

}  // namespace codec
