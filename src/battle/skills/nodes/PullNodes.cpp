/*
 * Moves units along straight lines in step with a displayed hook or line. WolfRiderHookNode waits
 * until its hook reaches a unit, then pulls that unit towards the caster. EmissionFlueNode sends
 * out a line that stops at the first hero or at its end, then moves the caster there. Both keep
 * one running clock and store the time at which the second stage began, and both interpolate
 * between positions fixed at the start of a stage. Outputs can end a node in the middle of a
 * method, so IsEnded() is checked before its units are used again.
 */
#include "battle/skills/nodes/PullNodes.h"

#include <algorithm>

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/core/BattleUtils.h"
#include "battle/map/BattleMap.h"
#include "battle/map/BattleMapMgr.h"
#include "battle/map/GroundTypes.h"
#include "battle/map/MapAstarFind.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/casts/SkillRuntime.h"
#include "battle/skills/display/DisplayCommands.h"
#include "battle/skills/flow/RuntimeFlow.h"
#include "battle/skills/nodes/Landing.h"
#include "foundation/LogUtils.h"
#include "tables/battle/Buffs.h"
#include "tables/lobby/LevelOfDetail.h"

using enum BattleActorPosChangeReason;

namespace {

// Returns the elapsed share from 0 to 10000: 150 of 600 ms gives 2500. Time beyond the duration
// still gives exactly 10000, which callers compare against. The duration must not be 0; FlyTime()
// supplies at least one frame for flights without speed or distance.
int GetProgress(int64_t elapsed, int64_t duration) {
    return static_cast<int>(std::clamp<int64_t>(elapsed * 10000 / duration, 0, 10000));
}

}  // namespace

// --- WolfRiderHookNode ---

void WolfRiderHookNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    m_TimeCounter = 0;
    m_FlyStatus = FlyStatus::GO_FORWARD;
    m_TargetActor = {};
    BattleActor* target = FindActor(mTemplateData->mTargetName);
    if (!target) {
        SetFinished();
        return LogUtils::LogError("WolfRiderHookNodetargetnotfind:{0}", mTemplateData->mTargetName);
    }
    const SkillRuntime* skill = mRunFlow->GetSkillRuntime();
    if (!skill) {
        SetFinished();
        return LogUtils::LogError("WolfRiderHookNode skillRuntime  is null!");
    }
    m_CastActor = skill->GetOwner();
    m_TargetActor = target;
    // Fixed at the start. The hook arrives after this time even if the target has moved away or
    // closer.
    m_GoForwardFlyTime =
        FlyTime(BattleUtils::GetBattleActorDistance(m_CastActor, m_TargetActor.ins),
                mTemplateData->mGoFlySpeed);
    ShowHook();
}

void WolfRiderHookNode::ShowHook() {
    UpdateVisibility(LODEffectType::LODEFFECTTYPE_ATTACKEFFECT_FLY, m_CastActor);
    // Skips only the effect; the timing and the pull go on without it.
    if (!m_LODVisiable) return;
    WolfRiderHookFlyEffectArgs hook;
    hook.startActor = m_CastActor->GetBattleActorExport();
    hook.startAnchor = mTemplateData->mAnchor;
    hook.endActor = m_TargetActor.ins->GetBattleActorExport();
    hook.endAnchor = mTemplateData->mEndAnchor;
    hook.goForwardTime = static_cast<int>(m_GoForwardFlyTime);
    hook.effectPath = ResourcesFor(m_CastActor->GetModelSkinID()).mEffectPath;
    hook.effectLength = mTemplateData->mEffectLength;
    hook.effectPlayLodType = mTemplateData->mEffectPlayLodType;
    m_EffectID = Show(hook);
}

void WolfRiderHookNode::OnFrameTick(int tick) {
    if (!m_TargetActor.IsVaild()) return SetFinished();
    m_TimeCounter += tick;
    if (m_FlyStatus == FlyStatus::GO_BACK)
        Pull();
    else if (m_TimeCounter >= m_GoForwardFlyTime)
        OnArrival();
}

