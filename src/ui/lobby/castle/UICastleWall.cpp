/*
 * Runs the window of the wall and its two popups, one to raise a skill's level and one to choose
 * the skill for a slot. UICastleWall remembers which of two tabs is open; its OnShow shows that
 * tab's widget, hides the other and draws just the visible one. Taps end in requests to the data
 * managers behind Wall() and Skills(), and the messages registered in the Created methods bring
 * the redraw. The popups receive a skill group or a slot as an int parameter and read everything
 * else from the managers on each draw.
 */
#include "ui/lobby/castle/UICastleWall.h"

#include <algorithm>

#include "foundation/LogUtils.h"
#include "player/BagDataMgr.h"
#include "player/PlayerAttrDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "player/SkillUpgradeDataMgr.h"
#include "tables/RowOf.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/Skills.h"
#include "tables/growth/Prices.h"
#include "tables/lobby/Systems.h"
#include "texts/Castle.h"
#include "texts/General.h"
#include "texts/Growth.h"
#include "ui/lobby/UIInterfaceJumpUtils.h"
#include "ui/lobby/castle/UICastleWallUtils.h"
#include "ui/lobby/castle/UIWallEquipWidget.h"
#include "ui/lobby/castle/Wall.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/dialogs/UICommonTips.h"
#include "ui_framework/graphics/UISpriteUtils.h"
#include "ui_framework/messages/Equipment.h"
#include "ui_framework/messages/Growth.h"
#include "ui_framework/messages/Items.h"
#include "ui_framework/texts/TextOf.h"

using enum MobaResDBMeta::ResSystemType;

namespace {

SkillUpgradeDataMgr& Skills() {
    return *PlayerDataMgr::GetDataMgr<SkillUpgradeDataMgr>();
}

// The row is found by two keys, the wall's skin type and its present level. Its prices are those
// of the next step up. It is null if the table has no such level, so callers test it.
const SkinDataMgr::LevelRow* LevelOfWall() {
    return RowOf<SkinDataMgr::LevelRow>(static_cast<int>(MobaResDBMeta::SkinType::SKIN_WALL),
                                        Wall().GetWallLv());
}

/// Returns the skill that a skin of the wall carries with its stars; 0 for none.
int SkillOf(int skinID) {
    // The skill depends on the stars as well as on the skin. An unknown skin, or a star level
    // without a row, both end in 0.
    const auto skin = Wall().GetWallSkinData(skinID);
    const auto* stars =
        skin ? RowOf<ResSystemHeroSkinUpStarLvDescExport>(skinID, skin->curStarLv) : nullptr;
    return stars ? stars->iCarrySkillID() : 0;
}

/// The items that the next level costs. The window does not show the gold.
Prices ItemPricesOf(const ResSkillUpgradeDescExport& row) {
    // The row returns null after its last price, which ends the loop. An entry without an item ID
    // is skipped and does not end it, so a gap between two prices does no harm.
    Prices goods;
    for (int i = 0; const auto* price = row.GetResumeGoods(i); ++i)
        if (price->iGoodsID() > 0) goods.push_back({price->iGoodsID(), price->iGoodsNum()});
    return goods;
}

// Looks at the three slots of the current set, where a skin ID of 0 means an empty slot. The popup
// for choosing a skill picks its text for an empty list by this.
bool HasWallSkill() {
    constexpr std::array kSlots{0, 1, 2};
    return std::ranges::any_of(
        kSlots, [](int slot) { return Wall().GetWallEquipSkillSkinData(CurrentSet(), slot) != 0; });
}

// Fills both widgets in any case. With a single price the second one gets a default Price, so it
// does not keep the cost of an earlier draw. A third price would not be shown.
void ShowCosts(const std::array<engine::Ref<UISystemItemResumeWidget>, 2>& shown,
               const Prices& prices) {
    for (size_t i = 0; i < shown.size(); ++i) {
        const Price price = i < prices.size() ? prices[i] : Price();
        shown[i]->OnShow(price.itemID, price.num);
    }
}

}  // namespace

