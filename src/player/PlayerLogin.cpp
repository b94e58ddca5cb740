// What happens when the server answers a login, or ends one.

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

/// The account has no role here yet. That is no failure: the player makes one now.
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
    proto::PlayerData& player = rsp->Data.Make();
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
    UIMainContext::playerIcons = std::shared_ptr<proto::Icons>(rsp, &player.icons.Make());
    UIMainContext::playerIconEdge = std::shared_ptr<proto::IconEdge>(rsp, &player.icon_edge.Make());
    UIMainContext::bRealName = player.draw_real_auth_reward_state != 0;
    // Some currencies come as items, which are added: those of the last login must be gone.
    UIMainContext::ResetMoney();
    for (const proto::MoneyData& money : player.wallet)
        UIMainContext::SetMoney(static_cast<UIMainContext::MoneyType>(money.money_type), money.num);
}

/// The screens on which players log in and make their role say themselves why that was refused.
/// Here is the rest: a login after a lost link, and refusals that making another role won't mend.
void OnLoginRefused(const proto::S2cLoginRsp& rsp) {
    const UIManager& ui = *UIManager::Instance();
    const bool isFinal = rsp.reason == "ErrLoginPunish" || rsp.reason == "ErrLoginKeyMismatch";
    if (ui.IsWindowVisable("UILoginMain")) return;
    if (ui.IsWindowVisable("UILoginCreateRole") && !isFinal) return;

    NetMgr::Instance()->GetLogicNetMgr()->SendAway(PlayerDataMgr::TextOfRefusal(rsp),
                                                   rsp.reason == "ErrClientVersionOld");
}

}  // namespace

void PlayerDataMgr::OnLoginRsp(const std::shared_ptr<proto::S2cLoginRsp>& rsp) {
    LogUtils::Log(Format("OnLoginRspcode:{0},reason:{1},reconnect:{2}", rsp->RetCode, rsp->reason,
                         rsp->ReConnect),
                  true);
    const int lastLevel = UIMainContext::playerLevel;
    const int lastStage = GetDataMgr<LevelDataMgr>()->GetMaxPassLevelID();
    Clean();
    LogicNetMgr& session = *NetMgr::Instance()->GetLogicNetMgr();
    // Who was in already reads that the server has no role of his any more.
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

    // Coming back must not undo what this player has done since, but the one who has just got a
    // role comes back as somebody else.
    if (!rsp->ReConnect || lastPlayer != UIMainContext::playerID)
        UIManager::Instance()->GetUserConfig()->OnInit();
    GuideMgr::Inst().OnInit();
    if (rsp->ReConnect) {
        UIManager::PostMessage(UIMsgIDDef::NetLogicReLogin_Succ, *rsp);
        UIManager::Instance()->OnNetResume();
        if (lastPlayer != UIMainContext::playerID) return;
        Requests::Resume();
        // The answer that would have told him of it may have been lost with the link.
        SystemMgr::Inst().UnlockSystemByPlayerLevel(lastLevel, UIMainContext::playerLevel);
        SystemMgr::Inst().UnlockSystemByBattleLevel(
            lastStage, GetDataMgr<LevelDataMgr>()->GetMaxPassLevelID());
    } else {
        UIManager::PostMessage(UIMsgIDDef::NetLogicLogin_Succ, *rsp);
    }
}

void PlayerDataMgr::OnS2cKickNotify(const proto::S2cKickNotify&) {
    OnS2cKickLoginNotify();
    NetMgr::Instance()->GetLogicNetMgr()->SendAway(
        UIManager::Instance()->GetLanguageByKey(Texts::LoggedInElsewhere));
}

std::string PlayerDataMgr::TextOfRefusal(const proto::S2cLoginRsp& rsp) {
    const UIManager& ui = *UIManager::Instance();
    const bool isForAWhile = rsp.reason == "ErrLoginPunish" && rsp.PunishTime > 0;
    return isForAWhile
               ? ui.GetLanguageByKey(Texts::SuspendedFor, UITimeUtils::GetTime2(rsp.PunishTime))
               : ui.GetErrorMsgByKey(rsp.reason);
}
