#pragma once

#include <cstdint>
#include <string>

/// Calls native methods of the device. If the device lacks the method, the call throws an
/// engine::ActivityError, except that DownloadAPK() and InstallAPK() log this and return false, and
/// CheckIsSimulator() returns false.
class Android {
  public:
    // Bytes of the external storage; INT32_MAX in the editor, which has no limit.
    static int64_t GetStorageRemainning();
    static int64_t GetStorageTotal();
    static float GetBatteryLevel();

    static bool DownloadAPK(const std::string& url);
    static bool InstallAPK(const std::string& path);
    static bool CheckIsSimulator();
    static void ReStartApp();
};
