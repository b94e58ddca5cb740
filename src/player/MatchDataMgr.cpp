#include "player/MatchDataMgr.h"

#include "app/GameSceneCtrl.h"
#include "app/LogicCoreBehavior.h"
#include "engine/core/Clock.h"
#include "foundation/LogUtils.h"
#include "foundation/Text.h"
#include "net/NetMgr.h"
#include "net/NetRecvLogicMsgHandler.h"
#include "net/messages/Stage.h"
#include "platform/VersionUpdateMgr.h"
#include "player/PlayerDataMgr.h"
#include "ui/framework/UICommonTips.h"
#include "ui/framework/UIManager.h"
#include "ui/framework/UIUtils.h"
#include "ui/lobby/UIMainContext.h"
#include "ui/lobby/UIVersionConfig.h"

using engine::Clock;

namespace {

/// Seconds, as long as the sign that the server is being waited for.
constexpr double kPatience = 5;

bool IsAtLogin() {
    const auto scenes = GameSceneCtrl::Instance();
    return scenes && scenes->GetCurrentScene() == SceneType::LOGIN && !scenes->IsLoadingScene();
}

}  // namespace

void MatchDataMgr::OnCreate() {
    NetRecvLogicMsgHandler& server = *NetMgr::Instance()->GetNetRecvLogicMsgHandler();
    server.AddListener<&MatchDataMgr::OnS2cZelVoStartGameRsp>(this);
}

void MatchDataMgr::OnUpdate() {
    if (!m_LobbyTime || Clock::RealTime() < *m_LobbyTime) return;
    m_LobbyTime.reset();
    const bool isElsewhere = PlayerDataMgr::Instance()->IsPlayerKickLogin();
    if (IsAtLogin() && !isElsewhere) UIMainContext::Login();
}

void MatchDataMgr::OnC2sZelvoStartGameReq(int levelId, BattleLevelType type) {
    if (IsAtLogin()) m_LobbyTime = Clock::RealTime() + kPatience;
    if (UIUtils::ShowNetworkDelayTips()) return;
    proto::C2sZelvoStartGameReq request;
    request.level_id = levelId < 0 ? m_LastReqLevel : levelId;
    request.client_version =
        VersionUpdateMgr::Instance()->GetUIVersionConfig()->Get_3Version_1Res();
    request.stage_type = static_cast<int32_t>(type);
    NetMgr::PacketAndSendLogic(request);
}

void MatchDataMgr::OnS2cZelVoStartGameRsp(const proto::S2cZelvoStartGameRsp& rsp) {
    LogUtils::Log(Format("OnS2cZelVoStartGameRsp:{0},reason:{1}", rsp.ok, rsp.reason), true);
    if (!rsp.ok) return UICommonTips::ShowServerErrror(rsp.reason);
    m_LastReqLevel = rsp.cur_level_id;
}

void MatchDataMgr::ShowErrClientVersionOld(std::string_view reason) {
    LogicCoreBehavior::instance->ShowErrClientVersion(
        UIManager::Instance()->GetErrorMsgByKey(reason));
}
