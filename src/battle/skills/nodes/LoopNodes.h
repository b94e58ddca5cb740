#pragma once

#include "battle/skills/flow/BaseNode.h"
#include "battle/skills/nodes/NodeTypes.h"
#include "tables/battle/Attributes.h"

// Loops. The nodes that they start find the index of the round in the variable "loopIterIndex".

/// Runs a number of rounds, all at once or one per interval.
template <class NodeTemplate>
class LoopNode : public NodeOf<NodeTemplate> {
  public:
    void OnFrameTick(int tick) final;
    void OnEnd() override;
    void State(StateVisitor& visit) const override;

  protected:
    virtual void RunRound(int index) = 0;
    void RunAll();
    void WriteIndex(int index);

    int m_TCounter = 0;  // ms
    int m_LastExecuteTime = 0;
    int m_ExecuteCnt = 0;
};

class BulletLoopReleaseTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(EReleaseMode, mMode, EReleaseMode::IMM);
    NODE_KEY(int, mIntervalTime, 0);  // ms
    NODE_KEY(int, mMaxNum, 1);
    NODE_KEY(bool, mbIndex, true);
    NODE_OUTPUT(mLoopSingleOutput);
    NODE_OUTPUT(mLoopEndOutput);
};

class BulletLoopRelease final : public LoopNode<BulletLoopReleaseTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;

  private:
    void RunRound(int index) override;
};

class AttrProbLoopReleaseTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(SkillDescType, mResSkillDescType);
    NODE_KEY(ResSkillAttrType, mResSkillAttrType);
    NODE_KEY(EReleaseMode, mMode, EReleaseMode::IMM);
    NODE_KEY(int, mIntervalTime, 0);  // ms
    NODE_KEY(int, mMaxNum, 1);
    NODE_KEY(TList<int>, mDirList);         // one per round, in tenths of a degree
    NODE_KEY(std::string, m_InParam);       // the direction to turn
    NODE_KEY(std::string, m_OutParam);      // receives the round's direction
    NODE_KEY(bool, mbDefault, false);       // first fires an extra round in the direction m_InParam
    NODE_KEY(bool, mbDefaultIndex, false);  // first fires an extra round with index 0
    NODE_KEY(bool, mbIndex, true);
    NODE_OUTPUT(mLoopSingleOutput);
    NODE_OUTPUT(mLoopEndOutput);
};

/// Draws whether each round takes place. A chance above 10000 makes the first rounds certain.
class AttrProbLoopRelease final : public LoopNode<AttrProbLoopReleaseTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void State(StateVisitor& visit) const override;

  private:
    void RunRound(int index) override;
    void WriteDirection(const LogicVector3& dir);

    LogicVector3 m_OrginDir;
};

class LoopDelayNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(int, mDelayTime, 0);  // ms per earlier round
    NODE_OUTPUT(mOutput);
};

/// Delays each round of a loop longer than the one before.
class LoopDelayNode final : public NodeOf<LoopDelayNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;
    void State(StateVisitor& visit) const override;

  private:
    int mCacheTick = 0;
    int mTimeScale = 0;
};

class LoopIndexCmpNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(int, mIndex, -1);
    NODE_OUTPUT(mOutput1);  // in that round
    NODE_OUTPUT(mOutput2);  // in all others
};

class LoopIndexCmpNode final : public NodeOf<LoopIndexCmpNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void State(StateVisitor&) const override {}
};

class LoopIndexDirNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(std::string, m_InParam);
    NODE_KEY(int, m_ScatterNum, 0);  // number of directions in use
    NODE_KEY(std::string, m_OutParam);
    NODE_KEY(TList<int>, mDirList);  // tenths of a degree
    NODE_OUTPUT(mDirExecCommonOutput);
    NODE_OUTPUT(mSuccessOutput);
};

/// Gives each round of a loop a direction of its own.
class LoopIndexDirNode final : public NodeOf<LoopIndexDirNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void State(StateVisitor&) const override {}
};
