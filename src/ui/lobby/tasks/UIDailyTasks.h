#pragma once

#include <array>
#include <vector>

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/controls/Slider.h"
#include "tables/lobby/Tasks.h"
#include "ui/widgets/UICommonRewardItem.h"
#include "ui_framework/UIIWindow.h"

/// A task of the day: its progress, and a button to go there or to claim its reward.
class UIDailyTaskItemWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(const ResSystemTaskDescExport& task);
    /// Plays an effect if `tid` is this task.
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

/// The tasks of the day and the four chests for them. Tasks keep their order while the window is
/// open.
class UIDailyTasks : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnOpen() override;
    void OnShow() override;

  private:
    void OnShowChests();
    void OnCommitted(int tid);

    engine::Ref<engine::Object> m_BtnClose, m_BtnClose2, m_TransTasks, m_GoCell, m_AniRewardIcon;
    engine::Ref<engine::Slider> m_SliderDailyTask;
    engine::Ref<engine::Text> m_TxtActive;
    std::array<engine::Ref<UIDailyTaskRewardItemWidget>, 4> m_UIDailyTaskRewardItemWidgets;
    std::vector<engine::Ref<UIDailyTaskItemWidget>> m_UIDailyTaskItemWidgets;
    std::vector<const ResSystemTaskDescExport*> m_TaskDescs, m_RewardTaskDescs;
};
