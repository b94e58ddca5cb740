#include "display/actor/ActorDisplayUnit.h"

#include "display/actor/ActorDisplay.h"

void ActorDisplayUnit::Describe(engine::Fields& /*f*/) {}
void ActorDisplayUnit::Init(ActorDisplay* actorDisplay) {
    m_Owner = actorDisplay;
}
void ActorDisplayUnit::AttachToActor(bool /*isController*/) {}
void ActorDisplayUnit::OnReset() {}
void ActorDisplayUnit::OnDead() {}
void ActorDisplayUnit::BeAttacked() {}
void ActorDisplayUnit::ClearAttackEffect() {}
void ActorDisplayUnit::OnChangeAlpha(float /*alpha*/) {}
void ActorDisplayUnit::SetVisiable(bool /*visiable*/) {}
engine::Object* ActorDisplayUnit::GetAnchor(std::string_view /*strAnchorName*/) const {
    return {};
}
void ActorDisplayUnit::Created() {}
void ActorDisplayUnit::Frame() {}
void ActorDisplayUnit::Destroyed() {}
