/*
 * Converts records between memory and their two binary forms, and prints them, by interpreting
 * field tables. VornRecordInterface hands each request to a Reader, Writer or Dump, which walks
 * the fields in table order and recurses into child records and selected union members. The order
 * matters when reading: a counter or selector must already be in the record when the array or
 * union that depends on it looks it up through ValueOf. Reader and Writer keep their own position
 * during the walk and advance the caller's buffer once, at the end of Run.
 */
#include "codec/Record.h"

#include <algorithm>
#include <cstring>

#include "codec/RecordInfo.h"
#include "codec/VornBufUtil.h"
#include "codec/VornReadBuf.h"
#include "codec/VornWriteBuf.h"
#include "foundation/Text.h"

using enum VornError::ErrorType;
using codec::CopyBytes;
using codec::Field;
using codec::Kind;
using codec::RecordInfo;
using codec::UnionMember;
using ErrorType = VornError::ErrorType;

namespace {

// Turns a kind known at run time into a type known at compile time: the visitor receives a zero
// and uses only its type. The visitor must return the same type for every number type, because the
// return type is deduced. Pass numeric kinds only, since anything unlisted is handled as uint64_t.
template <class Visit>
auto WithType(Kind kind, const Visit& visit) {
    switch (kind) {
        case Kind::Int8:
            return visit(int8_t{});
        case Kind::UInt8:
            return visit(uint8_t{});
        case Kind::Int16:
            return visit(int16_t{});
        case Kind::UInt16:
            return visit(uint16_t{});
        case Kind::Int32:
            return visit(int32_t{});
        case Kind::UInt32:
            return visit(uint32_t{});
        case Kind::Int64:
            return visit(int64_t{});
        default:
            return visit(uint64_t{});
    }
}

/// Numbers in table rows may be unaligned, so they are copied instead of referenced.
template <class Number>
Number Get(const char* at) {
    Number number;
    std::memcpy(&number, at, sizeof(number));
    return number;
}

// Decides two things: the element count in CountOf, and which text method ReadField and WriteField
// call.
enum class Form { Wire, Table };

/// How many elements of an array are read or written.
ErrorType CountOf(const RecordInfo& info, const char* record, const Field& field, Form form,
                  int32_t& count) {
    // For an array of 10 whose counter holds 3, the wire form gives 3 and the table form 10. In
    // the wire form a counter of 11 or -1 is an error, unless the array is sent whole; then its
    // counter is not looked at here.
    count = field.count;
    if (field.counter < 0 || field.sendsAllElements || form == Form::Table) return VORN_NO_ERROR;
    const int64_t used = ValueOf(info, record, field.counter);
    if (used < 0) return VORN_ERR_MINUS_REFER_VALUE;
    if (used > field.count) return VORN_ERR_REFER_SURPASS_COUNT;
    count = static_cast<int32_t>(used);
    return VORN_NO_ERROR;
}

// Combines the bits of all bytes, so one byte with its high bit set is enough to bring the result
// to 0x80 or more: 0x41 | 0xC4 is 0xC5. Empty text counts as ASCII.
bool IsAscii(std::string_view text) {
    uint8_t all = 0;
    for (const char c : text) all |= static_cast<uint8_t>(c);
    return all < 0x80;
}

/// The text up to its terminator; a text that fills the whole field has none.
std::string_view TextOf(const Field& field, const char* at) {
    if (field.kind == Kind::Text) return {at, strnlen(at, static_cast<size_t>(field.count))};
    const std::string_view text = *reinterpret_cast<const std::string*>(at);
    // Without a null, find returns npos and substr keeps the whole string. The view points into
    // the record, so it is valid only while that text is unchanged.
    return text.substr(0, text.find('\0'));
}

// Null means that no member has this selector. Reader, Writer and Dump treat that as an empty
// union, not as an error. The comparison is done in 64 bits, so a large selector is not truncated
// into a match.
const UnionMember* Selected(const RecordInfo& info, int64_t selector) {
    for (const UnionMember& member : info.members)
        if (member.selector == selector) return &member;
    return nullptr;
}

/// Reads a record field by field. The position is passed from call to call so that it stays in a
/// register; null means that a step failed, with the error in m_Result.
class Reader {
  public:
    Reader(VornReadBuf& src, Form form)
        : m_Src(src),
          m_Form(form),
          m_Begin(src.Left().data()),
          m_End(m_Begin + src.Left().size()) {}

