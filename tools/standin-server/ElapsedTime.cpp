/*
 * Brings a player up to date with the clock: ApplyElapsedTime() runs the steps in a fixed order,
 * from moving start dates past days without a login to the oil, the daily reset and the abyss
 * earnings. The steps change the player's stored data and tell the client. Times are seconds since
 * 1970 in 32 bits; days are local calendar days counted from 1 January 1970, so that they can be
 * subtracted.
 */
#include "standin-server/ElapsedTime.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <ctime>
#include <utility>

#include "engine_core/Clock.h"
#include "net_messages/Account.h"
#include "net_messages/Stage.h"
#include "standin-server/Payment.h"
#include "standin-server/Server.h"
#include "standin-server/SignIns.h"
#include "standin-server/TaskEvents.h"
#include "standin-server/handlers/Letters.h"
#include "standin-server/handlers/Passes.h"
#include "standin-server/handlers/Shop.h"
#include "standin-server/handlers/Stages.h"
#include "tables/Ids.h"
#include "tables/growth/Economy.h"
#include "tables/lobby/Abyss.h"
#include "tables/lobby/GlobalParameters.h"

using MobaResDBMeta::GlobalParameterType;
using MobaResDBMeta::MoneyType;

namespace standin {
namespace {

int32_t Oil(const Player& player) {
    for (const proto::MoneyData& money : player.data.wallet)
        if (money.money_type == MoneyType::MONEYTYPE_PASSCARD_VIGOR) return money.num;
    return 0;
}

// At least one second, because RefillOil() divides by it and a missing parameter reads as 0.
int32_t OilRefillInterval(const Player& player) {
    return std::max(1,
                    ParameterOf(player, GlobalParameterType::GLOBALPARAMETERE_VIGOR_RESTORE_VALUE));
}

void SendOilTime(Player& player) {
    proto::S2cPhysicalStrengthReplyNotify notice;
    notice.physical_strength_time = player.data.physical_strength_time;
    player.Send(notice);
}

/// Starts the timer when the oil is below its limit, which may have risen.
bool StartOilTimer(Player& player) {
    if (Oil(player) >= player.data.max_strenth) return false;
    player.data.physical_strength_time = Now() + OilRefillInterval(player);
    SendOilTime(player);
    return true;
}

// The stored time is when the next drop is due; 0 means that no timer runs, as when the oil is
// full.
bool RefillOil(Player& player) {
    int32_t& next = player.data.physical_strength_time;
    if (!next) return StartOilTimer(player);
    if (next > Now()) return false;
    const int32_t interval = OilRefillInterval(player),
                  room = player.data.max_strenth - Oil(player);
    // One drop for the due time itself and one for each full interval since, up to the free room.
    // With an interval of 300, due 700 seconds ago and room for 10, that is 1 + 2 = 3 drops.
    const int32_t drops = std::min(1 + (Now() - next) / interval, std::max(room, 0));
    player.Grant({{Ids::Items::Oil, drops}}, true);
    // Counting on from the old due time keeps the part of an interval that has already passed: in
    // this example, 900 seconds later is 200 from now.
    next = drops >= room ? 0 : next + drops * interval;
    SendOilTime(player);
    return true;
}

/// After a clock was ahead, stored times may lie in the future, or before 1970 if an earlier
/// version stored them after 2037. Limits them to the longest regular wait. True when the client
/// was told of a change.
bool CorrectWrongTimes(Player& player) {
    const int32_t now = Now(), latestOil = now + OilRefillInterval(player);
    proto::PlayerData& data = player.data;
    ServerData& serverData = player.serverData;
    int32_t& abyssTime = data.abyss_hangup_time;
    if (abyssTime < 0 || abyssTime > now) abyssTime = now;
    for (auto& [offer, purchase] : serverData.purchases)
        purchase.time = std::clamp(purchase.time, 0, now);
    serverData.renameTime = std::clamp(serverData.renameTime, 0, now + ServerData::kRenameCooldown);
    const int32_t oilTime = std::clamp(data.physical_strength_time, 0, latestOil);
    if (data.physical_strength_time == oilTime) return false;
    data.physical_strength_time = oilTime;
    SendOilTime(player);
    return true;
}

bool BeginDay(Player& player) {
    constexpr int32_t kLetter = 5;  // row of its text
    std::vector<int32_t>& loginDays = player.serverData.days;
    const int32_t today = Today(), last = loginDays.empty() ? 0 : loginDays.back();
    // Looks through all stored days, not just the last, so that a clock set back to a day already
    // begun does not begin it again.
    if (std::ranges::count(loginDays, today)) return false;
    BeginDayOfLetters(player);
    BeginDayOfPurchases(player);  // before the delivery: a card paid yesterday lasts from today
    DeliverPaidOrders(player);    // what was paid yesterday opens rewards of the old week or pass
    loginDays.push_back(today);
    if (loginDays.size() > ServerData::kMaxDays) loginDays.erase(loginDays.begin());
    ItemStacks left;  // rewards that were earned but not taken
    // Without login days, the last day is 0, so a new player's first week begins here too.
    if (WeekOf(last) != WeekOf(today)) BeginWeekOfSignIns(player, left);
    BeginDayOfStages(player);
    SendNewOffers(player);
    BeginDayOfTasks(player, left);
    if (!left.empty()) SendLetter(player, kLetter, left);
    return true;
}

bool UpdateAbyssEarnings(Player& player) {
    const int32_t floor = StagesOf(player, kAbyss).unlock_max_level_id - 1;
    const auto* row = player.server.tables.GetGameData<ResOnHootDescExport>(floor);
    const int32_t hours = UnclaimedAbyssHours(player);
    proto::S2cAbyssHangupAwardNotify notice;
    for (int i = 0; row && hours > 0; ++i) {
        const auto* reward = row->GetReward(i);
        if (!reward) break;
        if (!reward->iAwardID() || reward->iAwardNum() <= 0) continue;
        proto::AwardData& award = notice.award.emplace_back();
        award.award_id = reward->iAwardID();
        award.award_num = reward->iAwardNum() * hours;
    }
    auto& unclaimed = player.data.abyss_hangup_award;
    const auto amount = [](const auto& awards) { return awards.empty() ? 0 : awards[0].award_num; };
    // All amounts of a floor grow with the same hours, so the first one shows whether another hour
    // has passed.
    if (amount(unclaimed) == amount(notice.award)) return false;
    unclaimed = notice.award;
    player.Send(notice);
    return true;
}

}  // namespace

int32_t ParameterOf(const Player& player, GlobalParameterType type, int index) {
    const auto* row = player.server.tables.GetGameData<ResGlobalSystemParametersDescExport>(
        static_cast<int>(type));
    return row ? row->GetParameterValue(index) : 0;
}

int32_t Now() {
    // Leaves about 49 days before 32 bits overflow, for the waits that are added to it.
    constexpr double kLatest = 2'143'238'400;  // 1 December 2037
    return static_cast<int32_t>(std::min(engine::Clock::UnixTime(), kLatest));
}

// Goes by the local date instead of dividing seconds, since days with a clock change last 23 or 25
// hours.
int32_t DayOf(int64_t time) {
    using namespace std::chrono;
    const engine::DateTime date = engine::Clock::ToLocal(static_cast<double>(time));
    const year_month_day day{year{date.year}, month{static_cast<unsigned>(date.month)},
                             std::chrono::day{static_cast<unsigned>(date.day)}};
    return static_cast<int32_t>(sys_days{day}.time_since_epoch().count());
}

int32_t Today() {
    return DayOf(Now());
}

int32_t StartOfDay(int32_t day) {
    std::tm midnight{};
    midnight.tm_year = 70;
    // mktime() carries surplus days into the next months: day 31 gives 32 January, which is 1
    // February.
    midnight.tm_mday = 1 + day;
    midnight.tm_isdst = -1;  // find out whether summer time applies
    const auto time = static_cast<int32_t>(std::mktime(&midnight));
    // Some clocks are set back from one o'clock, so that midnight comes twice.
    return DayOf(time - kHour) == day ? time - kHour : time;
}

// After the clock was set back to a day already begun, this stays at the last recorded day.
int32_t DayOf(const Player& player) {
    const std::vector<int32_t>& loginDays = player.serverData.days;
    const int32_t today = Today();
    return std::ranges::count(loginDays, today) ? loginDays.back() : today;
}

int32_t WeekOf(int32_t day) {
    constexpr int32_t kThursday = 3;  // 1 January 1970 was a Thursday
    // Weeks begin on Monday: day 3, a Sunday, gives 6 / 7 = 0, and day 4 gives 1.
    return (day + kThursday) / 7;
}

int32_t UnclaimedAbyssHours(const Player& player) {
    const int32_t maxHours =
        ParameterOf(player, GlobalParameterType::GLOBALPARAMETERE_ABYSS_ONHOOKTIME_LIMIT);
    return std::clamp((Now() - player.data.abyss_hangup_time) / kHour, 0, maxHours);
}

// Moves the start of the account and of the passes so that days without a login do not count. The
// same day with another midnight means a changed time zone; then the starts only move to midnights
// of the new one.
bool SkipDays(Player& player) {
    ServerData& serverData = player.serverData;
    const int32_t today = Today(), midnight = StartOfDay(today);
    const int32_t last = std::exchange(serverData.lastDay, today);
    const int32_t saved = std::exchange(serverData.lastMidnight, midnight);
    if (serverData.days.empty() || (last == today && saved == midnight)) return false;
    const int32_t lastMidnight = saved ? saved : StartOfDay(last);
    // BeginDay() records today, so this must run before it; otherwise today would not count as a
    // new login day.
    const int32_t newLoginDays =
        last == today || std::ranges::count(serverData.days, today) ? 0 : 1;
    // Each beginning is a midnight in the time zone of the last day, not of today.
    const auto skip = [=](int32_t& beginning) {
        constexpr double kDay = 24 * kHour;
        // Rounds, as a clock change makes the span an hour longer or shorter. Begun on day 100,
        // last seen on 104 and back on 110, the start moves to 110 - 4 - 1 = 105, so today is 5
        // days after it instead of 10.
        const auto loginDays = static_cast<int32_t>(std::lround((lastMidnight - beginning) / kDay));
        beginning = StartOfDay(today - loginDays - newLoginDays);
    };
    skip(player.data.create_time);
    for (proto::PassCard& pass : player.data.pass_card) {
        skip(pass.time);
        SendPass(player, pass);
    }
    return true;
}

int32_t DaysSince(int32_t beginning) {
    return Today() - DayOf(beginning);
}

bool ApplyElapsedTime(Player& player) {
    // Initialised from left to right: wrong times are corrected before the oil timer is read.
    const bool isAnotherDay = SkipDays(player), isCorrected = CorrectWrongTimes(player),
               hasOil = RefillOil(player), isNewDay = BeginDay(player),
               hasEarned = UpdateAbyssEarnings(player);
    // Called first, since || would skip it after a true result; on days already begun, BeginDay()
    // delivers nothing.
    return DeliverPaidOrders(player) || isAnotherDay || isCorrected || hasOil || isNewDay ||
           hasEarned;
}

}  // namespace standin
