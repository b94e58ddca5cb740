#pragma once

#include "foundation/Singleton.h"

/// The game's side of the channel that sells it: logs players in, and hears how they get on. What
/// the channel answers comes to SDKEventHandler.
class SDKMgr : public Singleton<SDKMgr> {
  public:
    void init();
    void onLogin();
    void onLogout();
    void exit();

    // Tell the channel about the player of UIMainContext.
    void createRole();
    void enterGame();
    void updateRole();

    /// The channel knows who played last, so this device doesn't have to.
    bool IsUseSDK() const { return true; }
};
