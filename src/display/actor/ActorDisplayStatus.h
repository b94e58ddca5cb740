#pragma once

#include "display/Fwd.h"

/// The status that a unit's figure shows. Each change plays the clip for that transition.
class ActorDisplayStatus {
  public:
    void OnCreate(ActorDisplay* actorDisplay);
    void OnDestory();
    void OnInit(BattleActorExport* actor);
    void OnClear() { m_OwnerActor = nullptr; }

    void SwitchStatus(ActorDisplayStatusType type);
    /// Restarts the clip of the current status, after a special cast has ended.
    void OnReSwitchStatus();
    bool IsStatus(ActorDisplayStatusType type) const { return m_ActorDisplayStatusType == type; }
    bool IsInSkillBeforeRock() const;

  private:
    BattleActorExport* m_OwnerActor = nullptr;
    engine::Ref<ActorDisplay> m_ActorDisplay;
    ActorDisplayStatusType m_ActorDisplayStatusType{};
};
