/*
 * Provides three windows about a single gem: one to set or lock it and go on to refining, one that
 * only describes it, and one that refines it. UIEquipGemTips works on a kind of gem, given by
 * gemID and effectID, and its OnShow picks a locked and an unlocked copy that the buttons share.
 * For refining, it passes the object ID of one copy to UIXilianTips, which looks the gem up again
 * on each redraw. Messages such as ON_WASH_GEMDATA cause these redraws, so OnShow closes the
 * window if the gem has gone.
 */
#include "ui/lobby/equip/UIEquipGemTips.h"

#include <array>

#include "foundation/LogUtils.h"
#include "player/BagDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "tables/RowOf.h"
#include "tables/growth/Economy.h"
#include "tables/growth/Gems.h"
#include "tables/growth/Prices.h"
#include "texts/Equipment.h"
#include "texts/Growth.h"
#include "texts/Items.h"
#include "ui/lobby/equip/EquipTexts.h"
#include "ui/lobby/equip/Equipment.h"
#include "ui/widgets/UISystemItemResumeWidget.h"
#include "ui_framework/CommonFuncUtil.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/dialogs/UICommonTips.h"
#include "ui_framework/dialogs/UIMessageBox.h"
#include "ui_framework/graphics/UISpriteUtils.h"
#include "ui_framework/messages/Equipment.h"
#include "ui_framework/messages/Items.h"
#include "ui_framework/texts/TextOf.h"

using MobaResDBMeta::CommonQualityType;
using MobaResDBMeta::EquipType;

namespace {

/// Returns an equal gem that no set uses, if there is one: refining a gem changes all sets that
/// share it.
EquipDataMgr::Gem SpareGemLike(const EquipDataMgr::Gem& shown) {
    // Effect and lock must match too, so that the refining window shows a gem like the one tapped.
    // With one copy in a set and an equal one in none, the second is returned.
    for (const auto& gem : Equipment().GetGemDatas(shown->gemID))
        if (gem->effectID == shown->effectID && gem->bLock == shown->bLock &&
            !gem->IsSocketedInAny())
            return gem;
    return shown;
}

/// Refines a gem, or tells the player what is missing.
void Refine(int gemObjID) {
    const auto gem = Equipment().GetGemDataByObjID(gemObjID);
    const auto* row = gem ? RowOf<ResGemDescExport>(gem->gemID) : nullptr;
    // An empty name means that nothing is missing. It is also empty without a gem or its row, and
    // the request then goes out without a price check.
    const std::string missing =
        row ? PlayerDataMgr::GetDataMgr<BagDataMgr>()->GetMissingItemName(PricesOf(*row))
            : std::string();
    if (missing.empty()) return Equipment().OnC2sGemWashReq(gemObjID);
    UICommonTips::Show(UIManager::Instance()->GetLanguageByKey(Texts::TooFewOfIt, missing));
}

}  // namespace

void UIEquipGemTips::Bind(UIBinder& ui) {
    ui(m_BtnClose, "m_BtnClose", &UIEquipGemTips::OnClickBtnClose);
    ui(m_GoMosaicState1, "m_GoMosaicState1");
    ui(m_GoMosaicState2, "m_TransReplaceItemNode/m_GoMosaicState2");
    ui(m_TransReplaceItemNode, "m_TransReplaceItemNode/rows");
    ui(m_ImgGemIcon, "m_TransTipsNode/m_ImgGemIcon");
    ui(m_TxtGemName, "m_TransTipsNode/m_TxtGemName");
    ui(m_TxtGemDesc, "m_TransTipsNode/m_TxtGemDesc");
    ui(m_ImgLockIcon, "m_TransTipsNode/m_BtnLock/m_ImgLockIcon");
    ui(m_ImgUnLockIcon, "m_TransTipsNode/m_BtnLock/m_ImgUnLockIcon");
    ui(m_BtnLock, "m_TransTipsNode/m_BtnLock", &UIEquipGemTips::OnClickBtnLock);
    ui(m_BtnSuccinct, "m_TransTipsNode/m_BtnSuccinct", &UIEquipGemTips::OnClickBtnSuccinct);
    ui(m_BtnMosaic, "m_TransTipsNode/m_BtnMosaic", &UIEquipGemTips::OnClickBtnMosaic);
}