// The two counts are separate: maxCount decides which stars exist and litCount which of them
// shine. With 2 lit of 4, the first two shine, the next two are dark and the rest are hidden. A
// maxCount of 0 hides the whole row.
void ShowStars(const UIWallStars& stars, int litCount, int maxCount) {
    for (int i = 0; i < std::ssize(stars); ++i) {
        EngineUtils::SetActive(stars[i], i < maxCount);
        EngineUtils::SetActive(stars[i]->Child("light"), i < litCount);
    }
}

// --- the window ---

void UICastleWall::Bind(UIBinder& ui) {
    using enum UICastleWallType;
    ui(m_UIWallLevelUpWidget, "UIWallLevelUpWidget");
    ui(m_UIWallEquipWidget, "UIWallEquipWidget");
    // The window closes in the callback given to JumpHall, not before the jump starts.
    ui(m_BtnClose, "down/m_BtnClose",
       [this] { UIInterfaceJumpUtils::JumpHall(SYSTEMTYPE_CASTER, [this] { Close(); }); });
    ui(m_GoWallUpSelect, "down/gr/bt1/m_GoWallUpSelect");
    ui(m_BtnWallUp, "down/gr/bt1/m_BtnWallUp", [this] { OnShowUIWallWidget(LV_UP); });
    ui(m_TransWallUpLvRedPoint, "down/gr/bt1/m_TransWallUpLvRedPoint");
    ui(m_GoWallBuildSelect, "down/gr/m_Gobt2/m_GoWallBuildSelect");
    ui(m_BtnWallBuild, "down/gr/m_Gobt2/m_BtnWallBuild", [this] { OnShowUIWallWidget(STAR_UP); });
    ui(m_TransWallUpStarLvRedPoint, "down/gr/m_Gobt2/m_TransWallUpStarLvRedPoint");
    ui(m_UICurrencyBarWidgets, "UICurrencyBarWidgetArray");
}

void UICastleWall::Created() {
    using namespace UIMsgIDDef;
    // The chosen skin matters just to the tab with the skins, so the message is dropped while the
    // level tab is open.
    RegisterMessage(UI_SELECT_HERO_SKIN, [this](int skin) {
        if (m_UICastleWallType == UICastleWallType::STAR_UP)
            m_UIWallEquipWidget->OnSelectSkinID(skin);
    });
    // These two messages follow an upgrade, where another quick tap could start the next one. The
    // messages that merely redraw are left out.
    RedrawOn(&UIIWindow::IgnoreRepeatedTaps, UI_WALL_LEVELUP, ON_UPSTAR_HERO_SKIN);
    RedrawOn(&UICastleWall::OnShow, UI_WALL_LEVELUP, ON_UPSTAR_HERO_SKIN, ON_EQUIP_HERO_SKIN,
             UI_WALL_EQUIPSKILL, ON_UPGRADE_SKILLGROUP, SyncMoneyNotify, UI_BAG_ITEM_CHANG);
}

void UICastleWall::OnOpen() {
    m_UICastleWallType = UICastleWallType::LV_UP;
}

void UICastleWall::OnShowCurrencyBar() {
    ShowMoney(m_UICurrencyBarWidgets, [this] {
        UIInterfaceJumpUtils::JumpHall(SYSTEMTYPE_SHOP);
        Close();
    });
}

// The equipped skin is chosen here and not in OnShow, so that a redraw caused by a message keeps
// the skin the player has picked. It has to come before OnShow, which draws the choice.
void UICastleWall::OnShowUIWallWidget(UICastleWallType type) {
    m_UICastleWallType = type;
    if (type == UICastleWallType::STAR_UP) m_UIWallEquipWidget->ChooseEquipped();
    OnShow();
}

void UICastleWall::OnShow() {
    const bool isLevel = m_UICastleWallType == UICastleWallType::LV_UP;
    EngineUtils::SetActive(m_GoWallUpSelect, isLevel);
    EngineUtils::SetActive(m_UIWallLevelUpWidget.Get(), isLevel);
    EngineUtils::SetActive(m_GoWallBuildSelect, !isLevel);
    EngineUtils::SetActive(m_UIWallEquipWidget.Get(), !isLevel);
    // The hidden widget is not drawn and may be out of date. That does no harm, because a tap on
    // its tab comes through OnShowUIWallWidget, which runs OnShow again.
    isLevel ? m_UIWallLevelUpWidget->OnShow() : m_UIWallEquipWidget->OnShow();
    OnShowCurrencyBar();
    OnShowCasterRedPoint();
}

