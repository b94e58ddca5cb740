#pragma once

#include <array>
#include <vector>

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "player/EquipDataMgr.h"
#include "ui/lobby/equip/UIEquipMainGemItem.h"
#include "ui/widgets/UISystemItemResumeWidget.h"
#include "ui_framework/UIIWindow.h"

/// A gem slot of a piece of gear. The gem can be locked, taken out or, while another gem is being
/// set, replaced.
class UIEquipDescItem : public UIWidget {
  public:
    enum class WindowSource : int32_t { EQUIP_DESC = 0, EQUIP_MOSAIC = 1 };

    void Bind(UIBinder& ui) override;
    void OnShow(int slot, const EquipData& equipData, WindowSource windowSource);
    /// Makes a tap set that gem in this slot.
    void OfferReplacement(const EquipDataMgr::Gem& replaceGem);
    /// Shows that the gem in this slot prevents setting another one.
    void PlayCannotMosaicEffect();

  private:
    void OnClickLock();
    void OnClickUnload();
    void OnClickMosaic();

    engine::Ref<engine::Object> m_GoMosaic, m_BtnMosaic, m_GoEmpty, m_GoNode, m_TransGemNode,
        m_TransLock, m_BtnUnLock, m_BtnLock, m_GoRemove, m_BtnUnLoad, m_GoInTheWay;
    engine::Ref<engine::Text> m_TxtGemAttr;
    int m_Slot = -1;
    EquipCaseType m_Case{};
    EquipDataMgr::Gem m_GemData, m_ReplaceGemData;
    std::vector<engine::Ref<UIEquipMainGemItem>> m_UIEquipMainGemItems;
};

/// A piece of gear: its effect, its gems, and the price of its next level. The parameter is an
/// EquipData, complete for another player's piece. For the player's own, it only says which one.
class UIEquipDesc : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnOpen() override;
    void OnShow() override;

  private:
    void OnUpgraded();
    void OnClickBtnUpEquip();

    engine::Ref<engine::Object> m_BtnClose, m_BtnQuit, m_BtnUpEquip, m_TransGemDescContent,
        m_GoCost, m_AniUpgrade;
    engine::Ref<engine::Text> m_TxtEquipName, m_TxtEquipLv, m_TxtAttrLabel, m_TxtAttrValue;
    engine::Ref<engine::Image> m_ImgEquipIcon;
    std::array<engine::Ref<EquipGemSlotWidget>, 6> m_GemMarks;
    std::array<engine::Ref<UISystemItemResumeWidget>, 2> m_UISystemItemResumeWidgets;
    std::vector<engine::Ref<UIEquipDescItem>> m_UIEquipDescItemList;
    EquipData m_equipData;
};
