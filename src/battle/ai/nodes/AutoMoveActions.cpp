/*
 * Moves units without player input: back to spawn, formation, group or mother ship, after a
 * target, away from an attacker, along a path or towards the enemy base. Enter() picks a
 * destination and hands it to the Moving state, Run() watches for reasons to stop or to aim again,
 * and Exit() stops the move and restores what Enter() switched off. Several actions read their
 * destination from the unit's AI records and clear the request in Exit(). The table at the end
 * pairs the classes with their node names.
 */
#include <algorithm>

#include "base/StateVisitor.h"
#include "battle/actors/ActorTypes.h"
#include "battle/actors/BattleActorResData.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/actors/kinds/FullBattleActor.h"
#include "battle/actors/moves/MoveTypes.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/actors/teams/BattleTeamGroup.h"
#include "battle/ai/ActorAIConfig.h"
#include "battle/ai/ActorAIUtils.h"
#include "battle/ai/nodes/Action.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleUtils.h"
#include "battle/map/BattleMap.h"
#include "battle/map/BattleMapMgr.h"
#include "battle/map/BattleMapPathSystem.h"
#include "battle/map/GroundTypes.h"
#include "foundation/LogUtils.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/Monsters.h"

// Actions that move a unit automatically.

using enum BevRunningStatus;

namespace {

// 64 bits wide because its square, 360000000000, is compared with a squared distance.
constexpr int64_t kArrivalDistance = 600000;
constexpr int kMaxTimeToGroup = 60000;  ///< ms
constexpr int kBoardingDistance = 50000;
constexpr int kInsideRange = 20000;
// The length of a straight walk without a target, long enough to stand for no end in sight.
constexpr int kFarDown = 10000000;
constexpr int kZigzag = 100;  ///< in seconds of movement

int DistanceTo(const AIContext& context, const BattleActor* other) {
    return BattleUtils::GetBattleActorDistance(&context.owner, other);
}

// Needs a unit with a team that has an AI configuration, as neither pointer is tested.
int FollowDistance(const AIContext& context) {
    return context.owner.GetBattleTeam()->GetActorAIConfig()->GetFollowDistanceMin();
}

/// Returns to the spawn position.
class BackSpawn : public Action {
    void Enter(AIContext& context) override {
        if (context.owner.IsBreakMove()) {
            // Finishes before Begin(), so no move is issued and vision stays on.
            Finish();
            return;
        }
        Begin(context);
        m_TargetPos = context.owner.GetSpawnTransform().position;
        // Distances are integers, so below 1 means zero: the unit is already there and needs no
        // move.
        if (BattleUtils::GetPositionDistance(context.owner.GetPosition(), m_TargetPos) < 1)
            Finish();
        else
            MoveTo(context, m_TargetPos);
        // Vision stays off on the way home, until Exit() turns it on again.
        context.ai.EnableVisual(false);
    }
    BevRunningStatus Run(AIContext& context) override {
        if (context.owner.IsBreakMove()) return k_BRS_Finish;
        // Issues the same move again at intervals, so a unit that was stopped or pushed on its way
        // resumes it.
        if (Every(context, 2000)) MoveTo(context, m_TargetPos);
        return m_RunningStatus;
    }
    void Exit(AIContext& context) override {
        StopMoving(context);
        // A unit that cannot move by AI keeps its trigger and its counted distance, so the request
        // to return outlasts this run.
        if (context.owner.IsCanAIMove()) {
            context.ai.OnBackSpawnFinished();
            context.ai.SetBackSpwanTrigger(false);
            context.ai.ClearBackSpawnMoveDistance();
            context.vision.OnClearLastTarget();
        }
        context.ai.EnableVisual(true);
    }
};

/// Returns to the unit's position in the formation.
class BackFormation : public Action {
    void Enter(AIContext& context) override {
        Begin(context);
        m_TargetPos = context.ai.GetBackFormationPos();
        // Must be cleared before StartMoving(), since the arrival callback may set it during that
        // call.
        m_bFinished = false;
        Moving(context).BackFormationSetMoveParam(ActorMoveTargetType::TARGETTYPE_POSITION,
                                                  m_TargetPos, 0, ArrivalCallback());
        StartMoving(context);
    }
    BevRunningStatus Run(AIContext& context) override {
        // Stops as well when the trigger is withdrawn during the walk; m_RunningStatus is not
        // changed then.
        return !context.ai.IsBackFormationTrigger() || context.owner.IsBreakMove()
                   ? k_BRS_Finish
                   : m_RunningStatus;
    }
    void Exit(AIContext& context) override {
        // Only an arrival clears the mark. After an interruption it remains, so the next run heads
        // for the same position and AnchorFormation() does not replace it.
        if (m_bFinished) context.ai.SetBackFormationParam(false, {});
        StopMoving(context);
    }
    void OnLeaveFinished() override {
        m_bFinished = true;
        Finish();
    }
    void ActionState(StateVisitor& visit) const override {
        Action::ActionState(visit);
        visit("m_bFinished", m_bFinished);
    }

