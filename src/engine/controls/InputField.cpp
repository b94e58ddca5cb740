/*
 * Edits a text through the on-screen keyboard, which holds its own copy of the text, the caret and
 * the selection. StartEditing opens the keyboard; while the field is selected, UpdateSelected
 * filters what was typed and passes it to SetText, which stores it, refreshes the label and raises
 * onChanged. Positions in the text and the keyboard are byte offsets, but the label counts
 * characters and may show asterisks or only a part of the text, so ShowEdited and PutCaretAt
 * convert between them.
 */
#include "engine/controls/InputField.h"

#include <cmath>
#include <utility>

#include "engine/canvas/Canvas.h"
#include "engine/canvas/Text.h"
#include "engine/controls/PointerEvent.h"
#include "engine/device/Input.h"
#include "engine/drawing/Camera.h"
#include "engine/objects/Object.h"
#include "engine_core/Utf8.h"

namespace engine {
namespace {

bool IsDigit(char32_t character) {
    return character >= '0' && character <= '9';
}

bool IsLatinLetter(char32_t character) {
    return (character >= 'a' && character <= 'z') || (character >= 'A' && character <= 'Z');
}

bool IsControl(char32_t character) {
    return character < ' ' || character == 0x7f;
}

/// Returns the offset of a character in bytes.
size_t ByteOffsetOf(int character, std::string_view text) {
    // Stops at the end of the text when it has fewer characters.
    size_t at = 0;
    for (int i = 0; i < character && at < text.size(); ++i) NextCharacter(text, at);
    return at;
}

/// Returns the screen position of an object's lower left corner; 0 when it is not on a canvas.
Vec2 ScreenPositionOf(Object& object) {
    const Canvas* canvas = object.GetInParents<Canvas>();
    if (!canvas || !object.Box()) return {};
    const Vec3 corner = object.Box()->WorldCorners().front();
    const Camera* camera = canvas->EventCamera();
    return camera ? camera->WorldToScreen(corner) : corner;
}

/// The height of a line's middle above its baseline, as a fraction of the font size.
constexpr float kMiddle = 0.3f;
/// Weight of the vertical distance: a tap first selects the nearest line, then a character in it.
constexpr float kVerticalWeight = 1000;

}  // namespace

const EnumNames& NamesOf(InputContent) {
    static const EnumNames names{{{"standard", 0},
                                  {"wholeNumber", 1},
                                  {"decimalNumber", 2},
                                  {"alphanumeric", 3},
                                  {"name", 4},
                                  {"email", 5},
                                  {"password", 6}}};
    return names;
}

void InputField::Describe(Fields& f) {
    f.Base<Selectable>();
    f("text", &InputField::m_Text);
    f("label", &InputField::label);
    f("placeholder", &InputField::placeholder);
    f("characterLimit", &InputField::characterLimit);
    f("content", &InputField::content);
    f("keyboardType", &InputField::keyboardType);
    f("multiLine", &InputField::multiLine);
    f("selectsAll", &InputField::selectsAll);
}

bool InputField::Accepts(char32_t character, std::string_view before) const {
    // Comes before the next check, which would reject a line break as a control character.
    if (character == '\n') return multiLine;
    if (IsControl(character)) return false;
    switch (content) {
        case InputContent::WholeNumber:
            // `before` is the text accepted so far, so a minus can only come first: "1-2" becomes
            // "12".
            return IsDigit(character) || (character == '-' && before.empty());
        case InputContent::DecimalNumber:
            return IsDigit(character) || (character == '-' && before.empty()) ||
                   (character == '.' && before.find('.') == std::string_view::npos);
        case InputContent::Alphanumeric:
            return IsDigit(character) || IsLatinLetter(character);
        case InputContent::Name:
            return !IsDigit(character);
        case InputContent::Email:
            return character > ' ' && character < 0x7f;
        case InputContent::Standard:
        case InputContent::Password:
            return true;
    }
    return true;
}

/// Returns `text` without the characters that the field does not accept. The caret stays after the
/// same character. If the text is too long, it is shortened before the caret, where it was typed.
std::string InputField::FilterText(std::string_view text, size_t& caret) const {
    std::string filtered;
    size_t position = 0;
    for (size_t at = 0; at < text.size();) {
        const char32_t character = NextCharacter(text, at);
        if (Accepts(character, filtered)) AppendCharacter(filtered, character);
        // `at` is already behind the character here. In a whole number "1a2" with the caret at 2,
        // the rejected letter leaves `position` at 1, and the 2 lies behind the caret and no
        // longer moves it.
        if (at <= caret) position = filtered.size();
    }
    const int excess = characterLimit > 0 ? CountCharacters(filtered) - characterLimit : 0;
    for (int i = 0; i < excess; ++i) {
        // With a limit of 3, "abXc" and the caret at 3, the X is removed and the caret moves to 2.
        // Once nothing is left before the caret, characters are removed from the end.
        const size_t end = position > 0 ? position : filtered.size();
        const size_t start = PreviousCharacter(filtered, end);
        filtered.erase(start, end - start);
        if (position > 0) position = start;
    }
    caret = position;
    return filtered;
}

void InputField::SetText(std::string_view text) {
    size_t caret = text.size();
    std::string filtered = FilterText(text, caret);
    OnScreenKeyboard* keyboard = Keyboard();
    // The keyboard's copy must follow, or UpdateSelected would take the old text for newly typed
    // input. When the call comes from there, both are normally equal and the caret stays in place.
    if (keyboard && keyboard->text != filtered) {
        keyboard->text = filtered;
        keyboard->Select(caret, caret);
    }
    // Also ends the recursion when a handler of onChanged sets the same text again.
    if (filtered == m_Text) return;
    m_Text = std::move(filtered);
    ShowText();
    onChanged.Raise(m_Text);
}

OnScreenKeyboard* InputField::Keyboard() const {
    return m_Editing ? OnScreenKeyboard::Current() : nullptr;
}

void InputField::StartEditing() {
    if (m_Editing || !IsInteractable()) return;
    Pointer::SetSelected(Owner());  // ends the editing of another field
    // Must follow the change of selection: the field that loses it closes the current keyboard,
    // which would otherwise be this new one.
    OnScreenKeyboard::Open(m_Text, multiLine, keyboardType)->position = ScreenPositionOf(*Owner());
    m_Editing = true;
    m_TextBefore = m_Text;
    ShowText();
}

void InputField::StopEditing() {
    if (!m_Editing) return;
    // Handlers of onEndEdit already see the field as not being edited.
    StopEditingSilently();
    onEndEdit.Raise(m_Text);
}

void InputField::StopEditingSilently() {
    // Must come before m_Editing is cleared, as Keyboard() returns null afterwards.
    if (OnScreenKeyboard* keyboard = Keyboard()) keyboard->Close();
    m_Editing = false;
    ShowText();
}

void InputField::Enabled() {
    Selectable::Enabled();
    if (label) {
        label->SetRich(false);  // players may type what looks like a tag
        label->SetWrap(multiLine);
    }
    ShowText();
}

void InputField::Disabled() {
    Selectable::Disabled();
    StopEditing();
}

void InputField::PointerClick(PointerEvent& event) {
    // Read before StartEditing changes it. Later taps place the caret even if selectsAll is set.
    const bool isFirst = !m_Editing;
    StartEditing();
    OnScreenKeyboard* keyboard = Keyboard();
    if (isFirst && selectsAll && keyboard) {
        keyboard->Select(0, m_Text.size());
        return ShowText();
    }
    PutCaretAt(event);
}

void InputField::Deselect() {
    StopEditing();
}

void InputField::Submit() {
    StartEditing();
}

void InputField::UpdateSelected() {
    if (!m_Editing) return;
    OnScreenKeyboard* keyboard = Keyboard();
    // Without a keyboard, editing ends and the text typed so far is kept.
    if (!keyboard) return StopEditing();
    if (keyboard->text != m_Text) {
        // Filtering also moves the caret, which is passed by reference. The anchor follows it, so
        // no selection remains after typing.
        keyboard->text = FilterText(keyboard->text, keyboard->caret);
        keyboard->anchor = keyboard->caret;
        SetText(keyboard->text);
    }
    // Restored before the editing ends, so that onEndEdit reports the old text.
    if (keyboard->cancelled) SetText(m_TextBefore);
    if (keyboard->cancelled || keyboard->done) return StopEditing();
    if (keyboard->caret != m_CaretShown || keyboard->anchor != m_AnchorShown) ShowText();
    m_Caret.Blink();
}

void InputField::ShowText() {
    if (placeholder) placeholder->SetOn(m_Text.empty());
    if (!label) return;
    if (const OnScreenKeyboard* keyboard = Keyboard()) return ShowEdited(*keyboard);
    m_Caret.Remove();
    label->SetText(Masked());
}

std::string InputField::Masked() const {
    if (content != InputContent::Password) return m_Text;
    // One asterisk for each character, not for each byte, so that character indices are the same
    // in both texts.
    return std::string(static_cast<size_t>(CountCharacters(m_Text)), '*');
}

/// If the line is longer than the label, shows the part around the caret.
void InputField::ShowEdited(const OnScreenKeyboard& keyboard) {
    m_CaretShown = keyboard.caret;
    m_AnchorShown = keyboard.anchor;
    const std::string text = Masked();
    const auto charactersBefore = [this](size_t position) {
        return CountCharacters(std::string_view(m_Text).substr(0, position));
    };
    // Goes through the character index because byte offsets differ in a masked text. In the
    // password "äb", the caret at byte 2 is behind 1 character, and thus at byte 1 of "**".
    const int before = charactersBefore(keyboard.caret);
    const size_t position = ByteOffsetOf(before, text);
    const float room = multiLine ? INFINITY : label->Box()->Size().x;
    const auto isTooLong = [&](size_t from, size_t to) {
        const auto part = std::string_view(text).substr(from, to - from);
        return label->PreferredSize(part, INFINITY).x > room;
    };

    size_t first = 0, end = text.size();
    // First hides characters at the start until the text before the caret fits, then at the end,
    // but never before the caret. With room for 5 equally wide characters, "ABCDEFGH" and the
    // caret behind G, this shows "CDEFG" and m_FirstShown is 2.
    for (m_FirstShown = 0; first < position && isTooLong(first, position); ++m_FirstShown)
        NextCharacter(text, first);
    while (end > position && isTooLong(first, end)) end = PreviousCharacter(text, end);
    label->SetText(std::string_view(text).substr(first, end - first));
    m_Caret.PutBefore(*label, before - m_FirstShown);
    // Relative to the shown part: the start is negative when the selection begins among the hidden
    // characters.
    m_Caret.Highlight(*label, charactersBefore(keyboard.SelectionStart()) - m_FirstShown,
                      charactersBefore(keyboard.SelectionEnd()) - m_FirstShown);
}

void InputField::PutCaretAt(const PointerEvent& event) {
    OnScreenKeyboard* keyboard = Keyboard();
    if (!keyboard || !label) return;
    const auto touched = label->Box()->ScreenToLocal(event.position, event.camera);
    if (!touched) return;

    const int count = CountCharacters(label->GetText());
    int nearest = 0;
    float minDistance = INFINITY;
    // Includes `count` itself, the place behind the last character.
    for (int i = 0; i <= count; ++i) {
        const Vec2 pen = label->PenAt(i);
        const float middle = pen.y + kMiddle * label->FontSize();
        const float distance =
            std::abs(touched->x - pen.x) + std::abs(touched->y - middle) * kVerticalWeight;
        if (distance >= minDistance) continue;
        minDistance = distance;
        nearest = i;
    }
    // The label lacks the hidden characters, so they are added. The offset is taken in m_Text, as
    // the keyboard holds the unmasked text.
    const size_t position = ByteOffsetOf(m_FirstShown + nearest, m_Text);
    keyboard->Select(position, position);
    ShowText();
}

}  // namespace engine
