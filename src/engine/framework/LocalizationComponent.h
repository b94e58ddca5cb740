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
    /// The device's, or English where there is no translation.
    static Language SystemLanguage();

    Language language = SystemLanguage();

    /// Texts by key for each language; those read before stay:
    ///
    ///     {"English": {"ForceUpdate.Title": "New version"}, "ChineseSimplified": {...}}
    ///
    /// False, and nothing is taken over, when it is damaged.
    bool ParseDictionary(const std::string& json);
    /// The key itself when there is no such text.
    std::string Text(std::string_view key) const;

  private:
    std::map<Language, std::map<std::string, std::string, std::less<>>> m_Texts;
};

}  // namespace engine
