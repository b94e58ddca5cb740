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

/// The functions of the resource manager that tables need. The client installs its own
/// implementation at start-up. Without one, as in tools and in battles without display, this class
/// provides them.
class ResourceMgrExport {
  public:
    static ResourceMgrExport& Instance() { return *s_Instance; }
    /// Null restores this class.
    static void Install(ResourceMgrExport* manager);

    virtual ~ResourceMgrExport() = default;
    virtual LanguageDefine GetLanguage() const { return LanguageDefine::SIM_CHINESE; }
    /// The content of a text asset; none if it does not exist. The path is not case-sensitive. The
    /// client's implementation uses loaded assets only; this class reads the shipped files.
    virtual std::optional<std::string> GetResBytes(std::string_view resPath) const;
    /// Reads a file that is not an asset, such as "/tmp/a" with ".bin". None, with an error in the
    /// log, when it cannot be read.
    static std::optional<std::string> GetFileBytes(std::string_view resPath,
                                                   std::string_view extName);

  private:
    static ResourceMgrExport* s_Instance;
};
