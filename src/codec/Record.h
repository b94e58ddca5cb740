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

/// Any record, seen through the table of its fields. Refers to the record and doesn't own it.
///
/// A record has two forms. The wire form is what messages, replays and map files hold: texts carry
/// their length, counted arrays only the elements in use. The table-file form, in which every
/// text and array has its full width, is one row of a game table.
///
/// The first failure ends an operation and is its result; what was read or written before stays.
/// `cutVer` chooses among versions of a record, of which there is only one.
class VornRecordInterface {
  public:
    using ErrorType = VornError::ErrorType;

    /// A union acts as the member that its selector names.
    VornRecordInterface(const codec::RecordInfo& info, void* record, int64_t selector = 0)
        : m_Info(&info), m_Record(record), m_Selector(selector) {}
    template <class T>
    requires requires { T::Info; }
    VornRecordInterface(T& record) : VornRecordInterface(T::Info, &record) {}

    /// Makes the selected member of a union; a record is whole from the start.
    ErrorType construct();

    /// The wire form. `usedSize` is set only when all fitted.
    ErrorType pack(std::span<uint8_t> buffer, int32_t size, int32_t& usedSize,
                   uint32_t cutVer) const;
    ErrorType pack(VornWriteBuf& destBuf, uint32_t cutVer) const;
    /// `usedSize` is how far the reader came, also after a failure.
    ErrorType unpack(std::span<const uint8_t> buffer, int32_t size, int32_t& usedSize,
                     uint32_t cutVer);
    ErrorType unpack(VornReadBuf& srcBuf, uint32_t cutVer);

    /// The table-file form.
    ErrorType load(std::span<const uint8_t> buffer, int32_t size, int32_t& usedSize,
                   uint32_t cutVer);
    ErrorType load(VornReadBuf& srcBuf, uint32_t cutVer);
    /// Writes what load() reads.
    ErrorType save(VornWriteBuf& destBuf) const;

    /// Whether no count exceeds its array, where the array travels whole and unpack() therefore
    /// accepts any count. A negative one stands for none.
    bool countsFit() const;

    /// A line for each field, children indented by one step more; for people who look for faults.
    ErrorType visualize(std::string& buffer, int32_t indent, char separator) const;
    ErrorType visualize(VornVisualBuf& destBuf, int32_t indent, char separator) const;

    /// No record knows its size in advance.
    ErrorType getSizeInfo(std::span<const uint8_t> buffer, int32_t size, uint32_t& sizeInfo) const;
    ErrorType getSizeInfo(VornReadBuf& srcBuf, uint32_t& sizeInfo) const;

  private:
    const codec::RecordInfo* m_Info;
    void* m_Record;
    int64_t m_Selector;
};

namespace codec {

/// Gives a record the operations above as its own. The record's class is generated: fields with
/// plain values, and `Info`, their table.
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

/// The same for a union. Its members are absent until they are selected, and stay from then on.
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
