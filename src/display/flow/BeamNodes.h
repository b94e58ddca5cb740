#pragma once

#include <vector>

#include "display/flow/RTFlowDisplayNode.h"

/// Beams from edge to edge of the screen, which may turn and be thrown back by the edges. Below the
/// first child of the template stand as many lines as there can be beams.
class RTFlowDisplayMultiSegmentLaserNode : public DisplayNodeOf<MultiSegmentLaserArgs> {
    void OnStart() override;
    void OnUpdate(float elaspedTime) override;
    void FindLines() const;
    void SetLinRenderPos() const;

    std::vector<SegmentLaserInfo> m_LaserInfos;  // as they are drawn now
    bool m_bFlyFinished = true;
};

/// A ray from a unit that turns to each new aim.
class RTFlowDisplayRectRayEffectNode : public DisplayNodeOf<RectRayEffectArgs> {
  public:
    void SendDisplayFlowParam_RectRayNode(const LogicVector3& curDir) override;

  private:
    void OnStart() override;
    void OnUpdate(float elaspedTime) override;

    engine::Rotation m_RotateQuaStart, m_RotateQuaEnd;
    float m_RotateDuraTime = 0;  // seconds since the turn began
    bool m_bTurns = false;
};

/// Flies in bows from unit to unit, and home when it is called.
class RTFlowDisplayExorcismEffectNode : public DisplayNodeOf<ExorcismEffectArgs> {
  public:
    void SendDisplayFlowParam_ExorcismNode(const LogicVector3& startPos,
                                           const LogicVector3& targetPos1, int inc1, int flyTime1,
                                           const LogicVector3& targetPos2, int inc2, int flyTime2,
                                           bool bFlyback) override;

  private:
    void OnStart() override;
    void OnUpdate(float elaspedTime) override;
    void UpdateTrack();
    void Flyback(float elaspedTime);

    bool m_bReturns = false;  // it flies its second bow
    bool m_bEffectFlyback = false;
    float m_RotateDuraTime = 0;  // seconds since the bow began
};
