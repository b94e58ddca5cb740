/*
 * Kills server processes at random moments and checks that confirmed actions are kept, while an
 * unconfirmed one is either done or not done. An undisturbed run first records what a player owns
 * before and after each action of a fixed list. Later runs repeat the list for new players,
 * continue after a kill with another server on the same database, and compare the inventory at
 * login with the recorded one. Both parts must use the same list, because a position in it is also
 * the index of the expected inventory.
 */
#include <gmock/gmock.h>

#include <chrono>
#include <functional>
#include <map>
#include <random>
#include <vector>

#include "TemporaryFolder.h"
#include "net_messages/Cards.h"
#include "net_messages/Payment.h"
#include "net_messages/Shop.h"
#include "net_messages/Social.h"
#include "net_messages/Stage.h"
#include "standin-server/Accounts.h"
#include "standin-server/Client.h"
#include "standin-server/ElapsedTime.h"
#include "standin-server/ServerProcess.h"
#include "tables/Enumerations.h"
#include "tables/Ids.h"
#include "tables/growth/Economy.h"
#include "tables/lobby/PassCards.h"

using namespace proto::client;
using namespace proto::server;
using MobaResDBMeta::MoneyType;
using standin::FindOrAdd;

namespace {

constexpr int kRounds = 10;  // as many as the pass has levels

/// An action of the player. False when the server is gone before it has answered.
using PlayerAction = std::function<bool(Client&)>;

template <class Reply, class Request>
PlayerAction RequestAction(const Request& request) {
    // The request is captured by value, so that the action can be repeated for later players. True
    // means that a reply came, even if that reply was a refusal.
    return [=](Client& client) {
        client.Send(request);
        return client.Await<Reply>().has_value();
    };
}

/// The goods are delivered a second later.
bool Pay(Client& client) {
    C2sPayReq pearls;
    pearls.pay_id = 1001;
    client.Send(pearls);
    const auto order = client.Await<S2cPayRsp>();
    // The receipt goes into the folder that ServerProcess passes to its server. Without an order
    // id nothing is paid, and losing either reply counts as unanswered.
    const engine::PaymentReceipts paid(engine::Files::PersistentFolder());
    return order && paid.Add(order->order_id) && client.Await<S2cSyncTotalRecharge>();
}

std::vector<PlayerAction> ActionsOfAnEvening() {
    std::vector<PlayerAction> actions = {&Pay};
    // Five actions a round and one payment make 1 + 10 * 5 = 51 actions. A start must precede its
    // win, and the round selects the letter and the pass level, so that neither is claimed twice.
    for (int32_t round = 1; round <= kRounds; ++round) {
        C2sFetchMailReq letter;
        letter.mail_id = round;
        actions.push_back(RequestAction<S2cFetchMailRsp>(letter));
        C2sBuyShopItemReq gold;
        gold.id = 201;
        gold.count = 1;
        gold.money_type = static_cast<int32_t>(MoneyType::MONEYTYPE_DIAMOND);
        actions.push_back(RequestAction<S2cBuyShopItemRsp>(gold));
        C2sZelvoStartGameReq start;
        start.stage_type = start.level_id = 1;
        actions.push_back(RequestAction<S2cZelvoStartGameRsp>(start));
        C2sZelvoGameOverReq win;
        win.stage_type = win.cur_level_id = 1;
        win.win = true;
        actions.push_back(RequestAction<S2cZelvoGameOverResp>(win));
        C2sPassCardAwardsReq step;
        step.type = static_cast<int32_t>(MobaResDBMeta::PassCardType::PASSCARD_LEVEL);
        step.level = round;
        actions.push_back(RequestAction<S2cPassCardAwardsRsp>(step));
    }
    return actions;
}

/// Money by its type, and items by their ids.
using Inventory = std::map<int32_t, int32_t>;

struct ServerCrashTest : testing::Test {
    /// Adds a player who can afford all of these actions.
    void Prepare(const std::string& account) const {
        standin::Accounts accounts(file);
        proto::PlayerData player;
        player.name = account;
        for (const auto money : {MoneyType::MONEYTYPE_DIAMOND, MoneyType::MONEYTYPE_PASSCARD_VIGOR})
            FindOrAdd(player.wallet, &MoneyData::money_type, static_cast<int32_t>(money)).num =
                10000;
        PassCard& pass = player.pass_card.emplace_back();
        pass.type = static_cast<int32_t>(MobaResDBMeta::PassCardType::PASSCARD_LEVEL);
        pass.level = pass.progress = kRounds;
        pass.level_data.emplace_back().active = true;
        accounts.Add(account, player);
        standin::ServerData serverData;
        for (int32_t id = 1; id <= kRounds; ++id) {
            standin::Letter& letter = serverData.letters.emplace_back();
            // The ids 1 to 10 are the ones that the rounds fetch.
            letter.id = serverData.lastLetter = id;
            letter.text = 1;
            letter.time = standin::Now();
            letter.things = {{Ids::Items::Pearl, 20}, {Ids::Items::CopperKey, id}};
        }
        accounts.Save(player, serverData);
    }
    /// None when the server is gone.
    std::optional<Inventory> LogIn(Client& client, const std::string& account) const {
        C2sLoginReq request;
        request.OpenID = account;
        client.Send(request);
        const auto reply = client.Await<S2cLoginRsp>();
        if (!reply) return std::nullopt;
        Inventory owned;
        for (const MoneyData& money : reply->Data->wallet) owned[money.money_type] = money.num;
        for (const ItemData& item : reply->Data->items) owned[item.tid] = item.num;
        return owned;
    }

