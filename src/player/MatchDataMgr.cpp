#include "player/MatchDataMgr.h"

#include <algorithm>
#include <iterator>
#include <utility>

#include "battle/actors/teams/BattleTeam.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleCore.h"
#include "battle/core/export/BattleActorExport.h"
#include "battle/core/export/BattleTeamExport.h"
#include "battle/map/spawn/BattleSpawnMgr.h"
#include "battle/protocol/Connection.h"
#include "engine_core/Clock.h"
#include "foundation/LogUtils.h"
#include "foundation/Text.h"
#include "net/BattleNetMgr.h"
#include "net/LogicNetMgr.h"
#include "net/NetMgr.h"
#include "net/NetRecvLogicMsgHandler.h"
#include "net_messages/Login.h"
#include "net_messages/Room.h"
#include "net_messages/Stage.h"
#include "platform/UIVersionConfig.h"
#include "platform/VersionUpdateMgr.h"
#include "player/AbyssDataMgr.h"
#include "player/Awards.h"
#include "player/CollectionDataMgr.h"
#include "player/EquipDataMgr.h"
#include "player/LevelDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "player/Requests.h"
#include "player/SkinDataMgr.h"
#include "player/SystemMgr.h"
#include "player/TujianDataMgr.h"
#include "session/GameSceneCtrl.h"
#include "session/UIBattleContext.h"
#include "session/UIMainContext.h"
#include "session/UIUserConfig.h"
#include "tables/RowOf.h"
#include "tables/battle/Stages.h"
#include "tables/lobby/Abyss.h"
#include "tables/lobby/Systems.h"
#include "texts/Battle.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/dialogs/UICommonTips.h"
#include "ui_framework/messages/Stages.h"
#include "ui_framework/messages/UIMessager.h"

using BattleLevelType = MatchDataMgr::BattleLevelType;
using engine::Clock;
using MobaResDBMeta::LegionType;
using LoginHandler = UIMessage<BattleProtocol::CSBattleLoginRsp>::Handler;
using ErrorHandler = UIMessage<>::Handler;

namespace {

bool IsAtLogin() {
    const auto scenes = GameSceneCtrl::Instance();
    return scenes && scenes->GetCurrentScene() == SceneType::LOGIN && !scenes->IsLoadingScene();
}

bool IsInStage() {
    const auto scenes = GameSceneCtrl::Instance();
    return scenes && scenes->GetCurrentScene() == SceneType::PVCBATTLE && !scenes->IsLoadingScene();
}

bool IsLoggedIn() {
    return NetMgr::Instance()->GetLogicNetMgr()->IsLogiceNetLoginSucc();
}

/// True while the client enters a battle between players or takes part in it.
bool IsEnteringOrInBattle() {
    const auto status = NetMgr::Instance()->GetBattleNetMgr()->GetNetConnectStatus();
    return status != BattleNetConnectStatus::NONE &&
           status != BattleNetConnectStatus::CONNECT_RETRY_END;
}

/// Does not request the player's data from the server.
void EnterLobby() {
    const UIManager* ui = UIManager::Instance();
    if (!ui->GetDeviceConfig()) return;
    ui->GetUserConfig()->OnInit();
    GameSceneCtrl::Instance()->ChangeScene(SceneType::LOBBY, "lobby");
}

UIBattleSkinInfo InfoOf(const SkinDataMgr::SkinData& skin) {
    return {skin.skinID, skin.curLv, skin.curStarLv};
}

struct Battlefield {
    int scene = 0, monsters = 0;
};

/// Zeros when the stage is not in the tables.
Battlefield FindStage(const proto::S2cZelvoStartGameRsp& rsp) {
    constexpr int kAbyssScene = 5013;
    if (rsp.stage_type == static_cast<int32_t>(BattleLevelType::LEVEL_MAIN)) {
        const auto* stage = RowOf<ResLevelBaseDescExport>(rsp.cur_level_id);
        return stage ? Battlefield{stage->iMapID(), stage->iFreshMonsterCfgID()} : Battlefield{};
    }
    const auto* floor = RowOf<ResAbyssDescExport>(rsp.cur_level_id);
    return floor ? Battlefield{kAbyssScene, floor->iRefreshID()} : Battlefield{};
}

std::vector<int> FilterValid(const std::vector<int32_t>& ids) {
    std::vector<int> valid;
    std::ranges::copy_if(ids, std::back_inserter(valid), [](int32_t id) { return id > 0; });
    return valid;
}

}  // namespace

