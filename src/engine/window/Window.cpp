#include "engine/window/Window.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <span>

#include "engine/core/Console.h"
#include "engine/device/Application.h"
#include "engine/device/Clipboard.h"
#include "engine/device/Screen.h"
#include "engine/drawing/DrawList.h"
#include "engine/drawing/Texture.h"
#include "engine/maths/Maths.h"
#include "engine/window/Events.h"
#include "engine/window/TextureCopies.h"

namespace engine {
namespace {

/// What the frame around a window and the desktop's own bars leave of the display's height.
constexpr float kRoomOnDisplay = 0.92f;

constexpr int kSmallestSide = 100;

struct Size {
    int width, height;
    bool operator==(const Size&) const = default;
};

Size ScreenSize() {
    return {Screen::Width(), Screen::Height()};
}

/// The largest size of that shape within a room.
Size Fit(Size shape, float width, float height) {
    const float scale = std::min(width / static_cast<float>(shape.width),
                                 height / static_cast<float>(shape.height));
    const auto scaled = [scale](int length) {
        return std::max(1, static_cast<int>(std::lround(static_cast<float>(length) * scale)));
    };
    return {scaled(shape.width), scaled(shape.height)};
}

/// No larger than wished.
Size FitOnDisplay(Size wished) {
    SDL_Rect room;
    if (SDL_GetDisplayUsableBounds(0, &room) != 0) return wished;
    const Size fitting = Fit(wished, static_cast<float>(room.w) * kRoomOnDisplay,
                             static_cast<float>(room.h) * kRoomOnDisplay);
    return fitting.width < wished.width ? fitting : wished;
}

void TellResolutions() {
    std::vector<Resolution> resolutions;
    SDL_DisplayMode mode;
    for (int i = 0; i < SDL_GetNumDisplayModes(0); ++i)
        if (SDL_GetDisplayMode(0, i, &mode) == 0)
            resolutions.push_back({mode.w, mode.h, mode.refresh_rate});
    if (!resolutions.empty()) Screen::SetResolutions(std::move(resolutions));
}

SDL_Color Grey(SDL_Color colour) {
    const uint32_t grey = Greyed(colour.r | colour.g << 8 | colour.b << 16) & 255;
    const auto channel = static_cast<uint8_t>(grey);
    return {channel, channel, channel, colour.a};
}

struct Destroy {
    void operator()(SDL_Window* window) const { SDL_DestroyWindow(window); }
    void operator()(SDL_Renderer* renderer) const { SDL_DestroyRenderer(renderer); }
    void operator()(SDL_Texture* texture) const { SDL_DestroyTexture(texture); }
};
using WindowPtr = std::unique_ptr<SDL_Window, Destroy>;
using RendererPtr = std::unique_ptr<SDL_Renderer, Destroy>;
using TexturePtr = std::unique_ptr<SDL_Texture, Destroy>;

std::string ReadClipboard() {
    char* const text = SDL_GetClipboardText();
    std::string copy = text ? text : "";
    SDL_free(text);
    return copy;
}

void WriteClipboard(const std::string& text) {
    SDL_SetClipboardText(text.c_str());
}

/// As its driver calls it; without OpenGL the name of the interface.
std::string GraphicsProcessor(SDL_Renderer* renderer) {
    SDL_RendererInfo info;
    if (SDL_GetRendererInfo(renderer, &info) != 0) return {};
    constexpr unsigned kRenderer = 0x1F01;  // GL_RENDERER
    using GetString = const char* (*)(unsigned);
    const auto get = reinterpret_cast<GetString>(SDL_GL_GetProcAddress("glGetString"));
    const char* name = get && SDL_GL_GetCurrentContext() ? get(kRenderer) : nullptr;
    return name ? name : info.name;
}

}  // namespace

struct Window::State {
    State(WindowPtr ownWindow, RendererPtr ownRenderer, Size wished, Size given)
        : window(std::move(ownWindow)),
          renderer(std::move(ownRenderer)),
          shape(wished),
          screen(given),
          textures(renderer.get()) {}

    WindowPtr window;
    RendererPtr renderer;
    Size shape;   // what the picture is to look like, whatever its size
    Size screen;  // as last seen
    /// Set once the game has asked for a size of its own: it is then scaled to the window, where
    /// otherwise the screen has the window's pixels.
    bool hasGameSize = false;
    bool isFullScreen = false;
    bool waitsForDisplay = false;
    TextureCopies textures;
    Events events;
    std::vector<SDL_Vertex> vertices;
    std::vector<int> indices;

    /// What the window shows; its textures' versions tell when one has changed since.
    DrawList shown;
    std::vector<uint32_t> shownVersions;
    bool isStale = true;  // the display may have lost it

