/*
 * Passes SDL's events on to Input, Application and Speaker. The mouse and the fingers share one
 * table, m_Fingers, whose index is the finger number that Input sees: a press claims a slot,
 * movements find it again by its owner, and a release or a cancellation frees it. Pointer
 * positions are flipped on the way, as SDL counts y from the top and Input receives it from the
 * bottom.
 */
#include "engine/window/SdlEvents.h"

#include <SDL.h>

#include <algorithm>

#include "engine/device/Application.h"
#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "engine/window/Speaker.h"

namespace engine {
namespace {

// A row covers a range of keys, so KeyCode must list the letters, digits and function keys without
// gaps and in SDL's order. For SDLK_c, the result is KeyCode::A + 2. Keys outside the table are
// Unknown, which HandleKey() drops.
KeyCode KeyOf(SDL_Keycode key) {
    struct Row {
        SDL_Keycode first, last;
        KeyCode code;  // of the first
    };
    static constexpr Row kRows[] = {
        {SDLK_a, SDLK_z, KeyCode::A},
        {SDLK_0, SDLK_9, KeyCode::Digit0},
        {SDLK_F1, SDLK_F12, KeyCode::F1},
        {SDLK_ESCAPE, SDLK_ESCAPE, KeyCode::Escape},
        {SDLK_AC_BACK, SDLK_AC_BACK, KeyCode::Escape},
        {SDLK_RETURN, SDLK_RETURN, KeyCode::Return},
        {SDLK_KP_ENTER, SDLK_KP_ENTER, KeyCode::Return},
        {SDLK_SPACE, SDLK_SPACE, KeyCode::Space},
        {SDLK_BACKSPACE, SDLK_BACKSPACE, KeyCode::Backspace},
        {SDLK_DELETE, SDLK_DELETE, KeyCode::Delete},
        {SDLK_TAB, SDLK_TAB, KeyCode::Tab},
        {SDLK_LEFT, SDLK_LEFT, KeyCode::Left},
        {SDLK_RIGHT, SDLK_RIGHT, KeyCode::Right},
        {SDLK_UP, SDLK_UP, KeyCode::Up},
        {SDLK_DOWN, SDLK_DOWN, KeyCode::Down},
        {SDLK_HOME, SDLK_HOME, KeyCode::Home},
        {SDLK_END, SDLK_END, KeyCode::End},
        {SDLK_LCTRL, SDLK_LCTRL, KeyCode::Control},
        {SDLK_RCTRL, SDLK_RCTRL, KeyCode::Control},
    };
    for (const Row& row : kRows)
        if (key >= row.first && key <= row.last)
            return static_cast<KeyCode>(static_cast<int>(row.code) + key - row.first);
    return KeyCode::Unknown;
}

/// Stands for the mouse among the ids of fingers.
constexpr long kMouse = -1;

// On a screen 600 high, y = 100 becomes 500.
Vec2 FlipY(float x, float y) {
    return {x, static_cast<float>(Screen::Height()) - y};
}

void HandleWindowEvent(const SDL_WindowEvent& event) {
    switch (event.event) {
        case SDL_WINDOWEVENT_FOCUS_GAINED:
            return Application::OnFocus().Raise(true);
        case SDL_WINDOWEVENT_FOCUS_LOST:
            return Application::OnFocus().Raise(false);
        case SDL_WINDOWEVENT_MINIMIZED:
            return Application::OnPause().Raise(true);
        case SDL_WINDOWEVENT_RESTORED:
            return Application::OnPause().Raise(false);
        default:
            return;
    }
}

// SDL repeats the press while a key is held, and these repeats are passed on too.
void HandleKey(const SDL_KeyboardEvent& event) {
    const KeyCode key = KeyOf(event.keysym.sym);
    if (key != KeyCode::Unknown) Input::FeedKey(key, event.state == SDL_PRESSED);
}

}  // namespace

/// The mouse is finger 0, except while a finger on the screen has this number.
void SdlEvents::HandleMouse(Vec2 position, bool isDown) {
    // There is a first slot at all times: the table starts with one and does not shrink.
    long& first = m_Fingers.front();
    if (first != 0 && first != kMouse) return;
    first = isDown ? kMouse : 0;
    Input::FeedPointer(position, isDown);
}

void SdlEvents::HandleFinger(const SDL_TouchFingerEvent& event) {
    // One is added because SDL's ids may be 0, which means a free slot here. Touches that SDL
    // makes from the mouse get the mouse's id, so they continue in its slot.
    const long id = event.touchId == SDL_MOUSE_TOUCHID ? kMouse : event.fingerId + 1;
    auto slot = std::ranges::find(m_Fingers, id);
    if (slot == m_Fingers.end()) {
        if (event.type != SDL_FINGERDOWN) return;  // the rest of a cancelled touch
        // Takes the lowest free number: with owners 5, 0, 7, a new finger becomes number 1. The
        // table grows when all slots are taken, and the others keep their numbers.
        slot = std::ranges::find(m_Fingers, 0);
        if (slot == m_Fingers.end()) slot = m_Fingers.insert(slot, 0);
    }
    const bool isDown = event.type != SDL_FINGERUP;
    *slot = isDown ? id : 0;
    // SDL gives fractions of the window: 0.25 on a screen 800 wide is x = 200. The slot's index is
    // still valid after its release, as slots are emptied, not removed.
    Input::FeedPointer(FlipY(event.x * Screen::Width(), event.y * Screen::Height()), isDown,
                       static_cast<int>(slot - m_Fingers.begin()));
}

/// SDL reports neither the end of a touch that a phone call or a gesture of the system has taken
/// over, nor the release of a mouse button while another window has the focus. It then ignores the
/// next press of this button, but can still report it as a touch.
void SdlEvents::CancelTouches() {
    // Has to come before the loop, which clears the mark that the mouse was held. The hint makes
    // SDL report the next press as a touch, and the next release of the left button turns it off
    // again.
    if (m_Fingers.front() == kMouse) SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "1");
    for (size_t i = 0; i < m_Fingers.size(); ++i) {
        if (m_Fingers[i] == 0) continue;
        // A cancellation, not a release, so that Input can tell a lost touch from a finished one.
        Input::FeedCancel(static_cast<int>(i));
        m_Fingers[i] = 0;
    }
}

