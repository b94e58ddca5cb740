/*
 * Gives the wheel's windows shared access to its data manager and its remaining time.
 */
#include "ui/lobby/wheel/WheelCommon.h"

#include "player/PlayerDataMgr.h"
#include "player/ZhuanpanDataMgr.h"
#include "tables/RowOf.h"
#include "tables/lobby/Activities.h"

// Dereferences the manager unchecked, so it must exist before the first call.
ZhuanpanDataMgr& Wheel() {
    return *PlayerDataMgr::GetDataMgr<ZhuanpanDataMgr>();
}

std::string WheelLeftTime(std::string_view text) {
    const auto* row = RowOf<ResActivityDescExport>(
        PlayerDataMgr::GetDataMgr<ActivityDataMgr>()->GetCfgValue("ZhuanpanDaily", "ActivityID"));
    // Without a table row the caller gets an empty string, not `text`.
    if (!row) return {};
    return ActivityUtils::GetActivityLeftTimeStr(
        text, row->chDurationType(), row->GetDurationParam(0), row->GetDurationParam(1));
}
