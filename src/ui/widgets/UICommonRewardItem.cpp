/*
 * Draws one reward as a cell with quality frame, icon, amount and state marks, and answers a tap
 * on it. Fill() makes the cells and hands each its reward through OnShow(), which needs the parts
 * that Bind() has looked up. OnShow() also keeps a copy of the reward, because OnClick() runs
 * later and has no other source for the id, amount and action. Gems and other items come from
 * different tables, so both methods branch on the award type.
 */
#include "ui/widgets/UICommonRewardItem.h"

#include "engine/objects/Object.h"
#include "foundation/Text.h"
#include "tables/RowOf.h"
#include "tables/growth/Gems.h"
#include "tables/growth/Items.h"
#include "ui/lobby/equip/UIEquipGemTips.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/dialogs/USystemItemTips.h"
#include "ui_framework/graphics/UISpriteUtils.h"

void UICommonRewardItem::Bind(UIBinder& ui) {
    ui(m_ImgGoodBack, "m_ImgGoodBack");
    ui(m_GoCanRewardEffect, "m_GoCanRewardEffect");
    // The path makes this a child of the effect above, so it needs both its own flag and that of
    // the effect to be seen.
    ui(m_GoTake, "m_GoCanRewardEffect/take");
    ui(m_ImgRewardIcon, "m_ImgRewardIcon");
    ui(m_TxtRewardCnt, "m_TxtRewardCnt");
    ui(m_GoHasRewardMask, "m_GoHasRewardMask");
    ui(m_BtnClick, "m_BtnClick", &UICommonRewardItem::OnClick);
    ui(m_GoLock, "m_GoLock");
}

void UICommonRewardItem::Fill(UIBase& window, engine::Object* parent,
                              const std::vector<UICommonAwardTipsData>& awards,
                              std::vector<engine::Ref<UICommonRewardItem>>& cells, int multiple) {
    // The loop below indexes the rewards by cell, so it relies on this call leaving no more cells
    // than rewards.
    window.CreateWidget(parent, static_cast<int>(awards.size()), cells);
    for (size_t i = 0; i < cells.size(); ++i) cells[i]->OnShow(awards[i], multiple);
}

void UICommonRewardItem::OnShow(const UICommonAwardTipsData& awardData, int multiple) {
    // Stored before the table lookups, so a tap uses this reward even if one of them ends the call
    // early.
    m_UICommonAwardTipsData = awardData;
    if (awardData.awardItemType == UICommonAwardTipsItemType::AWARDTYPE_GEM) {
        const auto* gem = RowOf<ResGemDescExport>(awardData.awardID);
        // Without a table row there is no quality to show. The picture, amount and marks then stay
        // as they were.
        if (!gem) return;
        UISpriteUtils::SetGemSprite(m_ImgRewardIcon, awardData.awardID);
        UISpriteUtils::SetEquipableGemQualityFrame(
            m_ImgGoodBack, static_cast<MobaResDBMeta::CommonQualityType>(gem->chGemQuality()));
    } else {
        const auto* item = RowOf<ResSystemItemDescExport>(awardData.awardID);
        if (!item) return;
        UISpriteUtils::SetGoodsIconSprite(m_ImgRewardIcon, awardData.awardID);
        UISpriteUtils::SetEquipableGemQualityFrame(
            m_ImgGoodBack, static_cast<MobaResDBMeta::CommonQualityType>(item->chQuality()));
    }
    // The multiple changes only this text: 50 pieces with a multiple of 2 read "x100", while the
    // tips opened by a tap still get 50.
    m_TxtRewardCnt->SetText(Format("x{0}", multiple * awardData.awardNum));
    EngineUtils::SetActive(m_GoCanRewardEffect, awardData.bVisiableCanRewardEffect);
    // Shown only for a reward that has its own action, the same condition that OnClick() tests
    // first.
    EngineUtils::SetActive(m_GoTake, static_cast<bool>(awardData.clickAction));
    EngineUtils::SetActive(m_GoHasRewardMask, awardData.bVisiableHasRewardMask);
    EngineUtils::SetActive(m_GoLock, awardData.bVisiableLockFlag);
    for (engine::Image* image : {m_ImgGoodBack.Get(), m_ImgRewardIcon.Get()})
        EngineUtils::SetGray(image, awardData.bGray);
}

void UICommonRewardItem::OnClick() {
    // An action of the reward replaces the tips altogether; the return keeps them from opening as
    // well.
    if (m_UICommonAwardTipsData.clickAction) return m_UICommonAwardTipsData.clickAction();
    // The tips get the place of this cell, reduced to x and y.
    const engine::Vec3 position = Owner()->Position();
    if (m_UICommonAwardTipsData.awardItemType == UICommonAwardTipsItemType::AWARDTYPE_GEM)
        return UIManager::Instance()->ShowWindow(
            "UIEquipGemDescTips",
            UIEquipGemTipsParam{UIEquipMainGemItem::WindowSource::UIEQUIP_AWARD,
                                m_UICommonAwardTipsData.awardID,
                                m_UICommonAwardTipsData.awardNum,
                                m_UICommonAwardTipsData.awardObjID,
                                {position.x, position.y}});
    UIManager::Instance()->ShowWindow("USystemItemTips",
                                      USystemItemTipsInfo{m_UICommonAwardTipsData.awardID,
                                                          m_UICommonAwardTipsData.awardNum,
                                                          {position.x, position.y}});
}
