#pragma once

#include "display/flow/RTFlowDisplayNode.h"

/// A figure of its own that takes off, flies and lands, with a clip for each.
class RTFlowDisplayEffectModelFlyNode : public DisplayNodeOf<ModelFlyPhaseArgs> {
    enum class FlyState { TakeOff, Flying, Landing };

    void OnStart() override;
    void OnUpdate(float elaspedTime) override;
    void OnEnd() override;
    void Enter(FlyState state, const std::string& clip);

    FlyState m_FlyState = FlyState::TakeOff;
    engine::Ref<engine::Animation> m_Animation;
    engine::Ref<engine::Object> flyingEffect;  // the part that shows while it flies
    std::shared_ptr<AudioUnit> m_Audio;
};

/// A chain that shoots out from a unit to a place. Then the unit flies there, and the chain spans
/// what is left.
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
    engine::Ref<engine::Object> m_Weapon;  // the anchor that the chain hangs on
    engine::Vec3 m_StartPos, m_TargetPos;
    bool m_bHolds = false;
};
