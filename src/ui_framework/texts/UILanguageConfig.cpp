/*
 * Reads the text file of one language into an INI parser and answers lookups by key from it. Both
 * OnInit and ChangeLanguage end in Load, which first records the language, since Path derives the
 * file from it. Before the first load the language is LANG_NONE, which has no path.
 */
#include "ui_framework/texts/UILanguageConfig.h"

#include "engine/device/Application.h"
#include "engine_core/TextAssets.h"
#include "foundation/IniFileParser.h"
#include "foundation/LogContext.h"
#include "foundation/LogUtils.h"
#include "ui_framework/UIDeviceConfig.h"
#include "ui_framework/UIManager.h"

namespace {

// Both Chinese languages share one file, so a change between them reads the same texts again.
std::string_view PathOf(LanguageDefine language) {
    switch (language) {
        case LanguageDefine::SIM_CHINESE:
        case LanguageDefine::FON_CHINESE:
            return "Assets/Res/data/UI/LanguageKey_SimChinese.txt";
        case LanguageDefine::ENGLISH:
            return "Assets/Res/data/UI/LanguageKey_English.txt";
        case LanguageDefine::LANG_NONE:
            break;
    }
    return {};
}

}  // namespace

UILanguageConfig::UILanguageConfig() : m_IniFileParser(std::make_unique<IniFileParser>()) {}
UILanguageConfig::~UILanguageConfig() = default;

void UILanguageConfig::OnInit() {
    Load(UIManager::Instance()->GetDeviceConfig()->GetLanguage());
}

void UILanguageConfig::ChangeLanguage(LanguageDefine language) {
    // Loading is skipped if the language is already recorded, even when its file could not be
    // read. OnInit has no such check and reads the file again.
    if (language != m_LanguageDefine) Load(language);
}

std::string_view UILanguageConfig::Path() const {
    return PathOf(m_LanguageDefine);
}

void UILanguageConfig::Load(LanguageDefine language) {
    m_LanguageDefine = language;
    // Load synchronously: labels, tips and error messages must not appear without their texts.
    const auto bytes = engine::TextAssets::Read(Path());
    m_HasTexts = bytes && bytes->find("[Language]") != std::string::npos;
    // Returns before the parser is touched, which is what keeps the previous texts, although the
    // language has already changed.
    if (!bytes) return LogUtils::LogError("Load Language fail FilePath:", Path());
    if (!m_HasTexts) LogUtils::LogError("{0} contains no texts", Path());
    const LogContext reading(Path());
    m_IniFileParser->OpenBytes(*bytes);
}

LanguageDefine UILanguageConfig::GetSystemLanguage() {
    const std::string system = engine::Application::SystemLanguage();
    LogUtils::Log(engine::Format("ApplicationsystemLanguage={0}", system), true);
    return LanguageDefine::SIM_CHINESE;
}

std::string UILanguageConfig::GetLanguageByKey(int key) const {
    return m_IniFileParser->GetValueString("Language", std::to_string(key), "");
}

std::string UILanguageConfig::GetErrorMsgByKey(std::string_view key) const {
    const std::string reason(key);
    // The key itself becomes part of the fallback: an unlisted "RoomFull" gives
    // "RoomFull_UnConfigedMsg".
    return m_IniFileParser->GetValueString("ErrorCode", reason, reason + "_UnConfigedMsg");
}
