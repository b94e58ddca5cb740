#pragma once

#include "engine/canvas/Text.h"
#include "engine/controls/Controls.h"
#include "ui_framework/UIIWindow.h"

/// What somebody sees who watches a recorded battle: its wave, the wall, the time, and the way out.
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

/// The same for a battle that is fought just then.
class UIBattleAudienceMain : public UIBattleReplaysMain {
  public:
    void Created() override;

  protected:
    void OnClickBtnLeave() override;
};
