/*
 * Queues input events as they arrive and turns them into one consistent state for each frame. The
 * Feed functions only append to the queue. BeginFrame() clears what belonged to the last frame,
 * then applies events in order until one has to wait, so that a press and release between two
 * frames are seen one after the other. The queries just read the resulting state. If the on-screen
 * keyboard is open, it edits its text from that same state at the end of BeginFrame().
 */
#include "engine/device/Input.h"

#include <algorithm>
#include <array>

#include "engine/device/Clipboard.h"
#include "engine_core/Clock.h"
#include "engine_core/Utf8.h"

namespace engine {
namespace {

struct InputEvent {
    enum class Kind { Key, Pointer, Cancel, Scroll, Text } kind;
    KeyCode key = KeyCode::Unknown;
    int finger = 0;
    bool down = false;
    Vec2 at = {};  // or the amount scrolled
    std::string text = {};
    double time = -1;  // of the first frame after it, in Clock::InputTime()
};

// Only `held` lasts from frame to frame; BeginFrame() clears the other two.
struct Key {
    bool held = false;
    bool changed = false;
    bool pressedOrRepeated = false;
};

struct State {
    std::vector<InputEvent> input;
    std::array<Key, static_cast<size_t>(KeyCode::Count)> keys;
    std::vector<Input::Contact> contacts;
    Vec2 scroll;
    std::string typed;
    bool edited = false;  // an editing key was struck in this frame
};

State& TheState() {
    static auto* const state = new State;
    return *state;
}

const Key& StateOf(KeyCode key) {
    return TheState().keys[static_cast<size_t>(key)];
}

const Input::Contact& Primary() {
    static const Input::Contact none;
    for (const Input::Contact& contact : TheState().contacts)
        if (contact.finger == 0) return contact;
    return none;
}

// Keys that act on the edited text, of which ApplyKey() lets one through in each frame. The
// letters count only as shortcuts; Control's state is the one reached so far in the queue.
bool IsEditingKey(KeyCode key) {
    switch (key) {
        case KeyCode::Return:
        case KeyCode::Backspace:
        case KeyCode::Delete:
        case KeyCode::Left:
        case KeyCode::Right:
        case KeyCode::Home:
        case KeyCode::End:
            return true;
        case KeyCode::A:
        case KeyCode::C:
        case KeyCode::V:
        case KeyCode::X:
            return StateOf(KeyCode::Control).held;
        default:
            return false;
    }
}

// Each applies one event, or returns false when it must wait for the next frame.

bool ApplyKey(State& state, const InputEvent& input) {
    Key& key = state.keys[static_cast<size_t>(input.key)];
    const bool changes = key.held != input.down;
    // A release of a key that is not held means nothing. A repetition after an editing key is
    // dropped, as waiting ones would pile up when frames are slow.
    if (!changes && (!input.down || state.edited)) return true;  // repetitions may be dropped
    // A key changes once in a frame at most, so Pressed() and Released() each get a frame of their
    // own.
    if (changes && key.changed) return false;
    // Shortcuts are evaluated after all keys are taken, so Control must not change after them in
    // this frame.
    if (input.key == KeyCode::Control && state.edited) return false;
    if (input.down && IsEditingKey(input.key)) {
        // HandleKeys() checks the keys in a fixed order, so two in one frame could act in another
        // order than they were struck.
        if (state.edited) return false;
        state.edited = true;
    }
    key.held = input.down;
    // A repetition does not set this, which is how Pressed() differs from PressedOrRepeated().
    key.changed |= changes;
    key.pressedOrRepeated |= input.down;
    return true;
}

bool ApplyPointer(State& state, const InputEvent& input) {
    auto& contacts = state.contacts;
    auto contact = std::ranges::find(contacts, input.finger, &Input::Contact::finger);
    if (contact == contacts.end()) {
        // An unknown finger that is not down has nothing to end. Finger 0 gets a contact even so,
        // as PointerPosition() follows it while it is up.
        if (!input.down && input.finger != 0) return true;
        contact = contacts.insert(contacts.end(),
                                  Input::Contact{.finger = input.finger, .position = input.at});
    }
    if (contact->changed) return false;  // it went down or up at its current position
    contact->cancelled = input.kind == InputEvent::Kind::Cancel;
    // A cancel event carries no position, so the last one is kept.
    if (!contact->cancelled) contact->position = input.at;
    // Plain moves leave this false, so any number of them can be applied in one frame, and the
    // last position counts.
    contact->changed = contact->held != input.down;
    contact->held = input.down;
    contact->time = input.time;
    // Must come last, as `contact` may refer to another finger afterwards: of 1, 2, 3, an event of
    // finger 1 leaves 2, 3, 1.
    std::rotate(contact, std::next(contact), contacts.end());  // keeps them in the order of events
    return true;
}

bool Apply(State& state, const InputEvent& input) {
    switch (input.kind) {
        case InputEvent::Kind::Key:
            return ApplyKey(state, input);
        case InputEvent::Kind::Pointer:
        case InputEvent::Kind::Cancel:
            return ApplyPointer(state, input);
        case InputEvent::Kind::Scroll:
            state.scroll += input.at;
            return true;
        case InputEvent::Kind::Text:
            // HandleTyping() inserts the frame's text before it handles keys, so later text would
            // end up ahead of the key's effect.
            if (state.edited) return false;  // it was typed after the editing key
            state.typed += input.text;
            return true;
    }
    return true;
}

// There is one keyboard object, and it outlives Close(): a pointer from Open() stays valid, but
// shows the new text after the next Open().
OnScreenKeyboard& TheKeyboard() {
    static auto* const keyboard = new OnScreenKeyboard;
    return *keyboard;
}

bool s_KeyboardIsOpen = false;

// Stays put at the end of the text, so that without a selection Delete and Right do nothing there.
size_t NextCaret(std::string_view text, size_t at) {
    if (at < text.size()) NextCharacter(text, at);
    return at;
}

}  // namespace

const EnumNames& NamesOf(KeyCode) {
    // The position of a name is its KeyCode value. The assertion below notices a missing name, but
    // not two that are swapped.
    constexpr const char* kKeys[] = {
        "Unknown", "Escape", "Return", "Space",  "Backspace", "Delete", "Tab",    "Control",
        "Left",    "Right",  "Up",     "Down",   "Home",      "End",    "A",      "B",
        "C",       "D",      "E",      "F",      "G",         "H",      "I",      "J",
        "K",       "L",      "M",      "N",      "O",         "P",      "Q",      "R",
        "S",       "T",      "U",      "V",      "W",         "X",      "Y",      "Z",
        "Digit0",  "Digit1", "Digit2", "Digit3", "Digit4",    "Digit5", "Digit6", "Digit7",
        "Digit8",  "Digit9", "F1",     "F2",     "F3",        "F4",     "F5",     "F6",
        "F7",      "F8",     "F9",     "F10",    "F11",       "F12"};
    static_assert(std::size(kKeys) == static_cast<size_t>(KeyCode::Count));
    static const EnumNames names = [&] {
        EnumNames all;
        for (const char* key : kKeys) all.values.emplace_back(key, std::ssize(all.values));
        return all;
    }();
    return names;
}

const EnumNames& NamesOf(KeyboardType) {
    static const EnumNames names{
        {{"standard", 0}, {"numbers", 1}, {"phone", 2}, {"email", 3}, {"address", 4}}};
    return names;
}

bool Input::Held(KeyCode key) {
    return StateOf(key).held;
}

bool Input::Pressed(KeyCode key) {
    return StateOf(key).changed && StateOf(key).held;
}

bool Input::Released(KeyCode key) {
    return StateOf(key).changed && !StateOf(key).held;
}

bool Input::PressedOrRepeated(KeyCode key) {
    return StateOf(key).pressedOrRepeated;
}

bool Input::PointerHeld() {
    return Primary().held;
}

bool Input::PointerPressed() {
    return Primary().changed && Primary().held;
}

Vec2 Input::PointerPosition() {
    return Primary().position;
}

Vec2 Input::Scroll() {
    return TheState().scroll;
}

const std::string& Input::Typed() {
    return TheState().typed;
}

const std::vector<Input::Contact>& Input::Contacts() {
    return TheState().contacts;
}

void Input::FeedKey(KeyCode key, bool down) {
    // A further `down` without a release in between counts as a repetition.
    TheState().input.push_back({.kind = InputEvent::Kind::Key, .key = key, .down = down});
}

void Input::FeedPointer(Vec2 position, bool down, int finger) {
    TheState().input.push_back(
        {.kind = InputEvent::Kind::Pointer, .finger = finger, .down = down, .at = position});
}

void Input::FeedCancel(int finger) {
    // `down` stays false, so the contact ends as if lifted, but is marked as cancelled.
    TheState().input.push_back({.kind = InputEvent::Kind::Cancel, .finger = finger});
}

void Input::FeedScroll(Vec2 amount) {
    TheState().input.push_back({.kind = InputEvent::Kind::Scroll, .at = amount});
}

void Input::FeedText(std::string_view text) {
    TheState().input.push_back({.kind = InputEvent::Kind::Text, .text = ReplaceInvalidUtf8(text)});
}

void Input::BeginFrame() {
    State& state = TheState();
    for (Key& key : state.keys) key.changed = key.pressedOrRepeated = false;
    // A lifted finger stays for one frame, in which its release can be seen. Finger 0 is kept for
    // its position.
    std::erase_if(state.contacts,
                  [](const Contact& contact) { return !contact.held && contact.finger != 0; });
    const double now = Clock::InputTime();
    for (Contact& contact : state.contacts) {
        contact.changed = false;
        contact.time = now;
    }
    state.scroll = {};
    state.typed.clear();
    state.edited = false;

    auto& input = state.input;
    // An event that has to wait keeps the time of the first frame that saw it.
    for (InputEvent& event : input)
        if (event.time < 0) event.time = now;
    // The search itself applies the events and stops at the first that must wait. All after it
    // wait too, whatever their kind: of key down, key up and a text, only the first is applied
    // now.
    const auto waits = std::ranges::find_if(
        input, [&state](const InputEvent& next) { return !Apply(state, next); });
    input.erase(input.begin(), waits);

    if (s_KeyboardIsOpen) TheKeyboard().HandleTyping();
}

void Input::Reset() {
    TheState() = {};
    s_KeyboardIsOpen = false;
}

OnScreenKeyboard* OnScreenKeyboard::Open(std::string_view text, bool multiLine, KeyboardType type) {
    OnScreenKeyboard& keyboard = TheKeyboard();
    keyboard = {};
    keyboard.text = text;
    keyboard.MoveTo(text.size());
    keyboard.m_MultiLine = multiLine;
    keyboard.m_Type = type;
    s_KeyboardIsOpen = true;
    return &keyboard;
}

OnScreenKeyboard* OnScreenKeyboard::Current() {
    return s_KeyboardIsOpen ? &TheKeyboard() : nullptr;
}

void OnScreenKeyboard::Close() {
    s_KeyboardIsOpen = false;
}

void OnScreenKeyboard::Select(size_t from, size_t to) {
    anchor = from;
    caret = to;
}

void OnScreenKeyboard::HandleTyping() {
    if (done || cancelled) return;
    // The text may have become shorter since the last frame, and std::string throws for positions
    // past its end.
    caret = std::min(caret, text.size());
    anchor = std::min(anchor, text.size());
    Insert(Input::Typed());
    Input::Held(KeyCode::Control) ? HandleShortcuts() : HandleKeys();
    // In a multi-line text, HandleKeys() inserts a line break instead. A Return that is merely
    // repeating does not finish the input.
    done = Input::Pressed(KeyCode::Return) && !m_MultiLine;
    cancelled = Input::Pressed(KeyCode::Escape);
}

void OnScreenKeyboard::HandleShortcuts() {
    if (Input::PressedOrRepeated(KeyCode::A)) Select(0, text.size());
    // Pasted text gets the same treatment as typed text in FeedText(), as the caret moves by UTF-8
    // characters.
    if (Input::PressedOrRepeated(KeyCode::V)) Insert(ReplaceInvalidUtf8(Clipboard::Text()));
    // Without a selection, copying and cutting leave the clipboard as it is.
    if (!HasSelection() ||
        !(Input::PressedOrRepeated(KeyCode::C) || Input::PressedOrRepeated(KeyCode::X)))
        return;
    Clipboard::SetText(text.substr(SelectionStart(), SelectionEnd() - SelectionStart()));
    if (Input::PressedOrRepeated(KeyCode::X)) EraseTo(caret);
}

void OnScreenKeyboard::HandleKeys() {
    // With a selection, EraseTo() ignores the offset and removes the selection, for Delete as
    // well.
    if (Input::PressedOrRepeated(KeyCode::Backspace)) EraseTo(PreviousCharacter(text, caret));
    if (Input::PressedOrRepeated(KeyCode::Delete)) EraseTo(NextCaret(text, caret));
    // A selection collapses to the side of the arrow: with 1 to 3 selected, Left goes to 1 and
    // Right to 3.
    if (Input::PressedOrRepeated(KeyCode::Left))
        MoveTo(HasSelection() ? SelectionStart() : PreviousCharacter(text, caret));
    if (Input::PressedOrRepeated(KeyCode::Right))
        MoveTo(HasSelection() ? SelectionEnd() : NextCaret(text, caret));
    if (Input::PressedOrRepeated(KeyCode::Home)) MoveTo(0);
    if (Input::PressedOrRepeated(KeyCode::End)) MoveTo(text.size());
    if (Input::PressedOrRepeated(KeyCode::Return) && m_MultiLine) Insert("\n");
}

void OnScreenKeyboard::MoveTo(size_t offset) {
    caret = anchor = offset;
}

void OnScreenKeyboard::Insert(std::string_view typed) {
    if (typed.empty()) return;  // after copying a picture, for example: the selection stays
    // Removes the selection, if there is one, and leaves the caret where it began, which is where
    // the new text goes.
    EraseTo(caret);
    text.insert(caret, typed);
    MoveTo(caret + typed.size());
}

// Without a selection, erases the bytes between caret and offset, in either direction: caret 3 and
// offset 1 remove bytes 1 and 2.
void OnScreenKeyboard::EraseTo(size_t offset) {
    const size_t from = HasSelection() ? SelectionStart() : std::min(caret, offset);
    const size_t to = HasSelection() ? SelectionEnd() : std::max(caret, offset);
    text.erase(from, to - from);
    MoveTo(from);
}

}  // namespace engine
