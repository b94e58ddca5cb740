/*
 * Shows the wall's skins as cards with one selected skin in detail, and sends the requests to put
 * a skin on or raise its stars. The selection is an index into the list that SkinDataMgr holds,
 * and OnShow() redraws the detail, the cards, the arrows and the buttons from it. A tap on a card
 * posts a message with the skin's ID, and OnSelectSkinID() takes such an ID. The equip and star
 * buttons check the request and send it but redraw nothing, so the new state appears with the next
 * OnShow().
 */
#include "ui/lobby/castle/UIWallEquipWidget.h"

#include <algorithm>

#include "foundation/LogUtils.h"
#include "player/BagDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "session/UIMainContext.h"
#include "tables/RowOf.h"
#include "tables/growth/Prices.h"
#include "texts/Castle.h"
#include "texts/Growth.h"
#include "ui/lobby/castle/UICastleWallUtils.h"
#include "ui/lobby/castle/Wall.h"
#include "ui/lobby/skills/UISkillUpgradeDetails.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/dialogs/UICommonTips.h"
#include "ui_framework/graphics/UISpriteUtils.h"
#include "ui_framework/messages/Equipment.h"

namespace {

const ResSystemHeroSkinUpStarLvDescExport* StarRowOf(int skinID, int stars) {
    return RowOf<ResSystemHeroSkinUpStarLvDescExport>(skinID, stars);
}

// Returns 0 if the current set has no wall skin in use.
int EquippedSkinID() {
    const auto skin = Wall().GetUsingWallSkinData(CurrentSet());
    return skin ? skin->skinID : 0;
}

void SetText(engine::Text& text, int key) {
    text.SetText(UIManager::Instance()->GetLanguageByKey(key));
}

}  // namespace

void UIWallEquipWidget::Bind(UIBinder& ui) {
    using Self = UIWallEquipWidget;
    ui(m_ImgWallIcon, "m_ImgWallIcon");
    ui(m_BtnRight, "bt_jiantou/m_BtnRight", [this] { MoveSelection(1); });
    ui(m_BtnLeft, "bt_jiantou/m_BtnLeft", [this] { MoveSelection(-1); });
    ui(m_GoCarrySkillNode, "m_GoCarrySkillNode");
    ui(m_ImgSkillIcon, "m_GoCarrySkillNode/skill/m_ImgSkillIcon");
    ui(m_BtnSkill, "m_GoCarrySkillNode/skill/m_BtnSkill", &Self::OnClickBtnSkill);
    ui(m_Stars, "m_GoCarrySkillNode/skill/UIWallSkillStarArray");
    ui(m_TxtWallName, "biaoti/m_TxtWallName");
    ui(m_TxtWallQuality, "biaoti/m_TxtWallQuality");
    ui(m_TxtNextStar, "biaoti/m_TxtNextStar");
    ui(m_TransWallParent, "m_ScrollWallI/m_TransWallParent");
    ui(m_Template, "m_ScrollWallI/m_TransWallParent/UIWallEquipItemWidget");
    ui(m_BtnEquip, "btnGroup/m_BtnEquip", &Self::OnClickBtnEquip);
    ui(m_TxtEquip, "btnGroup/m_BtnEquip/m_TxtEquip");
    ui(m_BtnUpStar, "btnGroup/m_BtnUpStar", &Self::OnClickBtnUpStar);
    ui(m_TxtUpStar, "btnGroup/m_BtnUpStar/m_TxtUpStar");
    ui(m_TransUpStarRedPoint, "btnGroup/m_BtnUpStar/m_TransUpStarRedPoint");
    ui(m_UISystemItemResumeWidgets, "btnGroup/m_BtnUpStar/UISystemItemResumeWidgetArray");
}

void UIWallEquipWidget::ChooseEquipped() {
    Choose(EquippedSkinID());
}

const std::vector<SkinDataMgr::WallSkin>& UIWallEquipWidget::All() {
    return Wall().GetWallSkinDatas(UIMainContext::baseResId);
}

void UIWallEquipWidget::OnSelectSkinID(int skinID) {
    Choose(skinID);
    OnShow();
}

