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

/// What tables ask of the resource manager. The client's own installs itself when it starts;
/// without one, as in tools and in a battle that nobody watches, this class answers.
class ResourceMgrExport {
  public:
    static ResourceMgrExport& Instance() { return *s_Instance; }
    /// Null gives the place back to this class.
    static void Install(ResourceMgrExport* manager);

    virtual ~ResourceMgrExport() = default;
    virtual LanguageDefine GetLanguage() const { return LanguageDefine::SIM_CHINESE; }
    /// The bytes of a text asset, or none; upper and lower case are the same. A client that runs
    /// answers from what it has loaded before; this class reads what the client ships with.
    virtual std::optional<std::string> GetResBytes(std::string_view resPath) const;
    /// Of a file that is no asset: "/tmp/a" with ".bin". None, and an error, when it cannot be
    /// read.
    static std::optional<std::string> GetFileBytes(std::string_view resPath,
                                                   std::string_view extName);

  private:
    static ResourceMgrExport* s_Instance;
};
