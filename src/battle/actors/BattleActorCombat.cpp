/*
 * Works out what follows a hit, a kill or a death. Damage reaches the victim through OnBeAttacked
 * and the dealer through OnAttack; for direct damage both run buff events first, then trigger
 * skills, then inform the AI and the blackboard. OnDie looks for a self-revival, shuts the unit
 * down and then either books the revival or calls NotifyDeath, while OnSuicide is a separate exit
 * that never revives. The remaining state runs on battle time: the last hit, which lets buildings
 * leave combat, and the execution marks, which expire together.
 */
#include "battle/actors/ActorTypes.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorAuxSystem.h"
#include "battle/actors/BattleActorBlackboard.h"
#include "battle/actors/BattleActorCarrier.h"
#include "battle/actors/BattleActorHiding.h"
#include "battle/actors/BattleActorResData.h"
#include "battle/actors/BattleActorSummonedAttr.h"
#include "battle/actors/Display.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/actors/states/ActorBehaviorMgr.h"
#include "battle/actors/teams/BattleLegion.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/actors/teams/BattleTeamBlackboard.h"
#include "battle/actors/teams/BattleTeamGroup.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleAuxSystem.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/core/BattleStatisticsMgr.h"
#include "battle/core/export/BattleActorExport.h"
#include "battle/map/spawn/BattleDeadBodyMgr.h"
#include "battle/map/spawn/BattleDeadEventMgr.h"
#include "battle/map/spawn/BattleRevivalMgr.h"
#include "battle/map/spawn/BattleSpawnMgr.h"
#include "battle/protocol/ServerStates.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/buffs/BuffParams.h"
#include "battle/skills/casts/BattleActorSkillMgr.h"
#include "battle/skills/casts/MobaSkill.h"
#include "battle/skills/casts/SkillDataCopy.h"
#include "battle/skills/casts/SkillMgr.h"
#include "battle/skills/casts/SkillTriggerParam.h"
#include "battle/skills/perks/BattleEffect.h"
#include "battle/skills/phases/PhaseTypes.h"
#include "battle/skills/phases/SkillUtils.h"
#include "tables/Enumerations.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Buffs.h"
#include "tables/battle/SkillFields.h"
#include "tables/battle/SkillTypes.h"
#include "tables/growth/Gems.h"

using enum BuffEventTrigType;
using enum BuffEffectTrigType;
using enum SkillTrigCastType;

namespace {

bool IsDirect(SkillEffectDoDamageType type) {
    return type == SkillEffectDoDamageType::SKILLEFFECTDODAMAGE_DIRECT;
}

}  // namespace

// A hit triggers a chain of buffs, skills and perks, so the order of the steps decides battles. A
// reflected hit triggers none of them, which prevents endless recursion.

