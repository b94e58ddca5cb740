#include "display/actor/ActorDisplayScale.h"

void ActorDisplayScale::OnCreate(ActorDisplay* /*actorDisplay*/) {}
void ActorDisplayScale::OnDestory() {}
void ActorDisplayScale::SetScaleAnimation(float /*startScale*/, float /*tosScale*/) {}
void ActorDisplayScale::OnUpdate(float /*elaspedTime*/) {}
