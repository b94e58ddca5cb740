/*
 * Translates messages to and from the protobuf wire format, guided by the field tables in
 * MessageInfo instead of code for each message. Encode() runs a Writer, which walks the table
 * backwards and fills its buffer from the end. Merge() and Decode() run a Reader, which looks up
 * each key in the table and stores the value at the field's offset. Fields that the table lacks
 * are kept as raw bytes in unknownFields and written again by Encode(), so they survive a round
 * trip. Damaged input raises an exception within Reader, which Merge() turns into false.
 */
#include "net/messages/Codec.h"

#include <algorithm>
#include <cstring>
#include <protozero/exception.hpp>
#include <protozero/types.hpp>
#include <protozero/varint.hpp>

#include "net/messages/MessageInfo.h"

namespace proto {
namespace {

using protozero::pbf_wire_type;

constexpr uint32_t kWireTypeBits = 3;

// Depends on the order of the kinds: those stored as varints must be declared before Float, and
// those with a length after it. A new kind in the wrong place would get the wrong wire type.
constexpr pbf_wire_type WireTypeOf(const MessageField& field) {
    if (field.kind == MessageField::Float) return pbf_wire_type::fixed32;
    return field.kind < MessageField::Float ? pbf_wire_type::varint
                                            : pbf_wire_type::length_delimited;
}

// The tag sits above the three bits of the wire type. A text field with tag 3 gives 3 << 3 | 2 =
// 26.
constexpr uint32_t KeyOf(const MessageField& field) {
    return uint32_t{field.tag} << kWireTypeBits | static_cast<uint32_t>(WireTypeOf(field));
}

// Nothing checks T: it must be the exact type of the member at this offset, as the table's kind
// and rule describe it.
template <class T>
T& At(Message& message, const MessageField& field) {
    return *reinterpret_cast<T*>(reinterpret_cast<char*>(&message) + field.offset);
}
template <class T>
const T& At(const Message& message, const MessageField& field) {
    return *reinterpret_cast<const T*>(reinterpret_cast<const char*>(&message) + field.offset);
}

/// Fills its buffer from the end to the front. So the length of what lies within a message is
/// known when the time comes to write it, and nothing is measured first or moved later.
class Writer {
  public:
    void Message(const proto::Message& message, const MessageInfo& info) {
        // Written first, so the unknown fields end up behind all known ones.
        Raw(*message.unknownFields);
        for (size_t i = info.fields.size(); i-- > 0;) Field(message, info.fields[i]);
    }

    std::string_view Bytes() const { return {m_At, static_cast<size_t>(m_End - m_At)}; }

  private:
    // Optional fields are left out when they are zero, empty or null, which a reader takes as the
    // default. Required ones are written regardless.
    void Field(const proto::Message& message, const MessageField& field) {
        if (field.rule == MessageField::Repeated) return List(message, field);
        const bool isRequired = field.rule == MessageField::Required;
        switch (field.kind) {
            case MessageField::Int32:
                return Number(field, At<int32_t>(message, field), isRequired);
            case MessageField::Int64:
                return Number(field, At<int64_t>(message, field), isRequired);
            case MessageField::Bool:
                return Number(field, At<bool>(message, field), isRequired);
            case MessageField::Float:
                return Float(field, At<float>(message, field), isRequired);
            case MessageField::Text: {
                const auto& text = At<std::string>(message, field);
                if (isRequired || !text.empty()) Text(field, text);
                return;
            }
            case MessageField::Message: {
                const auto* nested =
                    static_cast<const proto::Message*>(At<NestedSlot>(message, field).value);
                if (nested) return Nested(field, *nested);
                // A required message that was never set is written as a newly created one,
                // including that one's own required fields. The temporary is destroyed by its
                // table's function after Nested() has copied its bytes.
                if (isRequired)
                    Nested(field, *std::unique_ptr<proto::Message, void (*)(void*)>(
                                      field.message->create(), field.message->destroy));
            }
        }
    }

    /// The last element first, like everything here.
    void List(const proto::Message& message, const MessageField& field) {
        // Each element gets its own key, even numbers, which could be packed. Zeros are written
        // too, since leaving one out would shorten the list and shift the elements behind it.
        switch (field.kind) {
            case MessageField::Int32: {
                const auto& list = At<std::vector<int32_t>>(message, field);
                for (size_t i = list.size(); i-- > 0;) Number(field, list[i], true);
                return;
            }
            case MessageField::Bool: {
                const auto& list = At<std::vector<bool>>(message, field);
                for (size_t i = list.size(); i-- > 0;) Number(field, list[i], true);
                return;
            }
            case MessageField::Text: {
                const auto& list = At<std::vector<std::string>>(message, field);
                for (size_t i = list.size(); i-- > 0;) Text(field, list[i]);
                return;
            }
            default: {
                // The elements are larger than their base type, so they are reached by byte offset
                // and not by index. Three elements with a stride of 48 are visited at 96, 48 and
                // 0.
                const auto list = field.message->elements(&At<NestedSlot>(message, field));
                const size_t stride = field.message->stride;
                for (size_t end = list.size(); end > 0; end -= stride)
                    Nested(field, *reinterpret_cast<const proto::Message*>(&list[end - stride]));
            }
        }
    }

