#pragma once

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "ui_framework/UIWidget.h"

/// What something costs in one item, beside what the player has of it.
class UISystemItemResumeWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;

    /// Hides for an id below 1. One that no table knows changes nothing.
    void OnShow(int itemId, int needResumeCnt);
    /// "12/10" in a rich text, red while it is too little.
    static std::string AmountOf(int owned, int needed);

  private:
    engine::Ref<engine::Image> m_ImgNeedItem;
    engine::Ref<engine::Text> m_TxtNeedtem;
};
