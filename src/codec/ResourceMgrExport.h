#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

enum class LanguageDefine : int32_t {
    LANG_NONE = 0,
    SIM_CHINESE = 1,
    FON_CHINESE = 2,
    ENGLISH = 3
};

/// What tables ask of the resource manager, which installs itself when the client starts. Tests
/// and tools install their own, or none: then the language is simplified Chinese.
class ResourceMgrExport {
  public:
    static inline ResourceMgrExport* instance = nullptr;

    virtual ~ResourceMgrExport() = default;
    virtual LanguageDefine GetLanguage() const { return LanguageDefine::SIM_CHINESE; }
    /// The bytes of a text asset that has been loaded before; none, and a line in the log, when it
    /// has not. They stay as long as the resource manager.
    virtual std::optional<std::string_view> GetResBytes(std::string_view path) = 0;
};
