/*
 * Decides whether a branch of a soldier's behaviour tree may run, for orders, automatic fighting,
 * healing, aircraft, shadows and air-ground switching. A check is a function over the node input,
 * bound to a tree name in kConditions, which BevDogfaceConditions hands out. Many checks also
 * write: they pick targets, end orders or store the skill and target to cast, so calling one twice
 * or moving a test can change the battle. Root checks gate a kind of order. The free and lock
 * targets that CmdAFloorAtkRoot stores in the unit's AI system are then read by the attack, skill
 * and move checks for the same order.
 */
#include <algorithm>

#include "battle/actors/ActorMgr.h"
#include "battle/actors/BattleActorResData.h"
#include "battle/actors/BattleActorUtils.h"
#include "battle/actors/kinds/Companions.h"
#include "battle/actors/kinds/FullBattleActor.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/actors/teams/BattleTeamGroup.h"
#include "battle/ai/ActorAIConfig.h"
#include "battle/ai/ActorAIUtils.h"
#include "battle/ai/nodes/AIContext.h"
#include "battle/ai/tree/BevClasses.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleUtils.h"
#include "battle/protocol/Connection.h"
#include "battle/protocol/FrameCommands.h"
#include "battle/skills/casts/BattleActorSkillMgr.h"
#include "battle/skills/casts/MobaSkill.h"
#include "battle/skills/casts/SkillTriggerParam.h"
#include "battle/skills/phases/PhaseTypes.h"
#include "battle/skills/phases/SkillUtils.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Monsters.h"
#include "tables/battle/SkillTypes.h"

// Conditions of soldiers, and of a few units that fight like them.

using Input = const BevNodeInputParam&;
using enum Bev_AIAutoControlType;

namespace {

constexpr auto kAtActor = SkillCastInputMode::EN_SKILLINPUT_ACTOR;
constexpr auto kAtPos = SkillCastInputMode::EN_SKILLINPUT_POS;
constexpr auto kCastSkill = Bev_Command::BEVCMD_CASTSKILL;

// --- states ---

bool Always(Input) {
    return true;
}
bool DeBuff(Input input) {
    return input.owner->IsInDeBuff();
}
bool SoftBuff(Input input) {
    return input.owner->IsInSoftBuff();
}

// --- orders to move, pick up items and take refuge ---

bool CmdMovePosRoot(Input input) {
    // Tests the order alone. CmdMovePos adds whether the unit can move now, so a unit that is held
    // in place still has its order recognised here.
    return AIContext(input).ai.IsBevMoveForwardTrigger();
}
bool CmdMovePos(Input input) {
    return AIContext(input).ai.IsBevMoveForwardTrigger() && input.owner->IsCanCmdMove();
}
bool CmdPickEquipment(Input input) {
    return AIContext(input).ai.GetCmdPickItemTrigger();
}
// A unit in sneer does not take refuge even when the trigger is set. CmdRefuedMoveToSpring does
// not repeat that test.
bool CmdRefuedRoot(Input input) {
    const AIContext context(input);
    return context.owner.IsALive() && !context.owner.IsInSneer() &&
           context.records.refugeToSpring.bTrigger;
}

class CmdRefuedMoveToSpring : public BevNodePrecondition {
  public:
    // Default distance from the spring within which the walk is over. It is squared before the
    // comparison, and kSpringFields lets it be set by name.
    int64_t m_EnterSpringDis = 80000;

