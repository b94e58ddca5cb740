/*
 * Draws the tasks of the day and the chests above them, and sends the claims for both. OnOpen
 * collects the rows and fixes their order; OnShow then draws them and runs again on each money or
 * task message. Progress and claim state are asked from TaskDataMgr at each draw and are not
 * stored in the widgets. A tap on a claim button sends a request, and OnCommitted plays the
 * effects when ON_TASKCOMMIT_RSP arrives.
 */
#include "ui/lobby/tasks/UIDailyTasks.h"

#include <algorithm>

#include "engine_core/Format.h"
#include "player/PlayerDataMgr.h"
#include "player/TaskDataMgr.h"
#include "session/UIMainContext.h"
#include "tables/growth/Economy.h"
#include "ui/lobby/UIInterfaceJumpUtils.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/dialogs/UITipsQueueMgr.h"
#include "ui_framework/graphics/UISpriteUtils.h"
#include "ui_framework/messages/Items.h"
#include "ui_framework/messages/Tasks.h"

using enum MobaResDBMeta::SystemTaskType;
using MobaResDBMeta::MoneyType;

namespace {

TaskDataMgr& Tasks() {
    return *PlayerDataMgr::GetDataMgr<TaskDataMgr>();
}

TaskDataMgr::QuestState StateOf(const ResSystemTaskDescExport& task) {
    return Tasks().GetTaskQuestState(task.iResID());
}

/// The progress of a task. It is full once the task is done, even after the reward was claimed.
int ProgressOf(const ResSystemTaskDescExport& task) {
    // A task without data counts as not begun. Otherwise a counter of 2 with a goal of 5 gives 2
    // while the task is unfinished, and 5 in any other state, whatever the counter says.
    const auto data = Tasks().GetTaskData(task.iResID());
    if (!data) return 0;
    return StateOf(task) == TaskDataMgr::Unfinished ? data->counter : task.iCounterMax();
}

float RatioOf(const ResSystemTaskDescExport& task) {
    // The cast comes before the division, so 3 of 4 gives 0.75 and not 0. A goal of 0 gives an
    // empty bar instead of a division by zero.
    return task.iCounterMax() > 0 ? static_cast<float>(ProgressOf(task)) / task.iCounterMax() : 0;
}

}  // namespace

void UIDailyTasks::Bind(UIBinder& ui) {
    ui(m_BtnClose, "m_BtnClose", [this] { Close(); });
    ui(m_BtnClose2, "m_BtnClose2", [this] { Close(); });
    ui(m_SliderDailyTask, "top/m_SliderDailyTask");
    ui(m_TxtActive, "top/m_TxtActive");
    ui(m_AniRewardIcon, "top/m_AniRewardIcon");
    ui(m_UIDailyTaskRewardItemWidgets, "top/UIDailyTaskRewardItemWidgetArray");
    ui(m_TransTasks, "Scroll View/Viewport/m_TransTasks");
    ui(m_GoCell, "Scroll View/Viewport/m_TransTasks/UIDailyTaskItemWidget");
}

void UIDailyTasks::Created() {
    using namespace UIMsgIDDef;
    RedrawOn(&UIDailyTasks::OnShow, SyncMoneyNotify, ON_TASKSDATACHANGE_NOTIFY);
    RegisterMessage(ON_TASKCOMMIT_RSP, &UIDailyTasks::OnCommitted);
}

void UIDailyTasks::OnOpen() {
    m_TaskDescs.clear();
    m_RewardTaskDescs.clear();
    TaskDataMgr::GetAllTaskDescList(SYSYTEMTASKTYPE_DAY, m_TaskDescs);
    TaskDataMgr::GetAllTaskDescList(SYSYTEMTASKTYPE_DAYACTIVE, m_RewardTaskDescs);
    // Sorts by the numeric order of QuestState; tasks in the same state stay in the order
    // GetAllTaskDescList gave them. This is done here and not in OnShow, because OnShow also runs
    // on messages and a line would then move while the player is looking at it.
    std::ranges::stable_sort(m_TaskDescs, {}, [](const auto* task) { return StateOf(*task); });
}

void UIDailyTasks::OnShow() {
    ShowEntries(m_TransTasks, m_GoCell, m_UIDailyTaskItemWidgets, m_TaskDescs,
                [](UIDailyTaskItemWidget& line, const auto* task) { line.OnShow(*task); });
    OnShowChests();
}

void UIDailyTasks::OnShowChests() {
    const size_t count = std::min(m_RewardTaskDescs.size(), m_UIDailyTaskRewardItemWidgets.size());
    for (size_t i = 0; i < count; ++i)
        m_UIDailyTaskRewardItemWidgets[i]->OnShow(*m_RewardTaskDescs[i]);
    // The bar measures the last chest drawn, so the list has to end with the highest goal: 40
    // points with a last goal of 100 fill it to 0.4.
    m_SliderDailyTask->SetValue(count ? RatioOf(*m_RewardTaskDescs[count - 1]) : 0);
    m_TxtActive->SetText(
        std::to_string(UIMainContext::GetMoney(MoneyType::MONEYTYPE_DAY_ACTIVE_POINT)));
}

