/*
 * Answers questions about units without keeping state of its own: who may be targeted, which
 * attacks can hit whom, which unit is nearest, which AI categories a unit falls in and how two
 * units rank in a sort. The attack tests are layered: the form without a skill tries the owner's
 * automatic skills, and each skill must pass the ground and air test and then the protection test.
 * Being a valid target and being open to an attack are separate questions, so code that needs both
 * has to ask both. The searches share FindNearest, and the yes-or-no comparators share First.
 */
#include "battle/actors/BattleActorUtils.h"

#include "battle/actors/BattleActor.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/core/BattleUtils.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/casts/BattleActorSkillMgr.h"
#include "battle/skills/casts/MobaSkill.h"
#include "tables/Enumerations.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Buffs.h"
#include "tables/battle/Monsters.h"
#include "tables/battle/SkillTypes.h"

namespace {

// All three conditions must hold, so an energy attack from the target's own legion still gets
// through its magic immunity.
bool IsImmuneTo(SkillAttackType type, const BattleActor& owner, const BattleActor& target) {
    return type == SkillAttackType::ATTACK_TYPR_ENERGY && target.IsMagicImm() &&
           target.GetLegionType() != owner.GetLegionType();
}

// One buff of one of these subtypes is enough.
bool IsImpeded(const ActorBuffMgr& buffs) {
    return buffs.IsHaveBuffBySubType(BuffPropertySubType::BUFFPROPERTYSUBTYPE_DELSPEED) ||
           buffs.IsHaveBuffBySubType(BuffPropertySubType::BUFFPROPERTYSUBTYPE_SWIM) ||
           buffs.IsHaveBuffBySubType(BuffPropertySubType::BUFFPROPERTYSUBTYPE_SILENT);
}

// The filter runs after the null and living checks, so it may use the unit without testing it
// again. The result is null when the list is empty or nothing passes.
template <class Test>
BattleActor* FindNearest(const TList<BattleActor*>& list, const LogicVector3& center, Test filter) {
    BattleActor* nearest = nullptr;
    int64_t minDistanceSq = 0;
    for (BattleActor* actor : list) {
        if (!actor || !actor->IsALive() || !filter(actor)) continue;
        // Squared distances order units just as real ones do, and need no square root.
        const int64_t distanceSq = BattleUtils::GetPositionDistanceSq(center, actor->GetPosition());
        // Testing `nearest` first lets the first match in, although the minimum still holds 0.
        // With squared distances 25, 9 and 9 the second unit wins: 9 beats 25, and the later 9 is
        // skipped by `>=`. List order therefore settles ties.
        if (nearest && distanceSq >= minDistanceSq) continue;
        nearest = actor;
        minDistanceSq = distanceSq;
    }
    return nearest;
}

/// Sorts true before false.
int First(bool left, bool right) {
    // For true and false this is 0 - 1 = -1, which puts left first; for false and true it is 1,
    // and for equal flags 0.
    return static_cast<int>(right) - static_cast<int>(left);
}

}  // namespace

bool BattleActorUtils::IsTargetValid(const BattleActor* owner, BattleActor* target) {
    // Monsters never pick scouts. The owner must not be null, while a null target is simply
    // invalid.
    if (!target || (owner->IsMonster() && target->IsScout())) return false;
    return IsTargetValid(owner->GetLegionType(), target);
}

bool BattleActorUtils::IsTargetValid(LegionType viewer, BattleActor* target) {
    // These tests come before the neutral shortcut, so dead, unselectable and stealthy units are
    // invalid for the neutral legion, too.
    if (!target || !target->IsALive() || !target->CanBeSelect() ||
        target->IsInStealthByView(viewer))
        return false;
    if (viewer == LegionType::LEGION_NEUTRAL) return true;
    // Buildings go by their own spied flag instead of by the fog at this moment.
    return target->IsBuilding() ? target->IsBuildingBeSpy()
                                : target->GetFogVisibleByLegionType(viewer);
}

// One fitting automatic skill is enough. A null target is refused for each skill by the ground and
// air test, but the owner is used at once and must exist.
bool BattleActorUtils::IsCanAtkTargetByType(const BattleActor* owner, const BattleActor* target) {
    return owner->GetActorSkillMgr()->AnyAutoSkill(
        [&](const MobaSkill& skill) { return IsCanAtkTargetByType(owner, &skill, target); });
}

