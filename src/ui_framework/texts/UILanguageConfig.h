#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "codec/ResourceMgrExport.h"

class IniFileParser;

/// The texts of the screens and the error messages, in the current language. If the file of a
/// language cannot be read, the previous texts remain.
///
/// Screens use UIManager instead, which replaces the escape sequences "\n" and "\t".
class UILanguageConfig {
  public:
    UILanguageConfig();
    ~UILanguageConfig();

    /// Loads the language of the device settings. Can be called again.
    void OnInit();
    void ChangeLanguage(LanguageDefine language);
    LanguageDefine GetLanguage() const { return m_LanguageDefine; }
    /// False when the file of the current language was missing or had no texts.
    bool HasTexts() const { return m_HasTexts; }
    std::string_view Path() const;
    /// The language in which the client starts: simplified Chinese on every device.
    static LanguageDefine GetSystemLanguage();

    /// Empty when there is no such text.
    std::string GetLanguageByKey(int key) const;
    /// The message for the reason that a server gave, or the reason itself with a mark behind it.
    std::string GetErrorMsgByKey(std::string_view key) const;

  private:
    void Load(LanguageDefine language);

    std::unique_ptr<IniFileParser> m_IniFileParser;
    LanguageDefine m_LanguageDefine = LanguageDefine::LANG_NONE;
    bool m_HasTexts = false;
};