    bool m_bFinished = false;
};

/// Moves a new unit to its group.
class SpawnBackTeam : public Action {
    void Enter(AIContext& context) override {
        const BattleTeamGroup* group = context.owner.GetBattleTeamGroup();
        if (context.owner.IsBreakMove() || !group) {
            Finish();
            return;
        }
        Begin(context);
        Walk(context, group->GetNearestActorPosToAVGPos());
        // Ends at once for a unit that appears close enough to its group.
        CheckMoveEnd(context);
    }
    BevRunningStatus Run(AIContext& context) override {
        BattleTeamGroup* group = context.owner.GetBattleTeamGroup();
        // Stops when the group is gone, when no member has arrived, or when the unit is taunted or
        // cannot go on. The trigger stays set in these cases.
        if (!group || !HasMemberArrived(*group) || context.owner.IsBreakMove() ||
            context.owner.IsInSneer())
            return k_BRS_Finish;
        const LogicVector3 pos = group->GetNearestActorPosToAVGPos();
        // Follows the group's changing position at most once in 1000 ms. After an update at 5000,
        // a change at 5600 is taken up at 6000 or later.
        if (pos != m_TargetPos && context.Now() - m_LastUpdateTime >= 1000) {
            m_LastUpdateTime = context.Now();
            m_RunningStatus = k_BRS_Executing;
            Walk(context, pos);
        }
        CheckMoveEnd(context);
        return m_RunningStatus;
    }
    void Exit(AIContext& context) override { StopMoving(context); }
    void ActionState(StateVisitor& visit) const override {
        Action::ActionState(visit);
        visit("m_LastUpdateTime", m_LastUpdateTime);
    }

    /// True when a member of the group has arrived.
    static bool HasMemberArrived(BattleTeamGroup& group) {
        // A cleared trigger marks a member as arrived, because CheckMoveEnd() clears it at the end
        // of the walk. An empty list gives false.
        for (const BattleActor* member : group.GetActorList())
            if (!member->GetAISystem()->m_AINodeInputParam.spawnBackTeam.bTrigger) return true;
        return false;
    }
    void Walk(AIContext& context, const LogicVector3& pos) {
        m_TargetPos = pos;
        m_PathList.Clear();
        // The empty callback means that arrival is not reported here; CheckMoveEnd() judges it by
        // distance instead.
        Moving(context).SetMoveParam(ActorMoveTargetType::TARGETTYPE_POSITION, pos, 0, m_PathList,
                                     {});
        StartMoving(context);
    }
    void CheckMoveEnd(AIContext& context) {
        // The time runs from Begin() and a new destination does not restart it, so a group that
        // keeps moving cannot hold the unit beyond the limit. A unit that runs out of time counts
        // as arrived too.
        if (context.SquaredDistanceTo(m_TargetPos) >= kArrivalDistance * kArrivalDistance &&
            ElapsedTime(context) <= kMaxTimeToGroup)
            return;
        context.records.spawnBackTeam.bTrigger = false;
        Finish();
    }

