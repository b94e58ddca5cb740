#pragma once

#include <array>
#include <vector>

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/controls/Slider.h"
#include "player/LevelDataMgr.h"
#include "ui_framework/UIIWindow.h"
#include "ui_framework/UIWidget.h"
#include "ui_framework/controls/UIRedPoint.h"
#include "ui_framework/lists/InfinityGridLayoutGroupNew.h"

class UILevelBoxWidget;

/// The list of all stages.
class UIGuanqiaxuanze : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnOpen() override { m_IsNew = true; }
    void OnShow() override;
    bool IgnoresEarlyTaps() const override { return true; }

    /// The first row to show: the one before the first stage with a box to open, or else before the
    /// first one won without all stars, or else before the first one never won.
    static int FirstRow(const std::vector<LevelDataInfo>& levels);

  private:
    struct Money {
        engine::Ref<engine::Image> icon;
        engine::Ref<engine::Text> num;
        engine::Ref<engine::Object> add;
    };
    void OnShowMoney();
    void OnShowLevels(bool bRetPos);
    void OnShowRedPoint();
    void OnUpdateInfinity(int index, engine::Object* node);

    std::array<Money, 3> m_Money;
    engine::Ref<engine::Text> m_TxtBoxNum;
    engine::Ref<InfinityGridLayoutGroupNew> m_Infinity;
    engine::Ref<engine::Object> m_BtnClose, m_BtnAward, m_TransLevelRedPoint;
    UIRedPointEntry m_RedPoint;
    std::vector<LevelDataInfo> m_LevelDataInfoList;
    bool m_IsNew = false;  // the player has not scrolled yet
};

/// One stage in the list.
class UILevelTasklitemWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(const LevelDataInfo& levelInfo);

  private:
    engine::Ref<engine::Text> m_TxtLevel, m_TxtItemNum;
    engine::Ref<engine::Object> m_BtnStartLevel, m_BtnDesc;
    engine::Ref<engine::Slider> m_SliderPassLevelAward;
    std::array<engine::Ref<UILevelBoxWidget>, 3> m_Boxes;
    LevelDataInfo m_LevelInfo;
};
