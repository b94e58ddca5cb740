#pragma once

#include "battle/skills/flow/BaseNode.h"

/// Shows what a blow looks and sounds like on each unit, and stays for a second or longer only to
/// keep that on the screen: the blow itself falls when the node starts.
template <class NodeTemplate>
class BlowNode : public NodeOf<NodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) final;
    void OnFrameTick(int tick) final;
    int GetIdleTime() const final;
    void OnEnd() final;
    void State(StateVisitor& visit) const final;

  protected:
    /// What all units that are struck by one node share, and what they lost so far.
    struct Blow {
        SkillRuntime* skill;
        BattleActor* attacker;
        LogicVector3 attackPos;
        int flowDamage;
        int phyBlood = 0;
        int magicBlood = 0;
    };

    virtual void Hit(Blow& blow, const VarBase& target) = 0;

    /// Calls `hit(actor, hitIndex)` for each. False when the cast ended meanwhile.
    template <class HitOne>
    bool HitAll(const Blow& blow, const TList<BattleActor*>& actors, HitOne hit);
    SkillEffectOutParam Apply(Blow& blow, BattleActor* target, int hitIndex);
    void ShowHit(const BattleActor& target);
    static void ShowBlood(const BattleActor& attacker, int phyBlood, int magicBlood);

  private:
    int mTimeCounter = 0;  // ms
    TList<int> m_Shown;    // display commands
};

class HitNodeTemplate : public OnePointNode {
  public:
    NODE_KEY(std::string, mHitName);         // the variable with a unit, units or a place
    NODE_KEY(bool, mDeadValid, false);       // hits a single unit that is dead already
    NODE_KEY(int, mPhaseId, 0);              // index in the skill's phases
    NODE_KEY(std::string, mOutHitName);      // each unit that was hit, for mOutput
    NODE_KEY(std::string, mOutHitDeadName);  // the place of each that died, for mKillOutput
    NODE_KEY(uint8_t, mEffectPlayLodType, 0);
    NODE_KEY(AvatarCustomResNodeTemplates, mAvatarCustomResTemplates);
    NODE_KEY(int, mFinishTime, 0);                // ms
    NODE_KEY(bool, mTriggerGemExtEffect, false);  // perks hear of the hits

    NODE_OUTPUT(mOutput);
    NODE_OUTPUT(mKillOutput);
    NODE_OUTPUT(mPhyBloodOutput);
    NODE_OUTPUT(mMgicBloodOutput);
    NODE_OUTPUT(mSpellFieldOutput);

    mutable bool isReported = false;  // the log has read that the target is missing
    const std::string& TargetName() const { return mHitName; }
};

/// Applies a phase of the skill to units, or once to a place.
class HitNode final : public BlowNode<HitNodeTemplate> {
  private:
    void Hit(Blow& blow, const VarBase& target) override;
    void HitPlace(const Blow& blow, const LogicVector3& place);
    void HitActor(Blow& blow, BattleActor* target, int hitIndex);
    void TriggerPerks(const Blow& blow, BattleActor* target, const SkillEffectOutParam& result);
    void FireKill(const BattleActor& target);
};

class KillNodeTemplate : public OnePointNode {
  public:
    NODE_KEY(std::string, mInputName);  // the variable with a unit or units
    NODE_KEY(int, mPhaseId, 0);
    NODE_KEY(std::string, mOutHitName);
    NODE_KEY(int, mOneKillMaxOutPutCnt, 2);  // with more kills, units fire no outputs any more
    NODE_KEY(uint8_t, mEffectPlayLodType, 0);
    NODE_KEY(AvatarCustomResNodeTemplates, mAvatarCustomResTemplates);
    NODE_KEY(int, mFinishTime, 0);  // ms

    NODE_OUTPUT(mOutput);   // for each unit that was hit
    NODE_OUTPUT(mOutput2);  // for each that was killed
    NODE_OUTPUT(mOutput3);  // once, when there was one
    NODE_OUTPUT(mSpellFieldOutput);

    mutable bool isReported = false;  // the log has read that the target is missing
    const std::string& TargetName() const { return mInputName; }
};

/// Applies a phase of the skill to units, and counts the dead.
class KillNode final : public BlowNode<KillNodeTemplate> {
  private:
    void Hit(Blow& blow, const VarBase& target) override;
    void FireOutputs(BattleActor* target, const SkillEffectOutParam& result);
};
