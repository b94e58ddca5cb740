#pragma once

namespace engine {

/// Carries on the routines of all components.
class Routines {
  public:
    enum class At { Frame, FrameEnd };
    static void Continue(At at);
};

}  // namespace engine
