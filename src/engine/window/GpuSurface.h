#pragma once

#include "engine/drawing/DirtyTiles.h"
#include "engine/drawing/DrawList.h"
#include "engine/window/GpuTextures.h"
#include "engine/window/Surface.h"

struct SDL_Renderer;
struct SDL_Vertex;

namespace engine {

/// Draws with the graphics card.
class GpuSurface : public Surface {
  public:
    /// Also sets Application::GraphicsName(). Null when SDL has no renderer for the window.
    static std::unique_ptr<Surface> Open(SDL_Window* window);
    ~GpuSurface() override;

    void Show(const DrawList& list, PixelSize screen) override;
    void ShowBlack() override;
    std::vector<uint32_t> Capture(const DrawList& list, PixelSize screen) override;
    void HandleEvent(SDL_Event& event) override;
    void WaitForDisplay(bool waits) override;

  private:
    explicit GpuSurface(SDL_Renderer* renderer);
    void SetScreenSize(PixelSize screen);
    void Draw(const DrawList& list);
    void Draw(const DrawList& list, const DrawList::Batch& batch);

    SDL_Renderer* m_Renderer;
    GpuTextures m_Textures;
    PixelSize m_Screen{1, 1};
    std::vector<SDL_Vertex> m_Vertices;
    std::vector<int> m_Indices;

    DirtyTiles m_DirtyTiles;
    bool m_IsStale = true;  // the display may have lost what the window showed
};

}  // namespace engine
