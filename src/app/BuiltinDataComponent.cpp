/*
 * Reads two text assets as soon as the component is created: the build info, which is JSON, and
 * the default dictionary. The version goes into the global engine::GameVersion, the other settings
 * into m_Info, and the texts to the localization component. A text that is missing, empty or
 * damaged leads to a warning, and start-up goes on.
 */
#include "app/BuiltinDataComponent.h"

#include "app/GameEntry.h"
#include "engine/framework/GameVersion.h"
#include "engine/framework/LocalizationComponent.h"
#include "engine/objects/Classes.h"
#include "engine_core/Console.h"
#include "engine_core/Json.h"
#include "engine_core/TextAssets.h"

using engine::Console;

void BuiltinDataComponent::Describe(engine::Fields& f) {
    f("buildInfo", &BuiltinDataComponent::m_BuildInfo);
    f("defaultDictionary", &BuiltinDataComponent::m_DefaultDictionary);
}

// Reads the data here rather than in the launch procedures, which wait for the player's consent:
// other start-up code needs the version before that.
void BuiltinDataComponent::Created() {
    FrameworkComponent::Created();
    ParseBuildInfo();
    ParseDefaultDictionary();
}

// Call it after Created(), because ParseBuildInfo() replaces the whole of m_Info and would drop
// this address.
void BuiltinDataComponent::SetVersionServer(const std::string& address) {
    m_Info.CheckVersionUrl = address + "/{0}/version.json";
}

void BuiltinDataComponent::ParseBuildInfo() {
    const std::string text = engine::TextAssets::Read(m_BuildInfo).value_or("");
    if (text.empty()) return Console::Warning("Build info can not be found or empty.");
    const auto info = engine::TryToReadJson(text);
    const auto version = info.find("GameVersion"), internal = info.find("InternalGameVersion");
    // Both version fields must be there with the right type before either is stored, so a failure
    // leaves GameVersion and m_Info unchanged.
    if (!info.is_object() || version == info.end() || !version->is_string() ||
        internal == info.end() || !internal->is_number_integer())
        return Console::Warning("Parse build info failure.");
    engine::GameVersion::text = *version;
    engine::GameVersion::internal = *internal;
    // The URLs are optional: a missing key, or a value that is no string, gives an empty text
    // without a warning.
    const auto textOf = [&info](const char* key) {
        const auto found = info.find(key);
        return found != info.end() && found->is_string() ? found->get<std::string>() : "";
    };
    m_Info = {textOf("CheckVersionUrl"), textOf("AndroidAppUrl")};
}

void BuiltinDataComponent::ParseDefaultDictionary() const {
    const std::string text = engine::TextAssets::Read(m_DefaultDictionary).value_or("");
    if (text.empty()) return Console::Warning("Default dictionary can not be found or empty.");
    if (!GameEntry::Localization()->ParseDictionary(text))
        Console::Warning("Parse default dictionary failure.");
}
