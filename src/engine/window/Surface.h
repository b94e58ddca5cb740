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

    /// The largest size of this shape within a room.
    PixelSize FitInto(float roomWidth, float roomHeight) const;
};

/// Where a window's pictures are drawn. They show the whole screen, whatever the window's size.
class Surface {
  public:
    /// On the graphics card; in memory where a driver would only imitate one. None without either.
    static std::unique_ptr<Surface> Of(SDL_Window* window);
    virtual ~Surface() = default;

    /// Does nothing when the window shows that already.
    virtual void Show(const DrawList& list, PixelSize screen) = 0;
    virtual void ShowBlack() = 0;
    /// What Show would draw: RGBA of the screen's size, rows from the top.
    virtual std::vector<uint32_t> Capture(const DrawList& list, PixelSize screen) = 0;

    /// Gets to know all events before others do, and turns places in the window into such on the
    /// screen.
    virtual void Take(SDL_Event& event) = 0;
    virtual void WaitForDisplay(bool) {}
};

}  // namespace engine
