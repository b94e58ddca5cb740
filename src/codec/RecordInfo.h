#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <memory>
#include <span>

// The field tables that the generator writes beside each record. Only generated files and the code
// that walks the tables need them.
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
    String,  // std::string, in rows of tables: decoded once, and no longer than its content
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
    /// Elements of an array, bytes of a text, else 1.
    int32_t count = 1;
    bool isArray = false;
    /// The earlier field that says how many elements are in use, or selects a union's member.
    int16_t counter = -1;
    bool travelsWhole = false;

    const RecordInfo* record = nullptr;
    /// Bytes from one child record to the next, and what one takes in a table file.
    uint32_t stride = 0;
    int32_t rowSize = 0;
    /// The child's memory and both its forms are the same bytes.
    bool isFlat = false;

    /// Bytes from here on that lie in memory as they do in both forms, so that they are copied at
    /// once, and the first field behind them. 0: this field needs a step of its own.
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
    /// The member; null when it is absent and not to be made.
    void* (*get)(void* theUnion, bool make);
};

struct RecordInfo {
    const char* name;
    std::span<const Field> fields = {};
    std::span<const UnionMember> members = {};
    /// Top-level calls go through the one reader and the one writer of the process.
    bool sharesCursors = false;

    /// Bytes in memory, and in table-file form.
    int32_t size = 0;
    int32_t rowSize = 0;
    /// The file that holds a table of such records, and the fields whose numbers find one.
    const char* table = nullptr;
    std::span<const int16_t> keys = {};
};

/// What a field holds that is a number.
int64_t ValueOf(const RecordInfo& info, const void* record, int field);

/// Finds the neighbours that can be copied together.
template <size_t Count>
consteval std::array<Field, Count> Joined(std::array<Field, Count> fields) {
    for (size_t i = Count; i-- > 0;) {
        Field& field = fields[i];
        field.next = static_cast<int16_t>(i + 1);
        const bool isCounted = field.counter >= 0 && !field.travelsWhole;
        if (isCounted || (field.kind >= Kind::Text && !field.isFlat)) continue;
        field.joined = field.ElementSize() * field.count;
        if (i + 1 == Count || !fields[i + 1].joined) continue;
        if (field.offset + static_cast<uint32_t>(field.joined) != fields[i + 1].offset) continue;
        field.joined += fields[i + 1].joined;
        field.next = fields[i + 1].next;
    }
    return fields;
}

/// Bytes of the table-file form.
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
