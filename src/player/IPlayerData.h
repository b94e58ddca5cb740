#pragma once

#include "net_messages/LoginFwd.h"

/// Base class of the managers. Each holds one area of the player's data, keeps it up to date and
/// sends the requests of the screens. Created once; every login refills the same object.
class IPlayerData {
  public:
    virtual ~IPlayerData() = default;

    /// Called once all managers exist. Register for server messages here.
    virtual void OnCreate() {}
    /// Called while all managers still exist.
    virtual void OnDestroy() {}
    /// Called every frame.
    virtual void OnUpdate() {}
    /// Called after each login, including a reconnect. `rsp.Data` is always present.
    virtual void OnInit(const proto::S2cLoginRsp& /*rsp*/) {}
    /// Called before each login answer is processed, and on the way back to the login screen.
    virtual void OnClean() {}
};
