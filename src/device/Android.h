#pragma once

#include <cstdint>
#include <string>

/// What the device's side of the application does for the game. Where the device can't do it, a
/// question throws and a wish is refused, which the log tells.
class Android {
  public:
    // Bytes of the external storage; without limit for developers.
    static int64_t GetStorageRemainning();
    static int64_t GetStorageTotal();
    static float GetBatteryLevel();

    static bool DownloadAPK(const std::string& url);
    static bool InstallAPK(const std::string& path);
    static bool CheckIsSimulator();
    static void ReStartApp();
};
