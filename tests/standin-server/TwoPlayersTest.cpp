/*
 * Runs whole battles between two game clients and a server, and checks that the clients compute
 * the same state in each frame both report. The server lives in the test's own process, while each
 * client is a child process that gets one request per step over a socket pair and answers with one
 * report. A step advances the shared clock, then the server, then the clients, and the reports
 * pile up by frame until they are compared. Tests first wait until both players fight, since the
 * battle that most helpers look at exists only from then on, and then disturb connections,
 * processes or accounts.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <csignal>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <sstream>

#include <spawn.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include "TemporaryFolder.h"
#include "battle/protocol/Connection.h"
#include "engine_core/Clock.h"
#include "engine_core/Files.h"
#include "engine_core/Format.h"
#include "otherplayer/FrameReport.h"
#include "standin-server/Server.h"

namespace {

constexpr float kStep = 0.02f;
constexpr int kBestGear[] = {8020, 8120, 8220, 8320, 8420, 8520};
constexpr int kBestRelics[] = {8715, 8725, 8735};
constexpr int kSpark = 11011, kBestLevel = 5;
constexpr int kGems = 36, kEffects[] = {7002, 7006, 7007};  // one acts by chance
constexpr int kLobby = 2, kBattle = 3;                      // SceneType

using BattleProtocol::LoginWatchType;

/// A client in its own process, which runs a frame on request.
class OtherPlayer {
  public:
    // Starts the program with a socket as its standard input, which carries both the requests and
    // the reports.
    OtherPlayer(int port, const std::string& account, const std::string& folder,
                LoginWatchType watch = {}) {
        int link[2];
        // Close-on-exec keeps this client's sockets out of clients that are started later. If one
        // of them held a copy, closing the socket here would not end this client, and the
        // destructor would wait forever.
        if (socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, link) != 0) return;
        m_Link = link[0];
        posix_spawn_file_actions_t files;
        posix_spawn_file_actions_init(&files);
        // The duplicate on standard input loses the close-on-exec flag, so it is the one end that
        // the new program keeps.
        posix_spawn_file_actions_adddup2(&files, link[1], STDIN_FILENO);
        // posix_spawn takes pointers to mutable characters, so all arguments are local strings,
        // which live until the call has returned.
        std::string program = engine::Files::ProgramFolder() + "/otherplayer",
                    address = std::to_string(port), name = account, path = folder,
                    kind = std::to_string(static_cast<int>(watch));
        char* arguments[] = {program.data(), address.data(), name.data(),
                             path.data(),    kind.data(),    nullptr};
        posix_spawn(&m_Process, program.c_str(), &files, nullptr, arguments, environ);
        posix_spawn_file_actions_destroy(&files);
        // Only the child may hold this end. Otherwise a receive would block forever after the
        // child's death instead of reporting the end of the stream.
        close(link[1]);
    }
    /// The process ends when its socket is closed.
    ~OtherPlayer() {
        // This has to come before the wait, because the process runs on while the socket is open.
        close(m_Link);
        // Also collects a process that was killed. The check matters because waitpid with 0 would
        // wait for any child in the process group.
        if (m_Process > 0) waitpid(m_Process, nullptr, 0);
    }
    // A copy would close the same socket and wait for the same process a second time. This also
    // rules out moving, so clients are built in place in an optional or held by pointer.
    OtherPlayer(const OtherPlayer&) = delete;

    // Only sends the signal; the destructor still has to collect the process.
    void Kill() const { kill(m_Process, SIGKILL); }
    void SendRequest(FrameRequest request) const {
        // Without MSG_NOSIGNAL, writing to a client that has died would end the whole test program
        // with SIGPIPE. This way it is an ordinary test failure.
        EXPECT_EQ(send(m_Link, &request, 1, MSG_NOSIGNAL), 1);
    }
    // Blocks until the client has finished its frame. Each request must be followed by exactly one
    // call, or later calls would return the reports of earlier steps.
    FrameReport ReceiveReport() {
        FrameReport report;
        // The report arrives as the raw bytes of the struct, so both programs must agree on its
        // layout. MSG_WAITALL joins partial reads, and a shorter result means that the stream has
        // ended.
        const bool isComplete =
            recv(m_Link, &report, sizeof(report), MSG_WAITALL) == sizeof(report);
        // The failure recorded here also stops the loops of WaitUntil and Fight, which check
        // HasFailure.
        EXPECT_TRUE(isComplete) << "the other player has ended";
        // Keeps the first state seen for a frame, so later reports with the same frame number do
        // not replace it. Tests that want to record those frames again must clear the map first.
        // Negative frames are left out.
        if (report.frame >= 0) states.try_emplace(report.frame, report.state);
        scenes.insert(report.scene);
        return last = report;
    }

    FrameReport last;
    std::map<int, uint64_t> states;  // by frame
    std::set<int> scenes;            // all scenes that were seen

  private:
    pid_t m_Process = 0;
    int m_Link = -1;
};

/// Returns the output of `battlerun`.
std::string BattleRun(const std::string& arguments) {
    std::string text;
    // The command goes through a shell. The program's path is quoted, but the arguments are not,
    // so the shell splits them into words.
    const std::string command = "'" + engine::Files::ProgramFolder() + "/battlerun' " + arguments;
    FILE* output = popen(command.c_str(), "r");
    // Ends when nothing more can be read, at which point pclose can collect the exit status.
    for (char piece[4096]; size_t size = fread(piece, 1, sizeof(piece), output);)
        text.append(piece, size);
    EXPECT_EQ(pclose(output), 0) << command;
    return text;
}

/// Two players fighting side by side, their server, and one clock for all.
class TwoPlayers : public testing::Test {
  protected:
    TwoPlayers() {
        // The clock is set before the server is created, so that server and clients start at the
        // same fixed time in each run.
        engine::Clock::SetRealTime(0);
        engine::Clock::SetUnixTime(1'700'000'000);
        server.emplace(m_Folder / "players.db");
        server->matchmaker.players = 2;
        // The first two are the fighters, the others the viewers of JoinViewers. A client can only
        // log in with a name from this list, which also names its folder.
        for (const char* name : {"Mira", "Tove", "Live", "Start", "Late"}) {
            proto::PlayerData player;
            player.name = name;
            auto& spark = player.skills_up_info.emplace_back();
            spark.skill_group_id = kSpark;
            spark.level = kBestLevel;
            for (const int piece : kBestGear) player.equip.emplace_back().equip_id = piece;
            for (const int relic : kBestRelics)
                player.cur_halidom_id.emplace_back().halidom_id = relic;
            for (int i = 0; i < kGems; ++i) {
                auto& gem = player.gem_bag.emplace_back();
                // Cycles through the effects, so 36 gems carry each of the three 12 times,
                // including the one that acts by chance.
                gem.gemstone_attrib_id = kEffects[i % std::size(kEffects)];
                gem.page_info.emplace_back();
            }
            auto& stages = player.game_level.emplace_back();
            stages.stage_type = 1;
            stages.unlock_max_level_id = 3;
            server->accounts.Add(name, player);
        }
        Join(mira, "Mira");
        Join(tove, "Tove");
    }
    // The clock is global, so the fixed time must not leak into the next test of the same process.
    ~TwoPlayers() override { engine::Clock::Reset(); }

    // Replaces the client if there is one, after waiting for its process to end. The folder
    // depends on the name alone, so a player who joins again finds the earlier files.
    void Join(std::optional<OtherPlayer>& player, const std::string& name) {
        player.emplace(server->Port(), name, m_Folder / name);
    }
    // Needs a running or finished battle, as the pointer is not checked. Tests call BothFight
    // first.
    standin::BattleServer& Battle() const { return *server->matchmaker.Battle(); }
    /// Clients name their files about the battle by this id.
    std::string BattleID() const { return std::to_string(Battle().Creation().ullBattleID); }

    // Advances everything by one step. Normally all requests go out before the first report is
    // awaited, so the clients compute at the same time. With areInTurn, Mira's client finishes
    // before Tove's gets its request.
    void Step(FrameRequest miras = FrameRequest::Nothing,
              FrameRequest toves = FrameRequest::Nothing) {
        engine::Clock::BeginFrame(kStep);
        server->Step();
        if (mira) mira->SendRequest(miras);
        if (mira && areInTurn) mira->ReceiveReport();
        if (tove) tove->SendRequest(toves);
        for (auto& viewer : viewers) viewer->SendRequest(FrameRequest::Nothing);
        if (mira && !areInTurn) mira->ReceiveReport();
        if (tove) tove->ReceiveReport();
        for (auto& viewer : viewers) viewer->ReceiveReport();
    }
    // Counts simulated seconds: 2 seconds are about 100 steps of 0.02. The condition is checked
    // before each step and once more for the result, so calling it again must do no harm. A
    // condition that is never true just lets the time pass.
    bool WaitUntil(const std::function<bool()>& condition, float seconds) {
        for (float time = 0; time < seconds && !condition() && !HasFailure(); time += kStep) Step();
        return condition();
    }
    bool BothFight() {
        return WaitUntil([&] { return mira->last.frame > 0 && tove->last.frame > 0; }, 60);
    }
    /// Runs until that frame or the end of the battle. Both players give orders at different times.
    void Fight(int untilFrame) {
        // With 170, step 0 orders the second group, step 85 the first and step 170 the second
        // again; with 110 the changes come at 0, 55 and 110. The rhythms drift apart after step 0.
        const auto order = [](int step, int every) {
            return step % every == 0           ? FrameRequest::SecondGroup
                   : step % every == every / 2 ? FrameRequest::FirstGroup
                                               : FrameRequest::Nothing;
        };
        // The limit refers to the server's frame, and clients may be behind it. Steps are counted
        // anew in each call, so each call starts with an order from both players.
        for (int step = 0; Battle().Frame() < untilFrame && !Battle().HasEnded() && !HasFailure();
             ++step)
            Step(order(step, 170), order(step, 110));
    }
    /// Has waves all the time, and lasts long enough to find differences between the clients.
    void FightToTheEnd() {
        Fight(4000);
        EXPECT_TRUE(Battle().HasEnded());
        EXPECT_NE(mira->last.result, 0);
        EXPECT_EQ(mira->last.result, tove->last.result);
        // The test compares the states that the clients reported to it, whereas the next check
        // asks for the server's own comparison.
        EXPECT_EQ(FirstDifference(), 0);
        EXPECT_EQ(Battle().FirstDifference(), 0);
        EXPECT_GT(Battle().Frame(), 200) << "too short to find differences";
        // Guards against agreement for lack of data: at frame 1000, more than 900 frames must have
        // been compared.
        EXPECT_GT(Battle().ComparedFrames(), Battle().Frame() * 9 / 10);
    }
    /// The first frame that both clients have reported with different states; 0 for none.
    int FirstDifference() const { return FirstDifference(*tove); }
    // Walks Mira's frames in ascending order, so the first mismatch is the earliest. Frames that
    // only one side has are skipped: with 1, 2 and 4 against 1 and 4, only 1 and 4 are compared.
    // Callers must therefore check separately that there was enough to compare.
    int FirstDifference(const OtherPlayer& other) const {
        for (const auto& [frame, state] : mira->states) {
            const auto seen = other.states.find(frame);
            if (seen != other.states.end() && seen->second != state) return frame;
        }
        return 0;
    }
    /// Adds a viewer of each kind.
    void JoinViewers() {
        using enum LoginWatchType;
        // Tests pick viewers by index, so this order matters: 0 is Live, 1 is Start and 2 is Late.
        for (const auto& [name, watch] : {std::pair("Live", EN_LOGINREWATCHTYPE_DEFAULT),
                                          std::pair("Start", EN_LOGINREWATCHTYPE_START_OVER),
                                          std::pair("Late", EN_LOGINREWATCHTYPE_THREEMIN)})
            viewers.push_back(
                std::make_unique<OtherPlayer>(server->Port(), name, m_Folder / name, watch));
    }
    /// All viewers have seen the same battle, and none has influenced the server's comparison.
    void CheckViewers() const {
        for (const auto& viewer : viewers) {
            // Without a minimum, a viewer who never saw the battle would pass the comparison
            // below.
            EXPECT_GT(viewer->states.size(), 40u);
            EXPECT_EQ(FirstDifference(*viewer), 0);
        }
        EXPECT_EQ(Battle().FirstDifference(), 0);
        EXPECT_GT(Battle().ComparedFrames(), Battle().Frame() - 20);
    }
    // Joins all files of the client's log folder. Files that cannot be read count as empty, so
    // this can be used in failure messages at any time.
    std::string Log(const std::string& name) const {
        std::string text;
        for (const std::string& file : engine::Files::List(m_Folder / (name + "/Log")))
            text += engine::Files::Read(m_Folder / (name + "/Log/" + file)).value_or("");
        return text;
    }

    /// Runs the clients one after the other instead of in parallel, which is slower. Their messages
    /// then arrive in the same order on busy machines, too, and a bad connection loses the same
    /// ones.
    bool areInTurn = false;
    // Members are destroyed in reverse order, so the client processes end before the server and
    // the folder that they use.
    TemporaryFolder m_Folder;
    std::optional<standin::Server> server;
    std::optional<OtherPlayer> mira, tove;
    std::vector<std::unique_ptr<OtherPlayer>> viewers;
};

// Separate suites, so that they run in parallel.
class TwoPlayersTest : public TwoPlayers {};
class TwoPlayersOverABadConnectionTest : public TwoPlayers {};
class TwoPlayersAfterABreakTest : public TwoPlayers {};
class TwoPlayersOnTwoDevicesTest : public TwoPlayers {};
class TwoPlayersWithViewersTest : public TwoPlayers {};
class TwoPlayersRecordingTest : public TwoPlayers {};

TEST_F(TwoPlayersTest, BothClientsComputeTheSameBattle) {
    ASSERT_TRUE(BothFight()) << Log("Mira");
    FightToTheEnd();
}

TEST_F(TwoPlayersOverABadConnectionTest, BothClientsComputeTheSameBattle) {
    areInTurn = true;
    ASSERT_TRUE(BothFight()) << Log("Mira");
    // The connection turns bad only now, so login and the start of the battle are not affected.
    for (standin::BadConnection* connection : {&Battle().toClients, &Battle().fromClients}) {
        connection->lossPercent = 20;
        connection->minDelay = 50;
        connection->maxDelay = 250;
    }
    FightToTheEnd();
}

TEST_F(TwoPlayersTest, OrdersTakeEffectInTheSameFrameOnBothClients) {
    ASSERT_TRUE(BothFight()) << Log("Mira");
    const int before = mira->last.groups;
    Step(FrameRequest::SecondGroup);
    EXPECT_EQ(mira->last.groups, before) << "the sender's client also waits for the server";
    // Compares both players with Mira's old value, which works because both clients hold the same
    // groups before the order.
    const auto obeys = [&](const OtherPlayer& player) { return player.last.groups != before; };
    int miras = 0, toves = 0;
    EXPECT_TRUE(WaitUntil(
        [&] {
            // Remembers only the first frame with the new groups. Zero can mean "not yet", since
            // both clients are past frame 0 here.
            if (!miras && obeys(*mira)) miras = mira->last.frame;
            if (!toves && obeys(*tove)) toves = tove->last.frame;
            return miras && toves;
        },
        2));
    EXPECT_EQ(miras, toves);
}

TEST_F(TwoPlayersAfterABreakTest, ClientRetriesTheLoginAndCatchesUp) {
    ASSERT_TRUE(BothFight()) << Log("Mira");
    Fight(50);
    // Cuts off Tove alone; 0 below connects everyone again.
    Battle().onlyConnectedPlayer = server->accounts.Find("Mira")->uuid;
    const double silence = engine::Clock::RealTime();
    std::vector<double> reconnectAttempts;  // times of login attempts, in seconds of silence
    for (double time = 0; time < 20; time = engine::Clock::RealTime() - silence) {
        Step();
        // The client reports a running total, so a total above the number of stored times means a
        // new attempt in this step.
        if (tove->last.reconnectAttempts > std::ssize(reconnectAttempts))
            reconnectAttempts.push_back(time);
    }
    // Without the server's frames, the client must stop shortly after frame 50 instead of
    // computing on by itself.
    EXPECT_LT(tove->last.frame, 60);
    ASSERT_EQ(reconnectAttempts.size(), 2u);
    EXPECT_NEAR(reconnectAttempts[0], 5, 1);
    // With the first attempt after about 5 seconds, the second follows at about 13. A third within
    // the 20 seconds would fail the size check.
    EXPECT_NEAR(reconnectAttempts[1] - reconnectAttempts[0], 8, 0.2);
    Battle().onlyConnectedPlayer = 0;
    Fight(350);
    // The server is at about frame 350 now, so Tove's client must have made up for all it missed.
    // The comparison below covers those frames, too.
    EXPECT_GT(tove->last.frame, 340) << Log("Tove");
    EXPECT_EQ(FirstDifference(), 0);
    EXPECT_EQ(Battle().FirstDifference(), 0);
}

TEST_F(TwoPlayersAfterABreakTest, KilledClientRejoinsTheBattle) {
    server->matchmaker.hasNoWaves = true;
    ASSERT_TRUE(BothFight()) << Log("Mira");
    Fight(50);
    // SIGKILL gives the client no chance to log out or to save anything. The reset then collects
    // the process.
    tove->Kill();
    tove.reset();
    // The other player receives nothing meanwhile and stands still, which makes the test faster.
    Battle().onlyConnectedPlayer = -1;
    while (Battle().Frame() < 3050) {
        // Steps five times as long as usual, and only for the server: the client gets no requests
        // here and computes no frames.
        engine::Clock::BeginFrame(0.1);
        server->Step();
    }
    Battle().onlyConnectedPlayer = 0;
    Join(tove, "Tove");
    // Mira has to catch up as well, as she was cut off for about 3000 frames.
    EXPECT_TRUE(WaitUntil(
        [&] {
            return mira->last.frame > 3000 && tove->last.frame > 3000 &&
                   std::abs(tove->last.frame - mira->last.frame) < 3;
        },
        60))
        << mira->last.frame << " and " << tove->last.frame << Log("Tove");
    // Adds frames that both clients play live after catching up, so that the comparison does not
    // end with the old ones.
    Fight(Battle().Frame() + 50);
    EXPECT_EQ(FirstDifference(), 0);
    EXPECT_EQ(Battle().FirstDifference(), 0);
    // The set belongs to the new process alone, because Join has created a new object.
    EXPECT_FALSE(tove->scenes.contains(kLobby));

    const std::string log = Log("Tove"), reply = "OnBattleReStartRsp! =====>";
    int maxCount = 0, total = 0;
    for (size_t at = 0; (at = log.find(reply, at)) != log.npos; ++at) {
        int start = 0, count = 0;
        // The reply's text is followed by the first frame and the number of frames. If they cannot
        // be read, the count stays 0 and adds nothing.
        std::sscanf(log.c_str() + at + reply.size(), "%d,%d", &start, &count);
        maxCount = std::max(maxCount, count);
        total += count;
    }
    EXPECT_EQ(maxCount, 622) << "no more of them fit into a reply";
    // With at most 622 in a reply, this takes at least five of them: four hold 2488, five hold
    // 3110.
    EXPECT_GT(total, 3000);
}

TEST_F(TwoPlayersAfterABreakTest, PlayersJoinTheNextBattleAfterAServerRestart) {
    constexpr int kFrame = 60;
    server->matchmaker.hasNoWaves = true;
    ASSERT_TRUE(BothFight()) << Log("Mira");
    Fight(kFrame);
    // The clients got the port when they were started and keep running, so the new server must
    // listen on the same one.
    const int port = server->Port();
    server.reset();
    server.emplace(m_Folder / "players.db", port);
    // The accounts come back from the database file, but this setting belongs to the server object
    // and must be made again.
    server->matchmaker.players = 2;
    const auto isInTheNext = [](const OtherPlayer& player) {
        // The old battle had reached frame 60, so a frame from 1 to 29 can only belong to a new
        // one.
        return player.last.frame > 0 && player.last.frame < kFrame / 2;
    };
    EXPECT_TRUE(WaitUntil([&] { return isInTheNext(*mira) && isInTheNext(*tove); }, 30))
        << Log("Mira");
    EXPECT_EQ(engine::Files::List(m_Folder / "Mira/Replays").size(), 2u)
        << "the new recording replaces none";
}

TEST_F(TwoPlayersOnTwoDevicesTest, NewerDeviceTakesOverTheBattle) {
    server->matchmaker.hasNoWaves = true;
    ASSERT_TRUE(BothFight()) << Log("Mira");
    // Logs in with Mira's account but its own folder. It is kept among the viewers so that Step
    // drives it. The reference stays valid if the vector grows, because the vector holds pointers.
    OtherPlayer& newer = *viewers.emplace_back(
        std::make_unique<OtherPlayer>(server->Port(), "Mira", m_Folder / "newer"));
    ASSERT_TRUE(WaitUntil([&] { return newer.last.frame > Battle().Frame() - 5; }, 30))
        << Log("newer");
    constexpr float kTwoMinutes = 120;
    int maxLag = 0;
    for (float time = 0; time < kTwoMinutes; time += kStep) {
        Step();
        // Takes the maximum over all steps, since a look at the end would miss a battle that was
        // lost and won back in between.
        maxLag = std::max(maxLag, Battle().Frame() - newer.last.frame);
    }
    EXPECT_LT(maxLag, 10) << "the older device does not take the battle back";
    EXPECT_TRUE(mira->last.isKicked);
    EXPECT_EQ(mira->last.scene, kBattle) << "until the player has read the message";
}

TEST_F(TwoPlayersRecordingTest, BattleStaysOpenAfterADesyncMessage) {
    ASSERT_TRUE(BothFight()) << Log("Mira");
    Step(FrameRequest::ReceiveMismatch);
    Battle().onlyConnectedPlayer = -1;  // the server is no longer needed
    WaitUntil([] { return false; }, 90);
    EXPECT_EQ(mira->last.scene, kBattle) << Log("Mira");
}

TEST_F(TwoPlayersWithViewersTest, ViewersInTheLobbySeeTheBattleFromItsStart) {
    const auto isInLobby = [](const OtherPlayer& player) { return player.last.scene == kLobby; };
    // Set before the first step, so no battle starts and both players stay in the lobby.
    server->matchmaker.players = 0;
    ASSERT_TRUE(WaitUntil([&] { return isInLobby(*mira) && isInLobby(*tove); }, 30));
    JoinViewers();
    ASSERT_TRUE(WaitUntil(
        [&] {
            return std::ranges::all_of(viewers, [&](const auto& one) { return isInLobby(*one); });
        },
        30));
    // Lets the battle start only after all viewers have arrived.
    server->matchmaker.players = 2;
    ASSERT_TRUE(BothFight()) << Log("Mira");
    Fight(250);
    CheckViewers();
    for (const auto& viewer : viewers) EXPECT_GT(viewer->last.frame, 200);
}

TEST_F(TwoPlayersWithViewersTest, ViewersCanJoinARunningBattle) {
    constexpr int kLate = 100;
    ASSERT_TRUE(BothFight()) << Log("Mira");
    Fight(200);
    // Set before the viewers join; it decides how far Late stays behind.
    Battle().viewerDelay = kLate;
    JoinViewers();
    Fight(450);
    CheckViewers();
    EXPECT_GT(viewers[0]->last.frame, 440) << Log("Live");
    // Start begins at frame 0 when the battle is at 200. The battle runs on for 250 frames, so a
    // viewer at normal speed cannot have passed 250.
    EXPECT_LT(viewers[1]->last.frame, 250) << Log("Start");
    // 450 less the delay of 100 gives 350, so frames from 330 to 370 are accepted.
    EXPECT_NEAR(viewers[2]->last.frame, 450 - kLate, 20) << Log("Late");
}

TEST_F(TwoPlayersTest, BothPlayersLoseWhenOneGivesUp) {
    constexpr int kEvilWins = 2;
    ASSERT_TRUE(BothFight()) << Log("Mira");
    Fight(100);
    Step(FrameRequest::GiveUp);
    // Even the client of the player who gives up shows no result until the server has answered.
    EXPECT_EQ(mira->last.result, 0);
    EXPECT_TRUE(WaitUntil([&] { return mira->last.result && tove->last.result; }, 2));
    EXPECT_EQ(mira->last.result, kEvilWins);
    EXPECT_EQ(tove->last.result, kEvilWins);
    EXPECT_EQ(FirstDifference(), 0);
}

TEST_F(TwoPlayersRecordingTest, ReplayMatchesTheOriginalBattle) {
    constexpr int kReplay = 5;  // SceneType
    server->matchmaker.endsAt = 200;
    ASSERT_TRUE(BothFight()) << Log("Mira");
    Fight(200);
    ASSERT_TRUE(WaitUntil([&] { return mira->last.result != 0; }, 5));
    WaitUntil([] { return false; }, 3);
    // Moves the states out and leaves an empty map. Otherwise the battle's states would block
    // those of the replay, and the battle would be compared with itself.
    const auto fought = std::exchange(mira->states, {});
    Step(FrameRequest::ReplayBattle);
    ASSERT_TRUE(
        WaitUntil([&] { return mira->last.scene == kReplay && mira->last.frame >= 0; }, 10));
    // Drops what was reported between the request and the start of the replay. The few replay
    // frames lost with it are one reason why fewer than 200 matches suffice.
    mira->states.clear();
    EXPECT_TRUE(WaitUntil([&] { return mira->last.result != 0; }, 30)) << Log("Mira");
    int matches = 0;
    for (const auto& [frame, state] : mira->states) {
        const auto original = fought.find(frame);
        if (frame > 199 || original == fought.end()) continue;
        ASSERT_EQ(original->second, state) << "in frame " << frame;
        ++matches;
    }
    EXPECT_GT(matches, 180);
}

TEST_F(TwoPlayersRecordingTest, RecordingReproducesTheDigestsSentToTheServer) {
    constexpr int kEnd = 200;  // in this frame, digests are sent before the units stop
    server->matchmaker.endsAt = kEnd;
    ASSERT_TRUE(BothFight()) << Log("Mira");
    Fight(kEnd);
    ASSERT_TRUE(WaitUntil([&] { return mira->last.result != 0; }, 5));
    const std::string digests = m_Folder / "digests";
    // Computes the battle again from Mira's recording, without a client or server, and writes one
    // line per frame.
    BattleRun("--replay " + (m_Folder / ("Mira/Replays/Recorder_" + BattleID() + ".zpk")) +
              " --digests " + digests);
    auto sent = Battle().StateDigests();
    std::istringstream lines(engine::Files::Read(digests).value_or(""));
    int frame = 0, matches = 0;
    for (std::string draws, hash, digest; lines >> frame >> draws >> hash >> digest;) {
        // Checking contains first also keeps the index operator below from adding empty entries.
        if (frame >= kEnd || !sent.contains(frame)) continue;
        std::string hex;
        for (const char byte : sent[frame])
            hex += engine::Format("{0:x2}", static_cast<uint8_t>(byte));
        // Compares only as many digits as the client has sent, as the file's digest may be longer.
        ASSERT_EQ(digest.substr(0, hex.size()), hex) << "in frame " << frame;
        ++matches;
    }
    // A missing or empty file ends the loop at once and fails here.
    EXPECT_GT(matches, 180);
}

TEST_F(TwoPlayersRecordingTest, DesyncReportNamesTheFrameAndDumpsTheStates) {
    constexpr int kMostKept = 50;
    // Fills the folder up to its limit, so that the states of the new battle must displace an old
    // file.
    for (int battle = 1; battle <= kMostKept; ++battle)
        engine::Files::Write(m_Folder / ("Mira/" + std::to_string(battle)), "old states");
    ASSERT_TRUE(BothFight()) << Log("Mira");
    Fight(99);
    // Changes the state on Mira's client only.
    Step(FrameRequest::Cheat);
    EXPECT_TRUE(WaitUntil([&] { return Battle().FirstDifference() > 0; }, 2));
    const int first = Battle().FirstDifference();
    const std::string words = "Frame data not match at frame:" + std::to_string(first);
    // Gives both clients time to receive the server's message, log it and write their states.
    WaitUntil([] { return false; }, 2);
    for (const std::string name : {"Mira", "Tove"}) {
        EXPECT_NE(Log(name).find(words), std::string::npos) << name;
    }
    const std::string states = BattleRun("--dump " + (m_Folder / ("Mira/" + BattleID())));
    // The frame before the difference must be there as well, as the last one in which both agreed.
    for (const int frame : {first - 1, first})
        EXPECT_NE(states.find("[iFrameCnt]: " + std::to_string(frame) + "\n"), states.npos);
    std::istringstream miras(states),
        toves(BattleRun("--dump " + (m_Folder / ("Tove/" + BattleID()))));
    int lines = 0, different = 0;
    // Compares line by line and stops at the end of the shorter text; the minimum of 100 lines
    // rules out empty dumps.
    for (std::string one, other; std::getline(miras, one) && std::getline(toves, other); ++lines)
        different += one != other;
    EXPECT_GT(lines, 100);
    // The cheat changes a single value, so exactly one line may differ.
    EXPECT_EQ(different, 1);
    int oldFiles = 0;
    for (int battle = 1; battle <= kMostKept; ++battle)
        oldFiles += engine::Files::Exists(m_Folder / ("Mira/" + std::to_string(battle)));
    // One new file replaces one old one, which leaves 49 of the 50.
    EXPECT_EQ(oldFiles, kMostKept - 1);
}

}  // namespace
