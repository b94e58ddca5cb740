#pragma once

#include <array>
#include <memory>

#include "display/Fwd.h"
#include "display/actor/ActorDisplayBehavior.h"

/// Runs the display behaviours that match a unit's states in the battle.
class ActorDisplayBehaviorMgr {
  public:
    void OnCreate(ActorDisplay* actorDisplay);
    void OnDestory();
    void OnInit(BattleActorExport* actor);
    void OnClear() {}

    /// Called every frame. Always updates the Moving behaviour, which keeps the unit in position.
    void OnUpdate(float elaspedTime);
    void OnEnterStatus(ActorBehaviorType type);
    void OnLeaveStatus(ActorBehaviorType type);
    void OnEndAllRunStatus();

    /// Returns the behaviour whether it is running or not.
    ActorDisplayBehavior* GetBehaviorStatu(ActorBehaviorType type) const;
    bool HasBehaviorStatuRun(ActorBehaviorType type) const;

  private:
    static constexpr int kBehaviors = 20;

    std::array<std::unique_ptr<ActorDisplayBehavior>, kBehaviors> m_BehaviorStatuList;
    TList<ActorDisplayBehavior*> m_RunBehaviorList;  // in the order of starting
    int m_CurRunType = 0;                            // bit mask of running types
};
