#pragma once

#include "battle/skills/nodes/NodeUtils.h"

/// What all three tethers read.
class TetherNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(int, mPhase, 0);         // without effect
    NODE_KEY(std::string, mVarName);  // the unit at its other end
    NODE_KEY(int, mTimeout, 0);       // ms
    NODE_KEY(int, mHitInterVal, 0);   // ms
    NODE_KEY(int, mBufferLength, 0);  // by which it is longer than the skill reaches
    NODE_KEY(bool, mBreakByNetTrap, false);
    NODE_KEY(bool, mCanTurn, false);  // the caster turns to the unit
    NODE_KEY(int, mRotateSpeed, 0);   // degrees per second; below 1 at once

    // For the display alone.
    NODE_KEY(std::string, mStartAnchor);
    NODE_KEY(std::string, mEndAnchor);
    NODE_KEY(float, mEffectLength, 6);  // files have it, no display asks for it
    NODE_KEY(uint8_t, mEffectPlayLodType, 0);
    NODE_KEY(AvatarCustomResNodeTemplates, mAvatarCustomResTemplates);
    NODE_KEY(std::string, mAudioPath);

    NODE_OUTPUT(mOutputFinish);   // its time is over
    NODE_OUTPUT(mOutputFinish2);  // it broke
    NODE_OUTPUT(mOutputFinish3);  // a hit
};

/// Binds the caster to a unit and hits at intervals, until its time is over or one of the two can
/// hold it no more. Its time runs faster while something speeds up the caster's attacks.
class TetherNode : public NodeOf<TetherNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) final;
    void OnFrameTick(int tick) final;
    void OnEnd() final;
    void State(StateVisitor& visit) const override;

  protected:
    // What differs between the kinds.
    virtual bool CanBegin() { return true; }
    virtual int GetNodeTime(int tick) const;
    /// Taunted, or under somebody's control.
    virtual bool IsCasterControlled() const;
    virtual bool IsTargetOutOfReach() const;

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

/// A taunted caster holds on to whom he attacks anyway.
class ContinuityAtkNode final : public TetherNode {
  private:
    bool IsCasterControlled() const override;
};

/// Holds a unit that is under control, as long as it is.
class MindCtrlNode final : public TetherNode {
  public:
    void State(StateVisitor& visit) const override;

  private:
    bool CanBegin() override;
    int GetNodeTime(int tick) const override { return tick; }
    bool IsCasterControlled() const override;
    bool IsTargetOutOfReach() const override;

    bool m_bInitInMindCtrl = false;  // the caster was under control himself when it began
};