void MatchDataMgr::OnCreate() {
    NetRecvLogicMsgHandler& server = *NetMgr::Instance()->GetNetRecvLogicMsgHandler();
    server.AddListener<&MatchDataMgr::OnS2cZelVoStartGameRsp>(this);
    server.AddListener<&MatchDataMgr::OnS2cZelVoOverGameRsp>(this);
    server.AddListener<&MatchDataMgr::OnS2cStartLoadMapNotify>(this);
    server.AddListener<&MatchDataMgr::OnS2cPvpBattleRestart>(this);
    UI::UIMessager::AddListener(UILogicMsgIDDef::NetBattleServerLogin_Succ,
                                LoginHandler::Of<&MatchDataMgr::OnBattleLogin>(this));
    UI::UIMessager::AddListener(UILogicMsgIDDef::NetBattleServerReConnect_Error,
                                ErrorHandler::Of<&MatchDataMgr::OnBattleServerError>(this));
}

void MatchDataMgr::OnDestroy() {
    UI::UIMessager::RemoveListener(UILogicMsgIDDef::NetBattleServerLogin_Succ,
                                   LoginHandler::Of<&MatchDataMgr::OnBattleLogin>(this));
    UI::UIMessager::RemoveListener(UILogicMsgIDDef::NetBattleServerReConnect_Error,
                                   ErrorHandler::Of<&MatchDataMgr::OnBattleServerError>(this));
}

void MatchDataMgr::OnInit(const proto::S2cLoginRsp&) {
    constexpr int kMaxLogins = 30;
    m_SavedState.Open();
    if (!m_SavedState.report) return;
    // A server that drops the connection because of this report would lock the player out.
    if (++m_SavedState.logins > kMaxLogins) ClearReport();
    m_SavedState.Save();
    SendReport();
}

void MatchDataMgr::OnUpdate() {
    // The call to this battle arrived before the answer to the login.
    if (m_NextBattle && IsAtLogin() && IsLoggedIn()) std::exchange(m_NextBattle, {})();
    if (!m_LobbyDeadline || Clock::RealTime() < *m_LobbyDeadline) return;
    m_LobbyDeadline.reset();
    const bool wasKicked = PlayerDataMgr::Instance()->IsPlayerKickLogin();
    if (IsAtLogin() && !wasKicked) EnterLobby();
}

void MatchDataMgr::OnC2sZelvoStartGameReq(int levelId, BattleLevelType type) {
    constexpr double kTimeout = 5;  // seconds, as long as the waiting indicator is shown
    const double now = Clock::RealTime();
    if (IsAtLogin()) m_LobbyDeadline = now + kTimeout;
    if (LogicNetMgr::ShowNetworkDelayTips()) return;
    // Checked first: a report sent after this request would count as the result of the new stage.
    if (Requests::MustWait<proto::C2sZelvoStartGameReq>()) return;
    // A server may ignore a report that the login has repeated, because it knows the result.
    if (m_SavedState.logins > 0 && now - UIMainContext::loginTime >= kTimeout)
        Requests::MarkAnswered<proto::C2sZelvoGameOverReq>();
    // Otherwise the answer to the last report could be taken for the result of the new stage.
    if (Requests::MustWait<proto::C2sZelvoGameOverReq>()) return;
    // If the server has not answered for that long, it may have lost the report. Send it once more:
    // the client forgets it when the server starts the new stage.
    SendReport();
    proto::C2sZelvoStartGameReq request;
    request.level_id = levelId < 0 ? m_LastReqLevel : levelId;
    request.client_version =
        VersionUpdateMgr::Instance()->GetUIVersionConfig()->Get_3Version_1Res();
    request.stage_type = static_cast<int32_t>(type);
    m_RequestedStage.emplace(request.stage_type, request.level_id);
    Requests::Send(request);
}

