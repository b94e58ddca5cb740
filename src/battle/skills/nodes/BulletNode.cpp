/*
 * Flies a bullet in legs, each timed from its length and the speed, and looks for units along the
 * path. The start reads path, curve, counts and speed in that order, since each leg's time needs
 * them. Each tick moves the bullet and searches; then the bullet ends, pierces onwards, bounces at
 * the screen edge or, in catapult mode, jumps to another unit. A new leg sets start, target and
 * time anew and resets the timer, so the old flight time must be saved before. The display is told
 * only about new legs, not about each position.
 */
#include "battle/skills/nodes/BulletNode.h"

#include <algorithm>

#include "base/MathUtils.h"
#include "base/RandomMgr.h"
#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/skills/casts/SkillRuntime.h"
#include "battle/skills/display/DisplayCommands.h"
#include "battle/skills/flow/RuntimeFlow.h"
#include "foundation/LogUtils.h"

// --- launch ---

void BulletNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    m_Timer = m_PreHitTime = m_CatapultCount = m_EffectID = 0;
    m_BFirstHitOuput = m_BEnterBoundary = m_BPenetrationCost = m_BFirstReach = mAudioed = false;
    m_IsFullLeg = false;
    m_NodeUniqueTargetList.Clear();
    // Copies of the template's settings, because later legs change them: they fly straight, and
    // only jumps follow a unit.
    m_BCure = mTemplateData->mBCurve;
    m_FlyMode = mTemplateData->mBFlySerch;
    m_BTraceTarget = mTemplateData->mBTraceTarget;
    m_TraceTarget = {};
    m_CurDir = {};
    m_SkillRuntime = mRunFlow->GetSkillRuntime();
    if (!m_SkillRuntime) {
        SetFinished();
        return LogUtils::LogError("BulletNode skillRuntime 为空!");
    }
    BattleActor* owner = m_SkillRuntime->GetOwner();
    m_AvatarCustomRes = &ResourcesFor(owner->GetModelSkinID());
    m_Screen = ScreenRect(*owner->GetBattle());
    if (!ReadPath()) return SetFinished();
    m_CenterPos = m_BCure ? CurveCenter() : LogicVector3();
    ReadCounts();
    ExcludeNamed();
    m_FlyTime = ReCalcTime();
    ShowBullet();
    // The followed unit gets the main hit on arrival, so searches on the way to it must skip it.
    if (mTemplateData->mBCatapult && m_TraceTarget.IsALive())
        m_NodeUniqueTargetList.Add(m_TraceTarget.ins);
    // The bullet has not moved yet, so this search covers only the start point. It costs no
    // penetration.
    if (mTemplateData->mHitInveral >= 1) FindTarget();
}

bool BulletNode::ReadPath() {
    if (!ReadPosition(*this, mTemplateData->mStartName, m_StartPos)) return false;
    // The previous position starts here too, so the first searched stretch begins at the muzzle.
    m_StartPos = m_PrePos = m_CurPos = OnGround(m_StartPos);
    if (m_BTraceTarget) {
        BattleActor* target = ReadActor(*this, mTemplateData->mTargetName);
        if (!target) return false;
        m_TraceTarget = target;
        m_TargetPos = target->GetPosition();
    } else if (!ReadPosition(*this, mTemplateData->mTargetName, m_TargetPos)) {
        return false;
    }
    m_TargetPos = OnGround(m_TargetPos);
    // The target moves to the start's column, so the flight time counts only the z distance: from
    // (0, 0) to (3000, 4000) it is 4000, not 5000.
    if (mTemplateData->mBIgnoreMoveX) m_TargetPos.x = m_StartPos.x;
    return true;
}

