/*
 * Implements the tree actions with which a unit approaches, attacks and casts, and lists them in
 * one table for BevFightActions. Enter starts a move, an order or a cast, Run decides whether it
 * goes on, and Exit stops the movement or leaves the behaviour status. Targets and parameters come
 * from the unit's AI system and its records, so several actions clear their trigger or record in
 * Exit. The chasing actions request their path again at intervals, because targets move. The
 * casting actions share Cast, which holds the skill status and keeps the target search off until
 * Exit turns it on again.
 */
#include <algorithm>
#include <optional>

#include "base/StateVisitor.h"
#include "battle/actors/ActorTypes.h"
#include "battle/actors/orders/BattleActorEventMgr.h"
#include "battle/actors/orders/BattleTeamCmdSystem.h"
#include "battle/actors/orders/CmdRuntime.h"
#include "battle/actors/states/ActorBehaviorMgr.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/actors/teams/BattleTeamGroup.h"
#include "battle/ai/ActorAIUtils.h"
#include "battle/ai/nodes/Action.h"
#include "battle/ai/nodes/GateGeometry.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleUtils.h"
#include "battle/map/BattleMap.h"
#include "battle/map/BattleMapMgr.h"
#include "battle/skills/casts/MobaSkill.h"
#include "battle/skills/phases/PhaseTypes.h"
#include "foundation/LogUtils.h"
#include "tables/battle/SkillTypes.h"

// Actions that approach and attack enemies.

using enum BevRunningStatus;

namespace {

constexpr int kRepathInterval = 1000;       ///< ms
constexpr int kInsideRange = 20000;         ///< how far a unit moves into its attack range
constexpr int kCloseInInterval = 500;       ///< ms between moves while casting
constexpr int kNormalAttackTimeout = 5000;  ///< ms
constexpr int kSkillTimeout = 10000;        ///< ms
// 90 degrees in the units of GateRotation, which counts 1/10000 degrees.
constexpr int kQuarterTurn = 900000;

BattleMap& MapOf(const AIContext& context) {
    return *context.owner.GetBattle()->GetMapMgr()->m_Map;
}

/// The target's position; for gates, the face on the unit's side.
LogicVector3 ApproachPosition(const AIContext& context, const BattleActor& target) {
    // Other targets must return first, because GateRotation casts its argument to BattleActorGate.
    if (!target.IsGate()) return target.GetPosition();
    const int angle = GateRotation(target);
    const LogicVector3 toTarget = target.GetPosition() - context.owner.GetPosition();
    // The sign of the cross product tells on which side of the gate's line the unit stands. With
    // angle 0, a unit at z 0 and the gate at z 50000, y is positive, so the angle grows by a
    // quarter turn and the side vector points to negative z, back towards the unit. A unit exactly
    // on the line gives 0 and gets the other turn.
    const bool isBehind = toTarget.CrossD4(SidewaysAt(angle)).y >= 1;
    const LogicVector3 side = SidewaysAt(isBehind ? angle + kQuarterTurn : angle - kQuarterTurn);
    const int radius = target.GetRadius();
    LogicVector3 pos = target.GetPosition();
    // A side component of 10000 stands for 1. Multiplying before dividing keeps the fraction: 5000
    // with radius 30000 gives 15000, while 5000 / 10000 alone would give 0.
    pos.x += side.x * radius / 10000;
    pos.z += side.z * radius / 10000;
    // The height is read after x and z have shifted, so it belongs to the face of the gate and not
    // to its centre.
    pos.y = MapOf(context).GetPosY(pos);
    return pos;
}

/// Approaches the target of an attack order.
class AtkMove : public Action {
    void Enter(AIContext& context) override {
        Begin(context);
        Chase(context);
    }
    // Ends on a break of movement or once a valid target is in attack range. An invalid target
    // does not end the action here, unlike in AFloorAtkMove::Run.
    BevRunningStatus Run(AIContext& context) override {
        if (context.owner.IsBreakMove()) Finish();
        if (Every(context, kRepathInterval)) Chase(context);
        BattleActor* target = context.ai.GetAttackTarget();
        if (context.IsTargetValid(target) &&
            ActorAIUtils::IsTargetInAttackRange(&context.owner, target))
            Finish();
        return m_RunningStatus;
    }
    void Exit(AIContext& context) override { StopMoving(context); }

