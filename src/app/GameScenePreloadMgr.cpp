#include "app/GameScenePreloadMgr.h"

#include "display/audio/AudioPath.h"
#include "engine/core/Format.h"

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

// Each is "Assets/Res/data/bin/<name>.bytes".
constexpr std::string_view kTables[] = {
    "ActiveCodePackageDesc_Res",
    "ActivityCounterDesc_Res",
    "ActivityDesc_Res",
    "ActivityExchangeDesc_Res",
    "ActivityQuestDesc_Res",
    "AttackArmorDesc_Res",
    "AvatarDesc_Res",
    "BattleSettingDesc_Res",
    "BattleShopDescDesc_Res",
    "BossAwardDisplayDesc_Res",
    "BuffDesc_Res",
    "BuffDisplayDesc_Res",
    "DevicesScoreDesc_Res",
    "GlobalSystemParametersDesc_Res",
    "GoodsDisplayDesc_Res",
    "GoodsItemDesc_Res",
    "GuideUnLockSystemDesc_Res",
    "HallBox_Res",
    "HeroBaseAttrDesc_Res",
    "HeroDesc_Res",
    "HeroDisplayDesc_Res",
    "HeroLevelExpDesc_Res",
    "ItemBagRandom_Res",
    "LODEffectDesc_Res",
    "LODEffectNumDesc_Res",
    "LODSetDesc_Res",
    "LotteryDesc_Res",
    "LotteryGroupDesc_Res",
    "LotteryItemDesc_Res",
    "LotteryProbDesc_Res",
    "MiscRewardDesc_Res",
    "MobaAttrRange_Res",
    "MobaLevelExp_Res",
    "MobaMonsterDesc_Res",
    "MobaMonsterSkinAttrAdd_Res",
    "MobaMonsterSkinDesc_Res",
    "MobaSceneDesc_Res",
    "MobaSkillAttrRange_Res",
    "MonsterBaseAttrDesc_Res",
    "MonsterDisplayDesc_Res",
    "MonsterRefreshDesc_Res",
    "MonsterRefreshGroupDesc_Res",
    "MultiVersionDesc",
    "ProtagonistAttrDesc_Res",
    "PseudoRandomDesc_Res",
    "RechargeDesc_Res",
    "ResAbyssDesc_Res",
    "ResAchievementDesc",
    "ResAchievementLevelDesc",
    "ResCDKExchangeDesc_Res",
    "ResCollectionBaseDesc_Res",
    "ResCollectionUpLevelDesc_Res",
    "ResCollectionUpStarDesc_Res",
    "ResDiscountGiftBag_Res",
    "ResEquipDesc_Res",
    "ResExpressionDesc_Res",
    "ResExpressionShowDesc_Res",
    "ResGemDesc_Res",
    "ResGemRandomGroupDesc_Res",
    "ResHalidomUpgradeDesc_Res",
    "ResLevelBaseDesc_Res",
    "ResLevelDataDesc_Res",
    "ResLevelTaskDesc_Res",
    "ResMobaSkillField",
    "ResMonthCardDesc",
    "ResOnHootDesc_Res",
    "ResourceCacheDesc_Res",
    "ResPetBaseDesc_Res",
    "ResPetUpLvDesc_Res",
    "ResPetUpStarDesc_Res",
    "ResSkillUpgradeDesc_Res",
    "ResSystemItemRelationDesc_Res",
    "ResSystemPhaseTaskDesc_Res",
    "ResSystemPsCardExChangeDesc_Res",
    "ResSystemPsCardLvRewardDesc_Res",
    "ResSystemPsCardRecommendLvDesc_Res",
    "ResSystemRacePhaseTaskDesc_Res",
    "ResSystemRacePhaseTaskDisplayDesc_Res",
    "ResSystemRaceTaskScoreDesc_Res",
    "ResTuJianDesc_Res",
    "ResZhuanpanAwardDesc_Res",
    "ResZhuanpanGiftDesc_Res",
    "SceneDestructibleObjectDesc_Res",
    "ShareGameDesc_Res",
    "ShopDesc_Res",
    "SkillDesc_Res",
    "SkillDisplayDesc_Res",
    "SkillPhaseDesc_Res",
    "SkillUpgradeEvolutionPassiveSkillDesc_Res",
    "SummonedInheritAttrDesc_Res",
    "SystemGrowthGuidanceDesc_Res",
    "SystemGuildIconDesc_Res",
    "SystemGuildRequirement_Res",
    "SystemHeadFrameDesc_Res",
    "SystemHeroSkinDesc_Res",
    "SystemHeroSkinDisplayDesc_Res",
    "SystemHeroSkinUpLvDesc_Res",
    "SystemHeroSkinUpStarLvDesc_Res",
    "SystemItemBagDesc_Res",
    "SystemItemDesc_Res",
    "SystemItemGroupDesc_Res",
    "SystemMailDesc_Res",
    "SystemPackageDesc_Res",
    "SystemPassRandomTaskDesc_Res",
    "SystemPlayerIconDesc_Res",
    "SystemRandomPlayerNameDesc_Res",
    "SystemRandomTaskDesc_Res",
    "SystemRankEdgeDesc_Res",
    "SystemSevenLandingBonusDesc_Res",
    "SystemTaskDesc_Res",
    "SystemTaskDisplayDesc_Res",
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
    static ListedPreloadCtrl ctrl({kLoginWindows, kLoginAssets, kTables});
    return ctrl;
}

BaseScenePreloadCtrl& GameScenePreloadMgr::GetLobbyPreloadCtrl() {
    static ListedPreloadCtrl ctrl({kLobbyWindows, {}, {}});
    return ctrl;
}
