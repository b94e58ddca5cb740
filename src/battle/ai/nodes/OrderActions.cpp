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

int DistanceTo(const Mind& mind, const LogicVector3& pos) {
    return BattleUtils::GetPositionDistance(mind.owner.GetPosition(), pos);
}

void ClearSeekTarget(Mind& mind) {
    if (CmdCastSkillParam* order = mind.ai.GetBevCmdCastSkillParam()) order->bSeekTarget = false;
}

/// True once, when the unit has come out of a transfer door.
class DoorWatch {
  public:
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
    void SetDestination(Mind& mind, const LogicVector3& pos) {
        Begin(mind);
        m_TargetPos = pos;
        m_bFinished = false;
        MoveTo(mind, pos);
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

class MoveForward : public OrderedMove {
    void Enter(Mind& mind) override {
        ClearSeekTarget(mind);
        SetDestination(mind, mind.records.moveForwardParam.targetPos);
    }
    BevRunningStatus Run(Mind& mind) override {
        const CmdMoveForwardParam& order = mind.records.moveForwardParam;
        if (!order.bTrigger || mind.owner.IsBreakMove()) return k_BRS_Finish;
        const bool hasLeftDoor = m_Door.HasLeft(mind.owner);
        if (hasLeftDoor || (m_TargetPos != order.targetPos && ElapsedTime(mind) >= 100))
            SetDestination(mind, order.targetPos);
        return m_RunningStatus;
    }
    void Exit(Mind& mind) override {
        if (m_bFinished) mind.ai.SetBevMoveForwardTrigger(false);
        StopMoving(mind);
    }
    void ActionState(StateVisitor& visit) const override {
        OrderedMove::ActionState(visit);
        m_Door.State(visit);
    }

    DoorWatch m_Door;
};

class AttackMove : public OrderedMove {
    void Enter(Mind& mind) override {
        ClearSeekTarget(mind);
        const LogicVector3 pos = mind.records.afloorParam.targetPos;
        if (pos != mind.owner.GetPosition()) return SetDestination(mind, pos);
        m_TargetPos = pos;
        OnLeaveFinished();
    }
    BevRunningStatus Run(Mind& mind) override {
        const CmdAFloorParam& order = mind.records.afloorParam;
        if (!order.bTrigger || mind.owner.IsBreakMove()) {
            OnLeaveFinished();
        } else if (m_TargetPos != order.targetPos) {
            if (ElapsedTime(mind) >= 200) SetDestination(mind, order.targetPos);
        } else if (mind.owner.GetPosition() == m_TargetPos) {
            OnLeaveFinished();
        }
        return m_RunningStatus;
    }
    void Exit(Mind& mind) override {
        if (m_bFinished) mind.ai.SetBevAFloorTrigger(false);
        StopMoving(mind);
    }
};

/// Moves into range for an ordered skill.
class SkillMove : public Action {
    void Enter(Mind& mind) override {
        ClearSeekTarget(mind);
        mind.owner.SetSkillMove(true);
        SetDestination(mind);
    }
    BevRunningStatus Run(Mind& mind) override {
        const CmdCastSkillParam& order = *mind.records.cmdCastSkillParam;
        if (mind.owner.IsBreakMove() || !order.mobaSkill) return k_BRS_Finish;
        const BattleMap& map = *mind.owner.GetBattle()->GetMapMgr()->m_Map;
        if ((order.lockTarget && order.lockTarget->IsDead()) ||
            !map.IsPostionCanReach(m_TargetPos)) {
            mind.ai.m_ActorAICmdSystem.RemoveDelayCmd(Bev_Command::BEVCMD_CASTSKILL);
            return k_BRS_Finish;
        }
        if (order.mobaSkill->GetAttackDistance(nullptr) >= DistanceTo(mind, m_TargetPos))
            return k_BRS_Finish;
        if (CastPoint(order) != m_TargetPos && ElapsedTime(mind) >= 100) SetDestination(mind);
        return m_RunningStatus;
    }
    void Exit(Mind& mind) override {
        StopMoving(mind);
        mind.owner.SetSkillMove(false);
    }

    static LogicVector3 CastPoint(const CmdCastSkillParam& order) {
        return order.lockTarget ? order.lockTarget->GetPosition() : order.skillCastPos;
    }
    void SetDestination(Mind& mind) {
        Begin(mind);
        m_TargetPos = CastPoint(*mind.records.cmdCastSkillParam);
        MoveTo(mind, mind.owner, m_TargetPos, {});
    }
};

/// Runs until it is interrupted. The item itself is picked up elsewhere.
class PickItem : public Action {
    void Enter(Mind& mind) override {
        SetDestination(mind);
        const auto* row = BattleRowOf<ResBattleSettingDescExport>(19);
        if (row) m_PickRadiusSqr = int64_t{row->GetParam(0)} * row->GetParam(0);
    }
    BevRunningStatus Run(Mind& mind) override {
        if (mind.owner.IsBreakMove()) return k_BRS_Finish;
        const LogicVector3 drop = mind.records.cmdPickItem.dropInfo.dropPosition;
        if (mind.SquaredDistanceTo(drop) < m_PickRadiusSqr) return m_RunningStatus;
        if (m_TargetPos != drop && ElapsedTime(mind) >= 100) SetDestination(mind);
        if (m_bNeedWaitPath) MoveTo(mind, drop, mind.owner.GetCrowdSize(), {});
        m_bNeedWaitPath = false;
        return m_RunningStatus;
    }
    void Exit(Mind& mind) override {
        if (mind.owner.GetBattleTeam()->IsPlayer()) StopMoving(mind);
        mind.ai.SetCmdPickItemTrigger(false);
    }
    void ActionState(StateVisitor& visit) const override {
        Action::ActionState(visit);
        visit("m_bNeedWaitPath", m_bNeedWaitPath);
    }

    void SetDestination(Mind& mind) {
        Begin(mind);
        m_TargetPos = mind.records.cmdPickItem.dropInfo.dropPosition;
        m_bNeedWaitPath = true;
    }

    int64_t m_PickRadiusSqr = 0;
    bool m_bNeedWaitPath = false;
};

class Retreat : public Action {
    void Enter(Mind& mind) override {
        Begin(mind);
        m_TargetPos = mind.records.retreatParam.targetPos;
        MoveTo(mind, m_TargetPos);
        mind.ai.EnableVisual(false);
    }
    BevRunningStatus Run(Mind& mind) override {
        if (m_RunningStatus == k_BRS_Finish || mind.owner.IsBreakMove()) return k_BRS_Finish;
        const LogicVector3 pos = mind.records.retreatParam.targetPos;
        if (m_TargetPos == pos || !Every(mind, 200)) return m_RunningStatus;
        m_TargetPos = pos;
        MoveTo(mind, pos);
        return m_RunningStatus;
    }
    void Exit(Mind& mind) override {
        mind.ai.EnableVisual(true);
        mind.ai.SetBevCmdRetreatFinished();
        StopMoving(mind);
    }
};

/// Moves to the team's recovery point. Ends at once if there is none.
class MoveToSpring : public Action {
    void Enter(Mind& mind) override {
        Begin(mind);
        const BattleActor* spring = mind.owner.GetBattleTeam()->GetRecoverPoint();
        if (!spring) {
            Finish();
            return;
        }
        m_TargetPos = spring->GetPosition();
        Walk(mind);
    }
    BevRunningStatus Run(Mind& mind) override {
        if (mind.owner.IsBreakMove() || mind.owner.IsInSneer()) return k_BRS_Finish;
        if (m_RunningStatus == k_BRS_Finish) return m_RunningStatus;
        if (m_Door.HasLeft(mind.owner)) Begin(mind);
        if (Every(mind, 1000)) Walk(mind);
        return m_RunningStatus;
    }
    void Exit(Mind& mind) override { StopMoving(mind); }
    void ActionState(StateVisitor& visit) const override {
        Action::ActionState(visit);
        m_Door.State(visit);
    }

    void Walk(Mind& mind) {
        m_PathList.Clear();
        Moving(mind).SetMoveParam(ActorMoveTargetType::TARGETTYPE_POSITION, m_TargetPos,
                                  mind.owner.GetCrowdSize(), m_PathList, ArrivalCallback());
        StartMoving(mind);
    }

    TList<LogicVector3> m_PathList;
    DoorWatch m_Door;
};

class MoveOut : public Action {
    void Enter(Mind& mind) override {
        mind.ai.EnableVisual(true);
        Begin(mind);
        ClearSeekTarget(mind);
        m_TargetPos = mind.records.moveOutParamParam.targetPos;
        MoveTo(mind, m_TargetPos);
    }
    BevRunningStatus Run(Mind& mind) override {
        return mind.owner.IsBreakMove() ? k_BRS_Finish : m_RunningStatus;
    }
    void Exit(Mind& mind) override {
        mind.ai.EnableVisual(true);
        mind.ai.SetMoveOutParam(false, {});
        StopMoving(mind);
    }
};

class SeekPosition : public Action {
    void Enter(Mind& mind) override {
        Begin(mind);
        m_TargetPos = mind.records.seekTargetPosParam.targetPos;
        mind.ai.EnableVisual(false);
        MoveTo(mind, m_TargetPos);
    }
    BevRunningStatus Run(Mind& mind) override {
        return mind.owner.IsBreakMove() ? k_BRS_Finish : m_RunningStatus;
    }
    void Exit(Mind& mind) override {
        mind.ai.EnableVisual(true);
        mind.ai.SetSeekTargetPosParam(false, {});
        StopMoving(mind);
    }
};

class ScoutMoveToPoint : public Action {
    void Enter(Mind& mind) override {
        Begin(mind);
        m_TargetPos = AsFullActor(&mind.owner)->GetExtraMovPoint();
        MoveTo(mind, m_TargetPos);
    }
    BevRunningStatus Run(Mind& mind) override {
        if (mind.owner.IsBreakMove() || DistanceTo(mind, m_TargetPos) <= kArrivalDistance) Finish();
        return m_RunningStatus;
    }
    void Exit(Mind& mind) override { StopMoving(mind); }
};

class MoveToBuilding : public Action {
    void Enter(Mind& mind) override {
        Begin(mind);
        m_TargetPos = mind.ai.GetBevMoveToBuildingPos();
        MoveTo(mind, m_TargetPos);
    }
    BevRunningStatus Run(Mind& mind) override {
        if (!mind.ai.GetBevMoveToBuildingTrigger() || mind.owner.IsBreakMove()) return k_BRS_Finish;
        if (DistanceTo(mind, m_TargetPos) <= kArrivalDistance) {
            Finish();
            mind.ai.SetBevMoveToBuildingTrigger(false);
        }
        return m_RunningStatus;
    }
    void Exit(Mind& mind) override { StopMoving(mind); }
};

/// Runs until another action interrupts it.
class Stand : public Action {
    void Enter(Mind& mind) override {
        mind.owner.GetActorBehaviorMgr()->OnEnterStatus(ActorBehaviorType::Stand);
        mind.ai.EnableVisual(true);
    }
    void Exit(Mind& mind) override {
        mind.owner.GetActorBehaviorMgr()->OnLeaveStatus(ActorBehaviorType::Stand);
    }
};

class Tp : public Action {
    void Enter(Mind&) override { Finish(); }
    void Exit(Mind& mind) override {
        mind.ai.SetBevTpTrigger(false);
        mind.ai.EnableAutoAI(false);
        mind.ai.SetEnterBattle(false);
        mind.vision.Clear();
        mind.vision.Init();
    }
};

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

std::span<const BevNodeClass> BevOrderActions() {
    return kActions;
}
