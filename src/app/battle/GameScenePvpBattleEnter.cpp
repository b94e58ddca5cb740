/*
 * Builds an online battle from the server's parameters, for a player or a viewer, and ties it to
 * the battle connection. Created registers for connection events, copies the parameters, loads the
 * map and starts a network core; a failure is only noted in m_bLoadingError. OnSceneLoadFinished
 * then either leaves for the lobby or shows the battle, reports to the server and requests frames.
 * A battle that has to catch up stays hidden until the core calls OnReStartFinishedNotify. The
 * viewer class supplies its own core and display, and its LateFrame repeats requests that got no
 * answer.
 */
#include "app/battle/GameScenePvpBattleEnter.h"

#include "battle/core/Battle.h"
#include "battle/core/BattleCreateUtils.h"
#include "battle/core/BattleNetInterface.h"
#include "battle/core/BattlePhases.h"
#include "battle/core/NetBattleCore.h"
#include "battle/core/PVPBattleHandler.h"
#include "battle/core/PVPBattleRecorder.h"
#include "battle/core/PVPBattleReplayer.h"
#include "battle/core/export/BattleExport.h"
#include "battle/map/MapConfig.h"
#include "battle/map/PVPMobaConfigSerializer.h"
#include "battle/protocol/BattleCreation.h"
#include "battle/protocol/Connection.h"
#include "display/scene/BattlePvpSceneAudienceDisplay.h"
#include "engine/drawing/Camera.h"
#include "engine_core/Clock.h"
#include "engine_core/Files.h"
#include "foundation/LogUtils.h"
#include "foundation/Text.h"
#include "net/BattleNetImport.h"
#include "net/BattleNetMgr.h"
#include "net/NetMgr.h"
#include "platform/UIVersionConfig.h"
#include "platform/VersionUpdateMgr.h"
#include "player/PlayerDataMgr.h"
#include "session/GameSceneCtrl.h"
#include "session/LogicCoreBehavior.h"
#include "session/UIBattleContext.h"
#include "session/UIMainContext.h"
#include "tables/RowOf.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Stages.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/messages/UIMessager.h"

using Context = UIBattleContext;
using Entry = GameScenePvpBattleEnter;
using UI::UIMessager;
using Viewer = GameScenePvpBattleAudienceEnter;
using OnEvent = engine::Callback<void()>;
using OnProgress = UIMessage<int32_t>::Handler;
using enum BattleProtocol::LoginWatchType;

namespace {

void GoToLobby(std::string_view from) {
    LogUtils::Log(Format("GameScenePvpBattleEnter.{0} ChangeScene to LOBBY.", from), true);
    GameSceneCtrl::Instance()->ChangeScene(SceneType::LOBBY, "lobby");
}

/// A battle that is already running catches up before it is shown.
BattleCoreRunStatus StatusOf(bool runsAlready) {
    return runsAlready ? BattleCoreRunStatus::BACK_FRAME : BattleCoreRunStatus::NORMAL;
}

void ReportLoaded() {
    NetMgr::PacketAndSendBattle(CS_SUB_MSGID_BATTLESVR::CS_SUB_MSGID_BATTLESVR_FINISH_LOADMAP_REQ,
                                CSFinishLoadMapReq());
    LogUtils::Log("LoadMapFinished!");
}

}  // namespace

GameScenePvpBattleEnter::GameScenePvpBattleEnter() = default;
GameScenePvpBattleEnter::~GameScenePvpBattleEnter() = default;

void GameScenePvpBattleEnter::Created() {
    // Listeners added here hold a pointer to this object, so each one needs its matching removal
    // in Destroyed.
    UIMessager::AddListener(UILogicMsgIDDef::NetBattleServerReLogin_BattleFinished,
                            OnEvent::Of<&Entry::OnReConnectGameEnd>(this));
    UIMessager::AddListener(UILogicMsgIDDef::NetBattleServerReConnect_Error,
                            OnEvent::Of<&Entry::OnReConnectError>(this));
    // Taken and cleared in one step, so that the next battle does not start as a restart by
    // mistake. CreateBattle and MakeCore read the member, so it has to be set before them.
    m_bHasBattleReStart = std::exchange(Context::bHasReStartBattle, false);
    m_BattleNetImport = std::make_unique<BattleNetImport>();
    m_bLoadingError = !CreateBattle();
}

