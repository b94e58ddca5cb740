#pragma once

#include "display/flow/RTFlowDisplayNode.h"

// Skills that move units, and what circles around them or comes back. Units are moved after their
// own displays, so these win over a walk.

/// An effect on the unit that begins after a delay and is tried again while it is refused.
template <class Args>
class MovedUnitNode : public DisplayNodeOf<Args> {
  protected:
    void OnStart() override;
    void OnUpdate(float elaspedTime) override;
    /// Seconds since it began.
    virtual engine::Vec3 PlaceAt(float time) const = 0;

  private:
    SkillNodeEffectInfo m_EffectInfo;
    engine::Ref<ActorDisplay> m_ActorDisplay;
};

class RTFlowDisplaySpeedMoveNode : public MovedUnitNode<SpeedMoveDisplayArgs> {
  public:
    /// Another end, at the same share of the way.
    void SendDisplayFlowParam_SpeedMoveNode(const LogicVector3& startPos,
                                            const LogicVector3& targetPos) override;

  private:
    engine::Vec3 PlaceAt(float time) const override;
};

class RTFlowDisplayBeatBackAutoMoveNode : public MovedUnitNode<BeatBackAutoMoveDisplayArgs> {
    engine::Vec3 PlaceAt(float time) const override;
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

/// A boomerang: it flies out, slows down, comes back and ends by itself.
class RTFlowDisplayCyclotronNode : public DisplayNodeOf<EffectCyclotronArgs> {
    void OnStart() override;
    void OnUpdate(float elaspedTime) override;

    float SinceSpeedChanges();
    void FlyOut(float elaspedTime);
    /// False when it has arrived.
    bool FlyBack(float elaspedTime);

    engine::Vec3 mDir, mCurPos;
    float mInitSpeed = 0, mAddSpeed = 0;  // m a second; m a second each second
    float mStartAddSpeedTime = 0;         // seconds of the battle
    bool m_bReturns = false;
    bool mbStartAddSpeed = false;
};
