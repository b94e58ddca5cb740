/*
 * Translates between message structs and protocol-buffer bytes, guided by the field table of each
 * message instead of code per message. Encoding runs backwards: Writer fills a buffer from its
 * end, so every payload is in place before its length and key are put in front. Decoding runs
 * forwards: Reader takes a key, finds the field by tag and stores the value at the field's offset.
 * Fields without a table entry are kept as raw bytes on the message and copied back on encoding.
 * Damaged input surfaces as a protozero exception, which Merge() turns into false.
 */
#include "net_messages/Codec.h"

#include <algorithm>
#include <cstring>
#include <protozero/exception.hpp>
#include <protozero/types.hpp>
#include <protozero/varint.hpp>

#include "net_messages/MessageInfo.h"

namespace proto {
namespace {

using protozero::pbf_wire_type;
using Kind = MessageField::Kind;

// A key is the tag shifted left by these bits, plus the wire type. Tag 5 with a length-delimited
// value gives 5 * 8 + 2 = 42.
constexpr uint32_t kWireTypeBits = 3;
constexpr uint64_t kWireTypeMask = (1 << kWireTypeBits) - 1;

// Number lists have the wire type of a single element, because Writer gives each element its own
// key. The packed form therefore shows up in Reader::Field() as a mismatch and goes to Packed().
constexpr pbf_wire_type WireTypeOf(Kind kind) {
    switch (kind) {
        case Kind::Int32:
        case Kind::Int64:
        case Kind::Bool:
        case Kind::Int32List:
        case Kind::BoolList:
            return pbf_wire_type::varint;
        case Kind::Float:
            return pbf_wire_type::fixed32;
        default:
            return pbf_wire_type::length_delimited;
    }
}

// Nothing checks T here: it must be the member type that belongs to field.kind, and the table must
// be the one of the message's real type.
template <class T>
T& At(Message& message, const MessageField& field) {
    return *reinterpret_cast<T*>(reinterpret_cast<char*>(&message) + field.offset);
}
template <class T>
const T& At(const Message& message, const MessageField& field) {
    return *reinterpret_cast<const T*>(reinterpret_cast<const char*>(&message) + field.offset);
}

/// Writes into its buffer from the end to the front. The length of a nested message is then known
/// when it has to be written, without measuring in advance or moving data.
///
/// `at` is the start of the bytes written so far. It is passed from call to call, because a member
/// would have to be stored and loaded again for every byte.
class Writer {
  public:
    // The result points into this Writer's buffer, so it must be copied before the Writer goes.
    // Fields() may replace the buffer, which is why m_End is read again afterwards.
    std::string_view Write(const Message& message, const MessageInfo& info) {
        const char* begin = Fields(m_End, message, info);
        return {begin, static_cast<size_t>(m_End - begin)};
    }

  private:
    char* Fields(char* at, const Message& message, const MessageInfo& info) {
        // Written first, so these bytes end up behind all known fields. They already contain their
        // keys.
        if (message.unknownFields) at = Raw(at, *message.unknownFields);
        const MessageField* const first = info.fields.data();
        // Going from the last field to the first makes the finished bytes ascend by tag.
        for (const MessageField* field = first + info.fields.size(); field != first;) {
            --field;
            // Fast path: most fields are Int32, and most of those are zero.
            at = field->kind == Kind::Int32 ? One<int32_t>(at, message, *field)
                                            : Field(at, message, *field);
        }
        return at;
    }

    char* Field(char* at, const Message& message, const MessageField& field) {
        switch (field.kind) {
            case Kind::Int32:  // handled in Fields()
                return at;
            case Kind::Int64:
                return One<int64_t>(at, message, field);
            case Kind::Bool:
                return One<bool>(at, message, field);
            case Kind::Float:
                return One<float>(at, message, field);
            case Kind::Text:
                return One<std::string>(at, message, field);
            case Kind::Record:
                return Record(at, field, At<NestedSlot>(message, field));
            case Kind::Int32List:
                return List<int32_t>(at, message, field);
            case Kind::BoolList:
                return List<bool>(at, message, field);
            case Kind::TextList:
                return List<std::string>(at, message, field);
            case Kind::RecordList: {
                // The span counts bytes, not elements. With a stride of 40, three records give a
                // size of 120 and are visited at offsets 80, 40 and 0.
                const auto list = field.record->elements(&At<char>(message, field));
                const size_t stride = field.record->stride;
                for (size_t end = list.size(); end > 0; end -= stride)
                    at = Nested(at, field, *reinterpret_cast<const Message*>(&list[end - stride]));
                return at;
            }
        }
        return at;
    }

