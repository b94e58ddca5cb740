#pragma once

#include "engine/canvas/Text.h"
#include "engine/controls/Controls.h"
#include "ui/framework/UIIWindow.h"

/// What somebody sees who only watches a battle: its wave, the wall, the time, and the way out.
class UIBattleReplaysMain : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void Frame() override;

  private:
    void OnClickBtnLeave();

    engine::Ref<engine::Object> m_BtnLeave;
    engine::Ref<engine::Text> m_TxtWaves, m_TxtTimeCounter;
    engine::Ref<engine::Slider> m_SliderWall;
};
