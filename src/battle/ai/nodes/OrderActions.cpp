/*
 * Carries out movement orders and similar errands: walking to a point, into skill range, to an
 * item, to the recovery point or out of the way. Each Enter that moves copies the goal from the
 * unit's records or AI system into m_TargetPos, and several Runs compare it with the order to
 * notice a new goal. Exit ends the movement and, depending on the action, clears the trigger that
 * started it. That choice decides whether an interrupted order is resumed or forgotten. Stand and
 * Tp do not move the unit but change its behaviour status or reset its AI.
 */
#include "base/StateVisitor.h"
#include "battle/actors/ActorTypes.h"
#include "battle/actors/kinds/FullBattleActor.h"
#include "battle/actors/moves/MoveTypes.h"
#include "battle/actors/states/ActorBehaviorMgr.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/ai/nodes/Action.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleUtils.h"
#include "battle/map/BattleMap.h"
#include "battle/map/BattleMapMgr.h"
#include "battle/skills/casts/MobaSkill.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/CombatConstants.h"

// Actions that carry out orders to move.

using enum BevRunningStatus;

namespace {

constexpr int kArrivalDistance = 10000;

int DistanceTo(const AIContext& context, const LogicVector3& pos) {
    return BattleUtils::GetPositionDistance(context.owner.GetPosition(), pos);
}

void ClearSeekTarget(AIContext& context) {
    // A new move takes over from the pending skill order, which therefore must not go on seeking a
    // target. There may be no such order.
    if (CmdCastSkillParam* order = context.ai.GetBevCmdCastSkillParam()) order->bSeekTarget = false;
}

/// True once, when the unit has come out of a transfer door.
class DoorWatch {
  public:
    // Compares with the previous call, so it must be called regularly and by one user only. For
    // the states outside, inside, inside, outside it returns true at the fourth call and false at
    // the next.
    bool HasLeft(const BattleActor& owner) {
        const bool wasInside = m_IsEnterTransdoor;
        m_IsEnterTransdoor = owner.IsEnterTransferDoor();
        return wasInside && !m_IsEnterTransdoor;
    }
    void State(StateVisitor& visit) const { visit("m_IsEnterTransdoor", m_IsEnterTransdoor); }

  private:
    bool m_IsEnterTransdoor = false;
};

/// When another action interrupts the move, the order stays pending, and the move resumes later. An
/// attack-move also ends when the unit can no longer move, for example because it is stunned.
class OrderedMove : public Action {
  protected:
    void SetDestination(AIContext& context, const LogicVector3& pos) {
        Begin(context);
        m_TargetPos = pos;
        // A new destination reopens the order, so Exit keeps its trigger until this one is reached
        // too.
        m_bFinished = false;
        MoveTo(context, pos);
    }
    void OnLeaveFinished() override {
        // Marks the order itself as done, not just the action. Exit clears the trigger only if
        // this is set, which tells arrival from interruption.
        m_bFinished = true;
        Finish();
    }
    void ActionState(StateVisitor& visit) const override {
        Action::ActionState(visit);
        visit("m_bFinished", m_bFinished);
    }

    bool m_bFinished = false;
};

class MoveForward : public OrderedMove {
    void Enter(AIContext& context) override {
        ClearSeekTarget(context);
        SetDestination(context, context.records.moveForwardParam.targetPos);
    }
    BevRunningStatus Run(AIContext& context) override {
        const CmdMoveForwardParam& order = context.records.moveForwardParam;
        // Returns without setting m_bFinished, so a broken move keeps its trigger and can resume.
        if (!order.bTrigger || context.owner.IsBreakMove()) return k_BRS_Finish;
        // Kept out of the condition below, since a short-circuit there could skip the call and
        // lose the moment of leaving. After a door the path is requested anew even if the goal is
        // the same.
        const bool hasLeftDoor = m_Door.HasLeft(context.owner);
        if (hasLeftDoor || (m_TargetPos != order.targetPos && ElapsedTime(context) >= 100))
            SetDestination(context, order.targetPos);
        return m_RunningStatus;
    }
    void Exit(AIContext& context) override {
        if (m_bFinished) context.ai.SetBevMoveForwardTrigger(false);
        StopMoving(context);
    }
    void ActionState(StateVisitor& visit) const override {
        OrderedMove::ActionState(visit);
        m_Door.State(visit);
    }

