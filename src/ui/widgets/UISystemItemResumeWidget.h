#pragma once

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "ui_framework/UIWidget.h"

/// The price in one item, next to the amount that the player has.
class UISystemItemResumeWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;

    /// Hides the widget for an id below 1. Unknown ids change nothing.
    void OnShow(int itemId, int needResumeCnt);
    /// Rich text such as "12/10", red while there is too little.
    static std::string AmountOf(int owned, int needed);

  private:
    engine::Ref<engine::Image> m_ImgNeedItem;
    engine::Ref<engine::Text> m_TxtNeedtem;
};
