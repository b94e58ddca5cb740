#pragma once

#include "display/flow/RTFlowDisplayNode.h"

// Camera shakes, camera moves and cast progress. Only the casting player or their team sees them.

class RTFlowDisplayShakeCameraNode : public DisplayNodeOf<ShakeCameraArgs> {
    void OnStart() override;
};

class RTFlowDisplayUIProgressBarNode : public DisplayNodeOf<UIProgressBarArgs> {
    void OnStart() override;
    void OnEnd() override;
    void PostProgress(bool bShow, bool bCloseUI) const;

    bool m_bShow = false;
};

/// Moves the camera, which stays at the end of the move.
class RTFlowDisplayMoveCameraNode : public DisplayNodeOf<MoveCameraArgs> {
  public:
    /// Starts another move from the camera's current position.
    void SendDisplayFlowParam_MoveCameraNode(const MoveCameraArgs& args) override;

  private:
    void OnStart() override;
    void OnUpdate(float elaspedTime) override;
    void Aim(engine::Vec3 from);

    engine::Vec3 m_StartPosition, m_CurPosition;
    engine::Vec3 m_DirectNormalize, m_DefaultDirect;
    float m_LastStartTime = 0;
    bool m_bShow = false;
    bool m_bMoves = false;
};

class RTFlowDisplayScoutNode : public DisplayNodeOf<ScoutEventArgs> {
    void OnStart() override {}
};
