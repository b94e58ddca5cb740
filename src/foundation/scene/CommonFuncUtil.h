#pragma once

#include <cstdint>
#include <string>

/// Small things that many screens need.
class CommonFuncUtil {
  public:
    /// An amount that is to be short: "9999", then "1.2万" or, in English, "12.3K".
    static std::string ToStringW(int64_t num);
};
