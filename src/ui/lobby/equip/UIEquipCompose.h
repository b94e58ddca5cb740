#pragma once

#include <vector>

#include "player/EquipDataMgr.h"
#include "ui/framework/UIIWindow.h"
#include "ui/lobby/equip/UIEquipMainGemItem.h"

/// All gems of the bag that can be combined into better ones now, and combining them at once.
class UIEquipCompose : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow() override;

  private:
    void OnClickBtnCompuse();

    engine::Ref<engine::Object> m_BtnClose, m_BtnQuit, m_BtnCompuse, m_Infinity, m_GoEmpty;
    EquipDataMgr::Gems m_canComposeGemDataList;
    std::vector<engine::Ref<UIEquipMainGemItem>> m_Cells;
};
