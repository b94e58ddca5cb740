/*
 * Gives each kind of unit its own reaction to death, teleport and revival, and soldiers their
 * retreat to the spring. Handlers run the base class version first where they need it, then add
 * steps of their own, often from KindRules. Retreat hangs on a flag in the AI's input, which
 * SetRefugeToSpringState() changes along with buffs and display; a second flag, in the soldier,
 * holds off the automatic retreat after a call back. Monsters remember the time of their last hit,
 * and patrol dragons an index into their path, for use in later calls.
 */
#include "battle/actors/kinds/Soldiers.h"

#include "base/StateVisitor.h"
#include "battle/actors/BattleActorCarrier.h"
#include "battle/actors/BattleActorHiding.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/actors/kinds/KindRules.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/actors/teams/BattleTeamBlackboard.h"
#include "battle/actors/teams/BattleTeamBuffStorage.h"
#include "battle/ai/ActorAIConfig.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/map/CurveMgr.h"
#include "battle/protocol/ServerStates.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/buffs/Buff.h"
#include "battle/skills/buffs/BuffEffect.h"
#include "battle/skills/buffs/BuffParams.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Buffs.h"
#include "tables/battle/CombatConstants.h"
#include "tables/battle/Monsters.h"

// --- common units ---

BattleActorRevivalType BattleActorCommon::OnDie(BattleActor* pAttacker) {
    const auto revival = BattleActor::OnDie(pAttacker);
    KindRules::ShowDeath(*this, pAttacker);
    return revival;
}

void BattleActorCommon::OnTransfer(const LogicVector3& /*transferBeforePos*/,
                                   const LogicVector3& transferPos, const LogicVector3& direction,
                                   bool /*bTp*/, BattleActor* /*tpCaster*/) {
    // The result is dropped: if no free position exists, the unit stays where it is, and no
    // teleport effect is shown in either case.
    KindRules::Teleport(*this, transferPos, direction);
}

// --- soldiers ---

void BattleActorDogface::State(StateVisitor& visit) const {
    // The flag that says whether the soldier is retreating is kept in the AI's input, so it is not
    // among the fields added here.
    BattleActor::State(visit);
    visit("m_ForceEnterWaitRefugeListState", m_ForceEnterWaitRefugeListState);
}

void BattleActorDogface::OnCreate() {
    BattleActor::OnCreate();
    m_ActorGrass = std::make_unique<BattleActorGrass>(this);
}

void BattleActorDogface::Clear() {
    BattleActor::Clear();
    m_ForceEnterWaitRefugeListState = false;
}

void BattleActorDogface::OnEnterBattle() {
    BattleActor::OnEnterBattle();
    // Reset here as well as in Clear(), so that a call back given earlier cannot block the
    // automatic retreat in this battle.
    m_ForceEnterWaitRefugeListState = false;
}

void BattleActorDogface::OnActorBeRevival(const LogicVector3& pos, const LogicVector3& dir,
                                          int reHmpPrecent) {
    BattleActor::OnActorBeRevival(pos, dir, reHmpPrecent);
    // Set before the steps below, so that the buff storage and the managers in ReviveAt() already
    // deal with a living unit.
    m_State = BattleActorState::EN_ACTORSTATE_ALIVE;
    m_Team->GetBattleTeamBuffStorage()->OnBattleActorBeRevival(this);
    KindRules::ReviveAt(*this, pos, dir, reHmpPrecent);
    const bool isPassive = m_AIAttackType == AIAttackType::AIATKTYPE_PASSIVE ||
                           m_AIAttackType == AIAttackType::AIATKTYPE_STATICAUTO ||
                           m_AIAttackType == AIAttackType::AIATKTYPE_GUARD_MINE_AUTO;
    // These switches follow ReviveAt(), which resets the AI system. The three passive attack types
    // keep the AI itself but get neither auto AI nor the behaviour tree; other types get all of
    // them.
    m_AISystem->EnableAI(true);
    m_AISystem->EnableAutoAI(!isPassive);
    m_AISystem->EnableBevTree(!isPassive);
}

