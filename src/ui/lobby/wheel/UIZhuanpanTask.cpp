/*
 * Lists the wheel's tasks in an order that is fixed when the window opens. OnOpen forgets the old
 * ranks, OnShow fetches the quests, ranks the new ones and sorts, and OnShowTasks draws the
 * result. Activity notifications call only OnShowTasks, so a task that changes state gets no new
 * place under the player's finger. Each row then offers the button that fits its quest's state.
 */
#include "ui/lobby/wheel/UIZhuanpanTask.h"

#include <algorithm>

#include "player/PlayerDataMgr.h"
#include "player/ZhuanpanDataMgr.h"
#include "tables/Enumerations.h"
#include "tables/lobby/Activities.h"
#include "ui/lobby/UIInterfaceJumpUtils.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/messages/Tasks.h"

using enum MobaResDBMeta::ActivityQuestState;

namespace {

// Lower ranks come first: rewards waiting to be taken, then tasks in any other state, then those
// already rewarded.
int RankOf(const ActivityQuestData& quest) {
    return quest.quest_state == ACTIVITYQUESTSTATE_FINISH     ? 0
           : quest.quest_state == ACTIVITYQUESTSTATE_REWARDED ? 2
                                                              : 1;
}

}  // namespace

void UIZhuanpanTask::Bind(UIBinder& ui) {
    ui(m_BtnCloseBg, "m_BtnCloseBg", [this] { Close(); });
    ui(m_BtnClose, "chuangkou/m_BtnClose", [this] { Close(); });
    ui(m_TransTaskItemParent, "chuangkou/m_ScrollTask/Viewport/m_TransTaskItemParent");
    ui(m_Template,
       "chuangkou/m_ScrollTask/Viewport/m_TransTaskItemParent/UIZhuanpanTaskItemWidget");
}

void UIZhuanpanTask::Created() {
    using namespace UIMsgIDDef;
    RedrawOn(&UIZhuanpanTask::OnShowTasks, ON_ACTIVITYCOUNTERCHANGE_NOTIFY,
             ON_ACTIVITYTASKSTATECHANGE_NOTIFY, ON_ACTIVITYADD_NOTIFY, ON_ACTIVITYREMOVE_NOTIFY);
}

void UIZhuanpanTask::OnOpen() {
    // Without this, try_emplace in OnShow would keep the ranks of the previous opening.
    m_Ranks.clear();
}

void UIZhuanpanTask::OnShow() {
    m_ZhuanpanQuestDataList = ZhuanpanDataMgr::GetZhuanpanTaskData();
    // try_emplace leaves an existing rank as it is. A quest that was unfinished at first keeps
    // rank 1 after it is finished, although RankOf would now give 0.
    for (const auto& quest : m_ZhuanpanQuestDataList)
        m_Ranks.try_emplace(quest->quest_id, RankOf(*quest));
    // Quests of equal rank stay in the order in which the data manager gave them. The lookup with
    // at() cannot fail, because the loop above has entered each quest.
    std::ranges::stable_sort(m_ZhuanpanQuestDataList, {},
                             [this](const auto& quest) { return m_Ranks.at(quest->quest_id); });
    OnShowTasks();
}

// Draws the list as OnShow left it, without fetching or sorting again.
void UIZhuanpanTask::OnShowTasks() {
    ShowEntries(m_TransTaskItemParent, m_Template, m_UIZhuanpanTaskItemWidgets,
                m_ZhuanpanQuestDataList,
                [](UIZhuanpanTaskItemWidget& item, const auto& quest) { item.OnShow(quest); });
}

void UIZhuanpanTaskItemWidget::Bind(UIBinder& ui) {
    ui(m_TxtTitle, "m_TxtTitle");
    ui(m_SliderProgress, "m_SliderProgress");
    ui(m_TxtProgress, "m_SliderProgress/m_TxtProgress");
    ui(m_TransRewardParent, "m_TransRewardParent");
    ui(m_BtnGetReward, "m_BtnGetReward", [this] {
        PlayerDataMgr::GetDataMgr<ActivityDataMgr>()->OnClickTakeActivityReward(
            *m_ActivityQuestData, false);
    });
    ui(m_BtnGoForward, "m_BtnGoForward", [this] {
        // The jump target comes from the quest's table row, so without a row the button does
        // nothing and both windows stay open.
        if (!m_ResActivityQuestDesc) return;
        const auto target =
            MobaResDBMeta::UIInterfaceSkipType{m_ResActivityQuestDesc->chSystemJump()};
        UIInterfaceJumpUtils::Jump(target);
        UIManager::Instance()->DisableWindow("UIZhuanpanMain");
        GetUIIWindow()->Close();
    });
    ui(m_BtnHasFinished, "m_BtnHasFinished");
}

void UIZhuanpanTaskItemWidget::OnShow(const Quest& quest) {
    // When ShowQuest returns false the buttons are left alone and the quest is not read.
    if (!ShowQuest(quest)) return;
    // The three conditions exclude one another, so at most one button is visible; a quest in some
    // further state shows none.
    EngineUtils::SetActive(m_BtnHasFinished, quest->quest_state == ACTIVITYQUESTSTATE_REWARDED);
    EngineUtils::SetActive(m_BtnGetReward, quest->quest_state == ACTIVITYQUESTSTATE_FINISH);
    EngineUtils::SetActive(m_BtnGoForward, quest->quest_state == ACTIVITYQUESTSTATE_UNFINISH);
}