bool BattleActorUtils::IsCanAtkTargetByType(const BattleActor* owner, const MobaSkill* skill,
                                            const BattleActor* target) {
    // A null skill stops here, before its data is read. The restriction by type comes next and
    // refuses a null target. The owner is not checked and must not be null.
    return skill &&
           IsCanAtkTargetByType(skill->GetSkillData().GetSkillAtkActorType(), target, skill) &&
           IsCanAtkBySkillType(owner, skill, target);
}

bool BattleActorUtils::IsCanAtkTargetByType(SkillAtkActorType type, const BattleActor* target,
                                            const MobaSkill* skill) {
    if (!target) return false;
    const bool flies = target->IsFlying();
    const bool netted = target->IsInNetTrap();
    // A flying unit caught in a net can be hit by ground attacks, but not by skills.
    const bool isInReach = !flies || (netted && (!skill || skill->IsNormalSkill()));
    // Take a flying unit in a net: a ground attack hits it if it is a normal skill or comes
    // without a skill, other ground skills miss, and an air attack misses as well because the unit
    // no longer counts as airborne. Without the net only the air case of these four accepts it.
    switch (type) {
        case SkillAtkActorType::SKILLATKACTORTYPE_GROUND:
            return isInReach;
        case SkillAtkActorType::SKILLATKACTORTYPE_GROUND_BUILDING:
            return isInReach && target->IsBuilding();
        case SkillAtkActorType::SKILLATKACTORTYPE_GROUND_NOT_BUILDING:
            return isInReach && !target->IsBuilding();
        case SkillAtkActorType::SKILLATKACTORTYPE_AIR:
            return flies && !netted;
        // Types without a case have no restriction, so they hit flying units and buildings alike.
        default:
            return true;
    }
}

bool BattleActorUtils::IsCanAtkBySkillType(const BattleActor* owner, const MobaSkill* skill,
                                           const BattleActor* target) {
    if (!skill || !target) return false;
    // Immunity is tested before the buffs are fetched, so it also protects a unit that has no buff
    // manager.
    if (IsImmuneTo(skill->GetSkillAttackType(), *owner, *target)) return false;
    const ActorBuffMgr* buffs = target->GetBuffMgr();
    // Smoke and SUPERBODY are both buff effects, so without a buff manager neither can protect the
    // target.
    if (!buffs) return true;
    // Smoke stops only skills of the far kind; others reach into it.
    if (skill->GetDistanceType() == SkillDistanceType::SKILLDISTANCETYPE_FAR &&
        buffs->IsInSmokeShell())
        return false;
    // SUPERBODY turns away only skills that the AI data marks as CTR. Other skills hit a target
    // that has this buff.
    return skill->GetSkillData().GetAICastSkillType() != SkillAICastType::SKILLSUBTYPE_CTR ||
           !buffs->GetBuffByBuffEffect(BuffEffectType::BUFFEFFECTTYPE_SUPERBODY);
}

// With no skill given, the owner's own attack type and weapon decide. There is no control test
// here, as that depends on the data of a skill.
bool BattleActorUtils::IsCanAtkBySkillType(const BattleActor* owner, const BattleActor* target) {
    if (!owner || !target || IsImmuneTo(owner->GetSkillAttackType(), *owner, *target)) return false;
    return owner->GetWeaponType() != ResWeaponType::RESWEAPONTYPE_LONGDISTANCE ||
           !target->GetBuffMgr() || !target->GetBuffMgr()->IsInSmokeShell();
}

// These are the types that need the target within ground reach in IsCanAtkTargetByType. A new
// ground type has to be added in both places.
bool BattleActorUtils::IsGroundAtkByType(SkillAtkActorType type) {
    return type == SkillAtkActorType::SKILLATKACTORTYPE_GROUND ||
           type == SkillAtkActorType::SKILLATKACTORTYPE_GROUND_BUILDING ||
           type == SkillAtkActorType::SKILLATKACTORTYPE_GROUND_NOT_BUILDING;
}

