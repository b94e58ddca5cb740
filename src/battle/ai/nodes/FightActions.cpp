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
#include "battle/ai/nodes/GateSide.h"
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
constexpr int kQuarterTurn = 900000;

BattleMap& MapOf(const Mind& mind) {
    return *mind.owner.GetBattle()->GetMapMgr()->m_Map;
}

/// The target's position; for gates, the face on the unit's side.
LogicVector3 ApproachPosition(const Mind& mind, const BattleActor& target) {
    if (!target.IsGate()) return target.GetPosition();
    const int angle = GateRotation(target);
    const LogicVector3 toTarget = target.GetPosition() - mind.owner.GetPosition();
    const bool isBehind = toTarget.CrossD4(SidewaysAt(angle)).y >= 1;
    const LogicVector3 side = SidewaysAt(isBehind ? angle + kQuarterTurn : angle - kQuarterTurn);
    const int radius = target.GetRadius();
    LogicVector3 pos = target.GetPosition();
    pos.x += side.x * radius / 10000;
    pos.z += side.z * radius / 10000;
    pos.y = MapOf(mind).GetPosY(pos);
    return pos;
}

/// Approaches the target of an attack order.
class AtkMove : public Action {
    void Enter(Mind& mind) override {
        Begin(mind);
        Chase(mind);
    }
    BevRunningStatus Run(Mind& mind) override {
        if (mind.owner.IsBreakMove()) Finish();
        if (Every(mind, kRepathInterval)) Chase(mind);
        BattleActor* target = mind.ai.GetAttackTarget();
        if (mind.IsTargetValid(target) && ActorAIUtils::IsTargetInAttackRange(&mind.owner, target))
            Finish();
        return m_RunningStatus;
    }
    void Exit(Mind& mind) override { StopMoving(mind); }

    void Chase(Mind& mind) {
        BattleActor* target = mind.ai.GetAttackTarget();
        if (!mind.IsTargetValid(target) || !mind.Sees(target)) return;
        m_PathList.Clear();
        Moving(mind).SetMoveParam(ActorMoveTargetType::TARGETTYPE_ACTOR,
                                  ApproachPosition(mind, *target), target->GetCrowdSize(),
                                  m_PathList, ArrivalCallback());
        StartMoving(mind);
    }

    TList<LogicVector3> m_PathList;
};

/// Approaches an enemy met during an attack-move.
class AFloorAtkMove : public Action {
    void Enter(Mind& mind) override {
        Begin(mind);
        Chase(mind);
    }
    BevRunningStatus Run(Mind& mind) override {
        if (mind.owner.IsBreakMove()) Finish();
        if (Every(mind, kRepathInterval)) Chase(mind);
        BattleActor* target = Target(mind);
        if (!mind.IsTargetValid(target) || mind.IsInNormalRange(target)) Finish();
        return m_RunningStatus;
    }
    void Exit(Mind& mind) override { StopMoving(mind); }

    static BattleActor* Target(const Mind& mind) {
        return mind.LockedTargetOr(mind.ai.GetBevAFloorFreeTarget());
    }
    void Chase(Mind& mind) {
        BattleActor* target = Target(mind);
        if (mind.IsTargetValid(target))
            MoveTo(mind, *target, ApproachPosition(mind, *target), ArrivalCallback());
    }
};

/// Replaces an attack order with an attack-move to the target's position.
class AFloorAttack : public Action {
    void Enter(Mind& mind) override {
        Finish();
        BattleActor& owner = mind.owner;
        const BattleActor* target = mind.ai.GetAttackTarget();
        if (!owner.IsALive() || !target || !target->IsALive() || !owner.GetBattleTeamGroup())
            return;
        mind.ai.SetBevAFloorFreeTarget(nullptr);
        LogicVector3 pos = target->GetPosition();
        pos.y = MapOf(mind).GetPosY(pos);
        m_BattleActors.Clear();
        m_BattleActors.Add(owner.GetObjectID());
        owner.GetBattleTeam()->GetBattleTeamCmdSystem()->OnCmdAFloor(
            false, pos, false, false,
            static_cast<int8_t>(owner.GetBattleTeamGroup()->m_TeamGroupType), &m_BattleActors,
            false);
    }
    void Exit(Mind& mind) override { mind.ai.SetBevAttackTrigger(false); }

