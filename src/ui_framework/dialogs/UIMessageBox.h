#pragma once

#include <string>

#include "engine/canvas/Text.h"
#include "engine/controls/Selectable.h"
#include "ui_framework/UIIWindow.h"

/// The buttons of a message box.
enum class MessageBoxType : int32_t {
    MESSAGEBOXTYPE_CANCEL = 0,
    MESSAGEBOXTYPE_CONFIRM = 1,
    MESSAGEBOXTYPE_FULL = 2  // both
};

/// A question or a notice that waits for an answer. There is only one box: a new request replaces
/// the previous one, whose callbacks then never run.
class UIMessageBox : public UIIWindow {
  public:
    struct InputParam {
        std::string content{};
        MessageBoxType type = MessageBoxType::MESSAGEBOXTYPE_CONFIRM;
        /// Called once, after the box has closed.
        engine::Callback<void()> confirmCallback{}, cancelCallback{};
        /// Labels of the buttons, where "OK" and "Cancel" are not clear enough.
        std::string m_SureStr{}, m_CancleStr{};
    };

    static void Show(std::string txt, MessageBoxType tpe, engine::Callback<void()> confirm = {},
                     engine::Callback<void()> cancel = {});
    static void Show(InputParam inputParam);
    /// Closes the box without an answer.
    static void Hide();

    void Bind(UIBinder& ui) override;
    void OnShow() override;
    bool IgnoresEarlyTaps() const override { return true; }  // an answer may end a battle

  private:
    void Answer(engine::Callback<void()> InputParam::*callback);

    engine::Ref<engine::Text> m_TxtContent, m_TxtSure, m_TxtCancle;
    engine::Ref<engine::Button> m_BtnCancle, m_BtnSure;
    InputParam m_InputParam;
};
