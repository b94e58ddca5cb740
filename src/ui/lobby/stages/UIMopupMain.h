/*
 * Declares the sweep window, which keeps the chosen number of sweeps between redraws and takes the
 * stage and the card anew in each OnShow.
 */
#pragma once

#include <array>
#include <vector>

#include "engine/canvas/Text.h"
#include "ui/widgets/UICommonRewardItem.h"
#include "ui_framework/UIIWindow.h"

namespace engine {
// A declaration is enough for the Ref member; the source file includes the full class to call
// Play.
class Animation;
}

/// Sweeps the last stage that was won: gives its rewards again for its price in Lamp Oil.
class UIMopupMain : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnOpen() override;
    void OnShow() override;

  private:
    // Bind and OnShow use one index for this array, m_BtnCounts and m_TxtCounts, so all three need
    // the same length.
    static constexpr std::array<int, 4> m_MopupBatCntArr{1, 2, 5, 10};

    void OnShowMopupBtnState();
    void OnSetMopupBatCnt(int cnt);
    void OnClickMopupBtn(bool bAdvance);
    void Unfold(bool open);

    engine::Ref<engine::Object> m_BtnClose, m_BtnQuit, m_BtnElsewhere, m_TransRewardContent,
        m_BtnQuickMopup, m_BtnAvMopup, m_GoMonthCardFlag;
    engine::Ref<engine::Text> m_TxtTitle, m_TxtQuickLeftCnt, m_TxtFreeCost, m_TxtAvLeftCnt,
        m_TxtAvCost, m_TxtCurBatCnt;
    engine::Ref<engine::Animation> m_BtnDropDown;
    std::array<engine::Ref<engine::Object>, 4> m_BtnCounts;
    std::array<engine::Ref<engine::Text>, 4> m_TxtCounts;
    std::vector<engine::Ref<UICommonRewardItem>> m_Items;

    int m_LevelID = 0;
    bool m_IsHavemopupAuthority = false;  // a month card allows any number
    int m_BatMopupCnt = 1;
    // Toggled through Unfold, and set back to false by OnOpen.
    bool m_BatmopupDownOpen = false;
};