void MatchDataMgr::OnS2cZelVoStartGameRsp(const proto::S2cZelvoStartGameRsp& rsp) {
    const bool isPending = Requests::MarkAnswered<proto::C2sZelvoStartGameReq>();
    const bool isRequested = m_RequestedStage == std::pair(rsp.stage_type, rsp.cur_level_id);
    // The server may repeat its answer while the stage runs, or after its end.
    if (!isPending && !isRequested) return;
    awardDataList.clear();
    LogUtils::Log(Format("OnS2cZelVoStartGameRsp:{0},reason:{1}", rsp.ok, rsp.reason), true);
    // A refusal, or the start of another stage, may be a repeated answer, too: keep waiting.
    if (!rsp.ok) return UICommonTips::ShowServerErrror(rsp.reason);
    if (isRequested) m_RequestedStage.reset();
    const Battlefield stage = FindStage(rsp);
    if (!stage.scene)
        return LogUtils::LogError("OnS2cZelVoStartGameRsp.levelBase is null !!!,levelid = {0}",
                                  rsp.cur_level_id);
    m_LastReqLevel = rsp.cur_level_id;
    m_LastReqLevelType = static_cast<BattleLevelType>(rsp.stage_type);
    m_LobbyDeadline.reset();
    // The last report was sent before this request, so it will not be answered any more.
    Requests::MarkAnswered<proto::C2sZelvoGameOverReq>();
    ClearReport();
    m_SavedState.isFighting = true;
    m_SavedState.Save();
    if (IsEnteringOrInBattle()) {  // a late answer would take the player out of the stage
        NetMgr::Instance()->CloseBattleServers();
        m_NextBattle = std::exchange(m_RejoinBattle, {});  // once: the battle may be over
    }
    UIBattleContext::sceneID = stage.scene;
    UIBattleContext::freshMonsterCfgGroupID = stage.monsters;
    FillBattleContext(rsp);
    if (const auto scenes = GameSceneCtrl::Instance()) {
        scenes->ChangeScene(SceneType::PVCBATTLE, UIBattleContext::strSceneName);
        m_IsStageLoading = scenes->IsLoadingScene();
    }
}

void MatchDataMgr::SetSkins(UIBattleSelectTeamInfo& player) {
    const SkinDataMgr& skins = *PlayerDataMgr::GetDataMgr<SkinDataMgr>();
    const EquipCaseType set = PlayerDataMgr::GetDataMgr<EquipDataMgr>()->GetCurEquipCaseType();
    const auto coat = skins.GetUsingHeroSkinData(set);
    const auto wall = skins.GetUsingWallSkinData(set);
    player.mainSkinInfo = coat ? InfoOf(*coat) : UIBattleSkinInfo();
    player.unLockSkinInfo.clear();
    for (const auto& skin : skins.GetCurUnLockSkinDatas())
        player.unLockSkinInfo.push_back(InfoOf(*skin));
    player.wallInfo = {wall ? wall->resID : UIBattleContext::baseID, wall ? wall->skinID : 0,
                       skins.GetWallLv(), skins.GetWallCarrySkills()};
}

void MatchDataMgr::FillBattleContext(const proto::S2cZelvoStartGameRsp& rsp) {
    using Context = UIBattleContext;
    constexpr int kNormalPlay = 1, kAgainstTheComputer = 6;
    Context::nAgainBattle = false;
    Context::levelType = static_cast<BattleLevelType>(rsp.stage_type);
    Context::gamePlay_mode = kNormalPlay;
    Context::sceneType = SceneType::PVPBATTLE;  // expected by displays; the scene is PVCBATTLE
    Context::isMsgArrived = false;
    Context::vs_mode = kAgainstTheComputer;
    Context::multi_mode = 0;
    Context::levelID = rsp.cur_level_id;
    if (Context::levelType != BattleLevelType::LEVEL_MAIN) Context::abyssID = rsp.cur_level_id;
    Context::baseID = rsp.wall;
    Context::sceneLevel = 1;
    Context::strSceneName = Context::GetSceneName();
    Context::roomID = 0;
    Context::justicePlayerCnt = Context::evilPlayerCnt = 1;
    Context::SetBattleSelectTeamInfos(LegionType::LEGION_JUSTICE, 0, &*rsp.player_info,
                                      Context::justiceSelectTeamInfo);
    if (!Context::justiceSelectTeamInfo.empty()) SetSkins(Context::justiceSelectTeamInfo.front());
    Context::SetBattleSelectTeamInfos(LegionType::LEGION_EVIL, 0, nullptr,
                                      Context::evilSelectTeamInfo);
    Context::default_skill_id = rsp.player_info ? rsp.player_info->default_skill_id : 0;
    Context::choose_skill_list =
        rsp.player_info ? FilterValid(rsp.player_info->choose_skill_list) : std::vector<int>();
    Context::equipid_List = FilterValid(rsp.equips_id);
    Context::gemAttr_list = FilterValid(rsp.gem_attr_list);
    Context::halidomid_List = FilterValid(rsp.cur_halidom_effectIDs);
    CollectionDataMgr::Collections collections;
    PlayerDataMgr::GetDataMgr<CollectionDataMgr>()->GetUnLockCollectionDatas(collections);
    for (auto* list :
         {&Context::collectionid_List, &Context::collectionLv_List, &Context::collectionStar_List})
        list->clear();
    for (const auto& collection : collections) {
        Context::collectionid_List.push_back(collection->id);
        Context::collectionLv_List.push_back(collection->level);
        Context::collectionStar_List.push_back(collection->starlevel);
    }
    Context::strBattleServerIP.clear();
    Context::iBattleServerPort = 0;
    Context::bLoadingBattleFinished = false;
}

