#include "codec/Record.h"

#include <cstring>

#include "codec/RecordInfo.h"
#include "codec/VornBufUtil.h"
#include "codec/VornReadBuf.h"
#include "codec/VornWriteBuf.h"
#include "foundation/Text.h"

using enum VornError::ErrorType;
using codec::Field;
using codec::Kind;
using codec::RecordInfo;
using codec::UnionMember;
using ErrorType = VornError::ErrorType;

namespace {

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

/// Numbers in rows of tables lie anywhere, so they are copied and never referred to.
template <class Number>
Number Get(const char* at) {
    Number number;
    std::memcpy(&number, at, sizeof(number));
    return number;
}

enum class Form { Wire, Table };

/// How many elements of an array are read or written.
ErrorType CountOf(const RecordInfo& info, const char* record, const Field& field, Form form,
                  int32_t& count) {
    count = field.count;
    if (field.counter < 0 || field.travelsWhole || form == Form::Table) return VORN_NO_ERROR;
    const int64_t used = ValueOf(info, record, field.counter);
    if (used < 0) return VORN_ERR_MINUS_REFER_VALUE;
    if (used > field.count) return VORN_ERR_REFER_SURPASS_COUNT;
    count = static_cast<int32_t>(used);
    return VORN_NO_ERROR;
}

/// Up to its end; a text that fills its field needs none.
std::string_view TextOf(const Field& field, const char* at) {
    if (field.kind == Kind::Text) return {at, strnlen(at, static_cast<size_t>(field.count))};
    const std::string_view text = *reinterpret_cast<const std::string*>(at);
    return text.substr(0, text.find('\0'));
}

const UnionMember* Selected(const RecordInfo& info, int64_t selector) {
    for (const UnionMember& member : info.members)
        if (member.selector == selector) return &member;
    return nullptr;
}

class Reader {
  public:
    Reader(VornReadBuf& src, Form form) : m_Src(src), m_Form(form) {}

    ErrorType Read(const RecordInfo& info, char* record) {
        for (size_t i = 0; i < info.fields.size();) {
            const Field& field = info.fields[i];
            if (field.joined && field.joined <= m_Src.getLeftSize()) {
                m_Src.read(record + field.offset, field.joined);
                i = static_cast<size_t>(field.next);
                continue;
            }
            const ErrorType result = ReadField(info, record, field);
            if (result != VORN_NO_ERROR) return result;
            ++i;
        }
        return VORN_NO_ERROR;
    }

    ErrorType ReadSelected(const RecordInfo& info, void* theUnion, int64_t selector) {
        const UnionMember* member = Selected(info, selector);
        if (!member) return VORN_NO_ERROR;
        return Read(*member->record, static_cast<char*>(member->get(theUnion, true)));
    }

  private:
    ErrorType ReadField(const RecordInfo& info, char* record, const Field& field) {
        char* at = record + field.offset;
        switch (field.kind) {
            case Kind::Text:
            case Kind::String:
                return m_Form == Form::Wire ? ReadText(field, at) : LoadText(field, at);
            case Kind::Union:
                return ReadSelected(*field.record, at, ValueOf(info, record, field.counter));
            default:
                return ReadArray(info, record, field);
        }
    }

    ErrorType ReadArray(const RecordInfo& info, char* record, const Field& field) {
        char* at = record + field.offset;
        int32_t count = 0;
        const ErrorType wrongCount = CountOf(info, record, field, m_Form, count);
        if (wrongCount != VORN_NO_ERROR) return wrongCount;
        const int32_t size = count * field.ElementSize();
        if ((field.isFlat || field.kind < Kind::Text) && size <= m_Src.getLeftSize())
            return m_Src.read(at, size);
        for (int32_t i = 0; i < count; ++i) {
            const ErrorType result = field.record
                                         ? Read(*field.record, at + i * field.stride)
                                         : ReadNumber(field.kind, at + i * field.ElementSize());
            if (result != VORN_NO_ERROR) return result;
        }
        return VORN_NO_ERROR;
    }

    ErrorType ReadNumber(Kind kind, char* at) {
        return WithType(kind, [&]<class Number>(Number number) {
            const ErrorType result = m_Src.read(&number, sizeof(number));
            if (result == VORN_NO_ERROR) std::memcpy(at, &number, sizeof(number));
            return result;
        });
    }

