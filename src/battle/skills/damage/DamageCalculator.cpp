/*
 * Applies the damage and healing of skill effects to units. The current effect is read from
 * m_InputParam, which must be filled first, and the state of one hit travels in a Hit. DoDamage
 * checks immunity, evasion, misses and criticals, computes the damage and passes it through
 * shields, soul fetter and perks. It and several simpler entry points end in ApplyHit, which takes
 * the health, tells both units and runs the death. ApplyHit relies on the damage and the victim's
 * earlier health already being in the Hit.
 */
#include "battle/skills/damage/DamageCalculator.h"

#include <algorithm>

#include "base/MathUtils.h"
#include "base/PooledList.h"
#include "base/RandomMgr.h"
#include "base/SafeMath.h"
#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorBlackboard.h"
#include "battle/actors/teams/BattleLegion.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/core/BattleUtils.h"
#include "battle/core/export/BattleActorExport.h"
#include "battle/protocol/ServerStates.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/buffs/Buff.h"
#include "battle/skills/casts/SkillDataCopy.h"
#include "battle/skills/damage/ActorHealth.h"
#include "battle/skills/damage/DamageCoef.h"
#include "battle/skills/damage/DamageFormula.h"
#include "battle/skills/damage/DamageTypes.h"
#include "battle/skills/damage/Hit.h"
#include "battle/skills/damage/SkillEffect.h"
#include "battle/skills/perks/BattleEffect.h"
#include "foundation/LogUtils.h"
#include "tables/Enumerations.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/Buffs.h"
#include "tables/battle/CombatConstants.h"
#include "tables/battle/SkillPhases.h"
#include "tables/battle/SkillTypes.h"
#include "tables/battle/Skills.h"
#include "tables/growth/Gems.h"

