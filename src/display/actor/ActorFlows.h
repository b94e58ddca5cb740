#pragma once

#include "battle/core/BattleDisplayUtils.h"
#include "battle/core/export/BattleActorExport.h"
#include "battle/skills/flow/RuntimeFlow.h"

/// Shows a graph that only draws, on and around a unit. 0 for none.
inline int RunActorFlow(const std::string& path, const BattleActorExport& owner) {
    if (path.empty()) return 0;
    RuntimeFlowParam param;
    param.castType = RuntimeFlowCastType::CAST_ACTOR;
    param.casterActor = param.targetActor = owner.GetBattleActor();
    return BattleDisplayUtils::GetBattleDispayEvent().ExecuteBattleDispayFlow(path, param);
}

/// Forgets its number too.
inline void StopActorFlow(int& flow) {
    if (flow != 0) BattleDisplayUtils::GetBattleDispayEvent().StopBattleDispayFlow(flow);
    flow = 0;
}
