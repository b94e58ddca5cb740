/*
 * Turns events in the game into progress of tasks, event quests and passes, and restarts them when
 * a day begins. Count is the entry point: it passes an event on to the tasks, then to the quest
 * counters, then to the passes that it concerns. All progress is kept in player.data, and changes
 * are sent to the client as notices. Finishing a quest calls Count again, so states must be
 * changed before anything is counted or granted. BeginDayOfTasks first claims rewards that would
 * be lost, then resets, and collects what is left for a letter.
 */
#include "standin-server/TaskEvents.h"

#include <algorithm>

#include "net_messages/Cards.h"
#include "net_messages/Tasks.h"
#include "standin-server/ElapsedTime.h"
#include "standin-server/Rewards.h"
#include "standin-server/Server.h"
#include "standin-server/handlers/Passes.h"
#include "tables/Enumerations.h"
#include "tables/Ids.h"
#include "tables/growth/Economy.h"
#include "tables/lobby/Activities.h"
#include "tables/lobby/PassCards.h"

using namespace MobaResDBMeta;
using namespace proto::server;
using enum ActivityQuestState;
using enum SystemTaskNeedActType;

namespace standin {
namespace {

/// Claims rewards that are about to expire. Points are granted at once, as they can earn further
/// rewards; the rest is added to `left`, for a letter.
void ClaimExpiring(Player& player, const ItemStacks& rewards, ItemStacks& left) {
    // A grant can finish further tasks or quests. The callers therefore claim one reward at a time
    // and then search again from the start.
    for (const ItemStack& reward : rewards)
        if (reward.item == Ids::Items::TidePoint || reward.item == Ids::Items::EventPoint)
            player.Grant({reward}, true);
        else
            left.push_back(reward);
}

// --- tasks ---

void Send(Player& player, const Quest& task) {
    S2cSyncQuestData notice;
    notice.tid = task.tid;
    notice.counter = task.counter;
    notice.commit_num = task.commit_num;
    notice.reward_num = task.reward_num;
    player.Send(notice);
}

void CountTasks(Player& player, TaskEvent event, int32_t times) {
    for (Quest& task : player.data.quest.Mutable().accepted) {
        const auto* row = player.server.tables.GetGameData<ResSystemTaskDescExport>(task.tid);
        // A task that is already full is skipped, so it causes no more notices.
        if (!row || event != row->iNeedAct() || task.counter >= row->iCounterMax()) continue;
        // With a maximum of 5, a count of 3 and 4 more times, the counter stops at 5. Only then
        // does commit_num rise from 0, which makes rewards available: ClaimDailyTask takes them
        // while reward_num is below it.
        task.counter = std::min(AddClamped(task.counter, times), row->iCounterMax());
        if (task.counter == row->iCounterMax()) task.commit_num = row->iCommitNum();
        Send(player, task);
    }
}

/// Returns the row of a daily task or chest; null for other tasks.
const ResSystemTaskDescExport* DailyRowOf(const Player& player, const Quest& task) {
    const auto* row = player.server.tables.GetGameData<ResSystemTaskDescExport>(task.tid);
    const bool isDaily = row && SystemTaskCountType::SYSYTEMTASKCOUNTTYPE_DAY == row->chCountType();
    return isDaily ? row : nullptr;
}

/// Claims the first reward of a daily task or chest that was not taken. False when there is none.
bool ClaimDailyTask(Player& player, ItemStacks& left) {
    for (Quest& task : player.data.quest.Mutable().accepted) {
        const auto* row = DailyRowOf(player, task);
        if (!row || task.reward_num >= task.commit_num) continue;
        // Raised before the claim, so the same reward is not found again and the loop in
        // BeginTasks comes to an end.
        ++task.reward_num;
        ClaimExpiring(player, RewardsOf(row->m_Rewards), left);
        // Stops after one reward, as points from it may have filled a chest that comes earlier in
        // the list.
        return true;
    }
    return false;
}

/// Restarts daily tasks and chests. The points that open the chests expire.
void BeginTasks(Player& player, ItemStacks& left) {
    while (ClaimDailyTask(player, left)) continue;
    // Runs only after the loop above has claimed everything, as the reset also clears the record
    // of rewards that are still open.
    for (Quest& task : player.data.quest.Mutable().accepted) {
        if (!DailyRowOf(player, task)) continue;
        task.counter = task.commit_num = task.reward_num = 0;
        Send(player, task);
    }
    constexpr auto kPoints = static_cast<int32_t>(MoneyType::MONEYTYPE_DAY_ACTIVE_POINT);
    // Read after the claims, which can still add points. The wallet is searched by kind of money,
    // while Spend takes the id of the item.
    const int32_t points =
        FindOrAdd(player.data.wallet, &proto::MoneyData::money_type, kPoints).num;
    if (points > 0) player.Spend(Ids::Items::TidePoint, points);
}

// --- quests of events ---

void Send(Player& player, const Activity& activity, const ActivityQuest& quest) {
    S2cActivityQuestNotify notice;
    notice.activity_id = activity.activity_id;
    notice.quest_id = quest.quest_id;
    notice.quest_state = quest.quest_state;
    player.Send(notice);
}

// The notice names the counter and not the quest, so one notice can serve several quests that
// share it.
void SendCount(Player& player, const ActivityQuest& quest) {
    S2cActivityCounterNotify notice;
    notice.counter_id = quest.counter_id;
    notice.counter_val = quest.counter_val;
    player.Send(notice);
}

void FinishIfDone(Player& player, const Activity& activity, ActivityQuest& quest) {
    const auto* row = player.server.tables.GetGameData<ResActivityQuestDescExport>(quest.quest_id);
    // Only an unfinished quest can finish. Quests that are still in preview, finished or rewarded
    // are left alone, even when their count is high enough.
    if (!row || ACTIVITYQUESTSTATE_UNFINISH != quest.quest_state ||
        quest.counter_val < row->iTargetCount())
        return;
    // Must be set before Count, which can come back to this quest through UpdateCounter. The check
    // above then stops the recursion. The quest id is passed as the parameter, so a counter can
    // wait for one particular quest.
    quest.quest_state = static_cast<int32_t>(ACTIVITYQUESTSTATE_FINISH);
    Send(player, activity, quest);
    Count(player, SYSTEMTASKNEEDACTTYPE_ACTIVITYCOUNTERADD, 1, quest.quest_id);
}

// Works in two passes: first all quests with this counter get the new value, and then those that
// reached their target finish. This way the client knows the count before it hears of the new
// state, and nested counting starts from updated values.
void UpdateCounter(Player& player, const ResActivityCounterDescExport& counter, int32_t value) {
    const ActivityQuest* changed = nullptr;
    for (Activity& activity : player.data.activitys)
        for (ActivityQuest& quest : activity.quests) {
            if (quest.counter_id != counter.iID()) continue;
            // From 7 with a value of 5, a counter for the highest value stays at 7, while others
            // go to 12.
            quest.counter_val =
                ActivityCounterType::ACTIVITYCOUNTERTYPE_MAXUPDATE == counter.chType()
                    ? std::max(quest.counter_val, value)
                    : AddClamped(quest.counter_val, value);
            changed = &quest;
        }
    // No quest of the player uses this counter, so there is nothing to send.
    if (!changed) return;
    SendCount(player, *changed);
    for (Activity& activity : player.data.activitys)
        for (ActivityQuest& quest : activity.quests)
            if (quest.counter_id == counter.iID()) FinishIfDone(player, activity, quest);
}

void CountQuests(Player& player, TaskEvent event, int32_t times, int32_t param) {
    for (const auto* counter :
         player.server.tables.GetGameDataList<ResActivityCounterDescExport>()) {
        if (event != counter->nNeedAct()) continue;
        // A parameter of 0 in the table accepts every event of this kind.
        if (counter->iActParam() && counter->iActParam() != param) continue;
        // These counters add up yuan, and are updated by CountPayment instead.
        if (ActivityCounterType::ACTIVITYCOUNTERTYPE_PAY_TOTAL == counter->chType()) continue;
        // For the highest value, the parameter is what was reached, and the number of times does
        // not matter. An event with times 1 and param 12 raises such a counter from 9 to 12, but
        // adds 1 to an ordinary one.
        const bool isHighest =
            ActivityCounterType::ACTIVITYCOUNTERTYPE_MAXUPDATE == counter->chType();
        UpdateCounter(player, *counter, isHighest ? param : times);
    }
}

bool IsDaily(const Player& player, const ActivityQuest& quest) {
    const auto* counter =
        player.server.tables.GetGameData<ResActivityCounterDescExport>(quest.counter_id);
    return counter &&
           ActivityCounterResetType::ACTIVITYCOUNTERRESETTYPE_EVERYDAY == counter->chResetType();
}

/// Quest ids of the opening event contain the day that opens them, counted from the first.
bool IsUpcoming(const Player& player, const ActivityQuest& quest) {
    // Quest 1250 gives (1250 - 1100) / 100 = 1, so it is upcoming on the day of creation and opens
    // one day later. Quests 1100 to 1199 are open at once. Ids outside the range say nothing about
    // a day, and are never upcoming.
    constexpr int32_t kFirst = 1100, kLast = 1799;
    return quest.quest_id >= kFirst && quest.quest_id <= kLast &&
           (quest.quest_id - kFirst) / 100 > DaysSince(player.data.create_time);
}

/// Claims the first reward that expires with its event or day. False when there is none.
bool ClaimExpiringQuest(Player& player, ItemStacks& left) {
    const Tables& tables = player.server.tables;
    for (Activity& activity : player.data.activitys) {
        const bool isOver = IsOver(player.data, tables, activity.activity_id);
        for (ActivityQuest& quest : activity.quests) {
            if (ACTIVITYQUESTSTATE_FINISH != quest.quest_state ||
                !(isOver || IsDaily(player, quest)))
                continue;
            // Set before the claim and even when the quest has no table row, as the loop in
            // BeginQuests would otherwise find the same quest forever.
            quest.quest_state = static_cast<int32_t>(ACTIVITYQUESTSTATE_REWARDED);
            Send(player, activity, quest);  // an open window still shows an event that is over
            if (const auto* row = tables.GetGameData<ResActivityQuestDescExport>(quest.quest_id))
                ClaimExpiring(player, RewardsOf(row->m_Rewards), left);
            // Ends the search, as granted points may have finished a quest that was already
            // passed.
            return true;
        }
    }
    return false;
}

// The order matters: rewards are claimed while the ended events still exist, then these events are
// removed, and only the remaining quests are reset or opened.
void BeginQuests(Player& player, ItemStacks& left) {
    while (ClaimExpiringQuest(player, left)) continue;
    S2cCancleActivityNotify ended;
    std::erase_if(player.data.activitys, [&](const Activity& activity) {
        if (!IsOver(player.data, player.server.tables, activity.activity_id)) return false;
        ended.ids.push_back(activity.activity_id);
        return true;
    });
    if (!ended.ids.empty()) player.Send(ended);

    for (Activity& activity : player.data.activitys)
        for (ActivityQuest& quest : activity.quests) {
            // The old state is compared at the end, so a quest that is both reset and opened
            // causes one notice of its state.
            const int32_t before = quest.quest_state;
            if (IsDaily(player, quest)) {
                quest.counter_val = quest.quest_state = 0;
                SendCount(player, quest);
            }
            if (IsUpcoming(player, quest))
                quest.quest_state = static_cast<int32_t>(ACTIVITYQUESTSTATE_PREVIEW);
            else if (ACTIVITYQUESTSTATE_PREVIEW == quest.quest_state)
                quest.quest_state = static_cast<int32_t>(ACTIVITYQUESTSTATE_UNFINISH);
            if (quest.quest_state == before) continue;
            Send(player, activity, quest);
            SendCount(player, quest);  // the client ignored the count before the quest opened
            // The count also rises while a quest is in preview, but it cannot finish then. If the
            // target was reached in that time, it finishes now.
            FinishIfDone(player, activity, quest);
        }
}

// --- passes ---

int32_t ProgressPerLevel(const Player& player, PassCardType type) {
    // At least 1, as AdvancePass divides by this. Passes other than the gem pass use the value for
    // oil.
    return std::max(
        1,
        ParameterOf(player, PassCardType::PASSCARD_GEM == type
                                ? GlobalParameterType::GLOBALPARAMETERE_PASSCARDUPRESUME_GEM
                                : GlobalParameterType::GLOBALPARAMETERE_PASSCARDUPRESUME_VIRGOR));
}

void AdvancePass(Player& player, PassCardType type, int32_t count) {
    for (PassCard& pass : player.data.pass_card) {
        if (type != pass.type) continue;
        const bool isByStage = type == PassCardType::PASSCARD_LEVEL;
        // For the stage pass, count is the number of a stage, so winning stage 5 again after stage
        // 12 leaves 12. For the others it is an amount to add. Progress is a total: at 100 per
        // level, 250 gives level 1 + 2 = 3.
        pass.progress =
            isByStage ? std::max(pass.progress, count) : AddClamped(pass.progress, count);
        pass.level = isByStage ? std::max(pass.progress, 1)
                               : 1 + pass.progress / ProgressPerLevel(player, type);
        S2cSyncPassCardProgress notice;
        notice.type = pass.type;
        notice.progress = pass.progress;
        notice.level = pass.level;
        player.Send(notice);
    }
}

/// Restarts expired passes. Their premium rewards must be bought again.
void BeginPasses(Player& player, ItemStacks& left) {
    constexpr int32_t kDays = 30;
    for (PassCard& pass : player.data.pass_card) {
        if (DaysSince(pass.time) < kDays) continue;
        // Has to come before the reset, which clears the level and the columns that decide what
        // can be claimed.
        std::ranges::copy(ClaimAllRewards(player, pass), std::back_inserter(left));
        // The new term starts today and not when the old one ended, so a player who returns after
        // 45 days still gets a full term.
        pass.time = StartOfDay(Today());
        // The stage pass keeps its level and progress, as these stand for the highest stage won
        // and not for what was collected during the term.
        if (PassCardType::PASSCARD_LEVEL != pass.type) {
            pass.level = 1;
            pass.progress = 0;
        }
        // Only the free column 0 stays active. Clearing the indices makes its rewards available
        // again.
        for (PassCardLevelData& column : pass.level_data) {
            column.active = column.card_level == 0;
            column.award_index.clear();
        }
        SendPass(player, pass);
    }
}

}  // namespace

// For most events, times is the amount; param narrows down the event, or holds the value reached,
// such as the stage won. A count of 0 or less is ignored, so progress cannot go down here.
void Count(Player& player, TaskEvent event, int32_t times, int32_t param) {
    if (times <= 0) return;
    CountTasks(player, event, times);
    CountQuests(player, event, times, param);
    if (event == SYSTEMTASKNEEDACTTYPE_GETGEM)
        AdvancePass(player, PassCardType::PASSCARD_GEM, times);
    if (event == SYSTEMTASKNEEDACTTYPE_MAINLEVELPASS)
        AdvancePass(player, PassCardType::PASSCARD_LEVEL, param);
    if (event == SYSTEMTASKNEEDACTTYPE_RESUMECURRENCY &&
        MoneyType::MONEYTYPE_PASSCARD_VIGOR == param)
        AdvancePass(player, PassCardType::PASSCARD_VIRGER, times);
    // Points also count towards the tasks that wait for a number of points. This calls CountTasks
    // directly, so quest counters and passes do not see a second event.
    if (event == SYSTEMTASKNEEDACTTYPE_ADD_MONEY && MoneyType::MONEYTYPE_DAY_ACTIVE_POINT == param)
        CountTasks(player, SYSTEMTASKNEEDACTTYPE_DAYACTIVE, times);
}

// Pearls go through Count like other events. The yuan go straight to the counters of total
// payments, which CountQuests leaves out, so that the two amounts are not mixed.
void CountPayment(Player& player, int32_t yuan, int32_t pearls) {
    Count(player, SYSTEMTASKNEEDACTTYPE_PAY_DIAMOND, pearls);
    for (const auto* counter : player.server.tables.GetGameDataList<ResActivityCounterDescExport>())
        if (ActivityCounterType::ACTIVITYCOUNTERTYPE_PAY_TOTAL == counter->chType())
            UpdateCounter(player, *counter, yuan);
}

// With a duration of 7, an event runs on days 0 to 6 after the creation of the player and is over
// from day 7. An event without a table row, or with another kind of duration, is not over.
bool IsOver(const proto::PlayerData& player, const Tables& tables, int32_t activity) {
    const auto* row = tables.GetGameData<ResActivityDescExport>(activity);
    return row && ActivityDurationType::ACTIVITYDURATIONTYPE_CREATEROLE == row->chDurationType() &&
           DaysSince(player.create_time) >= row->GetDurationParam(0);
}

// The login is counted last, as the resets before it would set the new day's first count back to
// 0.
void BeginDayOfTasks(Player& player, ItemStacks& left) {
    BeginTasks(player, left);
    BeginQuests(player, left);
    BeginPasses(player, left);
    Count(player, SYSTEMTASKNEEDACTTYPE_LOGIN);
}

}  // namespace standin
