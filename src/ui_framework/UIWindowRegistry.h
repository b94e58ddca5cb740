/*
 * Holds the compile-time table of windows, with the canvas and the closing behaviour of each, and
 * turns a name written in the code into an entry of that table. A literal passed as a UIWindowName
 * runs the constructor at the end, which searches the table during compilation; a name built at
 * run time goes through UIWindowName::Registered(), which searches the same table. For a known
 * name, both give a view of the table's own text, which lives as long as the program. The table
 * has to stand before the constructor, because the compiler evaluates the search wherever a
 * literal is used.
 */
#pragma once

#include "ui_framework/UIWindowName.h"

// The rows of the table are filled by position, so reordering these fields means changing every
// row. A value left out at the end of a row becomes zero without an error: a row with only a name
// would land on the canvas BK with the usage Normal. The fields must also stay usable in constant
// expressions, since the table is read during compilation.
struct UIWindowRow {
    // Both the key for lookups and the source of the template's path, which UIWindowInfo gets from
    // UIManager::PathOf(), so renaming a window means renaming its template, too. The comparison
    // is exact, including case: "UIRanKWanjiaXinxi" is found only with its capital K. Keep names
    // unique and not empty, because an empty name stands for no window.
    std::string_view name;
    // Selects the parent that UIWindowInfo::MakeInstance() copies the window under. The canvas
    // outranks the order of opening: UICommonTips on Guide (6) is drawn over UIMailMain on Dialog
    // (4), even if the mail window opens later. Only windows on the same canvas are ordered by
    // when they were activated. Without a root for the canvas, no instance is made and the load
    // counts as failed.
    UICanvasLayer layer;
    // Decides whether the next opening has to load again. UIMailTips is Normal, so closing it
    // drops the instance and its assets; UIBattleItemTips is only hidden, so it reopens at once
    // within the same scene; UIShopMain even stays through a change of scene. A kept instance also
    // keeps the values of its members, so before a row is changed from Normal to another usage,
    // make sure that the window resets its state in OnOpen() or OnShow().
    UIMemoryUsage memoryUsage;
};

