#pragma once

#include "ui_framework/UIWidget.h"

/// A tab of "UIActivityMain".
class ActivityPage : public UIWidget {
  public:
    /// Called again whenever something on the page may have changed.
    virtual void OnShow() { Owner()->SetActive(true); }
    void OnHide() override { Owner()->SetActive(false); }
};
