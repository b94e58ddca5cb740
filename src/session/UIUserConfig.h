#pragma once

#include <memory>
#include <string>

class IniFileParser;

/// How far a player has come in the guide: "config/<player id>/UserConfig.ini" in the persistent
/// folder.
class UIUserConfig {
  public:
    UIUserConfig();
    ~UIUserConfig();

    /// Opens the file of the player who is logged in. After every login.
    void OnInit();
    void SaveConfig();

    /// Stays in memory until SaveConfig().
    void SetGuideStep(int step);
    /// 1 when the step is done. Before a player is known, every step but the first counts as done.
    int GetGuideStep(int step) const;

  private:
    std::string m_IniFilePath;
    std::unique_ptr<IniFileParser> m_IniFileParser;
};
