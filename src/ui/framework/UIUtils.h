#pragma once

#include "engine/core/Vector.h"

namespace engine {
class Object;
}

class UIUtils {
  public:
    /// True, and a tip tells the player, while the link to the server is slow: then ask nothing.
    static bool ShowNetworkDelayTips();

    /// Moves `node`, in the middle of `window`, so that the `box` in it stands above and to the
    /// right of a point of the world, but never outside of the window.
    static void PlaceBeside(engine::Object& window, engine::Object& node, engine::Object& box,
                            engine::Vec2 worldPos);
};
