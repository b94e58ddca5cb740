/*
 * Runs the server inside the test process on a temporary database, talks to it through clients,
 * and checks replies, notices and what a later login shows. The fixtures build on each other: the
 * first owns the folder, the tables and the server, the next adds a logged-in player and a fixed
 * clock, and another adds payments and a clock that moves by days. Tests restart the server by
 * constructing it again on the same file, so what survives must have been saved. The clock is
 * shared by the whole process, so whoever sets it must reset it.
 */
#include "standin-server/Server.h"

#include <gmock/gmock.h>

#include <filesystem>
#include <limits>
#include <optional>
#include <set>

#include "FullDisk.h"
#include "TemporaryFolder.h"
#include "TestTables.h"
#include "codec/ResourceMgrExport.h"
#include "engine_core/Clock.h"
#include "engine_core/Format.h"
#include "net_messages/Account.h"
#include "net_messages/Equipment.h"
#include "net_messages/Heroes.h"
#include "net_messages/Items.h"
#include "net_messages/Payment.h"
#include "net_messages/Rank.h"
#include "net_messages/Room.h"
#include "net_messages/Shop.h"
#include "net_messages/Social.h"
#include "net_messages/Stage.h"
#include "net_messages/Tasks.h"
#include "standin-server/Client.h"
#include "standin-server/ElapsedTime.h"
#include "standin-server/Gems.h"
#include "tables/Enumerations.h"
#include "tables/Ids.h"
#include "tables/battle/Stages.h"
#include "tables/growth/Economy.h"
#include "tables/growth/Packages.h"
#include "tables/growth/Recharge.h"
#include "tables/growth/Shop.h"
#include "tables/growth/Turntable.h"
#include "tables/lobby/Abyss.h"
#include "tables/lobby/Activities.h"
#include "tables/lobby/PassCards.h"
#include "tables/lobby/Tasks.h"

using namespace proto::client;
using namespace proto::server;
using enum MobaResDBMeta::ActivityQuestState;
using MobaResDBMeta::ActivityQuestState;
using MobaResDBMeta::MoneyType;
using testing::ElementsAre;

namespace {

// Members are destroyed in reverse order: the server goes first, while its tables and its folder
// still exist.
struct ServerTest : testing::Test {
    template <class Row>
    const Row& RowOf(int32_t id) const {
        // The row must exist, because the pointer is dereferenced at once. The server must be
        // running, too, so this cannot be called between a reset and the next emplace.
        return *server->tables.GetGameData<Row>(id);
    }

