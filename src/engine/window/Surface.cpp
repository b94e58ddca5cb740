#include "engine/window/Surface.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>
#include <string_view>

#include "engine/device/Application.h"
#include "engine/window/CardSurface.h"
#include "engine/window/MemorySurface.h"

namespace engine {
namespace {

/// Whoever asks SDL for a certain driver gets it.
bool IsImitated(std::string_view processor) {
    const bool isChosen = SDL_GetHint(SDL_HINT_RENDER_DRIVER) != nullptr;
    return !isChosen && (processor.empty() || processor == "software" ||
                         processor.find("llvmpipe") != processor.npos);
}

}  // namespace

PixelSize PixelSize::FitInto(float roomWidth, float roomHeight) const {
    const float scale =
        std::min(roomWidth / static_cast<float>(width), roomHeight / static_cast<float>(height));
    const auto scaled = [scale](int length) {
        return std::max(1, static_cast<int>(std::lround(static_cast<float>(length) * scale)));
    };
    return {scaled(width), scaled(height)};
}

std::unique_ptr<Surface> Surface::Of(SDL_Window* window) {
    std::unique_ptr<Surface> card = CardSurface::Open(window);
    if (!IsImitated(Application::GraphicsName())) return card;
    card.reset();  // a window has one kind of surface at a time
    std::unique_ptr<Surface> memory = MemorySurface::Open(window);
    return memory ? std::move(memory) : CardSurface::Open(window);
}

}  // namespace engine
