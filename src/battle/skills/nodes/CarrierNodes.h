#pragma once

#include "battle/skills/flow/BaseNode.h"

class CarrierLoadActorNodeTemplate : public OnePointNode {
  public:
    NODE_KEY(int, mTimeout, 0);      // ms
    NODE_KEY(int, mHitInterVal, 0);  // ms between loads; 0: every frame
    NODE_KEY(int, mCarrierRange, 0);
    NODE_KEY(std::string, mOutOneName);

    NODE_OUTPUT(mOutputFinish);
    NODE_OUTPUT(mOutputFinish1);  // for each unit, before loading
    NODE_OUTPUT(mOutputFinish2);  // for each unit, after loading, even if there was no room
};

/// Repeatedly loads the ground units of the caster's group that are near it.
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
    NODE_KEY(std::string, mVarName);  // the unit or position where they are unloaded
    NODE_KEY(std::string, mOutOneName);

    NODE_OUTPUT(mOutputFinish);
    NODE_OUTPUT(mOutputFinish2);  // for each unit, before unloading
};

/// Unloads all units that the caster carries.
class CarrierUnLoadActorNode final : public NodeOf<CarrierUnLoadActorNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void State(StateVisitor&) const override {}

  private:
    TList<BattleActor*> m_Carried;
};
