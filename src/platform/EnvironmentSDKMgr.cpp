/*
 * Checks player texts through a service reached by calls into the Android activity, and through
 * the masked words of the UI configuration. CheckEnvironment() and CheckSearch() both go through
 * FilterText(), which returns the text to show, while the verdict travels separately in ErrorCode.
 * That member is shared by all checks and overwritten by each, so it has to be read before the
 * next one starts.
 */
#include "platform/EnvironmentSDKMgr.h"

#include "engine/device/Activity.h"
#include "engine/device/Application.h"
#include "engine_core/Json.h"
#include "foundation/LogUtils.h"
#include "session/UIMainContext.h"
#include "tables/Enumerations.h"
#include "texts/Chat.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/dialogs/UICommonTips.h"
#include "ui_framework/texts/UIMaskWorldConfig.h"

using MobaResDBMeta::ChatChannelType;

namespace {

const char* NameOf(ChatChannelType channel) {
    switch (channel) {
        case ChatChannelType::CHATCHANNEL_FRIENDS:
            return "friend";
        case ChatChannelType::CHATCHANNEL_BATTLE_TEAM:
        case ChatChannelType::CHATCHANNEL_MATCH_TEAM:
            return "team";
        case ChatChannelType::CHATCHANNEL_CUSTOM_ROOM:
            return "room";
        default:
            return "world";
    }
}

// On other platforms ErrorCode stays at kRRetNotMatch, and only the masked words have an effect.
bool HasService() {
    return engine::Application::Platform() == engine::PlatformKind::Android;
}

// The arguments are positional: player level, channel name, text.
engine::Activity::Arguments MakeArguments(std::string_view text, ChatChannelType channel) {
    return {std::to_string(UIMainContext::playerLevel), NameOf(channel), std::string(text)};
}

}  // namespace

EnvironmentSDKMgr& EnvironmentSDKMgr::Instance() {
    static EnvironmentSDKMgr instance;
    return instance;
}

std::string EnvironmentSDKMgr::CheckWords(std::string_view context, ChatChannelType channel) {
    // Reset first, so that an early return or an unreadable answer does not leave the verdict on
    // the previous text.
    ErrorCode = kRRetValue::kRRetNotMatch;
    if (!HasService() || context.empty()) return {};
    const std::string answer =
        engine::Activity::CallText("checkWordsWithJson", MakeArguments(context, channel));
    try {
        const auto json = engine::ReadJson(answer);
        // An answer without a code counts as kRRetNotMatch. A replacement without a message comes
        // back empty, which FilterText() takes as no replacement.
        ErrorCode = static_cast<kRRetValue>(json.value("code", static_cast<int>(ErrorCode)));
        if (ErrorCode == kRRetValue::KRRetParamReplace) return json.value("message", "");
    } catch (const engine::Json::exception& error) {
        LogUtils::LogError("EnvironmentSDKMgrcheckWordsParseJsonFailed!reason={0}", error.what());
    }
    return {};
}

EnvironmentSDKMgr::kRRetValue EnvironmentSDKMgr::CheckChatContext(std::string_view context,
                                                                  ChatChannelType channel) {
    ErrorCode = kRRetValue::kRRetNotMatch;
    if (!HasService()) return ErrorCode;
    const int code = engine::Activity::CallInt("checkWords", MakeArguments(context, channel));
    // The enumeration can hold codes that it does not list; they are logged and returned as they
    // are.
    ErrorCode = kRRetValue{code};
    if (ErrorCode != kRRetValue::kRRetNotMatch)
        LogUtils::LogError("EnvironmentSDKMgr.CheckResultresultLog:{0}", code);
    return ErrorCode;
}

std::string EnvironmentSDKMgr::FilterText(std::string_view content, ChatChannelType channel) {
    // Must run even if the masked words decide the result, because it sets the ErrorCode that the
    // callers evaluate.
    const std::string replacement = CheckWords(content, channel);
    std::string masked;
    if (UIManager::Instance()->GetMaskWorldConfig()->IsWordMaskRegex(content, masked))
        return masked;
    return replacement.empty() ? std::string(content) : replacement;
}

bool EnvironmentSDKMgr::CheckEnvironment(std::string_view content, ChatChannelType channel,
                                         std::string& replaceStr, bool& isSenderReadOnly) {
    // Has to come before both tests of ErrorCode. `replaceStr` is filled even when the result is
    // false.
    replaceStr = FilterText(content, channel);
    isSenderReadOnly = ErrorCode == kRRetValue::kRRetMatchIntercept;
    if (ErrorCode != kRRetValue::kRRetMatchShield) return true;
    UICommonTips::Show(Texts::CannotBeSent);
    return false;
}

bool EnvironmentSDKMgr::CheckSearch(std::string_view content, std::string& replaceStr) {
    replaceStr = FilterText(content, ChatChannelType::CHATCHANNEL_FRIENDS);
    return ErrorCode != kRRetValue::kRRetMatchShield;
}

// Also overwrites ErrorCode, so the answer to an earlier check is gone afterwards.
EnvironmentSDKMgr::kRRetValue EnvironmentSDKMgr::CheckNickName(std::string_view /*nickName*/) {
    return ErrorCode = kRRetValue::kRRetNotMatch;
}

std::string EnvironmentSDKMgr::GetRegexStr() {
    return UIManager::Instance()->GetLanguageByKey(Texts::IsUnsuitable);
}
