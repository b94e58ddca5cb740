/*
 * Moves units along a path, circles stones around a unit, and flies a boomerang out and back.
 * Units and stones are placed afresh from the time since the start, while the boomerang adds a
 * step per frame, as it has to chase its thrower. MovedUnitNode holds the steps shared by moved
 * units and asks its subclass's PositionAt for the place. The boomerang's phases run in a fixed
 * order: m_bReturns marks the turn, and mbStartAddSpeed tells whether the current speed change
 * already has its start time.
 */
#include "display/flow/MoveNodes.h"

#include <cmath>

#include "battle/actors/ActorTypes.h"
#include "battle/core/BattleUtils.h"
#include "battle/core/export/BattleActorExport.h"
#include "battle/core/export/BattleExport.h"
#include "display/actor/ActorDisplay.h"
#include "display/actor/ActorDisplayMgr.h"
#include "display/effects/EffectPlayer.h"
#include "engine/maths/Maths.h"
#include "engine/objects/Object.h"

using engine::Vec3;

// --- moved units ---

template <class Args>
void MovedUnitNode<Args>::OnStart() {
    // The this-> is required: the base class depends on Args, so its members are not found by
    // their plain names.
    RunTimeFlowDisplayUtils::GetNodeEffectInfo(this->m_Param.one_nodeInfo, m_EffectInfo);
    m_ActorDisplay = ActorDisplayMgr::GetActorDisplay(this->m_Param.actorExport);
}

template <class Args>
void MovedUnitNode<Args>::OnUpdate(float /*elaspedTime*/) {
    // The delay holds back the effect only; the unit moves from the first update.
    if (!this->m_Effect && this->m_TimeCounter >= this->m_Param.effectDelay)
        this->m_Effect = this->PlayOn(m_ActorDisplay, m_EffectInfo, this->m_Param.effectPath,
                                      this->m_Param.effectPlayLodType);
    if (m_ActorDisplay)
        m_ActorDisplay->SetPosition(PositionAt(this->m_TimeCounter),
                                    BattleActorPosChangeReason::AUTOMOVE);
}

// The template's methods are defined in this source file, so each argument type needs its
// instantiation here. A new one without it would fail to link.
template class MovedUnitNode<SpeedMoveDisplayArgs>;
template class MovedUnitNode<BeatBackAutoMoveDisplayArgs>;

Vec3 RTFlowDisplaySpeedMoveNode::PositionAt(float time) const {
    return engine::Lerp(m_Param.startPos, m_Param.endPos, GetProgress(time, m_Param.flyTime));
}

void RTFlowDisplaySpeedMoveNode::SendDisplayFlowParam_SpeedMoveNode(
    const LogicVector3& /*startPos*/, const LogicVector3& targetPos) {
    // PositionAt still interpolates from the old start, so the unit jumps: halfway from 0 to 10 it
    // is at 5, and with a new end of 20 it is at 10.
    m_Param.endPos = targetPos.ToFloat();
}

/// Uses the same integer arithmetic as the battle, to end at the same distance.
Vec3 RTFlowDisplayBeatBackAutoMoveNode::PositionAt(float time) const {
    const auto ms = static_cast<int64_t>(time * 1000);
    // Speed * time + acceleration * time squared / 2, in 1/10000 m. After 500 ms, a speed of
    // 100000 and an acceleration of 20000 give 50000 + 2500 = 52500, or 5.25 m. Each division
    // truncates, so reordering the factors can change the result.
    const int64_t distance =
        m_Param.moveSpeed * ms / 1000 + m_Param.accSpeed * ms / 1000 * ms / 2000;
    // Returns the exact target once the distance reaches it, so the unit neither overshoots nor
    // ends beside it through rounding.
    if (distance >= BattleUtils::GetPositionDistance(m_Param.startPos, m_Param.targetPos, false))
        return m_Param.targetPos.ToFloat();
    LogicVector3 dir = m_Param.faceDir;
    return (m_Param.startPos + dir.ProductD4(static_cast<int>(distance))).ToFloat();
}

// --- stones ---

void RTFlowDisplayRockShieldNode::OnStart() {
    m_Stones.clear();
    for (size_t i = 0; i < m_Param.movPoints.size(); ++i) {
        EffectPlayer* effect = Play(m_Param.pointEffectPath, m_Param.movPoints[i].ToFloat(), {},
                                    m_Param.effectPlayLodType);
        if (!effect) continue;
        effect->bHideInFog = m_Param.effectHideInFog;
        // The index is kept because a failed effect leaves a gap: if stone 1 of four is missing,
        // the others still stand 0, 180 and 270 degrees from the first angle.
        m_Stones.push_back({effect, i});
    }
}

