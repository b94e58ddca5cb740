/*
 * Runs a unit along a straight line, frame by frame, and fires outputs on the way and at the end.
 * OnStart() fixes the start, the end and the length in ms once; from then on each position is
 * derived from the time passed, not from the previous position. After the run the node lives on
 * for mAdditionalTime, and OnEnd() puts the unit down wherever it stands. Outputs can end the
 * node, so Move() asks IsEnded() before it goes on.
 */
#include "battle/skills/nodes/SpeedMoveNode.h"

#include <algorithm>

#include "base/StateVisitor.h"
#include "battle/actors/ActorTypes.h"
#include "battle/actors/BattleActor.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/core/BattleUtils.h"
#include "battle/map/BattleMap.h"
#include "battle/map/BattleMapMgr.h"
#include "battle/map/GateMgr.h"
#include "battle/map/GroundTypes.h"
#include "battle/map/MapAstarFind.h"
#include "battle/skills/casts/SkillRuntime.h"
#include "battle/skills/display/DisplayCommands.h"
#include "battle/skills/flow/RuntimeFlow.h"
#include "battle/skills/nodes/Landing.h"
#include "tables/battle/SkillTypes.h"
#include "tables/lobby/LevelOfDetail.h"

using enum BattleActorPosChangeReason;

void SpeedMoveNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    // Cleared before the checks below, so that a start that fails leaves OnEnd() no unit to land.
    m_Mover = {};
    mMoveState = MoveState::Ready;
    mTimeCounter = offsetRadius = 0;
    mIsProgressOutput = false;
    isCanMove = true;
    BattleActor* mover = FindActor(mTemplateData->mActorName);
    if (!mRunFlow->GetSkillRuntime() || !mover || mover->IsInNetTrap()) return SetFinished();
    m_Mover = mover;
    // The order matters: FindEnd() reads m_StartPos, MoveTime() reads both points, and ShowMove()
    // passes on all three values.
    m_StartPos = m_Mover.ins->GetPosition();
    m_TargetPos = FindEnd(*m_Mover.ins);
    m_TimeLength = MoveTime();
    mMoveState = MoveState::Moving;
    ShowMove(*m_Mover.ins);
}

LogicVector3 SpeedMoveNode::FindEnd(BattleActor& mover) {
    const BattleMap& map = *mover.GetBattle()->GetMapMgr()->GetCurrentMap();
    LogicVector3 end;
    if (mTemplateData->mbMoveToTarget) {
        end = FindTarget(mover);
        // The unit turns before the steps below can shift the end, so it faces what it aims at and
        // not the corrected point.
        TurnTo(mover, end);
    } else {
        // 500 ms at a speed of 60000 give 500 * 60000 / 1000 = 30000. The product is formed in 64
        // bits because it can exceed an int.
        const int64_t distance = int64_t{mTemplateData->mMoveTime} * mTemplateData->mSpeed / 1000;
        end = m_StartPos + Along(mover.GetFaceDir(), distance);
    }
    if (mTemplateData->mCrossBlock) {
        // An unreachable end is still kept if the point 7200 before it or 7200 beyond it on the
        // line can be reached. Only when all three fail is another end looked for.
        const LogicVector3 slack = Along(Direction(m_StartPos, end), 7200);
        if (!map.IsPostionCanReach(end) && !map.IsPostionCanReach(end + slack) &&
            !map.IsPostionCanReach(end - slack))
            end = FindReachableEnd(map, m_StartPos, end);
    } else {
        end = map.GetCanReachPosition(m_StartPos, end);
    }
    if (mTemplateData->mCheckMoveBeforelegal) FindFreePosition(mover, end);
    // The height is read last, since it has to match the final end.
    end.y = map.GetPosY(end);
    return end;
}

/// A run to a unit ends where the two touch. If they already touch, the runner stays where it is.
LogicVector3 SpeedMoveNode::FindTarget(const BattleActor& mover) {
    // A position takes precedence over a unit. It has no radius, so offsetRadius stays 0 and the
    // run goes right up to it.
    if (const auto* position = GetNodeVar<VarPosition>(mTemplateData->mTargetName))
        return position->value;
    const BattleActor* actor = FindActor(mTemplateData->mTargetName);
    if (!actor || actor == &mover) return m_StartPos;
    const LogicVector3 target = actor->GetPosition();
    // With radii of 5000 for the target and 4000 for the runner, and mColliderParam at 5000, the
    // distance is 5000 + 4000 * 5000 / 10000 = 7000. It is stored because ReportEndOfMove() needs
    // it after the run.
    const int64_t moverRadius = mover.GetRadius();
    offsetRadius =
        actor->GetRadius() + static_cast<int>(moverRadius * mTemplateData->mColliderParam / 10000);
    // Closer than this, the stopping point would lie behind the runner and send it backwards.
    if (BattleUtils::GetPositionDistance(target, m_StartPos) <= offsetRadius) return m_StartPos;
    const LogicVector3 before = target - Along(Direction(m_StartPos, target), offsetRadius);
    const BattleMap& map = *mover.GetBattle()->GetMapMgr()->GetCurrentMap();
    return map.IsPostionCanReach(before) ? before : target;
}

