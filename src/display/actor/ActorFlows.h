#pragma once

#include "battle/core/BattleDisplayUtils.h"
#include "battle/core/export/BattleActorExport.h"
#include "battle/skills/flow/RuntimeFlow.h"

/// Runs a display-only graph on a unit. Returns its number, or 0 when nothing runs.
inline int RunActorFlow(const std::string& path, const BattleActorExport& owner) {
    if (path.empty()) return 0;
    RuntimeFlowParam param;
    param.castType = RuntimeFlowCastType::CAST_ACTOR;
    param.casterActor = param.targetActor = owner.GetBattleActor();
    return BattleDisplayUtils::GetBattleDispayEvent().ExecuteBattleDispayFlow(path, param);
}

/// Stops the graph and resets its number to 0.
inline void StopActorFlow(int& flow) {
    if (flow != 0) BattleDisplayUtils::GetBattleDispayEvent().StopBattleDispayFlow(flow);
    flow = 0;
}
