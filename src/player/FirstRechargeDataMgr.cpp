/*
 * Mirrors the server's record of the recharge packs in a map keyed by grade. A login or a sync
 * notice rebuilds the whole map through Apply(), while the answer to a claim replaces only one
 * pack's claimed days. The queries work out their answers from that map, and the screens learn of
 * changes through posted messages. Sending a claim changes nothing locally; the map waits for the
 * answer.
 */
#include "player/FirstRechargeDataMgr.h"

#include <algorithm>

#include "foundation/LogUtils.h"
#include "net/NetRecvLogicMsgHandler.h"
#include "net_messages/Login.h"
#include "net_messages/Payment.h"
#include "player/Requests.h"
#include "tables/GameDataMgr.h"
#include "tables/RowOf.h"
#include "tables/growth/Packages.h"
#include "tables/growth/Recharge.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/messages/Shop.h"

namespace {

constexpr int kDays = 3;

/// Removes duplicates and days that have no reward.
std::vector<FirstRechargeDayType> Distinct(const std::vector<int32_t>& days) {
    // The length of the result serves as the number of claimed days, so a repeated day would count
    // twice. {1, 1, 2, 5} gives {1, 2} and logs the 5.
    std::vector<FirstRechargeDayType> distinct;
    for (const int32_t day : days)
        if (day < 1 || day > kDays)
            LogUtils::LogError("FirstRechargeDataMgr: there is no day {0}", day);
        else if (!std::ranges::count(distinct, FirstRechargeDayType{day}))
            distinct.push_back(FirstRechargeDayType{day});
    return distinct;
}

}  // namespace

void FirstRechargeDataMgr::OnCreate() {
    // Registered here and not in OnInit(), which runs again for the same object after every login.
    NetRecvLogicMsgHandler& server = *NetMgr::Instance()->GetNetRecvLogicMsgHandler();
    server.AddListener<&FirstRechargeDataMgr::OnS2cSyncAccumulateLoginDayGiftData>(this);
    server.AddListener<&FirstRechargeDataMgr::OnS2cFetchAccumulateLoginDayGiftAwardRsp>(this);
}

void FirstRechargeDataMgr::OnInit(const proto::S2cLoginRsp& rsp) {
    Apply(rsp.Data->accumulate_login_day_gift);
}

void FirstRechargeDataMgr::Apply(const std::vector<proto::AccumulateLoginDayGiftData>& packs) {
    // The list replaces everything known, so a pack absent from it disappears. If a grade occurs
    // twice, try_emplace keeps the first entry.
    m_FirstRechargeGradeInfoDic.clear();
    // The login day is capped at 3 because IsHaveCanReward() compares it with the number of
    // claimed days. With login day 5 and all three rewards claimed, 3 < 5 would keep the red point
    // lit; capped, 3 < 3 is false.
    for (const proto::AccumulateLoginDayGiftData& pack : packs)
        m_FirstRechargeGradeInfoDic.try_emplace(
            Grade{pack.grade},
            FirstRechargeGradeInfo{pack.is_buy, Day{std::min(pack.login_day, kDays)},
                                   Distinct(pack.award_day)});
}

void FirstRechargeDataMgr::OnS2cSyncAccumulateLoginDayGiftData(
    const proto::S2cSyncAccumulateLoginDayGiftData& notify) {
    Apply(notify.accumulate_login_day_gift);
    // Posted after Apply(), so that listeners find the new data. OnInit() fills the map without
    // this message.
    UIManager::PostMessage(UIMsgIDDef::ON_FIRST_RECHARGE_UPDATEDATA_NOTIFY);
}

// --- queries ---

const FirstRechargeGradeInfo* FirstRechargeDataMgr::GetFirstRechargeGradeInfoByGrade(
    Grade grade) const {
    const auto pack = m_FirstRechargeGradeInfoDic.find(grade);
    if (pack != m_FirstRechargeGradeInfoDic.end()) return &pack->second;
    LogUtils::LogError("GetFirstRechargeGradeInfoByGrade value is invalid");
    return nullptr;
}

