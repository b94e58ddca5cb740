/*
 * Sends seekers out from the caster one after another, each flying to a target and back, again and
 * again, until they are called home. UpdateData() plans an outward and a return leg, Advance()
 * moves a seeker along them and fires the attack on arrival, and Flyback() takes over after
 * mOneDura. The battle moves seekers in straight lines, while the display gets the bends and times
 * to draw its own flight. Outputs fired on the way may end the node, so the code checks IsEnded()
 * or touches no seeker afterwards.
 */
#include "battle/skills/nodes/ExorcismNode.h"

#include <algorithm>

#include "base/QuaternionD4.h"
#include "base/RandomMgr.h"
#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorBlackboard.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/ai/ActorAIVision.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/core/BattleUtils.h"
#include "battle/skills/casts/SkillRuntime.h"
#include "battle/skills/display/DisplayCommands.h"
#include "battle/skills/flow/RuntimeFlow.h"
#include "foundation/LogUtils.h"
#include "tables/lobby/LevelOfDetail.h"

using MOBA::QuaternionD4;

namespace {

LogicVector3 Scale(const LogicVector3& v, int64_t factor, int64_t divisor) {
    // The product is built in 64 bits and divided last, so large coordinates neither overflow nor
    // lose precision early.
    const auto scaled = [=](int k) { return static_cast<int>(Div(k * factor, divisor)); };
    return {scaled(v.x), scaled(v.y), scaled(v.z)};
}

/// Returns the bend point of a leg: its middle, shifted by `inc`.
LogicVector3 BendPoint(const LogicVector3& start, const LogicVector3& end, int inc) {
    const LogicVector3 middle = (start + end) / 2, offset = start - end;
    // The middle is projected onto a line through the world's origin, parallel to the leg. The way
    // from the middle to that foot is therefore at right angles to the leg. For a leg from (4,0,6)
    // to (0,0,6), the middle is (2,0,6) and the foot (2,0,0); an inc of 3 gives (2,0,3), and -3
    // gives (2,0,9).
    const int along = LogicVector3::DotD4(offset, offset);
    const LogicVector3 foot =
        Scale(offset, LogicVector3::DotD4(middle, offset), along == 0 ? 10 : along);
    const LogicVector3 toFoot = foot - middle;
    // A shift at least as long as the way to the foot ends at the foot, whatever the sign of inc.
    if (int64_t{inc} * inc >= toFoot.magnitudeSq()) return foot;
    const int distance = toFoot.magnitudeD4();
    return distance < 1 ? middle : middle + Scale(toFoot, inc, distance);
}

/// Returns the flight time in ms of a leg, measured along an arc around its bend point.
int GetTrackFlyTime(const LogicVector3& start, const LogicVector3& end, int inc, int speed) {
    const int64_t straight = BattleUtils::GetPositionDistance(start, end);
    const int64_t radius = BattleUtils::GetPositionDistance(start, BendPoint(start, end, inc));
    if (radius == 0 || speed < 1) return 0;
    // The leg is a chord of a circle around the bend point, so half its angle has the sine
    // straight / (2 * radius). A chord of 60000 with radius 50000 gives 6000, which is 0.6. The
    // clamp is needed because rounded distances can push the value above 1.
    const auto sine =
        static_cast<int>(std::clamp<int64_t>(straight * 10000 / (2 * radius), 0, 10000));
    const int64_t angle = 2 * MathUtils::AsinD4(sine);
    return static_cast<int>(radius * angle * 10000 / speed / 100000);
}

}  // namespace

void ExorcismNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    // With the last spawn at 0, the first seeker appears after one full interval and not at once.
    m_TimeCounter = m_LastSpawnTime = m_ExorcismNum = 0;
    m_LODVisiable = true;
    m_SkillRuntime = mRunFlow->GetSkillRuntime();
    if (!m_SkillRuntime) {
        SetFinished();
        return LogUtils::LogError("ExorcismNode skillruntime 不存在!!");
    }
    m_CasterActor = m_SkillRuntime->GetOwner();
    m_CasterActor.ins->GetActorBlackboard()->ResetExorcismRecord();
}

