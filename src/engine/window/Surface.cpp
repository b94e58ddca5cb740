#include "engine/window/Surface.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <string>
#include <string_view>

#include "engine/device/Application.h"
#include "engine/window/GpuSurface.h"
#include "engine/window/MemorySurface.h"
#include "engine/window/XErrors.h"

namespace engine {
namespace {

/// Checked first, as without a card SDL would load a driver that emulates one, which takes long.
bool HasGraphicsDevice() {
    constexpr const char* kDevices[] = {"/dev/dri", "/dev/nvidiactl", "/dev/dxg"};
    return std::ranges::any_of(kDevices,
                               [](const char* device) { return std::filesystem::exists(device); });
}

/// True for SDL's own software renderer, which tears large pictures.
bool IsSdlSoftware(std::string_view processor) {
    return processor.empty() || processor == "software";
}

bool IsEmulated(std::string_view processor) {
    return processor.find("llvmpipe") != processor.npos;
}

}  // namespace

PixelSize PixelSize::FitInto(float maxWidth, float maxHeight) const {
    const float scale =
        std::min(maxWidth / static_cast<float>(width), maxHeight / static_cast<float>(height));
    const auto scaled = [scale](int length) {
        return std::max(1, static_cast<int>(std::lround(static_cast<float>(length) * scale)));
    };
    return {scaled(width), scaled(height)};
}

std::unique_ptr<Surface> Surface::Of(SDL_Window* window) {
    IgnoreXErrors();
    const bool isChosen = SDL_GetHint(SDL_HINT_RENDER_DRIVER) != nullptr;
    if (isChosen || HasGraphicsDevice()) {
        std::unique_ptr<Surface> card = GpuSurface::Open(window);
        const std::string processor = Application::GraphicsName();
        if (!IsSdlSoftware(processor) && (isChosen || !IsEmulated(processor))) return card;
    }  // closes the card's surface: a window can only have one
    std::unique_ptr<Surface> memory = MemorySurface::Open(window);
    return memory ? std::move(memory) : GpuSurface::Open(window);
}

}  // namespace engine