    ErrorType ReadText(const Field& field, char* at) {
        uint32_t length = 0;
        const ErrorType result = m_Src.readUInt32(length);
        if (result != VORN_NO_ERROR) return result;
        if (length > static_cast<uint32_t>(m_Src.getLeftSize())) return VORN_ERR_SHORT_BUF_FOR_READ;
        if (length > static_cast<uint32_t>(field.count)) return VORN_ERR_STR_LEN_TOO_BIG;
        if (length == 0) return VORN_ERR_STR_LEN_TOO_SMALL;
        const std::string_view text = m_Src.Take(static_cast<int32_t>(length));
        if (field.kind == Kind::Text)
            std::memcpy(at, text.data(), length);
        else
            reinterpret_cast<std::string*>(at)->assign(text, 0, length - 1);
        return text.find('\0') == length - 1 ? VORN_NO_ERROR : VORN_ERR_STR_LEN_CONFLICT;
    }

    ErrorType LoadText(const Field& field, char* at) {
        if (field.kind == Kind::Text) return m_Src.read(at, field.count);
        if (m_Src.getLeftSize() < field.count) return VORN_ERR_SHORT_BUF_FOR_READ;
        *reinterpret_cast<std::string*>(at) = StringHelper::GetString(m_Src.Take(field.count));
        return VORN_NO_ERROR;
    }

    VornReadBuf& m_Src;
    const Form m_Form;
};

class Writer {
  public:
    Writer(VornWriteBuf& dest, Form form) : m_Dest(dest), m_Form(form) {}

    ErrorType Write(const RecordInfo& info, const char* record) {
        for (size_t i = 0; i < info.fields.size();) {
            const Field& field = info.fields[i];
            if (field.joined && field.joined <= m_Dest.getLeftSize()) {
                m_Dest.write(record + field.offset, field.joined);
                i = static_cast<size_t>(field.next);
                continue;
            }
            const ErrorType result = WriteField(info, record, field);
            if (result != VORN_NO_ERROR) return result;
            ++i;
        }
        return VORN_NO_ERROR;
    }

    ErrorType WriteSelected(const RecordInfo& info, const void* theUnion, int64_t selector) {
        const UnionMember* member = Selected(info, selector);
        if (!member) return VORN_NO_ERROR;
        const void* record = member->get(const_cast<void*>(theUnion), false);
        if (!record) return VORN_ERR_ARG_IS_NULL;
        return Write(*member->record, static_cast<const char*>(record));
    }

  private:
    ErrorType WriteField(const RecordInfo& info, const char* record, const Field& field) {
        const char* at = record + field.offset;
        switch (field.kind) {
            case Kind::Text:
            case Kind::String:
                return m_Form == Form::Wire ? WriteText(field, at) : SaveText(field, at);
            case Kind::Union:
                return WriteSelected(*field.record, at, ValueOf(info, record, field.counter));
            default:
                return WriteArray(info, record, field);
        }
    }

    ErrorType WriteArray(const RecordInfo& info, const char* record, const Field& field) {
        const char* at = record + field.offset;
        int32_t count = 0;
        const ErrorType wrongCount = CountOf(info, record, field, m_Form, count);
        if (wrongCount != VORN_NO_ERROR) return wrongCount;
        const int32_t size = count * field.ElementSize();
        if ((field.isFlat || field.kind < Kind::Text) && size <= m_Dest.getLeftSize())
            return m_Dest.write(at, size);
        for (int32_t i = 0; i < count; ++i) {
            const ErrorType result =
                field.record ? Write(*field.record, at + i * field.stride)
                             : m_Dest.write(at + i * field.ElementSize(), field.ElementSize());
            if (result != VORN_NO_ERROR) return result;
        }
        return VORN_NO_ERROR;
    }

    ErrorType WriteText(const Field& field, const char* at) {
        const int32_t lengthAt = m_Dest.getUsedSize();
        const ErrorType noRoom = m_Dest.reserve(sizeof(uint32_t));
        if (noRoom != VORN_NO_ERROR) return noRoom;
        const std::string_view text = TextOf(field, at);
        if (text.size() >= static_cast<size_t>(field.count)) return VORN_ERR_STR_LEN_TOO_BIG;
        ErrorType result = m_Dest.write(text.data(), static_cast<int32_t>(text.size()));
        if (result == VORN_NO_ERROR) result = m_Dest.writeUInt8(0);
        if (result == VORN_NO_ERROR)
            result = m_Dest.writeUInt32(static_cast<uint32_t>(text.size()) + 1, lengthAt);
        return result;
    }

    ErrorType SaveText(const Field& field, const char* at) {
        const std::string_view text = TextOf(field, at);
        if (text.size() > static_cast<size_t>(field.count)) return VORN_ERR_STR_LEN_TOO_BIG;
        const int32_t from = m_Dest.getUsedSize();
        const ErrorType noRoom = m_Dest.reserve(field.count);
        if (noRoom != VORN_NO_ERROR) return noRoom;
        char* to = reinterpret_cast<char*>(m_Dest.getBeginPtr()) + from;
        std::memset(to, 0, static_cast<size_t>(field.count));
        text.copy(to, text.size());
        return VORN_NO_ERROR;
    }