void SdlEvents::HandleEvent(const SDL_Event& event) {
    switch (event.type) {
        case SDL_QUIT:
            return Application::Quit();
        case SDL_APP_LOWMEMORY:
            return Application::OnLowMemory().Raise();
        case SDL_AUDIODEVICEREMOVED:
            if (event.adevice.which != 0) Speaker::Reopen();  // 0: not the one in use
            return;
        case SDL_WINDOWEVENT:
            // Comes first, so that the listeners of OnFocus() run when the touches are already
            // cancelled.
            if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) CancelTouches();
            return HandleWindowEvent(event.window);
        case SDL_KEYDOWN:
        case SDL_KEYUP:
            return HandleKey(event.key);
        case SDL_TEXTINPUT:
            return Input::FeedText(event.text.text);
        case SDL_MOUSEMOTION:
            // Moving with the button held counts as a press just while the mouse owns slot 0.
            // After CancelTouches() it does not, so a cancelled drag does not start again by
            // itself. If SDL reports the button as up, the slot is freed here.
            return HandleMouse(
                FlipY(event.motion.x, event.motion.y),
                m_Fingers.front() == kMouse && event.motion.state & SDL_BUTTON_LMASK);
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            if (event.button.button != SDL_BUTTON_LEFT) return;
            // Ends what CancelTouches() may have turned on; otherwise each later click would
            // arrive both as a touch and as a mouse event.
            if (event.type == SDL_MOUSEBUTTONUP) SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
            return HandleMouse(FlipY(event.button.x, event.button.y),
                               event.type == SDL_MOUSEBUTTONDOWN);
        case SDL_MOUSEWHEEL:
            return Input::FeedScroll({event.wheel.preciseX, event.wheel.preciseY});
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP:
            return HandleFinger(event.tfinger);
        default:
            return;
    }
}

}  // namespace engine
