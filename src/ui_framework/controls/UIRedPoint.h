#pragma once

#include "ui_framework/UIWidget.h"

/// The red dot that marks something new.
class UIRedPoint : public UIWidget {};

/// Shows and hides one red dot.
class UIRedPointEntry {
  public:
    /// Shows the dot below `parent`, or hides it. Creates it when it is first needed.
    void CreateWidget(UIBase* uiPoint, engine::Object* parent, bool bVisiable);

  private:
    engine::Ref<UIRedPoint> m_RedPoint;
};