    TList<int> m_BattleActors;
};

/// Approaches the chosen target, but stays near the unit's position in the formation.
class SeekTarget : public Action {
    void Enter(Mind& mind) override {
        Begin(mind);
        m_TargetActor = mind.LockedTargetOr(mind.Target());
        if (m_TargetActor)
            Chase(mind);
        else
            Finish();
    }
    BevRunningStatus Run(Mind& mind) override {
        SwitchTarget(mind);
        if (!m_TargetActor || IsSeenDead(mind) || HasArrived(mind)) return k_BRS_Finish;
        if (Every(mind, kRepathInterval)) Chase(mind);
        return mind.owner.IsBreakMove() ? Finish() : m_RunningStatus;
    }
    void Exit(Mind& mind) override { StopMoving(mind); }
    void ActionState(StateVisitor& visit) const override {
        Action::ActionState(visit);
        visit("m_TargetActor", m_TargetActor);
    }

    void Chase(Mind& mind) {
        if (m_RunningStatus == k_BRS_Finish) return;
        if (const auto pos = FindReachable(mind, m_TargetActor->GetPosition()))
            MoveTo(mind, *m_TargetActor, *pos, ArrivalCallback());
        else
            Finish();
    }
    /// Returns the place itself or a reachable one nearby; empty when there is none.
    static std::optional<LogicVector3> FindReachable(const Mind& mind, LogicVector3 pos) {
        const BattleMap& map = MapOf(mind);
        if (map.IsPostionCanReach(pos)) return pos;
        pos = map.GetCanReachPosition(mind.owner.GetPosition(), pos);
        pos.y = 0;
        if (!map.FindNearestCanReachPos(pos, pos)) return std::nullopt;
        return pos;
    }
    void SwitchTarget(Mind& mind) {
        BattleActor* other = mind.LockedTargetOr(mind.Target());
        if (!other || other == m_TargetActor) return;
        const int64_t trace = mind.TraceRadius();
        if (BattleUtils::GetPositionDistanceSq(mind.ai.GetBackFormationPos(),
                                               other->GetPosition()) > trace * trace)
            return;
        if (FindReachable(mind, other->GetPosition())) m_TargetActor = other;
    }
    bool IsSeenDead(const Mind& mind) const {
        return m_TargetActor->GetFogVisibleByLegionType(mind.owner.GetLegionType()) &&
               m_TargetActor->IsDead();
    }
    bool HasArrived(const Mind& mind) const {
        const int64_t reach = std::max(
            ActorAIUtils::GetActorNormalAttackRange(&mind.owner, m_TargetActor) - kInsideRange, 0);
        return mind.SquaredDistanceTo(m_TargetActor->GetPosition()) <= reach * reach ||
               (mind.ai.IsBackFormationTrigger() &&
                !mind.IsWithinTrace(mind.ai.GetBackFormationPos(), *m_TargetActor));
    }

    BattleActor* m_TargetActor = nullptr;
};

/// Moves into range for the chosen skill.
class SkillSeekTarget : public Action {
    void Enter(Mind& mind) override {
        Begin(mind);
        Chase(mind);
    }
    BevRunningStatus Run(Mind& mind) override {
        if (mind.owner.IsBreakMove()) Finish();
        if (Every(mind, kRepathInterval)) Chase(mind);
        if (!IsStillOutOfRange(mind)) Finish();
        return m_RunningStatus;
    }
    void Exit(Mind& mind) override {
        StopMoving(mind);
        mind.ai.SetSkillSeekTargetParam(nullptr, nullptr);
    }

