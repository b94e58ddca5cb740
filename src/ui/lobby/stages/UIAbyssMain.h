#pragma once

#include <array>
#include <vector>

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "player/AbyssDataMgr.h"
#include "ui/lobby/UIModelCtrl.h"
#include "ui/widgets/UICommonRewardItem.h"
#include "ui/widgets/UICurrencyBarWidget.h"
#include "ui_framework/UIIWindow.h"
#include "ui_framework/UIWidget.h"
#include "ui_framework/controls/UIRedPoint.h"
#include "ui_framework/lists/InfinityGridLayoutGroupNew.h"

/// The floors of the abyss, two in each row, the highest first.
class UIAbyssMain : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnOpen() override { m_IsNew = true; }
    void OnShow() override;
    bool IgnoresEarlyTaps() const override { return true; }  // uses one of the day's attempts

  private:
    void OnShowCurAbyssDesc();
    void OnShowCurrencyBar();
    void OnShowFloors(bool bRetPos);
    void OnShowCasterRedPoint();
    void OnUpdateInfinity(int index, engine::Object* node);
    void OnClickBtnDesc();
    void OnClickBtnClose();

    engine::Ref<InfinityGridLayoutGroupNew> m_Infinity;
    engine::Ref<engine::Object> m_BtnGuaji, m_TransGuajiRedPoint, m_BtnClose, m_BtnDesc;
    engine::Ref<engine::Text> m_TxtFloor, m_TxtChallenge;
    std::array<engine::Ref<UICurrencyBarWidget>, 2> m_UICurrencyBarWidgets;
    UIRedPointEntry m_GuajiRedPoint;
    bool m_IsNew = false;  // the player has not scrolled yet
};

/// One floor: the next one can be fought for, the last one cleared can be swept.
class UIAbyssItemWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(int floor);

  private:
    void LoadShowModel();
    void OnClickBtnChange();

    engine::Ref<engine::Text> m_TxtFloor, m_TxtMouup;
    engine::Ref<engine::Image> m_ImgGround;
    engine::Ref<engine::Object> m_TransRewardParent, m_BtnChange, m_GoIsPassed,
        m_TransChallengeModleParent, m_BtnPass, m_BtnLock, m_TransLockModleParent;
    std::vector<engine::Ref<UICommonRewardItem>> m_UICommonRewardItems;
    int m_Floor = 0;
    AbyssState m_AbyssState{};
    UIModelCtrl m_Model;
};

/// A row of two floors.
class UIAbyssItemGroupWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    /// `first`: the index of the first floor. A floor beyond the end of the list is hidden.
    void OnShow(const std::vector<int>& floors, size_t first);

  private:
    engine::Ref<engine::Object> m_GoDown;
    std::array<engine::Ref<UIAbyssItemWidget>, 2> m_Items;
};

/// The rewards that the cleared floors have earned.
class UIAbyssGuaji : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnShow() override;
    void Frame() override;

  private:
    void OnShowRates(int floor);
    void OnShowAwards();
    void OnClickBtnQuickMopup();

    engine::Ref<engine::Object> m_BtnClose, m_BtnQuit, m_TransRewardContent, m_BtnQuickMopup,
        m_GoEmpty;
    engine::Ref<engine::Text> m_TxtTitle, m_TxtTime;
    std::array<engine::Ref<engine::Object>, 2> m_TransItemArray;
    std::vector<engine::Ref<UICommonRewardItem>> m_UICommonRewardItemList;
    int hootMaxTime = 0;      // seconds
    int m_ShownMinutes = -1;  // minutes on the label
};