void UIWallEquipWidget::Choose(int skinID) {
    const auto found =
        std::ranges::find(All(), skinID, [](const auto& skin) { return skin->skinID; });
    // The selection is kept as a position: the third skin gives 2. An ID that is not in the list
    // falls back to 0, and so does an empty list, which is why users of Selected() check
    // All().empty() first.
    m_SelectIndex = found == All().end() ? 0 : static_cast<int>(found - All().begin());
}

void UIWallEquipWidget::OnShow() {
    // Selected() indexes the list without a check, so an empty list has to stop here.
    if (All().empty()) return LogUtils::LogError("UIEquipedSkinWidget.skinData is invalid");
    OnShowCurSelectWall();
    ShowEntries(m_TransWallParent, m_Template, m_UIWallEquipItemWidgets, All(),
                [](UIWallEquipItemWidget& card, const auto& skin) { card.OnShow(skin); });
    // The arrows end at the ends of the list. With three skins, index 0 shows only the right one,
    // index 1 both, and index 2 only the left one.
    EngineUtils::SetActive(m_BtnLeft, m_SelectIndex > 0);
    EngineUtils::SetActive(m_BtnRight, m_SelectIndex + 1 < std::ssize(All()));
    OnShowWallEquipedBtn();
}

/// A locked skin shows the skill that it will carry.
void UIWallEquipWidget::OnShowCurSelectWall() {
    const SkinDataMgr::WallSkinData& skin = *Selected();
    const auto* row = RowOf<ResSystemHeroSkinDescExport>(skin.skinID);
    if (!row)
        return LogUtils::LogError("UIEquipedSkinWidget.skinBaseDesc is invalid resID:",
                                  skin.skinID);
    const auto* stars = StarRowOf(skin.skinID, skin.bUnLock ? skin.curStarLv : 1);
    // 0 means that there is no star row or that the row carries no skill. It hides the skill node
    // and keeps OnClickBtnSkill() from opening a tip.
    m_SelectICarrySkill = stars ? stars->iCarrySkillID() : 0;
    EngineUtils::SetActive(m_GoCarrySkillNode, m_SelectICarrySkill != 0);
    if (m_SelectICarrySkill) UISpriteUtils::SetSkillIconSprite(m_ImgSkillIcon, m_SelectICarrySkill);
    m_TxtWallName->SetText(row->GetName_CN());
    m_TxtWallQuality->SetText(UICastleWallUtils::GetWallQuality(row->chSkinQuality()));
    UISpriteUtils::SetSkinShowSprite(m_ImgWallIcon, skin.skinID);
    ShowStars(m_Stars, skin.curStarLv, skin.maxStarLv);
}

void UIWallEquipWidget::OnShowWallEquipedBtn() {
    const SkinDataMgr::WallSkinData& skin = *Selected();
    const bool isEquipped = EquippedSkinID() == skin.skinID;
    SetText(*m_TxtEquip, isEquipped ? Texts::TakeOff : Texts::PutOn);
    // The first skin is the one that replaces a skin taken off, so it cannot be taken off itself.
    // Gray is only the look; OnClickBtnEquip() answers the tap with a tip.
    EngineUtils::SetGray(m_BtnEquip->Get<engine::Image>(), isEquipped && m_SelectIndex == 0);
    SetText(*m_TxtUpStar, skin.bUnLock ? Texts::RaiseStar : Texts::Activate);
    EngineUtils::SetActive(m_BtnEquip, skin.bUnLock);
    EngineUtils::SetActive(m_BtnUpStar, !skin.bDefaultSkin && skin.curStarLv < skin.maxStarLv);
    m_UIRedPoint.CreateWidget(this, m_TransUpStarRedPoint, Wall().IsCanUpStarLvWallSkin(skin));
    // The row of a star holds the price of reaching it: a skin with 2 stars reads row 3 for the
    // description and the costs.
    const auto* next = StarRowOf(skin.skinID, skin.curStarLv + 1);
    m_TxtNextStar->SetText(next ? next->GetSkinStarLvDesc() : std::string());
    // Without a next row there is nothing to price. The cost widgets lie inside m_BtnUpStar, which
    // is hidden at the highest star.
    if (!next) return;
    const Prices prices = PricesOf(*next);
    for (size_t i = 0; i < m_UISystemItemResumeWidgets.size(); ++i) {
        // Each cost widget gets a call, so that none keeps the price of the skin selected before.
        // If the row has one price, the second widget gets an empty Price().
        const Price price = i < prices.size() ? prices[i] : Price();
        m_UISystemItemResumeWidgets[i]->OnShow(price.itemID, price.num);
    }
}

