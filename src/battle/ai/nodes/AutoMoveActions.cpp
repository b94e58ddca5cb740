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

constexpr int64_t kArrivalDistance = 600000;
constexpr int kMaxTimeToGroup = 60000;  ///< ms
constexpr int kBoardingDistance = 50000;
constexpr int kInsideRange = 20000;
constexpr int kFarDown = 10000000;
constexpr int kZigzag = 100;  ///< in seconds of movement

int DistanceTo(const Mind& mind, const BattleActor* other) {
    return BattleUtils::GetBattleActorDistance(&mind.owner, other);
}

int FollowDistance(const Mind& mind) {
    return mind.owner.GetBattleTeam()->GetActorAIConfig()->GetFollowDistanceMin();
}

/// Returns to the spawn position.
class BackSpawn : public Action {
    void Enter(Mind& mind) override {
        if (mind.owner.IsBreakMove()) {
            Finish();
            return;
        }
        Begin(mind);
        m_TargetPos = mind.owner.GetSpawnTransform().position;
        if (BattleUtils::GetPositionDistance(mind.owner.GetPosition(), m_TargetPos) < 1)
            Finish();
        else
            MoveTo(mind, m_TargetPos);
        mind.ai.EnableVisual(false);
    }
    BevRunningStatus Run(Mind& mind) override {
        if (mind.owner.IsBreakMove()) return k_BRS_Finish;
        if (Every(mind, 2000)) MoveTo(mind, m_TargetPos);
        return m_RunningStatus;
    }
    void Exit(Mind& mind) override {
        StopMoving(mind);
        if (mind.owner.IsCanAIMove()) {
            mind.ai.OnBackSpawnFinished();
            mind.ai.SetBackSpwanTrigger(false);
            mind.ai.ClearBackSpawnMoveDistance();
            mind.vision.OnClearLastTarget();
        }
        mind.ai.EnableVisual(true);
    }
};

/// Returns to the unit's position in the formation.
class BackFormation : public Action {
    void Enter(Mind& mind) override {
        Begin(mind);
        m_TargetPos = mind.ai.GetBackFormationPos();
        m_bFinished = false;
        Moving(mind).BackFormationSetMoveParam(ActorMoveTargetType::TARGETTYPE_POSITION,
                                               m_TargetPos, 0, ArrivalCallback());
        StartMoving(mind);
    }
    BevRunningStatus Run(Mind& mind) override {
        return !mind.ai.IsBackFormationTrigger() || mind.owner.IsBreakMove() ? k_BRS_Finish
                                                                             : m_RunningStatus;
    }
    void Exit(Mind& mind) override {
        if (m_bFinished) mind.ai.SetBackFormationParam(false, {});
        StopMoving(mind);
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
    void Enter(Mind& mind) override {
        const BattleTeamGroup* group = mind.owner.GetBattleTeamGroup();
        if (mind.owner.IsBreakMove() || !group) {
            Finish();
            return;
        }
        Begin(mind);
        Walk(mind, group->GetNearestActorPosToAVGPos());
        CheckMoveEnd(mind);
    }
    BevRunningStatus Run(Mind& mind) override {
        BattleTeamGroup* group = mind.owner.GetBattleTeamGroup();
        if (!group || !HasMemberArrived(*group) || mind.owner.IsBreakMove() ||
            mind.owner.IsInSneer())
            return k_BRS_Finish;
        const LogicVector3 pos = group->GetNearestActorPosToAVGPos();
        if (pos != m_TargetPos && mind.Now() - m_LastUpdateTime >= 1000) {
            m_LastUpdateTime = mind.Now();
            m_RunningStatus = k_BRS_Executing;
            Walk(mind, pos);
        }
        CheckMoveEnd(mind);
        return m_RunningStatus;
    }
    void Exit(Mind& mind) override { StopMoving(mind); }
    void ActionState(StateVisitor& visit) const override {
        Action::ActionState(visit);
        visit("m_LastUpdateTime", m_LastUpdateTime);
    }

    /// True when a member of the group has arrived.
    static bool HasMemberArrived(BattleTeamGroup& group) {
        for (const BattleActor* member : group.GetActorList())
            if (!member->GetAISystem()->m_AINodeInputParam.spawnBackTeam.bTrigger) return true;
        return false;
    }
    void Walk(Mind& mind, const LogicVector3& pos) {
        m_TargetPos = pos;
        m_PathList.Clear();
        Moving(mind).SetMoveParam(ActorMoveTargetType::TARGETTYPE_POSITION, pos, 0, m_PathList, {});
        StartMoving(mind);
    }
    void CheckMoveEnd(Mind& mind) {
        if (mind.SquaredDistanceTo(m_TargetPos) >= kArrivalDistance * kArrivalDistance &&
            ElapsedTime(mind) <= kMaxTimeToGroup)
            return;
        mind.records.spawnBackTeam.bTrigger = false;
        Finish();
    }

    TList<LogicVector3> m_PathList;
    int m_LastUpdateTime = 0;  ///< kept between runs
};

class FollowTarget : public Action {
    void Enter(Mind& mind) override {
        Begin(mind);
        mind.ai.EnableVisual(false);
        mind.ai.SetEnterBattle(false);
        Follow(mind);
    }
    BevRunningStatus Run(Mind& mind) override {
        if (mind.owner.IsBreakMove()) Finish();
        if (Every(mind, 100)) Follow(mind);
        const BattleActor* target = mind.ai.GetFollowParamTarget();
        if (!IsFar(mind, target) || target->GetRadius() >= DistanceTo(mind, target)) Finish();
        return m_RunningStatus;
    }
    void Exit(Mind& mind) override {
        mind.ai.EnableVisual(true);
        mind.ai.SetFollowParamTarget(nullptr);
        StopMoving(mind);
    }
    void OnLeaveFinished() override {}

