#include "app/battle/GameScenePvpBattleEnter.h"

#include "app/GameSceneCtrl.h"
#include "app/LogicCoreBehavior.h"
#include "app/UIBattleContext.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleCreateUtils.h"
#include "battle/core/BattlePhases.h"
#include "battle/core/NetBattleCore.h"
#include "battle/core/PVPBattleRecorder.h"
#include "battle/map/MapConfig.h"
#include "battle/map/PVPMobaConfigSerializer.h"
#include "battle/protocol/BattleCreation.h"
#include "battle/protocol/Connection.h"
#include "display/scene/BattlePvpSceneDisplay.h"
#include "engine/core/Clock.h"
#include "foundation/LogUtils.h"
#include "foundation/Text.h"
#include "net/BattleNetImport.h"
#include "net/BattleNetMgr.h"
#include "net/NetMgr.h"
#include "platform/VersionUpdateMgr.h"
#include "tables/GameDataMgr.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Stages.h"
#include "ui/framework/UIMessager.h"
#include "ui/lobby/UIMainContext.h"
#include "ui/lobby/UIVersionConfig.h"

using Context = UIBattleContext;
using Entry = GameScenePvpBattleEnter;
using UI::UIMessager;
using OnEvent = engine::Callback<void()>;

namespace {

void GoToLobby(std::string_view from) {
    LogUtils::Log(Format("GameScenePvpBattleEnter.{0} ChangeScene to LOBBY.", from), true);
    GameSceneCtrl::Instance()->ChangeScene(SceneType::LOBBY, "lobby");
}

}  // namespace

GameScenePvpBattleEnter::GameScenePvpBattleEnter() = default;
GameScenePvpBattleEnter::~GameScenePvpBattleEnter() = default;

void GameScenePvpBattleEnter::Created() {
    UIMessager::AddListener(UILogicMsgIDDef::NetBattleServerReLogin_BattleFinished,
                            OnEvent::Of<&Entry::OnReConnectGameEnd>(this));
    UIMessager::AddListener(UILogicMsgIDDef::NetBattleServerReConnect_Error,
                            OnEvent::Of<&Entry::OnReConnectError>(this));
    m_bHasBattleReStart = std::exchange(Context::bHasReStartBattle, false);
    m_BattleNetImport = std::make_unique<BattleNetImport>();
    m_bLoadingError = !CreateBattle();
}

bool GameScenePvpBattleEnter::CreateBattle() {
    if (!Context::battleCreateParams) {
        LogUtils::LogError("GameScenePvpBattleEnter battleCreateParams is null");
        return false;
    }
    // A login after a break of the link brings another one.
    m_BattleCreateParams = std::make_unique<BattleCreateParams>(*Context::battleCreateParams);
    const int sceneID = m_BattleCreateParams->stSceneParams.iSceneID;
    const auto* scene = GameDataMgr::Instance()->GetGameData<ResMobaSceneDescExport>(sceneID);
    if (!scene) {
        LogUtils::LogError("m_ResMobaSceneDescisnull,id:{0}", sceneID);
        return false;
    }
    m_Map = PVPMobaConfigSerializer::GetMobaPvpConfigByID(sceneID, scene->GetSpawnPath());
    if (!m_Map) return false;
    SetControlBattleTeam();

    auto core = std::make_unique<NetBattleCore>(
        m_bHasBattleReStart ? BattleCoreRunStatus::BACK_FRAME : BattleCoreRunStatus::NORMAL);
    core->SetRecorder(std::make_unique<PVPBattleRecorder>(
        VersionUpdateMgr::Instance()->GetUIVersionConfig()->Get_3Version_1Res(),
        static_cast<int64_t>(engine::Clock::UnixTime())));
    core->SetReStartFinishedCallback(OnEvent::Of<&Entry::OnReStartFinishedNotify>(this));
    m_BattleCore = std::move(core);
    m_BattleCore->OnInit();
    auto battle =
        BattleCreateUtils::CreatePVPBattle(m_Map.get(), *m_BattleCreateParams, false, false, {});
    if (!battle) return false;
    m_BattleCore->AddBattle(std::move(battle));
    m_BattleCore->OnStart();
    return true;
}

/// The one that carries the player's id.
void GameScenePvpBattleEnter::SetControlBattleTeam() {
    for (BattleTeamCreateParams& team : m_BattleCreateParams->astTeamStateParams) {
        if (!team.chBActive || team.iPlayerID != UIMainContext::playerID) continue;
        return BattleCore::SetControlBattleTeam(
            team.iPlayerID, static_cast<BattleTeamType>(team.chTeamType),
            static_cast<LegionType>(team.chLegionType), false, false);
    }
    BattleCore::SetControlBattleTeam(0, BattleTeamType::BLUE, LegionType::LEGION_JUSTICE, false,
                                     false);
}

void GameScenePvpBattleEnter::OnSceneLoadFinished() {
    GameSceneBattleEnter::OnSceneLoadFinished();
    if (m_bLoadingError || std::exchange(Context::bLoadingBattleFinished, false))
        return GoToLobby("OnSceneLoadFinished");
    if (!m_bHasBattleReStart) OnLoadAllBattleDisplay();
    BattleNetMgr& session = *NetMgr::Instance()->GetBattleNetMgr();
    NetMgr::PacketAndSendBattle(CS_SUB_MSGID_BATTLESVR::CS_SUB_MSGID_BATTLESVR_FINISH_LOADMAP_REQ,
                                CSFinishLoadMapReq());
    session.OnBattleLoadResFinished();
    if (m_bHasBattleReStart)
        NetMgr::Instance()->OnBattleRestartReq(GetBattle()->GetCurrentFrame());
    else
        session.OnBattleReadyFinished();
}

/// He has caught up, and may look.
void GameScenePvpBattleEnter::OnReStartFinishedNotify() {
    if (GetBattle()->IsBattleFinished()) return GoToLobby("OnReStartFinishedNotify");
    OnLoadAllBattleDisplay();
    NetMgr::Instance()->GetBattleNetMgr()->OnBattleReadyFinished();
}

void GameScenePvpBattleEnter::OnReConnectGameEnd() {
    GoToLobby("OnReConnectGameEnd");
}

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
    GameSceneBattleEnter::Destroyed();
    m_BattleNetImport.reset();
    if (NetMgr* net = NetMgr::Instance()) net->CloseBattleServers();
    UIMessager::RemoveListener(UILogicMsgIDDef::NetBattleServerReLogin_BattleFinished,
                               OnEvent::Of<&Entry::OnReConnectGameEnd>(this));
    UIMessager::RemoveListener(UILogicMsgIDDef::NetBattleServerReConnect_Error,
                               OnEvent::Of<&Entry::OnReConnectError>(this));
}
