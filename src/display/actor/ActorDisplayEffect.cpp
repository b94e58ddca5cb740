#include "display/actor/ActorDisplayEffect.h"

void ActorDisplayEffect::OnCreate(ActorDisplay* /*actorDisplay*/) {}
void ActorDisplayEffect::OnDestory() {}
void ActorDisplayEffect::OnInit() {}
void ActorDisplayEffect::OnUpdate() {}
void ActorDisplayEffect::AddEffect(EffectPlayer* /*effect*/) {}
void ActorDisplayEffect::RemoveEffect(EffectPlayer* /*effect*/) {}
void ActorDisplayEffect::EffectPlayerDestory(EffectPlayer* /*effect*/) {}
void ActorDisplayEffect::OnShowEffect(bool /*bFlag*/) {}
void ActorDisplayEffect::OnChangeAlpha(float /*alpha*/) {}
void ActorDisplayEffect::OnAnimationEvent(std::string_view /*animationName*/, bool /*bEnter*/) {}
void ActorDisplayEffect::UpdateEffect_Etop() {}
void ActorDisplayEffect::RestEffectBind(ActorDisplay* /*actorDisplay*/) {}
void ActorDisplayEffect::SetPosition(engine::Vec3 /*oldPos*/, engine::Vec3 /*targetPos*/,
                                     BattleActorPosChangeReason /*reason*/) {}
void ActorDisplayEffect::UpdateRecycleTpEffect() {}
