#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// The announcement shown before the login.
struct GonggaoInfo {
    std::string biaoti;   // title
    std::string neirong;  // text

    /// Parses the JSON document at the announcement's address. None, with a line in the log, when
    /// the document is invalid.
    static std::optional<GonggaoInfo> Parse(std::string_view json);
};

/// A system notice to all players.
struct NoticeData {
    int id = 0;
    std::string title, content;

    /// Parses a JSON document, taking the texts in the player's language. Empty, with a line in the
    /// log, when the document is invalid.
    static std::vector<NoticeData> Parse(std::string_view json);
};
