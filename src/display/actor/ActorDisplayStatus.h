#pragma once

#include "display/Names.h"

/// What a unit is doing as far as its figure shows it. Each change starts the clip that leads from
/// one to the other.
class ActorDisplayStatus {
  public:
    void OnCreate(ActorDisplay* actorDisplay);
    void OnDestory();
    void OnInit(BattleActorExport* actor);
    void OnClear() { m_OwnerActor = nullptr; }

    void SwitchStatus(ActorDisplayStatusType type);
    /// Starts the clip of the present status anew, when a cast that had the figure is over.
    void OnReSwitchStatus();
    bool IsInSkillBeforeRock() const;

  private:
    BattleActorExport* m_OwnerActor = nullptr;
    engine::Ref<ActorDisplay> m_ActorDisplay;
    ActorDisplayStatusType m_ActorDisplayStatusType{};
};
