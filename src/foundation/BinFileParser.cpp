/*
 * Reads and writes settings as records of one fixed size, so the next record is found by its
 * length and not by a line ending.
 */
#include "foundation/BinFileParser.h"

#include <algorithm>

#include "engine_core/Utf8.h"

// A size below 1 becomes 1: with 0, NextLine() would remove nothing and the loop in OpenBytes()
// would never end.
BinFileParser::BinFileParser(int lineSize)
    : SettingsFile({"binreaderror,line:{0}", "binreaderror,sectionisnull,line:{0}",
                    "BinFileParserSaveAsfileName:{0}Error"}),
      m_MAXLINESIZE(std::max(lineSize, 1)) {}

std::string_view BinFileParser::NextLine(std::string_view& bytes) const {
    const std::string_view record = bytes.substr(0, static_cast<size_t>(m_MAXLINESIZE));
    bytes.remove_prefix(record.size());
    std::string_view line = record.substr(0, record.find('\0'));
    // Keep the line feed after "key=value": for an empty value it is all that follows the "=".
    if (line.ends_with("]\n")) line.remove_suffix(1);
    return line;
}

std::string BinFileParser::Write() const {
    std::string bytes;
    for (const auto [name, section] : Sections()) {
        Append(bytes, "[" + name + "]\n");
        for (const auto [key, value] : section) Append(bytes, key + "=" + value + "\n");
    }
    return bytes;
}

void BinFileParser::Append(std::string& bytes, std::string line) const {
    const auto size = static_cast<size_t>(m_MAXLINESIZE);
    if (line.size() > size) line.resize(engine::PreviousCharacter(line, size + 1));
    // Fills a short line with zero bytes: with 32 bytes per record, "[Login]\n" has 8 and gets 24
    // more. NextLine() relies on this exact size.
    line.resize(size);
    bytes += line;
}