    DoorWatch m_Door;
};

class AttackMove : public OrderedMove {
    void Enter(AIContext& context) override {
        ClearSeekTarget(context);
        const LogicVector3 pos = context.records.afloorParam.targetPos;
        // A unit already at its goal starts no move. It stores the goal and marks the order done,
        // so Exit clears the trigger.
        if (pos != context.owner.GetPosition()) return SetDestination(context, pos);
        m_TargetPos = pos;
        OnLeaveFinished();
    }
    BevRunningStatus Run(AIContext& context) override {
        const CmdAFloorParam& order = context.records.afloorParam;
        if (!order.bTrigger || context.owner.IsBreakMove()) {
            // Unlike MoveForward, a break completes the order here, and the attack-move does not
            // resume afterwards.
            OnLeaveFinished();
        } else if (m_TargetPos != order.targetPos) {
            // A changed goal is tested before arrival, so standing on the old goal does not
            // complete the new order. Until 200 ms have passed nothing happens, and the old move
            // goes on.
            if (ElapsedTime(context) >= 200) SetDestination(context, order.targetPos);
        } else if (context.owner.GetPosition() == m_TargetPos) {
            OnLeaveFinished();
        }
        return m_RunningStatus;
    }
    void Exit(AIContext& context) override {
        if (m_bFinished) context.ai.SetBevAFloorTrigger(false);
        StopMoving(context);
    }
};

/// Moves into range for an ordered skill.
class SkillMove : public Action {
    void Enter(AIContext& context) override {
        ClearSeekTarget(context);
        context.owner.SetSkillMove(true);
        SetDestination(context);
    }
    BevRunningStatus Run(AIContext& context) override {
        const CmdCastSkillParam& order = *context.records.cmdCastSkillParam;
        if (context.owner.IsBreakMove() || !order.mobaSkill) return k_BRS_Finish;
        const BattleMap& map = *context.owner.GetBattle()->GetMapMgr()->m_Map;
        // The cast has become impossible, so its delayed command is removed too. The other exits
        // of Run leave it in place.
        if ((order.lockTarget && order.lockTarget->IsDead()) ||
            !map.IsPostionCanReach(m_TargetPos)) {
            context.ai.m_ActorAICmdSystem.RemoveDelayCmd(Bev_Command::BEVCMD_CASTSKILL);
            return k_BRS_Finish;
        }
        // Measured to the point last walked to, and a distance equal to the skill's reach is
        // enough. The skill command stays pending, ready for the cast.
        if (order.mobaSkill->GetAttackDistance(nullptr) >= DistanceTo(context, m_TargetPos))
            return k_BRS_Finish;
        if (CastPoint(order) != m_TargetPos && ElapsedTime(context) >= 100) SetDestination(context);
        return m_RunningStatus;
    }
    void Exit(AIContext& context) override {
        StopMoving(context);
        // Must pair with the call in Enter, however the action ends.
        context.owner.SetSkillMove(false);
    }

    static LogicVector3 CastPoint(const CmdCastSkillParam& order) {
        return order.lockTarget ? order.lockTarget->GetPosition() : order.skillCastPos;
    }
    void SetDestination(AIContext& context) {
        Begin(context);
        m_TargetPos = CastPoint(*context.records.cmdCastSkillParam);
        // No arrival callback is given, so the checks in Run decide when the move is over.
        MoveTo(context, context.owner, m_TargetPos, {});
    }
};

/// Runs until it is interrupted. The item itself is picked up elsewhere.
class PickItem : public Action {
    void Enter(AIContext& context) override {
        SetDestination(context);
        const auto* row = BattleRowOf<ResBattleSettingDescExport>(
            static_cast<int>(BattleCongfigType::BATTLECONFIGTYPE_EQUIPPICKUP));
        // Squared in 64 bits, since a radius of 50000 already gives 2500000000, more than an int
        // holds. Without a row the initial 0 stays, and no distance is below it, so the unit walks
        // right up to the item.
        if (row) m_PickRadiusSqr = int64_t{row->GetParam(0)} * row->GetParam(0);
    }
    BevRunningStatus Run(AIContext& context) override {
        if (context.owner.IsBreakMove()) return k_BRS_Finish;
        const LogicVector3 drop = context.records.cmdPickItem.dropInfo.dropPosition;
        // Within the radius the action keeps running without asking for a move, so it still holds
        // the unit while the item is picked up.
        if (context.SquaredDistanceTo(drop) < m_PickRadiusSqr) return m_RunningStatus;
        if (m_TargetPos != drop && ElapsedTime(context) >= 100) SetDestination(context);
        // The flag allows one move request for each destination. The request waits for Run, so an
        // item already within the radius causes none.
        if (m_bNeedWaitPath) MoveTo(context, drop, context.owner.GetCrowdSize(), {});
        m_bNeedWaitPath = false;
        return m_RunningStatus;
    }
    void Exit(AIContext& context) override {
        // Only units of a player's team are stopped. The trigger is cleared for all, so an
        // interrupted pick-up is not resumed.
        if (context.owner.GetBattleTeam()->IsPlayer()) StopMoving(context);
        context.ai.SetCmdPickItemTrigger(false);
    }
    void ActionState(StateVisitor& visit) const override {
        Action::ActionState(visit);
        visit("m_bNeedWaitPath", m_bNeedWaitPath);
    }

