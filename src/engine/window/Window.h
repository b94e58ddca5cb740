#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace engine {

class DrawList;

/// The window in which a person plays. It shows the whole screen, with bars beside it where the
/// shapes differ, and follows what the game asks of Screen.
class Window {
  public:
    /// As large as wished, or as the display has room for; Screen learns which. None without a
    /// display.
    static std::unique_ptr<Window> Open(const std::string& title, int width, int height);
    ~Window();

    /// Hands on what the player did since the last call: to Input, Screen and Application.
    void TakeEvents();
    void Show(const DrawList& list);

    /// What the list looks like in here: RGBA of the screen's size, rows from the top.
    std::vector<uint32_t> Capture(const DrawList& list);

  private:
    struct State;
    explicit Window(std::unique_ptr<State> state);
    void ClearNow();
    std::unique_ptr<State> m_State;
};

}  // namespace engine
