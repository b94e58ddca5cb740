#pragma once

#include <optional>

#include "battle/skills/flow/BaseNode.h"
#include "tables/battle/Attributes.h"

// Nodes that lay out flight paths (VarFlyInfo) and fire their output once per path.

class AllocSerialFlyNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(std::string, mStartPos);  // a position or a unit; empty: the attacker
    NODE_KEY(std::string, mAnchor);    // without effect: paths start at the unit
    // Either mTarget, which gives the direction, or mTargetPos, where each path ends.
    NODE_KEY(std::string, mTarget);
    NODE_KEY(std::string, mTargetPos);
    NODE_KEY(bool, mBUsePhaseLen, false);  // length: the phase's area instead of the skill's range
    NODE_KEY(int, mPhaseID, 0);            // index in the skill's phases
    NODE_KEY(int, mCount, 1);
    NODE_KEY(SkillDescType, mSkillLabelType);
    NODE_KEY(ResSkillAttrType, mSkillAttrType);
    NODE_KEY(int, mInterTime, 500);  // ms
    NODE_KEY(int, mYOffset, 0);      // without effect: paths lie on the ground
    NODE_KEY(std::string, mFlyInfoName);
    NODE_KEY(std::string, mStartPosName);
    NODE_KEY(std::string, mEndPosName);
    NODE_OUTPUT(mOutput);
};

/// Creates one path per interval, each towards the target's position at that time.
class AllocSerialFlyNode final : public NodeOf<AllocSerialFlyNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;
    void State(StateVisitor& visit) const override;

  private:
    bool ReadDistance();
    void GoNext();
    std::optional<LogicVector3> FindStart() const;
    std::optional<LogicVector3> FindEnd(const LogicVector3& start) const;

    int mFlyDistance = 0;
    int mNumCounter = 0;
    int mTimeCounter = 0;  // ms
    int m_MaxCount = 0;
};

class AllocFanParallelFlyNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(std::string, mTarget);  // the middle of the fan: a position or a unit
    NODE_KEY(int, mNum, 3);
    NODE_KEY(int, mYOffset, 0);
    NODE_KEY(std::string, mFlyInfoName);
    NODE_OUTPUT(mOutput);
};

/// Creates all paths at once, spread from the attacker over the fan that the skill's row defines.
class AllocFanParallelFlyNode final : public NodeOf<AllocFanParallelFlyNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void State(StateVisitor&) const override {}
};