void BattleActor::OnBeAttacked(BattleActor* pAttacker, int iDamageValue, int iDamageShieldValue,
                               bool bCrit, SkillDmgType dmgType, const SkillDataCopy* skillData,
                               SkillEffectDoDamageType doDmgtype, int skillPhaseID) {
    // Damage of other types skips this block but still breaks casts, reaches the display and
    // renews the combat timer below. skillData must not be null for any type, because the display
    // call reads its skill id.
    if (IsDirect(doDmgtype)) {
        ActorBuffMgr& buffs = *m_ActorBuffMgr;
        const bool isNormal = skillData->bNormalSkillType;
        const bool isPhysical = dmgType == SkillDmgType::SKILLDMGTYPE_PHY;
        // The last value stays 0 for the shared event. BUFFEVENTTRIGTYPE_NORMALSKILLREDAMGE builds
        // its own parameter, because it is the one event here that carries the damage.
        const BuffEventInParam hit{pAttacker, skillData, 0};
        buffs.OnBuffEvent(BUFFEVENTTRIGTYPE_BEDAMAGE, hit);
        buffs.OnBuffEvent(BUFFEVENTTRIGTYPE_ELFTALENTBUFFREMOVE, hit);
        if (isNormal) {
            buffs.OnBuffEvent(BUFFEVENTTRIGTYPE_BENORMALSKILLDAMAGE, hit);
            buffs.OnBuffEvent(BUFFEVENTTRIGTYPE_NORMALSKILLREDAMGE,
                              {pAttacker, skillData, iDamageValue});
        }
        if (isPhysical) buffs.OnBuffEvent(BUFFEVENTTRIGTYPE_BENOPHYDAMAGE, {pAttacker});
        buffs.OnBuffEvent(BUFFEVENTTRIGTYPE_STEALUNIONS, {pAttacker});
        buffs.OnTrigBuffEffect(BUFFTRIGTYPE_BEHIT, skillPhaseID);
        if (bCrit) buffs.OnTrigBuffEffect(BUFFTRIGTYPE_BEHITCRI);
        // Without an attacker the effect gets the id 0 instead of a unit's id.
        if (skillData->m_bAutoSkill)
            buffs.OnTrigBuffEffect(BUFFTRIGTYPE_SPECQWERSKILLHIT,
                                   pAttacker ? pAttacker->GetResID() : 0);
        if (isNormal)
            buffs.OnTrigBuffEffect(BUFFTRIGTYPE_SPECACTORNORMALSKILLHIT, skillData->iSkillGroupID);
        m_Battle->GetSkillMgr()->OnSkillFieldBeRemoveEvent(
            this, SkillFieldRemoveEventType::SKILLFIELDREMOVEEVENTTYPE_CASTERBEHIT);

        BattleActorSkillMgr& skills = m_BattleActorSkillMgr;
        const SkillEventTriggerParam event{pAttacker, skillData};
        skills.OnEventTrigCastSkill(SKILLTRIGTYPE_BEHIT, event);
        if (isNormal) skills.OnEventTrigCastSkill(SKILLTRIGTYPE_NORMALSKILLBEHIT, event);
        if (skillData->m_bAutoSkill)
            skills.OnEventTrigCastSkill(SKILLTRIGTYPE_AUTOSKILLBEHIT, event);
        if (isPhysical) skills.OnEventTrigCastSkill(SKILLTRIGTYPE_PHYDMGHIT, event);
        if (skillData->skillAttackType == SkillAttackType::ATTACK_TYPR_INSERT)
            skills.OnEventTrigCastSkill(SKILLTRIGTYPE_INSERTDMGHIT, event);

        m_AISystem->OnBeAttacked(pAttacker, skillData, iDamageValue);
        m_BattleActorBlackboard->OnAddDamgeRecord(pAttacker, iDamageValue);
        m_BattleActorAuxSystem->OnBeAttacked(pAttacker);
        m_Battle->GetBattleAuxSystem()->OnBeAttacked(this);
    }
    // Runs for indirect damage too. Whether a cast really stops depends on the threshold of the
    // skill, which OnBreakCastSkill compares with this type.
    OnBreakCastSkill(SkillPassiveBreakType::SKILLPASSIVEBREAKTYPE_ALL);
    if (m_BattleActorType == BattleActorType::BASE) {
        BattleEffectInput input;
        input.attacker = pAttacker;
        input.hitActor = this;
        BattleEffect::TriggerEffect(BattleEffectTrigger::EFFECT_BASE_BE_DAMAGE, input);
    }
    Display().BeAttacked(GetBattleActorExport(), BattleActorExport::Of(pAttacker), iDamageValue,
                         iDamageShieldValue, bCrit, dmgType, skillData->iSkillID, skillPhaseID);
    // UpdateBuildingInBattle measures from this time, so each hit, direct or not, restarts the
    // wait before a building leaves combat.
    m_beAttackTime = m_Battle->GetBattleAccuTime();
    m_AISystem->SetEnterBattle(true);
}