    void Chase(AIContext& context) {
        BattleActor* target = context.ai.GetAttackTarget();
        // Validity is tested before Sees, which dereferences the target. For an invalid or unseen
        // target no new path is requested, so the move already under way stays as it is.
        if (!context.IsTargetValid(target) || !context.Sees(target)) return;
        m_PathList.Clear();
        Moving(context).SetMoveParam(ActorMoveTargetType::TARGETTYPE_ACTOR,
                                     ApproachPosition(context, *target), target->GetCrowdSize(),
                                     m_PathList, ArrivalCallback());
        StartMoving(context);
    }

    TList<LogicVector3> m_PathList;
};

/// Approaches an enemy met during an attack-move.
class AFloorAtkMove : public Action {
    void Enter(AIContext& context) override {
        Begin(context);
        Chase(context);
    }
    BevRunningStatus Run(AIContext& context) override {
        if (context.owner.IsBreakMove()) Finish();
        if (Every(context, kRepathInterval)) Chase(context);
        BattleActor* target = Target(context);
        // A lost target ends the action as well as one in range. The validity test comes first, so
        // the range is computed for valid targets only.
        if (!context.IsTargetValid(target) || context.IsInNormalRange(target)) Finish();
        return m_RunningStatus;
    }
    void Exit(AIContext& context) override { StopMoving(context); }

    static BattleActor* Target(const AIContext& context) {
        // The locked target takes precedence over the free one. Run and Chase both ask here, so a
        // lock set during the move redirects the next path request.
        return context.LockedTargetOr(context.ai.GetBevAFloorFreeTarget());
    }
    void Chase(AIContext& context) {
        BattleActor* target = Target(context);
        if (context.IsTargetValid(target))
            MoveTo(context, *target, ApproachPosition(context, *target), ArrivalCallback());
    }
};

/// Replaces an attack order with an attack-move to the target's position.
class AFloorAttack : public Action {
    void Enter(AIContext& context) override {
        // Finishing first means that each early return below also leaves the action finished. Exit
        // then drops the attack order even when no attack-move was issued.
        Finish();
        BattleActor& owner = context.owner;
        const BattleActor* target = context.ai.GetAttackTarget();
        if (!owner.IsALive() || !target || !target->IsALive() || !owner.GetBattleTeamGroup())
            return;
        context.ai.SetBevAFloorFreeTarget(nullptr);
        LogicVector3 pos = target->GetPosition();
        pos.y = MapOf(context).GetPosY(pos);
        // The list holds only this unit's ID, so the team-level command is addressed to this unit
        // and not to the rest of its group.
        m_BattleActors.Clear();
        m_BattleActors.Add(owner.GetObjectID());
        owner.GetBattleTeam()->GetBattleTeamCmdSystem()->OnCmdAFloor(
            false, pos, false, false,
            static_cast<int8_t>(owner.GetBattleTeamGroup()->m_TeamGroupType), &m_BattleActors,
            false);
    }
    void Exit(AIContext& context) override { context.ai.SetBevAttackTrigger(false); }

    TList<int> m_BattleActors;
};

/// Approaches the chosen target, but stays near the unit's position in the formation.
class SeekTarget : public Action {
    void Enter(AIContext& context) override {
        Begin(context);
        m_TargetActor = context.LockedTargetOr(context.Target());
        if (m_TargetActor)
            Chase(context);
        else
            Finish();
    }
    BevRunningStatus Run(AIContext& context) override {
        // Switching comes first, so the tests below judge the new target. The path follows at the
        // next repath, up to kRepathInterval later. The null test must stay ahead of IsSeenDead
        // and HasArrived, which dereference the target.
        SwitchTarget(context);
        if (!m_TargetActor || IsSeenDead(context) || HasArrived(context)) return k_BRS_Finish;
        if (Every(context, kRepathInterval)) Chase(context);
        return context.owner.IsBreakMove() ? Finish() : m_RunningStatus;
    }
    void Exit(AIContext& context) override { StopMoving(context); }
    void ActionState(StateVisitor& visit) const override {
        Action::ActionState(visit);
        visit("m_TargetActor", m_TargetActor);
    }

