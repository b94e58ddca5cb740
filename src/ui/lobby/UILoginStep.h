#pragma once

#include <string>

#include "engine/objects/Routine.h"
#include "net_messages/LoginFwd.h"
#include "ui_framework/UIIWindow.h"

/// The base of screens that let the player into the game: connects to the logic server, sends the
/// request once connected, and acts on the answer.
class UILoginStep : public UIIWindow {
  public:
    void Created() override;

  protected:
    /// Connects to the server. Does nothing while an earlier attempt may still succeed.
    void ConnectServers(const std::string& host, int port);

    virtual void OnConnectLogicSucc() = 0;
    virtual void OnLoginSucc(const proto::S2cLoginRsp& rsp) = 0;
    /// Called when the connection is already closed.
    virtual void OnLoginFailed(const proto::S2cLoginRsp& rsp) = 0;

    /// Saves the server, which the next start offers first.
    static void RememberServer();
    /// Offers the last server where the player had a role, if any, after a look at another one.
    static void ReturnToOwnServer();
    /// Opens the lobby after a few seconds: the server must first release the player's last battle.
    void GoToLobbyLater();
    static void ShowRefusal(const proto::S2cLoginRsp& rsp, bool restarts);

  private:
    void OnConnected();
    void StartTimeout();
    void OnLoginRefused(const proto::S2cLoginRsp& rsp);
    void OnLogicNetError();
    static engine::Routine WaitForAnswer();
    static engine::Routine WaitForLobby();

    double m_GiveUpTime = 0;  // when taps may start another attempt
};