namespace {

using enum ResAttrType;
using enum BuffEffectType;
using enum BattleEffectType;
using enum SkillEffectDoDamageType;

// The phase row is left unset; DoDamage adds it after its first checks. ApplyDamage and Kill test
// for it, so hits from the other paths skip the revive buff and leave the blackboard's phase
// alone.
Hit StartHit(const DamageCalcInputParam& input, const ResSkillEffectExport& effect) {
    return {.attacker = input.attacker,
            .behiter = input.behiter,
            .skill = input.skillDataCopy,
            .phaseID = input.phaseID,
            .dmgType = static_cast<SkillDmgType>(effect.chDamageType())};
}

/// Draws a random number; true with a chance of `rate` in 1/10000.
bool RollChance(const Hit& hit, int rate) {
    // A draw of 0 passes even at rate 0, so callers for whom 0 must mean "never" have to test the
    // rate first.
    return hit.attacker->GetBattle()->GetRandomMger()->RandomInt(0, 10000) <= rate;
}

// PRDFlag also has NONE, for a roll that was not made. This gives only the two outcomes of a
// finished check.
PRDFlag Flag(bool flag) {
    return flag ? PRDFlag::TRUE : PRDFlag::FALSE;
}

// The kill of a summoned unit goes to the unit that called it. If there is no caller, the summoned
// unit keeps the kill.
BattleActor* GetKiller(BattleActor* attacker) {
    BattleActor* caller = attacker->IsSummoned() ? attacker->GetCallerActor() : nullptr;
    return caller ? caller : attacker;
}

/// Trajectory damage draws even if the victim's rate for it is 0. With a higher rate, the victim
/// has two chances to evade.
bool IsEvaded(const Hit& hit) {
    // Plain evasion is tried first, whatever the phase; trajectory evasion follows only if it
    // fails. With a trajectory rate of 2000, a first draw of 5000 fails, but a second draw of 1500
    // still evades.
    const int evasion = GetActorAttr(hit.behiter, EN_ATTR_EVASION_RATE);
    if (evasion > 0 && RollChance(hit, evasion)) return true;
    if (hit.phase->GetIsTrajectoryDamage() <= 0) return false;
    const int trajectory = GetActorAttr(hit.behiter, EN_ATTR_TRAJECTORY_EVASION_RATE);
    if (RollChance(hit, trajectory)) return true;
    return trajectory >= 1 && RollChance(hit, trajectory);
}

bool IsCritical(const Hit& hit, const ResSkillEffectExport& effect) {
    const bool isFirstCritical = GetActorAttr(hit.attacker, EN_ATTR_FIRST_DAMAGE_CRI) >= 1;
    const auto answer =
        BattleEffect::GetEffectAttr({.battleEffectType = BATLE_EFFECT_DAMAGE_CRI_TOFULLHP,
                                     .attacker = hit.attacker,
                                     .hitActor = hit.behiter,
                                     .resSkillPhaseDescExport = hit.phase,
                                     .resEffectExport = &effect});
    // Certain criticals are settled before any draw: first by the perk, then by the attacker's
    // attribute against a victim at full health. Otherwise the phase's rate decides, and a rate of
    // 0 draws nothing.
    if (answer.surelyCri) return true;
    if (isFirstCritical && GetHP(hit.behiter) >= GetHPMax(hit.behiter)) return true;
    const int rate = DamageFormula::GetCriRate(*hit.phase, hit.attacker);
    return rate > 0 && RollChance(hit, rate);
}

bool IsProtectedByPerk(const Hit& hit) {
    for (const auto type :
         {BATLE_EFFECT_PROBABILITY_IMM_DAMAGE, BATLE_EFFECT_BASEGODNUM_MONSTERDAMAGE}) {
        const auto answer = BattleEffect::GetEffectAttr(
            {.battleEffectType = type, .attacker = hit.attacker, .hitActor = hit.behiter});
        // Either perk is enough; the second is not asked once the first grants immunity.
        if (answer.immunityDmg) return true;
    }
    return false;
}

int GetPhysicalDamage(const Hit& hit, const DamageCalcInputParam& input,
                      const ResSkillEffectExport& effect) {
    const auto answer =
        BattleEffect::GetEffectAttr({.battleEffectType = BATLE_EFFECT_KILL_MONSTER_ADD,
                                     .attacker = hit.attacker,
                                     .hitActor = hit.behiter});
    // A perk that kills outright only sets the damage to the victim's health, so shields still
    // count: 500 health behind a shield that takes 200 leaves 300 damage.
    return answer.bSeckill ? GetHP(hit.behiter) : DamageFormula::GetDamage(hit, input, effect);
}

/// Applies damage immunity, perks and executions.
void ApplyLastChanges(Hit& hit, int healthMax) {
    // The order sets the priority: immunity clears the damage, a perk may then replace that zero,
    // and an execution overrides both.
    if (GetActorAttr(hit.behiter, EN_ATTR_DAMAGE_IMM_RATE) >= 1) hit.damage = 0;
    const auto answer =
        BattleEffect::GetEffectAttr({.battleEffectType = BATLE_EFFECT_BASELESSHP_TIMEGOD,
                                     .attacker = hit.attacker,
                                     .hitActor = hit.behiter,
                                     .damageVal = hit.damage});
    if (answer.changeDamage) hit.damage = answer.value;

    const int execution = GetActorAttr(hit.attacker, EN_ATTR_DARKSKILL_KILL);
    const auto element = static_cast<SkillElementType>(hit.phase->GetSkillElementType());
    if (execution < 1 || element != SkillElementType::EN_SKILLELE_CHAOS) return;
    // Uses the health before this hit. 300 of 2000 health gives 1500, so an attribute of 1500 or
    // more raises or lowers the damage to exactly the remaining health.
    if (Div(int64_t{hit.health} * 10000, healthMax) <= execution) hit.damage = hit.health;
}

void TriggerPerks(const Hit& hit) {
    BattleActorBlackboard* blackboard = hit.attacker->GetActorBlackboard();
    // The phase stays on the attacker's blackboard only while the perks run, so that they can look
    // it up there. It must be cleared afterwards, or later readers would find the phase of an old
    // hit.
    blackboard->SetCastSkillPhaseDesc(hit.phase);
    BattleEffect::TriggerEffect(
        BattleEffectTrigger::EFFECT_ANY_DAMAGE,
        {.attacker = hit.attacker,
         .hitActor = hit.behiter,
         .damageVal = hit.damage,
         .isCri = hit.isCri,
         .skillDescType = static_cast<SkillDescType>(hit.phase->GetSkillLabelType())});
    blackboard->SetCastSkillPhaseDesc(nullptr);
}

/// Heals the unit up to its maximum health, and reports the healer. Returns the health gained.
int Heal(BattleActor* giver, BattleActor* actor, int value) {
    // Healing beyond the maximum is cut off: a unit with 900 of 1000 health that is given 250
    // gains 100, and only those 100 are reported.
    const int healed = std::min(GetHPMax(actor) - GetHP(actor), value);
    if (healed > 0) {
        AddHP(actor, healed);
        actor->OnHPMPAffect(giver, EN_ATTR_HP, healed);
    }
    return healed;
}

}  // namespace

