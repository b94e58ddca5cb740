#pragma once

#include "battle/skills/flow/BaseNode.h"
#include "battle/skills/nodes/NodeTypes.h"

class RandomPlacesTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(std::string, mPosVarName);  // a unit, or a place that faces up the field
    NODE_KEY(int, mMinRange, 0);
    NODE_KEY(int, mRange, 0);
    NODE_KEY(int, mNumber, 0);  // at least one
    NODE_KEY(std::string, mOutVarName);
    NODE_OUTPUT(mPosOutput);  // for each place
};

/// Places around a unit or a place, each at a distance by chance.
class RandomPlaces : public BaseNode {
  public:
    void OnStart(const VarContainer& vars) final;
    void State(StateVisitor&) const final {}

  protected:
    /// Directions from that of the start, in degrees x 10000.
    struct Fan {
        int first = 0;
        int step = 0;
    };
    virtual Fan Spread(int count, RandomMgr& random) const = 0;

  private:
    /// False when there is nothing to stand around.
    bool FindOrigin(LogicVector3& position, LogicVector3& facing) const;

    TList<LogicVector3> m_PosList;
};

class LogicRandomPosNodeTemplate : public RandomPlacesTemplate {
  public:
    NODE_KEY(int, mAngle, 0);  // degrees
};

/// In a fan that is turned by chance.
class LogicRandomPosNode final : public NodeOf<LogicRandomPosNodeTemplate, RandomPlaces> {
  private:
    Fan Spread(int count, RandomMgr& random) const override;
};

class LogicRandomRadianPosNodeTemplate : public RandomPlacesTemplate {};

/// All around, the first one behind.
class LogicRandomRadianPosNode final
    : public NodeOf<LogicRandomRadianPosNodeTemplate, RandomPlaces> {
  private:
    Fan Spread(int count, RandomMgr& random) const override;
};

class ActorFaceDirSeekPointNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(bool, mbIndex, false);  // the loop's index is added to the name of the start
    NODE_KEY(std::string, m_InParam);
    NODE_KEY(std::string, m_InDirParam);     // a place that is the direction
    NODE_KEY(std::string, m_InTargetParam);  // empty: "target"
    NODE_KEY(DirSeekType, m_seekType, DirSeekType::ActorFaceDirWithoutObs);
    NODE_KEY(int, m_SeekLength, 0);
    NODE_KEY(std::string, m_OutLocalStartParamName);
    NODE_KEY(std::string, m_OutDirParamName);
    NODE_KEY(std::string, m_OutPointParamName);
    NODE_OUTPUT(mOutput);
};

/// Finds the place so far away in a direction.
class ActorFaceDirSeekPointNode final : public NodeOf<ActorFaceDirSeekPointNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void State(StateVisitor&) const override {}

  private:
    const VarBase* FindStart() const;
    bool FindWay(const VarBase& from, LogicVector3& start, LogicVector3& dir) const;
};
