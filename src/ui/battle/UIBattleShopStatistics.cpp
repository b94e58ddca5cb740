/*
 * Shows what the hero's skills and purchases amount to, on three pages of which one is visible.
 * OnOpen fills all the pages at once from the hero: a row for each skill, and the purchases split
 * by type into two lists. ShowTab then only switches views, so changing the page reads nothing
 * anew. Rows are made from a template cell on each page, which is hidden after the lists are
 * filled. Bind must run first, as it fills the Page entries that the other methods index by Tab.
 */
#include "ui/battle/UIBattleShopStatistics.h"

#include <utility>

#include "battle/core/export/BattleActorExport.h"
#include "engine/objects/Object.h"
#include "foundation/Text.h"
#include "tables/RowOf.h"
#include "tables/battle/BattleShop.h"
#include "ui/battle/Hero.h"
#include "ui/battle/UIBattleResultRows.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/graphics/UIRenderSortOrderTools.h"
#include "ui_framework/graphics/UISpriteUtils.h"

using MobaResDBMeta::BattleShopGoodsType;

// --- a skill ---

void UIBattleShopStatisticsDamageItemWidget::Bind(UIBinder& ui) {
    ui(m_ImgIcon, "moban2/m_ImgIcon");
    ui(m_TxtCount, "moban2/m_ImgIcon/shuliang/m_TxtCount");
    ui(m_SliderTotalDamage, "moban2/1/m_SliderTotalDamage");
    ui(m_TxtTotalDamage, "moban2/1/m_TxtTotalDamage");
    ui(m_SliderSecondDamage, "moban2/2/m_SliderSecondDamage");
    ui(m_TxtSecondDamage, "moban2/2/m_TxtSecondDamage");
}

// The figures are computed once per call. The shares already run from 0 to 1 and go to the sliders
// unchanged.
void UIBattleShopStatisticsDamageItemWidget::OnShow(BattleActorExport* hero, int skillId) {
    const SkillStats stats(*hero, skillId);
    UISpriteUtils::SetSkillIconSprite(m_ImgIcon, skillId);
    m_TxtCount->SetText(Format("X{0}", stats.upgradeCount));
    // Hides the parent, so that whatever surrounds the number disappears with it for a skill
    // without upgrades.
    EngineUtils::SetActive(m_TxtCount->Owner()->Parent(), stats.upgradeCount > 0);
    m_TxtTotalDamage->SetText(FormatAmount(stats.damage));
    m_SliderTotalDamage->SetValue(stats.damageShare);
    // Zero is written directly, as FormatAmount would put a space before it.
    m_TxtSecondDamage->SetText(stats.perSecond > 0 ? FormatAmount(stats.perSecond) : "0");
    m_SliderSecondDamage->SetValue(stats.perSecondShare);
}

std::string UIBattleShopStatisticsDamageItemWidget::FormatAmount(int64_t amount) {
    constexpr size_t kGroup = 3;
    std::string text = std::to_string(amount);
    if (text.size() <= kGroup) return " " + text;
    // Inserts from the right, so the positions still to come do not shift. 1234567 has 7 digits:
    // at 4, 4 + 3 equals the length and ", " gives "1234, 567". At 1, 1 + 3 is less than the new
    // length 9, so "," gives "1,234, 567". The step then goes to 0 instead of below it, which ends
    // the loop without a leading comma.
    for (size_t at = text.size() - kGroup; at > 0; at = at > kGroup ? at - kGroup : 0)
        text.insert(at, at + kGroup == text.size() ? ", " : ",");
    return text;
}

// --- something bought ---

void UIBattleShopStatisticsGoodsItemWidget::Bind(UIBinder& ui) {
    ui(m_ImgIcon, "m_ImgIcon");
    ui(m_TxtName, "m_TxtName");
    ui(m_TxtCount, "m_TxtCount");
}

void UIBattleShopStatisticsGoodsItemWidget::OnShow(int itemid, int cnt) {
    UISpriteUtils::SetBattleShopSkillSprite(m_ImgIcon, itemid);
    // ShowGoods passes only ids that have a row, so its entries get their name here.
    if (const auto* row = RowOf<BattleShopDescExport>(itemid)) m_TxtName->SetText(row->GetName());
    m_TxtCount->SetText(Format("X{0}", cnt));
}

// --- the window ---

