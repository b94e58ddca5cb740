/*
 * Tracks the quests of the current activities, sends requests to claim their rewards and works out
 * how long an activity still runs. The login data fills a dictionary keyed by activity id, and
 * server notifications then add or remove activities and update quest states and counters.
 * Claiming does not change a quest locally: its state moves on when the server sends a quest
 * notification. Quests are shared pointers, so a caller that holds one sees these updates. The
 * time functions at the end keep no state and compare their parameters with the server time.
 */
#include "player/ActivityDataMgr.h"

#include <algorithm>

#include "engine_core/Format.h"
#include "engine_core/TextAssets.h"
#include "foundation/LogContext.h"
#include "net/NetRecvLogicMsgHandler.h"
#include "net_messages/Login.h"
#include "net_messages/Tasks.h"
#include "player/Requests.h"
#include "session/UIMainContext.h"
#include "tables/Enumerations.h"
#include "tables/lobby/Activities.h"
#include "texts/Claims.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/messages/Tasks.h"
#include "ui_framework/texts/UITimeUtils.h"

using MobaResDBMeta::ActivityQuestState;
using enum ActivityQuestState;
using Quest = ActivityData::Quest;

namespace {

// Has to run after every change of a quest state, or bFinished goes stale. A quest that is done
// but unclaimed keeps the activity unfinished, while an activity without quests counts as
// finished, because all_of is true for an empty list.
void CheckIfFinished(ActivityData& activity) {
    activity.bFinished = std::ranges::all_of(activity.activityTasks, [](const Quest& quest) {
        return quest->quest_state == ACTIVITYQUESTSTATE_REWARDED;
    });
}

// FINISH means that the quest is done and its reward still waits; once claimed, the state is
// REWARDED. The pointer must not be null.
bool IsClaimable(const Quest& quest) {
    return quest->quest_state == ACTIVITYQUESTSTATE_FINISH;
}

}  // namespace

void ActivityDataMgr::OnCreate() {
    NetRecvLogicMsgHandler& server = *NetMgr::Instance()->GetNetRecvLogicMsgHandler();
    server.AddListener<&ActivityDataMgr::OnS2cActivityQuestNotify>(this);
    server.AddListener<&ActivityDataMgr::OnS2cActivityCounterNotify>(this);
    server.AddListener<&ActivityDataMgr::OnS2cCancleActivityNotify>(this);
    server.AddListener<&ActivityDataMgr::OnS2cAddActivityNotify>(this);
    server.AddListener<&ActivityDataMgr::OnS2cTakeActivityQuestRewardRsp>(this);
    server.AddListener<&ActivityDataMgr::OnS2cTakeActivityQuestRewardByAidRsp>(this);
}

void ActivityDataMgr::OnInit(const proto::S2cLoginRsp& rsp) {
    constexpr char kSettings[] = "Assets/Res/data/UI/ActivityCfg.txt";
    // If the file cannot be read, the login carries on and m_ActivityCfg keeps what it had.
    if (const auto text = engine::TextAssets::Read(kSettings)) {
        const LogContext reading(kSettings);
        m_ActivityCfg.OpenBytes(*text);
    }
    // Add ignores ids that are already present, so without clearing first, activities from an
    // earlier login would keep their old quest states.
    m_ActivityDataDic.Clear();
    for (const proto::Activity& activity : rsp.Data->activitys) Add(activity);
}

void ActivityDataMgr::Add(const proto::Activity& activity) {
    // The first entry wins. A repeated notification therefore neither resets progress nor replaces
    // quest objects that callers may hold.
    if (m_ActivityDataDic.ContainsKey(activity.activity_id)) return;
    ActivityData data;
    for (const proto::ActivityQuest& quest : activity.quests)
        data.activityTasks.push_back(std::make_shared<ActivityQuestData>(
            ActivityQuestData{activity.activity_id, quest.quest_id, quest.counter_id,
                              quest.counter_val, ActivityQuestState{quest.quest_state}}));
    std::ranges::stable_sort(data.activityTasks, {}, [](const Quest& it) { return it->quest_id; });
    // Must come before data is moved into the dictionary. The server may send an activity whose
    // quests are all rewarded already, so the flag cannot simply start as false.
    CheckIfFinished(data);
    m_ActivityDataDic.Add(activity.activity_id, std::move(data));
}

// --- queries ---

const ActivityData* ActivityDataMgr::GetActivityData(int activityId) const {
    // Null for an unknown id. The pointer leads into the dictionary, so do not keep it past the
    // removal of the activity or the next login.
    return m_ActivityDataDic.Find(activityId);
}

// Null when either the activity or the quest is unknown. The returned pointer shares ownership, so
// the quest outlives the removal of its activity, but then gets no more updates.
Quest ActivityDataMgr::GetActivityQuestData(int activityID, int questID) const {
    const ActivityData* activity = GetActivityData(activityID);
    if (!activity) return nullptr;
    const auto& quests = activity->activityTasks;
    const auto quest = std::ranges::find(quests, questID, [](auto& it) { return it->quest_id; });
    return quest == quests.end() ? nullptr : *quest;
}