    TList<LogicVector3> m_PathList;
    int m_LastUpdateTime = 0;  ///< kept between runs
};

// Keeps heading for the near edge of the follow target until the unit is closer than the minimum
// follow distance. Vision is off and the unit is out of battle on the way.
class FollowTarget : public Action {
    void Enter(AIContext& context) override {
        Begin(context);
        context.ai.EnableVisual(false);
        context.ai.SetEnterBattle(false);
        Follow(context);
    }
    BevRunningStatus Run(AIContext& context) override {
        // Does not return, so a move may still be issued below. Follow() does not set the status
        // back to executing, and the finish holds.
        if (context.owner.IsBreakMove()) Finish();
        if (Every(context, 100)) Follow(context);
        const BattleActor* target = context.ai.GetFollowParamTarget();
        // IsFar() is false for a null or dead target, so GetRadius() is reached only with a living
        // one. The second test ends the walk inside a large target: with a follow distance of
        // 30000, a radius of 40000 ends it at 35000.
        if (!IsFar(context, target) || target->GetRadius() >= DistanceTo(context, target)) Finish();
        return m_RunningStatus;
    }
    void Exit(AIContext& context) override {
        context.ai.EnableVisual(true);
        // Cleared after an interruption too, so following again needs a new target.
        context.ai.SetFollowParamTarget(nullptr);
        StopMoving(context);
    }
    // Reaching the point does not end the action, because the target may have moved on; Run()
    // decides by distance.
    void OnLeaveFinished() override {}

    static bool IsFar(const AIContext& context, const BattleActor* target) {
        return target && target->IsALive() &&
               DistanceTo(context, target) >= FollowDistance(context);
    }
    void Follow(AIContext& context) {
        const BattleActor* target = context.ai.GetFollowParamTarget();
        // Aims at the edge, since the target's own body occupies the centre.
        if (IsFar(context, target))
            MoveTo(context, *target, EdgeOf(*target, context.owner), ArrivalCallback());
        else
            Finish();
    }
};

// Puts the unit at the near edge of the follow target in one step, without the Moving state.
class FollowTargetBlink : public Action {
    void Enter(AIContext& context) override {
        // The whole effect happens in Enter(), so the status is finished from the start, also when
        // there is no living target.
        Finish();
        const BattleActor* target = context.ai.GetFollowParamTarget();
        if (!target || !target->IsALive()) return;
        LogicVector3 pos = EdgeOf(*target, context.owner);
        // EdgeOf() returns the height of the target, which need not fit the ground at the edge.
        pos.y = context.owner.GetBattle()->GetMapMgr()->m_Map->GetPosY(pos);
        context.owner.SetPosition(pos, BattleActorPosChangeReason::BLINK);
        context.owner.ReleaseHoldCell();
        context.owner.BiologyHoldObstacle();
        context.ai.EnableVisual(false);
    }
    // The follow target stays set here, while FollowTarget clears it in its own Exit().
    void Exit(AIContext& context) override { context.ai.EnableVisual(true); }
};

/// Returns an aircraft to its mother ship, where it disappears.
class BackMotherShip : public Action {
    void Enter(AIContext& context) override {
        Begin(context);
        if (!context.owner.GetCallerActor()) {
            Finish();
            return;
        }
        context.ai.SetEnterBattle(false);
        Follow(context);
    }
    BevRunningStatus Run(AIContext& context) override {
        const BattleActor* ship = context.owner.GetCallerActor();
        // Asked again in each run, since the ship may be gone by now; Follow() below dereferences
        // it without a test.
        if (!ship) return k_BRS_Finish;
        if (context.owner.IsBreakMove()) Finish();
        if (Every(context, 500)) Follow(context);
        if (DistanceTo(context, ship) <= kBoardingDistance) {
            // Boarding removes the aircraft, and it is tested first, so an enemy near the ship
            // does not stop an aircraft that is already close enough.
            context.owner.OnSuicide(nullptr, true);
            Finish();
        } else if (IsEnemyNear(context, *ship) || context.owner.IsInSneer()) {
            Finish();
        }
        return m_RunningStatus;
    }
    void Exit(AIContext& context) override { StopMoving(context); }
    // Arrival at an old position of the ship is ignored; Run() ends the flight by distance.
    void OnLeaveFinished() override {}