void UIBattleShopStatistics::Bind(UIBinder& ui) {
    struct Paths {
        std::string tab, name, view, content, cell;
    };
    // The order must match the enum Tab, since the loop below uses one index for both arrays.
    const std::array<Paths, Tabs> pages{
        {{"bt", "Damage", "m_GoAutoSkillView", "m_TransAutoSkillContent",
          "UIBattleShopStatisticsDamageItemWidget"},
         {"bt (1)", "Passive", "m_GoPassiveSkillView", "m_TransPassiveSkillContent",
          "UIBattleShopStatisticsPassiveItemWidget"},
         {"bt (2)", "Drop", "m_GoDropSkillView", "m_TransDropSkillContent",
          "UIBattleShopStatisticsDropItemWidget"}}};
    ui(m_BtnCloseBg, "m_BtnCloseBg", [this] { Close(); });
    ui(m_BtnClose, "chuangkou/BntGroup/m_BtnClose", [this] { Close(); });
    ui(m_TxtTittle, "chuangkou/ditu/biaoti/m_TxtTittle");
    for (int i = 0; i < Tabs; ++i) {
        const Paths& paths = pages[static_cast<size_t>(i)];
        Page& page = m_Pages[static_cast<size_t>(i)];
        // For i = 1 this gives "chuangkou/BntGroup/di/gr/bt (1)", and the button is found at
        // "/m_BtnPassive" below it.
        const std::string tab = "chuangkou/BntGroup/di/gr/" + paths.tab;
        const std::string view = "chuangkou/" + paths.view;
        const std::string content = view + "/ScrollView/Viewport/" + paths.content;
        ui(page.select, tab + "/m_TransSelect" + paths.name);
        // Takes i by value, as the tap comes long after the loop has ended.
        ui(page.button, tab + "/m_Btn" + paths.name, [this, i] { ShowTab(static_cast<Tab>(i)); });
        ui(page.view, view);
        ui(page.content, content);
        ui(page.cell, content + "/" + paths.cell);
        // The damage page has no such object, so its `empty` stays unset and must not be used.
        if (i != DamageTab) ui(page.empty, view + "/m_GoEmpty");
    }
}

void UIBattleShopStatistics::Created() {
    constexpr int kAboveTheShop = 451;
    // The shop stays open beneath this window, so the order has to be raised explicitly.
    UIRenderSortOrderTools::OverrideSortOrder(*Owner(), kAboveTheShop);
}

// The tab is chosen before the hero is looked up, so the window has a definite page even when
// there is no hero to report on.
void UIBattleShopStatistics::OnOpen() {
    ShowTab(DamageTab);
    BattleActorExport* hero = Hero();
    if (!hero) return;
    TList<int> skills;
    hero->GetLearnSkillAuto(skills, true);
    const Page& damage = m_Pages[DamageTab];
    CreateWidgetWithRoot(damage.content, damage.cell, skills.Count(), m_autoSkillItemList);
    for (int i = 0; i < skills.Count(); ++i) {
        UIBattleShopStatisticsDamageItemWidget& row = *m_autoSkillItemList[static_cast<size_t>(i)];
        // The cell was hidden at the end of an earlier opening, and a row copied from it may start
        // hidden as well.
        EngineUtils::SetActive(row.Owner(), true);
        row.OnShow(hero, skills[i]);
    }
    ShowGoods(PassiveTab, *hero, false, m_passiveSkillItemList);
    ShowGoods(DropTab, *hero, true, m_DropSkillItemList);
    // Comes last, after all three lists have been built from their cells.
    for (const Page& page : m_Pages) EngineUtils::SetActiveFalse(page.cell);
}

// With areItems the list keeps the purchases of the item type, without it all the others, so each
// purchase with a table row lands on exactly one of the two pages. Ids without a row are dropped
// and do not prevent the empty notice.
void UIBattleShopStatistics::ShowGoods(Tab tab, const BattleActorExport& hero, bool areItems,
                                       std::vector<engine::Ref<Goods>>& rows) {
    std::vector<std::pair<int, int>> bought;
    for (const auto& [id, count] : hero.GetBuyShopItems()) {
        const auto* row = RowOf<BattleShopDescExport>(id);
        if (row && (row->iItemType() == BattleShopGoodsType::BATTLE_SHOP_ITEM_ITEM) == areItems)
            bought.emplace_back(id, count);
    }
    const Page& page = m_Pages[tab];
    EngineUtils::SetActive(page.empty, bought.empty());
    ShowEntries(page.content, page.cell, rows, bought, [](Goods& row, const auto& goods) {
        EngineUtils::SetActive(row.Owner(), true);
        row.OnShow(goods.first, goods.second);
    });
}

void UIBattleShopStatistics::ShowTab(Tab tab) {
    for (int i = 0; i < Tabs; ++i) {
        const Page& page = m_Pages[static_cast<size_t>(i)];
        EngineUtils::SetActive(page.view, i == tab);
        EngineUtils::SetActive(page.select, i == tab);
    }
}
