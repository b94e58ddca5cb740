#pragma once

#include <cstdint>
#include <vector>

#include "engine/device/Screen.h"

/// Adapts resolution and frame rate to the device and the player's settings.
class PlatformMgr {
  public:
    /// Null before OnCreate() and after OnDestory().
    static PlatformMgr* Instance() { return m_instance; }

    void OnCreate() { m_instance = this; }
    /// Loads the player's settings and applies those for the screen.
    void OnInit();
    void OnDestory() { m_instance = nullptr; }

    /// Uses the player's frame rate in battles. Elsewhere selects 30 frames per second and the
    /// lowest quality.
    void ChangeFrameRate(bool bInBattle);
    /// Without duplicates, in the device's order.
    const std::vector<engine::Resolution>& GetResolutionList() const { return resoList; }
    /// From 0 to 2.
    int GetDevicePerformsMgrLevel() const;
    int GetSystemMemorySize() const;  // megabytes
    /// The number that servers use for this type of client.
    static uint16_t GetPlatFormType() { return 1; }

  private:
    void ListResolutions();
    void ChangeScreen() const;
    void OnFreshScreen() const;

    static inline PlatformMgr* m_instance = nullptr;
    // The device's original resolution.
    int iMaxWith = 0;
    int iMaxHeight = 0;
    std::vector<engine::Resolution> resoList;
};
