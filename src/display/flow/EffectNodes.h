#pragma once

#include "display/flow/RTFlowDisplayNode.h"

// What skills show and play at units and places.

/// Moves a unit's figure. A special cast has the figure for a while; anything else goes on by
/// itself.
class RTFlowDisplayAnimationNode : public DisplayNodeOf<ActorAnimationArgs> {
    void OnStart() override;
    void OnUpdate(float elaspedTime) override;
    void OnEnd() override;

    ActorAnimation* Figure() const;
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

/// How far a skill reaches, as a ring on the ground. It stays where it was drawn.
class RTFlowDisplaySkillRangeEffectNode : public DisplayNodeOf<SkillRangeEffectArgs> {
    void OnStart() override;
};

/// Points from a unit to a place, green near it, then yellow, then red.
class RTFlowDisplayEffectArrowMarkPosNode : public DisplayNodeOf<EffectArrowMarkPosArgs> {
    void OnStart() override;
    void OnUpdate(float elaspedTime) override;

    engine::Ref<ActorDisplay> m_ActorDisplay;
};

/// Over the whole screen, for one side or for all.
class RTFlowDisplayEffectOnScreenNode : public DisplayNodeOf<EffectOnScreenArgs> {
    void OnStart() override;
    bool IsForViewer() const;
};

/// A line between two units. That of a skill which hits an area keeps its end.
class RTFlowDisplayEffectLightOnActorNode : public DisplayNodeOf<LightOnActorArgs> {
    void OnStart() override;
    void OnLateUpdate() override;

    POS_ROT_INFO m_PosInfoBegin, m_PosInfoEnd;
    engine::Vec3 m_EndPos;
};
