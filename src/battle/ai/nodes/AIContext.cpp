/*
 * Answers questions about the unit that owns the tree and prepares its commands, on references
 * taken from the node input. Most queries forward to battle utilities with the owner filled in.
 * The methods that write work on the AI system: they drop or use the locked target, start battle,
 * mark a formation position or store the skill to cast. A skill is decided first and its aim is
 * read from the decision object afterwards, so these two steps must stay in this order.
 */
#include "battle/ai/nodes/AIContext.h"

#include "battle/actors/BattleActorResData.h"
#include "battle/actors/BattleActorUtils.h"
#include "battle/ai/ActorAIUtils.h"
#include "battle/ai/tree/BevNodePrecondition.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleUtils.h"
#include "battle/protocol/FrameCommands.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/casts/MobaSkill.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Buffs.h"

int AIContext::Now() const {
    return owner.GetBattle()->GetBattleAccuTime();
}

bool AIContext::IsAutoEnabled(Bev_AIAutoControlType type) const {
    return BevNodePrecondition::CheckBevBuffControl(&owner, type);
}

bool AIContext::IsTaunted() const {
    return owner.GetBuffMgr()->GetBuffCtrlEffect(BuffEffectType::BUFFEFFECTTYPE_SNEER);
}

bool AIContext::IsRevealed() const {
    // Any legion other than LEGION_JUSTICE gets LEGION_JUSTICE as its enemy, so there is no case
    // for neutral units.
    const LegionType enemy = owner.GetLegionType() == LegionType::LEGION_JUSTICE
                                 ? LegionType::LEGION_EVIL
                                 : LegionType::LEGION_JUSTICE;
    return !owner.IsInStealthByView(enemy) || owner.IsInSneer();
}

bool AIContext::IsTargetValid(BattleActor* target) const {
    return BattleActorUtils::IsTargetValid(&owner, target);
}

bool AIContext::CanHit(const BattleActor* target) const {
    // The null test lets callers pass a lock that may not exist, as LockedTargetOr() does.
    return target && BattleActorUtils::IsCanAtkTargetByType(&owner, target);
}

bool AIContext::MayAttack(BattleActor* target) const {
    return owner.TargetIsHeroIsAtk(target);
}

bool AIContext::Sees(const BattleActor* target) const {
    // Buildings count as seen without a look at the legion's vision. The target must not be null.
    return target->IsBuilding() ||
           BattleUtils::IsTargetInLegionVisual(owner.GetBattleLegion(), target);
}

bool AIContext::Touches(const BattleActor* target) const {
    return ActorAIUtils::IsActorInTargetPhysRange(&owner, target);
}

bool AIContext::IsInNormalRange(BattleActor* target) const {
    return ActorAIUtils::IsTargetInNormalAttackRange(&owner, target);
}

int64_t AIContext::SquaredDistanceTo(const LogicVector3& pos) const {
    return BattleUtils::GetPositionDistanceSq(owner.GetPosition(), pos);
}

int AIContext::TraceRadius() const {
    return owner.GetActorResData()->GetTraceRadius();
}

bool AIContext::IsWithinTrace(const LogicVector3& from, const BattleActor& target) const {
    // 64 bits keep the square from overflowing: a radius of 60000 gives 3600000000, above the
    // 32-bit maximum of 2147483647. A target exactly on the radius is outside.
    const int64_t radius = TraceRadius();
    return BattleUtils::GetPositionDistanceSq(from, target.GetPosition()) < radius * radius;
}

void AIContext::ClearInvalidLock() {
    const BattleActor* locked = ai.GetBevAFloorLockTarget();
    if (!locked) return;
    if (!locked->IsALive() || locked->GetLegionType() == owner.GetLegionType() ||
        locked->GetBuffMgr()->GetBuffCtrlEffect(BuffEffectType::BUFFEFFECTTYPE_GOD))
        ai.SetBevAFloorLockTarget(nullptr);
}

BattleActor* AIContext::LockedTargetOr(BattleActor* other) const {
    BattleActor* locked = ai.GetBevAFloorLockTarget();
    // A missing lock fails CanHit() and gives `other`, which is returned unchecked and may be
    // null.
    return !IsTaunted() && CanHit(locked) ? locked : other;
}

void AIContext::EnterBattleNear(BattleActor* target) {
    if (ai.IsInBattle() || !IsTargetValid(target)) return;
    // The target's radius extends the reach to its edge. An enter distance of 50000 and a radius
    // of 10000 give 60000, and a target at exactly that distance still starts the battle.
    const int64_t reach = owner.GetActorResData()->GetEnterBattleDistance() + target->GetRadius();
    if (reach * reach >= SquaredDistanceTo(target->GetPosition())) ai.SetEnterBattle(true);
}

void AIContext::AnchorFormation() {
    // The first mark stays until BackFormation arrives and clears it; overwriting it would let the
    // unit drift from its place with each fight.
    if (ai.IsBackFormationTrigger()) return;
    LogicVector3 pos = owner.GetPosition();
    // Takes the fight height off a flying unit: at y 32000 with a fight height of 30000, the mark
    // gets y 2000.
    if (owner.IsFlying()) pos.y -= owner.GetFightY();
    ai.SetBackFormationParam(true, pos);
}

bool AIContext::PrepareNormalSkill(BattleActor* target) {
    MobaSkill* skill = decision.DecisionSkillNormalSkill(target);
    // An empty skill is an object, not null, so both tests are needed.
    if (!skill || skill->IsEmptySkill()) return false;
    ai.SetInputParamCmdNormalSkill(skill, SkillCastInputMode::EN_SKILLINPUT_ACTOR, {}, target);
    return true;
}

bool AIContext::PrepareSkill(MobaSkill* skill) {
    if (!skill) return false;
    // Reads the aim of the latest decision, so another decision made after `skill` was chosen
    // would pair it with the wrong target.
    const SkillTriggerParam& aim = decision.GetSkillTriggerParam();
    ai.SetInputParamCmdSkill(skill, aim.inputTargetType, aim.skillCastPos, aim.targetActor);
    return true;
}

bool AIContext::DecideSkill(bool onlyCastableAnytime, BattleActor* target) {
    // The argument is evaluated before PrepareSkill() starts, so the aim read there belongs to
    // this decision.
    return PrepareSkill(decision.DecisionSkill(onlyCastableAnytime, target, 0));
}
