/*
 * Mirrors the server's view of the player's tasks and answers questions about it. OnInit builds
 * the list from the login reply; sync and refresh messages then update entries in place, while the
 * task table supplies the limits. A task's state is not stored but worked out from its two counts
 * on each query. Sending a request changes nothing here: counts move when the server reports them,
 * and a UI message announces that. OnCreate has to run before messages arrive, as it registers the
 * handlers.
 */
#include "player/TaskDataMgr.h"

#include <algorithm>

#include "net/NetRecvLogicMsgHandler.h"
#include "net_messages/Login.h"
#include "net_messages/Social.h"
#include "net_messages/Tasks.h"
#include "net_messages/Team.h"
#include "player/Requests.h"
#include "tables/GameDataMgr.h"
#include "tables/RowOf.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/messages/Tasks.h"

using TaskRow = ResSystemTaskDescExport;

namespace {

// The counts are compared first because a task can be completed more than once: 2 completions with
// 1 claim are Claimable, 1 with 1 are Claimed, and 0 with 0 are Unfinished.
TaskDataMgr::QuestState StateOf(const TaskData& task) {
    if (task.commit_num > task.reward_num) return TaskDataMgr::Claimable;
    return task.reward_num >= 1 ? TaskDataMgr::Claimed : TaskDataMgr::Unfinished;
}

/// Copies the progress from a message.
template <class Message>
void Update(TaskData& task, const Message& message) {
    // tid and maxCounter stay as they are, since the limit comes from the table and not from the
    // message.
    task.counter = message.counter;
    task.commit_num = message.commit_num;
    task.reward_num = message.reward_num;
}

}  // namespace

void TaskDataMgr::OnCreate() {
    NetRecvLogicMsgHandler& server = *NetMgr::Instance()->GetNetRecvLogicMsgHandler();
    server.AddListener<&TaskDataMgr::OnS2cCommitQuestRsp>(this);
    server.AddListener<&TaskDataMgr::OnS2cSyncQuestData>(this);
    server.AddListener<&TaskDataMgr::OnS2cRefreshDailyQuestRsp>(this);
    server.AddListener<&TaskDataMgr::OnS2cTakeLevelRewardRsp>(this);
    server.AddListener<&TaskDataMgr::OnS2cWatchTutorialVideoRsp>(this);
}

void TaskDataMgr::OnInit(const proto::S2cLoginRsp& rsp) {
    // Cleared even when the reply has no quests, so that a second login neither doubles the tasks
    // nor keeps old ones.
    m_TaskDataList.clear();
    if (!rsp.Data->quest) return;
    const auto add = [this](int tid, int counter, int commitNum, int rewardNum,
                            const TaskRow& row) {
        m_TaskDataList.push_back(std::make_shared<TaskData>(
            TaskData{tid, counter, row.iCounterMax(), commitNum, rewardNum}));
    };
    // A tid without a table row is left out. GetTaskDatas relies on this, as it reads the row of
    // each entry without a null check.
    for (const proto::Quest& quest : rsp.Data->quest->accepted)
        if (const TaskRow* row = RowOf<TaskRow>(quest.tid))
            add(quest.tid, quest.counter, quest.commit_num, quest.reward_num, *row);
    // For these the server sends only the tid, so the counts are filled in from the row. Equal
    // commit and reward counts make StateOf return Claimed, provided that iCommitNum is at least
    // 1.
    for (const int32_t tid : rsp.Data->quest->commit)
        if (const TaskRow* row = RowOf<TaskRow>(tid))
            add(tid, row->iCounterMax(), row->iCommitNum(), row->iCommitNum(), *row);
}

TaskDataMgr::Task TaskDataMgr::GetTaskData(int tid) const {
    const auto task =
        std::ranges::find(m_TaskDataList, tid, [](const Task& it) { return it->tid; });
    return task == m_TaskDataList.end() ? nullptr : *task;
}

TaskDataMgr::QuestState TaskDataMgr::GetTaskQuestState(int tid) const {
    const Task task = GetTaskData(tid);
    return task ? StateOf(*task) : Unfinished;
}

