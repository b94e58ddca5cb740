#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace engine {

class DrawList;

/// The game's window. Shows the whole screen, with bars beside it when the proportions differ, and
/// applies the settings in Screen.
class Window {
  public:
    /// Opens a window of this size, or as large as fits on the display, and sets the size in
    /// Screen. Null without a display.
    static std::unique_ptr<Window> Open(const std::string& title, int width, int height);
    ~Window();

    /// Passes the player's input since the last call to Input, Screen and Application.
    void HandleEvents();
    void Show(const DrawList& list);

    /// Returns what the list looks like in this window: RGBA in the screen's size, with rows from
    /// the top.
    std::vector<uint32_t> Capture(const DrawList& list);

  private:
    struct State;
    explicit Window(std::unique_ptr<State> state);
    void ClearNow();
    std::unique_ptr<State> m_State;
};

}  // namespace engine
