/*
 * Times shots tick by tick and sends display commands that draw them as curves.
 * MultiSegmentFlyNode computes a Bezier leg, sweeps it for units if asked, and starts the next leg
 * where the last one ended. TimedFlightNode is the shared frame for shots that only have to
 * arrive: it waits out the delay, shows the flight once, fires on landing and may linger.
 * CurveFlyNode and RandomCurveBulletNode fill in its Launch(), flight time and display. Launch()
 * must succeed before the other hooks run, since they read what it stored.
 */
#include "battle/skills/nodes/CurveFlyNodes.h"

#include <algorithm>
#include <array>
#include <utility>

#include "base/RandomMgr.h"
#include "base/SafeMath.h"
#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/core/BattleUtils.h"
#include "battle/map/BattleMap.h"
#include "battle/map/BattleMapMgr.h"
#include "battle/map/GroundTypes.h"
#include "battle/skills/casts/SkillRuntime.h"
#include "battle/skills/display/DisplayCommands.h"
#include "battle/skills/flow/RuntimeFlow.h"
#include "foundation/LogUtils.h"
#include "tables/battle/SkillPhases.h"
#include "tables/lobby/LevelOfDetail.h"

// --- MultiSegmentFlyNode ---

void MultiSegmentFlyNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    const MultiSegmentFlyNodeTemplate& t = *mTemplateData;
    // Cleared before the early returns below, because OnEnd passes both ids to StopShowing and
    // must not get those of an earlier run.
    m_EffectID = m_TrailerEffectID = 0;
    m_NodeUniqueTargetList.Clear();
    mSegmentTimeCount = 0;
    m_CurSegment = 1;
    // Each full 10000 of the attribute adds one leg and the remainder is dropped: a base of 1 with
    // 25000 gives 3 legs.
    m_SegmentCnt = t.mBaseSegmentCount +
                   CasterSkillAttr(*mRunFlow, t.mSkillLabelType, t.mSkillAttrType) / 10000;
    m_SkillRuntime = mRunFlow->GetSkillRuntime();
    if (m_SegmentCnt == 0 || !m_SkillRuntime) {
        SetFinished();
        return LogUtils::LogError(m_SegmentCnt == 0 ? "总飞行次数为 0"
                                                    : "MultiSegmentFlyNode skillRuntime 为空!");
    }
    LogicVector3 start, from, to;
    if (!ReadPosition(*this, t.mInputStartName, start) ||
        !ReadPosition(*this, t.mInputDirStartName, from) ||
        !ReadPosition(*this, t.mInputDirEndName, to))
        return SetFinished();
    // ReadVolume and CalcPos need m_SkillRuntime, and ShowFlight below sends the values they
    // compute, so it has to come after them.
    ReadVolume();
    const LogicVector3 offset = OnGround(to - from);
    // Only the first leg can take its length from the two direction points; later legs use
    // mSegmentLength.
    const int length = t.mBUseTargetDis ? offset.magnitudeD4() : t.mSegmentLength;
    CalcPos(offset, OnGround(start), length);
    // The first sweep in Strike begins here.
    m_LogicLastPos = mSegmentStartPos;
    // Result in ms: a length of 60000 at a speed of 30000 per second takes 2000. The int64_t
    // factor keeps the product from overflowing an int.
    mSegmentTimeTotal = Div(length * int64_t{1000}, t.mFirstSpeed);
    mSecondSegmentTimeTotal = Div(t.mSegmentLength * int64_t{1000}, t.mSpeed);

    UpdateVisibility(LODEffectType::LODEFFECTTYPE_ATTACKEFFECT_FLY, nullptr);
    const AvatarCustomResNodeTemplate& skin = ResourcesFor(mRunFlow->GetCasterModelSkinID());
    m_EffectID = ShowFlight(skin.mEffectPath);
    m_TrailerEffectID = ShowFlight(skin.mTrailerEffectPath);
}

