#pragma once

#include <cstdint>
#include <vector>

#include "engine_core/Event.h"

namespace engine {

struct Resolution {
    int width, height;
    int refreshRate = 60;
};

enum class Orientation : int32_t { Any, Portrait };

/// The device's screen and its settings.
class Screen {
  public:
    static int Width();
    static int Height();
    static void SetResolution(int width, int height, bool fullScreen = false);
    static bool IsFullScreen();
    /// The resolutions that the device offers. One size may occur with several refresh rates.
    static const std::vector<Resolution>& Resolutions();
    static void SetResolutions(std::vector<Resolution> resolutions);
    /// Raised when width, height or full screen has changed.
    static Event<>& OnChanged();

    static int quality;          // 0 is the lowest; only stored, without effect
    static int vsyncCount;       // above 0: wait for the display's refresh
    static int targetFrameRate;  // -1: the default
    static bool neverSleep;
    /// The window keeps its picture for this many frames, while the next one loads.
    static int keptFrames;
    // Only stored, without effect on this device.
    static Orientation orientation;
    static bool turnsUpsideDown;
    static int antiAliasing;  // samples per pixel
    /// Shows a black screen at once, without waiting for the next frame.
    static void ClearNow();
    /// Raised by ClearNow, for the window.
    static Event<>& OnClear();

    /// For tests. Restores the initial state.
    static void Reset();
};

}  // namespace engine