void BattleActor::OnAttack(BattleActor* pTarget, int iDamageValue, int /*iDamageShieldValue*/,
                           bool bCrit, const SkillDataCopy* skillDataCopy,
                           SkillEffectDoDamageType doDmgtype) {
    // The dealer's side of a hit. As in OnBeAttacked, the triggers and records belong to direct
    // damage alone, while the fog and the display below are updated for every type. skillDataCopy
    // is read on both paths and must not be null.
    if (IsDirect(doDmgtype)) {
        ActorBuffMgr& buffs = *m_ActorBuffMgr;
        const bool isNormal = skillDataCopy->bNormalSkillType;
        const bool isAuto = skillDataCopy->m_bAutoSkill;
        const BuffEventInParam hit{pTarget, skillDataCopy, 0};
        if (isNormal) buffs.OnTrigBuffEffect(BUFFTRIGTYPE_NORMALEACHHIT);
        buffs.OnBuffEvent(BUFFEVENTTRIGTYPE_DMGTARGET, hit);
        buffs.OnBuffEvent(BUFFEVENTTRIGTYPE_ELFTALENTBUFFREMOVE, hit);
        if (bCrit) buffs.OnBuffEvent(BUFFEVENTTRIGTYPE_DAMAGE_CRI, hit);

        BattleActorSkillMgr& skills = m_BattleActorSkillMgr;
        const SkillEventTriggerParam event{pTarget, skillDataCopy};
        if (isNormal) skills.OnEventTrigCastSkill(SKILLTRIGTYPE_NORMALEACHHIT, event);
        // The three triggers overlap. A normal skill fires NORMALEACHHIT and UNPASSIVESKILLDAMAGE,
        // an auto skill fires UNPASSIVESKILLDAMAGE and QWERSKILLDAMAGE, and any other skill fires
        // none of them.
        if (isAuto || isNormal)
            skills.OnEventTrigCastSkill(SKILLTRIGTYPE_UNPASSIVESKILLDAMAGE, event);
        if (isAuto) skills.OnEventTrigCastSkill(SKILLTRIGTYPE_QWERSKILLDAMAGE, event);

        m_AISystem->OnAttack(pTarget);
        m_BattleActorBlackboard->OnAddAttackRecord();
        m_BattleActorBlackboard->AddExorcismDps(iDamageValue, pTarget, skillDataCopy);
        if (m_ActorGrass) m_ActorGrass->OnAttack(pTarget, doDmgtype);
    }
    // The target may be missing, and then no legion can be passed to the fog. A buff with the
    // control effect BUFFEFFECTTYPE_REMOVE_BULLETFLLOW also suppresses this step.
    if (pTarget &&
        !m_ActorBuffMgr->GetBuffCtrlEffect(BuffEffectType::BUFFEFFECTTYPE_REMOVE_BULLETFLLOW))
        m_BattleActorFog->SetAttackVisibleByLegionType(pTarget->GetLegionType());
    Display().OnAttack(GetBattleActorExport(), BattleActorExport::Of(pTarget),
                       skillDataCopy->bNormalSkill);
}

void BattleActor::OnKillTarget(BattleActor* pTarget, int /*iDamageValue*/,
                               const SkillDataCopy* skillData) {
    // A kill may come without a skill. It then triggers no buffs or skills but still enters the
    // records of the unit, the team and the legion. pTarget is needed in either case.
    if (skillData) {
        m_ActorBuffMgr->OnTrigBuffEffect(BUFFTRIGTYPE_KILLACTOR,
                                         static_cast<int>(pTarget->GetActorType()),
                                         skillData->iSkillGroupID);
        m_BattleActorSkillMgr.OnEventTrigCastSkill(SKILLTRIGTYPE_KILLTARGET, {pTarget, skillData});
    }
    m_BattleActorBlackboard->OnAddKillActorRecord(pTarget);
    m_Team->GetTeamBlackboard()->OnAddKillActorRecord(pTarget);
    GetBattleLegion()->OnKillTarget(pTarget);
    m_BattleActorAuxSystem->OnKillTarget(pTarget);
    m_Battle->GetBattleAuxSystem()->OnKillTarget(this, pTarget);
    Display().OnKillTarget(GetBattleActorExport(), BattleActorExport::Of(pTarget));
}