    // Value before key, because the buffer grows towards the front and a reader must meet the key
    // first. A negative int32 arrives here sign-extended to 64 bits and takes ten bytes, as the
    // format demands: -1 becomes nine bytes FF and one 01.
    void Number(const MessageField& field, int64_t value, bool evenZero) {
        if (!value && !evenZero) return;
        Varint(static_cast<uint64_t>(value));
        Varint(KeyOf(field));
    }

    void Float(const MessageField& field, float value, bool evenZero) {
        if (value == 0 && !evenZero) return;
        // Copied in memory order, which is the order of the format on little-endian machines.
        std::memcpy(Room(sizeof value), &value, sizeof value);
        Varint(KeyOf(field));
    }

    void Text(const MessageField& field, const std::string& text) {
        Raw(text);
        Varint(text.size());
        Varint(KeyOf(field));
    }

    // The length is the growth of the output: if 12 bytes were written before and 17 after, the
    // nested message has 5. The length and key then go in front of it.
    void Nested(const MessageField& field, const proto::Message& nested) {
        const size_t before = Bytes().size();
        Message(nested, *field.message);
        Varint(Bytes().size() - before);
        Varint(KeyOf(field));
    }

    void Raw(std::string_view bytes) {
        std::memcpy(Room(bytes.size()), bytes.data(), bytes.size());
    }

    // Small values skip the library call. Larger ones reserve their exact length first, because
    // write_varint() runs forwards: 300 takes two bytes, AC 02.
    void Varint(uint64_t value) {
        if (value < 0x80) {
            *Room(1) = static_cast<char>(value);
            return;
        }
        protozero::write_varint(Room(protozero::length_of_varint(value)), value);
    }

    /// The next bytes towards the front.
    char* Room(size_t size) {
        if (static_cast<size_t>(m_At - m_Begin) < size) Grow(size);
        return m_At -= size;
    }

    // Keeps the written bytes at the end of the new buffer, so the free space is again in front. A
    // full buffer of 1024 bytes that needs 100 more grows to 2 * 1024 + 100 = 2148.
    void Grow(size_t size) {
        const std::string_view old = Bytes();
        const size_t capacity = 2 * static_cast<size_t>(m_End - m_Begin) + size;
        auto buffer = std::make_unique_for_overwrite<char[]>(capacity);
        char* const end = buffer.get() + capacity;
        std::memcpy(end - old.size(), old.data(), old.size());
        m_At = end - old.size();
        m_Begin = buffer.get();
        m_End = end;
        // Must come last: it frees the previous large buffer, from which the bytes were copied
        // above.
        m_Large = std::move(buffer);
    }

    /// Enough for all that the client sends.
    char m_Small[1024];
    std::unique_ptr<char[]> m_Large;
    // These point into the object itself until the first Grow(), so a Writer must not be moved.
    // m_At starts from m_End and has to be declared after it.
    char* m_Begin = m_Small;
    char* m_End = m_Small + sizeof m_Small;
    char* m_At = m_End;
};

/// Reads one message. Throws protozero's exceptions where the bytes are damaged.
class Reader {
  public:
    explicit Reader(std::string_view bytes)
        : m_At(bytes.data()), m_End(bytes.data() + bytes.size()) {}

    // Adds to what the message already holds: list elements are appended, single values replaced,
    // and nested messages filled in further.
    void Message(proto::Message& message, const MessageInfo& info) {
        size_t expected = 0;
        while (m_At != m_End) {
            const char* start = m_At;
            const uint64_t key = Varint();
            const MessageField* field = Find(info, key >> kWireTypeBits, expected);
            const auto wireType = static_cast<pbf_wire_type>(key & ((1 << kWireTypeBits) - 1));
            if (field) {
                Field(message, *field, wireType);
            } else {
                Skip(key, wireType);
                // From the start of the key, so the field can be written again byte for byte.
                message.unknownFields.Make().append(start, m_At);
            }
        }
    }

  private:
    /// Fields come in the order of the table, except from strange writers: the search begins at
    /// the last one found.
    static const MessageField* Find(const MessageInfo& info, uint64_t tag, size_t& expected) {
        // The position stays on a match, so the next element of a list is found in one step. With
        // tags 1, 2, 3 and the last match at 2, a search for 1 tries 2, 3, 1. A failed search goes
        // full circle and leaves the position unchanged.
        const size_t count = info.fields.size();
        for (size_t step = 0; step < count; ++step) {
            const MessageField& field = info.fields[expected];
            if (field.tag == tag) return &field;
            if (++expected == count) expected = 0;
        }
        return nullptr;
    }

