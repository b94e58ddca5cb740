#pragma once

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "ui_framework/UIIWindow.h"

/// Shows for two seconds how much an attribute has grown. The parameter is a
/// UIFightAttrUpTipsParam.
class UIFightAttrUpTips : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void OnOpen() override;
    void Frame() override;

  private:
    engine::Ref<engine::Text> m_TxtAttr;
    engine::Ref<engine::Image> m_ImgIcon;
    float m_CurTime = 0;
};