// Replaces the whole struct, so nothing of the previous effect survives. An effect without a phase
// gets ID 0 and a null row, which DoDamage and DoSkillReHpDamage check before they use it.
void DamageCalcInputParam::OnInit(const SkillEffectInParam& effect) {
    *this = {.attacker = effect.castActor,
             .behiter = effect.targetActor,
             .skillDataCopy = effect.skillDataCopy,
             .castSkillPos = effect.castSkillPos,
             .skillTargetObjID = effect.skillTargetObjID,
             .targetCnt = effect.effectTargetCnt,
             .targetIndex = effect.effectIndex,
             .skillDmg = effect.skillDmg,
             .normalAtkCriPRD = effect.normalAtkCriPRD,
             .normalAtkMissPRD = effect.normalAtkMissPRD,
             .behiterEvasionPRD = effect.behiterEvasionPRD,
             .phase = effect.skillPhaseDesc,
             .phaseID = effect.skillPhaseDesc ? effect.skillPhaseDesc->iResID() : 0};
}

void DamageCalculator::OnInit(Battle* battle) {
    m_Battle = battle;
    m_InputParam = {};
    // Types start at 1, so slot 0 is not loaded. A missing row is logged but stops nothing: its
    // slot stays null and GetArmorParam falls back to 100.
    for (int type = 1; type < kAttackTypes; ++type) {
        m_AttackArmorDesc[type] = BattleRowOf<ResAttackArmorDescExport>(type);
        if (!m_AttackArmorDesc[type]) LogUtils::LogError("ResAttackArmorDescisnullID:{0}", type);
    }
}

void DamageCalculator::OnUnInit() {
    *this = {};
}

// The phase ID outlives its effect: DoSkillReDamage and DoSummonedDamage receive units and skill
// as arguments but take the phase ID from the last input.
void DamageCalculator::State(StateVisitor& visit) const {
    // All other members are overwritten before each use.
    visit("phaseID", m_InputParam.phaseID);
}

void DamageCalculator::DoDamage(const ResSkillEffectExport& resEffect,
                                SkillEffectDoDamageType doDmgtype, SkillEffectOutParam& outParam) {
    // Works on a copy, so this hit keeps its own input even if a callback on the way starts
    // another effect and refills m_InputParam.
    const DamageCalcInputParam input = m_InputParam;
    Hit hit = StartHit(input, resEffect);
    hit.doDmgtype = doDmgtype;
    BattleActor* victim = hit.behiter;
    // A refused hit costs no health; the victim just hears the reason. The fields of outParam that
    // were not reached by then keep the caller's values.
    const auto refuse = [&](BuffEffectType reason) {
        victim->OnImmBuff(hit.attacker, nullptr, reason);
    };

    if (!victim->IsALive()) return;
    if (victim->IsGod() || !victim->CanBeSelect() || victim->IsDivineShield())
        return refuse(BUFFEFFECTTYPE_GOD);
    // A hidden trap can only be hit by a normal attack aimed at it, not by area damage.
    if (victim->IsStasisTrap() &&
        !(hit.skill->bNormalSkill && victim->GetObjectID() == input.skillTargetObjID))
        return;

    hit.phase = input.phase;
    if (!hit.phase) {
        LogUtils::LogError(
            "BuffEffectTrigPhaseDamageEffect_DoEffect "
            "DoEffectresSkillPhaseDescisnull,phaseID:{0},SkillGourpID:{1}",
            hit.phaseID, hit.skill->iSkillGroupID);
        return;
    }
    if (DamageFormula::IsImmune(*hit.phase, victim)) return refuse(BUFFEFFECTTYPE_PHYIMM);

    // Evasion comes before the critical roll, so an evaded hit uses no draw for it. Both units are
    // told of an evasion, whereas the miss below is reported to the victim alone.
    outParam.bBehiterEvasion = Flag(IsEvaded(hit));
    if (outParam.bBehiterEvasion == PRDFlag::TRUE) {
        hit.attacker->OnAttackedMiss(victim);
        victim->OnBeAttackedMiss(hit.attacker);
        return;
    }
    // The miss is not rolled here but arrives with the input. Only TRUE ends the hit; NONE goes on
    // like FALSE.
    outParam.bNormalAtkMiss = input.normalAtkMissPRD;
    if (outParam.bNormalAtkMiss == PRDFlag::TRUE) return victim->OnBeAttackedMiss(hit.attacker);

    hit.isCri = IsCritical(hit, resEffect);
    outParam.bNormalAtkCri = Flag(hit.isCri);

    int unshielded = 0;  // stays 0 for non-physical hits: minimum damage
    if (hit.dmgType == SkillDmgType::SKILLDMGTYPE_PHY) {
        if (victim->IsPhyImm() || IsProtectedByPerk(hit)) return refuse(BUFFEFFECTTYPE_PHYIMM);
        const int damage = GetPhysicalDamage(hit, input, resEffect);
        unshielded = victim->GetBuffMgr()->OnBuffAbsorbDamge(hit.attacker, hit.dmgType, damage);
        // The two parts add up to the computed damage: if a shield takes 300 of 1000, 700 is
        // unshielded and 300 absorbed.
        hit.absorbed = damage - unshielded;
    }
    // The minimum of 1 holds only if shields took nothing. 100 unshielded damage less a flat
    // reduction of 150 gives 1, but a hit of 300 that is fully absorbed stays at 0.
    hit.damage = std::max(unshielded - GetActorAttr(victim, EN_ATTR_MAGIC_ATK_IMM),
                          hit.absorbed < 1 ? 1 : 0);
    hit.damage = OnCalSoulFetterDamge(victim, hit.damage, hit.attacker, hit.dmgType,
                                      SKILLEFFECTDODAMAGE_DIRECT, hit.skill, hit.phaseID);

    // Read after the soul fetter split, because telling the partners may have changed the victim's
    // health, and before ApplyHit, which compares the damage with it.
    hit.health = GetHP(victim);
    const int healthMax = GetHPMax(victim);
    ApplyLastChanges(hit, healthMax);
    // ApplyHit can still change the damage, for instance to 0 when the victim turns into a god, so
    // the results are copied out only after it.
    outParam.killTargetActor = ApplyHit(hit);
    outParam.lastDmg = hit.damage;
    // Damage of 250 against a maximum of 2000 gives 1250. The product needs 64 bits, and the check
    // avoids a division by 0.
    outParam.dmgPrecent =
        healthMax >= 1 ? static_cast<int>(int64_t{hit.damage} * 10000 / healthMax) : 0;
    TriggerPerks(hit);
}

