/*
 * Takes a collection item from locked to upgraded through its windows, with amounts set so that
 * one tap too many would show in the item counts. Tap blocking after a window opens is checked
 * along the way, so the order of presses and waits matters. The other tests cover the title of a
 * window opened for different items and the scroll position of the star list.
 */
#include "Amounts.h"
#include "app/PlayingClient.h"
#include "player/CollectionDataMgr.h"
#include "tables/Ids.h"
#include "tables/growth/Collections.h"
#include "tables/growth/Economy.h"
#include "ui/lobby/UIInterfaceJumpUtils.h"
#include "ui/lobby/collections/UICangpinDetails.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/messages/Items.h"

namespace {

struct CollectionScreensTest : PlayingClient {
    static const CollectionDataMgr& Collections() {
        return *PlayerDataMgr::GetDataMgr<CollectionDataMgr>();
    }
    // Needs the details window to be open. A dot that was never created counts the same as a
    // hidden one.
    static bool HasRedPoint() {
        const auto* dot = UIManager::Instance()
                              ->GetInterface("UICangpinDetails")
                              ->Find("chuangkou/yeqian/m_GoButton1/m_TransRedParent1/UIRedPoint");
        return dot && dot->IsActive();
    }
};

TEST_F(CollectionScreensTest, UnlocksAndUpgradesItemAndIgnoresDoubleTaps) {
    constexpr int kShell = 8801;
    constexpr auto kGlass = Ids::Items::Glass;
    const auto priceOf = [](int level) {
        return PriceOf<ResCollectionUpLevelDescExport>(kGlass, kShell, level);
    };
    EnterLobby();
    Unlock(SYSTEMTYPE_COLLECTION);
    // Exactly the price of unlocking, so the count must be 0 afterwards, while the glass is one
    // short of level 2.
    SetCount(kShell, PriceOf<ResCollectionUpStarDescExport>(kShell, kShell, 1));
    SetCount(kGlass, priceOf(2) - 1);
    // Kept for the whole test, because later answers are read through this object; after the
    // restart it is fetched again.
    const auto shell = Collections().GetCollectionData(kShell);
    ASSERT_TRUE(shell);
    UITap::ignoreDuration = 0.5f;
    UIManager::Instance()->ShowWindow("UICangpinUnlock", kShell);
    ASSERT_TRUE(WaitUntilShown("UICangpinUnlock"));
    Press("UICangpinUnlock/chuangkou/m_BtnUnLock");
    // Lets the blocking time run out, so that the next press on the same button counts.
    Wait(0.5f);
    EXPECT_FALSE(shell->Unlock()) << "a double tap on the picture unlocked it";
    Press("UICangpinUnlock/chuangkou/m_BtnUnLock");
    ASSERT_TRUE(WaitUntilShown("UICangpinDetails"));
    // Closes any earlier tip, so one seen below can only come from the next press.
    UIManager::Instance()->DisableWindow("UICommonTips");
    Press("UICangpinDetails/chuangkou/UICollectionUpLvWidget/m_BtnUp");
    // Glass is one short, so a press that got through would bring up this tip, as it does further
    // down.
    EXPECT_FALSE(WaitUntilShown("UICommonTips", 0.5f)) << "a double tap reached the next window";
    EXPECT_TRUE(shell->Unlock());
    EXPECT_EQ(ItemCount(kShell), 0);

    EXPECT_FALSE(HasRedPoint()) << "a piece of glass is missing";
    Press("UICangpinDetails/chuangkou/UICollectionUpLvWidget/m_BtnUp");
    EXPECT_TRUE(WaitUntilShown("UICommonTips"));
    // Enough for two levels, so a second purchase would succeed. With prices of 10 and 15 the
    // count goes from 25 to 15, and a wrongly accepted tap would leave 0.
    SetCount(kGlass, priceOf(2) + priceOf(3));
    Wait(0.5f);  // taps are ignored after the rewards were closed
    EXPECT_TRUE(HasRedPoint());
    Press("UICangpinDetails/chuangkou/UICollectionUpLvWidget/m_BtnUp");
    EXPECT_TRUE(WaitUntil([&] { return shell->level == 2; }));
    Press("UICangpinDetails/chuangkou/UICollectionUpLvWidget/m_BtnUp");
    Wait(0.5f);
    EXPECT_EQ(ItemCount(kGlass), priceOf(3)) << "a double tap pays for one level";
    UIManager::Instance()->DisableWindow("UICangpinDetails");
    UIInterfaceJumpUtils::LeaveLobby("UIHallLevelMain", "UICangpinMain");
    ASSERT_TRUE(WaitUntilShown("UICangpinMain"));
    Press("UICangpinMain/chuangkou/yeqian/gr/m_BtnHas");
    PressCell("UICollectionItemWidgetArray", 0, "m_GoActive/m_BtnItem");
    ASSERT_TRUE(WaitUntilShown("UICangpinDetails"));
    // The window has only just opened, so this press must be ignored although the glass for level
    // 3 is there.
    Press("UICangpinDetails/chuangkou/UICollectionUpLvWidget/m_BtnUp");
    Wait(0.5f);
    EXPECT_EQ(ItemCount(kGlass), priceOf(3)) << "a double tap on the picture must not buy a level";
    SetCount(kShell, 20);
    Wait(0.5f);
    Press("UICangpinDetails/chuangkou/yeqian/m_GoButton2/m_BtnTab2");
    Press("UICangpinDetails/chuangkou/UICollectionUpStarWidget/m_BtnUp");
    EXPECT_TRUE(WaitUntil([&] { return shell->starlevel == 2; }));
    // Posts the item change while the star animation is playing; the refresh it causes must leave
    // the effect in place.
    UIManager::PostMessage(UIMsgIDDef::UI_BAG_ITEM_CHANG, kShell);
    const char kEffect[] = "chuangkou/UICollectionUpStarWidget/m_GoStarUpAnimation";
    EXPECT_TRUE(Node("UICangpinDetails", kEffect)) << "ended by a price that is taken afterwards";

    RestartClientAndServer();
    EnterLobby();
    EXPECT_EQ(Collections().GetCollectionData(kShell)->level, 2);
}

TEST_F(CollectionScreensTest, TitleShowsQualityOfCurrentItem) {
    constexpr int kBottle = 8802, kLamp = 8806;
    EnterLobby();
    const auto titleOf = [this](int id) {
        UIManager::Instance()->ShowWindow("UICangpinDesc", id);
        EXPECT_TRUE(WaitUntilShown("UICangpinDesc"));
        const auto* window = UIManager::Instance()->GetInterface("UICangpinDesc");
        const std::string title =
            window->Find("chuangkou/Biaoti/m_TxtTitle")->Get<engine::Text>()->GetText();
        // Closing the window makes each call open it anew for its own item, so a title left over
        // from the last one would be noticed.
        UIManager::Instance()->DisableWindow("UICangpinDesc");
        return title;
    };
    const auto bottle = Collections().GetCollectionData(kBottle);
    // Changes the client's own data, which the window reads, to make the bottle's quality differ
    // from the lamp's.
    bottle->quality = static_cast<int>(MobaResDBMeta::CommonQualityType::QUALITY_WHITE);
    const std::string title = titleOf(kBottle);
    EXPECT_NE(titleOf(kLamp), title);
    // Going back to the first item must also bring back its title.
    EXPECT_EQ(titleOf(kBottle), title);
}

TEST(UICollectionUpStarWidgetTest, ScrollsToCurrentStar) {
    // The position is a fraction that falls as the star rises, from 7/8 at star 2 to 2/8 at star
    // 6. An empty list yields 1 rather than a division by zero.
    EXPECT_FLOAT_EQ(UICollectionUpStarWidget::PositionOf(2, 8), 7 / 8.0f);
    EXPECT_FLOAT_EQ(UICollectionUpStarWidget::PositionOf(6, 8), 2 / 8.0f);
    EXPECT_FLOAT_EQ(UICollectionUpStarWidget::PositionOf(0, 0), 1);
}

}  // namespace