    TemporaryFolder folder;
    TestTables files{TestTables::OfLobby};
    std::optional<standin::Server> server{std::in_place, folder / "players.db"};
};

/// How many pearls are among the rewards of a table row, which must have some.
template <class Rewards>
int32_t PearlsIn(const Rewards& rewards) {
    // Returns the first entry for pearls, not a sum over several. The 0 after the loop comes with
    // a recorded test failure, so a changed table cannot let a comparison pass unnoticed.
    for (const ItemRewardExport& reward : rewards)
        if (reward.iItemID() == Ids::Items::Pearl) return reward.iItemNum();
    ADD_FAILURE() << "the row gives no pearls any more: test another one";
    return 0;
}

// Returns -1 when the wallet has no entry of this type, which differs from an entry with nothing
// left in it.
int32_t Money(const S2cLoginRsp& rsp, MoneyType type) {
    for (const MoneyData& money : rsp.Data->wallet)
        if (money.money_type == static_cast<int32_t>(type)) return money.num;
    return -1;
}

TEST_F(ServerTest, KeepsPlayerDataAfterARestart) {
    S2cLoginRsp created;
    {
        Client client(*server);
        EXPECT_EQ(client.LogIn("mira@harbour").reason, "ErrPlayerNotExist");
        created = client.Create("mira@harbour", "Mira");
        EXPECT_EQ(created.RetCode, 0);
        EXPECT_TRUE(created.is_create);
        EXPECT_EQ(created.InRoom, 0);
        EXPECT_EQ(created.Data->equip.size(), 6u);
        EXPECT_EQ(Money(created, MoneyType::MONEYTYPE_PASSCARD_VIGOR), 100);
        EXPECT_FALSE(created.Data->settings);

        C2sModifyGameSettingReq settings;
        settings.settings.Mutable().zoom = 95;
        EXPECT_TRUE(client.SendRequest<S2cModifyGameSettingRsp>(settings).ok);
    }
    server.reset();
    server.emplace(folder / "players.db");
    // Set after the restart, so that the server_time expected below can only come from the new
    // login and not from the creation of the player.
    engine::Clock::SetUnixTime(1.8e9);

    // Both logins use the token from the creation. The first one already causes a newer token to
    // be issued, but since that answer is thrown away, the old token has to work once more.
    Client(*server).LogIn("mira@harbour", created.ServerToken);  // the answer was lost
    const S2cLoginRsp again = Client(*server).LogIn("mira@harbour", created.ServerToken);
    EXPECT_EQ(again.RetCode, 0);
    EXPECT_EQ(again.ReConnect, 1);
    EXPECT_FALSE(again.is_create);
    EXPECT_EQ(again.InRoom, 0);
    EXPECT_EQ(again.playerID, created.playerID);
    EXPECT_EQ(again.Data->name, "Mira");
    EXPECT_EQ(again.Data->settings->zoom, 95);
    EXPECT_EQ(again.Data->server_time, 1800000000);
    // Later tests would otherwise run with this fixed time.
    engine::Clock::Reset();
}

TEST_F(ServerTest, PlayersOfDifferentServersHaveDifferentIds) {
    std::set<int32_t> ids;
    for (const char* file : {"1.db", "2.db", "3.db"}) {
        standin::Server other(folder / file);
        ids.insert(Client(other).Create("mira", "Mira").playerID);
    }
    // Fails only when three servers give the same id. Ids such as 5, 5 and 9 still pass, because
    // the set then holds two values.
    EXPECT_GT(ids.size(), 1u) << "two may be equal by chance";
}

TEST_F(ServerTest, RejectsDuplicateAndInvalidNames) {
    Client client(*server);
    EXPECT_EQ(client.Create("one", "Mira").RetCode, 0);
    EXPECT_EQ(client.Create("two", "Mira").reason, "ErrNameConflict");
    // The last three show nothing: a wide blank, an em space, and a mark for the direction of text.
    for (const char* name : {"", "Mi ra", "\u3000", "\u2003", "\u200e"})
        EXPECT_EQ(client.Create("two", name).reason, "ErrIncludeSpace") << name;
    // The refused attempts above must have left no account behind, or this creation would return
    // an existing player instead of Ole.
    const S2cLoginRsp other = client.Create("two", "Ole");
    EXPECT_EQ(other.RetCode, 0);

    // The reply was lost and the player tried another name: the first one counts.
    const S2cLoginRsp same = client.Create("two", "Ove");
    EXPECT_EQ(same.playerID, other.playerID);
    EXPECT_EQ(same.Data->name, "Ole");
}

TEST_F(ServerTest, RefusalTextUsesThePlayersLanguage) {
    Client client(*server);
    C2sCreatePlayerReq request;
    request.OpenID = request.Name = "Mira";
    request.LanguageType = static_cast<int32_t>(LanguageDefine::ENGLISH);
    client.SendRequest<S2cLoginRsp>(request);
    // The reason is a readable sentence here, whereas other tests expect keys such as ErrNotOpen.
    // The language was given once, when the player was created, and still applies to this later
    // request.
    EXPECT_EQ(client.SendRequest<S2cSkillUpResp>(C2sZelvoSkillUpReq()).reason,
              "This is not open yet");
}

TEST_F(ServerTest, LoginTokenStaysValidUntilANewerOneIsUsed) {
    Client first(*server), second(*server);
    const std::string token = first.Create("mira", "Mira").ServerToken;
    EXPECT_EQ(second.LogIn("mira", "guessed").reason, "ErrLoginKeyMismatch");
    // Each accepted login issues a newer token, but the older one expires only when the newer one
    // is used. Here the first token works twice, because nobody has used its successor. The login
    // with the newer token then makes the first one invalid.
    EXPECT_EQ(second.LogIn("mira", token).ReConnect, 1);
    // The account now belongs to the second connection, so the first is told to leave.
    first.Receive<S2cKickNotify>();
    const std::string newer = second.LogIn("mira", token).ServerToken;  // the answer was lost
    EXPECT_EQ(second.LogIn("mira", newer).ReConnect, 1);
    EXPECT_EQ(second.LogIn("mira", token).reason, "ErrLoginKeyMismatch");
}

/// The connection breaks after each step, and once the server restarts.
TEST_F(ServerTest, CallsPlayersToASharedBattleOnlyAfterTheirStage) {
    // Moves the clock and steps the server directly, because no request arrives that could make it
    // notice the time.
    const auto pass = [&](double seconds) {
        engine::Clock::SetRealTime(engine::Clock::RealTime() + seconds);
        server->Step();
    };
    // One player is enough for a battle. The setting belongs to the server object, so it has to be
    // repeated after the restart below.
    server->matchmaker.players = 1;
    std::string token = Client(*server).Create("mira", "Mira").ServerToken;
    C2sZelvoStartGameReq start;
    start.level_id = start.stage_type = 1;
    C2sZelvoGameOverReq end;
    end.cur_level_id = end.stage_type = 1;
    {
        Client client(*server);
        token = client.LogIn("mira", token).ServerToken;
        ASSERT_TRUE(client.SendRequest<S2cZelvoStartGameRsp>(start).ok);
    }
    server.emplace(folder / "players.db");
    server->matchmaker.players = 1;
    {
        Client client(*server);
        token = client.LogIn("mira", token).ServerToken;
        pass(5);
        // The stage was started on the previous server. If the restart had made the server forget
        // it, the player would be called to a battle within these five seconds.
        EXPECT_FALSE(server->matchmaker.Battle());
        // Reporting the end of the stage releases the player, and the same five seconds now lead
        // to a battle.
        client.SendRequest<S2cZelvoGameOverResp>(end);
        pass(5);
        client.Receive<S2cStartLoadMapNotify>();
    }
    Client client(*server);
    client.LogIn("mira", token);
    // The battle goes on without its player, and a login during it brings the player back.
    client.Receive<S2cPvpBattleRestart>();
    engine::Clock::Reset();
}

TEST_F(ServerTest, RecoversReadablePlayersFromADamagedDatabase) {
    const std::string file = folder / "players.db";
    const int32_t mira = Client(*server).Create("mira", "Mira").Data->uuid;
    // Cuts off the last 5000 bytes while the first server still has the file open. Both that
    // server and a newly started one must find the player afterwards.
    std::filesystem::resize_file(file, std::filesystem::file_size(file) - 5000);
    standin::Server other(file);
    for (standin::Server* each : {&other, &*server})  // the latter had it open all the time
        EXPECT_EQ(Client(*each).LogIn("mira").NickName, "Mira");

    const auto damage = [&](std::string_view lost) {
        server.reset();
        std::string bytes = *engine::Files::Read(file);
        // Changes the first byte of the first match. If the text is not in the file, find returns
        // npos and at throws, so the test cannot pass without having damaged something.
        bytes.at(bytes.find(lost)) = 'x';
        engine::Files::Write(file, bytes);
        server.emplace(file);
    };
    using namespace std::literals;
    // The suffix keeps the length of the literal. As a plain C string it would end at its zero
    // byte, and only two of the four bytes would be searched for.
    constexpr auto kMayBeWritten = "\1\1\0@"sv;  // in the file's header
    for (const std::string_view lost : {"SQLite format 3"sv, kMayBeWritten, "TABLE players"sv,
                                        "TABLE notes"sv, "INTEGER"sv, ",seq"sv}) {
        damage(lost);
        // A count above 0 shows that the stored server data of this player was found again, not
        // just the name.
        EXPECT_GT(server->accounts.FindServerData(mira).saves, 0) << lost;
        EXPECT_EQ(Client(*server).LogIn("mira").NickName, "Mira") << lost;
    }
    damage("{\"begun\"");  // Mira's server data, which rankings read
    EXPECT_EQ(Client(*server).Create("ole", "Ole").RetCode, 0);

    server.reset();
    // Nothing can be recovered from this content, so the name Mira is free again and the server
    // starts with an empty database.
    engine::Files::Write(file, std::string(5000, '?'));
    server.emplace(file);
    EXPECT_EQ(Client(*server).Create("mira", "Mira").RetCode, 0);
    EXPECT_TRUE(engine::Files::Exists(file + ".damaged"));
    // The second damaged file gets another name, so that it does not overwrite the one put aside
    // before.
    EXPECT_TRUE(engine::Files::Exists(file + ".damaged-2"));
}

TEST_F(ServerTest, LatestLoginWinsAcrossTwoServers) {
    Client first(*server);
    first.Create("mira", "Mira");
    standin::Server other(folder / "players.db");
    Client second(other);
    second.LogIn("mira");
    C2sHallCommandReq gold;
    // Gold starts at 200. The second client adds 100, and the request of the first is answered
    // with a kick instead of being carried out. The next login therefore shows 300, not 400.
    gold.params = "add_item 3 100";
    EXPECT_TRUE(second.SendRequest<S2cHallCommandRsp>(gold).ok);
    first.Send(gold);
    first.Receive<S2cKickNotify>();
    EXPECT_EQ(Money(first.LogIn("mira"), MoneyType::MONEYTYPE_GOLD), 300);
    second.Receive<S2cKickNotify>();
    {
        const FullDisk disk;  // a login that cannot be saved
        EXPECT_EQ(second.LogIn("mira").RetCode, 0);
    }
    // The login on the full disk was answered but not recorded, so the first client still owns the
    // account. Its command brings the gold to 400, and the second client is kicked although it
    // logged in later.
    EXPECT_TRUE(first.SendRequest<S2cHallCommandRsp>(gold).ok);
    second.Send(gold);
    second.Receive<S2cKickNotify>();
    EXPECT_EQ(Money(second.LogIn("mira"), MoneyType::MONEYTYPE_GOLD), 400);
}

TEST_F(ServerTest, IgnoresOtherRequestsBeforeALogin) {
    Client client(*server);
    client.Send(C2sPingReq());
    client.Send(C2sLoginReq());
    // The ping was sent first. If the server answered it before a login, that answer would be the
    // next message here.
    EXPECT_EQ(client.Next()->MsgID, S2cLoginRsp::Info.id);
}

TEST_F(ServerTest, NotifiesOfItemChangesAndLevelUps) {
    Client client(*server);
    client.Create("mira", "Mira");
    C2sHallCommandReq command;
    // The 350 points pay 100 for level 2 and 200 for level 3, which leaves the 50 that the login
    // at the end shows. A notice of the cost precedes each level, and the reply to the command
    // comes last.
    command.params = "add_item 1 350";  // enough for two levels
    client.Send(command);
    EXPECT_EQ(client.Receive<S2cSyncItemsData>().items.at(0).num, 350);
    EXPECT_EQ(client.Receive<S2cCostItems>().items.at(0).num, 100);
    EXPECT_EQ(client.Receive<S2cLevelUp>().level, 2);
    EXPECT_EQ(client.Receive<S2cCostItems>().items.at(0).num, 200);
    EXPECT_EQ(client.Receive<S2cLevelUp>().level, 3);
    EXPECT_EQ(client.Receive<S2cHallCommandRsp>().params, command.params);

    // The refusal must take nothing, not even the 200 gold that the player does have.
    command.params = "add_item 3 -1000000";  // more gold than the player has
    EXPECT_FALSE(client.SendRequest<S2cHallCommandRsp>(command).ok);
    const S2cLoginRsp kept = client.LogIn("mira");
    EXPECT_EQ(kept.Data->level, 3);
    EXPECT_EQ(Money(kept, MoneyType::MONEYTYPE_EXP), 50);
    EXPECT_EQ(Money(kept, MoneyType::MONEYTYPE_GOLD), 200);
}

TEST_F(ServerTest, RefusesDeveloperCommandsWhenDisabled) {
    Client client(*server);
    client.Create("mira", "Mira");
    server->acceptsCommands = false;
    C2sHallCommandReq command;
    command.params = "add_item 3 100";
    EXPECT_FALSE(client.SendRequest<S2cHallCommandRsp>(command).ok);
    EXPECT_EQ(Money(client.LogIn("mira"), MoneyType::MONEYTYPE_GOLD), 200);
}

TEST_F(ServerTest, RewardsARatingAndAGiftCodeOnlyOnce) {
    C2sExchangeCdkReq code;
    code.cdk_str = "TIDEWALL";
    // In the second round the player exists already, so Create works as a login. Both rewards must
    // then be refused, although the server has been restarted in between.
    for (const bool isFirst : {true, false}) {
        Client client(*server);
        client.Create("mira", "Mira");
        EXPECT_EQ(client.SendRequest<S2cGetEvaluationAwardRsp>(C2sGetEvaluationAwardReq()).ok,
                  isFirst);
        EXPECT_EQ(client.SendRequest<S2cExchangeCdkRsp>(code).ok, isFirst);
        // 50 pearls from the start, 50 for the rating and 50 for the code. The sum is the same in
        // both rounds, because nothing is paid again.
        EXPECT_EQ(Money(client.LogIn("mira"), MoneyType::MONEYTYPE_DIAMOND), 50 + 50 + 50);
        server.reset();  // the restarted server remembers it
        server.emplace(folder / "players.db");
    }
}

TEST_F(ServerTest, RefusesRequestsThatCannotBeSaved) {
    Client mira(*server), ole(*server);
    mira.Create("mira", "Mira");
    ole.Create("ole", "Ole");
    const auto rate = [](Client& client) {
        return client.SendRequest<S2cGetEvaluationAwardRsp>(C2sGetEvaluationAwardReq());
    };
    {
        const FullDisk disk;
        ole.Send(C2sGetEvaluationAwardReq());  // both requests in one step
        // Waiting for this answer also makes the server handle the request that ole has sent
        // already. Neither player may be told that the reward was given when the save fails.
        EXPECT_EQ(rate(mira).reason, "ErrServerTrouble");
        EXPECT_EQ(ole.Receive<S2cGetEvaluationAwardRsp>().reason, "ErrServerTrouble");
        EXPECT_EQ(Client(*server).Create("una", "Una").reason, "ErrServerTrouble");
        // The flag must be unset again in the running server, too, and not only in the file.
        // Otherwise a later save would store a reward that was refused.
        EXPECT_EQ(Client(*server).LogIn("ole").Data->eval_award_flag, 0);
    }
    EXPECT_TRUE(rate(mira).ok);
    server.reset();
    server.emplace(folder / "players.db");
    // Only the rating that was repeated with free space has paid: 50 + 50 for mira, while ole
    // keeps the initial 50. The player una was never stored.
    EXPECT_EQ(Money(Client(*server).LogIn("mira"), MoneyType::MONEYTYPE_DIAMOND), 100);
    EXPECT_EQ(Money(Client(*server).LogIn("ole"), MoneyType::MONEYTYPE_DIAMOND), 50);
    EXPECT_EQ(Client(*server).LogIn("una").reason, "ErrPlayerNotExist");
}

TEST_F(ServerTest, RefusesRepeatedAndInvalidRewardClaims) {
    Client client(*server);
    const int32_t pearls = Money(client.Create("mira", "Mira"), MoneyType::MONEYTYPE_DIAMOND);
    C2sViewMailReq look;
    look.cnt = 100;
    const int32_t welcome = client.SendRequest<S2cViewMailRsp>(look).mails.at(0).id;
    C2sOneKeyFetchMailReq all;
    // No letter has this id, and a list without a single valid letter is refused as a whole.
    all.mail_list = {welcome + 7};
    EXPECT_FALSE(client.SendRequest<S2cOneKeyFetchMailRsp>(all).ok);
    C2sFetchMailReq letter;
    letter.mail_id = welcome;
    EXPECT_TRUE(client.SendRequest<S2cFetchMailRsp>(letter).ok);
    EXPECT_FALSE(client.SendRequest<S2cFetchMailRsp>(letter).ok);
    letter.mail_id = welcome + 7;
    EXPECT_FALSE(client.SendRequest<S2cFetchMailRsp>(letter).ok);

    C2sCommitQuest task;
    for (const int32_t tid : {101, 201, 77777}) {  // not done, not filled, unknown
        task.tid = tid;
        EXPECT_FALSE(client.SendRequest<S2cCommitQuestRsp>(task).ok) << tid;
    }
    // The 20 pearls come from the welcome letter, which was opened once. The refused letters and
    // tasks have added nothing.
    EXPECT_EQ(Money(client.LogIn("mira"), MoneyType::MONEYTYPE_DIAMOND), pearls + 20);
}

// --- stages ---

/// A new player at the first stage.
struct ServedStageTest : ServerTest {
    ServedStageTest() {
        // Comes before the creation of the player, so that times stored with the player start from
        // this morning.
        engine::Clock::SetUnixTime(kMorning);
        client.Create("mira", "Mira");
    }
    ~ServedStageTest() override { engine::Clock::Reset(); }

