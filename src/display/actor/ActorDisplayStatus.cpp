#include "display/actor/ActorDisplayStatus.h"

void ActorDisplayStatus::OnCreate(ActorDisplay* /*actorDisplay*/) {}
void ActorDisplayStatus::OnDestory() {}
void ActorDisplayStatus::OnInit(BattleActorExport* /*actor*/) {}
void ActorDisplayStatus::SwitchStatus(ActorDisplayStatusType /*type*/) {}
void ActorDisplayStatus::OnReSwitchStatus() {}
bool ActorDisplayStatus::IsInSkillBeforeRock() const {
    return {};
}
