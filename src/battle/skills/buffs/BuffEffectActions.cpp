/*
 * Passes the effects of buffs on to the systems that carry them out, such as skills, other buffs,
 * the map and the team. A handler that checks IsAdd acts once per trigger, while one that checks
 * IsOn also acts when a merge reapplies the buff, so swapping the two changes how often an effect
 * happens. Handlers that need the giver return early without one. The three phase handlers differ
 * in how they find the phase and its targets, then all go through RunPhase. Several handlers log a
 * skill or row they cannot find and leave the unit as it is.
 */
#include <array>

#include "base/MathUtils.h"
#include "base/PooledList.h"
#include "battle/actors/ActorTypes.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorAuxSystem.h"
#include "battle/actors/BattleActorSummonedAttr.h"
#include "battle/actors/teams/BattleActorUpgradeConfiguration.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/actors/teams/TeamTypes.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/core/BattleUtils.h"
#include "battle/core/export/BuffExport.h"
#include "battle/map/BattleMapMgr.h"
#include "battle/map/BattleMapUtils.h"
#include "battle/map/GroundTypes.h"
#include "battle/map/MapAstarFind.h"
#include "battle/map/spawn/BattleSpawnMgr.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/buffs/Buff.h"
#include "battle/skills/buffs/BuffEffectCall.h"
#include "battle/skills/casts/BattleActorSkillMgr.h"
#include "battle/skills/casts/MobaSkill.h"
#include "battle/skills/casts/SkillMgr.h"
#include "battle/skills/damage/ActorHealth.h"
#include "battle/skills/damage/SkillEffect.h"
#include "battle/skills/perks/BattleEffect.h"
#include "battle/skills/phases/SkillDamagePhaseMgr.h"
#include "foundation/LogUtils.h"
#include "tables/Enumerations.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Buffs.h"
#include "tables/battle/SkillPhases.h"
#include "tables/battle/SkillTypes.h"

// One-off effects of buffs at a trigger: skill phases, other buffs, the owner's skills, the map and
// the team's gold. Few of them are undone.

namespace {

using Call = BuffEffectCall;

/// For phases that do not belong to a skill.
const SkillDataCopy kNoSkill;

// The giver acts as the caster and is used without a check, so callers must have ruled out null.
// Callers without a skill pass kNoSkill instead of null.
void RunPhase(const Call& call, const ResSkillPhaseDescExport& phase, const SkillDataCopy* skill,
              BattleActor* target) {
    SkillEffectOutParam result;
    SkillEffectInParam input;
    input.skillPhaseDesc = &phase;
    input.castActor = call.giver;
    input.targetActor = target;
    input.skillDataCopy = skill;
    // No cast or flight precedes the phase, so the target's own position serves as the place of
    // the cast, the aim and the hit.
    input.castSkillPos = target->GetPosition();
    input.skillTargetPos = target->GetPosition();
    input.hitTargetPos = target->GetPosition();
    call.giver->GetBattle()->GetSkillMgr()->GetSkillDamagePhaseMgr()->DoEffect(input, result);
}

bool IsDamageOnly(const ResSkillPhaseDescExport& phase) {
    for (int i = 0; i < phase.GetSkillEffect_Length(); ++i) {
        const int type = phase.GetSkillEffect(i)->chEffectType();
        // A type of 0 or less counts as an empty slot. A phase without any effects therefore
        // passes as well.
        if (type > 0 && type != static_cast<int>(SkillEffectType::SET_HURT)) return false;
    }
    return true;
}

BattleActor* GetPlayerHero(const BattleActor* actor) {
    // The actor only leads to the battle; its own team plays no part, so the hero found may belong
    // to another team.
    return BattleUtils::GetBaseByLegionType(actor->GetBattle(), LegionType::LEGION_JUSTICE,
                                            BattleActorType::HERO);
}

void ScalePlayerHero(const Call& call) {
    // The parameter is the change in size per 10000: 2500 gives a scale of 1.25 and -5000 gives
    // 0.5. The scale is set and not multiplied, so repeated calls do not add up.
    if (BattleActor* hero = GetPlayerHero(call.owner))
        hero->SetScale(static_cast<float>(call.Param(0)) / 10000 + 1);
}

void DropAvatarSkill(MobaSkill* skill) {
    // The count has to be cleared first, while the avatar skill can still be reached through the
    // skill it replaces.
    if (MobaSkill* avatar = skill->GetAvatarSkill()) avatar->GetMobaSkillRunStatus().m_CastCnt = 0;
    skill->OnRemoveAvatarSkill();
}

}  // namespace

