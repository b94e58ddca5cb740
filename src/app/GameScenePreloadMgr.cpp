#include "app/GameScenePreloadMgr.h"

#include "app/UIBattleContext.h"
#include "display/audio/AudioPath.h"
#include "engine/core/Format.h"
#include "tables/GameDataMgr.h"
#include "tables/TableLists.h"
#include "tables/battle/Buffs.h"
#include "tables/battle/Heroes.h"
#include "tables/battle/MonsterDisplay.h"
#include "tables/battle/Monsters.h"
#include "tables/battle/Skills.h"
#include "tables/battle/Stages.h"
#include "tables/growth/HeroSkins.h"
#include "ui/battle/input/BattleIndicator.h"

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

constexpr std::string_view kBattleAssets[] = {
    "Assets/Res/UI/Prefab/Battle_Camera_Blue_Rts_1v1.prefab",
    "Assets/Res/UI/Prefab/BattleUIHelper.prefab", "Assets/Res/effectPreab/tx/ui_attack.prefab",
    "Assets/Res/effectPreab/tx/Dianjixiaoguo_z.prefab"};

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

/// Everything that the rules of a battle read from files: one that was forgotten here would have
/// this client play another battle than all others. What a battle can do without may be missing.
class BattlePreloadCtrl : public BaseScenePreloadCtrl {
  private:
    void CollectAllAssetRes() override {
        const GameDataMgr& tables = *GameDataMgr::Instance();
        Want("Assets/Res/data/Spawner/Formation/Formation");
        for (const std::string& flow : GameScenePreloadMgr::GetBattleFlows()) Want(flow);
        for (const auto* monster : tables.GetGameDataList<ResMobaMonsterDescExport>())
            WantMind(monster->GetMobaAIId());
        for (const auto* hero : tables.GetGameDataList<ResHeroDescExport>())
            WantMind(hero->GetMobaAIId());
        if (const auto* scene =
                tables.GetGameData<ResMobaSceneDescExport>(UIBattleContext::sceneID))
            Want(engine::Format("Assets/Res/{0}.bytes", scene->GetSpawnPath()));
        if (const auto* level =
                tables.GetGameData<ResLevelBaseDescExport>(UIBattleContext::levelID))
            Want(level->GetBattleBgPath());
        for (const std::string_view asset : kBattleAssets) Want(asset);
        std::vector<std::string> indicators;
        BattleIndicator::CollectEffect(indicators);
        for (const std::string& indicator : indicators) Want(indicator);
        CollectLooks(tables);
    }
    void CollectLooks(const GameDataMgr& tables) {
        for (const auto* skin : tables.GetGameDataList<ResMobaMonsterSkinDescExport>())
            Want(skin->GetModePath());
        for (const auto* skin : tables.GetGameDataList<ResSystemHeroSkinDescExport>())
            Want(skin->GetModePath());
        for (const auto* unit : tables.GetGameDataList<ResMonsterDisplayDescExport>())
            for (const std::string& bar :
                 {unit->GetMyHeadUI(), unit->GetFriendHeadUI(), unit->GetEnemyHeadUI()})
                Want(bar);
    }
    void WantMind(int tree) { Want(engine::Format("Assets/Res/data/AI/{0}.xml", tree)); }
    void Want(std::string_view path) {
        if (engine::Assets::Exists(path)) AddWaitToPreloadAssetPaths(path);
    }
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

BaseScenePreloadCtrl& GameScenePreloadMgr::GetBattlePreloadCtrl() {
    static BattlePreloadCtrl ctrl;
    return ctrl;
}

std::vector<std::string> GameScenePreloadMgr::GetBattleFlows() {
    const GameDataMgr& tables = *GameDataMgr::Instance();
    std::vector<std::string> flows;
    for (const auto* skill : tables.GetGameDataList<ResSkillDescExport>())
        flows.insert(flows.end(), {skill->GetDatePath(), skill->GetCDdatePath()});
    for (const auto* buff : tables.GetGameDataList<ResBuffDescExport>())
        flows.insert(flows.end(), {buff->GetAttachDataFile(), buff->GetTrigEffectDataFile()});
    for (const auto* skin : tables.GetGameDataList<ResMobaMonsterSkinDescExport>())
        flows.insert(flows.end(), {skin->GetSpawnEffectPath(), skin->GetDeathEffectPath()});
    for (const auto* unit : tables.GetGameDataList<ResMonsterDisplayDescExport>())
        flows.insert(flows.end(), {unit->GetBuildEffectPath(), unit->GetWinDeathEffectPath()});
    return flows;
}
