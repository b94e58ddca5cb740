#pragma once

#include "battle/skills/flow/BaseNode.h"

class CarrierLoadActorNodeTemplate : public OnePointNode {
  public:
    NODE_KEY(int, mTimeout, 0);      // ms
    NODE_KEY(int, mHitInterVal, 0);  // ms between loads; 0: each frame
    NODE_KEY(int, mCarrierRange, 0);
    NODE_KEY(std::string, mOutOneName);

    NODE_OUTPUT(mOutputFinish);
    NODE_OUTPUT(mOutputFinish1);  // for each unit, before it is loaded
    NODE_OUTPUT(mOutputFinish2);  // and afterwards, whether there was room for it or not
};

/// Takes the soldiers near the caster aboard, again and again for a while.
class CarrierLoadActorNode final : public NodeOf<CarrierLoadActorNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;
    void OnEnd() override;
    void State(StateVisitor& visit) const override;

  private:
    void Load();
    bool IsNear(const BattleActor& actor) const;

    InstHandle<BattleActor> m_CasterActor;
    TList<BattleActor*> m_Members;
    int m_TimeCounter = 0;  // ms
    int m_LastHitTime = 0;
};

class CarrierUnLoadActorNodeTemplate : public OnePointNode {
  public:
    NODE_KEY(std::string, mVarName);  // the unit or the place where they get off
    NODE_KEY(std::string, mOutOneName);

    NODE_OUTPUT(mOutputFinish);
    NODE_OUTPUT(mOutputFinish2);  // for each unit, before it gets off
};

/// Puts down all whom the caster carries.
class CarrierUnLoadActorNode final : public NodeOf<CarrierUnLoadActorNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void State(StateVisitor&) const override {}

  private:
    TList<BattleActor*> m_Carried;
};
