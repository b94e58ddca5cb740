/*
 * Decides, for an AI behaviour tree, whether the node behind a condition may run for the current
 * unit. Simple checks are free functions, while those with configurable fields or memory between
 * evaluations are classes derived from BevNodePrecondition. Evaluating a condition is often not a
 * pure query: many store the chosen skill, target, group or path on the unit's AI before returning
 * true, and PrepareOrderedSkill can change the locked target even when it returns false. Automatic
 * behaviour is gated by IsAutoEnabled, whereas player-style orders are read from the command
 * system and the records. The table at the end ties tree names to the checks, and
 * BevCommonConditions exposes it.
 */
#include "battle/actors/ActorTypes.h"
#include "battle/actors/BattleActorBlackboard.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/actors/kinds/FullBattleActor.h"
#include "battle/actors/states/ActorBehaviorMgr.h"
#include "battle/actors/states/BehaviorStatusMoving.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/actors/teams/BattleTeamGroup.h"
#include "battle/ai/ActorAIConfig.h"
#include "battle/ai/ActorAIUtils.h"
#include "battle/ai/nodes/AIContext.h"
#include "battle/ai/nodes/GateGeometry.h"
#include "battle/ai/tree/BevClasses.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleUtils.h"
#include "battle/map/BattleMapPathSystem.h"
#include "battle/protocol/Connection.h"
#include "battle/protocol/FrameCommands.h"
#include "battle/skills/casts/BattleActorSkillMgr.h"
#include "battle/skills/casts/MobaSkill.h"
#include "battle/skills/phases/PhaseTypes.h"
#include "tables/battle/BattleTypes.h"

// Conditions of heroes, monsters, towers, pets and summoned units.

using Input = const BevNodeInputParam&;
using enum Bev_AIAutoControlType;

