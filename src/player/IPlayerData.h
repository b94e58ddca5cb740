#pragma once

#include "net_messages/LoginNames.h"

/// What the server knows of one area of the player's life: keeps it up to date, answers the screens
/// and sends their requests. Made once; logins fill the same object again.
class IPlayerData {
  public:
    virtual ~IPlayerData() = default;

    /// When all managers are there: the time to listen to the server.
    virtual void OnCreate() {}
    /// While all managers are still there.
    virtual void OnDestroy() {}
    /// Every frame.
    virtual void OnUpdate() {}
    /// After each login, also one that follows a lost link. `rsp.Data` is there.
    virtual void OnInit(const proto::S2cLoginRsp& /*rsp*/) {}
    /// Before the answer to any login, and on the way back to the login screen.
    virtual void OnClean() {}
};
