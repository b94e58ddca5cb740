/*
 * Tests daily tasks, timed events and season passes from both ends of the connection. Tests on
 * TasksTest send requests as a player would and call Settle() so that the answers have arrived
 * before results are read. Tests on SimulatedServerTasksTest build the server's messages
 * themselves and deliver them, which reaches states such as refusals directly. One test without a
 * fixture checks the arithmetic of an event's remaining time. Many expected amounts are looked up
 * with RewardOf() instead of being written out, so they follow the tables.
 */
#include <ctime>
#include <iomanip>
#include <sstream>

#include "Amounts.h"
#include "net_messages/Cards.h"
#include "net_messages/Login.h"
#include "net_messages/Tasks.h"
#include "player/ActivityDataMgr.h"
#include "player/PassCardDataMgr.h"
#include "player/ServedPlayer.h"
#include "player/TaskDataMgr.h"
#include "player/ZhuanpanDataMgr.h"
#include "session/UIMainContext.h"
#include "tables/Enumerations.h"
#include "tables/Ids.h"
#include "tables/growth/Economy.h"
#include "tables/lobby/Activities.h"
#include "tables/lobby/PassCards.h"
#include "tables/lobby/Tasks.h"

namespace {

using enum MobaResDBMeta::PassCardType;
using MobaResDBMeta::ActivityQuestState;
using MobaResDBMeta::MoneyType;

struct TasksTest : ServedPlayer {
    // Moves the clock by one day of 86400 seconds at a time and settles before the next, so that
    // each change of day is handled on its own. With 0 days nothing happens.
    void AdvanceDays(int days) {
        for (; days > 0; --days) {
            engine::Clock::SetUnixTime(engine::Clock::UnixTime() + 86400);
            Settle();
            Settle();  // what the new day changes comes after the first answer
        }
    }
    static int64_t Money(MoneyType type) { return UIMainContext::GetMoney(type); }

