/*
 * Draws in main memory and copies the result into the window's own pixels. Show() fits the screen
 * into the window, scales the list to that area, rasterises it, and converts the changed parts to
 * the window's format. Whatever may have spoilt the window's contents sets m_IsStale, and the next
 * Show() then repaints everything. HandleEvent() uses the same area to turn window positions into
 * screen positions.
 */
#include "engine/window/MemorySurface.h"

#include <SDL.h>

#include <utility>

namespace engine {

std::unique_ptr<Surface> MemorySurface::Open(SDL_Window* window) {
    SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");  // otherwise SDL uses OpenGL
    if (!SDL_GetWindowSurface(window)) return nullptr;
    return std::unique_ptr<Surface>(new MemorySurface(window));
}

MemorySurface::MemorySurface(SDL_Window* window) : m_Window(window) {}

MemorySurface::~MemorySurface() = default;

// Centred, with bars on the sides that are left over: a size 800 wide in a window of 1000 starts
// at x = (1000 - 800) / 2 = 100.
SDL_Rect MemorySurface::Area() const {
    int width = 0, height = 0;
    SDL_GetWindowSize(m_Window, &width, &height);
    const PixelSize size = m_Screen.FitInto(static_cast<float>(width), static_cast<float>(height));
    return {(width - size.width) / 2, (height - size.height) / 2, size.width, size.height};
}

// Returns the given list itself when no scaling is needed, which saves a copy. Otherwise the
// result stays in m_Scaled, so the reference holds until the next call. m_Screen must already be
// the size that the list was made for.
const DrawList& MemorySurface::ScaleTo(const DrawList& list, const SDL_Rect& area) {
    if (m_Screen == PixelSize{area.w, area.h}) return list;
    m_Scaled = list;
    m_Scaled.Scale({static_cast<float>(area.w) / static_cast<float>(m_Screen.width),
                    static_cast<float>(area.h) / static_cast<float>(m_Screen.height)});
    return m_Scaled;
}

void MemorySurface::Show(const DrawList& list, PixelSize screen) {
    // Fetched for every picture, as SDL invalidates the surface when the window is resized.
    SDL_Surface* const window = SDL_GetWindowSurface(m_Window);
    if (!window) return;
    // m_Screen must change before Area() and ScaleTo() read it. The |= keeps a mark that an event
    // or ShowBlack() has left.
    m_IsStale |= std::exchange(m_Screen, screen) != screen;
    const SDL_Rect area = Area();
    const auto& changed = m_Rasteriser.Draw(ScaleTo(list, area), area.w, area.h);

    // Cleared after the early return above, so that a picture that could not be shown leaves the
    // mark for the next one.
    const bool isFullUpdate = std::exchange(m_IsStale, false);
    if (isFullUpdate) SDL_FillRect(window, nullptr, 0);
    m_Parts.clear();
    // A part can be empty, with left equal to right. It is skipped in a normal update, but copied
    // at full width in a full one, as the fill has wiped its rows too.
    for (const PixelArea& part : changed) {
        const int left = isFullUpdate ? 0 : part.left, right = isFullUpdate ? area.w : part.right;
        if (left == right) continue;
        m_Parts.push_back({area.x + left, area.y + part.top, right - left, part.bottom - part.top});
        const SDL_Rect& to = m_Parts.back();
        // The source has area.w pixels in a row: with a width of 800, the part at top 2 and left
        // 10 begins at pixel 2 * 800 + 10 = 1610. The window's rows are counted in bytes by its
        // pitch, which may include padding.
        SDL_ConvertPixels(to.w, to.h, SDL_PIXELFORMAT_RGBA32,
                          &m_Rasteriser.Pixels()[static_cast<size_t>(part.top * area.w + left)],
                          area.w * 4, window->format->format,
                          static_cast<char*>(window->pixels) + to.y * window->pitch +
                              to.x * window->format->BytesPerPixel,
                          window->pitch);
    }
    if (isFullUpdate)
        SDL_UpdateWindowSurface(m_Window);
    else if (!m_Parts.empty())
        SDL_UpdateWindowSurfaceRects(m_Window, m_Parts.data(), static_cast<int>(m_Parts.size()));
}

void MemorySurface::ShowBlack() {
    // The rasteriser does not know of the black, and would report too few changes for the next
    // picture.
    m_IsStale = true;
    SDL_FillRect(SDL_GetWindowSurface(m_Window), nullptr, 0);
    SDL_UpdateWindowSurface(m_Window);
}

// Drawn at the size of the screen, not of the window, and without touching what Show() remembers.
std::vector<uint32_t> MemorySurface::Capture(const DrawList& list, PixelSize screen) {
    return Rasterise(list, screen.width, screen.height);
}

void MemorySurface::HandleEvent(SDL_Event& event) {
    m_IsStale |= event.type == SDL_WINDOWEVENT || event.type == SDL_DISPLAYEVENT;
    const SDL_Rect area = Area();
    // With an area 800 wide at x = 100 and a screen 400 wide, x = 500 becomes (500 - 100) * 400 /
    // 800 = 200. Multiplying first keeps the precision of whole numbers. Positions on the bars
    // fall outside the screen: x = 50 becomes -25.
    const auto toScreen = [&](auto& x, auto& y) {
        x = (x - area.x) * m_Screen.width / area.w;
        y = (y - area.y) * m_Screen.height / area.h;
    };
    if (event.type == SDL_MOUSEMOTION) toScreen(event.motion.x, event.motion.y);
    if (event.type == SDL_MOUSEBUTTONDOWN || event.type == SDL_MOUSEBUTTONUP)
        toScreen(event.button.x, event.button.y);
    if (event.type == SDL_FINGERDOWN || event.type == SDL_FINGERMOTION ||
        event.type == SDL_FINGERUP) {  // in fractions of the window
        // As the area is centred, the window's length is size + 2 * from. With 800 and 100 that is
        // 1000, so 0.3 is at 300, and becomes (300 - 100) / 800 = 0.25 of the screen.
        const auto toScreenFraction = [](float& at, int start, int length) {
            const auto from = static_cast<float>(start), size = static_cast<float>(length);
            at = (at * (size + 2 * from) - from) / size;
        };
        toScreenFraction(event.tfinger.x, area.x, area.w);
        toScreenFraction(event.tfinger.y, area.y, area.h);
    }
}

}  // namespace engine
