#pragma once

#include <string>
#include <string_view>

#include "engine/controls/Selectable.h"
#include "engine/controls/TextCaret.h"
#include "engine_core/EnumNames.h"

namespace engine {

class OnScreenKeyboard;
class Text;
enum class KeyboardType : int32_t;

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

/// An editable text of one or more lines. Handlers may set the text. The limit and the allowed
/// content also apply to text set by code.
class InputField : public Selectable {
  public:
    static void Describe(Fields& f);
    Event<const std::string&> onChanged;
    Event<const std::string&> onEndEdit;
    Ref<Text> label;
    Ref<Graphic> placeholder;  // shown while there is no text
    int characterLimit = 0;    // 0: no limit
    InputContent content = InputContent::Standard;
    KeyboardType keyboardType{};
    bool multiLine = false;
    bool selectsAll = false;  // on the first tap, so that typing replaces the text

    const std::string& GetText() const { return m_Text; }
    virtual void SetText(std::string_view text);
    bool IsEditing() const { return m_Editing; }
    void StartEditing();
    void StopEditing();
    /// Closes the keyboard without raising onEndEdit.
    void StopEditingSilently();
    /// The keyboard that edits this field; null while it is not being edited.
    OnScreenKeyboard* Keyboard() const;

    void Enabled() override;
    void Disabled() override;
    void PointerClick(PointerEvent& event) override;
    void Deselect() override;
    /// Applies what was typed.
    void UpdateSelected() override;
    void Submit() override;

  protected:
    /// True when `character` may follow the text `before`.
    virtual bool Accepts(char32_t character, std::string_view before) const;
    virtual void ShowText();

  private:
    std::string FilterText(std::string_view text, size_t& caret) const;
    std::string Masked() const;
    void ShowEdited(const OnScreenKeyboard& keyboard);
    void PutCaretAt(const PointerEvent& event);

    std::string m_Text;
    std::string m_TextBefore;  // to restore when cancelled
    bool m_Editing = false;
    int m_FirstShown = 0;  // characters hidden at the start of a long line
    size_t m_CaretShown = 0, m_AnchorShown = 0;
    TextCaret m_Caret;
};

}  // namespace engine
