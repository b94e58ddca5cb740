// A client without a window, driven frame by frame by a test. Tests of battles between players need
// two clients, and a process can hold only one battle.

#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <utility>

#include "app/Client.h"
#include "app/battle/GameSceneBattleResult.h"
#include "base/StateVisitor.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleCore.h"
#include "battle/core/BattleDispayEventDispatcher.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/core/BattleEventMgr.h"
#include "battle/core/BattlePhases.h"
#include "battle/core/PVPBattleReplayer.h"
#include "engine/Engine.h"
#include "engine/canvas/Text.h"
#include "engine/controls/PointerEvent.h"
#include "engine/device/LoginSdk.h"
#include "engine/objects/Loop.h"
#include "engine/objects/Object.h"
#include "engine_core/Clock.h"
#include "engine_core/Files.h"
#include "net/BattleNetMgr.h"
#include "net/NetMgr.h"
#include "otherplayer/FrameReport.h"
#include "session/GameSceneCtrl.h"
#include "session/UIBattleContext.h"
#include "session/UIMainContext.h"
#include "session/UIServersListConfig.h"
#include "tables/battle/BattleTypes.h"
#include "texts/Connection.h"
#include "ui/battle/UIBattleMain.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"

namespace {

// Seconds that one request moves the client on, so 50 requests make one second.
constexpr float kFrame = 0.02f;
// Standard input is both read and written here, so the parent process must pass a two-way socket;
// a plain pipe would not do.
constexpr int kTestSocket = STDIN_FILENO;  // for requests and reports

// Also false as long as there is no UIManager, so it can be called from the first frame on.
bool IsShown(std::string_view window) {
    return UIManager::Instance() && UIManager::Instance()->GetUIWindow(window);
}

/// Logs in once, as soon as the login window is ready.
void LogIn() {
    static bool isDone = false;
    if (isDone || UIMainContext::AccountID.empty()) return;
    if (!IsShown("UILoginMain") || IsShown("UICommonLoading")) return;
    // The result of the tap is kept, so after a failed tap the next request tries again.
    isDone = engine::Pointer::Tap("UILoginMain/account/m_BtnLogin");
}

// The team that this client controls, or null without a battle.
BattleTeam* Team() {
    const Battle* battle = BattleCore::CurBattle();
    return battle ? battle->GetTeam(BattleCore::GetControlBattleTeamType()) : nullptr;
}

// Queues the change as a battle event instead of altering the team directly. Does nothing without
// a team; when there is one, CurBattle is not null either, as Team has just used it.
void SelectGroup(BattleTeamGroupType group) {
    if (const BattleTeam* team = Team())
        BattleCore::CurBattle()->GetBattleEventMgr()->AddAsynBattleEvent(
            {team->m_TeamType, BattleEventArgs_ChangeTeamGroup{group}});
}

/// Replays the recording of the latest battle.
void ReplayBattle() {
    // The context is filled before the component is added, so that it finds the values however
    // early it reads them. The path comes from battleCreateParams, which must still belong to the
    // battle to replay.
    UIBattleContext::isInReplayMode = true;
    UIBattleContext::replayPlayerId = UIMainContext::playerID;
    UIBattleContext::replayFilePath =
        PVPBattleReplayUtils::GetReplayFilePath(UIBattleContext::battleCreateParams->ullBattleID);
    UIBattleContext::sceneType = SceneType::PVPBATTLE_REPLAYS;
    engine::Object::Create("Result")->Add<GameSceneBattleResult>();
}

// Nothing, like a byte outside the enumeration, matches no test, and the frame simply runs.
void Execute(FrameRequest request) {
    if (request == FrameRequest::ReplayBattle) ReplayBattle();
    if (request == FrameRequest::FirstGroup) SelectGroup(BattleTeamGroupType::TEAMGROUP1);
    if (request == FrameRequest::SecondGroup) SelectGroup(BattleTeamGroupType::TEAMGROUP2);
    if (request == FrameRequest::GiveUp) UIBattleEventUils::OnBattleSurrenderEvent();
    // Raises the gold directly, not through an event as SelectGroup does, so only the battle in
    // this process changes.
    if (request == FrameRequest::Cheat && Team()) ++Team()->m_Gold;
    if (request == FrameRequest::ReceiveMismatch)
        BattleDisplayUtils::GetBattleDispayEvent().OnBattleNotMatch(true);
}

/// Caches the hash, as the client runs several frames for each frame of the battle.
uint64_t GetStateHash(const Battle& battle) {
    static int frame = -1;
    static uint64_t state = 0;
    const int now = battle.GetCurrentFrame();
    // Stores the new frame number and compares the old one with it: a second call in frame 7
    // returns the cached hash, and the first call in frame 8 computes a new one.
    if (std::exchange(frame, now) == now) return state;
    StateHash hash;
    battle.State(hash);
    return state = hash.Value();
}

// Compares the text in the message box with the entry of the current language, so other messages
// do not count. The path of the text must match the layout of the window.
bool IsKicked() {
    if (!IsShown("UIMessageBox")) return false;
    const UIManager& ui = *UIManager::Instance();
    const engine::Object* text =
        ui.GetUIWindow("UIMessageBox")->Owner()->Find("chuangkou/m_TxtContent");
    return text->Get<engine::Text>()->GetText() == ui.GetLanguageByKey(Texts::LoggedInElsewhere);
}

// Whatever has no source yet keeps its default. Without a battle the report still tells the scene,
// the reconnect attempts and whether the player is kicked, with frame -1 and state 0.
FrameReport MakeReport() {
    FrameReport report;
    report.isKicked = IsKicked();
    if (const auto scenes = GameSceneCtrl::Instance())
        report.scene = static_cast<int32_t>(scenes->GetCurrentScene());
    if (const NetMgr* net = NetMgr::Instance())
        report.reconnectAttempts = net->GetBattleNetMgr()->GetBattleReconnectCnt();
    const Battle* battle = BattleCore::CurBattle();
    if (!battle) return report;
    report.frame = battle->GetCurrentFrame();
    report.state = GetStateHash(*battle);
    report.result = static_cast<int32_t>(battle->GetBattleRusult());
    report.runStatus = static_cast<int32_t>(BattleCore::Ins()->GetRunStatus());
    // Blue's digit comes first: groups numbered 1 and 2 give 1, then 1 * 10 + 2 = 12. A missing
    // team adds no digit.
    for (const auto type : {BattleTeamType::BLUE, BattleTeamType::GREEN})
        if (const BattleTeam* team = battle->GetTeam(type))
            report.groups = report.groups * 10 + static_cast<int32_t>(team->GetTeamGroupType());
    return report;
}

}  // namespace