bool GameScenePvpBattleEnter::CreateBattle() {
    if (!Context::battleCreateParams) {
        LogUtils::LogError(IsAudience()
                               ? "GameScenePvpBattleListenerEnter battleCreateParams is null"
                               : "GameScenePvpBattleEnter battleCreateParams is null");
        return false;
    }
    // Copied, as a new login after a disconnect replaces the original.
    m_BattleCreateParams = std::make_unique<BattleCreateParams>(*Context::battleCreateParams);
    const int sceneID = m_BattleCreateParams->stSceneParams.iSceneID;
    const auto* scene = RowOf<ResMobaSceneDescExport>(sceneID);
    if (!scene) {
        LogUtils::LogError(
            IsAudience() ? "m_ResMobaSceneDesc is null, id:{0}" : "m_ResMobaSceneDescisnull,id:{0}",
            sceneID);
        return false;
    }
    m_Map = PVPMobaConfigSerializer::GetMobaPvpConfigByID(sceneID, scene->GetSpawnPath());
    if (!m_Map) return false;
    // Changes the marks in the copied parameters, so it has to run before CreatePVPBattle receives
    // them.
    SetControlBattleTeam();

    // Virtual, so a viewer gets a different core. The callback is set while the pointer still has
    // the type NetBattleCore, and before OnStart, so that the end of catching up cannot go
    // unnoticed.
    auto core = MakeCore();
    core->SetReStartFinishedCallback(OnEvent::Of<&Entry::OnReStartFinishedNotify>(this));
    m_BattleCore = std::move(core);
    m_BattleCore->OnInit();
    auto battle = BattleCreateUtils::CreatePVPBattle(m_Map.get(), *m_BattleCreateParams, false,
                                                     IsAudience(), Context::battleWatchType);
    if (!battle) return false;
    m_BattleCore->AddBattle(std::move(battle));
    // A restarted battle and one watched three minutes late both lack frames at this point. The
    // handler has to know that before the core starts.
    if (m_bHasBattleReStart || Context::battleWatchType == EN_LOGINREWATCHTYPE_THREEMIN)
        BattleExport::GetPVPBattleHandler()->WaitForMissedFrames();
    m_BattleCore->OnStart();
    return true;
}

std::unique_ptr<NetBattleCore> GameScenePvpBattleEnter::MakeCore() const {
    // The limit includes the battle about to begin: 50 - 1 = 49 old records are kept, and the
    // recorder set below adds the fiftieth. The viewer's override sets no recorder and so does not
    // clear out old records either.
    constexpr size_t kMaxRecords = 50;
    PVPBattleReplayUtils::KeepLatest(kMaxRecords - 1);
    auto core = std::make_unique<NetBattleCore>(StatusOf(m_bHasBattleReStart));
    core->SetRecorder(std::make_unique<PVPBattleRecorder>(
        VersionUpdateMgr::Instance()->GetUIVersionConfig()->Get_3Version_1Res(),
        static_cast<int64_t>(engine::Clock::UnixTime())));
    return core;
}

/// Selects the team of the player, or of the watched player.
void GameScenePvpBattleEnter::SetControlBattleTeam() {
    const int player = IsAudience() ? Context::GetBattlePlayerID() : UIMainContext::playerID;
    auto& teams = m_BattleCreateParams->astTeamStateParams;
    // Replays show the view of the first marked team, and the server may have marked several.
    for (BattleTeamCreateParams& team : teams) team.chBControlPlayer = 0;
    for (BattleTeamCreateParams& team : teams) {
        // An inactive team is passed over even if its player ID matches. The return below ends the
        // search at the first match, so at most one team is marked.
        if (!team.chBActive || team.iPlayerID != player) continue;
        team.chBControlPlayer = 1;
        return BattleCore::SetControlBattleTeam(
            team.iPlayerID, static_cast<BattleTeamType>(team.chTeamType),
            static_cast<LegionType>(team.chLegionType), false, IsAudience());
    }
    // No active team belongs to the player. A default side is selected with player ID 0, and no
    // team stays marked.
    BattleCore::SetControlBattleTeam(0, BattleTeamType::BLUE, LegionType::LEGION_JUSTICE, false,
                                     IsAudience());
}

