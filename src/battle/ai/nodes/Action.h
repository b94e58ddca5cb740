#pragma once

#include "battle/actors/states/BehaviorStatusMoving.h"
#include "battle/ai/nodes/AIContext.h"
#include "battle/ai/tree/BevClasses.h"

/// Base class of actions. They do not move the unit themselves: they pass a position to its Moving
/// state, which calls back on arrival, possibly before MoveTo() returns.
class Action : public BevNodeTerminal {
  protected:
    virtual void Enter(AIContext& context) = 0;
    virtual BevRunningStatus Run(AIContext& /*context*/) { return m_RunningStatus; }
    virtual void Exit(AIContext& /*context*/) {}
    virtual void OnLeaveFinished() { m_RunningStatus = BevRunningStatus::k_BRS_Finish; }
    void ActionState(StateVisitor& visit) const override;

    BevRunningStatus Finish() { return m_RunningStatus = BevRunningStatus::k_BRS_Finish; }
    /// Marks the action as running and restarts its timer.
    void Begin(const AIContext& context);
    /// True when `interval` ms have passed; the timer then restarts.
    bool Every(const AIContext& context, int interval);
    int ElapsedTime(const AIContext& context) const { return context.Now() - m_StartTime; }

    OnFinishMovePathCallback ArrivalCallback();
    void MoveTo(AIContext& context, const LogicVector3& pos) {
        MoveTo(context, pos, 0, ArrivalCallback());
    }
    void MoveTo(AIContext& context, const LogicVector3& pos, int crowdSize,
                OnFinishMovePathCallback callback);
    /// Moves to `target`, which is at or near `pos`.
    void MoveTo(AIContext& context, const BattleActor& target, const LogicVector3& pos,
                OnFinishMovePathCallback callback);
    static BehaviorStatusMoving& Moving(AIContext& context);
    static void StartMoving(AIContext& context);
    static void StopMoving(AIContext& context);

    BevRunningStatus m_RunningStatus{};
    int m_StartTime = 0;  ///< ms of the battle
    LogicVector3 m_TargetPos;

  private:
    void _DoEnter(const BevNodeInputParam& input) final;
    BevRunningStatus _DoExecute(const BevNodeInputParam& input, BevNodeOutputParam& output) final;
    void _DoExit(const BevNodeInputParam& input, BevRunningStatus exitStatus) final;
};

/// The point on the edge of `target` that faces `from`.
LogicVector3 EdgeOf(const BattleActor& target, const BattleActor& from);

template <class Leaf>
constexpr BevNodeClass ActionRow(std::string_view name, std::string_view category,
                                 std::string_view desc) {
    return {name, NewNode<Leaf>, category, BevNodeAttriType::ACTOR, desc};
}
