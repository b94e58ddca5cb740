#pragma once

#include <array>
#include <memory>

#include "display/Names.h"
#include "display/actor/ActorDisplayBehavior.h"

/// Runs the behaviours of one unit in step with the states that the battle has it in.
class ActorDisplayBehaviorMgr {
  public:
    void OnCreate(ActorDisplay* actorDisplay);
    void OnDestory();
    void OnInit(BattleActorExport* actor);
    void OnClear() {}

    /// Once a picture. The moving one always runs: it keeps the unit where the battle has it.
    void OnUpdate(float elaspedTime);
    void OnEnterStatus(ActorBehaviorType type);
    void OnLeaveStatus(ActorBehaviorType type);
    void OnEndAllRunStatus();

    /// Whether it runs or not.
    ActorDisplayBehavior* GetBehaviorStatu(ActorBehaviorType type) const;
    bool HasBehaviorStatuRun(ActorBehaviorType type) const;

  private:
    static constexpr int kBehaviors = 20;

    std::array<std::unique_ptr<ActorDisplayBehavior>, kBehaviors> m_BehaviorStatuList;
    TList<ActorDisplayBehavior*> m_RunBehaviorList;  // as they were entered
    int m_CurRunType = 0;                            // a bit for each that runs
};
