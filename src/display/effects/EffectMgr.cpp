#include "display/effects/EffectMgr.h"

EffectPlayer* EffectMgr::PlayEffect(const std::string& /*key*/, bool /*bControlTeam*/,
                                    LegionType /*castLegionType*/, engine::Vec3 /*pos*/,
                                    engine::Rotation /*rot*/, float /*speed*/,
                                    EffectPlayLodType /*playLodType*/, bool /*bBuildLay*/) {
    return {};
}
EffectPlayer* EffectMgr::PlayEffect(const std::string& /*key*/, ActorDisplay* /*actorDisplay*/,
                                    const std::string& /*anchor*/, bool /*bAttach*/,
                                    engine::Vec3 /*posOffset*/, float /*speed*/,
                                    EffectPlayLodType /*playLodType*/) {
    return {};
}
EffectPlayer* EffectMgr::PlayLineRenderEffect(const std::string& /*key*/, bool /*bControlTeam*/,
                                              LegionType /*castLegionType*/,
                                              engine::Vec3 /*startPos*/, engine::Vec3 /*targetPos*/,
                                              EffectPlayLodType /*playLodType*/) {
    return {};
}
EffectPlayer* EffectMgr::PlayUIEffect(const std::string& /*key*/, engine::Object* /*parentTrans*/) {
    return {};
}
EffectPlayer* EffectMgr::Fetch(const std::string& /*key*/, engine::Vec3 /*pos*/,
                               engine::Rotation /*rot*/, engine::Object* /*parent*/,
                               float /*speed*/, float /*scale*/, ActorDisplay* /*actorDisplay*/,
                               LegionType /*castLegionType*/,
                               ActorDisplayEffect* /*actorDisplayEffect*/, int /*bUseLod*/,
                               const std::string& /*anchor*/,
                               ActorDisplaySizeType /*displaySizeType*/) {
    return {};
}
void EffectMgr::RunReplayEffect(EffectPlayer* /*effect*/, bool /*bClearOldParticle*/) {}
void EffectMgr::Resycle(EffectPlayer* /*effect*/) {}
void EffectMgr::ClearPool() {}
void EffectMgr::PreLoad(const std::string& /*key*/, int /*num*/) {}
void EffectMgr::UnloadUnusedAssets() {}
void EffectMgr::Destory() {}
void EffectMgr::InRefEffect(LODEffectType /*type*/) {}
void EffectMgr::DeRefEffect(LODEffectType /*type*/) {}
int EffectMgr::GetRefEffect(LODEffectType /*type*/) {
    return {};
}
void EffectMgr::Created() {}