    static bool IsFar(const Mind& mind, const BattleActor* target) {
        return target && target->IsALive() && DistanceTo(mind, target) >= FollowDistance(mind);
    }
    void Follow(Mind& mind) {
        const BattleActor* target = mind.ai.GetFollowParamTarget();
        if (IsFar(mind, target))
            MoveTo(mind, *target, EdgeOf(*target, mind.owner), ArrivalCallback());
        else
            Finish();
    }
};

class FollowTargetBlink : public Action {
    void Enter(Mind& mind) override {
        Finish();
        const BattleActor* target = mind.ai.GetFollowParamTarget();
        if (!target || !target->IsALive()) return;
        LogicVector3 pos = EdgeOf(*target, mind.owner);
        pos.y = mind.owner.GetBattle()->GetMapMgr()->m_Map->GetPosY(pos);
        mind.owner.SetPosition(pos, BattleActorPosChangeReason::BLINK);
        mind.owner.ReleaseHoldCell();
        mind.owner.BiologyHoldObstacle();
        mind.ai.EnableVisual(false);
    }
    void Exit(Mind& mind) override { mind.ai.EnableVisual(true); }
};

/// Returns an aircraft to its mother ship, where it disappears.
class BackMotherShip : public Action {
    void Enter(Mind& mind) override {
        Begin(mind);
        if (!mind.owner.GetCallerActor()) {
            Finish();
            return;
        }
        mind.ai.SetEnterBattle(false);
        Follow(mind);
    }
    BevRunningStatus Run(Mind& mind) override {
        const BattleActor* ship = mind.owner.GetCallerActor();
        if (!ship) return k_BRS_Finish;
        if (mind.owner.IsBreakMove()) Finish();
        if (Every(mind, 500)) Follow(mind);
        if (DistanceTo(mind, ship) <= kBoardingDistance) {
            mind.owner.OnSuicide(nullptr, true);
            Finish();
        } else if (IsEnemyNear(mind, *ship) || mind.owner.IsInSneer()) {
            Finish();
        }
        return m_RunningStatus;
    }
    void Exit(Mind& mind) override { StopMoving(mind); }
    void OnLeaveFinished() override {}

    void Follow(Mind& mind) {
        const BattleActor& ship = *mind.owner.GetCallerActor();
        MoveTo(mind, ship, ship.GetPosition(), ArrivalCallback());
    }
    static bool IsEnemyNear(const Mind& mind, const BattleActor& ship) {
        BattleActor* enemy = mind.Target();
        if (!mind.vision.IsTargetValid(nullptr)) return false;
        const int reach =
            std::max(ActorAIUtils::GetActorNormalAttackRange(&mind.owner, enemy) - kInsideRange, 0);
        return BattleUtils::GetBattleActorDistance(&ship, enemy) < FollowDistance(mind) + reach;
    }
};

/// Steps away from an attacker. Ends in its first frame, so the unit only turns round.
class StepBack : public Action {
  protected:
    void Step(Mind& mind, const LogicVector3& from, int distance) {
        Begin(mind);
        m_bFindMovePos = ActorAIUtils::GetFightEscapePos(&mind.owner, from, distance, m_TargetPos);
        if (m_bFindMovePos) MoveTo(mind, m_TargetPos);
        m_RunningStatus = k_BRS_Executing;
    }
    BevRunningStatus Run(Mind&) override { return Finish(); }
    void Exit(Mind& mind) override {
        mind.ai.EnableVisual(true);
        if (m_bFindMovePos) StopMoving(mind);
    }
    void ActionState(StateVisitor& visit) const override {
        Action::ActionState(visit);
        visit("m_bFindMovePos", m_bFindMovePos);
    }