    template <class T>
    char* One(char* at, const Message& message, const MessageField& field) {
        // A skipped zero leaves no trace in the bytes, so merging them into a filled message keeps
        // the old value there. Only a required field can overwrite with zero.
        const T& value = At<T>(message, field);
        return value != T() || field.isRequired ? Value(at, field, value) : at;
    }

    /// Starts with the last element, as everything is written backwards.
    template <class T>
    char* List(char* at, const Message& message, const MessageField& field) {
        const auto& list = At<std::vector<T>>(message, field);
        for (size_t i = list.size(); i-- > 0;) at = Value(at, field, list[i]);
        return at;
    }

    // Widening to int64_t first extends the sign: an int32_t of -1 becomes 64 set bits and takes
    // ten bytes. Reader cuts it back to 32 bits.
    char* Value(char* at, const MessageField& field, std::integral auto value) {
        at = Varint(Reserve(at, kTwoVarints), static_cast<uint64_t>(int64_t{value}));
        return Key(at, field, pbf_wire_type::varint);
    }

    char* Value(char* at, const MessageField& field, float value) {
        // Reserves room for the key too, since Key() does not check for space itself.
        at = Reserve(at, sizeof value + kTwoVarints) - sizeof value;
        std::memcpy(at, &value, sizeof value);
        return Key(at, field, pbf_wire_type::fixed32);
    }

    char* Value(char* at, const MessageField& field, const std::string& text) {
        return Length(Raw(at, text), field, text.size());
    }

    // An absent optional record is left out. An absent required one is written from a temporary
    // default record, so that its own required fields appear as well.
    char* Record(char* at, const MessageField& field, const NestedSlot& slot) {
        if (slot.value) return Nested(at, field, *static_cast<const Message*>(slot.value));
        if (!field.isRequired) return at;
        const std::unique_ptr<Message, void (*)(void*)> empty(field.record->create(),
                                                              field.record->destroy);
        return Nested(at, field, *empty);
    }

    char* Nested(char* at, const MessageField& field, const Message& message) {
        // Kept as a distance from the end, because a pointer would dangle if Grow() moved the
        // bytes. With 10 bytes behind and 17 after Fields(), the nested length is 7.
        const ptrdiff_t behind = m_End - at;
        at = Fields(at, message, *field.record);
        return Length(at, field, m_End - at - behind);
    }

    // One reservation covers both the length and the key that goes in front of it.
    char* Length(char* at, const MessageField& field, size_t length) {
        return Key(Varint(Reserve(at, kTwoVarints), length), field,
                   pbf_wire_type::length_delimited);
    }

    static char* Key(char* at, const MessageField& field, pbf_wire_type wireType) {
        return Varint(at, uint32_t{field.tag} << kWireTypeBits | static_cast<uint32_t>(wireType));
    }

    // The caller must have reserved the space. Protozero writes forwards, so `at` first steps back
    // by the full length: 300 needs two bytes, and 0xAC 0x02 then starts at the new `at`.
    static char* Varint(char* at, uint64_t value) {
        if (value < 0x80) {
            *--at = static_cast<char>(value);
            return at;
        }
        at -= protozero::length_of_varint(value);
        protozero::write_varint(at, value);
        return at;
    }

    char* Raw(char* at, std::string_view bytes) {
        at = Reserve(at, bytes.size()) - bytes.size();
        std::memcpy(at, bytes.data(), bytes.size());
        return at;
    }

