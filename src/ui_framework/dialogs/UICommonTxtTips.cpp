/*
 * Shows a title and a content text in one window. The Show overload for keys looks up both texts
 * and calls the one for strings, which sends them as a single Texts value; OnShow reads it back.
 */
#include "ui_framework/dialogs/UICommonTxtTips.h"

#include "engine/canvas/Text.h"
#include "engine/objects/Classes.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"

void UICommonTxtTips::Describe(engine::Fields& f) {
    f("m_title", &UICommonTxtTips::m_title);
    f("m_content", &UICommonTxtTips::m_content);
}

void UICommonTxtTips::Show(std::string_view titlestr, std::string_view contstr) {
    // The strings are copied, so the caller's views need to last only for this call.
    UIManager::Instance()->ShowWindow("UICommonTxtTips",
                                      Texts{std::string(titlestr), std::string(contstr)});
}

void UICommonTxtTips::Show(int titlekey, int contentkey) {
    const UIManager* ui = UIManager::Instance();
    Show(ui->GetLanguageByKey(titlekey), ui->GetLanguageByKey(contentkey));
}

void UICommonTxtTips::OnShow() {
    const auto* texts = Param<Texts>();
    // Without a Texts parameter both labels keep what they held before.
    if (!texts) return;
    m_title->SetText(texts->title);
    m_content->SetText(texts->content);
}
