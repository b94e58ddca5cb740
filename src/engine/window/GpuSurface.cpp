/*
 * Draws lists of textured triangles with SDL's renderer, and presents a new picture only when the
 * list differs from the last one or the window's content may be lost. Show and Capture both set
 * the screen size first, because Draw needs it to flip positions and to clip. Draw converts the
 * vertices once for the whole list, and the batches then pick their ranges from that buffer.
 */
#include "engine/window/GpuSurface.h"

#include <SDL.h>

#include <algorithm>
#include <span>
#include <string>
#include <utility>

#include "engine/device/Application.h"
#include "engine/drawing/Texture.h"
#include "engine/maths/Maths.h"

namespace engine {
namespace {

/// Returns the name that the driver gives or, without OpenGL, the name of SDL's renderer.
std::string GraphicsProcessor(SDL_Renderer* renderer) {
    SDL_RendererInfo info;
    if (SDL_GetRendererInfo(renderer, &info) != 0) return {};
    if (info.flags & SDL_RENDERER_SOFTWARE) return info.name;  // it may display through OpenGL
    constexpr unsigned kRenderer = 0x1F01;                     // GL_RENDERER
    using GetString = const char* (*)(unsigned);
    const auto get = reinterpret_cast<GetString>(SDL_GL_GetProcAddress("glGetString"));
    // glGetString needs a current OpenGL context, so without one SDL's name is used.
    const char* name = get && SDL_GL_GetCurrentContext() ? get(kRenderer) : nullptr;
    return name ? name : info.name;
}

SDL_Color Grey(SDL_Color colour) {
    // Red goes into the lowest byte, the same order that Draw unpacks. Alpha is kept.
    const uint32_t grey = Greyed(colour.r | colour.g << 8 | colour.b << 16) & 255;
    const auto channel = static_cast<uint8_t>(grey);
    return {channel, channel, channel, colour.a};
}

}  // namespace

std::unique_ptr<Surface> GpuSurface::Open(SDL_Window* window) {
    SDL_Renderer* const renderer = SDL_CreateRenderer(window, -1, 0);
    Application::SetGraphicsName(GraphicsProcessor(renderer));
    return renderer ? std::unique_ptr<Surface>(new GpuSurface(renderer)) : nullptr;
}

GpuSurface::GpuSurface(SDL_Renderer* renderer) : m_Renderer(renderer), m_Textures(renderer) {}

GpuSurface::~GpuSurface() {
    // SDL_DestroyRenderer also frees the renderer's textures, and the destructor of m_Textures
    // runs only after this body, so the cache must be emptied here.
    m_Textures.Clear();
    SDL_DestroyRenderer(m_Renderer);
}

void GpuSurface::Show(const DrawList& list, PixelSize screen) {
    SetScreenSize(screen);
    const auto differs = [](const PixelArea& area) { return area.left < area.right; };
    // The operator does not short-circuit, so the tiles are compared even when a redraw is already
    // due.
    m_IsStale |= std::ranges::any_of(m_DirtyTiles.Find(list, screen.width, screen.height), differs);
    if (!std::exchange(m_IsStale, false)) return;
    Draw(list);
    SDL_RenderPresent(m_Renderer);
}

void GpuSurface::ShowBlack() {
    // The black picture comes from no list, so the next Show must draw even if its list is
    // unchanged.
    m_IsStale = true;
    SDL_SetRenderDrawColor(m_Renderer, 0, 0, 0, 255);
    SDL_RenderClear(m_Renderer);
    SDL_RenderPresent(m_Renderer);
}

std::vector<uint32_t> GpuSurface::Capture(const DrawList& list, PixelSize screen) {
    SetScreenSize(screen);
    // Draws to a texture, as the window may have another size.
    SDL_Texture* const picture = SDL_CreateTexture(
        m_Renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_TARGET, screen.width, screen.height);
    SDL_SetRenderTarget(m_Renderer, picture);
    Draw(list);
    std::vector<uint32_t> pixels(static_cast<size_t>(screen.width * screen.height));
    SDL_RenderReadPixels(m_Renderer, nullptr, SDL_PIXELFORMAT_RGBA32, pixels.data(),
                         screen.width * 4);
    // The pixels must be read before this, while the texture is still the target.
    SDL_SetRenderTarget(m_Renderer, nullptr);
    SDL_DestroyTexture(picture);
    return pixels;
}

void GpuSurface::HandleEvent(SDL_Event& event) {  // SDL converts positions to the screen itself
    // A device reset loses the textures themselves, while the other events only require drawing
    // again.
    if (event.type == SDL_RENDER_DEVICE_RESET) m_Textures.Clear();
    m_IsStale |= event.type == SDL_WINDOWEVENT || event.type == SDL_DISPLAYEVENT ||
                 event.type == SDL_RENDER_TARGETS_RESET || event.type == SDL_RENDER_DEVICE_RESET;
}

void GpuSurface::WaitForDisplay(bool waits) {
    SDL_RenderSetVSync(m_Renderer, waits);
}

void GpuSurface::SetScreenSize(PixelSize screen) {
    m_Screen = screen;
    SDL_RenderSetLogicalSize(m_Renderer, screen.width, screen.height);
}

void GpuSurface::Draw(const DrawList& list) {
    m_Vertices.clear();
    const auto height = static_cast<float>(m_Screen.height);
    for (const Vertex& vertex : list.Vertices()) {
        const uint32_t c = vertex.colour;
        // The list's y axis points up and SDL's points down: on a screen 720 high, y = 700 becomes
        // 20. The v coordinate is flipped likewise.
        m_Vertices.push_back({{vertex.position.x, height - vertex.position.y},
                              {static_cast<uint8_t>(c), static_cast<uint8_t>(c >> 8),
                               static_cast<uint8_t>(c >> 16), static_cast<uint8_t>(c >> 24)},
                              {Clamp01(vertex.uv.x), Clamp01(1 - vertex.uv.y)}});
    }
    // Clearing covers the whole target, but the fill below only the logical screen, so bars beside
    // it stay black.
    SDL_SetRenderDrawColor(m_Renderer, 0, 0, 0, 255);
    SDL_RenderClear(m_Renderer);
    const uint32_t background = Packed(list.Background());
    SDL_SetRenderDrawColor(m_Renderer, background & 255, background >> 8 & 255,
                           background >> 16 & 255, 255);
    SDL_SetRenderDrawBlendMode(m_Renderer, SDL_BLENDMODE_NONE);
    SDL_RenderFillRect(m_Renderer, nullptr);
    for (const DrawList::Batch& batch : list.Batches()) Draw(list, batch);
    SDL_RenderSetClipRect(m_Renderer, nullptr);
    m_Textures.DropUnused();
}

void GpuSurface::Draw(const DrawList& list, const DrawList::Batch& batch) {
    const PixelArea area = ClipOf(batch, m_Screen.width, m_Screen.height);
    const SDL_Rect clip{area.left, area.top, area.right - area.left, area.bottom - area.top};
    if (clip.w <= 0 || clip.h <= 0) return;
    SDL_RenderSetClipRect(m_Renderer, batch.clipped ? &clip : nullptr);

    SDL_Texture* texture = batch.texture ? m_Textures.Get(batch.texture, batch.grey) : nullptr;
    if (batch.texture && !texture) return;
    const SDL_BlendMode blend =
        batch.blend == Blend::Additive ? SDL_BLENDMODE_ADD : SDL_BLENDMODE_BLEND;
    // SDL takes the blend mode from the texture if there is one, otherwise from the renderer, so
    // both are set.
    if (texture) SDL_SetTextureBlendMode(texture, blend);
    SDL_SetRenderDrawBlendMode(m_Renderer, blend);

    // SDL processes every vertex it is given, so it only gets those of the batch.
    const std::span all(list.Indices());
    const auto used = all.subspan(batch.firstIndex, batch.indexCount);
    // Indices 40, 41, 42, 42, 41, 43 become 0, 1, 2, 2, 1, 3 with four corners. The batch needs at
    // least one index, as min and max are dereferenced.
    const auto [min, max] = std::ranges::minmax_element(used);
    m_Indices.clear();
    for (const uint32_t index : used) m_Indices.push_back(static_cast<int>(index - *min));
    const std::span corners(m_Vertices.data() + *min, *max - *min + 1);
    // This changes m_Vertices in place, not the list, so a coloured batch drawn later must not
    // share these vertices.
    if (batch.grey)
        for (SDL_Vertex& corner : corners) corner.color = Grey(corner.color);
    SDL_RenderGeometry(m_Renderer, texture, corners.data(), static_cast<int>(corners.size()),
                       m_Indices.data(), static_cast<int>(m_Indices.size()));
}

}  // namespace engine