void MultiSegmentFlyNode::ReadVolume() {
    m_VolumeAdd = m_VolumeLogicAdd = 0;
    const auto* phase =
        m_SkillRuntime->GeteSkillDataCopy()->GetSkillPhaseDescByIndex(mTemplateData->mPhase);
    // Without the phase both values stay 0, so the flight gets no volume bonus.
    if (!phase) return;
    m_VolumeAdd = m_SkillRuntime->GetOwner()->GetActorAttrMgr()->GetAttr_UpAdd(
        mTemplateData->mVolumeSkillLabelType, mTemplateData->mVolumeSkillAttrType);
    // m_VolumeAdd goes to the display as it is; the search uses this product with the phase's area
    // parameter.
    m_VolumeLogicAdd = MathUtils::Mul(m_VolumeAdd, phase->GetAreaParam(0));
}

// Takes start by value on purpose: EndSegment passes mSegmentTargetPos, which is overwritten below
// while start is still needed for the mirroring and the centre.
void MultiSegmentFlyNode::CalcPos(const LogicVector3& offset, LogicVector3 start, int length) {
    // Taken before any mirroring, so a mirrored leg still has its centre shifted in z according to
    // the original x direction.
    const LogicVector3 dir = Direction({}, offset);
    mSegmentStartPos = start;
    mSegmentTargetPos = start + Along(dir, length);
    const BattleMap& map = *m_SkillRuntime->GetOwner()->GetBattle()->GetMapMgr()->GetCurrentMap();
    // Reflects the end point about the start: with start.x = 5000, a right boundary of 10000 and a
    // target at 12000, the leg ends at -2000. The centre is computed afterwards because it needs
    // the final target.
    if (mSegmentTargetPos.x < map.GetScreenBoundary(ScreenBoundaryType::BOUNDARY_LEFT) ||
        mSegmentTargetPos.x > map.GetScreenBoundary(ScreenBoundaryType::BOUNDARY_RIGHT))
        mSegmentTargetPos.x = 2 * start.x - mSegmentTargetPos.x;
    // The centre only moves up or down the field, so a leg in that direction is not curved.
    mSegmentCenterPos = (start + mSegmentTargetPos) / 2 + Along({0, 0, dir.x}, length);
}

void MultiSegmentFlyNode::OnFrameTick(int tick) {
    mSegmentTimeCount += tick;
    // At most one leg ends per tick. If another follows, Strike then runs at its very start, which
    // is the old target, and so sweeps the rest of the leg just finished.
    if (mSegmentTimeCount >= mSegmentTimeTotal) EndSegment();
    if (mTemplateData->mFlySerch && !IsEnded()) Strike();
}

void MultiSegmentFlyNode::EndSegment() {
    // Fires for the last leg too, before mOutput: three legs give three mSegmentOutput and one
    // mOutput.
    FireSegmentEnd(mTemplateData->mSegmentOutput);
    // The nodes fired above may have ended this one.
    if (IsEnded()) return;
    if (m_CurSegment >= m_SegmentCnt) {
        SetFinished();
        return FireSegmentEnd(mTemplateData->mOutput);
    }
    ++m_CurSegment;
    // Time beyond the end of a leg is not carried over: with a leg of 1000 ms and ticks of 66, the
    // leg ends at 1056 and the next one starts from 0.
    mSegmentTimeCount = 0;
    mSegmentTimeTotal = mSecondSegmentTimeTotal;
    // The leg just flown gives the direction after any mirroring, so a shot turned back at the
    // side keeps flying away from it.
    CalcPos(mSegmentTargetPos - mSegmentStartPos, mSegmentTargetPos, mTemplateData->mSegmentLength);
}

void MultiSegmentFlyNode::FireSegmentEnd(const SocketOutput& output) {
    // An unlinked output leaves the variable unset as well.
    if (!output.IsLinked()) return;
    // Set before Fire so that the linked nodes can read the position.
    m_VarContainer.SetVar(mTemplateData->mOutName, VarPosition::Create(mSegmentTargetPos));
    Fire(output);
}

