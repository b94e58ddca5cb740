/*
 * Draws two top-up pages: one for a single day, split into two tiers with a three-step bonus for
 * several days, and one for the running total. Both pages fill their lists from the quests that
 * Events() returns for a configured activity name, and each list row is a UIActivityRechargeItem
 * that shows its quest's state and claims the reward or leads to the shop. Bind must run before
 * OnShow, since OnShow writes to the controls that Bind looks up. On the day page, opening and
 * tapping a tab both go through OnShowDayRechargeView, which also redraws the bonus track.
 */
#include "ui/lobby/events/UIRechargeWidgets.h"

#include "engine/canvas/Image.h"
#include "tables/Enumerations.h"
#include "tables/lobby/Activities.h"
#include "tables/lobby/Systems.h"
#include "texts/Activities.h"
#include "texts/Events.h"
#include "ui/lobby/UIInterfaceJumpUtils.h"
#include "ui/lobby/events/Events.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/dialogs/UICommonTips.h"
#include "ui_framework/texts/UILanguageUtils.h"

using enum MobaResDBMeta::ActivityQuestState;

namespace {

void ShowRules(const engine::Object& button, int text) {
    const engine::Vec3 position = button.Position();
    UICommonTips::Show(text, engine::TextAlignment::TopLeft, engine::Vec2{position.x, position.y},
                       TipsLayout::LEFT_BOTTOM, -1.0f);
}

// The index is the tier: it must keep the order of m_Tiers and of kNumbers in Bind, so that tab 0,
// "m_TogGem60", opens DailyReCharge60.
constexpr std::array kTiers{"DailyReCharge60", "DailyReCharge300"};

}  // namespace

void UIActivityRechargeItem::Bind(UIBinder& ui) {
    ui(m_TxtTitle, "m_TxtTitle");
    ui(m_TransRewardParent, m_RewardParent);
    ui(m_BtnGetReward, "m_BtnGetReward",
       [this] { Events().OnClickTakeActivityReward(*m_ActivityQuestData, m_ClaimsAll); });
    ui(m_TxtGetReward, "m_BtnGetReward/m_TxtGetReward");
    ui(m_BtnReCharge, "m_BtnReCharge", [] {
        UIInterfaceJumpUtils::JumpHall(MobaResDBMeta::ResSystemType::SYSTEMTYPE_SHOP, [] {
            UIManager::Instance()->DisableWindow("UIActivityMain");
        });
    });
    ui(m_SliderProgress, "m_SliderGetRewardProgress");
    ui(m_TxtProgress, "m_SliderGetRewardProgress/m_TxtGetRewardProgress");
}

void UIActivityRechargeItem::OnShow(const Quest& quest) {
    // When ShowQuest fails, the buttons and their label stay as they were.
    if (!ShowQuest(quest)) return;
    const auto state = quest->quest_state;
    // An unfinished quest shows the shop button instead of the claim button. A finished one shows
    // the claim button in colour, and a rewarded one shows it grayed out.
    EngineUtils::SetActive(m_BtnGetReward, state != ACTIVITYQUESTSTATE_UNFINISH);
    EngineUtils::SetActive(m_BtnReCharge, state == ACTIVITYQUESTSTATE_UNFINISH);
    EngineUtils::SetGray(m_BtnGetReward->Get<engine::Image>(), state != ACTIVITYQUESTSTATE_FINISH);
    m_TxtGetReward->SetText(UILanguageUtils::GetActivityQuestState(state));
}

// --- topping up on one day ---

void UIDayRechargeWidget::Bind(UIBinder& ui) {
    constexpr std::array kNumbers{"60", "300"};
    for (size_t i = 0; i < m_Tiers.size(); ++i) {
        const std::string tab = std::string("tiers/m_TogGem") + kNumbers[i];
        // i is captured by value, as the loop variable is gone by the time of a tap.
        ui(m_Tiers[i].button, tab, [this, i] { OnShowDayRechargeView(i); });
        ui(m_Tiers[i].selected, tab + "/m_GoSelect");
        ui(m_Tiers[i].redPointParent, tab + "/m_TransRedparent" + kNumbers[i]);
    }
    ui(m_LeftTime.label, "m_TxtLeftTime");
    ui(m_BtnActivityTips, "m_BtnActivityTips",
       [this] { ShowRules(*m_BtnActivityTips, Texts::DayRechargeRules); });
    for (size_t i = 0; i < m_Totals.size(); ++i) {
        const std::string number = std::to_string(i + 1);
        ui(m_Totals[i].parent, "totle/m_TransReward" + number);
        ui(m_Totals[i].canReward, "totle/m_GoCanReward" + number);
        ui(m_Totals[i].text, "totle/m_TxtReward" + number);
    }
    ui(m_SliderTotleRechargeProgress, "totle/m_SliderTotleRechargeProgress");
    ui(m_TxtTotleDays, "totle/m_TxtTotleDays");
    ui(m_TransDayRechargeParent, "Scroll View/m_TransDayRechargeParent");
}

