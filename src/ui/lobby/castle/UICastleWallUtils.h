#pragma once

#include <string>
#include <string_view>

/// Texts and pictures for the quality of the wall's skins, a CommonQualityType.
class UICastleWallUtils {
  public:
    static std::string GetWallQuality(int quality);
    /// The background of the skin's name; empty if there is none.
    static std::string_view GetWallQualityTitle(int quality);
};
