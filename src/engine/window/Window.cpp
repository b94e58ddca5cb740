/*
 * Opens an SDL window and keeps it in step with Screen, in both directions: the player's resizing
 * goes to Screen until the game sets a resolution itself, and changes in Screen go to the window
 * when a picture is shown or captured. State holds what was last applied, so that size, full
 * screen and waiting for the display change only on a difference. Events pass through the surface,
 * which converts their positions, before SdlEvents gets them. SDL's video subsystem must outlive
 * the window and its surface.
 */
#include "engine/window/Window.h"

#include <SDL.h>

#include <cstdlib>
#include <optional>
#include <string_view>
#include <utility>

#include "engine/device/Clipboard.h"
#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "engine/drawing/DrawList.h"
#include "engine/window/SdlEvents.h"
#include "engine/window/Surface.h"
#include "engine_core/Console.h"

namespace engine {
namespace {

/// How much of the display a window may take, to leave room for its frame and the desktop's bars.
constexpr float kMaxDisplayShare = 0.92f;

constexpr int kMinWindowSide = 100;

PixelSize ScreenSize() {
    return {Screen::Width(), Screen::Height()};
}

/// Returns the largest size that fits, but at most `preferred`.
PixelSize FitOnDisplay(PixelSize preferred) {
    SDL_Rect usable;
    if (SDL_GetDisplayUsableBounds(0, &usable) != 0) return preferred;
    const PixelSize fitting = preferred.FitInto(static_cast<float>(usable.w) * kMaxDisplayShare,
                                                static_cast<float>(usable.h) * kMaxDisplayShare);
    // FitInto() also enlarges, so only a smaller result counts. With 1920x1040 usable, 1920x1080
    // becomes 1701x957, while 800x600 would grow to 1276x957 and is kept.
    return fitting.width < preferred.width ? fitting : preferred;
}

void UpdateResolutions() {
    std::vector<Resolution> resolutions;
    SDL_DisplayMode mode;
    for (int i = 0; i < SDL_GetNumDisplayModes(0); ++i)
        if (SDL_GetDisplayMode(0, i, &mode) == 0)
            resolutions.push_back({mode.w, mode.h, mode.refresh_rate});
    if (!resolutions.empty()) Screen::SetResolutions(std::move(resolutions));
}

struct Destroy {
    void operator()(SDL_Window* window) const { SDL_DestroyWindow(window); }
};
using WindowPtr = std::unique_ptr<SDL_Window, Destroy>;

std::string ReadClipboard() {
    char* const text = SDL_GetClipboardText();
    std::string copy = text ? text : "";
    SDL_free(text);
    return copy;
}

void WriteClipboard(const std::string& text) {
    SDL_SetClipboardText(text.c_str());
}

}  // namespace

struct Window::State {
    WindowPtr window;
    // Declared after the window so that it is destroyed first, while the window it draws to still
    // exists.
    std::unique_ptr<Surface> surface;
    PixelSize shape;   // requested size and proportions of the picture
    PixelSize screen;  // when last checked
    /// True once the game has set a resolution: the picture is then scaled to the window. Otherwise
    /// the screen has the window's size.
    bool hasGameSize = false;
    bool isFullScreen = false;
    bool waitsForDisplay = false;
    std::optional<Vec2> editedAt = {};  // OnScreenKeyboard::position when last checked
    SdlEvents events = {};