void WolfRiderHookNode::OnArrival() {
    // A unit that cannot be pulled on arrival ends the node without the hit output.
    if (!CanBePulled()) return SetFinished();
    Fire(mTemplateData->mOutputHit);
    // If the output ended the node, OnEnd() has already cleared both units. The positions are read
    // only now because the output may also have moved them.
    if (IsEnded()) return;
    m_FlyStatus = FlyStatus::GO_BACK;
    m_GoBackStartPos = m_TargetActor.ins->GetPosition();
    m_GoBackEndPos = FindEndOfPull();
    m_GoBackFlyTime = FlyTime(BattleUtils::GetPositionDistance(m_GoBackStartPos, m_GoBackEndPos),
                              mTemplateData->mBackFlySpeed);
    // The clock is not reset, so Pull() subtracts this time. The unit first moves in the next
    // frame.
    m_GoBackFlyStartTime = m_TimeCounter;
    BattleDisplayUtils::GetBattleDispayEvent().SendDisplayFlowParam_WolfRiderHookNode(
        m_EffectID, m_GoBackStartPos, m_GoBackEndPos, static_cast<int>(m_GoBackFlyTime));
}

bool WolfRiderHookNode::CanBePulled() const {
    BattleActor& target = *m_TargetActor.ins;
    const SkillDataCopy& skill = *mRunFlow->GetSkillRuntime()->GeteSkillDataCopy();
    return target.CanBeSelect() &&
           !target.GetBuffMgr()->GetBuffCtrlEffect(BuffEffectType::BUFFEFFECTTYPE_SUPERBODY) &&
           !IsImmune(target, skill.GetSkillDamageType());
}

/// Returns where the two touch in front of the caster, or as far towards it as the hook pulls.
LogicVector3 WolfRiderHookNode::FindEndOfPull() const {
    const BattleActor& target = *m_TargetActor.ins;
    const LogicVector3 from = target.GetPosition(), to = m_CastActor->GetPosition();
    const int contactDistance = m_CastActor->GetRadius() + target.GetRadius();
    const int reach = mTemplateData->mHookDistance;
    LogicVector3 end = to + Along(m_CastActor->GetFaceDir(), contactDistance);
    // Beyond its reach the hook pulls straight towards the caster instead of to the point in
    // front. With the unit 90000 away, a contact distance of 10000 and a reach of 50000, the way
    // to the front would be 80000, so the unit stops 40000 from the caster.
    if (BattleUtils::GetPositionDistance(from, end) > reach)
        end = from + Along(Direction(from, to), reach);
    // The unit keeps its own height while it is pulled.
    end.y = from.y;
    return end;
}

void WolfRiderHookNode::Pull() {
    const int pulled = m_TimeCounter - m_GoBackFlyStartTime;
    // Finishing here does not skip the last step: progress is limited to 10000, so the unit is
    // still set exactly on the end position.
    if (pulled >= m_GoBackFlyTime) SetFinished();
    m_TargetActor.ins->SetPosition(LogicVector3::LerpD4(m_GoBackStartPos, m_GoBackEndPos,
                                                        GetProgress(pulled, m_GoBackFlyTime)),
                                   SKILLMOVE);
}

void WolfRiderHookNode::OnEnd() {
    // A pull can be cut short at any point, so the unit lands wherever it is now. After a failed
    // start there is no target and nothing to land.
    if (m_TargetActor.IsVaild()) {
        BattleActor& target = *m_TargetActor.ins;
        LandInPlace(target, target.IsHero() ? "WolfRiderHookNodeOnEndCalCell"
                                            : "WolfRiderHookNodeTemplateOnEndCalCell");
    }
    // Fires after a miss or an interrupted pull too, not just after a complete one.
    Fire(mTemplateData->mOutputFinish);
    StopShowing(m_EffectID);
    m_TargetActor = {};
    m_CastActor = nullptr;
    BaseNode::OnEnd();
}

// The effect's ID is left out, as it concerns only the display.
void WolfRiderHookNode::State(StateVisitor& visit) const {
    visit("m_TargetActor", m_TargetActor);
    visit("m_TimeCounter", m_TimeCounter);
    visit("m_FlyStatus", static_cast<int>(m_FlyStatus));
    visit("m_GoForwardFlyTime", m_GoForwardFlyTime);
    visit("m_GoBackFlyTime", m_GoBackFlyTime);
    visit("m_GoBackFlyStartTime", m_GoBackFlyStartTime);
    visit("m_GoBackStartPos", m_GoBackStartPos);
    visit("m_GoBackEndPos", m_GoBackEndPos);
}

// --- EmissionFlueNode ---

void EmissionFlueNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    m_CasterActor = {};
    m_SkillPhase = SkillPhase::GRAP_FLY;
    m_TimeCounter = m_ActorFlyStartTime = 0;
    m_ActorFlyTime = 0;
    m_ActorFlyStartPos = m_ActorFlyTargetPos = {};
    // Stays true until the caster makes its first step, which triggers the outputs and effects of
    // departure.
    m_bActorFlyDelay = true;
    m_IsProgressOutput = false;
    const VarBase* target = GetNodeVar(mTemplateData->mFlyTargetName);
    if (!target) {
        SetFinished();
        return LogUtils::LogError("EmissionFlueNodeparamnotfind:{0}",
                                  mTemplateData->mFlyTargetName);
    }
    m_SkillRuntime = mRunFlow->GetSkillRuntime();
    if (!m_SkillRuntime) {
        SetFinished();
        return LogUtils::LogError("EmissionFlueNode skillRuntime 为空!");
    }
    if (target->mVarType != VarDefine::VarBattleActor &&
        target->mVarType != VarDefine::VarVarPosition) {
        SetFinished();
        return LogUtils::LogError("EmissionFlueNode param error!");
    }
    // Set only after all checks, so that OnEnd() does not land the caster after a failed start.
    m_CasterActor = m_SkillRuntime->GetOwner();
    // All three begin at the caster, so the first search starts there.
    m_StartPos = m_CurLogicPos = m_LastLogicPos = m_CasterActor.ins->GetPosition();
    m_TargetPos = FindFreeCell(FindAim());
    mFlyTime = FlyTime(BattleUtils::GetPositionDistance(m_StartPos, m_TargetPos),
                       mTemplateData->mGrapFlypeed);
    ShowLine();
}

/// Limits a target position to the skill's range. Returns the start if the target unit is gone.
LogicVector3 EmissionFlueNode::FindAim() const {
    LogicVector3 aim = FindPosition(*this, mTemplateData->mFlyTargetName).value_or(m_StartPos);
    // The limit applies to positions only: with a range of 80000, one that is 100000 away is cut
    // to 80000. A unit is aimed at where it stands, however far that is.
    const int reach = m_SkillRuntime->GeteSkillDataCopy()->GetAttackDistance();
    if (GetNodeVar<VarPosition>(mTemplateData->mFlyTargetName) &&
        (aim - m_StartPos).magnitudeD4() > reach)
        aim = m_StartPos + Along(Direction(m_StartPos, aim), reach);
    const BattleMap& map = *m_CasterActor.ins->GetBattle()->GetMapMgr()->GetCurrentMap();
    return map.IsPostionCanReach(aim) ? aim : FindReachableEnd(map, m_StartPos, aim);
}

/// If units occupy the aim, returns the nearest free position towards the caster.
LogicVector3 EmissionFlueNode::FindFreeCell(const LogicVector3& aim) const {
    constexpr int kHalfStep = 5000;
    // Standing and moving units both count as occupying a cell; other obstacles are left to
    // FindAim().
    constexpr auto kUnits = static_cast<uint32_t>(CellBlockType::DyncActorStop_Block) |
                            static_cast<uint32_t>(CellBlockType::DyncActorMoving_Block);
    const BattleActor& caster = *m_CasterActor.ins;
    const MapAstarFind& grid = *caster.GetBattle()->GetMapMgr()->GetMapAstarFind();
    const auto isOccupied = [&](int x, int z) {
        return (grid.GetCellPassFlag(x, z, caster.GetCrowdSize()) & kUnits) != 0;
    };
    int x, z;
    const int distance = BattleUtils::GetPositionDistance(aim, m_StartPos);
    // The cell lookup must come first, as it fills x and z. An aim outside the grid, on a free
    // cell or right beside the caster is kept.
    if (!grid.GetCellIndexByPos(aim, x, z) || !isOccupied(x, z) || distance < kHalfStep) return aim;
    const LogicVector3 dir = Direction(aim, m_StartPos);
    LogicVector3 position = aim;
    for (int step = 0; step < distance / kHalfStep; ++step) {
        position += dir;
        // The vector from the start turns to point along dir once the walk has passed the caster.
        // Nothing was free on the way, so the line stays at the start.
        if (LogicVector3::DotD4(position - m_StartPos, dir) > 0) return m_StartPos;
        if (grid.GetCellIndexByPos(position, x, z) && !isOccupied(x, z)) return position;
    }
    // Reached when the steps run out, at most one for each full 5000 of distance: 42000 allows 8.
    return aim;
}

