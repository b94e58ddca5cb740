/*
 * Kills a client, a server or both at random moments, and checks that no action that the player
 * saw succeed is lost and none counts twice. The client is a forked process that plays at random,
 * while the test's process holds the server and does the killing. Both share a block of memory
 * with the numbers of requested and confirmed actions, which outlives the client. Each new client
 * logs in, compares these numbers with its possessions, and then goes on playing.
 */
#include <sys/mman.h>
#include <sys/prctl.h>

#include <numeric>
#include <random>
#include <span>

#include "app/RunningClient.h"
#include "app/developer/GMCmd.h"
#include "player/BagDataMgr.h"
#include "player/MatchDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "player/ShopDataMgr.h"
#include "session/GameSceneCtrl.h"
#include "session/UIMainContext.h"
#include "session/UIServersListConfig.h"
#include "standin-server/Accounts.h"
#include "standin-server/ServerProcess.h"
#include "tables/Ids.h"
#include "tables/RowOf.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Stages.h"
#include "tables/growth/Economy.h"
#include "tables/growth/Recharge.h"
#include "tables/growth/Shop.h"

// Checks that the player's possessions survive clients and servers that are killed at any time. For
// a thousand kills:
//
//     build/release/client_tests --gtest_filter='ClientCrashTest*' --gtest_repeat=125

namespace {

using Ids::Items;
using MobaResDBMeta::MoneyType;

// kActions is not an action but their number, which sizes the arrays below.
enum Action { kWin, kPurchase, kOrder, kActions };

/// What the player knows. It is in shared memory, so kills do not affect it.
struct SharedState {
    // The client sets isInLobby once its check is done. The test clears it before a new client
    // starts, and sets hasServer around a change of servers.
    bool isInLobby = false, hasServer = false;
    // At any time, an action has counted at least `confirmed` and at most `requested` times. The
    // two differ only while one is under way.
    int requested[kActions] = {};
    int confirmed[kActions] = {};  // the player has seen that these count
    char error[200] = {};
};

class ClientCrashTest : public RunningClient {
  protected:
    // CountOf() calculates with these rows, so they must be what Order() and Buy() really buy.
    static constexpr int kStartMoney = 1'000'000, kGoods = 1001, kOffer = 201;

    ClientCrashTest() {
        standin::Accounts accounts(m_File);
        proto::PlayerData player;
        player.name = "Mira";
        player.level = 10;  // the last level: wins always bring the same
        for (const auto money : {MoneyType::MONEYTYPE_PASSCARD_VIGOR, MoneyType::MONEYTYPE_DIAMOND})
            player.wallet.push_back({{}, static_cast<int32_t>(money), kStartMoney});
        accounts.Add("mira", player);
        StartServer();
        UIServersListConfig::AddressOverrides = {{"127.0.0.1", m_Server->Port()}};
    }
    // The client has to be gone before the memory is unmapped and the server is destroyed with the
    // members.
    ~ClientCrashTest() override {
        KillClient();
        UIServersListConfig::AddressOverrides.clear();
        munmap(m_Shared, sizeof(SharedState));
    }

    void StartServer() {
        // The port is read before the old server goes, because clients know only this address. The
        // first server gets 0 and chooses its own.
        const int port = m_Server ? m_Server->Port() : 0;
        m_Shared->hasServer = false;
        // Ends the old server before the next one opens the same file and port.
        m_Server.reset();
        m_Server.emplace(m_File, port);
        m_Shared->hasServer = true;
    }
    void StartClient() {
        m_Shared->isInLobby = false;
        m_Client = fork();
        // fork() returns the child's id to the test, which leaves here, and 0 to the child, which
        // plays on.
        if (m_Client) return;
        prctl(PR_SET_PDEATHSIG, SIGKILL);  // end with the test, however that ends
        PlayRandomly();
        // Leaves without destructors or the test framework, which belong to the parent and would
        // otherwise run a second time in the copy.
        _exit(0);
    }
    void KillClient() {
        // The check matters: kill() with 0 would hit the whole process group, including the test.
        if (m_Client <= 0) return;
        kill(m_Client, SIGKILL);
        waitpid(m_Client, nullptr, 0);
        m_Client = 0;
    }

    /// Waits until `condition` is true or an error is reported.
    void WaitFor(const std::function<bool()>& condition) const {
        constexpr int kTimeout = 60'000;  // ms
        for (int time = 0; time < kTimeout && !condition() && !*m_Shared->error; ++time)
            usleep(1000);
        // A reported error ends the wait without a failure here, as the test compares the error
        // text itself.
        if (!condition() && !*m_Shared->error) ADD_FAILURE() << "timed out";
    }

