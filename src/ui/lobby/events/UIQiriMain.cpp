/*
 * Shows a seven-day event as a row of days, the tasks of the selected day and a bar of rewards for
 * points. OnShow chooses the day, and OnShowView draws the three parts from m_DayIndex and the
 * data manager. A tap on a day comes back to the window through OnSelectedQiriDay, while a claim
 * goes to the data manager, and the messages handled in Created redraw the view. Days count from 0
 * in the code, but from 1 in texts and config keys.
 */
#include "ui/lobby/events/UIQiriMain.h"

#include <algorithm>
#include <utility>

#include "engine_core/Format.h"
#include "session/UIMainContext.h"
#include "tables/Enumerations.h"
#include "tables/RowOf.h"
#include "tables/growth/Economy.h"
#include "tables/lobby/Activities.h"
#include "texts/Events.h"
#include "ui/lobby/UIInterfaceJumpUtils.h"
#include "ui/lobby/events/Events.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/graphics/UISpriteUtils.h"
#include "ui_framework/messages/Items.h"
#include "ui_framework/messages/Tasks.h"
#include "ui_framework/texts/UILanguageUtils.h"
#include "ui_framework/texts/UITimeUtils.h"

using enum MobaResDBMeta::ActivityQuestState;
using Quest = ActivityDataMgr::Quest;

namespace {

constexpr char kEvent[] = "OpenServer";

int EventID() {
    return Events().GetCfgValue(kEvent, "ActivityID");
}

void Claim(const Quest& quest) {
    // The buttons are bound before an item is given a quest, and a reward item whose quest is not
    // found stays without one, so a tap can arrive with null.
    if (quest) Events().OnClickTakeActivityReward(*quest, false);
}

/// What can be claimed comes first.
int GetSortValue(const Quest& quest) {
    switch (quest->quest_state) {
        case ACTIVITYQUESTSTATE_FINISH:
            return 0;
        case ACTIVITYQUESTSTATE_UNFINISH:
            return 1;
        case ACTIVITYQUESTSTATE_REWARDED:
            return 2;
        case ACTIVITYQUESTSTATE_PREVIEW:
            break;
    }
    // Previews share the last place with any state that the switch does not name.
    return 3;
}

/// The day of the event, from 0 to 6: weekdays since the role was created.
int Today() {
    const int today = UITimeUtils::GetDayOfWeek(UIMainContext::GetServerTime()),
              first = UITimeUtils::GetDayOfWeek(UIMainContext::createRoleTime);
    // The added 7 keeps the left side from going negative, since % keeps the sign in C++. With a
    // first weekday of 5 and today at 2, this gives (2 - 5 + 7) % 7 = 4.
    return (today - first + 7) % 7;
}

}  // namespace

void UIQiriMain::Bind(UIBinder& ui) {
    ui(m_BtnClose, "m_BtnClose", [this] { Close(); });
    ui(m_BtnClose2, "tangchuang/m_BtnClose2", [this] { Close(); });
    ui(m_LeftTime.label, "tangchuang/m_TxtLeftTime");
    ui(m_UIQiriDayItems, "tangchuang/center/UIQiriDayItemArray");
    ui(m_UIQiriProgressItems, "tangchuang/jindu/UIQiriProgressItemArray");
    ui(m_SliderQiri, "tangchuang/jindu/m_SliderQiri");
    ui(m_TxtQiriTotleProgress, "tangchuang/jindu/m_TxtQiriTotleProgress");
    ui(m_TransTaskItemParent, "tangchuang/m_ScrollTask/m_TransTaskItemParent");
    ui(m_Template, "tangchuang/m_ScrollTask/m_TransTaskItemParent/UIQiriTaskItemWidget");
}

void UIQiriMain::Created() {
    using namespace UIMsgIDDef;
    // The money message is needed because the points are read with GetMoney. The handler is
    // OnShowView and not OnShow, so a redraw keeps the day the player has selected.
    RedrawOn(&UIQiriMain::OnShowView, SyncMoneyNotify, ON_ACTIVITYCOUNTERCHANGE_NOTIFY,
             ON_ACTIVITYTASKSTATECHANGE_NOTIFY, ON_ACTIVITYADD_NOTIFY, ON_ACTIVITYREMOVE_NOTIFY);
}

