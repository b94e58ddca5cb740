#pragma once

#include "engine/drawing/DrawList.h"
#include "engine/drawing/Rasteriser.h"
#include "engine/window/Surface.h"

struct SDL_Rect;

namespace engine {

/// Draws without a graphics card, and only what has changed.
class MemorySurface : public Surface {
  public:
    /// Null when the display only accepts pictures from a graphics card.
    static std::unique_ptr<Surface> Open(SDL_Window* window);
    ~MemorySurface() override;

    void Show(const DrawList& list, PixelSize screen) override;
    void ShowBlack() override;
    std::vector<uint32_t> Capture(const DrawList& list, PixelSize screen) override;
    void HandleEvent(SDL_Event& event) override;

  private:
    explicit MemorySurface(SDL_Window* window);
    /// The area of the window that shows the screen.
    SDL_Rect Area() const;
    const DrawList& ScaleTo(const DrawList& list, const SDL_Rect& area);

    SDL_Window* m_Window;
    PixelSize m_Screen{1, 1};
    Rasteriser m_Rasteriser;
    DrawList m_Scaled;
    std::vector<SDL_Rect> m_Parts;  // parts of the window to update
    bool m_IsStale = true;          // the display may have lost what the window showed
};

}  // namespace engine
