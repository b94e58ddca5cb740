#pragma once

#include <vector>

#include "display/flow/RTFlowDisplayNode.h"

// Lines between two or more positions. Stretched templates point along +z and state their length.

/// Lightning between two units. Its ends do not follow them.
class RTFlowDisplayEffectChainOnActorNode : public DisplayNodeOf<EffectChainOnActorArgs> {
    void OnStart() override;
};

/// A chain from a unit to a position. Follows the unit.
class RTFlowDisplayEffectChainOnActorToPosNode : public DisplayNodeOf<EffectChainOnActorToPosArgs> {
    void OnStart() override;
    void OnLateUpdate() override;

    POS_ROT_INFO m_PosInfoBegin;
};

/// A hook that shoots out at a unit and pulls it back.
class RTFlowDisplayEffectWolfRiderHookNode : public DisplayNodeOf<WolfRiderHookFlyEffectArgs> {
  public:
    void SendDisplayFlowParam_WolfRiderHookNode(const LogicVector3& backStartPos,
                                                const LogicVector3& backTargetPos,
                                                int backFlyTime) override;

  private:
    void OnStart() override;
    void OnUpdate(float elaspedTime) override;

    POS_ROT_INFO m_PosInfoBegin, m_PosInfoEnd;
    bool m_bGoForward = true;
    engine::Vec3 m_BackStartPos, m_BackTargetPos;
    float m_BackStartTime = 0, m_BackFlyTime = 0;
};

/// Bolts that fly from one position to many, and a line through them.
class RTFlowDisplayLightBoltNode : public DisplayNodeOf<LightingBoltArgs> {
    void OnStart() override;
    void OnUpdate(float elaspedTime) override;
    void OnEnd() override;

    std::vector<engine::Ref<EffectPlayer>> m_EffectPlayer_PointList;
    std::vector<engine::Vec3> m_DisplayPoints;
};
