/*
 * Plays the gear screens on a running client and server: buttons are tapped by their path, and the
 * results are read back from texts, item counts and player data. Tests either unlock the gear
 * system and open its page from the lobby, or show a single window directly through UIManager.
 * Prices are read from the tables, so new balancing values do not break them. Answers arrive some
 * time after a tap, so expected results are polled with WaitUntil, while a fixed Wait precedes
 * checks that nothing has happened. UITap::ignoreDuration is shared static state, raised by the
 * tests about double taps.
 */
#include "Amounts.h"
#include "app/StagePlayer.h"
#include "engine/canvas/RectTransform.h"
#include "engine/device/Screen.h"
#include "engine/drawing/Camera.h"
#include "player/EquipDataMgr.h"
#include "player/GuideMgr.h"
#include "player/HalidomDataMgr.h"
#include "player/PlayerAttrDataMgr.h"
#include "player/SkinDataMgr.h"
#include "tables/Ids.h"
#include "tables/battle/Attributes.h"
#include "tables/growth/Equipment.h"
#include "tables/growth/Gems.h"
#include "tables/growth/HeroSkins.h"
#include "tables/lobby/Systems.h"
#include "ui/lobby/UICommonAwardTips.h"
#include "ui/lobby/equip/EquipTexts.h"
#include "ui/lobby/equip/UIEquipGemTips.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/messages/Equipment.h"

namespace {

using Ids::Items;
using MobaResDBMeta::ResAttrType;

// Shared steps and readers for the tests below. The readers return what is there at the moment of
// the call and do not wait, so callers poll them after an action. OpenPage presses a button of the
// lobby, so the gear system has to be unlocked before it.
class EquipScreensTest : public StagePlayer {
  protected:
    // Levels follow each other in the table, so kWeaponRow + 1 = 8502 is the weapon at level 2. A
    // row holds the price for leaving its level: the first weapon upgrade is paid according to row
    // 8501, not 8502.
    static constexpr int kHoodRow = 8001, kWeaponRow = 8501;  // of their first levels
    static constexpr int kBead = 8651, kOrangeBead = 8654;
    static constexpr char kWeapon[] = "UIEquipedWidget/m_TransEquipArray/weapon/m_BtnEquip";

