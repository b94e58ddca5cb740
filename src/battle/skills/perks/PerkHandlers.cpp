/*
 * Implements what each kind of perk does and maps the kinds to these handlers in kHandlers, which
 * FindPerkHandler reads. A handler gets a PerkCall, checks that the actors it needs are present
 * and on the expected side, reads the merged parameters, and then either writes an answer to
 * call.out or acts on the battle by damage, healing, buffs, casts or cooldowns. What must outlast
 * a call is kept in the wall's BasePerkState, in the PerkCounts or in the unit's recordParam1.
 * Random draws come from the battle's own generator, so adding, dropping or reordering a draw
 * shifts the results of later ones.
 */
#include <algorithm>
#include <iterator>
#include <optional>

#include "base/MathUtils.h"
#include "base/RandomMgr.h"
#include "battle/actors/ActorTypes.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorAuxSystem.h"
#include "battle/actors/BattleActorBlackboard.h"
#include "battle/actors/teams/BattleActorUpgradeConfiguration.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleUtils.h"
#include "battle/map/spawn/BattleSpawnMgr.h"
#include "battle/protocol/BattleCreation.h"
#include "battle/protocol/FrameCommands.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/buffs/Buff.h"
#include "battle/skills/casts/BattleActorSkillMgr.h"
#include "battle/skills/casts/MobaSkill.h"
#include "battle/skills/casts/SkillMgr.h"
#include "battle/skills/damage/ActorHealth.h"
#include "battle/skills/damage/DamageCalculator.h"
#include "battle/skills/flow/FlowTypes.h"
#include "battle/skills/flow/SkillRunTimeFlow.h"
#include "battle/skills/perks/BattlePerks.h"
#include "foundation/LogUtils.h"
#include "tables/Enumerations.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Monsters.h"
#include "tables/battle/SkillPhases.h"
#include "tables/battle/SkillTypes.h"
#include "tables/battle/Skills.h"

