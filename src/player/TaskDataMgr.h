#pragma once

#include <memory>
#include <vector>

#include "net_messages/TasksFwd.h"
#include "net_messages/TeamFwd.h"
#include "player/IPlayerData.h"
#include "tables/lobby/Tasks.h"

struct TaskData {
    int tid = 0;  // row of ResSystemTaskDesc
    int counter = 0;
    int maxCounter = 0;
    int commit_num = 0;  // how often the task was completed
    int reward_num = 0;  // how often its reward was claimed
};

/// Daily tasks, and the chests for completing them.
class TaskDataMgr : public IPlayerData {
  public:
    using SystemTaskType = MobaResDBMeta::SystemTaskType;
    using Task = std::shared_ptr<TaskData>;
    enum QuestState { Claimable = 0, Unfinished = 1, Claimed = 2 };

    void OnCreate() override;
    void OnInit(const proto::S2cLoginRsp& rsp) override;

    /// Claims the reward of a task. A repeated tap does nothing while the request is pending.
    void OnCommitQuest(int tid);
    // Ready for use: no screen sends these.
    void OnOneKeyCommitQuest(std::vector<int> tids);
    void OnComitTaskLevelQuest(int level);
    void OnCommitVideoFinishQuest();
    void OnShareGame();
    void OnC2sRefreshDailyQuestReq(int tid);

    /// Null when the player has no such task.
    Task GetTaskData(int tid) const;
    /// Unfinished when the player has no such task.
    QuestState GetTaskQuestState(int tid) const;
    // These append to the list.
    void GetTaskDatas(SystemTaskType type, std::vector<Task>& list) const;
    static void GetAllTaskDescList(SystemTaskType type,
                                   std::vector<const ResSystemTaskDescExport*>& list);
    bool IsVisiableRedPoint(SystemTaskType type) const;

  private:
    void OnS2cCommitQuestRsp(const proto::S2cCommitQuestRsp& rsp);
    void OnS2cSyncQuestData(const proto::S2cSyncQuestData& notify);
    void OnS2cRefreshDailyQuestRsp(const proto::S2cRefreshDailyQuestRsp& rsp);
    void OnS2cTakeLevelRewardRsp(const proto::S2cTakeLevelRewardRsp& rsp);
    void OnS2cWatchTutorialVideoRsp(const proto::S2cWatchTutorialVideoRsp& rsp);

    std::vector<Task> m_TaskDataList;
};
