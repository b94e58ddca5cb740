/*
 * Decides which files are loaded before the start, login, lobby and battle scenes. The first three
 * use fixed lists through ListedPreloadCtrl, while BattlePreloadCtrl works its list out from the
 * game tables in two stages. The first battle stage gathers graphs, behaviour trees and models,
 * and the second opens the loaded graphs to find the assets they name. The tables therefore have
 * to be in GameDataMgr before a battle preload collects anything. Every controller is a function's
 * static object, so its state carries over from one use to the next.
 */
#include "app/GameScenePreloadMgr.h"

#include <set>

#include "app/battle/BattleResCollecter.h"
#include "audio/AudioPath.h"
#include "battle/ai/tree/BevTreeSerializer.h"
#include "battle/skills/flow/FlowTemplate.h"
#include "display/assets/ResourceMgr.h"
#include "engine_core/Format.h"
#include "tables/GameDataMgr.h"
#include "tables/TableLists.h"
#include "tables/battle/Buffs.h"
#include "tables/battle/Heroes.h"
#include "tables/battle/MonsterDisplay.h"
#include "tables/battle/Monsters.h"
#include "tables/battle/SkillFields.h"
#include "tables/battle/SkillPhases.h"
#include "tables/battle/Skills.h"
#include "tables/growth/HeroSkins.h"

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
    "Assets/Res/UI/Prefab/BattleUIHelper.prefab", "Assets/Res/UI/Prefab/HUDTextDisplay.prefab",
    "Assets/Res/effectPreab/tx/ui_attack.prefab",
    "Assets/Res/effectPreab/tx/Dianjixiaoguo_z.prefab"};

/// Windows that can open while a battle runs, though nothing opens UIBattleSkillChoose yet.
/// UIBattleMain is not one of them: it loads behind the loading screen.
constexpr std::string_view kBattleWindows[] = {"Assets/Res/UI/Prefab/UIBattleSkillChoose",
                                               "Assets/Res/UI/Prefab/UIBattleShop",
                                               "Assets/Res/UI/Prefab/UIBattleBroadcast"};

// Holds only views, so the arrays behind them must outlive the controller. Those in this file are
// constants with static lifetime.
struct PreloadList {
    Paths windows, assets, tables;
};

/// A preload with a fixed list of assets.
class ListedPreloadCtrl : public BaseScenePreloadCtrl {
  public:
    explicit ListedPreloadCtrl(PreloadList list) : m_List(list) {}

  private:
    // Windows and assets are listed as paths, but tables by bare name: a table "X" becomes
    // "Assets/Res/data/bin/X.bytes".
    void CollectAllAssetRes() override {
        AddWindowsWaitToPreloadAssetPaths(m_List.windows);
        AddWaitToPreloadAssetPaths(m_List.assets);
        for (const std::string_view table : m_List.tables)
            AddWaitToPreloadAssetPaths(engine::Format("Assets/Res/data/bin/{0}.bytes", table));
    }

    const PreloadList m_List;
};