// Both tabs get their mark whichever is open, so the player sees an upgrade waiting on the other
// one.
void UICastleWall::OnShowCasterRedPoint() {
    m_UpLvRedPoint.CreateWidget(this, m_TransWallUpLvRedPoint, Wall().IsCanUpLvWall());
    m_UpStarLvRedPoint.CreateWidget(this, m_TransWallUpStarLvRedPoint,
                                    Wall().IsHaveCanUpStarLvWallSkin());
}

// --- its level ---

void UIWallLevelUpWidget::Bind(UIBinder& ui) {
    ui(m_TxtWallName, "biaoti/m_TxtWallName");
    ui(m_TxtWallQuality, "biaoti/m_TxtWallQuality");
    ui(m_ImgWallIcon, "m_ImgWallIcon");
    ui(m_TxtWallLv, "liebiao/lv/m_TxtWallLv");
    ui(m_TransWallSkillParent, "liebiao/xiaoguo/m_ScrollWallSkill/m_TransWallSkillParent");
    ui(m_SkillTemplate,
       "liebiao/xiaoguo/m_ScrollWallSkill/m_TransWallSkillParent/UIWallSkillItemWidget");
    ui(m_BtnReward, "liebiao/m_BtnReward", &UIWallLevelUpWidget::OnClickBtnReward);
    ui(m_GoUpgrade, "liebiao/m_BtnReward/m_GoUpgrade");
    ui(m_GoHighest, "liebiao/m_BtnReward/m_GoHighest");
    ui(m_TransUpWallRedPoint, "liebiao/m_BtnReward/m_TransUpWallRedPoint");
    ui(m_UISystemItemResumeWidgets, "liebiao/m_BtnReward/UISystemItemResumeWidgetArray");
    ui(m_TxtWallHp, "HP/m_TxtWallHp");
    ui(m_UIWallAddSkillItemWidgets, "UIWallAddSkillItemWidgetArray");
}

void UIWallLevelUpWidget::OnShow() {
    OnShowCurUsingWall();
    OnShowWallLevelUpResume();
    OnShowWallSkillPoolItem();
    // The position of a widget is the number of its slot, which it later passes to the popup and
    // the popup to the request.
    for (int slot = 0; slot < std::ssize(m_UIWallAddSkillItemWidgets); ++slot)
        m_UIWallAddSkillItemWidgets[slot]->OnShow(
            slot, Wall().GetWallEquipSkillSkinData(CurrentSet(), slot));
    m_UpLvRedPoint.CreateWidget(this, m_TransUpWallRedPoint, Wall().IsCanUpLvWall());
}

void UIWallLevelUpWidget::OnShowCurUsingWall() {
    using enum MobaResDBMeta::ResAttrType;
    // The name, quality and picture belong to the skin used in the current set, while the level
    // belongs to the wall and stays the same for any skin. If either row is missing, the old texts
    // stay.
    const auto skin = Wall().GetUsingWallSkinData(CurrentSet());
    const auto* row = skin ? RowOf<ResSystemHeroSkinDescExport>(skin->skinID) : nullptr;
    if (!row || !LevelOfWall()) return;
    m_TxtWallName->SetText(row->GetName_CN());
    m_TxtWallQuality->SetText(UICastleWallUtils::GetWallQuality(row->chSkinQuality()));
    UISpriteUtils::SetSkinShowSprite(m_ImgWallIcon, skin->skinID);
    m_TxtWallLv->SetText(TextOf(Texts::Level, Wall().GetWallLv()));
    // This is the player's whole maximum HP attribute, not a number from the row of the wall's
    // level.
    m_TxtWallHp->SetText(
        std::to_string(PlayerDataMgr::GetDataMgr<PlayerAttrDataMgr>()->GetAttr(EN_ATTR_MAX_HP)));
}

