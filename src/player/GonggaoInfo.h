#pragma once

#include <optional>
#include <string>
#include <string_view>

/// The announcement that players read before they log in.
struct GonggaoInfo {
    std::string biaoti;   // its title
    std::string neirong;  // its text

    /// From the JSON document at the address of the announcement. None, and a line in the log,
    /// when that is damaged.
    static std::optional<GonggaoInfo> Parse(std::string_view json);
};