    bool m_bFindMovePos = false;
};

class Escape : public StepBack {
    void Enter(Mind& mind) override {
        Step(mind, mind.records.escapeParam.attackerPos, 0);
        mind.ai.EnableVisual(false);
    }
    void Exit(Mind& mind) override {
        mind.ai.SetBevCmdEscapeFinished();
        StepBack::Exit(mind);
    }
};

class KeepAtkDistance : public StepBack {
    void Enter(Mind& mind) override {
        const LogicVector3 from = mind.records.keepAtkDistanceParam.targetPos;
        const int missing = mind.owner.GetKeepAtkDistance() -
                            BattleUtils::GetPositionDistance(mind.owner.GetPosition(), from);
        m_bFindMovePos = false;
        Begin(mind);
        if (missing >= 1) Step(mind, from, missing);
        mind.ai.EnableVisual(false);
    }
    void Exit(Mind& mind) override {
        mind.ai.SetBevKeepAtkDistanceFinished();
        StepBack::Exit(mind);
    }
};

/// Follows a patrol path. The unit disappears at the end.
class CurvePatrol : public Action {
    void Enter(Mind& mind) override { m_TargetPos = mind.owner.GetPosition(); }
    BevRunningStatus Run(Mind& mind) override {
        if (mind.owner.IsBreakMove()) return k_BRS_Finish;
        if (HasArrived(mind)) MoveToNextPoint(mind);
        return m_RunningStatus;
    }
    /// After an interruption, the unit moves to the same point again.
    void Exit(Mind& mind) override {
        if (!HasArrived(mind)) AsFullActor(&mind.owner)->RepeatPatrolPoint();
        StopMoving(mind);
    }

    bool HasArrived(const Mind& mind) const {
        const LogicVector3& pos = mind.owner.GetPosition();
        return pos.x == m_TargetPos.x && pos.z == m_TargetPos.z;
    }
    void MoveToNextPoint(Mind& mind) {
        Begin(mind);  // the last move has set the status to finished
        if (AsFullActor(&mind.owner)->GetNextPatrolPoint(m_TargetPos)) {
            MoveTo(mind, m_TargetPos);
            return;
        }
        Finish();
        mind.owner.OnSuicide(&mind.owner, true);
    }
};

/// Moves down the screen, straight or in zigzags.
class DirectionalMoving : public Action {
    void Enter(Mind& mind) override {
        Begin(mind);
        const BattleMap& map = *mind.owner.GetBattle()->GetMapMgr()->m_Map;
        m_bodyColliderRadiu = mind.owner.GetRadius();
        m_screenLeftBoundry = map.GetScreenBoundary(ScreenBoundaryType::BOUNDARY_LEFT);
        m_screenRightBoundry = map.GetScreenBoundary(ScreenBoundaryType::BOUNDARY_RIGHT);
        m_MovePathType = static_cast<MovePathType>(mind.owner.GetActorResData()->GetMovePathType());
        Walk(mind);
    }
    BevRunningStatus Run(Mind& mind) override {
        if (mind.owner.IsBreakMove()) return k_BRS_Finish;
        const bool isPulled = mind.owner.IsBeAttractionImpact();
        if (m_MovePathType == MovePathType::MOVEPATH_CURVE) {
            if (IsAtLeft(mind) || IsAtRight(mind) || isPulled) Walk(mind);
        } else if (m_IsNoTarget ? HasTarget(mind) : isPulled) {
            Walk(mind);
        }
        return m_RunningStatus;
    }
    void Exit(Mind& mind) override { StopMoving(mind); }
    void ActionState(StateVisitor& visit) const override {
        Action::ActionState(visit);
        visit("m_MovePathType", m_MovePathType);
        visit("m_IsNoTarget", m_IsNoTarget);
        visit("m_bodyColliderRadiu", m_bodyColliderRadiu);
    }

