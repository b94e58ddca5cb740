#pragma once

#include "ui_framework/UIBase.h"

/// A part of a window that is made by its owner: an entry of a list, a badge, a bar.
class UIWidget : public UIBase {
  public:
    ~UIWidget() override;
    /// It is made and bound.
    virtual void OnInit(UIBase* /*parentGUI*/) {}
    /// For owners that hide it or use it again.
    virtual void OnHide() {}
};