std::vector<Quest> ActivityDataMgr::GetCfgQuests(const std::string& section,
                                                 const std::string& key) const {
    std::vector<Quest> quests;
    // The section names one activity and lists its quests under numbered keys. For the key
    // "OpenServer1Task", a value of 2 in "OpenServer1TaskNum" makes the loop read
    // "OpenServer1Task1" and "OpenServer1Task2".
    const int activity = GetCfgValue(section, "ActivityID");
    const int count = GetCfgValue(section, key + "Num");
    // Numbering starts at 1. Quests that the activity does not hold are skipped, so the result can
    // be shorter than the count, and a position in it need not match the number in the key.
    for (int i = 1; i <= count; ++i)
        if (const Quest quest =
                GetActivityQuestData(activity, GetCfgValue(section, key + std::to_string(i))))
            quests.push_back(quest);
    return quests;
}

bool ActivityDataMgr::IsVisiableRedpoint(int activityID) const {
    const ActivityData* activity = GetActivityData(activityID);
    return activity && std::ranges::any_of(activity->activityTasks, IsClaimable);
}

bool ActivityDataMgr::IsHaveRedPoint_QiriSystemByDayIndex(int dayIndex) const {
    // Day indexes start at 0 but the keys at 1, so index 0 reads "OpenServer1Task".
    const std::string key = engine::Format("OpenServer{0}Task", dayIndex + 1);
    return std::ranges::any_of(GetCfgQuests("OpenServer", key), IsClaimable);
}

// --- claiming ---

void ActivityDataMgr::OnClickTakeActivityReward(const ActivityQuestData& questData, bool oneKey) {
    // Only a finished quest leads to a request; the other states just show the player why nothing
    // can be claimed. With oneKey the request carries the id of the activity instead of that of
    // the quest.
    switch (questData.quest_state) {
        case ACTIVITYQUESTSTATE_UNFINISH:
            return UICommonTips::Show(Texts::NotDoneYet);
        case ACTIVITYQUESTSTATE_PREVIEW:
            return UICommonTips::Show(Texts::NotStartedYet);
        case ACTIVITYQUESTSTATE_REWARDED:
            return UICommonTips::Show(Texts::IsClaimedAlready);
        case ACTIVITYQUESTSTATE_FINISH:
            return oneKey ? OnC2sTakeActivityQuestRewardByIDReq(questData.activity_id)
                          : OnTakeActivityReward(questData.quest_id);
    }
}

void ActivityDataMgr::OnTakeActivityReward(int questId) {
    proto::C2sTakeActivityQuestRewardReq request;
    request.quest_id = questId;
    Requests::Send(request);
}

void ActivityDataMgr::OnS2cTakeActivityQuestRewardRsp(
    const proto::S2cTakeActivityQuestRewardRsp& rsp) {
    // The quest state is left alone here; OnS2cActivityQuestNotify is what updates it, together
    // with bFinished.
    Requests::CheckReply<proto::C2sTakeActivityQuestRewardReq>(rsp);
}

void ActivityDataMgr::OnC2sTakeActivityQuestRewardByIDReq(int activityID) {
    proto::C2sTakeActivityQuestRewardByAidReq request;
    request.aid = activityID;
    Requests::Send(request);
}

void ActivityDataMgr::OnS2cTakeActivityQuestRewardByAidRsp(
    const proto::S2cTakeActivityQuestRewardByAidRsp& rsp) {
    Requests::CheckReply<proto::C2sTakeActivityQuestRewardByAidReq>(rsp);
}

// --- notifications ---

void ActivityDataMgr::OnS2cActivityQuestNotify(const proto::S2cActivityQuestNotify& notify) {
    ActivityData* activity = m_ActivityDataDic.Find(notify.activity_id);
    // For an unknown activity nothing changes, so no message is posted either.
    if (!activity) return;
    for (const Quest& quest : activity->activityTasks)
        if (quest->quest_id == notify.quest_id)
            quest->quest_state = ActivityQuestState{notify.quest_state};
    CheckIfFinished(*activity);
    UIManager::PostMessage(UIMsgIDDef::ON_ACTIVITYTASKSTATECHANGE_NOTIFY);
}

void ActivityDataMgr::OnS2cActivityCounterNotify(const proto::S2cActivityCounterNotify& notify) {
    // The notification names a counter but no activity, and quests may share a counter, so every
    // quest is checked. Quests in the preview state keep their old value. Writing works although
    // activity is const, because that covers the pointers and not the quests they point to.
    // bFinished depends on states alone and needs no update.
    for (const auto& [id, activity] : m_ActivityDataDic)
        for (const Quest& quest : activity.activityTasks)
            if (quest->counter_id == notify.counter_id &&
                quest->quest_state != ACTIVITYQUESTSTATE_PREVIEW)
                quest->counter_val = notify.counter_val;
    UIManager::PostMessage(UIMsgIDDef::ON_ACTIVITYCOUNTERCHANGE_NOTIFY);
}