    void Chase(AIContext& context) {
        // Keeps a finished action from starting another move when the repath interval comes round.
        if (m_RunningStatus == k_BRS_Finish) return;
        if (const auto pos = FindReachable(context, m_TargetActor->GetPosition()))
            MoveTo(context, *m_TargetActor, *pos, ArrivalCallback());
        else
            Finish();
    }
    /// Returns the position itself or a reachable one nearby; empty when there is none.
    static std::optional<LogicVector3> FindReachable(const AIContext& context, LogicVector3 pos) {
        const BattleMap& map = MapOf(context);
        if (map.IsPostionCanReach(pos)) return pos;
        // The first fallback asks for a reachable position between the unit's place and the goal.
        // Its result then serves as both input and output of the nearest-point search, and only a
        // failure there gives an empty result.
        pos = map.GetCanReachPosition(context.owner.GetPosition(), pos);
        pos.y = 0;
        if (!map.FindNearestCanReachPos(pos, pos)) return std::nullopt;
        return pos;
    }
    void SwitchTarget(AIContext& context) {
        BattleActor* other = context.LockedTargetOr(context.Target());
        if (!other || other == m_TargetActor) return;
        // Held in 64 bits because the square soon exceeds an int: 80000 * 80000 is 6400000000. The
        // distance is measured from the formation position, not from the unit, so a chain of
        // targets cannot draw the unit ever further away.
        const int64_t trace = context.TraceRadius();
        if (BattleUtils::GetPositionDistanceSq(context.ai.GetBackFormationPos(),
                                               other->GetPosition()) > trace * trace)
            return;
        // The position found is discarded, as Chase computes it afresh. The call only makes sure
        // that the unit never trades its target for one it cannot get near.
        if (FindReachable(context, other->GetPosition())) m_TargetActor = other;
    }
    bool IsSeenDead(const AIContext& context) const {
        // A target that died out of the legion's sight does not count, so the unit keeps walking
        // to it as if it did not know.
        return m_TargetActor->GetFogVisibleByLegionType(context.owner.GetLegionType()) &&
               m_TargetActor->IsDead();
    }
    bool HasArrived(const AIContext& context) const {
        // The unit goes kInsideRange deeper than its range, so a small step of the target does not
        // put it out of reach again: range 65000 gives a reach of 45000. Without the clamp, range
        // 15000 would give -5000, whose square would pass for a reach of 5000.
        const int64_t reach = std::max(
            ActorAIUtils::GetActorNormalAttackRange(&context.owner, m_TargetActor) - kInsideRange,
            0);
        // Also true when the formation position is set and the target has left the trace radius
        // around it. The action then ends because the unit gives up, not because it is near.
        return context.SquaredDistanceTo(m_TargetActor->GetPosition()) <= reach * reach ||
               (context.ai.IsBackFormationTrigger() &&
                !context.IsWithinTrace(context.ai.GetBackFormationPos(), *m_TargetActor));
    }

    BattleActor* m_TargetActor = nullptr;
};

/// Moves into range for the chosen skill.
class SkillSeekTarget : public Action {
    void Enter(AIContext& context) override {
        Begin(context);
        Chase(context);
    }
    BevRunningStatus Run(AIContext& context) override {
        if (context.owner.IsBreakMove()) Finish();
        if (Every(context, kRepathInterval)) Chase(context);
        // Covers more than the distance: a missing or dead target, a missing skill and a skill
        // that cannot be cast now end the approach as well.
        if (!IsStillOutOfRange(context)) Finish();
        return m_RunningStatus;
    }
    void Exit(AIContext& context) override {
        StopMoving(context);
        // Drops the target and the skill however the action ended, so the next approach needs a
        // new choice.
        context.ai.SetSkillSeekTargetParam(nullptr, nullptr);
    }

