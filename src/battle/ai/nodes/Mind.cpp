/*
 * Answers questions about one unit for its AI and prepares its attacks. Most methods pass the
 * owner to battle helpers, while the others change state held by the AI system: the lock, the
 * battle flag, the formation position and the skill input. A skill decision leaves its aim in the
 * decision object, from where PrepareSkill copies it, so the two steps belong directly together.
 */
#include "battle/ai/nodes/Mind.h"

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

int Mind::Now() const {
    return owner.GetBattle()->GetBattleAccuTime();
}

bool Mind::IsAutoEnabled(Bev_AIAutoControlType type) const {
    return BevNodePrecondition::CheckBevBuffControl(&owner, type);
}

bool Mind::IsTaunted() const {
    return owner.GetBuffMgr()->GetBuffCtrlEffect(BuffEffectType::BUFFEFFECTTYPE_SNEER);
}

bool Mind::IsRevealed() const {
    // A unit of any legion other than LEGION_JUSTICE is checked against the view of
    // LEGION_JUSTICE.
    const LegionType enemy = owner.GetLegionType() == LegionType::LEGION_JUSTICE
                                 ? LegionType::LEGION_EVIL
                                 : LegionType::LEGION_JUSTICE;
    return !owner.IsInStealthByView(enemy) || owner.IsInSneer();
}

bool Mind::IsTargetValid(BattleActor* target) const {
    return BattleActorUtils::IsTargetValid(&owner, target);
}

bool Mind::CanHit(const BattleActor* target) const {
    return target && BattleActorUtils::IsCanAtkTargetByType(&owner, target);
}

bool Mind::MayAttack(BattleActor* target) const {
    return owner.TargetIsHeroIsAtk(target);
}

bool Mind::Sees(const BattleActor* target) const {
    // Buildings count as seen even outside the legion's vision. The target must not be null.
    return target->IsBuilding() ||
           BattleUtils::IsTargetInLegionVisual(owner.GetBattleLegion(), target);
}

bool Mind::Touches(const BattleActor* target) const {
    return ActorAIUtils::IsActorInTargetPhysRange(&owner, target);
}

bool Mind::IsInNormalRange(BattleActor* target) const {
    return ActorAIUtils::IsTargetInNormalAttackRange(&owner, target);
}

int64_t Mind::SquaredDistanceTo(const LogicVector3& pos) const {
    return BattleUtils::GetPositionDistanceSq(owner.GetPosition(), pos);
}

int Mind::TraceRadius() const {
    return owner.GetActorResData()->GetTraceRadius();
}

bool Mind::IsWithinTrace(const LogicVector3& from, const BattleActor& target) const {
    const int64_t radius = TraceRadius();
    return BattleUtils::GetPositionDistanceSq(from, target.GetPosition()) < radius * radius;
}

void Mind::ClearInvalidLock() {
    const BattleActor* locked = ai.GetBevAFloorLockTarget();
    if (!locked) return;
    // Releases the lock on a target that is dead, on the owner's side or under the GOD effect.
    if (!locked->IsALive() || locked->GetLegionType() == owner.GetLegionType() ||
        locked->GetBuffMgr()->GetBuffCtrlEffect(BuffEffectType::BUFFEFFECTTYPE_GOD))
        ai.SetBevAFloorLockTarget(nullptr);
}

BattleActor* Mind::LockedTargetOr(BattleActor* other) const {
    BattleActor* locked = ai.GetBevAFloorLockTarget();
    // CanHit is false for null, so a missing lock leads to the other target, which may itself be
    // null.
    return !IsTaunted() && CanHit(locked) ? locked : other;
}

void Mind::EnterBattleNear(BattleActor* target) {
    if (ai.IsInBattle() || !IsTargetValid(target)) return;
    // The target's radius extends the reach: 80000 + 5000 gives 85000, whose square needs 64 bits.
    // Exactly 85000 still enters battle.
    const int64_t reach = owner.GetActorResData()->GetEnterBattleDistance() + target->GetRadius();
    if (reach * reach >= SquaredDistanceTo(target->GetPosition())) ai.SetEnterBattle(true);
}

void Mind::AnchorFormation() {
    // The first position holds until the trigger is cleared, so repeated calls during a fight do
    // not move it.
    if (ai.IsBackFormationTrigger()) return;
    LogicVector3 pos = owner.GetPosition();
    // Takes the flying height off: y 30000 with a height of 20000 is stored as 10000.
    if (owner.IsFlying()) pos.y -= owner.GetFightY();
    ai.SetBackFormationParam(true, pos);
}

bool Mind::PrepareNormalSkill(BattleActor* target) {
    MobaSkill* skill = decision.DecisionSkillNormalSkill(target);
    // Without a usable skill the stored input stays as it was.
    if (!skill || skill->IsEmptySkill()) return false;
    ai.SetInputParamCmdNormalSkill(skill, SkillCastInputMode::EN_SKILLINPUT_ACTOR, {}, target);
    return true;
}

bool Mind::PrepareSkill(MobaSkill* skill) {
    if (!skill) return false;
    const SkillTriggerParam& aim = decision.GetSkillTriggerParam();
    ai.SetInputParamCmdSkill(skill, aim.inputTargetType, aim.skillCastPos, aim.targetActor);
    return true;
}

bool Mind::DecideSkill(bool onlyCastableAnytime, BattleActor* target) {
    return PrepareSkill(decision.DecisionSkill(onlyCastableAnytime, target, 0));
}
