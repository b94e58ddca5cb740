#pragma once

#include "display/Names.h"
#include "engine/objects/Ref.h"
#include "engine_core/Callback.h"
#include "engine_core/Vector.h"

enum class CameraPhaseType : int32_t { FollowTarget = 0, Spy = 1, Skill = 2, Free = 3, God = 4 };

/// What the phases go by. Places and turns are in world units and degrees, times in seconds.
struct CameraPhaseParams {
    struct {
        engine::Ref<engine::Object> FollowTransform;
        engine::Vec3 FollowOffset;
    } follow;
    engine::Vec3 FreePosition;
    engine::Vec3 SkillPosition;
    struct {
        engine::Vec3 RevertPos;  // where the camera goes back to
        float SpyTimeCount = -1;
        engine::Vec3 SpyRevealerPos;
        bool bFree = false;  // afterwards it stays instead of following
        engine::Vec3 v3CamerPostion;
    } spy;
    struct {
        engine::Vec3 TargetPos, StartPos;
        float MoveLengthTime = 0, MoveTimeCnt = 0;
        engine::Vec3 StartRotate, TargetRotate;
        float RotateLengthTime = 0, RotateTimeCnt = 0;
    } god;
};

/// Decides which phase moves the battle's camera. A phase's number is its rank: a lower one waits
/// until the present one is ended.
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
