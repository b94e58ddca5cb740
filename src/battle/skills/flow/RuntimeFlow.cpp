/*
 * Starts a graph at its start node and supplies what flows offer their nodes: the start variables
 * and shortcuts to data of the caster. SetStartVars() must run before StartExecute(), which hands
 * the same container to the start node. Without a caster the shortcuts return null, 0 or a default
 * value.
 */
#include "battle/skills/flow/RuntimeFlow.h"

#include "battle/actors/BattleActor.h"
#include "battle/skills/flow/FlowTemplate.h"
#include "foundation/LogUtils.h"

bool RuntimeFlowBase::StartExecute(const FlowTemplate& flowTemplate, int speed) {
    m_Speed = speed;
    // Set before the start node runs, because SkillRunTimeFlow compares each node it executes with
    // the start node of this template.
    m_FlowTemplate = &flowTemplate;
    if (speed == 0)
        LogUtils::LogError("runtime flow speed == 0， flow name:{0}", flowTemplate.GetFilePath());
    const BaseNodeTemplate* start = flowTemplate.GetStartNodeTemplate();
    if (start) return ExecuteTemplateNode(*start, m_VarContainer);
    LogUtils::LogError("要执行的技能模板没有StartNode:{0}", flowTemplate.GetFilePath());
    return false;
}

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
    // The result is returned by reference, so the empty path must outlive the call.
    static const std::string none;
    return m_FlowTemplate ? m_FlowTemplate->GetFilePath() : none;
}

void RuntimeFlowBase::SetStartVars(const RuntimeFlowParam& param) {
    VarContainer& vars = m_VarContainer;
    vars.VarClean();
    if (param.casterActor)
        vars.SetVar(VarName::attacker, VarBattleActor::Create(param.casterActor));
    vars.SetVar(VarName::transportPos, VarPosition::Create(param.transportPos));
    // A unit as target also becomes the owner. With only a position, target holds that position
    // and owner stays unset.
    if (param.targetActor) {
        vars.SetVar(VarName::target, VarBattleActor::Create(param.targetActor));
        vars.SetVar(VarName::owner, VarBattleActor::Create(param.targetActor));
    } else {
        vars.SetVar(VarName::target, VarPosition::Create(param.targetPos));
    }
    if (param.casterActorPet)
        vars.SetVar(VarName::attackerpet, VarBattleActor::Create(param.casterActorPet));
    // A zero vector counts as no direction, and the variable stays unset.
    if (param.skillDir != LogicVector3())
        vars.SetVar(VarName::skilldir, VarPosition::Create(param.skillDir));
    if (param.dorpResID > 0) vars.SetVar(VarName::dropResID, VarInt::Create(param.dorpResID));
}
