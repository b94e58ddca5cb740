/*
 * Decides when a rating question may be asked and handles the answers to it. The static methods
 * work on flags and times in AppSettings, which they share with the window. Every button ends in
 * End(), which stores the time and kind of the answer, and IsUserRatingCD() later reads both to
 * work out the waiting time.
 */
#include "ui/lobby/notices/UIUserRatingEnterance.h"

#include "foundation/LogUtils.h"
#include "player/AccountDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "session/AppSettings.h"
#include "session/UIMainContext.h"
#include "texts/Lobby.h"
#include "ui_framework/CommonFuncUtil.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"

namespace {

AccountDataMgr& Account() {
    return *PlayerDataMgr::GetDataMgr<AccountDataMgr>();
}

// GET_ACHIEVEMENT is 3, so its bit is 1 << 3 = 8. The type must not be negative.
uint32_t BitOf(UIUserRatingEnterance::CheckFlagType type) {
    return 1u << static_cast<int>(type);
}

}  // namespace

// --- when to ask ---

void UIUserRatingEnterance::SetCheckFlag(CheckFlagType type, bool on) {
    if (type == CheckFlagType::MAX) return;
    // Assigns and does not combine, so setting one flag drops the one before, and switching any
    // type off clears whichever flag was set.
    AppSettings::m_UserRating_CheckFlag = on ? BitOf(type) : 0;
    LogUtils::LogError(
        ">SetCheckFlagm_CheckFlag:{0}",
        CommonFuncUtil::ConvertString2(static_cast<int>(AppSettings::m_UserRating_CheckFlag)));
}

bool UIUserRatingEnterance::GetCheckFlag(CheckFlagType type) {
    // NONE and MAX are no real events, so they count as not set even if their bits are.
    const bool isValid = type != CheckFlagType::NONE && type != CheckFlagType::MAX;
    return isValid && (AppSettings::m_UserRating_CheckFlag & BitOf(type)) != 0;
}

// Looks for the lowest bit set: a stored 8 fails for types 0 to 2 and stops at 3, GET_ACHIEVEMENT.
// With no bit below MAX set, the loop runs out and MAX itself is the result.
UIUserRatingEnterance::CheckFlagType UIUserRatingEnterance::GetCheckTriggerFlagType() {
    int type = 0;
    while (type < static_cast<int>(CheckFlagType::MAX) &&
           !(AppSettings::m_UserRating_CheckFlag >> type & 1))
        ++type;
    return static_cast<CheckFlagType>(type);
}

void UIUserRatingEnterance::CheckAdviceBoxByCheckFlag() {
    // Indexed by the flag's value, so the names must keep the order of CheckFlagType. MAX has no
    // name here and returns before the lookup.
    constexpr const char* kNames[] = {"NONE", "SEVEN_DAY_LOGIN_CHEST", "WEEK_MONTH_CARD",
                                      "GET_ACHIEVEMENT", "GET_PASSCARD"};
    const CheckFlagType type = GetCheckTriggerFlagType();
    if (type == CheckFlagType::MAX) return;
    LogUtils::Log("CheckAdviceBoxByCheckFlag>>>flagType={0}", kNames[static_cast<int>(type)]);
    Clean();
}

// The order of the checks matters. A player with no stored answer is free to be asked, while a
// closing time that is not in the past, or an unknown close type, counts as still waiting.
// Otherwise the wait depends on the answer: with the default 7 days for NextTime, 604800 seconds
// is still too soon and 604801 is not.
bool UIUserRatingEnterance::IsUserRatingCD(const std::optional<UserRatingConfig>& config) {
    if (!config) return true;
    const int64_t closedAt = AppSettings::m_UserRatingLast_CloseTime;
    const auto type = static_cast<CloseType>(AppSettings::m_UserRating_CloseType);
    if (closedAt <= 0 || type == CloseType::None) return false;
    const int64_t since = UIMainContext::GetServerTime() - closedAt;
    if (since < 1 || type > CloseType::Answered) return true;
    return since <= (type == CloseType::NextTime ? config->nextTimeCD : config->othersTimeCD);
}

// --- the question ---

void UIUserRatingEnterance::Bind(UIBinder& ui) {
    ui(m_Content, "chuangkou/m_Content", Texts::DoYouLikeTheGame);
    ui(m_BtnNextTime1, "chuangkou/m_BtnNextTime1", &UIUserRatingEnterance::OnClickNextTime);
    ui(m_BtnNextTime1Text, "chuangkou/m_BtnNextTime1/m_BtnNextTime1Text");
    ui(m_BtnComment1, "chuangkou/m_BtnComment1", &UIUserRatingEnterance::OnClickFeedback);
    ui(m_BtnComment2, "chuangkou/m_BtnComment2", &UIUserRatingEnterance::OnClickRate);
    ui(m_RewardMark, "chuangkou/m_RewardMark");
}

void UIUserRatingEnterance::OnShow() {
    constexpr int kMaxPopTimes = 3;
    Owner()->SetAsLastSibling();
    EngineUtils::SetActive(m_RewardMark, !Account().IsEvalRewardGet());
    // The text changes at exactly three stored pop times; any other count shows the milder one.
    EngineUtils::SetText(m_BtnNextTime1Text, AppSettings::m_UserRating_PopTimes == kMaxPopTimes
                                                 ? Texts::DoNotAskAgain
                                                 : Texts::MaybeLater);
}

void UIUserRatingEnterance::OnClickRate() {
    // The request for the award and the listener's callback come before End(), because End()
    // closes the window.
    Account().OnC2sGetEvaluationAwardReq();
    m_OnClick_Rating();
    End(CloseType::Answered);
}

// Time and type are set before SaveSettings() and the request to the server, so that both run with
// the new answer in place. The window closes last.
void UIUserRatingEnterance::End(CloseType type) {
    AppSettings::m_UserRatingLast_CloseTime = static_cast<int>(UIMainContext::GetServerTime());
    AppSettings::m_UserRating_CloseType = static_cast<uint16_t>(type);
    AppSettings::SaveSettings();
    Account().OnC2sModifyGameSettingReq();
    Close();
}
