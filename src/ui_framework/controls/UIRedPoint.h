#pragma once

#include "ui_framework/UIWidget.h"

/// The mark on whatever has something new.
class UIRedPoint : public UIWidget {};

/// A place for such a mark.
class UIRedPointEntry {
  public:
    /// Shows it below `parent`, or hides it. It is made when it is first needed.
    void CreateWidget(UIBase* uiPoint, engine::Object* parent, bool bVisiable);

  private:
    engine::Ref<UIRedPoint> m_RedPoint;
};
