/*
 * Gives each window name one constant, so that a mistyped name fails to compile instead of failing
 * when the window is looked up. The value, not the constant, is what reaches the window manager:
 * it has to equal the registered name letter for letter, whatever the constant is called. Most
 * values are bare names; five are paths that start with "prefab/ui/". The views point at literals,
 * which live as long as the program, so they can be stored freely.
 */
#pragma once

#include <string_view>

/// The names of the windows, for UIManager::ShowWindow and its like. All but UI_EQUIP_TIPS are
/// registered.
namespace UIPrefabDefine {

// Not the same window as UI_LOADING below: that constant holds "UILoading".
inline constexpr std::string_view UI_COMMON_LOADING = "UICommonLoading";
inline constexpr std::string_view UI_LOGIN = "UILoginMain";
inline constexpr std::string_view UI_LOGIN_CREATE_ROLE = "UILoginCreateRole";
inline constexpr std::string_view UI_BATTLE_SKILLCHOOSE = "UIBattleSkillChoose";
inline constexpr std::string_view UI_EQUIP_MAIN = "UIEquipMain";
inline constexpr std::string_view UI_EQUIP_DESC = "UIEquipDesc";
inline constexpr std::string_view UI_EQUIP_GEMTIPS = "UIEquipGemTips";
// The value has no counterpart to the NEW in the constant; search the templates and registrations
// by value.
inline constexpr std::string_view UI_BATTLE_MAIN_NEW = "UIBattleMain";
inline constexpr std::string_view UI_COMMON_TIPS = "UICommonTips";
// The value's spelling differs from the constant's. Change it only together with every place that
// uses the string, or the lookup fails.
inline constexpr std::string_view UI_BATTLE_PAUSE = "UIBattlePasue";
inline constexpr std::string_view UI_BATTLE_WELCOME = "UIBattleWelcome";
inline constexpr std::string_view UI_BATTLE_RESULT = "UIBattleResult";
inline constexpr std::string_view UI_SKILL_UPGRADE_MAIN = "UISkillUpgradeMain";
inline constexpr std::string_view UI_SKILL_UPGRADE_DETAILS = "UISkillUpgradeDetails";
inline constexpr std::string_view UI_HALL_LEVEL_AWARD = "UIHallLevelAward";
inline constexpr std::string_view UI_LOADING_LOG = "UILoadingLog";
inline constexpr std::string_view UI_BLACK_VIEW = "UIBlackView";
inline constexpr std::string_view UI_LOADING = "UILoading";
inline constexpr std::string_view UI_COMMON_EXCEPTIONDAILOG = "UIExceptionDialog";
// UI_UPDATE_VIEW is a different window with its own name; do not use one for the other.
inline constexpr std::string_view UI_VERSIONUPDATE = "UIVersionUpdateMain";
inline constexpr std::string_view UI_UPDATE_VIEW = "UIUpdateMainView";
inline constexpr std::string_view UI_SYSTEM_TIP = "UIxitongtishi";
inline constexpr std::string_view UI_MAINENTER = "UIMainEnter";
inline constexpr std::string_view UI_BATTLE_GM = "UIBattleGM";
inline constexpr std::string_view UI_BATTLE_AUDIENCE_MAIN = "UIBattleAudienceMain";
inline constexpr std::string_view UI_REPLAY_BATTLE_MAIN_NEW = "UIBattleReplaysMain";
// This and the next three are paths with folders, not bare names, so code that compares or
// shortens names must expect slashes. They share the folder and differ only after its last slash.
inline constexpr std::string_view UI_BATTLE_COMMEN_MID_TIP =
    "prefab/ui/battle/Kill/UIBattleKillTips_hero2";
inline constexpr std::string_view UI_BATTLE_COMMEN_BOTTON_TIP =
    "prefab/ui/battle/Kill/UIBattleEventTips";
inline constexpr std::string_view UI_BATTLE_COMMEN_BOTTON_TOP_TIP =
    "prefab/ui/battle/Kill/UIBattleEventTopTips";
inline constexpr std::string_view UI_BATTLE_COMMEN_DOWM_TIME_TIP =
    "prefab/ui/battle/Kill/UIBattleTipsDownTime";
// "UILevelUp" is another window, under UI_UILEVELUP.
inline constexpr std::string_view UI_ACCLEVELUP_TIPS = "UIAccLevelUpTips";
inline constexpr std::string_view UI_BATTLEREADY_GO = "UIBattleReadyGo";
inline constexpr std::string_view UI_COMMONTEXT_TIPS = "UICommonTxtTips";
// The digits of constant and value agree for 4 and 5, but UI_COMMON_TIPS7 holds "UICommonTips71"
// and "UICommonTips2" goes by UI_NETWORK_INSTABILITY.
inline constexpr std::string_view UI_COMMON_TIPS4 = "UICommonTips4";
inline constexpr std::string_view UI_COMMON_TIPS5 = "UICommonTips5";
inline constexpr std::string_view UI_COMMON_TIPS7 = "UICommonTips71";
inline constexpr std::string_view UI_COMMON_FIT_TIPS = "UICommonFitTips";
inline constexpr std::string_view UI_COMMON_BATCH_ITEM = "UICommonBatchItemView";
inline constexpr std::string_view UI_WAIT_TIPS = "UIWaitTips";
inline constexpr std::string_view UI_LOGINWAIT_TIPS = "UILoginWaitTips";
// A path among bare names; shortening it to its last part gives a different key.
inline constexpr std::string_view UI_COMMON_BACK = "prefab/ui/Common/UICommonBk";
inline constexpr std::string_view UI_NETWORK_INSTABILITY = "UICommonTips2";
inline constexpr std::string_view UI_BUY_CARD_SHOW_TIPS = "UIShopBuyCardShowTips";
inline constexpr std::string_view UI_EQUIP_TIPS = "UIEquipmentTips";
// The constant and the value share no word, so a search for one does not lead to the other.
inline constexpr std::string_view UI_USER_RATING_ENTERANCE = "UIGuidanceScore";
inline constexpr std::string_view UI_HARLUN_LIVE = "UIVelluneHarlunLive";
inline constexpr std::string_view UI_REGULATORYSTATUS_TIPS = "UIRegulatoryStatusTips";
// From here to the end each constant is UI_ followed by the value in capitals: "UIMessageBox"
// gives UI_UIMESSAGEBOX. Keep to this for new windows. The way back is not certain, because the
// capitals hide the letter case.
inline constexpr std::string_view UI_UIMESSAGEBOX = "UIMessageBox";
inline constexpr std::string_view UI_UIHALLLEVELMAIN = "UIHallLevelMain";
inline constexpr std::string_view UI_UIBATTLEBROADCAST = "UIBattleBroadcast";
inline constexpr std::string_view UI_UISKILLUPGRADETIPS = "UISkillUpgradeTips";
inline constexpr std::string_view UI_UIEQUIPSCREEN = "UIEquipScreen";
inline constexpr std::string_view UI_UIEQUIPCOMPOSE = "UIEquipCompose";
inline constexpr std::string_view UI_UICOMMONAWARDTIPS = "UICommonAwardTips";
inline constexpr std::string_view UI_UIEQUIPGEMDESCTIPS = "UIEquipGemDescTips";
inline constexpr std::string_view UI_UIEQUIPSTATISTICS = "UIEquipStatistics";
// Ends in "Gm", while the battle window of UI_BATTLE_GM ends in "GM".
inline constexpr std::string_view UI_UIMAINGM = "UIMainGm";
inline constexpr std::string_view UI_UIHALIDOMDESC = "UIHalidomDesc";
inline constexpr std::string_view UI_UIFIGHTATTRUPTIPS = "UIFightAttrUpTips";
inline constexpr std::string_view UI_UIHALLMASTERSTIPS = "UIHallMastersTips";
inline constexpr std::string_view UI_UIMONSTERTIPS = "UIMonsterTips";
inline constexpr std::string_view UI_UISHOPMAIN = "UIShopMain";
inline constexpr std::string_view UI_UISHOPBOXTIPS = "UIShopBoxTips";
inline constexpr std::string_view UI_UIACTIVITYMAIN = "UIActivityMain";
inline constexpr std::string_view UI_UIMAILMAIN = "UIMailMain";
inline constexpr std::string_view UI_UIMAILTIPS = "UIMailTips";
inline constexpr std::string_view UI_UIBPMAIN = "UIBPMain";
inline constexpr std::string_view UI_UIMONTHLYCARDMAIN = "UIMonthlyCardMain";
// The whole of this name is also the start of "UIBattleShopTips" and "UIBattleShopStatistics", so
// compare names in full, never by their beginning.
inline constexpr std::string_view UI_UIBATTLESHOP = "UIBattleShop";
inline constexpr std::string_view UI_UIVIRGORSHOP = "UIVirgorShop";
inline constexpr std::string_view UI_UIBATTLESHOPTIPS = "UIBattleShopTips";
inline constexpr std::string_view UI_UIBATTLEITEMTIPS = "UIBattleItemTips";
inline constexpr std::string_view UI_UIQIRIMAIN = "UIQiriMain";
inline constexpr std::string_view UI_UIBATTLEDROP = "UIBattleDrop";
inline constexpr std::string_view UI_UIXILIANTIPS = "UIXilianTips";
inline constexpr std::string_view UI_UIPERSONMAIN = "UIPersonMain";
inline constexpr std::string_view UI_UIPERSONRENAME = "UIPersonRename";
inline constexpr std::string_view UI_UISELECTSERVERMAIN = "UISelectServerMain";
// The value starts with "US", so a test for the prefix "UI" would miss this window.
inline constexpr std::string_view UI_USYSTEMITEMTIPS = "USystemItemTips";
inline constexpr std::string_view UI_UIMOPUPMAIN = "UIMopupMain";
inline constexpr std::string_view UI_UI1STCHARGE = "UI1stCharge";
// This and the next differ only after "Sheng"; take care to choose the right one.
inline constexpr std::string_view UI_UIEQUIPSHENGJI = "UIEquipShengji";
inline constexpr std::string_view UI_UIEQUIPSHENGXING = "UIEquipShengxing";
inline constexpr std::string_view UI_UIDAILYTASKS = "UIDailyTasks";
inline constexpr std::string_view UI_UICASTLELIST = "UICastleList";
inline constexpr std::string_view UI_UICASTLEWALL = "UICastleWall";
inline constexpr std::string_view UI_UICASTLEWALLSKILLCHOOSE = "UICastleWallSkillChoose";
inline constexpr std::string_view UI_UICASTLEWALLLEVELUP = "UICastleWallLevelUp";
inline constexpr std::string_view UI_UICOMMONFLOATING = "UICommonFloating";
inline constexpr std::string_view UI_UIABYSSMAIN = "UIAbyssMain";
inline constexpr std::string_view UI_UIABYSSGUAJI = "UIAbyssGuaji";
inline constexpr std::string_view UI_UIBATTLESHOPSTATISTICS = "UIBattleShopStatistics";
inline constexpr std::string_view UI_UILEVELUP = "UILevelUp";
inline constexpr std::string_view UI_UIUNLOCK = "UIUnlock";
// One letter apart from "UITujianD"; a slip still compiles and names another window.
inline constexpr std::string_view UI_UITUJIAN = "UITujian";
inline constexpr std::string_view UI_UITUJIAND = "UITujianD";
inline constexpr std::string_view UI_UIRANKJIANGLI = "UIRankJiangli";
inline constexpr std::string_view UI_UIRANK = "UIRank";
inline constexpr std::string_view UI_UIZHUANPANMAIN = "UIZhuanpanMain";
inline constexpr std::string_view UI_UIZHUANPANTASK = "UIZhuanpanTask";
inline constexpr std::string_view UI_UIZHUANPANSTORE = "UIZhuanpanStore";
inline constexpr std::string_view UI_UIZHUANPANGAILV = "UIZhuanpanGailv";
inline constexpr std::string_view UI_UIZHUANPANGIFT = "UIZhuanpanGift";
// Has a capital K, unlike "UIRank" and "UIRankJiangli"; a search that minds letter case for
// "UIRank" misses it.
inline constexpr std::string_view UI_UIRANKWANJIAXINXI = "UIRanKWanjiaXinxi";
inline constexpr std::string_view UI_UIZHUANPANCOINSTORE = "UIZhuanpanCoinStore";
// The x is small here and in the next value; use the constant rather than typing the string.
inline constexpr std::string_view UI_UIGUANQIAXUANZE = "UIGuanqiaxuanze";
inline constexpr std::string_view UI_UIGUANQIAXUANZEJIANGLI = "UIGuanqiaxuanzeJiangli";
inline constexpr std::string_view UI_UICANGPINMAIN = "UICangpinMain";
inline constexpr std::string_view UI_UICANGPINDETAILS = "UICangpinDetails";
inline constexpr std::string_view UI_UICANGPINUNLOCK = "UICangpinUnlock";
inline constexpr std::string_view UI_UICANGPINDESC = "UICangpinDesc";
inline constexpr std::string_view UI_UIGONGGAO = "UIGonggao";

}  // namespace UIPrefabDefine
