#include "app/GameScenePreloadMgr.h"

#include "display/audio/AudioPath.h"
#include "engine/core/Format.h"
#include "tables/TableLists.h"

namespace {

using Paths = std::span<const std::string_view>;

constexpr std::string_view kGameStartDownLoadCfgList[] = {"Assets/Res/data/UI/SpriteAtalasMap.xml",
                                                          "Assets/Res/data/UI/serverlist.xml",
                                                          "Assets/Res/data/UI/maskworld.txt"};

constexpr std::string_view kLoginWindows[] = {
    "Assets/Res/UI/Prefab/UILoginMain", "Assets/Res/UI/Prefab/UISelectServerMain",
    "Assets/Res/UI/Prefab/UICastleList", "Assets/Res/UI/Prefab/UICastleWall"};

constexpr std::string_view kLoginAssets[] = {
    AudioPath::Master,
    AudioPath::MasterStrings,
    AudioPath::BgmBank,
    AudioPath::SfxBank,
    "Assets/Res/data/UI/maskworld.txt",
    "Assets/Res/data/UI/SpriteAtalasMap.xml",
    "Assets/Res/data/UI/serverlist.xml",
    "Assets/Res/data/UI/ActivityCfg.txt",
};

constexpr std::string_view kLobbyWindows[] = {
    "Assets/Res/UI/Prefab/UILevelUp.prefab",  "Assets/Res/UI/Prefab/UIHallLevelMain",
    "Assets/Res/UI/Prefab/UILoginCreateRole", "Assets/Res/UI/Prefab/UIEquipMain",
    "Assets/Res/UI/Prefab/UIShopMain",        "Assets/Res/UI/Prefab/UIActivityMain",
    "Assets/Res/UI/Prefab/UISkillUpgradeMain"};

struct PreloadList {
    Paths windows, assets, tables;
};

/// A preload whose assets are always the same.
class ListedPreloadCtrl : public BaseScenePreloadCtrl {
  public:
    explicit ListedPreloadCtrl(PreloadList list) : m_List(list) {}

  private:
    void CollectAllAssetRes() override {
        AddWindowsWaitToPreloadAssetPaths(m_List.windows);
        AddWaitToPreloadAssetPaths(m_List.assets);
        for (const std::string_view table : m_List.tables)
            AddWaitToPreloadAssetPaths(engine::Format("Assets/Res/data/bin/{0}.bytes", table));
    }

    const PreloadList m_List;
};

}  // namespace

BaseScenePreloadCtrl& GameScenePreloadMgr::GetGameStartPreloadCtrl() {
    static ListedPreloadCtrl ctrl({{}, kGameStartDownLoadCfgList, {}});
    return ctrl;
}

BaseScenePreloadCtrl& GameScenePreloadMgr::GetLoginPreLoadCtrl() {
    static ListedPreloadCtrl ctrl({kLoginWindows, kLoginAssets, kTableFiles});
    return ctrl;
}

BaseScenePreloadCtrl& GameScenePreloadMgr::GetLobbyPreloadCtrl() {
    static ListedPreloadCtrl ctrl({kLobbyWindows, {}, {}});
    return ctrl;
}
