#pragma once

#include <string_view>

/// Numbers as screens and their texts have them.
class UIMathUtils {
  public:
    /// Rounded as `digit` would write it: "f2" keeps two decimals.
    static float Decimal(float data, std::string_view digit);
    static double Decimal(double data, std::string_view digit);
    /// Digits with a sign and a point at most; the digits may be missing.
    static bool IsNumeric(std::string_view value);
    /// All digits of the text together: 12 for "a1b2", -1 without any.
    static int GetNumeric(std::string_view value);
};
