#pragma once

#include <string>

#include "foundation/Singleton.h"

/// The game's side of the channel that sells it: logs players in, and hears how they get on. What
/// the channel answers comes to SDKEventHandler.
class SDKMgr : public Singleton<SDKMgr> {
  public:
    void init();
    void onLogin();
    void onLogout();
    void exit();

    struct Role {
        std::string roleID, roleLv, roleName;
        std::string serverID, serverName;
        std::string roleCreateTime;
    };
    void createRole(const Role& role);
    void enterGame(const Role& role);
    void updateRole(const Role& role);

    /// The channel knows who played last, so this device doesn't have to.
    bool IsUseSDK() const { return true; }
};
