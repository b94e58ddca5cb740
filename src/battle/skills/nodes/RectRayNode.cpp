/*
 * Searches a rectangle in front of a fixed start point at intervals, while events may swing it
 * round. OnStart fixes the start and the length. OnFlowEventMsg only prepares a turn, and Turn
 * carries it out on the following ticks, moving the caster and the display along. In a tick the
 * turn comes first, then the search, then the timeout, so units are searched for in the newest
 * direction and once more before the end if a search is due.
 */
#include "battle/skills/nodes/RectRayNode.h"

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/skills/casts/SkillRuntime.h"
#include "battle/skills/display/DisplayCommands.h"
#include "battle/skills/flow/RuntimeFlow.h"
#include "foundation/LogUtils.h"
#include "tables/battle/SkillPhases.h"
#include "tables/lobby/LevelOfDetail.h"

void RectRayNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    // Counting from 0 puts the first search one full interval after the start.
    m_TimeCounter = m_LastHitTime = 0;
    m_bRotateFinished = true;
    m_SkillRuntime = mRunFlow->GetSkillRuntime();
    if (!m_SkillRuntime) {
        SetFinished();
        return LogUtils::LogError("RectRayNode m_SkillRuntime is null");
    }
    const BattleActor* startActor = ReadRay();
    if (!startActor) return SetFinished();
    m_StartPos = startActor->GetPosition();
    // Equal directions mean that no turn is pending.
    m_CurRectDir = m_MoveToDir = m_SkillRuntime->GetSkillFaceDir();
    ShowRay(*startActor);
    ShowProgress();
}

BattleActor* RectRayNode::ReadRay() {
    const auto fail = [](const char* message, const auto& what) -> BattleActor* {
        LogUtils::LogError(message, what);
        return nullptr;
    };
    const int phaseIndex = mTemplateData->mPhase;
    const auto* phase = m_SkillRuntime->GeteSkillDataCopy()->GetSkillPhaseDescByIndex(phaseIndex);
    if (!phase) return fail("RectRayNodeskillDamgePhasephaseisnull,index:{0}", phaseIndex);
    m_RectHeight = phase->GetAreaParam(1);

    // A missing variable and a variable that yields no unit are logged as different errors.
    const std::string& name = mTemplateData->mStartVarName;
    if (!GetNodeVar(name)) return fail("RectRayNodemStartVarNameisnull:{0}", name);
    BattleActor* start = FindActor(name);
    return start ? start : fail("RectRayNodetargetObjectiserror:{0}", name);
}

void RectRayNode::OnFrameTick(int tick) {
    m_TimeCounter += tick;
    if (!m_bRotateFinished) Turn();
    if (m_TimeCounter - m_LastHitTime >= mTemplateData->mHitInterVal) {
        // Moves on by one interval instead of to the current time, so late ticks don't add up.
        // With an interval of 100 and ticks of 66, the searches come at 132, 264 and 330, and this
        // holds 100, 200 and 300. A tick runs one search at most.
        m_LastHitTime += mTemplateData->mHitInterVal;
        OnSearchTarget();
    }
    if (IsEnded() || m_TimeCounter < mTemplateData->mTimeout) return;
    SetFinished();
    Fire(mTemplateData->mOutputFinish);
}

void RectRayNode::OnSearchTarget() {
    // The search wants the middle of the rectangle, so the centre lies half a length ahead of the
    // start: 4000 for a ray of 8000.
    m_SkillRuntime->DoSearchTarget(m_TargetList,
                                   {.phaseIndex = mTemplateData->mPhase,
                                    .center = m_StartPos + Along(m_CurRectDir, m_RectHeight) / 2,
                                    .dir = m_CurRectDir});
    FireNamed(m_TargetList, mTemplateData->mOutOneName, mTemplateData->mOutputOne);
}

// --- turning ---

void RectRayNode::OnFlowEventMsg(FlowNodeEventType type, const FlowNodeEventParam& param) {
    if (type != FlowNodeEventType::FLOWNODEEVENT_FACEDIRCHANGE) return;
    if (param.param1 == 0) {
        // Lets the player request the same direction again.
        m_MoveToDir = m_CurRectDir;
        m_bRotateFinished = true;
        return;
    }
    const LogicVector3 dir = Direction({}, param.param_dir);
    // A repeated request must not restart the turn that is already under way.
    if (dir == m_MoveToDir || dir == LogicVector3()) return;
    // Kept local until it is accepted, so a turn that is too short to take 1 ms leaves the current
    // one untouched. It starts from the present direction, even in the middle of another turn.
    const Turning turning(m_CurRectDir, dir, mTemplateData->mRotateSpeed);
    if (turning.GetDuration() < 1) return;
    m_Turning = turning;
    m_MoveToDir = dir;
    m_RotateStartTime = m_TimeCounter;
    m_bRotateFinished = false;
}

void RectRayNode::Turn() {
    const int turned = m_TimeCounter - m_RotateStartTime;
    // Worked out from the whole time since the request, not added up tick by tick, so rounding
    // does not build up.
    m_CurRectDir = m_Turning.At(turned);
    m_bRotateFinished = m_CurRectDir == m_MoveToDir;
    FaceInSkill(*m_SkillRuntime->GetOwner(), m_CurRectDir);
    BattleDisplayUtils::GetBattleDispayEvent().SendDisplayFlowParam_RectRayNode(m_EffectID,
                                                                                m_CurRectDir);
}

// --- effects ---

void RectRayNode::ShowRay(const BattleActor& startActor) {
    // The caster decides whether the ray is visible, but the skin and the anchor belong to the
    // start unit, which may be another one.
    UpdateVisibility(LODEffectType::LODEFFECTTYPE_ATTACKEFFECT_FLY, m_SkillRuntime->GetOwner());
    if (!m_LODVisiable) return;
    RectRayEffectArgs ray;
    ray.effectPath = ResourcesFor(startActor.GetModelSkinID()).mEffectPath;
    ray.startActor = startActor.GetBattleActorExport();
    ray.startAnchor = mTemplateData->bindPointName;
    ray.effectCenter = m_StartPos + Along(m_CurRectDir, m_RectHeight) / 2;
    ray.effectDir = m_CurRectDir;
    ray.rotateSpeed = mTemplateData->mRotateSpeed;
    ray.effectPlayLodType = mTemplateData->mEffectPlayLodType;
    m_EffectID = Show(ray);
}

// Shown even when the ray's effect is hidden by the level of detail.
void RectRayNode::ShowProgress() {
    UIProgressBarArgs progress;
    progress.iCasterObjectID = m_SkillRuntime->GetOwner()->GetObjectID();
    progress.timeout = mTemplateData->mTimeout;
    progress.skillID = m_SkillRuntime->GeteSkillDataCopy()->GetSkillID();
    m_ChantId = Show(progress);
}

void RectRayNode::OnEnd() {
    StopShowing(m_ChantId);
    StopShowing(m_EffectID);
    BaseNode::OnEnd();
}

// The display ids are left out. A turn under way needs both m_Turning and its start time to yield
// the same direction.
void RectRayNode::State(StateVisitor& visit) const {
    visit("m_TimeCounter", m_TimeCounter);
    visit("m_LastHitTime", m_LastHitTime);
    visit("m_RectHeight", m_RectHeight);
    visit("m_StartPos", m_StartPos);
    visit("m_CurRectDir", m_CurRectDir);
    visit("m_MoveToDir", m_MoveToDir);
    visit("m_Turning", m_Turning);
    visit("m_RotateStartTime", m_RotateStartTime);
    visit("m_bRotateFinished", m_bRotateFinished);
}