    ErrorType Run(const RecordInfo& info, void* record, int64_t selector) {
        // A null position means failure during the walk, so a null start has to be reported before
        // it begins.
        if (!m_Begin) return VORN_ERR_ARG_IS_NULL;
        const char* end = info.members.empty() ? Read(info, static_cast<char*>(record), m_Begin)
                                               : ReadSelected(info, record, selector, m_Begin);
        // Advances the source after a failure too, up to the place given to Fail. A null end
        // always comes from Fail, so m_Stopped is set whenever it is used.
        m_Src.reserve(static_cast<int32_t>((end ? end : m_Stopped) - m_Begin));
        return m_Result;
    }

  private:
    // Returns null so that a caller can fail and return in one statement; the loops above it stop
    // when they see the null.
    const char* Fail(ErrorType result, const char* at) {
        m_Result = result;
        m_Stopped = at;
        return nullptr;
    }

    const char* Read(const RecordInfo& info, char* record, const char* at) {
        // The loop header has no increment because a joined copy can skip several fields at once.
        for (size_t i = 0; at && i < info.fields.size();) {
            const Field& field = info.fields[i];
            // A run that does not fit in the remaining bytes is read field by field, which keeps
            // the complete fields. Take two int32 fields with 6 bytes left: the run of 8 is too
            // long, so the first field is read alone, and the second fails with 4 bytes consumed.
            if (field.joined && field.joined <= m_End - at) {
                CopyBytes(record + field.offset, at, static_cast<size_t>(field.joined));
                at += field.joined;
                i = static_cast<size_t>(field.next);
            } else {
                at = ReadField(info, record, field, at);
                ++i;
            }
        }
        return at;
    }

    const char* ReadSelected(const RecordInfo& info, void* theUnion, int64_t selector,
                             const char* at) {
        const UnionMember* member = Selected(info, selector);
        // An unknown selector consumes no bytes, and reading continues with the field after the
        // union.
        if (!member) return at;
        // Creates the member if it is absent; an existing one is reused and overwritten.
        return Read(*member->record, static_cast<char*>(member->get(theUnion, true)), at);
    }

    const char* ReadField(const RecordInfo& info, char* record, const Field& field,
                          const char* at) {
        char* dest = record + field.offset;
        switch (field.kind) {
            case Kind::Text:
            case Kind::String:
                return m_Form == Form::Wire ? ReadText(field, dest, at) : LoadText(field, dest, at);
            case Kind::Union:
                // The selector is a field of the enclosing record, not of the union, and has been
                // read by now.
                return ReadSelected(*field.record, dest, ValueOf(info, record, field.counter), at);
            default:
                return ReadArray(info, record, field, at);
        }
    }

    // Also handles single numbers and single child records, which are arrays with a count of 1.
    const char* ReadArray(const RecordInfo& info, char* record, const Field& field,
                          const char* at) {
        int32_t count = 0;
        const ErrorType countError = CountOf(info, record, field, m_Form, count);
        if (countError != VORN_NO_ERROR) return Fail(countError, at);
        char* dest = record + field.offset;
        if (field.record) {
            // The destination advances by the size in memory, while the source advances by
            // whatever each element consumed. In the wire form these can differ, and elements of
            // the same type can vary in length.
            for (int32_t i = 0; i < count && at; ++i)
                at = Read(*field.record, dest + i * field.stride, at);
            return at;
        }
        // If the numbers are cut off, keep those that are complete.
        const int32_t size = field.ElementSize();
        // With 5 numbers of 4 bytes expected and 10 bytes left, this gives min(5, 2) = 2: 8 bytes
        // are copied and consumed, then the read fails.
        const auto copied = static_cast<int32_t>(std::min<ptrdiff_t>(count, (m_End - at) / size));
        std::memcpy(dest, at, static_cast<size_t>(copied * size));
        at += copied * size;
        return copied == count ? at : Fail(VORN_ERR_SHORT_BUF_FOR_READ, at);
    }

