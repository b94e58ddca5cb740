#pragma once

#include <array>
#include <vector>

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/controls/Slider.h"
#include "tables/lobby/Tasks.h"
#include "ui/widgets/UICommonRewardItem.h"
#include "ui_framework/UIIWindow.h"

/// A task of the day: how far it is, and a way there or its reward.
class UIDailyTaskItemWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(const ResSystemTaskDescExport& task);
    /// Shows off, if that was it.
    void OnClaimed(int tid);

  private:
    engine::Ref<engine::Image> m_ImgTaskIcon;
    engine::Ref<engine::Text> m_TxtTaskNum, m_TxtTaskDesc, m_TxtSlider;
    engine::Ref<engine::Slider> m_SliderTask;
    engine::Ref<engine::Object> m_BtnCanReward, m_BtnCannotReward, m_GoHasFinished, m_Ani_shuaguang;
    const ResSystemTaskDescExport* m_TaskDesc = nullptr;
};

/// A chest that opens for the points of the day.
class UIDailyTaskRewardItemWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(const ResSystemTaskDescExport& chest);

  private:
    engine::Ref<UICommonRewardItem> m_UICommonRewardItem;
    engine::Ref<engine::Object> m_GoCanReward, m_GoCanRewardFill, m_GoHasRewardFlag;
    engine::Ref<engine::Text> m_TxtProgress;
};

/// What can be done each day, and the four chests for it. Lines keep their places while the window
/// is open.
class UIDailyTasks : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnShow() override;

  private:
    void OnShowView();
    void OnShowChests();
    void OnCommitted(int tid);

    engine::Ref<engine::Object> m_BtnClose, m_BtnClose2, m_TransTasks, m_GoCell, m_AniRewardIcon;
    engine::Ref<engine::Slider> m_SliderDailyTask;
    engine::Ref<engine::Text> m_TxtActive;
    std::array<engine::Ref<UIDailyTaskRewardItemWidget>, 4> m_UIDailyTaskRewardItemWidgets;
    std::vector<engine::Ref<UIDailyTaskItemWidget>> m_UIDailyTaskItemWidgets;
    std::vector<const ResSystemTaskDescExport*> m_TaskDescs, m_RewardTaskDescs;
};
