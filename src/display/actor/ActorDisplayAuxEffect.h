#pragma once

#include "display/Fwd.h"

/// Plays the effects of a unit's appearance and death.
class ActorDisplayAuxEffect {
  public:
    void OnCreate(ActorDisplay* actorDisplay);
    void OnDestory();
    void OnInit(BattleActorExport* actor);
    void OnClear();
    void OnUpdate(int /*battleFrame*/, int /*lastUpdateBattleFrame*/,
                  bool /*lastIsCameraVisable*/) {}

    void OnDie();
    void PlaySpawnFlowEffect();
    void PlayDeathEffect();
    void StopSpawnFlowEffect();
    void StopDeathFlowEffect();

  private:
    engine::Ref<ActorDisplay> m_ActorDisplay;
    BattleActorExport* m_OwnerActor = nullptr;
    int m_Spawnflow = 0;  // flow number; 0: not running
    int m_Deathflow = 0;
    engine::Ref<ActorHeadDisplay> m_ActorHeadDisplay;
};
