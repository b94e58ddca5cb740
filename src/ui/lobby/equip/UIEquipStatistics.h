#pragma once

#include <vector>

#include "engine/canvas/Text.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIIWindow.h"
#include "ui_framework/UIWidget.h"

class UIEquipStatisticsItem : public UIWidget {
  public:
    void Bind(UIBinder& ui) override { ui(m_TxtDesc, "m_TxtDesc"); }
    void OnShow(const std::string& effect) { m_TxtDesc->SetText(effect); }

  private:
    engine::Ref<engine::Text> m_TxtDesc;
};

/// The combined effects of all gems in the current set: one line for each kind.
class UIEquipStatistics : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow() override;

  private:
    engine::Ref<engine::Object> m_BtnClose, m_BtnQuit, m_TransItemsParent, m_GoEmpty;
    std::vector<engine::Ref<UIEquipStatisticsItem>> m_UIEquipStatisticsItems;
};