void MultiSegmentFlyNode::Strike() {
    // Progress along the leg in 1/10000: 250 of 1000 ms gives 2500. A leg without duration stays
    // at 0, which avoids a division by zero.
    const int64_t blend =
        mSegmentTimeTotal < 1
            ? 0
            : std::clamp<int64_t>(mSegmentTimeCount * 10000 / mSegmentTimeTotal, 0, 10000);
    const LogicVector3 position =
        GetBezierPos(blend, mSegmentCenterPos, mSegmentStartPos, mSegmentTargetPos);
    // Searches the straight line between the last two positions, so that units between two ticks
    // are not skipped.
    PhaseSearch search = CreateLineSearch(mTemplateData->mPhase, m_LogicLastPos, position);
    // With mNodeActorUnique the set holds the units already hit, which keeps them out of later
    // searches. Otherwise it stays empty and a unit can be hit again on later ticks.
    search.exceptActors = &m_NodeUniqueTargetList.GetExisting();
    search.rangeCoefficient = m_VolumeLogicAdd;
    m_LogicLastPos = position;
    m_SkillRuntime->DoSearchTarget(m_TargetList, search);
    if (!mTemplateData->mHitOutput.IsLinked()) return;
    // A fired node may end this one, and OnEnd clears the list, so both conditions are checked
    // again before each unit.
    for (int i = 0; i < m_TargetList.Count() && !IsEnded(); ++i) {
        BattleActor* actor = m_TargetList[i];
        if (mTemplateData->mNodeActorUnique) m_NodeUniqueTargetList.Add(actor);
        m_VarContainer.SetVar(mTemplateData->mHitOutName, VarBattleActor::Create(actor));
        Fire(mTemplateData->mHitOutput);
    }
}

int MultiSegmentFlyNode::ShowFlight(const std::string& path) const {
    // An id of 0 stands for no effect.
    if (path.empty()) return 0;
    const MultiSegmentFlyNodeTemplate& t = *mTemplateData;
    const BattleMap& map = *m_SkillRuntime->GetOwner()->GetBattle()->GetMapMgr()->GetCurrentMap();
    const auto scaled = [](int value) { return static_cast<float>(value) / 10000; };
    MultiSegmentFlyArgs flight;
    // Sent once, from OnStart. It holds the first leg's end points and the time, length and count
    // for the later legs, because no further command follows when a leg ends.
    flight.effectPath = path;
    flight.startPos = mSegmentStartPos.ToFloat();
    flight.targetPos = mSegmentTargetPos.ToFloat();
    flight.time = static_cast<float>(mSegmentTimeTotal) / 1000;
    flight.secondSementTime = static_cast<float>(mSecondSegmentTimeTotal) / 1000;
    flight.effectPlayLodType = t.mEffectPlayLodType;
    flight.horizontalScale = scaled(t.mHorizontalScale);
    flight.verticalScale = scaled(t.mVerticalScale);
    flight.firstHorizontalScale = scaled(t.mFirstHorizontalScale);
    flight.firstVerticalScale = scaled(t.mFirstVerticalScale);
    flight.screenLeftBoundry = scaled(map.GetScreenBoundary(ScreenBoundaryType::BOUNDARY_LEFT));
    flight.screenRightBoundry = scaled(map.GetScreenBoundary(ScreenBoundaryType::BOUNDARY_RIGHT));
    flight.segmentCnt = m_SegmentCnt;
    flight.segmentSecondDis = scaled(t.mSegmentLength);
    flight.bRot = t.mBRot;
    flight.volumeAdd = m_VolumeAdd;
    return Show(flight);
}

void MultiSegmentFlyNode::OnEnd() {
    StopShowing(m_EffectID);
    StopShowing(m_TrailerEffectID);
    m_TargetList.Clear();
    BaseNode::OnEnd();
}

