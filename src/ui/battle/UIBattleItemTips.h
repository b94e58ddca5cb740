#pragma once

#include "battle/Fwd.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "ui_framework/UIIWindow.h"

struct UIBattleItemTipsParam {
    const BattleShopDescExport* goods = nullptr;
    engine::Vec3 worldPos;  // of the object that the player holds
};

/// Describes a purchased item beside the finger that holds it.
class UIBattleItemTips : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void OnOpen() override;

    /// Returns the description, which for some goods is in the row of their effect.
    static std::string DescriptionOf(const BattleShopDescExport& goods);

  private:
    engine::Ref<engine::Object> m_TransContainer, m_ImgItemBg, m_ImgSkillBg;
    engine::Ref<engine::Image> m_ImgGoodBack, m_ImgItemIcon;
    engine::Ref<engine::Text> m_TxtItemCount, m_TxtItemName, m_TxtDesc;
};