void GameScenePvpBattleEnter::OnSceneLoadFinished() {
    GameSceneBattleEnter::OnSceneLoadFinished();
    // Comes before the checks that lead to the lobby: the player stays in this scene behind the
    // message, no display is loaded and the server gets no report.
    if (PlayerDataMgr::Instance()->IsPlayerKickLogin()) return ClearScreenForMessage();
    BattleNetMgr& session = *NetMgr::Instance()->GetBattleNetMgr();
    // While the scene was loading, the battle may have ended, or the connection may have been lost
    // for good.
    const bool isDisconnected =
        session.GetNetConnectStatus() == BattleNetConnectStatus::CONNECT_RETRY_END;
    // m_bLoadingError has to be tested before m_BattleCore is used below, as CreateBattle may have
    // returned before making the core. The flag in the context is cleared as it is read, so that
    // it does not end the next battle too.
    if (m_bLoadingError || isDisconnected || std::exchange(Context::bLoadingBattleFinished, false))
        return GoToLobby("OnSceneLoadFinished");
    // While the battle is catching up, loading the display and reporting readiness are both put
    // off; OnReStartFinishedNotify does them later. A viewer three minutes behind starts with
    // BACK_FRAME even without a restart, and so takes this path as well.
    const bool isHidden = m_BattleCore->GetRunStatus() == BattleCoreRunStatus::BACK_FRAME;
    if (!isHidden) OnLoadAllBattleDisplay();
    ReportLoaded();
    session.OnBattleLoadResFinished();
    if (!isHidden) session.OnBattleReadyFinished();
    RequestFrames();
}

/// The player has logged in on another device, which continues the battle. Clears the screen behind
/// the message that says so.
void GameScenePvpBattleEnter::ClearScreenForMessage() {
    UIManager& ui = *UIManager::Instance();
    ui.DisableWindow("UICommonLoading");
    ui.GetCamera()->clearFlags = engine::ClearFlags::Colour;
    ui.GetCamera()->background = engine::kBlack;
}

void GameScenePvpBattleEnter::RequestFrames() {
    // Asks from the frame that the battle has reached. GetBattle needs no null check, because
    // OnSceneLoadFinished has already left for the lobby if the battle could not be created.
    if (m_bHasBattleReStart) NetMgr::Instance()->OnBattleRestartReq(GetBattle()->GetCurrentFrame());
}

/// The battle has caught up with the server and can be shown.
void GameScenePvpBattleEnter::OnReStartFinishedNotify() {
    // The end of the battle may be among the frames just caught up. There is nothing left to show
    // then, so the display is never loaded.
    if (GetBattle()->IsBattleFinished()) return GoToLobby("OnReStartFinishedNotify");
    OnLoadAllBattleDisplay();
    NetMgr::Instance()->GetBattleNetMgr()->OnBattleReadyFinished();
}

void GameScenePvpBattleEnter::OnReConnectGameEnd() {
    GoToLobby("OnReConnectGameEnd");
}

// Goes back to the login, unlike a battle that turns out to be over after a new login, which leads
// to the lobby.
void GameScenePvpBattleEnter::OnReConnectError() {
    LogicCoreBehavior::instance->ReBackSceneToLogin();
}

void GameScenePvpBattleEnter::OnLoadBattleScene() {
    LoadBattleMap();
    GameSceneBattleEnter::OnLoadBattleScene();
}

std::unique_ptr<BattleSceneDisplay> GameScenePvpBattleEnter::MakeDisplay() const {
    return std::make_unique<BattlePvpSceneDisplay>();
}

void GameScenePvpBattleEnter::Destroyed() {
    LogUtils::Log("GameScenePvpBattleEnter  OnDestroy start");
    GameSceneBattleEnter::Destroyed();
    // Kept until the base class has ended the battle.
    m_BattleNetImport.reset();
    if (NetMgr* net = NetMgr::Instance()) net->CloseBattleServers();
    UIMessager::RemoveListener(UILogicMsgIDDef::NetBattleServerReLogin_BattleFinished,
                               OnEvent::Of<&Entry::OnReConnectGameEnd>(this));
    UIMessager::RemoveListener(UILogicMsgIDDef::NetBattleServerReConnect_Error,
                               OnEvent::Of<&Entry::OnReConnectError>(this));
    LogUtils::Log("GameScenePvpBattleEnter  OnDestroy end");
}

// --- watching ---

void GameScenePvpBattleAudienceEnter::Created() {
    // The listeners added after this call stop the timers that RequestFrames starts. That happens
    // only after the scene has loaded, so they are in place in time.
    GameScenePvpBattleEnter::Created();
    UIMessager::AddListener(UILogicMsgIDDef::LOGIC_MAPLOAD_PROGRESS_NOTIFY,
                            OnProgress::Of<&Viewer::OnLoadMapProgressNotify>(this));
    UIMessager::AddListener(UILogicMsgIDDef::LOGIC_GAMERESTART_RSP,
                            OnEvent::Of<&Viewer::OnNetGameRestart>(this));
}

