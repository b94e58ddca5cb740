#pragma once

#include "display/flow/RTFlowDisplayNode.h"

/// A model that takes off, flies and lands, with a clip for each phase.
class RTFlowDisplayEffectModelFlyNode : public DisplayNodeOf<ModelFlyPhaseArgs> {
    enum class FlyState { TakeOff, Flying, Landing };

    void OnStart() override;
    void OnUpdate(float elaspedTime) override;
    void OnEnd() override;
    void Enter(FlyState state, const std::string& clip);

    FlyState m_FlyState = FlyState::TakeOff;
    engine::Ref<engine::Animation> m_Animation;
    engine::Ref<engine::Object> flyingEffect;  // only visible in flight
    std::shared_ptr<AudioUnit> m_Audio;
};

/// A chain that shoots from a unit to a position. Then the unit flies there, and the chain spans
/// the remaining distance.
class RTFlowDisplayEffectChainPosFlyPosNode : public DisplayNodeOf<EffectChainFlyPosArgs> {
  public:
    void OnLateUpdate() override;
    void SendDisplayFlowParam_EmissionFlueEffectNode(int mode, int flyTime,
                                                     const LogicVector3& targetPos) override;

  private:
    void OnStart() override;
    void OnUpdate(float elaspedTime) override;
    void OnEnd() override { Stop(m_TrailEffect); }
    void HideTrail() const;

    engine::Ref<EffectPlayer> m_TrailEffect;
    engine::Ref<engine::Object> m_Weapon;  // the anchor that holds the chain
    engine::Vec3 m_StartPos, m_TargetPos;
    bool m_bHolds = false;
};