void BulletNode::ReadCounts() {
    const BulletNodeTemplate& t = *mTemplateData;
    const auto attr = [this](SkillDescType kind, ResSkillAttrType attribute) {
        return CasterSkillAttr(*mRunFlow, kind, attribute);
    };
    // The attribute is in ten-thousandths of a bounce and the remainder is lost: 25000 adds two
    // bounces.
    m_CurReboundCnt =
        t.mBRebound
            ? t.mReboundBaseCount + attr(t.mReboundSkillLabelType, t.mReboundSkillAttrType) / 10000
            : 0;
    if (t.mBCatapult)
        m_CatapultCount = t.mBaseCatapultCount +
                          attr(t.mCatapultSkillLabelType, t.mCatapultSkillAttrType) / 10000;
    int pierce = 0;
    if (t.mBPenetration) {
        pierce = attr(t.mPenetrationSkillLabelType, t.mPenetrationSkillAttrType);
        if (!t.mDisableGlobalPenetration && mRunFlow->GetCaster())
            pierce +=
                mRunFlow->GetCaster()->GetActorAttrMgr()->GetAttr(ResAttrType::EN_ATTR_PIERCE_ADD);
        // Both attributes are summed before the division, so 6000 and 5000 together give one more
        // unit, though neither would alone.
        pierce = pierce / 10000 + t.mPenetrationBaseCount;
    }
    // The maximum is kept so that a bullet turning back can get its full count again. Without
    // penetration both are 0.
    m_CurPenetrationCnt = m_MaxPenetrationCnt = pierce;
    // A speed of 8000 with an attribute of 2500 becomes 10000. It stays fixed for the whole
    // flight.
    const int64_t faster = attr(t.mSpeedSkillLabelType, t.mSpeedSkillAttrType);
    m_Flypeed = t.mSpeed + static_cast<int>(t.mSpeed * faster / 10000);
}

void BulletNode::ExcludeNamed() {
    const BulletNodeTemplate& t = *mTemplateData;
    // The named unit is skipped only until the first bounce or jump, because both clear the list.
    // If the variable is missing, the bullet still flies.
    if (!t.mBNeedUnique || !t.mBNodeActorUnique || t.mUniqueName.empty()) return;
    const auto* var = m_VarContainer.GetVar<VarBattleActor>(t.mUniqueName);
    if (!var || !var->value.ins)
        LogUtils::LogError("变量: {0}   找不到!", t.mUniqueName);
    else if (var->value.IsALive())
        m_NodeUniqueTargetList.Add(var->value.ins);
}

LogicVector3 BulletNode::CurveCenter() const {
    const BulletNodeTemplate& t = *mTemplateData;
    const LogicVector3 ahead = Direction(m_StartPos, m_TargetPos);
    // The flight direction turned by a right angle on the ground: flying along +z, it points along
    // +x.
    const LogicVector3 aside(ahead.z, 0, -ahead.x);
    if (t.mCurveOffsetType == BulletCurveFlyOffsetType::Scale) {
        const int64_t distance = (m_TargetPos - m_StartPos).magnitudeD4();
        // The side depends on which half of the field the target is in. At a distance of 8000,
        // scales of 5000 and 2500 put the control point 4000 ahead and 2000 aside.
        const int64_t side = m_TargetPos.x >= 0 ? 1 : -1;
        return m_StartPos + Along(ahead, t.mCurveHorizontalScale * distance / 10000) +
               Along(aside, side * (t.mCurveVerticalScale * distance / 10000));
    }
    LogicVector3 offset(t.mCurveFixOffsetX, 0, t.mCurveFixOffsetZ);
    if (t.mCurveOffsetType == BulletCurveFlyOffsetType::Polling) {
        offset = GetPollingOffset();
    } else if (t.mBCurveFixRandOffset) {
        RandomMgr& random = *m_SkillRuntime->GetOwner()->GetBattle()->GetRandomMger();
        offset.x = random.RandomInt(-t.mCurveFixOffsetX, t.mCurveFixOffsetX);
        offset.z = random.RandomInt(-t.mCurveFixOffsetZ, t.mCurveFixOffsetZ);
    }
    // Without the flag the offset follows the world axes. With it, z counts along the flight and x
    // across it: flying along +x, an offset of x 500 and z 2000 becomes x 2000 and z -500.
    if (!t.mBCurveFixTowardTargetOffset) return m_StartPos + offset;
    return m_StartPos + Along(ahead, offset.z) + Along(aside, offset.x);
}