void RTFlowDisplayRockShieldNode::OnUpdate(float /*elaspedTime*/) {
    const ActorDisplay* centre = ActorDisplayMgr::GetActorDisplay(m_Param.actorExport);
    if (!centre) return;
    const float radius = static_cast<float>(m_Param.mRadius) / 10000;
    // Without a radius nothing rotates.
    const float turned = m_Param.mRadius == 0
                             ? 0
                             : static_cast<float>(m_Param.mLinearSpeed) /
                                   static_cast<float>(m_Param.mRadius) * m_TimeCounter;
    // In radians, where 0 points along +z, as x takes the sine below. A linear speed of 20000 on a
    // radius of 40000 turns the ring by 0.5 radians per second.
    const float first =
        static_cast<float>(m_Param.mStartAngle) * engine::kDegreesToRadians + turned;
    const float between = 2 * engine::kPi / static_cast<float>(m_Param.movPoints.size());
    for (const Stone& stone : m_Stones) {
        if (!stone.effect) continue;
        const float angle = first + between * static_cast<float>(stone.point);
        stone.effect->SyncPosition({centre->GetPosition().x + radius * std::sin(angle),
                                    static_cast<float>(m_Param.mYHight) / 10000,
                                    centre->GetPosition().z + radius * std::cos(angle)});
    }
}

void RTFlowDisplayRockShieldNode::OnEnd() {
    for (Stone& stone : m_Stones) Stop(stone.effect);
    m_Stones.clear();
}

// --- the boomerang ---

void RTFlowDisplayCyclotronNode::OnStart() {
    mDir = m_Param.dir.ToFloat();
    mCurPos = m_Param.startActor ? m_Param.startActor->GetPosition().ToFloat()
                                 : m_Param.startPos.ToFloat();
    mInitSpeed = static_cast<float>(m_Param.mInitSpeed / 1000);
    mAddSpeed = static_cast<float>(m_Param.mAddSpeed / 1000);
    m_bReturns = mbStartAddSpeed = false;
    m_Effect = Play(m_Param.effectPath, m_Param.startPos.ToFloat(), {}, m_Param.effectPlayLodType);
}

void RTFlowDisplayCyclotronNode::OnUpdate(float elaspedTime) {
    if (!m_Effect) return;
    // Has to come before the flight steps, which use startActor without checking it.
    if (!m_Param.startActor || !m_Param.startActor->IsALive()) return SetFinished();
    if (!m_bReturns)
        FlyOut(elaspedTime);
    else if (!FlyBack(elaspedTime))
        return SetFinished();
    m_Effect->SyncPosition(mCurPos);
}

// Seconds since the first call of the current speed change, by the battle's clock. That first call
// stores the time and returns 0; clearing mbStartAddSpeed makes the next call start over.
float RTFlowDisplayCyclotronNode::TimeSinceSpeedChange() {
    const BattleExport* battle = m_Param.startActor->GetBattleExport();
    const float now = battle ? static_cast<float>(battle->GetBattleAccuTime()) / 1000 : 0;
    if (!std::exchange(mbStartAddSpeed, true)) mStartAddSpeedTime = now;
    return now - mStartAddSpeedTime;
}

// Flies at constant speed until mTime1, then slows down for mTime2, then turns. With 500 and 300
// ms it slows from 500 to 800 ms; 0.2 s into that, a speed of 12 and a deceleration of 20 leave 12
// - 4 = 8 m/s.
void RTFlowDisplayCyclotronNode::FlyOut(float elaspedTime) {
    const float ms = m_TimeCounter * 1000;
    float speed = mInitSpeed;
    if (ms >= static_cast<float>(m_Param.mTime1)) {
        speed -= TimeSinceSpeedChange() * mAddSpeed;
        if (ms >= static_cast<float>(m_Param.mTime1 + m_Param.mTime2)) {
            m_bReturns = true;
            // Lets FlyBack time its speeding up from zero. Otherwise it would carry on from the
            // start of the slowing down.
            mbStartAddSpeed = false;
            return;
        }
    }
    mCurPos += mDir * speed * elaspedTime;
}

bool RTFlowDisplayCyclotronNode::FlyBack(float elaspedTime) {
    constexpr int kArrivalDistance = 50000;  // 1/10000 m
    const LogicVector3 home = m_Param.startActor->GetPosition();
    // Tested before the step, so arriving means being within 5 m of the thrower's present
    // position. This also keeps the vector normalised below from being zero.
    if (BattleUtils::GetPositionDistance(home, LogicVector3::FromFloat(mCurPos), false) <=
        kArrivalDistance)
        return false;
    // Speeding up ends mTime2 after the planned turn: with 500 and 300 ms, at 1100 ms. From then
    // on the speed is mInitSpeed.
    const bool isSpeedingUp =
        m_TimeCounter * 1000 < static_cast<float>(m_Param.mTime1 + 2 * m_Param.mTime2);
    const float speed = isSpeedingUp ? mAddSpeed * TimeSinceSpeedChange() : mInitSpeed;
    // Aimed anew in each step, so the boomerang follows a thrower who moves.
    mDir = engine::Normalized(home.ToFloat() - mCurPos);
    mCurPos += mDir * speed * elaspedTime;
    return true;
}
