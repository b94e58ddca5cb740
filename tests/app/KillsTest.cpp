/*
 * Forks a client process that performs random actions without end, while the test process kills
 * the client, the server or both in the middle of them. Both processes see one Diary in shared
 * memory: the client raises `asked` before an action and `sure` once the action shows in the
 * possessions. After a client kill, the next client logs in and checks that its possessions lie
 * between these two numbers. Failures in the client reach the test only as text in `trouble`,
 * because a gtest failure in a forked process would be lost.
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
//     build/release/client_tests --gtest_filter='ClientKillsTest*' --gtest_repeat=125

namespace {

using Ids::Items;
using MobaResDBMeta::MoneyType;

// kActions is not an action but their number, which sizes the arrays of the diary.
enum Action { kWin, kPurchase, kOrder, kActions };

/// What the player knows. It is in shared memory, so kills do not affect it.
struct Diary {
    // The test clears isInLobby before a fork and the client sets it after its check; hasServer is
    // written by the test and holds up the client's frames.
    bool isInLobby = false, hasServer = false;
    // Upper limit of what may count, as it grows before the request is sent; `sure` is the lower
    // limit.
    int asked[kActions] = {};
    int sure[kActions] = {};  // the player has seen that these count
    // Empty means that all is well.
    char trouble[200] = {};
};

// Serves both processes: after the fork the client has its own copy of the members, but m_Diary
// points to the same memory in both.
class ClientKillsTest : public RunningClient {
  protected:
    // kMuch is the starting amount from which CountOf reckons the pearls; kGoods and kOffer are
    // the table rows that it uses for orders and purchases.
    static constexpr int kMuch = 1'000'000, kGoods = 1001, kOffer = 201;

    ClientKillsTest() {
        standin::Accounts accounts(m_File);
        proto::PlayerData player;
        player.name = "Mira";
        player.level = 10;  // the last level: wins always bring the same
        for (const auto money : {MoneyType::MONEYTYPE_PASSCARD_VIGOR, MoneyType::MONEYTYPE_DIAMOND})
            player.wallet.push_back({{}, static_cast<int32_t>(money), kMuch});
        accounts.Add("mira", player);
        StartServer();
        // Set before the first fork, so every client inherits it. It stays right after server
        // restarts because StartServer keeps the port.
        UIServersListConfig::OnlyAddresses = {{"127.0.0.1", m_Server->Port()}};
    }
    ~ClientKillsTest() override {
        KillClient();
        // The list is static and would otherwise send later tests to a server that is gone.
        UIServersListConfig::OnlyAddresses.clear();
        munmap(m_Diary, sizeof(Diary));
    }

    void StartServer() {
        // Read before the reset below, which destroys the object that knows the port.
        const int port = m_Server ? m_Server->Port() : 0;
        m_Diary->hasServer = false;
        m_Server.reset();
        m_Server.emplace(m_File, port);
        m_Diary->hasServer = true;
    }
    void StartClient() {
        // Cleared before the fork: afterwards it could wipe out what the new client has written.
        m_Diary->isInLobby = false;
        m_Client = fork();
        // The parent returns here. The child goes on and leaves through _exit, so it never runs
        // the destructors and the remaining tests that belong to the parent.
        if (m_Client) return;
        prctl(PR_SET_PDEATHSIG, SIGKILL);  // end with the test, however that ends
        Live();
        _exit(0);
    }
    void KillClient() {
        // After a failed fork m_Client is -1, and kill(-1) would signal every process that this
        // user may signal.
        if (m_Client <= 0) return;
        kill(m_Client, SIGKILL);
        // Returns only when the client has really ended, so two clients never write to the diary
        // together.
        waitpid(m_Client, nullptr, 0);
        m_Client = 0;
    }

    /// Waits until `isSo` is true or trouble is reported.
    void WaitFor(const std::function<bool()>& isSo) const {
        constexpr int kLongest = 60'000;  // ms
        // Trouble ends the wait early and is not a failure here; the test itself reports the text.
        for (int time = 0; time < kLongest && !isSo() && !*m_Diary->trouble; ++time) usleep(1000);
        if (!isSo() && !*m_Diary->trouble) ADD_FAILURE() << "timed out";
    }

    // --- in the client's process ---

    void Live() {
        // The call below needs its `::`, as the member function of the same name would fork again.
        engine::LoginSdk::GetScript().uid = "mira";
        ::StartClient();
        const bool isIn = Until([] { return IsAtLogin() && !UIMainContext::AccountID.empty(); }) &&
                          engine::Pointer::Tap("UILoginMain/account/m_BtnLogin") &&
                          Until(IsInLobby);
        if (!isIn) return Complain("The player cannot log in");
        // Comes before isInLobby is set, because Check may still change `asked`, whose sum the
        // test watches from then on.
        Check();
        m_Diary->isInLobby = true;
        std::mt19937 chance{std::random_device()()};
        constexpr Action kOften[] = {kWin, kPurchase, kWin, kPurchase, kWin, kPurchase, kOrder};
        while (!*m_Diary->trouble) Do(kOften[chance() % std::size(kOften)]);
    }
    /// Waits until all confirmed actions count. An action that the kill interrupted has been
    /// counted by then, or never will be.
    void Check() {
        int* asked = m_Diary->asked;
        for (const Action action : {kWin, kPurchase, kOrder}) {
            const int sure = m_Diary->sure[action];
            // With 4 sure and 5 asked, a count of 4 or 5 is right: the fifth may have been cut off
            // by the kill. A count of 3 means a loss and 6 a repetition.
            if (!Until([&] { return CountOf(action) >= sure; }) || CountOf(action) > asked[action])
                Complain(engine::Format("Action {0} counts {1} times, not {2} to {3}",
                                        static_cast<int>(action), CountOf(action), sure,
                                        asked[action]));
            // Both limits meet at the real count, so that Do can expect exactly one more.
            asked[action] = m_Diary->sure[action] = CountOf(action);
        }
    }
    void Do(Action action) {
        Until([] { return false; }, 1);  // an earlier repeat would count as a double tap
        // Done before `asked` grows, since a kill while the stage is being started must not count
        // as a possible win.
        if (action == kWin) SetOut();
        // Must come before the request. If a kill struck between the two in the other order, the
        // action could count without having been asked for.
        ++m_Diary->asked[action];
        if (action == kWin) Win();
        if (action == kPurchase) Buy();
        if (action == kOrder) Order();
        const int asked = m_Diary->asked[action];
        // The wait finds lost actions, and the second comparison finds those that counted twice.
        if (!Until([&] { return CountOf(action) >= asked; }) || CountOf(action) != asked)
            Complain(engine::Format("Action {0} counts {1} times, not {2}",
                                    static_cast<int>(action), CountOf(action), asked));
        m_Diary->sure[action] = asked;
    }
    void SetOut() {
        const auto isFighting = [] { return IsShown("UIBattleMain"); };
        while (!isFighting()) {  // the answer may be lost with its server
            PlayerDataMgr::GetDataMgr<MatchDataMgr>()->OnC2sZelvoStartGameReq(
                1, MobaResDBMeta::BattleLevelType::LEVEL_MAIN);
            Until(isFighting, 30);
        }
    }
    void Win() {
        GMCmd::ExecuteCmd("BattleResult", {{1}});
        if (!Until([] { return IsShown("UIBattleResult"); })) Complain("There is no result");
        // The result window confirms the win, so it must survive a kill that strikes on the way
        // back to the lobby.
        ++m_Diary->sure[kWin];
        GameSceneCtrl::Instance()->ChangeScene(SceneType::LOBBY, "lobby");
        if (!Until(IsInLobby)) Complain("The player cannot return to the lobby");
    }
    void Order() { PlayerDataMgr::GetDataMgr<ShopDataMgr>()->OnC2sRechargeReq(kGoods); }
    void Buy() {
        auto& shop = *PlayerDataMgr::GetDataMgr<ShopDataMgr>();
        // Asks again on each call, because an answer can be lost with its server.
        const auto offers = [&shop] {
            shop.OnC2sFetchMainShopListReq();
            return shop.GetShopDataByShopType(MobaResDBMeta::ShopSheet::SHOPSHEET_COIN);
        };
        if (!Until(offers)) return Complain("There are no offers");
        // This must be the offer of row kOffer, as CountOf uses the bag size and price of that
        // row.
        const ShopData& gold = *offers()->front();
        shop.BuyShopItem(gold, &gold.shopBuyWay.front(), 1, false, true);
    }

    static int Has(int item) {
        return PlayerDataMgr::GetDataMgr<BagDataMgr>()->GetBagItemNum(item);
    }
    /// Returns -1 when the possessions do not match any number.
    int CountOf(Action action) const {
        const auto& stage = *RowOf<ResLevelDataDescExport>(1);
        const auto& goods = *RowOf<ResRechargeDescExport>(kGoods);
        const auto& offer = *RowOf<ResShopDescExport>(kOffer);
        const int bag = offer.GetShopItems(0)->iNum(), price = offer.GetBuyWay(0)->iPrice();
        const int recharge = PlayerDataMgr::GetDataMgr<ShopDataMgr>()->GetTotalRecharge();

        // The numbers of actions are worked out from the possessions alone. Experience gives the
        // wins, which works because each win brings the same amount.
        const int wins = Has(Items::Experience) / stage.GetWaveRewardItems(0)->iAwardNum();
        const int orders = recharge / goods.iPrice();
        // Gold comes from wins and purchases, so the share of the wins is taken off. If a win gave
        // 50 and a bag held 200, then 3 wins and 550 gold would leave 400, which is two bags.
        const int bought = Has(Items::Gold) - wins * stage.GetSurelyLevelRewards(0)->iAwardNum();
        // The extra pearls come once, with the first order, however many follow.
        const int first = orders > 0 ? goods.iAppendRecharge() : 0;
        const int pearls = kMuch + orders * goods.iGetRecharge() + first - bought / bag * price;
        // Catches gold without payment and payment without gold. As -1 is below any `sure`, the
        // callers go on waiting while only part of a change has arrived.
        if (bought % bag || pearls != Has(Items::Pearl)) return -1;
        return action == kWin ? wins : action == kOrder ? orders : bought / bag;
    }
    void Complain(const std::string& trouble) {
        // Keeps the first trouble, as later ones may only follow from it. The last byte is never
        // written and ends the text.
        if (!*m_Diary->trouble) trouble.copy(m_Diary->trouble, sizeof m_Diary->trouble - 1);
    }
    static bool IsInLobby() {
        return GameSceneCtrl::Instance()->GetCurrentScene() == SceneType::LOBBY &&
               !GameSceneCtrl::Instance()->IsLoadingScene();
    }
    /// Runs twenty times as fast as normal, but no faster, as the server has its own clock. Time
    /// stops while the next server starts: on a busy machine the client would ask whether to go on.
    bool Until(const std::function<bool()>& isSo, float seconds = 120) const {
        constexpr float kFrame = 0.02f;
        for (float time = 0; time < seconds && !isSo(); time += kFrame) {
            engine::Loop::Step(kFrame);
            // Sleeps at least once per frame: 0.02 s of game time in 1 ms or more gives the factor
            // of twenty.
            do usleep(1000);
            while (!m_Diary->hasServer);
        }
        return isSo();
    }

    // The mapping is shared and anonymous, so forked clients inherit it. It is ready before the
    // constructor's body, which already writes to it in StartServer.
    Diary* const m_Diary = new (mmap(nullptr, sizeof(Diary), PROT_READ | PROT_WRITE,
                                     MAP_SHARED | MAP_ANONYMOUS, -1, 0)) Diary;
    const std::string m_File = m_Folder / "players.db";
    std::optional<ServerProcess> m_Server;
    pid_t m_Client = 0;
};

TEST_F(ClientKillsTest, ConfirmedActionsSurviveClientAndServerKills) {
    constexpr int kKills = 8, kLongestAction = 20;  // ms
    std::mt19937 chance{std::random_device()()};
    const std::span actions = m_Diary->asked;
    const auto asked = [&] { return std::reduce(actions.begin(), actions.end()); };
    for (int kills = 0; kills < kKills; ++kills) {
        if (!m_Client) StartClient();
        WaitFor([&] { return m_Diary->isInLobby; });
        const int before = asked();
        // A client that outlived a server kill must first finish the interrupted action, so this
        // also shows that it recovered.
        WaitFor([&] { return asked() > before; });
        // Spreads the kills over the first 20 ms of an action, from before its request to after
        // its answer.
        usleep(chance() % (1000 * kLongestAction));
        ASSERT_STREQ(m_Diary->trouble, "") << kills << " kills";
        // 1 is the client, 2 the server and 3 both.
        const int victims = 1 + static_cast<int>(chance() % 3);
        if (victims & 1) KillClient();
        if (victims & 2) StartServer();
    }
}

}  // namespace