/// Bullets launched in a row curve to alternating sides.
LogicVector3 BulletNode::GetPollingOffset() const {
    const BulletNodeTemplate& t = *mTemplateData;
    const auto* counter = m_VarContainer.GetVar<VarInt>("Polling_Idx");
    int choices = t.mCurvePollingOffsetX1 == -1 ? 4 : 6;
    if (t.mCurvePollingOffsetX2 == -1 || t.mCurvePollingOffsetX3 == -1) choices -= 2;
    const int choice = (counter ? counter->value : 0) % choices;
    const LogicVector3 pairs[] = {{t.mCurvePollingOffsetX1, 0, t.mCurvePollingOffsetZ1},
                                  {t.mCurvePollingOffsetX2, 0, t.mCurvePollingOffsetZ2},
                                  {t.mCurvePollingOffsetX3, 0, t.mCurvePollingOffsetZ3}};
    // A negative counter leaves a negative remainder, which must not index the pairs.
    if (choice < 0) return {};
    // Two choices share a pair, and the odd one mirrors x. With six choices, counter 3 takes the
    // second pair mirrored, and counter 6 starts over.
    LogicVector3 offset = pairs[choice / 2];
    if (choice % 2 == 1) offset.x = -offset.x;
    return offset;
}

/// A leg takes whole frames, and at least one.
int BulletNode::ReCalcTime() const {
    const auto ms = static_cast<int>(FlyTime((m_TargetPos - m_StartPos).magnitudeD4(), m_Flypeed));
    // Rounds down, so a leg may arrive slightly early. The minimum of one frame also keeps Move
    // from dividing by zero.
    return std::max(ms / kFrame * kFrame, kFrame);
}

// --- flight ---

void BulletNode::OnFrameTick(int tick) {
    PlayAudio();
    m_Timer += tick;
    const bool isLegOver = m_Timer >= m_FlyTime;
    // Once the unit is dead, the bullet flies on to its last known place and no main hit fires
    // here. Catapult bullets fire theirs in StepCatapult.
    if (m_BTraceTarget && m_TraceTarget.IsALive()) {
        m_TargetPos = OnGround(m_TraceTarget.ins->GetPosition());
        if (isLegOver && !mTemplateData->mBCatapult) Fire(mTemplateData->mMainHitOutput);
        if (IsEnded()) return;
    }
    Move();
    // Stays true from the end of the first leg on; the old value tells whether that happened on
    // this very tick.
    const bool wasReached = std::exchange(m_BFirstReach, m_BFirstReach || isLegOver);
    // Hits before the first arrival are free unless the template makes them cost. The template's
    // own mode is read, so an early bounce, which changes m_FlyMode, does not start the cost.
    m_BPenetrationCost =
        m_BFirstReach || (mTemplateData->mBFlySerch == BulletFlyModeType::RealTimeSearch &&
                          mTemplateData->mBBeforeRearchCostPenetration);
    if (mTemplateData->mBCatapult) return StepCatapult();
    if (!HitAlongPath(m_BFirstReach && !wasReached)) return SetFinished();
    if (IsEnded() || IsFinished()) return;
    // Tests the timer again instead of isLegOver, because a piercing hit may just have started a
    // new leg at zero.
    if (m_Timer >= m_FlyTime && !EndLeg()) return SetFinished();
    if (!IsEnded()) BounceAtEdge();
}