    static bool HasTarget(const Mind& mind) { return mind.Target() && mind.Target()->IsALive(); }
    bool IsAtRight(const Mind& mind) const {
        return mind.owner.GetPosition().x > m_screenRightBoundry - m_bodyColliderRadiu;
    }
    bool IsAtLeft(const Mind& mind) const {
        return mind.owner.GetPosition().x - m_screenLeftBoundry < m_bodyColliderRadiu;
    }
    void Walk(Mind& mind) {
        if (m_MovePathType == MovePathType::MOVEPATH_CURVE)
            MoveTo(mind, mind.owner.GetPosition() + ZigzagStep(mind));
        else if (m_MovePathType == MovePathType::MOVEPATH_LINE)
            MoveTo(mind, mind.owner.GetPosition() + LogicVector3{0, 0, -StraightDistance(mind)});
    }
    /// The distance after which the unit can hit its target.
    int StraightDistance(const Mind& mind) {
        m_IsNoTarget = !HasTarget(mind);
        if (m_IsNoTarget) return kFarDown;
        const BattleActor* target = mind.Target();
        return std::abs(BattleUtils::GetBattleActorDistance(&mind.owner, target, true) -
                        mind.owner.GetActorResData()->GetEnterBattleDistance() -
                        target->GetRadius());
    }
    LogicVector3 ZigzagStep(Mind& mind) const {
        if (IsAtRight(mind)) mind.owner.SetCurveLeftMove(true);
        if (IsAtLeft(mind)) mind.owner.SetCurveLeftMove(false);
        const int step =
            mind.owner.GetActorAttrMgr()->GetAttr(ResAttrType::EN_ATTR_MOVE_SPEED) * kZigzag;
        return {mind.owner.GetCurveLeftMove() ? -step : step, 0, -step};
    }

    MovePathType m_MovePathType{};
    bool m_IsNoTarget = false;
    int m_screenLeftBoundry = 0;
    int m_screenRightBoundry = 0;
    int m_bodyColliderRadiu = 2000;
};

/// A march towards the enemy, while the unit is allowed to.
class MarchOn : public Action {
    BevRunningStatus Run(Mind& mind) override {
        if (!mind.ai.GetAutoFlag(Bev_AIAutoControlType::BEV_AUTO_SEEKPATH) ||
            mind.ai.m_ActorAICmdSystem.HasCurFrameCmd(Bev_Command::BEVCMD_STOP_SEEKPATH) ||
            mind.owner.IsBreakMove())
            Finish();
        return m_RunningStatus;
    }
    void Exit(Mind& mind) override { StopMoving(mind); }
};

/// Follows the unit's lane from its current position. No map has lanes.
class SeekPath : public MarchOn {
    void Enter(Mind& mind) override {
        const BattleActor& owner = mind.owner;
        const auto* path =
            owner.GetBattle()->GetBattleMapPathSystem()->GetMobaSeekPath(owner.GetCurPathID());
        if (!path || path->Count() <= 1) {
            Finish();
            LogUtils::LogError("致命错误:moba默认路径点少于2个,id:{0}", owner.GetCurPathID());
            return;
        }
        m_PathNodes.Clear();
        for (const LogicVector3& node : *path) m_PathNodes.Add(node);
        ActorAIUtils::CalPathProjectionPosition(
            owner.GetPosition(), m_PathNodes,
            ActorAIUtils::FindNearestPointIndex(m_PathNodes, owner.GetPosition()));
        Begin(mind);
        mind.ai.EnableVisual(true);
        Moving(mind).SetMoveParam(m_PathNodes, ArrivalCallback());
        StartMoving(mind);
    }

    TList<LogicVector3> m_PathNodes;
};

class SeekEnemyBase : public MarchOn {
    void Enter(Mind& mind) override {
        const BattleActor* base = ActorAIUtils::GetNearstOppBase(&mind.owner);
        if (!base) {
            Finish();
            return;
        }
        LogicVector3 direction = base->GetPosition() - mind.owner.GetPosition();
        direction.y = 0;
        direction.NormalizeD4();
        const int length = std::max(DistanceTo(mind, base) - base->GetRadius(), 0);
        m_TargetPos = direction.ProductD4(length) + mind.owner.GetPosition();
        Begin(mind);
        mind.ai.EnableVisual(true);
        MoveTo(mind, m_TargetPos);
    }
};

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

std::span<const BevNodeClass> BevAutoMoveActions() {
    return kActions;
}
