#pragma once

#include <vector>

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "tables/growth/Equipment.h"
#include "ui_framework/UIIWindow.h"
#include "ui_framework/UIWidget.h"

/// A filter for the list of gems: one piece of gear, or all. A tap notifies the shown windows.
class UIEquipScreenItem : public UIWidget {
  public:
    using EquipType = MobaResDBMeta::EquipType;

    void Bind(UIBinder& ui) override;
    /// EQUIPTYPE_MAX: all pieces.
    void OnShow(EquipType equipType, EquipType selectEquipType);

  private:
    engine::Ref<engine::Object> m_BtnScreen, m_GoSelect;
    engine::Ref<engine::Text> m_TxtEquipType;
    engine::Ref<engine::Image> m_ImgIcon;
    EquipType m_curEquipType{};
};

/// The same filter in its own window, which nothing opens yet. The parameter is the current choice.
class UIEquipScreen : public UIIWindow {
  public:
    using EquipType = MobaResDBMeta::EquipType;

    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnOpen() override;
    EquipType GetCurEquipType() const { return m_curEquipType; }
    void SetCurEquipType(EquipType equipType);

  private:
    engine::Ref<engine::Object> m_BtnClose, m_TransTipsNode;
    std::vector<engine::Ref<UIEquipScreenItem>> m_UIEquipScreenItems;
    EquipType m_curEquipType{};
};
