#pragma once

#include "battle/skills/nodes/NodeUtils.h"

class RangeRestrainNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(std::string, m_InParam);      // the unit or place around which it lies
    NODE_KEY(bool, mBUsePhaseLen, false);  // the phase's area says how wide it is
    NODE_KEY(int, mPhaseID, 0);
    NODE_KEY(int, mTimeout, 0);             // ms
    NODE_KEY(int, mCircularBlockRadio, 0);  // otherwise it is that wide

    NODE_OUTPUT(mOutputFinish);
};

/// A ring that the caster's enemies and neutral units cannot cross while it lasts.
class RangeRestrainNode final : public NodeOf<RangeRestrainNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;
    void OnEnd() override;
    void State(StateVisitor& visit) const override;

  private:
    bool ReadCenter(LogicVector3& center) const;
    bool ReadRadius(int& radius) const;

    int m_TimeCounter = 0;  // ms
    Battle* m_Battle = nullptr;
    int m_RangeRestrainId = -1;  // while there is no ring
};