    void Field(proto::Message& message, const MessageField& field, pbf_wire_type wireType) {
        const bool isList = field.rule == MessageField::Repeated;
        if (wireType != WireTypeOf(field)) {
            // Lists of numbers may come packed: one key and length, then bare values. The bytes 22
            // 03 03 8E 02 give field 4 the elements 3 and 270. Other mismatches between wire type
            // and table are treated as damage.
            const bool isPacked = isList && wireType == pbf_wire_type::length_delimited;
            if (!isPacked) throw protozero::unknown_pbf_wire_type_exception();
            Reader packed(Bytes());
            while (packed.m_At != packed.m_End) packed.Field(message, field, WireTypeOf(field));
            return;
        }
        switch (field.kind) {
            case MessageField::Int32:
                // Keeps the low 32 bits, which turns the ten-byte form of a negative number back
                // into the same int32.
                return Set<int32_t>(message, field, static_cast<int32_t>(Varint()));
            // Int64 and Float are stored as single values only, and Writer::List() has no case for
            // them either. A repeated field of these kinds would need both.
            case MessageField::Int64:
                At<int64_t>(message, field) = static_cast<int64_t>(Varint());
                return;
            case MessageField::Bool:
                return Set<bool>(message, field, Varint() != 0);
            case MessageField::Float:
                std::memcpy(&At<float>(message, field), Take(sizeof(float)), sizeof(float));
                return;
            case MessageField::Text:
                return Set<std::string>(message, field, Bytes());
            case MessageField::Message: {
                // Only as deep as messages lie within each other, which has an end.
                auto& slot = At<NestedSlot>(message, field);
                // An existing message is kept, so a field that occurs twice is merged as protobuf
                // requires. List elements are always appended as new ones.
                if (!isList && !slot.value) slot.value = field.message->create();
                Reader(Bytes()).Message(isList ? *field.message->append(&slot)
                                               : *static_cast<proto::Message*>(slot.value),
                                        *field.message);
            }
        }
    }

    template <class T, class Value>
    static void Set(proto::Message& message, const MessageField& field, Value value) {
        if (field.rule == MessageField::Repeated)
            At<std::vector<T>>(message, field).emplace_back(value);
        else
            At<T>(message, field) = value;
    }

    void Skip(uint64_t key, pbf_wire_type wireType) {
        // Tag 0 is invalid, and a valid key fits in 32 bits. Find() compares the full 64-bit tag,
        // so an oversized key cannot pass for a known field and ends up here.
        if (key >> kWireTypeBits == 0 || key > UINT32_MAX) throw protozero::invalid_tag_exception();
        switch (wireType) {
            case pbf_wire_type::varint:
                Varint();
                return;
            case pbf_wire_type::fixed64:
                Take(8);
                return;
            case pbf_wire_type::length_delimited:
                Bytes();
                return;
            case pbf_wire_type::fixed32:
                Take(4);
                return;
            // Groups, the old start and end markers, are not supported and count as damage.
            default:
                throw protozero::unknown_pbf_wire_type_exception();
        }
    }

    uint64_t Varint() { return protozero::decode_varint(&m_At, m_End); }

    std::string_view Bytes() {
        const uint64_t size = Varint();
        return {Take(size), size};
    }

    const char* Take(uint64_t size) {
        // Compares sizes instead of adding to the pointer first, which could overflow with a huge
        // length from damaged input.
        if (size > static_cast<uint64_t>(m_End - m_At)) throw protozero::end_of_buffer_exception();
        return std::exchange(m_At, m_At + size);
    }

    const char* m_At;
    const char* m_End;
};

}  // namespace

void Encode(const Message& message, const MessageInfo& info, std::string& bytes) {
    Writer writer;
    writer.Message(message, info);
    // Copies the result, since the view points into the writer's buffer. Earlier content of bytes
    // is replaced.
    bytes = writer.Bytes();
}

// On failure the message keeps the fields that were read before the damage, so a caller must not
// rely on its content. Exceptions from elsewhere, such as a lack of memory, pass through.
bool Merge(std::string_view bytes, const MessageInfo& info, Message& message) try {
    Reader(bytes).Message(message, info);
    return true;
} catch (const protozero::exception&) {
    return false;
}

std::shared_ptr<Message> Decode(std::string_view bytes, const MessageInfo& info) {
    // Takes the table's own destroy function along, so the object is released as the type that
    // create() made.
    std::shared_ptr<Message> message(info.create(), info.destroy);
    return Merge(bytes, info, *message) ? message : nullptr;
}

// Needs AllMessages() sorted by id. Ids below 1 give null, even if the table has entries with such
// ids.
const MessageInfo* FindMessage(int32_t id) {
    const auto all = AllMessages();
    const auto found =
        std::lower_bound(all.begin(), all.end(), std::max(id, 1),
                         [](const MessageInfo* info, int32_t wanted) { return info->id < wanted; });
    // The search stops at the first id that is not smaller, which may be a larger one.
    return found != all.end() && (*found)->id == id ? *found : nullptr;
}

}  // namespace proto
