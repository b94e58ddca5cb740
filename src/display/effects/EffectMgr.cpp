/*
 * Hands out effects from one shared pool and takes them back. Both versions of PlayEffect() decide
 * whether the effect may be shown and then call Fetch(), which sets it up and starts it in a fixed
 * order; line and UI effects go from Acquire() straight to the player. Acquire() and Resycle()
 * keep the total count, while the counts per kind depend on callers of InRefEffect() and
 * DeRefEffect(). The pool and the counts are static, so playing needs no instance.
 */
#include "display/effects/EffectMgr.h"

#include "battle/core/BattleCore.h"
#include "battle/core/export/BattleActorExport.h"
#include "display/actor/ActorDisplay.h"
#include "display/actor/ActorDisplayEffect.h"
#include "display/camera/BattleCamera.h"
#include "display/effects/EffectPlayer.h"
#include "display/effects/EffectPool.h"
#include "display/effects/RunTimeFlowDisplayUtils.h"
#include "display/lod/LODMgr.h"
#include "engine/animation/EffectAnimation.h"
#include "engine/objects/Object.h"
#include "session/AppSettings.h"
#include "session/BattleDebug.h"
#include "tables/lobby/LevelOfDetail.h"

using engine::Rotation;
using engine::Vec3;

namespace {

/// Lives as long as the process. Its effects are destroyed with their scenes.
EffectPool& Pool() {
    static auto* const pool = new EffectPool;
    return *pool;
}

bool AreEffectsOff() {
    return BattleDebug::bCloseEffect ||
           AppSettings::gameQuality == GameQualitySettings::LOWST_QUALITY;
}

bool IsVisible(Vec3 pos, EffectPlayLodType playLodType) {
    // MAPFOG tests the fog of war and CAMEAR the camera. Other types count as visible everywhere.
    if (playLodType == EffectPlayLodType::MAPFOG) return BattleCamera::IsFOWVisable(pos);
    return playLodType != EffectPlayLodType::CAMEAR || BattleCamera::IsCameraVisiable(pos, true);
}

/// Returns how many of an effect's two detail objects ("lod0" and "lod1") are hidden.
int HiddenLodCount(bool isOwnTeam) {
    const LODMgr* lod = LODMgr::Ins();
    const LODType level = lod ? lod->GetLOD() : LODType::LODTYPE_HIGHT;
    if (level == LODType::LODTYPE_LOW) return 2;
    if (level == LODType::LODTYPE_HIGHT) return 0;
    // At medium level an effect of the own team keeps both objects and others lose one. Without an
    // LODMgr the level is taken as high, which hides none.
    return level == LODType::LODTYPE_MID && isOwnTeam ? 0 : 1;
}

}  // namespace

// --- playing ---

EffectPlayer* EffectMgr::PlayEffect(const std::string& key, bool bControlTeam,
                                    LegionType castLegionType, Vec3 pos, Rotation rot, float speed,
                                    EffectPlayLodType playLodType, bool bBuildLay) {
    // bBuildLay skips the quality setting here, but Fetch() still refuses when bCloseEffect is
    // set.
    if ((!bBuildLay && AreEffectsOff()) || !IsVisible(pos, playLodType)) return nullptr;
    return Fetch(key, pos, rot, nullptr, speed, 1, nullptr, castLegionType, nullptr,
                 HiddenLodCount(bControlTeam), "", ActorDisplaySizeType::ACTORDISPLAYSIZETYPE_1);
}

EffectPlayer* EffectMgr::PlayEffect(const std::string& key, ActorDisplay* actorDisplay,
                                    const std::string& anchor, bool bAttach, Vec3 posOffset,
                                    float speed, EffectPlayLodType playLodType) {
    Vec3 pos;
    Rotation rot;
    engine::Object* parent = nullptr;
    ActorDisplayEffect* holder = nullptr;
    if (AreEffectsOff() ||
        !RunTimeFlowDisplayUtils::GetPosRot(actorDisplay, true, anchor, pos, rot, parent, holder))
        return nullptr;
    const BattleActorExport* actor = actorDisplay->GetOwner();
    if (!actor || !IsVisible(pos, playLodType)) return nullptr;

    const LegionType legion = actor->GetLegionType();
    const int hiddenLods =
        HiddenLodCount(BattleCore::DecisionDisplay(actor->GetTeamType(), false, false));
    // An offset replaces the position found for the anchor with a point in the anchor's local
    // space. A zero offset keeps the position.
    if (posOffset != Vec3()) pos = parent->PointToWorld(posOffset);
    // Only an attached effect gets the parent to follow and the unit whose size and drawing order
    // it uses. A detached one stays where it starts, but still belongs to the holder and takes its
    // colours.
    if (bAttach)
        return Fetch(key, pos, rot, parent, speed, 1, actorDisplay, legion, holder, hiddenLods,
                     anchor, static_cast<ActorDisplaySizeType>(actor->GetActorDisplaySize()));
    return Fetch(key, pos, rot, nullptr, speed, 1, nullptr, legion, holder, hiddenLods, "",
                 ActorDisplaySizeType::ACTORDISPLAYSIZETYPE_1);
}

