/*
 * Shows one piece of gear with its attribute, six gem slots and upgrade price, and sends requests
 * to change it. UIEquipDesc copies its parameter in OnOpen; OnShow then refreshes an own piece
 * from EquipDataMgr and hands it to one UIEquipDescItem for each slot. The messages registered in
 * Created lead back to OnShow, which displays the changed data. The slot items also serve
 * UIEquipGemTips, where they let the player choose the place for a gem. For another player's
 * piece, marked by bRank, the actions are hidden.
 */
#include "ui/lobby/equip/UIEquipDesc.h"

#include "tables/Ids.h"
#include "tables/RowOf.h"
#include "tables/battle/Attributes.h"
#include "tables/growth/Equipment.h"
#include "texts/Claims.h"
#include "texts/General.h"
#include "texts/Growth.h"
#include "texts/Shop.h"
#include "ui/lobby/equip/EquipTexts.h"
#include "ui/lobby/equip/Equipment.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/dialogs/UICommonTips.h"
#include "ui_framework/graphics/UIRenderSortOrderTools.h"
#include "ui_framework/graphics/UISpriteUtils.h"
#include "ui_framework/messages/Equipment.h"
#include "ui_framework/messages/Items.h"

using MobaResDBMeta::ResAttrType;

void UIEquipDesc::Bind(UIBinder& ui) {
    ui(m_BtnClose, "m_BtnClose", [this] { Close(); });
    ui(m_BtnQuit, "m_BtnQuit", [this] { Close(); });
    ui(m_TxtEquipName, "m_TxtEquipName");
    ui(m_ImgEquipIcon, "m_ImgEquipIcon");
    ui(m_TxtEquipLv, "m_TxtEquipLv");
    ui(m_AniUpgrade, "m_AniUpgrade");
    ui(m_TxtAttrLabel, "m_TxtAttrLabel");
    ui(m_TxtAttrValue, "m_TxtAttrValue");
    ui(m_GemMarks, "m_GemMarks");
    ui(m_TransGemDescContent, "Scroll View/Viewport/m_TransGemDescContent");
    // The same node is bound twice: as an object, to hide the whole price, and as the two widgets
    // that fill it.
    ui(m_GoCost, "UISystemItemResumeWidgetArray");
    ui(m_UISystemItemResumeWidgets, "UISystemItemResumeWidgetArray");
    ui(m_BtnUpEquip, "m_BtnUpEquip", &UIEquipDesc::OnClickBtnUpEquip);
}

void UIEquipDesc::Created() {
    using namespace UIMsgIDDef;
    // An upgrade redraws through OnUpgraded, which adds the animation; the other messages only
    // redraw.
    RedrawOn(&UIEquipDesc::OnUpgraded, ON_EQUIP_UPGRADE);
    RedrawOn(&UIEquipDesc::OnShow, ON_FRESH_GEM_LOCKSTATE, ON_UNLOAD_GEM_INFO, SyncMoneyNotify,
             UI_BAG_ITEM_CHANG);
}

void UIEquipDesc::OnOpen() {
    const auto* piece = Param<EquipData>();
    if (!piece) return Close();
    constexpr int kAboveOtherPlayers = 490;
    m_equipData = *piece;
    if (piece->bRank) UIRenderSortOrderTools::OverrideSortOrder(*Owner(), kAboveOtherPlayers);
}