void MatchDataMgr::OnC2sZelvoOverGameReq() {
    constexpr int kEveryWave = 20, kMilliseconds = 1000;
    // Battles started by developers or tutorials are not reported.
    if (!std::exchange(m_SavedState.isFighting, false)) return;
    const Battle* battle = BattleCore::CurBattle();
    if (!battle) return LogUtils::LogError("OnC2sZelvoOverGameReq.battleExport is null");
    const BattleTeam* team = battle->GetTeam(BattleCore::GetControlBattleTeamType());
    if (!team) return LogUtils::LogError("OnC2sZelvoOverGameReq.controllerTeam is null");

    ClearReport();
    proto::C2sZelvoGameOverReq& report = m_SavedState.report.Mutable();
    const BattleActorExport* wall = team->GetBattleTeamExport()->GetBaseActor();
    report.stage_type = static_cast<int32_t>(UIBattleContext::levelType);
    report.cur_level_id = m_LastReqLevel;
    report.win = battle->GetBattleRusult() == BattleRusult::JUSTICE_WIN;
    report.final_wave = kEveryWave;
    proto::client::playerGameData& data = report.player_data.Mutable();
    data.cur_hp = wall ? wall->GetHP() : 0;
    data.max_hp = wall ? wall->GetHPMax() : 1;
    report.kill_count = battle->GetBattleSpawnMgr()->GetTotleWaveDeadCnt();
    report.stage_time = battle->GetBattleAccuTime() / kMilliseconds;
    m_SavedState.Save();
    SendReport();
}

void MatchDataMgr::SendReport() {
    if (m_SavedState.report) Requests::SendInBackground(*m_SavedState.report);
}

void MatchDataMgr::ClearReport() {
    m_SavedState.report = {};
    m_SavedState.logins = 0;
}

void MatchDataMgr::OnS2cZelVoOverGameRsp(const proto::S2cZelvoGameOverResp& rsp) {
    Requests::MarkAnswered<proto::C2sZelvoGameOverReq>();
    // Without a report, this is a second answer, or one that arrives during the next stage, whose
    // result must not show these awards.
    const bool isExpected = static_cast<bool>(m_SavedState.report);
    ClearReport();
    m_SavedState.Save();
    if (isExpected) ShowStageAwards(rsp);
    const bool isMain = rsp.stage_type == static_cast<int32_t>(BattleLevelType::LEVEL_MAIN);
    if (rsp.win && isMain) {
        auto& stages = *PlayerDataMgr::GetDataMgr<LevelDataMgr>();
        UIMainContext::bFirstLockCharge = !SystemMgr::Inst().IsUnLockSystem(
            MobaResDBMeta::ResSystemType::SYSTEMTYPE_FIRSTCHARGE, false);
        stages.NewUnLockLevel(rsp.unlock_max_level_id);
        stages.UpdateLevelInfo(*rsp.cur_level, false);
        // The stage page may already be open.
        UIManager::PostMessage(UIMsgIDDef::ON_BATTLE_LEVEL_CHANGE);
    } else if (rsp.win) {
        PlayerDataMgr::GetDataMgr<AbyssDataMgr>()->UpdateCurChallengeFloor(rsp.unlock_max_level_id);
    }
    // Monsters count as met even when the stage was lost.
    if (isMain && rsp.cur_level)
        PlayerDataMgr::GetDataMgr<TujianDataMgr>()->UpdateMaxBattleLevel(
            rsp.cur_level->cur_level_id);
}

