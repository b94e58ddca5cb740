/*
 * Defines the phases that act on a battle and the machine that switches between them. A frame goes
 * to the current phase only: a countdown phase adds up the elapsed time and then calls the battle,
 * while the complete phase does its work on entry. The machine owns the phases and keeps a plain
 * pointer to the current one, so a phase must be added before a change can find it.
 */
#include "battle/core/BattlePhaseMachine.h"

#include "base/StateVisitor.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleClock.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/core/BattleDump.h"
#include "battle/core/BattleNetInterface.h"
#include "battle/core/BattleStatisticsMgr.h"
#include "battle/map/BattleMapMgr.h"
#include "battle/map/GroundTypes.h"
#include "battle/map/MapFogMgr.h"

namespace {

/// Calls the battle back when its time is up.
class CountdownPhase : public BattlePhase {
  public:
    CountdownPhase(int stateId, int countDownTime, void (Battle::*onElapsed)())
        : BattlePhase(stateId), COUNT_DOWN_TIME(countDownTime), m_OnElapsed(onElapsed) {}

    void State(StateVisitor& visit) const override { visit("m_CurTime", m_CurTime); }
    // The same object serves again when the phase is entered again, so the time starts over here.
    void OnEnter(Battle*) override { m_CurTime = 0; }
    void OnFrame(Battle* battle, int elapsedTime) override {
        m_CurTime += elapsedTime;
        // Nothing records that the call was made: until the phase changes, it is repeated in each
        // later frame. With 600 ms and frames of 100 ms the first call comes in the sixth frame.
        if (m_CurTime >= COUNT_DOWN_TIME) (battle->*m_OnElapsed)();
    }

  private:
    const int COUNT_DOWN_TIME;  // ms
    void (Battle::*const m_OnElapsed)();
    int m_CurTime = 0;
};

/// Stops the AI of all units, lifts the fog and closes the statistics.
class CompletePhase : public BattlePhase {
  public:
    explicit CompletePhase(bool isVersus)
        : BattlePhase(BattlePhaseComplete), m_IsVersus(isVersus) {}

    void OnEnter(Battle* battle) override {
        for (BattleTeam* team : battle->GetTeamList()) team->EnableAllMemberAI(false);
        if (MapFogMgr* fog = battle->GetMapMgr()->GetMapFogMgr())
            fog->SetMapFogViewType(MapFogViewType::ALLOPEN);
        // Comes before ReportResult, which reads these statistics.
        battle->GetBattleStatisticsMgr()->OnBattleFinished();
        if (!m_IsVersus)
            BattleDisplayUtils::GetBattleDispayEvent().OnBattleFinishReq();
        else if (battle->IsNetMode() && !battle->IsAudienceMode())
            ReportResult(*battle);
        BattleDisplayUtils::GetBattleDispayEvent().OnBattleFinishing();
    }

  private:
    static void ReportResult(const Battle& battle) {
        const BattleDump* dump = battle.GetBattleDump();
        BattleNetInterface::Instance().OnBattleFinishReq(
            battle.GetCurrentFrame(), battle.GetBattleStatisticsMgr()->GetCSStatisticsBattle(),
            dump ? dump->GetLastMd5() : std::span<const uint8_t>());
    }

    const bool m_IsVersus;
};

}  // namespace

void BattlePhaseMachine::State(StateVisitor& visit) const {
    visit("GetCurRunStateID", GetCurRunStateID());
    visit("mCurrentState", mCurrentState);
}

void BattlePhaseMachine::AddState(std::unique_ptr<BattlePhase> state) {
    if (!GetStateById(state->StateId())) mStates.push_back(std::move(state));
}

void BattlePhaseMachine::AddStates(bool isVersus) {
    AddState(std::make_unique<CountdownPhase>(BattlePhase::BattlePhaseLoading, 100,
                                              &Battle::OnReadyBattle));
    AddState(std::make_unique<CountdownPhase>(BattlePhase::BattlePhaseReady, 600,
                                              &Battle::OnStartBattle));
    // The base class has empty handlers, so this phase has no countdown and lasts until the battle
    // changes it.
    AddState(std::make_unique<BattlePhase>(BattlePhase::BattlePhaseRunning));
    AddState(std::make_unique<CompletePhase>(isVersus));
}

BattlePhase* BattlePhaseMachine::GetStateById(int id) const {
    for (const auto& state : mStates)
        if (state->StateId() == id) return state.get();
    return nullptr;
}

void BattlePhaseMachine::ChangeState(int stateId) {
    const int oldID = mCurrentState ? mCurrentState->StateId() : 0;
    // The old phase is left before the new one is entered, and listeners hear of it last. An
    // unknown id leaves no current phase, and frames then do nothing.
    if (mCurrentState) mCurrentState->OnLeave(mOwner);
    mCurrentState = GetStateById(stateId);
    if (mCurrentState) mCurrentState->OnEnter(mOwner);
    if (onStateChanged) onStateChanged(oldID, mCurrentState ? mCurrentState->StateId() : 0);
}

void BattlePhaseMachine::OnFrame(int elaspedTime) {
    if (mCurrentState) mCurrentState->OnFrame(mOwner, elaspedTime);
}

void BattlePhaseMachine::ClearAllState() {
    // Dropped before the phases are destroyed, as it points to one of them.
    mCurrentState = nullptr;
    mOwner = nullptr;
    mStates.clear();
}