/// Selects today's tasks first, and again when the day has changed.
void UIQiriMain::OnShow() {
    m_LeftTime.OnShow(EventID());
    const int today = Today();
    // OnOpen sets m_Today to -1, which differs from any day, so a newly opened window starts on
    // today. If the player then selects day 4 and OnShow runs again on the same date, 4 stays
    // selected.
    if (std::exchange(m_Today, today) != today) m_DayIndex = today;
    OnShowView();
}

// The index is not checked. It comes from the day items, which got it from the loop in OnShowView.
void UIQiriMain::OnSelectedQiriDay(int index) {
    m_DayIndex = index;
    OnShowView();
}

void UIQiriMain::OnShowView() {
    for (int i = 0; i < static_cast<int>(m_UIQiriDayItems.size()); ++i)
        m_UIQiriDayItems[static_cast<size_t>(i)]->OnShow(i, i == m_DayIndex);
    OnShowQiriTaskItems();
    OnShowQiriProgressItems();
}

void UIQiriMain::OnShowQiriTaskItems() {
    // The keys count from 1, so day index 0 reads "OpenServer1Task".
    auto quests =
        Events().GetCfgQuests(kEvent, engine::Format("OpenServer{0}Task", m_DayIndex + 1));
    // The sort is stable, so tasks in the same state keep the order of the config. A claimed, an
    // unfinished and a claimable task come out as claimable, unfinished, claimed.
    std::ranges::stable_sort(quests, {}, GetSortValue);
    ShowEntries(m_TransTaskItemParent, m_Template, m_UIQiriTaskItemWidgets, quests,
                [](UIQiriTaskItemWidget& item, const Quest& quest) { item.OnShow(quest); });
}

void UIQiriMain::OnShowQiriProgressItems() {
    int maxScore = 0;
    for (size_t i = 0; i < m_UIQiriProgressItems.size(); ++i) {
        // The seven items read "OpenServerAwardTask1" to "OpenServerAwardTask7".
        const int id = Events().GetCfgValue(kEvent, "OpenServerAwardTask" + std::to_string(i + 1));
        const Quest quest = Events().GetActivityQuestData(EventID(), id);
        // An item without a quest is left as it is, and its target does not count for the length
        // of the bar.
        if (!quest) continue;
        m_UIQiriProgressItems[i]->OnShow(quest);
        if (const auto* row = RowOf<ResActivityQuestDescExport>(id))
            maxScore = std::max(maxScore, row->iTargetCount());
    }
    const auto score = UIMainContext::GetMoney(MobaResDBMeta::MoneyType::MONEYTYPE_ACTIVITYSCORE);
    // The highest target is the full length of the bar. With targets up to 100, a score of 50
    // fills half of it. If no row was found, maxScore is 0 and the bar stays empty.
    m_SliderQiri->SetValue(ActivityQuestRow::RatioOf(static_cast<int>(score), maxScore));
    m_TxtQiriTotleProgress->SetText(std::to_string(score));
}

// --- days ---

void UIQiriDayItem::Bind(UIBinder& ui) {
    // The cast is not checked, so this item may only be placed in a UIQiriMain. The index is read
    // at the tap, not when the button is bound.
    ui(m_BtnDay, "m_BtnDay",
       [this] { static_cast<UIQiriMain*>(GetUIIWindow())->OnSelectedQiriDay(m_Index); });
    ui(m_GoSelect, "m_GoSelect");
    ui(m_TxtDay, "m_TxtDay");
    ui(m_TransRedParent, "m_TransRedParent");
}

void UIQiriDayItem::OnShow(int index, bool isSelected) {
    m_Index = index;
    m_TxtDay->SetText(UIManager::Instance()->GetLanguageByKey(Texts::EventDay, index + 1));
    EngineUtils::SetActive(m_GoSelect, isSelected);
    // The data manager takes the day from 0, unlike the label above.
    m_UIRedPoint.CreateWidget(this, m_TransRedParent,
                              Events().IsHaveRedPoint_QiriSystemByDayIndex(index));
}

// --- tasks ---