void UIEquipGemTips::Created() {
    // Locking moves a copy from one group to the other, so both choices are made again.
    RedrawOn(&UIEquipGemTips::OnShow, UIMsgIDDef::ON_FRESH_GEM_LOCKSTATE);
}

void UIEquipGemTips::OnOpen() {
    const auto* param = Param<GemTipsParam>();
    if (!param) return Close();
    m_tipsParam = *param;
    m_MosaicNodeEntry.OnShow(m_BtnMosaic, GuideStepType::EQUIPGEM, param->bGuide);
}

void UIEquipGemTips::OnShow() {
    const EquipCaseType set = Equipment().GetCurEquipCaseType();
    // Old choices must go first, because the loop keeps the first gem it finds for each.
    m_LockGemData = m_UnLockGemData = nullptr;
    for (const auto& gem : Equipment().GetGemDatas(m_tipsParam.gemID)) {
        // Gems already in the current set are passed over. Those in other sets still count, since
        // sets can share a gem.
        if (gem->effectID != m_tipsParam.effectID || gem->IsSocketedIn(set)) continue;
        // The reference selects the member to fill. From two locked gems and one unlocked, the
        // loop keeps the first locked one and the unlocked one.
        EquipDataMgr::Gem& first = gem->bLock ? m_LockGemData : m_UnLockGemData;
        if (!first) first = gem;
    }
    // An unlocked copy is preferred, as in the buttons for setting and refining, so the texts
    // describe the gem that these act on.
    const auto& gem = m_UnLockGemData ? m_UnLockGemData : m_LockGemData;
    const auto* piece = gem ? Equipment().GetEquipedData(set, gem->equipType) : nullptr;
    if (!piece) return OnClickBtnClose();  // there is no such gem left

    const auto* row = RowOf<ResGemDescExport>(gem->gemID);
    UISpriteUtils::SetGemSprite(m_ImgGemIcon, gem->gemID);
    if (row) m_TxtGemName->SetText(row->GetGemName());
    m_TxtGemDesc->SetText(EquipTexts::EffectOf(gem->effectID));
    // The icon follows m_LockGemData, which OnClickBtnLock prefers too. With one locked and one
    // unlocked copy it shows the lock, and a tap unlocks the locked one.
    EngineUtils::SetActive(m_ImgLockIcon, m_LockGemData != nullptr);
    EngineUtils::SetActive(m_ImgUnLockIcon, !m_LockGemData);
    EngineUtils::SetActive(m_BtnSuccinct, gem->gemQualityType >= CommonQualityType::QUALITY_ORANGE);
    // Redrawing the slots below withdraws their offers, so the hints for choosing a slot must go
    // as well.
    EngineUtils::SetActive(m_GoMosaicState1, false);
    EngineUtils::SetActive(m_GoMosaicState2, false);
    constexpr std::array kSlots{0, 1, 2, 3, 4, 5};
    ShowEntries(m_TransReplaceItemNode, nullptr, m_UIEquipDescItems, kSlots,
                [piece](UIEquipDescItem& item, int slot) {
                    item.OnShow(slot, *piece, UIEquipDescItem::WindowSource::EQUIP_MOSAIC);
                });
    // Needed for the call but not read afterwards; here only the code matters. The button turns
    // grey unless the gem can be set at once or in a slot that the player chooses.
    int slot = -1;
    const auto code = Equipment().GetCanReplaceGemSlot(gem.get(), set, gem->equipType, slot);
    EngineUtils::SetGray(
        m_BtnMosaic->Get<engine::Image>(),
        code != EquipGemCode::CODE_AUTO_USE && code != EquipGemCode::CODE_HANDLE_USE);
}