EffectPlayer* EffectMgr::PlayLineRenderEffect(const std::string& key, bool /*bControlTeam*/,
                                              LegionType /*castLegionType*/, Vec3 startPos,
                                              Vec3 targetPos, EffectPlayLodType /*playLodType*/) {
    // Skips Fetch(), so visibility, detail level and replay are not handled for lines.
    EffectPlayer* effect = AreEffectsOff() ? nullptr : Acquire(key);
    if (effect) effect->PlayLineRenderEffect(startPos, targetPos, nullptr);
    return effect;
}

EffectPlayer* EffectMgr::PlayUIEffect(const std::string& key, engine::Object* parentTrans) {
    EffectPlayer* effect = AreEffectsOff() ? nullptr : Acquire(key);
    if (!effect) return nullptr;
    effect->Owner()->SetParent(parentTrans, false);
    effect->Play(Vec3(), Rotation(), nullptr);
    return effect;
}

EffectPlayer* EffectMgr::Fetch(const std::string& key, Vec3 pos, Rotation rot,
                               engine::Object* parent, float speed, float scale,
                               ActorDisplay* actorDisplay, LegionType castLegionType,
                               ActorDisplayEffect* actorDisplayEffect, int bUseLod,
                               const std::string& anchor, ActorDisplaySizeType displaySizeType) {
    EffectPlayer* effect = BattleDebug::bCloseEffect || !m_Visiable ? nullptr : Acquire(key);
    if (!effect) return nullptr;
    // Parameters and anchor offset must be set before Play(), which already reads them for the
    // size, the position, the drawing order and the tint.
    effect->SetParam(speed, scale, false, anchor, actorDisplay, castLegionType, displaySizeType);
    effect->SetBindAnchorOffset({});
    if (parent)
        effect->Play(parent, pos, actorDisplayEffect);
    else
        effect->Play(pos, rot, actorDisplayEffect);
    // A pooled effect may still have the alpha of its previous use.
    if (!actorDisplayEffect) effect->SetEffectAlpha(1, true);
    RunReplayEffect(effect, true);
    // Must follow the replay, which activates the objects of the effect and would show the hidden
    // detail objects again.
    effect->UpdateLod(bUseLod);
    effect->SetVisiableByMapFog(true);
    if (actorDisplayEffect) actorDisplayEffect->AddEffect(effect);
    if (effect->bFlip && actorDisplay) effect->bFlipRight = actorDisplay->bRight;
    return effect;
}

EffectPlayer* EffectMgr::Acquire(const std::string& key) {
    EffectPlayer* effect = Pool().Get(key);
    // Counted only when the pool delivers, so a null result needs no matching Resycle().
    if (effect) ++m_TotalEffectAliveNum;
    return effect;
}

void EffectMgr::RunReplayEffect(EffectPlayer* effect, bool bClearOldParticle) {
    if (effect) effect->Replay(bClearOldParticle);
}

void EffectMgr::Resycle(EffectPlayer* effect) {
    // Effects that are null or no longer alive are ignored and do not lower the count.
    if (!effect || !effect->IsAlive()) return;
    // The player stops its trails, its lightning and, if so configured, its emission before the
    // pool takes it.
    effect->Recycle();
    Pool().Recycle(effect);
    // Created() and Destory() set the count to 0 while effects may still be in use. Their later
    // return must not make it negative.
    if (m_TotalEffectAliveNum > 0) --m_TotalEffectAliveNum;
}

// --- the pool ---

void EffectMgr::ClearPool() {
    // The total count stays as it is, because effects in use are still returned through Resycle().
    Pool().ReleaseAll(false);
    m_EffectAliveNum.fill(0);
}

void EffectMgr::PreLoad(const std::string& key, int num) {
    if (!BattleDebug::bCloseEffect) Pool().Preload(key, num);
}

void EffectMgr::UnloadUnusedAssets() {
    Pool().UnloadUnusedAssets();
}

void EffectMgr::Created() {
    ins = this;
    m_TotalEffectAliveNum = 0;
    m_EffectAliveNum.fill(0);
    EffectPool::Init();
}

void EffectMgr::Destroyed() {
    // A newer manager may already have registered itself in Created(), and its pointer must
    // survive the end of this one.
    if (ins == this) ins = nullptr;
}

void EffectMgr::Destory() {
    m_TotalEffectAliveNum = 0;
    m_EffectAliveNum.fill(0);
    Pool().Uninit();
    ins = nullptr;
}

// --- number of active effects ---

void EffectMgr::InRefEffect(LODEffectType type) {
    // at() throws for a type outside the kEffectTypes entries instead of writing past the array.
    ++m_EffectAliveNum.at(static_cast<size_t>(type));
}
void EffectMgr::DeRefEffect(LODEffectType type) {
    --m_EffectAliveNum.at(static_cast<size_t>(type));
}
int EffectMgr::GetRefEffect(LODEffectType type) {
    return m_EffectAliveNum.at(static_cast<size_t>(type));
}