    char* Reserve(char* at, size_t size) {
        // The free space lies in front of `at`. Callers must continue with the returned pointer,
        // as the old one may belong to a discarded buffer.
        return static_cast<size_t>(at - m_Begin) >= size ? at : Grow(at, size);
    }

    // With 1000 of 1024 bytes used and 300 more needed, the new capacity is 2 * 1024 + 300 = 2348.
    // The used bytes move to the new end, and must be copied before m_Large is replaced, which may
    // free the buffer that `at` points into.
    char* Grow(const char* at, size_t size) {
        const size_t used = m_End - at;
        const size_t capacity = 2 * static_cast<size_t>(m_End - m_Begin) + size;
        auto buffer = std::make_unique_for_overwrite<char[]>(capacity);
        std::memcpy(buffer.get() + capacity - used, at, used);
        m_Large = std::move(buffer);
        m_Begin = m_Large.get();
        m_End = m_Begin + capacity;
        return m_End - used;
    }

    static constexpr size_t kTwoVarints = 2 * protozero::max_varint_length;

    /// Large enough for almost everything the client sends.
    char m_Small[1024];
    // Null until m_Small is outgrown. As m_Begin and m_End may point into the object itself, a
    // Writer must not be moved.
    std::unique_ptr<char[]> m_Large;
    char* m_Begin = m_Small;
    char* m_End = m_Small + sizeof m_Small;
};

/// Decodes one message. Throws protozero's exceptions if the bytes are damaged.
class Reader {
  public:
    // Only refers to the bytes; they must outlive the Reader.
    explicit Reader(std::string_view bytes)
        : m_At(bytes.data()), m_End(bytes.data() + bytes.size()) {}

    void Read(Message& message, const MessageInfo& info) {
        size_t expected = 0;
        while (m_At != m_End) {
            const char* start = m_At;
            const uint64_t key = Varint();
            const auto wireType = static_cast<pbf_wire_type>(key & kWireTypeMask);
            if (const MessageField* field = Find(info, key >> kWireTypeBits, expected)) {
                Field(message, *field, wireType);
            } else {
                Skip(key, wireType);
                // `start` was taken before the key was read, so the key is kept too and Writer can
                // copy the bytes back as they are. Several unknown fields collect here in order of
                // arrival.
                message.unknownFields.Mutable().append(start, m_At);
            }
        }
    }

  private:
    /// Fields usually arrive in table order, so the search starts at the last field found.
    static const MessageField* Find(const MessageInfo& info, uint64_t tag, size_t& expected) {
        // Goes round the table once at most. With four fields and the last hit at index 1, the
        // order is 1, 2, 3, 0. `expected` stays on the field found, so further elements of a list
        // match at once; after a miss it is back where it began.
        const size_t count = info.fields.size();
        for (size_t step = 0; step < count; ++step) {
            const MessageField& field = info.fields[expected];
            if (field.tag == tag) return &field;
            if (++expected == count) expected = 0;
        }
        return nullptr;
    }

    void Field(Message& message, const MessageField& field, pbf_wire_type wireType) {
        // Packed() either unpacks a list of numbers or throws, so below this line the wire type
        // fits the kind.
        if (wireType != WireTypeOf(field.kind)) return Packed(message, field, wireType);
        switch (field.kind) {
            case Kind::Int32:
                At<int32_t>(message, field) = static_cast<int32_t>(Varint());
                return;
            case Kind::Int64:
                At<int64_t>(message, field) = static_cast<int64_t>(Varint());
                return;
            case Kind::Bool:
                At<bool>(message, field) = Varint() != 0;
                return;
            case Kind::Float:
                // Copied bytewise because the input need not be aligned for a float.
                std::memcpy(&At<float>(message, field), ReadBytes(sizeof(float)), sizeof(float));
                return;
            case Kind::Text:
                At<std::string>(message, field) = Bytes();
                return;
            case Kind::Record: {
                auto& slot = At<NestedSlot>(message, field);
                // A record that arrives twice is merged into the same object instead of replacing
                // it.
                if (!slot.value) slot.value = field.record->create();
                return Nested(*static_cast<Message*>(slot.value), *field.record);
            }
            case Kind::Int32List:
                At<std::vector<int32_t>>(message, field).push_back(static_cast<int32_t>(Varint()));
                return;
            case Kind::BoolList:
                At<std::vector<bool>>(message, field).push_back(Varint() != 0);
                return;
            case Kind::TextList:
                At<std::vector<std::string>>(message, field).emplace_back(Bytes());
                return;
            case Kind::RecordList:
                // Appending may move the earlier elements, so the returned pointer is used at once
                // and not kept.
                return Nested(*field.record->append(&At<char>(message, field)), *field.record);
        }
    }

