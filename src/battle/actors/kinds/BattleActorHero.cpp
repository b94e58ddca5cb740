/*
 * Runs a hero through battle: entry, level up, death, revival and teleports, along with the pet
 * that accompanies it. Most overrides call BattleActor first and then bring the hero's managers up
 * to date in a fixed order. A final death queues a revival event and kills the pet; OnActorRevival
 * later creates a new pet and puts the hero back at its spawn. A hit by an enemy hero makes nearby
 * towers and bases of the hero's legion turn on the attacker. Display events are passed on to the
 * player's screen.
 */
#include "battle/actors/kinds/BattleActorHero.h"

#include "base/StateVisitor.h"
#include "battle/actors/ActorTypes.h"
#include "battle/actors/BattleActorAuxSystem.h"
#include "battle/actors/BattleActorHiding.h"
#include "battle/actors/BattleActorResData.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/actors/kinds/KindRules.h"
#include "battle/actors/orders/BattleActorEventMgr.h"
#include "battle/actors/states/ActorBehaviorMgr.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/actors/teams/BattleTeamBuffStorage.h"
#include "battle/actors/teams/BattleTeamGroup.h"
#include "battle/actors/teams/TeamTypes.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/ai/ActorAIVision.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/core/BattleSpawnUtils.h"
#include "battle/core/BattleUtils.h"
#include "battle/map/spawn/BattleRevivalMgr.h"
#include "battle/protocol/ServerStates.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/buffs/Buff.h"
#include "battle/skills/casts/BattleActorSkillMgr.h"
#include "battle/skills/casts/MobaSkill.h"
#include "foundation/LogUtils.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Heroes.h"

using enum BattleActorRevivalType;

void BattleActorHero::State(StateVisitor& visit) const {
    BattleActor::State(visit);
    visit("m_ActorPet", m_ActorPet);
    visit("m_IsCalled", m_IsCalled);
}

void BattleActorHero::OnCreate() {
    BattleActor::OnCreate();
    m_ActorGrass = std::make_unique<BattleActorGrass>(this);
}

// Drops the handle without killing the pet; KillActorOpet does that on death.
void BattleActorHero::Clear() {
    BattleActor::Clear();
    m_ActorPet = {};
    m_IsCalled = false;
}

// Without a row the resource data is not initialised here, and the error names the missing ID.
void BattleActorHero::LoadResDB(const ResActorCommonData& commonData) {
    const auto* row = BattleRowOf<ResHeroDescExport>(commonData.iResID);
    if (row)
        m_BattleActorResData.Init(commonData, row, nullptr);
    else
        LogUtils::LogError("LoadResDBerrorresHeroDescisnull!ResID:{0}", commonData.iResID);
}

void BattleActorHero::OnEnterBattle() {
    // The pet is created before the hero itself enters the battle.
    CreateActorOpet();
    BattleActor::OnEnterBattle();
    // A called hero takes up no food, so SetHeroCalled has to be called before this point.
    if (!m_IsCalled) KindRules::AddFood(*this, 1);
}

void BattleActorHero::OnExitBattle() {
    BattleActor::OnExitBattle();
    KindRules::AddFood(*this, -1);
}

void BattleActorHero::OnLevelUp() {
    BattleActor::OnLevelUp();  // skills must still see the old level
    // The level rises before the managers are told, so attributes, auxiliary system and skills
    // work with the new level.
    ++m_Level;
    m_BattleActorAttrMgr->OnLevelUp();
    m_BattleActorAuxSystem->OnBattleActorLevelUp();
    m_BattleActorSkillMgr.OnBattleActorLevelUp();
}

void BattleActorHero::OnTrigerBuffEffect(Buff* buff, bool bFlag) {
    BattleDisplayUtils::GetActorDispayEvent().OnTrigerBuffEffect(GetBattleActorExport(),
                                                                 buff->GetBuffExport(), bFlag);
}

// --- pet ---

BattleActor* BattleActorHero::GetActorPet() {
    // Can return null, for instance for a hero that has no pet, so callers have to check.
    return m_ActorPet.Get();
}

// A pet ID below 1 means that the hero has no pet. Otherwise the pet appears at the hero's
// position, with its facing and in its team.
void BattleActorHero::CreateActorOpet() {
    const int petID = m_BattleActorResData.GetActorPetID();
    if (petID < 1) return;
    m_ActorPet = BattleSpawnUtils::CreateBattleActor(m_Battle, petID, GetPosition(), GetFaceDir(),
                                                     GetTeamType(), this, false, this);
}

// Passes no attacker, so the pet's death is credited to nobody. The check for life keeps a pet
// that fell earlier from dying twice.
void BattleActorHero::KillActorOpet() {
    BattleActor* pet = GetActorPet();
    if (pet && pet->IsALive()) pet->OnDie(nullptr);
}