    void Chase(AIContext& context) {
        const BattleActor* target = context.records.skillSeekTargetParam.targetActor;
        if (target && target->IsALive())
            MoveTo(context, *target, target->GetPosition(), ArrivalCallback());
    }
    static bool IsStillOutOfRange(const AIContext& context) {
        // The binding must name each field of the record, although isTriggered is not used.
        const auto& [isTriggered, target, skill] = context.records.skillSeekTargetParam;
        if (!target || !target->IsALive() || !skill ||
            skill->GeSkillCastCondtion() != SkillCastStatus::OK)
            return false;
        const int64_t reach = skill->GetAttackDistance(target);
        // A distance equal to the reach still counts as out of range. With a reach of 50000 the
        // unit goes on at exactly 50000 and stops below it.
        return context.SquaredDistanceTo(target->GetPosition()) >= reach * reach &&
               (!context.ai.IsBackFormationTrigger() ||
                context.IsWithinTrace(context.ai.GetBackFormationPos(), *target));
    }
};

/// Moves a flying unit back into its formation between attacks.
class AttackBackFormation : public Action {
    void Enter(AIContext& context) override {
        Begin(context);
        ActorBehaviorMgr& states = *context.owner.GetActorBehaviorMgr();
        // The target position and the arrival callback must be set before OnEnterStatus starts the
        // behaviour that uses them.
        states
            .GetBehaviorStatu<BehaviorStatusAtkBackFormation>(ActorBehaviorType::AtkBackFormation)
            ->SetAtkBackFormationParam(context.records.atkBackFormationParam.targetPos,
                                       ArrivalCallback());
        states.OnEnterStatus(ActorBehaviorType::AtkBackFormation);
    }
    BevRunningStatus Run(AIContext& context) override {
        // Clearing the trigger from elsewhere cancels the return. Exit clears it too, so an
        // interrupted return is not taken up again by itself.
        if (context.owner.IsBreakMove() || !context.ai.IsAtkBackFormationTrigger()) Finish();
        return m_RunningStatus;
    }
    void Exit(AIContext& context) override {
        context.ai.SetAtkBackFormationTriggerParam(false);
        context.owner.GetActorBehaviorMgr()->OnLeaveStatus(ActorBehaviorType::AtkBackFormation);
    }
};

/// Destroys the gate in the way, then resumes the group's last order.
class AttackObstacle : public Action {
    void Enter(AIContext& context) override {
        Begin(context);
        m_ActorObstacle = context.records.attackObstacleParam.targetObstacleActor;
        // The flag marks the first frame of a real attack. Without a living obstacle it stays
        // false, so the first Run finds nothing to continue and finishes.
        m_bEnterAttackObstacleBev = m_ActorObstacle && m_ActorObstacle->IsALive();
        if (!m_bEnterAttackObstacleBev) return;
        // ShouldContinue takes a set move trigger for a new order. One left over from before would
        // end this action in its second frame.
        context.ai.SetBevMoveForwardTrigger(false);
        Order(context, BattleActorEventArgs_Attack{m_ActorObstacle});
    }
    /// Checks nothing in the first frame, as the order arrives in the next.
    BevRunningStatus Run(AIContext& context) override {
        if (!m_bEnterAttackObstacleBev && !ShouldContinue(context)) Finish();
        m_bEnterAttackObstacleBev = false;
        return m_RunningStatus;
    }
    // Runs after an interruption too, so the group's last order is queued again in either case. An
    // attack order is repeated only while its target lives, and a unit without a group or a
    // recorded order gets nothing.
    void Exit(AIContext& context) override {
        BattleTeamGroup* group = context.owner.GetBattleTeamGroup();
        const ArmCmdRunTimeInfo* last = group ? group->GetExeCmdRuntime(true, 0, false) : nullptr;
        if (!last) return;
        if (last->m_LastExeCmdType == CmdRuntimeType::AFLOOR)
            Order(context, BattleActorEventArgs_AFloor{last->m_CmdMoveTarget, false});
        else if (last->m_LastExeCmdType == CmdRuntimeType::MOVE)
            Order(context, BattleActorEventArgs_MoveForward{last->m_CmdMoveTarget});
        else if (last->m_LastExeCmdType == CmdRuntimeType::ATTACK && last->m_CmdAtkTarget.IsALive())
            Order(context, BattleActorEventArgs_Attack{last->m_CmdAtkTarget});
    }
    void ActionState(StateVisitor& visit) const override {
        Action::ActionState(visit);
        visit("m_ActorObstacle", m_ActorObstacle);
        visit("m_bEnterAttackObstacleBev", m_bEnterAttackObstacleBev);
    }

