/*
 * Holds what the drawing nodes share: their clock, the ids of what they show, the ways they finish
 * and the lookup of units and positions. OnStart() resets clock and visibility, so a derived node
 * calls it before its own setup. Ids kept through ShowAs() are stopped in OnEnd().
 */
#include "battle/skills/nodes/DrawingNode.h"

#include "battle/actors/BattleActor.h"
#include "battle/core/BattleCore.h"
#include "battle/skills/flow/RuntimeFlow.h"
#include "foundation/LogUtils.h"

void DrawingNodeBase::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    mTimeCounter = 0;
    m_LODVisiable = true;
}

void DrawingNodeBase::OnEnd() {
    for (int& id : m_Shown) StopShowing(id);
    BaseNode::OnEnd();
}

void DrawingNodeBase::Finish(const SocketOutput& output) {
    // Comes before Fire(), so that whatever the output triggers finds the node already finished.
    SetFinished();
    Fire(output);
}

void DrawingNodeBase::Fail(std::string_view text, std::string_view value) {
    SetFinished();
    LogUtils::LogError(text, value);
}

void DrawingNodeBase::FailInGraph(std::string_view text) {
    Fail(text, mRunFlow->GetFilePath());
}

bool DrawingNodeBase::IsFinishEvent(FlowNodeEventType type, const FlowNodeEventParam& param,
                                    const std::string& name) {
    return type == FlowNodeEventType::FLOWNODEEVENT_FINISHNODE && param.templateNodeName == name;
}

BattleActor* DrawingNodeBase::FindFirstActor(const OnePointNode& anchors) const {
    // The virtual parent counts only when this name is empty, not when the name finds no unit.
    const std::string& parent = anchors.graphicObjParent;
    return FindActor(parent.empty() ? anchors.graphicObjVirtualParent : parent);
}

BattleActor* DrawingNodeBase::FindSecondActor(const TwoPointNode& anchors) const {
    const std::string& parent = anchors.graphicObjParentTo;
    return FindActor(parent.empty() ? anchors.graphicObjVirtualParentTo : parent);
}

std::optional<LogicVector3> DrawingNodeBase::FindPosition(std::string_view name) const {
    if (const auto* position = GetNodeVar<VarPosition>(name)) return position->value;
    const auto* actor = GetNodeVar<VarBattleActor>(name);
    if (!actor || !actor->value.ins) return std::nullopt;
    return actor->value.ins->GetPosition();
}

int DrawingNodeBase::LifeOf(int finishTime) const {
    constexpr int kDefaultLife = 3000;  // ms
    // In a cast, 0 becomes 3000 and 500 stays 500. Without a cast, the value is returned
    // unchanged.
    return finishTime < 1 && mRunFlow->GetSkillRuntime() ? kDefaultLife : finishTime;
}

const std::string& EffectPathFor(const AvatarCustomResNodeTemplate& resources,
                                 const BattleActor* actor) {
    // Compares with the legion controlled on this device, so devices may differ. No actor, or no
    // enemy path, gives the normal effect.
    const bool isEnemy = actor && actor->GetLegionType() != BattleCore::GetControlLegionType();
    return isEnemy && !resources.mEnemyEffectPath.empty() ? resources.mEnemyEffectPath
                                                          : resources.mEffectPath;
}
