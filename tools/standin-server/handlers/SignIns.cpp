/*
 * Gives rewards for signing in on the days of a week, in a free row and a second row that has to
 * be opened. Each row is a SevenDayPlanData whose plan_index lists the days claimed in it. SignIn
 * claims one day in all open rows at once, for a price if the day was missed, and
 * BeginWeekOfSignIns empties the lists for a new week. The free row decides whether a day counts
 * as signed.
 */
#include "standin-server/SignIns.h"

#include <algorithm>

#include "net_messages/Tasks.h"
#include "standin-server/ElapsedTime.h"
#include "standin-server/RequestHandler.h"
#include "standin-server/Server.h"
#include "tables/growth/Items.h"
#include "tables/lobby/Activities.h"

namespace standin {
namespace {

using namespace proto::client;
using namespace proto::server;
using enum MobaResDBMeta::SevenDayRewardType;
using Row = ResSystemSevenLandingBonusDescExport;

SevenDayPlanData& PlanOf(Player& player, MobaResDBMeta::SevenDayRewardType type) {
    return FindOrAdd(player.data.seven_day_plan, &SevenDayPlanData::plan_level,
                     static_cast<int32_t>(type));
}

/// Returns 1 on Mondays to 7 on Sundays.
int32_t DayOfWeek() {
    // Fits weeks in which day 4, the first Monday of 1970, begins week 1: 4 - 7 + 4 = 1, and the
    // Sunday after it gives 10 - 7 + 4 = 7.
    return Today() - 7 * WeekOf(Today()) + 4;
}

void SendPlans(Player& player) {
    S2cSyncSevenDayPlanData notice;
    notice.seven_day_plan = player.data.seven_day_plan;
    player.Send(notice);
}

bool IsSigned(const SevenDayPlanData& plan, int32_t day) {
    return std::ranges::count(plan.plan_index, day) > 0;
}

void PayForMissedDay(Player& player, const Row& row) {
    // The row names a kind of currency, not an item, so the first item related to it is spent.
    for (const auto* item : player.server.tables.GetGameDataList<ResSystemItemDescExport>())
        if (item->iItemRelationID() == row.iResignResumeType())
            return player.Spend(item->iResID(), row.iResignResumeNum());
    throw Refusal("ErrNotOpen");
}

/// Claims the rewards of a day in all open rows.
void ClaimDay(Player& player, const Row& row, ItemStacks& items) {
    for (SevenDayPlanData& plan : player.data.seven_day_plan) {
        const bool isOpen = plan.is_buy || SEVENDAYREWARDTYPE_FREE == plan.plan_level;
        // Levels begin at 1, rewards at index 0.
        const ItemRewardExport* reward = row.GetReward(plan.plan_level - 1);
        // A day claimed in the free row can still pay out in the second row if that was opened
        // later.
        if (!isOpen || !reward || IsSigned(plan, row.iResID())) continue;
        plan.plan_index.push_back(row.iResID());
        items.push_back({reward->iItemID(), reward->iItemNum()});
    }
}

void SignIn(Player& player, const C2sFetchSevenDayPlanAward& request,
            S2cFetchSevenDayPlanAwardRsp& reply) {
    ApplyElapsedTime(player);  // a new week may just have begun
    const int32_t day = request.plan_index, today = DayOfWeek();
    const Row* row = player.server.tables.GetGameData<Row>(day);
    if (!row || day > today) throw Refusal("ErrNotOpen");
    // A past day that is signed in the free row is not missed, so claiming its second reward costs
    // nothing.
    const bool isMissed = day < today && !IsSigned(PlanOf(player, SEVENDAYREWARDTYPE_FREE), day);
    if (isMissed != request.complement_sign)
        throw Refusal("ErrNotOpen");  // the day has just changed
    if (isMissed) PayForMissedDay(player, *row);

    ItemStacks items;
    ClaimDay(player, *row, items);
    // Nothing was left to claim in any open row.
    if (items.empty()) throw Refusal("ErrNotOpen");
    player.Grant(items);
    reply.plan_index = day;
}

}  // namespace

bool HasSecondRow(Player& player) {
    return PlanOf(player, SEVENDAYREWARDTYPE_NOBLE).is_buy;
}

void OpenSecondRow(Player& player) {
    PlanOf(player, SEVENDAYREWARDTYPE_NOBLE).is_buy = true;
    SendPlans(player);
}

void BeginWeekOfSignIns(Player& player, ItemStacks& left) {
    // Collects rewards of the second row that were left on signed days; the caller has to grant
    // them. This must precede the clearing, which removes the record of signed days. is_buy is
    // kept, so an open row stays open.
    for (const Row* row : player.server.tables.GetGameDataList<Row>())
        if (IsSigned(PlanOf(player, SEVENDAYREWARDTYPE_FREE), row->iResID()))
            ClaimDay(player, *row, left);
    for (SevenDayPlanData& plan : player.data.seven_day_plan) plan.plan_index.clear();
    SendPlans(player);
}

std::span<const RequestHandler> SignInHandlers() {
    static const RequestHandler handlers[] = {&SignIn};
    return handlers;
}

}  // namespace standin