void BulletNode::Move() {
    // Progress in ten-thousandths: 150 of 600 ms gives 2500. The product needs 64 bits beyond
    // about 214 seconds. The position is worked out from the leg's start each time, so a moving
    // target is still reached on time.
    const auto blend = static_cast<int>(
        std::clamp<int64_t>(static_cast<int64_t>(m_Timer) * 10000 / m_FlyTime, 0, 10000));
    m_PrePos = m_CurPos;
    if (m_BCure) {
        m_CurPos = GetBezierPos(blend, m_CenterPos, m_StartPos, m_TargetPos);
    } else {
        if (!mTemplateData->mBIgnoreMoveX)
            m_CurPos.x = MathUtils::LerpD4(m_StartPos.x, m_TargetPos.x, blend);
        m_CurPos.z = MathUtils::LerpD4(m_StartPos.z, m_TargetPos.z, blend);
    }
    // When it rests on its target, it keeps its last direction.
    const LogicVector3 moved = m_CurPos - m_PrePos;
    // ResetByPenetrate flies on in this direction, so a last step of zero or backwards must not
    // replace it. A leg of a single frame has no earlier step to keep.
    if (m_FlyTime <= kFrame || m_Timer < m_FlyTime || LogicVector3::DotD4(m_CurDir, moved) > 0)
        m_CurDir = moved;
}

// Callers must store m_LastEndPos and m_LastFlyTime first, since the timer is cleared here and
// RefreshBullet sends both. The range counts from the given point, which in a bounce is the
// crossing and not the bullet's place.
void BulletNode::StartLeg(const LogicVector3& from, const LogicVector3& dir) {
    m_StartPos = m_CurPos;
    m_TargetPos = from + Along(dir, mTemplateData->mFlyMaxDis);
    m_IsFullLeg = true;
    m_BCure = m_BTraceTarget = false;
    m_FlyMode = BulletFlyModeType::RealTimeSearch;
    m_FlyTime = ReCalcTime();
    m_Timer = m_PreHitTime = 0;
    RefreshBullet();
}

void BulletNode::ResetByPenetrate() {
    m_LastEndPos = m_CurPos;
    m_LastFlyTime = m_Timer;
    // Measuring from the origin turns the last step into a pure direction.
    StartLeg(m_CurPos, Direction({}, m_CurDir));
}

// Returns false when the bullet is used up. If an output ended the node or the search finished it,
// it returns true and leaves the check to OnFrameTick.
bool BulletNode::HitAlongPath(bool isFirstReach) {
    if (m_FlyMode == BulletFlyModeType::TargetReached) {
        // In this mode there is no search on the way; arriving at the target uses up one hit.
        m_CurPenetrationCnt -= isFirstReach;
        return true;
    }
    const bool found = FindTarget();
    if (IsEnded() || IsFinished()) return true;
    if (found && m_BPenetrationCost) {
        // A bullet without penetration has a count of 0, so its first hit that costs ends it.
        // Otherwise each such hit starts a full new range from here.
        if (m_CurPenetrationCnt < 1) return false;
        ResetByPenetrate();
    } else if (!found && isFirstReach) {
        // Arriving without a hit costs one as well: with 1 left the bullet ends, with 2 it goes
        // on.
        return --m_CurPenetrationCnt > 0;
    }
    return true;
}

bool BulletNode::EndLeg() {
    if (m_FlyMode == BulletFlyModeType::TargetReached) {
        if (mTemplateData->mReachOutputName.empty() && mTemplateData->mReachTargetOutput.IsLinked())
            LogUtils::LogError("到达目标 ,没有输出变量名");
        else
            FireTarget(mTemplateData->mReachTargetOutput, mTemplateData->mReachOutputName,
                       mTemplateData->mBTraceTarget);
        if (IsEnded()) return true;
    }
    // Only a leg shorter than the range may go on: with a range of 10000 and a first leg of 6000,
    // a bullet with a hit left flies another 10000. The flag stops a full leg even if its measured
    // length falls short.
    if (m_CurPenetrationCnt < 1 || m_IsFullLeg ||
        (m_CurPos - m_StartPos).magnitudeD4() >= mTemplateData->mFlyMaxDis)
        return false;
    ResetByPenetrate();
    return true;
}