    static void Order(AIContext& context, BattleActorEventInput order) {
        context.owner.GetActorEventMgr()->AddSyncEventCmd(std::move(order));
    }
    // Continues only while no other order has come in. An attack order may stand if it names this
    // obstacle, and an attack-move if it leads exactly to the obstacle's position, since this
    // action's own attack order sets such a trigger.
    bool ShouldContinue(const AIContext& context) const {
        return m_ActorObstacle && m_ActorObstacle->IsALive() &&
               !context.ai.IsBevMoveForwardTrigger() &&
               (!context.ai.IsBevAttackTrigger() ||
                context.ai.GetAttackTarget() == m_ActorObstacle) &&
               (!context.ai.IsBevAFloorTrigger() ||
                context.ai.GetBevAFloorTargetPos() == m_ActorObstacle->GetPosition());
    }

    BattleActor* m_ActorObstacle = nullptr;
    bool m_bEnterAttackObstacleBev = false;
};

/// An action that casts. While it runs, the unit does not look for targets.
class Cast : public Action {
  protected:
    // Turns the target search off. EndCast does not turn it on again, so the Exit of each subclass
    // must call EnableVisual(true) itself.
    void BeginCast(AIContext& context) {
        context.owner.GetActorBehaviorMgr()->OnEnterStatus(ActorBehaviorType::SKill);
        context.ai.EnableVisual(false);
        Begin(context);
    }
    static void EndCast(AIContext& context) {
        context.owner.GetActorBehaviorMgr()->OnLeaveStatus(ActorBehaviorType::SKill);
    }
    static void CastOrdered(AIContext& context) {
        CmdCastSkillParam& order = *context.records.cmdCastSkillParam;
        if (!order.mobaSkill) return;
        const bool isAtSelf = order.mobaSkill->GetSkillData().GetSkillPointType() ==
                              SkillPointType::SKILLPOINTTYPE_SLFEPOS;
        // A skill aimed at the caster's own position ignores the ordered point and uses where the
        // unit stands now.
        order.mobaSkill->CastSkill(
            {order.inputTargeType, isAtSelf ? context.owner.GetPosition() : order.skillCastPos,
             order.lockTarget, order.extParam1, order.extParamPos},
            SkillInputCastType::AUTO);
        // Clearing must follow the cast, which still reads its arguments from the order. It keeps
        // the same order from being cast twice.
        order.Clear();
    }
    /// True when the cast has timed out without an end event.
    bool HasTimedOut(const AIContext& context, int timeout) const {
        // The limit itself is still allowed: with a timeout of 5000, an elapsed time of 5000 is in
        // time and 5001 is not. A true result also logs an error, so callers should ask last.
        if (ElapsedTime(context) <= timeout) return false;
        const MobaSkill* skill = context.records.cmdCastSkillParam->mobaSkill;
        LogUtils::LogError("错误：未收到技能释放结束通知ID:{0}", skill ? skill->GetSkillID() : 0);
        return true;
    }
};

class NormalSkill : public Cast {
    void Enter(AIContext& context) override {
        CmdCastNormalSkillParam& order = *context.records.cmdCastNormalSkillParam;
        if (order.lockTarget) m_LastAttackPos = order.lockTarget->GetPosition();
        // Read before the order is cleared below, because Run needs it for the whole cast.
        m_bDynamic = order.mobaSkill && order.mobaSkill->IsDynamicSkillRollType();
        if (order.mobaSkill)
            order.mobaSkill->CastSkill(
                {order.inputTargeType, order.skillCastPos, order.lockTarget, 0, {}},
                SkillInputCastType::AUTO);
        order.Clear();
        BeginCast(context);
        m_LastTargetObjID = context.ai.GetAtkBackFormationTargetObjIDParam();
    }
    BevRunningStatus Run(AIContext& context) override {
        if (context.ai.IsSkillCastFinished()) return k_BRS_Finish;
        // The test of m_bDynamic comes first, so a skill of variable length neither times out nor
        // logs the error.
        return !m_bDynamic && HasTimedOut(context, kNormalAttackTimeout) ? k_BRS_Finish
                                                                         : m_RunningStatus;
    }
    void Exit(AIContext& context) override {
        context.ai.EnableVisual(true);
        CmdRuntime* order =
            context.owner.IsCmdExecuting() ? context.owner.GetExeCmdRuntime() : nullptr;
        // Only a unit under an attack order returns to its formation after the strike. Other
        // orders, or none, leave the trigger untouched.
        if (order && order->GetCmdRuntimeType() == CmdRuntimeType::ATTACK)
            ReturnToFormation(context);
        EndCast(context);
    }
    void ActionState(StateVisitor& visit) const override {
        Action::ActionState(visit);
        visit("m_bDynamic", m_bDynamic);
        visit("m_LastTargetObjID", m_LastTargetObjID);
        visit("m_LastAttackPos", m_LastAttackPos);
    }

