#pragma once

#include <vector>

#include "display/flow/RTFlowDisplayNode.h"

// What joins two or more places. Stretched templates point along +z and name their length.

/// Lightning between two units. It keeps the two places of its start.
class RTFlowDisplayEffectChainOnActorNode : public DisplayNodeOf<EffectChainOnActorArgs> {
    void OnStart() override;
};

/// A chain from a unit, which may walk, to a place.
class RTFlowDisplayEffectChainOnActorToPosNode : public DisplayNodeOf<EffectChainOnActorToPosArgs> {
    void OnStart() override;
    void OnLateUpdate() override;

    POS_ROT_INFO m_PosInfoBegin;
};

/// A hook that shoots out to a unit and drags it back.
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

/// Bolts that race out from one place to many, and a line through them.
class RTFlowDisplayLightBoltNode : public DisplayNodeOf<LightingBoltArgs> {
    void OnStart() override;
    void OnUpdate(float elaspedTime) override;
    void OnEnd() override;

    std::vector<engine::Ref<EffectPlayer>> m_EffectPlayer_PointList;
    std::vector<engine::Vec3> m_DisplayPoints;
};
