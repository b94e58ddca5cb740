#pragma once

#include <string_view>

/// Names that players give themselves.
class UICreateNameHelper {
  public:
    static constexpr int m_MaxInputLen = 14;  // as UIManager::GetStringLength() counts
    /// Otherwise a tip tells the player why not.
    static bool CheckNameIsLegal(std::string_view str);
};