    // The tests go on using these references after LogInAs(), so a change of account must refill
    // the managers, not replace them.
    ActivityDataMgr& events = *PlayerDataMgr::GetDataMgr<ActivityDataMgr>();
    PassCardDataMgr& passes = *PlayerDataMgr::GetDataMgr<PassCardDataMgr>();
    TaskDataMgr& tasks = *PlayerDataMgr::GetDataMgr<TaskDataMgr>();
};

constexpr int kSpinTwice = 103, kFirstChest = 201;

TEST_F(TasksTest, DailyTaskPaysOncePerDayAndFillsTheChests) {
    EXPECT_EQ(tasks.GetTaskQuestState(kSpinTwice), TaskDataMgr::Unfinished);
    tasks.OnCommitQuest(kSpinTwice);  // not completed yet
    Settle();
    Command("add_item 14 100");  // coins for the wheel
    for (int turn = 0; turn < 2; ++turn) {
        PlayerDataMgr::GetDataMgr<ZhuanpanDataMgr>()->OnC2sStartActiveWheelReq(1);
        Settle();
    }
    const int glass = bag.GetBagItemNum(Ids::Items::Glass);  // the prizes may include glass
    EXPECT_EQ(tasks.GetTaskQuestState(kSpinTwice), TaskDataMgr::Claimable);
    tasks.OnCommitQuest(kSpinTwice);
    Settle();
    // The second claim must pay nothing: the amounts below include the reward exactly once.
    tasks.OnCommitQuest(kSpinTwice);
    Settle();
    EXPECT_EQ(tasks.GetTaskQuestState(kSpinTwice), TaskDataMgr::Claimed);
    EXPECT_EQ(bag.GetBagItemNum(Ids::Items::Glass),
              glass + RewardOf<ResSystemTaskDescExport>(Ids::Items::Glass, kSpinTwice));
    EXPECT_EQ(Money(MoneyType::MONEYTYPE_DAY_ACTIVE_POINT),
              RewardOf<ResSystemTaskDescExport>(Ids::Items::TidePoint, kSpinTwice));
    // Progress belongs to the account. Another player sees the task unfinished, and logging in as
    // the first one again finds the claim still recorded.
    LogInAs("ole");
    EXPECT_EQ(tasks.GetTaskQuestState(kSpinTwice), TaskDataMgr::Unfinished);
    LogInAs("mira");
    EXPECT_EQ(tasks.GetTaskQuestState(kSpinTwice), TaskDataMgr::Claimed);

    const int64_t gold = Money(MoneyType::MONEYTYPE_GOLD);
    // Nothing was done for the chest itself: the points paid by kSpinTwice are enough to make it
    // claimable.
    EXPECT_EQ(tasks.GetTaskQuestState(kFirstChest), TaskDataMgr::Claimable);
    tasks.OnCommitQuest(kFirstChest);
    Settle();
    EXPECT_EQ(Money(MoneyType::MONEYTYPE_GOLD),
              gold + RewardOf<ResSystemTaskDescExport>(Ids::Items::Gold, kFirstChest));

    AdvanceDays(1);
    EXPECT_EQ(tasks.GetTaskQuestState(kSpinTwice), TaskDataMgr::Unfinished);
    EXPECT_EQ(tasks.GetTaskQuestState(kFirstChest), TaskDataMgr::Unfinished);
    EXPECT_EQ(Money(MoneyType::MONEYTYPE_DAY_ACTIVE_POINT), 0);
}

TEST(ActivityUtilsTest, CountsTheSecondsUntilAnEventEnds) {
    using enum MobaResDBMeta::ActivityDurationType;
    constexpr int kDay = 86400, kHour = 3600;
    // std::mktime takes this as local time, so the weekday cases need midnight to be found in
    // local time too.
    std::tm monday{};
    std::stringstream("2026-01-05 06:00") >> std::get_time(&monday, "%Y-%m-%d %H:%M");
    const int now = static_cast<int>(std::mktime(&monday));
    // Pairing the server's login time with the client's present clock means that no time has
    // passed since login, so the server time is now.
    UIMainContext::loginServerTime = now;
    UIMainContext::loginTime = engine::Clock::RealTime();
    UIMainContext::openServerTime = now - kDay;
    UIMainContext::createRoleTime = now - 3 * kDay;
    const struct {
        MobaResDBMeta::ActivityDurationType type;
        // The type decides what first and second mean. For weekdays, first is a mask of seven
        // digits with Monday leftmost: 1101000 on Monday at 06:00 leaves 18 hours of today and 24
        // of Tuesday, which is 2 days minus 6 hours. With Monday closed, the result is the way
        // back to midnight, -6 hours. For periods they are start and end, and a past end gives 0.
        // Otherwise first counts days: 7 days from an opening one day ago leave 6, while 2 days
        // from a creation three days ago give 0, not a negative number.
        int first, second, remaining;
    } events[] = {
        {ACTIVITYDURATIONTYPE_WEEKDAY, 0b1101000, 0, 2 * kDay - 6 * kHour},  // closed on Wednesday
        {ACTIVITYDURATIONTYPE_WEEKDAY, 0b0111111, 0, -6 * kHour},            // closed on Monday
        {ACTIVITYDURATIONTYPE_PERIOD, now - 5, now + 9, 9},
        {ACTIVITYDURATIONTYPE_PERIOD, now - 5, now - 1, 0},
        {ACTIVITYDURATIONTYPE_OPENSERVER, 7, 0, 6 * kDay},
        {ACTIVITYDURATIONTYPE_CREATEROLE, 7, 0, 4 * kDay},
        {ACTIVITYDURATIONTYPE_CREATEROLE, 2, 0, 0},
    };
    for (const auto& [type, first, second, remaining] : events)
        EXPECT_EQ(ActivityUtils::GetActivityLeftTime(static_cast<int>(type), first, second),
                  remaining);
}

TEST_F(TasksTest, OpeningEventUnlocksDailyAndEndsAfterSevenDays) {
    const auto stateOf = [this](int quest) {
        return events.GetActivityQuestData(1, quest)->quest_state;
    };
    // On the first day 1101 can be claimed while 1201 is only previewed. Together with 1301 below,
    // this shows that the quests open day by day.
    EXPECT_EQ(stateOf(1101), ActivityQuestState::ACTIVITYQUESTSTATE_FINISH);
    EXPECT_EQ(stateOf(1201), ActivityQuestState::ACTIVITYQUESTSTATE_PREVIEW);
    events.OnTakeActivityReward(1101);
    Settle();
    EXPECT_EQ(stateOf(1101), ActivityQuestState::ACTIVITYQUESTSTATE_REWARDED);
    const int points = RewardOf<ResActivityQuestDescExport>(Ids::Items::EventPoint, 1101);
    EXPECT_EQ(Money(MoneyType::MONEYTYPE_ACTIVITYSCORE), points);
    // The points earned by claiming also advance quest 1001, so its counter equals the score.
    EXPECT_EQ(events.GetActivityQuestData(1, 1001)->counter_val, points);
    events.OnTakeActivityReward(1101);
    Settle();
    EXPECT_EQ(Money(MoneyType::MONEYTYPE_ACTIVITYSCORE), points);

    AdvanceDays(1);
    EXPECT_EQ(stateOf(1201), ActivityQuestState::ACTIVITYQUESTSTATE_FINISH);
    EXPECT_EQ(stateOf(1301), ActivityQuestState::ACTIVITYQUESTSTATE_PREVIEW);
    // This request names the event, not a quest, and still collects the finished quest 1201.
    events.OnC2sTakeActivityQuestRewardByIDReq(1);
    Settle();
    EXPECT_EQ(stateOf(1201), ActivityQuestState::ACTIVITYQUESTSTATE_REWARDED);

    // One day has already passed, so these six make seven. The event must still be closed after a
    // new login, while event 2 stays open.
    AdvanceDays(6);
    EXPECT_TRUE(events.IsActivityClose(1));
    LogInAs("mira");
    EXPECT_TRUE(events.IsActivityClose(1));
    EXPECT_FALSE(events.IsActivityClose(2));
}

TEST_F(TasksTest, SpentOilAndGainedGemsLevelUpTheirPasses) {
    const auto levelOf = [this](auto type) {
        return passes.GetPassCardTypeRunTimeData(type)->passCardCurLevel;
    };
    Command("add_item 6 350");  // oil
    // Removing items by command counts as spending them. Of the 350 oil, 300 lead to level 2 and
    // 50 are left towards the next 300.
    Command("add_item 6 -350");
    Command("add_item 8651 25");
    EXPECT_EQ(levelOf(PASSCARD_VIRGER), 2);
    const auto progress = passes.GetPassCardTypeRunTimeData(PASSCARD_VIRGER)->GetLevelProgress();
    EXPECT_EQ(progress.now, 50);
    EXPECT_EQ(progress.total, 300);
    EXPECT_EQ(levelOf(PASSCARD_GEM), 2);
    EXPECT_EQ(levelOf(PASSCARD_LEVEL), 1);

    // This request takes the column before the level, whereas GetPassCardAwardState() below takes
    // the level first.
    passes.OnC2sPassCardAwardsReq(PASSCARD_VIRGER, 0, 3);  // level not reached
    Settle();
    passes.OnC2sPassCardAwardsReq(PASSCARD_VIRGER, 1, 2);  // not bought
    Settle();
    EXPECT_EQ(bag.GetBagItemNum(Ids::Items::Glass), 0);
    passes.OnC2sPassCardAwardsReq(PASSCARD_VIRGER, 0, 2);
    Settle();
    const auto glassOf = [](int level) {  // of the oil pass
        // The reward rows of this pass are numbered from 100, so level 2 is row 102.
        return RewardOf<ResPassCardLvRewardExport>(Ids::Items::Glass, 100 + level);
    };
    EXPECT_EQ(bag.GetBagItemNum(Ids::Items::Glass), glassOf(2));
    EXPECT_EQ(passes.GetPassCardAwardState(PASSCARD_VIRGER, 2, 0),
              PassCardAwardState::REWARD_FINISHED);
    // Level 2 is already claimed, so claiming everything adds just the reward of level 1.
    passes.OnC2sPassCardOneKeyAwardsReq(PASSCARD_VIRGER);
    Settle();
    EXPECT_EQ(bag.GetBagItemNum(Ids::Items::Glass), glassOf(2) + glassOf(1));
    EXPECT_FALSE(passes.IsHasCanAwardPassCard(PASSCARD_VIRGER));

    // Thirty days later the pass is back at level 1, and a reward can be claimed again although
    // both had been collected.
    AdvanceDays(30);
    EXPECT_EQ(levelOf(PASSCARD_VIRGER), 1);
    EXPECT_TRUE(passes.IsHasCanAwardPassCard(PASSCARD_VIRGER));
}

// The files are a member, so they exist before the constructor's body loads the tables. A test
// that writes its own rows has to call tables.OnInit() again.
struct SimulatedServerTasksTest : testing::Test, ServedClient {
    SimulatedServerTasksTest() { tables.OnInit(); }
    TableFiles files{TableFiles::GameFiles};
};

TEST_F(SimulatedServerTasksTest, PassLevelWithoutARewardIsNotClaimable) {
    ResPassCardLvRewardExport first, second;
    first.m_iLevel = 5;
    first.m_Rewards[0].m_iItemID = Ids::Items::Glass;
    first.m_Rewards[0].m_iItemNum = 1;
    second.m_iLevel = 10;
    files.Write<ResPassCardLvRewardExport>({first, second});
    tables.OnInit();
    proto::S2cLoginRsp reply = LoginReply();
    proto::PassCard& card = reply.Data.Mutable().pass_card.emplace_back();
    card.level = 10;
    card.level_data.resize(2);
    card.level_data[1].card_level = 1;
    for (proto::PassCardLevelData& column : card.level_data) column.active = true;
    Deliver(reply);
    const auto& passes = *PlayerDataMgr::GetDataMgr<PassCardDataMgr>();
    EXPECT_TRUE(passes.IsHasCanAwardPassCard(PASSCARD_VIRGER));
    // Level 5 is now claimed in the first column. Level 10 and the whole second column are reached
    // and active, so only their lack of reward items keeps them from being claimable.
    card.level_data[0].award_index = {5};
    Deliver(reply);
    EXPECT_FALSE(passes.IsHasCanAwardPassCard(PASSCARD_VIRGER));
}

TEST_F(SimulatedServerTasksTest, BuyingAPassColumnUnlocksItForOneSeason) {
    proto::S2cLoginRsp reply = LoginReply();
    reply.Data.Mutable();
    Deliver(reply);
    const auto& passes = *PlayerDataMgr::GetDataMgr<PassCardDataMgr>();
    const auto state = [&] { return passes.GetPassCardAwardState(PASSCARD_VIRGER, 1, 1); };
    EXPECT_EQ(state(), PassCardAwardState::LOCK);
    proto::S2cSyncPassCardLevel bought;
    bought.type = static_cast<int32_t>(PASSCARD_VIRGER);
    bought.card_level = 1;
    bought.active = true;
    Deliver(bought);
    // The column is open now, but the login brought no pass data, so level 1 is not reached yet.
    EXPECT_EQ(state(), PassCardAwardState::LEVEL_LIMIT);
    proto::S2cPassCardAwardsRsp claimed;
    // The client takes over the claim as the server reports it, even though it has just given the
    // level as not reached.
    claimed.card_level = claimed.level = 1;
    Deliver(claimed);
    EXPECT_EQ(state(), PassCardAwardState::REWARD_FINISHED);

    proto::S2cPassCardReset season;
    // The new season's pass has a level but no column data, so the purchase no longer counts.
    season.pass_card.Mutable().level = 1;
    Deliver(season);
    EXPECT_EQ(state(), PassCardAwardState::LOCK);
}

TEST_F(SimulatedServerTasksTest, TaskRestartsOnlyWhenTheServerAgrees) {
    // The client has to be logged in here, because the test receives the request that it sends.
    ASSERT_TRUE(LogIn());
    proto::S2cLoginRsp reply = LoginReply();
    proto::Quest& begun = reply.Data.Mutable().quest.Mutable().accepted.emplace_back();
    begun.tid = kSpinTwice;
    begun.counter = 1;
    Deliver(reply);
    TaskDataMgr& tasks = *PlayerDataMgr::GetDataMgr<TaskDataMgr>();
    tasks.OnC2sRefreshDailyQuestReq(kSpinTwice);
    EXPECT_EQ(Receive<proto::C2sRefreshDailyQuestReq>().tid, kSpinTwice);

    proto::S2cRefreshDailyQuestRsp rsp;
    rsp.tid = kSpinTwice;
    rsp.new_quest.Mutable().tid = kSpinTwice;
    // The refusal already carries a new quest with counter 0, so a counter that stays at 1 proves
    // that ok decides whether the quest is replaced.
    Deliver(rsp);  // refused
    EXPECT_EQ(tasks.GetTaskData(kSpinTwice)->counter, 1);
    rsp.ok = true;
    Deliver(rsp);
    EXPECT_EQ(tasks.GetTaskData(kSpinTwice)->counter, 0);
}

TEST_F(SimulatedServerTasksTest, EventsCanStartAndEndWhileThePlayerIsOnline) {
    const auto& events = *PlayerDataMgr::GetDataMgr<ActivityDataMgr>();
    // No login data mentions event 9, so this notice alone must create it together with its quest.
    proto::S2cAddActivityNotify begun;
    proto::Activity& event = begun.activity.Mutable();
    event.activity_id = 9;
    event.quests.emplace_back().quest_id = 91;
    Deliver(begun);
    EXPECT_TRUE(events.GetActivityQuestData(9, 91));
    proto::S2cCancleActivityNotify ended;
    ended.ids = {9};
    Deliver(ended);
    EXPECT_TRUE(events.IsActivityClose(9));
}

}  // namespace