/// The result window shows the awards. If the player has already left the stage or restarted the
/// client, they are shown on their own.
void MatchDataMgr::ShowStageAwards(const proto::S2cZelvoGameOverResp& rsp) {
    if (!IsInStage()) return ShowAwards(rsp.items);
    for (const proto::ItemData& item : rsp.items) awardDataList.push_back(AwardOf(item));
    UIManager::PostMessage(UIMsgIDDef::ON_STAGE_AWARD_ARRIVED);
}

void MatchDataMgr::OnDoubleStageAward() {
    for (UICommonAwardTipsData& award : awardDataList) award.awardNum *= 2;
    UIManager::PostMessage(UIMsgIDDef::ON_SETTLEDOUBLEREWARD_NOTIFY);
}

void MatchDataMgr::OnChangeSceneEnd(SceneType curType, SceneType toType) {
    m_IsStageLoading = m_IsBattleLoading = false;
    if (toType == SceneType::PVCBATTLE) return;  // the next battle waits for the end of the stage
    if (toType == SceneType::PVPBATTLE_REPLAYS) awardDataList.clear();  // a replay gives no awards
    if (toType == SceneType::LOBBY && std::exchange(m_SavedState.isFighting, false)) {
        constexpr float kSeconds = 5;
        m_SavedState.Save();
        UICommonTips::Show(Texts::BattleWasBrokenOff, engine::TextAlignment::Midline,
                           engine::Vec2(), TipsLayout::NONE, kSeconds);
    }
    const bool wasInBattle = curType == SceneType::PVPBATTLE || curType == SceneType::PVCBATTLE;
    const auto next = std::exchange(m_NextBattle, {});
    if (next && toType == SceneType::LOBBY && IsLoggedIn())
        next();  // other players are waiting
    else if (wasInBattle && toType == SceneType::LOBBY && UIBattleContext::nAgainBattle)
        OnC2sZelvoStartGameReq(UIBattleContext::nAgainBattleID, m_LastReqLevelType);
}

void MatchDataMgr::ShowErrClientVersionOld(std::string_view reason) {
    NetMgr::Instance()->GetLogicNetMgr()->OfferUpdate(
        UIManager::Instance()->GetErrorMsgByKey(reason));
}

// --- battles between players ---

/// Passes the connection data and the watched player to the battle context, and connects.
template <class Notify>
static void ConnectToBattle(const Notify& notify, BattleProtocol::LoginConnectType type) {
    using Context = UIBattleContext;
    Context::bs_token = notify.Token;
    Context::strBattleServerIP = notify.BattleServerIP;
    Context::iBattleServerPort = notify.BattleServerPort;
    Context::roomID = notify.RoomID;
    Context::vs_mode = notify.vs_mode;
    Context::multi_mode = notify.multi_mode;
    Context::sceneType = SceneType::PVPBATTLE;
    Context::audiencelist.assign(notify.Audiences.begin(), notify.Audiences.end());
    const auto& players = notify.JusticeLegion->PlayerList;
    Context::watchPlayerID = players.empty() ? 0 : players.front().RoleID;
    Context::bHasReStartBattle = type == BattleProtocol::LoginConnectType::EN_LOGINRECONNECT_BREAK;
    Context::bLoadingBattleFinished = Context::isMsgArrived = Context::nAgainBattle = false;
    using enum BattleProtocol::LoginWatchType;
    Context::battleWatchType = !Context::IsGamePlayAudience() ? EN_LOGINREWATCHTYPE_NONE
                               : Context::requestedWatchType == EN_LOGINREWATCHTYPE_NONE
                                   ? EN_LOGINREWATCHTYPE_DEFAULT
                                   : Context::requestedWatchType;
    NetMgr::Instance()->ConnectBattleServers(notify.BattleServerIP, notify.BattleServerPort, type,
                                             Context::battleWatchType);
}

