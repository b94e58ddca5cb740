#pragma once

#include "engine/canvas/Text.h"
#include "engine/controls/Controls.h"
#include "ui_framework/UIIWindow.h"

/// The screen of a recorded battle: its wave, the wall, the time, and a button to leave.
class UIBattleReplaysMain : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void Frame() override;

  protected:
    virtual void OnClickBtnLeave();

  private:
    engine::Ref<engine::Object> m_BtnLeave;
    engine::Ref<engine::Text> m_TxtWaves, m_TxtTimeCounter;
    engine::Ref<engine::Slider> m_SliderWall;
};

/// The same for watching a battle live.
class UIBattleAudienceMain : public UIBattleReplaysMain {
  public:
    void Created() override;

  protected:
    void OnClickBtnLeave() override;
};
