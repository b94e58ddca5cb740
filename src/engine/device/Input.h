#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Vector.h"

namespace engine {

enum class KeyCode : int32_t {
    Unknown,
    Escape,
    Return,
    Space,
    Backspace,
    Delete,
    Tab,
    Left,
    Right,
    Up,
    Down,
    Home,
    End,
    A,
    B,
    C,
    D,
    E,
    F,
    G,
    H,
    I,
    J,
    K,
    L,
    M,
    N,
    O,
    P,
    Q,
    R,
    S,
    T,
    U,
    V,
    W,
    X,
    Y,
    Z,
    Digit0,
    Digit1,
    Digit2,
    Digit3,
    Digit4,
    Digit5,
    Digit6,
    Digit7,
    Digit8,
    Digit9,
    F1,
    F2,
    F3,
    F4,
    F5,
    F6,
    F7,
    F8,
    F9,
    F10,
    F11,
    F12,
    Count
};

struct Touch {
    int finger = 0;
    Vec2 position;
};

/// What the player's hands do, as sampled at the start of the frame. The window feeds it; tests
/// feed it the same way.
class Input {
  public:
    static bool Held(KeyCode key);
    static bool Pressed(KeyCode key);   // went down in this frame
    static bool Released(KeyCode key);  // went up in this frame
    static bool PointerHeld();
    static bool PointerPressed();
    static bool PointerReleased();
    static Vec2 PointerPosition();  // pixels from the lower left
    static Vec2 Scroll();
    static const std::vector<Touch>& Touches();
    static int TouchCount();
    /// Characters typed since the last frame, UTF-8.
    static const std::string& Typed();

    // From the window or a test; shows in the next frame.
    static void FeedKey(KeyCode key, bool down);
    static void FeedPointer(Vec2 position, bool down, int finger = 0);
    static void FeedScroll(Vec2 amount);
    static void FeedText(std::string_view text);
    static void Reset();
};

/// The keyboard of a device without keys. The text and its end come from the player's typing.
class OnScreenKeyboard {
  public:
    static OnScreenKeyboard* Open(std::string_view text);
    static OnScreenKeyboard* Current();
    std::string text;
    bool done = false, cancelled = false;
    void Close();
};

}  // namespace engine
