#pragma once

#include <string_view>
#include <vector>

#include "engine/canvas/Text.h"
#include "engine/controls/Slider.h"
#include "player/ActivityDataMgr.h"
#include "ui/widgets/UICommonRewardItem.h"
#include "ui_framework/UIWidget.h"

class ResActivityDescExport;
class ResActivityQuestDescExport;

/// A quest of an event in a list, with its text, progress and rewards. Derived classes bind the
/// nodes and the buttons.
class ActivityQuestRow : public UIWidget {
  public:
    using Quest = ActivityDataMgr::Quest;

    /// Returns the table row of a quest, or null. The log then names the list that asked.
    static const ResActivityQuestDescExport* QuestRowOf(const ActivityQuestData& quest,
                                                        std::string_view list);
    /// Returns part / total, or 0 when the total is 0.
    static float RatioOf(int part, int total);
    /// The text of a quest, with its target.
    static std::string TitleOf(const ResActivityQuestDescExport& row);
    /// The progress of a quest, which is the target once it is done.
    static int CountOf(const ActivityQuestData& quest, int target);
    /// The first reward of a quest. Once the quest is done, a tap claims it.
    static UICommonAwardTipsData AwardOf(const Quest& quest, const ResActivityQuestDescExport& row);

  protected:
    /// False without a table row: nothing is redrawn, but the buttons act on this quest.
    bool ShowQuest(const Quest& quest, int firstReward = 0);
    void ShowProgress(int target);

    Quest m_ActivityQuestData;
    const ResActivityQuestDescExport* m_ResActivityQuestDesc = nullptr;
    engine::Ref<engine::Text> m_TxtTitle, m_TxtProgress;
    engine::Ref<engine::Slider> m_SliderProgress;
    engine::Ref<engine::Object> m_TransRewardParent;
    std::vector<engine::Ref<UICommonRewardItem>> m_UICommonRewardItemList;
};

/// A label with the time until an event ends.
class ActivityLeftTime {
  public:
    void OnShow(int activityID);
    void Frame();

    engine::Ref<engine::Text> label;

  private:
    const ResActivityDescExport* m_ResActivityDescExport = nullptr;
    int64_t m_Shown = -1;
};
