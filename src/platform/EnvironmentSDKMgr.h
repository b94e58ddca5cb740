#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace MobaResDBMeta {
enum class ChatChannelType : int32_t;
}

/// Looks at what players write before others read it: first the device's service does, then the
/// game with its own masked words.
class EnvironmentSDKMgr {
  public:
    /// What the service says. Answers without a note let the text pass as it is.
    enum class kRRetValue : int32_t {
        kRRetError = 100,
        kRRetRegexInitError = 101,
        kRRetNotMatch = 200,
        kRRetMatchIntercept = 201,  // only the sender may see it
        kRRetMatchShield = 202,     // nobody may
        kRRetMatch = 203,
        kRRetInit = 204,
        kRRetParamError = 205,
        KRRetParamReplace = 206,  // others see the service's own version of it
        kRRetTimeout = 504,
    };

    static EnvironmentSDKMgr& Instance();

    /// False when the message must not be sent, which a tip has told the player. Otherwise
    /// `replaceStr` is to be sent.
    bool CheckEnvironment(std::string_view content, MobaResDBMeta::ChatChannelType channel,
                          std::string& replaceStr, bool& isSenderReadOnly);
    /// The same for what a player searches for, without a tip.
    bool CheckSearch(std::string_view content, std::string& replaceStr);
    /// What the service says of a text, without asking for its own version of it.
    kRRetValue CheckChatContext(std::string_view context, MobaResDBMeta::ChatChannelType channel);
    /// Names never leave the device: the service has nothing against them.
    kRRetValue CheckNickName(std::string_view nickName);
    /// Tells, in few words, why a text is not shown.
    static std::string GetRegexStr();

    kRRetValue ErrorCode = kRRetValue::kRRetNotMatch;  // the last answer

  private:
    /// The service's own version of the text, if it wants another one.
    std::string CheckWords(std::string_view context, MobaResDBMeta::ChatChannelType channel);
    /// What others see of it.
    std::string Seen(std::string_view content, MobaResDBMeta::ChatChannelType channel);
};