    // Reads a 4-byte length, which includes the terminator, followed by the characters: "abc" has
    // length 4 and takes 8 bytes.
    const char* ReadText(const Field& field, char* dest, const char* at) {
        uint32_t length = 0;
        if (m_End - at < 4) return Fail(VORN_ERR_SHORT_BUF_FOR_READ, at);
        std::memcpy(&length, at, sizeof(length));
        at += sizeof(length);
        // The length comes from the input, so it is checked against both the remaining source and
        // the size of the field before anything is copied.
        if (length > static_cast<size_t>(m_End - at)) return Fail(VORN_ERR_SHORT_BUF_FOR_READ, at);
        if (length > static_cast<uint32_t>(field.count)) return Fail(VORN_ERR_STR_LEN_TOO_BIG, at);
        // Even an empty text has length 1 for its terminator. A zero would also make `length - 1`
        // wrap around below.
        if (length == 0) return Fail(VORN_ERR_STR_LEN_TOO_SMALL, at);
        if (field.kind == Kind::Text)
            CopyBytes(dest, at, length);
        else
            reinterpret_cast<std::string*>(dest)->assign(at, length - 1);
        // The first null must be the last byte. In "ab", null, "c", null the length is 5 but the
        // first null is at index 2, not 4, so this is a conflict. The text has already been stored
        // by then, and the position moves past it.
        const bool endsOnce = std::memchr(at, 0, length) == at + length - 1;
        at += length;
        return endsOnce ? at : Fail(VORN_ERR_STR_LEN_CONFLICT, at);
    }

    // Reads a text of fixed width. codec::Text receives all bytes of the field, including those
    // after a terminator; std::string receives only the content before it, and non-ASCII content
    // goes through StringHelper::GetString first.
    const char* LoadText(const Field& field, char* dest, const char* at) {
        if (m_End - at < field.count) return Fail(VORN_ERR_SHORT_BUF_FOR_READ, at);
        const auto size = static_cast<size_t>(field.count);
        const std::string_view content(at, strnlen(at, size));
        if (field.kind == Kind::Text)
            std::memcpy(dest, at, size);
        else if (IsAscii(content))
            reinterpret_cast<std::string*>(dest)->assign(content);
        else
            *reinterpret_cast<std::string*>(dest) = StringHelper::GetString(content);
        // Advances by the full width however short the content is, because the next field starts
        // there.
        return at + size;
    }

    VornReadBuf& m_Src;
    const Form m_Form;
    // m_End is computed from m_Begin, so m_Begin must stay declared first: members are initialized
    // in the order of declaration.
    const char* const m_Begin;
    const char* const m_End;
    const char* m_Stopped = nullptr;
    ErrorType m_Result = VORN_NO_ERROR;
};

/// Writes a record, in the same way as Reader.
class Writer {
  public:
    // Starts behind the bytes already used, so a record is appended to what the buffer holds.
    Writer(VornWriteBuf& dest, Form form)
        : m_Dest(dest),
          m_Form(form),
          m_Begin(reinterpret_cast<char*>(dest.getBeginPtr()) + dest.getUsedSize()),
          m_End(m_Begin + dest.getLeftSize()) {}

