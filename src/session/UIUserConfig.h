#pragma once

#include <memory>
#include <string>

class IniFileParser;

/// The player's progress through the tutorial, stored in "config/<player id>/UserConfig.ini" in the
/// persistent folder.
class UIUserConfig {
  public:
    UIUserConfig();
    ~UIUserConfig();

    /// Opens the file of the logged-in player. Steps that were not saved are lost.
    void OnInit();
    void SaveConfig();

    /// Not stored until SaveConfig().
    void SetGuideStep(int step);
    /// Not 0 when the step is done. Before a player is known, all steps except the first count as
    /// done.
    int GetGuideStep(int step) const;

  private:
    std::string m_IniFilePath;
    std::unique_ptr<IniFileParser> m_IniFileParser;
};