void UIDayRechargeWidget::OnShow() {
    ActivityPage::OnShow();
    // Starts from the stored tier, so showing the page again returns to the tab last chosen; it is
    // 0 at first.
    OnShowDayRechargeView(m_curDayRechargeType);
    for (size_t i = 0; i < m_Tiers.size(); ++i)
        m_Tiers[i].redPoint.CreateWidget(
            this, m_Tiers[i].redPointParent,
            Events().IsVisiableRedpoint(Events().GetCfgValue(kTiers[i], "ActivityID")));
}

void UIDayRechargeWidget::OnShowDayRechargeView(size_t tier) {
    m_curDayRechargeType = tier;
    for (size_t i = 0; i < m_Tiers.size(); ++i)
        EngineUtils::SetActive(m_Tiers[i].selected, i == tier);
    m_LeftTime.OnShow(Events().GetCfgValue(kTiers[tier], "ActivityID"));
    ShowEntries(m_TransDayRechargeParent, nullptr, m_UIActivityDayRechargeItemList,
                Events().GetCfgQuests(kTiers[tier]),
                [](UIActivityDayRechargeItem& item, const Quest& quest) { item.OnShow(quest); });
    OnShowTotleDayRechargeView(Events().GetCfgQuests(kTiers[tier], "ChangeTask"));
}

void UIDayRechargeWidget::OnShowTotleDayRechargeView(const std::vector<Quest>& quests) {
    // One entry more than there are totals, since the index is the number of the last step
    // reached, from 0 to 3. With the first two reached, the bar stands at kSteps[2], 0.67.
    constexpr std::array kSteps{0.0f, 0.33f, 0.67f, 1.0f};
    // Both the loop and quests[0] at the end rely on this check. With fewer than three quests, the
    // track keeps its previous content.
    if (quests.size() < m_Totals.size()) return;
    size_t reached = 0;
    for (size_t i = 0; i < m_Totals.size(); ++i) {
        const Quest& quest = quests[i];
        Total& total = m_Totals[i];
        const bool canClaim = quest->quest_state == ACTIVITYQUESTSTATE_FINISH,
                   isClaimed = quest->quest_state == ACTIVITYQUESTSTATE_REWARDED;
        // Takes the highest step, not a count, and runs before the row check so that a quest
        // without a table row still moves the bar.
        if (canClaim || isClaimed) reached = i + 1;
        EngineUtils::SetActive(total.canReward, canClaim);
        const auto* row = ActivityQuestRow::QuestRowOf(*quest, "UIActivityDayRechargeItem");
        if (!row) continue;
        total.text->SetText(ActivityQuestRow::TitleOf(*row));
        // Created once per slot and then reused, since this method runs again on each tab change.
        if (!total.item) total.item = CreateWidget<UICommonRewardItem>(total.parent);
        total.item->OnShow(ActivityQuestRow::AwardOf(quest, *row), 1);
    }
    m_SliderTotleRechargeProgress->SetValue(kSteps[reached]);
    m_TxtTotleDays->SetText(
        UIManager::Instance()->GetLanguageByKey(Texts::DaysToppedUp, quests[0]->counter_val));
}

// --- topping up in total ---

void UITotleRechargeWidget::Bind(UIBinder& ui) {
    ui(m_LeftTime.label, "m_TxtLeftTime");
    ui(m_BtnActivityTips, "m_BtnActivityTips",
       [this] { ShowRules(*m_BtnActivityTips, Texts::TotalRechargeRules); });
    ui(m_TransAwardContent, "Scroll View/m_TransAwardContent");
}

void UITotleRechargeWidget::OnShow() {
    ActivityPage::OnShow();
    m_LeftTime.OnShow(Events().GetCfgValue("TotleReCharge", "ActivityID"));
    ShowEntries(m_TransAwardContent, nullptr, m_UIActivityTotleRechargeItemList,
                Events().GetCfgQuests("TotleReCharge"),
                [](UIActivityTotleRechargeItem& item, const auto& quest) { item.OnShow(quest); });
}