    void Chase(Mind& mind) {
        const BattleActor* target = mind.records.skillSeekTargetParam.targetActor;
        if (target && target->IsALive())
            MoveTo(mind, *target, target->GetPosition(), ArrivalCallback());
    }
    static bool IsStillOutOfRange(const Mind& mind) {
        const auto& [isTriggered, target, skill] = mind.records.skillSeekTargetParam;
        if (!target || !target->IsALive() || !skill ||
            skill->GeSkillCastCondtion() != SkillCastStatus::OK)
            return false;
        const int64_t reach = skill->GetAttackDistance(target);
        return mind.SquaredDistanceTo(target->GetPosition()) >= reach * reach &&
               (!mind.ai.IsBackFormationTrigger() ||
                mind.IsWithinTrace(mind.ai.GetBackFormationPos(), *target));
    }
};

/// Moves a flying unit back into its formation between attacks.
class AttackBackFormation : public Action {
    void Enter(Mind& mind) override {
        Begin(mind);
        ActorBehaviorMgr& states = *mind.owner.GetActorBehaviorMgr();
        states
            .GetBehaviorStatu<BehaviorStatusAtkBackFormation>(ActorBehaviorType::AtkBackFormation)
            ->SetAtkBackFormationParam(mind.records.atkBackFormationParam.targetPos,
                                       ArrivalCallback());
        states.OnEnterStatus(ActorBehaviorType::AtkBackFormation);
    }
    BevRunningStatus Run(Mind& mind) override {
        if (mind.owner.IsBreakMove() || !mind.ai.IsAtkBackFormationTrigger()) Finish();
        return m_RunningStatus;
    }
    void Exit(Mind& mind) override {
        mind.ai.SetAtkBackFormationTriggerParam(false);
        mind.owner.GetActorBehaviorMgr()->OnLeaveStatus(ActorBehaviorType::AtkBackFormation);
    }
};

/// Destroys the gate in the way, then resumes the group's last order.
class AttackObstacle : public Action {
    void Enter(Mind& mind) override {
        Begin(mind);
        m_ActorObstacle = mind.records.attackObstacleParam.targetObstacleActor;
        m_bEnterAttackObstacleBev = m_ActorObstacle && m_ActorObstacle->IsALive();
        if (!m_bEnterAttackObstacleBev) return;
        mind.ai.SetBevMoveForwardTrigger(false);
        Order(mind, BattleActorEventArgs_Attack{m_ActorObstacle});
    }
    /// Checks nothing in the first frame, as the order arrives in the next.
    BevRunningStatus Run(Mind& mind) override {
        if (!m_bEnterAttackObstacleBev && !ShouldContinue(mind)) Finish();
        m_bEnterAttackObstacleBev = false;
        return m_RunningStatus;
    }
    void Exit(Mind& mind) override {
        BattleTeamGroup* group = mind.owner.GetBattleTeamGroup();
        const ArmCmdRunTimeInfo* last = group ? group->GetExeCmdRuntime(true, 0, false) : nullptr;
        if (!last) return;
        if (last->m_LastExeCmdType == CmdRuntimeType::AFLOOR)
            Order(mind, BattleActorEventArgs_AFloor{last->m_CmdMoveTarget, false});
        else if (last->m_LastExeCmdType == CmdRuntimeType::MOVE)
            Order(mind, BattleActorEventArgs_MoveForward{last->m_CmdMoveTarget});
        else if (last->m_LastExeCmdType == CmdRuntimeType::ATTACK && last->m_CmdAtkTarget.IsALive())
            Order(mind, BattleActorEventArgs_Attack{last->m_CmdAtkTarget});
    }
    void ActionState(StateVisitor& visit) const override {
        Action::ActionState(visit);
        visit("m_ActorObstacle", m_ActorObstacle);
        visit("m_bEnterAttackObstacleBev", m_bEnterAttackObstacleBev);
    }

