#pragma once

#include "battle/skills/flow/BaseNode.h"

/// Common base of nodes that apply a hit. The hit is applied when the node starts; the node then
/// keeps running for at least a second only to keep its effects and sounds playing.
template <class NodeTemplate>
class HitNodeBase : public NodeOf<NodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) final;
    void OnFrameTick(int tick) final;
    int GetIdleTime() const final;
    void OnEnd() final;
    void State(StateVisitor& visit) const final;

  protected:
    /// Data shared by all units that one node hits, with the health drained so far.
    struct HitContext {
        SkillRuntime* skill;
        BattleActor* attacker;
        LogicVector3 attackPos;
        int flowDamage;
        int phyBlood = 0;
        int magicBlood = 0;
    };

    virtual void Hit(HitContext& context, const VarBase& target) = 0;

    /// Calls `hit(actor, hitIndex)` for each unit. Returns false when the cast ends meanwhile.
    template <class HitOne>
    bool HitAll(const HitContext& context, const TList<BattleActor*>& actors, HitOne hit);
    SkillEffectOutParam Apply(HitContext& context, BattleActor* target, int hitIndex);
    void ShowHit(const BattleActor& target);
    static void ShowBlood(const BattleActor& attacker, int phyBlood, int magicBlood);

  private:
    int mTimeCounter = 0;  // ms
    TList<int> m_Shown;    // display commands
};

class HitNodeTemplate : public OnePointNode {
  public:
    NODE_KEY(std::string, mHitName);         // variable with a unit, a list of units or a position
    NODE_KEY(bool, mDeadValid, false);       // also hits a single unit that is already dead
    NODE_KEY(int, mPhaseId, 0);              // index in the skill's phases
    NODE_KEY(std::string, mOutHitName);      // for mOutput: receives the unit that was hit
    NODE_KEY(std::string, mOutHitDeadName);  // for mKillOutput: receives the killed unit's position
    NODE_KEY(uint8_t, mEffectPlayLodType, 0);
    NODE_KEY(AvatarCustomResNodeTemplates, mAvatarCustomResTemplates);
    NODE_KEY(int, mFinishTime, 0);                // ms
    NODE_KEY(bool, mTriggerGemExtEffect, false);  // hits trigger perks

    NODE_OUTPUT(mOutput);
    NODE_OUTPUT(mKillOutput);
    NODE_OUTPUT(mPhyBloodOutput);
    NODE_OUTPUT(mMgicBloodOutput);
    NODE_OUTPUT(mSpellFieldOutput);

    mutable bool isReported = false;  // the missing target has been logged
    const std::string& TargetName() const { return mHitName; }
};

/// Applies a phase of the skill to units, or once to a position.
class HitNode final : public HitNodeBase<HitNodeTemplate> {
  private:
    void Hit(HitContext& context, const VarBase& target) override;
    void HitPosition(const HitContext& context, const LogicVector3& position);
    void HitActor(HitContext& context, BattleActor* target, int hitIndex);
    void TriggerPerks(const HitContext& context, BattleActor* target,
                      const SkillEffectOutParam& result);
    void FireKill(const BattleActor& target);
};

class KillNodeTemplate : public OnePointNode {
  public:
    NODE_KEY(std::string, mInputName);  // variable with a unit or a list of units
    NODE_KEY(int, mPhaseId, 0);
    NODE_KEY(std::string, mOutHitName);
    NODE_KEY(int, mOneKillMaxOutPutCnt, 2);  // after more kills than this, no more outputs per unit
    NODE_KEY(uint8_t, mEffectPlayLodType, 0);
    NODE_KEY(AvatarCustomResNodeTemplates, mAvatarCustomResTemplates);
    NODE_KEY(int, mFinishTime, 0);  // ms

    NODE_OUTPUT(mOutput);   // for each unit that was hit
    NODE_OUTPUT(mOutput2);  // for each unit that was killed
    NODE_OUTPUT(mOutput3);  // once, after any kill
    NODE_OUTPUT(mSpellFieldOutput);

    mutable bool isReported = false;  // the missing target has been logged
    const std::string& TargetName() const { return mInputName; }
};

/// Applies a phase of the skill to units, and counts the kills.
class KillNode final : public HitNodeBase<KillNodeTemplate> {
  private:
    void Hit(HitContext& context, const VarBase& target) override;
    void FireOutputs(BattleActor* target, const SkillEffectOutParam& result);
};