// --- death ---

namespace {

/// The share of health that a revival restores, in 1/10000.
int RevivalRatio(MobaSkill& skill, int maxHealth, int& delay) {
    // Parameter 0 is the delay, 1 selects the mode, 2 is the amount and 3 is the addition per
    // level, which matters in mode 2 only. The delay is handed out in every mode, even an unknown
    // one.
    const MobaSkillData& data = skill.GetSkillData();
    const int amount = data.GetTrigCastCondParams(2);
    const int perLevel = data.GetTrigCastCondParams(3);
    delay = data.GetTrigCastCondParams(0);
    // Turns an amount of health into a share, rounded down: 500 of 2000 gives 500 * 10000 / 2000 =
    // 2500. The product is 64 bits wide because an int would overflow above 214748 health. A
    // maximum of 0 gives 0 instead of a division by zero.
    const auto ratio = [&](int64_t health) {
        return maxHealth ? static_cast<int>(health * 10000 / maxHealth) : 0;
    };
    // Mode 0 takes a fixed amount of health and mode 1 a share that is used as it is. Mode 2 lets
    // the amount grow with the owner's level: 300 plus 50 per level makes 500 at level 4, or 2500
    // for a maximum of 2000. Other modes restore full health.
    switch (data.GetTrigCastCondParams(1)) {
        case 0:
            return ratio(amount);
        case 1:
            return amount;
        case 2:
            return ratio(amount + int64_t{perLevel} * skill.GetOwner()->GetLevel());
        default:
            return 10000;
    }
}

}  // namespace

BattleActorRevivalType BattleActor::OnDie(BattleActor* pAttacker) {
    m_DeadTime = m_Battle->GetBattleAccuTime();
    int revivalTime = 0, revivalRatio = 10000;
    // The revival is looked up before the death skills are triggered and before m_State becomes
    // DEATH, so the cast check sees the unit as it was until then. If no skill qualifies, both
    // defaults stay as set above.
    const bool isRevived = FindSelfRevival(pAttacker, revivalTime, revivalRatio);
    m_BattleActorSkillMgr.OnEventTrigCastSkill(SKILLTRIGTYPE_DEAD, {pAttacker});

    m_State = BattleActorState::EN_ACTORSTATE_DEATH;
    m_ActorBuffMgr->OnTrigBuffEffect(BUFFTRIGTYPE_DEAD);
    m_ActorBuffMgr->OnDie();
    m_BattleActorSummonedAttr->OnDie();
    m_AISystem->EnableAI(false);
    m_BattleActorBlackboard->OnBattleActorDead();
    m_BattleActorBlackboard->AddInDeadBattleTime();
    m_Team->GetTeamBlackboard()->OnAddBeKillActorRecord(this);
    // Riders are unloaded at the position of the dying unit, with its attacker passed on to them.
    m_ActorCarrier->OnDie(pAttacker);
    OnBreakCastSkill(SkillPassiveBreakType::SKILLPASSIVEBREAKTYPE_DEAD);
    SetExeCmdID(-1);
    m_ActorBehaviorMgr->OnEndAllRunStatus();
    m_ActorBehaviorMgr->OnEnterStatus(ActorBehaviorType::Dead);
    m_Battle->GetBattleStatisticsMgr()->OnBattleActorDead(this, pAttacker);

    // Only heroes revive themselves. All other units count as dead, even with a revival skill.
    if (isRevived && IsHero()) {
        // Booking the revival replaces NotifyDeath, so the spawner, the dead bodies, the death
        // events and the team don't hear of this death.
        if (BattleRevivalMgr* revival = m_Battle->GetMobaRevivalMgr())
            revival->OnAddRevivalEvent(this, BattleActorRevivalType::EN_ACTORREVIVALTYPE_SKILL,
                                       revivalTime, revivalRatio);
    } else {
        NotifyDeath(pAttacker);
    }
    // From here on a hero that will revive is treated like any other dead unit: the kill effect,
    // the team group, the export and the dropped gold don't depend on the revival.
    BattleEffectInput input;
    input.attacker = pAttacker;
    input.hitActor = this;
    BattleEffect::TriggerEffect(BattleEffectTrigger::EFFECT_TRIGGER_KILL, input);
    if (m_TeamGroup) m_TeamGroup->OnBattleActorDie(this);
    m_BattleActorExport->OnActorDie();
    BattleDisplayUtils::GetBattleDispayEvent().DropGold(m_BattleActorResData.GetDropGold(),
                                                        GetPosition());
    // Tests the same condition as the branch above. The two must stay in step, or the caller would
    // be told of another outcome than the one that was carried out.
    return isRevived && IsHero() ? BattleActorRevivalType::EN_ACTORREVIVALTYPE_SKILL
                                 : BattleActorRevivalType::EN_ACTORREVIVALTYPE_DEAD;
}

