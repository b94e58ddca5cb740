#include "display/actor/ActorEquipDisplay.h"

void ActorEquipDisplay::OnCreate(ActorDisplay* /*actorDisplay*/) {}
void ActorEquipDisplay::OnDestory() {}
void ActorEquipDisplay::OnInit() {}
void ActorEquipDisplay::OnClear() {}
void ActorEquipDisplay::PlayEquipEffect(int /*barType*/, const std::string& /*strFlowPath*/) {}
void ActorEquipDisplay::StopEquipEffect(int /*barType*/) {}
void ActorEquipDisplay::OnUpdateAllEquipDisplay() {}