BattleActorRevivalType BattleActorDogface::OnDie(BattleActor* pAttacker) {
    const auto revival = BattleActor::OnDie(pAttacker);
    // Taken off whatever kind of revival is returned, because ReviveAt() adds the food again when
    // the soldier comes back.
    KindRules::AddFood(*this, -1);
    KindRules::ShowDeath(*this, pAttacker);
    return revival;
}

void BattleActorDogface::OnSuicide(BattleActor* killer, bool isNeedDieAnimWithAudio) {
    BattleActor::OnSuicide(killer, isNeedDieAnimWithAudio);
    // A suicide does not pass through this class's OnDie(), so the food has to be taken off here
    // too.
    KindRules::AddFood(*this, -1);
}

void BattleActorDogface::OnTransfer(const LogicVector3& /*transferBeforePos*/,
                                    const LogicVector3& transferPos, const LogicVector3& direction,
                                    bool bTp, BattleActor* tpCaster) {
    // A copy made before the move, as Teleport() overwrites the position and ShowTeleport() needs
    // both ends.
    const LogicVector3 oldPos = GetPosition();
    if (KindRules::Teleport(*this, transferPos, direction))
        KindRules::ShowTeleport(*this, oldPos, bTp, tpCaster);
}

bool BattleActorDogface::IsCarrier() const {
    return m_ActorCarrier->IsCarrierType();
}

void BattleActorDogface::CmdRefugeToSpring(bool bTrigger) {
    // Sending the soldier off lifts the block on automatic retreat. Calling it back in automatic
    // mode sets the block, or OnUpdateRefugeToSpring() could send the still wounded soldier off
    // again. In other modes that function does nothing, so the flag stays as it is.
    if (bTrigger)
        m_ForceEnterWaitRefugeListState = false;
    else if (IsRefugeAuto())
        m_ForceEnterWaitRefugeListState = true;
    SetRefugeToSpringState(bTrigger);
}

void BattleActorDogface::SetRefugeToSpringState(bool bTrigger) {
    // A reference into the AI's input, so the assignment below is what the AI sees. A repeated
    // command returns early and neither attaches buffs nor notifies the display twice.
    bool& isRetreating = m_AISystem->GetAINodeInputParam()->refugeToSpring.bTrigger;
    if (isRetreating == bTrigger) return;
    isRetreating = bTrigger;
    // Without this settings row the retreat still starts or ends and is displayed, just without
    // buffs.
    if (const auto* row = BattleRowOf<ResBattleSettingDescExport>(
            static_cast<int>(BattleCongfigType::BATTLECONFIGTYPE_REFUGE_BUFF))) {
        const int retreatBuff = row->GetParam(0), markerBuff = row->GetParam(1);
        if (!bTrigger) {
            // Only the retreat buff goes; the marker stays. A soldier that is called back and sent
            // off again while it still has the marker gets neither buff the second time.
            m_ActorBuffMgr->RemoveBuffByBuffID(retreatBuff);
        } else if (!m_ActorBuffMgr->IsHaveBuffId(markerBuff)) {
            m_ActorBuffMgr->AttachBuff(
                {.normalBuffId = retreatBuff, .heroBuffId = retreatBuff, .giver = this});
            m_ActorBuffMgr->AttachBuff(
                {.normalBuffId = markerBuff, .heroBuffId = markerBuff, .giver = this});
        }
    }
    BattleDisplayUtils::GetBattleDispayEvent().SetRefugeTrigger(GetBattleActorExport(), bTrigger);
}

bool BattleActorDogface::GetRefugeToSpringState() const {
    return m_AISystem->GetAINodeInputParam()->refugeToSpring.bTrigger;
}

bool BattleActorDogface::IsRefugeAuto() const {
    return m_Team->GetActorAIConfig()->GetRefudeMode() == RefugeMode::AUTO;
}

bool BattleActorDogface::IsRefugeToSpringCondition() const {
    return !IsSummoned() && IsConditionRefugeConfig() && !IsEstimateFullBlood() &&
           !IsHaveIgnoreRefugeBuff();
}