void UIQiriTaskItemWidget::Bind(UIBinder& ui) {
    // Reads the quest at the tap, so an item reused for another task claims the one it shows now.
    const auto claim = [this] { Claim(m_ActivityQuestData); };
    ui(m_TxtTitle, "m_TxtTitle");
    ui(m_TxtNum, "m_TxtNum");
    ui(m_TransRewardParent, "m_TransRewardParent");
    ui(m_SliderProgress, "m_SliderProgress");
    ui(m_TxtProgress, "m_SliderProgress/m_TxtProgress");
    ui(m_BtnGetReward, "m_BtnGetReward", claim);
    ui(m_BtnGoForward, "m_BtnGoForward", [this] {
        if (!m_ResActivityQuestDesc) return;
        // The target is read before the window closes, so the jump does not depend on this item
        // afterwards.
        const auto target =
            MobaResDBMeta::UIInterfaceSkipType{m_ResActivityQuestDesc->chSystemJump()};
        GetUIIWindow()->Close();
        UIInterfaceJumpUtils::Jump(target);
    });
    ui(m_BtnHasReward, "m_BtnHasReward", claim);
    ui(m_GoCheck, "m_BtnHasReward/m_GoCheck");
    ui(m_TxtHasReward, "m_BtnHasReward/m_TxtHasReward");
}

/// The first reward, the event's points, is shown apart from the others.
void UIQiriTaskItemWidget::OnShow(const Quest& quest) {
    if (ShowQuest(quest, 1)) {
        m_TxtNum->SetText(std::to_string(m_ResActivityQuestDesc->GetReward(0)->iItemNum()));
    } else {
        // ShowQuest has stopped before drawing, so the rewards of the item's previous task are
        // cleared here. The progress has no target to go by and uses the counter for both numbers:
        // an unfinished quest at 3 shows "3/3".
        UICommonRewardItem::Fill(*this, m_TransRewardParent, {}, m_UICommonRewardItemList);
        ShowProgress(quest->counter_val);
    }
    const auto state = quest->quest_state;
    const bool canClaim = state == ACTIVITYQUESTSTATE_FINISH,
               isUnfinished = state == ACTIVITYQUESTSTATE_UNFINISH;
    // Progress does not count before the quest opens.
    EngineUtils::SetActive(m_SliderProgress.Get(), state != ACTIVITYQUESTSTATE_PREVIEW);
    // One of the three buttons is visible in any state. The last one covers claimed tasks as well
    // as previews, and the check mark and its text tell them apart.
    EngineUtils::SetActive(m_BtnGetReward, canClaim);
    EngineUtils::SetActive(m_BtnGoForward, isUnfinished);
    EngineUtils::SetActive(m_BtnHasReward, !canClaim && !isUnfinished);
    EngineUtils::SetActive(m_GoCheck, state == ACTIVITYQUESTSTATE_REWARDED);
    m_TxtHasReward->SetText(UILanguageUtils::GetActivityQuestState(state));
}

// --- rewards for points ---

void UIQiriProgressItem::Bind(UIBinder& ui) {
    ui(m_GoUnLock, "m_GoUnLock");
    ui(m_GoCanRewardEffect, "m_GoUnLock/m_GoCanRewardEffect");
    ui(m_GoHasRewardMask, "m_GoHasRewardMask");
    ui(m_ImgIcon, "m_ImgIcon");
    ui(m_TxtIcon, "m_TxtIcon");
    ui(m_TxtNum, "m_TxtNum");
    ui(m_BtnReward, "m_BtnReward", [this] { Claim(m_ActivityQuestData); });
    ui(m_TransRedParent, "m_TransRedParent");
}

void UIQiriProgressItem::OnShow(const Quest& quest) {
    m_ActivityQuestData = quest;
    const bool canClaim = quest->quest_state == ACTIVITYQUESTSTATE_FINISH,
               isClaimed = quest->quest_state == ACTIVITYQUESTSTATE_REWARDED;
    // The effect lies under m_GoUnLock, so this node has to be active for a claimable reward too,
    // or the effect would not be seen.
    EngineUtils::SetActive(m_GoUnLock, canClaim || isClaimed);
    EngineUtils::SetActive(m_GoHasRewardMask, isClaimed);
    EngineUtils::SetActive(m_GoCanRewardEffect, canClaim);
    m_UIRedPoint.CreateWidget(this, m_TransRedParent, canClaim);
    // The state is drawn and the quest stored before this lookup. Without a row the item can still
    // be claimed, and only its number, icon and amount stay as they were.
    const auto* row = RowOf<ResActivityQuestDescExport>(quest->quest_id);
    if (!row) return;
    m_TxtNum->SetText(std::to_string(row->iTargetCount()));
    UISpriteUtils::SetGoodsIconSprite(m_ImgIcon, row->GetReward(0)->iItemID());
    m_TxtIcon->SetText("x" + std::to_string(row->GetReward(0)->iItemNum()));
}