/// A unit that does not move keeps its facing.
void SpeedMoveNode::TurnTo(BattleActor& mover, const LogicVector3& position) const {
    const LogicVector3 dir = Direction(m_StartPos, position);
    if (dir == LogicVector3()) return;
    mover.SetFaceDir(dir, BattleActorFaceChangeReason::SKILLMOVE);
    BattleDisplayUtils::GetActorDispayEvent().OnCastSkillChangeDir(
        mover.GetBattleActorExport(), dir, SkillType::SKILLTYPE_AUTO,
        mRunFlow->GetSkillRuntime()->GeteSkillDataCopy()->GetSkillPointType());
}

// A set mMoveTime wins over mSpeed: on the way to a target, the unit then covers any distance in
// that time.
int64_t SpeedMoveNode::MoveTime() const {
    return mTemplateData->mMoveTime > 0
               ? mTemplateData->mMoveTime
               : FlyTime((m_TargetPos - m_StartPos).magnitudeD4(), mTemplateData->mSpeed);
}

// Hands over the whole path in advance, with times in seconds: 1500 ms become 1.5. OnEnd() needs
// both IDs to stop the display.
void SpeedMoveNode::ShowMove(const BattleActor& mover) {
    UpdateVisibility(LODEffectType::LODEFFECTTYPE_ATTACKEFFECT_FLY, mRunFlow->GetCaster());
    const AvatarCustomResNodeTemplate& skin = ResourcesFor(mover.GetModelSkinID());
    ActorAnimationArgs animation;
    animation.actorExport = mover.GetBattleActorExport();
    animation.animName = mTemplateData->mAnimName;
    animation.bCrossFade = false;
    mAnimId = Show(animation);
    SpeedMoveDisplayArgs move;
    move.actorExport = mover.GetBattleActorExport();
    move.effectPath = skin.mEffectPath;
    move.effectDelay = static_cast<float>(skin.mEffectDelay) / 1000;
    move.effectPlayLodType = mTemplateData->mEffectPlayLodType;
    move.one_nodeInfo = mTemplateData->GetOnePointNodeInfo(*this);
    move.startPos = m_StartPos.ToFloat();
    move.endPos = m_TargetPos.ToFloat();
    move.flyTime = static_cast<float>(m_TimeLength) / 1000;
    m_CmdInstanceID = Show(move);
}

// The frame that completes the run does not report its end; the next one does, even if
// mAdditionalTime is 0. The time counter carries over: a run of 500 ms that completes at 528
// starts the time after it at 28.
void SpeedMoveNode::OnFrameTick(int tick) {
    if (!m_Mover.IsVaild()) return SetFinished();
    BattleActor& mover = *m_Mover.ins;
    mTimeCounter += tick;
    if (mMoveState == MoveState::Moving) {
        Move(mover);
        if (mover.IsInNetTrap()) SetFinished();
    } else {
        ReportEndOfMove(mover);
        if (mTimeCounter >= mTemplateData->mAdditionalTime) SetFinished();
    }
}

void SpeedMoveNode::Move(BattleActor& mover) {
    // Part of the run done, in 1/10000: 250 of 1000 ms give 2500. The upper limit makes a frame
    // that overshoots the time land exactly on m_TargetPos.
    const auto blend =
        static_cast<int>(std::clamp<int64_t>(mTimeCounter * 10000LL / m_TimeLength, 0, 10000));
    const LogicVector3 next = LogicVector3::LerpD4(m_StartPos, m_TargetPos, blend);
    // Once stopped, the unit stays stopped. As positions follow from time alone, it would
    // otherwise reappear beyond the obstacle as soon as a later point is free.
    isCanMove = isCanMove && !IsStoppedAt(mover, next);
    mover.SetPosition(isCanMove ? next : mover.GetPosition(), SKILLMOVE);
    if (IsEnded()) return;

    // Fires once per run, in the first frame if mPrograss is 0. The flag is set before firing, so
    // that it already holds while the linked nodes run.
    if (!mIsProgressOutput && blend >= mTemplateData->mPrograss) {
        mIsProgressOutput = true;
        Fire(mTemplateData->mPrograssOutput);
        if (IsEnded()) return;
    }
    // Has to come before the run's length is subtracted below, because ReportMet() recognises the
    // last frame by mTimeCounter.
    ReportMet(mover);
    if (IsEnded() || mTimeCounter < m_TimeLength) return;
    mMoveState = MoveState::Finished;
    mTimeCounter -= static_cast<int>(m_TimeLength);
    Fire(mTemplateData->mOutput);
}

