#pragma once

#include "engine/canvas/Text.h"
#include "ui_framework/UIWidget.h"

/// How much Lamp Oil the player has, and when the next drop is due.
class UIHallPlayerInfoNode : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnInit(UIBase* parentGUI) override;
    void Frame() override;

  private:
    engine::Ref<engine::Text> m_TxtMaxVigorValue, m_TxtCurVigorValue, m_TxtVigorLeftTime;
};