    /// Returns into the formation, unless the target has moved.
    void ReturnToFormation(AIContext& context) {
        // Sets the trigger if the recorded target ID is the same as when the cast began. The lines
        // below take it back if the current target has moved since the last attack, because the
        // unit then has to follow. Without a current target the trigger stays set.
        if (m_LastTargetObjID == context.ai.GetAtkBackFormationTargetObjIDParam())
            context.ai.SetAtkBackFormationTriggerParam(true);
        const BattleActor* target = context.Target();
        if (!target || target->GetPosition() == m_LastAttackPos) return;
        context.ai.SetAtkBackFormationTriggerParam(false);
        m_LastAttackPos = target->GetPosition();
    }

    bool m_bDynamic = false;  ///< of variable length, without a timeout
    int m_LastTargetObjID = 0;
    LogicVector3 m_LastAttackPos;
};

/// Casts the ordered skill, and does not wait for its end.
class OrderedSkill : public Cast {
    void Enter(AIContext& context) override {
        CastOrdered(context);
        BeginCast(context);
        // Removes the delayed command for this cast, so it does not fire again after the skill has
        // been released.
        context.ai.m_ActorAICmdSystem.RemoveDelayCmd(Bev_Command::BEVCMD_CASTSKILL);
    }
    BevRunningStatus Run(AIContext&) override { return k_BRS_Finish; }
    void Exit(AIContext& context) override {
        context.ai.EnableVisual(true);
        EndCast(context);
    }
};

/// Casts the chosen skill. The unit keeps approaching its target if the skill allows it.
class AutoSkill : public Cast {
    void Enter(AIContext& context) override {
        // Zero lets the first CloseIn move at once, as soon as the battle clock has passed
        // kCloseInInterval.
        m_LastMoveTime = 0;
        m_bHasMove = false;
        CastOrdered(context);
        BeginCast(context);
    }
    BevRunningStatus Run(AIContext& context) override {
        // Tested before CloseIn, so no new move begins after the skill has ended or was broken
        // off.
        if (context.ai.IsSkillCastFinished() || context.owner.IsBreakSkill()) return k_BRS_Finish;
        CloseIn(context);
        return HasTimedOut(context, kSkillTimeout) ? k_BRS_Finish : m_RunningStatus;
    }
    void Exit(AIContext& context) override {
        context.ai.EnableVisual(true);
        EndCast(context);
        // Stops only a move that CloseIn began, so a cast without one leaves the movement alone.
        if (m_bHasMove) StopMoving(context);
    }
    void ActionState(StateVisitor& visit) const override {
        Action::ActionState(visit);
        visit("m_LastMoveTime", m_LastMoveTime);
        visit("m_bHasMove", m_bHasMove);
    }