    void Follow(AIContext& context) {
        const BattleActor& ship = *context.owner.GetCallerActor();
        // Aims at the centre of the ship, not its edge, and repeats this as the ship moves.
        MoveTo(context, ship, ship.GetPosition(), ArrivalCallback());
    }
    static bool IsEnemyNear(const AIContext& context, const BattleActor& ship) {
        BattleActor* enemy = context.Target();
        if (!context.vision.IsTargetValid(nullptr)) return false;
        // Subtracts a margin so that the aircraft would be well inside its range: 60000 gives
        // 40000, while 15000 gives 0 instead of a negative reach.
        const int reach = std::max(
            ActorAIUtils::GetActorNormalAttackRange(&context.owner, enemy) - kInsideRange, 0);
        // Measured from the ship, not the aircraft. With a follow distance of 30000 and a reach of
        // 40000, an enemy closer than 70000 to the ship ends the return.
        return BattleUtils::GetBattleActorDistance(&ship, enemy) < FollowDistance(context) + reach;
    }
};

/// Steps away from an attacker. Ends in its first frame, so the unit only turns round.
class StepBack : public Action {
  protected:
    void Step(AIContext& context, const LogicVector3& from, int distance) {
        Begin(context);
        // Writes the position found to m_TargetPos. Without one, no move starts and Exit() leaves
        // the Moving state alone.
        m_bFindMovePos =
            ActorAIUtils::GetFightEscapePos(&context.owner, from, distance, m_TargetPos);
        if (m_bFindMovePos) MoveTo(context, m_TargetPos);
        // MoveTo() may have finished the action through its callback, so the status is set again
        // for the first Run().
        m_RunningStatus = k_BRS_Executing;
    }
    BevRunningStatus Run(AIContext&) override { return Finish(); }
    void Exit(AIContext& context) override {
        context.ai.EnableVisual(true);
        if (m_bFindMovePos) StopMoving(context);
    }
    void ActionState(StateVisitor& visit) const override {
        Action::ActionState(visit);
        visit("m_bFindMovePos", m_bFindMovePos);
    }

