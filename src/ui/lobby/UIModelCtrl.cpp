/*
 * Loads a model template and places a copy of it in a window. The methods that take an id look up
 * a path in the tables and end in Load, which drops the previous model and starts an asynchronous
 * load; its callback hands the asset to Show. The shared m_Request tells whether a load still
 * counts: UnLoadMonster resets it, and a callback that finds it gone releases its asset instead of
 * showing it.
 */
#include "ui/lobby/UIModelCtrl.h"

#include <algorithm>

#include "display/effects/EffectClip.h"
#include "engine/animation/SkeletonAnimation.h"
#include "engine/assets/Assets.h"
#include "engine/drawing/SpriteRenderer.h"
#include "foundation/LogUtils.h"
#include "tables/RowOf.h"
#include "tables/battle/Heroes.h"
#include "tables/battle/MonsterDisplay.h"
#include "tables/battle/Monsters.h"
#include "tables/growth/HeroSkins.h"

namespace {

std::string PathOfCoat(int id) {
    // A missing row gives an empty path, which Load takes as a request to show nothing.
    const auto* coat = RowOf<ResSystemHeroSkinDescExport>(id);
    return coat ? coat->GetModePath() : std::string();
}

/// Uses the larger copy of each picture that the build also creates.
void UseLargeSprites(engine::Object& figure) {
    for (auto* part : figure.GetAllInChildren<engine::SpriteRenderer>(true)) {
        if (!part->sprite || part->size == engine::Vec2()) continue;
        std::string path = part->sprite->Path();
        // Inserts before the last dot: "a/b.png" becomes "a/b_near.png". Without a dot, rfind
        // returns the largest value, and min turns it into the end of the path.
        path.insert(std::min(path.rfind('.'), path.size()), "_near");
        if (engine::Assets::Exists(path))
            part->sprite = engine::Assets::LoadNow<engine::Sprite>(path);
    }
}

}  // namespace

std::string UIModelCtrl::PathOfMonster(int id) {
    const auto* monster = RowOf<ResMobaMonsterDescExport>(id);
    const auto* skin =
        monster ? RowOf<ResMobaMonsterSkinDescExport>(monster->GetSkinIDs(0)) : nullptr;
    return skin ? skin->GetModePath() : std::string();
}

void UIModelCtrl::LoadMonster(int id, const Placement& placement) {
    Load(PathOfMonster(id), placement);
}

void UIModelCtrl::LoadHero(int id, const Placement& placement) {
    const auto* hero = RowOf<ResHeroDescExport>(id);
    Load(hero ? PathOfCoat(hero->GetHeroSkins(0)) : std::string(), placement);
}

void UIModelCtrl::LoadHeroByHeroSkin(int id, const Placement& placement) {
    Load(PathOfCoat(id), placement);
}

void UIModelCtrl::LoadShownHeroSkin(int id, const Placement& placement) {
    const auto* coat = RowOf<ResSystemHeroSkinDescExport>(id);
    Load(coat ? coat->GetShowModePath() : std::string(), placement, "assetName load fail ");
}

void UIModelCtrl::Load(const std::string& path, const Placement& placement,
                       const std::string& failure) {
    // Also true while the same model is still loading, so repeated calls start no second load. The
    // parent is checked through the reference in the request, as the plain pointer in Placement
    // would still compare equal after that object is gone.
    if (m_Request && m_Request->parent && m_Request->placement == placement &&
        m_MonsterPath == path)
        return;
    // Must run before the new path and request are stored, because it clears both.
    UnLoadMonster();
    if (path.empty() || !placement.parent) return;
    m_MonsterPath = path;
    m_Request = std::make_shared<Request>(Request{placement.parent, placement});
    // The callback may run after this object is destroyed. The destructor resets m_Request, so the
    // weak pointer is then empty and `this` is not used.
    const auto onLoaded = [this, weakRequest = std::weak_ptr(m_Request)](
                              const std::string&, engine::AssetPtr asset, float, const std::any&) {
        const auto request = weakRequest.lock();
        if (request && request->parent)
            Show(asset, *request);
        else
            engine::Assets::Unload(asset);
    };
    // Keeps its own copy of the text, since the caller's string may be gone when loading fails.
    const auto onFailed = [failure](const std::string& asset, engine::LoadStatus,
                                    const std::string& message, const std::any&) {
        LogUtils::LogError(failure, asset);
        LogUtils::LogError(message);
    };
    engine::Assets::Load(path, onLoaded, onFailed);
}

void UIModelCtrl::Show(const engine::AssetPtr& asset, const Request& request) {
    const auto model = engine::AssetAs<engine::Template>(asset);
    // An asset of another type is released here, before m_LoadAsset takes it over.
    if (!model) return engine::Assets::Unload(asset);
    m_LoadAsset = asset;
    const Placement& placement = request.placement;
    const float scale = placement.scale > 0 ? placement.scale : 1;
    engine::Object& shown = *engine::Copy(model->Root(), request.parent.Get());
    shown.SetLocalPosition(placement.position);
    shown.SetLocalRotation({});
    shown.SetLocalScale({scale, scale, scale});
    shown.SetLayerRecursively(engine::LayerByName("UI"));
    if (placement.fillsPage) UseLargeSprites(shown);
    SortModelOrder(shown, placement.sortOrder);
    if (request.parent->GetInParents<engine::Mask>())  // keep it inside the list around it
        for (auto* renderer : shown.GetAllInChildren<engine::Renderer>(true))
            renderer->Owner()->GetOrAdd<EffectClip>();
    // The shadow is made for the sand of the battlefield; windows have their own ground.
    if (engine::Object* shadow = shown.Find("figure/shadow")) shadow->SetActive(false);
    shown.SetActive(true);
    auto* figure = shown.GetInChildren<engine::SkeletonAnimation>();
    if (figure && figure->Has("idle")) figure->Play("idle", true);
    // Clears the offset of the skeleton's own object within the model; the placement of the whole
    // model stays.
    if (figure && placement.isOnGround) figure->Owner()->SetLocalPosition({});
    m_MonsterGo = &shown;
}

void UIModelCtrl::UnLoadMonster() {
    // Dropping the request first cancels a load in progress. The copy is then destroyed before the
    // asset it was made from is released.
    m_Request.reset();
    m_MonsterPath.clear();
    if (m_MonsterGo) engine::Destroy(m_MonsterGo.Get());
    m_MonsterGo = nullptr;
    if (m_LoadAsset) engine::Assets::Unload(m_LoadAsset);
    m_LoadAsset = nullptr;
}

void UIModelCtrl::SortModelOrder(engine::Object& model, int sortOrder) {
    for (auto* renderer : model.GetAllInChildren<engine::Renderer>(true)) {
        renderer->SetSortingLayer(static_cast<int>(engine::SortLayer::Default));
        // Adds to the present order, so call it once per copy: with 100, parts at 0 and 3 move to
        // 100 and 103, and a second call would move them to 200 and 203.
        renderer->SetSortingOrder(sortOrder + renderer->SortingOrder());
    }
}
