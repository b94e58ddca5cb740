/*
 * Passes a skill's visual events to the display: camera moves, hidden units, progress bars and
 * notices to the UI. Some nodes send one message in OnStart() and are finished at once. Others
 * stay active, count time in OnFrameTick() and undo their change in OnEnd(), which therefore has
 * to work after an early end too. They keep their unit in a handle and check it before use,
 * because the unit can disappear while the node runs.
 */
#include "battle/skills/nodes/ViewNodes.h"

#include "battle/actors/BattleActor.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/skills/display/DisplayCommands.h"
#include "battle/skills/flow/RuntimeFlow.h"
#include "foundation/LogUtils.h"

// --- ShakeCamera ---

void ShakeCamera::OnStart(const VarContainer& vars) {
    DrawingNodeBase::OnStart(vars);
    SetFinished();
    const BattleActor* attacker = FindActor(VarName::attacker);
    // Without an attacker the node is finished, but its output does not fire.
    if (!attacker) return;
    ShakeCameraArgs shake;
    shake.iCasterObjectID = attacker->GetObjectID();
    shake.iCastePlayerID = attacker->GetBattleTeam()->GetPlayerID();
    shake.amplitude = mTemplateData->amplitude;
    ShowAs(Effect, shake);
    Fire(mTemplateData->mOutput);
}

// --- MoveCameraNode ---

void MoveCameraNode::OnStart(const VarContainer& vars) {
    DrawingNodeBase::OnStart(vars);
    m_Move = Move::Up;
    m_StartTime = 0;
    mAttacker = FindActor(VarName::attacker);
    if (!mAttacker.ins) return SetFinished();
    // Keeps what is shown under Effect, which the switch to the downward move needs later.
    ShowAs(Effect, ArgsOf(mTemplateData->mPullUpTime, mTemplateData->mPullUpMoveSpeed));
}

MoveCameraArgs MoveCameraNode::ArgsOf(int time, int speed) const {
    MoveCameraArgs move;
    // If the attacker is gone, actor and player keep their defaults, while time and speed are
    // still filled in, so the downward move can be sent anyway.
    if (mAttacker.IsVaild()) {
        move.actor = mAttacker.ins->GetBattleActorExport();
        move.playerID = mAttacker.ins->GetBattleTeam()->GetPlayerID();
    }
    move.moveTime = time;
    move.moveSpeed = speed;
    return move;
}

void MoveCameraNode::OnFrameTick(int tick) {
    mTimeCounter += tick;
    const MoveCameraNodeTemplate& t = *mTemplateData;
    // Done lasts until the next tick before the node finishes. With 300 ms up, 200 ms down and
    // ticks of 100, the phases change at 300 and 500, and the output fires at 600.
    if (m_Move == Move::Done) return Finish(t.mOutputFinish);
    const int needed = m_Move == Move::Up ? t.mPullUpTime : t.mPullDownTime;
    if (mTimeCounter - m_StartTime < needed) return;
    if (m_Move == Move::Down) {
        m_Move = Move::Done;
        return;
    }
    m_Move = Move::Down;
    // The downward move counts from the tick that starts it, so an overshoot of the upward time is
    // not deducted from it.
    m_StartTime = mTimeCounter;
    // Changes the camera effect already shown instead of starting a second one.
    BattleDisplayUtils::GetBattleDispayEvent().SendDisplayFlowParam_MoveCameraNode(
        m_Shown[Effect], ArgsOf(t.mPullDownTime, t.mPullDownMoveSpeed));
}

void MoveCameraNode::OnFlowEventMsg(FlowNodeEventType type, const FlowNodeEventParam&) {
    if (type == FlowNodeEventType::FLOWNODEEVENT_CHATBREAK) Finish(mTemplateData->mOutputFinish);
}

void MoveCameraNode::OnEnd() {
    DrawingNodeBase::OnEnd();
    mAttacker = {};
}

// --- HideActorNode ---

void HideActorNode::OnStart(const VarContainer& vars) {
    DrawingNodeBase::OnStart(vars);
    m_bDo = false;
    m_Targeter = FindFirstActor(*mTemplateData);
    if (!m_Targeter.ins) FailInGraph("EffectOnActorNodeactorisnull,skillflow:{0}");
}

