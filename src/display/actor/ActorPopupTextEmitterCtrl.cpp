#include "display/actor/ActorPopupTextEmitterCtrl.h"

void ActorPopupTextEmitterCtrl::OnCreate(ActorDisplay* /*actorDisplay*/) {}
void ActorPopupTextEmitterCtrl::OnUpdate() {}
void ActorPopupTextEmitterCtrl::OnDie() {}
void ActorPopupTextEmitterCtrl::OnDestory() {}
bool ActorPopupTextEmitterCtrl::IsVisiableConditional() const {
    return {};
}
int ActorPopupTextEmitterCtrl::GetPopuXside(BattleActorExport* /*attacker*/,
                                            BattleActorExport* /*behit*/) const {
    return {};
}
engine::Vec3 ActorPopupTextEmitterCtrl::GetPopupPos() const {
    return {};
}
void ActorPopupTextEmitterCtrl::BeHit(const ActorDisplayHitInfo& /*hi*/) {}
void ActorPopupTextEmitterCtrl::OnHPMPAffect(const ActorDisplayHitInfo& /*hi*/) {}
void ActorPopupTextEmitterCtrl::OnBlood(const ActorDisplayHitInfo& /*hi*/) {}
void ActorPopupTextEmitterCtrl::OnTrigerBuffEffect(const ActorDisplayHitInfo& /*hi*/,
                                                   const std::string& /*strTipsText*/) {}
void ActorPopupTextEmitterCtrl::OnDogfaceBeKill(const ActorDisplayHitInfo& /*hi*/,
                                                int /*killNum*/) {}