    ErrorType Run(const RecordInfo& info, const void* record, int64_t selector) {
        // Tests the start of the buffer itself, as m_Begin already has the used size added.
        if (!m_Dest.getBeginPtr()) return VORN_ERR_ARG_IS_NULL;
        const char* end = info.members.empty()
                              ? Write(info, static_cast<const char*>(record), m_Begin)
                              : WriteSelected(info, record, selector, m_Begin);
        m_Dest.reserve(static_cast<int32_t>((end ? end : m_Stopped) - m_Begin));
        return m_Result;
    }

  private:
    char* Fail(ErrorType result, const char* at) {
        m_Result = result;
        m_Stopped = at;
        return nullptr;
    }

    char* Write(const RecordInfo& info, const char* record, char* at) {
        for (size_t i = 0; at && i < info.fields.size();) {
            const Field& field = info.fields[i];
            // As in Reader, a run that does not fit is written field by field, so the output
            // contains the fields before the one that failed.
            if (field.joined && field.joined <= m_End - at) {
                CopyBytes(at, record + field.offset, static_cast<size_t>(field.joined));
                at += field.joined;
                i = static_cast<size_t>(field.next);
            } else {
                at = WriteField(info, record, field, at);
                ++i;
            }
        }
        return at;
    }

    char* WriteSelected(const RecordInfo& info, const void* theUnion, int64_t selector, char* at) {
        const UnionMember* member = Selected(info, selector);
        if (!member) return at;
        // Writing must not change the record, so an absent member is not created. The const_cast
        // is needed only because `get` takes a non-const pointer.
        const void* record = member->get(const_cast<void*>(theUnion), false);
        // Unlike an unknown selector, which writes nothing, a known selector without its member is
        // an error.
        if (!record) return Fail(VORN_ERR_ARG_IS_NULL, at);
        return Write(*member->record, static_cast<const char*>(record), at);
    }

    char* WriteField(const RecordInfo& info, const char* record, const Field& field, char* at) {
        const char* src = record + field.offset;
        switch (field.kind) {
            case Kind::Text:
            case Kind::String:
                return m_Form == Form::Wire ? WriteText(field, src, at) : SaveText(field, src, at);
            case Kind::Union:
                return WriteSelected(*field.record, src, ValueOf(info, record, field.counter), at);
            default:
                return WriteArray(info, record, field, at);
        }
    }

    char* WriteArray(const RecordInfo& info, const char* record, const Field& field, char* at) {
        int32_t count = 0;
        const ErrorType countError = CountOf(info, record, field, m_Form, count);
        if (countError != VORN_NO_ERROR) return Fail(countError, at);
        const char* src = record + field.offset;
        if (field.record) {
            for (int32_t i = 0; i < count && at; ++i)
                at = Write(*field.record, src + i * field.stride, at);
            return at;
        }
        const int32_t size = field.ElementSize();
        // Only whole numbers are written: for three int16 values and 5 bytes left, min(3, 2) = 2
        // values go out, and then the write fails.
        const auto copied = static_cast<int32_t>(std::min<ptrdiff_t>(count, (m_End - at) / size));
        std::memcpy(at, src, static_cast<size_t>(copied * size));
        at += copied * size;
        return copied == count ? at : Fail(VORN_ERR_SHORT_BUF_FOR_WRITE, at);
    }

    char* WriteText(const Field& field, const char* src, char* at) {
        const std::string_view text = TextOf(field, src);
        // Counts the terminator, as ReadText expects. A field of 8 bytes can therefore send at
        // most 7 characters, although its text may fill all 8 in memory.
        const auto length = static_cast<uint32_t>(text.size()) + 1;
        if (m_End - at < 4) return Fail(VORN_ERR_SHORT_BUF_FOR_WRITE, at);
        if (length > static_cast<uint32_t>(field.count))
            return Fail(VORN_ERR_STR_LEN_TOO_BIG, at + 4);
        if (m_End - at < 4 + static_cast<ptrdiff_t>(length))
            return Fail(VORN_ERR_SHORT_BUF_FOR_WRITE, at + 4);
        // All checks come before this first write, so a text that fails leaves no partial
        // characters behind.
        std::memcpy(at, &length, sizeof(length));
        CopyBytes(at + 4, text.data(), text.size());
        // The terminator is written separately because the view excludes it, and a text that fills
        // its field has none to copy.
        at[4 + text.size()] = 0;
        return at + 4 + length;
    }

