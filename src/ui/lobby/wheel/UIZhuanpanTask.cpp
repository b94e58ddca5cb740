#include "ui/lobby/wheel/UIZhuanpanTask.h"

#include <algorithm>

#include "engine/core/Format.h"
#include "foundation/LogUtils.h"
#include "player/PlayerDataMgr.h"
#include "player/ZhuanpanDataMgr.h"
#include "tables/GameDataMgr.h"
#include "tables/growth/Economy.h"
#include "tables/lobby/Activities.h"
#include "ui/framework/EngineUtils.h"
#include "ui/framework/UIBinder.h"
#include "ui/framework/UIManager.h"
#include "ui/framework/UIMsgIDDef.h"
#include "ui/lobby/UIInterfaceJumpUtils.h"

using enum MobaResDBMeta::ActivityQuestState;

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

void UIZhuanpanTask::OnShow() {
    m_ZhuanpanQuestDataList = ZhuanpanDataMgr::GetZhuanpanTaskData();
    std::ranges::stable_sort(m_ZhuanpanQuestDataList, {}, [](const auto& quest) {
        return quest->quest_state == ACTIVITYQUESTSTATE_FINISH     ? 0
               : quest->quest_state == ACTIVITYQUESTSTATE_REWARDED ? 2
                                                                   : 1;
    });
    OnShowTasks();
}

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
        const auto place =
            MobaResDBMeta::UIInterfaceSkipType{m_ResActivityQuestDesc->chSystemJump()};
        UIInterfaceJumpUtils::Jump(place);
        UIManager::Instance()->DisableWindow("UIZhuanpanMain");
        GetUIIWindow()->Close();
    });
    ui(m_BtnHasFinished, "m_BtnHasFinished");
}

void UIZhuanpanTaskItemWidget::OnShow(const ActivityDataMgr::Quest& quest) {
    m_ActivityQuestData = quest;
    m_ResActivityQuestDesc =
        GameDataMgr::Instance()->GetGameData<ResActivityQuestDescExport>(quest->quest_id);
    if (!m_ResActivityQuestDesc)
        return LogUtils::LogError("The wheel has no task {0}", quest->quest_id);
    const int target = m_ResActivityQuestDesc->iTargetCount();
    m_TxtTitle->SetText(engine::Format(m_ResActivityQuestDesc->GetQuestDesc(), target));
    std::vector<UICommonAwardTipsData> awards;
    for (int i = 0; const auto* reward = m_ResActivityQuestDesc->GetReward(i); ++i)
        if (reward->iItemID() > 0)
            awards.push_back({.awardID = reward->iItemID(), .awardNum = reward->iItemNum()});
    UICommonRewardItem::Fill(*this, m_TransRewardParent, awards, m_UICommonRewardItemList);

    const bool canClaim = quest->quest_state == ACTIVITYQUESTSTATE_FINISH;
    const bool isClaimed = quest->quest_state == ACTIVITYQUESTSTATE_REWARDED;
    const int count = canClaim || isClaimed ? target : std::min(quest->counter_val, target);
    m_SliderProgress->SetValue(target > 0 ? static_cast<float>(count) / static_cast<float>(target)
                                          : 0);
    m_TxtProgress->SetText(engine::Format("{0}/{1}", count, target));
    EngineUtils::SetActive(m_BtnHasFinished, isClaimed);
    EngineUtils::SetActive(m_BtnGetReward, canClaim);
    EngineUtils::SetActive(m_BtnGoForward, quest->quest_state == ACTIVITYQUESTSTATE_UNFINISH);
}
