#pragma once

#include "foundation/Singleton.h"

namespace engine {
struct SdkOrder;
}

/// Calls the login channel, which is the store that distributes the game: logs players in and
/// reports their progress. The channel's answers arrive at SDKEventHandler.
class SDKMgr : public Singleton<SDKMgr> {
  public:
    void init();
    void onLogin();
    void onLogout();
    void exit();

    // These report the player in UIMainContext to the channel.
    void createRole();
    void enterGame();
    void updateRole();

    /// Passes on an order created by the server, which reports the result.
    void pay(const engine::SdkOrder& order);

    /// The channel remembers the last account, so the client need not store it.
    bool IsUseSDK() const { return true; }
};
