#pragma once

#include <string>
#include <string_view>

/// What the wall's skins say about their quality, a CommonQualityType.
class UICastleWallUtils {
  public:
    static std::string GetWallQuality(int quality);
    /// The ground of its name; empty where there is none.
    static std::string_view GetWallQualityTitle(int quality);
};