    static constexpr double kMorning = 1.8e9;
    static constexpr int32_t kMain = 1, kAbyss = 2;

    S2cZelvoStartGameRsp Start(int32_t level, int32_t type = kMain) {
        C2sZelvoStartGameReq request;
        request.stage_type = type;
        request.level_id = level;
        return client.SendRequest<S2cZelvoStartGameRsp>(request);
    }
    // By default the player ends the battle unhurt, with 3000 of 3000 points of health. Lower
    // health gives fewer stars: a win with 1600 is rated with two.
    static C2sZelvoGameOverReq MakeReport(int32_t level, bool isWon, int32_t health = 3000,
                                          int32_t type = kMain) {
        C2sZelvoGameOverReq report;
        report.stage_type = type;
        report.cur_level_id = level;
        report.win = isWon;
        report.player_data.Mutable().cur_hp = health;
        report.player_data.Mutable().max_hp = 3000;
        return report;
    }
    template <class... Result>
    S2cZelvoGameOverResp End(Result... result) {
        // Takes the same arguments as MakeReport, whose default values apply to those left out.
        return client.SendRequest<S2cZelvoGameOverResp>(MakeReport(result...));
    }
    bool Sweep(int32_t times, bool isForAd = false) {
        C2sStageQuickPassReq request;
        request.stage_type = kMain;
        request.times = times;
        request.is_ad = isForAd;
        return client.SendRequest<S2cStageQuickPassResp>(request).ok;
    }
    // Logs in again for each reading, so the amount is what the server reports now. Such a login
    // may also begin a new day or refill oil, which matters in tests that move the clock.
    int32_t AmountOf(MoneyType type) { return Money(client.LogIn("mira"), type); }
    static C2sHallCommandReq CommandRequest(const std::string& command) {
        C2sHallCommandReq request;
        request.params = command;
        return request;
    }

