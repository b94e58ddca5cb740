/*
 * Declares the skin tab of the wall: the cards and the panel for the selected skin. Between calls
 * the panel remembers a position and a skill, while the skins themselves come from the shared list
 * through All(). OnSelectSkinID() selects and redraws, whereas ChooseEquipped() only selects.
 */
#pragma once

#include <array>
#include <vector>

#include "ui/lobby/castle/UICastleWall.h"

/// A card of one skin. A tap selects it.
class UIWallEquipItemWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(const SkinDataMgr::WallSkin& skinData);

  private:
    engine::Ref<engine::Text> m_TxtName, m_TxtQuality;
    engine::Ref<engine::Image> m_ImgIcon, m_ImgTitle;
    engine::Ref<engine::Object> m_GoLock, m_GoUsing, m_BtnWall, m_TransRedPoint;
    // Set by OnShow() and read by the tap handler, so a card must be shown before it can be
    // tapped.
    SkinDataMgr::WallSkin m_SkinData;
    UIRedPointEntry m_UIRedPoint;
};

/// The skins of the wall: unlocks them, adds stars, and puts one on.
class UIWallEquipWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow();
    void OnSelectSkinID(int skinID);
    /// Selects the skin in use. Call OnShow() to show it.
    void ChooseEquipped();

  private:
    static const std::vector<SkinDataMgr::WallSkin>& All();
    // There is no bounds check: the list must not be empty.
    const SkinDataMgr::WallSkin& Selected() const { return All()[m_SelectIndex]; }
    void Choose(int skinID);
    void OnShowCurSelectWall();
    void OnShowWallEquipedBtn();
    void MoveSelection(int steps);
    void OnClickBtnSkill();
    void OnClickBtnEquip();
    void OnClickBtnUpStar();

    engine::Ref<engine::Image> m_ImgWallIcon, m_ImgSkillIcon;
    engine::Ref<engine::Text> m_TxtWallName, m_TxtWallQuality, m_TxtNextStar, m_TxtEquip,
        m_TxtUpStar;
    engine::Ref<engine::Object> m_BtnRight, m_BtnLeft, m_GoCarrySkillNode, m_BtnSkill,
        m_TransWallParent, m_Template, m_BtnEquip, m_BtnUpStar, m_TransUpStarRedPoint;
    UIWallStars m_Stars;
    std::array<engine::Ref<UISystemItemResumeWidget>, 2> m_UISystemItemResumeWidgets;
    std::vector<engine::Ref<UIWallEquipItemWidget>> m_UIWallEquipItemWidgets;

    // A position in All(), not a skin ID.
    int m_SelectIndex = 0;
    // The skill of the selected skin, or 0 if it carries none.
    int m_SelectICarrySkill = 0;
    UIRedPointEntry m_UIRedPoint;
};
