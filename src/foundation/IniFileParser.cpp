/*
 * Reads settings from lines of text and writes them back, with a blank line after each section
 * that reading skips.
 */
#include "foundation/IniFileParser.h"

#include <algorithm>

namespace {

constexpr std::string_view kByteOrderMark = "\xEF\xBB\xBF";

}  // namespace

IniFileParser::IniFileParser()
    : SettingsFile({"inireaderror,line:{0}", "inireaderror,sectionisnull,line:{0}",
                    "IniFileParserSaveAsfileName:{0}Error"}) {}

std::string_view IniFileParser::NextLine(std::string_view& bytes) const {
    if (bytes.starts_with(kByteOrderMark)) bytes.remove_prefix(kByteOrderMark.size());
    const std::string_view line = bytes.substr(0, bytes.find_first_of("\r\n"));
    bytes.remove_prefix(line.size());
    // "\r\n" counts as one ending, which keeps the line numbers in errors right. The last line may
    // have no ending; min() then removes nothing.
    const size_t end = bytes.starts_with("\r\n") ? 2 : 1;
    bytes.remove_prefix(std::min(end, bytes.size()));
    return line;
}

std::string IniFileParser::Write() const {
    std::string text;
    for (const auto [name, section] : Sections()) {
        text += "[" + name + "]\n";
        // The space after "=" matters for an empty value: FindEquals() rejects a line that ends
        // with its "=".
        for (const auto [key, value] : section) text += key + " = " + value + "\n";
        text += "\n";
    }
    return text;
}
