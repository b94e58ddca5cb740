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

/// Keys, mouse, fingers and typed text, as sampled at the start of the frame. Fed by the window,
/// and in the same way by tests.
class Input {
  public:
    static bool Held(KeyCode key);
    static bool Pressed(KeyCode key);   // went down in this frame
    static bool Released(KeyCode key);  // went up in this frame
    /// Went down in this frame, or repeats because it is held. For editing text.
    static bool PressedOrRepeated(KeyCode key);
    static bool PointerHeld();
    static bool PointerPressed();
    static Vec2 PointerPosition();
    static Vec2 Scroll();
    /// Characters typed since the last frame, UTF-8.
    static const std::string& Typed();

    /// A finger that touches the screen or has just left it. The mouse is finger 0, which remains
    /// in the list, as a mouse has a position even when no button is held.
    struct Contact {
        int finger = 0;
        Vec2 position;  // pixels from the lower left
        bool held = false;
        bool changed = false;    // in this frame
        bool cancelled = false;  // ended without being lifted
        double time = 0;         // of its event in this frame, in Clock::InputTime()
    };
    /// In the order of their last events, as the taps of several fingers can end in one frame.
    static const std::vector<Contact>& Contacts();

    // Called by the window or a test, with effect in the next frame. Events that cannot be told
    // apart within one frame, such as a key going down and up, are spread over several frames.
    /// Call it with `down` again for each repetition of a held key.
    static void FeedKey(KeyCode key, bool down);
    static void FeedPointer(Vec2 position, bool down, int finger = 0);
    /// Ends a touch that the system has taken over: nothing is clicked or dropped where it ends.
    static void FeedCancel(int finger);
    static void FeedScroll(Vec2 amount);
    static void FeedText(std::string_view text);
    /// Takes over the fed input, at the start of every frame.
    static void BeginFrame();
    static void Reset();
};

/// The keys that an on-screen keyboard should offer. Only a hint: a real keyboard has them all.
enum class KeyboardType : int32_t { Standard, Numbers, Phone, Email, Address };
const EnumNames& NamesOf(KeyboardType);

/// The keyboard that a device without keys shows. It holds the text being edited; typed characters
/// and keys come from Input.
class OnScreenKeyboard {
  public:
    /// There is only one keyboard: opening it again ends the previous editing.
    static OnScreenKeyboard* Open(std::string_view text, bool multiLine = false,
                                  KeyboardType type = KeyboardType::Standard);
    static OnScreenKeyboard* Current();  // null while it is closed
    void Close();

    KeyboardType Type() const { return m_Type; }

    void Select(size_t from, size_t to);
    bool HasSelection() const { return anchor != caret; }
    /// The selection in text order, whichever end the caret is at.
    size_t SelectionStart() const { return std::min(anchor, caret); }
    size_t SelectionEnd() const { return std::max(anchor, caret); }

    std::string text;
    size_t caret = 0;   // offset in bytes
    size_t anchor = 0;  // where the selection began; at the caret: no selection
    Vec2 position;      // lower left corner of the edited field, on the screen
    bool done = false, cancelled = false;

  private:
    friend class Input;
    void HandleTyping();
    void HandleShortcuts();
    void HandleKeys();
    void MoveTo(size_t offset);
    void Insert(std::string_view typed);
    /// Erases the selection or, without one, the text between the caret and `offset`.
    void EraseTo(size_t offset);

    KeyboardType m_Type = KeyboardType::Standard;
    bool m_MultiLine = false;
};

}  // namespace engine
