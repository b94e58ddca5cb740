#pragma once

#include <cstdint>
#include <vector>

#include "engine/device/Screen.h"

/// Fits picture and frame rate to the device.
class PlatformMgr {
  public:
    /// None before OnCreate() and after OnDestory().
    static PlatformMgr* Instance() { return m_instance; }

    void OnCreate() { m_instance = this; }
    /// Loads the player's settings and obeys those of the screen.
    void OnInit();
    void OnDestory() { m_instance = nullptr; }

    /// Battles run as smoothly as the player wants; outside them the plainest look will do.
    void ChangeFrameRate(bool bInBattle);
    /// Each size once, in the order of the device.
    const std::vector<engine::Resolution>& GetResolutionList() const { return resoList; }
    /// 0 to 2.
    int GetDevicePerformsMgrLevel() const;
    int GetSystemMemorySize() const;  // megabytes
    /// What servers call this kind of client.
    static uint16_t GetPlatFormType() { return 1; }

  private:
    void ListResolutions();
    void ChangeScreen() const;
    void OnFreshScreen() const;

    static inline PlatformMgr* m_instance = nullptr;
    // As the device gave it.
    int iMaxWith = 0;
    int iMaxHeight = 0;
    std::vector<engine::Resolution> resoList;
};
