#pragma once

// Ready for use: nothing in the game needs it yet.

#include <string>

#include "engine/controls/InputField.h"
#include "engine/device/Input.h"

/// Sets the keyboard and the content type of an input field, and reports the end of editing.
class MInputKeyBoard : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    engine::Callback<void(const std::string&)> m_EndEditEvent;

    engine::InputField* GetInputField() const { return m_InputField; }
    void OnChangeKeyBoardType(engine::KeyboardType type);

    void Created() override;

  private:
    engine::KeyboardType m_KeyboardType = engine::KeyboardType::Standard;
    engine::InputContent m_ContentTypes = engine::InputContent::Standard;
    engine::Ref<engine::InputField> m_InputField;
};