void BulletNode::BounceAtEdge() {
    // One whole step must lie inside the screen before an edge counts. Bullets entering from
    // outside, or just bounced, therefore do not bounce at once.
    if (!m_BEnterBoundary) {
        m_BEnterBoundary = m_Screen.Contains(m_PrePos) && m_Screen.Contains(m_CurPos);
        return;
    }
    if (m_CurReboundCnt < 1 || m_BCure || m_Screen.Contains(m_CurPos)) return;
    const BulletNodeTemplate& t = *mTemplateData;
    m_BEnterBoundary = false;
    // After a bounce, units that were already hit can be hit again.
    m_NodeUniqueTargetList.Clear();
    --m_CurReboundCnt;
    m_LastFlyTime = m_Timer;

    LogicVector3 at;
    const ScreenRect::Edge edge =
        t.mBBacktrack ? ScreenRect::None : m_Screen.FindCrossing(m_PrePos, m_CurPos, at);
    if (edge != ScreenRect::None) {
        m_LastEndPos = at;
        const LogicVector3 dir = ScreenRect::Reflect(Direction(m_PrePos, m_CurPos), edge);
        StartLeg(at, Direction({}, dir));  // normalised twice: one frame's path is inexact
        return;
    }
    m_LastEndPos = m_CurPos;
    if (t.mBBacktrack && t.mBBacktrackRestPenetrationCnt) m_CurPenetrationCnt = m_MaxPenetrationCnt;
    // Also used when no crossing is found. Without the caster option, the bullet goes back the way
    // it came.
    StartLeg(m_CurPos, Direction(m_CurPos, t.mBBacktrack && t.mBBacktrackTowardCasterDir
                                               ? m_SkillRuntime->GetOwner()->GetPosition()
                                               : m_PrePos));
}

// --- jumps ---

void BulletNode::StepCatapult() {
    // Units met between jumps cost nothing and are not added to the skipped ones.
    m_BPenetrationCost = false;
    if (mTemplateData->mHitInveral <= 0 || m_Timer - m_PreHitTime >= mTemplateData->mHitInveral)
        FindTarget();
    if (IsEnded() || m_Timer < m_FlyTime) return;
    // The leg ends in a hit on the followed unit, or at the bullet's position if that unit has
    // died. Then the bullet jumps or is done.
    FireTarget(mTemplateData->mMainHitOutput, mTemplateData->mFirstHitOutPutName, true);
    if (!IsEnded() && !JumpToNext()) SetFinished();
}

bool BulletNode::JumpToNext() {
    if (m_CatapultCount <= 0) return false;
    --m_CatapultCount;
    // Only the unit just left and the next one are skipped from now on, so a bullet may jump back
    // and forth between two units.
    m_NodeUniqueTargetList.Clear();
    m_SkillRuntime->DoSearchTarget(
        m_TargetList, {.phaseIndex = mTemplateData->mSerachPhase, .center = m_CurPos, .dir = {}});
    if (m_TraceTarget.IsALive()) {
        m_NodeUniqueTargetList.Add(m_TraceTarget.ins);
        m_TargetList.Remove(m_TraceTarget.ins);
    }
    if (m_TargetList.Count() == 0) return false;
    RandomMgr& random = *m_SkillRuntime->GetOwner()->GetBattle()->GetRandomMger();
    const int last = m_TargetList.Count() - 1;
    // With a single candidate no random number is drawn, so the battle's sequence does not
    // advance.
    m_TraceTarget = m_TargetList[last == 0 ? 0 : random.RandomInt(0, last)];
    m_NodeUniqueTargetList.Add(m_TraceTarget.ins);
    m_StartPos = m_LastEndPos = m_CurPos;
    m_LastFlyTime = m_Timer;
    m_TargetPos = OnGround(m_TraceTarget.ins->GetPosition());
    // Only the first leg can be curved; jumps fly straight after the unit.
    m_BCure = false;
    m_BTraceTarget = true;
    m_FlyTime = ReCalcTime();
    m_Timer = m_PreHitTime = 0;
    RefreshBullet();
    return true;
}

