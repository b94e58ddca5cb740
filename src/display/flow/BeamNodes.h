#pragma once

#include <vector>

#include "display/flow/RTFlowDisplayNode.h"

/// Laser beams across the whole screen, which can rotate and be reflected by its edges. The first
/// child of the template holds one line for each possible beam.
class RTFlowDisplayMultiSegmentLaserNode : public DisplayNodeOf<MultiSegmentLaserArgs> {
    void OnStart() override;
    void OnUpdate(float elaspedTime) override;
    void FindLines() const;
    void SetLinRenderPos() const;

    std::vector<SegmentLaserInfo> m_LaserInfos;  // the beams as currently drawn
    bool m_bFlyFinished = true;
};

/// A ray from a unit, which turns towards each new direction.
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

/// A seeker that flies in arcs from unit to unit, and returns when it is called back.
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

    bool m_bSecondArc = false;
    bool m_bEffectFlyback = false;
    float m_RotateDuraTime = 0;  // seconds since the arc began
};