void GameScenePvpBattleAudienceEnter::Destroyed() {
    UIMessager::RemoveListener(UILogicMsgIDDef::LOGIC_MAPLOAD_PROGRESS_NOTIFY,
                               OnProgress::Of<&Viewer::OnLoadMapProgressNotify>(this));
    UIMessager::RemoveListener(UILogicMsgIDDef::LOGIC_GAMERESTART_RSP,
                               OnEvent::Of<&Viewer::OnNetGameRestart>(this));
    GameScenePvpBattleEnter::Destroyed();
}

std::unique_ptr<BattleSceneDisplay> GameScenePvpBattleAudienceEnter::MakeDisplay() const {
    return std::make_unique<BattlePvpSceneAudienceDisplay>();
}

std::unique_ptr<NetBattleCore> GameScenePvpBattleAudienceEnter::MakeCore() const {
    LogUtils::Log(
        Format("GameScenePvpBattleAudienceEnter::BattleCoreCreator() bHasBattleRestart : {0} . \n "
               "watchType : {1}",
               m_bHasBattleReStart, Context::battleWatchType));
    // The watch type decides whether the core begins by catching up: three minutes late always
    // does, a start from the beginning never does, and otherwise it depends on whether the battle
    // was already running.
    switch (const LoginWatchType type = Context::battleWatchType) {
        case EN_LOGINREWATCHTYPE_THREEMIN:
            return std::make_unique<NetThreeMinAudienceBattleCore>(StatusOf(true), type);
        case EN_LOGINREWATCHTYPE_START_OVER:
            return std::make_unique<NetStartOverAudienceBattleCore>(StatusOf(false), type);
        default:
            return std::make_unique<NetDefaultAudienceBattleCore>(StatusOf(m_bHasBattleReStart),
                                                                  type);
    }
}

// The caller has just sent the first load report, so the time noted here is when the wait for its
// answer begins.
void GameScenePvpBattleAudienceEnter::RequestFrames() {
    // Live viewers report only once that the scene is loaded; others repeat it until the server
    // answers.
    if (Context::battleWatchType != EN_LOGINREWATCHTYPE_DEFAULT)
        m_LoadMapEndCkTime = engine::Clock::RealTime();
    GameScenePvpBattleEnter::RequestFrames();
    // After a restart the base class has already requested frames from the current one on, so this
    // fetch is for a fresh viewer only. Someone who watches from the start without a restart
    // requests nothing here.
    if (!m_bHasBattleReStart && Context::battleWatchType == EN_LOGINREWATCHTYPE_THREEMIN)
        FetchDelayedFrames();
}

// The first request and its repeats both come through here, so each one starts the timeout afresh.
void GameScenePvpBattleAudienceEnter::FetchDelayedFrames() {
    m_StartFetchCkTime = engine::Clock::RealTime();
    BattleNetInterface::Instance().OnFetchFrameDataReq(GetBattle()->IsBattleFinished());
}

// The arrival of the message is the confirmation, whatever progress it states. Clearing the time
// stops the load reports and allows LateFrame to repeat the frame request.
void GameScenePvpBattleAudienceEnter::OnLoadMapProgressNotify(int /*progress*/) {
    m_LoadMapEndCkTime.reset();
}

// Frames are on their way, so the fetch is no longer repeated.
void GameScenePvpBattleAudienceEnter::OnNetGameRestart() {
    m_StartFetchCkTime.reset();
}

/// Repeats requests that may have been lost with the connection. The server must first confirm that
/// the scene is loaded.
void GameScenePvpBattleAudienceEnter::LateFrame() {
    constexpr double kTimeout = 2;
    // At time 10 the cutoff is 8: a request sent at 7.9 is repeated, one sent at exactly 8 waits
    // for a later frame.
    const double cutoff = engine::Clock::RealTime() - kTimeout;
    const Battle* battle = GetBattle();
    if (battle && !battle->IsBattleFinished()) {
        if (m_LoadMapEndCkTime && *m_LoadMapEndCkTime < cutoff) {
            // Without the new time, the report would go out again in every frame until the answer
            // came.
            m_LoadMapEndCkTime = engine::Clock::RealTime();
            ReportLoaded();
        }
        // An unconfirmed load report holds this back. If the report was repeated just above, its
        // time is set again, so both requests never go out in the same frame.
        if (!m_LoadMapEndCkTime && m_StartFetchCkTime && *m_StartFetchCkTime < cutoff)
            FetchDelayedFrames();
    }
    GameScenePvpBattleEnter::LateFrame();
}
