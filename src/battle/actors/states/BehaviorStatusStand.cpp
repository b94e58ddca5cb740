/*
 * Pushes a flying unit that holds its position away from flying teammates that come too close.
 * UpdateMoveAndCollideState() first collects the overlapping units and derives a direction and a
 * push from them, then turns the push into speeds along and across that direction and sets the new
 * position. bInterSect links the two steps: without an overlap the second one does nothing. The
 * direction is also kept on the owner, from where the next call picks it up.
 */
#include "battle/actors/states/BehaviorStatusStand.h"

#include "base/RandomMgr.h"
#include "base/SafeMath.h"
#include "base/StateVisitor.h"
#include "battle/actors/ActorTypes.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorResData.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "tables/battle/Buffs.h"

namespace {

constexpr int kMaxPush = 100000;

LogicVector3 OffsetTo(const BattleActor& from, const BattleActor& to) {
    LogicVector3 offset = to.GetPosition() - from.GetPosition();
    offset.y = 0;
    return offset;
}

int64_t Sqrt(int64_t d4) {
    return MathUtils::SqrtD4(d4);
}

}  // namespace

BehaviorStatusStand::BehaviorStatusStand(BattleActor* owner)
    : BehaviorStatusPlain(owner, ActorBehaviorType::Stand) {}

void BehaviorStatusStand::State(StateVisitor& visit) const {
    BehaviorStatusPlain::State(visit);
    visit("m_MoveState", m_MoveState);
    visit("m_Dir", m_Dir);
    visit("m_AcceSpeedDir", m_AcceSpeedDir);
    visit("m_InitSpeedH", m_InitSpeedH);
    visit("m_InitSpeedV", m_InitSpeedV);
    visit("m_ElapseTime", m_ElapseTime);
    visit("bInterSect", bInterSect);
}

void BehaviorStatusStand::OnEnter() {
    BehaviorStatusPlain::OnEnter();
    m_MoveState = MoveState::STOP;
    // Teammates read this type in FindOverlapping(): a unit on INSTRUCT_MOVE that is not attacking
    // is passed over, while one that holds its position counts as an obstacle.
    m_Owner->SetMoveType(MoveType::HOLDPOS_MOVE);
}

void BehaviorStatusStand::OnExit() {
    BehaviorStatusPlain::OnExit();
    m_MoveState = MoveState::STOP;
    m_Owner->SetMoveType(MoveType::INSTRUCT_MOVE);
}

void BehaviorStatusStand::UpdateMoveAndCollideState(int elapsedTime) {
    if (!m_Owner->IsFlying()) return;
    // A unit caught in a net is neither pushed nor moved.
    if (m_Owner->GetBuffMgr()->GetBuffCtrlEffect(BuffEffectType::BUFFEFFECTTYPE_NETTRAP)) return;
    UpdateCollideState();
    UpdateMoveState(elapsedTime);
}

void BehaviorStatusStand::FindOverlapping() {
    m_AirActorList.Clear();
    for (BattleActor* actor : m_Owner->GetBattleTeam()->GetActorList()) {
        if (!actor->IsALive() || actor == m_Owner || !actor->IsFlying()) continue;
        const ActorAISystem* ai = actor->GetAISystem();
        const bool isTravelling =
            !(ai && ai->IsBevAttackTrigger()) && actor->GetMoveType() == MoveType::INSTRUCT_MOVE;
        const int reach =
            m_Scatter.warnRadius + actor->GetActorResData()->GetAirUnitsScatterOuterRadio();
        // Radii that just touch do not overlap. With 3000 and 2000 the reach is 5000, so a
        // distance of 4999 counts and 5000 does not.
        if (!isTravelling && OffsetTo(*m_Owner, *actor).magnitudeD4() < reach)
            m_AirActorList.Add(actor);
    }
}

void BehaviorStatusStand::NotifyDisplay(bool isMoving) const {
    BattleDisplayUtils::GetActorDispayEvent().SetBehaviorParam_HoldPosMoving(
        m_Owner->GetBattleActorExport(), m_Owner->GetPosition(), m_Dir, isMoving, isMoving,
        m_AcceSpeedDir, m_Scatter.fixedMoveTime);
}

