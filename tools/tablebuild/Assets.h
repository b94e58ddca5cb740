#pragma once

#include <map>
#include <string>
#include <vector>

#include "tablebuild/Table.h"

namespace rows {

/// Checks that each asset which a row names is there. `existing` lists those that are, a line each;
/// `coming` those that are still to be made, indented below the work that makes them. `tables` go
/// by their names.
void CheckAssets(const std::string& existing, const std::string& coming,
                 const std::map<std::string, Table>& tables, std::vector<std::string>& errors);

}  // namespace rows
