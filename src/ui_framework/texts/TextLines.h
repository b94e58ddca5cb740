#pragma once

#include <string>
#include <string_view>
#include <vector>

/// Returns the trimmed lines of a text file. The two characters "\n" also end a line. A file that
/// ends in a line feed has an empty last line.
std::vector<std::string> TextLines(std::string_view bytes);