    static void Order(Mind& mind, BattleActorEventInput order) {
        mind.owner.GetActorEventMgr()->AddSyncEventCmd(std::move(order));
    }
    bool ShouldContinue(const Mind& mind) const {
        return m_ActorObstacle && m_ActorObstacle->IsALive() &&
               !mind.ai.IsBevMoveForwardTrigger() &&
               (!mind.ai.IsBevAttackTrigger() || mind.ai.GetAttackTarget() == m_ActorObstacle) &&
               (!mind.ai.IsBevAFloorTrigger() ||
                mind.ai.GetBevAFloorTargetPos() == m_ActorObstacle->GetPosition());
    }

    BattleActor* m_ActorObstacle = nullptr;
    bool m_bEnterAttackObstacleBev = false;
};

/// An action that casts. While it runs, the unit does not look for targets.
class Cast : public Action {
  protected:
    void BeginCast(Mind& mind) {
        mind.owner.GetActorBehaviorMgr()->OnEnterStatus(ActorBehaviorType::SKill);
        mind.ai.EnableVisual(false);
        Begin(mind);
    }
    static void EndCast(Mind& mind) {
        mind.owner.GetActorBehaviorMgr()->OnLeaveStatus(ActorBehaviorType::SKill);
    }
    static void CastOrdered(Mind& mind) {
        CmdCastSkillParam& order = *mind.records.cmdCastSkillParam;
        if (!order.mobaSkill) return;
        const bool isAtSelf = order.mobaSkill->GetSkillData().GetSkillPointType() ==
                              SkillPointType::SKILLPOINTTYPE_SLFEPOS;
        order.mobaSkill->CastSkill(
            {order.inputTargeType, isAtSelf ? mind.owner.GetPosition() : order.skillCastPos,
             order.lockTarget, order.extParam1, order.extParamPos},
            SkillInputCastType::AUTO);
        order.Clear();
    }
    /// True when the cast has timed out without an end event.
    bool HasTimedOut(const Mind& mind, int timeout) const {
        if (ElapsedTime(mind) <= timeout) return false;
        const MobaSkill* skill = mind.records.cmdCastSkillParam->mobaSkill;
        LogUtils::LogError("错误：未收到技能释放结束通知ID:{0}", skill ? skill->GetSkillID() : 0);
        return true;
    }
};

class NormalSkill : public Cast {
    void Enter(Mind& mind) override {
        CmdCastNormalSkillParam& order = *mind.records.cmdCastNormalSkillParam;
        if (order.lockTarget) m_LastAttackPos = order.lockTarget->GetPosition();
        m_bDynamic = order.mobaSkill && order.mobaSkill->IsDynamicSkillRollType();
        if (order.mobaSkill)
            order.mobaSkill->CastSkill(
                {order.inputTargeType, order.skillCastPos, order.lockTarget, 0, {}},
                SkillInputCastType::AUTO);
        order.Clear();
        BeginCast(mind);
        m_LastTargetObjID = mind.ai.GetAtkBackFormationTargetObjIDParam();
    }
    BevRunningStatus Run(Mind& mind) override {
        if (mind.ai.IsSkillCastFinished()) return k_BRS_Finish;
        return !m_bDynamic && HasTimedOut(mind, kNormalAttackTimeout) ? k_BRS_Finish
                                                                      : m_RunningStatus;
    }
    void Exit(Mind& mind) override {
        mind.ai.EnableVisual(true);
        CmdRuntime* order = mind.owner.IsCmdExecuting() ? mind.owner.GetExeCmdRuntime() : nullptr;
        if (order && order->GetCmdRuntimeType() == CmdRuntimeType::ATTACK) ReturnToFormation(mind);
        EndCast(mind);
    }
    void ActionState(StateVisitor& visit) const override {
        Action::ActionState(visit);
        visit("m_bDynamic", m_bDynamic);
        visit("m_LastTargetObjID", m_LastTargetObjID);
        visit("m_LastAttackPos", m_LastAttackPos);
    }

