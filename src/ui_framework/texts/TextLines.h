#pragma once

#include <string>
#include <string_view>
#include <vector>

/// The lines of a text file, without blanks at their ends. "\n" as two characters ends a line too.
/// A file that ends in a line feed has an empty last line.
std::vector<std::string> TextLines(std::string_view bytes);
