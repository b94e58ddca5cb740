#pragma once

#include "engine/device/Screen.h"

/// The width of the battlefield on this device's screen; the height is the same on all screens. In
/// pixels of a screen of 750 by 1334.
class BattleCameraAdapterCfg {
  public:
    static float GetCameraWidthAfterAdapt() { return GetCameraRatio() * screenWidth; }
    /// Negative on narrower screens.
    static float GetCameraWidthAddition() { return GetCameraWidthAfterAdapt() - screenWidth; }

  private:
    static constexpr float screenHight = 1334, screenWidth = 750;

    static float GetCameraRatio() {
        const auto width = static_cast<float>(engine::Screen::Width());
        const auto height = static_cast<float>(engine::Screen::Height());
        return screenHight / screenWidth / (height / width);
    }
};
