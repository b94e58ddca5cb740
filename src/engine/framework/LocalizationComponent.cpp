/*
 * Looks up texts by language and key, with the key itself as the fallback. ParseDictionary()
 * merges JSON into the table, and Text() reads from it in the current language.
 */
#include "engine/framework/LocalizationComponent.h"

#include "engine/device/Application.h"
#include "engine_core/Console.h"
#include "engine_core/Format.h"
#include "engine_core/Json.h"

namespace engine {

const EnumNames& NamesOf(Language) {
    static const EnumNames names{
        {{"English", 0}, {"ChineseSimplified", 1}, {"ChineseTraditional", 2}, {"Korean", 3}}};
    return names;
}

Language LocalizationComponent::SystemLanguage() {
    const std::string language = Application::SystemLanguage();
    // The exact codes must be tested before the "zh" prefix, which matches them too. So "zh_TW"
    // gives ChineseTraditional, "zh_CN" ChineseSimplified, and "fr_FR" falls through to English.
    if (language == "zh_TW" || language == "zh_HK") return Language::ChineseTraditional;
    if (language.starts_with("zh")) return Language::ChineseSimplified;
    if (language.starts_with("ko")) return Language::Korean;
    return Language::English;
}

bool LocalizationComponent::ParseDictionary(const std::string& json) {
    try {
        // Works on a copy: an exception halfway, from an unknown language or a value of the wrong
        // type, leaves m_Texts as it was. A key that was read before gets the new text.
        auto texts = m_Texts;
        const Json all = ReadJson(json);
        for (const auto& [name, entries] : all.get_ref<const Json::object_t&>()) {
            const int* found = NamesOf<Language>().Find(name);
            if (!found) throw std::runtime_error(Format("\"{0}\" is not a known language", name));
            for (const auto& [key, text] : entries.get_ref<const Json::object_t&>())
                texts[static_cast<Language>(*found)][key] = text.get<std::string>();
        }
        m_Texts = std::move(texts);
        return true;
    } catch (const std::exception& exception) {
        Console::Error("A dictionary is damaged: {0}", exception.what());
        return false;
    }
}

std::string LocalizationComponent::Text(std::string_view key) const {
    const auto texts = m_Texts.find(language);
    // A language without texts gives the key, not the English text.
    if (texts == m_Texts.end()) return std::string(key);
    const auto text = texts->second.find(key);
    return text == texts->second.end() ? std::string(key) : text->second;
}

}  // namespace engine