namespace {

constexpr auto kAtActor = SkillCastInputMode::EN_SKILLINPUT_ACTOR;
constexpr auto kAtPos = SkillCastInputMode::EN_SKILLINPUT_POS;
constexpr auto kCastSkill = Bev_Command::BEVCMD_CASTSKILL;
// IsOnLane compares with a strict greater-than, so a unit 10000 from the lane's last point still
// has way to go and one at 9999 has arrived.
constexpr int kArrivalDistance = 9999;
// Added to the base's radius in SeekEnemyBase, so it is a gap kept from the edge of the base, not
// from its centre.
constexpr int kBaseDistance = 10000;

// Ignores the state of the unit, so it suits a fallback such as the hero's stand condition in the
// table.
bool Always(Input) {
    return true;
}
bool DeBuff(Input input) {
    return input.owner->IsInDeBuff();
}
bool SoftBuff(Input input) {
    return input.owner->IsInSoftBuff();
}

/// Returns `other` if it is alive and not the unit itself.
BattleActor* OtherIfAlive(const BattleActor& owner, BattleActor* other) {
    // Folds null, self and dead into one null result, so callers need a single test before they
    // measure a distance or follow the unit.
    return other && other != &owner && other->IsALive() ? other : nullptr;
}

int DistanceTo(const AIContext& context, const BattleActor* other) {
    return BattleUtils::GetBattleActorDistance(&context.owner, other);
}

// Needs a unit that has a team with a config: neither pointer is tested before it is dereferenced.
const ActorAIConfig& ConfigOf(const AIContext& context) {
    return *context.owner.GetBattleTeam()->GetActorAIConfig();
}

/// True when the end of the lane is still ahead. No map has lanes.
bool IsOnLane(const AIContext& context, int pathID) {
    // An unknown path ID may give no path, and an empty path has no last point. Both are ruled out
    // before Count() - 1 is used as an index, and both count as not being on a lane.
    const auto* path = context.owner.GetBattle()->GetBattleMapPathSystem()->GetMobaSeekPath(pathID);
    return path && path->Count() > 0 &&
           BattleUtils::GetBattleActorDistance(&context.owner, (*path)[path->Count() - 1]) >
               kArrivalDistance;
}

// --- all units ---

bool SeekTarget(Input input) {
    // Chasing ends as soon as the unit touches its target or has it in normal attack range, which
    // leaves the field to the attack conditions. Target validity is tested first, so the later
    // tests do not run on an invalid target.
    const AIContext context(input);
    return context.IsAutoEnabled(BEV_AUTO_SEEKTARGET) && context.owner.IsCanAIMove() &&
           context.vision.IsTargetValid(nullptr) && !context.Touches(context.Target()) &&
           !context.IsInNormalRange(context.Target());
}

bool NormalSkill(Input input) {
    const AIContext context(input);
    if (!context.IsAutoEnabled(BEV_AUTO_NORMALSKILL) || !context.owner.IsCanCastAINormalSkill() ||
        !context.vision.IsTargetValid(nullptr))
        return false;
    // The choice of skill depends on the target, hence the validity test above. A null result
    // means that nothing suits, and the condition then fails without storing a command.
    MobaSkill* skill = context.decision.DecisionSkillNormalSkill(context.Target());
    // Stores the cast for the current target. The position stays default because this cast is
    // aimed at an actor.
    if (skill) context.ai.SetInputParamCmdNormalSkill(skill, kAtActor, {}, context.Target());
    return skill;
}

// The permission tests come before DecideSkill, so no decision is made for a unit that may not
// cast.
bool Skill(Input input) {
    AIContext context(input);
    return context.IsAutoEnabled(BEV_AUTO_CASTSKILL) && context.owner.IsCanCastAISkill() &&
           context.DecideSkill(false, nullptr);
}

// --- heroes ---

bool Tp(Input input) {
    // Reads a flag from the records and does not clear it, so the condition holds for as long as
    // the flag stays set.
    return AIContext(input).records.tpParam.bTrigger;
}
bool BackTeamGroup(Input input) {
    return input.owner->IsCanAIMove() && AIContext(input).ai.IsBackFormationTrigger();
}
bool FollowSelfTeamGroup(Input input) {
    return input.owner->IsCanAIMove() && AIContext(input).ai.IsFollowSelfTeamGroupTrigger();
}
// Orders ask IsCanCmdMove instead of IsCanAIMove and skip the automatic switches, so turning off
// auto behaviour does not block them here. An order in the current frame is not enough by itself;
// the move-forward trigger must be set as well.
bool CmdMovePos(Input input) {
    const AIContext context(input);
    return context.ai.m_ActorAICmdSystem.HasCurFrameCmd(Bev_Command::BEVCMD_MOVEPOS) &&
           context.ai.IsBevMoveForwardTrigger() && context.owner.IsCanCmdMove();
}
bool CmdRetreat(Input input) {
    const AIContext context(input);
    return context.records.retreatParam.bTrigger && context.owner.IsCanCmdMove();
}

bool CmdNormalSkill(Input input) {
    const AIContext context(input);
    // Taken as a copy, so the calls below work on one fixed order. The record is dereferenced
    // before the test for a pending command, so the pointer must be valid even when there is no
    // order.
    const CmdCastNormalSkillParam order = *context.records.cmdCastNormalSkillParam;
    // IsCanCastCmdNormalSkill returns a code in which zero means allowed, so a non-zero value
    // refuses the order.
    if (!context.ai.m_ActorAICmdSystem.HasCurFrameCmd(Bev_Command::BEVCMD_CASTNORMALSKILL) ||
        static_cast<int>(context.owner.IsCanCastCmdNormalSkill()) != 0 || !order.mobaSkill ||
        !order.mobaSkill->IsNormalSkillType())
        return false;
    // A position-aimed attack gives way to a forward move that is already triggered; an
    // actor-aimed one does not.
    if (order.inputTargeType == kAtPos && context.ai.IsBevMoveForwardTrigger()) return false;
    if (order.inputTargeType == kAtActor && !context.vision.IsTargetValid(nullptr)) return false;
    if (!context.decision.IsSkillCanUse(context.Target(), order.mobaSkill->GetSkillID(),
                                        order.skillCastPos, order.inputTargeType))
        return false;
    // Stored only after every refusal has been passed, so a rejected order leaves the previous
    // input parameters untouched.
    context.ai.SetInputParamCmdNormalSkill(order.mobaSkill, order.inputTargeType,
                                           order.skillCastPos, context.Target());
    context.ai.ChangeAIAutoStatus(order.mobaSkill);
    return true;
}

/// True when the hero can cast the ordered skill now. May approach a target that is out of range.
bool PrepareOrderedSkill(const AIContext& context, const CmdCastSkillParam& order) {
    // A skill cast on the unit itself needs no target check. With bSeekTarget false, actor mode
    // and lockTarget equal to the owner, this is false; with any other lockTarget in actor mode,
    // null included, it is true.
    const bool needsTarget = order.bSeekTarget || (order.inputTargeType == kAtActor &&
                                                   order.lockTarget != &context.owner);
    if (needsTarget && !context.vision.IsTargetValid(order.lockTarget)) return false;
    // Guards the dereference below: a seeking order takes its position from lockTarget, and the
    // validity test is not relied on to reject null.
    if (order.bSeekTarget && !order.lockTarget) return false;
    // A seeking order aims at where the target stands now, while other orders keep the point they
    // were given.
    const LogicVector3 pos =
        order.bSeekTarget ? order.lockTarget->GetPosition() : order.skillCastPos;
    const SkillCastStatus status = context.decision.IsSkillCanUseEx(
        order.lockTarget, order.mobaSkill->GetSkillID(), pos, order.inputTargeType);
    if (status == SkillCastStatus::OK) {
        context.ai.SetInputParamCmdSkill(order.mobaSkill, order.inputTargeType, pos,
                                         order.lockTarget);
        context.ai.ChangeAIAutoStatus(order.mobaSkill);
        return true;
    }
    // Only a seeking order may turn "too far" into an approach. Locking the target and switching
    // on BEV_AUTO_SEEKTARGET meets two needs of SeekTarget, which can then move the unit closer.
    // The result is still false, as no cast can start yet.
    if (status == SkillCastStatus::DISTANCE_NOTENOUGH && order.bSeekTarget) {
        context.vision.LockTarget(order.lockTarget, AILockTargetType::LOCK_NONE);
        context.ai.SetAutoFlag(BEV_AUTO_SEEKTARGET, true);
    }
    return false;
}

/// Drops orders that cannot be carried out, but keeps them while another cast is winding up.
bool CmdSkill(Input input) {
    const AIContext context(input);
    ActorAICmdSystem& orders = context.ai.m_ActorAICmdSystem;
    // Remembered up front because only a delayed order has to be removed when the cast fails.
    const bool isDelayed = orders.HasDelayFrameCmd(kCastSkill);
    const CmdCastSkillParam order = *context.records.cmdCastSkillParam;
    // Normal attacks belong to CmdNormalSkill, and passive skills cannot be ordered. These early
    // exits leave a delayed order in place.
    if ((!isDelayed && !orders.HasCurFrameCmd(kCastSkill)) || !order.mobaSkill ||
        order.mobaSkill->IsNormalSkillType() || order.mobaSkill->IsPassiveSkill())
        return false;
    const ErrCodeDefine refusal = context.owner.IsCanCastCmdSkill(order.mobaSkill);
    // This refusal is temporary, so the function returns before the removal below and a delayed
    // order survives to be tried again.
    if (refusal == ErrCodeDefine::ERR_BATTLESVR_CASTSKILL_SKILLBEFOREROLL) return false;
    // Zero means no refusal. PrepareOrderedSkill runs only then, because it may store the cast or
    // change the locked target.
    if (static_cast<int>(refusal) == 0 && PrepareOrderedSkill(context, order)) return true;
    // Reached after any other refusal or a failed preparation. Without the removal, the same
    // hopeless delayed order would be tried again on later evaluations.
    if (isDelayed) orders.RemoveDelayCmd(kCastSkill);
    return false;
}

bool Escape(Input input) {
    const AIContext context(input);
    return context.IsAutoEnabled(BEV_AUTO_ESCAPE) && context.owner.IsCanAIMove() &&
           context.records.escapeParam.bTrigger;
}

bool FollowTarget(Input input) {
    const AIContext context(input);
    if (!context.IsAutoEnabled(BEV_AUTO_FOLLOWTARGET) || !context.owner.IsCanAIMove()) return false;
    BattleActor* caller = OtherIfAlive(context.owner, context.owner.GetCallerActor());
    if (!caller) return false;
    const int distance = DistanceTo(context, caller);
    // Two limits keep a fighting hero from running back too eagerly. With a minimum of 3000 and a
    // maximum of 8000, a hero at 9000 follows even in battle, one at 5000 follows only out of
    // battle, and one at 2000 stays.
    const bool isFar = distance >= ConfigOf(context).GetFollowDistanceMax();
    if (!isFar && (context.ai.IsInBattle() || distance < ConfigOf(context).GetFollowDistanceMin()))
        return false;
    context.ai.SetFollowParamTarget(caller);
    return true;
}

// A valid target stops a hero from walking the lane. MonsterSeekPath has no such test, so for
// monsters that priority must come from elsewhere, such as the order of the tree's nodes.
bool HeroSeekPath(Input input) {
    const AIContext context(input);
    return context.IsAutoEnabled(BEV_AUTO_SEEKPATH) && context.owner.IsCanAIMove() &&
           !context.vision.IsTargetValid(nullptr) &&
           IsOnLane(context, context.owner.GetCurPathID());
}

// --- monsters ---

bool BackSpawn(Input input) {
    const AIContext context(input);
    if (!context.IsAutoEnabled(BEV_AUTO_REBACKSPAWNPOS) || !context.owner.IsCanAIMove())
        return false;
    const BackSpwanParam& back = context.records.backSpwanParam;
    // Any one reason is enough: an explicit trigger, a chase whose total distance has reached the
    // trace radius, or no valid target. The limit is inclusive, so a distance equal to the radius
    // already sends the unit back.
    return back.trigger || back.totalMoveDistance >= context.TraceRadius() ||
           !context.vision.IsTargetValid(nullptr);
}

// Works like Skill, but with a minimum pause between automatic casts. It is a class because the
// pause is set per node through kIntervalFields.
class IntervalSkill : public BevNodePrecondition {
  public:
    int m_IntervalTime = 10000;  ///< ms