    /// Lists of numbers may arrive packed, as a single run of bytes.
    void Packed(Message& message, const MessageField& field, pbf_wire_type wireType) {
        const bool isList = field.kind == Kind::Int32List || field.kind == Kind::BoolList;
        if (!isList || wireType != pbf_wire_type::length_delimited)
            throw protozero::unknown_pbf_wire_type_exception();
        // A separate Reader ends exactly with the run, so a number cut off there throws instead of
        // reading into the next field. The bytes 0x05 0xAC 0x02 add 5 and 300.
        Reader packed(Bytes());
        while (packed.m_At != packed.m_End) packed.Field(message, field, pbf_wire_type::varint);
    }

    /// The recursion is bounded, as no message type contains itself.
    void Nested(Message& message, const MessageInfo& info) { Reader(Bytes()).Read(message, info); }

    // Moves past the value with the same bounds checks as for known fields. Tag 0, keys beyond 32
    // bits and other wire types throw, so they never get into unknownFields.
    void Skip(uint64_t key, pbf_wire_type wireType) {
        if (key >> kWireTypeBits == 0 || key > UINT32_MAX) throw protozero::invalid_tag_exception();
        switch (wireType) {
            case pbf_wire_type::varint:
                Varint();
                return;
            case pbf_wire_type::fixed64:
                ReadBytes(8);
                return;
            case pbf_wire_type::length_delimited:
                Bytes();
                return;
            case pbf_wire_type::fixed32:
                ReadBytes(4);
                return;
            default:
                throw protozero::unknown_pbf_wire_type_exception();
        }
    }

    uint64_t Varint() { return protozero::decode_varint(&m_At, m_End); }

    std::string_view Bytes() {
        // Read into a variable first, as the bytes start only behind their length. The view points
        // into the input, without a copy.
        const uint64_t size = Varint();
        return {ReadBytes(size), size};
    }

    const char* ReadBytes(uint64_t size) {
        // Compares with the bytes that remain, because adding a huge size to m_At could overflow
        // and pass the check.
        if (size > static_cast<uint64_t>(m_End - m_At)) throw protozero::end_of_buffer_exception();
        return std::exchange(m_At, m_At + size);
    }

    const char* m_At;
    const char* m_End;
};

}  // namespace

void Encode(const Message& message, const MessageInfo& info, std::string& bytes) {
    Writer writer;
    bytes = writer.Write(message, info);
}

// Catches protozero's exceptions only; others, such as a failed allocation, reach the caller.
bool Merge(std::string_view bytes, const MessageInfo& info, Message& message) try {
    Reader(bytes).Read(message, info);
    return true;
} catch (const protozero::exception&) {
    return false;
}

std::shared_ptr<Message> Decode(std::string_view bytes, const MessageInfo& info) {
    // Message has no virtual destructor, so the table's destroy function has to delete the object
    // as its real type.
    std::shared_ptr<Message> message(info.create(), info.destroy);
    return Merge(bytes, info, *message) ? message : nullptr;
}

// Records without an id share 0 and come first in the list, so 0 must not be searched for. The
// search stops at the first id that is not smaller: with 10 and 20 present, 15 lands on 20, hence
// the final comparison.
const MessageInfo* FindMessage(int32_t id) {
    if (id <= 0) return nullptr;
    const auto all = AllMessages();
    const auto found = std::ranges::lower_bound(all, id, {}, &MessageInfo::id);
    return found != all.end() && (*found)->id == id ? *found : nullptr;
}

}  // namespace proto
