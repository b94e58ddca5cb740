#pragma once

#include <array>
#include <vector>

#include "engine/canvas/Image.h"
#include "engine/controls/ScrollView.h"
#include "ui/lobby/events/ActivityPage.h"
#include "ui/widgets/UICommonRewardItem.h"

namespace MobaResDBMeta {
enum class MoneyType : int32_t;
}

/// A day of the week with its two rewards.
class UISevenDayItemWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(int dayID);

  private:
    void Sign();

    int m_DayID = 0;
    MobaResDBMeta::MoneyType iResignResumeType{};  // the price of catching up
    int iResignResumeNum = 0;
    engine::Ref<engine::Text> m_TxtDay, m_TxtResumeNum;
    engine::Ref<engine::Image> m_ImgResumeType;
    std::array<engine::Ref<engine::Object>, 2> m_TransReward;  // the free one and the bought one
    std::array<engine::Ref<UICommonRewardItem>, 2> m_UICommonRewardItem;
    engine::Ref<engine::Object> m_BtnAddSign, m_BtnSign, m_BtnHasSign, m_GoMask;
};

/// The check-in for each day of the week.
class UISevenDayWidget : public ActivityPage {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow() override;

  private:
    int m_RechargeID = 0;
    engine::Ref<engine::ScrollView> m_ScrollRect;
    engine::Ref<engine::Text> m_TxtTotleDay, m_TxtUnLockHightLv;
    engine::Ref<engine::Object> m_TransParent, m_Template, m_TransHightLv, m_BtnUnLockHightLv;
    std::vector<engine::Ref<UISevenDayItemWidget>> m_UISevenDayItemWidgets;
};
