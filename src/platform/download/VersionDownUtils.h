#pragma once

#include <string>
#include <string_view>

class VersionDownUtils {
  public:
    /// 32 hexadecimal digits; empty when the file does not exist.
    static std::string GetMD5(const std::string& path);
    static std::string GetMD5OfBytes(std::string_view bytes);
    /// Ignores upper and lower case.
    static bool IsSameMD5(std::string_view a, std::string_view b);
};
