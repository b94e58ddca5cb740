#pragma once

#include <vector>

union SDL_Event;

namespace engine {

/// Converts SDL's events for Input and Application.
class Events {
  public:
    void Take(const SDL_Event& event);

  private:
    int FingerOf(long id);
    std::vector<long> m_Fingers;  // ids of the fingers on the screen, by finger number; 0: free
};

}  // namespace engine
