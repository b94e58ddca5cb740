/*
 * Runs one camera phase at a time and moves the camera according to the shared parameters.
 * ChangeState leaves the old phase, enters the new one and then tells the listener; OnFrame does
 * the work of each frame. Spy ends itself when its time is over, while the other phases last until
 * a change is requested.
 */
#include "display/camera/BattleCameraPhaseMachine.h"

#include "display/camera/BattleCamera.h"
#include "engine/maths/Maths.h"
#include "engine/objects/Object.h"
#include "engine_core/Clock.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/messages/Battle.h"

using engine::Clock;
using enum CameraPhaseType;

namespace {

bool IsPhase(int id, CameraPhaseType phase) {
    return id == static_cast<int>(phase);
}

}  // namespace

void BattleCameraPhaseMachine::ChangeState(int stateId) {
    if (stateId < 0 || stateId > static_cast<int>(God)) return;
    int oldID = 0;
    if (m_Current >= 0) {
        // An equal number passes, so a phase can restart itself. During Free (3), Skill (2) is
        // ignored and God (4) is accepted.
        if (stateId < m_curPriority) return;
        oldID = m_Current;
        // Leave reads m_Current, so it must run before the new number is stored.
        Leave();
    }
    m_Current = m_curPriority = stateId;
    Enter();
    if (m_OnStateChanged) m_OnStateChanged(oldID, stateId);
}

void BattleCameraPhaseMachine::EndCameraState(int oldId, int newId) {
    // Lets a lower phase follow. If another phase is running, its priority stays: during God, a
    // change from Spy to FollowTarget is ignored.
    if (m_Current >= 0 && m_Current == oldId) m_curPriority = 0;
    ChangeState(newId);
}

void BattleCameraPhaseMachine::Enter() {
    if (IsPhase(m_Current, FollowTarget))
        UIManager::PostMessage(UIMsgIDDef::UI_CAM_ONENTER_FOLLOWTARGET);
    if (IsPhase(m_Current, Spy)) m_Camera.SetPosition(params.spy.SpyRevealerPos);
    if (IsPhase(m_Current, Skill)) m_Camera.SetPosition(params.SkillPosition);
    if (IsPhase(m_Current, Free)) m_Camera.SetPosition(params.FreePosition);
}

void BattleCameraPhaseMachine::Leave() {
    if (IsPhase(m_Current, Spy)) m_Camera.SetPosition(params.spy.RevertPos);
}

// Free has no branch here, so after Enter the camera stays wherever other code puts it.
void BattleCameraPhaseMachine::OnFrame() {
    if (IsPhase(m_Current, FollowTarget)) {
        const engine::Object* target = params.follow.FollowTransform.Get();
        if (target && m_Camera.GetMode() == BattleCamera::Mode::FollowTarget)
            m_Camera.SetPosition(target->Position() + params.follow.FollowOffset);
    } else if (IsPhase(m_Current, Spy)) {
        CountDown();
    } else if (IsPhase(m_Current, Skill)) {
        m_Camera.SetPosition(params.SkillPosition);
    } else if (IsPhase(m_Current, God)) {
        Move();
        Turn();
    }
}

void BattleCameraPhaseMachine::CountDown() {
    auto& spy = params.spy;
    // Without time left, Spy lasts until another phase replaces it.
    if (spy.SpyTimeCount <= 0) return;
    spy.SpyTimeCount -= Clock::DeltaTime();
    m_Camera.SetPosition(spy.bFree ? spy.v3CamerPostion : spy.SpyRevealerPos);
    if (spy.SpyTimeCount > 0) return;
    m_Camera.SetMode(spy.bFree ? BattleCamera::Mode::Free : BattleCamera::Mode::FollowTarget);
    // Free (3) outranks Spy (1), so ChangeState is enough; FollowTarget (0) needs EndCameraState.
    // The flag is cleared first, so it doesn't carry over to the next spying.
    if (std::exchange(spy.bFree, false))
        ChangeState(static_cast<int>(Free));
    else
        EndCameraState(static_cast<int>(Spy), static_cast<int>(FollowTarget));
}

void BattleCameraPhaseMachine::Move() {
    auto& god = params.god;
    if (god.MoveLengthTime <= 0) return;
    god.MoveTimeCnt += Clock::DeltaTime();
    const float progress = engine::Clamp01(god.MoveTimeCnt / god.MoveLengthTime);
    m_Camera.SetPosition(god.StartPos + (god.TargetPos - god.StartPos) * progress);
    // A length of 0 marks the movement as finished; the clamped progress has already put the
    // camera exactly at the target.
    if (god.MoveTimeCnt >= god.MoveLengthTime) god.MoveLengthTime = 0;
}

// Runs independently of Move, with its own length. Angles are blended as plain numbers: from 10 to
// 350 it turns through 340 degrees.
void BattleCameraPhaseMachine::Turn() {
    auto& god = params.god;
    if (god.RotateLengthTime <= 0) return;
    god.RotateTimeCnt += Clock::DeltaTime();
    const float progress = engine::Clamp01(god.RotateTimeCnt / god.RotateLengthTime);
    m_Camera.Owner()->SetLocalEuler(god.StartRotate +
                                    (god.TargetRotate - god.StartRotate) * progress);
    if (god.RotateTimeCnt > god.RotateLengthTime) god.RotateLengthTime = 0;
}
