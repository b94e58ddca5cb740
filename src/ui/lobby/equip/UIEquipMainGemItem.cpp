/*
 * Draws one stack of equal gems, and the small slot pictures on a piece of gear. OnShow() picks
 * one gem to stand for the stack and sets the pictures and flags from it, with some flags looking
 * at the whole stack. OnClick() then uses that gem and the source given to OnShow() to choose
 * between the window for setting a gem, a plain description and nothing. The selection is shared
 * by all cells, so a tap posts a message and leaves the redraw to the gem list.
 */
#include "ui/lobby/equip/UIEquipMainGemItem.h"

#include <algorithm>

#include "engine/objects/Object.h"
#include "foundation/LogUtils.h"
#include "foundation/Text.h"
#include "player/PlayerDataMgr.h"
#include "tables/RowOf.h"
#include "tables/growth/Economy.h"
#include "tables/growth/Gems.h"
#include "ui/lobby/equip/UIEquipGemTips.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/graphics/UISpriteUtils.h"
#include "ui_framework/messages/Equipment.h"

using MobaResDBMeta::CommonQualityType;
using MobaResDBMeta::EquipType;

// Identifies a kind of gem by gemID and effectID, not a single object or cell. The frame therefore
// stays with the right stack when the list is sorted again or its cells are reused.
UIEquipMainGemItem::Selection UIEquipMainGemItem::selected;

void UIEquipMainGemItem::Bind(UIBinder& ui) {
    ui(m_GoQuality_High, "m_GoQuality_High");
    ui(m_ImgHighQualityIcon, "m_GoQuality_High/m_ImgHighQualityIcon");
    ui(m_GoQuality_Normal, "m_GoQuality_Normal");
    ui(m_ImgNormalFrame, "m_GoQuality_Normal/m_ImgNormalFrame");
    ui(m_ImgNormalIcon, "m_GoQuality_Normal/m_ImgNormalIcon");
    ui(m_GoSelectFrame, "m_GoSelectFrame");
    ui(m_ImgGemLebel, "m_ImgGemLebel");
    ui(m_TxtNum, "m_TxtNum");
    ui(m_Golock, "m_Golock");
    ui(m_BtnGem, "m_BtnGem", &UIEquipMainGemItem::OnClick);
    ui(m_GoHightLvFlag, "m_GoHightLvFlag");
    ui(m_GoByOtherEquipFlag, "m_GoByOtherEquipFlag");
    ui(m_GoNewFlag, "m_GoNewFlag");
    ui(m_GoLowLvFlag, "m_GoLowLvFlag");
    ui(m_GoXiyoubiaoqian, "m_GoXiyoubiaoqian");
}

void UIEquipMainGemItem::OnShow(WindowSource windowSource, const Gems& gemDataList, int index) {
    m_windowSource = windowSource;
    m_gemDataList = gemDataList;
    const auto locked = std::ranges::find_if(gemDataList, [](auto& gem) { return gem->bLock; });
    // Without this, front() below would be called on an empty list. The cell keeps its former gem
    // and picture.
    if (gemDataList.empty()) return;
    // A locked gem speaks for its stack. If the second of three is locked, that one is used and
    // the lock shows; if none is, the first is used.
    m_gemData = locked == gemDataList.end() ? gemDataList.front() : *locked;

    const auto* row = RowOf<ResGemDescExport>(m_gemData->gemID);
    if (!row)
        return LogUtils::LogError("UIEquipMainGemItem.gemDesc is null !!! gemID:{0}",
                                  m_gemData->gemID);
    const auto quality = CommonQualityType{row->chGemQuality()};
    const bool isBest = quality == CommonQualityType::QUALITY_COLOUR;
    m_TxtNum->SetText(Format("x{0}", gemDataList.size()));
    // The number counts the gems in the stack: three show "x3", while a single gem shows no
    // number.
    EngineUtils::SetActive(m_TxtNum, gemDataList.size() > 1);
    UISpriteUtils::SetGemOfEquipTypeSprite(m_ImgGemLebel, EquipType{row->chEquipType()});
    // Both icons are filled in, but they lie under two different parents, of which exactly one is
    // switched on below.
    UISpriteUtils::SetGemSprite(m_ImgHighQualityIcon, m_gemData->gemID);
    UISpriteUtils::SetGemSprite(m_ImgNormalIcon, m_gemData->gemID);
    UISpriteUtils::SetEquipableGemQualityFrame(m_ImgNormalFrame, quality);
    EngineUtils::SetActive(m_GoQuality_High, isBest);
    EngineUtils::SetActive(m_GoQuality_Normal, !isBest);

    const bool isInBag = windowSource == WindowSource::UIEQUIP_BAG;
    const EquipDataMgr& equip = *PlayerDataMgr::GetDataMgr<EquipDataMgr>();
    const auto* effect = RowOf<ResGemRandomGroupDescExport>(m_gemData->effectID);
    // One gem that is set somewhere is enough to flag the whole stack, even if the gem that stands
    // for it is free. The same goes for new gems below.
    const bool isInAnySet =
        std::ranges::any_of(gemDataList, [](const auto& gem) { return gem->IsSocketedInAny(); });
    const bool isNew = std::ranges::any_of(gemDataList, [](const auto& gem) { return gem->bNew; });
    EngineUtils::SetActive(m_Golock, locked != gemDataList.end() && !m_gemData->bRank);
    EngineUtils::SetActive(m_GoXiyoubiaoqian, effect && effect->chRareType() > 0);
    // The flags from here to m_GoByOtherEquipFlag compare the gem with the player's own sets, so
    // they are kept to the bag. Other windows switch them off.
    EngineUtils::SetActive(m_GoNewFlag, isInBag && isNew && !equip.IsGroupInUse(*m_gemData));
    EngineUtils::SetActive(m_GoHightLvFlag, isInBag && equip.IsBetterGem(*m_gemData));
    EngineUtils::SetActive(m_GoLowLvFlag, isInBag && equip.IsGemInUse(*m_gemData));
    EngineUtils::SetActive(m_GoByOtherEquipFlag, isInBag && isInAnySet);
    EngineUtils::SetActive(
        m_GoSelectFrame,
        !m_gemData->bRank && selected == Selection{m_gemData->gemID, m_gemData->effectID});
    // Only the first cell of the bag carries the lesson. The others call this too, with false,
    // because a reused cell may have been the first one before.
    m_GemGuideEntry.OnShow(m_BtnGem, GuideStepType::EQUIPGEM, isInBag && index == 0);
    // Logged at the end and without leaving early: a missing effect costs only the rarity label,
    // and the rest of the cell is drawn.
    if (!effect)
        LogUtils::LogError("UIEquipMainGemItem.gemEffectDesc is null !!! gemID:{0}",
                           m_gemData->effectID);
}

