#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "codec/ResourceMgrExport.h"
#include "engine/assets/Asset.h"

class IniFileParser;

/// The texts of the screens and the messages for refusals, in the language that is on. They come
/// from one file for each language, which loads in a few frames: until then those of the language
/// before stay, and at first there are none.
class UILanguageConfig {
  public:
    UILanguageConfig();
    ~UILanguageConfig();

    /// Loads the language that the device's settings name. May be repeated.
    void OnInit();
    void ChangeLanguage(LanguageDefine language);
    /// The one chosen last, loaded or not.
    LanguageDefine GetLanguage() const { return m_LanguageDefine; }
    /// For a device that has chosen none.
    static LanguageDefine GetSystemLanguage();
    /// The first texts are there.
    bool IsLoaded() const { return m_IniFileParser != nullptr; }

    // As written in the file; UIManager has the lookups for screens.
    /// Empty when there is no such text.
    std::string GetLanguageByKey(int key) const;
    /// By the reason that a server gave; one without a message is told as it is.
    std::string GetErrorMsgByKey(std::string_view key) const;

  private:
    void Load(LanguageDefine language);
    void OnLoaded(const std::string& path, const engine::AssetPtr& asset);

    std::unique_ptr<IniFileParser> m_IniFileParser;
    LanguageDefine m_LanguageDefine = LanguageDefine::LANG_NONE;
};
