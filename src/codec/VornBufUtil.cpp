#include "codec/VornBufUtil.h"

#include <algorithm>
#include <iostream>

using enum VornError::ErrorType;
using ErrorType = VornError::ErrorType;

namespace {

std::string Ascii(std::string_view text) {
    std::string ascii(text.substr(0, text.find('\0')));
    std::replace_if(
        ascii.begin(), ascii.end(), [](char c) { return c < 0; }, '?');
    return ascii;
}

}  // namespace

ErrorType VornVisualBuf::Append(std::string_view format, const engine::FormatArg* args, int count) {
    // The formatter leaves what it can't replace; here each placeholder counts.
    int placeholders = 0;
    bool isMissing = false;
    for (size_t at = format.find('{'); at != std::string_view::npos;
         at = format.find('{', at + 1)) {
        const char digit = at + 1 < format.size() ? format[at + 1] : '\0';
        if (digit == '{')
            ++at;
        else
            ++placeholders;
        isMissing |= digit >= '0' && digit <= '9' && digit - '0' >= count;
    }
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
    for (int32_t i = 0; i < times && result == VORN_NO_ERROR; ++i) result = buf.sprintf("{0}", str);
    return result;
}

ErrorType VornBufUtil::printVariable(VornVisualBuf& buf, int32_t indent, char sep,
                                     std::string_view variable, bool withSep) {
    const ErrorType result = printMultiStr(buf, "    ", indent);
    if (result != VORN_NO_ERROR) return result;
    return withSep ? buf.sprintf("{0}{1}", variable, sep) : buf.sprintf("{0}: ", variable);
}

ErrorType VornBufUtil::printVariable(VornVisualBuf& buf, int32_t indent, char sep,
                                     std::string_view variable, int32_t arrIdx, bool withSep) {
    const ErrorType result = printMultiStr(buf, "    ", indent);
    if (result != VORN_NO_ERROR) return result;
    return withSep ? buf.sprintf("{0}[{1:d}]{2}", variable, arrIdx, sep)
                   : buf.sprintf("{0}[{1:d}]: ", variable, arrIdx);
}

ErrorType VornBufUtil::printArray(VornVisualBuf& buf, int32_t indent, char,
                                  std::string_view variable, int64_t count) {
    const ErrorType result = printMultiStr(buf, "    ", indent);
    return result != VORN_NO_ERROR ? result : buf.sprintf("{0}[0:{1:d}]: ", variable, count);
}

ErrorType VornBufUtil::printString(VornVisualBuf& buf, int32_t indent, char sep,
                                   std::string_view variable, std::string_view text) {
    return printVariable(buf, indent, sep, variable, "{0}", Ascii(text));
}

ErrorType VornBufUtil::printString(VornVisualBuf& buf, int32_t indent, char sep,
                                   std::string_view variable, int32_t arrIdx,
                                   std::string_view text) {
    return printVariable(buf, indent, sep, variable, arrIdx, "{0}", Ascii(text));
}