void MultiSegmentFlyNode::State(StateVisitor& visit) const {
    // The effect ids and m_VolumeAdd are left out: they serve the display and do not influence
    // hits or timing.
    visit("mSegmentTimeCount", mSegmentTimeCount);
    visit("mSegmentTimeTotal", mSegmentTimeTotal);
    visit("mSecondSegmentTimeTotal", mSecondSegmentTimeTotal);
    visit("mSegmentStartPos", mSegmentStartPos);
    visit("mSegmentCenterPos", mSegmentCenterPos);
    visit("mSegmentTargetPos", mSegmentTargetPos);
    visit("m_LogicLastPos", m_LogicLastPos);
    visit("m_VolumeLogicAdd", m_VolumeLogicAdd);
    visit("m_SegmentCnt", m_SegmentCnt);
    visit("m_CurSegment", m_CurSegment);
    visit("m_NodeUniqueTargetList", m_NodeUniqueTargetList);
}

// --- TimedFlightNode ---

template <class NodeTemplate>
void TimedFlightNode<NodeTemplate>::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    mDelayTimeCnt = mTimeCounter = mTimeCount = m_FlyFinishedTime = 0;
    m_bFlyFinished = mEffectLoaded = false;
    m_EffectID = m_TrailerEffectID = 0;
    m_SkillRuntime = this->mRunFlow->GetSkillRuntime();
    if (!m_SkillRuntime)
        LogUtils::LogError("{0}.OnStart skillruntime 不存在!!", this->mTemplateData->mNodeName);
    // Launch() is not called without a skill runtime, so its implementations may use
    // m_SkillRuntime unchecked.
    if (!m_SkillRuntime || !Launch()) this->SetFinished();
}

template <class NodeTemplate>
void TimedFlightNode<NodeTemplate>::OnFrameTick(int tick) {
    const NodeTemplate& t = *this->mTemplateData;
    mDelayTimeCnt += tick;
    // The tick that completes the delay counts fully as flight time: with a delay of 100 and ticks
    // of 66, the second tick reaches 132 and the flight time becomes 66.
    if (mDelayTimeCnt < t.mDelayTime) return;
    mTimeCounter += tick;
    mTimeCount += tick;
    // m_bFlyFinished lets the landing happen only once, whether the time has run out or the flight
    // was cut short.
    if (!m_bFlyFinished && (mTimeCount >= GetFlyTime() || IsCutShort())) {
        m_bFlyFinished = true;
        m_FlyFinishedTime = mTimeCounter;
        if (t.mEndDelayTime < 1) this->SetFinished();
        // Only the main effect stops on landing. The trailer stays until OnEnd, so mEndDelayTime
        // also keeps it visible for longer.
        this->StopShowing(m_EffectID);
        if (t.mOutput.IsLinked()) {
            // OnLanded must run before Fire, as it sets the variables that belong to this output.
            OnLanded();
            this->Fire(t.mOutput);
        }
        // Also keeps a flight that lands and ends on its first active tick from being shown below.
        if (this->IsEnded()) return;
    }
    // After landing at 660 with an end delay of 200 and ticks of 66, the node finishes at 924, the
    // first tick with at least 200 ms elapsed.
    if (m_bFlyFinished && mTimeCounter - m_FlyFinishedTime >= t.mEndDelayTime) this->SetFinished();
    // exchange returns the old flag, so the lines below run once, on the first tick after the
    // delay.
    if (std::exchange(mEffectLoaded, true)) return;
    const AvatarCustomResNodeTemplate& skin =
        this->ResourcesFor(this->mRunFlow->GetCasterModelSkinID());
    m_EffectID = ShowFlight(skin.mEffectPath);
    // This check keeps an empty trailer path from reaching RandomCurveBulletNode::ShowFlight,
    // which would draw another random number. With a trailer there are two draws, so its angle can
    // differ from the main effect's.
    if (!skin.mTrailerEffectPath.empty()) m_TrailerEffectID = ShowFlight(skin.mTrailerEffectPath);
}

template <class NodeTemplate>
void TimedFlightNode<NodeTemplate>::OnEnd() {
    this->StopShowing(m_EffectID);
    this->StopShowing(m_TrailerEffectID);
    BaseNode::OnEnd();
}