    bool ExternalCondition(Input input) override {
        AIContext context(input);
        if (!context.IsAutoEnabled(BEV_AUTO_CASTSKILL) || !context.owner.IsCanCastAISkill())
            return false;
        // The time lives on the unit's blackboard and is only read here. Zero stands for no cast
        // so far, which allows the first cast at once. With the default interval and a last cast
        // at 5000, a check at 14999 fails and one at 15000 passes.
        const int last = context.owner.GetActorBlackboard()->GetLastCastAutoSkillTime();
        return (last == 0 || context.Now() - last >= m_IntervalTime) &&
               context.DecideSkill(false, nullptr);
    }
    // Nothing to visit: evaluation changes no member of this condition.
    void State(StateVisitor&) const override {}
};

bool SeekEnemyBase(Input input) {
    const AIContext context(input);
    if (!context.IsAutoEnabled(BEV_AUTO_SEEKBASE) || !context.owner.IsCanAIMove() ||
        context.vision.IsTargetValid(nullptr))
        return false;
    // May be null when there is no opposing base, which makes the condition false.
    const BattleActor* base = ActorAIUtils::GetNearstOppBase(&context.owner);
    // With a base radius of 2000, the unit keeps walking while it is more than 12000 away and
    // stops at exactly 12000.
    return base && base->GetRadius() + kBaseDistance < DistanceTo(context, base);
}

bool MonsterSeekPath(Input input) {
    const AIContext context(input);
    return context.IsAutoEnabled(BEV_AUTO_SEEKPATH) && context.owner.IsCanAIMove() &&
           IsOnLane(context, context.owner.GetCurPathID());
}

// --- towers ---

/// Ignores monsters that are not fighting.
bool TowerNormalSkill(Input input) {
    const AIContext context(input);
    const BattleActor* target = context.Target();
    // No target does not count as peaceful; NormalSkill rejects that case itself. The test has to
    // come before NormalSkill, which stores an attack command as soon as it finds a skill.
    const bool isPeaceful = target && target->IsMonster() && !target->GetAISystem()->IsInBattle();
    return !isPeaceful && NormalSkill(input);
}

// --- pets and summoned units ---

bool CmdRoot(Input input) {
    return AIContext(input).ai.IsEnableCmd();
}

/// A pet attacks the target of its owner's order.
bool PetAttackRoot(Input input) {
    const AIContext context(input);
    // The unit must be a full actor, since the result of AsFullActor is dereferenced unchecked. A
    // pet without a living owner does not attack through this condition.
    const BattleActor* master =
        OtherIfAlive(context.owner, AsFullActor(&context.owner)->GetActorPetOwner());
    if (!master) return false;
    const ActorAISystem& orders = *master->GetAISystem();
    // A direct attack order wins over the BevAFloor one when both are triggered. With neither, the
    // target is null and the pet's own attack parameters stay as they were.
    BattleActor* target = orders.IsBevAttackTrigger()   ? orders.GetAttackTarget()
                          : orders.IsBevAFloorTrigger() ? orders.GetBevAFloorFreeTarget()
                                                        : nullptr;
    if (target) context.ai.SetBevAttackParam(target);
    return target;
}

bool PetFollowTarget(Input input) {
    const AIContext context(input);
    if (!context.IsAutoEnabled(BEV_AUTO_FOLLOWTARGET) || !context.owner.IsCanAIMove()) return false;
    BattleActor* master =
        OtherIfAlive(context.owner, AsFullActor(&context.owner)->GetActorPetOwner());
    // A moving owner is followed even at close range, so the pet sets off together with it. With a
    // minimum of 3000, a pet at 1000 stays beside a standing owner but follows a walking one.
    if (!master || (DistanceTo(context, master) < ConfigOf(context).GetFollowDistanceMin() &&
                    !master->GetActorBehaviorMgr()->HasBehaviorStatuRun(ActorBehaviorType::Moving)))
        return false;
    context.ai.SetFollowParamTarget(master);
    return true;
}

// The config getter is a template argument, so one body serves both summon rows of the table: the
// minimum distance for following and the maximum for the blink variant. Battle state plays no part
// here, unlike in FollowTarget.
template <int (ActorAIConfig::*Distance)() const>
bool SummonFollow(Input input) {
    const AIContext context(input);
    if (!context.IsAutoEnabled(BEV_AUTO_FOLLOWTARGET) || !context.owner.IsCanAIMove()) return false;
    BattleActor* caller = OtherIfAlive(context.owner, context.owner.GetCallerActor());
    if (!caller || DistanceTo(context, caller) < (ConfigOf(context).*Distance)()) return false;
    context.ai.SetFollowParamTarget(caller);
    return true;
}

/// Finds an enemy group to follow.
class FollowTeamGroup : public BevNodePrecondition {
  public:
    // Both distances are handed on with the group that was found. FollowOneTeamGroup also uses
    // this one as the closest range at which a group is worth following.
    int m_FollowDistanceMin = 40000;
    int m_FollowDistanceMax = 200000;

