/*
 * Shows a cast to the player through the camera and the UI. The shake is a single call, while the
 * progress bar posts one message to open and another to close. The camera move computes its
 * position from a start point, a direction and the time since the move began. A message can
 * replace that move while the node runs, and it continues from the last position reached.
 */
#include "display/flow/ViewNodes.h"

#include "battle/actors/ActorMgr.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleCore.h"
#include "battle/core/export/BattleActorExport.h"
#include "battle/core/export/BattleExport.h"
#include "display/camera/BattleCamera.h"
#include "engine/drawing/Camera.h"
#include "engine/maths/Maths.h"
#include "engine/objects/Object.h"
#include "foundation/LogUtils.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/messages/Units.h"

using engine::Vec3;

void RTFlowDisplayShakeCameraNode::OnStart() {
    BattleCamera* camera = BattleCamera::Ins();
    if (camera && BattleCore::DecisionDisplay(m_Param.iCastePlayerID, false, false))
        camera->ShakeCamera(m_Param.amplitude);
}

// --- progress ---

static bool IsOfPlayersTeam(int objectID) {
    const Battle* battle = BattleCore::CurBattle();
    const BattleActor* actor = battle ? battle->GetActorMgr()->GetInst(objectID) : nullptr;
    return actor && BattleExport::IsPlayerControl(BattleActorExport::Of(actor));
}

void RTFlowDisplayUIProgressBarNode::OnStart() {
    // Remembered for OnEnd(), so that a bar is closed only if it was opened. The cast message
    // below goes out for either team.
    m_bShow = IsOfPlayersTeam(m_Param.iCasterObjectID);
    UIManager::PostMessage(UIMsgIDDef::BATTLE_ACTOR_CAST_SKILL, m_Param.skillID,
                           m_Param.iCasterObjectID);
    if (m_bShow) PostProgress(true, m_Param.bCloseUI);
}

void RTFlowDisplayUIProgressBarNode::OnEnd() {
    if (m_bShow) PostProgress(false, false);
}

void RTFlowDisplayUIProgressBarNode::PostProgress(bool bShow, bool bCloseUI) const {
    UIManager::PostMessage(UIMsgIDDef::BATTLE_ACTOR_PROGRESS_SKILL, bShow, m_Param.timeout,
                           m_Param.skillID, m_Param.skillGroupID, m_Param.iCasterObjectID,
                           bCloseUI);
}

// --- the camera ---

void RTFlowDisplayMoveCameraNode::OnStart() {
    BattleCamera* camera = BattleCamera::Ins();
    m_LastStartTime = 0;
    // m_bShow decides whether later messages are accepted; m_bMoves only whether the current move
    // still runs.
    m_bShow = m_bMoves = camera && BattleExport::IsPlayerControl(m_Param.actor) &&
                         BattleCore::DecisionDisplay(m_Param.playerID, false, false);
    if (!m_bShow) return;
    const engine::Camera* eye = camera->GetCamera();
    // Read once at the start; later moves without a direction of their own use it too.
    m_DefaultDirect = eye ? eye->Owner()->Position() - camera->GetPostion() : Vec3();
    Aim(camera->GetPostion());
    camera->SetMode(BattleCamera::Mode::Free);
}

// A zero vector means "not given" for both the start position and the direction, so the origin
// cannot be requested as a start.
void RTFlowDisplayMoveCameraNode::Aim(Vec3 from) {
    const bool isFromHere = m_Param.moveStartPosition == Vec3();
    const bool isAhead = m_Param.moveDirection == Vec3();
    m_StartPosition = m_CurPosition = isFromHere ? from : m_Param.moveStartPosition;
    m_DirectNormalize = engine::Normalized(isAhead ? m_DefaultDirect : m_Param.moveDirection);
}

void RTFlowDisplayMoveCameraNode::OnUpdate(float /*elaspedTime*/) {
    BattleCamera* camera = BattleCamera::Ins();
    const float time = m_TimeCounter - m_LastStartTime;
    // Once false, this stays false until a message starts another move, even if the conditions
    // hold again. A moveTime of 1500 lasts 1.5 s of node time.
    m_bMoves = m_bMoves && camera && m_Param.actor && m_Param.actor->IsALive() &&
               time < static_cast<float>(m_Param.moveTime) / 1000;
    if (!m_bMoves) return;
    const float speed = static_cast<float>(m_Param.moveSpeed) / 10000;
    // Computed from the start rather than added up per frame, so the frame rate does not change
    // the path. A moveSpeed of 30000 is 3 units per second, which makes 1.5 units after 0.5 s.
    m_CurPosition = m_StartPosition + m_DirectNormalize * speed * time;
    camera->SetCameraParam_Skill(m_CurPosition);
    constexpr int kSkill = static_cast<int>(CameraPhaseType::Skill);
    // The state is started only if the camera is not in it yet or has left it since the last
    // frame.
    if (camera->GetCurRunStateID() == kSkill) return;
    camera->SetMode(BattleCamera::Mode::Free);
    camera->StartCameraState(kSkill);
}

void RTFlowDisplayMoveCameraNode::SendDisplayFlowParam_MoveCameraNode(const MoveCameraArgs& args) {
    if (!m_bShow) return;
    // Must precede Aim(), which reads the start position and direction from m_Param.
    m_Param = args;
    m_LastStartTime = m_TimeCounter;
    Aim(m_CurPosition);
    // If this fails, the node ignores all later messages of this run.
    m_bShow = m_bMoves = BattleCore::DecisionDisplay(args.playerID, false, false);
    if (!m_bShow) LogUtils::LogError("Error PlayerID");
}
