#pragma once

#include <map>
#include <string>
#include <vector>

#include "tablebuild/Table.h"

namespace rows {

/// Checks that each id which a row names has a row of its own. `path` is the list of the fields
/// that hold ids, by the table they belong to:
///
///     SkillDesc_Res                                # or TABLE.FIELD, where that is not its key
///         ResSkillDesc.iSecondSkill
///         ResBuffEffect.Params[0] chType BUFFEFFECTTYPE_ADDSKILL   # only where chType has this
///         value
///
/// 0 names nothing. `tables` go by their names.
void CheckReferences(const std::string& path, const std::map<std::string, Table>& tables,
                     const std::vector<const schema::File*>& files, const Names& names,
                     std::vector<std::string>& errors);

}  // namespace rows