bool FirstRechargeDataMgr::IsHaveBuyGoods(Grade grade) const {
    const auto* pack = GetFirstRechargeGradeInfoByGrade(grade);
    return pack && pack->isBuy;
}
bool FirstRechargeDataMgr::IsHaveGetReward(Grade grade, Day day) const {
    const auto* pack = GetFirstRechargeGradeInfoByGrade(grade);
    return pack && std::ranges::count(pack->awardDayList, day);
}
// Also false for a pack that is not in the map, so false alone does not mean that the reward can
// be claimed.
bool FirstRechargeDataMgr::IsTimeNotArriveReward(Grade grade, Day day) const {
    const auto* pack = GetFirstRechargeGradeInfoByGrade(grade);
    return pack && pack->loginDay < day;
}
bool FirstRechargeDataMgr::IsFinishedRechargeAward(Grade grade) const {
    const auto* pack = GetFirstRechargeGradeInfoByGrade(grade);
    return pack && pack->isBuy && std::ssize(pack->awardDayList) == kDays;
}
bool FirstRechargeDataMgr::IsHaveCanReward(Grade grade) const {
    const auto* pack = GetFirstRechargeGradeInfoByGrade(grade);
    // Compares counts, not particular days: on login day 2 with one day claimed, 1 < 2 means a
    // reward is waiting.
    return pack && pack->isBuy && std::ssize(pack->awardDayList) < static_cast<int>(pack->loginDay);
}

bool FirstRechargeDataMgr::IsVisiableRedPoint() const {
    // Takes the grades from the map itself, so the lookup cannot fail and write to the log.
    return std::ranges::any_of(m_FirstRechargeGradeInfoDic,
                               [this](const auto& pack) { return IsHaveCanReward(pack.first); });
}

bool FirstRechargeDataMgr::IsActivityClose() const {
    // An empty map gives true as well.
    return std::ranges::all_of(m_FirstRechargeGradeInfoDic, [](const auto& pack) {
        return pack.second.isBuy && std::ssize(pack.second.awardDayList) == kDays;
    });
}

const ResRechargeDescExport* FirstRechargeDataMgr::GetRechargeInfo(Grade grade) {
    using enum MobaResDBMeta::ShopGoodsType;
    if (grade < Grade::One || grade > Grade::Three) return nullptr;  // would find other goods
    // Relies on the goods types of the three packs being consecutive: grade 2 is the first type
    // plus 1.
    const int goodsType =
        static_cast<int>(PAYSHOPGOODSTYPE_FIRSTRECHARGE1) + static_cast<int>(grade) - 1;
    for (const auto* row : GameDataMgr::Instance()->GetGameDataList<ResRechargeDescExport>())
        if (row->chGoodsType() == goodsType) return row;
    return nullptr;
}

/// The rewards are in rows 7 to 15: three days for each pack.
const ResMiscRewardDescExport* FirstRechargeDataMgr::GetFirstRechargeRewardList(Grade grade,
                                                                                Day day) {
    constexpr int kFirst = 7;
    // Both numbers become zero-based. Pack 2, day 3 gives 7 + 3 * 1 + 2 = row 12, and pack 3, day
    // 3 gives the last one, row 15.
    const int pack = static_cast<int>(grade) - 1, date = static_cast<int>(day) - 1;
    const bool isValid = pack >= 0 && pack < 3 && date >= 0 && date < 3;
    return RowOf<ResMiscRewardDescExport>(isValid ? kFirst + 3 * pack + date : kFirst);
}

// --- claiming ---

void FirstRechargeDataMgr::C2sFetchAccumulateLoginDayGiftAward(Grade grade, Day day) {
    proto::C2sFetchAccumulateLoginDayGiftAward request;
    request.grade = static_cast<int32_t>(grade);
    request.login_day = static_cast<int32_t>(day);
    Requests::Send(request);
}

void FirstRechargeDataMgr::OnS2cFetchAccumulateLoginDayGiftAwardRsp(
    const proto::S2cFetchAccumulateLoginDayGiftAwardRsp& rsp) {
    // Comes before the early returns, so that an answer without pack data still ends the wait for
    // this request.
    Requests::MarkAnswered<proto::C2sFetchAccumulateLoginDayGiftAward>();
    if (!rsp.accumulate_login_day_gift) return;
    const proto::AccumulateLoginDayGiftData& pack = *rsp.accumulate_login_day_gift;
    const auto entry = m_FirstRechargeGradeInfoDic.find(Grade{pack.grade});
    if (entry == m_FirstRechargeGradeInfoDic.end())
        return LogUtils::LogError("S2cAccumulateLoginDayGiftData.gradeInfo is invalid");
    // Only the claimed days are taken over; the purchase flag and the login day stay as the last
    // login or sync set them.
    entry->second.awardDayList = Distinct(pack.award_day);
    UIManager::PostMessage(UIMsgIDDef::ON_FIRST_RECHARGE_AWARD_NOTIFY);
}