void UIDailyTasks::OnCommitted(int tid) {
    constexpr float kRewardDelay = 0.6f;
    // Holds the tips queue back while the effects below start, so that a reward tip does not cover
    // them at once.
    UIManager::Instance()->GetUITipsQueueMgr()->Delay(kRewardDelay);
    OnShowChests();
    for (const auto& line : m_UIDailyTaskItemWidgets) line->OnClaimed(tid);
    EngineUtils::Replay(m_AniRewardIcon);
}

void UIDailyTaskItemWidget::Bind(UIBinder& ui) {
    ui(m_ImgTaskIcon, "m_ImgTaskIcon");
    ui(m_TxtTaskNum, "m_TxtTaskNum");
    ui(m_TxtTaskDesc, "m_TxtTaskDesc");
    ui(m_SliderTask, "m_SliderTask");
    ui(m_TxtSlider, "m_SliderTask/m_TxtSlider");
    ui(m_BtnCanReward, "m_BtnCanReward", [this] { Tasks().OnCommitQuest(m_TaskDesc->iResID()); });
    ui(m_BtnCannotReward, "m_BtnCannotReward", [this] {
        // Read before Close, so the jump needs nothing from this line once its window is closed.
        const auto target = MobaResDBMeta::UIInterfaceSkipType{m_TaskDesc->nUISkipType()};
        GetUIIWindow()->Close();
        UIInterfaceJumpUtils::Jump(target);
    });
    ui(m_GoHasFinished, "m_GoHasFinished");
    ui(m_Ani_shuaguang, "m_Ani_shuaguang");
}

void UIDailyTaskItemWidget::OnShow(const ResSystemTaskDescExport& task) {
    m_TaskDesc = &task;
    const TaskDataMgr::QuestState state = StateOf(task);
    EngineUtils::SetActive(m_BtnCanReward, state == TaskDataMgr::Claimable);
    EngineUtils::SetActive(m_BtnCannotReward, state == TaskDataMgr::Unfinished);
    EngineUtils::SetActive(m_GoHasFinished, state == TaskDataMgr::Claimed);
    // A claimed line is left alone, since a redraw that follows the claim would otherwise cut off
    // the effect OnClaimed has just started. The other states switch it off, because the widget
    // may have shown another task before.
    if (state != TaskDataMgr::Claimed) EngineUtils::SetActive(m_Ani_shuaguang, false);
    UISpriteUtils::SetGoodsIconSprite(m_ImgTaskIcon, task.GetReward(0)->iItemID());
    m_TxtTaskNum->SetText(std::to_string(task.GetReward(0)->iItemNum()));
    m_TxtTaskDesc->SetText(engine::Format(task.GetTaskDesc(), task.iCounterMax()));
    m_SliderTask->SetValue(RatioOf(task));
    m_TxtSlider->SetText(engine::Format("{0}/{1}", ProgressOf(task), task.iCounterMax()));
}

void UIDailyTaskItemWidget::OnClaimed(int tid) {
    if (m_TaskDesc && m_TaskDesc->iResID() == tid) EngineUtils::Replay(m_Ani_shuaguang);
}

void UIDailyTaskRewardItemWidget::Bind(UIBinder& ui) {
    ui(m_UICommonRewardItem, "m_TransRewardParent/UICommonRewardItem");
    ui(m_GoCanReward, "m_GoCanReward");
    ui(m_GoCanRewardFill, "m_GoCanRewardFill");
    ui(m_GoHasRewardFlag, "m_GoHasRewardFlag");
    ui(m_TxtProgress, "m_TxtProgress");
}

void UIDailyTaskRewardItemWidget::OnShow(const ResSystemTaskDescExport& chest) {
    const TaskDataMgr::QuestState state = StateOf(chest);
    const bool canClaim = state == TaskDataMgr::Claimable;
    UICommonAwardTipsData award{.awardID = chest.GetReward(0)->iItemID(),
                                .awardNum = chest.GetReward(0)->iItemNum(),
                                .bVisiableCanRewardEffect = canClaim};
    // Captures the ID by value, so the action depends neither on this widget nor on the row. A
    // chest that cannot be claimed gets no action here.
    if (canClaim) award.clickAction = [tid = chest.iResID()] { Tasks().OnCommitQuest(tid); };
    m_UICommonRewardItem->OnShow(award, 1);
    m_TxtProgress->SetText(std::to_string(chest.iCounterMax()));
    EngineUtils::SetActive(m_GoCanReward, canClaim);
    EngineUtils::SetActive(m_GoCanRewardFill, state != TaskDataMgr::Unfinished);
    EngineUtils::SetActive(m_GoHasRewardFlag, state == TaskDataMgr::Claimed);
}