bool BattleActorUtils::IsAirAtkByType(SkillAtkActorType type) {
    return type == SkillAtkActorType::SKILLATKACTORTYPE_AIR;
}

BattleActor* BattleActorUtils::GetNearestBuildByBarrackType(const BattleTeam* team,
                                                            BarracksType type,
                                                            const LogicVector3& center) {
    // Maps barracks types to unit subtypes by offset: type 1 gives kFirst + 1, which is
    // SUBTYPE_LIGHTBARRACKS, and type 2 gives the subtype after it. Both enumerations must
    // therefore list the barracks in the same order without gaps.
    constexpr int kFirst = static_cast<int>(BattleActorSubType::SUBTYPE_LIGHTBARRACKS) - 1;
    // NONE has no matching subtype, so it must not reach the offset calculation.
    if (type == BarracksType::BARRACK_NONE) return nullptr;
    return FindNearest(
        team->GetMember(BattleActorType::CAMP), center, [&](const BattleActor* camp) {
            return static_cast<int>(camp->GetActorSubType()) == kFirst + static_cast<int>(type);
        });
}

BattleActor* BattleActorUtils::GetMinNearlyActor(const TList<BattleActor*>& list,
                                                 const BattleActor* target) {
    // The target supplies the centre of the search, so without one there is no result.
    if (!target) return nullptr;
    return FindNearest(list, target->GetPosition(), [&](BattleActor* actor) {
        // Units are told apart by object ID, not by pointer.
        return actor->GetObjectID() != target->GetObjectID() && actor->CanBeSelect();
    });
}

// Works from the type alone. A new kind of building must be listed here, or it counts as no
// building.
bool BattleActorUtils::IsBattleActorTypeBuilding(BattleActorType type) {
    switch (type) {
        case BattleActorType::TOWER:
        case BattleActorType::GOLDMINE:
        case BattleActorType::BASE:
        case BattleActorType::SCENEOBJECT:
        case BattleActorType::CAMP:
        case BattleActorType::GATE:
            return true;
        default:
            return false;
    }
}

// Most categories shut out summoned units, but the hero and air tests do not look at this. A
// summoned flying monster thus matches SUMMONED and ENEMYAIR, but not MONSTER.
bool BattleActorUtils::IsAITargetType(ResActrorAITargetType type, const BattleActor* target) {
    switch (type) {
        case ResActrorAITargetType::ACTORAITARGETTYPE_ENEMYHERO:
            return target->IsHero();
        case ResActrorAITargetType::ACTORAITARGETTYPE_ENEMYDOGFACE:
            return target->IsDogface() && !target->IsSummoned();
        case ResActrorAITargetType::ACTORAITARGETTYPE_ENEMYBUILD:
            return target->IsBuilding() && !target->IsSummoned();
        case ResActrorAITargetType::ACTORAITARGETTYPE_MONSTER:
            return target->IsMonster() && !target->IsSummoned();
        case ResActrorAITargetType::ACTORAITARGETTYPE_SUMMONED:
            return target->IsSummoned();
        case ResActrorAITargetType::ACTORAITARGETTYPE_ENEMYEXCEPT_BUILD_MONSTER_GOLDMINGER:
            return !target->IsBuilding() && !target->IsGoldMiner() && !target->IsMonster() &&
                   !target->IsSummoned();
        case ResActrorAITargetType::ACTORAITARGETTYPE_ENEMYAIR:
            return target->IsFlying();
        default:
            return true;
    }
}

