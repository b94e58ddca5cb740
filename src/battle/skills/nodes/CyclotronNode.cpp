/*
 * Moves a projectile out from the caster along a direction fixed at the start, then back to
 * wherever the caster now stands. OnStart() settles direction, position and slowing time before
 * the display gets them. OnFrameTick() runs one leg per frame, and both legs step, search and hit
 * through Move(). They share the clock of GainedSpeed(), which must restart at the turn.
 */
#include "battle/skills/nodes/CyclotronNode.h"

#include <algorithm>

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleUtils.h"
#include "battle/skills/casts/SkillRuntime.h"
#include "battle/skills/display/DisplayCommands.h"
#include "battle/skills/flow/RuntimeFlow.h"
#include "foundation/LogUtils.h"
#include "tables/lobby/LevelOfDetail.h"

void CyclotronNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    m_IsReturning = mbStartAddSpeed = false;
    m_TimeCounter = 0;
    m_SkillRuntime = mRunFlow->GetSkillRuntime();
    if (m_SkillRuntime) m_CasterActor = m_SkillRuntime->GetOwner();
    // The runtime is tested first because ReadDirection() needs the caster, which is set only when
    // there is a runtime.
    if (!m_SkillRuntime || !ReadDirection()) {
        SetFinished();
        return LogUtils::LogError("CyclotronNode 变量: {0}   找不到!",
                                  mTemplateData->mFlyTargetName);
    }
    mCurPos = m_CasterActor.ins->GetPosition();
    // Time in ms to lose the whole initial speed: 10000 per frame, lost at 10000 per second, takes
    // 1000 ms.
    mTime2 =
        static_cast<int>(Div(int64_t{mTemplateData->mInitSpeed} * 1000, mTemplateData->mAddSpeed));
    PlayEffect();
}

/// Uses the caster's facing when the target is gone, or is at the caster's own position.
bool CyclotronNode::ReadDirection() {
    const LogicVector3 start = m_CasterActor.ins->GetPosition();
    const std::string& name = mTemplateData->mFlyTargetName;
    mDir = {};
    if (const auto* position = GetNodeVar<VarPosition>(name)) {
        mDir = Direction(start, position->value);
    } else {
        const auto* actor = GetNodeVar<VarBattleActor>(name);
        if (!actor) return false;
        if (actor->value.IsVaild()) mDir = Direction(start, actor->value.ins->GetPosition());
    }
    if (mDir == LogicVector3()) mDir = m_CasterActor.ins->GetFaceDir();
    return true;
}

void CyclotronNode::OnFrameTick(int tick) {
    if (!m_CasterActor.IsALive()) return SetFinished();
    m_TimeCounter += tick;
    if (m_IsReturning)
        UpdateSkillReturn();
    else
        UpdateSkillGo();
}

void CyclotronNode::UpdateSkillGo() {
    const int slowsFrom = mTemplateData->mAddSpeedDelay;
    const bool isSlowing = m_TimeCounter >= slowsFrom;
    const int lost = isSlowing ? GainedSpeed() : 0;
    // With a delay of 100 and mTime2 of 1000, the turn comes at 1100 ms. The projectile doesn't
    // move in that frame.
    if (isSlowing && m_TimeCounter >= slowsFrom + mTime2) {
        mbStartAddSpeed = false;
        m_IsReturning = true;
        return;
    }
    Move(mTemplateData->mInitSpeed - lost, mTemplateData->mGoPhase);
}

void CyclotronNode::UpdateSkillReturn() {
    constexpr int kReturnDistance = 50000;  // within this distance, it has returned
    const LogicVector3 home = m_CasterActor.ins->GetPosition();
    // Regaining the speed takes mTime2 again, so until 2100 ms in the same example. After that it
    // stays at mInitSpeed.
    const bool isFullSpeed = m_TimeCounter >= mTemplateData->mAddSpeedDelay + 2 * mTime2;
    int64_t speed = isFullSpeed ? mTemplateData->mInitSpeed : GainedSpeed();
    // At a full speed below 1 it could never get home, so the node ends.
    if (BattleUtils::GetPositionDistance(home, mCurPos) <= kReturnDistance ||
        (isFullSpeed && speed < 1))
        return SetFinished();
    // Aims anew each frame, as the caster may move. The length is read before normalising and
    // limits the step, so that it can't fly past the caster.
    mDir = home - mCurPos;
    speed = std::min<int64_t>(speed, mDir.magnitudeD4());
    mDir.NormalizeD4();
    Move(speed, mTemplateData->mReturnPhase);
}

int CyclotronNode::GainedSpeed() {
    const int now = m_CasterActor.ins->GetBattle()->GetBattleAccuTime();
    // The first call on a leg starts the clock and so returns 0.
    if (!mbStartAddSpeed) mStartAddSpeedTime = now;
    mbStartAddSpeed = true;
    return static_cast<int>(int64_t{mTemplateData->mAddSpeed} * (now - mStartAddSpeedTime) / 1000);
}

void CyclotronNode::Move(int64_t speed, int phaseIndex) {
    // A direction part of 10000 stands for 1: a part of 6000 at speed 5000 moves 3000.
    const auto scaled = [speed](int dir) { return static_cast<int>(dir * speed / 1000 / 10); };
    mCurPos += LogicVector3(scaled(mDir.x), scaled(mDir.y), scaled(mDir.z));
    m_SkillRuntime->DoSearchTarget(
        m_TargetList,
        {.phaseIndex = phaseIndex, .center = mCurPos, .dir = mDir, .actorUnique = true});
    // Life is tested right before each hit, since an output fired for one unit may kill another in
    // the list.
    for (BattleActor* actor : m_TargetList)
        if (actor->IsALive()) FireOne(actor, mTemplateData->mOutOneName, mTemplateData->mHitOutput);
}

/// The display computes the flight itself.
void CyclotronNode::PlayEffect() {
    UpdateVisibility(LODEffectType::LODEFFECTTYPE_ATTACKEFFECT_FLY, m_CasterActor.ins);
    // Skips just the drawing; the flight and its hits go on.
    if (!m_LODVisiable) return;
    EffectCyclotronArgs flight;
    flight.effectPath = ResourcesFor(mRunFlow->GetCasterModelSkinID()).mEffectPath;
    flight.startPos = mCurPos;
    flight.dir = mDir;
    flight.mInitSpeed = mTemplateData->mInitSpeed;
    flight.mAddSpeed = mTemplateData->mAddSpeed;
    flight.mTime1 = mTemplateData->mAddSpeedDelay;
    flight.mTime2 = mTime2;
    flight.startActor = m_CasterActor.ins->GetBattleActorExport();
    flight.effectPlayLodType = mTemplateData->mEffectPlayLodType;
    m_EffectID = Show(flight);
}

void CyclotronNode::OnEnd() {
    StopShowing(m_EffectID);
    m_TargetList.Clear();
    BaseNode::OnEnd();
}

void CyclotronNode::State(StateVisitor& visit) const {
    visit("m_IsReturning", m_IsReturning);
    visit("m_CasterActor", m_CasterActor);
    visit("m_TimeCounter", m_TimeCounter);
    visit("mbStartAddSpeed", mbStartAddSpeed);
    visit("mStartAddSpeedTime", mStartAddSpeedTime);
    visit("mTime2", mTime2);
    visit("mDir", mDir);
    visit("mCurPos", mCurPos);
}