void UIWallEquipWidget::MoveSelection(int steps) {
    const int index = m_SelectIndex + steps;
    // A step past either end is ignored and does not wrap around. This covers the empty list too,
    // because every index is then out of range.
    if (index < 0 || index >= std::ssize(All())) return;
    m_SelectIndex = index;
    OnShow();
}

void UIWallEquipWidget::OnClickBtnSkill() {
    const engine::Vec3 at = m_BtnSkill->Position();
    if (m_SelectICarrySkill)
        UISkillUpgradeTips::Show({.skillID = m_SelectICarrySkill, .worldPos = {at.x, at.y}});
}

/// Taking off a skin puts the first one back on.
void UIWallEquipWidget::OnClickBtnEquip() {
    if (All().empty()) return;
    const int first = All().front()->skinID;
    int newSkinID = Selected()->skinID;
    // With skins 10, 11 and 12 and 11 in use, a tap on 11 requests 10 and a tap on 12 requests 12.
    // If 10 is in use, a tap on it only shows the tip.
    if (newSkinID == EquippedSkinID()) {
        if (newSkinID == first) return UICommonTips::Show(Texts::DefaultSkinStays);
        newSkinID = first;
    }
    Wall().OnC2sSkinEquipReq(CurrentSet(), newSkinID);
}

void UIWallEquipWidget::OnClickBtnUpStar() {
    if (All().empty()) return;
    const auto* next = StarRowOf(Selected()->skinID, Selected()->curStarLv + 1);
    if (!next) return;
    const std::string missing =
        PlayerDataMgr::GetDataMgr<BagDataMgr>()->GetMissingItemName(PricesOf(*next));
    // An empty name means that the bag covers the whole price; otherwise the tip names what is
    // short and no request goes out.
    if (!missing.empty())
        return UICommonTips::Show(
            UIManager::Instance()->GetLanguageByKey(Texts::TooFewOfIt, missing));
    // The request names only the skin, not the star wanted. It also serves a locked skin, for
    // which the button reads Activate.
    Wall().OnC2sSkinStarReq(Selected()->skinID);
}

void UIWallEquipItemWidget::Bind(UIBinder& ui) {
    ui(m_TxtName, "m_TxtName");
    ui(m_ImgIcon, "m_ImgIcon");
    ui(m_GoLock, "m_GoLock");
    ui(m_GoUsing, "m_GoUsing");
    ui(m_ImgTitle, "m_ImgTitle");
    ui(m_TxtQuality, "m_ImgTitle/m_TxtQuality");
    // The handler reads m_SkinData at the tap, not while binding, because OnShow() sets it later.
    ui(m_BtnWall, "m_BtnWall",
       [this] { UIManager::PostMessage(UIMsgIDDef::UI_SELECT_HERO_SKIN, m_SkinData->skinID); });
    ui(m_TransRedPoint, "m_TransRedPoint");
}

void UIWallEquipItemWidget::OnShow(const SkinDataMgr::WallSkin& skinData) {
    // Stored before the row is checked, so that a tap sends this card's skin even if its row is
    // missing.
    m_SkinData = skinData;
    const auto* row = RowOf<ResSystemHeroSkinDescExport>(skinData->skinID);
    if (!row) return;
    m_TxtName->SetText(row->GetName_CN());
    m_TxtQuality->SetText(UICastleWallUtils::GetWallQuality(row->chSkinQuality()));
    UISpriteUtils::SetSkinCardSprite(m_ImgIcon, skinData->skinID);
    // Some qualities have no background, such as 1 and 3; the path is empty for them.
    UISpriteUtils::SetSprite(m_ImgTitle,
                             UICastleWallUtils::GetWallQualityTitle(row->chSkinQuality()));
    EngineUtils::SetActive(m_GoLock, !skinData->bUnLock);
    EngineUtils::SetActive(m_GoUsing, EquippedSkinID() == skinData->skinID);
    m_UIRedPoint.CreateWidget(this, m_TransRedPoint, Wall().IsCanUpStarLvWallSkin(*skinData));
}
