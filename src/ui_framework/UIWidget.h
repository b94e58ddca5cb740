#pragma once

#include "ui_framework/UIBase.h"

/// A part of a window that its owner creates: a list entry, a badge, a bar.
class UIWidget : public UIBase {
  public:
    ~UIWidget() override;
    /// Called when the widget has been created and bound.
    virtual void OnInit(UIBase* /*parentGUI*/) {}
    /// For owners to call when they hide or reuse the widget.
    virtual void OnHide() {}
};
