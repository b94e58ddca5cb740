#pragma once

#include <map>
#include <string>
#include <vector>

#include "tablebuild/Table.h"

namespace rows {

/// Returns the English of all texts with only one column, in the format of
/// src/codec/Translations.cpp. Reports texts that have no English in the file `path`.
std::string Translate(const std::string& path, const std::map<std::string, Table>& tables,
                      std::vector<std::string>& errors);

}  // namespace rows
