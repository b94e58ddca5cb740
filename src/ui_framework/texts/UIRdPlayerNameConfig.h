#pragma once

#include <string>
#include <vector>

/// Generates names for players who have not chosen one yet, from parts in a table.
class UIRdPlayerNameConfig {
  public:
    /// Loads the parts for the player's language.
    void OnInit();
    /// Empty when there are no parts.
    std::string GetRandomPlayerName() const;

  private:
    std::vector<std::string> m_NameList, m_MidNameList, m_EndNameList;
};
