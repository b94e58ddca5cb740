/*
 * Keeps device settings in memory and mirrors them to an INI file. OnInit() resets the data,
 * decodes the file over the defaults, picks the language and writes the result back. After that,
 * each setter changes its field and calls SaveConfig(), which encodes the whole record again, so
 * OnInit() has to come first or the defaults would overwrite the stored values.
 */
#include "ui_framework/UIDeviceConfig.h"

#include "engine_core/Files.h"
#include "foundation/IniFileParser.h"
#include "foundation/LogUtils.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/texts/UILanguageConfig.h"

void UIDeviceConfig::UIDeviceConfigData::DeCode(const IniFileParser& file) {
    // Missing or empty texts and invalid numbers leave the default.
    const auto read = [&file](const char* section, const char* key, std::string& value) {
        std::string text = file.GetValueString(section, key, "");
        if (!text.empty()) value = std::move(text);
    };
    read("Login", "DevLastLoginAccID", strDevLastLoginAccID);
    read("Login", "Region", m_strRegion);
    iDevLastLoginServersID = file.GetValueInt("Login", "LastLoginServersID", 0);
    iDevLoginMovie = file.GetValueInt("Login", "LoginMovie", iDevLoginMovie);
    // A snapshot for GetIsDevLastLoginMovie(): SetDevLoginMovie() leaves it alone, so a change
    // shows after the next OnInit().
    iDevLastLoginMovie = iDevLoginMovie;
    m_iPlayedCG = file.GetValueInt("CG", "PlayedCG", 0);
}

void UIDeviceConfig::UIDeviceConfigData::EnCode(IniFileParser& file) const {
    file.SetValue("Login", "DevLastLoginAccID", strDevLastLoginAccID);
    file.SetValue("Login", "LastLoginServersID", iDevLastLoginServersID);
    file.SetValue("Login", "Region", m_strRegion);
    file.SetValue("Login", "LoginMovie", iDevLoginMovie);
    file.SetValue("CG", "PlayedCG", m_iPlayedCG);
    // Written, but DeCode() does not read it back: OnInit() sets the language itself.
    file.SetValue("Language", "Key", static_cast<int>(m_LanguageDefine));
}

UIDeviceConfig::UIDeviceConfig()
    : m_FilePath(engine::Files::PersistentFolder() + "/config/DeviceConfig.ini"),
      m_IniFileParser(std::make_unique<IniFileParser>()) {}
UIDeviceConfig::~UIDeviceConfig() = default;

void UIDeviceConfig::OnInit() {
    // Starts from the defaults, so that a second call keeps nothing from the first.
    m_Data = {};
    if (!engine::Files::Exists(m_FilePath)) LogUtils::Log("Create Config", true);
    m_IniFileParser->Open(m_FilePath);
    m_Data.DeCode(*m_IniFileParser);
    // Comes after DeCode() and before SaveConfig(), so this language replaces the entry in the
    // file.
    m_Data.m_LanguageDefine = UILanguageConfig::GetSystemLanguage();
    if (m_IniFileParser->GetValueString("Language", "Key", "0").empty())
        LogUtils::LogError("readconfigerror,usesystemlanguage:{0}", GetLanguageAsInt());
    LogUtils::Log("SaveConfig", true);
    // Creates the file on the first start and fills in entries that it lacked.
    SaveConfig();
}

void UIDeviceConfig::SaveConfig() {
    LogUtils::Log(engine::Format("开始保存:{0}", m_FilePath), true);
    m_Data.EnCode(*m_IniFileParser);
    if (m_IniFileParser->SaveAs(m_FilePath))
        LogUtils::Log(engine::Format("保存成功:{0}", m_FilePath), true);
}

void UIDeviceConfig::SetDevLastLoginAccID(std::string_view accID) {
    m_Data.strDevLastLoginAccID = accID;
    SaveConfig();
}

void UIDeviceConfig::SetDevLastLoginServersID(int serversID) {
    m_Data.iDevLastLoginServersID = serversID;
    SaveConfig();
}

void UIDeviceConfig::SetRegion(std::string_view region) {
    m_Data.m_strRegion = region;
    SaveConfig();
}

void UIDeviceConfig::SetIsPlayedCG(bool isPlayedCG) {
    // Stored as 1 or 0; GetIsPlayedCG() takes a number above 0 as played.
    m_Data.m_iPlayedCG = isPlayedCG;
    SaveConfig();
}

void UIDeviceConfig::SetDevLoginMovie(bool bLoginMovie) {
    m_Data.iDevLoginMovie = bLoginMovie;
    SaveConfig();
}

void UIDeviceConfig::SetLanguage(LanguageDefine language) {
    UIManager::Instance()->GetLanguageConfig()->ChangeLanguage(language);
    m_Data.m_LanguageDefine = language;
    SaveConfig();
}