    // --- in the client's process ---

    void PlayRandomly() {
        engine::LoginSdk::GetScript().uid = "mira";
        ::StartClient();
        const bool isLoggedIn =
            WaitUntil([] { return IsAtLogin() && !UIMainContext::AccountID.empty(); }) &&
            engine::Pointer::Tap("UILoginMain/account/m_BtnLogin") && WaitUntil(IsInLobby);
        if (!isLoggedIn) return ReportError("The player cannot log in");
        // Comes before isInLobby is set, because it may lower `requested`. The test would
        // otherwise wait for a sum above an outdated one.
        Check();
        m_Shared->isInLobby = true;
        std::mt19937 random{std::random_device()()};
        // Three wins and three purchases for each order, on average.
        constexpr Action kOften[] = {kWin, kPurchase, kWin, kPurchase, kWin, kPurchase, kOrder};
        while (!*m_Shared->error) Do(kOften[random() % std::size(kOften)]);
    }
    /// Waits until all confirmed actions count. An action that the kill interrupted has been
    /// counted by then, or never will be.
    void Check() {
        int* requested = m_Shared->requested;
        for (const Action action : {kWin, kPurchase, kOrder}) {
            const int confirmed = m_Shared->confirmed[action];
            if (!WaitUntil([&] { return CountOf(action) >= confirmed; }) ||
                CountOf(action) > requested[action])
                ReportError(engine::Format("Action {0} counts {1} times, not {2} to {3}",
                                           static_cast<int>(action), CountOf(action), confirmed,
                                           requested[action]));
            // Settles the open question of the interrupted action. With 4 confirmed and 5
            // requested, both 4 and 5 are accepted, and whichever is found becomes the new start
            // for both numbers.
            requested[action] = m_Shared->confirmed[action] = CountOf(action);
        }
    }
    void Do(Action action) {
        WaitUntil([] { return false; }, 1);  // an earlier repeat would count as a double tap
        if (action == kWin) StartStage();
        // Counted before the action is sent. If a kill came between sending and counting, the next
        // client would find one more than was requested and report an error. The stage is started
        // before that, as a start alone is not a win.
        ++m_Shared->requested[action];
        if (action == kWin) Win();
        if (action == kPurchase) Buy();
        if (action == kOrder) Order();
        const int requested = m_Shared->requested[action];
        if (!WaitUntil([&] { return CountOf(action) >= requested; }) ||
            CountOf(action) != requested)
            ReportError(engine::Format("Action {0} counts {1} times, not {2}",
                                       static_cast<int>(action), CountOf(action), requested));
        m_Shared->confirmed[action] = requested;
    }
    void StartStage() {
        const auto isFighting = [] { return IsShown("UIBattleMain"); };
        while (!isFighting()) {  // the answer may be lost with its server
            PlayerDataMgr::GetDataMgr<MatchDataMgr>()->OnC2sZelvoStartGameReq(
                1, MobaResDBMeta::BattleLevelType::LEVEL_MAIN);
            WaitUntil(isFighting, 30);
        }
    }
    // Confirms the win as soon as the result is shown, not after the way back to the lobby, so a
    // kill during that way must not cost the player the win.
    void Win() {
        GMCmd::ExecuteCmd("BattleResult", {{1}});
        if (!WaitUntil([] { return IsShown("UIBattleResult"); })) ReportError("There is no result");
        ++m_Shared->confirmed[kWin];
        GameSceneCtrl::Instance()->ChangeScene(SceneType::LOBBY, "lobby");
        if (!WaitUntil(IsInLobby)) ReportError("The player cannot return to the lobby");
    }
    void Order() { PlayerDataMgr::GetDataMgr<ShopDataMgr>()->OnC2sRechargeReq(kGoods); }
    void Buy() {
        auto& shop = *PlayerDataMgr::GetDataMgr<ShopDataMgr>();
        // Asks again with each call, as a request can be lost with its server, and returns null
        // until offers have arrived.
        const auto offers = [&shop] {
            shop.OnC2sFetchMainShopListReq();
            return shop.GetShopDataByShopType(MobaResDBMeta::ShopSheet::SHOPSHEET_COIN);
        };
        if (!WaitUntil(offers)) return ReportError("There are no offers");
        const ShopData& gold = *offers()->front();
        shop.BuyShopItem(gold, &gold.shopBuyWay.front(), 1, false, true);
    }

