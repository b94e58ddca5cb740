#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/TMap.h"
#include "foundation/IniFileParser.h"
#include "net_messages/SharedFwd.h"
#include "net_messages/TasksFwd.h"
#include "player/IPlayerData.h"

namespace MobaResDBMeta {
enum class ActivityQuestState : int32_t;
}

struct ActivityQuestData {
    int activity_id = -1;
    int quest_id = -1;
    int counter_id = -1;
    int counter_val = -1;
    MobaResDBMeta::ActivityQuestState quest_state{};  // FINISH: the reward can be claimed
};

struct ActivityData {
    using Quest = std::shared_ptr<ActivityQuestData>;
    std::vector<Quest> activityTasks;  // by ascending quest_id
    bool bFinished = false;            // all rewards have been claimed
};

/// Server events: lists of quests whose rewards are claimed one by one or together. ActivityCfg.txt
/// says which events each screen shows.
class ActivityDataMgr : public IPlayerData {
  public:
    using Quest = ActivityData::Quest;

    void OnCreate() override;
    void OnInit(const proto::S2cLoginRsp& rsp) override;

    // A repeated tap does nothing while the same request is pending.
    void OnTakeActivityReward(int questId);
    void OnC2sTakeActivityQuestRewardByIDReq(int activityID);  // all rewards that can be claimed
    /// Sends one of the two requests above, or tells the player why not.
    void OnClickTakeActivityReward(const ActivityQuestData& questData, bool oneKey);

    const ActivityData* GetActivityData(int activityId) const;
    bool IsActivityClose(int activityID) const { return !GetActivityData(activityID); }
    Quest GetActivityQuestData(int activityID, int questID) const;
    /// 0 when the file has no such value.
    int GetCfgValue(const std::string& section, const std::string& key) const {
        return m_ActivityCfg.GetValueInt(section, key, 0);
    }
    /// The quests that a section lists as "Task1", "Task2" and so on; "TaskNum" is their number.
    std::vector<Quest> GetCfgQuests(const std::string& section,
                                    const std::string& key = "Task") const;

    bool IsVisiableRedpoint(int activityID) const;
    /// `dayIndex`: day of the opening event, from 0.
    bool IsHaveRedPoint_QiriSystemByDayIndex(int dayIndex) const;

  private:
    void OnS2cActivityQuestNotify(const proto::S2cActivityQuestNotify& notify);
    void OnS2cActivityCounterNotify(const proto::S2cActivityCounterNotify& notify);
    void OnS2cCancleActivityNotify(const proto::S2cCancleActivityNotify& notify);
    void OnS2cAddActivityNotify(const proto::S2cAddActivityNotify& notify);
    void OnS2cTakeActivityQuestRewardRsp(const proto::S2cTakeActivityQuestRewardRsp& rsp);
    void OnS2cTakeActivityQuestRewardByAidRsp(const proto::S2cTakeActivityQuestRewardByAidRsp& rsp);
    void Add(const proto::Activity& activity);

    MOBA::TMap<int, ActivityData> m_ActivityDataDic;
    IniFileParser m_ActivityCfg;
};

/// The time left in an event, from the duration in its ResActivityDesc row.
class ActivityUtils {
  public:
    /// In seconds; 0 or less when the event is not running or has no end.
    static int64_t GetActivityLeftTime(int type, int param1, int param2);
    /// `text` with {0} replaced by the time left.
    static std::string GetActivityLeftTimeStr(std::string_view text, int type, int param1,
                                              int param2);
};
