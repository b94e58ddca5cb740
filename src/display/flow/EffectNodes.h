#pragma once

#include "display/flow/RTFlowDisplayNode.h"

// Animations, effects and sounds that skills play on units and at positions.

/// Plays a clip of a unit's figure. A special cast blocks idle and run clips until it ends; other
/// clips just play.
class RTFlowDisplayAnimationNode : public DisplayNodeOf<ActorAnimationArgs> {
    void OnStart() override;
    void OnUpdate(float elaspedTime) override;
    void OnEnd() override;

    ActorAnimation* GetAnimation() const;
    void EndSpecialCast();

    bool m_AnimationEnd = false;
};

class RTFlowDisplayEffectOnActorNode : public DisplayNodeOf<EffectOnActorArgs> {
    void OnStart() override;
    void OnEnd() override;

    engine::Ref<ActorDisplay> m_ActorDisplay;
};

class RTFlowDisplayEffectOnPosNode : public DisplayNodeOf<EffectOnPosArgs> {
  public:
    void SendDisplayFlowParam_AreaTrapNode(int scale) override;

  private:
    void OnStart() override;
    void Scale(int scale) const;
};

class RTFlowDisplayAudioNode : public DisplayNodeOf<ActorAudioArgs> {
    void OnStart() override;
    void OnEnd() override;

    std::shared_ptr<AudioUnit> m_Audio;
};

class RTFlowDisplayPosAudioNode : public DisplayNodeOf<PosAudioArgs> {
    void OnStart() override;
    void OnEnd() override;

    std::shared_ptr<AudioUnit> m_Audio;
};

/// Shows the range of a skill as a ring on the ground. The ring does not follow the unit.
class RTFlowDisplaySkillRangeEffectNode : public DisplayNodeOf<SkillRangeEffectArgs> {
    void OnStart() override;
};

/// Points from a unit to a position. Green when near, then yellow, then red.
class RTFlowDisplayEffectArrowMarkPosNode : public DisplayNodeOf<EffectArrowMarkPosArgs> {
    void OnStart() override;
    void OnUpdate(float elaspedTime) override;

    engine::Ref<ActorDisplay> m_ActorDisplay;
};

/// A full-screen effect, for one side or for everyone.
class RTFlowDisplayEffectOnScreenNode : public DisplayNodeOf<EffectOnScreenArgs> {
    void OnStart() override;
    bool IsForViewer() const;
};

/// A line between two units. For skills that hit an area, its end does not move.
class RTFlowDisplayEffectLightOnActorNode : public DisplayNodeOf<LightOnActorArgs> {
    void OnStart() override;
    void OnLateUpdate() override;

    POS_ROT_INFO m_PosInfoBegin, m_PosInfoEnd;
    engine::Vec3 m_EndPos;
};
