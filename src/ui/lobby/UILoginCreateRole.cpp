/*
 * Lets the player name a new role and enter the game with it. A legal name is stored and a
 * connection opened; once that stands, OnConnectLogicSucc sends the create request, and the reply
 * ends in OnLoginSucc or OnLoginFailed. The server address comes from NetMgr, the account and
 * token from UIMainContext, so the login must have set them before.
 */
#include "ui/lobby/UILoginCreateRole.h"

#include "net/NetMgr.h"
#include "net/NetSendMsgHandler.h"
#include "net_messages/Login.h"
#include "player/MatchDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "session/UIMainContext.h"
#include "tables/battle/BattleTypes.h"
#include "texts/Login.h"
#include "ui/widgets/UICreateNameHelper.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/dialogs/UICommonTips.h"
#include "ui_framework/messages/Login.h"
#include "ui_framework/texts/UIRdPlayerNameConfig.h"

void UILoginCreateRole::Bind(UIBinder& ui) {
    ui(m_InputCreateRole, "m_InputCreateRole");
    ui(m_BtnRandomRole, "randomRole/m_BtnRandomRole", &UILoginCreateRole::OnClickBtnRandomRole);
    ui(m_BtnCreateRole, "m_BtnCreateRole", &UILoginCreateRole::OnClickBtnCreateRole);
    ui(m_BtnQuit, "m_BtnQuit", &UILoginCreateRole::OnClickBtnQuit);
}

void UILoginCreateRole::Created() {
    UILoginStep::Created();
    // A repeated login that succeeds takes the same path as a first one.
    RegisterMessage(UIMsgIDDef::NetLogicReLogin_Succ, &UILoginCreateRole::OnLoginSucc);
}

void UILoginCreateRole::OnOpen() {
    // A name that is already in the field is kept; only an empty field gets a random one.
    if (m_InputCreateRole->GetText().empty()) OnClickBtnRandomRole();
}

void UILoginCreateRole::OnClickBtnRandomRole() {
    m_InputCreateRole->SetText(
        UIManager::Instance()->GetRdPlayerNameConfig()->GetRandomPlayerName());
}

void UILoginCreateRole::OnClickBtnCreateRole() {
    const std::string& name = m_InputCreateRole->GetText();
    if (!UICreateNameHelper::CheckNameIsLegal(name)) return;
    // The copy is what gets sent. The name that passed the check must not change while the
    // connection is being made.
    m_ConfirmedName = name;
    const NetMgr& net = *NetMgr::Instance();
    ConnectServers(net.GetLogicServerlp(), net.GetLogicGatewayPort());
}

/// Returns to the login screen, where the player can choose another server.
void UILoginCreateRole::OnClickBtnQuit() {
    // The connection goes first, so that no late reply can start the game after the player has
    // quit.
    NetMgr::Instance()->CloseLogicConnect();
    PlayerDataMgr::Instance()->Clean();  // the role may have just been created
    ReturnToOwnServer();
    UIManager::Instance()->ShowWindow("UILoginMain");
    Close();
}

void UILoginCreateRole::OnConnectLogicSucc() {
    // Uses m_ConfirmedName and not the input field, which may have been edited since the tap.
    NetMgr::Instance()->GetSendMsgHandler()->OnLogicCreatePlayerReq(
        UIMainContext::AccountID, UIMainContext::SDKToken, m_ConfirmedName, NationalID, m_Gender);
}

void UILoginCreateRole::OnLoginSucc(const proto::S2cLoginRsp& rsp) {
    // This reason means that the account has no role yet, which is why this window is open, so
    // there is nothing to enter.
    if (rsp.reason == "ErrPlayerNotExist") return;
    RememberServer();
    // A player who is already in a room goes to the lobby instead of starting a stage. Any other
    // starts stage 1 at once, without seeing the lobby.
    if (rsp.InRoom == 1) return GoToLobbyLater();
    PlayerDataMgr::GetDataMgr<MatchDataMgr>()->OnC2sZelvoStartGameReq(
        1, MatchDataMgr::BattleLevelType::LEVEL_MAIN);
}

void UILoginCreateRole::OnLoginFailed(const proto::S2cLoginRsp& rsp) {
    const auto hasReason = [&rsp](std::string_view reason) { return rsp.reason == reason; };
    // After a refused name the window stays open, so the player can enter another and tap again.
    if (hasReason("ErrNameConflict")) return UICommonTips::Show(Texts::NameIsTaken);
    if (hasReason("ErrNameBlackword") || hasReason("ErrIncludeSpace"))
        return UICommonTips::Show(Texts::NameHasOddCharacters);
    // The account is refused: the handler of the connection says so and returns to the login.
    if (hasReason("ErrLoginPunish") || hasReason("ErrLoginKeyMismatch")) return;
    // The flag is true only for an outdated client. Reasons not handled above end here too, with
    // false.
    ShowRefusal(rsp, hasReason("ErrClientVersionOld"));
}