    bool m_bFindMovePos = false;
};

// Steps away from the recorded position of the attacker, with 0 as the distance.
class Escape : public StepBack {
    void Enter(AIContext& context) override {
        Step(context, context.records.escapeParam.attackerPos, 0);
        context.ai.EnableVisual(false);
    }
    void Exit(AIContext& context) override {
        context.ai.SetBevCmdEscapeFinished();
        // The base must run as well, or vision would stay off and the step would go on after the
        // action.
        StepBack::Exit(context);
    }
};

// Steps away from the recorded target position by as much as the unit is too close.
class KeepAtkDistance : public StepBack {
    void Enter(AIContext& context) override {
        const LogicVector3 from = context.records.keepAtkDistanceParam.targetPos;
        // With a distance to keep of 50000 and a current one of 35000, 15000 is missing. Zero or
        // less means the unit is far enough away.
        const int missing = context.owner.GetKeepAtkDistance() -
                            BattleUtils::GetPositionDistance(context.owner.GetPosition(), from);
        // Step() may be skipped below, and a flag left from an earlier run would make Exit() stop
        // a move that is not its own.
        m_bFindMovePos = false;
        Begin(context);
        if (missing >= 1) Step(context, from, missing);
        context.ai.EnableVisual(false);
    }
    void Exit(AIContext& context) override {
        context.ai.SetBevKeepAtkDistanceFinished();
        StepBack::Exit(context);
    }
};

/// Follows a patrol path. The unit disappears at the end.
class CurvePatrol : public Action {
    // Taking the unit's own position as target makes HasArrived() true in the first Run(), which
    // then fetches the first patrol point.
    void Enter(AIContext& context) override { m_TargetPos = context.owner.GetPosition(); }
    BevRunningStatus Run(AIContext& context) override {
        if (context.owner.IsBreakMove()) return k_BRS_Finish;
        // Arrival is judged by position, so the finished status set by the callback is replaced
        // here before it is returned, until the path ends.
        if (HasArrived(context)) MoveToNextPoint(context);
        return m_RunningStatus;
    }
    /// After an interruption, the unit moves to the same point again.
    void Exit(AIContext& context) override {
        if (!HasArrived(context)) AsFullActor(&context.owner)->RepeatPatrolPoint();
        StopMoving(context);
    }

    bool HasArrived(const AIContext& context) const {
        const LogicVector3& pos = context.owner.GetPosition();
        // Compares x and z exactly and ignores the height, which may differ from that of the
        // patrol point.
        return pos.x == m_TargetPos.x && pos.z == m_TargetPos.z;
    }
    void MoveToNextPoint(AIContext& context) {
        Begin(context);  // the last move has set the status to finished
        // Writes the next point to m_TargetPos; false means the path has no more points.
        if (AsFullActor(&context.owner)->GetNextPatrolPoint(m_TargetPos)) {
            MoveTo(context, m_TargetPos);
            return;
        }
        Finish();
        context.owner.OnSuicide(&context.owner, true);
    }
};

/// Moves down the screen, straight or in zigzags.
class DirectionalMoving : public Action {
    void Enter(AIContext& context) override {
        Begin(context);
        const BattleMap& map = *context.owner.GetBattle()->GetMapMgr()->m_Map;
        m_bodyColliderRadiu = context.owner.GetRadius();
        // The boundaries are read once for each run and are not passed to the visitor.
        m_screenLeftBoundry = map.GetScreenBoundary(ScreenBoundaryType::BOUNDARY_LEFT);
        m_screenRightBoundry = map.GetScreenBoundary(ScreenBoundaryType::BOUNDARY_RIGHT);
        m_MovePathType =
            static_cast<MovePathType>(context.owner.GetActorResData()->GetMovePathType());
        Walk(context);
    }
    BevRunningStatus Run(AIContext& context) override {
        if (context.owner.IsBreakMove()) return k_BRS_Finish;
        const bool isPulled = context.owner.IsBeAttractionImpact();
        // A zigzag is planned again at a screen edge or when something pulls the unit off its
        // line. A straight walk without a target is planned again once a living one appears, and
        // one with a target only after a pull.
        if (m_MovePathType == MovePathType::MOVEPATH_CURVE) {
            if (IsAtLeft(context) || IsAtRight(context) || isPulled) Walk(context);
        } else if (m_IsNoTarget ? HasTarget(context) : isPulled) {
            Walk(context);
        }
        return m_RunningStatus;
    }
    void Exit(AIContext& context) override { StopMoving(context); }
    void ActionState(StateVisitor& visit) const override {
        Action::ActionState(visit);
        visit("m_MovePathType", m_MovePathType);
        visit("m_IsNoTarget", m_IsNoTarget);
        visit("m_bodyColliderRadiu", m_bodyColliderRadiu);
    }

