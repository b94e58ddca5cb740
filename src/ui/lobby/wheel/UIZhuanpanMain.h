/*
 * Declares the wheel's main window and the widgets it is built from. A spin's result enters
 * through OnWheelAwardRsp as award IDs and a spin count, which are also the two inputs of
 * WheelAnimation::Start. From then on WheelAnimation works out, from the seconds passed to
 * Advance, which fields are lit and when the prizes may be shown. The OnShow... methods split the
 * drawing by area, so that one part of the window can be redrawn without the others.
 */
#pragma once

#include <array>
#include <vector>

#include "engine/canvas/Text.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/Toggle.h"
#include "player/ZhuanpanDataMgr.h"
#include "ui/lobby/wheel/WheelAnimation.h"
#include "ui/widgets/UICommonRewardItem.h"
#include "ui/widgets/UICurrencyBarWidget.h"
#include "ui/widgets/UISystemItemResumeWidget.h"
#include "ui_framework/UIIWindow.h"
#include "ui_framework/UIWidget.h"
#include "ui_framework/controls/UIRedPoint.h"

/// A field of the wheel, with its prize.
class UIZhuanpanItemWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(const ZhuanpanItemData& field);
    void SetLit(bool isLit);
    void SetWon(bool isWon);

  private:
    std::array<engine::Ref<UICommonRewardItem>, 1> m_Award;
    engine::Ref<engine::Object> m_GoSelect, m_GoLimit, m_GoFinishedSelect;
    engine::Ref<engine::Text> m_TxtLimit;
};

/// Spins the wheel, and shows the price.
class UIZhuanpanAwardBtnWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(int times);

  private:
    void OnClickBtnAward();

    engine::Ref<UISystemItemResumeWidget> m_UISystemItemResumeWidget;
    engine::Ref<engine::Object> m_BtnAward;
    int m_Times = 1;
};

/// A button for one of the wheel's other windows.
class UIZhuanpanBtnWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(UIWindowName window, bool hasRedPoint);

  private:
    engine::Ref<engine::Object> m_BtnActivity, m_TransRedPoint;
    UIWindowName m_Window;
    UIRedPointEntry m_RedpointEntry;
};

/// A reward for a number of spins.
class UIZhuanpanProgressItemWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(const ActivityDataMgr::Quest& quest);
    int GetTargetCount() const { return m_TargetCount; }

  private:
    std::array<engine::Ref<UICommonRewardItem>, 1> m_Award;
    engine::Ref<engine::Text> m_TxtTeskNum;
    engine::Ref<engine::Object> m_GoCanGetReward, m_TransRedPointParent;
    UIRedPointEntry m_UIRedPointEntry;
    int m_TargetCount = 0;
};

/// The Wheel of Tides. The server decides the prizes of a spin. The lights then run to them, and
/// the prizes are announced only afterwards.
class UIZhuanpanMain : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnOpen() override;
    void OnShow() override;
    void OnHide() override;
    void Frame() override;

    // Stays true after the prizes are reached, while they stand lit. A single prize holds it for
    // 1.5 s after the first light arrives, and a ten-prize run for 4.1 s in all.
    bool IsAnimationing() const { return m_Animation.IsRunning(); }

  private:
    // WheelAnimation takes award IDs from 1 to 15 and a count of 1 or 10; its Start returns false
    // for other values and for an empty list.
    void OnWheelAwardRsp(const std::vector<int32_t>& awardIDs, int count);
    void OnShowMoney();
    void OnShowItems();
    void OnShowGuarantee();
    void OnShowButtons();
    void OnShowProgress();
    void OnShowProgressBar();
    void OnShowQuests();
    void OnFinished();
    void OnShowRules(const engine::Object& at, bool isLeft) const;

    engine::Ref<engine::Object> m_BtnCloseBg, m_AniWheel_10, m_BtnProbability, m_TransProbability,
        m_BtnTitle, m_BtnDesc, m_BtnClose, m_ImgZhuanpanProgress, m_TransProgressParent,
        m_ProgressTemplate;
    engine::Ref<engine::Text> m_TxtProbability1, m_TxtProbability2, m_TxtTotleWheel, m_TxtTime;
    engine::Ref<engine::ScrollView> m_ScrollProgress;
    engine::Ref<engine::Toggle> m_ToggleSkipAnimation;
    engine::Ref<UICurrencyBarWidget> m_UICurrencyBarWidget;
    // Sized by kFields, so an index from WheelAnimation's Lit() or Prizes() fits. Those indexes
    // count from 0 while award IDs count from 1: ID 6 belongs to index 5.
    std::array<engine::Ref<UIZhuanpanItemWidget>, WheelAnimation::kFields> m_UIZhuanpanItemWidgets;
    std::array<engine::Ref<UIZhuanpanAwardBtnWidget>, 2> m_UIZhuanpanAwardBtnWidgets;
    std::array<engine::Ref<UIZhuanpanBtnWidget>, 3> m_UIZhuanpanBtnWidgets;
    std::vector<engine::Ref<UIZhuanpanProgressItemWidget>> m_UIZhuanpanProgressItemWidgets;

    // Carries its walk time over from one spin to the next, so replacing it between spins would
    // change the timing.
    WheelAnimation m_Animation;
    // Holds its own copy of the IDs, since the response hands them over by reference and the
    // prizes are announced only seconds later.
    std::vector<int32_t> m_WheelAwardList;  // of the last spin
};
