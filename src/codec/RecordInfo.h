#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <memory>
#include <span>

// The field tables that the generator writes for each record. Used only by generated files and by
// the code that reads and writes records.
namespace codec {

enum class Kind : uint8_t {
    Int8,
    UInt8,
    Int16,
    UInt16,
    Int32,
    UInt32,
    Int64,
    UInt64,
    Text,    // codec::Text, in records that are sent and reused
    String,  // std::string, in table rows, which are decoded only once
    Record,
    Union,
};

constexpr int32_t NumberSize(Kind kind) {
    return 1 << (static_cast<int32_t>(kind) / 2);
}

struct RecordInfo;

struct Field {
    const char* name;
    Kind kind;
    uint32_t offset;
    /// Number of elements of an array, or of bytes of a text; otherwise 1.
    int32_t count = 1;
    bool isArray = false;
    /// Index of the earlier field with the number of elements in use, or with a union's selector.
    int16_t counter = -1;
    bool sendsAllElements = false;

    const RecordInfo* record = nullptr;
    /// Size of a child record in memory, and in a table file.
    uint32_t stride = 0;
    int32_t rowSize = 0;
    /// True when the child record has the same bytes in memory and in both binary forms.
    bool isFlat = false;

    /// The number of bytes from this field on that are identical in memory and in both forms, so
    /// that they can be copied at once; `next` is the field after them. 0: this field is processed
    /// separately.
    int32_t joined = 0;
    int16_t next = 0;

    constexpr int32_t ElementSize() const {
        if (kind < Kind::Text) return NumberSize(kind);
        return kind < Kind::Record ? 1 : rowSize;
    }
};

struct UnionMember {
    int32_t selector;
    const char* name;
    const RecordInfo* record;
    /// Returns the member. If it is absent, creates it or, without `make`, returns null.
    void* (*get)(void* theUnion, bool make);
};

struct RecordInfo {
    const char* name;
    std::span<const Field> fields = {};
    std::span<const UnionMember> members = {};
    /// Top-level calls use VornReadBuf::Ins and VornWriteBuf::Ins instead of cursors of their own.
    bool sharesCursors = false;

    /// Size in memory, and in table-file form.
    int32_t size = 0;
    int32_t rowSize = 0;
    /// The name of the table file, and the indices of its key fields.
    const char* table = nullptr;
    std::span<const int16_t> keys = {};
};

/// The value of a numeric field.
int64_t ValueOf(const RecordInfo& info, const void* record, int field);

/// Finds adjacent fields that can be copied together.
template <size_t Count>
consteval std::array<Field, Count> Joined(std::array<Field, Count> fields) {
    for (size_t i = Count; i-- > 0;) {
        Field& field = fields[i];
        field.next = static_cast<int16_t>(i + 1);
        const bool isCounted = field.counter >= 0 && !field.sendsAllElements;
        if (isCounted || (field.kind >= Kind::Text && !field.isFlat)) continue;
        field.joined = field.ElementSize() * field.count;
        if (i + 1 == Count || !fields[i + 1].joined) continue;
        if (field.offset + static_cast<uint32_t>(field.joined) != fields[i + 1].offset) continue;
        field.joined += fields[i + 1].joined;
        field.next = fields[i + 1].next;
    }
    return fields;
}

/// Size of a row in table-file form.
template <size_t Count>
consteval int64_t RowSize(const std::array<Field, Count>& fields) {
    int64_t size = 0;
    for (const Field& field : fields) size += int64_t{field.ElementSize()} * field.count;
    return size;
}

template <class Union, auto Member>
void* GetMember(void* theUnion, bool make) {
    auto& member = static_cast<Union*>(theUnion)->*Member;
    if (!member && make)
        member = std::make_unique<typename std::decay_t<decltype(member)>::element_type>();
    return member.get();
}

}  // namespace codec
