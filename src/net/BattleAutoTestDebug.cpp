/*
 * Takes a test device through networked battles by reacting to messages, and writes a separate log
 * file. StartTest() adds the listeners and connects; the connection triggers the login request. A
 * login without a running room, and later the end of a battle followed by the return to the lobby,
 * lead to CreateRoomRequest(). BattleAutoTestInfo works independently of this: it collects lines
 * in a stream and flushes them by size or age.
 */
#include "net/BattleAutoTestDebug.h"

#include "engine_core/Clock.h"
#include "engine_core/Files.h"
#include "foundation/LogUtils.h"
#include "net/NetMgr.h"
#include "net/NetSendMsgHandler.h"
#include "net_messages/CustomRoom.h"
#include "net_messages/Login.h"
#include "session/GameSceneCtrl.h"
#include "session/UIMainContext.h"
#include "ui_framework/messages/UIMessager.h"

using engine::Clock;
using UI::UIMessager;

// Calls `change` with each message and its handler. Adding and removing both use this list, so the
// two cannot drift apart. `change` must be generic, because the handlers differ in the data they
// take.
template <class Change>
void BattleAutoTestDebug::ForListeners(Change change) {
    using namespace UILogicMsgIDDef;
    using Self = BattleAutoTestDebug;
    using Done = UIMessage<>::Handler;
    using Login = UIMessage<proto::S2cLoginRsp>::Handler;
    using Invited = UIMessage<proto::S2cInviteCustomRoomRsp>::Handler;
    change(BATTLE_AUTO_CONNECTSERVER_SUC, Done::Of<&Self::OnConnectServerSuc>(this));
    change(BATTLE_AUTO_LOGIN_SUC, Login::Of<&Self::OnLoginSuc>(this));
    change(BATTLE_AUTO_LOGIN_FAILED, Login::Of<&Self::OnLoginFailed>(this));
    change(BATTLE_AUTO_INVITE_CUSTOM_RSP, Invited::Of<&Self::OnInviteCustomRsp>(this));
    change(BATTLE_AUTO_BATTLE_END, Done::Of<&Self::OnBattleEnd>(this));
}

void BattleAutoTestDebug::StartTest(const std::string& serversIP, int serverrsPort,
                                    const std::string& myTestAccount, bool bRoomOwner,
                                    int teammateID) {
    m_MyTestAccount = myTestAccount;
    m_bRoomOwner = bRoomOwner;
    m_TeammateID = teammateID;
    m_BattleAutoTestMode = BattleAutoTestMode::CustomRoomInvite;
    // Sets the flag and tests its old value in one step. A second StartTest() connects again with
    // the new settings but does not add the listeners twice.
    if (!std::exchange(debugMode, true))
        ForListeners([](auto message, auto handler) { UIMessager::AddListener(message, handler); });
    // Comes after the listeners are added, because OnConnectServerSuc() has to hear of the
    // connection for the login to follow.
    NetMgr::Instance()->ConnectLogicServers(serversIP, serverrsPort);
    LogUtils::Log("BattleAutoTestDebug  ConnectLogicServers");
}

void BattleAutoTestDebug::Destroyed() {
    // There are listeners only after StartTest(). Their handlers are bound to this object, so they
    // must be removed before it is gone.
    if (debugMode)
        ForListeners(
            [](auto message, auto handler) { UIMessager::RemoveListener(message, handler); });
}

void BattleAutoTestDebug::OnConnectServerSuc() {
    // Without an account the sequence ends here: no login is requested, so no later step follows.
    if (m_MyTestAccount.empty())
        return LogUtils::LogError("OnConnectServerSuc m_AccountID is null");
    UIMainContext::AccountID = m_MyTestAccount;
    NetMgr::Instance()->GetSendMsgHandler()->OnLogicLoginReq();
    LogUtils::Log("BattleAutoTestDebug  OnLogicLoginReq");
}