/// Returns true when the victim has no health left.
bool DamageCalculator::ApplyHit(Hit& hit) {
    // The order matters: NotifyHit needs the damage that ApplyDamage settled on, and both units
    // hear of the hit before OnDie runs.
    const bool isLethal = ApplyDamage(hit);
    NotifyHit(hit);
    if (isLethal) Kill(hit);
    return isLethal;
}

/// Takes the damage from the victim's health, unless something saves it. True when none is left.
bool DamageCalculator::ApplyDamage(Hit& hit) {
    BattleActor* victim = hit.behiter;
    // hit.health must hold the victim's health from before the hit. Damage equal to it is already
    // lethal and goes on to the rescues below.
    if (hit.damage < hit.health) {
        OnMoveAttrHp(victim, hit.damage);
        return false;
    }
    // IsReviveBuff stops the buff that it finds, so it may be asked only once the hit is known to
    // be lethal.
    if (hit.phase && IsReviveBuff(victim)) {
        const int half = GetHPMax(victim) / 2;
        SetHP(victim, half);
        // Raises the recorded health above the damage, so that NotifyHit counts the hit in full.
        // With 900 damage and a maximum of 1000 it becomes 1400, and min(900, 1400) keeps all 900.
        hit.health = hit.damage + half;
        return false;
    }
    // OnBeCritHit() may make the victim a god.
    if (!victim->IsGod() && !hit.isCritHitReported) victim->OnBeCritHit(hit.attacker);
    // Asked again after OnBeCritHit. The damage moves to the absorbed part, so the statistics
    // still count it while both units are told of 0.
    if (victim->IsGod()) {
        hit.absorbed += hit.damage;
        victim->OnDamageAbsorb(hit.attacker, hit.dmgType);
        hit.damage = 0;
        return false;
    }
    // The victim stays at 1 health, but the Hit keeps its full damage, and that is what gets
    // reported.
    if (victim->GetBuffMgr()->IsFlimsyBurying()) {
        SetHP(victim, 1);
        return false;
    }
    // Takes exactly the health that is left, not the larger damage. A GM god refuses even this,
    // and the hit is then not lethal.
    return OnMoveAttrHp(victim, hit.health);
}

