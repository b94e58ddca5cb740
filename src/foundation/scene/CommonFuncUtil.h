#pragma once

#include <cstdint>
#include <string>

/// Small things that many screens need.
class CommonFuncUtil {
  public:
    /// An amount that is to be short: "9999", then "1.2万" or, in English, "12.3K".
    static std::string ToStringW(int64_t num);
    /// A whole number of 1000 or more in whole thousands: "1500" is "1K". Other texts stay.
    static std::string ToStringK(const std::string& numStr);
};