    char* SaveText(const Field& field, const char* src, char* at) {
        const std::string_view text = TextOf(field, src);
        // A text may fill the whole width here, as a row needs no terminator; LoadText stops at
        // the width. Only std::string fields can be too long, because TextOf limits codec::Text to
        // the field.
        if (text.size() > static_cast<size_t>(field.count))
            return Fail(VORN_ERR_STR_LEN_TOO_BIG, at);
        if (m_End - at < field.count) return Fail(VORN_ERR_SHORT_BUF_FOR_WRITE, at);
        // Clears the full width first, so the bytes behind a shorter text are zero and end it when
        // it is loaded.
        std::memset(at, 0, static_cast<size_t>(field.count));
        text.copy(at, text.size());
        return at + field.count;
    }

    VornWriteBuf& m_Dest;
    const Form m_Form;
    char* const m_Begin;
    char* const m_End;
    const char* m_Stopped = nullptr;
    ErrorType m_Result = VORN_NO_ERROR;
};

/// Writes a record as text. Fails only for invalid counts and for absent union members.
class Dump {
  public:
    Dump(VornVisualBuf& dest, char separator) : m_Dest(dest), m_Separator(separator) {}

    ErrorType Run(const RecordInfo& info, const void* record, int64_t selector, int32_t indent) {
        if (!info.members.empty()) return WriteSelected(info, record, selector, indent);
        return Write(info, static_cast<const char*>(record), indent);
    }

  private:
    static std::string Label(const char* name) { return "[" + std::string(name) + "]"; }
    /// A negative indent means no indentation at any depth.
    static int32_t NextIndent(int32_t indent) { return indent < 0 ? indent : indent + 1; }

    // Passes true as the last argument, for lines without a value. Numbers pass false, and
    // WriteNumbers ends their line.
    void Headline(const std::string& label, int32_t indent) {
        VornBufUtil::printVariable(m_Dest, indent, m_Separator, label, true);
    }

    ErrorType Write(const RecordInfo& info, const char* record, int32_t indent) {
        ErrorType result = VORN_NO_ERROR;
        for (size_t i = 0; i < info.fields.size() && result == VORN_NO_ERROR; ++i)
            result = WriteField(info, record, info.fields[i], indent);
        return result;
    }

    ErrorType WriteSelected(const RecordInfo& info, const void* theUnion, int64_t selector,
                            int32_t indent) {
        const UnionMember* member = Selected(info, selector);
        // The headline of the union field has already been printed, so an unknown selector leaves
        // it without children.
        if (!member) return VORN_NO_ERROR;
        const void* record = member->get(const_cast<void*>(theUnion), false);
        if (!record) return VORN_ERR_ARG_IS_NULL;
        Headline(Label(member->name), indent);
        return Write(*member->record, static_cast<const char*>(record), NextIndent(indent));
    }

    ErrorType WriteField(const RecordInfo& info, const char* record, const Field& field,
                         int32_t indent) {
        const char* at = record + field.offset;
        const std::string label = Label(field.name);
        if (field.kind == Kind::Text || field.kind == Kind::String)
            return VornBufUtil::printString(m_Dest, indent, m_Separator, label, TextOf(field, at));
        if (field.kind == Kind::Union) {
            Headline(label, indent);
            // A union takes two levels: the field's own headline, then the selected member's
            // headline one level deeper.
            return WriteSelected(*field.record, at, ValueOf(info, record, field.counter),
                                 NextIndent(indent));
        }
        int32_t count = 0;
        // Uses the wire rules, so a counted array shows only the elements in use, even in a record
        // that was loaded from a table.
        const ErrorType countError = CountOf(info, record, field, Form::Wire, count);
        if (countError != VORN_NO_ERROR) return countError;
        if (field.record) return WriteRecords(field, at, count, indent);
        if (field.isArray)
            VornBufUtil::printArray(m_Dest, indent, m_Separator, label, count);
        else
            VornBufUtil::printVariable(m_Dest, indent, m_Separator, label, false);
        WriteNumbers(field, at, count);
        return VORN_NO_ERROR;
    }

