/*
 * Turns a quest's state and its table row into the title, progress and rewards of a list row, and
 * keeps a label with an event's remaining time. ShowQuest stores the quest first, then looks up
 * the row, and ends in ShowProgress, which reads the stored quest. The static helpers carry the
 * same rules to screens that draw quests in another way.
 */
#include "ui/lobby/events/ActivityQuestRow.h"

#include <algorithm>

#include "engine_core/Format.h"
#include "foundation/LogUtils.h"
#include "player/PlayerDataMgr.h"
#include "tables/Enumerations.h"
#include "tables/RowOf.h"
#include "tables/lobby/Activities.h"
#include "texts/Events.h"
#include "ui_framework/texts/TextOf.h"

using enum MobaResDBMeta::ActivityDurationType;
using enum MobaResDBMeta::ActivityQuestState;

namespace {

// A claimed quest counts as done too, so its progress stays full after the reward is taken.
bool IsDone(const ActivityQuestData& quest) {
    return quest.quest_state == ACTIVITYQUESTSTATE_FINISH ||
           quest.quest_state == ACTIVITYQUESTSTATE_REWARDED;
}

}  // namespace

const ResActivityQuestDescExport* ActivityQuestRow::QuestRowOf(const ActivityQuestData& quest,
                                                               std::string_view list) {
    const auto* row = RowOf<ResActivityQuestDescExport>(quest.quest_id);
    if (!row)
        LogUtils::LogError("{0}.OnShow.activityQuestDesc is null !! questId:{1}", list,
                           quest.quest_id);
    return row;
}

float ActivityQuestRow::RatioOf(int part, int total) {
    return total > 0 ? static_cast<float>(part) / static_cast<float>(total) : 0;
}

std::string ActivityQuestRow::TitleOf(const ResActivityQuestDescExport& row) {
    return engine::Format(row.GetQuestDesc(), row.iTargetCount());
}

// An open quest has its counter held between 0 and the target: with a target of 5, a counter of 7
// gives 5 and -1 gives 0. The inner max keeps the upper bound from falling below 0, as std::clamp
// is undefined for reversed bounds.
int ActivityQuestRow::CountOf(const ActivityQuestData& quest, int target) {
    return IsDone(quest) ? target : std::clamp(quest.counter_val, 0, std::max(target, 0));
}

UICommonAwardTipsData ActivityQuestRow::AwardOf(const Quest& quest,
                                                const ResActivityQuestDescExport& row) {
    const bool canClaim = quest->quest_state == ACTIVITYQUESTSTATE_FINISH;
    UICommonAwardTipsData award{
        .awardID = row.GetReward(0)->iItemID(),
        .awardNum = row.GetReward(0)->iItemNum(),
        .bVisiableCanRewardEffect = canClaim,
        .bVisiableHasRewardMask = quest->quest_state == ACTIVITYQUESTSTATE_REWARDED};
    // The action is set only while the reward can be claimed. It copies the quest handle, because
    // the tap comes after this call has returned.
    if (canClaim)
        award.clickAction = [quest] {
            PlayerDataMgr::GetDataMgr<ActivityDataMgr>()->OnClickTakeActivityReward(*quest, false);
        };
    return award;
}

bool ActivityQuestRow::ShowQuest(const Quest& quest, int firstReward) {
    m_ActivityQuestData = quest;
    m_ResActivityQuestDesc = QuestRowOf(*quest, Owner()->Name());
    if (!m_ResActivityQuestDesc) return false;
    m_TxtTitle->SetText(TitleOf(*m_ResActivityQuestDesc));
    std::vector<UICommonAwardTipsData> awards;
    // The first index without a reward ends the loop, while an entry with a zero ID or number is
    // only skipped. Starting at 1 leaves out the first reward.
    for (int i = firstReward; const auto* reward = m_ResActivityQuestDesc->GetReward(i); ++i)
        if (reward->iItemID() && reward->iItemNum())
            awards.push_back({.awardID = reward->iItemID(), .awardNum = reward->iItemNum()});
    UICommonRewardItem::Fill(*this, m_TransRewardParent, awards, m_UICommonRewardItemList);
    ShowProgress(m_ResActivityQuestDesc->iTargetCount());
    return true;
}

void ActivityQuestRow::ShowProgress(int target) {
    const int count = CountOf(*m_ActivityQuestData, target);
    // A done quest is set to 1 directly, since RatioOf would give 0 for a target of 0.
    m_SliderProgress->SetValue(IsDone(*m_ActivityQuestData) ? 1 : RatioOf(count, target));
    m_TxtProgress->SetText(engine::Format("{0}/{1}", count, target));
}

void ActivityLeftTime::OnShow(int activityID) {
    m_ResActivityDescExport = RowOf<ResActivityDescExport>(activityID);
    // Forgets the last time shown, so that Frame sets the text for the new event even if both have
    // the same time left.
    m_Shown = -1;
    Frame();
}

void ActivityLeftTime::Frame() {
    if (!m_ResActivityDescExport) return;
    const int type = m_ResActivityDescExport->chDurationType(),
              from = m_ResActivityDescExport->GetDurationParam(0),
              to = m_ResActivityDescExport->GetDurationParam(1);
    const int64_t left = ActivityUtils::GetActivityLeftTime(type, from, to);
    // The exchange stores the new time and returns the old one, so the text is built again only
    // when the value has changed, not on every frame.
    if (std::exchange(m_Shown, left) == left) return;
    const bool isPersonal = ACTIVITYDURATIONTYPE_CREATEROLE == type;
    label->SetText(ActivityUtils::GetActivityLeftTimeStr(
        TextOf(isPersonal ? Texts::OwnTimeLeft : Texts::EventTimeLeft), type, from, to));
}