// --- targets ---

bool BulletNode::FindTarget() {
    m_PreHitTime = m_Timer;
    // Searches the whole stretch of the last step, so a fast bullet does not skip units between
    // two ticks.
    PhaseSearch search = CreateLineSearch(mTemplateData->mPhase, m_PrePos, m_CurPos);
    if (mTemplateData->mHitInveral > 0) search.param1 = 0;
    search.actorUnique = mTemplateData->mBActorUnique;
    search.exceptActors = &m_NodeUniqueTargetList.GetExisting();
    m_SkillRuntime->DoSearchTarget(m_TargetList, search);
    // Taken before OnSearchTarget, which may shorten the list, so the caller still learns that
    // something was met.
    const bool found = m_TargetList.Count() > 0;
    if (found) OnSearchTarget();
    return found;
}

void BulletNode::OnSearchTarget() {
    const BulletNodeTemplate& t = *mTemplateData;
    // Must come first, so the outputs below reach only the units the bullet still had hits for.
    if (m_BPenetrationCost) SpendPenetration();
    if (m_TargetList.Count() == 0) return;
    if (t.mFirstHitOutput.IsLinked() && !m_BFirstHitOuput) {
        if (t.mFirstHitOutPutName.empty()) {
            LogUtils::LogError("第一次命中 ,没有输出变量名");
        } else {
            // Set before firing, and only once per run. An empty variable name leaves it unset.
            m_BFirstHitOuput = true;
            m_VarContainer.SetVar(t.mFirstHitOutPutName, VarBattleActor::Create(m_TargetList[0]));
            Fire(t.mFirstHitOutput);
        }
    }
    if (m_FlyMode != BulletFlyModeType::RealTimeSearch || !t.mRealTimeSearchHitOutput.IsLinked())
        return;
    if (t.mHitOutputName.empty()) return LogUtils::LogError("碰撞出口 没有输出变量名");
    // Each output may end the node, so this is checked before each unit.
    for (int i = 0; i < m_TargetList.Count() && !IsEnded(); ++i) {
        m_VarContainer.SetVar(t.mHitOutputName, VarBattleActor::Create(m_TargetList[i]));
        Fire(t.mRealTimeSearchHitOutput);
    }
}

/// Removes the units that the bullet no longer reaches.
void BulletNode::SpendPenetration() {
    if (mTemplateData->mBPenetration) {
        ApplyPenetration(m_TargetList, m_CurPenetrationCnt);
        // Finished is not yet ended: the units left in the list still get their outputs.
        if (m_CurPenetrationCnt < 1) SetFinished();
    }
    // Runs after the list was cut, so a unit that was not reached can still be hit later.
    if (mTemplateData->mBNodeActorUnique)
        for (BattleActor* actor : m_TargetList) m_NodeUniqueTargetList.Add(actor);
}

/// Fires with the followed unit while it lives, otherwise with the bullet's position.
void BulletNode::FireTarget(const SocketOutput& output, const std::string& name, bool withActor) {
    if (!output.IsLinked()) return;
    if (withActor && m_TraceTarget.IsALive())
        m_VarContainer.SetVar(name, VarBattleActor::Create(m_TraceTarget.ins));
    else
        m_VarContainer.SetVar(name, VarPosition::Create(m_CurPos));
    Fire(output);
}

// --- effects and sounds ---