void BattleActorUtils::GetBelongAITargetType(const BattleActor* target,
                                             std::array<bool, 10>& types) {
    // Writes only true, so an array that is used again must be reset by the caller. The category
    // value is the index and has to stay below 10, as the access is unchecked.
    const auto set = [&types](ResActrorAITargetType type, bool belongs) {
        if (belongs) types[static_cast<size_t>(type)] = true;
    };
    set(ResActrorAITargetType::ACTORAITARGETTYPE_ALL, true);
    // A summoned unit ends here with just ALL and SUMMONED. Others can collect several categories:
    // a flying hero that is no building, monster, miner or dogface gets ENEMYHERO, ENEMYAIR and
    // the EXCEPT category besides ALL.
    if (target->IsSummoned()) return set(ResActrorAITargetType::ACTORAITARGETTYPE_SUMMONED, true);
    set(ResActrorAITargetType::ACTORAITARGETTYPE_ENEMYDOGFACE, target->IsDogface());
    set(ResActrorAITargetType::ACTORAITARGETTYPE_MONSTER, target->IsMonster());
    set(ResActrorAITargetType::ACTORAITARGETTYPE_ENEMYBUILD, target->IsBuilding());
    set(ResActrorAITargetType::ACTORAITARGETTYPE_ENEMYHERO, target->IsHero());
    set(ResActrorAITargetType::ACTORAITARGETTYPE_MINER, target->IsGoldMiner());
    set(ResActrorAITargetType::ACTORAITARGETTYPE_ENEMYEXCEPT_BUILD_MONSTER_GOLDMINGER,
        !target->IsMonster() && !target->IsBuilding() && !target->IsGoldMiner());
    set(ResActrorAITargetType::ACTORAITARGETTYPE_ENEMYAIR, target->IsFlying());
}

int BattleActorUtils::CompareDistance(const LogicVector3& from, const BattleActor* left,
                                      const BattleActor* right) {
    const int64_t leftDistanceSq = BattleUtils::GetPositionDistanceSq(from, left->GetPosition());
    const int64_t rightDistanceSq = BattleUtils::GetPositionDistanceSq(from, right->GetPosition());
    // Returns only the sign: 25 against 9 gives 1 - 0 = 1, so left goes behind. Returning the
    // 64-bit difference as an int could lose its high bits and turn the order round.
    return (leftDistanceSq > rightDistanceSq) - (leftDistanceSq < rightDistanceSq);
}

int BattleActorUtils::CompareFunc_ActorTypeHero(const BattleActor* left, const BattleActor* right) {
    return First(left->GetActorType() == BattleActorType::HERO,
                 right->GetActorType() == BattleActorType::HERO);
}

int BattleActorUtils::CompareFunc_ActorTypeDogface(const BattleActor* left,
                                                   const BattleActor* right) {
    return First(left->GetActorType() == BattleActorType::DOGFACE,
                 right->GetActorType() == BattleActorType::DOGFACE);
}

int BattleActorUtils::CompareFunc_ActorTypeBuild(const BattleActor* left,
                                                 const BattleActor* right) {
    // Asks the unit instead of comparing one type, since several types count as buildings.
    return First(left->IsBuilding(), right->IsBuilding());
}

int BattleActorUtils::CompareFunc_WaponTypeNear(const BattleActor* left, const BattleActor* right) {
    return First(left->GetWeaponType() == ResWeaponType::RESWEAPONTYPE_DISTANCE,
                 right->GetWeaponType() == ResWeaponType::RESWEAPONTYPE_DISTANCE);
}

int BattleActorUtils::CompareFunc_WaponTypeLong(const BattleActor* left, const BattleActor* right) {
    return First(left->GetWeaponType() == ResWeaponType::RESWEAPONTYPE_LONGDISTANCE,
                 right->GetWeaponType() == ResWeaponType::RESWEAPONTYPE_LONGDISTANCE);
}

int BattleActorUtils::CompareFunc_NoRdfuceProfitBuff(const BattleActor* left,
                                                     const BattleActor* right) {
    const ActorBuffMgr* leftBuffs = left->GetBuffMgr();
    const ActorBuffMgr* rightBuffs = right->GetBuffMgr();
    return leftBuffs && rightBuffs && IsImpeded(*leftBuffs) && !IsImpeded(*rightBuffs);
}

int BattleActorUtils::CompareFunc_Level(const BattleActor* left, const BattleActor* right) {
    // Lowest level first: 3 against 5 gives -2.
    return left->GetLevel() - right->GetLevel();
}

int BattleActorUtils::CompareFunc_Hp(const BattleActor* left, const BattleActor* right) {
    // Compares health in points, not as a share of the maximum, lowest first. Both units need an
    // attribute manager.
    return left->GetActorAttrMgr()->GetHP() - right->GetActorAttrMgr()->GetHP();
}
