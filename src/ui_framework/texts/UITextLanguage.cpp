/*
 * Applies the current language to labels and pictures when their objects start. Each Describe
 * binds field names to members, and the start method then uses the values of those members. The
 * language comes from the shared language configuration, which has to be loaded before these
 * components start, because they do not look at it again.
 */
#include "ui_framework/texts/UITextLanguage.h"

#include "engine/objects/Classes.h"
#include "engine/window/Fonts.h"
#include "foundation/LogUtils.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/texts/UILanguageConfig.h"

namespace {

LanguageDefine CurrentLanguage() {
    return UIManager::Instance()->GetLanguageConfig()->GetLanguage();
}

}  // namespace

void UITextLanguage::Describe(engine::Fields& f) {
    // The name in quotes identifies the field in the description, so renaming the member alone
    // does not change it.
    f("m_Text", &UITextLanguage::m_Text);
    f("m_LanguageKey", &UITextLanguage::m_LanguageKey);
}

void UITextLanguage::FirstFrame() {
    // Without a key the label keeps the text it already has.
    if (m_LanguageKey > 0) EngineUtils::SetText(m_Text, m_LanguageKey);
}

void Languange::Describe(engine::Fields& f) {
    f("languangeID", &Languange::languangeID);
}

void Languange::Created() {
    // Unlike UITextLanguage, this passes on the key without checking it.
    EngineUtils::SetText(Owner()->Get<engine::Text>(), languangeID);
}

void UITextLanguageSize::FontAdaptive::Describe(engine::Fields& f) {
    f("font", &FontAdaptive::font);
    f("fontSize", &FontAdaptive::fontSize);
}

void UITextLanguageSize::FontAdaptive::ApplyTo(engine::Text& text) const {
    // The size decides for both settings: a font without a size is not applied either.
    if (fontSize <= 0) return;
    text.SetFont(font);
    text.SetFontSize(static_cast<float>(fontSize));
}

void UITextLanguageSize::Describe(engine::Fields& f) {
    f("m_LanguageKey", &UITextLanguageSize::m_LanguageKey);
    f("m_FontAdaptive_SCN", &UITextLanguageSize::m_FontAdaptive_SCN);
    f("m_FontAdaptive_FCN", &UITextLanguageSize::m_FontAdaptive_FCN);
}

void UITextLanguageSize::FirstFrame() {
    auto* text = Owner()->Get<engine::Text>();
    if (!text) return;
    // The font does not depend on the key, so a label without one is still adapted to the
    // language.
    ChooseFont(*text);
    if (m_LanguageKey > 0) EngineUtils::SetText(text, m_LanguageKey);
}

void UITextLanguageSize::ChooseFont(engine::Text& text) const {
    switch (CurrentLanguage()) {
        case LanguageDefine::ENGLISH:  // longer than the Chinese texts that the label was made for
            // The label's own size becomes the upper limit, so a long text can shrink down to
            // kMinFontSize but never grows beyond the design.
            return text.SetBestFit(kMinFontSize, text.FontSize());
        case LanguageDefine::FON_CHINESE:
            return m_FontAdaptive_FCN.ApplyTo(text);
        case LanguageDefine::SIM_CHINESE:
            if (m_FontAdaptive_SCN.fontSize <= 0)
                return LogUtils::LogError("textFontAdaptive_SCNisnull:{0}", Owner()->Name());
            text.SetBestFit(0, 0);
            return m_FontAdaptive_SCN.ApplyTo(text);
        // No language has been loaded, so the label keeps its font and size.
        case LanguageDefine::LANG_NONE:
            break;
    }
}

void UIImageLanguage::Describe(engine::Fields& f) {
    f("m_ChineseImg", &UIImageLanguage::m_ChineseImg);
    f("m_EnglishImg", &UIImageLanguage::m_EnglishImg);
}

void UIImageLanguage::Created() {
    const LanguageDefine language = CurrentLanguage();
    // Both pictures are set explicitly, so it does not matter which of them was active before.
    EngineUtils::SetActive(m_ChineseImg, language == LanguageDefine::SIM_CHINESE);
    EngineUtils::SetActive(m_EnglishImg, language == LanguageDefine::ENGLISH);
}
