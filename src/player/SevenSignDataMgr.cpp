/*
 * Keeps the player's weekly sign-in progress and works out which days can be signed in each reward
 * row. Login data and later server notices both go through Apply, which fills m_Rows; the state
 * queries combine those rows with the current server day on every call, so no state is cached. A
 * click only sends a request: the day enters m_Rows once a successful reply arrives, and a UI
 * message is posted after that. OnCreate has to register the listeners before such replies can be
 * handled.
 */
#include "player/SevenSignDataMgr.h"

#include <algorithm>

#include "net/NetRecvLogicMsgHandler.h"
#include "net_messages/Login.h"
#include "net_messages/Tasks.h"
#include "player/Requests.h"
#include "session/UIMainContext.h"
#include "tables/GameDataMgr.h"
#include "texts/Claims.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/messages/Tasks.h"
#include "ui_framework/texts/UITimeUtils.h"

using enum SevenDayRewardState;
using enum MobaResDBMeta::SevenDayRewardType;

namespace {

// Turns a day of week of 0 into 7, so that Sunday closes the week instead of coming before Monday:
// 0 becomes 7, while 3 stays 3.
int Today() {
    const int day = UITimeUtils::GetDayOfWeek(UIMainContext::GetServerTime());
    return day ? day : 7;
}

}  // namespace

void SevenSignDataMgr::OnCreate() {
    NetRecvLogicMsgHandler& server = *NetMgr::Instance()->GetNetRecvLogicMsgHandler();
    server.AddListener<&SevenSignDataMgr::OnS2cSyncSevenDayPlanData>(this);
    server.AddListener<&SevenSignDataMgr::OnS2cFetchSevenDayPlanAwardRsp>(this);
}

void SevenSignDataMgr::OnClean() {
    dayIDList.clear();
    m_Rows.clear();
}

void SevenSignDataMgr::OnInit(const proto::S2cLoginRsp& rsp) {
    OnClean();
    const GameDataMgr& tables = *GameDataMgr::Instance();
    for (const auto* row : tables.GetGameDataList<ResSystemSevenLandingBonusDescExport>())
        dayIDList.push_back(row->iResID());
    std::ranges::sort(dayIDList);
    Apply(rsp.Data->seven_day_plan);
}

// Replaces the whole row of each plan in the list and leaves rows that are not in it as they were.
// The is_buy flag counts only for the noble row; other rows are unlocked as soon as the server
// sends them.
void SevenSignDataMgr::Apply(const std::vector<proto::SevenDayPlanData>& plans) {
    for (const proto::SevenDayPlanData& plan : plans)
        m_Rows[RewardType{plan.plan_level}] = {
            SEVENDAYREWARDTYPE_NOBLE == plan.plan_level ? plan.is_buy : true, plan.plan_index};
}

// --- queries ---

bool SevenSignDataMgr::IsUnLockSevenDayReward(RewardType type) const {
    const auto row = m_Rows.find(type);
    return row != m_Rows.end() && row->second.isUnlocked;
}

bool SevenSignDataMgr::IsHaveReward(int day, RewardType type) const {
    const auto row = m_Rows.find(type);
    return row != m_Rows.end() && std::ranges::count(row->second.signedDays, day);
}

// A locked row wins over everything else, even over days already signed in it. If today is 3 in an
// unlocked free row without signed days, day 3 gives CAN_SIGN, day 5 CANNOT_SIGN and day 2
// CAN_ADDSIGN.
SevenDayRewardState SevenSignDataMgr::GetSevenDayRewardState(int day, RewardType type) const {
    const int today = Today();
    if (!IsUnLockSevenDayReward(type)) return LUCK_SIGN;
    if (IsHaveReward(day, type)) return HAS_SIGN;
    if (day >= today) return day == today ? CAN_SIGN : CANNOT_SIGN;
    // If the player signed the free row on that day, the bought row's reward costs nothing extra.
    const bool wasSigned =
        type == SEVENDAYREWARDTYPE_NOBLE && IsHaveReward(day, SEVENDAYREWARDTYPE_FREE);
    return wasSigned ? CAN_SIGN : CAN_ADDSIGN;
}

SevenDayRewardState SevenSignDataMgr::GetSevenDayRewardState(int day) const {
    const int today = Today();
    if (day > today) return CANNOT_SIGN;
    // Locked rows do not hold a day back, so a player without the noble row is done after the free
    // one.
    const bool isDone = std::ranges::all_of(m_Rows, [&](const auto& row) {
        return !row.second.isUnlocked || IsHaveReward(day, row.first);
    });
    if (isDone) return HAS_SIGN;
    // Buying the noble row late reopens earlier days at no charge: with today 4 and day 2 signed
    // in the free row only, day 2 becomes CAN_SIGN again.
    return day == today || IsHaveReward(day, SEVENDAYREWARDTYPE_FREE) ? CAN_SIGN : CAN_ADDSIGN;
}

int SevenSignDataMgr::GetSignDayNum() const {
    size_t maxDays = 0;
    // The longest row counts, not the sum, because one sign-in can enter the same day in both
    // rows.
    for (const auto& [type, row] : m_Rows) maxDays = std::max(maxDays, row.signedDays.size());
    return static_cast<int>(maxDays);
}

bool SevenSignDataMgr::IsVisiableRedpoint() const {
    // Days that would cost something (CAN_ADDSIGN) do not light the red point.
    return std::ranges::any_of(dayIDList, [this](int day) {
        return GetSevenDayRewardState(day, SEVENDAYREWARDTYPE_FREE) == CAN_SIGN ||
               GetSevenDayRewardState(day, SEVENDAYREWARDTYPE_NOBLE) == CAN_SIGN;
    });
}

// --- signing in ---

void SevenSignDataMgr::OnClickC2sFetchSevenDayPlanAward(int day, MoneyType resumeType,
                                                        int resumeValue) {
    const SevenDayRewardState state = GetSevenDayRewardState(day);
    if (state == HAS_SIGN) return UICommonTips::Show(Texts::IsSignedAlready);
    if (state == CANNOT_SIGN) return UICommonTips::Show(Texts::CannotSignYet);
    if (state == CAN_ADDSIGN && !UIMainContext::IsEnoughMoney(resumeType, resumeValue))
        return UICommonTips::Show(Texts::CannotPaySignIn);
    proto::C2sFetchSevenDayPlanAward request;
    request.plan_index = day;
    request.complement_sign = state == CAN_ADDSIGN;
    Requests::Send(request);
}

void SevenSignDataMgr::OnS2cFetchSevenDayPlanAwardRsp(
    const proto::S2cFetchSevenDayPlanAwardRsp& rsp) {
    if (!Requests::CheckReply<proto::C2sFetchSevenDayPlanAward>(rsp)) return;
    // One reply signs the day in every unlocked row. The check for an existing entry keeps days
    // unique, and GetSignDayNum relies on that because it counts entries.
    for (auto& [type, row] : m_Rows)
        if (row.isUnlocked && !IsHaveReward(rsp.plan_index, type))
            row.signedDays.push_back(rsp.plan_index);
    UIManager::PostMessage(UIMsgIDDef::ON_SEVENDAYAWARDRSP);
}

void SevenSignDataMgr::OnS2cSyncSevenDayPlanData(const proto::S2cSyncSevenDayPlanData& notify) {
    Apply(notify.seven_day_plan);
    UIManager::PostMessage(UIMsgIDDef::ON_SEVENDAYDATANOTIFY);
}