// The gate is tested before mCrossBlock, so it also stops units that pass through walls.
bool SpeedMoveNode::IsStoppedAt(BattleActor& mover, const LogicVector3& position) const {
    const Battle& battle = *mover.GetBattle();
    BattleActor* gate = nullptr;
    const GateRunConfig* config = battle.GetGateMgr()
                                      ? battle.GetGateMgr()->GetNearestBattleActorGate(&mover, gate)
                                      : nullptr;
    if (config && gate &&
        MathUtils::InRect(position, gate->GetPosition(), gate->GetFaceDir(), config->m_GateWidth,
                          config->m_GateHeight))
        return true;
    if (mTemplateData->mCrossBlock) return false;
    const uint32_t blocks = battle.GetMapMgr()->GetMapAstarFind()->IsCanCrossCell(
        mover.GetPosition(), position, mover.GetCrowdSize());
    // This is an equality and not a bit test: any other result lets the unit go on.
    return blocks == static_cast<uint32_t>(CellBlockType::StaticBlock);
}

void SpeedMoveNode::ReportMet(BattleActor& mover) {
    if (mTemplateData->mOutOneName.empty() || !mTemplateData->mOutput2.IsLinked()) return;
    mRunFlow->GetSkillRuntime()->DoSearchTarget(m_TargetList,
                                                {.phaseIndex = mTemplateData->phaseIdx,
                                                 .center = mover.GetPosition(),
                                                 .dir = mover.GetFaceDir(),
                                                 .actorUnique = true});
    for (int i = 0; i < m_TargetList.Count() && !IsEnded(); ++i) {
        m_VarContainer.SetVar(mTemplateData->mOutOneName, VarBattleActor::Create(m_TargetList[i]));
        Fire(mTemplateData->mOutput2);
    }
    // Follows the units met in the last frame, and fires even if there were none.
    if (!IsEnded() && mTimeCounter >= m_TimeLength) Fire(mTemplateData->mEndMovTriggerActorOutput);
}

/// Called in each frame after the run. The search only marks units as met; they are not passed on.
void SpeedMoveNode::ReportEndOfMove(BattleActor& mover) {
    BattleActor* target = FindActor(mTemplateData->mTargetName);
    if (!mTemplateData->mbMoveToTarget || !target || mTemplateData->mOutOneName.empty() ||
        !mTemplateData->mEndMovTriggerActorOutput.IsLinked())
        return;
    mRunFlow->GetSkillRuntime()->DoSearchTarget(m_TargetList,
                                                {.phaseIndex = mTemplateData->phaseIdx,
                                                 .target = target,
                                                 .center = mover.GetPosition(),
                                                 .dir = mover.GetFaceDir(),
                                                 .offset_Radius = offsetRadius,
                                                 .actorUnique = true});
    // Does not depend on what the search found.
    Fire(mTemplateData->mEndMovTriggerActorOutput);
}

void SpeedMoveNode::OnEnd() {
    if (m_Mover.IsVaild()) {
        // Lands at the current position instead of m_TargetPos, since the unit may have been
        // stopped or the node ended early. Only units other than heroes ask for a free cell.
        BattleActor& mover = *m_Mover.ins;
        const bool isHero = mover.IsHero();
        Land(mover, mover.GetPosition(),
             {.sender = "SpeedMoveNodeTemplateOnEndCalCell",
              .reason = isHero ? BLINK : SKILLMOVE,
              .needsFreeCell = !isHero});
    }
    m_Mover = {};
    StopShowing(m_CmdInstanceID);
    StopShowing(mAnimId);
    m_TargetList.Clear();
    BaseNode::OnEnd();
}

void SpeedMoveNode::State(StateVisitor& visit) const {
    visit("m_Mover", m_Mover);
    visit("mMoveState", static_cast<int>(mMoveState));
    visit("mTimeCounter", mTimeCounter);
    visit("m_StartPos", m_StartPos);
    visit("m_TargetPos", m_TargetPos);
    visit("m_TimeLength", m_TimeLength);
    visit("offsetRadius", offsetRadius);
    visit("mIsProgressOutput", mIsProgressOutput);
    visit("isCanMove", isCanMove);
}
