/*
 * Declares the window for a new level, which takes its content from its parameter when it opens.
 */
#pragma once

#include <vector>

#include "engine/canvas/Text.h"
#include "ui/widgets/UICommonRewardItem.h"
#include "ui_framework/UIIWindow.h"

/// Celebrates a new level. Its parameter is a UILevelUpParam.
class UILevelUp : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void OnOpen() override;

  private:
    engine::Ref<engine::Object> m_BtnClose, m_TransRewardParent;
    engine::Ref<engine::Text> m_TxtPlayerLv;
    // Filled by UICommonRewardItem::Fill from the award list.
    std::vector<engine::Ref<UICommonRewardItem>> m_UICommonRewardItems;
};