    static bool HasTarget(const AIContext& context) {
        return context.Target() && context.Target()->IsALive();
    }
    bool IsAtRight(const AIContext& context) const {
        // With a right boundary of 100000 and a radius of 2000, this is true from x 98001 on, so
        // the body turns before it crosses the edge.
        return context.owner.GetPosition().x > m_screenRightBoundry - m_bodyColliderRadiu;
    }
    bool IsAtLeft(const AIContext& context) const {
        return context.owner.GetPosition().x - m_screenLeftBoundry < m_bodyColliderRadiu;
    }
    void Walk(AIContext& context) {
        // Path types other than curve and line issue no move.
        if (m_MovePathType == MovePathType::MOVEPATH_CURVE)
            MoveTo(context, context.owner.GetPosition() + ZigzagStep(context));
        else if (m_MovePathType == MovePathType::MOVEPATH_LINE)
            MoveTo(context,
                   context.owner.GetPosition() + LogicVector3{0, 0, -StraightDistance(context)});
    }
    /// The distance after which the unit can hit its target.
    int StraightDistance(const AIContext& context) {
        // Run() reads this later to tell which event should restart the walk.
        m_IsNoTarget = !HasTarget(context);
        if (m_IsNoTarget) return kFarDown;
        const BattleActor* target = context.Target();
        // With a distance of 90000, an enter distance of 50000 and a target radius of 5000, the
        // unit walks 35000.
        return std::abs(BattleUtils::GetBattleActorDistance(&context.owner, target, true) -
                        context.owner.GetActorResData()->GetEnterBattleDistance() -
                        target->GetRadius());
    }
    LogicVector3 ZigzagStep(AIContext& context) const {
        // The heading is stored in the unit, so it lasts between the edges and through a new run
        // of the action. If both edges match, the second line wins and the unit goes right.
        if (IsAtRight(context)) context.owner.SetCurveLeftMove(true);
        if (IsAtLeft(context)) context.owner.SetCurveLeftMove(false);
        // A speed of 3000 gives a step of 300000. The same amount is used for x and z, so the path
        // is diagonal.
        const int step =
            context.owner.GetActorAttrMgr()->GetAttr(ResAttrType::EN_ATTR_MOVE_SPEED) * kZigzag;
        return {context.owner.GetCurveLeftMove() ? -step : step, 0, -step};
    }

    MovePathType m_MovePathType{};
    bool m_IsNoTarget = false;
    int m_screenLeftBoundry = 0;
    int m_screenRightBoundry = 0;
    int m_bodyColliderRadiu = 2000;
};

/// A march towards the enemy, while the unit is allowed to.
class MarchOn : public Action {
    // Checks permission in each run, so a cleared auto flag or a stop command of the current frame
    // ends the march under way.
    BevRunningStatus Run(AIContext& context) override {
        if (!context.ai.GetAutoFlag(Bev_AIAutoControlType::BEV_AUTO_SEEKPATH) ||
            context.ai.m_ActorAICmdSystem.HasCurFrameCmd(Bev_Command::BEVCMD_STOP_SEEKPATH) ||
            context.owner.IsBreakMove())
            Finish();
        return m_RunningStatus;
    }
    void Exit(AIContext& context) override { StopMoving(context); }
};

/// Follows the unit's lane from its current position. No map has lanes.
class SeekPath : public MarchOn {
    void Enter(AIContext& context) override {
        const BattleActor& owner = context.owner;
        const auto* path =
            owner.GetBattle()->GetBattleMapPathSystem()->GetMobaSeekPath(owner.GetCurPathID());
        // A lane needs at least two points; a missing or shorter one is logged and ends the action
        // before Begin().
        if (!path || path->Count() <= 1) {
            Finish();
            LogUtils::LogError("致命错误:moba默认路径点少于2个,id:{0}", owner.GetCurPathID());
            return;
        }
        // Works on a copy, because the path belongs to the map's path system, and starts it from
        // the point nearest to the unit.
        m_PathNodes.Clear();
        for (const LogicVector3& node : *path) m_PathNodes.Add(node);
        ActorAIUtils::CalPathProjectionPosition(
            owner.GetPosition(), m_PathNodes,
            ActorAIUtils::FindNearestPointIndex(m_PathNodes, owner.GetPosition()));
        Begin(context);
        context.ai.EnableVisual(true);
        // Passes the whole node list, so the MoveTo() helpers for a single position do not fit
        // here.
        Moving(context).SetMoveParam(m_PathNodes, ArrivalCallback());
        StartMoving(context);
    }

