/*
 * Lists the windows that can be opened by name, with the canvas and lifetime of each, and gives
 * callers a name type that is checked against the list. A UIWindowName is made from text: Find()
 * walks kUIWindows and, on a match, hands back the row's own name, so the result points into the
 * table and not into the caller's string. A literal without a row stops the build, while text
 * known only at run time is kept as it is. Adding a window therefore starts with a row here, and
 * its place decides when it is closed among the others.
 */
#pragma once

#include <concepts>
#include <cstddef>
#include <cstdint>
#include <string_view>
#include <type_traits>

/// Where a window is drawn: one canvas each, from back to front.
enum class UICanvasLayer : int32_t { BK, Model, Mainmenu, Info, Dialog, Loading, Guide, Special };

/// What closing a window and changing the scene leave of it.
enum class UIMemoryUsage : int32_t {
    // The next opening starts from a fresh window, with no state left over. UIMessageBox is one of
    // these.
    Normal,            // nothing
    // Members keep their values from one opening to the next, also across scenes, so whatever must
    // be new each time has to be reset on showing. UIGonggao keeps its loaded notice this way.
    UltimatePremium,   // it is hidden, and lives as long as the game
    // Lies between the two above: UIHallLevelMain keeps its state while the player stays in the
    // scene, and starts anew after a change.
    InscenePremium,    // it is hidden until the scene changes
    // Used by battle windows such as UIBattleItemTips and the kill tips. Reopening one in the same
    // scene finds it in the state in which it was left.
    ReusePrioritized,  // the same
};

// One line of the table. The table is constexpr, so all three members must be constants that the
// compiler can read; that is what lets UIWindowName look up names during the build.
struct UIWindowRow {
    // Compared whole and with case. Some rows hold a path:
    // "prefab/ui/battle/Kill/UIBattleEventTips" is found only under that full text, not as
    // "UIBattleEventTips". The view points to a literal, which lives as long as the program.
    std::string_view name;
    // Later layers cover earlier ones: UIMessageBox on Loading is drawn over UIMailMain on Dialog,
    // but under UILevelUp on Guide.
    UICanvasLayer layer;
    // Independent of the layer: on Dialog alone, UIMailMain is Normal, UIRank is UltimatePremium
    // and UIBattleItemTips is ReusePrioritized.
    UIMemoryUsage memoryUsage;
};