namespace BuffEffects {

// --- phases ---

void TrigSkillPhase(const Call& call) {
    // A merge must not run the phase again, as it reapplies earlier triggers and no new one has
    // happened.
    if (!call.IsAdd() || !call.giver) return;
    const int phaseID = call.Param(0);
    const int groupID = call.Param(1);
    // The skill is looked up on the giver, since the phase runs as part of the giver's skill, with
    // the owner as its target.
    const MobaSkill* skill = call.giver->GetSkillByGroupID(groupID);
    if (!skill) {
        LogUtils::LogError(
            "BuffEffectTrigSkillPhaseEffect_DoEffectDoEffectmobaSkillisnull,"
            "SkillGourpID:{0},resId:{1}",
            groupID, call.giver->GetResID());
        return;
    }
    const auto* phase = skill->GetSkillDataCopy()->GetSkillPhaseDescById(phaseID);
    if (!phase) {
        LogUtils::LogError(
            "BuffEffectTrigSkillPhaseEffect_DoEffectDoEffectresSkillPhaseDescisnull,"
            "phaseID:{0},SkillGourpID:{1}",
            phaseID, groupID);
        return;
    }
    RunPhase(call, *phase, skill->GetSkillDataCopy(), call.owner);
}

void TrigSkillPhaseSearch(const Call& call) {
    if (!call.IsAdd() || !call.giver) return;
    const int phaseID = call.Param(0);
    const int groupID = call.Param(1);
    const MobaSkill* skill = call.giver->GetSkillByGroupID(groupID);
    // Without the skill, the phase comes straight from the table, whereas TrigSkillPhase gives up
    // in that case.
    const SkillDataCopy* cast = skill ? skill->GetSkillDataCopy() : nullptr;
    const auto* phase =
        cast ? cast->GetSkillPhaseDescById(phaseID) : BattleRowOf<ResSkillPhaseDescExport>(phaseID);
    if (!phase) {
        LogUtils::LogError(
            "BuffEffectTrigSkillPhaseSearchEffect_DoEffectDoEffectresSkillPhaseDescisnull,"
            "phaseID:{0},SkillGourpID:{1}",
            phaseID, groupID);
        return;
    }
    // The search starts from the owner's place and facing, although the giver counts as the
    // caster.
    PhaseSearch search;
    search.target = call.owner;
    search.center = call.owner->GetPosition();
    search.dir = call.owner->GetFaceDir();
    PooledList<BattleActor*> targets;
    call.giver->GetBattle()->GetSkillMgr()->GetSkillDamagePhaseMgr()->DoSearchTarget(
        cast, *phase, call.giver, search, *targets);
    // The targets are all gathered before the first phase runs, so what one phase does to the
    // units does not change who else is hit.
    for (BattleActor* target : *targets) RunPhase(call, *phase, cast ? cast : &kNoSkill, target);
}

void TrigPhaseDamage(const Call& call) {
    // Rows with a positive Param(1) are passed over without a log entry.
    if (!call.IsAdd() || !call.giver || call.Param(1) > 0) return;
    const auto* phase = BattleRowOf<ResSkillPhaseDescExport>(call.Param(0));
    if (!phase) {
        LogUtils::LogError(
            "BuffEffectTrigPhaseDamageEffect_DoEffect "
            "DoEffectresSkillPhaseDescisnull,phaseID:{0},SkillGourpID:{1}",
            call.Param(0), call.Param(1));
        return;
    }
    // Runs the phase only if every used slot is SET_HURT; a phase that would do more than damage
    // is skipped as a whole.
    if (IsDamageOnly(*phase)) RunPhase(call, *phase, &kNoSkill, call.owner);
}

// --- buffs ---

void AddBuff(const Call& call) {
    if (!call.IsOn() || !call.giver) return;
    // The roles are reversed: the new buff goes to the giver of this one, and the owner becomes
    // its giver. Param(1) says how often it is attached, so 0 attaches none.
    for (int i = 0; i < call.Param(1); ++i)
        call.giver->GetBuffMgr()->AttachBuff({.normalBuffId = call.Param(0),
                                              .heroBuffId = call.Param(0),
                                              .giver = call.owner,
                                              .skillTargetPos = call.owner->GetPosition()});
}

void ResetBuffLayer(const Call& call) {
    if (!call.IsAdd() || !call.giver) return;
    // Param(1) is a share per 10000 of the present layers, and adding 5000 rounds to the nearest
    // whole number: 3 layers at 5000 become 2, and 1 layer at 4000 becomes 0.
    if (Buff* buff = call.giver->GetBuffMgr()->GetBuffByGroupID(call.Param(0)))
        buff->ChangeBuffLayer((call.Param(1) * buff->GetStackAmount() + 5000) / 10000);
}

void DelBuff(const Call& call) {
    using enum BuffEffectRemoveBuffType;
    if (!call.IsAdd()) return;
    ActorBuffMgr* buffs = call.owner->GetBuffMgr();
    const int what = call.Param(1);
    // Param(0) decides how Param(1) is read: as a group, a type or a subtype. With any other value
    // nothing is removed.
    switch (static_cast<BuffEffectRemoveBuffType>(call.Param(0))) {
        case BUFFEFFCTREMOVEBUFFTYPE_GROUPID:
            return buffs->RemoveBuffByGroupId(what, call.buff);
        case BUFFEFFCTREMOVEBUFFTYPE_BUFFTYPE:
            return buffs->RemoveAllBuffByType(static_cast<BuffPropertyType>(what), call.buff);
        case BUFFEFFCTREMOVEBUFFTYPE_SUBBUFFTYPE:
            return buffs->RemoveAllBuffBySubType(static_cast<BuffPropertySubType>(what), call.buff);
    }
}

// --- skills ---

void AddAvatarSkill(const Call& call) {
    const int groupID = call.Param(0);
    // Looked up before the action is checked, because applying and undoing both need the replaced
    // skill.
    MobaSkill* skill = call.owner->GetSkillByGroupID(groupID);
    if (!skill) {
        LogUtils::LogError(
            call.IsOn() ? "BuffEffectAddAvatarSkillDoEffectsrcMobaSkillisnull,"
                          "skillGroupId:{0}"
                        : "BuffEffectAddAvatarSkillDoEffectUnDoEffectisnull,skillGroupId:{0}",
            groupID);
        return;
    }
    if (!call.IsOn()) return DropAvatarSkill(skill);
    // A skill's ID is its group times 100 plus its level, so the avatar skill starts at the level
    // of the one it replaces: group 123 at level 4 gives 12304.
    const int avatarID = call.Param(1) * 100 + skill->GetSkillLevel();
    // If the avatar skill cannot be added, the original skill stays in use and only the log tells.
    MobaSkill* avatar = call.owner->GetActorSkillMgr()->OnAddEquipSkill(avatarID);
    if (avatar)
        skill->OnAddAvatarSkill(avatar);
    else
        LogUtils::LogError(
            "BuffEffect avatarMobaSkill is Null ,avatarSkillGroupId:{0} avatarSkillId:{1}",
            call.Param(1), avatarID);
}

void DelAvatarSkill(const Call& call) {
    // Takes the same steps as undoing AddAvatarSkill, but at a trigger, so one buff can end the
    // replacement that another has made.
    if (!call.IsAdd()) return;
    if (MobaSkill* skill = call.owner->GetSkillByGroupID(call.Param(0)))
        DropAvatarSkill(skill);
    else
        LogUtils::LogError("BuffEffectDelAvatarSkillDoEffectsrcMobaSkillisNULL,{0}", call.Param(0));
}

void ClearSkillCastCnt(const Call& call) {
    if (!call.IsAdd()) return;
    // Clears the count of the skill itself, whereas DropAvatarSkill clears that of its avatar
    // skill.
    if (MobaSkill* skill = call.owner->GetSkillByGroupID(call.Param(0)))
        skill->GetMobaSkillRunStatus().m_CastCnt = 0;
    else
        LogUtils::LogError("BuffEffectClearSkillCastCntDoEffectisnull,skillGroupId:{0}",
                           call.Param(0));
}

void AddSkill(const Call& call) {
    // The same parameter names the skill in both directions, so undoing removes just the skill
    // that was added.
    if (call.IsOn())
        call.owner->GetActorSkillMgr()->AddTemporarySkill(call.Param(0));
    else
        call.owner->GetActorSkillMgr()->RemoveTemporarySkill(call.Param(0));
}

void ResetAllSkillCd(const Call& call) {
    if (call.IsOn()) call.owner->GetActorSkillMgr()->OnResetAllSkillCD(call.Param(0));
}

// --- units and the map ---

void SummonedLifeTime(const Call& call) {
    if (!call.IsAdd()) return;
    // Only summoned units have a life time to change; for other units the call is logged. The
    // giver may be null, which the log shows as 0.
    if (call.owner->IsSummoned())
        call.owner->GetActorSummonedAttr()->ChangeLifeTime(call.Param(0));
    else
        LogUtils::LogError(
            "BuffEffectSummonedLifeTime_DoEffectDoEffectisnotIsSummoned,giver:{0},owner:{1}",
            call.giver ? call.giver->GetResID() : 0, call.owner->GetResID());
}

/// Marks enemies whose current health is low enough for an execution.
void CheckBeHeadKill(const Call& call) {
    BattleActor* owner = call.owner;
    // The marks serve the skill in the R slot, so an owner without one sets none.
    if (!call.IsOn() || !owner->GetActorSkillMgr()->GetSkillByBarType(SkillBarType::SKILLBARTYPE_R))
        return;
    PooledList<BattleActor*> enemies;
    BattleMapUtils::FindMapActorsByCircle(*enemies, owner->GetBattle(), owner->GetPosition(),
                                          GetActorAttr(owner, ResAttrType::EN_ATTR_WARNRADIUS),
                                          static_cast<int>(owner->GetTeamType()),
                                          static_cast<int>(TeamLegionType::LEGION_ENEMY), true);
    // The mark is written in both directions, so a unit that has healed since the last check loses
    // it. Units outside the radius keep what they had.
    for (BattleActor* enemy : *enemies) {
        if (!enemy->IsALive()) continue;
        const int health = GetHP(enemy);
        // A hero or dogface needs only the share of its maximum health, while a monster must also
        // be below the fixed limit in Param(2). With a share worth 1000 and a limit of 800, 900
        // health marks a hero but not a monster.
        const bool isLow = health <= MathUtils::Mul(call.Param(1), GetHPMax(enemy));
        if (enemy->IsHero() || enemy->IsDogface())
            enemy->SetIsCanBeHeadKill(owner->GetTeamType(), isLow);
        else if (enemy->IsMonster())
            enemy->SetIsCanBeHeadKill(owner->GetTeamType(), isLow && health < call.Param(2));
    }
}

/// Releases the cells that the unit occupies. When undone, moves it to the middle of its cell if it
/// does not fit where it is.
void ChangeCrowdSize(const Call& call) {
    BattleActor* owner = call.owner;
    if (call.IsOn()) {
        owner->ReleaseHoldCell();
        owner->SetCrowdSize(0);
        return;
    }
    // The size has to be restored first, as the search for a fitting place uses it.
    owner->SetCrowdSize(static_cast<int8_t>(owner->GetCrowdSizeByDesc()));
    LogicVector3 position;
    // If no place is found, the unit keeps its restored size and its position but takes no cell.
    if (!BattleMapUtils::GetMapAroundLegalPos(owner->GetBattle(), owner->GetCrowdSize(),
                                              owner->GetPosition(), position, true)) {
        LogUtils::LogError("BeatBackAutoMoveNodeOnEndCalCellcannotfindlegalpositionpos:{0}",
                           owner->GetPosition());
        return;
    }
    int cellX = 0;
    int cellZ = 0;
    const MapAstarFind* cells = owner->GetBattle()->GetMapMgr()->GetMapAstarFind();
    if (!cells->GetCellIndexByPos(position, cellX, cellZ)) {
        LogUtils::LogError("BeatBackAutoMoveNodemoveoutofmap:{0}", position);
        return;
    }
    // The unit is moved before it takes the cell, so that its position and the held cell agree.
    owner->SetPosition(position, BattleActorPosChangeReason::PASSIVEMOVE);
    owner->HoldCell(cellX, cellZ, CellActorBlockType::Stop_Block);
}

// --- the team, the battle and its display ---

void AddGold(const Call& call) {
    using enum BuffEffectAddExpGoldType;
    if (!call.IsAdd()) return;
    BattleTeam* team = call.owner->GetBattleTeam();
    const auto mode = static_cast<BuffEffectAddExpGoldType>(call.Param(0));
    int gold = call.Param(1);
    // The division comes first, so only full steps of 60000 count: at 150000, a base of 100 with
    // 10 per step gives 120.
    if (mode == BUFFEFFADDEXPMONEYTYPE_GAMETIME)
        gold += call.owner->GetBattle()->GetBattleAccuTime() / 60000 * call.Param(2);
    if (mode == BUFFEFFADDEXPMONEYTYPE_10K)
        team->SetGoldAdd(gold / 10000 + 1);
    else if (mode == BUFFEFFADDEXPMONEYTYPE_DEFAULT || mode == BUFFEFFADDEXPMONEYTYPE_GAMETIME)
        team->AddGold(gold, ResMoneyAddType::RESMONEYADDTYPE_KILLMONSTER);
    BattleDisplayUtils::GetActorDispayEvent().OnAddMoney(
        call.owner->GetBattleActorExport(), team->GetTeamType(), gold,
        ResMoneyAddType::RESMONEYADDTYPE_KILLMONSTER);
}

void DropAddGold(const Call& call) {
    // Replaces the team's value instead of adding to it, so the latest buff decides.
    if (call.IsOn()) call.owner->GetBattleTeam()->SetGoldAdd(call.Param(0));
}

void ReduceTexation(const Call& call) {
    // This is a switch and not a count: a single undo returns the team to NORMAL.
    call.owner->GetBattleTeam()->SetRepaireCostExtType(call.IsOn() ? RepaireCostExtType::DOWN_ONE
                                                                   : RepaireCostExtType::NORMAL);
}

void RefreshGoodsCount(const Call& call) {
    auto* shop = call.owner->GetActorAuxSystem()->GetBattleActorUpgradeConfiguration();
    // Units without this configuration are skipped. As a merge passes IsOn too, it adds the number
    // again.
    if (call.IsOn() && shop) shop->AddRefreshNum(call.Param(0));
}

void PropDiscount(const Call& call) {
    auto* shop = call.owner->GetActorAuxSystem()->GetBattleActorUpgradeConfiguration();
    if (call.IsOn() && shop) shop->AddDiscount(call.Param(0));
}

void AddMonsterCount(const Call& call) {
    if (call.IsOn()) call.owner->GetBattle()->GetBattleSpawnMgr()->ChangeAddition(0, call.Param(0));
}

void AttachGem(const Call& call) {
    if (!call.IsOn()) return;
    // Only these four numbers are passed on; neither the owner nor the giver is named.
    const std::array<int32_t, 4> perks{call.Param(0), call.Param(1), call.Param(2), call.Param(3)};
    BattleEffect::AddBattleEffect(perks);
}

void ShapeChange(const Call& call) {
    if (call.IsOn()) ScalePlayerHero(call);
}

void AttributEffect(const Call& call) {
    // Undoing does not restore the size. It plays the buff's trigger effect instead, and only for
    // rows whose Param(0) is 0, which is also the value that leaves the hero at scale 1.
    if (call.IsOn())
        ScalePlayerHero(call);
    else if (call.Param(0) == 0)
        call.buff->GetBuffExport()->PlayTrigEffectSkillFlow();
}

}  // namespace BuffEffects