    TList<LogicVector3> m_PathNodes;
};

// Marches in a straight line to the near edge of the nearest enemy base. The destination is fixed
// in Enter(); without a base the action finishes at once.
class SeekEnemyBase : public MarchOn {
    void Enter(AIContext& context) override {
        const BattleActor* base = ActorAIUtils::GetNearstOppBase(&context.owner);
        if (!base) {
            Finish();
            return;
        }
        LogicVector3 direction = base->GetPosition() - context.owner.GetPosition();
        // Keeps the direction level, so the destination has the height of the unit and not that of
        // the base.
        direction.y = 0;
        direction.NormalizeD4();
        // A distance of 80000 and a radius of 10000 leave 70000 to walk. Inside the radius the
        // length is 0, not a step backwards.
        const int length = std::max(DistanceTo(context, base) - base->GetRadius(), 0);
        m_TargetPos = direction.ProductD4(length) + context.owner.GetPosition();
        Begin(context);
        context.ai.EnableVisual(true);
        MoveTo(context, m_TargetPos);
    }
};

// One row for each concrete action here. StepBack and MarchOn have none: they leave Enter()
// undefined and cannot be created.
constexpr BevNodeClass kActions[] = {
    ActionRow<BackSpawn>("MOBA.BevNodeBackSpawn", "行为-返回出生点", "[返回出生点]行为处理器"),
    ActionRow<BackFormation>("MOBA.BevNodeBackFormation", "行为-回归阵型位置",
                             "[返回阵型位置]行为处理器"),
    ActionRow<SpawnBackTeam>("BevNodeSpawnBackTeam", "行为-AI出生回归队伍",
                             "[AI出生回归队伍]行为处理器"),
    ActionRow<FollowTarget>("MOBA.BevNodeFollowTarget", "行为-跟随目标", "[跟随目标]行为处理器"),
    ActionRow<FollowTargetBlink>("MOBA.BevNodeFollowTargetBlink", "行为-闪烁到目标",
                                 "[闪烁到目标]行为处理器"),
    ActionRow<BackMotherShip>("MOBA.BevNodeBackMotherShip", "行为-回母舰", "[跟随目标]行为处理器"),
    ActionRow<Escape>("MOBA.BevNodeEscape", "行为-通用逃跑", "[通用逃跑]行为处理器"),
    ActionRow<KeepAtkDistance>("MOBA.BevNodeKeepAtkDistance", "行为-拉开攻击距离",
                               "[拉开攻击距离]行为处理器"),
    ActionRow<CurvePatrol>("MOBA.BevNodeCurvePatrol", "行为-曲线侦察", "[曲线侦察]行为处理器"),
    ActionRow<DirectionalMoving>("MOBA.BevNodeDirectionalMoving", "通用-方向移动",
                                 "[方向移动]行为处理器"),
    ActionRow<SeekPath>("MOBA.BevNodeSeekPath", "行为-对线寻路", "[对线寻路]行为处理器"),
    ActionRow<SeekEnemyBase>("MOBA.BevNodeSeekEnemyBase", "行为-移动到对方基地",
                             "[移动到对方基地]行为处理器"),
};

}  // namespace

// The span points to a constant array with static lifetime, so callers may keep it. A new action
// becomes available through this function once it has a row in the table.
std::span<const BevNodeClass> BevAutoMoveActions() {
    return kActions;
}