template <class NodeTemplate>
void TimedFlightNode<NodeTemplate>::State(StateVisitor& visit) const {
    visit("mDelayTimeCnt", mDelayTimeCnt);
    visit("mTimeCounter", mTimeCounter);
    visit("mTimeCount", mTimeCount);
    visit("m_FlyFinishedTime", m_FlyFinishedTime);
    visit("m_bFlyFinished", m_bFlyFinished);
    // Part of the state because showing the flight can draw a random number, so it matters whether
    // that has happened.
    visit("mEffectLoaded", mEffectLoaded);
}

// The member bodies are in this .cpp, so each template kind needs its instantiation here to link.
template class TimedFlightNode<CurveFlyNodeTemplate>;
template class TimedFlightNode<RandomCurveBulletNodeTemplate>;

// --- CurveFlyNode ---

bool CurveFlyNode::Launch() {
    const CurveFlyNodeTemplate& t = *mTemplateData;
    const VarBase* target = GetNodeVar(t.graphicObjParentTo);
    // A missing variable passes this test; only one that holds neither a position nor a unit stops
    // the launch.
    if (target && target->mVarType != VarDefine::VarVarPosition &&
        target->mVarType != VarDefine::VarBattleActor) {
        LogUtils::LogError("CurveFlyNode.OnStartparamisnull,varName:{0}", t.graphicObjParentTo);
        return false;
    }
    if (t.mStartPointMode == CurveFlyNodePointMode::Pos_StartPoint) {
        mStartPos = t.GetFirstLogicPosition(*this);
        // The integer division drops fractions of a metre: 15000 raises the start by 10000, and
        // 9999 by nothing.
        mStartPos.y += t.mDisplayOffsetY / 10000 * 10000;
    } else if (const LogicTransform* start = t.GetFirstLogicTrans(*this)) {
        mStartPos = start->position;
    } else {
        LogUtils::LogError(
            "CurveFlyNode.OnStart mTemplateData.GetFirstLogicTrans logicTrans is null.");
        return false;
    }
    mTargetPos = t.GetSecondLogicPosition(*this);
    // Based on the OnGround distance at launch; the target position is not read again, so later
    // movement changes neither the time nor the landing point.
    mTimeTotal = FlyTime(OnGround(mTargetPos - mStartPos).magnitudeD4(), t.mSpeed);
    UpdateVisibility(LODEffectType::LODEFFECTTYPE_ATTACKEFFECT_FLY, nullptr);
    return true;
}

void CurveFlyNode::OnLanded() {
    // Lands at the start's height: from {5000, 10000, 0} to {30000, 0, 40000} the landing is
    // {30000, 10000, 40000}.
    const LogicVector3 landing{mTargetPos.x, mStartPos.y, mTargetPos.z};
    const LogicVector3 offset = landing - mStartPos;
    m_VarContainer.SetVar(mTemplateData->mOutOneName, VarPosition::Create(landing));
    // x and z hold the distance flown, not a unit vector, while y holds the start height. The
    // example above gives {25000, 10000, 40000}.
    if (!mTemplateData->mOutDirOneName.empty())
        m_VarContainer.SetVar(mTemplateData->mOutDirOneName,
                              VarPosition::Create({offset.x, mStartPos.y, offset.z}));
}

int CurveFlyNode::ShowFlight(const std::string& path) {
    if (path.empty()) return 0;
    const CurveFlyNodeTemplate& t = *mTemplateData;
    CurveFlyArgs flight;
    flight.m_FlyStartPointMode = t.mStartPointMode;
    flight.effectPath = path;
    // In the other modes the effect leaves from the owner's bind point, read when the flight is
    // shown. The flight time still comes from mStartPos, so the two starts can differ.
    flight.startPos = t.mStartPointMode == CurveFlyNodePointMode::Pos_StartPoint
                          ? mStartPos.ToFloat()
                          : BattleDisplayUtils::GetActorDispayEvent().GetAnchorPos(
                                m_SkillRuntime->GetOwner()->GetBattleActorExport(), t.bindPointName,
                                {t.xPosOffset, 0, t.zPosOffset});
    flight.targetPos = mTargetPos.ToFloat();
    flight.one_nodeInfo = t.GetOnePointNodeInfo(*this);
    flight.tow_nodeInfo = t.GetTwoPointNodeInfo(*this);
    flight.time = static_cast<float>(mTimeTotal) / 1000;
    flight.gAccel = static_cast<float>(t.mGAccel) / 10000;
    flight.effectPlayLodType = t.mEffectPlayLodType;
    return Show(flight);
}