void ExorcismNode::OnFrameTick(int tick) {
    const ExorcismNodeTemplate& t = *mTemplateData;
    m_TimeCounter += tick;
    if (m_CasterActor.IsVaild()) {
        // At most one seeker appears per tick, up to mMaxCnt in total.
        if (m_TimeCounter <= t.mTimeout && m_ExorcismNum < t.mMaxCnt &&
            m_TimeCounter - m_LastSpawnTime >= t.mSpawnInterVal)
            SpawnExorcism();
        if (m_TimeCounter < t.mOneDura)
            UpdateTrack();
        else
            Flyback(tick);
    }
    // After the timeout the node waits until the last seeker is home, but the caster's death ends
    // it at once. In both cases mOutputFinish fires, unless an output fired above has already
    // ended the node.
    const bool isOver = m_TimeCounter >= t.mTimeout && m_ExorcismInfoList.Count() == 0;
    const bool isCasterAlive = m_CasterActor.IsALive();
    if (IsEnded() || (!isOver && isCasterAlive)) return;
    SetFinished();
    Fire(t.mOutputFinish);
}

void ExorcismNode::SpawnExorcism() {
    ExorcismInfo seeker;
    // The order matters: the effect needs the planned legs, and the list must receive the seeker
    // with its effect id already set.
    UpdateData(seeker);
    PlayEffect(seeker);
    m_ExorcismInfoList.Add(seeker);
    ++m_ExorcismNum;
    // Moves on by the interval and not to the current time, so late ticks don't add up. With an
    // interval of 500 and ticks of 66 ms, a spawn at 528 leaves the next one due at 1000.
    m_LastSpawnTime += mTemplateData->mSpawnInterVal;
    m_CasterActor.ins->GetActorBlackboard()->AddExorcismNum();
}

// --- planning ---

/// Sends a seeker out, from the caster at first and later from its current position.
void ExorcismNode::UpdateData(ExorcismInfo& seeker) {
    constexpr int kBend = 150000;
    SearchTarget(seeker);
    RandomMgr& random = *m_CasterActor.ins->GetBattle()->GetRandomMger();
    // Draws come from the battle's own generator, so adding, dropping or reordering one changes
    // the results of later draws.
    const int inc = random.RandomInt(-kBend, kBend);
    const LogicVector3 center = m_CasterActor.ins->GetPosition();
    if (seeker.flyCnt < 1) seeker.curPos = center;
    seeker.startPos = seeker.curPos;
    const bool hasTarget = seeker.targetActor.IsVaild();
    // The goal is fixed when the leg is planned; a target that moves on isn't followed. Without a
    // target, the seeker roams to a point in the outer range.
    const LogicVector3 goal =
        hasTarget ? seeker.targetActor.ins->GetPosition() : RandomPos(center, false);
    seeker.go = PlanLeg(seeker.startPos, goal, inc);
    // The opposite bend takes the return along the other side. After a target it ends in the inner
    // range, otherwise in the outer one. The start time set here is replaced when the seeker
    // turns.
    seeker.back = PlanLeg(goal, RandomPos(center, hasTarget), -inc);
    seeker.mode = RunMode::GO;
    // The first plan reaches the display through PlayEffect(), so only later ones are sent as
    // updates.
    if (++seeker.flyCnt >= 2) RefreshEffect(seeker, false);
}

void ExorcismNode::SearchTarget(ExorcismInfo& seeker) {
    const BattleActor& caster = *m_CasterActor.ins;
    const auto isInReach = [this](const BattleActor* actor) {
        return IsWithin(actor->GetPosition(), mTemplateData->mRange);
    };
    const BattleActor* last = seeker.targetActor.ins;
    // A target is kept from flight to flight as long as it exists, lives and is in range of the
    // caster.
    if (!seeker.targetActor.IsVaild() || !last->IsALive() || !isInReach(last))
        seeker.targetActor = {};
    const ActorAIVision& vision = *caster.GetAISystem()->GetActorAIVision();
    // A locked target in reach replaces the old one. If it is out of reach, the seeker keeps what
    // it has, possibly nothing, and no search is made.
    if (vision.IsLockTarget()) {
        BattleActor* locked = vision.GetTarget();
        if (locked && isInReach(locked)) seeker.targetActor = locked;
        return;
    }
    if (seeker.targetActor.ins) return;
    m_SkillRuntime->DoSearchTarget(m_TargetList, {.phaseIndex = mTemplateData->mPhase,
                                                  .center = caster.GetPosition(),
                                                  .dir = caster.GetFaceDir()});
    // An empty result must leave here, as the draw below would otherwise run up to -1.
    if (m_TargetList.Count() == 0) return;
    RandomMgr& random = *caster.GetBattle()->GetRandomMger();
    seeker.targetActor = m_TargetList[random.RandomInt(0, m_TargetList.Count() - 1)];
}

