#pragma once

class UIUtils {
  public:
    /// True, and a tip tells the player, while the link to the server is slow: then ask nothing.
    static bool ShowNetworkDelayTips();
};
