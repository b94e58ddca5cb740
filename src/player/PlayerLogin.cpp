// Handles the answer to a login, and logouts forced by the server.

#include "engine_core/Clock.h"
#include "foundation/LogUtils.h"
#include "foundation/Text.h"
#include "net/LogicNetMgr.h"
#include "net/NetMgr.h"
#include "net/NetRecvLogicMsgHandler.h"
#include "net_messages/Account.h"
#include "net_messages/Login.h"
#include "platform/SDKMgr.h"
#include "player/GuideMgr.h"
#include "player/LevelDataMgr.h"
#include "player/PlayerAttrDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "player/Requests.h"
#include "player/SystemMgr.h"
#include "session/AppSettings.h"
#include "session/UIMainContext.h"
#include "session/UIUserConfig.h"
#include "texts/Connection.h"
#include "texts/Login.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/messages/Login.h"
#include "ui_framework/messages/UIMessager.h"
#include "ui_framework/texts/UITimeUtils.h"

using engine::Clock;

namespace {

/// The account has no role on this server yet. Not an error: the player creates one next.
constexpr std::string_view kPlayerNotExist = "ErrPlayerNotExist";

void ForgetPlayer() {
    UIMainContext::playerID = 0;
    UIMainContext::playerGender = 0;
    UIMainContext::NickName = UIManager::Instance()->GetLanguageByKey(Texts::NewPlayer);
    UIMainContext::nationalID = 0;
    UIMainContext::loginServerTime = 0;
    UIMainContext::loginTime = Clock::RealTime();
}

void RememberPlayer(const std::shared_ptr<proto::S2cLoginRsp>& rsp) {
    proto::PlayerData& player = rsp->Data.Mutable();
    if (rsp->playerID != UIMainContext::playerID)  // the flags are about another player's battles
        UIMainContext::bLastBattleLose = UIMainContext::bFirstLockCharge = false;
    UIMainContext::playerID = rsp->playerID;
    UIMainContext::playerGender = player.gender;
    UIMainContext::nationalID = player.country;
    UIMainContext::loginServerTime = player.server_time;
    UIMainContext::loginTime = Clock::RealTime();
    UIMainContext::openServerTime = player.server_open_time;
    UIMainContext::createRoleTime = player.create_time;
    UIMainContext::ServerToken = rsp->ServerToken;
    UIMainContext::NickName = player.name;
    UIMainContext::curVigorNextRestoreTime = player.physical_strength_time;
    UIMainContext::playerLevel = player.level;
    UIMainContext::playerUID = std::to_string(player.uuid);
    UIMainContext::playerIcons = std::shared_ptr<proto::Icons>(rsp, &player.icons.Mutable());
    UIMainContext::playerIconEdge =
        std::shared_ptr<proto::IconEdge>(rsp, &player.icon_edge.Mutable());
    UIMainContext::bRealName = player.draw_real_auth_reward_state != 0;
    // Some currencies arrive as items and are added to the balance, so reset it first.
    UIMainContext::ResetMoney();
    for (const proto::MoneyData& money : player.wallet)
        UIMainContext::SetMoney(static_cast<UIMainContext::MoneyType>(money.money_type), money.num);
}

/// The login and role creation screens explain refusals themselves. This handles the rest: refused
/// reconnects, and refusals that creating another role would not solve.
void OnLoginRefused(const proto::S2cLoginRsp& rsp) {
    const UIManager& ui = *UIManager::Instance();
    const bool isFinal = rsp.reason == "ErrLoginPunish" || rsp.reason == "ErrLoginKeyMismatch";
    if (ui.IsWindowVisable("UILoginMain")) return;
    if (ui.IsWindowVisable("UILoginCreateRole") && !isFinal) return;

    LogicNetMgr& session = *NetMgr::Instance()->GetLogicNetMgr();
    if (rsp.reason != "ErrClientVersionOld")
        return session.DisconnectWithMessage(PlayerDataMgr::TextOfRefusal(rsp));
    NetMgr::Instance()->CloseLogicConnect();  // a battle between players goes on
    session.OfferUpdate(PlayerDataMgr::TextOfRefusal(rsp));
}

}  // namespace

