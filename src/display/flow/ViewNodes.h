#pragma once

#include "display/flow/RTFlowDisplayNode.h"

// Skills that shake or move the camera, and the progress of a cast. All of this is for one viewer:
// the player who casts, or his team.

class RTFlowDisplayShakeCameraNode : public DisplayNodeOf<ShakeCameraArgs> {
    void OnStart() override;
};

class RTFlowDisplayUIProgressBarNode : public DisplayNodeOf<UIProgressBarArgs> {
    void OnStart() override;
    void OnEnd() override;
    void Tell(bool bShow, bool bCloseUI) const;

    bool m_bShow = false;
};

/// The camera stays where the move has led it.
class RTFlowDisplayMoveCameraNode : public DisplayNodeOf<MoveCameraArgs> {
  public:
    /// Another move, from where the camera is now.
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