/// Returns a position in one of 12 random directions from the centre, in the inner or outer range.
LogicVector3 ExorcismNode::RandomPos(const LogicVector3& center, bool inner) const {
    RandomMgr& random = *m_CasterActor.ins->GetBattle()->GetRandomMger();
    QuaternionD4 turn, turnBack;
    // Angles are in 1/10000 degree, in steps of 30 degrees: a draw of 4 gives 1200000, or 120
    // degrees.
    turn.FromAngleAxis(random.RandomInt(0, 11) * 300000, LogicVector3::up);
    turnBack.FromAngleAxis(-1800000, LogicVector3::up);
    const QuaternionD4 ahead = QuaternionD4::DefaultDir.getRotationTo(LogicVector3::forward);
    LogicVector3 offset = Direction({}, turn * (ahead * turnBack) * QuaternionD4::DefaultDir);
    const int near = mTemplateData->mMinRange;
    offset.ProductD4(inner ? random.RandomInt(0, near)
                           : random.RandomInt(near, mTemplateData->mRange));
    return center + offset;
}

ExorcismNode::Leg ExorcismNode::PlanLeg(const LogicVector3& from, const LogicVector3& to,
                                        int inc) const {
    const int time = GetTrackFlyTime(from, to, inc, mTemplateData->mSpeed);
    // A leg always lasts at least 1 ms, as Advance() divides by flyTime; a time of 0 becomes 100.
    return {m_TimeCounter, to, inc, time < 1 ? 100 : time};
}

bool ExorcismNode::IsWithin(const LogicVector3& position, int range) const {
    return BattleUtils::GetPositionDistance(m_CasterActor.ins->GetPosition(), position) <= range;
}

// --- flight ---

void ExorcismNode::UpdateTrack() {
    for (int i = 0; i < m_ExorcismInfoList.Count(); ++i) {
        // Works on a copy, because an attack output may end the node and OnEnd() then clears the
        // list. A reference would be left dangling.
        ExorcismInfo seeker = m_ExorcismInfoList[i];
        Advance(seeker);
        if (!IsEnded()) m_ExorcismInfoList[i] = seeker;
    }
}

void ExorcismNode::Advance(ExorcismInfo& seeker) {
    const bool isGoing = seeker.mode == RunMode::GO;
    // Copied because UpdateData() overwrites the seeker's legs, while the range check below still
    // needs this one.
    const Leg leg = isGoing ? seeker.go : seeker.back;
    // Progress from 0 to 10000: 200 ms into a leg of 800 ms gives 2500. The clamp stops a late
    // tick at the leg's end.
    const int64_t blend = std::clamp<int64_t>(
        int64_t{m_TimeCounter - leg.iStartTime} * 10000 / leg.flyTime, 0, 10000);
    seeker.curPos = LogicVector3::LerpD4(isGoing ? seeker.startPos : seeker.go.targetPos,
                                         leg.targetPos, static_cast<int>(blend));
    if (blend >= 10000 && isGoing) {
        seeker.mode = RunMode::RETURN;
        seeker.back.iStartTime = m_TimeCounter;
        // The attack fires if the target still exists, without testing how far it has moved from
        // the leg's end.
        if (seeker.targetActor.IsVaild())
            FireNamed(seeker.targetActor.ins, mTemplateData->mOutOneName,
                      mTemplateData->mOutputOneAttack);
    } else if (blend >= 10000) {
        UpdateData(seeker);
    }
    // When the caster has moved too far from the outward goal, the seeker drops it and plans anew
    // from where it is.
    if (!IsEnded() && seeker.mode == RunMode::GO &&
        !IsWithin(leg.targetPos, mTemplateData->mChaseRange))
        UpdateData(seeker);
}

