#include "display/actor/ActorDisplayPool.h"

#include "display/actor/ActorDisplay.h"
#include "display/actor/WhiteSprites.h"
#include "display/assets/GameComponentResPool.h"
#include "session/BattleDebug.h"

namespace {

std::unique_ptr<GameComponentResPool<ActorDisplay>> mActorDisplayPool;

}  // namespace

void ActorDisplayPool::InstantiatePool() {
    if (!mActorDisplayPool)
        mActorDisplayPool = std::make_unique<GameComponentResPool<ActorDisplay>>();
}

void ActorDisplayPool::Uninit() {
    if (mActorDisplayPool) mActorDisplayPool->ReleaseAll(true);
    mActorDisplayPool.reset();
    WhiteSprites::Clear();
}

ActorDisplay* ActorDisplayPool::GetActorDisplay(const std::string& resName) {
    if (BattleDebug::bNoModel) return nullptr;
    InstantiatePool();
    return mActorDisplayPool->Get(resName);
}

void ActorDisplayPool::FreeActorDisplay(ActorDisplay* display) {
    InstantiatePool();
    mActorDisplayPool->Recycle(display);
}

void ActorDisplayPool::PreLoad(const std::string& resNum, int num) {
    if (BattleDebug::bNoModel) return;
    InstantiatePool();
    mActorDisplayPool->Preload(resNum, num);
}

int ActorDisplayPool::GetFreeResNum(const std::string& res) {
    return mActorDisplayPool ? mActorDisplayPool->GetFreeNum(res) : 0;
}
