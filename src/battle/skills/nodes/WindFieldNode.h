#pragma once

#include "battle/skills/nodes/NodeUtils.h"

class WindFieldNodeTemplate : public OnePointNode {
  public:
    NODE_KEY(int, mPhase, 0);
    NODE_KEY(int, mTimeout, 0);        // ms, like the next
    NODE_KEY(int, mCheckInterval, 0);  // interval between searches
    NODE_KEY(std::string, mOutOneName);

    // For each unit inside that faces along the field or against it, and for each that has left it.
    NODE_OUTPUT(mOutputSame);
    NODE_OUTPUT(mOutputOpposite);
    NODE_OUTPUT(mOutputExitField);
    NODE_OUTPUT(mOutputFinish);
};

/// A field that stays where the caster stood at the start, aligned with the caster's facing then.
class WindFieldNode final : public NodeOf<WindFieldNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;
    void OnEnd() override;
    void State(StateVisitor& visit) const override;

  private:
    void OnSearchTarget();
    void FireExited();

    SkillRuntime* m_SkillRuntime = nullptr;
    int m_TimeCounter = 0;  // ms, like the next
    int m_LastCheckTime = 0;
    LogicVector3 m_AreaCenter, m_AreaDir;
    TList<BattleActor*> m_AroundActorList;
    TList<BattleActor*> m_ExitedActorList;
    ActorSet m_EnterRegionActorList;
};

class ManaFlareNodeTemplate : public OnePointNode {
  public:
    NODE_KEY(int, mTimeout, 0);      // ms, like the next
    NODE_KEY(int, mHitInterVal, 0);  // minimum time between two reports
    NODE_KEY(bool, mbHitHero, true);
    NODE_KEY(int, mRepetitionBuffId, 0);  // buff group that the unit must have from the caster
    NODE_KEY(int, mHeroDmgCoef, 0);       // 1/10000, like the next
    NODE_KEY(int, mOtherDmgCoef, 0);
    NODE_KEY(std::string, mOutOneName);

    NODE_OUTPUT(mOutputOne);  // passes on a share of the reported value as damage
    NODE_OUTPUT(mOutputFinish);
};

/// Strikes a unit when one of the caster's buffs reports an effect on it, one unit at a time.
class ManaFlareNode final : public NodeOf<ManaFlareNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;
    using BaseNode::OnFlowEventMsg;
    void OnFlowEventMsg(FlowNodeEventType type, const FlowNodeEventParam& param) override;
    void State(StateVisitor& visit) const override;

  private:
    bool CanHit(BattleActor& actor) const;

    int m_TimeCounter = 0;  // ms, like the next
    int m_LastHitTime = 0;  // 0: none yet
    InstHandle<BattleActor> m_CasterActor;
    bool m_bFindTarget = false;  // the next two members are handled in the next frame
    InstHandle<BattleActor> m_TargetActor;
    int m_HitDmg = 0;
};
