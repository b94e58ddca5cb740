#include "display/actor/ActorDisplayAuxEffect.h"

void ActorDisplayAuxEffect::OnCreate(ActorDisplay* /*actorDisplay*/) {}
void ActorDisplayAuxEffect::OnDestory() {}
void ActorDisplayAuxEffect::OnInit(BattleActorExport* /*actor*/) {}
void ActorDisplayAuxEffect::OnClear() {}
void ActorDisplayAuxEffect::OnDie() {}
void ActorDisplayAuxEffect::PlaySpawnFlowEffect() {}
void ActorDisplayAuxEffect::PlayDeathEffect() {}
void ActorDisplayAuxEffect::StopSpawnFlowEffect() {}
void ActorDisplayAuxEffect::StopDeathFlowEffect() {}