bool BattleActor::FindSelfRevival(BattleActor* attacker, int& time, int& ratio) {
    TList<MobaSkill*> skills;  // copied, because the next query refills the original list
    for (MobaSkill* skill : m_BattleActorSkillMgr.GetSelfRevivalSkillsList()) skills.Add(skill);
    // The first skill that passes the cast check wins, so the order of the list decides between
    // several. A skill that fails is passed over and leaves time and ratio untouched.
    for (MobaSkill* skill : skills) {
        SkillTriggerParam param = skill->GetSkillTriggerParam();
        if (SkillUtils::CheckSkillCastStatus(skill, param, SKILLTRIGTYPE_DEAD, {attacker}) !=
            SkillCastStatus::OK)
            continue;
        ratio = RevivalRatio(*skill, m_BattleActorAttrMgr->GetHPMax(), time);
        return true;
    }
    return false;
}

// Tells the rest of the battle about a final death. The spawner, the body manager and the event
// manager are optional and are skipped when the battle has none. The battle's aux system takes the
// attacker first and the dead unit second, the reverse of the calls around it.
void BattleActor::NotifyDeath(BattleActor* attacker) {
    if (auto* spawner = m_Battle->GetBattleSpawnMgr()) spawner->OnBattleActorDead(this, attacker);
    if (auto* bodies = m_Battle->GetBattleDeadBodyMgr()) bodies->OnBattleActorDead(this);
    if (auto* events = m_Battle->GetBattleDeadEventMgr()) events->OnBattleActorDead(this, attacker);
    m_Battle->GetBattleAuxSystem()->OnBattleActorDead(attacker, this);
    m_BattleActorAuxSystem->OnBattleActorDead(attacker);
    m_Team->OnBattleActorDead(this, attacker);
}

// Ends a unit without the steps of OnDie that belong to a kill: it looks for no revival, fires no
// death triggers of skills or buffs, runs no kill effect and drops no gold. The killer may be
// null.
void BattleActor::OnSuicide(BattleActor* killer, bool isNeedDieAnimWithAudio) {
    m_DeadTime = m_Battle->GetBattleAccuTime();
    m_State = BattleActorState::EN_ACTORSTATE_DEATH;
    m_ActorBuffMgr->OnDie();
    m_AISystem->EnableAI(false);
    if (m_ActorGrass) m_ActorGrass->OnDie();
    m_BattleActorFog->OnDie();
    OnBreakCastSkill(SkillPassiveBreakType::SKILLPASSIVEBREAKTYPE_DEAD);
    m_ActorBehaviorMgr->OnEndAllRunStatus();
    if (isNeedDieAnimWithAudio) m_ActorBehaviorMgr->OnEnterStatus(ActorBehaviorType::Dead);
    if (auto* spawner = m_Battle->GetBattleSpawnMgr()) spawner->OnBattleActorDead(this, killer);
    // The team and the statistics get no killer, even if there is one. Only the spawner and, when
    // it isn't null, the two aux systems learn who it was.
    m_Team->OnBattleActorDead(this, nullptr);
    if (killer) {
        m_Battle->GetBattleAuxSystem()->OnBattleActorDead(killer, this);
        m_BattleActorAuxSystem->OnBattleActorDead(killer);
    }
    if (m_TeamGroup) m_TeamGroup->OnBattleActorDie(this);
    m_BattleActorExport->OnActorDie();
    m_Battle->GetBattleStatisticsMgr()->OnBattleActorDead(this, nullptr);
    // Without the animation the unit never entered the Dead status above, so it is hidden at once.
    if (!isNeedDieAnimWithAudio) ShowActorDisplay(false);
    Display().OnSuicide(GetBattleActorExport(), isNeedDieAnimWithAudio);
}