    bool ExternalCondition(Input input) override {
        const AIContext context(input);
        // A unit that already follows a group is turned away, so a new search cannot swap the
        // group halfway.
        if (!context.IsAutoEnabled(BEV_AUTO_FOLLOWTARGET) || !context.owner.IsCanAIMove() ||
            context.ai.IsFollowOneTeamGroupTrigger())
            return false;
        BattleTeamGroup* group = Find(context);
        // The trigger is set only on success. It then makes this same condition fail until
        // something clears it.
        if (group)
            context.ai.SetFollowOneTeamGroupTrigger(true, group, m_FollowDistanceMin,
                                                    m_FollowDistanceMax);
        return group;
    }
    void State(StateVisitor&) const override {}

  protected:
    // Returns the group to follow, or null for none. The base class does all permission tests
    // before the call, so implementations only have to search.
    virtual BattleTeamGroup* Find(const AIContext& context) const = 0;
};

// Takes the nearest opposing group with no range limit of its own; m_FollowDistanceMin does not
// filter the result here.
class FollowNearstTeamGroup : public FollowTeamGroup {
    BattleTeamGroup* Find(const AIContext& context) const override {
        return BattleUtils::GetOppNearestTeamGroup(
            context.owner.GetBattle(), context.owner.GetLegionType(), context.owner.GetPosition());
    }
};

class FollowOneTeamGroup : public FollowTeamGroup {
    BattleTeamGroup* Find(const AIContext& context) const override {
        // The search is bounded by the unit's visual range and may find nothing, so the distance
        // test below checks for null first.
        BattleTeamGroup* group = BattleUtils::GetOppTeamGroupByDistance(
            context.owner.GetBattle(), context.owner.GetLegionType(), context.owner.GetPosition(),
            context.vision.GetVisualRange());
        // Measured to the group's average position, not to a member. With the default minimum, a
        // group at 39999 is too near and gives null, while one at 40000 is returned.
        const bool isFar =
            group && BattleUtils::GetBattleActorDistance(&context.owner, group->GetAVGPosition()) >=
                         m_FollowDistanceMin;
        return isFar ? group : nullptr;
    }
};

class SeekPath : public BevNodePrecondition {
  public:
    int m_PathID = 0;

