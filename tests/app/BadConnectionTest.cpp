/*
 * Checks that what a player does counts exactly once, however the connection fails: cut after any
 * packet, cut just before the action, or slow. The client talks to a relay in front of the server,
 * and tests set the relay's packetsLeft and delay to disturb it. Most checks run over a common
 * list of actions, which compare an amount before and after. Tests that slow down the relay set
 * its delay back to 0 before they need a quick answer.
 */
#include "app/StagePlayer.h"
#include "app/developer/GMCmd.h"
#include "net/LogicNetMgr.h"
#include "net/Relay.h"
#include "player/MailDataMgr.h"
#include "player/MatchDataMgr.h"
#include "player/ShopDataMgr.h"
#include "tables/Ids.h"
#include "tables/RowOf.h"
#include "tables/growth/Economy.h"
#include "tables/growth/Recharge.h"
#include "tables/growth/Shop.h"

namespace {

using Ids::Items;
using MobaResDBMeta::MoneyType;

/// A player with many possessions, and a bad connection to the server.
class BadConnectionTest : public StagePlayer {
  protected:
    // Each round with a claim uses up one letter, so kLetters has to exceed the rounds of the
    // longest test.
    static constexpr int kLetters = 30, kLastLevel = 10, kCard = 1201;
    static constexpr auto kGold = ShopDataMgr::ShopSheet::SHOPSHEET_COIN;

