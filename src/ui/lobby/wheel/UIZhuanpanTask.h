#pragma once

#include <vector>

#include "engine/canvas/Text.h"
#include "engine/controls/Slider.h"
#include "player/ActivityDataMgr.h"
#include "ui/framework/UICommonRewardItem.h"
#include "ui/framework/UIIWindow.h"
#include "ui/framework/UIWidget.h"

class ResActivityQuestDescExport;

/// What to do for coins, and how far it is.
class UIZhuanpanTaskItemWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(const ActivityDataMgr::Quest& quest);

  private:
    engine::Ref<engine::Object> m_BtnGetReward, m_BtnGoForward, m_BtnHasFinished,
        m_TransRewardParent;
    engine::Ref<engine::Text> m_TxtTitle, m_TxtProgress;
    engine::Ref<engine::Slider> m_SliderProgress;
    std::vector<engine::Ref<UICommonRewardItem>> m_UICommonRewardItemList;
    ActivityDataMgr::Quest m_ActivityQuestData;
    const ResActivityQuestDescExport* m_ResActivityQuestDesc = nullptr;
};

/// The wheel's tasks of the day. They keep their places while the window is open.
class UIZhuanpanTask : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnShow() override;
    void OnNetResume() override { OnShow(); }

  private:
    void OnShowTasks();

    engine::Ref<engine::Object> m_BtnCloseBg, m_BtnClose, m_TransTaskItemParent, m_Template;
    std::vector<ActivityDataMgr::Quest> m_ZhuanpanQuestDataList;
    std::vector<engine::Ref<UIZhuanpanTaskItemWidget>> m_UIZhuanpanTaskItemWidgets;
};
