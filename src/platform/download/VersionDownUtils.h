#pragma once

#include <string>
#include <string_view>

class VersionDownUtils {
  public:
    /// 32 digits; empty when there is no such file.
    static std::string GetMD5(const std::string& path);
    static std::string GetMD5OfBytes(std::string_view bytes);
    /// Letter case makes no difference.
    static bool IsSameMD5(std::string_view a, std::string_view b);
};
