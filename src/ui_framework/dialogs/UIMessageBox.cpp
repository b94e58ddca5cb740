/*
 * Asks a question in a single shared window and runs the callback of the chosen button. Show sends
 * an InputParam to the window, OnShow copies it into m_InputParam and sets up texts and buttons,
 * and a tap on a button leads to Answer, which takes the request out again.
 */
#include "ui_framework/dialogs/UIMessageBox.h"

#include <utility>

#include "engine/canvas/Text.h"
#include "texts/General.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/controls/UITap.h"
#include "ui_framework/texts/TextOf.h"

namespace {

constexpr UIWindowName kMessageBox = "UIMessageBox";

}  // namespace

void UIMessageBox::Show(std::string txt, MessageBoxType tpe, engine::Callback<void()> confirm,
                        engine::Callback<void()> cancel) {
    Show({std::move(txt), tpe, std::move(confirm), std::move(cancel)});
}

void UIMessageBox::Show(InputParam inputParam) {
    UIManager::Instance()->ShowWindow(kMessageBox, std::move(inputParam));
}

void UIMessageBox::Hide() {
    // This path does not go through Answer, so neither callback runs.
    UIManager::Instance()->DestroyWindow(kMessageBox);
    UITap::IgnoreAllTapsInOpenWindows();
}

void UIMessageBox::Bind(UIBinder& ui) {
    ui(m_TxtContent, "chuangkou/m_TxtContent");
    // Both buttons share Answer and differ only in the member of InputParam that they name.
    ui(m_BtnCancle, "chuangkou/gr/m_BtnCancle", [this] { Answer(&InputParam::cancelCallback); });
    ui(m_TxtCancle, "chuangkou/gr/m_BtnCancle/text");
    ui(m_BtnSure, "chuangkou/gr/m_BtnSure", [this] { Answer(&InputParam::confirmCallback); });
    ui(m_TxtSure, "chuangkou/gr/m_BtnSure/text");
}

void UIMessageBox::OnShow() {
    const auto* param = Param<InputParam>();
    if (!param) return;
    m_InputParam = *param;
    m_TxtContent->SetText(m_InputParam.content);
    const auto setLabel = [](engine::Text& button, const std::string& text, int defaultKey) {
        // An empty label stands for the default text, so a reused box does not keep a label of the
        // previous request.
        button.SetText(text.empty() ? TextOf(defaultKey) : text);
    };
    setLabel(*m_TxtSure, m_InputParam.m_SureStr, Texts::Confirm);
    setLabel(*m_TxtCancle, m_InputParam.m_CancleStr, Texts::Cancel);
    const MessageBoxType type = m_InputParam.type;
    // Each button is hidden only by the type that belongs to the other one, so MESSAGEBOXTYPE_FULL
    // shows both.
    EngineUtils::SetActive(m_BtnSure, type != MessageBoxType::MESSAGEBOXTYPE_CANCEL);
    EngineUtils::SetActive(m_BtnCancle, type != MessageBoxType::MESSAGEBOXTYPE_CONFIRM);
}

void UIMessageBox::Answer(engine::Callback<void()> InputParam::*callback) {
    // Close and reset first: the callback may open the next message box.
    const auto answer = std::exchange(m_InputParam, {}).*callback;
    // The callback is already in a local variable and m_InputParam is empty. Emptying it after the
    // call could wipe the request of a box that the callback has just opened.
    Close();
    answer();
}
