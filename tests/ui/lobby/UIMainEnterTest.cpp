/*
 * Plays the lobby as a logged-in player and checks its top bar, bottom tabs and the windows that
 * it opens by itself or on a tap. The fixture enters the lobby with fixed amounts of money and
 * experience, which the expected texts are derived from. Tests then change the state through
 * commands, unlocks, server messages or the clock and read the nodes of the window again. Since
 * several flags and clocks are global, the order of the steps within a test matters.
 */
#include "ui/lobby/UIMainEnter.h"

#include "app/PlayingClient.h"
#include "engine/assets/Assets.h"
#include "engine/controls/Slider.h"
#include "engine/device/Application.h"
#include "engine/device/Screen.h"
#include "engine/drawing/Camera.h"
#include "net_messages/Items.h"
#include "player/AccountDataMgr.h"
#include "player/FirstRechargeDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "session/LogicCoreBehavior.h"
#include "session/UIMainContext.h"
#include "tables/Ids.h"
#include "tables/RowOf.h"
#include "tables/growth/Economy.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/dialogs/UITipsQueueMgr.h"

using MobaResDBMeta::MoneyType;

namespace {

// Both end with a slash, so a node's path can be appended directly.
constexpr char kTop[] = "m_TransTop/UIHallTopWidget/";
constexpr char kBottom[] = "m_TransBottom/UIHallBottomWidget/";

/// The lobby of an existing player.
class UIMainEnterTest : public PlayingClient {
  protected:
    // The login reply carries money and experience in the same wallet list, so each amount is an
    // entry with its own type.
    UIMainEnterTest() {
        proto::PlayerData player;
        player.name = "Mira";
        player.level = 2;
        const auto give = [&player](MoneyType type, int32_t num) {
            proto::MoneyData& money = player.wallet.emplace_back();
            money.money_type = static_cast<int32_t>(type);
            money.num = num;
        };
        give(MoneyType::MONEYTYPE_GOLD, 12345);
        give(MoneyType::MONEYTYPE_EXP, 50);
        give(MoneyType::MONEYTYPE_PASSCARD_VIGOR, 6);
        EnterLobby(player);
    }

    // Returns once the login screen is reached, so a test can enter the lobby again straight
    // afterwards.
    void LogOut() {
        LogicCoreBehavior::instance->DoBackToLogin();
        ASSERT_TRUE(WaitUntil(IsAtLogin)) << Log();
    }

