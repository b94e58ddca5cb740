#pragma once

#include "battle/actors/states/BehaviorStatusMoving.h"
#include "battle/ai/nodes/Mind.h"
#include "battle/ai/tree/BevClasses.h"

/// What actions have in common. None moves its unit itself: it hands a place to the unit's Moving
/// state, which tells when the unit has arrived, sometimes while it is still being told where to.
class Action : public BevNodeTerminal {
  protected:
    virtual void Enter(Mind& mind) = 0;
    virtual BevRunningStatus Run(Mind& /*mind*/) { return m_RunningStatus; }
    virtual void Exit(Mind& /*mind*/) {}
    virtual void OnLeaveFinished() { m_RunningStatus = BevRunningStatus::k_BRS_Finish; }
    void ActionState(StateVisitor& visit) const override;

    BevRunningStatus Finish() { return m_RunningStatus = BevRunningStatus::k_BRS_Finish; }
    /// Begins to wait, or waits anew.
    void Begin(const Mind& mind);
    /// Whether so many ms have passed since. If so, it begins to wait anew.
    bool Every(const Mind& mind, int interval);
    int Since(const Mind& mind) const { return mind.Now() - m_StartTime; }

    OnFinishMovePathCallback Arrival();
    void MoveTo(Mind& mind, const LogicVector3& place) { MoveTo(mind, place, 0, Arrival()); }
    void MoveTo(Mind& mind, const LogicVector3& place, int crowdSize,
                OnFinishMovePathCallback callback);
    /// Up to a unit, which stands at or near the place.
    void MoveTo(Mind& mind, const BattleActor& target, const LogicVector3& place,
                OnFinishMovePathCallback callback);
    static BehaviorStatusMoving& Moving(Mind& mind);
    static void StartMoving(Mind& mind);
    static void StopMoving(Mind& mind);

    BevRunningStatus m_RunningStatus{};
    int m_StartTime = 0;  ///< ms of the battle
    LogicVector3 m_TargetPos;

  private:
    void _DoEnter(const BevNodeInputParam& input) final;
    BevRunningStatus _DoExecute(const BevNodeInputParam& input, BevNodeOutputParam& output) final;
    void _DoExit(const BevNodeInputParam& input, BevRunningStatus exitStatus) final;
};

/// Straight before a unit, on the way from the other one.
LogicVector3 EdgeOf(const BattleActor& target, const BattleActor& from);

template <class Leaf>
constexpr BevNodeClass ActionRow(std::string_view name, std::string_view category,
                                 std::string_view desc) {
    return {name, NewNode<Leaf>, category, BevNodeAttriType::ACTOR, desc};
}
