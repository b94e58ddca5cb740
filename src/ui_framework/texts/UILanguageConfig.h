#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "codec/ResourceMgrExport.h"

class IniFileParser;

/// The texts of the screens and the messages for refusals, in the language that is on. Each
/// language has a file; where one cannot be read, the texts before stay.
///
/// Screens ask UIManager, which turns what the file writes as "\n" and "\t" into the characters.
class UILanguageConfig {
  public:
    UILanguageConfig();
    ~UILanguageConfig();

    /// Reads the language that the device's settings name. May be repeated.
    void OnInit();
    void ChangeLanguage(LanguageDefine language);
    LanguageDefine GetLanguage() const { return m_LanguageDefine; }
    /// False when the file of the language that is on was missing or held nothing.
    bool HasTexts() const { return m_HasTexts; }
    std::string_view Path() const;
    /// For a device that has chosen none.
    static LanguageDefine GetSystemLanguage();

    /// Empty when there is no such text.
    std::string GetLanguageByKey(int key) const;
    /// By the reason that a server gave. One without a message is told with a mark behind it.
    std::string GetErrorMsgByKey(std::string_view key) const;

  private:
    void Load(LanguageDefine language);

    std::unique_ptr<IniFileParser> m_IniFileParser;
    LanguageDefine m_LanguageDefine = LanguageDefine::LANG_NONE;
    bool m_HasTexts = false;
};
