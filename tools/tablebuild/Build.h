#pragma once

#include <string>
#include <vector>

/// Makes the table files of the client: OUTPUT/NAME.bytes for each table that the schemas in
/// `sources`/tables describe, from the rows in `content`, and one without rows for each name in
/// `content`/Undescribed.txt. `assets` is a file that lists what rows may name. Returns what is
/// wrong, a line each; then nothing is written.
std::vector<std::string> BuildTables(const std::string& sources, const std::string& content,
                                     const std::string& assets, const std::string& output);
