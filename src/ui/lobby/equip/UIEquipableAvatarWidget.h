#pragma once

#include "engine/canvas/Text.h"
#include "player/EquipData.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIIWindow.h"
#include "ui_framework/lists/InfinityGridLayoutGroupNew.h"

// Components that templates can name. No screen shows them.

/// For putting avatars on and off. Does nothing yet.
class UIEquipableAvatarWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override {
        ui(m_BtnWear, "m_BtnWear");
        ui(m_BtnDisboard, "m_BtnDisboard");
        ui(m_InfinityAvatarItemContent, "m_InfinityAvatarItemContent");
    }
    void OnShow() {}
    void SetCurSelectEquipCaseType(EquipCaseType) {}

  private:
    engine::Ref<engine::Object> m_BtnWear, m_BtnDisboard;
    engine::Ref<InfinityGridLayoutGroupNew> m_InfinityAvatarItemContent;
};

/// Shows the name and the description in the template. A tap closes it.
class UIEquipmentTips : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override {
        ui(m_Rect, "m_Rect");
        ui(m_Content, "m_Rect/m_Content");
        ui(m_Name, "m_Rect/m_Content/m_Name");
        ui(m_Desc, "m_Rect/m_Content/m_Desc");
        ui(m_Btn, "m_Btn", [this] { Close(); });
    }

  private:
    engine::Ref<engine::Object> m_Rect, m_Content, m_Btn;
    engine::Ref<engine::Text> m_Name, m_Desc;
};
