#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/TMap.h"
#include "foundation/IniFileParser.h"
#include "net_messages/SharedNames.h"
#include "net_messages/TasksNames.h"
#include "player/IPlayerData.h"

namespace MobaResDBMeta {
enum class ActivityQuestState : int32_t;
}

struct ActivityQuestData {
    int activity_id = -1;
    int quest_id = -1;
    int counter_id = -1;
    int counter_val = -1;
    MobaResDBMeta::ActivityQuestState quest_state{};  // FINISH: its reward waits
};

struct ActivityData {
    using Quest = std::shared_ptr<ActivityQuestData>;
    std::vector<Quest> activityTasks;  // by ascending quest_id
    bool bFinished = false;            // every reward was taken
};

/// Events that the server runs: lists of quests whose rewards are claimed one by one or together.
/// Which of them make up a screen stands in ActivityCfg.txt.
class ActivityDataMgr : public IPlayerData {
  public:
    using Quest = ActivityData::Quest;

    void OnCreate() override;
    void OnInit(const proto::S2cLoginRsp& rsp) override;

    // A second tap while one is being answered does nothing.
    void OnTakeActivityReward(int questId);
    void OnC2sTakeActivityQuestRewardByIDReq(int activityID);  // all that wait
    /// One of these two, or the player reads why not.
    void OnClickTakeActivityReward(const ActivityQuestData& questData, bool oneKey);

    const ActivityData* GetActivityData(int activityId) const;
    bool IsActivityClose(int activityID) const { return !GetActivityData(activityID); }
    Quest GetActivityQuestData(int activityID, int questID) const;
    /// 0 where the file says nothing.
    int GetCfgValue(const std::string& section, const std::string& key) const {
        return m_ActivityCfg.GetValueInt(section, key, 0);
    }
    /// The quests that a section names, in its order: "Task1" to "TaskNum".
    std::vector<Quest> GetCfgQuests(const std::string& section,
                                    const std::string& key = "Task") const;

    bool IsVisiableRedpoint(int activityID) const;
    /// Of a day of the opening event, from 0.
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

/// How long events last, by the duration in their row of ResActivityDesc.
class ActivityUtils {
  public:
    /// Seconds; 0 or less when it is over or tells no time.
    static int64_t GetActivityLeftTime(int type, int param1, int param2);
    /// In the place of {0} of the text.
    static std::string GetActivityLeftTimeStr(std::string_view text, int type, int param1,
                                              int param2);
};
