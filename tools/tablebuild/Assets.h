#pragma once

#include <map>
#include <string>
#include <vector>

#include "tablebuild/Table.h"

namespace rows {

/// Checks that all assets named in rows exist. The file `existing` lists all assets, one per
/// line; the file `planned` lists planned ones, indented below the task that makes them. `tables`
/// has the names of tables as keys.
void CheckAssets(const std::string& existing, const std::string& planned,
                 const std::map<std::string, Table>& tables, std::vector<std::string>& errors);

}  // namespace rows