/// All windows that can be opened by name. They are closed and destroyed in this order when all of
/// them are.
inline constexpr UIWindowRow kUIWindows[] = {
    {"UIBattlePasue", UICanvasLayer::Dialog, UIMemoryUsage::Normal},
    {"UIBattleWelcome", UICanvasLayer::Dialog, UIMemoryUsage::Normal},
    {"UILoadingLog", UICanvasLayer::Loading, UIMemoryUsage::Normal},
    {"UICommonLoading", UICanvasLayer::Loading, UIMemoryUsage::Normal},
    {"UIBlackView", UICanvasLayer::Loading, UIMemoryUsage::Normal},
    {"UIExceptionDialog", UICanvasLayer::Guide, UIMemoryUsage::Normal},
    {"UIBattleGM", UICanvasLayer::Dialog, UIMemoryUsage::Normal},
    {"UIVersionUpdateMain", UICanvasLayer::Mainmenu, UIMemoryUsage::Normal},
    {"UIUpdateMainView", UICanvasLayer::Info, UIMemoryUsage::Normal},
    {"UILoginMain", UICanvasLayer::Mainmenu, UIMemoryUsage::Normal},
    {"UILoginCreateRole", UICanvasLayer::Info, UIMemoryUsage::Normal},
    {"UIPersonMain", UICanvasLayer::Dialog, UIMemoryUsage::Normal},
    {"UIPersonRename", UICanvasLayer::Dialog, UIMemoryUsage::Normal},
    {"UISelectServerMain", UICanvasLayer::Info, UIMemoryUsage::Normal},
    {"UIMainEnter", UICanvasLayer::Info, UIMemoryUsage::UltimatePremium},
    {"UIHallLevelMain", UICanvasLayer::Mainmenu, UIMemoryUsage::InscenePremium},
    {"UIHallMastersTips", UICanvasLayer::Dialog, UIMemoryUsage::Normal},
    {"UIMonsterTips", UICanvasLayer::Dialog, UIMemoryUsage::Normal},
    {"UIMopupMain", UICanvasLayer::Dialog, UIMemoryUsage::Normal},
    {"UIEquipMain", UICanvasLayer::Mainmenu, UIMemoryUsage::UltimatePremium},
    {"UIEquipDesc", UICanvasLayer::Dialog, UIMemoryUsage::Normal},
    {"UIEquipGemTips", UICanvasLayer::Dialog, UIMemoryUsage::Normal},
    {"UIEquipScreen", UICanvasLayer::Dialog, UIMemoryUsage::Normal},
    {"UIEquipCompose", UICanvasLayer::Dialog, UIMemoryUsage::Normal},
    {"UIEquipGemDescTips", UICanvasLayer::Guide, UIMemoryUsage::Normal},
    {"UIEquipStatistics", UICanvasLayer::Guide, UIMemoryUsage::Normal},
    {"UIFightAttrUpTips", UICanvasLayer::Guide, UIMemoryUsage::Normal},
    {"UIXilianTips", UICanvasLayer::Dialog, UIMemoryUsage::Normal},
    {"UIEquipShengji", UICanvasLayer::Info, UIMemoryUsage::Normal},
    {"UIEquipShengxing", UICanvasLayer::Info, UIMemoryUsage::Normal},
    {"UIHalidomDesc", UICanvasLayer::Dialog, UIMemoryUsage::Normal},
    {"UIShopMain", UICanvasLayer::Mainmenu, UIMemoryUsage::UltimatePremium},
    {"UIShopBoxTips", UICanvasLayer::Info, UIMemoryUsage::Normal},
    {"UIActivityMain", UICanvasLayer::Dialog, UIMemoryUsage::UltimatePremium},
    {"UIQiriMain", UICanvasLayer::Dialog, UIMemoryUsage::Normal},
    {"UI1stCharge", UICanvasLayer::Dialog, UIMemoryUsage::Normal},
    {"UIDailyTasks", UICanvasLayer::Dialog, UIMemoryUsage::Normal},
    {"UICastleList", UICanvasLayer::Mainmenu, UIMemoryUsage::UltimatePremium},
    {"UICastleWall", UICanvasLayer::Mainmenu, UIMemoryUsage::UltimatePremium},
    {"UICastleWallSkillChoose", UICanvasLayer::Info, UIMemoryUsage::Normal},
    {"UICastleWallLevelUp", UICanvasLayer::Info, UIMemoryUsage::Normal},
    {"UIAbyssMain", UICanvasLayer::Mainmenu, UIMemoryUsage::Normal},
    {"UIAbyssGuaji", UICanvasLayer::Info, UIMemoryUsage::Normal},
    {"UIMailMain", UICanvasLayer::Dialog, UIMemoryUsage::Normal},
    {"UIMailTips", UICanvasLayer::Dialog, UIMemoryUsage::Normal},
    {"UIBPMain", UICanvasLayer::Info, UIMemoryUsage::Normal},
    {"UIMonthlyCardMain", UICanvasLayer::Dialog, UIMemoryUsage::Normal},
    {"UIVirgorShop", UICanvasLayer::Dialog, UIMemoryUsage::Normal},
    {"UIMainGm", UICanvasLayer::Dialog, UIMemoryUsage::Normal},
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
    {"UIAccLevelUpTips", UICanvasLayer::Dialog, UIMemoryUsage::Normal},
    {"UIMessageBox", UICanvasLayer::Loading, UIMemoryUsage::Normal},
    {"UICommonTxtTips", UICanvasLayer::Loading, UIMemoryUsage::Normal},
    {"UICommonTips", UICanvasLayer::Guide, UIMemoryUsage::Normal},
    {"UICommonTips71", UICanvasLayer::Guide, UIMemoryUsage::Normal},
    {"UICommonFitTips", UICanvasLayer::Guide, UIMemoryUsage::Normal},
    {"USystemItemTips", UICanvasLayer::Guide, UIMemoryUsage::Normal},
    {"UIWaitTips", UICanvasLayer::Loading, UIMemoryUsage::Normal},
    {"UILoginWaitTips", UICanvasLayer::Loading, UIMemoryUsage::Normal},
    {"UICommonTips5", UICanvasLayer::Dialog, UIMemoryUsage::Normal},
    {"UICommonBatchItemView", UICanvasLayer::Dialog, UIMemoryUsage::Normal},
    {"UILoading", UICanvasLayer::Loading, UIMemoryUsage::Normal},
    {"UISkillUpgradeMain", UICanvasLayer::Mainmenu, UIMemoryUsage::UltimatePremium},
    {"UISkillUpgradeDetails", UICanvasLayer::Dialog, UIMemoryUsage::Normal},
    {"UIHallLevelAward", UICanvasLayer::Dialog, UIMemoryUsage::Normal},
    {"UISkillUpgradeTips", UICanvasLayer::Loading, UIMemoryUsage::Normal},
    {"UIBattleResult", UICanvasLayer::Info, UIMemoryUsage::Normal},
    {"UICommonTips2", UICanvasLayer::Loading, UIMemoryUsage::Normal},
    {"prefab/ui/Common/UICommonBk", UICanvasLayer::BK, UIMemoryUsage::Normal},
    {"UICommonTips4", UICanvasLayer::Dialog, UIMemoryUsage::Normal},
    {"UIShopBuyCardShowTips", UICanvasLayer::Dialog, UIMemoryUsage::Normal},
    {"UIxitongtishi", UICanvasLayer::Info, UIMemoryUsage::Normal},
    {"UIGuidanceScore", UICanvasLayer::Dialog, UIMemoryUsage::Normal},
    {"UIVelluneHarlunLive", UICanvasLayer::Dialog, UIMemoryUsage::Normal},
    {"UIRegulatoryStatusTips", UICanvasLayer::Dialog, UIMemoryUsage::Normal},
    {"UIBattleSkillChoose", UICanvasLayer::Dialog, UIMemoryUsage::Normal},
    {"UIBattleDrop", UICanvasLayer::Info, UIMemoryUsage::Normal},
    {"UICommonFloating", UICanvasLayer::Dialog, UIMemoryUsage::Normal},
    {"UIBattleShopStatistics", UICanvasLayer::Dialog, UIMemoryUsage::UltimatePremium},
    {"UILevelUp", UICanvasLayer::Guide, UIMemoryUsage::UltimatePremium},
    {"UIUnlock", UICanvasLayer::Guide, UIMemoryUsage::UltimatePremium},
    {"UIRank", UICanvasLayer::Dialog, UIMemoryUsage::UltimatePremium},
    {"UIRankJiangli", UICanvasLayer::Dialog, UIMemoryUsage::UltimatePremium},
    {"UIRanKWanjiaXinxi", UICanvasLayer::Dialog, UIMemoryUsage::UltimatePremium},
    {"UITujian", UICanvasLayer::Dialog, UIMemoryUsage::UltimatePremium},
    {"UITujianD", UICanvasLayer::Loading, UIMemoryUsage::UltimatePremium},
    {"UIZhuanpanMain", UICanvasLayer::Dialog, UIMemoryUsage::UltimatePremium},
    {"UIZhuanpanTask", UICanvasLayer::Loading, UIMemoryUsage::UltimatePremium},
    {"UIZhuanpanStore", UICanvasLayer::Loading, UIMemoryUsage::UltimatePremium},
    {"UIZhuanpanGailv", UICanvasLayer::Loading, UIMemoryUsage::UltimatePremium},
    {"UIZhuanpanGift", UICanvasLayer::Loading, UIMemoryUsage::UltimatePremium},
    {"UIZhuanpanCoinStore", UICanvasLayer::Loading, UIMemoryUsage::UltimatePremium},
    {"UIGuanqiaxuanze", UICanvasLayer::Dialog, UIMemoryUsage::UltimatePremium},
    {"UIGuanqiaxuanzeJiangli", UICanvasLayer::Loading, UIMemoryUsage::UltimatePremium},
    {"UICangpinMain", UICanvasLayer::Mainmenu, UIMemoryUsage::UltimatePremium},
    {"UICangpinDetails", UICanvasLayer::Info, UIMemoryUsage::UltimatePremium},
    {"UICangpinUnlock", UICanvasLayer::Info, UIMemoryUsage::UltimatePremium},
    {"UICangpinDesc", UICanvasLayer::Dialog, UIMemoryUsage::UltimatePremium},
    {"UIGonggao", UICanvasLayer::Dialog, UIMemoryUsage::UltimatePremium},
};