/// The pet gets the hero's speed bonus.
void BattleActorHero::OnFixedUpdate(int elaspedTime) {
    constexpr ResAttrType kSpeed = ResAttrType::EN_ATTR_MOVE_SPEED;
    BattleActor::OnFixedUpdate(elaspedTime);
    // Sets the pet's bonus instead of adding to it, so running this on every update does not
    // accumulate speed, and a bonus that the hero loses disappears from the pet too.
    if (BattleActor* pet = GetActorPet())
        pet->GetActorAttrMgr()->AttrOpeSet(kSpeed, m_BattleActorAttrMgr->GetUpAttr(kSpeed),
                                           ATTRADDTYPE::ATTRADD_UPADD);
}

// --- death and revival ---

BattleActorRevivalType BattleActorHero::OnDie(BattleActor* pAttacker) {
    const auto revival = BattleActor::OnDie(pAttacker);
    if (revival == EN_ACTORREVIVALTYPE_DEAD) {
        if (auto* revivals = m_Battle->GetMobaRevivalMgr())
            revivals->OnAddRevivalEvent(this, EN_ACTORREVIVALTYPE_DEAD, 0, 10000);
        KillActorOpet();
        KindRules::ShowDeath(*this, pAttacker);
    }
    // Without an attacker no side earns the buff. Otherwise it goes to all teams of the attacker's
    // legion, not just the one that struck, and it does not depend on the revival type.
    if (!pAttacker) return revival;
    if (const auto* teams =
            BattleUtils::GetTeamListByLegionType(m_Battle, pAttacker->GetLegionType()))
        for (BattleTeam* team : *teams)
            team->GetBattleTeamBuffStorage()->AddHeroBuildingDamageBuff(
                BattleTeamBuffTargetType::HER0ANDDOGFACE);
    return revival;
}

// Treats the death as final without looking at a revival type, and gives no team the buff that
// OnDie hands out.
void BattleActorHero::OnSuicide(BattleActor* killer, bool isNeedDieAnimWithAudio) {
    BattleActor::OnSuicide(killer, isNeedDieAnimWithAudio);
    if (auto* revivals = m_Battle->GetMobaRevivalMgr())
        revivals->OnAddRevivalEvent(this, EN_ACTORREVIVALTYPE_DEAD, 0, 10000);
    KillActorOpet();
}

// Steps that depend on the type run only after a full death: a new pet replaces the one killed in
// OnDie, and the hero goes back to its spawn. With another type it revives where it is.
void BattleActorHero::OnActorRevival(BattleActorRevivalType revivalType, int reHmpPrecent) {
    BattleActor::OnActorRevival(revivalType, reHmpPrecent);
    if (revivalType == EN_ACTORREVIVALTYPE_DEAD) CreateActorOpet();
    m_State = BattleActorState::EN_ACTORSTATE_ALIVE;
    m_Team->GetBattleTeamBuffStorage()->OnBattleActorRevival(this);
    m_ActorBuffMgr->OnRevival();
    // Comes after the buffs have handled the revival, so the share is taken from the maximum
    // health as they leave it.
    m_BattleActorAttrMgr->FillHpMpPrecent(reHmpPrecent);
    // Resetting first drops the AI's state from before the death; only then is automatic control
    // switched on again.
    m_AISystem->Reset();
    m_AISystem->EnableAutoAI(true);
    m_BattleActorSkillMgr.OnActorRevival();
    if (revivalType == EN_ACTORREVIVALTYPE_DEAD) ReturnToSpawn();
    // Behaviors are cleared and started afresh once the hero stands in its final place.
    m_ActorBehaviorMgr->Clear();
    m_ActorBehaviorMgr->Init();
    m_BattleActorEventMgr->OnActorRevival();
    m_BattleActorAuxSystem->OnActorRevival();
    // The team, the group and the screen hear of the revival last, when the hero is alive, healed
    // and placed. A hero may have no group.
    m_Team->OnActorRevival(this);
    if (m_TeamGroup) m_TeamGroup->OnHeroRevival(this);
    BattleDisplayUtils::GetActorDispayEvent().OnActorRevival(GetBattleActorExport());
}

void BattleActorHero::ReturnToSpawn() {
    // Keeps the facing horizontal.
    m_SpawnTransform.faceToD4.y = 0;
    // Works on copies, so adjusting the place for this revival does not move the stored spawn
    // position.
    LogicVector3 pos = m_SpawnTransform.position, dir = m_SpawnTransform.faceToD4;
    BattleUtils::GetTeamValidSpawnTransfom(m_Battle, GetTeamType(), pos, dir);
    SetPosition(pos, BattleActorPosChangeReason::SPAWN);
    SetFaceDir(dir, BattleActorFaceChangeReason::SPAWN);
}

