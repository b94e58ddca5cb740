/*
 * Builds the lines of a record dump from small formatted pieces. The print functions write a
 * label, then a value, then the separator, and each piece goes through VornVisualBuf::sprintf to
 * Append, which checks the format. The first error ends the line and is returned to the caller,
 * while pieces already appended stay in the buffer.
 */
#include "codec/VornBufUtil.h"

#include <algorithm>
#include <iostream>

#include "codec/VornTypeUtil.h"

using enum VornError::ErrorType;
using ErrorType = VornError::ErrorType;

namespace {

std::string Ascii(std::string_view text) {
    // Cutting at the zero byte first keeps leftover bytes of a fixed-size field out of the dump.
    std::string ascii(text.substr(0, text.find('\0')));
    std::ranges::replace_if(
        ascii, [](char c) { return c < 0; }, '?');
    return ascii;
}

// Writes the units without a gap, so 0x41 and 0x42 become 0x00410x0042. The separator follows only
// if all units were written.
ErrorType PrintUnits(VornVisualBuf& buf, char sep, std::span<const int16_t> text) {
    ErrorType result = VORN_NO_ERROR;
    for (int32_t i = 0; i < VornTypeUtil::wstrlen(text) && result == VORN_NO_ERROR; ++i)
        result = buf.sprintf("0x{0:X4}", text[i]);
    return result != VORN_NO_ERROR ? result : buf.sprintf("{0}", sep);
}

// Shared by the packed types. The converter appends its text directly to the buffer, and its error
// is returned before the separator is written.
template <class Value>
ErrorType PrintConverted(VornVisualBuf& buf, int32_t indent, char sep, std::string_view variable,
                         ErrorType (*convert)(VornVisualBuf&, Value), Value value) {
    ErrorType result = VornBufUtil::printVariable(buf, indent, sep, variable, false);
    if (result == VORN_NO_ERROR) result = convert(buf, value);
    return result != VORN_NO_ERROR ? result : buf.sprintf("{0}", sep);
}

}  // namespace

ErrorType VornVisualBuf::Append(std::string_view format, const engine::FormatArg* args, int count) {
    // The formatter keeps placeholders that it cannot replace, so count them to detect errors.
    int placeholders = 0;
    // Tells the two errors apart. With one argument, "{0}{1}" lacks an argument, while "{x}" is a
    // bad format.
    bool isMissing = false;
    for (size_t at = format.find('{'); at != std::string_view::npos;
         at = format.find('{', at + 1)) {
        // A brace at the very end counts as a placeholder that cannot be replaced, and so leads to
        // an error.
        const char digit = at + 1 < format.size() ? format[at + 1] : '\0';
        // A doubled brace is an escaped one, so its second half must not be counted as the start
        // of a placeholder.
        if (digit == '{')
            ++at;
        else
            ++placeholders;
        isMissing |= digit >= '0' && digit <= '9' && digit - '0' >= count;
    }
    // Formatting into a separate string keeps visualBuf unchanged when the format turns out to be
    // wrong.
    std::string text;
    if (engine::AppendFormat(text, format, args, count) == placeholders) {
        visualBuf += text;
        return VORN_NO_ERROR;
    }
    std::cout << "Error: " << (isMissing ? "an argument is missing: " : "bad format: ") << format
              << std::endl;
    return isMissing ? VORN_ERR_ARGUMENT_NULL_EXCEPTION : VORN_ERR_INVALID_FORMAT;
}

ErrorType VornBufUtil::printMultiStr(VornVisualBuf& buf, std::string_view str, int32_t times) {
    ErrorType result = VORN_NO_ERROR;
    // Zero or negative times write nothing and count as success.
    for (int32_t i = 0; i < times && result == VORN_NO_ERROR; ++i) result = buf.sprintf("{0}", str);
    return result;
}

ErrorType VornBufUtil::printVariable(VornVisualBuf& buf, int32_t indent, char sep,
                                     std::string_view variable, bool withSep) {
    const ErrorType result = printMultiStr(buf, "    ", indent);
    if (result != VORN_NO_ERROR) return result;
    // Without withSep the separator is left to the caller, who writes it after the value.
    return withSep ? buf.sprintf("{0}{1}", variable, sep) : buf.sprintf("{0}: ", variable);
}

ErrorType VornBufUtil::printArray(VornVisualBuf& buf, int32_t indent, char,
                                  std::string_view variable, int64_t count) {
    const ErrorType result = printMultiStr(buf, "    ", indent);
    // The second number is the count, not the last index: three elements give "name[0:3]: ".
    return result != VORN_NO_ERROR ? result : buf.sprintf("{0}[0:{1:d}]: ", variable, count);
}

ErrorType VornBufUtil::printString(VornVisualBuf& buf, int32_t indent, char sep,
                                   std::string_view variable, std::string_view text) {
    // The text is passed as an argument, not as the format, so braces in it are not taken for
    // placeholders.
    return printVariable(buf, indent, sep, variable, "{0}", Ascii(text));
}

ErrorType VornBufUtil::printWString(VornVisualBuf& buf, int32_t, char sep,
                                    std::string_view variable, std::span<const int16_t> text) {
    const ErrorType result = buf.sprintf("{0}:  ", variable);
    return result != VORN_NO_ERROR ? result : PrintUnits(buf, sep, text);
}

ErrorType VornBufUtil::printWString(VornVisualBuf& buf, int32_t, char sep,
                                    std::string_view variable, int32_t arrIdx,
                                    std::span<const int16_t> text) {
    // The units follow the label directly, as in "name[2]0x0041".
    const ErrorType result = buf.sprintf("{0}", Element(variable, arrIdx));
    return result != VORN_NO_ERROR ? result : PrintUnits(buf, sep, text);
}

// Value is deduced from both the converter and the argument, so their types must match exactly,
// here and in the three functions below.
ErrorType VornBufUtil::printVornIP(VornVisualBuf& buf, int32_t indent, char sep,
                                   std::string_view variable, uint32_t ip) {
    return PrintConverted(buf, indent, sep, variable, VornTypeUtil::vornIP2Str, ip);
}

ErrorType VornBufUtil::printVornTime(VornVisualBuf& buf, int32_t indent, char sep,
                                     std::string_view variable, uint32_t time) {
    return PrintConverted(buf, indent, sep, variable, VornTypeUtil::vornTime2Str, time);
}

ErrorType VornBufUtil::printVornDate(VornVisualBuf& buf, int32_t indent, char sep,
                                     std::string_view variable, uint32_t date) {
    return PrintConverted(buf, indent, sep, variable, VornTypeUtil::vornDate2Str, date);
}

// The only packed type of 64 bits; the other three use 32.
ErrorType VornBufUtil::printVornDateTime(VornVisualBuf& buf, int32_t indent, char sep,
                                         std::string_view variable, uint64_t datetime) {
    return PrintConverted(buf, indent, sep, variable, VornTypeUtil::vornDateTime2Str, datetime);
}

// Returns a new string. A view of it may be passed on within the same expression but must not be
// kept longer.
std::string VornBufUtil::Element(std::string_view variable, int32_t arrIdx) {
    return engine::Format("{0}[{1:d}]", variable, arrIdx);
}
