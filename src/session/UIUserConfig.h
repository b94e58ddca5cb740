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
    /// Returns 1 when the step is done, otherwise 0; before OnInit(), the number of the step.
    int GetGuideStep(int step) const;

  private:
    std::string m_IniFilePath;
    std::unique_ptr<IniFileParser> m_IniFileParser;
};