    static EquipDataMgr& Equipment() { return *PlayerDataMgr::GetDataMgr<EquipDataMgr>(); }
    // Puts one gem into the saved player that is later passed to EnterLobby, so it has to be
    // called before that. Gems are single objects: two of the same kind and effect differ only by
    // `id`, with which GetGemDataByObjID finds them again.
    static void AddGem(proto::PlayerData& player, int id, int kind, int effect) {
        proto::ItemData& gem = player.gem_bag.emplace_back();
        gem.tid = kind;
        gem.num = 1;
        gem.obj_id = id;
        gem.gemstone_attrib_id = effect;
    }
    // Counts active children only, because a list can also hold hidden cells. A list that is not
    // found counts as 0, so a test that expects cells fails instead of crashing.
    static int CountCells(const char* list) {
        const engine::Object* cells = engine::Object::FindActive(list);
        int shown = 0;
        for (int i = 0; cells && i < cells->ChildCount(); ++i) shown += cells->Child(i)->IsActive();
        return shown;
    }
    // Reads the number from the label instead of the data, so that a page that was not refreshed
    // is noticed. The label has to start with a number, since std::stoi throws otherwise.
    static int Attack() {
        return std::stoi(
            TextAt("UIEquipMain", "m_TransEquipedAreaParent/UIEquipedWidget/m_TxtFight"));
    }
    // The dot belongs to the bottom bar of the lobby, which can still be read while the gear page
    // is open.
    static bool HasRedPoint() {
        return Node("UIMainEnter",
                    "m_TransBottom/UIHallBottomWidget/EquipPage/m_TransEquipRedParent/UIRedPoint");
    }
    // The pointing hand comes in two forms. Either one counts if it hangs directly below the
    // button.
    static bool HasFinger(const std::string& window, const std::string& button) {
        return Node(window, button + "/UIyindaoxiaoshou") ||
               Node(window, button + "/UIyindaoxiaoshou_up");
    }
    void OpenPage() {
        Press("EquipPage/m_BtnEquip");
        ASSERT_TRUE(WaitUntilShown("UIEquipMain"));
    }
    // The pause lets the window disappear before the test presses something that it covered.
    void CloseWith(const char* button) {
        Press(button);
        Wait(0.3f);
    }
};

// Follows one attack value through an upgrade, a gem, a relic, a restart and a battle. The order
// matters, because each expected value builds on the one before.
TEST_F(EquipScreensTest, ShowsAndSavesAttackGainOfEachUpgrade) {
    constexpr int kMoreAttack = 7001, kBell = 7201;  // effects of the first gem and relic
    EnterLobby();
    Unlock(SYSTEMTYPE_EQUIP);
    Command("add_item 1 100");  // level 2, which the bell needs
    ASSERT_TRUE(WaitUntilShown("UILevelUp"));
    CloseWith("UILevelUp/m_BtnClose");
    SetCount(Items::Gold, 1000);
    OpenPage();
    const int before = Attack();
    // The rows hold the whole value of a level, not the increase, so the gain is a difference: 100
    // at level 1 and 130 at level 2 give 30.
    const int gain = RowOf<ResEquipDescExport>(kWeaponRow + 1)->iEquipAttrValue() -
                     RowOf<ResEquipDescExport>(kWeaponRow)->iEquipAttrValue();

    Press(kWeapon);
    ASSERT_TRUE(WaitUntilShown("UIEquipDesc"));
    Press("UIEquipDesc/m_BtnUpEquip");
    ASSERT_TRUE(WaitUntilShown("UIFightAttrUpTips"));
    // The tip names the old attack and the gain separately, such as 500 + 30, and not the new
    // total. This is why `before` is read ahead of the upgrade.
    EXPECT_EQ(TextAt("UIFightAttrUpTips", "ani/m_TxtAttr"),
              engine::Format("<color=#ffdf7b>{0}</color><color=#5fff20><space=0.2em>+<space=0.2em>"
                             "{1}</color>",
                             before, gain));
    EXPECT_TRUE(Node("UIEquipDesc", "m_AniUpgrade"));
    EXPECT_EQ(ItemCount(Items::Gold), 1000 - PriceOf<ResEquipDescExport>(Items::Gold, kWeaponRow));
    EXPECT_TRUE(WaitUntilClosed("UIFightAttrUpTips", 3));
    CloseWith("UIEquipDesc/m_BtnQuit");

    PressCell("m_InfinityGemItemContent", 0, "m_BtnGem");
    ASSERT_TRUE(WaitUntilShown("UIEquipGemTips"));
    Press("UIEquipGemTips/m_TransTipsNode/m_BtnMosaic");
    // Bonuses are ten-thousandths of the upgraded attack and are added up before they are applied.
    // With 1000 attack and bonuses of 500 and 1000, the result is 1000 * 11500 / 10000 = 1150,
    // whereas applying one after the other would give 1155. The integer division rounds down: 333
    // with a bonus of 500 becomes 349.
    const auto isRaisedBy = [=](int bonus) {
        return Attack() == (before + gain) * (10000 + bonus) / 10000;
    };
    const int gem = AttackBonusOf(kMoreAttack), bell = AttackBonusOf(kBell);
    EXPECT_TRUE(WaitUntil([&] { return !IsShown("UIEquipGemTips") && isRaisedBy(gem); }));
    Press("UIEquipedWidget/m_BtnPlayerAttrStatistics");
    EXPECT_TRUE(WaitUntil([] { return CountCells("m_TransItemsParent") == 1; }))
        << "the gem adds one";
    CloseWith("UIEquipStatistics/m_BtnQuit");

    Press("UIEquipedWidget/m_BtnHadom");
    ASSERT_TRUE(WaitUntilShown("UIHalidomDesc"));
    Press("UIHalidomDesc/down/bt/m_BtnEquip");
    EXPECT_TRUE(WaitUntil([&] { return isRaisedBy(gem + bell); }));
    const int attack = Attack();

    // After both sides have restarted, only stored data is left, so an equal attack proves that
    // the upgrade, the gem and the relic were saved. The battle then has to use the same number
    // that the page shows.
    RestartClientAndServer();
    EnterLobby();
    OpenPage();
    EXPECT_EQ(Attack(), attack);
    StartLatestStage();
    EXPECT_TRUE(WaitUntil([=] { return Keeper().GetAttr(ResAttrType::EN_ATTR_ATK) == attack; }, 3));
}

TEST_F(EquipScreensTest, ShowsDisplayModelFromCoatTable) {
    constexpr int kPlainCoat = 9001;
    EnterLobby();
    Unlock(SYSTEMTYPE_EQUIP);
    // The row is changed in place, through the table that the client reads as well. This has to
    // happen before the page opens and creates the model, whose node is then expected under the
    // name of the new prefab.
    const auto* coat = RowOf<ResSystemHeroSkinDescExport>(kPlainCoat);
    const_cast<ResSystemHeroSkinDescExport*>(coat)->m_szShowModePath =
        "Assets/Res/Model/Crumb.prefab";
    OpenPage();
    EXPECT_TRUE(WaitUntil([] {
        return Node("UIEquipMain",
                    "m_TransEquipedAreaParent/UIEquipedWidget/m_TransModelRoot/Crumb");
    }));
}

// Covers the fallback for an attribute without a text of its own. The value has to be printed as
// it is: 12345 stays 12345 and does not become a percentage such as 123.45%.
TEST(EquipTextsTest, AttributeWithoutTextUsesKeywordAndPlainNumber) {
    EXPECT_EQ(EquipTexts::NameOf(ResAttrType::EN_ATTR_ATK_SPEED), "攻击速度(1万代表1s)");
    EXPECT_EQ(EquipTexts::ValueOf(ResAttrType::EN_ATTR_ATK_SPEED, 12345), "12345");
}

// Taps each purchase button twice within the time in which UITap ignores taps, and expects the
// price to be taken once. Only the amount of the currency is compared, so one loop can serve
// windows that sell quite different things.
TEST_F(EquipScreensTest, DoubleTapPaysOnce) {
    constexpr int kStormCoat = 9002, kOrangeGem = 1;
    proto::PlayerData player;
    player.level = 2;  // unlocks the first relic
    player.wall_level = 1;
    proto::ItemData& gem = player.gem_bag.emplace_back();
    gem.tid = kOrangeBead;
    // One assignment is enough because both the amount and the object id are 1. With another id,
    // the amount would need a line of its own.
    gem.num = gem.obj_id = kOrangeGem;
    gem.gemstone_attrib_id = 7031;
    EnterLobby(player);
    for (const int money : {Items::Pearl, Items::Glass, Items::Wick}) SetCount(money, 5000);
    UITap::ignoreDuration = 0.5f;
    // The order matters for the coat: its star window comes before its level window, and it comes
    // twice, so that both the first purchase and the one after it are covered. `param` is handed
    // to ShowWindow and is a coat, the object id of the gem or 0.
    const struct {
        UIWindowName window;
        int param;
        const char* button;
        int price;
    } rows[] = {
        {"UIEquipShengxing", kStormCoat, "UIEquipShengxing/m_BtnReward", Items::Pearl},
        {"UIEquipShengxing", kStormCoat, "UIEquipShengxing/m_BtnReward", Items::Pearl},
        {"UIEquipShengji", kStormCoat, "UIEquipShengji/m_BtnReward", Items::Glass},
        {"UIHalidomDesc", 0, "UIHalidomDesc/down/bt/m_BtnUpgrade", Items::Glass},
        {"UIXilianTips", kOrangeGem, "UIXilianTips/m_BtnReward", Items::Wick},
        {"UICastleWall", 0, "UIWallLevelUpWidget/liebiao/m_BtnReward", Items::Glass},
    };
    for (const auto& [window, param, button, price] : rows) {
        UIManager::Instance()->ShowWindow(window, param);
        ASSERT_TRUE(WaitUntilShown(window));
        // Taps are also ignored shortly after a window has opened. Waiting as long as
        // ignoreDuration makes sure that the first tap counts.
        Wait(0.5f);
        const int before = ItemCount(price);
        Press(button);
        // The limit of 0.2 seconds keeps the second tap within the 0.5 seconds that are ignored
        // after the first. `price` is copied under its own name because a C++17 lambda cannot
        // capture a structured binding.
        EXPECT_TRUE(WaitUntil([&, price = price] { return ItemCount(price) < before; }, 0.2f))
            << button;
        const int after = ItemCount(price);
        Press(button);
        Wait(0.5f);
        EXPECT_EQ(ItemCount(price), after) << button;
        EXPECT_FALSE(IsShown("UIMessageBox")) << "asks whether to replace a rare effect";
        UIManager::Instance()->DestroyWindow(window);
        CloseAnnouncements();
        Wait(0.5f);
    }
}

// The opposite of the double tap test: quick taps on this button are intended, so each of them has
// to buy a level.
TEST_F(EquipScreensTest, EachQuickTapRaisesGear) {
    EnterLobby();
    SetCount(Items::Gold, 1000);
    // The value-initialised EquipType is 0, which is the hood, as the prices below show. The
    // window is opened directly, so the gear system need not be unlocked.
    UIManager::Instance()->ShowWindow(
        "UIEquipDesc",
        *Equipment().GetEquipedData(Equipment().GetCurEquipCaseType(), EquipDataMgr::EquipType{}));
    ASSERT_TRUE(WaitUntilShown("UIEquipDesc"));
    // The position is read once and then tapped as a bare point, like a finger that does not move
    // between the taps.
    const engine::Vec2 button = UIManager::Instance()->GetCamera()->WorldToScreen(
        Node("UIEquipDesc", "m_BtnUpEquip")->Position());
    Wait(1);  // until the waiting sign of the login has closed
    int left = 1000;
    // Each pass pays for the next level: with prices of 100 and 150, the gold goes from 1000 to
    // 900 and then to 750. The short limit of 0.1 seconds makes the second tap follow quickly.
    for (const int level : {kHoodRow, kHoodRow + 1}) {
        left -= PriceOf<ResEquipDescExport>(Items::Gold, level);
        engine::Pointer::Tap(button);
        EXPECT_TRUE(WaitUntil([&] { return ItemCount(Items::Gold) == left; }, 0.1f)) << left;
    }
}

TEST_F(EquipScreensTest, DoubleTapThatOpensStarWindowBuysNoStar) {
    EnterLobby();
    Unlock(SYSTEMTYPE_EQUIP);
    SetCount(Items::Pearl, 5000);
    const int pearls = ItemCount(Items::Pearl);
    engine::Screen::SetResolution(750, 1000);  // the buttons of page and window overlap
    OpenPage();
    Press("UIEquipMain/m_TransEquipAbleAreaParent/m_TogAvatar");
    Wait(0.5f);
    // The position is taken while the page is still uncovered. All three taps go to this point,
    // where the star window will have a button of its own.
    const engine::Object* button =
        engine::Object::FindActive("UIEquipableSkinWidget")->Find("gr_bt/m_Btn2");
    const engine::Vec2 position =
        UIManager::Instance()->GetCamera()->WorldToScreen(button->Position());
    UITap::ignoreDuration = 0.5f;
    engine::Assets::SetDelay(20);  // a slow device loads the window for 0.4 seconds
    engine::Pointer::Tap(position);
    EXPECT_TRUE(WaitUntilShown("UIEquipShengxing", 1));
    // This tap comes as soon as the window is shown, about 0.4 seconds after the first one and
    // thus within the 0.5 seconds that are ignored.
    engine::Pointer::Tap(position);
    Wait(0.5f);
    EXPECT_EQ(ItemCount(Items::Pearl), pearls);
    // The same tap buys a star once the time is over. This proves that the tap before was ignored
    // and did not simply miss the button.
    engine::Pointer::Tap(position);
    EXPECT_TRUE(WaitUntil([&] { return ItemCount(Items::Pearl) < pearls; }));
}

TEST_F(EquipScreensTest, TapOutsideOnlyClosesGemFilter) {
    constexpr char kButtons[] = "m_TransEquipAbleAreaParent/UIEquipableGemWidget/gr_bt/";
    EnterLobby();
    Unlock(SYSTEMTYPE_EQUIP);
    OpenPage();
    const std::string list = std::string(kButtons) + "m_GoFilter";
    Press((std::string("UIEquipMain/") + kButtons + "m_BtnGemScreen").c_str());
    EXPECT_TRUE(Node("UIEquipMain", list));
    // Tap returns false when it cannot reach its target, so this checks that the open filter
    // shields the weapon button behind it.
    EXPECT_FALSE(engine::Pointer::Tap(kWeapon)) << "the tap must only close the filter";
    // A point outside the list, given as a position because no button is meant. Once the filter is
    // gone, the weapon button has to be reachable again.
    engine::Pointer::Tap(engine::Vec2{600, 667});
    EXPECT_FALSE(Node("UIEquipMain", list));
    Press(kWeapon);
}

TEST_F(EquipScreensTest, GemFilterResetsAfterViewingCoats) {
    constexpr char kNoGems[] =
        "m_TransEquipAbleAreaParent/UIEquipableGemWidget/Scroll View/m_GoNoGems";
    EnterLobby();
    Unlock(SYSTEMTYPE_EQUIP);
    OpenPage();
    // Selects one gear type after the other until the page reports that no gem fits. The bound
    // ends the loop if each type has a gem, and the check after it then fails.
    for (int type = 0; type < EquipDataMgr::MaxEquipCnt && !Node("UIEquipMain", kNoGems); ++type)
        UIManager::PostMessage(UIMsgIDDef::ON_SELECT_CURGEMLABELTUYE,
                               MobaResDBMeta::EquipType{type});
    EXPECT_TRUE(Node("UIEquipMain", kNoGems));
    Press("UIEquipMain/m_TransEquipAbleAreaParent/m_TogAvatar");
    Press("UIEquipMain/m_TransEquipAbleAreaParent/m_TogGem");
    EXPECT_FALSE(Node("UIEquipMain", kNoGems));
}

TEST_F(EquipScreensTest, CombinesOnlyUnusedUnlockedGems) {
    EnterLobby();
    Unlock(SYSTEMTYPE_EQUIP);
    // Seven added beads and the one that the player starts with make eight. One is put into gear
    // and one is locked, which leaves six cells in the window. Three beads become one of the next
    // kind, so the six turn into two, and the two protected beads remain.
    Command("add_item 8651 7");
    EquipDataMgr::Gems gems = Equipment().GetGemDatas(8651);
    ASSERT_EQ(gems.size(), 8u);
    Equipment().OnC2sUseGemReq(0, 0, gems[0]->gemObjId);
    Equipment().OnC2sLockGemReq(gems[1]->gemObjId, true);
    OpenPage();
    Press("UIEquipableGemWidget/gr_bt/m_BtnGemCompose");
    ASSERT_TRUE(WaitUntilShown("UIEquipCompose"));
    EXPECT_EQ(CountCells("m_Infinity"), 6);
    UITap::ignoreDuration = 0.5f;
    // Showing the window once more starts the ignored time again, so the press that follows at
    // once must not combine anything.
    UIManager::Instance()->ShowWindow("UIEquipCompose");
    Press("UIEquipCompose/m_BtnCompuse");  // where an impatient player taps again to open it
    Wait(0.5f);
    EXPECT_EQ(Equipment().GetGemDatas(8651).size(), 8u);
    UITap::ignoreDuration = 0;
    Press("UIEquipCompose/m_BtnCompuse");
    // The test does not choose the effects of the added beads, so the question may or may not
    // appear. The result of this wait is therefore not checked.
    WaitUntilShown("UIMessageBox", 0.5f);  // if one of them has a rare effect
    if (IsShown("UIMessageBox")) Press("UIMessageBox/chuangkou/gr/m_BtnSure");
    EXPECT_TRUE(WaitUntil([] { return Equipment().GetGemDatas(8652).size() == 2; }));
    // The integer division drops the last digit, so the effects 7010 to 7019 are accepted.
    for (const auto& better : Equipment().GetGemDatas(8652))
        EXPECT_EQ(better->effectID / 10, 701) << "the effect must match the new quality";
    EXPECT_EQ(Equipment().GetGemDatas(8651).size(), 2u);
    EXPECT_FALSE(IsShown("UIEquipCompose"));
}

TEST_F(EquipScreensTest, AsksBeforeCombiningRareGems) {
    constexpr int kRareEffect = 7008;
    proto::PlayerData player;
    // Three beads are enough for one combination, so only the question about their rare effect
    // stands in its way. After cancelling, the number of beads has to be unchanged.
    for (int id = 2; id <= 4; ++id) AddGem(player, id, kBead, kRareEffect);
    EnterLobby(player);
    const size_t before = Equipment().GetGemDatas(kBead).size();
    UIManager::Instance()->ShowWindow("UIEquipCompose");
    ASSERT_TRUE(WaitUntilShown("UIEquipCompose"));
    Press("UIEquipCompose/m_BtnCompuse");
    EXPECT_TRUE(WaitUntilShown("UIMessageBox"));
    Press("UIMessageBox/chuangkou/gr/m_BtnCancle");
    Wait(0.5f);
    EXPECT_EQ(Equipment().GetGemDatas(kBead).size(), before);
}

TEST_F(EquipScreensTest, TutorialTeachesUpgradeFirstAndThenGems) {
    constexpr char kList[] = "m_TransEquipAbleAreaParent/UIEquipableGemWidget/";
    constexpr char kHoodsLevel[] =
        "m_TransEquipedAreaParent/UIEquipedWidget/m_TransEquipArray/head/m_TxtLv";
    const std::string upgrade = std::string(kList) + "gr_bt/m_BtnGemUpLevel";
    const std::string gem =
        std::string(kList) +
        "Scroll View/Viewport/m_InfinityGemItemContent/UIEquipMainGemItem/m_BtnGem";
    EnterLobby();
    GuideMgr::Inst().Over(GuideStepType::SKILL);
    Unlock(SYSTEMTYPE_EQUIP);
    // The gold pays for exactly one upgrade of the hood, so the first lesson can be finished and
    // leaves no gold for another.
    SetCount(Items::Gold, PriceOf<ResEquipDescExport>(Items::Gold, kHoodRow));
    OpenPage();
    EXPECT_TRUE(WaitUntil([&] { return HasFinger("UIEquipMain", upgrade); }));
    EXPECT_FALSE(HasFinger("UIEquipMain", gem));
    Press("UIEquipableGemWidget/gr_bt/m_BtnGemUpLevel");
    EXPECT_TRUE(WaitUntil([&] { return HasFinger("UIEquipMain", gem); }));
    EXPECT_FALSE(HasFinger("UIEquipMain", upgrade));
    EXPECT_TRUE(WaitUntil([&] { return TextAt("UIEquipMain", kHoodsLevel) == "2级"; }));
    PressCell("m_InfinityGemItemContent", 0, "m_BtnGem");
    EXPECT_TRUE(
        WaitUntil([&] { return HasFinger("UIEquipGemTips", "m_TransTipsNode/m_BtnMosaic"); }));
    Press("UIEquipGemTips/m_TransTipsNode/m_BtnMosaic");
    EXPECT_TRUE(WaitUntilClosed("UIEquipGemTips"));

    RestartClientAndServer();
    EnterLobby();
    OpenPage();
    // Gives a hand time to appear. Without the pause, the check could pass before the page had
    // decided whether to show one.
    Wait(0.3f);
    EXPECT_FALSE(HasFinger("UIEquipMain", upgrade) || HasFinger("UIEquipMain", gem));
}

TEST_F(EquipScreensTest, TutorialContinuesForPlayersWithGearAtMaxLevel) {
    constexpr char kFinger[] =
        "m_TransEquipAbleAreaParent/UIEquipableGemWidget/Scroll View/Viewport/"
        "m_InfinityGemItemContent/UIEquipMainGemItem/m_BtnGem";
    EnterLobby();
    GuideMgr::Inst().Over(GuideStepType::SKILL);
    Unlock(SYSTEMTYPE_EQUIP);
    // With all gear at the highest level there is no upgrade left to teach, so the hand has to
    // point at the gem straight away. The limit of the hood is used for each type.
    const int highest = EquipDataMgr::GetMaxLevelByEquip(kHoodRow);
    for (int type = 0; type < EquipDataMgr::MaxEquipCnt; ++type)
        Command(engine::Format("equip_level_up {0} {1}", type, highest));
    OpenPage();
    EXPECT_TRUE(WaitUntil([&] { return HasFinger("UIEquipMain", kFinger); }));
}

// Walks through the reasons for the dot: gold for one upgrade shows it, a gem that can be inserted
// keeps it after the gold is spent, inserting that gem removes it, and new gold brings it back.
TEST_F(EquipScreensTest, ShowsRedDotOnlyWhileImprovementIsPossible) {
    EnterLobby();
    Unlock(SYSTEMTYPE_EQUIP);
    SetCount(Items::Gold, PriceOf<ResEquipDescExport>(Items::Gold, kHoodRow));
    OpenPage();
    EXPECT_TRUE(WaitUntil(HasRedPoint));
    Press("UIEquipableGemWidget/gr_bt/m_BtnGemUpLevel");
    EXPECT_TRUE(WaitUntil([] { return ItemCount(Items::Gold) == 0; }));
    EXPECT_TRUE(HasRedPoint());
    PressCell("m_InfinityGemItemContent", 0, "m_BtnGem");
    ASSERT_TRUE(WaitUntilShown("UIEquipGemTips"));
    Press("UIEquipGemTips/m_TransTipsNode/m_BtnMosaic");
    EXPECT_TRUE(WaitUntil([] { return !HasRedPoint(); }));
    SetCount(Items::Gold, 5000);
    EXPECT_TRUE(WaitUntil(HasRedPoint));
}

TEST_F(EquipScreensTest, RefinesRareGemWhenWindowClosesBeforeConfirmation) {
    constexpr int kGem = 1, kRareEffect = 7008;
    proto::PlayerData player;
    AddGem(player, kGem, kOrangeBead, kRareEffect);
    EnterLobby(player);
    SetCount(Items::Wick, PriceOf<ResGemDescExport>(Items::Wick, kOrangeBead));
    UIManager::Instance()->ShowWindow("UIXilianTips", kGem);
    ASSERT_TRUE(WaitUntilShown("UIXilianTips"));
    Press("UIXilianTips/m_BtnReward");
    ASSERT_TRUE(WaitUntilShown("UIMessageBox"));
    // The question outlives the window that asked it, so the answer has to work without that
    // window. The player owns the wicks for exactly one refinement, so a count of 0 shows that it
    // took place.
    UIManager::Instance()->DestroyWindow("UIXilianTips");
    Press("UIMessageBox/chuangkou/gr/m_BtnSure");
    EXPECT_TRUE(WaitUntil([] { return ItemCount(Items::Wick) == 0; })) << Log();
    EXPECT_FALSE(IsShown("UIExceptionDialog")) << Log();
}

TEST_F(EquipScreensTest, QuestionAboutRareGemDoesNotApplyToItsNewEffect) {
    constexpr int kGem = 1, kRareEffect = 7008;
    const int price = PriceOf<ResGemDescExport>(Items::Wick, kOrangeBead);
    proto::PlayerData player;
    AddGem(player, kGem, kOrangeBead, kRareEffect);
    EnterLobby(player);
    // Wicks for two refinements are needed here. With fewer, the second one would fail for lack of
    // wicks, and the test would prove nothing.
    SetCount(Items::Wick, 2 * price);
    UIManager::Instance()->ShowWindow("UIXilianTips", kGem);
    ASSERT_TRUE(WaitUntilShown("UIXilianTips"));
    // A failing ASSERT_TRUE leaves only this lambda, so the test itself goes on.
    const auto ask = [] {
        Press("UIXilianTips/m_BtnReward");
        ASSERT_TRUE(RunningClient::WaitUntil([] { return IsShown("UIMessageBox"); }));
    };
    ask();
    Press("UIMessageBox/chuangkou/gr/m_BtnSure");
    ask();  // before the server answers
    EXPECT_TRUE(WaitUntil([=] { return ItemCount(Items::Wick) == price; }));
    // The second question was asked while the gem still had its old effect, which the first
    // refinement has replaced by now. Confirming it must not spend wicks, or the player would lose
    // a new effect that the question was not about.
    Press("UIMessageBox/chuangkou/gr/m_BtnSure");
    Wait(0.5f);
    EXPECT_EQ(ItemCount(Items::Wick), price);
}

TEST_F(EquipScreensTest, RefinesSpareGemInsteadOfEqualOneInAnotherSet) {
    constexpr int kInOtherSet = 2, kSpare = 3, kMoreAttack = 7031;
    proto::PlayerData player;
    // Both gems have the same kind and effect, so only the object id and the use in a set tell
    // them apart.
    for (const int id : {kInOtherSet, kSpare}) AddGem(player, id, kOrangeBead, kMoreAttack);
    EnterLobby(player);
    Unlock(SYSTEMTYPE_EQUIP);
    SetCount(Items::Wick, PriceOf<ResGemDescExport>(Items::Wick, kOrangeBead));
    const auto gem = [](int id) { return Equipment().GetGemDataByObjID(id); };
    // The arguments are the set, the slot and the object id of the gem. Set 1 is not the one that
    // the page shows, so its gem could be mistaken for a free one there.
    Equipment().OnC2sUseGemReq(1, 0, kInOtherSet);
    ASSERT_TRUE(WaitUntil([&] { return gem(kInOtherSet)->IsSocketedInAny(); }));
    OpenPage();
    PressCell("m_InfinityGemItemContent", 0, "m_BtnGem");
    ASSERT_TRUE(WaitUntilShown("UIEquipGemTips"));
    Press("UIEquipGemTips/m_TransTipsNode/m_BtnSuccinct");
    ASSERT_TRUE(WaitUntilShown("UIXilianTips"));
    Press("UIXilianTips/m_BtnReward");
    EXPECT_TRUE(WaitUntil([&] { return gem(kSpare)->effectID != kMoreAttack; }));
    EXPECT_EQ(gem(kInOtherSet)->effectID, kMoreAttack);
}

TEST_F(EquipScreensTest, GemsOfFullPieceCanBeLockedRemovedAndReplaced) {
    constexpr int kSlots = 6, kSpare = 7;
    proto::PlayerData player;
    for (int id = 2; id <= kSpare; ++id)       // the player starts with gem 1
        AddGem(player, id, kBead, 7000 + id);  // all differ, so that none replaces another
    EnterLobby(player);
    Unlock(SYSTEMTYPE_EQUIP);
    const auto gem = [](int id) { return Equipment().GetGemDataByObjID(id); };
    // Slot n receives gem n + 1, and the steps below rely on it: row 2 is gem 3, cell 1 is gem 2
    // and cell 0 is gem 1. The test then waits for the gem of the last request.
    for (int slot = 0; slot < kSlots; ++slot) Equipment().OnC2sUseGemReq(0, slot, slot + 1);
    ASSERT_TRUE(WaitUntil([&] { return gem(kSlots)->IsSocketedInAny(); }));
    OpenPage();
    // Six of the seven gems are in use, so the first cell has to be the spare one.
    PressCell("m_InfinityGemItemContent", 0, "m_BtnGem");
    ASSERT_TRUE(WaitUntilShown("UIEquipGemTips"));
    Press("UIEquipGemTips/m_TransTipsNode/m_BtnLock");
    EXPECT_TRUE(WaitUntil([&] { return gem(kSpare)->bLock; }));
    // No slot is free, so this button leads to a choice among the inserted gems. Row 2 puts gem 7
    // in the place of gem 3, which becomes free again.
    Press("UIEquipGemTips/m_TransTipsNode/m_BtnMosaic");
    PressCell("rows", 2, "m_GoMosaic/m_BtnMosaic");
    EXPECT_TRUE(
        WaitUntil([&] { return gem(kSpare)->IsSocketedInAny() && !gem(3)->IsSocketedInAny(); }));

    Press(kWeapon);
    ASSERT_TRUE(WaitUntilShown("UIEquipDesc"));
    PressCell("m_TransGemDescContent", 1, "m_GoNode/m_TransLock/m_BtnUnLock");
    EXPECT_TRUE(WaitUntil([&] { return gem(2)->bLock; }));
    PressCell("m_TransGemDescContent", 0, "m_GoNode/m_GoRemove/m_BtnUnLoad");
    EXPECT_TRUE(WaitUntil([&] { return !gem(1)->IsSocketedInAny(); }));
}

TEST_F(EquipScreensTest, WearsCoatAndUpgradesCoatAndRelic) {
    constexpr int kPlainCoat = 9001, kStormCoat = 9002, kBell = 8710;
    EnterLobby();
    Unlock(SYSTEMTYPE_EQUIP);
    Command("add_item 1 100");
    ASSERT_TRUE(WaitUntilShown("UILevelUp"));
    CloseWith("UILevelUp/m_BtnClose");
    for (const int money : {Items::Pearl, Items::Glass}) SetCount(money, 5000);
    SkinDataMgr& coats = *PlayerDataMgr::GetDataMgr<SkinDataMgr>();
    // The first star unlocks the coat, which has to be done before it can be worn or raised to
    // level 2.
    coats.OnC2sSkinStarReq(kStormCoat);
    ASSERT_TRUE(WaitUntil([&] { return coats.GetSkinData(kStormCoat)->bUnLock; }));
    CloseAnnouncements();
    OpenPage();
    Press("UIEquipedWidget/m_BtnHadom");
    ASSERT_TRUE(WaitUntilShown("UIHalidomDesc"));
    Press("UIHalidomDesc/down/bt/m_BtnUpgrade");
    EXPECT_TRUE(WaitUntil([] {
        const auto& relics = *PlayerDataMgr::GetDataMgr<HalidomDataMgr>();
        return relics.GetHalidomGroupUpgradeByGroupId(kBell)->curHalidomLevel == 2;
    }));
    CloseWith("UIHalidomDesc/m_BtnQuit");

    Press("UIEquipMain/m_TransEquipAbleAreaParent/m_TogAvatar");
    // No cell is pressed before this, so the page is expected to open with the storm coat
    // selected. The buttons below act on that coat.
    Press("UIEquipableSkinWidget/gr_bt/m_Btn1");
    EXPECT_TRUE(WaitUntil(
        [&] { return coats.IsHaveEquipSkin(EquipCaseType::EquipCaseType_One, kStormCoat); }));
    Press("UIEquipableSkinWidget/gr_bt/m_Btn1");  // takes it off
    // Taking a coat off does not leave the player without one: the plain coat is worn again.
    EXPECT_TRUE(WaitUntil(
        [&] { return coats.IsHaveEquipSkin(EquipCaseType::EquipCaseType_One, kPlainCoat); }));
    Press("UIEquipableSkinWidget/gr_bt/m_Btn3");
    ASSERT_TRUE(WaitUntilShown("UIEquipShengji"));
    Press("UIEquipShengji/m_BtnReward");
    EXPECT_TRUE(WaitUntil([&] { return coats.GetSkinData(kStormCoat)->curLv == 2; }));
}

TEST_F(EquipScreensTest, GemTipsStayWithinTheScreen) {
    EnterLobby();
    for (const float side : {-1.0f, 1.0f}) {
        UIManager::Instance()->ShowWindow(
            "UIEquipGemDescTips", UIEquipGemTipsParam{.gemID = kBead, .worldPos = {side, 0}});
        ASSERT_TRUE(WaitUntilShown("UIEquipGemDescTips"));
        const engine::Object* window = UIManager::Instance()->GetInterface("UIEquipGemDescTips");
        const engine::Object* tip = window->Find("m_TransTips");
        // The distance of the tip from the centre plus half its width must not exceed half the
        // width of the window. In a window of 750, a tip of 300 may be at most 225 away from the
        // centre, on either side.
        EXPECT_LE(std::abs(tip->LocalPosition().x) + tip->Box()->Size().x / 2,
                  window->Box()->Size().x / 2);
        UIManager::Instance()->DestroyWindow("UIEquipGemDescTips");
    }
}

TEST_F(EquipScreensTest, AwardListPutsGemsLast) {
    EnterLobby();
    Command("add_item 8651 1");
    CloseAnnouncements();
    const int gem = Equipment().GetGemDatas(8651)[0]->gemObjId;
    // The gem is passed first on purpose, so a list that keeps the given order fails the test. The
    // first child has to be a UICommonRewardItem, which is the gold.
    UICommonAwardTips::OnShowTips(
        {.awardDataList = {{8651, gem, 1, UICommonAwardTipsItemType::AWARDTYPE_GEM},
                           {.awardID = Items::Gold, .awardNum = 5}}});
    ASSERT_TRUE(WaitUntilShown("UICommonAwardTips"));
    const engine::Object* received = engine::Object::FindActive("m_TransAwardContent");
    ASSERT_EQ(received->ChildCount(), 2);
    EXPECT_TRUE(received->Child(0)->Get<UICommonRewardItem>());
}

TEST_F(EquipScreensTest, ReconnectKeepsSelectedCoat) {
    constexpr char kName[] = "m_TransEquipedAreaParent/UIEquipedSkinWidget/NAME/m_TxtSkinName";
    constexpr int kCoral = 9012;  // becomes a second coat
    // The changed type gives the coat list a second cell. The row has to be changed before the
    // page builds that list.
    const auto* row = RowOf<ResSystemHeroSkinDescExport>(kCoral);
    const_cast<ResSystemHeroSkinDescExport*>(row)->m_iSkinType =
        static_cast<int>(MobaResDBMeta::SkinType::SKIN_HERO);
    EnterLobby();
    Unlock(SYSTEMTYPE_EQUIP);
    OpenPage();
    Press("m_TogAvatar");
    const std::string first = TextAt("UIEquipMain", kName);
    PressCell("m_InfinitySkinItemContent", 1, "m_BtnSkin");
    const std::string selected = TextAt("UIEquipMain", kName);
    // If both coats had the same name, the last check would pass even though the selection was
    // lost.
    ASSERT_NE(selected, first);
    UIManager::Instance()->OnNetResume();
    EXPECT_EQ(TextAt("UIEquipMain", kName), selected);
}

TEST_F(EquipScreensTest, ShowsResultOfRequestAfterReconnect) {
    // Loses the connection during a request. The fault has to be set before the press, and the
    // question has to be confirmed while it is active, because a refinement is sent only then.
    // Resetting the faults afterwards lets the client connect again.
    const auto cut = [this](const char* button) {
        server.faults.cutAt = 0;
        Press(button);
        WaitUntilShown("UIMessageBox", 0.5f);  // if its effect is rare
        if (IsShown("UIMessageBox")) Press("UIMessageBox/chuangkou/gr/m_BtnSure");
        Wait(0.5f);
        server.faults = {};
    };
    EnterLobby();
    Unlock(SYSTEMTYPE_EQUIP);
    Command("add_item 8654 1");
    for (const int money : {Items::Gold, Items::Wick}) SetCount(money, 1000);
    OpenPage();
    const int attack = Attack();
    const std::string better =
        std::to_string(RowOf<ResEquipDescExport>(kWeaponRow + 1)->iEquipAttrValue());
    Press(kWeapon);
    ASSERT_TRUE(WaitUntilShown("UIEquipDesc"));
    cut("UIEquipDesc/m_BtnUpEquip");
    // Raised after the interrupted tap, so that only the next one is affected. That tap follows
    // the updated value at once and must be ignored; the gold below shows that one level was paid
    // and not two.
    UITap::ignoreDuration = 0.5f;
    EXPECT_TRUE(WaitUntil([=] { return TextAt("UIEquipDesc", "m_TxtAttrValue") == better; }, 30))
        << Log();
    Press("UIEquipDesc/m_BtnUpEquip");  // before the player can see that the first tap has worked
    Wait(0.5f);
    UITap::ignoreDuration = 0;
    EXPECT_GT(Attack(), attack);
    EXPECT_EQ(ItemCount(Items::Gold), 1000 - PriceOf<ResEquipDescExport>(Items::Gold, kWeaponRow));
    CloseWith("UIEquipDesc/m_BtnQuit");

    PressCell("m_InfinityGemItemContent", 0, "m_BtnGem");
    ASSERT_TRUE(WaitUntilShown("UIEquipGemTips"));
    Press("UIEquipGemTips/m_TransTipsNode/m_BtnSuccinct");
    ASSERT_TRUE(WaitUntilShown("UIXilianTips"));
    cut("UIXilianTips/m_BtnReward");
    const int left = 1000 - PriceOf<ResGemDescExport>(Items::Wick, kOrangeBead);
    EXPECT_TRUE(WaitUntil([=] { return ItemCount(Items::Wick) == left; }, 30)) << Log();
    Wait(0.1f);
    // The test cannot know the new effect in advance, so it builds the expected text from the
    // effect in the player data.
    EXPECT_EQ(TextAt("UIXilianTips", "shuxing/m_TxtEffectDesc"),
              EquipTexts::EffectOf(Equipment().GetGemDatas(kOrangeBead)[0]->effectID));
    CloseWith("UIXilianTips/m_BtnQuit");

    PressCell("m_InfinityGemItemContent", 0, "m_BtnGem");
    ASSERT_TRUE(WaitUntilShown("UIEquipGemTips"));
    cut("UIEquipGemTips/m_TransTipsNode/m_BtnMosaic");
    // This waits the full 8 seconds if all is well, because a refusal could also arrive late,
    // after the client has connected again.
    EXPECT_FALSE(WaitUntilShown("UICommonTips", 8)) << "refused although it had succeeded";
    EXPECT_FALSE(IsShown("UIEquipGemTips"));
}

}  // namespace
