#pragma once

#include <cstdint>
#include <string>

/// Functions of the device's own part of the application. Where the device does not support them,
/// the getters throw an engine::ActivityError. DownloadAPK() and InstallAPK() log it and return
/// false; CheckIsSimulator() only returns false.
class Android {
  public:
    // In bytes, of the external storage. In the editor, storage is unlimited.
    static int64_t GetStorageRemainning();
    static int64_t GetStorageTotal();
    static float GetBatteryLevel();

    static bool DownloadAPK(const std::string& url);
    static bool InstallAPK(const std::string& path);
    static bool CheckIsSimulator();
    static void ReStartApp();
};