void UIEquipGemTips::OnClickBtnMosaic() {
    // Comes before the checks, so the guide step is finished even if the gem cannot be set.
    m_MosaicNodeEntry.OnFinished(true);
    const auto& gem = m_UnLockGemData ? m_UnLockGemData : m_LockGemData;
    if (!gem) return UICommonTips::Show(Texts::GemIsWrong);
    const EquipCaseType set = Equipment().GetCurEquipCaseType();
    int slot = -1;
    // Checked again at the tap, as gems may have changed since the last redraw. The call also
    // writes slot, which two of the cases use.
    switch (Equipment().GetCanReplaceGemSlot(gem.get(), set, gem->equipType, slot)) {
        case EquipGemCode::CODE_HASEQUIP_SAMEEFFECT_AND_HIGHTLV_GM:
            // Here slot is the place of the gem in the way, and it must be the index of an item
            // that OnShow has built.
            m_UIEquipDescItems[static_cast<size_t>(slot)]->PlayCannotMosaicEffect();
            return UICommonTips::Show(Texts::BetterGemIsSet);
        case EquipGemCode::CODE_AUTO_USE:
            return Equipment().OnC2sUseGemReq(static_cast<int>(set), slot, gem->gemObjId);
        case EquipGemCode::CODE_HANDLE_USE:
            // Nothing is sent yet: each slot now offers this gem, and a tap on one of them sends
            // the request.
            for (const auto& item : m_UIEquipDescItems) item->OfferReplacement(gem);
            EngineUtils::SetActive(m_GoMosaicState1, true);
            return EngineUtils::SetActive(m_GoMosaicState2, true);
        case EquipGemCode::CODE_NOENOUGH_LEVEL:
            return UICommonTips::Show(Texts::LevelTooLowForGem);
        case EquipGemCode::CODE_FAIL:
        case EquipGemCode::CODE_LUCK:
            return;
    }
}

void UIEquipGemTips::OnClickBtnLock() {
    // The preference is the reverse of the other buttons: a tap unlocks a locked copy as long as
    // there is one, and otherwise locks an unlocked one.
    const auto& gem = m_LockGemData ? m_LockGemData : m_UnLockGemData;
    if (gem) Equipment().OnC2sLockGemReq(gem->gemObjId, !gem->bLock);
}

void UIEquipGemTips::OnClickBtnSuccinct() {
    const auto& gem = m_UnLockGemData ? m_UnLockGemData : m_LockGemData;
    if (gem) UIManager::Instance()->ShowWindow("UIXilianTips", SpareGemLike(gem)->gemObjId);
    Close();  // the gem stays selected
}

// Also serves OnShow when the gem has gone. The message with -1 twice clears the selection, which
// a plain Close would leave.
void UIEquipGemTips::OnClickBtnClose() {
    Close();
    UIManager::PostMessage(UIMsgIDDef::ON_UPDATE_GEMSELECT_STATE, -1, -1);
}

// --- what a gem is ---

void UIEquipGemDescTips::Bind(UIBinder& ui) {
    ui(m_BtnClose, "m_BtnClose", [this] { Close(); });
    ui(m_TransTips, "m_TransTips");
    ui(m_TxtGemName, "m_TransTips/m_TxtGemName");
    ui(m_ImgQualityFrame, "m_TransTips/m_TransGemNode/m_ImgQualityFrame");
    ui(m_ImgIcon, "m_TransTips/m_TransGemNode/m_ImgIcon");
    ui(m_ImgGemLebel, "m_TransTips/m_TransGemNode/m_ImgGemLebel");
    ui(m_TxtEffectValue, "m_TransTips/m_TxtEffectValue");
    ui(m_ImgEquipType, "m_TransTips/m_ImgEquipType");
    ui(m_TxtEquipType, "m_TransTips/m_TxtEquipType");
    ui(m_TxtQuality, "m_TransTips/m_TxtQuality");
    ui(m_TxtGemNum, "m_TransTips/m_TxtGemNum");
}

// Name, piece and quality come from the row, so they need only a gemID, and the window closes
// without that row. The effect belongs to a single gem and needs its object ID.
void UIEquipGemDescTips::OnShow() {
    const auto* param = Param<UIEquipGemTipsParam>();
    const auto* row = param ? RowOf<ResGemDescExport>(param->gemID) : nullptr;
    if (!row) return Close();
    const auto quality = CommonQualityType{row->chGemQuality()};
    const auto piece = EquipType{row->chEquipType()};
    UISpriteUtils::SetGemSprite(m_ImgIcon, param->gemID);
    UISpriteUtils::SetEquipableGemQualityFrame(m_ImgQualityFrame, quality);
    UISpriteUtils::SetGemOfEquipTypeSprite(m_ImgEquipType, piece);
    UISpriteUtils::SetGemOfEquipTypeSprite(m_ImgGemLebel, piece);
    m_TxtEquipType->SetText(EquipTexts::NameOf(piece));
    m_TxtQuality->SetText(EquipTexts::NameOf(quality));
    m_TxtGemName->SetText(row->GetGemName());
    m_TxtGemNum->SetText(std::to_string(param->gemNum));
    const auto gem = Equipment().GetGemDataByObjID(param->gemObjID);
    // The effect is left blank if no gem has that object ID.
    m_TxtEffectValue->SetText(gem ? EquipTexts::EffectOf(gem->effectID) : std::string());
    constexpr float kAboveGem = 50;
    CommonFuncUtil::PositionBeside(*Owner(), *m_TransTips, *m_TransTips, param->worldPos,
                                   kAboveGem);
}

