#pragma once

#include <memory>
#include <string_view>

#include "base/LogicVector3.h"
#include "display/Fwd.h"
#include "display/camera/BattleCameraPhaseMachine.h"
#include "engine/maths/Rotation.h"
#include "engine/objects/Component.h"
#include "engine_core/Vector.h"

/// The camera over the battlefield, on the root of its rig. One of five phases moves it, late in
/// each frame.
class BattleCamera : public engine::Component {
  public:
    enum class Mode : int32_t {
        FollowTarget = 0,
        FollowFormationCenter = 1,
        Free = 2,
        MoveTrack = 3,
        Spy = 4
    };

    static void Describe(engine::Fields& f);

    /// Null between battles.
    static BattleCamera* Ins() { return ins; }
    engine::Camera* GetCamera() const { return mCamera; }

    // --- position ---
    engine::Vec3 GetPostion() const;
    void SetPosition(engine::Vec3 pos);
    engine::Rotation GetRotate() const;
    void SetRotation(engine::Rotation rotate);
    static engine::Object* GetMainCameraTrans();
    void OnAdapterBattleCamera();
    /// How much wider the battlefield is than the screen, in pixels of a screen of 750 by 1334: 0
    /// unless the screen has become narrower during the battle. The camera then shows more.
    float GetExtraWidth() const;
    void SetCameraPosition();
    void SetGuideCameraPos();
    void SetCameraHigh();

    // --- conversion between battle and screen positions, in pixels ---
    engine::Vec3 WorldLogicPosToScreenPoint(const LogicVector3& pos) const;
    LogicVector3 ScreenPointToWorldLogicPos(engine::Vec2 screenPos) const;
    static engine::Vec3 ChangeScreenDirToWorld(engine::Vec2 dir);
    /// Rotates `p` by the camera's heading.
    static engine::Vec3 Rotate(engine::Vec3 p);
    static bool IsAPointInACamera(const engine::Camera* cam, engine::Vec3 wordPos);
    /// Returns false without a camera.
    static bool IsCameraVisiable(engine::Vec3 pos, bool fow);
    static bool IsFOWVisable(engine::Vec3 /*pos*/) { return true; }
    bool IsHaveViewInCamera() const { return true; }
    void SetFOWEnable(bool /*enable*/) {}
    void SetFOWVisiableEnable(bool /*enable*/) {}
    void OnJoystickMove() {}

    void ShakeCamera(float amplitude);
    engine::Animation* PlayCameraAnim(std::string_view name, float amplitude);

    // --- phases ---
    void SetMode(Mode mode);
    Mode GetMode() const { return mMode; }
    void StartCameraState(int stateId);
    void EndCameraState(int oldStateId, int newStateId);
    int GetCurRunStateID() const;  // -1: none
    bool IsEqualsBattleCameraPhase(CameraPhaseType phase) const;
    int GetPreFollowPauseState() const { return m_PreFollowPauseState; }
    void ClearPreFollowPauseState();

    void SetCameraParam_Follow(engine::Object* target);
    void SetCameraParam_FollowOffset(engine::Vec3 offset);
    engine::Object* GetTargetTransform() const;
    engine::Vec3 GetTargetFollowOffset() const;
    void SetCameraParam_Skill(engine::Vec3 skillPosition);
    void SetCameraParam_Free(engine::Vec3 freePosition, bool withHeight);
    void SetCameraParam_GodMove(engine::Vec3 targetPos, engine::Vec3 startPos,
                                float moveLengthTime);
    void SetCameraParam_GodMove(engine::Vec3 targetPos, float moveLengthTime);
    void SetCameraParam_GodRotate1V1(float x, float rotateLengthTime);
    void SetCameraParam_GodRotate3v3(float z, float rotateLengthTime);
    void SetCameraParam_Spy(engine::Vec3 pos, float time, float range);
    void SetSpyFree(bool bFree, engine::Vec3 v3);
    void SetSpyFree(engine::Vec3 v3);

    void Created() override;
    void FirstFrame() override;
    void LateFrame() override;
    void Destroyed() override;

    engine::Ref<engine::Camera> mCamera;  // set by its template
    bool followPause = false;

  private:
    void FitField();
    void Mount(engine::Object* mount, engine::Vec3 position);
    engine::Animation* GetAnimation() const;

    static inline BattleCamera* ins = nullptr;

    Mode mMode = Mode::Free;
    int m_PreFollowPauseState = 3;
    std::unique_ptr<BattleCameraPhaseMachine> m_Phases;
    /// The object that carries the camera, and the places to mount it.
    engine::Ref<engine::Object> CameraRoot2, m_High, m_Low, m_ReplayMax;
    engine::Vec3 m_ReginQuation;  // initial rotation, in degrees
    engine::Vec3 m_CameraForward;
    float m_FieldWidth = 0;  // of the part that was visible when the battle began
};