bool BattleActorDogface::IsConditionRefugeConfig() const {
    // Health in 1/10000, compared with a limit in percent: 300 of 1000 HP gives 3000, and a limit
    // of 30 gives 30 * 100 = 3000, which still counts as low. The product is 64-bit because HP
    // above 214748 times 10000 would overflow an int.
    const int64_t ratio =
        Div(int64_t{m_BattleActorAttrMgr->GetHP()} * 10000, m_BattleActorAttrMgr->GetHPMax());
    return m_Team->GetActorAIConfig()->GetRefudeMinHpValue(GetResID()) * 100 >= ratio;
}

/// Includes health that the spring's healing buff will still restore.
bool BattleActorDogface::IsEstimateFullBlood() const {
    constexpr int kSpringAddBloodBuff = 913010201;
    const int lost = m_BattleActorAttrMgr->GetHPMax() - m_BattleActorAttrMgr->GetHP();
    if (lost <= 0) return true;
    Buff* buff = m_ActorBuffMgr->GetBuffByBuffID(kSpringAddBloodBuff);
    // Healing per tick times the ticks left: with 500 HP lost, 100 per tick and 5 ticks left count
    // as full health, 4 ticks do not. Without the buff, only a soldier that has lost nothing is
    // full.
    return buff && int64_t{BuffEffect::GetHealing(*buff)} * buff->GetRemainDoAmount() >= lost;
}

bool BattleActorDogface::IsHaveIgnoreRefugeBuff() const {
    return m_ActorBuffMgr->GetBuffByBuffEffect(BuffEffectType::BUFFEFFECTTYPE_NOTRETREAT);
}

void BattleActorDogface::OnUpdateForceEnterWaitRefugeListState() {
    // Lifts the block once health is above the limit or the mode is no longer automatic, so that a
    // later drop in health can start a retreat again.
    if (!IsRefugeAuto() || !IsConditionRefugeConfig()) m_ForceEnterWaitRefugeListState = false;
}

void BattleActorDogface::OnUpdateRefugeToSpring() {
    // The condition excludes soldiers that will heal fully or ignore retreat, the two cases in
    // which OnUpdateExitRefugeState() ends one. In the same situation the two functions therefore
    // cannot undo each other.
    if (IsRefugeAuto() && !m_ForceEnterWaitRefugeListState && !GetRefugeToSpringState() &&
        IsRefugeToSpringCondition())
        SetRefugeToSpringState(true);
}

void BattleActorDogface::OnUpdateExitRefugeState() {
    // Does not look at the mode, so it ends a commanded retreat as well as an automatic one.
    if (GetRefugeToSpringState() && (IsEstimateFullBlood() || IsHaveIgnoreRefugeBuff()))
        SetRefugeToSpringState(false);
}

// --- scouts ---

void BattleActorScout::State(StateVisitor& visit) const {
    BattleActorDogface::State(visit);
    visit("m_MovEndPoint", m_MovEndPoint);
}

void BattleActorScout::Init(BattleTeam* team, const ResActorCommonData& commonData, int iObjectID,
                            int level, const LogicVector3& pos, const LogicVector3& dir,
                            BattleActor* callerActor) {
    BattleActorDogface::Init(team, commonData, iObjectID, level, pos, dir, callerActor);
    // Copied once at creation, so a later change to the blackboard does not redirect this scout.
    // The position must be on the blackboard before the scout is created.
    m_MovEndPoint = team->GetTeamBlackboard()->GetCastSkillExtraPos();
}

// --- monsters ---

void BattleActorMonster::State(StateVisitor& visit) const {
    BattleActor::State(visit);
    visit("m_LastBeHitTime", m_LastBeHitTime);
}

