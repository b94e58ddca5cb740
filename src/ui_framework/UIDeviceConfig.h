#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "codec/ResourceMgrExport.h"

class IniFileParser;

/// The settings of this device, shared by all accounts: "config/DeviceConfig.ini" in the persistent
/// folder. Every change is saved at once.
class UIDeviceConfig {
  public:
    UIDeviceConfig();
    ~UIDeviceConfig();

    /// Reads the file, or creates it. The client always starts in simplified Chinese: a change of
    /// language lasts until it exits.
    void OnInit();

    const std::string& GetDevLastLoginAccID() const { return m_Data.strDevLastLoginAccID; }
    void SetDevLastLoginAccID(std::string_view accID);
    int GetDevLastLoginServersID() const { return m_Data.iDevLastLoginServersID; }
    void SetDevLastLoginServersID(int serversID);
    const std::string& GetRegion() const { return m_Data.m_strRegion; }
    void SetRegion(std::string_view region);
    bool GetIsPlayedCG() const { return m_Data.m_iPlayedCG > 0; }
    void SetIsPlayedCG(bool isPlayedCG);
    /// The setting as it was when the client started.
    bool GetIsDevLastLoginMovie() const { return m_Data.iDevLastLoginMovie == 1; }
    void SetDevLoginMovie(bool bLoginMovie);
    LanguageDefine GetLanguage() const { return m_Data.m_LanguageDefine; }
    int GetLanguageAsInt() const { return static_cast<int>(GetLanguage()); }
    void SetLanguage(LanguageDefine language);

  private:
    struct UIDeviceConfigData {
        std::string strDevLastLoginAccID;
        int iDevLastLoginServersID = 0;
        std::string m_strRegion = "cn";
        int iDevLoginMovie = 1;
        int iDevLastLoginMovie = 1;
        int m_iPlayedCG = 0;
        LanguageDefine m_LanguageDefine = LanguageDefine::LANG_NONE;

        void DeCode(const IniFileParser& file);
        void EnCode(IniFileParser& file) const;
    };

    void SaveConfig();

    std::string m_FilePath;
    std::unique_ptr<IniFileParser> m_IniFileParser;
    UIDeviceConfigData m_Data;
};
