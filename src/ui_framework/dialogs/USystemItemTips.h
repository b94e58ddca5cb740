#pragma once

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "ui_framework/UIIWindow.h"

struct USystemItemTipsInfo {
    int itemID = 0;
    int itemNum = 0;
    engine::Vec2 worldPos{};  // position of the object that the player tapped
};

/// Describes an item and where to get it, beside the object that the player tapped.
class USystemItemTips : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow() override;

  private:
    engine::Ref<engine::Object> m_BtnClose, m_TransNode, m_GoSource;
    engine::Ref<engine::Text> m_TxtName, m_TxtDesc, m_TxtNum, m_TxtSource;
    engine::Ref<engine::Image> m_ImgGoodBack, m_ImgRewardIcon;
};