int main(int count, char** arguments) {
    if (count != 5) {
        std::fputs("otherplayer PORT ACCOUNT FOLDER WATCH\n", stderr);
        return 2;
    }
    engine::Files::SetPersistentFolder(arguments[3]);
    engine::Start({.headless = true});
    // Both clocks start at fixed values, so that a run does not depend on when it takes place.
    engine::Clock::SetRealTime(0);
    engine::Clock::SetUnixTime(1'700'000'000);
    engine::LoginSdk::Script& script = engine::LoginSdk::GetScript();
    script.uid = script.userName = arguments[2];
    script.agreesToPrivacy = true;
    UIServersListConfig::AddressOverrides = {{"127.0.0.1", std::atoi(arguments[1])}};
    UIBattleContext::requestedWatchType =
        static_cast<BattleProtocol::LoginWatchType>(std::atoi(arguments[4]));
    // The folder, clocks, login script, server address and watch type are all set before the
    // client starts.
    if (!StartClient()) return 1;

    // Each byte read is answered by one report. The read blocks, so the client stands still
    // between requests, and the loop ends when the other side closes the socket. The order is
    // carried out before the step, so the report describes the state after both.
    for (char request; read(kTestSocket, &request, 1) == 1;) {
        LogIn();
        Execute(static_cast<FrameRequest>(request));
        engine::Loop::Step(kFrame);
        const FrameReport report = MakeReport();
        // The struct is sent as it lies in memory, so both programs must be built with the same
        // FrameReport. A failed or partial write ends the loop.
        if (write(kTestSocket, &report, sizeof(report)) != sizeof(report)) break;
    }
    engine::Loop::Reset();
    return 0;
}