/// Preloads what this battle displays, as named by the tables, and every file that the rules of any
/// battle may read: with one file missing, this client's battle would diverge from the others'.
/// Optional assets may be missing.
///
/// The graphs name the effects of skills, buffs and deaths, so these load in a second stage.
class BattlePreloadCtrl : public BaseScenePreloadCtrl {
  private:
    // Two stages, because a graph can only be asked for its assets once it is loaded itself.
    int StageCount() const override { return 2; }
    void CollectAllAssetRes() override {
        // The second stage adds only what the graphs refer to; everything below belongs to the
        // first.
        if (Stage() > 1) return CollectReferencedAssets();
        const auto list = BattleResCollecter().GetBattleLoadResList();
        // Goes through pointers to the three lists, so that none of them is copied.
        for (const auto* paths : {&list.effectList, &list.modelList, &list.sceneResList})
            for (const std::string& path : *paths) AddIfExists(path);
        for (const std::string_view asset : kBattleAssets) AddIfExists(asset);
        // Windows are listed without their extension, but the existence check needs the file name.
        // "Assets/Res/UI/Prefab/UIBattleShop" is looked up with ".prefab" added and then handed on
        // without it, as a span of one element.
        for (const std::string_view window : kBattleWindows)
            if (engine::Assets::Exists(std::string(window) + ".prefab"))
                AddWindowsWaitToPreloadAssetPaths({&window, 1});
        CollectRules();
        CollectModels();
    }
    /// Collects all graphs and behaviour trees, as perks, relics and other players may need any.
    void CollectRules() {
        // Reads whole tables rather than the rows of the units taking part, so the result does not
        // depend on who plays.
        const GameDataMgr& tables = *GameDataMgr::Instance();
        AddIfExists("Assets/Res/data/Spawner/Formation/Formation");
        for (const std::string& flow : GameScenePreloadMgr::GetBattleFlows()) AddIfExists(flow);
        for (const auto* monster : tables.GetGameDataList<ResMobaMonsterDescExport>())
            AddBehaviorTree(monster->GetMobaAIId());
        for (const auto* hero : tables.GetGameDataList<ResHeroDescExport>())
            AddBehaviorTree(hero->GetMobaAIId());
        // An effect of type SKILL_CHARM carries the number of a behaviour tree in its first extra
        // parameter. Other effect types are passed over, as their parameters are not taken for
        // tree numbers.
        for (const auto* phase : tables.GetGameDataList<ResSkillPhaseDescExport>())
            for (int i = 0; i < phase->GetSkillEffect_Length(); ++i)
                if (phase->GetSkillEffect(i)->GetEffectType() == SkillEffectType::SKILL_CHARM)
                    AddBehaviorTree(phase->GetSkillEffect(i)->GetExtParam(0));
    }
    /// Collects the models and head bars of all units, as other players may bring any of them.
    void CollectModels() {
        const GameDataMgr& tables = *GameDataMgr::Instance();
        for (const auto* skin : tables.GetGameDataList<ResMobaMonsterSkinDescExport>())
            AddIfExists(skin->GetModePath());
        for (const auto* skin : tables.GetGameDataList<ResSystemHeroSkinDescExport>())
            AddIfExists(skin->GetModePath());
        // A unit has up to three different head bars, for the player's own, friendly and enemy
        // units, and all three are collected.
        for (const auto* unit : tables.GetGameDataList<ResMonsterDisplayDescExport>())
            for (const std::string& look :
                 {unit->GetMyHeadUI(), unit->GetFriendHeadUI(), unit->GetEnemyHeadUI()})
                AddIfExists(look);
    }
    // Runs as the second stage and relies on the first: m_BehaviorTrees must be filled, and the
    // graphs must already be in the resource cache.
    void CollectReferencedAssets() {
        // Parse the behaviour trees now, not when the first unit of a kind appears.
        BevTreeSerializer::DestoryCache();
        // The numbers come from a set, so a tree shared by many monsters and heroes is parsed
        // once.
        for (const int tree : m_BehaviorTrees) BevTreeSerializer::PreLoadXml(tree);
        std::vector<FlowPreLoadResInfo> shown;
        for (const std::string& flow : GameScenePreloadMgr::GetBattleFlows()) {
            // Skips paths that the first stage did not load, for example because the file does not
            // exist. Parsing works from the loaded graph, so it is only tried for those in the
            // cache.
            if (!ResourceMgr::instance()->HasCacheObject(flow)) continue;
            FlowTemplateMgr::PreloadTemplate(flow);
            FlowTemplateMgr::GetAssetList(flow, shown);
        }
        // Paths that start with "event:" do not name asset files and are left out. The others
        // still pass the existence check, so a graph may name a file that is not there.
        for (const FlowPreLoadResInfo& asset : shown)
            if (!asset.strResPath.starts_with("event:")) AddIfExists(asset.strResPath);
    }
    // Loads the file of a tree and remembers its number for the parsing in the second stage. Tree
    // 12, for example, is "Assets/Res/data/AI/12.xml". A number without a file is neither loaded
    // nor remembered, so the second stage does not try to parse it.
    void AddBehaviorTree(int tree) {
        const std::string path = engine::Format("Assets/Res/data/AI/{0}.xml", tree);
        if (engine::Assets::Exists(path)) m_BehaviorTrees.insert(tree);
        AddIfExists(path);
    }
    // Drops a missing path without a message. Table cells can therefore be passed on as they are,
    // without a check at each call.
    void AddIfExists(std::string_view path) {
        if (engine::Assets::Exists(path)) AddWaitToPreloadAssetPaths(path);
    }

    // Not emptied between battles, as the controller lives on; adding a number that is already
    // there changes nothing.
    std::set<int> m_BehaviorTrees;
};

}  // namespace

// The controller is made on the first call, and every later call returns the same object, so all
// callers share its progress. The same holds for the three getters below.
BaseScenePreloadCtrl& GameScenePreloadMgr::GetGameStartPreloadCtrl() {
    static ListedPreloadCtrl ctrl({{}, kGameStartDownLoadCfgList, {}});
    return ctrl;
}

BaseScenePreloadCtrl& GameScenePreloadMgr::GetLoginPreLoadCtrl() {
    // The only preload that includes table files, which is why it has to come before anything that
    // reads the tables.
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

// Takes two paths from each row of five tables, in table order. Nothing is filtered: the same path
// may occur many times, and paths without a file are included, so callers have to check each one.
// Both battle stages call this and must get the same list, so the tables may not change between
// them.
std::vector<std::string> GameScenePreloadMgr::GetBattleFlows() {
    const GameDataMgr& tables = *GameDataMgr::Instance();
    std::vector<std::string> flows;
    for (const auto* skill : tables.GetGameDataList<ResSkillDescExport>())
        flows.insert(flows.end(), {skill->GetDatePath(), skill->GetCDdatePath()});
    for (const auto* buff : tables.GetGameDataList<ResBuffDescExport>())
        flows.insert(flows.end(), {buff->GetAttachDataFile(), buff->GetTrigEffectDataFile()});
    for (const auto* field : tables.GetGameDataList<ResMobaSkillFieldExport>())
        flows.insert(flows.end(), {field->GetStartDisplay(), field->GetTrigDisplay()});
    for (const auto* skin : tables.GetGameDataList<ResMobaMonsterSkinDescExport>())
        flows.insert(flows.end(), {skin->GetSpawnEffectPath(), skin->GetDeathEffectPath()});
    for (const auto* unit : tables.GetGameDataList<ResMonsterDisplayDescExport>())
        flows.insert(flows.end(), {unit->GetBuildEffectPath(), unit->GetWinDeathEffectPath()});
    return flows;
}