void ExorcismNode::Flyback(int tick) {
    constexpr int kReturnDistance = 20000;                             // counts as returned
    // At speed 100000 and a tick of 66 ms this is 6600000 thousandths, a distance of 6600. Scale()
    // below divides by 10000000 to remove both the thousandths and the unit length of 10000.
    const int64_t step = int64_t{mTemplateData->mSpeedReturn} * tick;  // thousandths
    for (int i = 0; i < m_ExorcismInfoList.Count();) {
        ExorcismInfo& seeker = m_ExorcismInfoList[i];
        const LogicVector3 home = m_CasterActor.ins->GetPosition();
        // A return speed of 0 would never bring a seeker home, so it then counts as returned at
        // once.
        if (step > 0 && !IsWithin(seeker.curPos, kReturnDistance)) {
            LogicVector3 offset = home - seeker.curPos;
            const int64_t distance = offset.magnitudeD4();
            offset.NormalizeD4();
            // The step is limited to the remaining distance, so a seeker doesn't shoot past the
            // caster.
            seeker.curPos += Scale(offset, std::min(step, distance * 1000), 10'000'000);
            seeker.back.targetPos = home;
            RefreshEffect(seeker, true);
            ++i;
            continue;
        }
        StopShowing(seeker.iEffectID);
        // The next seeker moves into this index, so i isn't raised. The output fires last, since
        // it may end the node and empty the list.
        m_ExorcismInfoList.RemoveAt(i);
        FireNamed(m_CasterActor.ins, mTemplateData->mOutOneName, mTemplateData->mOutputOneReturn);
    }
}

// --- effects ---

void ExorcismNode::PlayEffect(ExorcismInfo& seeker) const {
    // The display takes floats in whole units and seconds: 15000 becomes 1.5, and 800 ms becomes
    // 0.8.
    const auto scaled = [](int value) { return static_cast<float>(value) / 10000; };
    const auto seconds = [](int ms) { return static_cast<float>(ms) / 1000; };
    ExorcismEffectArgs effect;
    effect.effectPath = ResourcesFor(mRunFlow->GetCasterModelSkinID()).mEffectPath;
    if (effect.effectPath.empty()) return;
    effect.startPos = seeker.startPos.ToFloat();
    effect.targetPos1 = seeker.go.targetPos.ToFloat();
    effect.targetPos2 = seeker.back.targetPos.ToFloat();
    effect.speed = scaled(mTemplateData->mSpeed);
    effect.speedReturn = scaled(mTemplateData->mSpeedReturn);
    effect.inc1 = scaled(seeker.go.inc);
    effect.inc2 = scaled(seeker.back.inc);
    effect.flyTime1 = seconds(seeker.go.flyTime);
    effect.flyTime2 = seconds(seeker.back.flyTime);
    effect.effectPlayLodType = mTemplateData->mEffectPlayLodType;
    effect.lodEffectType = LODEffectType::LODEFFECTTYPE_ATTACKEFFECT_FLY;
    seeker.iEffectID = Show(effect);
}

void ExorcismNode::RefreshEffect(const ExorcismInfo& seeker, bool isFlyingBack) {
    // An id below 1 means that no effect is shown, so there is nothing to update.
    if (seeker.iEffectID < 1) return;
    BattleDisplayUtils::GetBattleDispayEvent().SendDisplayFlowParam_ExorcismNode(
        seeker.iEffectID, seeker.startPos, seeker.go.targetPos, seeker.go.inc, seeker.go.flyTime,
        seeker.back.targetPos, seeker.back.inc, seeker.back.flyTime, isFlyingBack);
}

void ExorcismNode::OnEnd() {
    // Must run before the list is cleared, as the effect ids are kept in its entries.
    for (ExorcismInfo& seeker : m_ExorcismInfoList) StopShowing(seeker.iEffectID);
    m_ExorcismInfoList.Clear();
    m_TargetList.Clear();
    BaseNode::OnEnd();
}

void ExorcismNode::State(StateVisitor& visit) const {
    visit("m_TimeCounter", m_TimeCounter);
    visit("m_LastSpawnTime", m_LastSpawnTime);
    visit("m_ExorcismNum", m_ExorcismNum);
    visit("m_CasterActor", m_CasterActor);
    visit("m_ExorcismInfoList", m_ExorcismInfoList);
}

void ExorcismNode::Leg::State(StateVisitor& visit) const {
    visit("iStartTime", iStartTime);
    visit("targetPos", targetPos);
    visit("inc", inc);
    visit("flyTime", flyTime);
}

// The effect id is left out, as it concerns only the display.
void ExorcismNode::ExorcismInfo::State(StateVisitor& visit) const {
    visit("targetActor", targetActor);
    visit("flyCnt", flyCnt);
    visit("startPos", startPos);
    visit("go", go);
    visit("back", back);
    visit("mode", mode);
    visit("curPos", curPos);
}
