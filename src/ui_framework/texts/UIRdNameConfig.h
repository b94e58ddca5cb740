#pragma once

#include <string>
#include <vector>

/// Draws different random names from a list in the player's language.
class UIRdNameConfig {
  public:
    void OnInit();
    /// Appends `randCnt` names. Returns false and appends none unless the list has more than that.
    bool GetRandomName(int randCnt, std::vector<std::string>& strNameList) const;

  private:
    std::vector<std::string> m_NameList;
};
