#pragma once

#include "battle/skills/nodes/NodeUtils.h"

class RangeRestrainNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(std::string, m_InParam);      // the centre: a unit or a position
    NODE_KEY(bool, mBUsePhaseLen, false);  // takes the radius from the phase's area
    NODE_KEY(int, mPhaseID, 0);
    NODE_KEY(int, mTimeout, 0);             // ms
    NODE_KEY(int, mCircularBlockRadio, 0);  // the radius without mBUsePhaseLen

    NODE_OUTPUT(mOutputFinish);
};

/// Creates a ring that the caster's enemies and neutral units should not cross. It has no effect:
/// see RangeRestrain.
class RangeRestrainNode final : public NodeOf<RangeRestrainNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;
    void OnEnd() override;
    void State(StateVisitor& visit) const override;

  private:
    std::optional<LogicVector3> ReadCenter() const;
    std::optional<int> ReadRadius() const;

    int m_TimeCounter = 0;  // ms
    Battle* m_Battle = nullptr;
    int m_RangeRestrainId = -1;  // -1: no ring
};