void UIWallLevelUpWidget::OnShowWallLevelUpResume() {
    // At the highest level a missing row is no error, as there is nothing left to pay. Below it, a
    // missing row is logged and the widgets stay as they were. After this test the row is
    // dereferenced only when the wall can still rise.
    const auto* level = LevelOfWall();
    const bool isHighest = Wall().GetWallLv() >= Wall().GetWallMaxLv();
    if (!level && !isHighest)
        return LogUtils::LogError("UIWallLevelUpWidget.upLvDesc is invalid resID:",
                                  Wall().GetWallLv());
    ShowCosts(m_UISystemItemResumeWidgets, isHighest ? Prices() : PricesOf(*level));
    EngineUtils::SetGray(m_BtnReward->Get<engine::Image>(), isHighest);
    EngineUtils::SetActive(m_GoUpgrade, !isHighest);
    EngineUtils::SetActive(m_GoHighest, isHighest);
}

void UIWallLevelUpWidget::OnShowWallSkillPoolItem() {
    // Each row gives one item, which takes from it the skill group and the wall level that unlocks
    // it.
    std::vector<const SkinDataMgr::LevelRow*> levels;
    Wall().GetWallUpLvSkill(false, levels);
    ShowEntries(m_TransWallSkillParent, m_SkillTemplate, m_UIWallSkillItemWidgets, levels,
                [](UIWallSkillItemWidget& item, const auto* level) { item.OnShow(*level); });
}

// The order of the tests decides the tip: a wall at its highest level says so before any price is
// looked at. An empty name means the bag holds enough. The request changes nothing here; the new
// level is drawn when UI_WALL_LEVELUP arrives.
void UIWallLevelUpWidget::OnClickBtnReward() {
    const auto* level = LevelOfWall();
    if (!level || Wall().GetWallLv() >= Wall().GetWallMaxLv())
        return UICommonTips::Show(Texts::WallIsAtItsHighest);
    const std::string missing =
        PlayerDataMgr::GetDataMgr<BagDataMgr>()->GetMissingItemName(PricesOf(*level));
    if (!missing.empty()) return UICommonTips::Show(TextOf(Texts::TooFewOfIt, missing));
    Wall().OnC2sWallLevelUpReq();
}

void UIWallSkillItemWidget::Bind(UIBinder& ui) {
    // Reads the group at the tap, so a widget that is reused for another skill opens the right
    // one.
    ui(m_BtnUpLv, "m_BtnUpLv",
       [this] { UIManager::Instance()->ShowWindow("UICastleWallLevelUp", m_SkillGroupID); });
    ui(m_GoMaxLv, "m_GoMaxLv");
    ui(m_GoLock, "m_GoLock");
    ui(m_TxtDesc, "m_TxtDesc");
    ui(m_TxtLv, "LV/m_TxtLv");
    ui(m_ImgIcon, "LV/m_ImgIcon");
}

void UIWallSkillItemWidget::OnShow(const SkinDataMgr::LevelRow& skinUpLvDesc) {
    m_SkillGroupID = skinUpLvDesc.iUnLockSkill();
    const auto skill = Skills().GetSkillGroupUpgradeByGroupId(m_SkillGroupID);
    // The ID stays 0 if the group or its upgrade row is missing. The lines after the next return
    // dereference the skill, so the display table must not have a row for 0.
    const int id = skill && skill->curSkillUpgradeDesc ? skill->curSkillUpgradeDesc->iSkillID() : 0;
    const auto* display = RowOf<ResSkillDisplayDescExport>(id);
    if (!display) return;
    const bool isHighest = skill->curSkillLevel >= skill->maxSkillLevel;
    // The upgrade button needs a skill that is unlocked and below its maximum. Level 3 of 5 shows
    // the button, 5 of 5 shows the sign for the maximum, and a locked skill shows the lock.
    EngineUtils::SetActive(m_GoLock, !skill->bUnLock);
    EngineUtils::SetActive(m_GoMaxLv, isHighest);
    EngineUtils::SetActive(m_BtnUpLv, !isHighest && skill->bUnLock);
    UISpriteUtils::SetSkillIconSprite(m_ImgIcon, id);
    m_TxtDesc->SetText(display->GetDesc());
    // This is the wall level that unlocks the skill, not the level of the skill itself.
    m_TxtLv->SetText(TextOf(Texts::Level, skinUpLvDesc.iLv()));
}

