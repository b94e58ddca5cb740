#pragma once

#include <string>
#include <vector>

/// Builds the client's table files: `output`/NAME.bytes for each table that the schemas in
/// `sources`/tables describe, from the rows in `content`, and an empty one for each name in
/// `content`/Undescribed.txt. `assets` is a file that lists all assets. Returns the errors, one per
/// line; if there are any, writes nothing.
std::vector<std::string> BuildTables(const std::string& sources, const std::string& content,
                                     const std::string& assets, const std::string& output);
