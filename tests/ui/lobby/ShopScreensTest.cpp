/*
 * Buys in the shop windows of a full client and compares what the player then owns with prices and
 * amounts from the tables. Many tests are about taps that were meant for something else, because a
 * page has just opened, moved or changed its price. They set UITap::ignoreDuration, tap at once
 * and expect nothing, then tap again after a pause and expect the purchase. Others cut the
 * connection, restart both sides or move the clock, to see what survives.
 */
#include "app/PlayingClient.h"
#include "engine/canvas/Image.h"
#include "engine/controls/ScrollView.h"
#include "engine/device/Screen.h"
#include "engine/drawing/Camera.h"
#include "net/NetMgr.h"
#include "net_messages/Shop.h"
#include "player/GuideMgr.h"
#include "player/ShopDataMgr.h"
#include "tables/Ids.h"
#include "tables/RowOf.h"
#include "tables/growth/Economy.h"
#include "tables/growth/Packages.h"
#include "tables/growth/Shop.h"
#include "texts/ShopPages.h"
#include "ui_framework/UIWindowRegistry.h"

namespace {

using MobaResDBMeta::MoneyType;
using MobaResDBMeta::ShopSheet;

struct ShopScreensTest : PlayingClient {
    static constexpr int kOil = 1301, kFreeOil = 1302;
    // The id needs a row in the table, as the result is dereferenced at once.
    static const ResShopDescExport& Offer(int id) { return *RowOf<ResShopDescExport>(id); }
};

TEST_F(ShopScreensTest, OilJugIsFreeAgainAfterAFewHours) {
    constexpr char kJugs[] = "m_TransVirgorItemParent";
    // Taps the free jug, which is cell 1, and returns the notice. The button is a parameter
    // because the cell has both a normal and a grey one.
    const auto noticeAfterTap = [&](const char* button) {
        CloseAnnouncements();
        Wait(1.2f);
        PressCell(kJugs, 1, button);
        EXPECT_TRUE(WaitUntilShown("UICommonTips"));
        return TextAt("UICommonTips", "m_TransNode/m_TransTipsContent/m_TxtMsg");
    };
    EnterLobby();
    // One less than a stage costs, so the start button leads to the oil shop instead of a battle.
    SetCount(Ids::Items::Oil, 5);
    Press("UIHallLevelMain/UIHallSelectLevelNodeWidget/m_BtnStartGame");  // costs 6
    ASSERT_TRUE(WaitUntil([] { return engine::Object::FindActive("UIVirgorShopItemWidget"); }));
    const int oil = ItemCount(Ids::Items::Oil), jug = Offer(kFreeOil).GetShopItems(0)->iNum();
    PressCell(kJugs, 1, "m_BtnBuy");
    EXPECT_TRUE(WaitUntil([&] { return ItemCount(Ids::Items::Oil) == oil + jug; }));
    EXPECT_EQ(noticeAfterTap("m_BtnBuy"), "还没到时间，免费灯油每四小时可领一次");
    // Asks what a tap in the middle of the screen would hit: it must be part of the notice, not an
    // offer behind it.
    const engine::Vec2 middle{engine::Screen::Width() / 2.0f, engine::Screen::Height() / 2.0f};
    EXPECT_TRUE(engine::Pointer::At(middle)->IsDescendantOf(
        UIManager::Instance()->GetInterface("UICommonTips")))
        << "a tap on the notice could buy what lies behind it";
    EXPECT_EQ(ItemCount(Ids::Items::Oil), oil + jug);

    RestartClientAndServer();
    EnterLobby();
    Press("UIMainEnter/m_TransTop/UIHallTopWidget/UICurrencyBarWidgetArray/oil/m_BtnCurrency");
    ASSERT_TRUE(WaitUntil([] { return engine::Object::FindActive("UIVirgorShopItemWidget"); }));
    // The window is already open when the cooldown ends, so its entry has to become free without
    // being reopened. The time of the last jug must also have survived the restart.
    AdvanceClock(Offer(kFreeOil).iCd());
    // Read after the clock has moved, so that oil gained during those hours is not taken for the
    // jug.
    const int later = ItemCount(Ids::Items::Oil);
    PressCell(kJugs, 1, "m_BtnBuy");
    EXPECT_TRUE(WaitUntil([&] { return ItemCount(Ids::Items::Oil) == later + jug; }));
    EXPECT_EQ(noticeAfterTap("m_BtnBuyGray"), "还没到时间，免费灯油每四小时可领一次");
}

// Buys one barrel, stays away for two days, and then buys the two that were missed. In the end
// three prices are paid, two of them for the late barrels.
TEST_F(ShopScreensTest, UnboughtDailyOilCanBeBoughtLater) {
    constexpr char kJugs[] = "m_TransVirgorItemParent";
    EnterLobby();
    SetCount(Ids::Items::Pearl, 5000);
    const int price = Offer(kOil).GetBuyWay(0)->iPrice(),
              barrel = Offer(kOil).GetShopItems(0)->iNum();
    const auto open = [this] {
        UIManager::Instance()->ShowWindow("UIVirgorShop");
        ASSERT_TRUE(WaitUntil([] { return engine::Object::FindActive("UIVirgorShopItemWidget"); }));
    };
    open();
    const int pearls = ItemCount(Ids::Items::Pearl);
    PressCell(kJugs, 0, "m_BtnBuy");
    EXPECT_TRUE(WaitUntil([&] { return ItemCount(Ids::Items::Pearl) == pearls - price; }));
    CloseAnnouncements();

    UIManager::Instance()->HideWindow("UIVirgorShop");
    AdvanceClock(2 * 86400);
    CloseAnnouncements();
    open();
    Wait(0.5f);
    const int oil = ItemCount(Ids::Items::Oil);
    // The first tap opens the view for missed oil, and the second lands on its buy button within
    // the 0.5 seconds and must do nothing. The period is set to 0 afterwards, so that the next
    // presses may follow each other directly.
    UITap::ignoreDuration = 0.5f;
    Press("UIVirgorShop/chuangkou/m_BtnForward");
    Press("UIVirgorShop/m_GoView2/m_BtnBuyMissVirgor");  // a double tap
    UITap::ignoreDuration = 0;
    Wait(1);
    // Raises the number from 1 to 2. The resume that follows must not set it back, or one barrel
    // too few would be bought.
    Press("UIVirgorShop/m_GoView2/m_BtnMissVirgorAdd");
    UIManager::Instance()->OnNetResume();  // keeps the number
    Press("UIVirgorShop/m_GoView2/m_BtnBuyMissVirgor");
    // The server handles the purchase, but the connection breaks before the client reads the
    // answer. The client has to learn of the oil by reconnecting, and must not pay twice.
    StepServer();
    NetMgr::Instance()->ProcessLogicSocketError(1);  // the answer is lost
    EXPECT_TRUE(WaitUntil([&] { return ItemCount(Ids::Items::Oil) == oil + 2 * barrel; }));
    EXPECT_EQ(ItemCount(Ids::Items::Pearl), pearls - 3 * price);
    Wait(0.5f);
    EXPECT_EQ(TextAt("UIVirgorShop", "m_GoView2/m_TxtBuyMissVirgorNum"), "1")
        << "the player would buy the same amount again";
}

TEST_F(ShopScreensTest, BoxGivesGemAndCountsDownToGuaranteedOne) {
    constexpr char kBox[] = "sc/m_TransShopGrid/UIShopMainBoxWidget/UIShopMainNormalBoxWidget/";
    const int guaranteed =
        RowOf<ResSystemPackageDescExport>(Ids::Items::CopperBox)->GetItemEnsures(0)->iEnsureNum();
    const int ten = Offer(2003).GetShopItems(0)->iNum();
    EnterLobby();
    Unlock(SYSTEMTYPE_SHOP);
    SetCount(Ids::Items::Pearl, 5000);
    UIManager::Instance()->ShowWindow("UIShopMain");
    const std::string tips = std::string(kBox) + "m_TxtBoxTips";
    // With a guarantee at 10 draws, the label shows 10 after no draw, 9 after one and 9 again
    // after eleven, since 10 - 11 % 10 = 9. The angle brackets keep a 1 from being found inside a
    // 10.
    const auto countsDownAfter = [&](int draws, float seconds = 10) {
        const std::string remaining = engine::Format(">{0}<", guaranteed - draws % guaranteed);
        return WaitUntil(
            [&] { return TextAt("UIShopMain", tips).find(remaining) != std::string::npos; },
            seconds);
    };
    ASSERT_TRUE(WaitUntilShown("UIShopMain"));
    EXPECT_TRUE(countsDownAfter(0));
    Press((std::string("UIShopMain/") + kBox + "m_BtnMoneyBuy1").c_str());
    EXPECT_TRUE(countsDownAfter(1));
    // Looks into the server's own copy of the account, to show that the gem is stored and not just
    // displayed.
    const auto saved = server.accounts.Find(UIMainContext::AccountID);
    EXPECT_GE(saved->gem_bag.size(), 1u);
    ASSERT_TRUE(WaitUntilShown("UICommonAwardTips"));
    const auto* box =
        UIManager::Instance()->GetInterface("UICommonAwardTips")->Find("Ani/box/body");
    EXPECT_TRUE(WaitUntil([&] {
        return box->Get<engine::Image>()->GetSprite()->Path().ends_with("item_copper_box_body.png");
    })) << "shows the wrong box";

    // Ten more draws, of which the ninth is guaranteed.
    const std::string buyTen = std::string("UIShopMain/") + kBox + "m_BtnMoneyBuy3";
    // Holds as a sign of the ten draws because the first draw was free and left all 5000 pearls.
    const auto hasPaid = [] { return ItemCount(Ids::Items::Pearl) < 5000; };
    Wait(1.2f);
    UITap::ignoreDuration = 0.5f;
    // Closing the awards uncovers the page, and the next tap falls on the offer beneath. It is
    // ignored for 0.5 seconds; the third press comes after that and buys.
    Press("UICommonAwardTips/m_BtnClose");
    Press(buyTen.c_str());
    EXPECT_FALSE(WaitUntil(hasPaid, 0.5f)) << "a double tap that ended the awards has bought more";
    Press(buyTen.c_str());
    EXPECT_TRUE(WaitUntil(hasPaid));
    EXPECT_TRUE(countsDownAfter(1 + ten));
    NetMgr::Instance()->ProcessLogicSocketError(1);
    ASSERT_TRUE(WaitUntil([this] { return CountInLog("reconnect:1") == 1; }));
    // A wait of 0 seconds: the label has to be right at once, from what the client still knows.
    EXPECT_TRUE(countsDownAfter(1 + ten, 0)) << "the offers have not arrived again yet";

    const auto isFree = [&] {
        const auto* shop = UIManager::Instance()->GetInterface("UIShopMain");
        return shop->Find(std::string(kBox) + "m_BtnMoneyBuy1")->IsActive();
    };
    EXPECT_FALSE(isFree());
    // After the restart, both the countdown and the used free draw must come from saved data; a
    // day later the draw is free again.
    RestartClientAndServer();
    EnterLobby();
    Press("UIMainEnter/m_TransBottom/UIHallBottomWidget/ShopPage/m_BtnShop");
    ASSERT_TRUE(WaitUntilShown("UIShopMain"));
    EXPECT_TRUE(countsDownAfter(1 + ten));
    EXPECT_FALSE(isFree());
    AdvanceClock(86400);
    EXPECT_TRUE(isFree());
}

TEST_F(ShopScreensTest, TutorialOpensBoxWithKeys) {
    // Looks for the tutorial's hand on the button that opens a single box; null while the tutorial
    // is not pointing there.
    const auto findFinger = [] {
        return Node("UIShopMain",
                    "sc/m_TransShopGrid/UIShopMainBoxWidget/UIShopMainNormalBoxWidget/"
                    "m_BtnMoneyBuy2/UIyindaoxiaoshou");
    };
    constexpr int kPearls = 1000;
    EnterLobby();
    Unlock(SYSTEMTYPE_SHOP);
    SetCount(Ids::Items::CopperKey, Offer(2002).GetBuyWay(0)->iPrice());
    // Marks other lessons as learned, so that the tutorial can go on to the box.
    for (const auto learned :
         {GuideStepType::SKILL, GuideStepType::UPEQUUP, GuideStepType::EQUIPGEM})
        GuideMgr::Inst().Over(learned);
    SetCount(Ids::Items::Pearl, kPearls);
    UIManager::Instance()->ShowWindow("UIShopMain");
    const engine::Object* finger = nullptr;
    // The lambda stores the pointer and returns it as the condition, so finger is not null after
    // the assertion.
    ASSERT_TRUE(WaitUntil([&] { return finger = findFinger(); }));
    engine::Object* button = finger->Parent();
    UITap::ignoreDuration = 0.5f;
    // Without keys, a tap must neither open a box nor end the lesson. The pearls are there to
    // reveal a purchase that falls back on them.
    SetCount(Ids::Items::CopperKey, 0);
    EXPECT_TRUE(engine::Pointer::Tap(button));
    ASSERT_TRUE(findFinger()) << "no box has been opened yet";
    SetCount(Ids::Items::CopperKey, Offer(2002).GetBuyWay(0)->iPrice());
    Wait(0.5f);
    // The hand covers other buttons.
    const engine::Vec3 hand =
        UIManager::Instance()->GetCamera()->WorldToScreen(finger->Find("tip/hand")->Position());
    // Taps a place on the screen instead of a given button, so the hand itself lies on top. It has
    // to pass the tap on to the button it points at.
    EXPECT_TRUE(engine::Pointer::Tap(engine::Vec2{hand.x, hand.y}));
    EXPECT_TRUE(WaitUntilShown("UICommonAwardTips"));
    EXPECT_EQ(ItemCount(Ids::Items::CopperKey), 0);
    EXPECT_EQ(ItemCount(Ids::Items::Pearl), kPearls);
}

TEST_F(ShopScreensTest, DoubleTapThatOpensThePageBuysNothing) {
    constexpr char kTenBoxes[] =
        "UIShopMain/sc/m_TransShopGrid/UIShopMainBoxWidget/UIShopMainNormalBoxWidget/"
        "m_BtnMoneyBuy3";
    constexpr int kPearls = 1000;
    const auto hasPaid = [] { return ItemCount(Ids::Items::Pearl) < kPearls; };
    EnterLobby();
    Unlock(SYSTEMTYPE_SHOP);
    SetCount(Ids::Items::Pearl, kPearls);
    UITap::ignoreDuration = 0.5f;
    // The hand of the tutorial opens the page, too, and covers offers on some screens.
    Press("UIMainEnter/m_TransBottom/UIHallBottomWidget/ShopPage/m_BtnShop");
    ASSERT_TRUE(WaitUntilShown("UIShopMain"));
    // Follows the opening tap without a pause, as the second half of a double tap would. The same
    // press half a second later has to buy.
    Press(kTenBoxes);
    EXPECT_FALSE(WaitUntil(hasPaid, 0.5f));
    Press(kTenBoxes);
    EXPECT_TRUE(WaitUntil(hasPaid));
}

TEST_F(ShopScreensTest, OpenedFreeBoxShowsWhenNextOneIsFree) {
    // Ends in the middle of a name: adding "NormalBoxWidget/" gives UIShopMainNormalBoxWidget. The
    // two boxes differ in how soon they are free again, hence the two texts.
    const std::string boxes = "sc/m_TransShopGrid/UIShopMainBoxWidget/UIShopMain";
    EnterLobby();
    Unlock(SYSTEMTYPE_SHOP);
    UIManager::Instance()->ShowWindow("UIShopMain");
    ASSERT_TRUE(WaitUntilShown("UIShopMain"));
    for (const auto& [box, text] : {std::pair("NormalBoxWidget/", Texts::FreeTomorrow),
                                    std::pair("PrefectBoxWidget/", Texts::FreeNextWeek)}) {
        const std::string label = boxes + box + "m_TxtNextFree";
        // The label must not be found before the free draw is taken; taking it brings the label
        // up.
        EXPECT_FALSE(Node("UIShopMain", label));
        Press(("UIShopMain/" + boxes + box + "m_BtnMoneyBuy1").c_str());
        EXPECT_TRUE(WaitUntil([&] { return Node("UIShopMain", label) != nullptr; }));
        EXPECT_EQ(TextAt("UIShopMain", label), UIManager::Instance()->GetLanguageByKey(text));
        CloseAnnouncements();
        Wait(1);
    }
}

TEST_F(ShopScreensTest, DoesNotSellAPackThatHasJustReplacedTheChosenOne) {
    constexpr char kBuy[] = "UIShopMain/sc/m_TransShopGrid/UIShopMainLevelGiftWidget/m_BtnBuy",
                   kNext[] = "UIShopMain/sc/m_TransShopGrid/UIShopMainLevelGiftWidget/m_BtnRight";
    constexpr int kFirstPack = 601, kSecondPack = 602, kPearls = 1000;
    const auto priceOf = [](int pack) { return Offer(pack).GetBuyWay(0)->iPrice(); };
    EnterLobby();
    // Wins the stages that the level packs require; the server refuses pack 601 before that.
    Command("unlock_game_level 4");
    SetCount(Ids::Items::Pearl, kPearls);
    UIManager::Instance()->ShowWindow("UIShopMain");
    Wait(1);
    UITap::ignoreDuration = 0.5f;
    Press(kNext);
    // Any change of items refreshes the page, which puts the first pack under a finger aimed at
    // the second. The tap right after it must buy neither.
    SetCount(Ids::Items::Oil, 1);  // the page shows the first pack again
    Press(kBuy);
    Wait(1);
    EXPECT_EQ(ItemCount(Ids::Items::Pearl), kPearls);
    // Here the player turns the page, so the tap that follows counts at once, without a pause.
    Press(kNext);
    Press(kBuy);
    EXPECT_TRUE(
        WaitUntil([&] { return ItemCount(Ids::Items::Pearl) == kPearls - priceOf(kSecondPack); }));
    CloseAnnouncements();
    Wait(1);
    // The second pack is gone, and the page has moved to the first by itself. After a second's
    // wait the tap is accepted, and both prices have been paid.
    Press(kBuy);
    EXPECT_TRUE(WaitUntil([&] {
        return ItemCount(Ids::Items::Pearl) == kPearls - priceOf(kSecondPack) - priceOf(kFirstPack);
    }));
}

TEST_F(ShopScreensTest, DoesNotSellForPearlsWhenTheKeysHaveJustRunOut) {
    constexpr char kOneBox[] =
        "UIShopMain/sc/m_TransShopGrid/UIShopMainBoxWidget/UIShopMainNormalBoxWidget/"
        "m_BtnMoneyBuy2";
    // Offer 2002 has two ways to pay: the first with keys, the second with pearls.
    const int price = Offer(2002).GetBuyWay(1)->iPrice();
    EnterLobby();
    Unlock(SYSTEMTYPE_SHOP);
    SetCount(Ids::Items::Pearl, 3 * price);
    SetCount(Ids::Items::CopperKey, 1);
    UIManager::Instance()->ShowWindow("UIShopMain");
    Wait(1);
    UITap::ignoreDuration = 0.5f;
    // The button changes from keys to pearls just before the tap, which was meant for the key and
    // must cost nothing.
    SetCount(Ids::Items::CopperKey, 0);
    Press(kOneBox);
    Wait(1);
    EXPECT_EQ(ItemCount(Ids::Items::Pearl), 3 * price);

    Press(kOneBox);
    // Lets 60 * 0.02 = 1.2 seconds pass, more than the 0.5 that are ignored. Time since the tap is
    // therefore not enough to stop the next one.
    for (int frame = 0; frame < 60; ++frame) engine::Loop::Step(0.02f);  // a slow answer
    engine::Assets::SetDelay(10);  // the awards cover the page only a few frames later
    ASSERT_TRUE(WaitUntil([=] { return ItemCount(Ids::Items::Pearl) == 2 * price; }));
    // The pearls are already taken, but the awards are still loading and do not cover the button.
    // This tap must not buy a second box.
    Press(kOneBox);
    Wait(1);
    EXPECT_EQ(ItemCount(Ids::Items::Pearl), 2 * price) << "bought again before the awards appeared";
}

TEST_F(ShopScreensTest, IgnoresTapsWhenOffersHaveJustMovedThePage) {
    constexpr int kPearls = 1000;
    EnterLobby();
    Command("unlock_game_level 4");
    SetCount(Ids::Items::Pearl, kPearls);
    UITap::ignoreDuration = 0.5f;
    // Empties the offers, so they arrive while the page is already showing and push its contents
    // about.
    PlayerDataMgr::GetDataMgr<ShopDataMgr>()->OnClean();  // the lists have not arrived yet
    UIManager::Instance()->ShowWindow("UIShopMain");
    ASSERT_TRUE(WaitUntil([] { return engine::Object::FindActive("UIShopMainLevelGiftWidget"); }));
    // The first tap comes right after that move and costs nothing; the second, a second later,
    // pays for pack 601.
    for (const int pearls : {kPearls, kPearls - Offer(601).GetBuyWay(0)->iPrice()}) {
        Press("UIShopMainLevelGiftWidget/m_BtnBuy");
        Wait(1);
        EXPECT_EQ(ItemCount(Ids::Items::Pearl), pearls);
    }
}

TEST_F(ShopScreensTest, HidesOffersThatAreNewerThanTheClient) {
    constexpr int kNewOffer = 99999, kPearls = 1000;
    EnterLobby();
    Unlock(SYSTEMTYPE_SHOP);
    SetCount(Ids::Items::Pearl, kPearls);
    UIManager::Instance()->ShowWindow("UIShopMain");
    ASSERT_TRUE(WaitUntil([] { return engine::Object::FindActive("UIShopMainGoldWidget"); }));
    // Sends a list of two offers in place of the server: the given one, then 202. The unknown
    // offer is marked as free, so it would light the red dot if the client counted it.
    const auto deliver = [this](int first) {
        proto::S2cFetchShopListRsp offers;
        offers.shop_sheet = static_cast<int32_t>(ShopSheet::SHOPSHEET_COIN);
        for (const int id : {first, 202}) {
            proto::ShopItem& offer = offers.items.emplace_back();
            offer.ID = id;
            offer.BuyWay.emplace_back().MoneyType = static_cast<int32_t>(
                id == kNewOffer ? MoneyType::MONEYTYPE_FREE : MoneyType::MONEYTYPE_DIAMOND);
        }
        Deliver(offers);
    };
    deliver(201);
    UIManager::Instance()
        ->GetInterface("UIShopMain")
        ->GetInChildren<engine::ScrollView>()
        ->SetVerticalPosition(0);
    Wait(1);
    UITap::ignoreDuration = 0.5f;
    // Replaces 201 by an id without a row in the client's tables. Its entry is hidden, and 202
    // moves to where 201 was.
    deliver(kNewOffer);
    const auto& entries =
        Node("UIShopMain", "sc/m_TransShopGrid/UIShopMainGoldWidget/m_TransContent")->Children();
    ASSERT_EQ(entries.size(), 2u);
    EXPECT_FALSE(entries[0]->IsActive());
    EXPECT_TRUE(entries[1]->IsActive());
    const ShopDataMgr& shop = *PlayerDataMgr::GetDataMgr<ShopDataMgr>();
    EXPECT_FALSE(shop.IsVisiableRedpoint(ShopSheet::SHOPSHEET_COIN)) << "nothing to claim";

    const int price = Offer(202).GetBuyWay(0)->iPrice();
    for (const int pearls : {kPearls, kPearls - price}) {
        EXPECT_TRUE(engine::Pointer::Tap(entries[1]->Find("m_BtnBuy")));
        Wait(1);
        EXPECT_EQ(ItemCount(Ids::Items::Pearl), pearls) << "the first tap was meant for offer 201";
    }
}

TEST_F(ShopScreensTest, ReconnectDoesNotScrollThePage) {
    EnterLobby();
    Unlock(SYSTEMTYPE_SHOP);
    UIManager::Instance()->ShowWindow("UIShopMain");
    Wait(1);
    auto* list =
        UIManager::Instance()->GetInterface("UIShopMain")->GetInChildren<engine::ScrollView>();
    // Scrolls to the end first; at the top, a page that jumps back to its start would go
    // unnoticed.
    list->SetVerticalPosition(0);
    const engine::Object* entry = engine::Object::FindActive("UIShopMainGoldWidget");
    const float height = entry->Position().y;
    NetMgr::Instance()->ProcessLogicSocketError(1);
    ASSERT_TRUE(WaitUntil([this] { return CountInLog("reconnect:1") == 1; }));
    // Leaves time for the offers to arrive again, as rebuilding the page is what could move it.
    Wait(2);
    EXPECT_NEAR(entry->Position().y, height, 0.01f);
}

TEST_F(ShopScreensTest, ShopRedDotStaysUntilFreeOfferIsTaken) {
    EnterLobby();
    Unlock(SYSTEMTYPE_SHOP);
    // A fresh login, in which the shop window is never opened: the dot has to appear in the lobby
    // without it.
    RestartClientAndServer();
    EnterLobby();
    const auto hasDot = [] {
        const auto* dot =
            UIManager::Instance()
                ->GetInterface("UIMainEnter")
                ->Find("m_TransBottom/UIHallBottomWidget/ShopPage/m_TransShopRedParent/UIRedPoint");
        // The dot may be missing altogether or merely inactive; both count as no dot.
        return dot && dot->IsActive();
    };
    EXPECT_TRUE(WaitUntil(hasDot, 1));
    ShopDataMgr& shop = *PlayerDataMgr::GetDataMgr<ShopDataMgr>();
    const ShopData& glass = *shop.GetShopDataByShopType(ShopSheet::SHOPSHEET_MATERIAL)->front();
    // Takes the free offer through the data manager, so the dot has to react to the data and not
    // to a window.
    EXPECT_TRUE(shop.BuyShopItem(glass, &glass.shopBuyWay[0], 1, false, true));
    EXPECT_TRUE(WaitUntil([&] { return !hasDot(); }, 1));
}

TEST_F(ShopScreensTest, ServerRejectsInvalidPurchases) {
    EnterLobby();
    const auto gold = ItemCount(Ids::Items::Gold), pearls = ItemCount(Ids::Items::Pearl);
    // Sends the request directly, past the checks of the shop windows, so the server itself has to
    // refuse it. The notice is destroyed each time; otherwise the next wait would be met by the
    // old one.
    const auto ask = [&](int id, int count, int money) {
        proto::C2sBuyShopItemReq request;
        request.id = id;
        request.count = count;
        request.money_type = money;
        NetMgr::PacketAndSendLogic(request);
        EXPECT_TRUE(WaitUntilShown("UICommonTips")) << id << " " << count;
        UIManager::Instance()->DestroyWindow("UICommonTips");
        Wait(0.1f);
    };
    ask(201, 0, 3);    // an amount of 0
    ask(201, 1, 14);   // for free
    ask(201, 100, 3);  // more than the player can pay
    ask(601, 1, 3);    // before the stage is won
    ask(77777, 1, 3);  // unknown
    // One more than the limit allows: even an offer that costs nothing has to be refused then.
    ask(kFreeOil, Offer(kFreeOil).nLimitCount() + 1, 14);
    EXPECT_EQ(ItemCount(Ids::Items::Gold), gold);
    EXPECT_EQ(ItemCount(Ids::Items::Pearl), pearls);
}

}  // namespace
