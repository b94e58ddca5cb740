/*
 * Displays the string passed as the window's parameter and closes when m_OK is clicked.
 */
#include "ui_framework/dialogs/UIExceptionDialog.h"

#include "engine/canvas/Text.h"
#include "engine/objects/Classes.h"
#include "ui_framework/controls/UIEventTriggerListener.h"

void UIExceptionDialog::Describe(engine::Fields& f) {
    f("m_Text", &UIExceptionDialog::m_Text);
    f("m_OK", &UIExceptionDialog::m_OK);
}

void UIExceptionDialog::FirstFrame() {
    UIEventTriggerListener::Get(m_OK)->onClick = [this](engine::Object*) { Close(); };
}

void UIExceptionDialog::OnShow() {
    // If the parameter is missing or has another type, the previous text stays.
    if (const auto* text = Param<std::string>()) m_Text->SetText(*text);
}
