#pragma once

#include <string>
#include <vector>

namespace rows {

/// A line of a rows file with what is indented below it. Words are cut at blanks, but for those in
/// quotes; a word that begins with '#' begins a comment.
struct Line {
    std::vector<std::string> words;
    std::vector<Line> below;
    int number = 0;
};

/// Throws schema::Error.
std::vector<Line> ReadLines(const std::string& path);

}  // namespace rows