void HideActorNode::OnFrameTick(int tick) {
    mTimeCounter += tick;
    const bool isAlive = m_Targeter.IsALive();
    // m_bDo makes this happen once per run. If one tick passes both the delay and the finish time,
    // the unit is hidden here and the node finishes right after.
    if (!m_bDo && isAlive && mTimeCounter >= mTemplateData->mDelayTime) {
        m_bDo = true;
        SetShown(false);
    }
    // A dead or vanished unit ends the node early, through the same output as the normal end.
    if (!isAlive || mTimeCounter >= mTemplateData->mFinishTime)
        Finish(mTemplateData->mOutputFinish);
}

void HideActorNode::SetShown(bool isShown) const {
    if (!m_Targeter.IsVaild()) return;  // the object may be another unit now, which was not hidden
    if (mTemplateData->mOnlyHideMeshRender)
        m_Targeter.ins->ShowMeshRenderVisiable(isShown);
    else
        m_Targeter.ins->ShowSkillStatusVisiable(isShown);
}

void HideActorNode::OnEnd() {
    // Shows the unit again only if this node hid it, and before the handle is cleared, because
    // SetShown() does nothing without a valid one.
    if (std::exchange(m_bDo, false)) SetShown(true);
    m_Targeter = {};
    DrawingNodeBase::OnEnd();
}

// --- ShowBeforeRollTime ---

void ShowBeforeRollTime::OnStart(const VarContainer& vars) {
    DrawingNodeBase::OnStart(vars);
    mSpeed = mRunFlow->GetAttackSpeed();
    m_Targeter = FindFirstActor(*mTemplateData);
    if (!m_Targeter.ins) return FailInGraph("ShowBeforeRollTimeactorisnull,skillflow:{0}");
    ShowUI(true);
}

void ShowBeforeRollTime::ShowUI(bool isShown) const {
    // OnEnd() also comes here after a failed start, when the handle is empty.
    if (m_Targeter.IsVaild())
        BattleDisplayUtils::GetActorDispayEvent().OnShowSkillProgress(
            m_Targeter.ins->GetBattleActorExport(), mTemplateData->mBeforeRollTime, isShown);
}

void ShowBeforeRollTime::OnFrameTick(int tick) {
    // A speed of 10000 is normal: at 15000, a tick of 40 counts as 60. The fraction of each tick
    // is dropped, and the 64-bit product avoids overflow.
    mTimeCounter += static_cast<int>(int64_t{mSpeed} * tick / 10000);
    if (mTimeCounter < mTemplateData->mBeforeRollTime) return;
    ShowUI(false);
    SetFinished();
}

void ShowBeforeRollTime::OnEnd() {
    // Removes the bar when the node is cut short. After a full run this repeats the message from
    // OnFrameTick().
    ShowUI(false);
    m_Targeter = {};
    DrawingNodeBase::OnEnd();
}

// --- UIEventMsgNode, DropEffectHudTextNode, ScoutDisplayNode ---

void UIEventMsgNode::OnStart(const VarContainer& vars) {
    DrawingNodeBase::OnStart(vars);
    SetFinished();
}

void DropEffectHudTextNode::OnStart(const VarContainer& vars) {
    DrawingNodeBase::OnStart(vars);
    SetFinished();
    const std::string& name = mTemplateData->mPosVarName;
    // Checked apart from the lookup below, to tell a variable that holds no unit from a unit that
    // cannot be found.
    if (!GetNodeVar<VarBattleActor>(name))
        return LogUtils::LogError("DropEffectHudTextNode.Start()变量名错误!:{0}", name);
    const BattleActor* actor = FindActor(name);
    if (!actor) return FailInGraph("DropEffectHudTextNodeactorisnull,skillflow:{0}");
    const auto* drop = GetNodeVar<VarInt>(VarName::dropResID);
    if (!drop) return LogUtils::LogError("DropEffectHudTextNode dropResid is nul");
    BattleDisplayUtils::GetActorDispayEvent().OnPickUpDropItemFinish(actor->GetBattleActorExport(),
                                                                     drop->value);
}

void ScoutDisplayNode::OnStart(const VarContainer& vars) {
    DrawingNodeBase::OnStart(vars);
    SetFinished();
    const BattleActor* attacker = FindActor(VarName::attacker);
    if (!attacker) return;
    ScoutEventArgs scout;
    scout.bStart = true;
    scout.iCasterObjID = attacker->GetObjectID();
    ShowAs(Effect, scout);
}
