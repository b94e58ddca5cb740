#pragma once

#include "battle/skills/flow/BaseNode.h"
#include "tables/battle/Attributes.h"

// Lay out paths, a VarFlyInfo each, and start what is behind them once for each path.

class AllocSerialFlyNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(std::string, mStartPos);  // a place or a unit; empty: the attacker
    NODE_KEY(std::string, mAnchor);    // for the display alone
    // Either the direction, or where each path ends.
    NODE_KEY(std::string, mTarget);
    NODE_KEY(std::string, mTargetPos);
    NODE_KEY(bool, mBUsePhaseLen, false);  // as long as a phase's area, not as the skill's reach
    NODE_KEY(int, mPhaseID, 0);            // index in the skill's phases
    NODE_KEY(int, mCount, 1);
    NODE_KEY(SkillDescType, mSkillLabelType);
    NODE_KEY(ResSkillAttrType, mSkillAttrType);
    NODE_KEY(int, mInterTime, 500);  // ms
    NODE_KEY(int, mYOffset, 0);      // paths lie on the ground all the same
    NODE_KEY(std::string, mFlyInfoName);
    NODE_KEY(std::string, mStartPosName);
    NODE_KEY(std::string, mEndPosName);
    NODE_OUTPUT(mOutput);
};

/// One path after each interval, each to where its target is then.
class AllocSerialFlyNode final : public NodeOf<AllocSerialFlyNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;
    void State(StateVisitor& visit) const override;

  private:
    bool ReadDistance();
    void GoNext();
    bool FindStart(LogicVector3& start) const;
    bool FindEnd(const LogicVector3& start, LogicVector3& end) const;

    int mFlyDistance = 0;
    int mNumCounter = 0;
    int mTimeCounter = 0;  // ms
    int m_MaxCount = 0;
};

class AllocFanParallelFlyNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(std::string, mTarget);  // a place or a unit in the middle of the fan
    NODE_KEY(int, mNum, 3);
    NODE_KEY(int, mYOffset, 0);
    NODE_KEY(std::string, mFlyInfoName);
    NODE_OUTPUT(mOutput);
};

/// Paths from the attacker all over the fan of the skill's row, at once.
class AllocFanParallelFlyNode final : public NodeOf<AllocFanParallelFlyNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void State(StateVisitor&) const override {}
};
