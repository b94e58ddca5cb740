#pragma once

#include "battle/skills/nodes/NodeUtils.h"

class WindFieldNodeTemplate : public OnePointNode {
  public:
    NODE_KEY(int, mPhase, 0);
    NODE_KEY(int, mTimeout, 0);        // ms, as the next
    NODE_KEY(int, mCheckInterval, 0);  // between looks at who is in it
    NODE_KEY(std::string, mOutOneName);

    // For each unit: it looks along the field, against it, or has left it.
    NODE_OUTPUT(mOutputSame);
    NODE_OUTPUT(mOutputOpposite);
    NODE_OUTPUT(mOutputExitField);
    NODE_OUTPUT(mOutputFinish);
};

/// A field that lies where the caster stood, along where he looked.
class WindFieldNode final : public NodeOf<WindFieldNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;
    void OnEnd() override;
    void State(StateVisitor& visit) const override;

  private:
    void OnSearchTarget();
    void FireLeft();

    SkillRuntime* m_SkillRuntime = nullptr;
    int m_TimeCounter = 0;  // ms, as the next
    int m_LastCheckTime = 0;
    LogicVector3 m_AreaCenter, m_AreaDir;
    TList<BattleActor*> m_AroundActorList;
    TList<BattleActor*> m_LeftActorList;
    ActorMemory m_EnterRegionActorList;
};

class ManaFlareNodeTemplate : public OnePointNode {
  public:
    NODE_KEY(int, mTimeout, 0);      // ms, as the next
    NODE_KEY(int, mHitInterVal, 0);  // at least, between two reports
    NODE_KEY(bool, mbHitHero, true);
    NODE_KEY(int, mRepetitionBuffId, 0);  // the group of a buff that it needs from the caster
    NODE_KEY(int, mHeroDmgCoef, 0);       // 1/10000, as the next
    NODE_KEY(int, mOtherDmgCoef, 0);
    NODE_KEY(std::string, mOutOneName);

    NODE_OUTPUT(mOutputOne);  // with a share of what was felt as damage
    NODE_OUTPUT(mOutputFinish);
};

/// Waits for what the caster's buffs feel at other units, and strikes back at one of them a time.
class ManaFlareNode final : public NodeOf<ManaFlareNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;
    using BaseNode::OnFlowEventMsg;
    void OnFlowEventMsg(FlowNodeEventType type, const FlowNodeEventParam& param) override;
    void State(StateVisitor& visit) const override;

  private:
    bool IsStruck(BattleActor& actor) const;

    int m_TimeCounter = 0;  // ms, as the next
    int m_LastHitTime = 0;  // 0 for never
    InstHandle<BattleActor> m_CasterActor;
    bool m_bFindTarget = false;  // the next two wait for the next frame
    InstHandle<BattleActor> m_TargetActor;
    int m_HitDmg = 0;
};