// Only ends the Dead status that OnDie entered. The kind of revival and the share of health have
// no effect here.
void BattleActor::OnActorRevival(BattleActorRevivalType /*revivalType*/, int /*reHmpPrecent*/) {
    m_ActorBehaviorMgr->OnLeaveStatus(ActorBehaviorType::Dead);
}

void BattleActor::OnActorBeRevival(const LogicVector3& /*pos*/, const LogicVector3& /*dir*/,
                                   int /*reHmpPrecent*/) {
    m_ActorBehaviorMgr->OnLeaveStatus(ActorBehaviorType::Dead);
}

// --- combat status ---

void BattleActor::OnBattleStatusChange(bool bInBattle) {
    // OnDie and OnSuicide switch the AI off, so a dead unit doesn't pass the change on.
    if (IsALive()) m_AISystem->OnBattleStatusChange(bInBattle);
}

void BattleActor::UpdateBuildingInBattle() {
    constexpr int kOutOfCombatDelay = 5000;  // ms without a hit
    if (!IsBuilding() || !m_AISystem->IsInBattle()) return;
    // A tower in the middle of a skill stays in combat, however long ago the last hit was.
    if (m_BattleActorType == BattleActorType::TOWER && IsInSkill()) return;
    // The limit itself counts: a building last hit at 12000 leaves combat at 17000, not a moment
    // later. A new hit moves m_beAttackTime and starts the wait again.
    if (m_Battle->GetBattleAccuTime() - m_beAttackTime >= kOutOfCombatDelay)
        m_AISystem->SetEnterBattle(false);
}

// --- other hit events ---

void BattleActor::OnBeCritHit(BattleActor* attacker) {
    m_ActorBuffMgr->OnTrigBuffEffect(BUFFTRIGTYPE_BECRITHIT);
    m_BattleActorSkillMgr.OnEventTrigCastSkill(SKILLTRIGTYPE_BECRITHIT, {attacker});
}
void BattleActor::OnBeAttackedMiss(BattleActor* pAttacker) {
    Display().OnBeAttackedMiss(GetBattleActorExport(), BattleActorExport::Of(pAttacker));
}
void BattleActor::OnAttackedMiss(BattleActor* targeter) {
    Display().OnAttackedMiss(GetBattleActorExport(), BattleActorExport::Of(targeter));
}
// Drops the amount, so both overloads show the same thing.
void BattleActor::OnDamageAbsorb(BattleActor* pAttacker, SkillDmgType dmgType, int /*iValue*/) {
    OnDamageAbsorb(pAttacker, dmgType);
}
void BattleActor::OnDamageAbsorb(BattleActor* pAttacker, SkillDmgType /*dmgType*/) {
    Display().OnDamageAbsorb(GetBattleActorExport(), BattleActorExport::Of(pAttacker));
}
void BattleActor::OnImmBuff(BattleActor* pAttacker, const ResBuffDescExport* resBuffDesc,
                            BuffEffectType buffEffectType) {
    Display().OnImmBuff(GetBattleActorExport(), BattleActorExport::Of(pAttacker), buffEffectType,
                        resBuffDesc);
}
void BattleActor::OnSkillSpellShield(BattleActor* /*attacker*/, bool bStartImm) {
    // Only the start of the immunity is an event for buffs; the call with false does nothing.
    if (bStartImm) m_ActorBuffMgr->OnBuffEvent(BUFFEVENTTRIGTYPE_SPELLFIELDDO);
}
void BattleActor::OnBeSkilIHit(const SkillDataCopy* skillData, BattleActor* attacker) {
    if (skillData->bNormalSkillType)
        m_BattleActorSkillMgr.OnEventTrigCastSkill(SKILLTRIGTYPE_BENORMALHIT,
                                                   {attacker, skillData});
}
void BattleActor::OnSkilIHitInputTarget(const SkillDataCopy* skillData, BattleActor* pTarget) {
    // Other skills cause nothing here. For normal ones the buffs are served before the skills, as
    // in OnAttack.
    if (!skillData->bNormalSkillType) return;
    m_ActorBuffMgr->OnBuffEvent(BUFFEVENTTRIGTYPE_NORMALSKILLHIT, {pTarget, skillData, 0});
    m_ActorBuffMgr->OnTrigBuffEffect(BUFFTRIGTYPE_NORMALHIT);
    m_BattleActorSkillMgr.OnEventTrigCastSkill(SKILLTRIGTYPE_NORMALHIT, {pTarget, skillData});
}
void BattleActor::OnHPMPAffect(BattleActor* giver, ResAttrType type, int iValue) {
    Display().OnHPMPAffect(GetBattleActorExport(), BattleActorExport::Of(giver), type, iValue);
}