void EmissionFlueNode::ShowLine() {
    const BattleActor& caster = *m_CasterActor.ins;
    UpdateVisibility(LODEffectType::LODEFFECTTYPE_ATTACKEFFECT_FLY, &caster);
    if (!m_LODVisiable) return;
    const AvatarCustomResNodeTemplate& skin = ResourcesFor(caster.GetModelSkinID());
    EffectChainFlyPosArgs line;
    line.effectPath = skin.mEffectPath;
    line.trailerEffectPath = skin.mTrailerEffectPath;
    line.startPos = m_StartPos;
    line.endPos = m_TargetPos;
    line.startActor = caster.GetBattleActorExport();
    line.startAnchor = mTemplateData->bindPointName;
    line.effectLength = mTemplateData->mEffectLength;
    line.flyTime = static_cast<int>(mFlyTime);
    line.effectPlayLodType = mTemplateData->mEffectPlayLodType;
    m_EffectID = Show(line);
}

void EmissionFlueNode::OnFrameTick(int tick) {
    if (!m_CasterActor.IsVaild()) return SetFinished();
    m_TimeCounter += tick;
    if (m_SkillPhase == SkillPhase::GRAP_FLY)
        UpdateGrap();
    else
        UpdateHeroMove();
}

void EmissionFlueNode::UpdateGrap() {
    const int blend = GetProgress(m_TimeCounter, mFlyTime);
    LogicVector3 tip = LogicVector3::LerpD4(m_StartPos, m_TargetPos, blend);
    // The tip stays at the height of the start, whatever the height of the target.
    tip.y = m_StartPos.y;
    // The stretch covers two frames; actorUnique prevents units from being reported twice.
    PhaseSearch search = CreateLineSearch(mTemplateData->mPhase, m_LastLogicPos, tip);
    search.actorUnique = true;
    // Must follow the creation of the search, which still needs the older position. With tips at
    // 10, 20 and 30 from the start, the searches cover 0 to 10, 0 to 20 and 10 to 30.
    m_LastLogicPos = std::exchange(m_CurLogicPos, tip);
    m_SkillRuntime->DoSearchTarget(m_TargetList, search);

    const bool isCaught = CatchesHero();
    // A hero stops the line at its current tip, even in the last frame. Without one, the line goes
    // on to the full target position.
    if (isCaught || blend == 10000) StartFlight(isCaught ? tip : m_TargetPos, isCaught);
    // Comes after the flight has been set up, so nodes behind the hit outputs run when the
    // caster's destination is already known.
    if (!IsEnded()) ReportSwept();
}

// Only heroes stop the line. Other units are swept over and merely reported.
bool EmissionFlueNode::CatchesHero() const {
    for (const BattleActor* actor : m_TargetList)
        if (actor->IsHero()) return true;
    return false;
}

void EmissionFlueNode::StartFlight(const LogicVector3& end, bool isCaught) {
    m_SkillPhase = SkillPhase::HERO_FLY;
    m_ActorFlyStartTime = m_TimeCounter;
    // Read again instead of using m_StartPos, as the caster may have moved while the line was in
    // flight.
    m_ActorFlyStartPos = m_CasterActor.ins->GetPosition();
    m_ActorFlyTargetPos = end;
    m_ActorFlyTime = FlyTime(BattleUtils::GetPositionDistance(m_ActorFlyStartPos, end),
                             mTemplateData->mActorFlypeed);
    FireEnd(mTemplateData->mOutput);
    // The display was given the full length in ShowLine() and has to learn of the earlier end.
    // Mode 0 is sent for a catch, mode 1 when the caster departs.
    if (isCaught && !IsEnded()) SendFlight(0);
}

/// Fires the output with the caster's destination.
void EmissionFlueNode::FireEnd(const SocketOutput& output) {
    // Without a name for the destination the output does not fire at all, even if it is linked.
    if (!output.IsLinked() || mTemplateData->mOutOneName2.empty()) return;
    m_VarContainer.SetVar(mTemplateData->mOutOneName2, VarPosition::Create(m_ActorFlyTargetPos));
    Fire(output);
}

void EmissionFlueNode::SendFlight(int mode) const {
    BattleDisplayUtils::GetBattleDispayEvent().SendDisplayFlowParam_EmissionFlueEffectNode(
        m_EffectID, mode, static_cast<int>(m_ActorFlyTime), m_ActorFlyTargetPos);
}

