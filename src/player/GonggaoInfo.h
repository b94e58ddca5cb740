#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// The announcement that players read before they log in.
struct GonggaoInfo {
    std::string biaoti;   // its title
    std::string neirong;  // its text

    /// From the JSON document at the address of the announcement. None, and a line in the log,
    /// when that is damaged.
    static std::optional<GonggaoInfo> Parse(std::string_view json);
};

/// One of the system's notices to all players.
struct NoticeData {
    int id = 0;
    std::string title, content;

    /// From a JSON document, in the player's language. Empty, and a line in the log, when that is
    /// damaged.
    static std::vector<NoticeData> Parse(std::string_view json);
};