    void SetDestination(AIContext& context) {
        Begin(context);
        m_TargetPos = context.records.cmdPickItem.dropInfo.dropPosition;
        m_bNeedWaitPath = true;
    }

    int64_t m_PickRadiusSqr = 0;
    bool m_bNeedWaitPath = false;
};

class Retreat : public Action {
    void Enter(AIContext& context) override {
        Begin(context);
        m_TargetPos = context.records.retreatParam.targetPos;
        MoveTo(context, m_TargetPos);
        context.ai.EnableVisual(false);
    }
    BevRunningStatus Run(AIContext& context) override {
        if (m_RunningStatus == k_BRS_Finish || context.owner.IsBreakMove()) return k_BRS_Finish;
        const LogicVector3 pos = context.records.retreatParam.targetPos;
        // The interval is asked only when the goal has changed, so a steady retreat requests no
        // new path.
        if (m_TargetPos == pos || !Every(context, 200)) return m_RunningStatus;
        m_TargetPos = pos;
        MoveTo(context, pos);
        return m_RunningStatus;
    }
    void Exit(AIContext& context) override {
        context.ai.EnableVisual(true);
        // Reports the retreat as finished after an interruption as well, so it does not resume.
        context.ai.SetBevCmdRetreatFinished();
        StopMoving(context);
    }
};

/// Moves to the team's recovery point. Ends at once if there is none.
class MoveToSpring : public Action {
    void Enter(AIContext& context) override {
        Begin(context);
        const BattleActor* spring = context.owner.GetBattleTeam()->GetRecoverPoint();
        // Begin has already run, so Finish has the last word on the status, and the first Run ends
        // the action.
        if (!spring) {
            Finish();
            return;
        }
        m_TargetPos = spring->GetPosition();
        Walk(context);
    }
    BevRunningStatus Run(AIContext& context) override {
        // A taunt also ends the walk.
        if (context.owner.IsBreakMove() || context.owner.IsInSneer()) return k_BRS_Finish;
        if (m_RunningStatus == k_BRS_Finish) return m_RunningStatus;
        if (m_Door.HasLeft(context.owner)) Begin(context);
        // The path is requested again each second although the goal stays fixed, so the walk
        // recovers if the way has changed or a door has moved the unit.
        if (Every(context, 1000)) Walk(context);
        return m_RunningStatus;
    }
    void Exit(AIContext& context) override { StopMoving(context); }
    void ActionState(StateVisitor& visit) const override {
        Action::ActionState(visit);
        m_Door.State(visit);
    }

    void Walk(AIContext& context) {
        m_PathList.Clear();
        Moving(context).SetMoveParam(ActorMoveTargetType::TARGETTYPE_POSITION, m_TargetPos,
                                     context.owner.GetCrowdSize(), m_PathList, ArrivalCallback());
        StartMoving(context);
    }

