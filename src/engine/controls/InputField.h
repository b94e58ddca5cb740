#pragma once

#include <string>
#include <string_view>

#include "engine/controls/Selectable.h"
#include "engine/controls/TextCaret.h"
#include "engine/device/Input.h"
#include "engine_core/EnumNames.h"

namespace engine {

class Text;

enum class InputContent : int32_t {
    Standard,
    WholeNumber,
    DecimalNumber,
    Alphanumeric,
    Name,
    Email,
    Password
};
const EnumNames& NamesOf(InputContent);

/// A line (or more) of text that the player types. Handlers may write the text back. Whatever
/// sets the text, it keeps to the limit and the content.
class InputField : public Selectable {
  public:
    static void Describe(Fields& f);
    Event<const std::string&> onChanged;
    Event<const std::string&> onEndEdit;
    Ref<Text> label;
    Ref<Graphic> placeholder;  // shown while there is no text
    int characterLimit = 0;    // 0: none
    InputContent content = InputContent::Standard;
    KeyboardType keyboardType = KeyboardType::Standard;
    bool multiLine = false;
    bool selectsAll = false;  // when it is touched, so that what is typed takes the text's place

    const std::string& GetText() const { return m_Text; }
    virtual void SetText(std::string_view text);
    bool IsEditing() const { return m_Editing; }
    void StartEditing();
    void StopEditing();
    /// Closes the keyboard without telling onEndEdit.
    void StopEditingSilently();
    /// The one that edits this field; none while it is not being edited.
    OnScreenKeyboard* Keyboard() const;

    void Enabled() override;
    void Disabled() override;
    void PointerClick(PointerEvent& event) override;
    void Deselect() override;
    /// Takes over what has been typed.
    void UpdateSelected() override;
    void Submit() override;

  protected:
    /// Whether a character may follow `before`.
    virtual bool Accepts(char32_t character, std::string_view before) const;
    virtual void ShowText();

  private:
    std::string Fitting(std::string_view text, size_t& caret) const;
    std::string Masked() const;
    void ShowEdited(const OnScreenKeyboard& keyboard);
    void PutCaretAt(const PointerEvent& event);

    std::string m_Text;
    std::string m_TextBefore;  // the editing
    bool m_Editing = false;
    int m_FirstShown = 0;  // characters of a long line that are left out before it
    size_t m_CaretShown = 0, m_AnchorShown = 0;
    TextCaret m_Caret;
};

}  // namespace engine
