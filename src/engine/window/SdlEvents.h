#pragma once

#include <vector>

#include "engine_core/Vector.h"

union SDL_Event;
struct SDL_TouchFingerEvent;

namespace engine {

/// Converts SDL's events for Input and Application.
class SdlEvents {
  public:
    void HandleEvent(const SDL_Event& event);

  private:
    void HandleMouse(Vec2 position, bool isDown);
    void HandleFinger(const SDL_TouchFingerEvent& event);
    void CancelTouches();

    /// The owner of each finger number: the id of a finger on the screen, or kMouse while the mouse
    /// button is held; 0: free.
    std::vector<long> m_Fingers{0};
};

}  // namespace engine
