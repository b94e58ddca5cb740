#pragma once

#include "battle/skills/flow/BaseNode.h"
#include "battle/skills/nodes/NodeTypes.h"

class RandomPositionsTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(std::string, mPosVarName);  // a unit or a position; positions face up the field
    NODE_KEY(int, mMinRange, 0);
    NODE_KEY(int, mRange, 0);
    NODE_KEY(int, mNumber, 0);  // at least one
    NODE_KEY(std::string, mOutVarName);
    NODE_OUTPUT(mPosOutput);  // for each position
};

/// Finds positions around a unit or a position, each at a random distance.
class RandomPositions : public BaseNode {
  public:
    void OnStart(const VarContainer& vars) final;
    void State(StateVisitor&) const final {}

  protected:
    /// Directions relative to the start's facing, in degrees * 10000.
    struct Fan {
        int first = 0;
        int step = 0;
    };
    virtual Fan Spread(int count, RandomMgr& random) const = 0;

  private:
    /// Returns false when the variable holds neither a unit nor a position.
    bool FindOrigin(LogicVector3& position, LogicVector3& facing) const;

    TList<LogicVector3> m_PosList;
};

class LogicRandomPosNodeTemplate : public RandomPositionsTemplate {
  public:
    NODE_KEY(int, mAngle, 0);  // degrees
};

/// Finds positions in a fan that is rotated at random.
class LogicRandomPosNode final : public NodeOf<LogicRandomPosNodeTemplate, RandomPositions> {
  private:
    Fan Spread(int count, RandomMgr& random) const override;
};

class LogicRandomRadianPosNodeTemplate : public RandomPositionsTemplate {};

/// Finds positions all around, the first one behind.
class LogicRandomRadianPosNode final
    : public NodeOf<LogicRandomRadianPosNodeTemplate, RandomPositions> {
  private:
    Fan Spread(int count, RandomMgr& random) const override;
};

class ActorFaceDirSeekPointNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(bool, mbIndex, false);  // appends the loop index to the name m_InParam
    NODE_KEY(std::string, m_InParam);
    NODE_KEY(std::string, m_InDirParam);     // a VarPosition that holds the direction
    NODE_KEY(std::string, m_InTargetParam);  // empty: "target"
    NODE_KEY(DirSeekType, m_seekType, DirSeekType::ActorFaceDirWithoutObs);
    NODE_KEY(int, m_SeekLength, 0);
    NODE_KEY(std::string, m_OutLocalStartParamName);
    NODE_KEY(std::string, m_OutDirParamName);
    NODE_KEY(std::string, m_OutPointParamName);
    NODE_OUTPUT(mOutput);
};

/// Finds the position at distance m_SeekLength in a direction.
class ActorFaceDirSeekPointNode final : public NodeOf<ActorFaceDirSeekPointNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void State(StateVisitor&) const override {}

  private:
    const VarBase* FindStart() const;
    bool FindDirection(const VarBase& from, LogicVector3& start, LogicVector3& dir) const;
};