    // True while the unit is farther from its team's recover point than m_EnterSpringDis. With the
    // default, 80001 still walks and 80000 does not. A team without a recover point gives false,
    // and that test has to stand before the position is read.
    bool ExternalCondition(Input input) override {
        const AIContext context(input);
        const BattleActor* spring = context.owner.GetBattleTeam()->GetRecoverPoint();
        return context.owner.IsALive() && context.records.refugeToSpring.bTrigger && spring &&
               context.SquaredDistanceTo(spring->GetPosition()) > Square(m_EnterSpringDis);
    }
    // Adds nothing to the visitor: the only field is a setting that ExternalCondition reads and
    // does not change.
    void State(StateVisitor&) const override {}
};

// --- orders to attack ---

/// The target of the order, or the current target when the unit cannot attack that one.
BattleActor* OrderedTarget(const AIContext& context) {
    // The result can still be null or invalid, because the fallback is returned as it is. The
    // callers test it with IsTargetValid before they use it.
    BattleActor* target = context.ai.GetAttackTarget();
    return target && BattleActorUtils::IsCanAtkBySkillType(&context.owner, target)
               ? target
               : context.Target();
}

// Clears the trigger, after which CmdAtkRoot fails until it is set again. The result is always
// false, so a check can end the order and fail in one return statement.
bool EndAttackOrder(AIContext& context) {
    context.ai.SetBevAttackTrigger(false);
    return false;
}

// Gate for an attack order. Only a valid target that the unit may not attack blocks it. An invalid
// target passes, and ending the order is left to CmdAtkMove, CmdNunAtkMove and CmdAtkNoTarget.
bool CmdAtkRoot(Input input) {
    AIContext context(input);
    BattleActor* target = context.ai.GetAttackTarget();
    if (!context.ai.IsBevAttackTrigger()) return false;
    if (context.IsTargetValid(target) && !context.MayAttack(target)) return false;
    context.EnterBattleNear(target);
    return true;
}

// PrepareNormalSkill comes last because it acts on the decision: the earlier tests must have
// accepted the target before an attack is prepared.
bool CmdAtkAtk(Input input) {
    AIContext context(input);
    if (!context.owner.IsCanCastAINormalSkill()) return false;
    BattleActor* target = OrderedTarget(context);
    return context.IsTargetValid(target) && context.MayAttack(target) &&
           context.PrepareNormalSkill(target);
}

// Decides on a skill first and then checks its reach, so a skill that is out of reach gives false
// and is not prepared.
bool CmdAtkSkill(Input input) {
    AIContext context(input);
    if (!context.owner.IsCanCastAISkill()) return false;
    BattleActor* target = OrderedTarget(context);
    if (!context.IsTargetValid(target) || !context.MayAttack(target) || !context.ai.IsInBattle())
        return false;
    MobaSkill* skill = context.decision.DecisionSkill(false, target, 0);
    if (!skill) return false;
    // Gap from the unit to the target's edge, at least 0. At distance 30000 and target radius 5000
    // the gap is 25000, so a skill that reaches 25000 passes and one that reaches 24999 fails. At
    // distance 3000 the difference is -2000 and becomes 0.
    const int gap = std::max(
        0, BattleUtils::GetBattleActorDistance(&context.owner, target) - target->GetRadius());
    // A skill cast on the unit itself needs no reach, so its distance is not compared.
    if (skill->GetSkillTargetType() != SkillTargetType::SKILL_TARGETTYPE_SELF &&
        skill->GetAttackDistance(nullptr) < gap)
        return false;
    return context.PrepareSkill(skill);
}

// True while the unit has to walk closer. Arriving in range gives false but keeps the order, so
// the attack can follow; the order ends only when the target from OrderedTarget is invalid.
bool CmdAtkMove(Input input) {
    AIContext context(input);
    if (!context.owner.IsCanCmdMove()) return false;
    BattleActor* target = OrderedTarget(context);
    if (!context.IsTargetValid(target)) return EndAttackOrder(context);
    return !ActorAIUtils::IsTargetInAttackRange(&context.owner, target) && !context.Touches(target);
}

// Stricter than CmdAtkMove: it looks only at the ordered target, without falling back to the
// current one, and it ends the order on arrival as well as when the target is invalid or out of
// sight. A unit that cannot move fails first and keeps its order.
bool CmdNunAtkMove(Input input) {
    AIContext context(input);
    if (!context.owner.IsCanCmdMove()) return false;
    BattleActor* target = context.ai.GetAttackTarget();
    const bool shouldMove = context.IsTargetValid(target) && context.Sees(target) &&
                            !context.Touches(target) && !context.IsInNormalRange(target);
    return shouldMove || EndAttackOrder(context);
}

// True when the ordered target is valid and visible but the unit can neither hit it nor find a
// skill for it. A target that is invalid, hidden or not to be attacked ends the order.
bool CmdAtkNoTarget(Input input) {
    AIContext context(input);
    if (!context.owner.IsCanCmdMove()) return false;
    BattleActor* target = context.ai.GetAttackTarget();
    if (!context.IsTargetValid(target) || !context.MayAttack(target) || !context.Sees(target))
        return EndAttackOrder(context);
    // DecisionSkill is only asked whether a skill exists. Nothing is prepared here, and it does
    // not run at all if the unit can hit the target.
    return !context.CanHit(target) && !context.decision.DecisionSkill(false, target, 0);
}

// Reads the team without a null test, so the owner must have one. SwitchActorMoveTypeToAir tests
// for the team before it calls this.
bool IsInAITeam(const BattleActor& owner) {
    return !owner.GetBattleTeam()->IsPlayer();
}

// Applies to long-distance units of AI teams that are not monsters. It holds while their ordered
// target is invalid or out of attack range.
bool AIAtackDefend(Input input) {
    const AIContext context(input);
    if (!IsInAITeam(context.owner) || context.owner.IsMonster() ||
        context.owner.GetWeaponType() != ResWeaponType::RESWEAPONTYPE_LONGDISTANCE)
        return false;
    BattleActor* target = context.ai.GetAttackTarget();
    return !context.IsTargetValid(target) ||
           !ActorAIUtils::IsTargetInAttackRange(&context.owner, target);
}

bool AISpwanBackTeam(Input input) {
    const AIContext context(input);
    return IsInAITeam(context.owner) && !context.owner.IsMonster() &&
           context.ai.GetSpawnBackTeamTrigger();
}

// --- orders to move and attack on the way ---

constexpr int kSearchInterval = 1000;  ///< ms
// Milliseconds from the end of one chase to the earliest start of the next.
constexpr int kChasePause = 4000;
// Limits are kept squared to match the squared distances they are compared with. 600000 squared is
// 360000000000, which does not fit in 32 bits, hence int64_t.
constexpr int64_t kNearOrderSqr = Square(600000);
constexpr int64_t kNearGroupSqr = Square(800000);
constexpr int64_t kMaxChaseSqr = Square(600000);

bool CmdAFloorRoot(Input input) {
    return AIContext(input).ai.IsBevAFloorTrigger();
}
// Does not look at the order itself; CmdAFloorRoot is the check that tests its trigger.
bool MayCmdMove(Input input) {
    return input.owner->IsCanCmdMove();
}

/// Limits how far units of AI teams chase a target.
bool CheckAIChase(AIContext& context, const BattleActor& target) {
    // The chase state in the AI system is a start position, a running flag and an end time. A call
    // may start a chase, let it go on or end it, so run this only for a target that the unit would
    // really attack.
    ActorAISystem& ai = context.ai;
    // A target near the ordered position is part of the order and not a chase. It is allowed
    // without touching the chase state.
    if (BattleUtils::GetPositionDistanceSq(target.GetPosition(), ai.GetBevAFloorTargetPos()) <
        kNearOrderSqr)
        return true;
    const BattleTeamGroup* group = context.owner.GetBattleTeamGroup();
    if (!group) return true;
    // Chasing needs the unit to be near its group. Beyond 800000 this block is skipped and the
    // code below ends the chase, even one that has just begun.
    if (context.SquaredDistanceTo(group->GetNearestActorPosToAVGPos()) <= kNearGroupSqr) {
        if (!ai.GetBevAFloorIsStartChase()) {
            // If the last chase ended at 10000, a call at 13999 is refused and a call at 14000
            // starts a new chase from where the unit stands.
            if (context.Now() - ai.GetBevAFloorLastChaseEndTime() < kChasePause) return false;
            ai.SetBevAFloorChaseStartPos(context.owner.GetPosition());
            ai.SetBevAFloorStartChase(true);
            return true;
        }
        // The length of a chase is measured from where it started, not from the group. Up to
        // 600000 it goes on; past that it falls through to the end of the chase.
        if (context.SquaredDistanceTo(ai.GetBevAFloorChaseStartPos()) <= kMaxChaseSqr) return true;
    }
    // Also reached when no chase is running but the unit is far from its group. The end time is
    // then set again, so the pause counts from the latest such call.
    ai.SetBevAFloorLastChaseEndTime();
    ai.SetBevAFloorStartChase(false);
    return false;
}

// Finds what to fight on the way. The free target is the enemy that was met and the lock target is
// the one being fought; both live in the AI system between calls. A known enemy is kept between
// searches, the lock target is preferred if it can be hit, and battle is entered only after the
// attack and chase limits agree.
bool CmdAFloorAtkRoot(Input input) {
    AIContext context(input);
    ActorAISystem& ai = context.ai;
    BattleActor* enemy = ai.GetBevAFloorFreeTarget();
    if (enemy && enemy->GetLegionType() == context.owner.GetLegionType())
        ai.SetBevAFloorFreeTarget(nullptr);
    // The interval holds back searches only while an enemy is known. After a search at 5000, a
    // call at 6000 keeps the enemy and one at 6001 searches again. With no enemy, every call
    // searches.
    if (!enemy || context.Now() - ai.GetBevAFloorSearchTargetTime() > kSearchInterval) {
        ai.SetBevAFloorSearchTargetTime(context.Now());
        enemy = context.vision.GetAFloorNearestEnemy(ai.IsPlayerOpBevAFloor());
        // Leaves before anything is stored, so the earlier free and lock targets stay as they
        // were.
        if (enemy && !context.MayAttack(enemy)) return false;
        if (enemy) {
            ai.SetBevAFloorFreeTarget(enemy);
            // A newly found enemy replaces the lock target as well, and the vision gets the same
            // target, so later checks agree on whom to fight.
            ai.SetBevAFloorLockTarget(enemy);
            context.vision.LockTarget(enemy, AILockTargetType::LOCK_NORMAL);
        }
    }
    // Must come before the lock target is read, or a stale lock could win over the enemy that was
    // just found.
    context.ClearInvalidLock();
    BattleActor* target = ai.GetBevAFloorLockTarget();
    if (!context.CanHit(target)) {
        // Neither target can be hit. Dropping the free target makes the next call search at once
        // instead of waiting for the interval.
        if (!context.CanHit(enemy)) {
            ai.SetBevAFloorFreeTarget(nullptr);
            return false;
        }
        target = enemy;
    }
    if (!context.MayAttack(target)) return false;
    // CheckAIChase writes chase state, so it runs after MayAttack has passed and only for AI
    // teams. Units of player teams have no chase limit.
    if (IsInAITeam(context.owner) && !CheckAIChase(context, *target)) return false;
    context.EnterBattleNear(target);
    return true;
}

/// The locked target if the unit can hit it, else the enemy that it has met.
BattleActor* GetAttackMoveTarget(AIContext& context) {
    // Stale locks are removed first. The free target is returned untested and can be null, so
    // callers check the result with IsTargetValid.
    context.ClearInvalidLock();
    BattleActor* locked = context.ai.GetBevAFloorLockTarget();
    return context.CanHit(locked) ? locked : context.ai.GetBevAFloorFreeTarget();
}

bool CmdAFloorAtkAtk(Input input) {
    AIContext context(input);
    if (!context.owner.IsCanCastAINormalSkill()) return false;
    BattleActor* target = GetAttackMoveTarget(context);
    if (!context.IsTargetValid(target) || !context.MayAttack(target)) return false;
    MobaSkill* skill = context.decision.DecisionSkillNormalSkill(target);
    // A skill can be chosen and still be empty, or the target can be beyond normal range. In both
    // cases nothing is stored, which leaves room for CmdAFloorAtkMove to close in.
    if (!skill || skill->IsEmptySkill() || !context.IsInNormalRange(target)) return false;
    context.ai.SetInputParamCmdNormalSkill(skill, kAtActor, {}, target);
    return true;
}

// Takes the locked target as long as it is alive, without the CanHit test that GetAttackMoveTarget
// applies. DecideSkill then judges whether a skill suits it.
bool CmdAFloorAtkSkill(Input input) {
    AIContext context(input);
    if (!context.owner.IsCanCastAISkill()) return false;
    BattleActor* locked = context.ai.GetBevAFloorLockTarget();
    BattleActor* target =
        locked && locked->IsALive() ? locked : context.ai.GetBevAFloorFreeTarget();
    return context.IsTargetValid(target) && context.MayAttack(target) && context.ai.IsInBattle() &&
           context.DecideSkill(false, target);
}

bool CmdAFloorAtkMove(Input input) {
    AIContext context(input);
    if (!context.owner.IsCanCmdMove()) return false;
    BattleActor* target = GetAttackMoveTarget(context);
    // Forgetting both targets makes CmdAFloorAtkRoot search again on its next call, whatever the
    // search interval says.
    if (!context.IsTargetValid(target)) {
        context.ai.SetBevAFloorFreeTarget(nullptr);
        context.ai.SetBevAFloorLockTarget(nullptr);
        return false;
    }
    // False once the unit touches the target or has it in normal range, because there is nothing
    // left to walk for.
    return !context.Touches(target) && !context.IsInNormalRange(target);
}

// Finds another enemy while the locked target is valid and in sight. A free target that can be hit
// is enough; otherwise it searches, without regard to the search interval. The lock target of the
// order is kept, and only the free target and the vision's lock change.
bool CantNotAtkTarget(Input input) {
    AIContext context(input);
    BattleActor* locked = context.ai.GetBevAFloorLockTarget();
    if (!context.owner.IsCanCmdMove() || !context.ai.IsBevAFloorTrigger() ||
        !context.IsTargetValid(locked) || !context.Sees(locked))
        return false;
    if (context.CanHit(context.ai.GetBevAFloorFreeTarget())) return true;
    BattleActor* enemy = context.vision.GetAFloorNearestEnemy(context.ai.IsPlayerOpBevAFloor());
    if (!enemy) return false;
    context.ai.SetBevAFloorFreeTarget(enemy);
    context.vision.LockTarget(enemy, AILockTargetType::LOCK_NORMAL);
    return true;
}

// --- healers ---

bool CmdAFloorNunRoot(Input input) {
    return AIContext(input).vision.GetHPNotFullFriend();
}
bool NunSkill(Input input) {
    AIContext context(input);
    // The first argument follows the battle state, true out of battle and false in it, as in
    // Skill. No target is passed in.
    return context.owner.IsCanCastAISkill() &&
           context.DecideSkill(!context.ai.IsInBattle(), nullptr);
}
bool SkillNunSeekTarget(Input input) {
    const AIContext context(input);
    return context.owner.IsCanAIMove() && context.decision.DecisionSkillSeekTarget();
}

// --- orders to cast ---

/// The skill of a pending cast order, or null.
MobaSkill* OrderedSkill(const AIContext& context) {
    // An order counts whether it came this frame or was delayed from an earlier one. Normal
    // attacks and passive skills are not cast by order, so they yield null.
    const ActorAICmdSystem& orders = context.ai.m_ActorAICmdSystem;
    if (!orders.HasCurFrameCmd(kCastSkill) && !orders.HasDelayFrameCmd(kCastSkill)) return nullptr;
    MobaSkill* skill = context.records.cmdCastSkillParam->mobaSkill;
    return skill && !skill->IsNormalSkillType() && !skill->IsPassiveSkill() ? skill : nullptr;
}

// The cast check returns a code in which 0 means allowed. A null skill fails here, so callers may
// dereference the skill once this has passed.
bool MayCastOnOrder(const AIContext& context, MobaSkill* skill) {
    return skill && static_cast<int>(context.owner.IsCanCastCmdSkill(skill)) == 0;
}

// Judges the skill against the target, position and input mode stored in the order. A call may
// draw a random number, so the number of calls and their place are part of the battle's outcome.
SkillCastStatus StatusOfOrder(const AIContext& context, const MobaSkill& skill) {
    const CmdCastSkillParam order = *context.records.cmdCastSkillParam;
    return context.decision.IsSkillCanUseEx(order.lockTarget, skill.GetSkillID(),
                                            order.skillCastPos, order.inputTargeType);
}

bool CmdSkillRoot(Input input) {
    return OrderedSkill(AIContext(input));
}

bool CmdSkill(Input input) {
    const AIContext context(input);
    MobaSkill* skill = OrderedSkill(context);
    // Copied before the skill is tested, so the record must exist even when no cast order is
    // pending.
    const CmdCastSkillParam order = *context.records.cmdCastSkillParam;
    // The order of these tests matters. MayCastOnOrder rules out a null skill before it is
    // dereferenced, and the status comes last, so an order refused earlier draws no random number.
    if (!MayCastOnOrder(context, skill) ||
        (order.lockTarget && !context.MayAttack(order.lockTarget)) ||
        StatusOfOrder(context, *skill) != SkillCastStatus::OK)
        return false;
    context.ai.SetInputParamCmdSkill(skill, order.inputTargeType, order.skillCastPos,
                                     order.lockTarget);
    return true;
}

// True if the unit only has to come closer to cast. The order is kept while both status calls
// report that distance is what is missing. A skill that may not be cast right now gives false
// without dropping the order.
bool CmdSkillMove(Input input) {
    const AIContext context(input);
    MobaSkill* skill = OrderedSkill(context);
    if (!MayCastOnOrder(context, skill)) return false;
    // Do not merge these calls: each may draw a random number, so the battle would change.
    if (StatusOfOrder(context, *skill) != SkillCastStatus::OK &&
        StatusOfOrder(context, *skill) == SkillCastStatus::DISTANCE_NOTENOUGH)
        return true;
    // Reached with any other result, including OK on the first call, and drops the delayed order
    // so that it is not tried again.
    context.ai.m_ActorAICmdSystem.RemoveDelayCmd(kCastSkill);
    return false;
}

// --- automatic behaviour ---

bool AtkAutoRoot(Input input) {
    const AIContext context(input);
    // Null asks the vision about the unit's own current target. Once that has passed, Target() can
    // be used without another null test.
    return context.vision.IsTargetValid(nullptr) && context.MayAttack(context.Target());
}

bool Skill(Input input) {
    // Cheap way out before the context is built, for units that have never had an automatic skill.
    if (!input.owner->GetActorSkillMgr()->HasEverHadAutoSkills()) return false;
    AIContext context(input);
    return context.IsAutoEnabled(BEV_AUTO_CASTSKILL) && context.owner.IsCanCastAISkill() &&
           context.DecideSkill(!context.ai.IsInBattle(), context.Target());
}

/// In and out of combat. Prefers the unit that the player tapped.
bool NotBattleSkill(Input input) {
    AIContext context(input);
    if (!context.IsAutoEnabled(BEV_AUTO_CASTSKILL)) return false;
    // A dead unit must not stay preferred, so the tapped target is forgotten before any skill is
    // chosen for it.
    if (context.ai.lockTrget && !context.ai.lockTrget->IsALive()) context.ai.lockTrget = nullptr;
    MobaSkill* skill = nullptr;
    // Two attempts: first a skill for the tapped unit and, if there is none, a skill for the
    // current target.
    if (context.ai.lockTrget) skill = context.decision.DecisionSkill(true, context.ai.lockTrget, 1);
    if (!skill) skill = context.decision.DecisionSkill(true, context.Target(), 0);
    if (!skill) return false;
    // The decision may settle on a target other than the one passed in, so that one is checked. A
    // null target is accepted, since not every skill needs an actor.
    BattleActor* target = context.decision.GetSkillTriggerParam().targetActor;
    return (!target || context.MayAttack(target)) && context.PrepareSkill(skill);
}

bool SkillSeekTarget(Input input) {
    AIContext context(input);
    if (!context.IsAutoEnabled(BEV_AUTO_SKILLSEEKTARGET) || !context.owner.IsCanAIMove() ||
        !context.decision.DecisionSkillSeekTarget())
        return false;
    const BattleActor* target = context.decision.GetSkillTriggerParam().targetActor;
    // A unit that is already due back in formation may leave only for a target within trace of its
    // position there, and a skill without a target actor does not count. Otherwise the formation
    // is anchored and the unit may go.
    if (context.ai.IsBackFormationTrigger())
        return target && context.IsWithinTrace(context.ai.GetBackFormationPos(), *target);
    context.AnchorFormation();
    return true;
}

// True if the unit should walk to an enemy for a normal attack. It fails when the unit already
// touches the target or has it in range, and when the normal skill against it is empty.
bool SeekTarget(Input input) {
    AIContext context(input);
    if (!context.IsAutoEnabled(BEV_AUTO_SEEKTARGET) || !context.IsRevealed() ||
        !context.owner.IsCanAIMove() || !context.vision.IsTargetValid(nullptr))
        return false;
    // A taunted unit keeps its lock, so the taunt is not undone by the cleanup.
    if (!context.IsTaunted()) context.ClearInvalidLock();
    BattleActor* target = context.LockedTargetOr(context.Target());
    if (!context.MayAttack(target) || ActorAIUtils::IsNormalSkillEmpty(&context.owner, target) ||
        context.Touches(target) || context.IsInNormalRange(target))
        return false;
    // Has to run before the next line, which measures the trace from the formation position.
    context.AnchorFormation();
    return context.IsWithinTrace(context.ai.GetBackFormationPos(), *target);
}

bool NormalSkill(Input input) {
    AIContext context(input);
    // Most frames are between two attacks. Then only a locked target needs to be checked.
    if (!context.ai.GetBevAFloorLockTarget() &&
        context.owner.GetActorSkillMgr()->AreNormalSkillsCoolingDown())
        return false;
    if (!context.IsAutoEnabled(BEV_AUTO_NORMALSKILL) || !context.IsRevealed() ||
        !context.owner.IsCanCastAINormalSkill() || !context.vision.IsTargetValid(nullptr) ||
        !context.MayAttack(context.Target()))
        return false;
    // As in SeekTarget, a taunt protects the lock from being cleared.
    if (!context.IsTaunted()) context.ClearInvalidLock();
    BattleActor* const ownTarget = context.Target();  // checked above
    BattleActor* target = context.LockedTargetOr(ownTarget);
    // A locked target that is no longer valid must not cost the unit its attack, so it falls back
    // to its own target.
    if (target != ownTarget && !context.IsTargetValid(target)) target = ownTarget;
    // The own target passed MayAttack above; only a different, locked one still needs that test.
    return (target == ownTarget || context.MayAttack(target)) && context.PrepareNormalSkill(target);
}

bool BackFormation(Input input) {
    const AIContext context(input);
    if (!context.IsAutoEnabled(BEV_AUTO_BACKFORMATIONPOS) || !context.owner.IsCanAIMove() ||
        !context.ai.IsBackFormationTrigger())
        return false;
    const LogicVector3 pos = context.ai.GetBackFormationPos();
    // A valid target within trace of the formation position keeps the unit fighting instead of
    // walking back.
    if (context.vision.IsTargetValid(nullptr) && context.IsWithinTrace(pos, *context.Target()))
        return false;
    // Compares positions exactly, so the walk back ends only on the very spot.
    return pos != context.owner.GetPosition();
}

// For flying units only. It asks IsCanCmdMove, where BackFormation asks IsCanAIMove, and has a
// trigger of its own.
bool AtkBackFormation(Input input) {
    const AIContext context(input);
    return context.IsAutoEnabled(BEV_AUTO_BACKFORMATIONPOS) && context.owner.IsFlying() &&
           context.owner.IsCanCmdMove() && context.ai.IsAtkBackFormationTrigger();
}

bool AutoMovePos(Input input) {
    const AIContext context(input);
    return context.ai.GetBevMoveToBuildingTrigger() && context.owner.IsCanAIMove();
}

/// True until the wall is near.
bool DirectionalMove(Input input) {
    const AIContext context(input);
    const BattleActor* base = context.Target();
    // Only a living base can stop the walk. With no target, or a target of another kind, the unit
    // goes on.
    if (!base || base->GetActorType() != BattleActorType::BASE || !base->IsALive()) return true;
    // With an enter-battle distance of 90000 and a base radius of 20000 the limit is 110000: at
    // 110001 the unit walks on, at 110000 it stops.
    return context.owner.GetActorResData()->GetEnterBattleDistance() + base->GetRadius() <
           BattleUtils::GetBattleActorDistance(&context.owner, base, true);
}

// A taunted unit does not flee, even with the escape trigger set.
bool Escape(Input input) {
    const AIContext context(input);
    return context.IsAutoEnabled(BEV_AUTO_ESCAPE) && !context.IsTaunted() &&
           context.owner.IsCanAIMove() && context.records.escapeParam.bTrigger;
}

bool KeepAtkDistance(Input input) {
    const AIContext context(input);
    return context.IsAutoEnabled(BEV_AUTO_KEEPATKDISTANCE) && context.owner.IsCanAIMove() &&
           context.ai.IsBevKeepAtkDistanceTrigger();
}

bool MoveOut(Input input) {
    const AIContext context(input);
    return context.owner.IsCanAIMove() && context.records.moveOutParamParam.trigger;
}

// --- special units ---

constexpr int kArrivalDistance = 10001;
// Part of the normal attack range that BackMotherShip does not count towards how far an aircraft
// may fight from its ship.
constexpr int kInsideRange = 20000;
// Skill ids that PrepareMoveTypeSkill looks up among the unit's skills. A unit without the skill
// cannot switch.
constexpr int kToAirSkill = 130801109;
constexpr int kToGroundSkill = 130801009;
// Shortest ordered trip for which a unit takes off, squared.
constexpr int64_t kMinFlightSqr = Square(900000);

// The comparison is strict, so a distance of 10000 has arrived and 10001 has not. Without an owner
// there is nothing left to scout and the check passes.
bool ScoutCheck(Input input) {
    return !input.owner ||
           BattleUtils::GetBattleActorDistance(
               input.owner, AsFullActor(input.owner)->GetExtraMovPoint()) < kArrivalDistance;
}

// Treats a dead caller like a missing one, so aircraft need only one null test.
BattleActor* GetAliveCaller(const BattleActor& owner) {
    BattleActor* caller = owner.GetCallerActor();
    return caller && caller->IsALive() ? caller : nullptr;
}

/// Also destroys an aircraft without a mother ship.
bool BackMotherShip(Input input) {
    const AIContext context(input);
    const BattleActor* caller = GetAliveCaller(context.owner);
    if (!caller) {
        // This check acts on the battle: merely evaluating it removes an aircraft whose ship is
        // dead or missing.
        context.owner.OnSuicide(nullptr, true);
        return false;
    }
    if (!context.owner.IsCanAIMove() || context.owner.IsInSneer()) return false;
    if (context.vision.IsTargetValid(nullptr)) {
        BattleActor* target = context.Target();
        const int range = ActorAIUtils::GetActorNormalAttackRange(&context.owner, target);
        // Distance is measured from the ship, not from the aircraft. With a minimum follow
        // distance of 50000 and a range of 35000, reach is 65000: a target at 64999 is still
        // fought, one at 65000 sends the aircraft home. A range of 15000 adds nothing, so reach
        // stays 50000.
        const int reach =
            context.owner.GetBattleTeam()->GetActorAIConfig()->GetFollowDistanceMin() +
            std::max(0, range - kInsideRange);
        if (BattleUtils::GetBattleActorDistance(caller, target) < reach) return false;
    }
    // Without this, AircraftSeekTarget could still prefer the old target over the way home.
    context.ai.SetBevAFloorLockTarget(nullptr);
    return true;
}

/// Aircraft attack the target of their mother ship's order.
void FollowCallersOrder(const AIContext& context, const BattleActor& caller) {
    // The ship's target overwrites both locks on each call while its attack order lasts. Without
    // such an order the aircraft keeps the targets it has.
    const ActorAISystem& orders = *caller.GetAISystem();
    if (!orders.IsBevAttackTrigger()) return;
    context.vision.LockTarget(orders.GetAttackTarget(), AILockTargetType::LOCK_NORMAL);
    context.ai.SetBevAFloorLockTarget(orders.GetAttackTarget());
}

bool AircraftNormalSkill(Input input) {
    AIContext context(input);
    const BattleActor* caller = GetAliveCaller(context.owner);
    if (!caller || !context.IsAutoEnabled(BEV_AUTO_NORMALSKILL) || !context.IsRevealed() ||
        !context.owner.IsCanCastAINormalSkill())
        return false;
    // Must precede the validity test, which then judges the target of the ship's order and not an
    // older one.
    FollowCallersOrder(context, *caller);
    return context.vision.IsTargetValid(nullptr) && context.PrepareNormalSkill(context.Target());
}

bool AircraftSeekTarget(Input input) {
    AIContext context(input);
    const BattleActor* caller = GetAliveCaller(context.owner);
    if (!caller || !context.IsAutoEnabled(BEV_AUTO_SEEKTARGET) || !context.IsRevealed() ||
        !context.owner.IsCanAIMove())
        return false;
    FollowCallersOrder(context, *caller);
    context.ClearInvalidLock();
    BattleActor* locked = context.ai.GetBevAFloorLockTarget();
    // The lock counts only while it can be hit; otherwise the aircraft seeks its own current
    // target.
    BattleActor* target = context.CanHit(locked) ? locked : context.Target();
    return context.vision.IsTargetValid(target) &&
           !ActorAIUtils::IsNormalSkillEmpty(&context.owner, target ? target : context.Target()) &&
           !context.Touches(target) && !context.IsInNormalRange(target);
}

// Aims at the nearest enemy base and needs it alive. The first argument to DecideSkill is fixed to
// false, whatever the battle state.
bool SkillBirthCastSkill(Input input) {
    AIContext context(input);
    BattleActor* base = ActorAIUtils::GetNearstOppBase(&context.owner);
    return base && base->IsALive() && context.DecideSkill(false, base);
}

/// Prepares the skill that switches a unit between air and ground.
bool PrepareMoveTypeSkill(const AIContext& context, int skillID) {
    MobaSkill* skill = nullptr;
    // The id alone is not enough: the skill must also have the cast condition for a change of move
    // type. If several match, the last one in the list is used.
    for (MobaSkill* candidate : context.owner.GetActorSkillMgr()->GetAllSkillsList())
        if (candidate->GetSkillID() == skillID &&
            candidate->GetSkillData().GetTrigCastCondType() ==
                SkillTrigCastCondType::SKILLTRIGCONDTYPE_CASTMOVETYPECHANGE)
            skill = candidate;
    // The switch is cast where the unit stands, with the unit itself as target, so both the
    // usability test and the stored input use its own position.
    const LogicVector3 pos = context.owner.GetPosition();
    if (!skill || !context.decision.IsSkillCanUse(nullptr, skillID, pos, kAtPos)) return false;
    context.ai.SetInputParamCmdSkill(skill, kAtPos, pos, &context.owner);
    return true;
}

bool SwitchActorMoveTypeToAir(Input input) {
    const AIContext context(input);
    // The team is tested before IsInAITeam, which dereferences it. Only ground units of AI teams
    // that are out of battle go on.
    if (context.owner.GetActorMoveType() != ResActorMoveType::ACTORMOVETYPE_GROUND ||
        !context.owner.GetBattleTeam() || !IsInAITeam(context.owner) || context.ai.IsInBattle())
        return false;
    const bool hasMoveOrder = context.ai.IsBevMoveForwardTrigger();
    // A living target keeps the unit on the ground unless it has a move order, which takes
    // precedence.
    if (!hasMoveOrder && context.Target() && context.Target()->IsALive()) return false;
    if (hasMoveOrder || context.ai.IsBevAFloorTrigger()) {
        const LogicVector3 pos = hasMoveOrder ? context.records.moveForwardParam.targetPos
                                              : context.ai.GetBevAFloorTargetPos();
        // Short trips are walked: an order 899999 away does not trigger the flight, one 900000
        // away does. Without any order this test is skipped and the unit may take off.
        if (context.SquaredDistanceTo(pos) < kMinFlightSqr) return false;
    }
    return PrepareMoveTypeSkill(context, kToAirSkill);
}

bool SwitchActorMoveTypeToCanAttackTarget(Input input) {
    const AIContext context(input);
    if (!IsInAITeam(context.owner)) return false;
    // An attack order decides the target alone. Without one, the lock target is tried, then the
    // current target, then whatever the vision finds suitable.
    BattleActor* target = context.ai.IsBevAttackTrigger() ? context.ai.GetAttackTarget()
                                                          : context.ai.GetBevAFloorLockTarget();
    if (!context.ai.IsBevAttackTrigger() && !context.IsTargetValid(target))
        target = context.Target() ? context.Target() : context.vision.GetSuitableTarget();
    // Switching makes sense only for a valid target that the unit cannot hit as it is now and that
    // lies within its enter-battle distance.
    if (!context.IsTargetValid(target) || context.CanHit(target) ||
        context.SquaredDistanceTo(target->GetPosition()) >
            Square(context.owner.GetActorResData()->GetEnterBattleDistance()))
        return false;
    // The unit takes the level of its target: the ground skill for a target on the ground, the air
    // skill for one of another move type.
    const bool isOnGround = target->GetActorMoveType() == ResActorMoveType::ACTORMOVETYPE_GROUND;
    return PrepareMoveTypeSkill(context, isOnGround ? kToGroundSkill : kToAirSkill);
}

/// A shadow tries each of its summoner's casts once.
bool CallerLastSkill(Input input) {
    const AIContext context(input);
    ShadowCastSkill cast;
    if (!AsFullActor(&context.owner)->GetShadowCallerSkillInfo(0, cast)) return false;
    // Removed before the skill is even looked up, so a cast that fails below is not tried again.
    // The next call then takes the following entry.
    AsFullActor(&context.owner)->RemoveShadowCallerSkillInfo(0);
    MobaSkill* skill = context.owner.GetActorSkillMgr()->GetSkillByBarType(cast.m_SkillBarType);
    if (!skill) return false;
    const SkillPointType aim = skill->GetSkillData().GetSkillPointType();
    // These aim types need the recorded position as input; the others are cast at the actor.
    const bool isAtPosition = aim == SkillPointType::SKILLPOINTTYPE_DIRECTION ||
                              aim == SkillPointType::SKILLPOINTTYPE_AREA ||
                              aim == SkillPointType::SKILLPOINTTYPE_SLFEPOS ||
                              aim == SkillPointType::SKILLPOINTTYPE_TARGETOPPOSITEDIR;
    SkillTriggerParam trigger;
    trigger.inputTargetType = isAtPosition ? kAtPos : kAtActor;
    trigger.skillCastPos = cast.m_SkillTargetPos;
    // The recorded cast holds an id, not a pointer, so the target is looked up at the moment the
    // shadow casts.
    trigger.targetActor =
        context.owner.GetBattle()->GetActorMgr()->GetInst(cast.m_SkillTargetObjId);
    context.ai.SetInputParamCmdSkill(skill, trigger.inputTargetType, trigger.skillCastPos,
                                     trigger.targetActor);
    return SkillUtils::CheckAutoSkillCastStatus(skill, trigger) == SkillCastStatus::OK;
}

// Ties the setting's name to the member, so that the distance can be set per node. The string has
// to match the name used in the tree.
constexpr BevField kSpringFields[] = {
    {"m_EnterSpringDis", "", SetBevField<&CmdRefuedMoveToSpring::m_EnterSpringDis>}};

// Puts a plain function into the table. Such checks carry no settings, so they use BevCondition's
// Instance. CmdRefuedMoveToSpring has a field and is therefore entered by hand with NewCondition.
template <bool (*Check)(Input)>
constexpr BevConditionClass Row(std::string_view name, std::string_view category) {
    return {name, BevCondition<Check>::Instance, category, BevCondAttriType::COMMON_DOGFACE};
}

// The first string is the name by which a tree refers to the check, so keep its spelling even
// where it looks odd. It need not match the function: MayCmdMove is listed as
// MOBA.BevDogfaceCondCmdAFloorMove. A new check has no effect until it has a row here.
constexpr BevConditionClass kConditions[] = {
    Row<Always>("MOBA.BevDogfaceCondAutoRoot", "通用-待机自动根"),
    Row<AtkAutoRoot>("MOBA.BevDogfaceCondAtkAutoRoot", "通用-待机自动攻击根"),
    Row<DeBuff>("MOBA.BevDogfaceCondDeBuff", "通用-被硬控制条件"),
    Row<SoftBuff>("MOBA.BevDogfaceCondSoftBuff", "通用-被软控制条件"),
    Row<CmdMovePosRoot>("MOBA.BevDogfaceCondCmdMovePosRoot", "通用-指令移动根"),
    Row<CmdMovePos>("MOBA.BevDogfaceCondCmdMovePos", "通用-指令移动"),
    Row<CmdPickEquipment>("MOBA.BevDogfaceCondCmdPickEquipment", "通用-指令拾取"),
    Row<CmdRefuedRoot>("MOBA.BevDogfaceCondCmdRefuedRoot", "通用_泉水避难根"),
    {"MOBA.BevDogfaceCondCmdRefuedMoveToSpring", NewCondition<CmdRefuedMoveToSpring>,
     "通用_避难移动到泉水", BevCondAttriType::COMMON_DOGFACE, "", kSpringFields},
    Row<CmdAtkRoot>("MOBA.BevDogfaceCondCmdAtkRoot", "通用-指令攻击根"),
    Row<CmdAtkAtk>("MOBA.BevDogfaceCondCmdAtkAtk", "通用-指令攻击_攻击"),
    Row<CmdAtkSkill>("MOBA.BevDogfaceCondCmdAtkSkill", "通用-指令攻击_释放技能"),
    Row<CmdAtkMove>("MOBA.BevDogfaceCondCmdAtkMove", "通用-指令攻击_移动"),
    Row<CmdNunAtkMove>("MOBA.BevDogfaceCondCmdNunAtkMove", "通用-指令攻击_修女移动"),
    Row<CmdAtkNoTarget>("MOBA.BevDogfaceCondCmdAtkNoTarget", "通用-指令攻击_无对象"),
    Row<AIAtackDefend>("MOBA.BevDogfaceCondAIAtack_Defend", "通用-指令攻击_AI固守阵地"),
    Row<AISpwanBackTeam>("MOBA.BevDogfaceCondAISpwanBackTeam", "通用-AI出生回归队伍"),
    Row<CmdAFloorRoot>("MOBA.BevDogfaceCondCmdAFloorRoot", "通用-指令A地板根"),
    Row<MayCmdMove>("MOBA.BevDogfaceCondCmdAFloorMove", "通用-指令A地板_移动"),
    Row<CmdAFloorAtkRoot>("MOBA.BevDogfaceCondCmdAFloorAtkRoot", "通用-指令A地板_攻击根"),
    Row<CmdAFloorAtkAtk>("MOBA.BevDogfaceCondCmdAFloorAtkAtk", "通用-指令A地板_攻击_普攻"),
    Row<CmdAFloorAtkSkill>("MOBA.BevDogfaceCondCmdAFloorAtkSkill", "通用-指令A地板_攻击_释放技能"),
    Row<CmdAFloorAtkMove>("MOBA.BevDogfaceCondCmdAFloorAtkMove", "通用-指令A地板_攻击_移动"),
    Row<CantNotAtkTarget>("MOBA.BevDogfaceCondCantNotAtkTarget", "通用-无法攻击目标对象A地板"),
    Row<CmdAFloorNunRoot>("MOBA.BevDogfaceCondCmdAFloorNunRoot", "通用-指令A地板_修女根"),
    Row<NunSkill>("MOBA.BevDogfaceCondNunSkill", "通用-指令A地板_修女治疗"),
    Row<SkillNunSeekTarget>("MOBA.BevDogfaceCondSkillNunSeekTarget", "通用-指令A地板_修女治疗寻人"),
    Row<CmdSkillRoot>("MOBA.BevDogfaceCondCmdSkillRoot", "通用-指令释放技能根"),
    Row<CmdSkill>("MOBA.BevDogfaceCondCmdSkill", "通用-指令释放技能"),
    Row<CmdSkillMove>("MOBA.BevDogfaceCondCmdSkillMove", "通用-指令释放技能_移动"),
    Row<Skill>("MOBA.BevDogfaceCondSkill", "通用-自动释放技能条件"),
    Row<NotBattleSkill>("MOBA.BevDogfaceCondNotBattleSkill", "通用-任意状态释放技能条件"),
    Row<SkillSeekTarget>("MOBA.BevDogfaceCondSkillSeekTarget", "通用-自动释放技能寻敌条件"),
    Row<SeekTarget>("MOBA.BevDogfaceCondSeekTarget", "通用-自动攻击寻敌条件"),
    Row<NormalSkill>("MOBA.BevDogfaceCondNormalSkill", "通用-自动攻击条件"),
    Row<BackFormation>("MOBA.BevDogfaceCondBackFormation", "通用-自动回归阵型位置条件"),
    Row<AtkBackFormation>("MOBA.BevDogfaceCondAtkBackFormation", "通用-攻击空军回归阵型位置条件"),
    Row<AutoMovePos>("MOBA.BevDogfaceCondAutoMovePos", "通用建筑工移动"),
    Row<DirectionalMove>("MOBA.BevDogfaceCondDirectionalMove", "通用-自动方向移动条件"),
    Row<Escape>("MOBA.BevDogfaceCondEscape", "通用-逃跑"),
    Row<KeepAtkDistance>("MOBA.BevDogfaceCondKeepAtkDistance", "通用-拉开攻击距离"),
    Row<MoveOut>("MOBA.BevDogfaceCondMoveOut", "通用-散开"),
    Row<ScoutCheck>("MOBA.BevDogfaceCondScoutCheck", "特殊-是否侦查完成"),
    Row<BackMotherShip>("MOBA.BevDogfaceCondBackMotherShip", "小飞机回母舰"),
    Row<AircraftNormalSkill>("MOBA.BevDogfaceCondAircraftNormalSkill", "小飞机自动攻击"),
    Row<AircraftSeekTarget>("MOBA.BevDogfaceCondAircraftSeekTarget", "小飞机自动攻击寻敌"),
    Row<CallerLastSkill>("MOBA.BevDogfaceCondCallerLastSkill", "影子-释放召唤者主动技能条件"),
    Row<SkillBirthCastSkill>("MOBA.BevDogfaceCondSkillBirthCastSkill",
                             "BOSS大龙出生朝敌方基地放技能"),
    Row<SwitchActorMoveTypeToAir>("MOBA.BevDogfaceCondSwitchActorMoveTypeToAir",
                                  "通用-切换空地-飞行状态"),
    Row<SwitchActorMoveTypeToCanAttackTarget>(
        "MOBA.BevDogfaceCondSwitchActorMoveTypeToCanAttackTarget", "通用-切换空地-可攻击目标状态"),
};

}  // namespace

// The span points into a constant table that lives as long as the program, so callers may keep it.
std::span<const BevConditionClass> BevDogfaceConditions() {
    return kConditions;
}