namespace {

using Call = PerkCall;

// --- helpers ---

bool IsOfPlayer(const BattleActor* actor) {
    // False for null, so callers may use the actor once this has passed.
    return actor && actor->GetLegionType() == LegionType::LEGION_JUSTICE;
}

// Guarantees that both the attacker and the hit actor are set; the handlers rely on this and don't
// check again.
bool IsPlayersHit(const Call& call) {
    return call.in.hitActor && IsOfPlayer(call.in.attacker);
}

// Any level other than NORMAL counts. The actor must not be null.
bool IsEliteOrBoss(const BattleActor* actor) {
    return actor->GetMonsterLevel() != static_cast<int>(MonsterLevel::NORMAL);
}

int Roll(const Call& call) {
    return call.battle->GetRandomMger()->RandomInt(0, 10000);
}

/// True with a chance in 1/10000. Draws no random number when that is certain.
bool RollChance(const Call& call, int chance) {
    // The roll is compared inclusively: a chance of 3000 succeeds on rolls up to and including
    // 3000. From 10000 on, the roll is skipped.
    return chance > 9999 || chance >= Roll(call);
}

// Null for an attacker of another legion, and possibly for a team without a wall, so callers check
// the result.
BattleActor* GetAttackersBase(const Call& call) {
    return IsOfPlayer(call.in.attacker) ? call.in.attacker->GetBattleTeam()->GetBase() : nullptr;
}

BattleActorUpgradeConfiguration* GetUpgrades(const BattleActor* hero) {
    return hero ? hero->GetActorAuxSystem()->GetBattleActorUpgradeConfiguration() : nullptr;
}

// Caps the value at the missing health: at 900 of 1000, a heal of 300 adds 100. A null actor is
// ignored.
void Heal(BattleActor* actor, int value) {
    if (actor) AddHP(actor, std::min(GetHPMax(actor) - GetHP(actor), value));
}

// Passes the same id for normal units and heroes, so the callers need not know which one the actor
// is.
void Attach(BattleActor* actor, BattleActor* giver, int buffID, int dura,
            const LogicVector3& skillTargetPos = {}) {
    actor->GetBuffMgr()->AttachBuff({.normalBuffId = buffID,
                                     .heroBuffId = buffID,
                                     .giver = giver,
                                     .skillTargetPos = skillTargetPos,
                                     .dura = dura});
}

/// Returns the element of the current phase or else the skill; empty when there is neither.
std::optional<int> GetElement(const Call& call) {
    // The phase being cast takes precedence over the skill. The attacker must not be null, so
    // callers check it first.
    if (const auto* phase = call.in.attacker->GetActorBlackboard()->GetCastSkillPhaseDesc())
        return phase->GetSkillElementType();
    if (!call.in.skillDataCopy) return std::nullopt;
    return static_cast<int>(call.in.skillDataCopy->GetSkillElementType());
}

/// 0 means any element.
bool IsElement(const Call& call, int element) {
    // An empty element equals no number, so a hit with neither phase nor skill passes only when
    // the wanted element is 0.
    return element == 0 || GetElement(call) == element;
}

/// Returns the skill, learned if necessary. Null while it cools down, or when the draw fails.
MobaSkill* GetSkillToCast(const Call& call, BattleActor* actor, int skillID, int chance) {
    // Learning comes before the cooldown and the draw, so the skill stays learned even if this
    // call returns null. The cooldown is tested before the draw, so a cooling skill uses up no
    // random number.
    MobaSkill* skill = actor->GetSkillByID(skillID);
    if (!skill) skill = actor->GetActorSkillMgr()->OnAddEquipSkill(skillID);
    return skill && !skill->IsInCDing() && RollChance(call, chance) ? skill : nullptr;
}

void CastAt(MobaSkill* skill, BattleActor* target, const LogicVector3& position) {
    SkillTriggerParam param;
    param.skillCastPos = position;
    param.targetActor = target;
    skill->CastSkill(param, SkillInputCastType::AUTO);
}

/// Returns the first skill of this group that the player chose for the battle; 0 for none.
int FindChosenSkill(const Call& call, int groupID) {
    for (const int skillID : call.battle->GetCreateParams()->stSceneParams.ChoseSkillIDs) {
        const auto* row = BattleRowOf<ResSkillDescExport>(skillID);
        if (skillID != 0 && row && row->iGroupID() == groupID) return skillID;
    }
    return 0;
}

// --- queries of the damage formula ---

void None(Call&) {}

// Raises damage to units of early waves: with 5 in Raw(0), waves below 5 get Raw(1) and wave 5
// gets 0. That 0 also overwrites the answer of an earlier unit.
void WaveDamage(Call& call) {
    if (!IsPlayersHit(call)) return;
    call.out.value = call.in.hitActor->GetSpawnWaveId() < call.Raw(0) ? call.Raw(1) : 0;
}

// Raw(1) is the health ratio that must be exceeded, Raw(0) the answer. A ratio equal to the
// threshold gives 0.
void HightHpMonsterDamageAdd(Call& call) {
    if (!IsPlayersHit(call)) return;
    call.out.value = GetHealthRatio(call.in.hitActor) > call.Raw(1) ? call.Raw(0) : 0;
}

// Raw(0) is the chance against normal monsters, Raw(1) the one against the others.
void KillMonsterProbability(Call& call) {
    if (!IsPlayersHit(call)) return;
    const int chance = call.Raw(IsEliteOrBoss(call.in.hitActor) ? 1 : 0);
    call.out.bSeckill = Roll(call) < chance;
    // The counter goes up inside the log call, so removing the call would also stop the count.
    if (call.out.bSeckill) LogUtils::LogError("触发秒杀次数：{0}", ++GetPerkCounts().secKillNum);
}

void IgnoreReduceProbability(Call& call) {
    if (IsPlayersHit(call)) call.out.ignoreReduce = Roll(call) <= call.Raw(0);
}

// Grows with the skills learned, up to a cap: with 50 in Raw(0), a cap of 3 in Raw(1) and 5 skills
// learned, the answer is 150. Without upgrades it is 0.
void LearnNewSkillAndAddDamage(Call& call) {
    if (!IsPlayersHit(call)) return;
    const auto* upgrades = GetUpgrades(call.in.attacker);
    const int learned = upgrades ? upgrades->GetCurLearnAutoNum() : 0;
    call.out.value = call.Raw(0) * std::min(call.Raw(1), learned);
}

// A chance below 1 fails before the draw, so it uses up no random number.
void ExtCastSkill(Call& call) {
    if (!IsOfPlayer(call.in.attacker)) return;
    call.out.extCastSkill = call.Raw(0) >= 1 && Roll(call) < call.Raw(0);
}

// Only sets the flag and does not clear it, so one matching unit is enough whatever the later ones
// find.
void DamageCriToFullHp(Call& call) {
    if (call.Raw(0) >= 1 && IsPlayersHit(call) &&
        GetHP(call.in.hitActor) >= GetHPMax(call.in.hitActor))
        call.out.surelyCri = true;
}

/// Blocks the first hits on the wall, and damages the attackers.
void BaseGodNumAndMonsterDamage(Call& call) {
    BattleActor* hero = GetJusticeHero(call.battle);
    BattleActor* wall = call.in.hitActor;
    BattleActor* attacker = call.in.attacker;
    if (!hero || !attacker || attacker->GetLegionType() != LegionType::LEGION_EVIL || !wall ||
        !wall->IsBase())
        return;
    // The count belongs to the wall, not to the unit, so several units of this kind use up the
    // same one.
    BasePerkState& record = GetBasePerkState(wall);
    // With 3 in Raw(0), the first three hits get past this line and the fourth does damage as
    // usual.
    if (record.immunityDamageCnt >= call.Raw(0)) return;
    call.out.immunityDmg = true;
    ++record.immunityDamageCnt;
    const int damage = MathUtils::Mul(call.Raw(1), GetActorAttr(hero, ResAttrType::EN_ATTR_ATK));
    // The roles are swapped: the attacker takes the damage and the wall deals it. Capping at the
    // attacker's health keeps the damage from exceeding what is left.
    call.battle->GetDamageCalculator()->DoBattleEffectDamage(
        attacker, wall, std::min(GetHP(attacker), damage), false);
}

// Answers Raw(0) for targets within the distance Raw(1) of the attacker's wall, and leaves the
// output alone for those farther away.
void BaseDisMonsterDamage(Call& call) {
    const BattleActor* wall = GetAttackersBase(call);
    if (wall && call.in.hitActor &&
        BattleUtils::GetBattleActorDistance(call.in.hitActor, wall, true) <= call.Raw(1))
        call.out.value = call.Raw(0);
}

/// Once per battle, stops the wall's health at a given share, and then protects it for a while.
void BaseLessHpGodInTime(Call& call) {
    // The default answer is the unchanged damage; changeDamage marks the case in which it was cut.
    call.out.value = call.in.damageVal;
    BattleActor* wall = call.in.hitActor;
    if (!wall || !wall->IsBase() || GetBasePerkState(wall).isAddFirstLessHpBuff) return;
    const int limit = MathUtils::Mul(call.Raw(0), GetHPMax(wall));
    const int health = GetHP(wall);
    // With a limit of 300 and health of 500, a hit of 200 or less passes and does not use up the
    // protection. A hit of 250 is cut to 200, so the wall stops at 300. A wall already at or below
    // the limit takes the full hit but still gets the buff.
    if (limit < health) {
        if (health - limit >= call.in.damageVal) return;
        call.out.value = health - limit;
        call.out.changeDamage = true;
    }
    // Set in the wall's record and not cleared by this handler, which is what makes the protection
    // work once.
    GetBasePerkState(wall).isAddFirstLessHpBuff = true;
    Attach(wall, wall, call.Raw(1), call.Raw(2), wall->GetPosition());
}

// Raw(0) is the highest health ratio of the wall at which the answer Raw(1) applies; above it the
// output is left alone.
void BaseLessHpExtDamage(Call& call) {
    const BattleActor* wall = GetAttackersBase(call);
    if (wall && GetHealthRatio(wall) <= call.Raw(0)) call.out.value = call.Raw(1);
}

// Raw(0) and Raw(1) bound the random answer. When they are equal nothing is drawn and the output
// stays as it was.
void DamageAddRandomEffect(Call& call) {
    if (IsPlayersHit(call) && call.Raw(0) != call.Raw(1))
        call.out.value = call.battle->GetRandomMger()->RandomInt(call.Raw(0), call.Raw(1));
}

// Raw(0) is the chance to block a hit on the wall, and Raw(1) limits it to one weapon type, with 0
// for any. The filter comes before the draw, so other weapons use up no random number.
void BaseProbabilityImmDamage(Call& call) {
    if (!call.in.hitActor || !call.in.hitActor->IsBase() || !call.in.attacker) return;
    const int weapon = call.Raw(1);
    if (weapon != 0 && weapon != static_cast<int>(call.in.attacker->GetWeaponType())) return;
    if (Roll(call) < call.Raw(0)) call.out.immunityDmg = true;
}

// Answers only for the phase whose id is Raw(0), with the share Raw(1) of the effect's own damage
// bonus.
void ChangeSkillPhaseEffectParam(Call& call) {
    const ResSkillPhaseDescExport* phase = call.in.resSkillPhaseDescExport;
    const ResSkillEffectExport* effect = call.in.resEffectExport;
    if (phase && effect && phase->iResID() == call.Raw(0))
        call.out.value = MathUtils::Mul(call.Raw(1), effect->iDamageAdd());
}

// --- hits and kills ---

void ExtDamageAdd(Call& call) {
    BattleActor* victim = call.in.hitActor;
    if (!IsPlayersHit(call) || !victim->IsALive()) return;
    // The smaller of two shares counts: one of the attacker's attack and one of the victim's full
    // health. With 500 by attack and 800 by health, the extra damage is 500.
    const int byAttack =
        MathUtils::Mul(call.Param(1), GetActorAttr(call.in.attacker, ResAttrType::EN_ATTR_ATK));
    const int byHealth = MathUtils::Mul(call.Param(0), GetHPMax(victim));
    call.battle->GetDamageCalculator()->DoBattleEffectDamage(victim, call.in.attacker,
                                                             std::min(byAttack, byHealth), false);
}

// Takes the same parameters as ExtDamageAdd and only adds the condition of a critical hit.
void ExtCriDamageAdd(Call& call) {
    if (call.in.isCri) ExtDamageAdd(call);
}

// Heals the wall by a fixed amount, unlike KillElitOrBossEffect, which takes a share of the wall's
// full health.
void KillMonsterEffect(Call& call) {
    Heal(GetAttackersBase(call), call.Raw(0));
}

void KillElitOrBossEffect(Call& call) {
    if (!IsPlayersHit(call) || !call.in.hitActor->IsDogface() || !IsEliteOrBoss(call.in.hitActor))
        return;
    if (BattleActor* wall = GetJusticeBase(call.battle))
        Heal(wall, MathUtils::Mul(call.Raw(0), GetHPMax(wall)));
}

/// Teleports units that come too close to a wall back to a distance from it.
void TpBirthPosEffect(Call& call) {
    BattleActor* attacker = call.in.attacker;
    BattleActor* victim = call.in.hitActor;
    // Raw(0) is the chance, Raw(1) the distance, Raw(2) the filter on the moved unit, and Raw(3)
    // the legion whose attacks trigger the perk. A chance or distance of 0 turns the perk off.
    const int distance = call.Raw(1);
    const int legion = call.Raw(3);
    if (!attacker || !victim || !victim->IsALive() || distance == 0 || call.Raw(0) == 0 ||
        legion != static_cast<int>(attacker->GetLegionType()))
        return;
    // When the players' legion attacks, the victim is moved; for another legion it is the
    // attacker. The wall is the one of the other side's team.
    const bool isVictimMoved = legion == static_cast<int>(LegionType::LEGION_JUSTICE);
    BattleActor* moved = isVictimMoved ? victim : attacker;
    const BattleActor* other = isVictimMoved ? attacker : victim;
    const int filter = call.Raw(2);
    // A filter of 0 moves normal units only, 1 moves only the others, and another value moves
    // both.
    if ((filter == 0 && IsEliteOrBoss(moved)) || (filter == 1 && !IsEliteOrBoss(moved))) return;
    const BattleActor* wall = other->GetBattleTeam()->GetBase();
    // Distance counts along z alone. With a wall at z 5 and a distance of 20, a unit at z 18 is
    // moved to z 25, while one at z 26 stays.
    if (!wall || moved->GetPosition().z - wall->GetPosition().z > distance) return;
    // Drawn after the position check, so units that are too far away use up no random number.
    if (call.Raw(0) < Roll(call)) return;
    LogicVector3 position = moved->GetPosition();
    position.z = wall->GetPosition().z + distance;
    moved->SetPosition(position, BattleActorPosChangeReason::TP);
    LogUtils::LogError("触发传送次数：{0}", ++GetPerkCounts().tpNum);
}

void SelfProbabilityAddBuffEffect(Call& call) {
    BattleActor* attacker = call.in.attacker;
    // The legion check has to come first, because looking up the element reads the attacker.
    if (!IsOfPlayer(attacker) || !IsElement(call, call.Param(2))) return;
    if (Roll(call) <= call.Param(1))
        Attach(attacker, attacker, call.Param(0), -1, attacker->GetPosition());
}

void TargetProbabilityAddBuffEffect(Call& call) {
    BattleActor* attacker = call.in.attacker;
    BattleActor* victim = call.in.hitActor;
    // Param(5) names the legion whose attacks count, which also decides below who gets the buff.
    if (!attacker || !victim || call.Param(5) != static_cast<int>(attacker->GetLegionType()))
        return;
    const int weapon = call.Param(4);
    if (weapon != 0 && weapon != static_cast<int>(attacker->GetWeaponType())) return;
    if (!IsElement(call, call.Param(3)) || Roll(call) > call.Param(1)) return;
    // A player's attack puts the buff on the victim. Otherwise the attacker gets it, with the hero
    // as giver, so nothing happens without a hero.
    if (IsOfPlayer(attacker))
        Attach(victim, attacker, call.Param(0), call.Param(2), victim->GetPosition());
    else if (BattleActor* hero = GetJusticeHero(call.battle))
        Attach(attacker, hero, call.Param(0), call.Param(2), attacker->GetPosition());
}

// Creates the field only for hits that carry skill data, at the place of the hit.
void HitCasterSkillFieldEffect(Call& call) {
    if (IsOfPlayer(call.in.attacker) && call.in.skillDataCopy)
        call.battle->GetSkillMgr()->CreateSkillField(
            call.battle, call.in.attacker, call.in.skillDataCopy, call.Param(0), call.in.hitPos,
            call.in.hitActor, call.Param(1));
}

// Moves the start of each running cooldown by a share of its full length, not of the time left. A
// positive share makes it end later, a negative one sooner; skills that are ready are left alone.
void HitSetSkillCdEffect(Call& call) {
    if (!IsOfPlayer(call.in.attacker)) return;
    for (MobaSkill* skill : call.in.attacker->GetActorSkillMgr()->GetAllSkillsList())
        if (skill->IsInCDing())
            skill->GetSkillCDData().skillCDStartTime +=
                MathUtils::Mul(call.Param(0), skill->GetSkillCDData().onceSkillCD);
}

/// Stops at the first skill that is ready: the cooldowns after it in the list are not shortened.
void ReduceRunningSkillCd(Call& call) {
    if (!IsOfPlayer(call.in.attacker)) return;
    for (MobaSkill* skill : call.in.attacker->GetActorSkillMgr()->GetAllSkillsList()) {
        if (!skill->IsInCDing()) return;
        // Moving the start back shortens the cooldown. The share is taken of the full length, so
        // repeated calls take off equal amounts.
        skill->GetSkillCDData().skillCDStartTime -=
            MathUtils::Mul(call.Param(0), skill->GetSkillCDData().onceSkillCD);
    }
}

void CastSkillEffect(Call& call) {
    // Compares the element directly instead of through IsElement, so 0 does not stand for any
    // element here.
    if (!IsOfPlayer(call.in.attacker) || GetElement(call) != call.Param(2)) return;
    if (MobaSkill* skill = GetSkillToCast(call, call.in.attacker, call.Param(0), call.Param(1)))
        CastAt(skill, call.in.hitActor, call.in.hitPos);
}

void KillChangeSkillDuration(Call& call) {
    // Node ids count from 1 here; the default 0 of the input means that no node was given.
    if (!IsOfPlayer(call.in.attacker) || !call.in.runtimeFlow || call.in.effectNodeId < 1) return;
    FlowNodeEventParam param;
    param.param1 = call.Param(0);
    param.targetActor = call.in.hitActor;
    param.nodeId = call.in.effectNodeId;
    call.in.runtimeFlow->SendFlowNodeEvent(FlowNodeEventType::FLOWNODEEVENT_CHANGE_SKILL_DURATION,
                                           param, true);
}

/// The hero casts a skill at the attacker. With a share in Param(2), only once each time the wall
/// has lost that share of its health.
void HeroCastSkillEffect(Call& call) {
    BattleActor* hero = GetJusticeHero(call.battle);
    BattleActor* attacker = call.in.attacker;
    const BattleActor* victim = call.in.hitActor;
    if (!hero || !attacker || !victim) return;
    // Checked before the wall's losses, so a cooling skill or a failed draw leaves recordParam1 as
    // it was and a later hit can still use the loss.
    MobaSkill* skill = GetSkillToCast(call, hero, call.Param(0), call.Param(1));
    if (!skill) return;
    if (call.Param(2) > 0) {
        if (!victim->IsBase()) return;
        const int step = MathUtils::Mul(call.Param(2), GetHPMax(victim));
        const int hurt = victim->GetActorBlackboard()->GetTotalHurt();
        // A share that comes out below 1 is refused, as the record would then not advance.
        if (step < 1 || hurt - call.unit.recordParam1 < step) return;
        // Advances by one step, not to the full loss. With steps of 100 and a loss of 250, two
        // hits cast the skill, taking the record to 100 and 200, and a third finds only 50 left.
        call.unit.recordParam1 += step;
    }
    CastAt(skill, attacker, attacker->GetPosition());
}

// --- start of battle, waves and learned skills ---

void InitSkillSelect(Call& call) {
    BattleActor* hero = GetJusticeHero(call.battle);
    // Raw(0) switches the perk on, and Raw(1) is the gold added with it.
    if (call.Raw(0) < 1 || !hero) return;
    if (call.Raw(1) != 0)
        hero->GetBattleTeam()->AddGold(call.Raw(1), ResMoneyAddType::RESMONEYADDTYPE_REPLAIRCOST);
    if (auto* upgrades = GetUpgrades(hero)) upgrades->OnInitSkillSelect();
}

// Works on the input's attacker, which is the hero when Register runs the perk on attaching.
void LearnSkillLimitNoSelect(Call& call) {
    auto* upgrades = GetUpgrades(call.in.attacker);
    if (call.Raw(0) > 0 && upgrades) upgrades->SetAutoSkillMaxNum(call.Raw(0));
}

void InitLearnSkillDamageReduce(Call& call) {
    BattleActor* hero = GetJusticeHero(call.battle);
    if (call.Raw(0) < 1 || !hero) return;
    // Raw(0) is a skill group. The skill is learned only if the player chose one of that group.
    if (const int skillID = FindChosenSkill(call, call.Raw(0)))
        hero->GetActorSkillMgr()->OnAddEquipSkill(skillID);
}

void InitLightReplaceXSkillAndAttrChange(Call& call) {
    BattleActor* hero = GetJusticeHero(call.battle);
    // The search needs a hero, so a skill found here also proves that the hero used below is not
    // null.
    const int skillID = hero && call.Raw(0) != 0 ? FindChosenSkill(call, call.Raw(0)) : 0;
    if (skillID == 0) return;
    call.out.bInitReplaceSkill = true;
    const int initSkillID = call.battle->GetCreateParams()->stSceneParams.iInitSkillID;
    // The initial skill gives way to the chosen one and is then added to the hero's automatic
    // skills, if the hero has upgrades.
    hero->GetActorSkillMgr()->OnRemoveEquipSkill(initSkillID, EquipSkillSource::BUFF);
    hero->GetActorSkillMgr()->OnAddEquipSkill(skillID);
    if (auto* upgrades = GetUpgrades(hero)) upgrades->AddAutoSkillID(initSkillID);
}

// Raw(0) is a share of the wall's full health; below 1 nothing is healed.
void FinishedWaveEffect(Call& call) {
    BattleActor* wall = GetJusticeBase(call.battle);
    if (call.Raw(0) >= 1 && wall) Heal(wall, MathUtils::Mul(call.Raw(0), GetHPMax(wall)));
}

void EquipSkillEffect(Call& call) {
    if (IsOfPlayer(call.in.attacker) && call.Raw(0) > 0)
        call.in.attacker->GetActorSkillMgr()->OnAddEquipSkill(call.Raw(0));
}

void ChangeSpawnData(Call& call) {
    if (GetJusticeHero(call.battle))
        call.battle->GetBattleSpawnMgr()->ChangeAddition(call.Param(0), call.Param(1));
}

void ChangeBuffLayer(Call& call) {
    BattleActor* hero = GetJusticeHero(call.battle);
    if (!hero) return;
    const int buffID = call.Param(0);
    const int layers = call.Param(1);
    // An existing buff changes relative to its stack: 2 layers and a parameter of 3 give 5, and a
    // negative parameter takes layers away.
    if (Buff* buff = hero->GetBuffMgr()->GetBuffByBuffID(buffID))
        return buff->ChangeBuffLayer(buff->GetStackAmount() + layers);
    // There is nothing to take away from a missing buff, so only a positive number attaches it.
    if (layers < 1) return;
    Attach(hero, hero, buffID, -1);
    // Looked up again because attaching may not have produced the buff. The number is set outright
    // here, not added to the layers that a new buff starts with.
    if (Buff* buff = hero->GetBuffMgr()->GetBuffByBuffID(buffID)) buff->ChangeBuffLayer(layers);
}

void ProbabilityLearnSkillEffect(Call& call) {
    if (auto* upgrades = GetUpgrades(call.in.attacker))
        upgrades->ProbabilityLearnSkill(call.Raw(0), call.Raw(1));
}

/// Indexed by BattleEffectType.
constexpr PerkHandler kHandlers[] = {
    None,
    WaveDamage,
    HightHpMonsterDamageAdd,
    ExtDamageAdd,
    ExtCriDamageAdd,
    KillMonsterProbability,
    IgnoreReduceProbability,
    LearnNewSkillAndAddDamage,
    ExtCastSkill,
    DamageCriToFullHp,
    InitSkillSelect,
    LearnSkillLimitNoSelect,
    InitLearnSkillDamageReduce,
    InitLightReplaceXSkillAndAttrChange,
    BaseGodNumAndMonsterDamage,
    BaseDisMonsterDamage,
    BaseLessHpGodInTime,
    BaseLessHpExtDamage,
    KillMonsterEffect,
    FinishedWaveEffect,
    KillElitOrBossEffect,
    DamageAddRandomEffect,
    TpBirthPosEffect,
    SelfProbabilityAddBuffEffect,
    TargetProbabilityAddBuffEffect,
    EquipSkillEffect,
    HitCasterSkillFieldEffect,
    HitSetSkillCdEffect,
    CastSkillEffect,
    KillChangeSkillDuration,
    ChangeSpawnData,
    ChangeBuffLayer,
    ReduceRunningSkillCd,
    ProbabilityLearnSkillEffect,
    BaseProbabilityImmDamage,
    HeroCastSkillEffect,
    ChangeSkillPhaseEffectParam,
    nullptr,
};
// Catches a missing or extra entry but not two swapped ones, so a new handler must be placed at
// the position of its enumerator.
static_assert(std::size(kHandlers) == static_cast<size_t>(BattleEffectType::BATLE_EFFECT_MAX));

}  // namespace

PerkHandler FindPerkHandler(BattleEffectType kind) {
    // As unsigned, a negative kind fails the bound like one that is too large. The last entry of
    // the table is null, so that kind counts as unknown too and FindGroup refuses its rows.
    const auto index = static_cast<uint32_t>(kind);
    return index < std::size(kHandlers) ? kHandlers[index] : nullptr;
}