void DamageCalculator::NotifyHit(const Hit& hit) {
    hit.behiter->OnBeAttacked(hit.attacker, hit.damage, 0, hit.isCri, hit.dmgType, hit.skill,
                              hit.doDmgtype, hit.phaseID);
    hit.attacker->OnAttack(hit.behiter, hit.damage, 0, hit.isCri, hit.skill, hit.doDmgtype);

    // Leaves out damage beyond the victim's health but includes what shields took: 900 damage
    // against 500 health with 100 absorbed counts as 600. The skill must not be null here.
    const int done = std::min(hit.damage, hit.health) + hit.absorbed;
    hit.attacker->GetActorBlackboard()->AddDps(done, hit.behiter, hit.skill->bNormalSkill,
                                               hit.skill->iSkillID);
    hit.behiter->GetActorBlackboard()->AddTotalBearHurt(done, hit.attacker->GetActorType(),
                                                        hit.dmgType);
}

void DamageCalculator::Kill(const Hit& hit) {
    // A handler called by NotifyHit may already have led to this death; OnDie and the kill credit
    // must not run twice for it.
    if (!hit.behiter->IsALive()) return;
    BattleActor* killer = GetKiller(hit.attacker);
    BattleActorBlackboard* blackboard = hit.attacker->GetActorBlackboard();
    // The phase goes on the blackboard of the unit that hit, even if its caller gets the kill, and
    // is there only during OnDie.
    if (hit.phase) blackboard->SetCastSkillPhaseDesc(hit.phase);
    const auto revival = hit.behiter->OnDie(killer);
    if (hit.phase) blackboard->SetCastSkillPhaseDesc(nullptr);
    // A victim that OnDie reports as anything but finally dead brings no kill.
    if (revival == BattleActorRevivalType::EN_ACTORREVIVALTYPE_DEAD)
        killer->OnKillTarget(hit.behiter, hit.damage, hit.skill);
}

/// Lets shields absorb damage. If they absorb nothing, at least 1 damage remains.
void DamageCalculator::ApplyShields(Hit& hit, int damage) {
    const int left =
        hit.behiter->GetBuffMgr()->OnBuffAbsorbDamge(hit.attacker, hit.dmgType, damage);
    // With 200 damage fully absorbed the result is 0; with 200 damage and no shield it stays 200.
    hit.absorbed = damage - left;
    hit.damage = std::max(left, hit.absorbed < 1 ? 1 : 0);
}

void DamageCalculator::DoKillHurtDamage(const ResSkillEffectExport& resEffect,
                                        SkillEffectOutParam& outParam) {
    Hit hit = StartHit(m_InputParam, resEffect);
    BattleActor* victim = hit.behiter;
    // This path goes through neither DoDamage nor ApplyHit, so evasion, shields and revive buffs
    // are not consulted.
    if (victim->IsGod()) return;
    victim->OnBeCritHit(hit.attacker);

    // Read after OnBeCritHit, so that a change of health made by that call is counted.
    hit.health = GetHP(victim);
    const int damage = resEffect.GetExtParam(0);
    // The parameter is used only if it lies between 0 and the health. With 500 health, 200 stays
    // 200, while 0 or 800 becomes 500.
    hit.damage = damage > 0 && damage < hit.health ? damage : hit.health;
    bool isLethal = false;
    if (victim->GetBuffMgr()->IsFlimsyBurying())
        SetHP(victim, 1);
    else
        isLethal = OnMoveAttrHp(victim, hit.damage);
    NotifyHit(hit);
    if (!isLethal) return;
    Kill(hit);
    outParam.killTargetActor = true;
}

void DamageCalculator::DoSkillReDamage(const SkillDataCopy* srcSkillData, int damage,
                                       BattleActor* attacker, BattleActor* behiter) {
    if (behiter->IsDivineShield()) return;
    Hit hit{.attacker = attacker,
            .behiter = behiter,
            .skill = srcSkillData,
            .phaseID = m_InputParam.phaseID,
            .dmgType = srcSkillData->skillDmgType,
            .doDmgtype = SKILLEFFECTDODAMAGE_REBORT};
    ApplyShields(hit, damage);
    hit.damage = OnCalSoulFetterDamge(behiter, hit.damage, attacker, hit.dmgType,
                                      SKILLEFFECTDODAMAGE_DIRECT, srcSkillData, hit.phaseID);
    hit.health = GetHP(behiter);
    // Capping at the health keeps excess damage out of the reports. The capped value equals the
    // health, which ApplyDamage still treats as lethal.
    hit.damage = std::min(hit.damage, hit.health);
    ApplyHit(hit);
}