    void FollowWindow();
    void FollowScreen();
    bool Shows(const DrawList& list) const;
    void Remember(const DrawList& list);
    void Draw(const DrawList& list);
    void Draw(const DrawList& list, const DrawList::Batch& batch);
};

void Window::State::FollowWindow() {
    if (hasGameSize) return;
    SDL_GetWindowSize(window.get(), &screen.width, &screen.height);
    Screen::SetResolution(screen.width, screen.height, isFullScreen);
}

void Window::State::FollowScreen() {
    const Size wanted = ScreenSize();
    const bool isOther = wanted != screen, switches = isFullScreen != Screen::IsFullScreen();
    isStale |= isOther || switches;
    if (isOther) {
        hasGameSize = true;
        screen = shape = wanted;
    }
    if (switches) {
        isFullScreen = !isFullScreen;
        SDL_SetWindowFullscreen(window.get(), isFullScreen ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
    }
    if ((isOther || switches) && !isFullScreen) {
        const Size size = FitOnDisplay(shape);
        SDL_SetWindowSize(window.get(), size.width, size.height);
    }
    SDL_RenderSetLogicalSize(renderer.get(), screen.width, screen.height);
    if (waitsForDisplay != (Screen::vsyncCount > 0)) {
        waitsForDisplay = !waitsForDisplay;
        SDL_RenderSetVSync(renderer.get(), waitsForDisplay);
    }
    Screen::neverSleep ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
}

bool Window::State::Shows(const DrawList& list) const {
    const auto isSame = [](const DrawList::Batch& a, const DrawList::Batch& b) {
        return a.firstIndex == b.firstIndex && a.indexCount == b.indexCount &&
               static_cast<const DrawStyle&>(a) == b;
    };
    const auto isSameVertex = [](const Vertex& a, const Vertex& b) {
        return a.position == b.position && a.uv == b.uv && a.colour == b.colour;
    };
    const auto isUnchanged = [](const DrawList::Batch& batch, uint32_t version) {
        return !batch.texture || batch.texture->Version() == version;
    };
    return !isStale && Packed(shown.Background()) == Packed(list.Background()) &&
           std::ranges::equal(shown.Batches(), list.Batches(), isSame) &&
           std::ranges::equal(shown.Vertices(), list.Vertices(), isSameVertex) &&
           shown.Indices() == list.Indices() &&
           std::ranges::equal(shown.Batches(), shownVersions, isUnchanged);
}

void Window::State::Remember(const DrawList& list) {
    shown = list;
    shownVersions.clear();
    for (const DrawList::Batch& batch : list.Batches())
        shownVersions.push_back(batch.texture ? batch.texture->Version() : 0);
    isStale = false;
}

void Window::State::Draw(const DrawList& list) {
    vertices.clear();
    const auto height = static_cast<float>(screen.height);
    for (const Vertex& vertex : list.Vertices()) {
        const uint32_t c = vertex.colour;
        vertices.push_back({{vertex.position.x, height - vertex.position.y},
                            {static_cast<uint8_t>(c), static_cast<uint8_t>(c >> 8),
                             static_cast<uint8_t>(c >> 16), static_cast<uint8_t>(c >> 24)},
                            {Clamp01(vertex.uv.x), Clamp01(1 - vertex.uv.y)}});
    }
    SDL_SetRenderDrawColor(renderer.get(), 0, 0, 0, 255);
    SDL_RenderClear(renderer.get());
    const uint32_t background = Packed(list.Background());
    SDL_SetRenderDrawColor(renderer.get(), background & 255, background >> 8 & 255,
                           background >> 16 & 255, 255);
    SDL_SetRenderDrawBlendMode(renderer.get(), SDL_BLENDMODE_NONE);
    SDL_RenderFillRect(renderer.get(), nullptr);
    for (const DrawList::Batch& batch : list.Batches()) Draw(list, batch);
    SDL_RenderSetClipRect(renderer.get(), nullptr);
    textures.DropUnused();
}

void Window::State::Draw(const DrawList& list, const DrawList::Batch& batch) {
    const PixelArea area = ClipOf(batch, screen.width, screen.height);
    const SDL_Rect clip{area.left, area.top, area.right - area.left, area.bottom - area.top};
    if (clip.w <= 0 || clip.h <= 0) return;
    SDL_RenderSetClipRect(renderer.get(), batch.clipped ? &clip : nullptr);

    SDL_Texture* texture = batch.texture ? textures.Of(batch.texture, batch.grey) : nullptr;
    if (batch.texture && !texture) return;
    const SDL_BlendMode blend =
        batch.blend == Blend::Additive ? SDL_BLENDMODE_ADD : SDL_BLENDMODE_BLEND;
    if (texture) SDL_SetTextureBlendMode(texture, blend);
    SDL_SetRenderDrawBlendMode(renderer.get(), blend);

    // SDL looks at every vertex it is given, so it gets those of the batch only.
    const std::span all(list.Indices());
    const auto used = all.subspan(batch.firstIndex, batch.indexCount);
    const auto [least, most] = std::minmax_element(used.begin(), used.end());
    indices.clear();
    for (const uint32_t index : used) indices.push_back(static_cast<int>(index - *least));
    const std::span corners(vertices.data() + *least, *most - *least + 1);
    if (batch.grey)
        for (SDL_Vertex& corner : corners) corner.color = Grey(corner.color);
    SDL_RenderGeometry(renderer.get(), texture, corners.data(), static_cast<int>(corners.size()),
                       indices.data(), static_cast<int>(indices.size()));
}

/// Without one, SDL would draw where nobody looks.
static bool HasDisplay() {
    return std::getenv("DISPLAY") || std::getenv("WAYLAND_DISPLAY") ||
           std::getenv("SDL_VIDEODRIVER");
}

std::unique_ptr<Window> Window::Open(const std::string& title, int width, int height) {
    if (!HasDisplay()) return nullptr;
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) {
        Console::Error("no display: {0}", SDL_GetError());
        return nullptr;
    }
    const Size shape{width, height}, size = FitOnDisplay(shape);
    WindowPtr window(SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                      size.width, size.height, SDL_WINDOW_RESIZABLE));
    RendererPtr renderer(window ? SDL_CreateRenderer(window.get(), -1, 0) : nullptr);
    if (!renderer) {
        Console::Error("no window: {0}", SDL_GetError());
        return nullptr;
    }
    SDL_SetWindowMinimumSize(window.get(), kSmallestSide, kSmallestSide);
    Application::SetGraphicsName(GraphicsProcessor(renderer.get()));
    TellResolutions();
    Screen::SetResolution(size.width, size.height);
    auto state = std::make_unique<State>(std::move(window), std::move(renderer), shape, size);
    return std::unique_ptr<Window>(new Window(std::move(state)));
}

