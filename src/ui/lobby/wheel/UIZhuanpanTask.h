#pragma once

#include <map>
#include <vector>

#include "ui/lobby/events/ActivityQuestRow.h"
#include "ui_framework/UIIWindow.h"

/// A task that gives Spin Tokens, with its progress.
class UIZhuanpanTaskItemWidget : public ActivityQuestRow {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(const Quest& quest);

  private:
    engine::Ref<engine::Object> m_BtnGetReward, m_BtnGoForward, m_BtnHasFinished;
};

/// The wheel's tasks of the day. They keep their order while the window is open.
class UIZhuanpanTask : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnOpen() override;
    void OnShow() override;

  private:
    void OnShowTasks();

    engine::Ref<engine::Object> m_BtnCloseBg, m_BtnClose, m_TransTaskItemParent, m_Template;
    std::vector<ActivityDataMgr::Quest> m_ZhuanpanQuestDataList;
    std::map<int, int> m_Ranks;  // places of the quests, from their states at opening
    std::vector<engine::Ref<UIZhuanpanTaskItemWidget>> m_UIZhuanpanTaskItemWidgets;
};
