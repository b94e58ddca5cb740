#pragma once

#include <string_view>

/// Helpers for numbers in texts.
class UIMathUtils {
  public:
    /// Rounds to the format `digit`: "f2" keeps two decimals.
    static float Decimal(float data, std::string_view digit);
    static double Decimal(double data, std::string_view digit);
    /// True for digits with an optional sign and point. The digits may be missing.
    static bool IsNumeric(std::string_view value);
    /// Joins all digits of the text: 12 for "a1b2", -1 without any.
    static int GetNumeric(std::string_view value);
};