    Client client{*server};
};

TEST_F(ServedStageTest, RewardsAWinOnceAndUnlocksTheNextStage) {
    EXPECT_FALSE(Start(2).ok);
    EXPECT_FALSE(End(1, true).win) << "never started";
    const auto started = Start(1);
    ASSERT_TRUE(started.ok);
    EXPECT_EQ(started.player_info->choose_skill_list.size(), 6u);
    // A start costs 6 oil, which is taken before the result of the battle is known: 100 - 6 = 94.
    EXPECT_EQ(AmountOf(MoneyType::MONEYTYPE_PASSCARD_VIGOR), 94);

    const auto won = End(1, true, 1600);
    EXPECT_TRUE(won.win);
    EXPECT_EQ(won.unlock_max_level_id, 2);
    EXPECT_EQ(won.cur_level->starts_num, 2);
    EXPECT_EQ(won.items.size(), 3u);
    // The identical report gets the same list of items in reply, so that a lost answer can be
    // repeated. The amounts below show that nothing is paid a second time.
    EXPECT_EQ(End(1, true, 1600).items.size(), 3u) << "the report came again";
    // The win pays 80 gold: 200 + 80 = 280. The boxes then add 250, and doubling pays the 80 of
    // the win once more: 280 + 250 + 80 = 610.
    EXPECT_EQ(AmountOf(MoneyType::MONEYTYPE_GOLD), 280);
    EXPECT_EQ(AmountOf(MoneyType::MONEYTYPE_EXP), 60);

    C2sZelvoRequestLevelRewardReq boxes;
    boxes.reward_level_id = 1;
    EXPECT_THAT(client.SendRequest<S2cZelvoRequestLevelRewardResp>(boxes).reward_index,
                ElementsAre(0, 1));
    EXPECT_FALSE(client.SendRequest<S2cZelvoRequestLevelRewardResp>(boxes).ok);
    EXPECT_EQ(AmountOf(MoneyType::MONEYTYPE_GOLD), 530);

    EXPECT_TRUE(client.SendRequest<S2cDoubleStageAwardResp>(C2sDoubleStageAwardReq()).ok);
    EXPECT_FALSE(client.SendRequest<S2cDoubleStageAwardResp>(C2sDoubleStageAwardReq()).ok);
    EXPECT_EQ(AmountOf(MoneyType::MONEYTYPE_GOLD), 610);

    EXPECT_TRUE(Start(2).ok);
    EXPECT_TRUE(End(2, false).items.empty());
    // A lost battle does not open the next stage.
    EXPECT_FALSE(Start(3).ok);
}

TEST_F(ServedStageTest, RewardsAWinReportedAfterALaterBattle) {
    ASSERT_TRUE(Start(1).ok);
    // The second start must not make the server forget the first battle, whose result arrives
    // after that of the abyss.
    ASSERT_TRUE(Start(1, kAbyss).ok);
    EXPECT_TRUE(End(1, true, 3000, kAbyss).win);
    for (const bool isNew : {true, false}) {
        // The second round sends the same report again. It is confirmed as a win, but the
        // experience stays at 60.
        EXPECT_TRUE(End(1, true).win) << isNew;
        EXPECT_EQ(AmountOf(MoneyType::MONEYTYPE_EXP), 60) << isNew;
    }
    // The health differs from the accepted report, so this cannot be a repetition of it. No battle
    // is open for it either, since stage 1 was started once.
    EXPECT_TRUE(End(1, true, 1600).items.empty()) << "another battle for the same stage";
    EXPECT_EQ(AmountOf(MoneyType::MONEYTYPE_EXP), 60);
}

TEST_F(ServedStageTest, RetriesAnUnsavedWinBeforeTheNextRequest) {
    ASSERT_TRUE(Start(1).ok);
    {
        const FullDisk disk;
        // Sent without reading the answer, so that the next request reaches a server which still
        // holds an unsaved win.
        client.Send(MakeReport(1, true));
        EXPECT_EQ(Start(1).reason, "ErrServerTrouble");
    }
    // Stage 2 opens only after a win on stage 1. This start succeeds only if the win was kept and
    // saved after all.
    EXPECT_TRUE(Start(2).ok);
}

TEST_F(ServedStageTest, KillsInTheAbyssCountForDailyTasks) {
    constexpr int32_t kBreakCreatures = 102;  // a daily task
    ASSERT_TRUE(Start(1, kAbyss).ok);
    C2sZelvoGameOverReq report;
    report.stage_type = kAbyss;
    report.cur_level_id = 1;
    // The report does not set a win, yet the kills count for the task.
    report.kill_count = 30;
    client.SendRequest<S2cZelvoGameOverResp>(report);
    const auto tasks = client.LogIn("mira").Data->quest->accepted;
    EXPECT_EQ(std::ranges::find(tasks, kBreakCreatures, &proto::Quest::tid)->counter, 30);
}

TEST_F(ServedStageTest, LimitsSweepsPerDayAndRefillsOil) {
    EXPECT_FALSE(Sweep(1)) << "nothing was won yet";
    Start(1);
    End(1, true);
    EXPECT_TRUE(Sweep(5));
    EXPECT_FALSE(Sweep(1));
    // Sweeps for an advertisement have their own limit of three, apart from the five ordinary
    // ones.
    for (int i = 0; i < 3; ++i) EXPECT_TRUE(Sweep(1, true));
    EXPECT_FALSE(Sweep(1, true));
    // Advertisements do not save oil. One start and eight sweeps at 6 each leave 100 - 9 * 6 = 46.
    EXPECT_EQ(AmountOf(MoneyType::MONEYTYPE_PASSCARD_VIGOR), 46);

    engine::Clock::SetUnixTime(kMorning + 1300);
    EXPECT_EQ(AmountOf(MoneyType::MONEYTYPE_PASSCARD_VIGOR), 48);
    // At the rate seen above, 2 units in 1300 seconds, a day would bring more than a hundred
    // units. The refill stops at 100.
    engine::Clock::SetUnixTime(kMorning + 86400);
    EXPECT_EQ(AmountOf(MoneyType::MONEYTYPE_PASSCARD_VIGOR), 100);
    EXPECT_TRUE(Sweep(5));
}

TEST_F(ServedStageTest, DailyLimitsResetOncePerDayDespiteClockChanges) {
    // With this much oil, a refused sweep in the loop is due to the daily limit and not to a lack
    // of oil.
    client.SendRequest<S2cHallCommandRsp>(CommandRequest("add_item 6 1000"));
    Start(1);
    End(1, true);
    C2sBuyShopItemReq glass;  // one a day is free
    glass.id = 901;
    glass.count = 1;
    glass.money_type = static_cast<int32_t>(MoneyType::MONEYTYPE_FREE);
    // Pairs of a day and whether it brings new limits. Going back from day 7 to day 0 and
    // returning gives nothing new, so moving the clock by a week cannot be used to earn more.
    // Going back from day 365 to day 1 does count as a new day; otherwise a clock that was once
    // far ahead would block the player for a year.
    constexpr std::pair<int32_t, bool> kDays[] = {{0, true},  {7, true},   {0, false}, {7, false},
                                                  {0, false}, {365, true}, {1, true},  {2, true}};
    for (const auto& [day, isNew] : kDays) {
        engine::Clock::SetUnixTime(kMorning + day * 86400);
        client.LogIn("mira");
        // Five sweeps are the whole allowance of a day, so this succeeds only if none were used
        // since the last reset.
        EXPECT_EQ(Sweep(5), isNew) << day;
        EXPECT_EQ(client.SendRequest<S2cBuyShopItemRsp>(glass).ok, isNew) << day;
    }
}

TEST_F(ServedStageTest, NotifiesOnlinePlayersOfTheDailyReset) {
    Start(1);
    End(1, true);
    Sweep(2);
    Start(1, kAbyss);
    client.SendRequest<S2cDoubleStageAwardResp>(C2sDoubleStageAwardReq());
    // No request follows, so the server has to notice the new day by itself and tell the client
    // that is still connected.
    engine::Clock::SetUnixTime(kMorning + 86400);
    const auto sweeps = client.Receive<S2cSyncQuickPassTimes>().quick_pass_times;
    EXPECT_EQ(sweeps.size(), 2u) << "the client keeps what it is not told";
    for (const QuickPassTime& used : sweeps) EXPECT_EQ(used.times, 0) << used.stage_type;
    EXPECT_EQ(client.Receive<S2cSyncDoubleAwardTimes>().double_award_times, 0);
}

TEST_F(ServedStageTest, RefusesInvalidSweepCounts) {
    // Opens the stages without a battle, so that the sweeps are refused for their count alone.
    client.SendRequest<S2cHallCommandRsp>(CommandRequest("unlock_game_level 2"));
    // The largest value would overflow if it were multiplied by the oil for a sweep before being
    // checked. Gold and oil must be untouched after these attempts.
    for (const int32_t times : {0, -1, 11, std::numeric_limits<int32_t>::max()})
        EXPECT_FALSE(Sweep(times)) << times;
    EXPECT_EQ(AmountOf(MoneyType::MONEYTYPE_GOLD), 200);
    EXPECT_EQ(AmountOf(MoneyType::MONEYTYPE_PASSCARD_VIGOR), 100);
}

TEST_F(ServedStageTest, RejectsLockedStagesAndUnlocksNoneBeyondTheLast) {
    for (const int32_t type : {kMain, kAbyss, 77}) EXPECT_FALSE(End(5, true, 3000, type).win);
    // The unknown type 77 must not add an entry of its own to the player's stages.
    EXPECT_EQ(client.LogIn("mira").Data->game_level.size(), 2u);

    for (int32_t floor = 1; floor <= 2; ++floor) {
        ASSERT_TRUE(Start(floor, kAbyss).ok);
        EXPECT_EQ(End(floor, true, 3000, kAbyss).unlock_max_level_id, floor + 1);
    }
    client.link.Shutdown();
    constexpr int32_t kTop = 20;
    // Stores 21 as the highest open floor, one more than the abyss has. The next login has to
    // correct it to 20, or the client would offer a floor without a row in the tables.
    auto player = *server->accounts.Find("mira");
    standin::FindOrAdd(player.game_level, &all_level_info::stage_type, kAbyss).unlock_max_level_id =
        kTop + 1;
    server->accounts.Save(player, server->accounts.FindServerData(player.uuid));
    Client again(*server);
    EXPECT_EQ(again.LogIn("mira").Data->game_level.at(1).unlock_max_level_id, kTop);

    // The top floor can be played again, but winning it unlocks nothing.
    C2sZelvoStartGameReq start;
    C2sZelvoGameOverReq report;
    start.stage_type = report.stage_type = kAbyss;
    start.level_id = report.cur_level_id = kTop;
    report.win = true;
    report.player_data.Mutable().max_hp = report.player_data.Mutable().cur_hp = 3000;
    ASSERT_TRUE(again.SendRequest<S2cZelvoStartGameRsp>(start).ok);
    EXPECT_EQ(again.SendRequest<S2cZelvoGameOverResp>(report).unlock_max_level_id, kTop);
}

TEST_F(ServedStageTest, OpensAStageThatIsAddedAfterTheLastWasWon) {
    const auto toggleSecond = [](auto& stage) {
        // Testing the absolute value lets the same function find the row again when its id is
        // negative.
        if (std::abs(stage.m_iLevelID) == 2) stage.m_iLevelID *= -1;  // hides or restores the row
    };
    files.Edit<ResLevelDataDescExport>(toggleSecond);
    ASSERT_TRUE(Start(1).ok);
    // With the row of stage 2 hidden, stage 1 is the last one, so the win opens nothing.
    EXPECT_EQ(End(1, true).unlock_max_level_id, 1);
    files.Edit<ResLevelDataDescExport>(toggleSecond);
    server.emplace(folder / "players.db");
    // No further win is reported here. The login itself has to see that the stage after a finished
    // one now exists.
    EXPECT_EQ(Client(*server).LogIn("mira").Data->game_level.at(0).unlock_max_level_id, 2);
}

TEST_F(ServedStageTest, SellsThePackForTheLastStageOnlyAfterAWin) {
    constexpr int32_t kLast = 10;
    // Opens stage 10 without a win on it. An offer that looked only at the highest open stage
    // would be sold too early. The item added next pays for the pack, so that the first refusal
    // cannot be about money.
    client.SendRequest<S2cHallCommandRsp>(CommandRequest("unlock_game_level 10"));
    client.SendRequest<S2cHallCommandRsp>(CommandRequest("add_item 4 10000"));
    C2sBuyShopItemReq pack;
    pack.id = 604;
    pack.count = 1;
    pack.money_type = static_cast<int32_t>(MoneyType::MONEYTYPE_DIAMOND);
    EXPECT_FALSE(client.SendRequest<S2cBuyShopItemRsp>(pack).ok);
    ASSERT_TRUE(Start(kLast).ok);
    ASSERT_TRUE(End(kLast, true).win);
    EXPECT_TRUE(client.SendRequest<S2cBuyShopItemRsp>(pack).ok);
}

TEST_F(ServedStageTest, AnnouncesRankingRewardsWithoutARequest) {
    Start(1);
    End(1, true);
    // The player has asked for no list. It arrives after the win, and again below when another
    // player is created on the same connection.
    EXPECT_EQ(client.Receive<S2cFetchRankListRsp>().list.size(), 1u);
    client.Create("ole", "Ole");
    EXPECT_EQ(client.Receive<S2cFetchRankListRsp>().list.size(), 1u);
}

TEST_F(ServedStageTest, RefusesToSellFindsThatAreAlreadyComplete) {
    // Five finds have three stars already, so the box can give only copies of 8806, the one with
    // two.
    constexpr int32_t kFinds[] = {8801, 8802, 8803, 8804, 8805, 8806}, kTwoStars = 8806;
    constexpr int32_t kPearls = 10000;
    client.link.Shutdown();
    auto player = *server->accounts.Find("mira");
    for (const int32_t find : kFinds)
        standin::FindOrAdd(player.collection, &CollectionData::collection_id, find).star =
            find == kTwoStars ? 2 : 3;
    for (const MoneyType money : {MoneyType::MONEYTYPE_DIAMOND, MoneyType::MONEYTYPE_TREASUREMAP})
        standin::FindOrAdd(player.wallet, &MoneyData::money_type, static_cast<int32_t>(money)).num =
            kPearls;
    server->accounts.Save(player, server->accounts.FindServerData(player.uuid));
    Client again(*server);
    again.LogIn("mira");
    C2sBuyShopItemReq box;
    box.id = 5702;
    box.count = 1;
    box.money_type = static_cast<int32_t>(MoneyType::MONEYTYPE_DIAMOND);
    for (int copy = 0; copy < 3; ++copy) EXPECT_TRUE(again.SendRequest<S2cBuyShopItemRsp>(box).ok);
    // Three copies were accepted and are still unused among the items. They count, since a fourth
    // could not improve the find any more.
    EXPECT_EQ(again.SendRequest<S2cBuyShopItemRsp>(box).reason, "ErrFindsComplete");
    C2sBuyShopItemReq same = box;  // the same find, sold without a box
    same.id = 1402;
    same.money_type = static_cast<int32_t>(MoneyType::MONEYTYPE_TREASUREMAP);
    EXPECT_EQ(again.SendRequest<S2cBuyShopItemRsp>(same).reason, "ErrFindsComplete");
    const auto login = again.LogIn("mira");
    EXPECT_EQ(std::ranges::find(login.Data->items, kTwoStars, &ItemData::tid)->num, 3);
    // The refused purchases cost nothing: the pearls pay for exactly three boxes.
    EXPECT_EQ(Money(login, MoneyType::MONEYTYPE_DIAMOND),
              kPearls - 3 * RowOf<ResShopDescExport>(5702).GetBuyWay(1)->iPrice());
    box.id = 5701;
    box.money_type = static_cast<int32_t>(MoneyType::MONEYTYPE_FREE);
    EXPECT_TRUE(again.SendRequest<S2cBuyShopItemRsp>(box).ok)
        << "the red dot of the free box would never disappear";
}

TEST_F(ServedStageTest, GuaranteedGemsDoNotReplaceBetterOnes) {
    files.Edit<ResSystemPackageDescExport>(
        [](auto& box) { box.m_ItemEnsuress[0].m_iEnsureNum = 1; });
    client.SendRequest<S2cHallCommandRsp>(CommandRequest("add_item 4 100000"));
    C2sBuyShopItemReq boxes;
    boxes.id = 2006;
    boxes.count = 40;  // 400 silver boxes
    boxes.money_type = static_cast<int32_t>(MoneyType::MONEYTYPE_DIAMOND);
    client.Send(boxes);
    std::set<int32_t> qualities;
    for (const ItemData& gem : client.Receive<S2cSyncItemsData>().items)
        qualities.insert(standin::QualityOf(server->tables, gem.tid));
    // If the guarantee replaced what was drawn, the better qualities would be missing and only the
    // guaranteed one would be left. The set is sorted, so the three values can be compared in
    // order.
    EXPECT_THAT(qualities, ElementsAre(3, 4, 5)) << "purple is guaranteed";
}

TEST_F(ServedStageTest, KeepsMailAndCorrectsTimesAfterAClockWasAhead) {
    constexpr double kYear = 365 * 86400;
    // The player is created a year ahead, which leaves times in the future once the clock is
    // corrected.
    engine::Clock::SetUnixTime(kMorning + kYear);
    client.Create("ole", "Ole");
    C2sViewMailReq look;
    look.cnt = 100;
    const auto firstLetter = [&] {
        return client.SendRequest<S2cViewMailRsp>(look).mails.at(0).id;
    };
    EXPECT_EQ(firstLetter(), 1);
    // Spends oil, so that a refill is under way when the clock changes.
    Start(1);
    // A signed 32-bit number ends at 2,147,483,647, about 61 million seconds earlier.
    constexpr double kYear2040 = 2'208'988'800;  // does not fit into the player's data
    // The welcome letter has to remain whether the clock jumps ahead or back. Its id stays 1, so
    // it is neither expired nor sent anew.
    for (const double now : {kMorning, kYear2040, kMorning + 2 * kYear, kMorning}) {
        engine::Clock::SetUnixTime(now);
        EXPECT_EQ(firstLetter(), 1);
    }
    // Store times as an earlier version did in 2040.
    PlayerData stored = *server->accounts.Find("ole");
    standin::ServerData serverData = server->accounts.FindServerData(stored.uuid);
    stored.physical_strength_time = stored.abyss_hangup_time = serverData.renameTime =
        std::numeric_limits<int32_t>::min();
    server->accounts.Save(stored, serverData);
    const S2cLoginRsp login = client.LogIn("ole");
    EXPECT_EQ(Money(login, MoneyType::MONEYTYPE_PASSCARD_VIGOR), 100);
    const auto& after = login.Data;
    EXPECT_EQ(after->left_rename_cd, 0);
    EXPECT_GT(after->abyss_hangup_time, 0) << "the abyss would never earn anything again";
    // The time of the next refill may lie ahead, but by no more than ten minutes.
    EXPECT_LE(after->physical_strength_time, kMorning + 600);
    EXPECT_LE(after->create_time, kMorning);
    EXPECT_LE(after->abyss_hangup_time, kMorning);
    EXPECT_LE(after->pass_card.at(0).time, kMorning) << "its next thirty days would never begin";
}

TEST_F(ServedStageTest, KeepsATokenWhenTheNextLoginCannotBeSaved) {
    const std::string token = client.LogIn("mira").ServerToken;
    engine::Clock::SetUnixTime(kMorning + 86400);  // so that there is something to save
    {
        const FullDisk disk;
        ASSERT_EQ(Client(*server).LogIn("mira").reason, "ErrServerTrouble");
    }
    // The client has received no newer token from the failed login, so the old one is all it can
    // offer.
    EXPECT_EQ(Client(*server).LogIn("mira", token).NickName, "Mira");
}

TEST_F(ServedStageTest, LimitsIdleRewardsOfPassedFloorsToTwelveHours) {
    for (int32_t floor = 1; floor <= 3; ++floor) {
        EXPECT_TRUE(Start(floor, kAbyss).ok);
        // Only floor 1 is won. The defeat on floor 2 leaves the highest open floor at 2.
        EXPECT_EQ(End(floor, floor == 1, 3000, kAbyss).unlock_max_level_id, 2);
        if (floor == 2) break;
    }
    EXPECT_TRUE(Start(2, kAbyss).ok);
    // One try on floor 1 and two on floor 2 have used up the day.
    EXPECT_FALSE(Start(2, kAbyss).ok) << "three tries a day";
    engine::Clock::SetUnixTime(kMorning + 20 * 3600);
    const auto earned = client.LogIn("mira").Data->abyss_hangup_award;
    ASSERT_EQ(earned.size(), 1u);
    // Twenty hours have passed, but twelve are paid, at the hourly amount of floor 1. Floor 2
    // earns nothing, since it was not won.
    EXPECT_EQ(earned[0].award_num, 12 * RowOf<ResOnHootDescExport>(1).GetReward(0)->iAwardNum());
    EXPECT_TRUE(client.SendRequest<S2cGetAbyssHangupAwardRsp>(C2sGetAbyssHangupAwardReq()).ok);
    EXPECT_FALSE(client.SendRequest<S2cGetAbyssHangupAwardRsp>(C2sGetAbyssHangupAwardReq()).ok);
    // The last claim was at 20 hours. At 21.5 one full hour is paid and half an hour is left over;
    // at 22 this half and the next make another full hour. If a claim discarded the rest, the
    // second one would be refused.
    for (const double hour : {21.5, 22.0}) {
        engine::Clock::SetUnixTime(kMorning + hour * 3600);
        EXPECT_TRUE(client.SendRequest<S2cGetAbyssHangupAwardRsp>(C2sGetAbyssHangupAwardReq()).ok)
            << "the half hour before the last claim counts, too";
    }
}

// --- purchases with real money ---

struct PurchasesTest : ServedStageTest {
    static constexpr int32_t kDay = 86400;
    static constexpr int32_t kSuperCard = 1201, kOilPass = 1101;
    static constexpr int32_t kFromCards = 2, kUnclaimed = 5;  // rows of letters' texts