    bool ExternalCondition(Input input) override {
        const AIContext context(input);
        if (!context.IsAutoEnabled(BEV_AUTO_SEEKPATH) || !context.owner.IsCanAIMove() ||
            !IsOnLane(context, m_PathID))
            return false;
        // HeroSeekPath and MonsterSeekPath read this ID back, so the unit stays on the chosen
        // lane. It is written only after IsOnLane has accepted the path, which keeps an unusable
        // ID off the unit.
        context.owner.SetCurPathID(m_PathID);
        return true;
    }
    void State(StateVisitor&) const override {}
};

/// True for a unit that has stopped on the way to its target because a gate blocks its path.
class AttackObstacle : public BevNodePrecondition {
  public:
    bool ExternalCondition(const BevNodeInputParam& input) override {
        const AIContext context(input);
        if (!context.owner.IsALive()) return false;
        const LogicVector3 pos = context.owner.GetPosition();
        // Moving means that the move behaviour is running for one of the two triggers, not that
        // the position changes. A unit that is moving yet stays in one place is what this
        // condition looks for.
        const bool isMoving =
            (context.ai.IsBevAFloorTrigger() || context.ai.IsBevAttackTrigger()) &&
            context.owner.GetActorBehaviorMgr()->HasBehaviorStatuRun(ActorBehaviorType::Moving);
        // Manages the idle timer. A moving unit without a timer starts one at its present
        // position. If the position has changed, the timer is dropped and a later evaluation
        // starts a new one. A unit that is not moving has its timer cleared. The flag is tested
        // before m_LastPos, which means nothing until a timer has run.
        if (!isMoving || !m_bClsIdleTime || pos != m_LastPos) {
            m_bClsIdleTime = isMoving && !m_bClsIdleTime;
            if (m_bClsIdleTime) {
                m_LastPos = pos;
                m_StartMoveTime = context.Now();
            }
            return false;
        }
        // A timer started at 1000 still fails at 1299 and passes at 1300, provided the position
        // has not changed by even one unit.
        if (context.Now() - m_StartMoveTime < kIdleTime) return false;
        // Cleared before the gate search, so whether or not a gate is found, the unit must stand
        // still for a full new period before the next search.
        m_bClsIdleTime = false;
        BattleActor* gate = nullptr;
        // The gate is filled in by reference and dereferenced only after GetAroundGate has
        // reported success, so the order of the two tests matters.
        if (!context.vision.GetAroundGate(gate) || !BlocksPath(context, *gate)) return false;
        context.records.attackObstacleParam.targetObstacleActor = gate;
        return true;
    }
    // Exposes the members that carry over between evaluations. A new member of that kind belongs
    // here too, or the visitor will not see it.
    void State(StateVisitor& visit) const override {
        visit("m_bClsIdleTime", m_bClsIdleTime);
        visit("m_LastPos", m_LastPos);
        visit("m_StartMoveTime", m_StartMoveTime);
    }