void BulletNode::ShowBullet() {
    // Without an effect the id stays below 1 and RefreshBullet does nothing, but the flight goes
    // on as usual.
    if (m_AvatarCustomRes->mEffectPath.empty()) return;
    BulletArgs bullet;
    bullet.effectPath = m_AvatarCustomRes->mEffectPath;
    bullet.startPos = m_StartPos.ToFloat();
    bullet.targetPos = m_TargetPos.ToFloat();
    bullet.cureCenterPos = m_CenterPos.ToFloat();
    bullet.bCure = m_BCure;
    bullet.ignoreMoveX = mTemplateData->mBIgnoreMoveX;
    if (m_TraceTarget.IsVaild())
        bullet.traceActorTarget = m_TraceTarget.ins->GetBattleActorExport();
    bullet.attacker = m_SkillRuntime->GetOwner()->GetBattleActorExport();
    bullet.anchorName = mTemplateData->mAnchor;
    bullet.targetAnchorName = mTemplateData->mTargetAnchor;
    bullet.time = static_cast<float>(m_FlyTime) / 1000;
    bullet.effectPlayLodType = mTemplateData->mEffectPlayLodType;
    m_EffectID = Show(bullet);
}

void BulletNode::RefreshBullet() {
    if (m_EffectID < 1) return;
    BulletArgs bullet;
    bullet.startPos = m_StartPos.ToFloat();
    bullet.targetPos = m_TargetPos.ToFloat();
    bullet.cureCenterPos = m_CenterPos.ToFloat();
    bullet.bCure = m_BCure;
    bullet.ignoreMoveX = mTemplateData->mBIgnoreMoveX;
    bullet.traceTarget = m_BTraceTarget;
    if (m_TraceTarget.IsVaild())
        bullet.traceActorTarget = m_TraceTarget.ins->GetBattleActorExport();
    bullet.time = static_cast<float>(m_FlyTime) / 1000;
    // How long and how far the leg just left really flew, since a hit or bounce can cut it short
    // of its planned time.
    bullet.lastFlyTime = static_cast<float>(m_LastFlyTime) / 1000;
    bullet.lastEndPos = m_LastEndPos.ToFloat();
    bullet.effectPlayLodType = mTemplateData->mEffectPlayLodType;
    BattleDisplayUtils::GetBattleDispayEvent().DisplayFlowParam_Variation(m_EffectID, bullet);
}

void BulletNode::PlayAudio() {
    // The timer restarts with each leg, so a delay longer than the first leg is measured within a
    // later one.
    if (mAudioed || !m_LODVisiable || m_Timer < m_AvatarCustomRes->mAudioDelay) return;
    mAudioed = true;
    mAudio = ShowAudio(*m_AvatarCustomRes, {});
}

void BulletNode::OnEnd() {
    StopShowing(m_EffectID);
    StopShowing(mAudio);
    m_TargetList.Clear();
    BaseNode::OnEnd();
}

// Leaves out m_PrePos and m_BPenetrationCost, which each tick sets before using them, and the
// values meant for the display.
void BulletNode::State(StateVisitor& visit) const {
    visit("m_Timer", m_Timer);
    visit("m_FlyTime", m_FlyTime);
    visit("m_Flypeed", m_Flypeed);
    visit("m_TraceTarget", m_TraceTarget);
    visit("m_BTraceTarget", m_BTraceTarget);
    visit("m_StartPos", m_StartPos);
    visit("m_TargetPos", m_TargetPos);
    visit("m_CenterPos", m_CenterPos);
    visit("m_CurPos", m_CurPos);
    visit("m_CurDir", m_CurDir);
    visit("m_BCure", m_BCure);
    visit("m_IsFullLeg", m_IsFullLeg);
    visit("m_BFirstReach", m_BFirstReach);
    visit("m_FlyMode", m_FlyMode);
    visit("m_CurPenetrationCnt", m_CurPenetrationCnt);
    visit("m_MaxPenetrationCnt", m_MaxPenetrationCnt);
    visit("m_CurReboundCnt", m_CurReboundCnt);
    visit("m_BEnterBoundary", m_BEnterBoundary);
    visit("m_CatapultCount", m_CatapultCount);
    visit("m_PreHitTime", m_PreHitTime);
    visit("m_BFirstHitOuput", m_BFirstHitOuput);
    visit("m_NodeUniqueTargetList", m_NodeUniqueTargetList);
}
