#pragma once

#include <cstdint>
#include <memory>
#include <vector>

union SDL_Event;
struct SDL_Window;

namespace engine {

class DrawList;

struct PixelSize {
    int width, height;
    bool operator==(const PixelSize&) const = default;

    /// Returns the largest size with these proportions that fits.
    PixelSize FitInto(float maxWidth, float maxHeight) const;
};

/// Draws the pictures of a window. They show the whole screen, whatever the window's size.
class Surface {
  public:
    /// Uses the graphics card or, if a driver would only emulate it, memory. Null if neither works.
    static std::unique_ptr<Surface> Of(SDL_Window* window);
    virtual ~Surface() = default;

    /// Does nothing when the window already shows this.
    virtual void Show(const DrawList& list, PixelSize screen) = 0;
    virtual void ShowBlack() = 0;
    /// Returns what Show() would draw: RGBA in the screen's size, with rows from the top.
    virtual std::vector<uint32_t> Capture(const DrawList& list, PixelSize screen) = 0;

    /// Must get each event first, as it converts positions in the window to those on the screen.
    virtual void HandleEvent(SDL_Event& event) = 0;
    virtual void WaitForDisplay(bool) {}
};

}  // namespace engine
