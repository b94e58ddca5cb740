#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>

#include "codec/VornError.h"
#include "engine_core/Format.h"

/// Collects the text of a record dump.
class VornVisualBuf {
  public:
    using ErrorType = VornError::ErrorType;

    /// Appends a formatted text. If an argument is missing or the format is invalid, appends
    /// nothing and prints an error to standard output.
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

/// Writes the lines of a dump: four spaces of indentation per level (none for a negative level), a
/// label with or without an index, a value, and `sep` at the end.
class VornBufUtil {
  public:
    using ErrorType = VornError::ErrorType;

    static ErrorType printMultiStr(VornVisualBuf& buf, std::string_view str, int32_t times);

    /// Writes a label: on its own line for records (`withSep`), or followed by a value.
    static ErrorType printVariable(VornVisualBuf& buf, int32_t indent, char sep,
                                   std::string_view variable, bool withSep);
    /// Writes a label and its value.
    template <class... Args>
    static ErrorType printVariable(VornVisualBuf& buf, int32_t indent, char sep,
                                   std::string_view variable, const char* format,
                                   const Args&... args) {
        ErrorType result = printVariable(buf, indent, sep, variable, false);
        if (result == VornError::VORN_NO_ERROR) result = buf.sprintf(format, args...);
        return result == VornError::VORN_NO_ERROR ? buf.sprintf("{0}", sep) : result;
    }
    /// Both of the above for an array element.
    template <class... Args>
    static ErrorType printVariable(VornVisualBuf& buf, int32_t indent, char sep,
                                   std::string_view variable, int32_t arrIdx, const Args&... args) {
        return printVariable(buf, indent, sep, Element(variable, arrIdx), args...);
    }

    /// Writes the label of an array. The caller writes the elements and the separator.
    static ErrorType printArray(VornVisualBuf& buf, int32_t indent, char sep,
                                std::string_view variable, int64_t count);
    /// Writes the text up to the first zero byte, with a question mark for each non-ASCII byte.
    static ErrorType printString(VornVisualBuf& buf, int32_t indent, char sep,
                                 std::string_view variable, std::string_view text);
    // These write 16-bit characters as hexadecimal numbers, without the indentation.
    static ErrorType printWString(VornVisualBuf& buf, int32_t indent, char sep,
                                  std::string_view variable, std::span<const int16_t> text);
    static ErrorType printWString(VornVisualBuf& buf, int32_t indent, char sep,
                                  std::string_view variable, int32_t arrIdx,
                                  std::span<const int16_t> text);

    // Packed addresses, times and dates. For an invalid value the line ends without its separator.
    static ErrorType printVornIP(VornVisualBuf& buf, int32_t indent, char sep,
                                 std::string_view variable, uint32_t ip);
    static ErrorType printVornTime(VornVisualBuf& buf, int32_t indent, char sep,
                                   std::string_view variable, uint32_t time);
    static ErrorType printVornDate(VornVisualBuf& buf, int32_t indent, char sep,
                                   std::string_view variable, uint32_t date);
    static ErrorType printVornDateTime(VornVisualBuf& buf, int32_t indent, char sep,
                                       std::string_view variable, uint64_t datetime);

    /// "variable[3]": the label of an array element, for any of the functions above.
    static std::string Element(std::string_view variable, int32_t arrIdx);
};