void UIWallAddSkillItemWidget::Bind(UIBinder& ui) {
    ui(m_GoAddSkill, "image/m_GoAddSkill");
    ui(m_ImgSkillIcon, "m_ImgSkillIcon");
    ui(m_BtnClick, "m_BtnClick",
       [this] { UIManager::Instance()->ShowWindow("UICastleWallSkillChoose", m_Slot); });
    ui(m_Stars, "UIWallSkillStarArray");
}

// The slot is stored first, so a tap works on an empty slot too. Without a skin the sign for
// adding a skill takes the place of the icon, and the counts of 0 hide the stars.
void UIWallAddSkillItemWidget::OnShow(int slot, int skinID) {
    m_Slot = slot;
    const auto skin = Wall().GetWallSkinData(skinID);
    EngineUtils::SetActive(m_GoAddSkill, !skin);
    EngineUtils::SetActive(m_ImgSkillIcon.Get(), skin != nullptr);
    ShowStars(m_Stars, skin ? skin->curStarLv : 0, skin ? skin->maxStarLv : 0);
    if (skin) UISpriteUtils::SetSkillIconSprite(m_ImgSkillIcon, SkillOf(skinID));
}

// --- a skill's level ---

void UICastleWallLevelUp::Bind(UIBinder& ui) {
    ui(m_BtnClose, "m_BtnClose", [this] { Close(); });
    ui(m_BtnQuit, "chuanngkou/m_BtnQuit", [this] { Close(); });
    ui(m_TxtCurLv, "chuanngkou/LV/m_TxtCurLv");
    ui(m_TxtNextLv, "chuanngkou/LV/m_TxtNextLv");
    ui(m_TxtCurDesc, "chuanngkou/xiaoguo/m_TxtCurDesc");
    ui(m_TxtNextDesc, "chuanngkou/xiaoguo/m_TxtNextDesc");
    // The group is read from the parameter at the tap, and the manager takes it from there.
    ui(m_Btn, "chuanngkou/m_Btn", [this] { Skills().OnClickSkillUp(SkillGroup()); });
    ui(m_Costs, "chuanngkou/m_TransRewardParent/UISystemItemResumeWidgetArray");
}

void UICastleWallLevelUp::Created() {
    using namespace UIMsgIDDef;
    // Decides after each upgrade whether the popup still has a purpose: it redraws while another
    // level remains and closes at the maximum, or if the group is no longer found.
    RegisterMessage(ON_UPGRADE_SKILLGROUP, [this](int) {
        IgnoreRepeatedTaps();  // the next level costs more
        const auto skill = Skills().GetSkillGroupUpgradeByGroupId(SkillGroup());
        const bool canUpgrade = skill && skill->curSkillLevel < skill->maxSkillLevel;
        canUpgrade ? OnShow() : Close();
    });
    RedrawOn(&UICastleWallLevelUp::OnShow, SyncMoneyNotify, UI_BAG_ITEM_CHANG);
}

// Without a parameter the group is 0, and OnShow leaves the window as it is if no skill is found
// for it.
int UICastleWallLevelUp::SkillGroup() const {
    const int* group = Param<int>();
    return group ? *group : 0;
}

void UICastleWallLevelUp::OnShow() {
    const auto skill = Skills().GetSkillGroupUpgradeByGroupId(SkillGroup());
    if (!skill || !skill->curSkillUpgradeDesc) return;
    // Fills the column of the present level and that of the next one in the same way. A level
    // without a row leaves its two texts untouched.
    const auto show = [](const ResSkillUpgradeDescExport* row, int level, engine::Text& number,
                         engine::Text& text) {
        const auto* display = row ? RowOf<ResSkillDisplayDescExport>(row->iSkillID()) : nullptr;
        if (!display) return;
        number.SetText(TextOf(Texts::Level, level));
        text.SetText(display->GetDesc());
    };
    // The number shown is capped at the maximum: at level 4 of 5 the second column reads 5, and at
    // 5 of 5 it would still read 5 and not 6.
    const int next = skill->curSkillLevel + 1;
    show(skill->curSkillUpgradeDesc, skill->curSkillLevel, *m_TxtCurLv, *m_TxtCurDesc);
    show(Skills().GetSkillGroupUpgradeDesc(SkillGroup(), next),
         std::min(next, skill->maxSkillLevel), *m_TxtNextLv, *m_TxtNextDesc);
    // The price stands in the row of the present level, not in that of the level being bought.
    ShowCosts(m_Costs, ItemPricesOf(*skill->curSkillUpgradeDesc));
}

