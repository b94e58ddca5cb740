#pragma once

#include "display/flow/RTFlowDisplayNode.h"

// Skills that move units, and effects that circle around units or return. They run after the units'
// own displays, so they override normal movement.

/// Moves a unit. Its effect starts after a delay, and is retried while it cannot be shown.
template <class Args>
class MovedUnitNode : public DisplayNodeOf<Args> {
  protected:
    void OnStart() override;
    void OnUpdate(float elaspedTime) override;
    /// `time`: seconds since the start.
    virtual engine::Vec3 PositionAt(float time) const = 0;

  private:
    SkillNodeEffectInfo m_EffectInfo;
    engine::Ref<ActorDisplay> m_ActorDisplay;
};

class RTFlowDisplaySpeedMoveNode : public MovedUnitNode<SpeedMoveDisplayArgs> {
  public:
    /// Changes the end position, but keeps the progress.
    void SendDisplayFlowParam_SpeedMoveNode(const LogicVector3& startPos,
                                            const LogicVector3& targetPos) override;

  private:
    engine::Vec3 PositionAt(float time) const override;
};

class RTFlowDisplayBeatBackAutoMoveNode : public MovedUnitNode<BeatBackAutoMoveDisplayArgs> {
    engine::Vec3 PositionAt(float time) const override;
};

/// Stones that circle around a unit.
class RTFlowDisplayRockShieldNode : public DisplayNodeOf<RockShieldArgs> {
    void OnStart() override;
    void OnUpdate(float elaspedTime) override;
    void OnEnd() override;

    struct Stone {
        engine::Ref<EffectPlayer> effect;
        size_t point = 0;
    };
    std::vector<Stone> m_Stones;
};

/// A boomerang: flies out, slows down, returns and then ends.
class RTFlowDisplayCyclotronNode : public DisplayNodeOf<EffectCyclotronArgs> {
    void OnStart() override;
    void OnUpdate(float elaspedTime) override;

    float TimeSinceSpeedChange();
    void FlyOut(float elaspedTime);
    /// Returns false on arrival.
    bool FlyBack(float elaspedTime);

    engine::Vec3 mDir, mCurPos;
    float mInitSpeed = 0, mAddSpeed = 0;  // metres per second; metres per second squared
    float mStartAddSpeedTime = 0;         // battle time, seconds
    bool m_bReturns = false;
    bool mbStartAddSpeed = false;
};
