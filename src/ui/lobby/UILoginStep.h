#pragma once

#include <string>

#include "engine/objects/Routine.h"
#include "net_messages/LoginNames.h"
#include "ui_framework/UIIWindow.h"

/// A screen that lets the player into the game: opens the link to the logic server, makes its
/// request as soon as the link is there, and goes where the answer leads.
class UILoginStep : public UIIWindow {
  public:
    void Created() override;

  protected:
    /// Takes the place of any attempt before.
    void ConnectServers(const std::string& host, int port);

    virtual void OnConnectLogicSucc() = 0;
    virtual void OnLoginSucc(const proto::S2cLoginRsp& rsp) = 0;
    /// The link is closed already.
    virtual void OnLoginFailed(const proto::S2cLoginRsp& rsp) = 0;

    /// The next start offers this server first.
    static void RememberServer();
    /// The server has not let go of the player's last battle yet, so the lobby must wait.
    void GoToLobbyLater();
    static void ShowRefusal(const proto::S2cLoginRsp& rsp, bool restarts);

  private:
    void OnLoginRefused(const proto::S2cLoginRsp& rsp);
    void OnLogicNetError();
    static engine::Routine WaitForAnswer();
    static engine::Routine WaitForLobby();
};
