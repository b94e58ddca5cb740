#pragma once

#include <map>
#include <string>
#include <vector>

#include "tablebuild/Table.h"

namespace rows {

/// Checks that every id in a row refers to an existing row. The file `path` lists the fields that
/// hold ids, below the table that they refer to:
///
///     SkillDesc_Res                                # or TABLE.FIELD, where that is not its key
///         ResSkillDesc.iSecondSkill
///         ResBuffEffect.Params[0] chType BUFFEFFECTTYPE_ADDSKILL   # only for this chType
///
/// An id of 0 refers to nothing. `tables` has the names of tables as keys.
void CheckReferences(const std::string& path, const std::map<std::string, Table>& tables,
                     const std::vector<const schema::File*>& files, const Names& names,
                     std::vector<std::string>& errors);

}  // namespace rows
