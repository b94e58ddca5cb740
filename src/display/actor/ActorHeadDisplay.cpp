#include "display/actor/ActorHeadDisplay.h"

void ActorHeadDisplay::Describe(engine::Fields& /*f*/) {}
void ActorHeadDisplay::OnInit(BattleActorExport* /*actor*/, ActorDisplay* /*actorDisplay*/) {}
void ActorHeadDisplay::OnUnInit() {}
void ActorHeadDisplay::LateFrame() {}
void ActorHeadDisplay::Destroyed() {}
bool ActorHeadDisplay::Is3DHpBar() const {
    return {};
}
void ActorHeadDisplay::UpdateHpBarPos() {}
void ActorHeadDisplay::ShowAllUI(bool /*bShow*/) {}
void ActorHeadDisplay::ShowBloodUI(bool /*bShow*/) {}
void ActorHeadDisplay::ShowActorLevel(bool /*bShowLevel*/, bool /*bFullBlood*/) {}
void ActorHeadDisplay::CaculateHeadInfoHight(BattleActorExport* /*actorExport*/) {}