void CurveFlyNode::State(StateVisitor& visit) const {
    TimedFlightNode::State(visit);
    visit("mTimeTotal", mTimeTotal);
    visit("mStartPos", mStartPos);
    visit("mTargetPos", mTargetPos);
}

// --- RandomCurveBulletNode ---

bool RandomCurveBulletNode::Launch() {
    const RandomCurveBulletNodeTemplate& t = *mTemplateData;
    // graphicObjVirtualParentTo is used only if graphicObjParentTo is empty, not if that variable
    // turns out to hold no unit.
    const std::string& name =
        t.graphicObjParentTo.empty() ? t.graphicObjVirtualParentTo : t.graphicObjParentTo;
    BattleActor* target = FindActor(name);
    if (!target) {
        // The first message is for a variable that exists but yields no unit, the second for a
        // missing variable.
        LogUtils::LogError(GetNodeVar(name) ? "RandomCurveBulletNodevarActorisnull,tarName:{0}"
                                            : "RandomCurveBulletNodetargetObjectisnull,tarName:{0}",
                           name);
        return false;
    }
    mTargeter = target;
    m_EffectHideInFog = BattleUtils::IsHideInFog(m_SkillRuntime->GetOwner(), mTargeter.ins);
    // Both positions are fixed here and used only for display; the arrival depends on mTotalTime
    // and on the target being alive.
    mLogicStartPos = t.GetFirstLogicPosition(*this);
    mLogicEndPos = t.GetSecondLogicPosition(*this);
    UpdateVisibility(LODEffectType::LODEFFECTTYPE_ATTACKEFFECT_FLY, mTargeter.ins);
    return true;
}

bool RandomCurveBulletNode::IsCutShort() const {
    // Asked only after the delay. If the target dies during it, the shot lands on the first active
    // tick and still fires its output.
    return !mTargeter.IsALive();
}

int RandomCurveBulletNode::ShowFlight(const std::string& path) {
    const RandomCurveBulletNodeTemplate& t = *mTemplateData;
    // Drawn even when there is nothing to show: every draw changes all later random numbers.
    const int choice = m_SkillRuntime->GetOwner()->GetBattle()->GetRandomMger()->RandomInt(0, 2);
    if (path.empty()) return 0;
    RandomCurveBulletArgs flight;
    flight.effectPath = path;
    flight.startPos = mLogicStartPos;
    flight.targetPos = mLogicEndPos;
    flight.one_nodeInfo = t.GetOnePointNodeInfo(*this);
    flight.tow_nodeInfo = t.GetTwoPointNodeInfo(*this);
    flight.totalTime = t.mTotalTime;
    flight.phase1Time = t.mPhase1Time;
    flight.mRange = t.mRange;
    // choice indexes these three angles, so the range of the draw and the size of the array must
    // change together.
    flight.mAngle = std::array{t.mRandomAngle1, t.mRandomAngle2, t.mRandomAngle3}[choice];
    flight.effectPlayLodType = t.mEffectPlayLodType;
    flight.effectHideInFog = m_EffectHideInFog;
    return Show(flight);
}

void RandomCurveBulletNode::State(StateVisitor& visit) const {
    TimedFlightNode::State(visit);
    // The target is state because its death ends the flight early. The positions and the fog flag
    // only feed the display and are left out.
    visit("mTargeter", mTargeter);
}
