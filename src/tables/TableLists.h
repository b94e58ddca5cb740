/*
 * Holds the names of the tables once, as macros that apply another macro to each name, so that
 * loaders, script functions and declarations are generated from the same lists. The user defines
 * TABLE, passes it to a list and undefines it: in GameCoreDataMgr, TABLE(ResBuffDesc) becomes
 * LoadSingleDB<ResBuffDescExport>(). A battle's tables come from the first list only; GameDataMgr
 * goes through the first and then the second. A new entry needs a row class with the same name
 * plus Export. Each line of a list but its last must end in a backslash, or the list stops there.
 */
#pragma once

// The tables that are loaded, in the order in which they are: TABLE(Record) is called for each.
// Their files and keys stand in the schemas.

// clang-format off

/// Loaded for the whole client, and again for each battle.
#define BATTLE_TABLES(TABLE) \
    TABLE(ProtagonistAttrDesc) \
    TABLE(ResHeroDesc) \
    TABLE(ResHeroDisplayDesc) \
    TABLE(HeroBaseAttrDesc) \
    TABLE(ResSystemHeroSkinDesc) \
    TABLE(ResSystemHeroSkinUpLvDesc) \
    TABLE(ResSystemHeroSkinUpStarLvDesc) \
    TABLE(ResMobaMonsterDesc) \
    TABLE(MonsterBaseAttrDesc) \
    TABLE(ResMobaMonsterSkinDesc) \
    TABLE(ResSkillDesc) \
    TABLE(ResSkillPhaseDesc) \
    TABLE(ResBuffDesc) \
    TABLE(ResMobaMonsterSkinAttrAdd) \
    TABLE(ResMobaAttrRange) \
    TABLE(ResMobaSkillAttrRange) \
    TABLE(ResAttackArmorDesc) \
    TABLE(ResPseudoRandomDesc) \
    TABLE(ResMobaSkillField) \
    TABLE(ResMobaSceneDesc) \
    TABLE(ResBattleSettingDesc) \
    TABLE(ResMonsterDisplayDesc) \
    TABLE(ResSkillDisplayDesc) \
    TABLE(ResBuffDisplayDesc) \
    TABLE(ResMobaLevelExp) \
    TABLE(ResGlobalSystemParametersDesc) \
    TABLE(ResSystemItemRelationDesc) \
    TABLE(MonsterRefreshDesc) \
    TABLE(MonsterRefreshGroupDesc) \
    TABLE(SkillUpgradeEvolutionPassiveSkillDesc) \
    TABLE(SceneDestructibleObjectDesc) \
    TABLE(ResLevelBaseDesc) \
    TABLE(ResLevelDataDesc) \
    TABLE(ResSkillUpgradeDesc) \
    TABLE(ResEquipDesc) \
    TABLE(ResGemDesc) \
    TABLE(ResHalidomUpgradeDesc) \
    TABLE(ResGemRandomGroupDesc) \
    TABLE(ResSystemSummonerLevelDesc) \
    TABLE(BattleShopDesc) \
    TABLE(ResCollectionBaseDesc) \
    TABLE(ResCollectionUpLevelDesc) \
    TABLE(ResCollectionUpStarDesc)

/// Loaded once, when the client starts.
#define CLIENT_TABLES(TABLE) \
    TABLE(ResLODEffectDesc) \
    TABLE(ResResourceCacheDesc) \
    TABLE(ResLODSetDesc) \
    TABLE(ResLODEffectNumDesc) \
    TABLE(ResSystemItemDesc) \
    TABLE(ResSystemRandomPlayerNameDesc) \
    TABLE(ResSystemPlayerIconDesc) \
    TABLE(ResSystemHeadFrameDesc) \
    TABLE(ResSystemSevenLandingBonusDesc) \
    TABLE(ResSystemTaskDesc) \
    TABLE(ResSystemGrowthGuidanceDesc) \
    TABLE(ResDevicesScoreDesc) \
    TABLE(ResSystemTaskDisplayDesc) \
    TABLE(ResGoodsDisplayDesc) \
    TABLE(ResSystemPackageDesc) \
    TABLE(ResSystemItemGroupDesc) \
    TABLE(ResRechargeDesc) \
    TABLE(ResAchievementDesc) \
    TABLE(ResAchievementLevelDesc) \
    TABLE(ResMonthCardDesc) \
    TABLE(ResLotteryDesc) \
    TABLE(ResGuideUnLockSystemDesc) \
    TABLE(ResShopDesc) \
    TABLE(ResHallBox) \
    TABLE(ResSystemRandomTaskDesc) \
    TABLE(ResShareGameDesc) \
    TABLE(ResMiscRewardDesc) \
    TABLE(ResActivityQuestDesc) \
    TABLE(ResSystemMailDesc) \
    TABLE(ResActivityDesc) \
    TABLE(ResDiscountGiftBag) \
    TABLE(ResExpressionDesc) \
    TABLE(ResExpressionShowDesc) \
    TABLE(ResSystemRankEdgeDesc) \
    TABLE(ResPassCardLvReward) \
    TABLE(ResAbyssDesc) \
    TABLE(ResOnHootDesc) \
    TABLE(ResTuJianDesc) \
    TABLE(ResZhuanpanAwardDesc) \
    TABLE(ResZhuanpanGiftDesc)

/// Known to scripts, but never loaded.
#define UNLOADED_TABLES(TABLE) \
    TABLE(ResSystemPassRandomTaskDesc) \
    TABLE(ResSystemPhaseTaskDesc) \
    TABLE(ResSystemRacePhaseTaskDesc) \
    TABLE(ResSystemRaceTaskScoreDesc) \
    TABLE(ResSystemGuildIconDesc) \
    TABLE(ResSystemGuildRequirementDesc) \
    TABLE(ResMultiVersionDesc) \
    TABLE(ResItemBagRandom) \
    TABLE(ResLotteryProbDesc) \
    TABLE(ResLotteryGroupDesc) \
    TABLE(ResLotteryItemDesc) \
    TABLE(ResActivityCounterDesc) \
    TABLE(ResActivityExchangeDesc) \
    TABLE(ResCDKExchangeDesc) \
    TABLE(ResSystemItemBagDesc) \
    TABLE(ResSystemRacePhaseTaskDisplayDesc)

// clang-format on

#define TABLE(Record) class Record##Export;
// Turns each entry into a forward declaration: TABLE(ResGemDesc) gives class ResGemDescExport, in
// the global namespace. That is enough for pointers, such as those that the functions of
// GameDataLuaExport return; code that calls a row's methods needs the definition too. The same
// class may be declared again elsewhere, as in battle/Fwd.h, without harm. TABLE must not have
// another meaning when this header is included, and it is undefined at the end so that the
// includer can give it its own.
BATTLE_TABLES(TABLE)
CLIENT_TABLES(TABLE)
UNLOADED_TABLES(TABLE)
#undef TABLE
