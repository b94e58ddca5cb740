#pragma once

#include <map>
#include <string>
#include <vector>

#include "tablebuild/Table.h"

namespace rows {

/// The English of all texts that have one column only, as src/codec/Translations.cpp reads it.
/// Reports texts that `path` has no English for.
std::string Translate(const std::string& path, const std::map<std::string, Table>& tables,
                      std::vector<std::string>& errors);

}  // namespace rows
