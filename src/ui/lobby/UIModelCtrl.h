#pragma once

#include <memory>
#include <string>

#include "engine/assets/Asset.h"
#include "engine/objects/Object.h"
#include "engine_core/Vector.h"

/// Shows one figure in a window, alive: a monster, the keeper in one of his coats. Whoever is asked
/// for last is shown, however late another one arrives. Ends with its owner.
class UIModelCtrl {
  public:
    /// Where it stands, in units of the canvas, and how large one metre of it is there.
    struct Place {
        engine::Object* parent = nullptr;
        float scale = 1;  // 0 and below: 1
        engine::Vec3 position{};
        int sortOrder = 0;
        bool fillsPage = false;  // so large that its pictures of battles would be blurred
        bool isInARow = false;   // level with its neighbours, also when it flies in battle

        bool operator==(const Place&) const = default;
    };

    UIModelCtrl() = default;
    ~UIModelCtrl() { UnLoadMonster(); }
    UIModelCtrl(const UIModelCtrl&) = delete;
    UIModelCtrl& operator=(const UIModelCtrl&) = delete;

    void LoadMonster(int id, const Place& place);
    void LoadHero(int id, const Place& place);
    void LoadHeroByHeroSkin(int id, const Place& place);
    /// For the pages of equipment, where a coat may have a model of its own.
    void LoadShownHeroSkin(int id, const Place& place);
    /// A template by its path; the one that is shown already stays. Empty: nothing. `failure`
    /// is what the log says before the path when it cannot be loaded.
    void Load(const std::string& path, const Place& place,
              const std::string& failure = "UIHallLevelMonsterItem. LoadAsset is fail assetName:");
    void UnLoadMonster();
    /// One is shown or on its way.
    bool IsWanted() const { return m_Wish != nullptr; }

    /// The template of a monster in its own skin; empty when a row is missing.
    static std::string PathOfMonster(int id);
    /// Puts all of it in front of the canvas, in the order of its own parts.
    static void SortModelOrder(engine::Object& model, int sortOrder);

  private:
    struct Wish {
        engine::Ref<engine::Object> parent;
        Place place;
    };
    void Show(const engine::AssetPtr& asset, const Wish& wish);

    std::string m_MonsterPath;
    std::shared_ptr<Wish> m_Wish;  // an answer without it comes too late
    engine::AssetPtr m_LoadAsset;
    engine::Ref<engine::Object> m_MonsterGo;
};