    static int ItemCount(int item) {
        return PlayerDataMgr::GetDataMgr<BagDataMgr>()->GetBagItemNum(item);
    }
    /// Returns -1 when the possessions do not match any number.
    int CountOf(Action action) const {
        // Works out all three numbers from the possessions and checks them against the pearls. Say
        // a win brings 60 experience and 80 gold, and 100 gold cost 10 pearls. Then 120 experience
        // are 2 wins, and 360 gold less 2 * 80 leave 200, which are 2 purchases. Without orders,
        // 1'000'000 - 20 pearls must be left.
        const auto& stage = *RowOf<ResLevelDataDescExport>(1);
        const auto& goods = *RowOf<ResRechargeDescExport>(kGoods);
        const auto& offer = *RowOf<ResShopDescExport>(kOffer);
        const int bag = offer.GetShopItems(0)->iNum(), price = offer.GetBuyWay(0)->iPrice();
        const int recharge = PlayerDataMgr::GetDataMgr<ShopDataMgr>()->GetTotalRecharge();

        const int wins = ItemCount(Items::Experience) / stage.GetWaveRewardItems(0)->iAwardNum();
        const int orders = recharge / goods.iPrice();
        const int bought =
            ItemCount(Items::Gold) - wins * stage.GetSurelyLevelRewards(0)->iAwardNum();
        // The extra pearls come once, with the first order, however many follow.
        const int first = orders > 0 ? goods.iAppendRecharge() : 0;
        const int pearls =
            kStartMoney + orders * goods.iGetRecharge() + first - bought / bag * price;
        // Gold that is no multiple of a bag, or pearls that do not fit, show that an action was
        // only partly applied. Callers wait on, as -1 is below any expected number.
        if (bought % bag || pearls != ItemCount(Items::Pearl)) return -1;
        return action == kWin ? wins : action == kOrder ? orders : bought / bag;
    }
    void ReportError(const std::string& error) {
        // Keeps the first error, as later ones may just follow from it. One byte is left out so
        // that the text still ends with a zero.
        if (!*m_Shared->error) error.copy(m_Shared->error, sizeof m_Shared->error - 1);
    }
    static bool IsInLobby() {
        return GameSceneCtrl::Instance()->GetCurrentScene() == SceneType::LOBBY &&
               !GameSceneCtrl::Instance()->IsLoadingScene();
    }
    /// Runs twenty times as fast as normal, but no faster, as the server has its own clock. Time
    /// stops while the next server starts: on a busy machine the client would ask whether to go on.
    bool WaitUntil(const std::function<bool()>& condition, float seconds = 120) const {
        // Each step is 20 ms of game time for a sleep of 1 ms. The default of 120 s is thus 6000
        // steps, or about 6 s of real time.
        constexpr float kFrame = 0.02f;
        for (float time = 0; time < seconds && !condition(); time += kFrame) {
            engine::Loop::Step(kFrame);
            do usleep(1000);
            while (!m_Shared->hasServer);
        }
        return condition();
    }

    // The mapping is shared, so parent and child write to the same memory after fork(), where
    // ordinary members are separate copies. As the first member here, it is ready when the
    // constructor starts the server.
    SharedState* const m_Shared = new (mmap(nullptr, sizeof(SharedState), PROT_READ | PROT_WRITE,
                                            MAP_SHARED | MAP_ANONYMOUS, -1, 0)) SharedState;
    const std::string m_File = m_Folder / "players.db";
    std::optional<ServerProcess> m_Server;
    pid_t m_Client = 0;
};

TEST_F(ClientCrashTest, ConfirmedActionsSurviveClientAndServerKills) {
    // With the 125 repeats named above, 8 kills each make a thousand.
    constexpr int kKills = 8, kLongestAction = 20;  // ms
    std::mt19937 random{std::random_device()()};
    const std::span actions = m_Shared->requested;
    const auto requested = [&] { return std::reduce(actions.begin(), actions.end()); };
    for (int kills = 0; kills < kKills; ++kills) {
        if (!m_Client) StartClient();
        WaitFor([&] { return m_Shared->isInLobby; });
        const int before = requested();
        // Waits for a new action to begin, so that the kill after a random pause of less than 20
        // ms tends to fall into it.
        WaitFor([&] { return requested() > before; });
        usleep(random() % (1000 * kLongestAction));
        ASSERT_STREQ(m_Shared->error, "") << kills << " kills";
        // Read as two bits: 1 is the client, 2 the server, and 3 both. A client that loses only
        // its server plays on, and the next round starts no new one.
        const int victims = 1 + static_cast<int>(random() % 3);
        if (victims & 1) KillClient();
        if (victims & 2) StartServer();
    }
}

}  // namespace
