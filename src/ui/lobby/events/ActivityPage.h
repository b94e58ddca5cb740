#pragma once

#include "ui_framework/UIWidget.h"

/// A tab of "UIActivityMain".
class ActivityPage : public UIWidget {
  public:
    /// Again whenever something on it may have changed.
    virtual void OnShow() { Owner()->SetActive(true); }
    void OnHide() override { Owner()->SetActive(false); }
};
