#pragma once

#include <string>
#include <vector>

namespace rows {

/// A line of a rows file and the lines indented below it. Words are separated by blanks, unless
/// quoted; a word that begins with '#' starts a comment.
struct Line {
    std::vector<std::string> words;
    std::vector<Line> nested;
    int number = 0;
};

/// Throws schema::Error.
std::vector<Line> ReadLines(const std::string& path);

}  // namespace rows