void BattleActorMonster::OnFixedUpdate(int elaspedTime) {
    constexpr int kAggroDuration = 1000;  // ms
    BattleActor::OnFixedUpdate(elaspedTime);
    // Runs after the base update, so it overrides a decision made there to leave combat. For a hit
    // at 5000, it still applies at 5999 but not at 6000. It only switches combat on; ending it is
    // left to others.
    if (m_LastBeHitTime != 0 && m_Battle->GetBattleAccuTime() - m_LastBeHitTime < kAggroDuration &&
        !m_AISystem->IsInBattle())
        m_AISystem->SetEnterBattle(true);
}

void BattleActorMonster::OnBeAttacked(BattleActor* pAttacker, int iDamageValue,
                                      int iDamageShieldValue, bool bCrit, SkillDmgType dmgType,
                                      const SkillDataCopy* skillData,
                                      SkillEffectDoDamageType doDmgtype, int skillPhaseID) {
    BattleActor::OnBeAttacked(pAttacker, iDamageValue, iDamageShieldValue, bCrit, dmgType,
                              skillData, doDmgtype, skillPhaseID);
    // Stamped on each call, even if the damage is 0, so every further hit restarts the second.
    m_LastBeHitTime = m_Battle->GetBattleAccuTime();
}

BattleActorRevivalType BattleActorMonster::OnDie(BattleActor* pAttacker) {
    const auto revival = BattleActor::OnDie(pAttacker);
    KindRules::ShowDeath(*this, pAttacker);
    NotifyDragonDeath();
    return revival;
}

void BattleActorMonster::OnSuicide(BattleActor* killer, bool isNeedDieAnimWithAudio) {
    BattleActor::OnSuicide(killer, isNeedDieAnimWithAudio);
    // Death and suicide arrive by separate handlers, so both have to report a dragon.
    NotifyDragonDeath();
}

void BattleActorMonster::NotifyDragonDeath() {
    const auto type = static_cast<BattleActorSubType>(GetActorSubType());
    if (type == BattleActorSubType::SUBTYPE_BIGDRAGON ||
        type == BattleActorSubType::SUBTYPE_SMALLDRAGON)
        BattleDisplayUtils::GetBattleDispayEvent().OnFreshDragonDead(GetObjectID());
}

void BattleActorMonster::OnTransfer(const LogicVector3& /*transferBeforePos*/,
                                    const LogicVector3& transferPos, const LogicVector3& direction,
                                    bool /*bTp*/, BattleActor* /*tpCaster*/) {
    // Follows the fog update inside Teleport(), and is skipped if the monster could not be moved.
    if (KindRules::Teleport(*this, transferPos, direction))
        m_BattleActorFog->SetAttackVisibleByLegionType(GetLegionType());
}

// --- patrols ---

void BattleActorPatrolDragon::State(StateVisitor& visit) const {
    BattleActor::State(visit);
    // The points themselves are not reported; the path's id and the index tell where the dragon
    // is.
    visit("m_PatrolPathID", m_PatrolPathID);
    visit("m_CurPatrolIndex", m_CurPatrolIndex);
}

void BattleActorPatrolDragon::Clear() {
    BattleActor::Clear();
    m_PatrolPathID = m_CurPatrolIndex = -1;
    m_PatrolPath.Clear();
}

void BattleActorPatrolDragon::SetPatrolPathID(int pathID) {
    m_PatrolPathID = pathID;
    // Back to -1, so that the next point handed out is element 0 of the new path. If the lookup
    // adds no points, the path counts as finished at once, as 0 == -1 + 1.
    m_CurPatrolIndex = -1;
    m_PatrolPath.Clear();
    CurveMgr::GetCurvePathByKey(pathID, m_PatrolPath);
}

bool BattleActorPatrolDragon::GetNextPatrolPoint(LogicVector3& point) {
    if (IsFinishedPatrolPath()) return false;
    // The index moves first and then names the point returned. With 3 points, calls return
    // elements 0, 1 and 2, then false with `point` untouched. After RepeatPatrolPoint() the same
    // element is returned once more.
    point = m_PatrolPath[++m_CurPatrolIndex];
    return true;
}

bool BattleActorPatrolDragon::IsFinishedPatrolPath() const {
    return m_PatrolPath.Count() == m_CurPatrolIndex + 1;
}
