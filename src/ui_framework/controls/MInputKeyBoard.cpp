/*
 * Configures the input field on its own object, adding one if needed, and forwards the end of
 * editing. OnChangeKeyBoardType() uses the field directly, so it must not run before Created() has
 * set it.
 */
#include "ui_framework/controls/MInputKeyBoard.h"

#include "engine/objects/Classes.h"
#include "engine/objects/Object.h"

void MInputKeyBoard::Describe(engine::Fields& f) {
    f("m_KeyboardType", &MInputKeyBoard::m_KeyboardType);
    f("m_ContentTypes", &MInputKeyBoard::m_ContentTypes);
}

void MInputKeyBoard::Created() {
    m_InputField = Owner()->GetOrAdd<engine::InputField>();
    m_InputField->content = m_ContentTypes;
    OnChangeKeyBoardType(m_KeyboardType);
    m_InputField->onEndEdit.Add(
        [self = engine::Ref<MInputKeyBoard>(this)](const std::string& text) {
            if (self) self->m_EndEditEvent(text);
        });
}

void MInputKeyBoard::OnChangeKeyBoardType(engine::KeyboardType type) {
    m_KeyboardType = type;
    m_InputField->keyboardType = type;
}
