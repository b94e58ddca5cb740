#pragma once

#include "engine/device/Screen.h"

/// How wide the battlefield is on this device's screen, whose height always shows the same piece of
/// it. In pixels of a screen of 750 by 1334.
class BattleCameraAdapterCfg {
  public:
    static float GetCameraWidthAfterAdapt() { return GetCameraRatio() * screenWidth; }
    /// Below 0 where the screen is narrower than that one.
    static float GetCameraWidthAddition() { return GetCameraWidthAfterAdapt() - screenWidth; }

  private:
    static constexpr float screenHight = 1334, screenWidth = 750;

    static float GetCameraRatio() {
        const auto width = static_cast<float>(engine::Screen::Width());
        const auto height = static_cast<float>(engine::Screen::Height());
        return screenHight / screenWidth / (height / width);
    }
};