void EmissionFlueNode::ReportSwept() {
    if (mTemplateData->mOutOneName.empty() || !mTemplateData->mHitOtherOutput.IsLinked()) return;
    // An output can end the node, and OnEnd() then clears this list, so both conditions are
    // checked again for each unit.
    for (int i = 0; i < m_TargetList.Count() && !IsEnded(); ++i) {
        BattleActor* actor = m_TargetList[i];
        m_VarContainer.SetVar(mTemplateData->mOutOneName, VarBattleActor::Create(actor));
        Fire(actor->IsHero() ? mTemplateData->mHitHeroOutput : mTemplateData->mHitOtherOutput);
    }
}

void EmissionFlueNode::UpdateHeroMove() {
    BattleActor& caster = *m_CasterActor.ins;
    if (!caster.IsALive()) return SetFinished();
    // With the stage begun at 400 ms, a delay of 100 and a flight of 500, the caster departs at
    // 500 ms, is halfway at 750 and arrives at 1000.
    const int flown = m_TimeCounter - m_ActorFlyStartTime - mTemplateData->mActorFlyDelay;
    if (flown < 0) return;
    const int blend = GetProgress(flown, m_ActorFlyTime);
    // The caster moves before any output fires, so the nodes behind them find it at its new
    // position.
    caster.SetPosition(LogicVector3::LerpD4(m_ActorFlyStartPos, m_ActorFlyTargetPos, blend),
                       SKILLMOVE);
    // True in a single frame, the first after the delay. A long frame or a short flight can fire
    // the departure, progress and arrival outputs together, in this order.
    const bool isFirst = std::exchange(m_bActorFlyDelay, false);
    if (isFirst && !IsEnded()) Fire(mTemplateData->mOutput2Start);
    if (!m_IsProgressOutput && blend >= mTemplateData->mProgress && !IsEnded()) {
        m_IsProgressOutput = true;
        Fire(mTemplateData->mProgressOutput);
    }
    if (blend == 10000 && !IsEnded()) {
        FireEnd(mTemplateData->mOutput2);
        SetFinished();
    }
    if (isFirst && !IsEnded()) ShowFlight();
}

void EmissionFlueNode::ShowFlight() {
    SpeedMoveDisplayArgs flight;
    flight.actorExport = m_CasterActor.ins->GetBattleActorExport();
    flight.effectPlayLodType = mTemplateData->mEffectPlayLodType;
    flight.one_nodeInfo = mTemplateData->GetOnePointNodeInfo(*this);
    flight.startPos = m_ActorFlyStartPos.ToFloat();
    flight.endPos = m_ActorFlyTargetPos.ToFloat();
    // The display expects seconds here: 500 ms becomes 0.5.
    flight.flyTime = static_cast<float>(m_ActorFlyTime) / 1000;
    m_CmdInstanceID = Show(flight);
    SendFlight(1);
}

void EmissionFlueNode::OnEnd() {
    // The caster lands wherever it is, so an interrupted flight also ends with a proper landing.
    if (m_CasterActor.IsVaild()) {
        BattleActor& caster = *m_CasterActor.ins;
        Land(caster, caster.GetPosition(), {.sender = "EmissionFlueNode", .reason = BLINK});
    }
    m_CasterActor = {};
    StopShowing(m_CmdInstanceID);
    StopShowing(m_EffectID);
    // The list holds plain pointers, which must not outlast the node's run.
    m_TargetList.Clear();
    BaseNode::OnEnd();
}

// Includes both flags, as they decide which outputs are still to fire.
void EmissionFlueNode::State(StateVisitor& visit) const {
    visit("m_CasterActor", m_CasterActor);
    visit("m_SkillPhase", static_cast<int>(m_SkillPhase));
    visit("m_TimeCounter", m_TimeCounter);
    visit("m_StartPos", m_StartPos);
    visit("m_TargetPos", m_TargetPos);
    visit("mFlyTime", mFlyTime);
    visit("m_CurLogicPos", m_CurLogicPos);
    visit("m_LastLogicPos", m_LastLogicPos);
    visit("m_ActorFlyStartPos", m_ActorFlyStartPos);
    visit("m_ActorFlyTargetPos", m_ActorFlyTargetPos);
    visit("m_ActorFlyStartTime", m_ActorFlyStartTime);
    visit("m_ActorFlyTime", m_ActorFlyTime);
    visit("m_bActorFlyDelay", m_bActorFlyDelay);
    visit("m_IsProgressOutput", m_IsProgressOutput);
}
