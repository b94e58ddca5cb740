/*
 * Runs the states that a buff puts on a unit, from taunts and nets to stealth. The shared base
 * asks the unit's buff manager in its fixed update whether the effect is still active, so the
 * buffs decide how long a state lasts. Some subclasses change the unit on entry and undo that on
 * exit, through auto flags, the AI system or the position. Values from the skill arrive through
 * separate setters. The net needs its value before entry, because OnEnter already reads
 * m_AttackPos.
 */
#include "battle/actors/states/BuffStatuses.h"

#include "base/StateVisitor.h"
#include "battle/actors/ActorTypes.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorResData.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/ai/ActorAIVision.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/map/BattleMap.h"
#include "battle/map/BattleMapMgr.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/buffs/Buff.h"

using Run = ActorBehaviorRunStatus;
using enum Bev_AIAutoControlType;

void BehaviorStatusPlain::State(StateVisitor& visit) const {
    visit("m_ActorBehaviorRunStatus", m_ActorBehaviorRunStatus);
}

bool BehaviorStatusByBuff::IsEffectActive() const {
    return m_Owner->GetBuffMgr()->GetBuffCtrlEffect(m_Effect);
}

// The result is stored as well as returned, because State reports the stored one.
Run BehaviorStatusByBuff::OnFixedUpdate(int) {
    return m_ActorBehaviorRunStatus = IsEffectActive() ? Run::RUNNING : Run::FINISHED;
}

// Keeps nothing, so State has no cyclone values to report and a later call just sends new ones.
void BehaviorStatusCyclone::SetCycloneParam(Buff* buff, int cycloneHight, int vecY,
                                            int rotateRadius_Out, int rotateSpeed_Self,
                                            int rotateSpeed_Out) {
    BattleDisplayUtils::GetActorDispayEvent().SetBehaviorParam_Cyclone(
        m_Owner->GetBattleActorExport(), buff->GetBuffExport(), cycloneHight, vecY,
        rotateRadius_Out, rotateSpeed_Self, rotateSpeed_Out);
}

// --- changed appearance ---

void BehaviorStatusAvatar::State(StateVisitor& visit) const {
    BehaviorStatusByBuff::State(visit);
    visit("m_AvatarResID", m_AvatarResID);
}

// Goes back to the initial 0, so that the next use of this state does not start with the old ID.
void BehaviorStatusAvatar::OnExit() {
    BehaviorStatusByBuff::OnExit();
    m_AvatarResID = 0;
}

void BehaviorStatusPolyMorph::State(StateVisitor& visit) const {
    BehaviorStatusByBuff::State(visit);
    visit("m_iGroundResID", m_iGroundResID);
    visit("m_iFlyResID", m_iFlyResID);
}

void BehaviorStatusPolyMorph::SetPolyMorphParam(int iGroundResID, int iFlyResID) {
    m_iGroundResID = iGroundResID;
    m_iFlyResID = iFlyResID;
}

void BehaviorStatusPolyMorph::OnExit() {
    BehaviorStatusByBuff::OnExit();
    SetPolyMorphParam(0, 0);
}

// --- nets ---

void BehaviorStatusNetTrap::State(StateVisitor& visit) const {
    BehaviorStatusByBuff::State(visit);
    visit("m_AttackPos", m_AttackPos);
}

void BehaviorStatusNetTrap::OnEnter() {
    BehaviorStatusByBuff::OnEnter();
    OnAirActorDrop();
}

void BehaviorStatusNetTrap::OnExit() {
    BehaviorStatusByBuff::OnExit();
    OnAirActorFly();
}

// A flying unit may hover over a spot that cannot be reached on the ground. Such a position is
// first replaced by one that the map finds from the attacker's position. The height is read last,
// because it depends on the final x and z.
void BehaviorStatusNetTrap::OnAirActorDrop() {
    if (!m_Owner->IsFlying()) return;
    const BattleMap& map = *m_Owner->GetBattle()->GetMapMgr()->GetCurrentMap();
    LogicVector3 pos = m_Owner->GetPosition();
    if (!map.IsPostionCanReach(pos)) pos = map.GetCanReachPosition(m_AttackPos, pos);
    pos.y = map.GetPosY(pos);
    m_Owner->SetPosition(pos, BattleActorPosChangeReason::PASSIVEMOVE);
}

