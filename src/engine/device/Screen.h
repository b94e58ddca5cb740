#pragma once

#include <vector>

#include "engine/core/Event.h"
#include "engine/maths/Rect.h"

namespace engine {

struct Resolution {
    int width, height;
};

/// The device's screen, as the game set it and as it is. Settable in tests.
class Screen {
  public:
    static int Width();
    static int Height();
    static void SetResolution(int width, int height, bool fullScreen = false);
    static const std::vector<Resolution>& Resolutions();
    static Rect SafeArea();
    static void SetSafeArea(Rect area);
    static float Dpi();
    static Event<>& OnChanged();

    static int quality;          // 0 is the lowest
    static int vsyncCount;       // every n-th refresh; 0: none
    static int targetFrameRate;  // -1: the platform's own
    static bool neverSleep;
    /// Shows the background colour at once, without waiting for the frame.
    static void ClearNow();
};

}  // namespace engine
