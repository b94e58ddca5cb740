#pragma once

#include "battle/skills/flow/BaseNode.h"

class HitNodeTemplate : public OnePointNode {
  public:
    NODE_KEY(std::string, mHitName);         // the variable with a unit, units or a place
    NODE_KEY(bool, mDeadValid, false);       // hits a single unit that is dead already
    NODE_KEY(int, mPhaseId, 0);              // index in the skill's phases
    NODE_KEY(std::string, mOutHitName);      // each unit that was hit, for mOutput
    NODE_KEY(std::string, mOutHitDeadName);  // the place of each that died, for mKillOutput
    NODE_KEY(uint8_t, mEffectPlayLodType, 0);
    NODE_KEY(AvatarCustomResNodeTemplates, mAvatarCustomResTemplates);
    NODE_KEY(int, mFinishTime, 0);                // ms, at least 1000
    NODE_KEY(bool, mTriggerGemExtEffect, false);  // perks hear of the hits

    NODE_OUTPUT(mOutput);
    NODE_OUTPUT(mKillOutput);
    NODE_OUTPUT(mPhyBloodOutput);
    NODE_OUTPUT(mMgicBloodOutput);
    NODE_OUTPUT(mSpellFieldOutput);
};

/// Applies a phase of the skill to units or to a place, all in the moment in which it starts. It
/// stays for a second only to keep its effects on the screen.
class HitNode final : public NodeOf<HitNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;
    void OnEnd() override;
    void State(StateVisitor& visit) const override;

  private:
    /// What all hits of one start share.
    struct Blow {
        SkillRuntime* skill;
        BattleActor* attacker;
        LogicVector3 attackPos;
        int flowDamage;
        SkillDescType kind;
    };

    void Hit();
    void HitPlace(const Blow& blow, const LogicVector3& place);
    void HitActor(const Blow& blow, BattleActor* target, int hitIndex);
    void CollectTargets(const VarBase& var);
    void TriggerPerks(const Blow& blow, BattleActor* target, const SkillEffectOutParam& result);
    void FireKill(const BattleActor& target);
    void ShowHit(const BattleActor& target);

    int mTimeCounter = 0;  // ms
    int mFinishTime = 0;
    TList<BattleActor*> m_ActorList;
    int m_TotalPhyBlood = 0;
    int m_TotalMagicBlood = 0;
    TList<int> m_Shown;  // display commands
};