    TList<LogicVector3> m_PathList;
    DoorWatch m_Door;
};

class MoveOut : public Action {
    void Enter(AIContext& context) override {
        // Keeps the target search on while the unit spreads out, whereas SeekPosition turns it
        // off.
        context.ai.EnableVisual(true);
        Begin(context);
        ClearSeekTarget(context);
        m_TargetPos = context.records.moveOutParamParam.targetPos;
        MoveTo(context, m_TargetPos);
    }
    BevRunningStatus Run(AIContext& context) override {
        return context.owner.IsBreakMove() ? k_BRS_Finish : m_RunningStatus;
    }
    void Exit(AIContext& context) override {
        context.ai.EnableVisual(true);
        // Resets the record after an interruption too, so the move happens once per request.
        context.ai.SetMoveOutParam(false, {});
        StopMoving(context);
    }
};

class SeekPosition : public Action {
    void Enter(AIContext& context) override {
        Begin(context);
        m_TargetPos = context.records.seekTargetPosParam.targetPos;
        // The unit looks for no targets on its way. Exit must turn the search on again.
        context.ai.EnableVisual(false);
        MoveTo(context, m_TargetPos);
    }
    BevRunningStatus Run(AIContext& context) override {
        return context.owner.IsBreakMove() ? k_BRS_Finish : m_RunningStatus;
    }
    void Exit(AIContext& context) override {
        context.ai.EnableVisual(true);
        context.ai.SetSeekTargetPosParam(false, {});
        StopMoving(context);
    }
};

class ScoutMoveToPoint : public Action {
    void Enter(AIContext& context) override {
        Begin(context);
        // The owner must be a full actor, as the result of AsFullActor is used directly.
        m_TargetPos = AsFullActor(&context.owner)->GetExtraMovPoint();
        MoveTo(context, m_TargetPos);
    }
    BevRunningStatus Run(AIContext& context) override {
        // A distance of exactly 10000 counts as arrived, 10001 does not.
        if (context.owner.IsBreakMove() || DistanceTo(context, m_TargetPos) <= kArrivalDistance)
            Finish();
        return m_RunningStatus;
    }
    void Exit(AIContext& context) override { StopMoving(context); }
};

class MoveToBuilding : public Action {
    void Enter(AIContext& context) override {
        Begin(context);
        m_TargetPos = context.ai.GetBevMoveToBuildingPos();
        MoveTo(context, m_TargetPos);
    }
    BevRunningStatus Run(AIContext& context) override {
        if (!context.ai.GetBevMoveToBuildingTrigger() || context.owner.IsBreakMove())
            return k_BRS_Finish;
        if (DistanceTo(context, m_TargetPos) <= kArrivalDistance) {
            Finish();
            // Cleared only on arrival. After a break of movement the trigger stays set, so the
            // move can start again.
            context.ai.SetBevMoveToBuildingTrigger(false);
        }
        return m_RunningStatus;
    }
    void Exit(AIContext& context) override { StopMoving(context); }
};

/// Runs until another action interrupts it.
class Stand : public Action {
    void Enter(AIContext& context) override {
        context.owner.GetActorBehaviorMgr()->OnEnterStatus(ActorBehaviorType::Stand);
        context.ai.EnableVisual(true);
    }
    void Exit(AIContext& context) override {
        context.owner.GetActorBehaviorMgr()->OnLeaveStatus(ActorBehaviorType::Stand);
    }
};

class Tp : public Action {
    // Finishes at once, as the work lies in Exit: it switches the automatic AI off, leaves battle
    // and rebuilds the vision, whose old contents must be cleared before Init.
    void Enter(AIContext&) override { Finish(); }
    void Exit(AIContext& context) override {
        context.ai.SetBevTpTrigger(false);
        context.ai.EnableAutoAI(false);
        context.ai.SetEnterBattle(false);
        context.vision.Clear();
        context.vision.Init();
    }
};

// Ties each class to its tree name and Chinese labels. The tree names are unique but the last
// labels are not: MoveToSpring shares that of MoveForward, and MoveToBuilding that of
// ScoutMoveToPoint.
constexpr BevNodeClass kActions[] = {
    ActionRow<MoveForward>("MOBA.BevNodeMoving", "指令-移动", "[玩家输入移动指令]行为处理器"),
    ActionRow<AttackMove>("MOBA.BevNodeAFloorMoving", "指令-A地板移动", "[A地板移动]行为处理器"),
    ActionRow<SkillMove>("MOBA.BevNodeSkillMove", "通用-技能移动", "[技能移动]行为处理器"),
    ActionRow<PickItem>("MOBA.BevNodePickItem", "通用-拾取", "[拾取]行为处理器"),
    ActionRow<Retreat>("MOBA.BevNodeRetreat", "指令-撤退", "[输入撤退指令]行为处理器"),
    ActionRow<MoveToSpring>("MOBA.BevNodeMoveToSpring", "指令-回泉水",
                            "[玩家输入移动指令]行为处理器"),
    ActionRow<MoveOut>("MOBA.BevNodeMoveOut", "行为 -移动散开", "[移动散开]行为处理器"),
    ActionRow<SeekPosition>("MOBA.BevNodeSeekPosition", "行为-寻目标点", "[寻目标点]行为处理器"),
    ActionRow<ScoutMoveToPoint>("MOBA.BevNodeScoutMoveToPoint", "特殊-移动到某位置[侦查气球]1",
                                "[自动]行为处理器"),
    ActionRow<MoveToBuilding>("MOBA.BevNodeMoveToBuilding", "特殊-指定移动", "[自动]行为处理器"),
    ActionRow<Stand>("MOBA.BevNodeStand", "行为-待机", "[待机]行为处理器"),
    ActionRow<Tp>("MOBA.BevNodeTp", "行为-回程", "[回程]行为处理器"),
};

}  // namespace

// The span refers to static storage and may be kept.
std::span<const BevNodeClass> BevOrderActions() {
    return kActions;
}
