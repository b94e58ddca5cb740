#pragma once

#include <memory>
#include <string>

#include "engine/assets/Asset.h"
#include "engine/objects/Object.h"
#include "engine_core/Vector.h"

/// Shows one animated model in a window: a monster, or the keeper in a skin. The latest request
/// wins, even if an earlier one loads later. The model is removed with this object.
class UIModelCtrl {
  public:
    /// Where the model stands, in canvas units, and the size of one metre of it there.
    struct Placement {
        engine::Object* parent = nullptr;
        float scale = 1;  // 0 and below count as 1
        engine::Vec3 position{};
        int sortOrder = 0;
        bool fillsPage = false;   // so large that it needs larger pictures
        bool isOnGround = false;  // on the ground like its neighbours, even if it flies

        bool operator==(const Placement&) const = default;
    };

    UIModelCtrl() = default;
    ~UIModelCtrl() { UnLoadMonster(); }
    UIModelCtrl(const UIModelCtrl&) = delete;
    UIModelCtrl& operator=(const UIModelCtrl&) = delete;

    void LoadMonster(int id, const Placement& placement);
    void LoadHero(int id, const Placement& placement);
    void LoadHeroByHeroSkin(int id, const Placement& placement);
    /// For the gear pages, where a skin may have its own model.
    void LoadShownHeroSkin(int id, const Placement& placement);
    /// Loads a template by path, unless it is already shown. An empty path shows nothing. `failure`
    /// is the log text before the path when loading fails.
    void Load(const std::string& path, const Placement& placement,
              const std::string& failure = "UIHallLevelMonsterItem. LoadAsset is fail assetName:");
    void UnLoadMonster();
    /// True while a model is shown or loading.
    bool HasModel() const { return m_Request != nullptr; }

    /// The template path of a monster in its own skin; empty when a table row is missing.
    static std::string PathOfMonster(int id);
    /// Draws the whole model in front of the canvas, and keeps the order of its parts.
    static void SortModelOrder(engine::Object& model, int sortOrder);

  private:
    struct Request {
        engine::Ref<engine::Object> parent;
        Placement placement;
    };
    void Show(const engine::AssetPtr& asset, const Request& request);

    std::string m_MonsterPath;
    std::shared_ptr<Request> m_Request;  // reset when the request is outdated
    engine::AssetPtr m_LoadAsset;
    engine::Ref<engine::Object> m_MonsterGo;
};