void BattleAutoTestDebug::OnLoginSuc(const proto::S2cLoginRsp& rsp) {
    // In these cases the device does not wait for an invitation. The reconnection is only logged
    // here, not started.
    if (rsp.InRoom == 1 || rsp.ReConnect)
        return LogUtils::Log("BattleAutoTestDebug BeginReConnectBattle");
    CreateRoomRequest();
}

void BattleAutoTestDebug::OnLoginFailed(const proto::S2cLoginRsp& rsp) {
    LogUtils::Log("BattleAutoTestDebug  BattleAutoLoginFailed:" + rsp.reason);
}

void BattleAutoTestDebug::OnInviteCustomRsp(const proto::S2cInviteCustomRoomRsp& rsp) {
    LogUtils::Log(engine::Format("BattleAutoTestDebug  OnInviteCustomRsp.ok = {0}", rsp.agree));
    if (!rsp.agree)
        LogUtils::Log(engine::Format("BattleAutoTestDebug  OnInviteCustomResult failed reson = {0}",
                                     rsp.refuse_reason));
}

/// Sends nothing. Only logs that a device other than the room owner's waits for an invitation.
void BattleAutoTestDebug::CreateRoomRequest() const {
    if (m_BattleAutoTestMode == BattleAutoTestMode::CustomRoomInvite && !m_bRoomOwner)
        LogUtils::Log(" BattleAutoTestDebug Wait Invite");
}

void BattleAutoTestDebug::OnBattleEnd() {
    Start(BackToLobby());
}

engine::Routine BattleAutoTestDebug::BackToLobby() {
    constexpr float kPause = 10;  // seconds
    LogUtils::Log("BattleAutoTestDebug  LoadSceneAsync");
    GameSceneCtrl::Instance()->ChangeScene(SceneType::LOBBY, "lobby");
    // Asks again until loading is over, and only then does the pause begin.
    co_await engine::Until([] { return !GameSceneCtrl::Instance()->IsLoadingScene(); });
    co_await engine::Seconds(kPause);
    LogUtils::Log("BattleAutoTestDebug  CreateRoomRequest+1");
    CreateRoomRequest();
}

// --- log files ---

BattleAutoTestInfo& BattleAutoTestInfo::Instance() {
    // Created on first use and destroyed at normal program exit, which also closes the file.
    static BattleAutoTestInfo info;
    return info;
}

void BattleAutoTestInfo::Init() {
    const std::string folder = engine::Files::PersistentFolder() + "/AutoTestInfo/";
    engine::Files::MakeFolder(folder);
    // open() fails on a stream that still has a file. Closing one without a file sets its fail
    // bit, but a successful open() clears that.
    Close();
    const engine::DateTime now = Clock::Now();
    // Two digits for each part after the year make the names sort by time: March is 03.
    mFileStream.open(folder + engine::Format("{0}_{1:D2}_{2:D2}_{3:D2}_{4:D2}_{5:D2}.log", now.year,
                                             now.month, now.day, now.hour, now.minute, now.second));
    // Resets the count and the time, which still belong to the previous file.
    Flush();
}

void BattleAutoTestInfo::WriteIn(std::string_view name, std::string_view text) {
    constexpr size_t kMaxUnflushed = 512;
    constexpr double kFlushInterval = 30;  // seconds
    if (!mFileStream.is_open()) return;
    const std::string_view end = text.ends_with('\n') ? "" : "\n";
    mFileStream << name << ':' << text << end;
    // Includes the colon and an added line break: the name "hp" with the text "10" counts 2 + 1 +
    // 2 + 1 = 6.
    mWriteCount += name.size() + 1 + text.size() + end.size();
    // Checked only when a line is written, so after a quiet spell the last lines can wait in the
    // buffer longer than the interval.
    if (mWriteCount > kMaxUnflushed || Clock::RealTime() - mLastTick >= kFlushInterval) Flush();
}

void BattleAutoTestInfo::Flush() {
    mFileStream.flush();
    mWriteCount = 0;
    mLastTick = Clock::RealTime();
}
