#pragma once

#include <vector>

union SDL_Event;

namespace engine {

/// Turns what SDL tells into what Input and Application know.
class Events {
  public:
    void Take(const SDL_Event& event);

  private:
    int FingerOf(long id);
    std::vector<long> m_Fingers;  // those on the screen, each in its place; 0: free
};

}  // namespace engine
