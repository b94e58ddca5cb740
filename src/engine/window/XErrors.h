#pragma once

namespace engine {

/// Handles the errors that the X server reports. Does nothing without X11.
class XErrors {
  public:
    /// Call it after SDL has connected to the display.
    static void Handle();
    /// Otherwise most errors end the program.
    static inline bool areIgnored = false;
};

}  // namespace engine