    static engine::Object* Node(const std::string& path) {
        return UIManager::Instance()->GetInterface("UIMainEnter")->Find(path);
    }
    static std::string TopText(const char* path) {
        return Node(std::string(kTop) + path)->Get<engine::Text>()->GetText();
    }
    static bool IsLocked(const char* lock) { return Node(std::string(kBottom) + lock)->IsActive(); }
    // Waits for the tip first, because its text can be read only while the window exists.
    std::string Tip() {
        EXPECT_TRUE(WaitUntilShown("UICommonTips"));
        return TextAt("UICommonTips", "m_TransNode/m_TransTipsContent/m_TxtMsg");
    }
    void PressShop() { Press("UIMainEnter/m_TransBottom/UIHallBottomWidget/ShopPage/m_BtnShop"); }
};

TEST_F(UIMainEnterTest, ShowsPlayerNameLevelAndCurrency) {
    EXPECT_EQ(TopText("Account/PlayerNameBg/m_TxtPlayerName"), "Mira");
    EXPECT_EQ(TopText("Account/PlayerLevelBg/m_TxtPlayerLevel"), "2");
    // 万 stands for ten thousand: 12345 gives 1.2345, shown with one decimal.
    EXPECT_EQ(TopText("UICurrencyBarWidgetArray/gold/m_TxtValue"), "1.2万");
    const auto* exp =
        Node(std::string(kTop) + "Account/PlayerNameBg/m_SliderPlayerExp")->Get<engine::Slider>();
    // Level 2 needs 200 experience, of which the player has 50. The slider is kept and read again
    // below, so the bar has to update in place.
    EXPECT_FLOAT_EQ(exp->Value(), 50 / 200.0f);

    Command("add_item 1 180");  // experience
    EXPECT_EQ(TopText("Account/PlayerLevelBg/m_TxtPlayerLevel"), "3");
    // 50 + 180 = 230 experience; 200 are spent on reaching level 3, and 30 of the next 300 remain.
    EXPECT_FLOAT_EQ(exp->Value(), 30 / 300.0f);
    Command("add_item 3 100000");
    // 12345 + 100000 = 112345, which is 11.2 times ten thousand.
    EXPECT_EQ(TopText("UICurrencyBarWidgetArray/gold/m_TxtValue"), "11.2万");
}

TEST_F(UIMainEnterTest, OpensOnlyUnlockedPages) {
    EXPECT_TRUE(IsLocked("ShopPage/m_TransShopLock"));
    PressShop();
    const auto* shop = RowOf<ResGuideUnLockSystemDescExport>(static_cast<int>(SYSTEMTYPE_SHOP));
    // Takes the stage number from the table, so the test still holds when the unlock level is
    // changed there.
    EXPECT_EQ(Tip(), engine::Format("通过第 {0} 关后开启", shop->chUnLockPassLevel()));
    EXPECT_FALSE(IsShown("UIShopMain"));
    EXPECT_TRUE(IsShown("UIHallLevelMain"));

    // Asks for the locked page directly, without its tab. The lobby must fall back to the battle
    // page.
    UIManager::Instance()->ShowWindow("UIMainEnter", SYSTEMTYPE_SHOP);
    EXPECT_TRUE(Node(std::string(kBottom) + "BattlePage/m_GoBattleSelect")->IsActive());

    Unlock(SYSTEMTYPE_SHOP);
    EXPECT_FALSE(IsLocked("ShopPage/m_TransShopLock"));
    EXPECT_TRUE(IsLocked("CityPage/m_TransCityLock"));
    PressShop();
    EXPECT_FALSE(IsShown("UIHallLevelMain"));
    // The reference lowers the engine's own counter after each wait, until no kept frame is left.
    // The shop must be visible by then.
    for (int& kept = engine::Screen::keptFrames; kept > 0; --kept) Wait(0.02f);
    EXPECT_TRUE(IsShown("UIShopMain")) << "the player sees the harbour without a page";
    EXPECT_FALSE(Node("m_TransTop")->IsActive());
    EXPECT_TRUE(Node(std::string(kBottom) + "ShopPage/m_GoShopSelect")->IsActive());
}

TEST_F(UIMainEnterTest, ReportsScreenThatFailsToLoad) {
    // Damages the prefab before the press, so that loading it for this window fails and the player
    // gets a tip instead.
    engine::Files::Write(content + "/Assets/Res/UI/Prefab/UIPersonMain.prefab", "damaged");
    Press("UIMainEnter/m_TransTop/UIHallTopWidget/Account/TouXiang/m_BtnTouXiang");
    EXPECT_EQ(Tip(), "暂未开放");
}

TEST_F(UIMainEnterTest, ShowsWhyServerRefusesStageStart) {
    // Makes the server refuse the coming request with this reason, which the client translates
    // into the tip below.
    server.faults.refusal = "ErrNotOpen";
    Press("UIHallLevelMain/UIHallSelectLevelNodeWidget/m_BtnStartGame");
    EXPECT_EQ(Tip(), "暂未开放");
}

TEST_F(UIMainEnterTest, OffersTheFirstRechargeOnceADayAndAfterALostStage) {
    // An empty window is enough here, as the test asks just whether it is opened.
    engine::Files::Write(content + "/Assets/Res/UI/Prefab/UI1stCharge.prefab",
                         "<node><UIWindowEmpty/></node>");
    // Closes the window after looking, so that the next call cannot see the previous offer.
    const auto isOffered = [&] {
        const bool isShown = WaitUntilShown("UI1stCharge", 0.3f);
        UIManager::Instance()->DisableWindow("UI1stCharge");
        return isShown;
    };
    const auto isOfferedAgain = [&] {
        UIManager::Instance()->ShowWindow("UIMainEnter");
        return isOffered();
    };
    // Both flags are set, but the feature is still locked, so nothing is offered and the flags
    // stay for the steps below.
    UIMainContext::bFirstLockCharge = UIMainContext::bLastBattleLose = true;
    EXPECT_FALSE(isOfferedAgain());

    Unlock(SYSTEMTYPE_FIRSTCHARGE);
    // The first offer is the daily one, the second uses up the flags for the lost stage, and the
    // third call finds neither.
    EXPECT_TRUE(isOfferedAgain());
    EXPECT_TRUE(isOfferedAgain());  // for the lost stage
    EXPECT_FALSE(isOfferedAgain());
    UIMainContext::bLastBattleLose = true;
    // A lost stage alone brings no further offer on the same day; it takes bFirstLockCharge as
    // well, which is set next.
    EXPECT_FALSE(isOfferedAgain());
    UIMainContext::bFirstLockCharge = true;
    EXPECT_TRUE(isOfferedAgain());
    // A day later the daily offer is due again without setting a flag.
    engine::Clock::SetUnixTime(engine::Clock::UnixTime() + 24 * 3600);
    EXPECT_TRUE(isOfferedAgain());

    // A bought pack whose login day 9 lies past its award days leaves nothing to collect, so
    // neither the red point nor the offer may appear, even with the flag set.
    proto::S2cLoginRsp finished;
    proto::AccumulateLoginDayGiftData& pack =
        finished.Data.Mutable().accumulate_login_day_gift.emplace_back();
    pack.grade = 1;
    pack.is_buy = true;
    pack.login_day = 9;
    pack.award_day = {1, 2, 2, 7, 3};
    auto& packs = *PlayerDataMgr::GetDataMgr<FirstRechargeDataMgr>();
    packs.OnInit(finished);
    EXPECT_FALSE(packs.IsVisiableRedPoint());
    UIMainContext::bFirstLockCharge = true;
    EXPECT_FALSE(isOfferedAgain());
}

TEST_F(UIMainEnterTest, ShowsLevelUpUntilTapped) {
    TipsParam tips{.tipsType = TipsType::TIPS_PLAYERUP, .tipsPath = "UILevelUp"};
    tips.levelUpParam.level = 12;
    // The window is opened by the queue of tips and not by the test, hence the wait.
    UIManager::Instance()->GetUITipsQueueMgr()->Enqueue(tips);
    ASSERT_TRUE(WaitUntilShown("UILevelUp"));
    const engine::Object* window = UIManager::Instance()->GetInterface("UILevelUp");
    const auto* level = window->Find("chuangkou/center/huizhang/m_TxtPlayerLv");
    EXPECT_EQ(level->Get<engine::Text>()->GetText(), "12");
    engine::Pointer::Tap({static_cast<float>(engine::Screen::Width()) / 2, 100});  // anywhere
    EXPECT_FALSE(IsShown("UILevelUp"));
}

TEST_F(UIMainEnterTest, ShowsUnknownRewardAsEmptySlot) {
    proto::S2cSyncItemsData rewards;
    // No item has this number, so the cell must cope without a table row and hide its marks.
    rewards.items.emplace_back().tid = 99999;  // from a newer server
    Deliver(rewards);
    // Looks the cell up on each call, so it serves both as the condition to wait for and as access
    // to the cell.
    const auto findCell = [] { return engine::Object::FindActive("UICommonRewardItem"); };
    ASSERT_TRUE(WaitUntil(findCell));
    for (const char* mark : {"m_GoHasRewardMask", "m_GoLock", "m_GoCanRewardEffect"})
        EXPECT_FALSE(findCell()->Find(mark)->IsActive()) << mark;
}

TEST_F(UIMainEnterTest, LobbySceneMatchesWindowSize) {
    // One tall and one wide format, so that both directions of scaling are covered.
    for (const auto& [width, height] : {std::pair{750, 1624}, {1600, 900}}) {
        engine::Screen::SetResolution(width, height);
        // A step of zero length lets the scene adapt to the new size without any time passing.
        engine::Loop::Step(0);
        EXPECT_EQ(engine::Object::FindActive("LobbyScene")->Box()->Size(), Node("")->Box()->Size());
    }
}

TEST_F(UIMainEnterTest, ReturnsToLobbyAfterLongTimeInBackground) {
    engine::Application::OnFocus().Raise(false);
    // Moves the clock instead of waiting; 300.1 is long enough for the lobby to be loaded again.
    engine::Clock::SetRealTime(engine::Clock::RealTime() + 300.1);
    engine::Application::OnFocus().Raise(true);
    // The old lobby has to disappear first, or the next wait would succeed on it at once.
    ASSERT_TRUE(WaitUntil([] { return !IsInLobby(); }));
    EXPECT_TRUE(WaitUntil([] { return IsShown("UIHallLevelMain") && !IsShown("UICommonLoading"); }))
        << Log();
}

TEST_F(UIMainEnterTest, KeepsLobbyWindowsLoadedUntilLogout) {
    const auto copies = [] {
        return engine::Assets::CountOf("Assets/Res/UI/Prefab/UIActivityMain.prefab");
    };
    // The window is loaded along with the lobby, before anyone opens it. One copy after the second
    // login shows that none was left over or added twice.
    EXPECT_EQ(copies(), 1);
    LogOut();
    EXPECT_EQ(copies(), 0);
    EnterLobby();
    EXPECT_EQ(copies(), 1);
}

TEST_F(UIMainEnterTest, ShowsRedDotAndTutorialFingerForSkillUpgrade) {
    const auto isMarkedWith = [](const char* mark) {
        const engine::Object* node = Node(std::string(kBottom) + mark);
        // The mark may not exist until it is first needed, so a missing node counts as hidden.
        return node && node->IsActive();
    };
    constexpr char kDot[] = "SkillIPage/m_TransSkillRedParent/UIRedPoint";
    constexpr char kFinger[] = "SkillIPage/m_BtnSkill/m_TransSkillGuideParent/UIyindaoxiaoshou_up";
    EXPECT_FALSE(isMarkedWith(kDot) || isMarkedWith(kFinger)) << "locked";
    // The money comes before the unlock, so the unlock alone has to make both marks appear.
    for (const int money : {Ids::Items::Gold, Ids::Items::Glass})
        SetCount(money, 1000);  // enough to upgrade a skill
    Unlock(SYSTEMTYPE_SKILL);
    EXPECT_TRUE(isMarkedWith(kDot));
    EXPECT_TRUE(isMarkedWith(kFinger)) << "the stage may be counted after the lobby has opened";
    SetCount(Ids::Items::Glass, 0);
    EXPECT_FALSE(isMarkedWith(kDot)) << "gold alone is not enough";
    // On some pages, the hand covers an expensive button above the tab.
    const engine::Object* hand = Node(std::string(kBottom) + kFinger + "/tip/hand");
    // Converts a point 25 below the hand's origin to screen coordinates, to tap on the picture of
    // the hand itself.
    const engine::Vec3 wrist =
        UIManager::Instance()->GetCamera()->WorldToScreen(hand->PointToWorld({0, -25}));
    EXPECT_TRUE(engine::Pointer::Tap(engine::Vec2{wrist.x, wrist.y}));
    // The tap must take effect through the hand and end the tutorial step.
    EXPECT_TRUE(WaitUntil([&] { return !isMarkedWith(kFinger); }));
}

}  // namespace