void BattleActorHero::OnTransfer(const LogicVector3& /*transferBeforePos*/,
                                 const LogicVector3& transferPos, const LogicVector3& direction,
                                 bool bTp, BattleActor* tpCaster) {
    // Taken before the teleport, which overwrites it; the effect needs the place where the hero
    // left. If the teleport fails, nothing is shown.
    const LogicVector3 oldPos = GetPosition();
    if (KindRules::Teleport(*this, transferPos, direction))
        KindRules::ShowTeleport(*this, oldPos, bTp, tpCaster);
}

void BattleActorHero::OnSpawn(const LogicVector3& transferPos, const LogicVector3& direction) {
    KindRules::MoveNear(*this, transferPos, direction, BattleActorPosChangeReason::SPAWN);
}

// --- events for the player's screen ---

void BattleActorHero::OnChatPickDropItem(int dropItemObjectID, int pickNeedTime, bool bInChat) {
    // Like the three handlers below it, only forwards the event and changes no battle state here.
    BattleDisplayUtils::GetActorDispayEvent().OnChatPickDropItem(
        GetBattleActorExport(), dropItemObjectID, pickNeedTime, bInChat);
}

void BattleActorHero::OnEquipDataChange(EquipBarType barType, EquipOpType opType,
                                        EquipBarType previousBarType) {
    BattleDisplayUtils::GetActorDispayEvent().OnEquipDataChange(GetBattleActorExport(), barType,
                                                                opType, previousBarType);
}

void BattleActorHero::OnEquipCDChange(EquipBarType barType, bool bInCd) {
    BattleDisplayUtils::GetActorDispayEvent().OnEquipCDChange(GetBattleActorExport(), barType,
                                                              bInCd);
}

void BattleActorHero::OnGrassAreaChanged(int curGrassId) {
    BattleDisplayUtils::GetActorDispayEvent().OnGrassAreaChanged(GetBattleActorExport(),
                                                                 curGrassId);
}

// --- help from towers ---

void BattleActorHero::OnBeAttacked(BattleActor* pAttacker, int iDamageValue, int iDamageShieldValue,
                                   bool bCrit, SkillDmgType dmgType, const SkillDataCopy* skillData,
                                   SkillEffectDoDamageType doDmgtype, int skillPhaseID) {
    BattleActor::OnBeAttacked(pAttacker, iDamageValue, iDamageShieldValue, bCrit, dmgType,
                              skillData, doDmgtype, skillPhaseID);
    // Damage is handled by the base class first. Monsters, towers and hits without an attacker do
    // not raise the alarm.
    if (pAttacker && pAttacker->IsHero()) CallForHelp(pAttacker);
}

/// Makes towers and walls in range target the attacker, unless they already target a hero.
void BattleActorHero::CallForHelp(BattleActor* attacker) {
    // The list is a member only to reuse its memory, so leftovers of the previous call have to go
    // first.
    m_AroundActorList.Clear();
    const auto* teams = BattleUtils::GetTeamListByLegionType(m_Battle, GetLegionType());
    if (!teams) return;
    for (BattleTeam* team : *teams)
        for (const auto kind : {BattleActorType::TOWER, BattleActorType::BASE})
            for (BattleActor* helper : team->GetMember(kind))
                if (helper->IsALive()) m_AroundActorList.Add(helper);
    for (BattleActor* helper : m_AroundActorList) {
        // The first normal skill defines how far the helper reaches; one without such a skill
        // cannot attack and is skipped.
        const MobaSkill* normalSkill = helper->GetActorSkillMgr()->GetNormalSkillByIndex(0);
        if (!normalSkill) continue;
        // Squared in 64 bits: a reach of 80000 gives 6400000000, more than an int holds. Comparing
        // squares also saves a square root.
        const int64_t reach = normalSkill->GetAttackDistance(nullptr);
        // Measures from the helper to the hero that was hit, not to the attacker, so the attacker
        // itself may stand outside the reach. A distance equal to the reach still counts as in
        // range.
        if (reach * reach <
            BattleUtils::GetPositionDistanceSq(GetPosition(), helper->GetPosition()))
            continue;
        // A helper with no target, or one aiming at something other than a hero, switches to the
        // attacker. One that already fights a hero keeps its target, so repeated hits do not make
        // it waver.
        ActorAIVision* vision = helper->GetAISystem()->GetActorAIVision();
        if (!vision->GetTarget() || !vision->GetTarget()->IsHero())
            vision->LockTarget(attacker, AILockTargetType::LOCK_NORMAL);
    }
}