// --- protection from damage ---

bool BattleActor::IsCanBCalcuteDamage() {
    // All four must hold. The switches behind IsGmGod are not part of this test.
    return IsALive() && CanBeSelect() && !IsGod() && !IsDivineShield();
}

bool BattleActor::IsGmGod() const {
    // Either switch is enough: the one for the whole team or the one for this unit.
    return m_Team->IsEnableGMGod() || m_IsGMGodMode;
}

// Sets the mark for one team, but the time is shared, so a call for any team extends the marks of
// all. Clearing a mark with false renews the time as well. An index outside the array makes at()
// throw.
void BattleActor::SetIsCanBeHeadKill(BattleTeamType teamType, bool bCan) {
    m_BeHeadKillInfos.at(static_cast<size_t>(teamType)) = bCan;
    m_LastUpdateBeHeadKillTime = m_Battle->GetBattleAccuTime();
    // Requests the EXECUTION update, which UpdateIsCanBeHeadKill cancels once the marks have run
    // out.
    SetNeedsUpdate(ActorUpdate::EXECUTION, true);
}

bool BattleActor::GetIsCanBeHeadKill(BattleTeamType teamType) const {
    return m_BeHeadKillInfos.at(static_cast<size_t>(teamType));
}

void BattleActor::UpdateIsCanBeHeadKill() {
    constexpr int kMarkDuration = 1000;  // ms
    // A mark still holds after exactly 1000 ms and goes at the first update after that. All teams
    // lose theirs together, because there is only one time.
    if (m_Battle->GetBattleAccuTime() - m_LastUpdateBeHeadKillTime <= kMarkDuration) return;
    m_BeHeadKillInfos.fill(false);
    SetNeedsUpdate(ActorUpdate::EXECUTION, false);
}

/// Units of AI teams spare a player's hero that is nearly dead.
bool BattleActor::TargetIsHeroIsAtk(BattleActor* target) {
    constexpr int kNearlyDead = 2000;  // 1/10000
    // The restraint needs all three: an AI team attacking, a player's team as the target's, and a
    // hero as the target. In all other cases the health isn't looked at.
    if (m_Team->IsPlayer() || !target->GetBattleTeam()->IsPlayer() || !target->IsHero())
        return true;
    BattleActorAttrMgr& attrs = *target->GetActorAttrMgr();
    const int maxHealth = attrs.GetHPMax();
    // The limit itself is spared: with a maximum of 3000, a hero at 600 health has exactly 2000
    // and isn't attacked, while one at 601 has 2003 and is. A maximum of 0 also gives false.
    return maxHealth && int64_t{attrs.GetHP()} * 10000 / maxHealth > kNearlyDead;
}