    VornWriteBuf& m_Dest;
    const Form m_Form;
};

class Dump {
  public:
    Dump(VornVisualBuf& dest, char separator) : m_Dest(dest), m_Separator(separator) {}

    ErrorType Write(const RecordInfo& info, const char* record, int32_t indent) {
        for (const Field& field : info.fields) {
            const ErrorType result = WriteField(info, record, field, indent);
            if (result != VORN_NO_ERROR) return result;
        }
        return VORN_NO_ERROR;
    }

    ErrorType WriteSelected(const RecordInfo& info, const void* theUnion, int64_t selector,
                            int32_t indent) {
        const UnionMember* member = Selected(info, selector);
        if (!member) return VORN_NO_ERROR;
        const void* record = member->get(const_cast<void*>(theUnion), false);
        if (!record) return VORN_ERR_ARG_IS_NULL;
        const ErrorType result =
            VornBufUtil::printVariable(m_Dest, indent, m_Separator, Label(member->name), true);
        return result != VORN_NO_ERROR
                   ? result
                   : Write(*member->record, static_cast<const char*>(record), Deeper(indent));
    }

  private:
    static std::string Label(const char* name) { return "[" + std::string(name) + "]"; }
    /// A negative indent stands for none at any depth.
    static int32_t Deeper(int32_t indent) { return indent < 0 ? indent : indent + 1; }

    ErrorType WriteField(const RecordInfo& info, const char* record, const Field& field,
                         int32_t indent) {
        const char* at = record + field.offset;
        const std::string label = Label(field.name);
        if (field.kind == Kind::Text || field.kind == Kind::String)
            return VornBufUtil::printString(m_Dest, indent, m_Separator, label, TextOf(field, at));
        if (field.kind == Kind::Union) {
            const ErrorType result =
                VornBufUtil::printVariable(m_Dest, indent, m_Separator, label, true);
            return result != VORN_NO_ERROR
                       ? result
                       : WriteSelected(*field.record, at, ValueOf(info, record, field.counter),
                                       Deeper(indent));
        }
        int32_t count = 0;
        const ErrorType wrongCount = CountOf(info, record, field, Form::Wire, count);
        if (wrongCount != VORN_NO_ERROR) return wrongCount;
        if (field.record) return WriteRecords(field, at, count, indent);
        if (field.isArray) return WriteNumbers(field, at, count, indent);
        const char* format = field.kind <= Kind::UInt8 ? "0x{0:x2}" : "{0:d}";
        return WithType(field.kind, [&]<class Number>(Number) {
            return VornBufUtil::printVariable(m_Dest, indent, m_Separator, label, format,
                                              Get<Number>(at));
        });
    }

    ErrorType WriteRecords(const Field& field, const char* at, int32_t count, int32_t indent) {
        const std::string label = Label(field.name);
        for (int32_t i = 0; i < count; ++i) {
            ErrorType result =
                field.isArray
                    ? VornBufUtil::printVariable(m_Dest, indent, m_Separator, label, i, true)
                    : VornBufUtil::printVariable(m_Dest, indent, m_Separator, label, true);
            if (result == VORN_NO_ERROR)
                result = Write(*field.record, at + i * field.stride, Deeper(indent));
            if (result != VORN_NO_ERROR) return result;
        }
        return VORN_NO_ERROR;
    }

    ErrorType WriteNumbers(const Field& field, const char* at, int32_t count, int32_t indent) {
        ErrorType result =
            VornBufUtil::printArray(m_Dest, indent, m_Separator, Label(field.name), count);
        // Unlike a single one, an unsigned byte in an array is decimal.
        const char* format = field.kind == Kind::Int8 ? "0x{0:x2}" : "{0:d}";
        for (int32_t i = 0; i < count && result == VORN_NO_ERROR; ++i)
            result = WithType(field.kind, [&]<class Number>(Number) {
                return m_Dest.sprintf(format, Get<Number>(at + i * field.ElementSize()));
            });
        return result != VORN_NO_ERROR ? result : m_Dest.sprintf("{0}", m_Separator);
    }

    VornVisualBuf& m_Dest;
    const char m_Separator;
};

bool CountsFit(const RecordInfo& info, const char* record) {
    for (const Field& field : info.fields) {
        if (field.travelsWhole && codec::ValueOf(info, record, field.counter) > field.count)
            return false;
        if (field.kind != Kind::Record) continue;
        for (int32_t i = 0; i < field.count; ++i)
            if (!CountsFit(*field.record, record + field.offset + i * field.stride)) return false;
    }
    return true;
}

bool IsWhole(std::span<const uint8_t> buffer, int32_t size) {
    return !buffer.empty() && static_cast<int64_t>(buffer.size()) >= size;
}

}  // namespace

