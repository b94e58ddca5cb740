#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/assets/Asset.h"

/// A list of names in the player's language, to draw some that differ.
class UIRdNameConfig {
  public:
    /// They are there a few frames later.
    void OnInit();
    /// Appends them. False, and nothing is appended, unless there are more names than asked for.
    bool GetRandomName(int randCnt, std::vector<std::string>& strNameList) const;

  private:
    std::shared_ptr<std::vector<std::string>> m_NameList =
        std::make_shared<std::vector<std::string>>();
};