    void UpdateScreenSize();
    void ApplyScreenSettings();
    void UpdateTextInput();
};

void Window::State::UpdateScreenSize() {
    if (hasGameSize) return;
    SDL_GetWindowSize(window.get(), &screen.width, &screen.height);
    // Screen and `screen` get the same size, so that ApplyScreenSettings() does not take the
    // player's resizing for a request by the game.
    Screen::SetResolution(screen.width, screen.height, isFullScreen);
}

void Window::State::ApplyScreenSettings() {
    const PixelSize requested = ScreenSize();
    const bool isResized = requested != screen, switches = isFullScreen != Screen::IsFullScreen();
    if (isResized) {
        hasGameSize = true;
        screen = shape = requested;
    }
    if (switches) {
        isFullScreen = !isFullScreen;
        SDL_SetWindowFullscreen(window.get(), isFullScreen ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
    }
    // In full screen, the window's size is left alone. On return it comes from `shape`, so a
    // resolution set meanwhile takes effect now.
    if ((isResized || switches) && !isFullScreen) {
        const PixelSize size = FitOnDisplay(shape);
        SDL_SetWindowSize(window.get(), size.width, size.height);
    }
    if (waitsForDisplay != (Screen::vsyncCount > 0)) {
        waitsForDisplay = !waitsForDisplay;
        surface->WaitForDisplay(waitsForDisplay);
    }
    Screen::neverSleep ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
}

/// Input methods and on-screen keyboards are only active while a text is edited. They show
/// unfinished input beside the text, and restart with the next one.
void Window::State::UpdateTextInput() {
    const OnScreenKeyboard* keyboard = OnScreenKeyboard::Current();
    const auto position = keyboard ? std::optional(keyboard->position) : std::nullopt;
    // Restarting at every frame would interrupt unfinished input.
    if (position == editedAt) return;
    editedAt = position;
    SDL_StopTextInput();
    if (!position) return;
    int width, height;
    SDL_GetWindowSize(window.get(), &width, &height);
    // The picture is centred between bars, and positions count from its bottom left, while SDL
    // counts from the window's top left. A 1920x1080 screen in a 960x700 window is shown as
    // 960x540: the position (200, 100) becomes left 100 and up 50, so the corner is at (100, 620 -
    // 50 = 570).
    const PixelSize shown = screen.FitInto(static_cast<float>(width), static_cast<float>(height));
    const auto left = static_cast<int>(position->x) * shown.width / screen.width;
    const auto up = static_cast<int>(position->y) * shown.height / screen.height;
    const SDL_Rect corner{(width - shown.width) / 2 + left, (height + shown.height) / 2 - up, 1, 1};
    SDL_SetTextInputRect(&corner);
    SDL_StartTextInput();
}

/// Without a display, SDL would draw to an invisible window.
static bool HasDisplay() {
    return std::getenv("DISPLAY") || std::getenv("WAYLAND_DISPLAY") ||
           std::getenv("SDL_VIDEODRIVER");
}

std::unique_ptr<Window> Window::Open(const std::string& title, int width, int height) {
    if (!HasDisplay()) {
        Console::Warning("no display: DISPLAY is not set");
        return nullptr;
    }
    // Otherwise SDL would also report touches as mouse events and the reverse, so one tap could
    // count twice.
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    SDL_SetHint(SDL_HINT_IME_INTERNAL_EDITING, "1");      // input methods show unfinished text
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");  // clicks on an inactive window count
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) {
        Console::Error("no display: {0}", SDL_GetError());
        return nullptr;
    }
    // DISPLAY can be set although its server does not answer. The driver that SDL may then fall
    // back to shows nothing, so it is accepted only when SDL_VIDEODRIVER is set.
    if (!std::getenv("SDL_VIDEODRIVER") &&
        SDL_GetCurrentVideoDriver() == std::string_view("offscreen")) {
        Console::Error("no display: it cannot be reached");
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        return nullptr;
    }
    const PixelSize shape{width, height}, size = FitOnDisplay(shape);
    WindowPtr window(SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                      size.width, size.height, SDL_WINDOW_RESIZABLE));
    // Stays null without a window, so one check covers both failures.
    std::unique_ptr<Surface> surface = window ? Surface::Of(window.get()) : nullptr;
    if (!surface) {
        Console::Error("no window: {0}", SDL_GetError());
        return nullptr;
    }
    SDL_StopTextInput();  // SDL starts with text input on
    SDL_SetWindowMinimumSize(window.get(), kMinWindowSide, kMinWindowSide);
    UpdateResolutions();
    // This is the size that fitted, not the requested one. It equals `screen` in the state, so the
    // first Show() sees no request by the game.
    Screen::SetResolution(size.width, size.height);
    return std::unique_ptr<Window>(new Window(
        std::unique_ptr<State>(new State{std::move(window), std::move(surface), shape, size})));
}

Window::Window(std::unique_ptr<State> state) : m_State(std::move(state)) {
    Screen::OnClear().Add(Callback<void()>::Of<&Window::ClearNow>(this));
    Clipboard::SetSystem({&ReadClipboard, &WriteClipboard});
}

Window::~Window() {
    // Callbacks made by Of() are equal for the same method and object, so this finds the one the
    // constructor added.
    Screen::OnClear().Remove(Callback<void()>::Of<&Window::ClearNow>(this));
    Clipboard::SetSystem({});
    // Must come before SDL_QuitSubSystem(): the member would otherwise be destroyed after the
    // destructor's body, when video has ended.
    m_State.reset();
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void Window::HandleEvents() {
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
        if (event.type == SDL_WINDOWEVENT && event.window.event == SDL_WINDOWEVENT_RESIZED)
            m_State->UpdateScreenSize();
        m_State->surface->HandleEvent(event);
        m_State->events.HandleEvent(event);
    }
}

void Window::Show(const DrawList& list) {
    m_State->ApplyScreenSettings();
    m_State->UpdateTextInput();
    // The window keeps its picture for this many calls, but settings and text input are still
    // applied above.
    if (Screen::keptFrames > 0) {
        --Screen::keptFrames;
        return;
    }
    constexpr uint32_t kHiddenFlags = SDL_WINDOW_HIDDEN | SDL_WINDOW_MINIMIZED;
    if (!(SDL_GetWindowFlags(m_State->window.get()) & kHiddenFlags))
        m_State->surface->Show(list, m_State->screen);
}

void Window::ClearNow() {
    m_State->surface->ShowBlack();
}

std::vector<uint32_t> Window::Capture(const DrawList& list) {
    m_State->ApplyScreenSettings();
    return m_State->surface->Capture(list, m_State->screen);
}

}  // namespace engine