// --- refining ---

void UIXilianTips::Bind(UIBinder& ui) {
    ui(m_BtnBack, "m_BtnBack", [this] { Close(); });
    ui(m_BtnQuit, "m_BtnQuit", [this] { Close(); });
    ui(m_BtnReward, "m_BtnReward", &UIXilianTips::OnClickBtnReward);
    ui(m_ImgCostIcon, "m_BtnReward/gr/cost/m_ImgCostIcon");
    ui(m_TxtCostNum, "m_BtnReward/gr/m_TxtCostNum");
    ui(m_TxtEffectDesc, "shuxing/m_TxtEffectDesc");
    ui(m_TransGemParent, "m_TransGemParent");
}

void UIXilianTips::Created() {
    using namespace UIMsgIDDef;
    // The next tap would replace the new effect.
    RedrawOn(&UIIWindow::IgnoreRepeatedTaps, ON_WASH_GEMDATA);
    // ON_WASH_GEMDATA is in both calls: above for the taps, here to show the new effect. Bag
    // changes update the amount owned beside the price.
    RedrawOn(&UIXilianTips::OnShow, ON_WASH_GEMDATA, UI_BAG_ITEM_CHANG, SyncMoneyNotify);
}

void UIXilianTips::OnShow() {
    const int* id = Param<int>();
    m_GemData = id ? Equipment().GetGemDataByObjID(*id) : nullptr;
    if (!m_GemData) return Close();
    // OnShow runs again for each message, so the widget is made once and then refilled; otherwise
    // copies would pile up under m_TransGemParent.
    if (!m_UIEquipMainGemItem)
        m_UIEquipMainGemItem = CreateWidget<UIEquipMainGemItem>(m_TransGemParent);
    m_UIEquipMainGemItem->OnShow(UIEquipMainGemItem::WindowSource::UIEQUIP_TIPS, m_GemData);
    m_TxtEffectDesc->SetText(EquipTexts::EffectOf(m_GemData->effectID));
    const auto* row = RowOf<ResGemDescExport>(m_GemData->gemID);
    if (!row) return;
    const int owned = PlayerDataMgr::GetDataMgr<BagDataMgr>()->GetBagItemNum(row->iResumeGoods());
    UISpriteUtils::SetGoodsIconSprite(m_ImgCostIcon, row->iResumeGoods());
    m_TxtCostNum->SetText(UISystemItemResumeWidget::AmountOf(owned, row->iResumeGoodNums()));
}

void UIXilianTips::OnClickBtnReward() {
    if (m_GemData->bLock) return UICommonTips::Show(Texts::GemIsLocked);
    if (m_GemData->gemQualityType < CommonQualityType::QUALITY_ORANGE)
        return UICommonTips::Show(Texts::OnlyGoodGems);
    const auto* effect = RowOf<ResGemRandomGroupDescExport>(m_GemData->effectID);
    // Without the row the rarity is unknown, so nothing is sent.
    if (!effect)
        return LogUtils::LogError("UIXilianTips.gemEffectDesc is null !!! gemID:{0}",
                                  m_GemData->effectID);
    // Rarity 0 is refined at once; 1 or more asks first.
    if (effect->chRareType() < 1) return Refine(m_GemData->gemObjId);
    // Before the player answers, this window may close, and a late reply may change the effect.
    const auto refine = [id = m_GemData->gemObjId, effectID = m_GemData->effectID] {
        const auto gem = Equipment().GetGemDataByObjID(id);
        // If the question was asked for effect 12 and a reply has made it 15, the two differ and
        // confirming does nothing.
        if (gem && gem->effectID == effectID) Refine(id);
    };
    UIMessageBox::Show({.content = TextOf(Texts::RefinesRareGem),
                        .type = MessageBoxType::MESSAGEBOXTYPE_FULL,
                        .confirmCallback = refine,
                        .m_SureStr = TextOf(Texts::Refine)});
}