void DamageCalculator::DoManaBreakDamage(const ResSkillEffectExport& resEffect, int reduceMp,
                                         int damagePrecent, SkillEffectOutParam& outParam) {
    Hit hit = StartHit(m_InputParam, resEffect);
    BattleActor* victim = hit.behiter;
    if (victim->IsDivineShield()) return;
    // The base damage is a share of the mana taken. Each following step works on what the one
    // before left over: shields, summons, soul fetter partners, then the numbing buff. The health
    // is read last, as the callbacks in between may change it.
    ApplyShields(hit, MathUtils::Mul(reduceMp, damagePrecent));
    hit.damage = OnCalDmgToTransferDamge(hit.attacker, victim, hit.damage, hit.skill);
    hit.damage = OnCalSoulFetterDamge(victim, hit.damage, hit.attacker, hit.dmgType,
                                      SKILLEFFECTDODAMAGE_DIRECT, hit.skill, hit.phaseID);
    hit.damage = OnCalDmgBuffNumb(hit.attacker, victim, hit.damage);
    hit.health = GetHP(victim);
    outParam.killTargetActor = ApplyHit(hit);
}

void DamageCalculator::DoSummonedDamage(const SkillDataCopy* skillDataCopy, int damage,
                                        BattleActor* attacker, BattleActor* behiter,
                                        SkillEffectOutParam& outParam) {
    if (behiter->IsDivineShield()) return;
    Hit hit{.attacker = attacker,
            .behiter = behiter,
            .skill = skillDataCopy,
            .phaseID = m_InputParam.phaseID,
            .dmgType = skillDataCopy->skillDmgType,
            .isCritHitReported = true};
    // Reported up front for each such hit, lethal or not; isCritHitReported keeps ApplyDamage from
    // doing it again.
    behiter->OnBeCritHit(attacker);
    ApplyShields(hit, damage);
    hit.damage = OnCalSoulFetterDamge(behiter, hit.damage, attacker, hit.dmgType,
                                      SKILLEFFECTDODAMAGE_DIRECT, skillDataCopy, hit.phaseID);
    hit.health = GetHP(behiter);
    outParam.killTargetActor = ApplyHit(hit);
}

void DamageCalculator::OnCalDmgCarryDead(BattleActor* behiter, BattleActor* attaker) {
    const int half = GetHPMax(behiter) / 2;
    // A unit with a maximum of 1000 and 600 health drops to 100; at 500 or less it dies instead.
    // The attacker may be null here, and the kill is reported without a skill.
    if (half < GetHP(behiter)) {
        OnMoveAttrHp(behiter, half);
        return;
    }
    if (!behiter->IsALive()) return;
    const auto revival = behiter->OnDie(attaker);
    if (attaker && revival == BattleActorRevivalType::EN_ACTORREVIVALTYPE_DEAD)
        attaker->OnKillTarget(behiter, half, nullptr);
}

void DamageCalculator::DoBattleEffectDamage(BattleActor* behiter, BattleActor* attaker,
                                            int damageVal, bool isCri) {
    if (!behiter->IsCanBCalcuteDamage()) return;
    OnMoveAttrHp(behiter, damageVal);
    BattleDisplayUtils::GetActorDispayEvent().BeAttacked(
        behiter->GetBattleActorExport(), attaker->GetBattleActorExport(), damageVal, 0, isCri,
        SkillDmgType::SKILLDMGTYPE_PHY, 0, 0);
    // The health itself is tested because OnMoveAttrHp returns true for nonlethal damage, too. The
    // death is run directly, without OnKillTarget for the attacker.
    if (GetHP(behiter) < 1) behiter->OnDie(attaker);
}

void DamageCalculator::DoSkillReHpDamage(const SkillDataCopy* skillDataCopy,
                                         const ResSkillEffectExport& resEffect) {
    const DamageCalcInputParam input = m_InputParam;
    if (!input.phase) {
        LogUtils::LogError(
            "BuffEffectTrigPhaseDamageEffect_DoEffect "
            "DoSkillReHpDamage,phaseID:{0},SkillGourpID:{1}",
            input.phaseID, skillDataCopy->iSkillGroupID);
        return;
    }
    ResDataOperate mode;
    // Healing reuses the damage helpers. The coefficient comes with a mode that tells whether it
    // is added to the heal or scales it.
    const int coefficient =
        DamageCoef::DoEffect(input.attacker, input.behiter, input, resEffect, mode);
    const int rate =
        DamageFormula::GetDamageAdd(*input.phase, resEffect, input.attacker, input.behiter);
    int heal =
        resEffect.iDamage() + MathUtils::Mul(rate, GetActorAttr(input.attacker, EN_ATTR_ATK));
    if (mode == ResDataOperate::ResDataOperate_INT)
        heal += coefficient;
    else if (mode == ResDataOperate::ResDataOperate_10K && coefficient > 0)
        heal = MathUtils::Mul(coefficient, heal);
    // The attribute counts only while the unit has such a buff, and it adds its share to the heal
    // computed so far.
    if (input.behiter->GetBuffMgr()->GetBuffByBuffEffect(BUFFEFFECTTYPE_SUBCURE))
        heal += MathUtils::Mul(heal, GetActorAttr(input.behiter, EN_ATTR_RECOVERYCUB_COE));

    const int healed = Heal(input.attacker, input.behiter, heal);
    // Records the health really gained, so healing beyond the maximum does not count.
    input.attacker->GetActorBlackboard()->AddReHp(skillDataCopy->iSkillID, healed);
}