void UIEquipMainGemItem::OnClick() {
    UIManager& ui = *UIManager::Instance();
    // Inside the tips the cell is just a picture. The second check covers a tap before OnShow()
    // has chosen a gem.
    if (m_windowSource == WindowSource::UIEQUIP_TIPS || !m_gemData) return;
    if (m_windowSource != WindowSource::UIEQUIP_BAG) {
        const engine::Vec3 position = Owner()->Position();
        return ui.ShowWindow("UIEquipGemDescTips",
                             UIEquipGemTipsParam{m_windowSource,
                                                 m_gemData->gemID,
                                                 static_cast<int>(m_gemDataList.size()),
                                                 m_gemData->gemObjId,
                                                 {position.x, position.y}});
    }
    // IsGuide() has to be read before OnFinished() below ends this step, since the window needs to
    // know whether to carry on the lesson.
    ui.ShowWindow("UIEquipGemTips",
                  UIEquipGemTips::GemTipsParam{m_gemData->gemID, m_gemData->effectID,
                                               m_GemGuideEntry.IsGuide()});
    // Clears the flag on every gem of the stack, as a single new one would keep it lit. It comes
    // before the message, whose redraw reads these flags again.
    for (const auto& gem : m_gemDataList) gem->bNew = false;
    UIManager::PostMessage(UIMsgIDDef::ON_UPDATE_GEMSELECT_STATE, m_gemData->gemID,
                           m_gemData->effectID);
    m_GemGuideEntry.OnFinished(false);
}

void EquipGemSlotWidget::Bind(UIBinder& ui) {
    ui(m_ImgNormalLevel, "m_ImgNormalLevel");
    ui(m_GoHighLevel, "m_GoHighLevel");
    ui(m_ImgEmptyLevel, "m_ImgEmptyLevel");
}

void EquipGemSlotWidget::OnShow(int gemId) {
    const auto* row = RowOf<ResGemDescExport>(gemId);
    // A positive ID that isn't in the table leaves the slot as it was. An ID of 0 or less goes on
    // and ends as an empty slot.
    if (gemId > 0 && !row) return;
    // Without a row the quality is 0, just to have a value; the checks of row below keep it from
    // being used.
    const auto quality = CommonQualityType{row ? row->chGemQuality() : int8_t{}};
    const bool isBest = quality == CommonQualityType::QUALITY_COLOUR;
    if (row) UISpriteUtils::SetEquipedGemQualityFrame(m_ImgNormalLevel, quality);
    // Exactly one of the three pictures ends up active. For gemId -1 there is no row, so both gem
    // pictures go off and the empty one comes on.
    EngineUtils::SetActive(m_ImgNormalLevel, row && !isBest);
    EngineUtils::SetActive(m_GoHighLevel, row && isBest);
    EngineUtils::SetActive(m_ImgEmptyLevel, !row);
}