// Puts the unit at its fight height above the ground below it: ground at 200 and a fight height of
// 1500 give y = 1700. Dead units stay down.
void BehaviorStatusNetTrap::OnAirActorFly() {
    if (!m_Owner->IsFlying() || !m_Owner->IsALive()) return;
    LogicVector3 pos = m_Owner->GetPosition();
    pos.y = m_Owner->GetBattle()->GetMapMgr()->GetCurrentMap()->GetPosY(pos) + m_Owner->GetFightY();
    m_Owner->SetPosition(pos, BattleActorPosChangeReason::BLINK);
}

// --- taunts ---

void BehaviorStatusSneer::State(StateVisitor& visit) const {
    BehaviorStatusByBuff::State(visit);
    visit("m_LockTarget", m_LockTarget);
}

// The first lock lasts `dura`. After that OnFixedUpdate renews it with its own duration.
void BehaviorStatusSneer::SetSneerParam(BattleActor* target, int dura) {
    Lock(target, dura);
    m_LockTarget = target;
}

void BehaviorStatusSneer::Lock(BattleActor* target, int dura) {
    if (ActorAISystem* ai = m_Owner->GetAISystem())
        ai->GetActorAIVision()->LockTargetByTime(target, dura, AILockTargetType::LOCK_DURALTIME);
}

// Called with true on entry and with false on exit, so anything forced here must also be released
// here. A unit without an AI system gets only the flags.
void BehaviorStatusSneer::SetForced(bool isForced) {
    BuffAIAutoStatusSet& autoFlags = *m_Owner->GetBuffMgr()->GetBuffAIAutoStatusSet();
    autoFlags.SetAllReverseAutoFlag(isForced);
    autoFlags.SetAutoFlag(BEV_AUTO_SEEKTARGET, isForced);
    autoFlags.SetAutoFlag(BEV_AUTO_NORMALSKILL, isForced);
    if (ActorAISystem* ai = m_Owner->GetAISystem()) ai->EnableCmd(!isForced);
}

void BehaviorStatusSneer::OnEnter() {
    BehaviorStatusByBuff::OnEnter();
    SetForced(true);
    if (ActorAISystem* ai = m_Owner->GetAISystem()) ai->SetBevMoveForwardTrigger(false);
}

// While the target lives, each update renews the lock. Once it is dead the handle is cleared, but
// the state goes on until the buff effect ends.
Run BehaviorStatusSneer::OnFixedUpdate(int) {
    if (!IsEffectActive()) return Run::FINISHED;
    constexpr int kLockDuration = 1000;  // ms
    if (m_LockTarget.IsALive())
        Lock(m_LockTarget.ins, kLockDuration);
    else
        m_LockTarget = {};
    return Run::RUNNING;
}

void BehaviorStatusSneer::OnExit() {
    BehaviorStatusByBuff::OnExit();
    SetForced(false);
    m_LockTarget = {};
}

// --- stealth ---

void BehaviorStatusStealth::OnEnter() {
    BehaviorStatusByBuff::OnEnter();
    ResetAI();
}

// The vision may have filled again since the first entry, so it is cleared once more.
void BehaviorStatusStealth::OnReEnter() {
    BehaviorStatusByBuff::OnReEnter();
    ResetAI();
}

void BehaviorStatusStealth::ResetAI() {
    ActorAISystem* ai = m_Owner->GetAISystem();
    if (!ai || !m_Owner->GetActorResData()->GetCanTeamCtr()) return;
    ai->EnableAutoAI(false);
    ai->SetEnterBattle(false);
    ai->GetActorAIVision()->Clear();
}

void BehaviorStatusStealth::OnExit() {
    BehaviorStatusByBuff::OnExit();
    ActorAISystem* ai = m_Owner->GetAISystem();
    if (!ai) return;
    ai->EnableAutoAI(true);
    ai->SetEnterBattle(true);
}

void BehaviorStatusAntistealth::OnEnter() {
    BehaviorStatusByBuff::OnEnter();
    SetForced(true);
}

void BehaviorStatusAntistealth::OnExit() {
    BehaviorStatusByBuff::OnExit();
    SetForced(false);
}

// Sets all types below BEV_AUTO_MAX, while a taunt sets only target seeking and normal skills.
void BehaviorStatusAntistealth::SetForced(bool isForced) {
    BuffAIAutoStatusSet& autoFlags = *m_Owner->GetBuffMgr()->GetBuffAIAutoStatusSet();
    autoFlags.SetAllReverseAutoFlag(isForced);
    for (int type = 0; type < static_cast<int>(BEV_AUTO_MAX); ++type)
        autoFlags.SetAutoFlag(static_cast<Bev_AIAutoControlType>(type), isForced);
}