void DamageCalculator::DoSkillDevourMagicHp(const SkillDataCopy* skillDataCopy, int val) {
    BattleActor* healer = m_InputParam.attacker;
    // The attacker is both giver and receiver here; the victim of the effect is not touched.
    healer->GetActorBlackboard()->AddReHp(skillDataCopy->iSkillID, Heal(healer, healer, val));
}

bool DamageCalculator::OnMoveAttrHp(BattleActor* actor, int damage) {
    // True means that health was taken, not that the unit is dead. ApplyDamage may read it as
    // death because it passes the whole remaining health.
    if (actor->IsGmGod()) return false;
    AddHP(actor, -damage);
    return true;
}

int DamageCalculator::OnCalSoulFetterDamge(BattleActor* owner, int damage, BattleActor* attacker,
                                           SkillDmgType dmgType,
                                           SkillEffectDoDamageType doDamageType,
                                           const SkillDataCopy* skillDataCopy, int skillPaseId) {
    // Damage of 1 or less is not split, so the minimum damage of a hit stays with its victim.
    if (damage <= 1 || !owner->GetBuffMgr()->IsInSoulFetter()) return damage;
    Buff* buff = owner->GetBuffMgr()->GetBuffByBuffEffect(BUFFEFFECTTYPE_SOULFETTER);
    if (!buff) return damage;
    // Held in 64 bits because the range is squared below.
    const int64_t range = buff->GetBuffOutParam().soulfetter_RangeMax;
    const int ratio = buff->GetBuffOutParam().soulfetter_DmgRatio;

    PooledList<BattleActor*> partners;
    for (BattleTeam* team : owner->GetBattleLegion()->GetTeamList())
        for (BattleActor* actor : team->GetActorList())
            if (actor != owner && actor->IsALive() && actor->GetBuffMgr()->IsInSoulFetter() &&
                BattleUtils::GetBattleActorDistanceSq(actor, owner, false) <= range * range &&
                GetHP(actor) > 1)
                partners->Add(actor);
    if (partners->Count() == 0) return damage;

    // The partners had to be gathered first, since the share depends on their number; the check
    // above rules out a division by 0.
    const int share = MathUtils::Mul(ratio, damage) / partners->Count();
    int taken = 0;
    for (BattleActor* partner : *partners) {
        const int health = GetHP(partner);
        // Each partner loses the share plus 1 but keeps at least 1 health, so the split kills
        // nobody. With a share of 150, a partner with 500 health drops to 349 and one with 100
        // drops to 1; together they take 250.
        const int left = std::max(1, health - share - 1);
        taken += health - left;
        // A protected partner loses nothing, yet its part was already added to the sum, so the
        // owner is relieved of it all the same.
        if (partner->IsGod() || partner->IsDivineShield()) continue;
        SetHP(partner, left);
        partner->OnBeAttacked(attacker, health - left, 0, false, dmgType, skillDataCopy,
                              doDamageType, skillPaseId);
    }
    return damage - taken;
}

