#pragma once

#include "display/Fwd.h"
#include "engine/objects/Ref.h"
#include "engine_core/Callback.h"
#include "engine_core/Vector.h"

enum class CameraPhaseType : int32_t { FollowTarget = 0, Spy = 1, Skill = 2, Free = 3, God = 4 };

/// Parameters of the phases. Positions are in world units, rotations in degrees, times in seconds.
struct CameraPhaseParams {
    struct {
        engine::Ref<engine::Object> FollowTransform;
        engine::Vec3 FollowOffset;
    } follow;
    engine::Vec3 FreePosition;
    engine::Vec3 SkillPosition;
    struct {
        engine::Vec3 RevertPos;  // where the camera returns to
        float SpyTimeCount = -1;
        engine::Vec3 SpyRevealerPos;
        bool bFree = false;           // change to Free afterwards, not to FollowTarget
        engine::Vec3 v3CamerPostion;  // with bFree: where the camera is instead of SpyRevealerPos
    } spy;
    struct {
        engine::Vec3 TargetPos, StartPos;
        float MoveLengthTime = 0, MoveTimeCnt = 0;
        engine::Vec3 StartRotate, TargetRotate;
        float RotateLengthTime = 0, RotateTimeCnt = 0;
    } god;
};

/// Decides which phase moves the battle camera. A phase's number is its priority: lower phases are
/// ignored until the current one has ended.
class BattleCameraPhaseMachine {
  public:
    using OnStateChanged = engine::Callback<void(int oldID, int newID)>;

    BattleCameraPhaseMachine(BattleCamera& battleCamera, OnStateChanged stateChangeEvent)
        : m_Camera(battleCamera), m_OnStateChanged(std::move(stateChangeEvent)) {}

    void ChangeState(int stateId);
    void EndCameraState(int oldId, int newId);
    void OnFrame();
    int GetCurRunStateID() const { return m_Current; }  // -1: none

    CameraPhaseParams params;

  private:
    void Enter();
    void Leave();
    void CountDown();
    void Move();
    void Turn();

    BattleCamera& m_Camera;
    OnStateChanged m_OnStateChanged;
    int m_Current = -1;
    int m_curPriority = 0;
};
