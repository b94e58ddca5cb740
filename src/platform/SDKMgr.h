#pragma once

#include "foundation/Singleton.h"

namespace engine {
struct SdkOrder;
}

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

    /// Hands over an order of the server. What becomes of it the server will tell.
    void pay(const engine::SdkOrder& order);

    /// The channel knows who played last, so this device doesn't have to.
    bool IsUseSDK() const { return true; }
};
