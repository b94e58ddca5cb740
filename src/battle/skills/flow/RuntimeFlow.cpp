#include "battle/skills/flow/RuntimeFlow.h"

#include "battle/actors/BattleActor.h"
#include "battle/skills/flow/FlowTemplate.h"

BattleActorExport* RuntimeFlowBase::GetCasterExport() const {
    return GetCaster() ? GetCaster()->GetBattleActorExport() : nullptr;
}

BattleTeamType RuntimeFlowBase::GetCasterTeamType() const {
    return GetCaster() ? GetCaster()->GetTeamType() : BattleTeamType{};
}

LegionType RuntimeFlowBase::GetCasterLegionType() const {
    return GetCaster() ? GetCaster()->GetLegionType() : LegionType{};
}

int RuntimeFlowBase::GetCasterModelSkinID() const {
    return GetCaster() ? GetCaster()->GetModelSkinID() : 0;
}

const std::string& RuntimeFlowBase::GetFilePath() const {
    static const std::string none;
    return m_FlowTemplate ? m_FlowTemplate->GetFilePath() : none;
}
