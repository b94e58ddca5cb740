#pragma once

#include <string_view>

/// Checks the names that players choose.
class UICreateNameHelper {
  public:
    static constexpr int m_MaxInputLen = 14;  // as UIManager::GetStringLength() counts
    /// Returns whether the name is allowed. If not, a tip says why.
    static bool CheckNameIsLegal(std::string_view str);
};