int DamageCalculator::OnCalDmgToTransferDamge(BattleActor* attacker, BattleActor* behiter,
                                              int damage, const SkillDataCopy* skillDataCopy) {
    if (damage <= 1 || !behiter->GetBuffMgr()->GetBuffCtrlEffect(BUFFEFFECTTYPE_DMGTOTRANSFER))
        return damage;
    Buff* buff = behiter->GetBuffMgr()->GetBuffByBuffEffect(BUFFEFFECTTYPE_DMGTOTRANSFER);
    if (!buff) return damage;
    const BuffOutParam& transfer = buff->GetBuffOutParam();
    const int64_t range = transfer.dmgTransfer_RangeMax;

    PooledList<BattleActor*> summons;
    // Only living summons that the victim itself called, with the resource ID named by the buff
    // and within its range, take a part.
    for (BattleActor* actor : behiter->GetBattleTeam()->GetActorList())
        if (actor != behiter && actor->IsALive() && actor->GetCallerActor() == behiter &&
            actor->GetResID() == transfer.dmgTransfer_SummonResID &&
            BattleUtils::GetBattleActorDistanceSq(actor, behiter, false) <= range * range)
            summons->Add(actor);
    if (summons->Count() == 0) return damage;

    // If Mul yields 500 for two summons, each share is 251. A summon with 600 health drops to 349,
    // one with 200 dies and takes only 200, so 451 leaves the victim's damage.
    const int share = MathUtils::Mul(transfer.dmgTransfer_Ratio, damage) / summons->Count() + 1;
    int taken = 0;
    for (BattleActor* summon : *summons) {
        const int health = GetHP(summon);
        if (summon->IsGod() || summon->IsDivineShield()) {
            taken += share;
        } else if (share < health) {
            SetHP(summon, health - share);
            taken += share;
        } else {
            // This Hit has no phase, so the blackboard stays as it is. Its damage is the summon's
            // remaining health, which OnKillTarget receives.
            Kill({.attacker = attacker,
                  .behiter = summon,
                  .skill = skillDataCopy,
                  .phaseID = 0,
                  .dmgType = {},
                  .damage = health});
            taken += health;
        }
    }
    return damage - taken;
}

int DamageCalculator::OnCalDmgBuffNumb(BattleActor* /*attacker*/, BattleActor* behiter,
                                       int damage) {
    if (damage <= 1 || !behiter->GetBuffMgr()->GetBuffCtrlEffect(BUFFEFFECTTYPE_DMGNUMB))
        return damage;
    Buff* buff = behiter->GetBuffMgr()->GetBuffByBuffEffect(BUFFEFFECTTYPE_DMGNUMB);
    if (!buff) return damage;
    const int cut = MathUtils::Mul(damage, buff->GetBuffOutParam().damgNumb_redDmg);
    // The buff adds up what it has held back over all hits, so the cut must be recorded here as
    // well as subtracted.
    buff->GetBuffOutParam().damgNumb_totalDmg += cut;
    return damage - cut;
}

bool DamageCalculator::IsReviveBuff(BattleActor* battleActor) {
    // Includes buffs that ended in this frame: one saves its owner from every hit of the frame.
    for (Buff* buff : battleActor->GetBuffMgr()->GetBuffList()) {
        // Only the first effect of a buff is looked at, and it counts only if its first parameter
        // is 0.
        const ResBuffEffectExport& effect = *buff->GetBuffResData().GetEffectInfo(0);
        if (static_cast<BuffEffectType>(effect.chType()) != BUFFEFFECTTYPE_ATTRIBUTE_EFFECT ||
            effect.GetParams(0) != 0)
            continue;
        // This is more than a query: the buff that saves its owner is stopped here. Returning at
        // once leaves further buffs of this kind for later hits.
        buff->OnStop(BuffEndType::BUFFENDTYPE_ENC);
        return true;
    }
    return false;
}

int DamageCalculator::GetArmorParam(const BattleActor* beAttacker,
                                    SkillAttackType skillAttackType) const {
    // The unsigned cast lets one comparison reject negative types too, as -1 becomes 4294967295.
    // Rejected types, missing rows and unknown armor types all end at 100.
    const auto type = static_cast<uint32_t>(skillAttackType);
    const ResAttackArmorDescExport* row = type < kAttackTypes ? m_AttackArmorDesc[type] : nullptr;
    if (!row) return 100;
    switch (static_cast<ArmorType>(beAttacker->GetArmorType())) {
        case ArmorType::ARMORTYPE_LIGHT:
            return row->iLightArmor();
        case ArmorType::ARMORTYPE_MIDDLE:
            return row->iMidArmor();
        case ArmorType::ARMORTYPE_HEAVY:
            return row->iHeavyArmor();
        case ArmorType::ARMORTYPE_CITY:
            return row->iCityArmor();
        case ArmorType::ARMORTYPE_HERO:
            return row->iHeroArmor();
        case ArmorType::ARMORTYPE_BUILDING:
            return row->iBuildingArmor();
    }
    return 100;
}

int DamageCalculator::GetArmorParam(const BattleActorExport* beAttacker,
                                    SkillAttackType skillAttackType) const {
    // A null export, or one without a unit behind it, gets the same 100 as a missing row.
    const BattleActor* actor = beAttacker ? beAttacker->GetBattleActor() : nullptr;
    return actor ? GetArmorParam(actor, skillAttackType) : 100;
}
