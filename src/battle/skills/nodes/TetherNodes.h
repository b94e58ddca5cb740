#pragma once

#include "battle/skills/nodes/NodeUtils.h"

/// Keys that all three tethers have in common.
class TetherNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(int, mPhase, 0);         // without effect
    NODE_KEY(std::string, mVarName);  // the unit at the other end
    NODE_KEY(int, mTimeout, 0);       // ms
    NODE_KEY(int, mHitInterVal, 0);   // ms
    NODE_KEY(int, mBufferLength, 0);  // added to the skill's range
    NODE_KEY(bool, mBreakByNetTrap, false);
    NODE_KEY(bool, mCanTurn, false);  // the caster turns to the unit
    NODE_KEY(int, mRotateSpeed, 0);   // degrees per second; below 1: at once

    // Display only.
    NODE_KEY(std::string, mStartAnchor);
    NODE_KEY(std::string, mEndAnchor);
    NODE_KEY(float, mEffectLength, 6);  // unused, but present in files
    NODE_KEY(uint8_t, mEffectPlayLodType, 0);
    NODE_KEY(AvatarCustomResNodeTemplates, mAvatarCustomResTemplates);
    NODE_KEY(std::string, mAudioPath);

    NODE_OUTPUT(mOutputFinish);   // on timeout
    NODE_OUTPUT(mOutputFinish2);  // when it breaks
    NODE_OUTPUT(mOutputFinish3);  // for each hit
};

/// Ties the caster to a unit and hits at intervals, until it times out or breaks. Its timer runs
/// faster when the caster's attack speed is raised.
class TetherNode : public NodeOf<TetherNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) final;
    void OnFrameTick(int tick) final;
    void OnEnd() final;
    void State(StateVisitor& visit) const override;

  protected:
    // Overridden by the different kinds.
    virtual bool CanBegin() { return true; }
    virtual int GetNodeTime(int tick) const;
    /// True when the caster is taunted or mind-controlled.
    virtual bool IsCasterControlled() const;
    /// True when the caster cannot see the target or, for MindCtrlNode, no longer controls it.
    virtual bool IsTargetLost() const;

    BattleActor* m_CasterActor = nullptr;
    InstHandle<BattleActor> m_TargetActor;

  private:
    bool IsBroken() const;
    void Break();
    void UpdateTurning(int tick);
    void PlayEffect();

    int m_TimeCounter = 0;  // ms
    int m_LastHitTime = 0;
    int64_t m_SkillAtkDistanceSqr = 0;

    int m_Effect = 0;
    int m_AudioInsId = 0;
};

class ShacklesNode final : public TetherNode {};

/// A tether that a taunt does not break while the caster attacks the tethered unit anyway.
class ContinuityAtkNode final : public TetherNode {
  private:
    bool IsCasterControlled() const override;
};

/// A tether to a mind-controlled unit, which lasts as long as the control.
class MindCtrlNode final : public TetherNode {
  public:
    void State(StateVisitor& visit) const override;

  private:
    bool CanBegin() override;
    int GetNodeTime(int tick) const override { return tick; }
    bool IsCasterControlled() const override;
    bool IsTargetLost() const override;

    bool m_bInitInMindCtrl = false;  // the caster was mind-controlled itself at the start
};
