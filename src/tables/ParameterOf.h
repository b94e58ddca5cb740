#pragma once

#include "tables/RowOf.h"
#include "tables/lobby/GlobalParameters.h"

/// Returns a value of a global parameter, or 0 when the table lacks its row.
inline int ParameterOf(MobaResDBMeta::GlobalParameterType type, int index = 0) {
    const auto* row = RowOf<ResGlobalSystemParametersDescExport>(static_cast<int>(type));
    return row ? row->GetParameterValue(index) : 0;
}
