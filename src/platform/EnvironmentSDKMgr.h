#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace MobaResDBMeta {
enum class ChatChannelType : int32_t;
}

/// Filters texts that players write before others see them: first with the device's moderation
/// service, then with the game's own list of masked words.
class EnvironmentSDKMgr {
  public:
    /// Answers of the service. Those without a comment let the text pass unchanged.
    enum class kRRetValue : int32_t {
        kRRetError = 100,
        kRRetRegexInitError = 101,
        kRRetNotMatch = 200,
        kRRetMatchIntercept = 201,  // only the sender may see the text
        kRRetMatchShield = 202,     // the text must not be sent
        kRRetMatch = 203,
        kRRetInit = 204,
        kRRetParamError = 205,
        KRRetParamReplace = 206,  // others see the service's replacement
        kRRetTimeout = 504,
    };

    static EnvironmentSDKMgr& Instance();

    /// False when the message must not be sent; a tip has then told the player. Otherwise sets
    /// `replaceStr` to the text to send, and `isSenderReadOnly` to whether only the sender may see
    /// it.
    bool CheckEnvironment(std::string_view content, MobaResDBMeta::ChatChannelType channel,
                          std::string& replaceStr, bool& isSenderReadOnly);
    /// Like CheckEnvironment(), for search terms: shows no tip.
    bool CheckSearch(std::string_view content, std::string& replaceStr);
    /// Returns the service's answer without asking for a replacement text.
    kRRetValue CheckChatContext(std::string_view context, MobaResDBMeta::ChatChannelType channel);
    /// Always kRRetNotMatch: names are not sent to the service.
    kRRetValue CheckNickName(std::string_view nickName);
    /// A short explanation for the player why a text is not shown.
    static std::string GetRegexStr();

    kRRetValue ErrorCode = kRRetValue::kRRetNotMatch;  // the last answer

  private:
    /// Asks the service. Returns its replacement text, or an empty string when there is none.
    std::string CheckWords(std::string_view context, MobaResDBMeta::ChatChannelType channel);
    /// The text as other players see it.
    std::string FilterText(std::string_view content, MobaResDBMeta::ChatChannelType channel);
};