  private:
    static constexpr int kIdleTime = 300;  ///< ms

    // Expects the move behaviour to exist, which holds because the caller gets here only while it
    // is running.
    static bool BlocksPath(const AIContext& context, const BattleActor& gate) {
        const LogicVector3 next =
            context.owner.GetActorBehaviorMgr()
                ->GetBehaviorStatu<BehaviorStatusMoving>(ActorBehaviorType::Moving)
                ->GetNextTargetPos();
        const LogicVector3 along = SidewaysAt(GateRotation(gate));
        // The sign of the cross product tells on which side of a line through the gate a point
        // lies. A point exactly on the line gives zero and counts as not beyond.
        const auto isBeyond = [&](const LogicVector3& pos) {
            return (pos - gate.GetPosition()).CrossD4(along).y > 0;
        };
        // The way is blocked when the unit and its next waypoint lie on different sides, for
        // example with values of -5 and 8. With both on the same side, it is blocked only if the
        // waypoint falls within the gate's radius.
        return isBeyond(next) != isBeyond(context.owner.GetPosition()) ||
               BattleUtils::GetPositionDistance(next, gate.GetPosition()) <= gate.GetRadius();
    }

    // True while the idle timer runs; the two members below have meaning only then. As this is one
    // unit's progress, an instance must not serve several units.
    bool m_bClsIdleTime = false;
    LogicVector3 m_LastPos;
    int m_StartMoveTime = 0;
};

// --- recovery points ---

template <class Use>
void ForEachUnitNear(const AIContext& context, int64_t distance, Use&& use) {
    // Looks only at the owner's own team and passes on living heroes and DOGFACE units, with the
    // distance limit included.
    for (const BattleActor* actor : context.owner.GetBattleTeam()->m_BattleActorList)
        if (actor->IsALive() &&
            (actor->GetActorType() == BattleActorType::HERO ||
             actor->GetActorType() == BattleActorType::DOGFACE) &&
            DistanceTo(context, actor) <= distance)
            use(*actor);
}

bool RecoverPointCast(Input input) {
    const AIContext context(input);
    const FullBattleActor& point = *AsFullActor(&context.owner);
    const int skillID = point.GetRecoverPointSkillID();
    // A skill ID of zero or less means no skill is configured, so the lookup is skipped and the
    // condition fails.
    const MobaSkill* skill = skillID > 0 ? context.owner.GetSkillByID(skillID) : nullptr;
    if (!skill || skill->IsInCDing()) return false;
    bool isAnyUnitNear = false;
    // The radius here is the recovery distance, whereas RecoverAutoCast uses a separate health
    // check distance. One unit in range is enough, whatever its health.
    ForEachUnitNear(context, point.GetRecoverDistance(),
                    [&](const BattleActor&) { isAnyUnitNear = true; });
    return isAnyUnitNear;
}

/// For AI teams: true when nearby units have lost enough health.
bool RecoverAutoCast(Input input) {
    const AIContext context(input);
    const FullBattleActor& point = *AsFullActor(&context.owner);
    if (point.GetBattleTeam()->IsPlayer() || point.GetRecoverPointSkillID() <= 0) return false;
    // Sums in 64 bits because health is multiplied by 1000 below: 3000000 health would already
    // overflow a 32-bit int.
    int64_t maxHealth = 0, health = 0;
    ForEachUnitNear(context, point.GetRecoverHpCheckDis(), [&](const BattleActor& actor) {
        maxHealth += actor.GetActorAttrMgr()->GetHPMax();
        health += actor.GetActorAttrMgr()->GetHP();
    });
    // Compares pooled health in thousandths, so healthy units can hide a badly hurt one. With 4500
    // of 10000 the value is 450, which passes a line of 500; 5009 of 10000 rounds down to 500 and
    // does not. The first test avoids a division by zero when no unit is near.
    return maxHealth > 0 && health * 1000 / maxHealth < point.GetRecoverPointAutoCastLine();
}

constexpr BevField kIntervalFields[] = {
    {"m_IntervalTime", "技能释放间隔", SetBevField<&IntervalSkill::m_IntervalTime>}};
constexpr BevField kPathFields[] = {{"m_PathID", "路径ID", SetBevField<&SeekPath::m_PathID>}};
// Bound through the base class, so both group-following conditions share these fields.
constexpr BevField kFollowFields[] = {
    {"m_FollowDistanceMin", "跟随小区域", SetBevField<&FollowTeamGroup::m_FollowDistanceMin>},
    {"m_FollowDistanceMax", "跟随大区域", SetBevField<&FollowTeamGroup::m_FollowDistanceMax>}};

using enum BevCondAttriType;

template <bool (*Check)(Input)>
constexpr BevConditionClass Row(BevCondAttriType kind, std::string_view name,
                                std::string_view category) {
    // For function checks, which have no fields or members of their own. The template argument, a
    // function or a type, selects the overload.
    return {name, BevCondition<Check>::Instance, category, kind};
}
template <class Condition>
constexpr BevConditionClass Row(BevCondAttriType kind, std::string_view name,
                                std::string_view category, std::span<const BevField> fields) {
    // For class conditions, created through NewCondition so that settings and timers can live in
    // an object. The fields argument is required, so a class without settings, such as
    // AttackObstacle, passes an empty list.
    return {name, NewCondition<Condition>, category, kind, "", fields};
}

// Several checks appear under more than one name: DeBuff, SoftBuff and Skill serve heroes,
// monsters and towers alike, so a change to one of them affects all those units.
constexpr BevConditionClass kConditions[] = {
    Row<Always>(COMMON_HERO, "MOBA.BevHeroCondStand", "通用-待机"),
    Row<DeBuff>(COMMON_HERO, "MOBA.BevHeroCondDeBuff", "通用-被控制"),
    Row<SoftBuff>(COMMON_HERO, "MOBA.BevHeroCondSoftBuff", "通用-被软控制"),
    Row<Tp>(COMMON_HERO, "MOBA.BevHeroCondTp", "通用-回城"),
    Row<BackTeamGroup>(COMMON_HERO, "MOBA.BevHeroCondBackTeamGroup", "通用-回归队伍"),
    Row<FollowSelfTeamGroup>(COMMON_HERO, "MOBA.BevHeroCondFollowSelfTeamGroup",
                             "通用-出生跟随已方队伍"),
    Row<CmdMovePos>(COMMON_HERO, "MOBA.BevHeroCondCmdMovePos", "通用-指令移动"),
    Row<CmdRetreat>(COMMON_HERO, "MOBA.BevHeroCondCmdRetreat", "通用-指令撤退"),
    Row<CmdNormalSkill>(COMMON_HERO, "MOBA.BevHeroCondCmdNormalSkill", "通用-指令普通攻击"),
    Row<CmdSkill>(COMMON_HERO, "MOBA.BevHeroCondCmdSkill", "通用-指令释放技能"),
    Row<Escape>(COMMON_HERO, "MOBA.BevHeroCondEscape", "通用-逃跑"),
    Row<FollowTarget>(COMMON_HERO, "MOBA.BevHeroCondFollowTarget", "通用-跟随目标"),
    Row<SeekTarget>(COMMON_HERO, "MOBA.BevHeroCondSeekTarget", "通用-寻敌"),
    Row<NormalSkill>(COMMON_HERO, "MOBA.BevHeroCondNormalSkill", "通用-自动普通攻击"),
    Row<Skill>(COMMON_HERO, "MOBA.BevHeroCondSkill", "通用-自动释放技能"),
    Row<HeroSeekPath>(COMMON_HERO, "MOBA.BevHeroCondSeekPath", "通用-Moba对线寻路"),
    Row<DeBuff>(COMMON_MONSTER, "MOBA.BevMonsterCondDeBuff", "通用-被控制条件"),
    Row<SoftBuff>(COMMON_MONSTER, "MOBA.BevMonsterCondSoftBuff", "通用-被软控制"),
    Row<BackSpawn>(COMMON_MONSTER, "MOBA.BevMonsterCondBackSpawn", "通用-返回出生点条件"),
    Row<SeekTarget>(COMMON_MONSTER, "MOBA.BevMonsterCondSeekTarget", "通用-寻敌条件"),
    Row<NormalSkill>(COMMON_MONSTER, "MOBA.BevMonsterCondNormalSkill", "通用-普通攻击条件"),
    Row<Skill>(COMMON_MONSTER, "MOBA.BevMonsterCondSkill", "通用-释放技能条件"),
    Row<IntervalSkill>(COMMON_MONSTER, "MOBA.BevMonsterCondIntervalSkill", "通用-间隔释放技能条件",
                       kIntervalFields),
    Row<SeekEnemyBase>(COMMON_MONSTER, "MOBA.BevMonsterCondSeekEnemyBase",
                       "通用-移动到敌方基地条件"),
    Row<MonsterSeekPath>(COMMON_MONSTER, "MOBA.BevMonsterCondSeekPath", "通用-对线寻路条件"),
    Row<DeBuff>(COMMON_TOWER, "MOBA.BevTowerCondDeBuff", "通用-被控制条件"),
    Row<SoftBuff>(COMMON_TOWER, "MOBA.BevTowerCondSoftBuff", "通用-被软控制"),
    Row<TowerNormalSkill>(COMMON_TOWER, "MOBA.BevTowerCondNormalSkill", "通用-普通攻击条件"),
    Row<Skill>(COMMON_TOWER, "MOBA.BevTowerCondSkill", "通用-释放技能条件"),
    Row<CmdRoot>(COMMON_GROUP, "MOBA.BevCmdRoot", "通用-指令开关"),
    Row<PetAttackRoot>(COMMON_GROUP, "MOBA.BevCommonCondPetAttackRoot", "通用-跟宠攻击根"),
    Row<PetFollowTarget>(COMMON_GROUP, "MOBA.BevCommonCondPetFollowTarget", "通用-跟宠跟随目标"),
    Row<SummonFollow<&ActorAIConfig::GetFollowDistanceMin>>(
        COMMON_GROUP, "MOBA.BevCommonCondSummonFollowTarget", "通用-召唤物跟随目标"),
    Row<SummonFollow<&ActorAIConfig::GetFollowDistanceMax>>(
        COMMON_GROUP, "MOBA.BevCommonCondSummonFollowBlink", "通用-召唤物跟随闪烁到目标"),
    Row<FollowNearstTeamGroup>(COMMON_GROUP, "MOBA.BevCommonCondSearchAndFollowNearstTeamGroup",
                               "通用-搜索敌方最近小队", kFollowFields),
    Row<FollowOneTeamGroup>(COMMON_GROUP, "MOBA.BevCommonCondSearchAndFollowOneTeamGroup",
                            "通用-搜索敌方小队跟随", kFollowFields),
    Row<AttackObstacle>(COMMON_DOGFACE, "MOBA.BevTeamGroupCondAttackObstacle", "攻击障碍物", {}),
    Row<RecoverAutoCast>(COMMON_DOGFACE, "MOBA.BevRecoverAutoCastSkill",
                         "治愈之地符文自动释放条件"),
    Row<RecoverPointCast>(COMMON_DOGFACE, "MOBA.BevRecoverPointCastSkill", "治愈之地符文释放条件"),
    Row<SeekPath>(COMMON_MONSTER, "MOBA.BevCommonCondSeekPath", "通用-出生寻路条件", kPathFields),
};

}  // namespace

// The span points into a constant array with static storage, so it stays valid for the whole run
// and callers have nothing to free.
std::span<const BevConditionClass> BevCommonConditions() {
    return kConditions;
}
