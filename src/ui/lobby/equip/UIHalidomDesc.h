/*
 * The window keeps its selection as a group ID in m_SelectGroup, which SetCurSelect takes from
 * outside the class, and each item of its list has a group ID of its own.
 */
#pragma once

#include <vector>

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "player/HalidomDataMgr.h"
#include "ui_framework/UIIWindow.h"
#include "ui_framework/UIWidget.h"

/// A relic in the list.
class UIHalidomItem : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(const HalidomData& halidom, bool isSelected);

  private:
    engine::Ref<engine::Object> m_BtnHalidom, m_GoSelectState, m_GoLockState, m_GoEquipState;
    engine::Ref<engine::Image> m_ImgHalidomIcon;
    int m_GroupID = 0;
};

/// The relics and their effects. One can be put on with the current set, and upgraded.
class UIHalidomDesc : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnOpen() override;
    void OnShow() override;
    void SetCurSelect(int groupID);

  private:
    void OnClickBtnEquip();
    void OnClickBtnUpgrade();

    engine::Ref<engine::Text> m_TxtHalidomName, m_TxtHalidomLv, m_TxtHalidomDesc;
    engine::Ref<engine::Image> m_ImgGalidomIcon;
    engine::Ref<engine::Object> m_TransHalidomItemParent, m_BtnClose, m_BtnQuit, m_BtnEquip,
        m_BtnUpgrade;
    // A group ID, not a position in m_UIHalidomItemList. It starts at 0, as does m_GroupID in an
    // item, so 0 alone does not tell a chosen group from one not set yet.
    int m_SelectGroup = 0;
    std::vector<engine::Ref<UIHalidomItem>> m_UIHalidomItemList;
};