    ErrorType WriteRecords(const Field& field, const char* at, int32_t count, int32_t indent) {
        const std::string label = Label(field.name);
        ErrorType result = VORN_NO_ERROR;
        // Each element gets its own headline, numbered if the field is an array. An array with no
        // elements in use prints nothing.
        for (int32_t i = 0; i < count && result == VORN_NO_ERROR; ++i) {
            Headline(field.isArray ? VornBufUtil::Element(label, i) : label, indent);
            result = Write(*field.record, at + i * field.stride, NextIndent(indent));
        }
        return result;
    }

    void WriteNumbers(const Field& field, const char* at, int32_t count) {
        // Unsigned bytes are decimal in arrays, and hexadecimal otherwise.
        const bool isHex =
            field.kind == Kind::Int8 || (field.kind == Kind::UInt8 && !field.isArray);
        for (int32_t i = 0; i < count; ++i)
            WithType(field.kind, [&]<class Number>(Number) {
                const auto number = Get<Number>(at + i * field.ElementSize());
                return m_Dest.sprintf(isHex ? "0x{0:x2}" : "{0:d}", number);
            });
        // One separator ends the line after all the numbers, and also when there are none.
        m_Dest.sprintf("{0}", m_Separator);
    }

    VornVisualBuf& m_Dest;
    const char m_Separator;
};

// Covers what CountOf skips: counters of arrays that are always sent whole. Checks child records
// recursively, but does not look inside unions.
bool CountsFit(const RecordInfo& info, const char* record) {
    for (const Field& field : info.fields) {
        // An array marked as sent whole must have a counter, as its index is used here without a
        // check.
        if (field.sendsAllElements && codec::ValueOf(info, record, field.counter) > field.count)
            return false;
        if (field.kind != Kind::Record) continue;
        // Visits every element up to the full count, including those beyond the number in use.
        for (int32_t i = 0; i < field.count; ++i)
            if (!CountsFit(*field.record, record + field.offset + i * field.stride)) return false;
    }
    return true;
}

bool IsValidBuffer(std::span<const uint8_t> buffer, int32_t size) {
    return !buffer.empty() && static_cast<int64_t>(buffer.size()) >= size;
}

// The part shared by unpack and load; the callback chooses the form. A rejected buffer leaves
// `usedSize` untouched, while an error during reading still sets it.
template <class Read>
ErrorType ReadFrom(const RecordInfo& info, std::span<const uint8_t> buffer, int32_t size,
                   int32_t& usedSize, const Read& read) {
    if (!IsValidBuffer(buffer, size)) return VORN_ERR_INVALID_BUFFER_PARAMETER;
    VornReadBuf local;
    // The shared cursor is one global object, so a call that uses it must not start while another
    // is still reading through it.
    VornReadBuf& src = info.sharesCursors ? VornReadBuf::Ins : local;
    const ErrorType result = read(src.set(buffer, size));
    usedSize = src.getUsedSize();
    return result;
}

}  // namespace

// Widens any numeric field to 64 bits with its sign kept. A uint64_t value above the int64_t
// maximum becomes negative, which CountOf rejects as a count. The explicit return type of the
// lambda gives WithType one type for all kinds.
int64_t codec::ValueOf(const RecordInfo& info, const void* record, int field) {
    const char* at = static_cast<const char*>(record) + info.fields[field].offset;
    return WithType(info.fields[field].kind,
                    [at]<class Number>(Number) -> int64_t { return Get<Number>(at); });
}

