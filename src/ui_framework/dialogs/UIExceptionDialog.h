#pragma once

#include "engine/canvas/Text.h"
#include "ui_framework/UIIWindow.h"

/// Shows developers a long text, given as a std::string: what has failed, or the state of a battle.
class UIExceptionDialog : public UIIWindow {
  public:
    static void Describe(engine::Fields& f);
    void FirstFrame() override;
    void OnShow() override;

  private:
    engine::Ref<engine::Text> m_Text;
    engine::Ref<engine::Object> m_OK;
};
