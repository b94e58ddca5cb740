#pragma once

#include "player/EquipDataMgr.h"
#include "ui_framework/UIIWindow.h"
#include "ui_framework/lists/InfinityGridLayoutGroupNew.h"

/// Lists the gems in the bag that can be combined now, and combines them all at once.
class UIEquipCompose : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void OnOpen() override;
    void OnShow() override;
    bool IgnoresEarlyTaps() const override { return true; }

  private:
    void OnClickBtnCompuse();

    engine::Ref<engine::Object> m_BtnClose, m_BtnQuit, m_BtnCompuse, m_GoEmpty;
    engine::Ref<InfinityGridLayoutGroupNew> m_Infinity;
    EquipDataMgr::Gems m_canComposeGemDataList;
};
