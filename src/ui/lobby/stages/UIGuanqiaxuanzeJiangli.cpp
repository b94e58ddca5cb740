/*
 * Lists the tasks for stage boxes, with a button to claim a reward or to go where the task leads.
 * OnOpen collects and sorts the task ids, while OnShow redraws the rows from the ids already
 * stored, so claiming a reward changes a row but does not move it. Task data is looked up again
 * whenever a row is drawn. Both a change of tasks and the reply to a claim lead back to OnShow.
 */
#include "ui/lobby/stages/UIGuanqiaxuanzeJiangli.h"

#include <algorithm>

#include "engine_core/Format.h"
#include "player/Awards.h"
#include "player/PlayerDataMgr.h"
#include "tables/RowOf.h"
#include "ui/lobby/UIInterfaceJumpUtils.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/messages/Tasks.h"

namespace {

TaskDataMgr& Tasks() {
    return *PlayerDataMgr::GetDataMgr<TaskDataMgr>();
}

}  // namespace

void UIGuanqiaxuanzeJiangli::Bind(UIBinder& ui) {
    ui(m_BtnClose, "m_BtnClose", [this] { Close(); });
    ui(m_BtnQuit, "chuangkou/m_BtnQuit", [this] { Close(); });
    ui(m_Infinity, "chuangkou/m_TransLiebiao/Viewport/m_Infinity");
}

void UIGuanqiaxuanzeJiangli::Created() {
    constexpr int kCells = 6;
    m_Infinity->InitPool(kCells);
    m_Infinity->updateChildrenCallback = [this](int index, engine::Object* node) {
        OnUpdateInfinity(index, node);
    };
    m_Infinity->SetAmount(0, true);
    RedrawOn(&UIGuanqiaxuanzeJiangli::OnShow, UIMsgIDDef::ON_TASKSDATACHANGE_NOTIFY,
             UIMsgIDDef::ON_TASKCOMMIT_RSP);
}

void UIGuanqiaxuanzeJiangli::OnOpen() {
    std::vector<TaskDataMgr::Task> tasks;
    Tasks().GetTaskDatas(MobaResDBMeta::SystemTaskType::SYSYTEMTASKTYPE_LEVELBOX, tasks);
    m_TaskIDs.clear();
    for (const auto& task : tasks) m_TaskIDs.push_back(task->tid);
    // Sorts by state first and by id within the same state, so tasks 12 and 7 in one state appear
    // as 7, 12. The states follow the order of the QuestState values.
    std::ranges::sort(m_TaskIDs, {},
                      [](int tid) { return std::pair(Tasks().GetTaskQuestState(tid), tid); });
    m_Infinity->ResetVerticalPos();
}

void UIGuanqiaxuanzeJiangli::OnShow() {
    m_Infinity->SetAmount(static_cast<int>(m_TaskIDs.size()), false);
}

void UIGuanqiaxuanzeJiangli::OnUpdateInfinity(int index, engine::Object* node) {
    if (index >= std::ssize(m_TaskIDs)) return;
    // Just the ids are stored, so a task that the manager no longer has is noticed here, and its
    // row is not redrawn.
    if (const auto task = Tasks().GetTaskData(m_TaskIDs[index]))
        CreateWidgetWithRoot<UILevelTaskAwardItemWidget>(node)->OnShow(*task);
}

void UILevelTaskAwardItemWidget::Bind(UIBinder& ui) {
    ui(m_TxtBiaoti, "m_TxtBiaoti");
    ui(m_TransRewardParent, "m_TransRewardParent");
    ui(m_TxtTotle, "leiji/m_TxtTotle");
    ui(m_BtnGetAward, "m_BtnGetAward", [this] { Tasks().OnCommitQuest(m_TaskDesc->iResID()); });
    ui(m_BtnForward, "m_BtnForward", &UILevelTaskAwardItemWidget::OnClickBtnForward);
    ui(m_GoHasFinished, "m_GoHasFinished");
}

void UILevelTaskAwardItemWidget::OnShow(const TaskData& taskData) {
    const auto* row = RowOf<ResSystemTaskDescExport>(taskData.tid);
    if (!row) return;
    // Both button handlers read this pointer when tapped, so it has to be set before either button
    // is shown.
    m_TaskDesc = row;
    const TaskDataMgr::QuestState state = Tasks().GetTaskQuestState(taskData.tid);
    EngineUtils::SetActive(m_BtnGetAward, state == TaskDataMgr::Claimable);
    EngineUtils::SetActive(m_BtnForward, state == TaskDataMgr::Unfinished);
    EngineUtils::SetActive(m_GoHasFinished, state == TaskDataMgr::Claimed);
    const int maxCount = row->iCounterMax();
    m_TxtBiaoti->SetText(engine::Format(row->GetTaskDesc(), maxCount));
    // Past the unfinished state the counter is ignored: with a maximum of 10, an unfinished task
    // at 3 shows 3/10 and a claimable or claimed one shows 10/10.
    m_TxtTotle->SetText(engine::Format(
        "{0}/{1}", state == TaskDataMgr::Unfinished ? taskData.counter : maxCount, maxCount));
    UICommonRewardItem::Fill(*this, m_TransRewardParent, AwardsOf(row->m_Rewards), m_Items);
}

void UILevelTaskAwardItemWidget::OnClickBtnForward() {
    const auto target = MobaResDBMeta::UIInterfaceSkipType{m_TaskDesc->nUISkipType()};
    // The target is read before the windows are disabled, so the jump needs nothing more from this
    // row.
    for (const char* window : {"UIGuanqiaxuanze", "UIGuanqiaxuanzeJiangli"})
        UIManager::Instance()->DisableWindow(window);
    UIInterfaceJumpUtils::Jump(target);
}
