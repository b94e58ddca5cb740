#pragma once

#include "engine/framework/FrameworkComponent.h"
#include "engine_core/Settings.h"

namespace engine {

/// The framework's own settings ("Setting.Language", "Setting.MusicMuted"). They are stored with
/// the game's settings, which have no type for booleans.
class SettingComponent : public FrameworkComponent {
  public:
    bool Has(std::string_view key) const { return Settings::Has(key); }
    std::string GetText(std::string_view key, std::string_view byDefault = {}) const {
        return Settings::GetText(key, byDefault);
    }
    float GetFloat(std::string_view key, float byDefault = 0) const {
        return Settings::GetFloat(key, byDefault);
    }
    bool GetBool(std::string_view key, bool byDefault = false) const {
        return Settings::GetInt(key, byDefault) != 0;
    }
    void SetText(std::string_view key, std::string_view value) { Settings::SetText(key, value); }
};

}  // namespace engine