    /// The server has not delivered the goods yet when this returns.
    void Pay(int32_t goods) {
        C2sPayReq order;
        order.pay_id = goods;
        const auto named = client.SendRequest<S2cPayRsp>(order);
        ASSERT_TRUE(named.can_pay && server->paid.Add(named.order_id));
    }
    void Buy(int32_t goods) {
        Pay(goods);
        // Delivery takes a second, so two are enough. The notice received next shows that the
        // goods have arrived.
        AdvanceClock(2);
        client.Receive<S2cSyncTotalRecharge>();
    }
    void AdvanceClock(int32_t seconds) {
        now += seconds;
        engine::Clock::SetUnixTime(now);
    }
    /// Logs in on each of these days.
    void LogInDaily(int32_t days) {
        for (; days > 0; --days) {
            AdvanceClock(kDay);
            client.LogIn("mira");
        }
    }
    int64_t OpenColumns() {
        const S2cLoginRsp login = client.LogIn("mira");
        // A pass has one open column when it is free and a second one after its purchase. The
        // first pass in the list is the oil pass.
        return std::ranges::count(login.Data->pass_card.at(0).level_data, true,
                                  &PassCardLevelData::active);
    }
    int32_t DaysOfCard() {
        const auto cards = client.LogIn("mira").Data->month_card->card_infos;
        // Gives 0 both for a player without a card and for a card that has run out.
        return cards.empty() ? 0 : cards[0].day;
    }
    std::vector<MailData> Letters() {
        C2sViewMailReq look;
        look.cnt = 100;
        return client.SendRequest<S2cViewMailRsp>(look).mails;
    }
    int32_t AmountInLetters(int32_t text, int32_t item) {
        int32_t amount = 0;
        for (const MailData& letter : Letters())
            for (const MailAttachment& attachment : letter.attachments)
                if (letter.template_id == text && attachment.item_tid == item)
                    amount += attachment.item_num;
        return amount;
    }
    int32_t PearlsInLetters(int32_t text) { return AmountInLetters(text, Ids::Items::Pearl); }
    /// Uses enough oil for the second level of the oil pass.
    void SpendOil() {
        // The oil has to be added before it is taken, since the player holds at most 100 here. The
        // amount ends where it began, but the 300 taken count for the level of the pass.
        client.SendRequest<S2cHallCommandRsp>(CommandRequest("add_item 6 300"));
        client.SendRequest<S2cHallCommandRsp>(CommandRequest("add_item 6 -300"));
    }
    double now = kMorning;
};

TEST_F(PurchasesTest, RefusesASecondPurchaseOfAnActivePass) {
    C2sPayReq again;
    again.pay_id = kOilPass;
    Buy(kOilPass);
    const auto refused = client.SendRequest<S2cPayRsp>(again);
    EXPECT_FALSE(refused.can_pay);
    EXPECT_EQ(refused.pay_id, kOilPass);
    EXPECT_EQ(refused.reason, "ErrNotOpen");
}

TEST_F(PurchasesTest, DeliversAPaidOrderOnceItsGoodsAreInTheTables) {
    C2sPayReq order;
    order.pay_id = kSuperCard;
    ASSERT_TRUE(server->paid.Add(client.SendRequest<S2cPayRsp>(order).order_id));
    const auto isDelivered = [this] {
        server.emplace(folder / "players.db");
        Client(*server).LogIn("mira");
        // The first login lets the server handle the paid order, and the second one reads the
        // result.
        return Client(*server).LogIn("mira").Data->total_recharge > 0;
    };
    // Negative ids hide the rows, and a second change of sign restores them.
    const auto toggleGoods = [](auto& goods) { goods.m_iID *= -1; };
    const auto toggleCard = [](auto& card) { card.m_iGoodsID *= -1; };
    // The order is paid while its goods are missing from the tables, then while the goods exist
    // without the card that they stand for. In both cases it has to wait and must not be dropped.
    files.Edit<ResRechargeDescExport>(toggleGoods);
    EXPECT_FALSE(isDelivered());
    files.Edit<ResRechargeDescExport>(toggleGoods);
    files.Edit<ResMonthCardDescExport>(toggleCard);
    EXPECT_FALSE(isDelivered());
    files.Edit<ResMonthCardDescExport>(toggleCard);
    EXPECT_TRUE(isDelivered());
}

TEST_F(PurchasesTest, QuickOrdersCannotExceedThePurchaseLimit) {
    C2sPayReq largeWheelPack;
    largeWheelPack.pay_id = 1502;
    const int32_t limit = RowOf<ResZhuanpanGiftDescExport>(2).iLimitNum();
    for (int32_t i = 0; i < limit; ++i) {
        // This order is not paid, and the one inside Buy is. The count at the end equals the
        // limit, so orders alone do not use it up.
        ASSERT_TRUE(client.SendRequest<S2cPayRsp>(largeWheelPack).can_pay);
        Buy(largeWheelPack.pay_id);
    }
    EXPECT_FALSE(client.SendRequest<S2cPayRsp>(largeWheelPack).can_pay);
    EXPECT_EQ(client.LogIn("mira").Data->active_wheel->wheel_gift_data.at(0).count, limit);
}

TEST_F(PurchasesTest, DailyPackRefusesFutureAndRepeatedClaims) {
    Buy(1401);
    C2sFetchAccumulateLoginDayGiftAward claim;
    claim.grade = 1;
    const auto isPaid = [&](int32_t day) {
        claim.login_day = day;
        const auto reply = client.SendRequest<S2cFetchAccumulateLoginDayGiftAwardRsp>(claim);
        return reply.accumulate_login_day_gift->is_buy;  // a refusal names no pack
    };
    // The player is on the first day of the pack. The extreme value, day 0 and the day after must
    // all be refused without using up the claim of day 1.
    for (const int32_t day : {std::numeric_limits<int32_t>::max(), 0, 2}) EXPECT_FALSE(isPaid(day));
    EXPECT_TRUE(isPaid(1));
    EXPECT_FALSE(isPaid(1));
}

TEST_F(PurchasesTest, MonthlyCardLastsForThirtyLoginDays) {
    const int32_t welcome = Letters().at(0).id;
    const int32_t daily = PearlsIn(RowOf<ResMonthCardDescExport>(1).m_Rewards);
    Buy(kSuperCard);
    LogInDaily(9);
    // A week without a login costs no days of the card. The day of the purchase brings no letter,
    // nine logins bring nine, and the one inside DaysOfCard brings the tenth, which leaves 30 - 10
    // = 20.
    AdvanceClock(7 * kDay);
    EXPECT_EQ(DaysOfCard(), 20);
    EXPECT_EQ(PearlsInLetters(kFromCards), 10 * daily);
    LogInDaily(20);
    EXPECT_EQ(DaysOfCard(), 0);
    EXPECT_EQ(PearlsInLetters(kFromCards), 30 * daily);

    // The welcome letter has expired meanwhile. The others can be claimed nevertheless.
    C2sOneKeyFetchMailReq all;
    all.mail_list = {welcome};
    for (const MailData& letter : Letters()) all.mail_list.push_back(letter.id);
    const auto taken = client.SendRequest<S2cOneKeyFetchMailRsp>(all);
    EXPECT_TRUE(taken.ok);
    // One id less than was asked for: the expired letter is left out, and the rest of the list is
    // still handled.
    EXPECT_EQ(taken.succ_list.size(), all.mail_list.size() - 1);
}

TEST_F(PurchasesTest, CardPaidBeforeMidnightLastsFromTheNextDay) {
    Pay(kSuperCard);
    LogInDaily(1);
    // The goods were paid on the first day but are delivered after midnight. That delay must not
    // cost one of the thirty days.
    EXPECT_EQ(DaysOfCard(), 30);
}

TEST_F(PurchasesTest, CardKeepsItsDaysWhileTheTablesLackIt) {
    const auto toggleCard = [](auto& card) { card.m_iType *= -1; };  // the key
    const auto logInTomorrow = [this] {
        server.emplace(folder / "players.db");
        AdvanceClock(kDay);
        return Client(*server).LogIn("mira").Data->month_card->card_infos.at(0).day;
    };
    Buy(kSuperCard);
    files.Edit<ResMonthCardDescExport>(toggleCard);
    // Without its row the card can send no letter, so the day is not counted. Once the row is
    // back, the next day takes the card to 29.
    EXPECT_EQ(logInTomorrow(), 30);
    files.Edit<ResMonthCardDescExport>(toggleCard);
    EXPECT_EQ(logInTomorrow(), 29);
}

TEST_F(PurchasesTest, CardAndPassDoNotExpireWhileTheClockIsWrong) {
    Buy(kSuperCard);
    Buy(kOilPass);
    const size_t events = client.LogIn("mira").Data->activitys.size();
    // Each round logs in with a wrong clock and again with the right one. Such jumps may use up a
    // few days, but not the whole card or pass.
    for (const int32_t wrong : {-2000, -20, 40, 400}) {
        AdvanceClock(wrong * kDay);
        client.LogIn("mira");
        AdvanceClock(-wrong * kDay);
        client.LogIn("mira");
    }
    LogInDaily(1);
    EXPECT_EQ(client.LogIn("mira").Data->activitys.size(), events);
    // The four rounds have cost four days in total and the login after them one: 30 - 4 - 1 = 25.
    EXPECT_EQ(DaysOfCard(), 25);
    LogInDaily(24);
    // After 24 more days one is left, and the pass is still open. The next login closes it.
    EXPECT_EQ(OpenColumns(), 2);
    LogInDaily(1);
    EXPECT_EQ(OpenColumns(), 1);
}

TEST_F(PurchasesTest, PassesAndEventsKeepTheirDaysWhileThePlayerTravels) {
    setenv("TZ", "CET-1", 1);  // in the zone of the tests, it may still be the day before
    int32_t days = standin::DaysSince(client.LogIn("mira").Data->create_time);
    // In this notation the sign counts towards the west, so PST8 is eight hours behind UTC and
    // JST-9 nine hours ahead. Going from one to the other moves the local time by 17 hours, often
    // into another date.
    for (const char* zone : {"GMT0", "PST8", "JST-9", "PST8"}) {
        setenv("TZ", zone, 1);
        const S2cLoginRsp onArrival = client.LogIn("mira");
        // Arriving in a zone must not change the age of the account, whatever the local date is. A
        // full day later it has to grow by exactly one.
        EXPECT_EQ(standin::DaysSince(onArrival.Data->create_time), days) << zone;
        LogInDaily(1);
        const S2cLoginRsp nextDay = client.LogIn("mira");
        EXPECT_EQ(standin::DaysSince(nextDay.Data->create_time), ++days) << zone;
        EXPECT_EQ(standin::DaysSince(nextDay.Data->pass_card.at(0).time), days) << zone;
    }
    unsetenv("TZ");
}

TEST_F(PurchasesTest, OpeningEventLastsSevenLoginDaysDespiteClockChanges) {
    constexpr int32_t kDecades = 30 * 365;
    // Stands for a quest that is no longer in the list, so it has to differ from the states that
    // the server can send.
    constexpr ActivityQuestState kIsOver{-1};
    const auto stateOf = [this](int32_t quest, const char* account = "mira") {
        const S2cLoginRsp login = client.LogIn(account);
        EXPECT_EQ(login.RetCode, 0) << login.reason;
        for (const Activity& event : login.Data->activitys)
            for (const ActivityQuest& candidate : event.quests)
                if (candidate.quest_id == quest) return ActivityQuestState{candidate.quest_state};
        return kIsOver;
    };
    C2sTakeActivityQuestRewardReq claim;
    claim.quest_id = 1101;
    client.LogIn("mira");
    EXPECT_TRUE(client.SendRequest<S2cTakeActivityQuestRewardRsp>(claim).ok);
    AdvanceClock(10 * kDay);  // away for ten days
    // Each round uses a wrong clock and then the right one. The event must go on afterwards and
    // keep the reward that was already taken.
    for (const int32_t wrong : {400, -kDecades, 40}) {
        AdvanceClock(wrong * kDay);
        client.LogIn("mira");
        AdvanceClock(-wrong * kDay);
        EXPECT_EQ(stateOf(1101), ACTIVITYQUESTSTATE_REWARDED) << wrong;
    }
    // The hundreds of the id give the day, so 1501 belongs to day 5 and 1601 to day 6. After the
    // three rounds the player is on day 5, although far more time has passed.
    EXPECT_EQ(stateOf(1501), ACTIVITYQUESTSTATE_FINISH);
    EXPECT_EQ(stateOf(1601), ACTIVITYQUESTSTATE_PREVIEW);
    LogInDaily(2);
    EXPECT_EQ(stateOf(1701), ACTIVITYQUESTSTATE_FINISH);
    LogInDaily(1);
    // Two logins lead to day 7 and a third to day 8, when the event is gone. The loop below checks
    // that setting the clock back does not bring it back.
    EXPECT_EQ(stateOf(1101), kIsOver);
    for (const int32_t wrong : {-3, -20, -kDecades}) {
        AdvanceClock(wrong * kDay);
        EXPECT_EQ(stateOf(1101), kIsOver) << wrong;
        AdvanceClock(-wrong * kDay);
        EXPECT_EQ(stateOf(1101), kIsOver) << wrong;
    }

    const auto since1970 = static_cast<int32_t>(now);  // where a clock without a battery starts
    AdvanceClock(-since1970);
    client.Create("ole", "Ole");
    AdvanceClock(since1970);
    // The account was created at the time 0. Correcting the clock by decades counts as a single
    // day, so the player is on day 2 and not past the end of the event.
    EXPECT_EQ(stateOf(1201, "ole"), ACTIVITYQUESTSTATE_FINISH);
    EXPECT_EQ(stateOf(1301, "ole"), ACTIVITYQUESTSTATE_PREVIEW);
}

TEST_F(PurchasesTest, FreeOilAccumulatesBeforeTheFirstShopVisit) {
    const auto& barrel = RowOf<ResShopDescExport>(1301);
    C2sFetchShopListReq oil;
    oil.shop_sheet = 13;
    AdvanceClock(2 * kDay);
    // The shop has not been opened before, yet two days have saved up twice the daily number of
    // barrels.
    EXPECT_EQ(client.SendRequest<S2cFetchShopListRsp>(oil).items.at(0).SaveCount,
              2 * barrel.nLimitCount());
    AdvanceClock(5 * kDay);  // sent without a request
    // After seven days the saved barrels stop at the limit of the row.
    EXPECT_EQ(client.Receive<S2cFetchShopListRsp>().items.at(0).SaveCount, barrel.iMaxSaveLimit());
}

TEST_F(PurchasesTest, UnclaimedTasksAndChestsArriveByMailTheNextDay) {
    const auto& second = RowOf<ResSystemTaskDescExport>(202);
    // Leaves the second chest a single point short of opening.
    client.SendRequest<S2cHallCommandRsp>(CommandRequest(
        engine::Format("add_item {0} {1}", Ids::Items::TidePoint, second.iCounterMax() - 1)));
    C2sCommitQuest chest;
    chest.tid = 201;
    EXPECT_TRUE(client.SendRequest<S2cCommitQuestRsp>(chest).ok);
    C2sBuyShopItemReq glass;  // completes a task, whose points open the second chest
    glass.id = 901;
    glass.count = 1;
    glass.money_type = static_cast<int32_t>(MoneyType::MONEYTYPE_FREE);
    EXPECT_TRUE(client.SendRequest<S2cBuyShopItemRsp>(glass).ok);
    LogInDaily(2);
    // The first chest was claimed, so its pearls must not be sent. The second day must not send
    // those of the other chest again either.
    EXPECT_EQ(PearlsInLetters(kUnclaimed), PearlsIn(second.m_Rewards)) << "of the second chest";
}

TEST_F(PurchasesTest, UnclaimedRewardsOfTheOpeningEventArriveByMail) {
    const auto pearlsOf = [this](int32_t quest) {
        return PearlsIn(RowOf<ResActivityQuestDescExport>(quest).m_Rewards);
    };
    LogInDaily(7);
    int32_t pearls = pearlsOf(1001);  // for the points of the others
    // The quests of the days have the ids 1101 to 1701, as in 1001 + 100 * 7 = 1701. None of them
    // is claimed here.
    for (int32_t day = 1; day <= 7; ++day) pearls += pearlsOf(1001 + 100 * day);
    EXPECT_EQ(PearlsInLetters(kUnclaimed), pearls);
}

TEST_F(PurchasesTest, SecondRowPaidBeforeMidnightRewardsSignInsOfTheOldWeek) {
    constexpr int32_t kSecondRow = 1301;
    C2sFetchSevenDayPlanAward today;
    // Tries the days from 1 to 7 until one is accepted, which finds the present day of the week
    // without computing it.
    while (today.plan_index < 7) {
        ++today.plan_index;  // the other days are refused
        if (client.SendRequest<S2cFetchSevenDayPlanAwardRsp>(today).ok) break;
    }
    // Paid but not yet delivered when the week ends. The sign-in above was made in the old week,
    // so its second reward has to come by mail.
    Pay(kSecondRow);
    AdvanceClock(7 * kDay);
    client.LogIn("mira");
    const auto* reward = RowOf<ResSystemSevenLandingBonusDescExport>(today.plan_index).GetReward(1);
    EXPECT_EQ(AmountInLetters(kUnclaimed, reward->iItemID()), reward->iItemNum());
}

TEST_F(PurchasesTest, SignsInOnceWhenTheRequestBeginsTheWeek) {
    int32_t day = standin::Today();
    const int32_t week = standin::WeekOf(day);
    while (standin::WeekOf(day) == week) ++day;
    // The first moment of the next week. The request sent now is the first thing that the server
    // handles in it.
    engine::Clock::SetUnixTime(standin::StartOfDay(day));
    C2sFetchSevenDayPlanAward monday;
    monday.plan_index = 1;
    client.Send(monday);
    server->Wait(Client::kTimeout);  // otherwise the server may begin the week before the request
    EXPECT_TRUE(client.Receive<S2cFetchSevenDayPlanAwardRsp>().ok);
    // If the week began only after the sign-in was stored, it would erase the sign-in, and this
    // second one would be accepted.
    EXPECT_FALSE(client.SendRequest<S2cFetchSevenDayPlanAwardRsp>(monday).ok);
}

TEST_F(PurchasesTest, WelcomeLetterArrivesBeforeUnclaimedRewards) {
    constexpr int32_t kWelcome = 1;
    LogInDaily(1);
    const std::vector<MailData> letters = Letters();
    // The player was created without reading any mail, so both letters are there after the first
    // change of day. Their order is that of their arrival.
    ASSERT_EQ(letters.size(), 2u);
    EXPECT_EQ(letters[0].template_id, kWelcome);
    EXPECT_EQ(letters[1].template_id, kUnclaimed);
}

TEST_F(PurchasesTest, PassPaidOnItsLastDayDoesNotRestart) {
    SpendOil();
    // This is the thirtieth day counting the first. The pass is paid on it and delivered after it
    // would have ended.
    LogInDaily(29);
    Pay(kOilPass);
    AdvanceClock(kDay);
    EXPECT_EQ(OpenColumns(), 2);
    // A restarted pass would have lost the level that the spent oil had reached.
    EXPECT_EQ(client.LogIn("mira").Data->pass_card.at(0).level, 2);
}

TEST_F(PurchasesTest, PassPaidBeforeAClockChangeOutlastsTheNextOrder) {
    C2sPayReq next;
    next.pay_id = kSuperCard;
    Pay(kOilPass);
    // The paid pass has not been delivered when the clock goes back by more than its whole
    // duration. The request for the next order must not lose it.
    AdvanceClock(-40 * kDay);
    client.Send(next);
    server->Wait(Client::kTimeout);  // otherwise the server may notice the clock before the request
    client.Receive<S2cPayRsp>();
    EXPECT_EQ(OpenColumns(), 2);
}

TEST_F(PurchasesTest, ExpiredPassMailsRewardsAndKeepsRecentPurchases) {
    const auto pearlsOf = [this](int32_t level) {
        return PearlsIn(RowOf<ResPassCardLvRewardExport>(level).m_Rewards);
    };
    // One level of the stage pass and two of the oil pass are reached, the latter through the
    // spent oil.
    const int32_t ofStages = pearlsOf(301), ofOil = pearlsOf(101) + pearlsOf(102);
    SpendOil();
    LogInDaily(29);
    Buy(kOilPass);
    EXPECT_EQ(OpenColumns(), 2);
    // Letters about the opening event use the same text. Their pearls are taken out of the next
    // comparison, which is about the passes alone.
    const int32_t ofEvent = PearlsInLetters(kUnclaimed);
    LogInDaily(2);
    EXPECT_EQ(OpenColumns(), 2) << "bought the day before yesterday";
    EXPECT_EQ(PearlsInLetters(kUnclaimed) - ofEvent, ofStages)
        << "of the stage pass; the purchase has restarted the oil pass";
    LogInDaily(30);
    // Thirty more days end the restarted pass as well, so the column that was paid for is closed.
    EXPECT_EQ(OpenColumns(), 1);
    EXPECT_EQ(PearlsInLetters(kUnclaimed), ofOil + ofStages)
        << "of both passes; the first letter has expired";
}

// --- faults ---

struct FaultsTest : ServerTest {
    // Clears the messages of the login, so that the next one read in a test is caused by the test.
    FaultsTest() {
        client.Create("mira", "Mira");
        SkipMessages(client);
    }
    /// Skips all messages that the server has sent after a login.
    static void SkipMessages(Client& client) { client.SendRequest<S2cPingRsp>(C2sPingReq()); }
    /// Returns the first message after a ping.
    std::optional<proto::CSPbMsgHead> Ping() {
        client.Send(C2sPingReq());
        return client.Next();
    }
    /// When this returns, the server has handled the login.
    void LogInUnanswered() {
        client.Send(C2sLoginReq());
        // Waits for the request and steps the server by hand, because no answer may come that a
        // client could wait for.
        server->Wait(Client::kTimeout);
        server->Step();
    }
    bool IsAnswered() { return Ping()->MsgID == S2cPingRsp::Info.id; }
    Client client{*server};
};

TEST_F(FaultsTest, StallLeavesRequestsUnansweredUntilItEnds) {
    server->faults.stalls = true;
    LogInUnanswered();
    server->faults = {};
    // The first message is the answer to the ping. A login that was held back and answered late
    // would come before it.
    EXPECT_TRUE(IsAnswered());
}

TEST_F(FaultsTest, CutDisconnectsAfterTheGivenNumberOfBytes) {
    // The frame has 2 bytes, and the packet 9.
    for (const size_t bytes : {0u, 1u, 2u, 10u, 11u}) {
        // The faults are switched off for each login and set after its messages are read, so that
        // the counted bytes belong to the answer to the ping.
        server->faults = {};
        Client victim(*server);
        victim.LogIn("mira");
        SkipMessages(victim);
        server->faults.cutAt = bytes;
        victim.Send(C2sPingReq());
        // The whole answer is 2 + 9 = 11 bytes. With 10 the packet is incomplete and gives no
        // message, while with 11 it arrives before the connection ends.
        EXPECT_EQ(victim.Next().has_value(), bytes == 11) << bytes;
        EXPECT_TRUE(victim.WaitUntil([&] {
            // The link has to be read for its error to show.
            victim.link.GetPacket();
            return victim.link.IsErrorState();
        })) << bytes;
    }
}

TEST_F(FaultsTest, DamageCannotBeDecoded) {
    server->faults.damages = true;
    const auto head = Ping();
    ASSERT_TRUE(head);
    // The head still names the right message, so the damage is found only when the content is
    // decoded.
    EXPECT_EQ(head->MsgID, S2cPingRsp::Info.id);
    S2cPingRsp reply;
    EXPECT_FALSE(proto::Decode(head->Data, reply));
}

TEST_F(FaultsTest, UnknownMessageIsSentBeforeTheAnswer) {
    server->faults.sendsUnknownMessage = true;
    const auto head = Ping();
    ASSERT_TRUE(head);
    // The number must be absent from the known messages; the real answer follows in the next
    // message.
    EXPECT_FALSE(proto::FindMessage(head->MsgID));
    EXPECT_EQ(client.Next()->MsgID, S2cPingRsp::Info.id);
}

TEST_F(FaultsTest, RefusalGivesAReasonAndChangesNothing) {
    server->faults.refusal = "ErrLoginPunish";
    const S2cLoginRsp refused = client.LogIn("mira");
    EXPECT_NE(refused.RetCode, 0);
    EXPECT_EQ(refused.reason, "ErrLoginPunish");
    EXPECT_GT(refused.PunishTime, 0);
    EXPECT_FALSE(client.SendRequest<S2cGetEvaluationAwardRsp>(C2sGetEvaluationAwardReq()).ok);
    server->faults = {};
    // The refused reward was not recorded, so the player could still claim it.
    EXPECT_EQ(client.LogIn("mira").Data->eval_award_flag, 0);
}

TEST_F(FaultsTest, FaultsCanBeLimitedToOneRequestType) {
    server->faults.stalls = true;
    server->faults.onlyRequest = C2sLoginReq::Info.id;
    // The ping is answered although the stall is on, before and after a login that gets no answer.
    EXPECT_TRUE(IsAnswered());
    LogInUnanswered();
    EXPECT_TRUE(IsAnswered());
}

}  // namespace