/// The server may call the player into their current battle again, for example after a new login or
/// when the gateway has changed: this then only reconnects. A player in a stage finishes it first,
/// sees the result, and enters the battle from the lobby.
template <class Notify>
void MatchDataMgr::GoToBattle(const Notify& notify, BattleProtocol::LoginConnectType type) {
    if (!IsLoggedIn()) {  // the battle server needs the player's id, from the answer to the login
        m_NextBattle = [rejoin = m_RejoinBattle, link = LogicNetMgr::GetLinkNumber()] {
            // If that answer never came, another player may have logged in since.
            if (link == LogicNetMgr::GetLinkNumber()) rejoin();
        };
        return;
    }
    const auto scenes = GameSceneCtrl::Instance();
    const bool isInBattle = m_IsBattleLoading || scenes->GetCurrentScene() == SceneType::PVPBATTLE;
    const bool isInStage = m_IsStageLoading || scenes->GetCurrentScene() == SceneType::PVCBATTLE;
    // The connection closes when the player leaves a battle. If called to the same battle again
    // meanwhile, they enter it from the lobby.
    const bool isLeaving = m_NextBattle || (scenes->IsLoadingScene() && !m_IsBattleLoading);
    const bool isSame =
        !isLeaving && notify.RoomID == UIBattleContext::roomID && notify.BattleID == m_BattleID;
    if (isInStage || (isInBattle && !isSame)) {
        // The battle may have run for minutes by then, which must not be replayed on screen.
        if (isInStage) type = BattleProtocol::LoginConnectType::EN_LOGINRECONNECT_BREAK;
        m_NextBattle = [=, this] { GoToBattle(notify, type); };
        if (!isInStage) scenes->ChangeScene(SceneType::LOBBY, "lobby");
        return;
    }
    if (isInBattle) {
        UIBattleContext::bs_token = notify.Token;
        // A battle that is still loading then requests the frames so far.
        if (type == BattleProtocol::LoginConnectType::EN_LOGINRECONNECT_BREAK)
            UIBattleContext::bHasReStartBattle = true;
        return NetMgr::Instance()->GetBattleNetMgr()->ReconnectTo(notify.BattleServerIP,
                                                                  notify.BattleServerPort);
    }
    m_NextBattle = {};  // an earlier call may still be loading the lobby
    m_BattleID = notify.BattleID;
    ConnectToBattle(notify, type);
}

void MatchDataMgr::OnS2cStartLoadMapNotify(const proto::S2cStartLoadMapNotify& notify) {
    using enum BattleProtocol::LoginConnectType;
    m_RejoinBattle = [=, this] { GoToBattle(notify, EN_LOGINRECONNECT_BREAK); };
    GoToBattle(notify, EN_LOGINRECONNECT_NONE);
}

void MatchDataMgr::OnS2cPvpBattleRestart(const proto::S2cPvpBattleRestart& notify) {
    using enum BattleProtocol::LoginConnectType;
    m_RejoinBattle = [=, this] { GoToBattle(notify, EN_LOGINRECONNECT_BREAK); };
    m_RejoinBattle();
}

void MatchDataMgr::OnBattleLogin(const BattleProtocol::CSBattleLoginRsp& rsp) {
    const auto scenes = GameSceneCtrl::Instance();
    if (m_NextBattle || scenes->GetCurrentScene() == SceneType::PVPBATTLE) return;
    awardDataList.clear();  // awards of the last stage
    const BattleProtocol::BattleSceneParams& scene = rsp.stCreateParams.stSceneParams;
    UIBattleContext::sceneID = scene.iSceneID;
    UIBattleContext::levelID = scene.iLevelID;
    UIBattleContext::levelType = static_cast<BattleLevelType>(scene.iLevelType);
    UIBattleContext::strSceneName = UIBattleContext::GetSceneName();
    scenes->ChangeScene(SceneType::PVPBATTLE, UIBattleContext::strSceneName);
    m_IsBattleLoading = scenes->IsLoadingScene();
}

/// During a battle, the battle scene's entry handles the error.
void MatchDataMgr::OnBattleServerError() {
    if (GameSceneCtrl::Instance()->GetCurrentScene() != SceneType::PVPBATTLE)
        UICommonTips::ShowServerErrror("ErrServerTrouble");
}
