#include "display/actor/ActorDisplayPool.h"

void ActorDisplayPool::InstantiatePool() {}
void ActorDisplayPool::Uninit() {}
ActorDisplay* ActorDisplayPool::GetActorDisplay(const std::string& /*resName*/) {
    return {};
}
void ActorDisplayPool::FreeActorDisplay(ActorDisplay* /*display*/) {}
void ActorDisplayPool::PreLoad(const std::string& /*resNum*/, int /*num*/) {}
int ActorDisplayPool::GetFreeResNum(const std::string& /*res*/) {
    return {};
}
