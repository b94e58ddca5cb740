#pragma once

#include <string>
#include <vector>

/// A list of names in the player's language, to draw some that differ.
class UIRdNameConfig {
  public:
    void OnInit();
    /// Appends them. False, and nothing is appended, unless there are more names than asked for.
    bool GetRandomName(int randCnt, std::vector<std::string>& strNameList) const;

  private:
    std::vector<std::string> m_NameList;
};
