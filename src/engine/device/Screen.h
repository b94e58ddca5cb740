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

/// The device's screen, as the game set it and as it is. Settable in tests.
class Screen {
  public:
    static int Width();
    static int Height();
    static void SetResolution(int width, int height, bool fullScreen = false);
    static bool IsFullScreen();
    /// What the device offers. One size may occur with several refresh rates.
    static const std::vector<Resolution>& Resolutions();
    static void SetResolutions(std::vector<Resolution> resolutions);
    /// Width, height or full screen.
    static Event<>& OnChanged();

    static int quality;          // 0 is the lowest
    static int vsyncCount;       // every n-th refresh; 0: none
    static int targetFrameRate;  // -1: the platform's own
    static bool neverSleep;
    // Only recorded: nobody turns this screen, and edges are drawn as they are.
    static Orientation orientation;
    static bool turnsUpsideDown;
    static int antiAliasing;  // samples a pixel
    /// Shows black at once, without waiting for the frame.
    static void ClearNow();
    /// Raised by ClearNow, for the window.
    static Event<>& OnClear();

    /// As before the game changed anything. For tests.
    static void Reset();
};

}  // namespace engine
