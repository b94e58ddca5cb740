#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>

#include "codec/VornError.h"
#include "engine_core/Format.h"

/// The text that a record's dump grows into.
class VornVisualBuf {
  public:
    using ErrorType = VornError::ErrorType;

    /// Appends a format with its placeholders replaced. When one has no argument or is malformed,
    /// appends nothing and says so on the standard output.
    template <class... Args>
    ErrorType sprintf(std::string_view format, const Args&... args) {
        const engine::FormatArg list[] = {engine::FormatArg(args)..., engine::FormatArg(0)};
        return Append(format, list, sizeof...(Args));
    }
    const std::string& getVisualBuf() const { return visualBuf; }

  private:
    ErrorType Append(std::string_view format, const engine::FormatArg* args, int count);

    std::string visualBuf;
};

/// The lines of a dump: indentation of four blanks a level (a negative level has none), a label
/// with or without an index, a value, and `sep` at the end.
class VornBufUtil {
  public:
    using ErrorType = VornError::ErrorType;

    static ErrorType printMultiStr(VornVisualBuf& buf, std::string_view str, int32_t times);

    /// The label of what follows: of records on lines of their own, or of a value behind it.
    static ErrorType printVariable(VornVisualBuf& buf, int32_t indent, char sep,
                                   std::string_view variable, bool withSep);
    /// A label and its value.
    template <class... Args>
    static ErrorType printVariable(VornVisualBuf& buf, int32_t indent, char sep,
                                   std::string_view variable, const char* format,
                                   const Args&... args) {
        ErrorType result = printVariable(buf, indent, sep, variable, false);
        if (result == VornError::VORN_NO_ERROR) result = buf.sprintf(format, args...);
        return result == VornError::VORN_NO_ERROR ? buf.sprintf("{0}", sep) : result;
    }
    /// Either of the two, for an element of an array.
    template <class... Args>
    static ErrorType printVariable(VornVisualBuf& buf, int32_t indent, char sep,
                                   std::string_view variable, int32_t arrIdx, const Args&... args) {
        return printVariable(buf, indent, sep, Element(variable, arrIdx), args...);
    }

    /// The label of an array; the elements and the separator are the caller's.
    static ErrorType printArray(VornVisualBuf& buf, int32_t indent, char sep,
                                std::string_view variable, int64_t count);
    /// Up to the first zero byte; what is no ASCII shows as question marks.
    static ErrorType printString(VornVisualBuf& buf, int32_t indent, char sep,
                                 std::string_view variable, std::string_view text);
    static ErrorType printWString(VornVisualBuf& buf, int32_t indent, char sep,
                                  std::string_view variable, std::span<const int16_t> text);
    static ErrorType printWString(VornVisualBuf& buf, int32_t indent, char sep,
                                  std::string_view variable, int32_t arrIdx,
                                  std::span<const int16_t> text);

    // Packed addresses, times and dates. A value that is none ends the line without its separator.
    static ErrorType printVornIP(VornVisualBuf& buf, int32_t indent, char sep,
                                 std::string_view variable, uint32_t ip);
    static ErrorType printVornTime(VornVisualBuf& buf, int32_t indent, char sep,
                                   std::string_view variable, uint32_t time);
    static ErrorType printVornDate(VornVisualBuf& buf, int32_t indent, char sep,
                                   std::string_view variable, uint32_t date);
    static ErrorType printVornDateTime(VornVisualBuf& buf, int32_t indent, char sep,
                                       std::string_view variable, uint64_t datetime);

    /// "variable[3]": the label of one element, for any of the above.
    static std::string Element(std::string_view variable, int32_t arrIdx);
};