void BehaviorStatusStand::UpdateCollideState() {
    const ActorAISystem* ai = m_Owner->GetAISystem();
    // Keeps the push and bInterSect of an earlier call, so UpdateMoveState() can continue a
    // movement that is under way.
    if (ai && ai->IsSkillChatting()) return;
    FindOverlapping();
    bInterSect = m_AirActorList.Count() > 0;
    if (!bInterSect) {
        // A unit that was not being pushed has nothing to report to the display.
        if (m_MoveState != MoveState::MOVING) return;
        m_AcceSpeedDir = {};
        return NotifyDisplay(false);
    }
    m_MoveState = MoveState::MOVING;
    m_Owner->SetMoveType(MoveType::HOLDPOS_MOVE);

    const int warnRadius = m_Scatter.warnRadius;
    // The push grows with the square root of the depth, so close neighbours push harder than those
    // at the edge. The depth must already be divided by 10000.
    const auto strength = [&](int64_t depth) {
        return static_cast<int>(
            Div(m_Scatter.fixedSpeed * Sqrt(depth) / 10000, int64_t{2} * warnRadius));
    };
    // The direction starts from the current movement and is turned away from each neighbour, while
    // the push is summed up separately.
    LogicVector3 push, direction = m_Owner->GetMoveSpeedDir();
    int64_t deepest = INT64_MIN;
    for (const BattleActor* actor : m_AirActorList) {
        LogicVector3 offset = OffsetTo(*m_Owner, *actor);
        const int64_t reach = warnRadius + actor->GetActorResData()->GetAirUnitsScatterOuterRadio();
        // With a reach of 5000 and a neighbour 3000 away, the depth is 25,000,000 - 9,000,000 =
        // 16,000,000, and strength() below gets 2500 - 900 = 1600.
        const int64_t distance = offset.magnitudeSq(), depth = reach * reach - distance;
        // A neighbour on the very same spot has no direction to turn away from.
        if (distance >= 1 && depth > 0) direction -= offset;
        deepest = std::max(deepest, depth);
        if (depth < 0) continue;
        offset.NormalizeD4();
        push -= offset * strength(reach * reach / 10000 - distance / 10000);
    }
    // When the parts cancel out, the former direction stays in use.
    if (direction != LogicVector3::zero) m_Dir = direction;
    // Reached when there is no direction at all, for example with two resting units on one spot.
    // The count is checked first, as the index range would otherwise end at -1. The deepest
    // overlap then sets the strength.
    if (m_Dir == LogicVector3::zero && m_Scatter.randomDir.Count() > 0) {
        const int index =
            m_Owner->GetBattle()->GetRandomMger()->RandomInt(0, m_Scatter.randomDir.Count() - 1);
        m_Dir = m_Scatter.randomDir[index];
        m_Dir.NormalizeD4();
        push = m_Dir * strength(deepest / 10000);
    }
    // Limits the length of the push but keeps its direction.
    if (push.magnitudeD4() >= kMaxPush) {
        push.NormalizeD4();
        push.ProductD4(kMaxPush);
    }
    m_Owner->SetMoveSpeedDir(m_Dir);
    // The time restarts with each new push. Within UpdateMoveAndCollideState() it only adds up
    // over calls in which UpdateCollideState() returns early because of a skill.
    m_ElapseTime = 0;
    m_AcceSpeedDir = push;
    NotifyDisplay(true);
}

LogicVector3 BehaviorStatusStand::Advance(LogicVector3 direction, int64_t acceleration,
                                          int64_t& speed, int delayTime) const {
    // Avoids the division by zero below. The speed keeps its value, but it moves the unit no
    // further in this call.
    if (acceleration == 0) return {};
    const int64_t before = speed + acceleration * (m_ElapseTime - delayTime) / 1000;
    const int64_t after = speed + acceleration * m_ElapseTime / 1000;
    speed = after;
    // The distance is the difference of the squared speeds divided by twice the acceleration. From
    // rest, with an acceleration of 2000 and 100 ms, the speed becomes 200, the difference 40000
    // and the distance 40000 / 4000 = 10.
    const int64_t difference = (after * after / 10000 - before * before / 10000) * 10000;
    return direction.ProductD4(static_cast<int>(difference / (2 * acceleration)));
}

void BehaviorStatusStand::UpdateMoveState(int delayTime) {
    if (m_MoveState == MoveState::STOP || !bInterSect) return;
    m_Dir = m_Owner->GetMoveSpeedDir();
    m_Dir.NormalizeD4();
    const int64_t strength = m_AcceSpeedDir.magnitudeD4(), length = m_Dir.magnitudeD4();
    // Both lengths are divisors in the cosine below.
    if (strength == 0 || length == 0) return;

    // Split the push into parts along and across the movement.
    const int64_t dot = LogicVector3::DotD4(m_AcceSpeedDir, m_Dir);
    const int64_t cosine = Div(dot * 100000000, length * strength);
    const auto along = static_cast<int>(strength * cosine * 10000 / 100000000);
    LogicVector3 ahead = m_Dir;
    ahead.ProductD4(dot < 0 ? -along : along);
    LogicVector3 across = m_AcceSpeedDir - ahead;
    // Negative when the push points against the movement, so that Advance() lowers the speed.
    const int64_t accelerationH = dot < 0   ? -ahead.magnitudeD4()
                                  : dot > 0 ? ahead.magnitudeD4()
                                            : 0;
    const int64_t accelerationV = across.magnitudeD4();

    // Must come before Advance(), which subtracts delayTime again to get the speed at the start of
    // the frame.
    m_ElapseTime += delayTime;
    LogicVector3 position = m_Owner->GetPosition();
    position += Advance(m_Dir, accelerationH, m_InitSpeedH, delayTime);
    across.NormalizeD4();
    position += Advance(across, accelerationV, m_InitSpeedV, delayTime);
    // Ends the push once both speeds are used up or its time is over. The position worked out for
    // this frame is still applied below.
    if ((m_InitSpeedV < 1 && m_InitSpeedH < 1) || m_ElapseTime >= m_Scatter.fixedMoveTime) {
        m_ElapseTime = 0;
        m_MoveState = MoveState::STOP;
        m_InitSpeedH = m_InitSpeedV = 0;
        m_Owner->SetMoveSpeedDir({});
    }
    m_Owner->SetPosition(position, BattleActorPosChangeReason::HOLDPOSMOVE);
}