    void CloseIn(AIContext& context) {
        if (!context.owner.IsCanAIMove() || context.Now() - m_LastMoveTime < kCloseInInterval)
            return;
        // Noted before the target is looked up, so a unit without a target also waits 500 ms
        // before it searches again.
        m_LastMoveTime = context.Now();
        // The regular target search is off during a cast, so the vision is updated by hand when
        // its target no longer holds.
        if (!context.vision.IsTargetValid(nullptr)) context.vision.OnFixedUpate(0);
        const BattleActor* target = context.Target();
        if (!target) return;
        MoveTo(context, *target, EdgeOf(*target, context.owner), {});
        m_bHasMove = true;
    }

    int m_LastMoveTime = 0;
    bool m_bHasMove = false;
};

/// Waits until a buff no longer holds the unit.
template <bool (BattleActor::*Condition)() const>
class WaitWhile : public Action {
    // Drops a delayed skill command, so a skill ordered before the unit was held is not cast when
    // it comes free.
    void Enter(AIContext& context) override {
        context.ai.EnableVisual(false);
        context.ai.m_ActorAICmdSystem.RemoveDelayCmd(Bev_Command::BEVCMD_CASTSKILL);
    }
    BevRunningStatus Run(AIContext& context) override {
        // The condition is a template argument, so one class serves both kinds of control. The
        // status is returned directly, which is why Enter does not need Begin.
        return (context.owner.*Condition)() ? k_BRS_Executing : k_BRS_Finish;
    }
    void Exit(AIContext& context) override { context.ai.EnableVisual(true); }
};

// Only reports to the log and ends at once. The two seconds named in the message are not measured
// here.
class MonsterNoAttack : public Action {
    void Enter(AIContext&) override {
        LogUtils::LogError("  检测2秒不攻击  >>   ");
        Finish();
    }
};

// Each row ties a class to its tree name and two Chinese labels. Tree names may differ from class
// names: OrderedSkill goes by MOBA.BevNodeSkill. The last label is not unique, as SeekTarget and
// SkillSeekTarget share theirs.
constexpr BevNodeClass kActions[] = {
    ActionRow<AtkMove>("MOBA.BevNodeAtkMove", "行为-攻击移动", "[攻击移动]行为处理器"),
    ActionRow<AFloorAtkMove>("MOBA.BevNodeAFloorAtkMove", "行为-A地板攻击移动",
                             "[A地板攻击移动]行为处理器"),
    ActionRow<AFloorAttack>("MOBA.BevNodeAFloorAttack", "行为-A地板攻击", "[A地板攻击]行为处理器"),
    ActionRow<SeekTarget>("MOBA.BevNodeSeekTarget", "行为-寻敌", "[寻敌]行为处理器"),
    ActionRow<SkillSeekTarget>("MOBA.BevNodeSkillSeekTarget", "行为-技能寻敌", "[寻敌]行为处理器"),
    ActionRow<AttackBackFormation>("MOBA.BevNodeAttackBackFormation", "行为-攻击返回阵型",
                                   "[攻击返回阵型]行为处理器"),
    ActionRow<AttackObstacle>("MOBA.BevNodeAttackObstacle", "行为-攻击障碍物",
                              "[攻击障碍物]行为处理器"),
    ActionRow<NormalSkill>("MOBA.BevNodeNormalSkill", "通用-普通攻击", "[普通攻击]行为处理器"),
    ActionRow<OrderedSkill>("MOBA.BevNodeSkill", "通用-释放技能", "[释放技能]行为处理器"),
    ActionRow<AutoSkill>("MOBA.BevNodeAutoSkill", "行为-自动释放技能", "[自动释放技能]行为处理器"),
    ActionRow<WaitWhile<&BattleActor::IsInSoftBuff>>("MOBA.BevNodeSoftBuff", "行为-被软控制",
                                                     "[被软控制]行为处理器"),
    ActionRow<WaitWhile<&BattleActor::IsInDeBuff>>("MOBA.BevNodeDeBuff", "DeBuff-被控制",
                                                   "[被控制]行为处理器"),
    ActionRow<MonsterNoAttack>("MOBA.BevNodeMonsterNoAttack", "行为-检测不攻击",
                               "[检测不攻击]行为处理器"),
};

}  // namespace

// The table has static storage, so the span stays valid for the whole run of the program.
std::span<const BevNodeClass> BevFightActions() {
    return kActions;
}
