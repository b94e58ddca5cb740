#pragma once

#include <algorithm>
#include <string>
#include <string_view>
#include <vector>

#include "engine_core/EnumNames.h"
#include "engine_core/Vector.h"

namespace engine {

enum class KeyCode : int32_t {
    Unknown,
    Escape,
    Return,
    Space,
    Backspace,
    Delete,
    Tab,
    Control,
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
const EnumNames& NamesOf(KeyCode);

/// A finger on the screen; the mouse is finger 0.
struct Touch {
    int finger = 0;
    Vec2 position;  // pixels from the lower left
};

/// What the player's hands do, as sampled at the start of the frame. The window feeds it; tests
/// feed it the same way.
class Input {
  public:
    static bool Held(KeyCode key);
    static bool Pressed(KeyCode key);   // went down in this frame
    static bool Released(KeyCode key);  // went up in this frame
    /// Went down, or is held so long that the keyboard repeats it: for editing texts.
    static bool Struck(KeyCode key);
    static bool PointerHeld();
    static bool PointerPressed();
    static Vec2 PointerPosition();
    static Vec2 Scroll();
    static const std::vector<Touch>& Touches();
    static int TouchCount() { return static_cast<int>(Touches().size()); }
    /// Characters typed since the last frame, UTF-8.
    static const std::string& Typed();

    /// A finger that touches the screen or has just left it. Finger 0 stays once it has been seen:
    /// a mouse is somewhere even when no button is held.
    struct Contact : Touch {
        bool held = false;
        bool changed = false;  // in this frame
    };
    static const std::vector<Contact>& Contacts();

    // From the window or a test; shows in the next frame. Of what cannot be told apart within one
    // frame, such as a key that goes down and up, the rest shows in the frames after it.
    /// `down` once more for a key that is held: the keyboard repeats it.
    static void FeedKey(KeyCode key, bool down);
    static void FeedPointer(Vec2 position, bool down, int finger = 0);
    static void FeedScroll(Vec2 amount);
    static void FeedText(std::string_view text);
    /// Takes what was fed. Every frame begins with it.
    static void BeginFrame();
    static void Reset();
};

/// Which keys a device would offer. Ours has them all; the window may make use of it.
enum class KeyboardType : int32_t { Standard, Numbers, Phone, Email, Address };
const EnumNames& NamesOf(KeyboardType);

/// The keyboard that a device without keys shows. It holds the text being edited; what the player
/// types, and how it ends, comes from Input.
class OnScreenKeyboard {
  public:
    /// There is one: opening it again is the end of what was edited before.
    static OnScreenKeyboard* Open(std::string_view text, bool multiLine = false,
                                  KeyboardType type = KeyboardType::Standard);
    static OnScreenKeyboard* Current();  // none while it is closed
    void Close();

    KeyboardType Type() const { return m_Type; }

    void Select(size_t from, size_t to);
    bool HasSelection() const { return anchor != caret; }
    /// In the order in which they stand in the text.
    size_t SelectionStart() const { return std::min(anchor, caret); }
    size_t SelectionEnd() const { return std::max(anchor, caret); }

    std::string text;
    size_t caret = 0;   // bytes before it
    size_t anchor = 0;  // where the selection began; at the caret there is none
    Vec2 place;         // the lower left corner of what is edited, on the screen
    bool done = false, cancelled = false;

  private:
    friend class Input;
    void TakeTyping();
    void TakeCommand();
    void TakeKeys();
    void MoveTo(size_t place);
    void Insert(std::string_view typed);
    /// The selection, or what stands between the caret and that place.
    void EraseTo(size_t place);

    KeyboardType m_Type = KeyboardType::Standard;
    bool m_MultiLine = false;
};

}  // namespace engine