    // Prepares the account before the player enters the lobby, as the login brings the data to the
    // client. The address override leads the client to the relay's port instead of the server's.
    BadConnectionTest() {
        UIServersListConfig::AddressOverrides = {{"127.0.0.1", relay.Port()}};
        Begin();
        proto::PlayerData player;
        player.name = "Mira";
        player.level = kLastLevel;  // the last level: wins always bring the same
        for (const auto money : {MoneyType::MONEYTYPE_PASSCARD_VIGOR, MoneyType::MONEYTYPE_DIAMOND})
            player.wallet.push_back({{}, static_cast<int32_t>(money), 100'000});
        server.accounts.Add(UIMainContext::AccountID, player);
        const auto now = static_cast<int32_t>(engine::Clock::UnixTime());
        standin::ServerData serverData;
        for (int id = 1; id <= kLetters; ++id)
            serverData.letters.push_back({id, 2, now, false, false, {{Items::Glass, 1}}, {}});
        server.accounts.Save(player, serverData);
        EnterLobby();
    }
    void StepServer() override {
        relay.Step();
        server.Step();
    }

    /// An action that changes the player's possessions by the same amount each time.
    struct Action {
        // `prepare` brings the game to where `act` is possible, and is not measured. `amount` has
        // to grow with the action, so whatever is spent is counted as a negative number: going
        // from 500 to 490 pearls is a gain of 10.
        const char* name;
        std::function<void()> prepare, act;
        std::function<int()> amount;
        int gain;
    };
    // Does nothing in the lobby. Otherwise a battle is running, and it is won first, because the
    // way back leads over the result window.
    void ReturnToLobby() {
        if (IsInLobby()) return;
        Win();
        ASSERT_TRUE(WaitUntilShown("UIBattleResult", 20)) << Log();
        Wait(1);
        Press("UIBattleResult/Bg/m_GoNormalLevel/m_BtnBackHall");
        ASSERT_TRUE(WaitUntil(IsInLobby)) << Log();
        CloseAnnouncements();
    }
    /// Breaks the connection and waits for the next one, whose login is not answered yet.
    void Reconnect() {
        const auto isConnected = [] {
            return NetMgr::Instance()->GetLogicNetMgr()->IsLogicNetConnectSucc();
        };
        relay.packetsLeft = 0;
        // The loss has to be seen first. Otherwise the next wait would end at once, with the old
        // connection.
        ASSERT_TRUE(WaitUntil([&] { return !isConnected(); }));
        ASSERT_TRUE(WaitUntil(isConnected));
    }
    /// Starts a stage, with several attempts if necessary.
    void StartStage() {
        for (int tap = 0; tap < 3 && !IsFighting(); ++tap) {
            PlayerDataMgr::GetDataMgr<MatchDataMgr>()->OnC2sZelvoStartGameReq(
                1, MobaResDBMeta::BattleLevelType::LEVEL_MAIN);
            WaitUntil(IsFighting, 20);
        }
        ASSERT_TRUE(IsFighting()) << Log();
    }
    static void Win() { GMCmd::ExecuteCmd("BattleResult", {{1}}); }
    // Buys the first gold offer in its first way of payment. The offers must have been fetched, as
    // the list is null before. Actions() takes the price from offer 201, so that has to be the
    // first one.
    void Buy() {
        auto& shop = *PlayerDataMgr::GetDataMgr<ShopDataMgr>();
        const ShopData& offer = *shop.GetShopDataByShopType(kGold)->front();
        shop.BuyShopItem(offer, &offer.shopBuyWay.front(), 1, false, true);
    }
    void FetchOffers() {
        auto& shop = *PlayerDataMgr::GetDataMgr<ShopDataMgr>();
        shop.OnC2sFetchMainShopListReq();
        ASSERT_TRUE(WaitUntil([&] { return shop.GetShopDataByShopType(kGold) != nullptr; }));
    }
    void Claim() { PlayerDataMgr::GetDataMgr<MailDataMgr>()->OnFetchMailReq(m_Letter); }
    std::vector<Action> Actions() {
        return {
            {"a win", [this] { ReturnToLobby(), StartStage(); }, Win,
             [] { return ItemCount(Items::Experience); }, 60},
            {"a purchase", [this] { FetchOffers(); }, [this] { Buy(); },
             [] { return -ItemCount(Items::Pearl); },
             RowOf<ResShopDescExport>(201)->GetBuyWay(0)->iPrice()},
            {"a claim", [this] { ++m_Letter; }, [this] { Claim(); },
             [] { return ItemCount(Items::Glass); }, 1},
            {"an order", [] {},
             [] { PlayerDataMgr::GetDataMgr<ShopDataMgr>()->OnC2sRechargeReq(kCard); },
             [] { return PlayerDataMgr::GetDataMgr<ShopDataMgr>()->GetTotalRecharge(); },
             RowOf<ResRechargeDescExport>(kCard)->iPrice()},
        };
    }

    // Declared here so that it exists before the constructor's body asks for its port. The server
    // belongs to the base class and is there even earlier.
    Relay relay{server.Port()};

  private:
    int m_Letter = 0;
};

TEST_F(BadConnectionTest, ActionsCountOnceWhereverTheConnectionBreaks) {
    // Starting a stage is not in Actions(): the client refuses it over the slow connections of
    // other tests.
    std::vector<Action> actions = Actions();
    actions.push_back({"a start", [this] { ReturnToLobby(); }, [this] { StartStage(); },
                       [] { return -ItemCount(Items::Oil); }, 6});
    // Breaks the connection one packet later in each round, until an action gets through with
    // packets to spare. If rounds 0, 1 and 2 break and round 3 does not, `breaks` ends at 4, which
    // just passes the last check. That check makes sure that the relay did interrupt each action
    // several times.
    for (const Action& action : actions) {
        int breaks = 0;
        for (bool isBroken = true; isBroken && !HasFailure(); ++breaks) {
            action.prepare();
            Wait(0.5f);
            const int before = action.amount();
            relay.packetsLeft = breaks;
            action.act();
            EXPECT_TRUE(WaitUntil([&] { return action.amount() != before; }, 30)) << Log();
            // The relay's counter is below 0 once it has cut the connection. It is read before the
            // reset, which keeps the following wait free of breaks.
            isBroken = relay.packetsLeft < 0;
            relay.packetsLeft = -1;
            // The amount has already changed, but a repeat that counts twice may come later, above
            // all after a break.
            Wait(isBroken ? 8 : 3);
            EXPECT_EQ(action.amount(), before + action.gain) << action.name << ", break " << breaks;
        }
        EXPECT_GT(breaks, 3) << action.name;
    }
}

TEST_F(BadConnectionTest, ActionsRightAfterReconnectCountOnce) {
    for (const Action& action : Actions()) {
        action.prepare();
        Wait(0.5f);
        const int before = action.amount();
        // The delay keeps the login unanswered when Reconnect() returns, so the action falls into
        // the gap between connection and login.
        relay.delay = 0.1;
        Reconnect();
        action.act();
        Wait(4);
        EXPECT_EQ(action.amount(), before + action.gain) << action.name;
        relay.delay = 0;
    }
}

TEST_F(BadConnectionTest, SpinnerCoversTheLobbyUntilTheLoginIsAnswered) {
    relay.delay = 0.2;
    Reconnect();
    const auto isCovered = [] { return Node("UIWaitTips", "m_GoBack") != nullptr; };
    EXPECT_TRUE(isCovered());
    Wait(2);
    EXPECT_FALSE(isCovered());
}

TEST_F(BadConnectionTest, LostPurchaseIsSentAgainAlthoughOilWasRefilled) {
    constexpr int kFull = 100, kMoreThanFull = 120;
    FetchOffers();
    // Oil is refilled by one, but only below 100: 5 becomes 6, 99 becomes 100, and 120 stays.
    for (const auto& [before, after] :
         {std::pair{5, 6}, {kFull - 1, kFull}, {kMoreThanFull, kMoreThanFull}}) {
        SetCount(Items::Oil, 5);  // the next refill now has a time
        SetCount(Items::Oil, before);
        // Stops two seconds before the refill, so that it happens between the lost purchase and
        // its repetition.
        AdvanceClock(UIMainContext::curVigorNextRestoreTime - engine::Clock::UnixTime() - 2);
        const int pearls = ItemCount(Items::Pearl);
        relay.packetsLeft = 0;
        Buy();
        EXPECT_TRUE(WaitUntil([&] { return ItemCount(Items::Pearl) < pearls; })) << before;
        EXPECT_EQ(ItemCount(Items::Oil), after);
    }
}

TEST_F(BadConnectionTest, DoubleTapsOverASlowConnectionCountOnce) {
    for (const Action& action : Actions()) {
        action.prepare();
        relay.delay = 0.4;
        Wait(8);  // enough for the client to notice
        EXPECT_TRUE(NetMgr::Instance()->GetLogicNetMgr()->IsNetworkDelay());
        const int before = action.amount();
        for (int tap = 0; tap < 2; ++tap) {
            // The second tap comes 0.6 s after the first, while the connection is still slow.
            action.act();
            Wait(0.6f);
        }
        Wait(4);
        EXPECT_EQ(action.amount(), before + action.gain) << action.name;
        relay.delay = 0;
    }
    const engine::Object* rewards = engine::Object::FindActive("m_TransResoultRewardContent");
    ASSERT_TRUE(rewards);
    EXPECT_GT(rewards->ChildCount(), 0);
}

TEST_F(BadConnectionTest, LateResultDoesNotReplaceTheChosenStage) {
    Command("unlock_game_level 3");
    StartStage();
    // Holds back the result of stage 1 until the player is in the lobby again and has chosen
    // another stage. The result must not move that choice, so the next battle is in stage 2.
    relay.delay = 4;
    ReturnToLobby();
    Press("UIHallSelectLevelNodeWidget/m_BtnLeftLevel");
    relay.delay = 0;
    ASSERT_TRUE(WaitUntilShown("UICommonAwardTips")) << Log();
    CloseAnnouncements();
    Wait(8);  // until the client notices that the connection is fast again
    Press("UIHallSelectLevelNodeWidget/m_BtnStartGame");
    ASSERT_TRUE(WaitUntil(IsFighting, 20)) << Log();
    EXPECT_EQ(BattleExport::GetInstance()->GetBattleLevelID(), 2);
}

TEST_F(BadConnectionTest, LateResultOfAFloorOpensTheNextOne) {
    UIManager::Instance()->ShowWindow("UIAbyssMain");
    Wait(0.5f);
    Press("m_BtnChange");
    ASSERT_TRUE(WaitUntil(IsFighting, 20)) << Log();
    // Set only after the battle has begun, so the start is quick and just the result is late.
    // Until it arrives, the floor must not be marked as passed.
    relay.delay = 4;
    Win();
    ASSERT_TRUE(WaitUntilShown("UIBattleResult", 20)) << Log();
    Wait(1);
    Press("UIBattleResult/Bg/m_GoAbyssLevel/m_BtnAbyssBackHall");
    ASSERT_TRUE(WaitUntilShown("UIAbyssMain", 20)) << Log();
    EXPECT_FALSE(engine::Object::FindActive("m_GoIsPassed"));
    relay.delay = 0;
    ASSERT_TRUE(WaitUntilShown("UICommonAwardTips")) << Log();
    EXPECT_TRUE(engine::Object::FindActive("m_GoIsPassed")) << "the won floor is offered again";
}

}  // namespace
