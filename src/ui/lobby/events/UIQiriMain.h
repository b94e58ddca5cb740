#pragma once

#include <array>
#include <vector>

#include "engine/canvas/Image.h"
#include "ui/lobby/events/ActivityQuestRow.h"
#include "ui_framework/UIIWindow.h"
#include "ui_framework/controls/UIRedPoint.h"

/// A task for one of the days.
class UIQiriTaskItemWidget : public ActivityQuestRow {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(const Quest& quest);

  private:
    engine::Ref<engine::Object> m_BtnGetReward, m_BtnGoForward, m_BtnHasReward, m_GoCheck;
    engine::Ref<engine::Text> m_TxtHasReward, m_TxtNum;
};

/// A reward for the points of all days.
class UIQiriProgressItem : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(const ActivityDataMgr::Quest& quest);

  private:
    ActivityDataMgr::Quest m_ActivityQuestData;
    UIRedPointEntry m_UIRedPoint;
    engine::Ref<engine::Object> m_TransRedParent, m_GoUnLock, m_GoCanRewardEffect,
        m_GoHasRewardMask, m_BtnReward;
    engine::Ref<engine::Image> m_ImgIcon;
    engine::Ref<engine::Text> m_TxtIcon, m_TxtNum;
};

/// A day of the event.
class UIQiriDayItem : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(int index, bool isSelected);

  private:
    int m_Index = 0;
    UIRedPointEntry m_UIRedPoint;
    engine::Ref<engine::Object> m_TransRedParent, m_BtnDay, m_GoSelect;
    engine::Ref<engine::Text> m_TxtDay;
};

/// Has no behaviour, and is not used yet.
class UIQiriMainItemWidget : public UIWidget {};

/// The Seven Harbour Days: tasks for each of a player's first seven days.
class UIQiriMain : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnOpen() override { m_Today = -1; }
    void OnShow() override;
    void Frame() override { m_LeftTime.Frame(); }

    void OnSelectedQiriDay(int index);

  private:
    void OnShowView();
    void OnShowQiriTaskItems();
    void OnShowQiriProgressItems();

    int m_Today = -1;  // at the last OnShow()
    int m_DayIndex = 0;
    std::array<engine::Ref<UIQiriDayItem>, 7> m_UIQiriDayItems;
    std::array<engine::Ref<UIQiriProgressItem>, 7> m_UIQiriProgressItems;
    std::vector<engine::Ref<UIQiriTaskItemWidget>> m_UIQiriTaskItemWidgets;
    engine::Ref<engine::Object> m_BtnClose, m_BtnClose2, m_TransTaskItemParent, m_Template;
    engine::Ref<engine::Slider> m_SliderQiri;
    engine::Ref<engine::Text> m_TxtQiriTotleProgress;
    ActivityLeftTime m_LeftTime;
};
