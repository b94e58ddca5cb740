#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

/// The syntax that all schema files share: lines of words, members indented below their entry, and
/// comments after a '#'.
namespace schema {

/// An error in a file; what() reads "src/tables/battle/Skills.records:12: no such record".
struct Error : std::runtime_error {
    Error(const std::string& file, int line, const std::string& message)
        : std::runtime_error(file + ":" + std::to_string(line) + ": " + message) {}
};

/// One line, split into words at blanks, and the comment after them.
struct Line {
    std::vector<std::string> words;
    std::string comment;
    bool isMember = false;  // indented: belongs to the entry above
    int number = 0;

    const std::string& Word(size_t i) const {
        static const std::string none;
        return i < words.size() ? words[i] : none;
    }
};

/// Calls `use` for each line with words, and passes the comment above it. Throws Error when the
/// file cannot be read.
void ForEachLine(const std::string& path,
                 const std::function<void(const Line& line, const std::string& commentAbove)>& use);

std::optional<int32_t> ParseNumber(const std::string& text);
bool IsName(const std::string& text);

}  // namespace schema
