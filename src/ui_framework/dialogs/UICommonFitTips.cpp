/*
 * Shows a notice for a limited time. The Show overloads reduce keys and lists to one string, which
 * reaches OnOpen as the window's parameter; Frame closes the window once m_fTime has passed since
 * then.
 */
#include "ui_framework/dialogs/UICommonFitTips.h"

#include "engine/canvas/Text.h"
#include "engine/objects/Classes.h"
#include "engine_core/Clock.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"

void UICommonFitTips::Describe(engine::Fields& f) {
    f("m_contentTxt", &UICommonFitTips::m_contentTxt);
    f("m_fTime", &UICommonFitTips::m_fTime);
}

void UICommonFitTips::Show(std::string_view str) {
    // An empty list or a key with an empty text also ends here, and no window opens.
    if (!str.empty()) UIManager::Instance()->ShowWindow("UICommonFitTips", std::string(str));
}

void UICommonFitTips::Show(int key) {
    Show(UIManager::Instance()->GetLanguageByKey(key));
}

void UICommonFitTips::ShowServerErrror(std::string_view key) {
    Show(UIManager::Instance()->GetErrorMsgByKey(key));
}

void UICommonFitTips::Show(const std::vector<std::string>& datas) {
    std::string lines;
    // "a" and "b" become two lines without a break at the end. Empty entries at the start add
    // nothing, but later ones leave a blank line.
    for (const std::string& line : datas) lines += (lines.empty() ? "" : "\n") + line;
    Show(lines);
}

void UICommonFitTips::OnOpen() {
    const auto* text = Param<std::string>();
    if (!text) return Close();
    m_contentTxt->SetText(*text);
    m_realElapseTime = engine::Clock::RealTime();
}

void UICommonFitTips::Frame() {
    if (engine::Clock::RealTime() - m_realElapseTime >= m_fTime) Close();
}