Window::Window(std::unique_ptr<State> state) : m_State(std::move(state)) {
    Screen::OnClear().Add(Callback<void()>::Of<&Window::ClearNow>(this));
    Clipboard::Use({&ReadClipboard, &WriteClipboard});
}

Window::~Window() {
    Screen::OnClear().Remove(Callback<void()>::Of<&Window::ClearNow>(this));
    Clipboard::Use({});
    m_State.reset();
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void Window::TakeEvents() {
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
        if (event.type == SDL_WINDOWEVENT && event.window.event == SDL_WINDOWEVENT_RESIZED)
            m_State->FollowWindow();
        if (event.type == SDL_RENDER_DEVICE_RESET) m_State->textures.Clear();
        const bool isDisplays = event.type == SDL_WINDOWEVENT || event.type == SDL_DISPLAYEVENT ||
                                event.type == SDL_RENDER_TARGETS_RESET ||
                                event.type == SDL_RENDER_DEVICE_RESET;
        m_State->isStale |= isDisplays;
        m_State->events.Take(event);
    }
}

void Window::Show(const DrawList& list) {
    m_State->FollowScreen();
    constexpr uint32_t kUnseen = SDL_WINDOW_HIDDEN | SDL_WINDOW_MINIMIZED;
    if (SDL_GetWindowFlags(m_State->window.get()) & kUnseen || m_State->Shows(list)) return;
    m_State->Draw(list);
    SDL_RenderPresent(m_State->renderer.get());
    m_State->Remember(list);
}

void Window::ClearNow() {
    m_State->isStale = true;
    SDL_SetRenderDrawColor(m_State->renderer.get(), 0, 0, 0, 255);
    SDL_RenderClear(m_State->renderer.get());
    SDL_RenderPresent(m_State->renderer.get());
}

std::vector<uint32_t> Window::Capture(const DrawList& list) {
    m_State->FollowScreen();
    const Size size = m_State->screen;
    SDL_Renderer* renderer = m_State->renderer.get();
    // Aside, as the window itself may have another size.
    const TexturePtr picture(SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32,
                                               SDL_TEXTUREACCESS_TARGET, size.width, size.height));
    SDL_SetRenderTarget(renderer, picture.get());
    m_State->Draw(list);
    std::vector<uint32_t> pixels(static_cast<size_t>(size.width * size.height));
    SDL_RenderReadPixels(renderer, nullptr, SDL_PIXELFORMAT_RGBA32, pixels.data(), size.width * 4);
    SDL_SetRenderTarget(renderer, nullptr);
    return pixels;
}

}  // namespace engine
