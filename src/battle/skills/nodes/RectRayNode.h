#pragma once

#include "battle/skills/nodes/NodeUtils.h"
#include "battle/skills/nodes/Turning.h"

class RectRayNodeTemplate : public OnePointNode {
  public:
    NODE_KEY(int, mPhase, 0);              // its second area value is the ray's length
    NODE_KEY(std::string, mStartVarName);  // a unit; the ray does not follow it
    NODE_KEY(int, mRotateSpeed, 0);        // degrees per second
    NODE_KEY(int, mTimeout, 0);            // ms
    NODE_KEY(int, mHitInterVal, 0);        // ms
    NODE_KEY(std::string, mOutOneName);
    NODE_KEY(AvatarCustomResNodeTemplates, mAvatarCustomResTemplates);
    NODE_KEY(uint8_t, mEffectPlayLodType, 0);

    NODE_OUTPUT(mOutputOne);  // for each unit, at each hit
    NODE_OUTPUT(mOutputFinish);
};

/// A ray that hits the units in it at intervals. The player can turn it, and the caster with it.
class RectRayNode final : public NodeOf<RectRayNodeTemplate> {
  public:
    using BaseNode::OnFlowEventMsg;

    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;
    void OnEnd() override;
    void OnFlowEventMsg(FlowNodeEventType type, const FlowNodeEventParam& param) override;
    void State(StateVisitor& visit) const override;

  private:
    /// Reads the ray's length. Returns its start unit, or logs an error and returns null.
    BattleActor* ReadRay();
    void ShowRay(const BattleActor& startActor);
    void ShowProgress();
    void Turn();
    void OnSearchTarget();

    SkillRuntime* m_SkillRuntime = nullptr;
    int m_TimeCounter = 0;  // ms, like all times here
    int m_LastHitTime = 0;
    int m_RectHeight = 0;  // length of the ray
    LogicVector3 m_StartPos;
    LogicVector3 m_CurRectDir;
    LogicVector3 m_MoveToDir;
    Turning m_Turning;
    int m_RotateStartTime = 0;
    bool m_bRotateFinished = true;
    TList<BattleActor*> m_TargetList;

    int m_EffectID = 0;
    int m_ChantId = 0;
};
