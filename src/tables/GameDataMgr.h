#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "base/TMap.h"
#include "tables/GameCoreDataMgr.h"

/// How many copies of an asset stay in memory.
struct ResouceCacheDes {
    int m_LoadCnt = 0;
};

/// All tables, from the second step of the client's start to its end: windows, player data and
/// display ask here. Rows are read once and never change.
class GameDataMgr : public GameCoreDataMgr {
  public:
    /// Null until OnInit(), after which nobody waits for a table.
    static GameDataMgr* Instance() { return m_instance; }

    ~GameDataMgr() override { GameDataMgr::OnDestory(); }

    void OnInit() override;
    void OnDestory() override;

    auto GetResSkillDesc(int skillId) const { return GetGameData<ResSkillDescExport>(skillId); }
    auto GetResGlobalSystemParametersDescById(int id) const {
        return GetGameData<ResGlobalSystemParametersDescExport>(id);
    }
    auto GetResSystemItemDescById(int id) const { return GetGameData<ResSystemItemDescExport>(id); }
    auto GetSkillUpgradeDesc(int skillId) const {
        return GetGameData<ResSkillUpgradeDescExport>(skillId);
    }
    auto GetResGemDesc(int gemId) const { return GetGameData<ResGemDescExport>(gemId); }
    auto GetResGemRandomGroupDesc(int randomId) const {
        return GetGameData<ResGemRandomGroupDescExport>(randomId);
    }
    auto GetResLevelBaseDesc(int levelId) const {
        return GetGameData<ResLevelBaseDescExport>(levelId);
    }
    auto GetResLevelDataDesc(int levelId) const {
        return GetGameData<ResLevelDataDescExport>(levelId);
    }
    auto GetResSystemPackageDescById(int id) const {
        return GetGameData<ResSystemPackageDescExport>(id);
    }
    auto GetResSystemItemGroupDescById(int id) const {
        return GetGameData<ResSystemItemGroupDescExport>(id);
    }
    auto GetResGoodsDisplayDescItemById(int id) const {
        return GetGameData<ResGoodsDisplayDescExport>(id);
    }

    // Whole tables, in the order of their files.
    auto GetResGemDescList() const { return GetGameDataList<ResGemDescExport>(); }
    auto GetDbMetaHeroDescList() const { return GetGameDataList<ResHeroDescExport>(); }
    auto GetSkillDescList() const { return GetGameDataList<ResSkillDescExport>(); }
    auto GetDbMetaSkillFieldList() const { return GetGameDataList<ResMobaSkillFieldExport>(); }
    auto GetDbMetaBuffDescList() const { return GetGameDataList<ResBuffDescExport>(); }
    auto GetDbMetaLodEffectDescList() const { return GetGameDataList<ResLODEffectDescExport>(); }
    auto GetResMobaSceneDescList() const { return GetGameDataList<ResMobaSceneDescExport>(); }
    auto GetDbMetaGlobalSystemParametersDescList() const {
        return GetGameDataList<ResGlobalSystemParametersDescExport>();
    }
    auto GetResMonsterDisplayDescList() const {
        return GetGameDataList<ResMonsterDisplayDescExport>();
    }
    auto GetResResourceCacheDescList() const {
        return GetGameDataList<ResResourceCacheDescExport>();
    }
    auto GetDbMetaSystemRandomPlayerNameDescList() const {
        return GetGameDataList<ResSystemRandomPlayerNameDescExport>();
    }
    auto GetResLevelBaseDescList() const { return GetGameDataList<ResLevelBaseDescExport>(); }
    auto GetResLevelDataDescList() const { return GetGameDataList<ResLevelDataDescExport>(); }
    auto GetResSkillUpgradeDescList() const { return GetGameDataList<ResSkillUpgradeDescExport>(); }
    auto GetResEquipDescList() const { return GetGameDataList<ResEquipDescExport>(); }
    auto GetResSystemItemDescExportList() const {
        return GetGameDataList<ResSystemItemDescExport>();
    }
    auto GetResRechargeDescList() const { return GetGameDataList<ResRechargeDescExport>(); }
    auto GetResPassCardLvRewardExportList() const {
        return GetGameDataList<ResPassCardLvRewardExport>();
    }
    auto GetResMonthCardDescList() const { return GetGameDataList<ResMonthCardDescExport>(); }
    auto GetResSystemSevenLandingBonusDescExportList() const {
        return GetGameDataList<ResSystemSevenLandingBonusDescExport>();
    }
    auto GetAllSystemHeroSkinDescList() const {
        return GetGameDataList<ResSystemHeroSkinDescExport>();
    }
    auto GetAllResSystemHeroSkinUpLvDescExportList() const {
        return GetGameDataList<ResSystemHeroSkinUpLvDescExport>();
    }
    auto GetAllResSystemHeroSkinUpStarLvDescExportList() const {
        return GetGameDataList<ResSystemHeroSkinUpStarLvDescExport>();
    }
    auto GetSystemTaskDescList() const { return GetGameDataList<ResSystemTaskDescExport>(); }
    auto GetAllResAbyssDescExportList() const { return GetGameDataList<ResAbyssDescExport>(); }
    auto GetAllResTuJianDescExportList() const { return GetGameDataList<ResTuJianDescExport>(); }
    auto GetAllResZhuanpanAwardDescList() const {
        return GetGameDataList<ResZhuanpanAwardDescExport>();
    }
    auto GetAllResZhuanpanGiftDescList() const {
        return GetGameDataList<ResZhuanpanGiftDescExport>();
    }
    auto GetResCollectionBaseDescList() const {
        return GetGameDataList<ResCollectionBaseDescExport>();
    }
    auto GetResCollectionUpLevelDescList() const {
        return GetGameDataList<ResCollectionUpLevelDescExport>();
    }
    auto GetResCollectionUpStarDescList() const {
        return GetGameDataList<ResCollectionUpStarDescExport>();
    }

    /// The graphics processors of a family, whose name is given in lower case.
    void GetResDevicesCustomList(std::string_view name,
                                 std::vector<const ResDevicesScoreDescExport*>& customList) const;
    /// By the path of the asset.
    const MOBA::TMap<std::string, ResouceCacheDes>& GetResouceCacheDes() const {
        return m_ResouceCacheDes;
    }

  private:
    void LoadClientGameTables();
    void LoadGameTablestring();

    static inline GameDataMgr* m_instance = nullptr;
    MOBA::TMap<std::string, ResouceCacheDes> m_ResouceCacheDes;
};