void ActivityDataMgr::OnS2cCancleActivityNotify(const proto::S2cCancleActivityNotify& notify) {
    for (const int32_t id : notify.ids) m_ActivityDataDic.Remove(id);
    UIManager::PostMessage(UIMsgIDDef::ON_ACTIVITYREMOVE_NOTIFY);
}

void ActivityDataMgr::OnS2cAddActivityNotify(const proto::S2cAddActivityNotify& notify) {
    // The message below is posted even when the notification has no activity or its id is already
    // held, so listeners should not take it as proof of a new entry.
    if (notify.activity) Add(*notify.activity);
    UIManager::PostMessage(UIMsgIDDef::ON_ACTIVITYADD_NOTIFY);
}

// --- time left ---

namespace {

constexpr int kDay = 86400;

/// The time until the end of the current run of consecutive open days in this week.
int64_t TimeLeftOfOpenDays(int openDays) {
    const int64_t now = UIMainContext::GetServerTime();
    const int today = (UITimeUtils::GetDayOfWeek(now) + 6) % 7;  // 0: Monday
    // Bit 6 of openDays is Monday and bit 0 is Sunday. With openDays 112 (binary 1110000, Monday
    // to Wednesday) on a Tuesday, today is 1, bits 5 and 4 are set and bit 3 is not, so days
    // becomes 2. The check against 7 comes first and keeps the shift from going negative; it also
    // ends the run on Sunday, even if Monday is open.
    int days = 0;
    while (today + days < 7 && (openDays >> (6 - today - days) & 1)) ++days;
    // Full days count from today's midnight, so the part of today that has passed is taken off. In
    // the example at 10:00 this is 172800 - 36000 = 136800 seconds. If today is closed, days is 0
    // and the result is zero or negative.
    return int64_t{days} * kDay - (now - UITimeUtils::GetZeroClockTimeStamp());
}

int64_t TimeLeftOfDaysSince(int64_t start, int days) {
    // Days are spans of 86400 seconds from the exact start, not calendar days. A start of 1000000
    // with 7 days ends at 1604800, which leaves 104800 at time 1500000. The product is computed in
    // 64 bits because it would overflow an int from 24856 days on.
    return std::max<int64_t>(0, start + int64_t{days} * kDay - UIMainContext::GetServerTime());
}

}  // namespace

// The type decides what the parameters mean: a mask of open weekdays, the start and end of a
// period, or a number of days since the server opened or the role was created. Only a period uses
// param2.
int64_t ActivityUtils::GetActivityLeftTime(int type, int param1, int param2) {
    using enum MobaResDBMeta::ActivityDurationType;
    const int64_t now = UIMainContext::GetServerTime();
    switch (MobaResDBMeta::ActivityDurationType{type}) {
        case ACTIVITYDURATIONTYPE_WEEKDAY:
        case ACTIVITYDURATIONTYPE_NATURAL_WEEKDAY:
            return TimeLeftOfOpenDays(param1);
        case ACTIVITYDURATIONTYPE_PERIOD:
            // Both ends are exclusive. For 100 to 200, time 150 gives 50, while 100 and 200 give
            // 0.
            return param1 < now && now < param2 ? param2 - now : 0;
        case ACTIVITYDURATIONTYPE_OPENSERVER:
            return TimeLeftOfDaysSince(UIMainContext::openServerTime, param1);
        case ACTIVITYDURATIONTYPE_CREATEROLE:
            return TimeLeftOfDaysSince(UIMainContext::createRoleTime, param1);
        // Perpetual activities end up here too, so 0 does not always mean that the time has run
        // out; GetActivityLeftTimeStr treats them separately.
        default:
            return 0;
    }
}

std::string ActivityUtils::GetActivityLeftTimeStr(std::string_view text, int type, int param1,
                                                  int param2) {
    using enum MobaResDBMeta::ActivityDurationType;
    // Weekday types give a negative time on a closed day, which is shown as 0.
    const int left =
        static_cast<int>(std::max<int64_t>(0, GetActivityLeftTime(type, param1, param2)));
    switch (MobaResDBMeta::ActivityDurationType{type}) {
        case ACTIVITYDURATIONTYPE_WEEKDAY:
        case ACTIVITYDURATIONTYPE_NATURAL_WEEKDAY:
            return engine::Format(text, UITimeUtils::GetTime2(left));
        case ACTIVITYDURATIONTYPE_PERIOD:
        case ACTIVITYDURATIONTYPE_OPENSERVER:
        case ACTIVITYDURATIONTYPE_CREATEROLE:
            return engine::Format(text, UITimeUtils::GetTime3(left));
        case ACTIVITYDURATIONTYPE_PERPETUAL:
            // A perpetual activity has no time to show, so the placeholder in text is filled with
            // the translated word instead.
            return engine::Format(text, UIManager::Instance()->GetLanguageByKey(Texts::ForEver));
        // For other types the result is empty, without even the surrounding text.
        default:
            return {};
    }
}