    /// Returns into the formation, unless the target has moved.
    void ReturnToFormation(Mind& mind) {
        if (m_LastTargetObjID == mind.ai.GetAtkBackFormationTargetObjIDParam())
            mind.ai.SetAtkBackFormationTriggerParam(true);
        const BattleActor* target = mind.Target();
        if (!target || target->GetPosition() == m_LastAttackPos) return;
        mind.ai.SetAtkBackFormationTriggerParam(false);
        m_LastAttackPos = target->GetPosition();
    }

    bool m_bDynamic = false;  ///< of variable length, without a timeout
    int m_LastTargetObjID = 0;
    LogicVector3 m_LastAttackPos;
};

/// Casts the ordered skill, and does not wait for its end.
class OrderedSkill : public Cast {
    void Enter(Mind& mind) override {
        CastOrdered(mind);
        BeginCast(mind);
        mind.ai.m_ActorAICmdSystem.RemoveDelayCmd(Bev_Command::BEVCMD_CASTSKILL);
    }
    BevRunningStatus Run(Mind&) override { return k_BRS_Finish; }
    void Exit(Mind& mind) override {
        mind.ai.EnableVisual(true);
        EndCast(mind);
    }
};

/// Casts the chosen skill. The unit keeps approaching its target if the skill allows it.
class AutoSkill : public Cast {
    void Enter(Mind& mind) override {
        m_LastMoveTime = 0;
        m_bHasMove = false;
        CastOrdered(mind);
        BeginCast(mind);
    }
    BevRunningStatus Run(Mind& mind) override {
        if (mind.ai.IsSkillCastFinished() || mind.owner.IsBreakSkill()) return k_BRS_Finish;
        CloseIn(mind);
        return HasTimedOut(mind, kSkillTimeout) ? k_BRS_Finish : m_RunningStatus;
    }
    void Exit(Mind& mind) override {
        mind.ai.EnableVisual(true);
        EndCast(mind);
        if (m_bHasMove) StopMoving(mind);
    }
    void ActionState(StateVisitor& visit) const override {
        Action::ActionState(visit);
        visit("m_LastMoveTime", m_LastMoveTime);
        visit("m_bHasMove", m_bHasMove);
    }

    void CloseIn(Mind& mind) {
        if (!mind.owner.IsCanAIMove() || mind.Now() - m_LastMoveTime < kCloseInInterval) return;
        m_LastMoveTime = mind.Now();
        if (!mind.vision.IsTargetValid(nullptr)) mind.vision.OnFixedUpate(0);
        const BattleActor* target = mind.Target();
        if (!target) return;
        MoveTo(mind, *target, EdgeOf(*target, mind.owner), {});
        m_bHasMove = true;
    }

    int m_LastMoveTime = 0;
    bool m_bHasMove = false;
};

/// Waits until a buff no longer holds the unit.
template <bool (BattleActor::*Condition)() const>
class WaitWhile : public Action {
    void Enter(Mind& mind) override {
        mind.ai.EnableVisual(false);
        mind.ai.m_ActorAICmdSystem.RemoveDelayCmd(Bev_Command::BEVCMD_CASTSKILL);
    }
    BevRunningStatus Run(Mind& mind) override {
        return (mind.owner.*Condition)() ? k_BRS_Executing : k_BRS_Finish;
    }
    void Exit(Mind& mind) override { mind.ai.EnableVisual(true); }
};

class MonsterNoAttack : public Action {
    void Enter(Mind&) override {
        LogUtils::LogError("  检测2秒不攻击  >>   ");
        Finish();
    }
};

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

std::span<const BevNodeClass> BevFightActions() {
    return kActions;
}
