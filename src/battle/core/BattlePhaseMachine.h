#pragma once

#include <memory>
#include <vector>

#include "battle/Fwd.h"
#include "engine_core/Callback.h"

/// A phase in the life of a battle.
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

/// Takes a battle through its phases: loading, ready, running, complete. The battle changes the
/// phase; phases with a countdown call the battle back when their time is over.
class BattlePhaseMachine {
  public:
    explicit BattlePhaseMachine(Battle* battle) : mOwner(battle) {}

    void State(StateVisitor& visit) const;

    /// Ignored when there is a phase with the same id.
    void AddState(std::unique_ptr<BattlePhase> state);
    /// Adds the four phases of a stage, or of a versus battle, which reports its end to the server.
    void AddStates(bool isVersus);
    BattlePhase* GetStateById(int id) const;
    /// Changing to the current phase leaves it and enters it again.
    void ChangeState(int stateId);
    void OnFrame(int elaspedTime);
    /// Returns -1 before the first change.
    int GetCurRunStateID() const { return mCurrentState ? mCurrentState->StateId() : -1; }
    void ClearAllState();

    engine::Callback<void(int oldID, int newID)> onStateChanged;

  private:
    Battle* mOwner;
    BattlePhase* mCurrentState = nullptr;
    std::vector<std::unique_ptr<BattlePhase>> mStates;
};