void UIEquipDesc::OnShow() {
    // Another player's piece is used as it was passed. An own piece is fetched again on each
    // redraw, which picks up new levels and gems; if none is found, the last copy stays.
    if (!m_equipData.bRank)
        if (const auto* now =
                Equipment().GetEquipedData(m_equipData.caseType, m_equipData.equipType))
            m_equipData = *now;
    const auto* row = RowOf<ResEquipDescExport>(m_equipData.equipID);
    if (!row) return;
    const auto attribute = ResAttrType{row->chEquipAttrType()};
    m_TxtEquipName->SetText(EquipTexts::NameOf(m_equipData.equipType));
    UISpriteUtils::SetEquipSprite(m_ImgEquipIcon, m_equipData.equipID);
    m_TxtEquipLv->SetText(
        UIManager::Instance()->GetLanguageByKey(Texts::Level, row->chEquipLevel()));
    m_TxtAttrLabel->SetText(EquipTexts::NameOf(attribute));
    m_TxtAttrValue->SetText(EquipTexts::ValueOf(attribute, row->iEquipAttrValue()));
    for (size_t slot = 0; slot < m_GemMarks.size(); ++slot) {
        const auto& gem = m_equipData.mosaicGemArr[slot];
        // An empty slot is passed on as -1.
        m_GemMarks[slot]->OnShow(gem ? gem->gemID : -1);
    }
    constexpr std::array kSlots{0, 1, 2, 3, 4, 5};
    ShowEntries(m_TransGemDescContent, nullptr, m_UIEquipDescItemList, kSlots,
                [this](UIEquipDescItem& item, int slot) {
                    item.OnShow(slot, m_equipData, UIEquipDescItem::WindowSource::EQUIP_DESC);
                });

    // At the highest level the price disappears and the button turns grey, while OnClickBtnUpEquip
    // has its own answer for that case, CODE_MAXLV.
    const bool isHighest = row->chEquipLevel() >= EquipDataMgr::GetMaxLevelByEquip(row->iEquipID());
    EngineUtils::SetActive(m_GoCost, !m_equipData.bRank && !isHighest);
    EngineUtils::SetActive(m_BtnUpEquip, !m_equipData.bRank);
    EngineUtils::SetGray(m_BtnUpEquip->Get<engine::Image>(), isHighest);
    const UpgradeResumeGoodsExport& goods = *row->GetResumeGoods();
    m_UISystemItemResumeWidgets[0]->OnShow(Ids::Items::Gold, row->iUpResumeGold());
    m_UISystemItemResumeWidgets[1]->OnShow(goods.iGoodsID(), goods.iGoodsNum());
}

void UIEquipDesc::OnUpgraded() {
    OnShow();
    // The pop-up tells only how attack changed, which most pieces do not raise.
    EngineUtils::Replay(m_AniUpgrade);
}

void UIEquipDesc::OnClickBtnUpEquip() {
    std::string missing;
    // The check also fills missing, which completes the message for CODE_NOITEM.
    switch (Equipment().GetEquipUpgradeCode(m_equipData, missing)) {
        case EquipUpgradeCode::CODE_ERROR:
            return UICommonTips::Show(Texts::InvalidData);
        case EquipUpgradeCode::CODE_NOMONEY:
            return UICommonTips::Show(Texts::TooLittleGold);
        case EquipUpgradeCode::CODE_NOITEM:
            return UICommonTips::Show(
                UIManager::Instance()->GetLanguageByKey(Texts::TooFewOfIt, missing));
        case EquipUpgradeCode::CODE_MAXLV:
            return UICommonTips::Show(Texts::IsAtItsHighest);
        case EquipUpgradeCode::CODE_SUCCESS:
            // Only the type of the piece is sent; the window redraws when ON_EQUIP_UPGRADE
            // arrives.
            return Equipment().OnC2sEquipUpReq(static_cast<int>(m_equipData.equipType));
    }
}

void UIEquipDescItem::Bind(UIBinder& ui) {
    ui(m_GoMosaic, "m_GoMosaic");
    ui(m_BtnMosaic, "m_GoMosaic/m_BtnMosaic", &UIEquipDescItem::OnClickMosaic);
    ui(m_GoEmpty, "m_GoEmpty");
    ui(m_GoNode, "m_GoNode");
    ui(m_TransGemNode, "m_GoNode/m_TransGemNode");
    ui(m_TxtGemAttr, "m_GoNode/m_TxtGemAttr");
    ui(m_TransLock, "m_GoNode/m_TransLock");
    ui(m_BtnUnLock, "m_GoNode/m_TransLock/m_BtnUnLock", &UIEquipDescItem::OnClickLock);
    ui(m_BtnLock, "m_GoNode/m_TransLock/m_BtnLock", &UIEquipDescItem::OnClickLock);
    ui(m_GoRemove, "m_GoNode/m_GoRemove");
    ui(m_BtnUnLoad, "m_GoNode/m_GoRemove/m_BtnUnLoad", &UIEquipDescItem::OnClickUnload);
    ui(m_GoInTheWay, "m_GoInTheWay");
}

