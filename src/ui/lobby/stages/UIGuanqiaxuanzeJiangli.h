#pragma once

#include <vector>

#include "engine/canvas/Text.h"
#include "player/TaskDataMgr.h"
#include "ui/widgets/UICommonRewardItem.h"
#include "ui_framework/UIIWindow.h"
#include "ui_framework/lists/InfinityGridLayoutGroupNew.h"

/// The tasks for opening boxes of stages. They keep their order while the window is open.
class UIGuanqiaxuanzeJiangli : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnOpen() override;
    void OnShow() override;

  private:
    void OnUpdateInfinity(int index, engine::Object* node);

    engine::Ref<engine::Object> m_BtnClose, m_BtnQuit;
    engine::Ref<InfinityGridLayoutGroupNew> m_Infinity;
    std::vector<int> m_TaskIDs;
};

/// One task: its progress, and a button to go there or to claim its reward.
class UILevelTaskAwardItemWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(const TaskData& taskData);

  private:
    void OnClickBtnForward();

    engine::Ref<engine::Text> m_TxtBiaoti, m_TxtTotle;
    engine::Ref<engine::Object> m_TransRewardParent, m_BtnGetAward, m_BtnForward, m_GoHasFinished;
    std::vector<engine::Ref<UICommonRewardItem>> m_Items;
    const ResSystemTaskDescExport* m_TaskDesc = nullptr;
};
