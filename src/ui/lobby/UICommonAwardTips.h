#pragma once

#include <vector>

#include "ui/lobby/equip/UIEquipMainGemItem.h"
#include "ui/widgets/UICommonRewardItem.h"
#include "ui_framework/UIIWindow.h"

/// Shows rewards that the player has just received. The parameter is a UICommonAwardTipsParam.
class UICommonAwardTips : public UIIWindow {
  public:
    /// Opens the window at once, without waiting for other pop-ups.
    static void OnShowTips(const UICommonAwardTipsParam& param);

    void Bind(UIBinder& ui) override;
    void OnOpen() override;
    /// Players also tap on the closed box. That would hide the rewards before they appear.
    bool IgnoresEarlyTaps() const override { return true; }

  private:
    void ShowBox(int item);
    void ShowGems(std::vector<UICommonAwardTipsData> gems);

    engine::Ref<engine::Object> m_BtnClose, m_TransAwardContent;
    engine::Ref<engine::Image> m_ImgBody, m_ImgLid, m_ImgOpen;
    std::vector<engine::Ref<UICommonRewardItem>> m_UICommonRewardItems;
    std::vector<engine::Ref<UIEquipMainGemItem>> m_UIEquipMainGemItems;
};
