/*
 * Lists the player's skills and opens the details page for the one tapped. UISkillUpgradeMain
 * fetches and sorts the groups on each redraw, then hands one to each UISkillUpgradeItem, which
 * keeps it for the later tap. The first item after sorting also carries the guide: its tap tells
 * the details page to continue the lesson, and that page calls OnShowGuide here when it is closed
 * by its button.
 */
#include "ui/lobby/skills/UISkillUpgradeMain.h"

#include <algorithm>

#include "engine_core/Format.h"
#include "player/BagDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "tables/RowOf.h"
#include "tables/battle/Skills.h"
#include "texts/General.h"
#include "texts/Skills.h"
#include "ui/lobby/skills/SkillValues.h"
#include "ui/lobby/skills/UISkillUpgradeDetails.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/graphics/UISpriteUtils.h"
#include "ui_framework/messages/Account.h"
#include "ui_framework/messages/Growth.h"
#include "ui_framework/messages/Items.h"

using MobaResDBMeta::SkillElementType;
using MobaResDBMeta::SkillUnLockConditionType;

void UISkillUpgradeMain::Bind(UIBinder& ui) {
    ui(m_TransSkillUpItemParent, "Scroll View/Viewport/m_TransSkillUpItemParent");
}

void UISkillUpgradeMain::Created() {
    using namespace UIMsgIDDef;
    // Goods decide the progress bars, and a new player level can open skills, so these messages
    // redraw the list as an upgrade does.
    RedrawOn(&UISkillUpgradeMain::OnShow, UI_BAG_ITEM_CHANG, SyncMoneyNotify, ON_UPGRADE_SKILLGROUP,
             Net_S2cLevelUp);
}

void UISkillUpgradeMain::OnShow() {
    std::vector<SkillUpgradeDataMgr::SkillGroup> skills;
    PlayerDataMgr::GetDataMgr<SkillUpgradeDataMgr>()->GetSkillGroupUpgrades(
        MobaResDBMeta::SystemSkillType::PLAYER_SKILL, skills);
    // Stable, so groups with the same sort number keep the manager's order.
    std::ranges::stable_sort(
        skills, {}, [](const auto& skill) { return skill->curSkillUpgradeDesc->iSortID(); });
    ShowEntries(m_TransSkillUpItemParent, nullptr, m_UISkillUpgradeItems, skills,
                [&](UISkillUpgradeItem& item, const auto& skill) {
                    // Runs once per group, so front() is not reached with an empty list.
                    item.OnShow(skill, skill == skills.front());
                });
}

void UISkillUpgradeMain::OnShowGuide() {
    // Before the first redraw, or with no skills, there is no item to point at.
    if (!m_UISkillUpgradeItems.empty()) m_UISkillUpgradeItems.front()->OnShowGuide();
}

void UISkillUpgradeItem::Bind(UIBinder& ui) {
    ui(m_BtnSkill, "m_BtnSkill", &UISkillUpgradeItem::OnClickBtnSkill);
    ui(m_ImgSkillIcon, "m_ImgSkillIcon");
    ui(m_TxtSkillName, "m_TxtSkillName");
    ui(m_SliderSkillProgress, "m_SliderSkillProgress");
    ui(m_ImgCost, "m_SliderSkillProgress/m_ImgCost");
    ui(m_TxtSkillProgress, "m_SliderSkillProgress/m_TxtSkillProgress");
    ui(m_ImgSkillTag, "m_ImgSkillTag");
    ui(m_TxtSkillTag, "m_ImgSkillTag/m_TxtSkillTag");
    ui(m_TxtSkillLv, "m_TxtSkillLv");
    ui(m_GoLock, "m_GoLock");
    ui(m_TxtLvUnLock, "m_GoLock/m_TxtLvUnLock");
    ui(m_GoCanUpgrade, "m_GoCanUpgrade");
}

void UISkillUpgradeItem::OnShow(const SkillGroup& data, bool isFirst) {
    // Stored before the rows are checked, because OnClickBtnSkill and OnShowGuide use both even if
    // the drawing stops early.
    m_data = data;
    m_IsFirst = isFirst;
    const ResSkillUpgradeDescExport& level = *data->curSkillUpgradeDesc;
    const auto* skill = RowOf<ResSkillDescExport>(level.iSkillID());
    const auto* display = RowOf<ResSkillDisplayDescExport>(level.iSkillID());
    if (!skill || !display) return;

    const UIManager& ui = *UIManager::Instance();
    UISpriteUtils::SetSkillIconSprite(m_ImgSkillIcon, level.iSkillID());
    m_TxtSkillName->SetText(display->GetName());
    m_TxtSkillLv->SetText(ui.GetLanguageByKey(Texts::Level, data->curSkillLevel));
    const auto element = SkillElementType{skill->chSkillElementType()};
    const std::string tag = UISkillConfig::GetSkillTag(element);
    EngineUtils::SetActive(m_ImgSkillTag, !tag.empty());
    UISpriteUtils::SetSkillTagIcon(m_ImgSkillTag, element);
    m_TxtSkillTag->SetText(tag);

    const auto& upgrades = *PlayerDataMgr::GetDataMgr<SkillUpgradeDataMgr>();
    const UpgradeResumeGoodsExport& goods = *level.GetResumeGoods(0);
    const int owned = PlayerDataMgr::GetDataMgr<BagDataMgr>()->GetBagItemNum(goods.iGoodsID());
    const int needed = goods.iGoodsNum();
    // With 3 of 12 goods the bar stands at 0.25. A level that needs no goods counts as full, which
    // also avoids dividing by zero.
    m_SliderSkillProgress->SetValue(needed > 0 ? static_cast<float>(owned) / needed : 1);
    UISpriteUtils::SetGoodsIconSprite(m_ImgCost, goods.iGoodsID());
    // Red while goods are short; exactly enough is already green.
    m_TxtSkillProgress->SetText(engine::Format(
        "<color={0}>{1}</color>/{2}", owned < needed ? "#ff3232" : "#5fff20", owned, needed));
    EngineUtils::SetActive(m_SliderSkillProgress, data->curSkillLevel < data->maxSkillLevel);
    // Only a lock by player level has a text here, with the level needed as its parameter.
    if (!data->bUnLock && data->curSkillUnLockType == SkillUnLockConditionType::PLAYERLEVEL_UNLOCK)
        m_TxtLvUnLock->SetText(
            ui.GetLanguageByKey(Texts::OpensAtPlayerLevel, data->curSkillUnLockParam));
    EngineUtils::SetActive(m_GoLock, !data->bUnLock);
    // The manager decides this, not the bar above, which compares goods alone and leaves out the
    // gold.
    EngineUtils::SetActive(m_GoCanUpgrade, upgrades.IsCanSkillUpgrade(*data));
    // Attaches the guide again after each redraw, as another skill may now be first.
    OnShowGuide();
}

void UISkillUpgradeItem::OnShowGuide() {
    m_SkillGuideEntry.OnShow(m_BtnSkill, GuideStepType::SKILL, m_IsFirst);
}

void UISkillUpgradeItem::OnClickBtnSkill() {
    // The order of the values is that of the struct: the guide flag, then the group.
    UIManager::Instance()->ShowWindow(
        "UISkillUpgradeDetails",
        UISkillUpgradeDetails::UISkillUpgradeDetailsParam{m_IsFirst, m_data->skillGroupID});
    // False here, because the lesson goes on in the details page, whose upgrade button finishes it
    // with true.
    m_SkillGuideEntry.OnFinished(false);
}
