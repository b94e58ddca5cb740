/*
 * Watches the on-screen keyboard while the field is selected, and leaves the work to the base
 * until editing ends. The text is set before callBack runs, so the handler can read it; cancelling
 * skips the handler, even if done is also set.
 */
#include "ui_framework/controls/MyInputField.h"

#include "engine/device/Input.h"
#include "engine/objects/Classes.h"

void MyInputField::Describe(engine::Fields& f) {
    f.Base<engine::InputField>();
}

void MyInputField::UpdateSelected() {
    const engine::OnScreenKeyboard* keyboard = Keyboard();
    if (!keyboard) return InputField::UpdateSelected();
    const bool isDone = keyboard->done, isCancelled = keyboard->cancelled;
    const bool isEnterPressed = keyboard->text.find_first_of("\r\n") != std::string::npos;
    if (!isDone && !isCancelled && !isEnterPressed) return InputField::UpdateSelected();

    if (!isCancelled) {
        SetText(std::string(keyboard->text));
        callBack(isDone);
    }
    StopEditingSilently();
    SetText({});
}