/// The name of a window, as UIManager takes it. One that stands in the code is looked up by the
/// compiler; one that comes from data is logged when there is no such window.
class UIWindowName {
  public:
    /// None.
    constexpr UIWindowName() = default;
    // Takes string literals. Being consteval, it runs in the compiler and costs no lookup in the
    // game. It is not explicit, so a call can pass the bare literal. The other constructor refuses
    // arrays, so a literal can't slip past this check.
    template <size_t Size>
    consteval UIWindowName(const char (&name)[Size]) : m_Name(Find(name)) {
        // A throw can't be part of a constant expression, so reaching it turns a misspelt or empty
        // literal into a build error, and nothing is thrown at run time. The test works because no
        // row has an empty name, which leaves the empty view free to mean "not found".
        if (m_Name.empty()) throw "no window of UIWindowRegistry.h has this name";
    }
    /// May be kept, unless there is no such window.
    template <std::convertible_to<std::string_view> Text>
    requires(!std::is_array_v<Text>) constexpr UIWindowName(const Text& name) : m_Name(Find(name)) {
        // Keeps the unknown text, so that it can still be named in a log. Here the view points to
        // the caller's characters: made from a temporary std::string, it dangles once that string
        // is gone. After a match it points into the table, and the string may go.
        if (m_Name.empty()) m_Name = name;
    }

    // Lets the name go wherever a string_view is expected. Text that is not empty proves nothing
    // about the table: it may be a run-time name without a row.
    constexpr operator std::string_view() const { return m_Name; }
    // Compares the text alone. The right side is a plain string_view, so a literal there is not
    // looked up: a misspelt one compiles and is just unequal to the names in the table.
    friend constexpr bool operator==(UIWindowName a, std::string_view b) { return a.m_Name == b; }

  private:
    // Both constructors go through here, one in the compiler and one in the game, hence constexpr.
    // Returning row.name and not the argument is what frees the result from the caller's string,
    // though both texts are equal.
    static constexpr std::string_view Find(std::string_view name) {
        // The first match wins, so a second row with the same name would never be reached. An
        // unknown name is compared with over a hundred rows before it fails.
        for (const UIWindowRow& row : kUIWindows)
            if (row.name == name) return row.name;
        return {};
    }

    // A view and no copy, which keeps the object small and usable in constant expressions, but
    // leaves it to the owner of the characters to keep them alive.
    std::string_view m_Name;
};