// --- the skills it carries ---

void UICastleWallSkillChoose::Bind(UIBinder& ui) {
    ui(m_BtnClose, "m_BtnClose", [this] { Close(); });
    ui(m_BtnQuit, "chuanngkou/m_BtnQuit", [this] { Close(); });
    ui(m_Template, "chuanngkou/skills/sc/gr/UIWallSkillChooseItemWidget");
    ui(m_TxtEmpty, "chuanngkou/m_TxtEmpty");
}

void UICastleWallSkillChoose::Created() {
    RedrawOn(&UICastleWallSkillChoose::OnShow, UIMsgIDDef::UI_WALL_EQUIPSKILL);
}

// Reads the pool of skins and the equipped skin anew on each draw, so after UI_WALL_EQUIPSKILL the
// buttons follow the change while the popup stays open.
void UICastleWallSkillChoose::OnShow() {
    const int* slot = Param<int>();
    if (!slot) return;
    std::vector<int> skins;
    Wall().GetWallUnLockStarSkilSkinPool(CurrentSet(), *slot, skins);
    const int equippedSkin = Wall().GetWallEquipSkillSkinData(CurrentSet(), *slot);
    ShowEntries(m_Template->Parent(), m_Template, m_UIWallSkillChooseItemWidgets, skins,
                [&](UIWallSkillChooseItemWidget& item, int skin) {
                    item.OnShow(*slot, skin, skin == equippedSkin);
                });
    // An empty list has two causes with a text for each: either the wall already carries skills
    // and none is left for this slot, or it carries none and the player needs skins that bring
    // them.
    EngineUtils::SetActive(m_TxtEmpty.Get(), skins.empty());
    EngineUtils::SetText(m_TxtEmpty.Get(),
                         HasWallSkill() ? Texts::AllSkillsAreCarried : Texts::SkinsBringSkills);
}

void UIWallSkillChooseItemWidget::Bind(UIBinder& ui) {
    // Both buttons send the same request. The helper is a local, so the handlers keep copies of
    // it; the slot is read through this at the tap, after OnShow has set it.
    const auto equip = [this](int skin) {
        Wall().OnC2sWallChooseSkillReq(static_cast<int>(CurrentSet()), m_Solt, skin);
    };
    ui(m_TxtName, "m_TxtName");
    ui(m_TxtDesc, "m_TxtDesc");
    ui(m_ImgIcon, "jineng/m_ImgIcon");
    ui(m_BtnEquipUp, "m_BtnEquipUp", [this, equip] { equip(m_SkinID); });
    // A skin of 0 empties the slot, the same value that HasWallSkill reads as no skill.
    ui(m_BtnEquipDown, "m_BtnEquipDown", [equip] { equip(0); });
}

// Slot and skin are stored before the table is asked, so the buttons have their values even if the
// skill has no display row. The skin in use offers to be taken off, the others to be put on.
void UIWallSkillChooseItemWidget::OnShow(int slot, int skinID, bool bUsing) {
    m_Solt = slot;
    m_SkinID = skinID;
    const int skill = SkillOf(skinID);
    const auto* display = RowOf<ResSkillDisplayDescExport>(skill);
    if (!display) return;
    m_TxtName->SetText(display->GetName());
    m_TxtDesc->SetText(display->GetDesc());
    UISpriteUtils::SetSkillIconSprite(m_ImgIcon, skill);
    EngineUtils::SetActive(m_BtnEquipDown, bUsing);
    EngineUtils::SetActive(m_BtnEquipUp, !bUsing);
}