void PlayerDataMgr::OnLoginRsp(const std::shared_ptr<proto::S2cLoginRsp>& rsp) {
    LogUtils::Log(Format("OnLoginRspcode:{0},reason:{1},reconnect:{2}", rsp->RetCode, rsp->reason,
                         rsp->ReConnect),
                  true);
    LogicNetMgr& session = *NetMgr::Instance()->GetLogicNetMgr();
    // If the server repeats its answer, the old data must not replace what has changed since.
    const bool isRepeated = session.IsLogicNetConnectSucc() && session.IsLogiceNetLoginSucc() &&
                            m_LoginLink == LogicNetMgr::GetLinkNumber() &&
                            rsp->ServerToken == UIMainContext::ServerToken;
    if (rsp->RetCode == 0 && isRepeated) return;
    const int lastLevel = UIMainContext::playerLevel;
    const int lastStage = GetDataMgr<LevelDataMgr>()->GetMaxPassLevelID();
    Clean();
    // For a player who was already logged in, the role no longer exists: treat this as a refusal.
    const bool isNewcomer = rsp->reason == kPlayerNotExist && !session.IsLogiceNetLoginSucc();
    if (rsp->RetCode == 0 && !isNewcomer && !rsp->Data) {
        rsp->RetCode = -1;
        rsp->reason = "ErrLoginWithoutData";
    }
    const int32_t lastPlayer = UIMainContext::playerID;
    if (isNewcomer) {
        ForgetPlayer();
    } else if (rsp->RetCode == 0) {
        NetMgr::Instance()->GetNetRecvLogicMsgHandler()->ResetLogicPingTime();
        RememberPlayer(rsp);
        OnInit(*rsp);
        GetDataMgr<PlayerAttrDataMgr>()->OnC2sSyncAttrAttackReq();
        if (rsp->Data->settings) AppSettings::LoadServerSetting(*rsp->Data->settings);
        rsp->is_create ? SDKMgr::Inst().createRole() : SDKMgr::Inst().enterGame();
    } else {
        UIManager::PostMessage(UIMsgIDDef::NetLogicLogin_Failed, *rsp);
        UI::UIMessager::Broadcast(UILogicMsgIDDef::BATTLE_AUTO_LOGIN_FAILED, *rsp);
        return OnLoginRefused(*rsp);
    }
    session.OnLoginRsp(*rsp);
    m_LoginLink = LogicNetMgr::GetLinkNumber();

    // A reconnect must not reload the config file, which would undo recent changes. A newly created
    // role also logs in by reconnecting, but needs its own file.
    if (!rsp->ReConnect || lastPlayer != UIMainContext::playerID)
        UIManager::Instance()->GetUserConfig()->OnInit();
    GuideMgr::Inst().OnInit();
    if (rsp->ReConnect) {
        UIManager::PostMessage(UIMsgIDDef::NetLogicReLogin_Succ, *rsp);
        UIManager::Instance()->OnNetResume();
        if (lastPlayer != UIMainContext::playerID) return;
        Requests::Resume();
        // The message that reports the new level may have been lost with the connection.
        SystemMgr::Inst().UnlockSystemByPlayerLevel(lastLevel, UIMainContext::playerLevel);
        SystemMgr::Inst().UnlockSystemByBattleLevel(
            lastStage, GetDataMgr<LevelDataMgr>()->GetMaxPassLevelID());
    } else {
        UIManager::PostMessage(UIMsgIDDef::NetLogicLogin_Succ, *rsp);
    }
}

void PlayerDataMgr::OnS2cKickNotify(const proto::S2cKickNotify&) {
    OnS2cKickLoginNotify();
    NetMgr::Instance()->GetLogicNetMgr()->DisconnectWithMessage(
        UIManager::Instance()->GetLanguageByKey(Texts::LoggedInElsewhere));
}

std::string PlayerDataMgr::TextOfRefusal(const proto::S2cLoginRsp& rsp) {
    const UIManager& ui = *UIManager::Instance();
    if (rsp.reason.empty()) return ui.GetErrorMsgByKey("ErrServerTrouble");
    const bool isTemporary = rsp.reason == "ErrLoginPunish" && rsp.PunishTime > 0;
    return isTemporary
               ? ui.GetLanguageByKey(Texts::SuspendedFor, UITimeUtils::GetTime2(rsp.PunishTime))
               : ui.GetErrorMsgByKey(rsp.reason);
}
