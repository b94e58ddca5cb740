#pragma once

#include "battle/skills/nodes/DrawingNode.h"
#include "tables/battle/Attributes.h"

// Effects and sounds at units, at positions and on the screen.

class EffectOnActorNodeTemplate : public OnePointNode {
  public:
    NODE_KEY(int, mFinishTime, 0);  // ms; also the length of the animation
    NODE_KEY(std::string, mAnimName);
    NODE_KEY(bool, mIsSpecailCast, false);
    NODE_KEY(bool, mIsCrossFade, true);
    NODE_KEY(bool, mIsSpecialAudio, false);  // without effect
    NODE_KEY(float, mScale, 1);              // scale of the unit while the effect lasts
    NODE_KEY(uint8_t, mEffectPlayLodType, 0);
    NODE_KEY(uint8_t, mEffectLodType, 0);
    NODE_KEY(AvatarCustomResNodeTemplates, mAvatarCustomResTemplates);
    NODE_KEY(std::string, mName);
    NODE_OUTPUT(mOutputFinish);
};

/// Plays an animation on a unit at once, and an effect and a sound after their delays.
class EffectOnActorNode final : public DrawingNode<EffectOnActorNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;
    void OnEnd() override;

  private:
    void PlayEffect();

    int m_FinishTime = 0;
    bool mEffected = false;
    bool mAudioed = false;
    InstHandle<BattleActor> mTarget;
    const AvatarCustomResNodeTemplate* m_AvatarCustomRes = nullptr;
};

class EffectOnPosNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(std::string, mPosVarName);
    NODE_KEY(std::string, m_InDirParamName);  // empty: "skilldir"
    NODE_KEY(int, mFinishTime, 0);            // ms
    NODE_KEY(uint8_t, mEffectPlayLodType, 0);
    NODE_KEY(AvatarCustomResNodeTemplates, mAvatarCustomResTemplates);
    NODE_KEY(uint8_t, mEffectLodType, 0);
    NODE_KEY(std::string, mName);
    NODE_KEY(int, mYHight, 0);
    NODE_KEY(int, mXHor, 0);
    NODE_KEY(int, mZVer, 0);
    // The attribute of the caster's skills that scales the effect up.
    NODE_KEY(SkillDescType, mRangeSkillLabelType, SkillDescType::SKILL_DESCATTRTYPE_NONE);
    NODE_KEY(ResSkillAttrType, mRangeSkillAttrType, ResSkillAttrType::EN_SKILLATTR_MIN);
    NODE_KEY(int, mScale, 0);  // 1/10000; 0: original size
    NODE_OUTPUT(mOutputFinish);
};

/// Plays an effect and a sound at once, at a position or on the ground below a unit.
class EffectOnPosNode final : public DrawingNode<EffectOnPosNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;

  private:
    /// `actor` is set when the spot is a unit. Returns false when there is neither position nor
    /// unit.
    bool FindPlacement(LogicVector3& position, LogicVector3& dir, BattleActor*& actor) const;
    int GetAreaUpRadio() const;

    int m_FinishTime = 0;
};

class EffectOnScreenNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(int, mFinishTime, 0);   // ms
    NODE_KEY(int, mParentLayer, 0);  // UI layer
    // Who sees it: all players, only the attacker's legion, or only its team.
    NODE_KEY(bool, mAllShow, false);
    NODE_KEY(bool, mSameLegion, false);
    NODE_KEY(bool, mSameTeam, false);
    NODE_KEY(AvatarCustomResNodeTemplates, mAvatarCustomResTemplates);
    NODE_KEY(std::string, mName);
    NODE_OUTPUT(mOutputFinish);
};

/// Plays an effect over the whole screen.
class EffectOnScreenNode final : public DrawingNode<EffectOnScreenNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;

  private:
    int m_FinishTime = 0;
};

class SkillRangeNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(std::string, mPosVarName);
    NODE_KEY(int, mFinishTime, 0);  // ms; 0: until stopped
    NODE_KEY(std::string, mMyIdentifyEffectPath);
    NODE_KEY(std::string, mEnemyIdentifyEffectPath);
    NODE_KEY(int, mRange, 10000);
    NODE_KEY(int, mYHight, 0);
    NODE_KEY(std::string, mName);
    NODE_OUTPUT(mOutputFinish);
};

/// Shows a skill's range as a ring, which looks different to each side.
class SkillRangeNode final : public DrawingNode<SkillRangeNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;
};

class ArrowMarkPosNodeTemplate : public OnePointNode {
  public:
    NODE_KEY(int, mFinishTime, 0);       // ms
    NODE_KEY(std::string, mTargetName);  // without effect
    NODE_KEY(std::string, mIdentifyEffectPath);
    NODE_KEY(uint8_t, mEffectPlayLodType, 0);
    NODE_KEY(uint8_t, mEffectLodType, 0);
    NODE_KEY(float, mRadius1, 0);
    NODE_KEY(float, mRadius2, 0);
    NODE_OUTPUT(mOutput);
};

/// Shows an arrow from a unit to the position that a skill has marked for it.
class ArrowMarkPosNode final : public DrawingNode<ArrowMarkPosNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;
};
