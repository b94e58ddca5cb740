#pragma once

#include <array>
#include <vector>

#include "ui/lobby/events/ActivityPage.h"
#include "ui/lobby/events/ActivityQuestRow.h"
#include "ui_framework/controls/UIRedPoint.h"

/// A reward for topping up, with a button to claim it or to go to the shop.
class UIActivityRechargeItem : public ActivityQuestRow {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(const Quest& quest);

  protected:
    /// `claimsAll`: a tap claims all rewards that are ready in its event.
    UIActivityRechargeItem(const char* rewardParent, bool claimsAll)
        : m_RewardParent(rewardParent), m_ClaimsAll(claimsAll) {}

  private:
    const char* m_RewardParent;
    bool m_ClaimsAll;
    engine::Ref<engine::Object> m_BtnGetReward, m_BtnReCharge;
    engine::Ref<engine::Text> m_TxtGetReward;
};
struct UIActivityDayRechargeItem : UIActivityRechargeItem {
    UIActivityDayRechargeItem() : UIActivityRechargeItem("m_TransRewardContent", false) {}
};
struct UIActivityTotleRechargeItem : UIActivityRechargeItem {
    UIActivityTotleRechargeItem() : UIActivityRechargeItem("m_TransAwardContent", true) {}
};

/// The rewards for topping up on one day, in a small and a big tier, and the three rewards for
/// doing so on several days.
class UIDayRechargeWidget : public ActivityPage {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow() override;
    void Frame() override { m_LeftTime.Frame(); }

  private:
    using Quest = ActivityDataMgr::Quest;
    struct Tier {
        engine::Ref<engine::Object> button, selected, redPointParent;
        UIRedPointEntry redPoint;
    };
    struct Total {
        engine::Ref<engine::Object> parent, canReward;
        engine::Ref<engine::Text> text;
        engine::Ref<UICommonRewardItem> item;
    };
    void OnShowDayRechargeView(size_t tier);
    void OnShowTotleDayRechargeView(const std::vector<Quest>& quests);

    std::array<Tier, 2> m_Tiers;
    std::array<Total, 3> m_Totals;
    size_t m_curDayRechargeType = 0;
    ActivityLeftTime m_LeftTime;
    engine::Ref<engine::Object> m_BtnActivityTips, m_TransDayRechargeParent;
    engine::Ref<engine::Slider> m_SliderTotleRechargeProgress;
    engine::Ref<engine::Text> m_TxtTotleDays;
    std::vector<engine::Ref<UIActivityDayRechargeItem>> m_UIActivityDayRechargeItemList;
};

/// The rewards for the total of all top-ups.
class UITotleRechargeWidget : public ActivityPage {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow() override;
    void Frame() override { m_LeftTime.Frame(); }

  private:
    ActivityLeftTime m_LeftTime;
    engine::Ref<engine::Object> m_BtnActivityTips, m_TransAwardContent;
    std::vector<engine::Ref<UIActivityTotleRechargeItem>> m_UIActivityTotleRechargeItemList;
};