/// All windows that can be opened by name. Functions that close or destroy all windows use this
/// order.
inline constexpr UIWindowRow kUIWindows[] = {
    {"UIBattlePasue", UICanvasLayer::Dialog, UIMemoryUsage::Normal},
    {"UIBattleWelcome", UICanvasLayer::Dialog, UIMemoryUsage::Normal},
    {"UILoadingLog", UICanvasLayer::Loading, UIMemoryUsage::Normal},  // network check
    {"UICommonLoading", UICanvasLayer::Loading, UIMemoryUsage::Normal},
    {"UIBlackView", UICanvasLayer::Loading, UIMemoryUsage::Normal},  // no template yet
    {"UIExceptionDialog", UICanvasLayer::Guide, UIMemoryUsage::Normal},
    {"UIBattleGM", UICanvasLayer::Dialog, UIMemoryUsage::Normal},  // developers' panel
    {"UIVersionUpdateMain", UICanvasLayer::Mainmenu, UIMemoryUsage::Normal},
    {"UIUpdateMainView", UICanvasLayer::Info, UIMemoryUsage::Normal},
    {"UILoginMain", UICanvasLayer::Mainmenu, UIMemoryUsage::Normal},
    {"UILoginCreateRole", UICanvasLayer::Info, UIMemoryUsage::Normal},
    {"UIPersonMain", UICanvasLayer::Dialog, UIMemoryUsage::Normal},
    {"UIPersonRename", UICanvasLayer::Dialog, UIMemoryUsage::Normal},
    {"UISelectServerMain", UICanvasLayer::Info, UIMemoryUsage::Normal},
    {"UIMainEnter", UICanvasLayer::Info, UIMemoryUsage::UltimatePremium},  // frame of the lobby
    {"UIHallLevelMain", UICanvasLayer::Mainmenu, UIMemoryUsage::InscenePremium},
    {"UIHallMastersTips", UICanvasLayer::Dialog, UIMemoryUsage::Normal},  // monsters of a stage
    {"UIMonsterTips", UICanvasLayer::Dialog, UIMemoryUsage::Normal},
    {"UIMopupMain", UICanvasLayer::Dialog, UIMemoryUsage::Normal},  // sweep
    {"UIEquipMain", UICanvasLayer::Mainmenu, UIMemoryUsage::UltimatePremium},
    {"UIEquipDesc", UICanvasLayer::Dialog, UIMemoryUsage::Normal},
    {"UIEquipGemTips", UICanvasLayer::Dialog, UIMemoryUsage::Normal},
    {"UIEquipScreen", UICanvasLayer::Dialog, UIMemoryUsage::Normal},   // gem filter
    {"UIEquipCompose", UICanvasLayer::Dialog, UIMemoryUsage::Normal},  // combining gems
    {"UIEquipGemDescTips", UICanvasLayer::Guide, UIMemoryUsage::Normal},
    {"UIEquipStatistics", UICanvasLayer::Guide, UIMemoryUsage::Normal},  // effects of all gems
    {"UIFightAttrUpTips", UICanvasLayer::Guide, UIMemoryUsage::Normal},
    {"UIXilianTips", UICanvasLayer::Dialog, UIMemoryUsage::Normal},    // refining a gem
    {"UIEquipShengji", UICanvasLayer::Info, UIMemoryUsage::Normal},    // a skin's level
    {"UIEquipShengxing", UICanvasLayer::Info, UIMemoryUsage::Normal},  // a skin's stars
    {"UIHalidomDesc", UICanvasLayer::Dialog, UIMemoryUsage::Normal},   // relics
    {"UIShopMain", UICanvasLayer::Mainmenu, UIMemoryUsage::UltimatePremium},
    {"UIShopBoxTips", UICanvasLayer::Info, UIMemoryUsage::Normal},
    {"UIActivityMain", UICanvasLayer::Dialog, UIMemoryUsage::UltimatePremium},  // events
    {"UIQiriMain", UICanvasLayer::Dialog, UIMemoryUsage::Normal},   // Seven Harbour Days
    {"UI1stCharge", UICanvasLayer::Dialog, UIMemoryUsage::Normal},  // Starter packs
    {"UIDailyTasks", UICanvasLayer::Dialog, UIMemoryUsage::Normal},
    {"UICastleList", UICanvasLayer::Mainmenu, UIMemoryUsage::UltimatePremium},  // Defence
    {"UICastleWall", UICanvasLayer::Mainmenu, UIMemoryUsage::UltimatePremium},
    {"UICastleWallSkillChoose", UICanvasLayer::Info, UIMemoryUsage::Normal},
    {"UICastleWallLevelUp", UICanvasLayer::Info, UIMemoryUsage::Normal},  // a skill of the wall
    {"UIAbyssMain", UICanvasLayer::Mainmenu, UIMemoryUsage::Normal},
    {"UIAbyssGuaji", UICanvasLayer::Info, UIMemoryUsage::Normal},  // idle rewards
    {"UIMailMain", UICanvasLayer::Dialog, UIMemoryUsage::Normal},  // letters
    {"UIMailTips", UICanvasLayer::Dialog, UIMemoryUsage::Normal},  // a letter
    {"UIBPMain", UICanvasLayer::Info, UIMemoryUsage::Normal},      // passes
    {"UIMonthlyCardMain", UICanvasLayer::Dialog, UIMemoryUsage::Normal},
    {"UIVirgorShop", UICanvasLayer::Dialog, UIMemoryUsage::Normal},  // Lamp Oil
    {"UIMainGm", UICanvasLayer::Dialog, UIMemoryUsage::Normal},      // developers' commands
    {"UICommonAwardTips", UICanvasLayer::Guide, UIMemoryUsage::Normal},
    {"UIBattleMain", UICanvasLayer::Mainmenu, UIMemoryUsage::Normal},
    {"UIBattleShop", UICanvasLayer::Dialog, UIMemoryUsage::Normal},
    {"UIBattleShopTips", UICanvasLayer::Dialog, UIMemoryUsage::Normal},
    {"UIBattleItemTips", UICanvasLayer::Dialog, UIMemoryUsage::ReusePrioritized},
    {"UIBattleAudienceMain", UICanvasLayer::Mainmenu, UIMemoryUsage::Normal},
    {"UIBattleReplaysMain", UICanvasLayer::Mainmenu, UIMemoryUsage::Normal},
    {"UIBattleReadyGo", UICanvasLayer::Dialog, UIMemoryUsage::Normal},
    {"UIBattleBroadcast", UICanvasLayer::Info, UIMemoryUsage::Normal},
    {"prefab/ui/battle/Kill/UIBattleKillTips_hero2", UICanvasLayer::Info,
     UIMemoryUsage::ReusePrioritized},
    {"prefab/ui/battle/Kill/UIBattleEventTips", UICanvasLayer::Info,
     UIMemoryUsage::ReusePrioritized},
    {"prefab/ui/battle/Kill/UIBattleEventTopTips", UICanvasLayer::Info,
     UIMemoryUsage::ReusePrioritized},
    {"prefab/ui/battle/Kill/UIBattleTipsDownTime", UICanvasLayer::Mainmenu,
     UIMemoryUsage::ReusePrioritized},
    {"UIAccLevelUpTips", UICanvasLayer::Dialog, UIMemoryUsage::Normal},  // no server is available
    {"UIMessageBox", UICanvasLayer::Loading, UIMemoryUsage::Normal},
    {"UICommonTxtTips", UICanvasLayer::Loading, UIMemoryUsage::Normal},
    {"UICommonTips", UICanvasLayer::Guide, UIMemoryUsage::Normal},
    {"UICommonTips71", UICanvasLayer::Guide, UIMemoryUsage::Normal},  // no template yet
    {"UICommonFitTips", UICanvasLayer::Guide, UIMemoryUsage::Normal},
    {"USystemItemTips", UICanvasLayer::Guide, UIMemoryUsage::Normal},
    {"UIWaitTips", UICanvasLayer::Loading, UIMemoryUsage::Normal},
    {"UILoginWaitTips", UICanvasLayer::Loading, UIMemoryUsage::Normal},
    {"UICommonTips5", UICanvasLayer::Dialog, UIMemoryUsage::Normal},          // no template yet
    {"UICommonBatchItemView", UICanvasLayer::Dialog, UIMemoryUsage::Normal},  // no template yet
    {"UILoading", UICanvasLayer::Loading, UIMemoryUsage::Normal},             // no template yet
    {"UISkillUpgradeMain", UICanvasLayer::Mainmenu, UIMemoryUsage::UltimatePremium},
    {"UISkillUpgradeDetails", UICanvasLayer::Dialog, UIMemoryUsage::Normal},
    {"UIHallLevelAward", UICanvasLayer::Dialog, UIMemoryUsage::Normal},
    {"UISkillUpgradeTips", UICanvasLayer::Loading, UIMemoryUsage::Normal},
    {"UIBattleResult", UICanvasLayer::Info, UIMemoryUsage::Normal},
    {"UICommonTips2", UICanvasLayer::Loading, UIMemoryUsage::Normal},  // battle connection
    {"prefab/ui/Common/UICommonBk", UICanvasLayer::BK, UIMemoryUsage::Normal},
    {"UICommonTips4", UICanvasLayer::Dialog, UIMemoryUsage::Normal},           // no template yet
    {"UIShopBuyCardShowTips", UICanvasLayer::Dialog, UIMemoryUsage::Normal},   // no template yet
    {"UIxitongtishi", UICanvasLayer::Info, UIMemoryUsage::Normal},             // system notice
    {"UIGuidanceScore", UICanvasLayer::Dialog, UIMemoryUsage::Normal},         // rating prompt
    {"UIVelluneHarlunLive", UICanvasLayer::Dialog, UIMemoryUsage::Normal},     // no template yet
    {"UIRegulatoryStatusTips", UICanvasLayer::Dialog, UIMemoryUsage::Normal},  // low credit
    {"UIBattleSkillChoose", UICanvasLayer::Dialog, UIMemoryUsage::Normal},
    {"UIBattleDrop", UICanvasLayer::Info, UIMemoryUsage::Normal},
    {"UICommonFloating", UICanvasLayer::Dialog, UIMemoryUsage::Normal},  // flying coins and goods
    {"UIBattleShopStatistics", UICanvasLayer::Dialog, UIMemoryUsage::UltimatePremium},
    {"UILevelUp", UICanvasLayer::Guide, UIMemoryUsage::UltimatePremium},
    {"UIUnlock", UICanvasLayer::Guide, UIMemoryUsage::UltimatePremium},
    {"UIRank", UICanvasLayer::Dialog, UIMemoryUsage::UltimatePremium},
    {"UIRankJiangli", UICanvasLayer::Dialog, UIMemoryUsage::UltimatePremium},      // server rewards
    {"UIRanKWanjiaXinxi", UICanvasLayer::Dialog, UIMemoryUsage::UltimatePremium},  // another player
    {"UITujian", UICanvasLayer::Dialog, UIMemoryUsage::UltimatePremium},           // Bestiary
    {"UITujianD", UICanvasLayer::Loading, UIMemoryUsage::UltimatePremium},         // one creature
    {"UIZhuanpanMain", UICanvasLayer::Dialog, UIMemoryUsage::UltimatePremium},     // Wheel of Tides
    {"UIZhuanpanTask", UICanvasLayer::Loading, UIMemoryUsage::UltimatePremium},    // wheel tasks
    {"UIZhuanpanStore", UICanvasLayer::Loading, UIMemoryUsage::UltimatePremium},   // wheel shop
    {"UIZhuanpanGailv", UICanvasLayer::Loading, UIMemoryUsage::UltimatePremium},   // wheel odds
    {"UIZhuanpanGift", UICanvasLayer::Loading, UIMemoryUsage::UltimatePremium},    // wheel packs
    {"UIZhuanpanCoinStore", UICanvasLayer::Loading, UIMemoryUsage::UltimatePremium},  // Spin Tokens
    {"UIGuanqiaxuanze", UICanvasLayer::Dialog, UIMemoryUsage::UltimatePremium},       // all stages
    {"UIGuanqiaxuanzeJiangli", UICanvasLayer::Loading, UIMemoryUsage::UltimatePremium},  // tasks
    {"UICangpinMain", UICanvasLayer::Mainmenu, UIMemoryUsage::UltimatePremium},          // finds
    {"UICangpinDetails", UICanvasLayer::Info, UIMemoryUsage::UltimatePremium},  // unlocked find
    {"UICangpinUnlock", UICanvasLayer::Info, UIMemoryUsage::UltimatePremium},   // locked find
    {"UICangpinDesc", UICanvasLayer::Dialog, UIMemoryUsage::UltimatePremium},   // a find's story
    {"UIGonggao", UICanvasLayer::Dialog, UIMemoryUsage::UltimatePremium},       // news
};

// String literals end up here because the other constructor excludes arrays. Size counts the
// terminating zero, so "UIMailTips" gives 11. A char array filled at run time is also an array and
// does not compile; pass it as a std::string_view or std::string instead.
template <size_t Size>
consteval UIWindowName::UIWindowName(const char (&name)[Size]) {
    // The comparison stops at the terminating zero and includes the length, so "UICommonTips" does
    // not match the row "UICommonTips5". m_Name takes the text of the row, not of the argument.
    for (const UIWindowRow& row : kUIWindows)
        if (row.name == name) m_Name = row.name;
    // A throw cannot be part of a constant expression, so reaching it stops the compilation at the
    // call with the wrong name, and nothing is thrown at run time. For example, "UIMailTip"
    // matches no row and leaves m_Name empty. The literal "" is refused in the same way; use
    // UIWindowName() for no window.
    if (m_Name.empty()) throw "no window of UIWindowRegistry.h has this name";
}