int64_t codec::ValueOf(const RecordInfo& info, const void* record, int field) {
    const char* at = static_cast<const char*>(record) + info.fields[field].offset;
    return WithType(info.fields[field].kind,
                    [at]<class Number>(Number) -> int64_t { return Get<Number>(at); });
}

ErrorType VornRecordInterface::construct() {
    if (const UnionMember* member = Selected(*m_Info, m_Selector)) member->get(m_Record, true);
    return VORN_NO_ERROR;
}

ErrorType VornRecordInterface::pack(std::span<uint8_t> buffer, int32_t size, int32_t& usedSize,
                                    uint32_t cutVer) const {
    if (!IsWhole(buffer, size)) return VORN_ERR_INVALID_BUFFER_PARAMETER;
    VornWriteBuf own;
    VornWriteBuf& dest = m_Info->sharesCursors ? VornWriteBuf::Ins : own;
    const ErrorType result = pack(dest.set(buffer, size), cutVer);
    if (result == VORN_NO_ERROR) usedSize = dest.getUsedSize();
    return result;
}

ErrorType VornRecordInterface::pack(VornWriteBuf& destBuf, uint32_t) const {
    Writer writer(destBuf, Form::Wire);
    if (!m_Info->members.empty()) return writer.WriteSelected(*m_Info, m_Record, m_Selector);
    return writer.Write(*m_Info, static_cast<const char*>(m_Record));
}

ErrorType VornRecordInterface::save(VornWriteBuf& destBuf) const {
    return Writer(destBuf, Form::Table).Write(*m_Info, static_cast<const char*>(m_Record));
}

ErrorType VornRecordInterface::unpack(std::span<const uint8_t> buffer, int32_t size,
                                      int32_t& usedSize, uint32_t cutVer) {
    if (!IsWhole(buffer, size)) return VORN_ERR_INVALID_BUFFER_PARAMETER;
    VornReadBuf own;
    VornReadBuf& src = m_Info->sharesCursors ? VornReadBuf::Ins : own;
    const ErrorType result = unpack(src.set(buffer, size), cutVer);
    usedSize = src.getUsedSize();
    return result;
}

ErrorType VornRecordInterface::unpack(VornReadBuf& srcBuf, uint32_t) {
    Reader reader(srcBuf, Form::Wire);
    if (!m_Info->members.empty()) return reader.ReadSelected(*m_Info, m_Record, m_Selector);
    return reader.Read(*m_Info, static_cast<char*>(m_Record));
}

ErrorType VornRecordInterface::load(std::span<const uint8_t> buffer, int32_t size,
                                    int32_t& usedSize, uint32_t cutVer) {
    if (!IsWhole(buffer, size)) return VORN_ERR_INVALID_BUFFER_PARAMETER;
    VornReadBuf own;
    VornReadBuf& src = m_Info->sharesCursors ? VornReadBuf::Ins : own;
    const ErrorType result = load(src.set(buffer, size), cutVer);
    usedSize = src.getUsedSize();
    return result;
}

ErrorType VornRecordInterface::load(VornReadBuf& srcBuf, uint32_t) {
    Reader reader(srcBuf, Form::Table);
    if (!m_Info->members.empty()) return reader.ReadSelected(*m_Info, m_Record, m_Selector);
    return reader.Read(*m_Info, static_cast<char*>(m_Record));
}

bool VornRecordInterface::countsFit() const {
    return CountsFit(*m_Info, static_cast<const char*>(m_Record));
}

ErrorType VornRecordInterface::visualize(std::string& buffer, int32_t indent,
                                         char separator) const {
    VornVisualBuf dest;
    const ErrorType result = visualize(dest, indent, separator);
    buffer = dest.getVisualBuf();
    return result;
}

ErrorType VornRecordInterface::visualize(VornVisualBuf& destBuf, int32_t indent,
                                         char separator) const {
    Dump dump(destBuf, separator);
    if (!m_Info->members.empty()) return dump.WriteSelected(*m_Info, m_Record, m_Selector, indent);
    return dump.Write(*m_Info, static_cast<const char*>(m_Record), indent);
}

ErrorType VornRecordInterface::getSizeInfo(std::span<const uint8_t> buffer, int32_t size,
                                           uint32_t&) const {
    return IsWhole(buffer, size) ? VORN_ERR_HAVE_NOT_SET_SIZEINFO
                                 : VORN_ERR_INVALID_BUFFER_PARAMETER;
}

ErrorType VornRecordInterface::getSizeInfo(VornReadBuf&, uint32_t&) const {
    return VORN_ERR_HAVE_NOT_SET_SIZEINFO;
}