// Resets the slot before filling it, because an item can be shown again with other data: an
// offered gem is forgotten and both overlays are hidden. The slot must be a valid index of
// mosaicGemArr, so the initial -1 of m_Slot is not accepted here.
void UIEquipDescItem::OnShow(int slot, const EquipData& equipData, WindowSource windowSource) {
    m_ReplaceGemData = nullptr;
    m_Slot = slot;
    m_Case = equipData.caseType;
    m_GemData = equipData.mosaicGemArr[static_cast<size_t>(slot)];
    EngineUtils::SetActive(m_GoMosaic, false);
    EngineUtils::SetActive(m_GoInTheWay, false);
    EngineUtils::SetActive(m_GoNode, m_GemData != nullptr);
    EngineUtils::SetActive(m_GoEmpty, !m_GemData);
    // The lock and removal buttons lie under m_GoNode, which is now hidden, so an empty slot needs
    // no more updates.
    if (!m_GemData) return;
    const bool isOwn = !equipData.bRank;
    // Taking a gem out is possible only in the gear window; locking it also works while another
    // gem is being set.
    EngineUtils::SetActive(m_GoRemove, isOwn && windowSource == WindowSource::EQUIP_DESC);
    EngineUtils::SetActive(m_TransLock, isOwn);
    EngineUtils::SetActive(m_BtnLock, m_GemData->bLock);
    EngineUtils::SetActive(m_BtnUnLock, !m_GemData->bLock);
    CreateWidget(m_TransGemNode, 1, m_UIEquipMainGemItems);
    if (!m_UIEquipMainGemItems.empty())
        m_UIEquipMainGemItems[0]->OnShow(UIEquipMainGemItem::WindowSource::UIEQUIP_TIPS, m_GemData);
    m_TxtGemAttr->SetText(EquipTexts::EffectOf(m_GemData->effectID));
    UISpriteUtils::SetGemDescFrameSprite(m_GoNode->Get<engine::Image>(), m_GemData->gemQualityType);
}

void UIEquipDescItem::OfferReplacement(const EquipDataMgr::Gem& replaceGem) {
    // The gem stays on offer until the next OnShow. m_GoMosaic contains the button that sends it.
    m_ReplaceGemData = replaceGem;
    EngineUtils::SetActive(m_GoMosaic, true);
}

void UIEquipDescItem::PlayCannotMosaicEffect() {
    EngineUtils::Replay(m_GoInTheWay);
}

void UIEquipDescItem::OnClickLock() {
    // Both lock buttons lead here, and the request asks for the opposite of the present state: a
    // locked gem sends false.
    if (m_GemData) Equipment().OnC2sLockGemReq(m_GemData->gemObjId, !m_GemData->bLock);
}

void UIEquipDescItem::OnClickUnload() {
    // The request names the place and not the gem: piece, set and slot. The set is that of the
    // piece shown.
    if (m_GemData)
        Equipment().OnC2sUnloadGemReq(static_cast<int>(m_GemData->equipType),
                                      static_cast<int>(m_Case), m_Slot);
}

void UIEquipDescItem::OnClickMosaic() {
    // UIEquipGemTips offers gems for pieces of the current set, so that set is sent. Without an
    // offer, a tap does nothing.
    if (m_ReplaceGemData)
        Equipment().OnC2sUseGemReq(static_cast<int>(Equipment().GetCurEquipCaseType()), m_Slot,
                                   m_ReplaceGemData->gemObjId);
}