ErrorType VornRecordInterface::construct() {
    // Called only for its effect of creating the member. A plain record has no members to select,
    // and an unknown selector also reports success.
    if (const UnionMember* member = Selected(*m_Info, m_Selector)) member->get(m_Record, true);
    return VORN_NO_ERROR;
}

ErrorType VornRecordInterface::pack(std::span<uint8_t> buffer, int32_t size, int32_t& usedSize,
                                    uint32_t cutVer) const {
    if (!IsValidBuffer(buffer, size)) return VORN_ERR_INVALID_BUFFER_PARAMETER;
    VornWriteBuf local;
    // As in ReadFrom, the global cursor serves one call at a time.
    VornWriteBuf& dest = m_Info->sharesCursors ? VornWriteBuf::Ins : local;
    const ErrorType result = pack(dest.set(buffer, size), cutVer);
    if (result == VORN_NO_ERROR) usedSize = dest.getUsedSize();
    return result;
}

ErrorType VornRecordInterface::pack(VornWriteBuf& destBuf, uint32_t) const {
    return Writer(destBuf, Form::Wire).Run(*m_Info, m_Record, m_Selector);
}

ErrorType VornRecordInterface::save(VornWriteBuf& destBuf) const {
    return Writer(destBuf, Form::Table).Run(*m_Info, m_Record, m_Selector);
}

ErrorType VornRecordInterface::unpack(std::span<const uint8_t> buffer, int32_t size,
                                      int32_t& usedSize, uint32_t cutVer) {
    // Calls the overload that takes a buffer object, which runs the Reader on the prepared source.
    return ReadFrom(*m_Info, buffer, size, usedSize,
                    [&](VornReadBuf& src) { return unpack(src, cutVer); });
}

ErrorType VornRecordInterface::unpack(VornReadBuf& srcBuf, uint32_t) {
    return Reader(srcBuf, Form::Wire).Run(*m_Info, m_Record, m_Selector);
}

ErrorType VornRecordInterface::load(std::span<const uint8_t> buffer, int32_t size,
                                    int32_t& usedSize, uint32_t cutVer) {
    return ReadFrom(*m_Info, buffer, size, usedSize,
                    [&](VornReadBuf& src) { return load(src, cutVer); });
}

ErrorType VornRecordInterface::load(VornReadBuf& srcBuf, uint32_t) {
    return Reader(srcBuf, Form::Table).Run(*m_Info, m_Record, m_Selector);
}

bool VornRecordInterface::countsFit() const {
    return CountsFit(*m_Info, static_cast<const char*>(m_Record));
}

ErrorType VornRecordInterface::visualize(std::string& buffer, int32_t indent,
                                         char separator) const {
    VornVisualBuf dest;
    const ErrorType result = visualize(dest, indent, separator);
    // Copied even after an error, so the caller sees the fields printed before the failure.
    // Earlier contents of `buffer` are replaced.
    buffer = dest.getVisualBuf();
    return result;
}

ErrorType VornRecordInterface::visualize(VornVisualBuf& destBuf, int32_t indent,
                                         char separator) const {
    return Dump(destBuf, separator).Run(*m_Info, m_Record, m_Selector, indent);
}

ErrorType VornRecordInterface::getSizeInfo(std::span<const uint8_t> buffer, int32_t size,
                                           uint32_t&) const {
    // The two errors distinguish a bad buffer from the missing size; the output argument is left
    // unchanged in both cases.
    return IsValidBuffer(buffer, size) ? VORN_ERR_HAVE_NOT_SET_SIZEINFO
                                       : VORN_ERR_INVALID_BUFFER_PARAMETER;
}

ErrorType VornRecordInterface::getSizeInfo(VornReadBuf&, uint32_t&) const {
    return VORN_ERR_HAVE_NOT_SET_SIZEINFO;
}
