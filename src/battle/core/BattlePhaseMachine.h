#pragma once

#include <memory>
#include <vector>

#include "battle/Names.h"
#include "engine_core/Callback.h"

/// A stage in the life of a battle.
class BattlePhase {
  public:
    enum Id { BattlePhaseLoading, BattlePhaseReady, BattlePhaseRunning, BattlePhaseComplete };

    explicit BattlePhase(int stateId) : mStateId(stateId) {}
    virtual ~BattlePhase() = default;
    virtual void State(StateVisitor& /*visit*/) const {}

    int StateId() const { return mStateId; }
    virtual void OnEnter(Battle* /*battle*/) {}
    virtual void OnLeave(Battle* /*battle*/) {}
    virtual void OnFrame(Battle* /*battle*/, int /*elapsedTime*/) {}

  private:
    const int mStateId;
};

/// Counts a battle in and ends it: loading, ready, running, complete. The battle moves it, and the
/// phases call back when their time is over.
class BattlePhaseMachine {
  public:
    explicit BattlePhaseMachine(Battle* battle) : mOwner(battle) {}

    void State(StateVisitor& visit) const;

    /// The first one with an id counts.
    void AddState(std::unique_ptr<BattlePhase> state);
    /// The four phases of a stage, or of a battle against other players, which reports its end.
    void AddStates(bool isVersus);
    BattlePhase* GetStateById(int id) const;
    /// To the current one as well: it is left and entered again.
    void ChangeState(int stateId);
    void OnFrame(int elaspedTime);
    /// -1 before the first change.
    int GetCurRunStateID() const { return mCurrentState ? mCurrentState->StateId() : -1; }
    void ClearAllState();

    engine::Callback<void(int oldID, int newID)> onStateChanged;

  private:
    Battle* mOwner;
    BattlePhase* mCurrentState = nullptr;
    std::vector<std::unique_ptr<BattlePhase>> mStates;
};
