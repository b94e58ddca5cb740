#pragma once

#include <map>
#include <string>
#include <string_view>

#include "engine/framework/FrameworkComponent.h"
#include "engine_core/EnumNames.h"

namespace engine {

enum class Language : int32_t { English, ChineseSimplified, ChineseTraditional, Korean };
const EnumNames& NamesOf(Language);

/// The few texts that are needed before the game has loaded its own.
class LocalizationComponent : public FrameworkComponent {
  public:
    /// Returns the device's language, or English if it is not supported.
    static Language SystemLanguage();

    Language language = SystemLanguage();

    /// Reads texts by language and key, in addition to those read before:
    ///
    ///     {"English": {"ForceUpdate.Title": "New version"}, "ChineseSimplified": {...}}
    ///
    /// Returns false and adds nothing when the JSON is damaged or has an unknown language.
    bool ParseDictionary(const std::string& json);
    /// Returns the key itself when there is no such text.
    std::string Text(std::string_view key) const;

  private:
    std::map<Language, std::map<std::string, std::string, std::less<>>> m_Texts;
};

}  // namespace engine