void TaskDataMgr::GetTaskDatas(SystemTaskType type, std::vector<Task>& list) const {
    std::ranges::copy_if(m_TaskDataList, std::back_inserter(list), [type](const Task& task) {
        return type == RowOf<TaskRow>(task->tid)->chType();
    });
}

void TaskDataMgr::GetAllTaskDescList(SystemTaskType type, std::vector<const TaskRow*>& list) {
    for (const TaskRow* row : GameDataMgr::Instance()->GetGameDataList<TaskRow>())
        if (type == row->chType()) list.push_back(row);
}

bool TaskDataMgr::IsVisiableRedPoint(SystemTaskType type) const {
    std::vector<Task> tasks;
    GetTaskDatas(type, tasks);
    return std::ranges::any_of(tasks, [](const Task& it) { return StateOf(*it) == Claimable; });
}

void TaskDataMgr::OnCommitQuest(int tid) {
    proto::C2sCommitQuest request;
    request.tid = tid;
    Requests::Send(request);
}

void TaskDataMgr::OnS2cCommitQuestRsp(const proto::S2cCommitQuestRsp& rsp) {
    // The reply changes no counts; the task's state moves only when the server sends new ones.
    if (Requests::CheckReply<proto::C2sCommitQuest>(rsp))
        UIManager::PostMessage(UIMsgIDDef::ON_TASKCOMMIT_RSP, rsp.tid);
}

void TaskDataMgr::OnS2cSyncQuestData(const proto::S2cSyncQuestData& notify) {
    Task task = GetTaskData(notify.tid);
    if (!task) {
        const TaskRow* row = RowOf<TaskRow>(notify.tid);
        if (!row) return;
        // The counts start at 0, and Update fills them in below, just as for a known task.
        task = m_TaskDataList.emplace_back(std::make_shared<TaskData>(
            TaskData{.tid = notify.tid, .maxCounter = row->iCounterMax()}));
    }
    Update(*task, notify);
    UIManager::PostMessage(UIMsgIDDef::ON_TASKSDATACHANGE_NOTIFY);
}

// --- requests that no screen sends yet ---

void TaskDataMgr::OnOneKeyCommitQuest(std::vector<int> tids) {
    // Goes straight to NetMgr and not through Requests, and OnCreate registers no handler for a
    // reply.
    proto::C2sOneKeyCommitQuestReq request;
    request.tids = std::move(tids);
    NetMgr::PacketAndSendLogic(request);
}

void TaskDataMgr::OnShareGame() {
    NetMgr::PacketAndSendLogic(proto::C2sShareGameReq());
}

void TaskDataMgr::OnComitTaskLevelQuest(int level) {
    proto::C2sTakeLevelRewardReq request;
    request.level = level;
    Requests::Send(request);
}

void TaskDataMgr::OnS2cTakeLevelRewardRsp(const proto::S2cTakeLevelRewardRsp& rsp) {
    Requests::CheckReply<proto::C2sTakeLevelRewardReq>(rsp);
}

void TaskDataMgr::OnCommitVideoFinishQuest() {
    Requests::Send(proto::C2sWatchTutorialVideo());
}

void TaskDataMgr::OnS2cWatchTutorialVideoRsp(const proto::S2cWatchTutorialVideoRsp& rsp) {
    Requests::CheckReply<proto::C2sWatchTutorialVideo>(rsp);
}

void TaskDataMgr::OnC2sRefreshDailyQuestReq(int tid) {
    proto::C2sRefreshDailyQuestReq request;
    request.tid = tid;
    Requests::Send(request);
}

/// A refresh keeps the task and only resets its progress.
void TaskDataMgr::OnS2cRefreshDailyQuestRsp(const proto::S2cRefreshDailyQuestRsp& rsp) {
    if (!Requests::CheckReply<proto::C2sRefreshDailyQuestReq>(rsp)) return;
    const Task task = GetTaskData(rsp.tid);
    if (task && rsp.new_quest) Update(*task, *rsp.new_quest);
    // Posted even when no entry was updated.
    UIManager::PostMessage(UIMsgIDDef::ON_TASKSDATACHANGE_NOTIFY);
}