    TemporaryFolder folder;
    const std::string file = folder / "players.db";
    const std::vector<PlayerAction> evening = ActionsOfAnEvening();
};

TEST_F(ServerCrashTest, ConfirmedActionsSurviveServerKills) {
    constexpr int kKills = 25, kMaxLifetime = 40;  // ms
    std::vector<Inventory> expected;               // before each action, and after the last
    {
        Prepare("undisturbed");
        ServerProcess server(file);
        Client client(server.Port(), [] {});
        expected.push_back(*LogIn(client, "undisturbed"));
        for (const PlayerAction& act : evening) {
            ASSERT_TRUE(act(client));
            expected.push_back(*LogIn(client, "undisturbed"));
            // If an action changed nothing, expected[n] would equal expected[n + 1], and the loop
            // below could not tell whether an unanswered action was done.
            EXPECT_NE(expected.back(), expected.end()[-2]) << expected.size();
        }
    }
    // The player logs in here before each new server. This server must ignore requests as soon as
    // the player has moved on.
    ServerProcess other(file);
    Client otherClient(other.Port(), [] {});
    C2sBuyShopItemReq gold;
    gold.id = 201;
    gold.count = 1;
    gold.money_type = static_cast<int32_t>(MoneyType::MONEYTYPE_DIAMOND);
    std::mt19937 random{std::random_device()()};
    std::string account;
    // The list counts as finished at first, so that the first pass of the loop prepares a player.
    size_t doneCount = evening.size();
    bool isUnanswered = false;
    for (int kill = 0; kill < kKills; ++kill) {
        if (doneCount == evening.size() && !isUnanswered) {
            Prepare(account = "player " + std::to_string(kill));
            doneCount = 0;
        }
        ASSERT_TRUE(LogIn(otherClient, account));
        ServerProcess server(file);
        using Clock = std::chrono::steady_clock;
        // From 0 to just under 40 ms, counted from the moment when the constructor has read the
        // server's port.
        const auto end = Clock::now() + std::chrono::microseconds(random() % (1000 * kMaxLifetime));
        Client client(server.Port(), [&] {
            if (Clock::now() >= end) server.Kill();
        });
        const std::optional<Inventory> owned = LogIn(client, account);
        // Without a login nothing is settled, so doneCount and isUnanswered are kept for the next
        // server.
        if (!owned) continue;
        otherClient.Send(gold);
        // With 7 confirmed actions and an unanswered eighth, the player may own expected[7] or
        // expected[8]. The latter means that the action was saved before its answer was lost.
        if (isUnanswered && owned == expected[doneCount + 1]) ++doneCount;
        isUnanswered = false;
        ASSERT_EQ(owned, expected[doneCount])
            << "after " << doneCount << " actions and " << kill << " kills";
        // Stops at the first unanswered action without counting it. A server that outlives the
        // whole list is killed by its destructor.
        while (doneCount < evening.size() && !(isUnanswered = !evening[doneCount](client)))
            ++doneCount;
    }
}

}  // namespace
