/*
 * Turns the hero's battle records into the rows that the pause and result windows show. Fill lists
 * the learned skills and gives each a row, whose OnShow builds a SkillStats with the totals, rates
 * and shares for the texts and sliders. The row for goods is simpler and needs only an item ID and
 * a count.
 */
#include "ui/battle/UIBattleResultRows.h"

#include "battle/core/export/BattleActorExport.h"
#include "battle/core/export/BattleExport.h"
#include "battle/core/export/MobaSkillExport.h"
#include "engine/objects/Object.h"
#include "foundation/Text.h"
#include "tables/GameDataMgr.h"
#include "tables/RowOf.h"
#include "tables/battle/BattleShop.h"
#include "ui_framework/CommonFuncUtil.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/graphics/UISpriteUtils.h"

using MobaResDBMeta::BattleShopGoodsType;

namespace {

/// The average since the hero learned the skill; 0 in the first second.
int64_t DamagePerSecond(const BattleActorExport& hero, int skillId) {
    constexpr int kSecond = 1000;
    // A negative time yields 0, so such a skill adds nothing to the rate.
    const int learned = hero.GetSkillLearnTime(skillId);
    if (learned < 0) return 0;
    // Whole seconds only: learned at 30000 and read at 92500 gives 62, so 6200 damage makes 100
    // per second. The check below also keeps a fresh skill from dividing by zero.
    const int seconds = (hero.GetBattleExport()->GetBattleAccuTime() - learned) / kSecond;
    return seconds > 0 ? hero.GetSkillDpsRecord(skillId) / seconds : 0;
}

float RatioOf(int64_t part, int64_t total) {
    // Before any damage is done the total is 0, and the share is then 0 instead of a division by
    // zero. A part of 300 in 1200 gives 0.25.
    return total < 1 ? 0 : static_cast<float>(part) / static_cast<float>(total);
}

// Serves both the rows and the totals behind their shares, so the sliders compare exactly the
// skills that are listed.
TList<int> LearnedSkills(const BattleActorExport& hero) {
    TList<int> skills;
    hero.GetLearnSkillAuto(skills, true);
    return skills;
}

}  // namespace

SkillStats::SkillStats(const BattleActorExport& hero, int skillId)
    : damage(hero.GetSkillDpsRecord(skillId)), perSecond(DamagePerSecond(hero, skillId)) {
    // Upgrades are matched by skill group, not by skill ID. The purchases of every matching
    // passive item are added up, so two items bought 2 times and once raise the count by 3. An
    // unknown skill adds nothing.
    if (const MobaSkillExport* skill = hero.GetSkillByID(skillId))
        for (const auto* row : GameDataMgr::Instance()->GetGameDataList<BattleShopDescExport>())
            if (row->iItemType() == BattleShopGoodsType::BATTLE_SHOP_ITEM_PASSIVE_SKILL &&
                row->iRelateSkillGroup() == skill->GetSkillGroupID())
                upgradeCount += hero.GetHasBuyItemCount(row->iItemID());

    // The totals are summed again for each skill shown, so the work grows with the square of the
    // number of skills.
    int64_t allDamage = 0, allPerSecond = 0;
    for (const int skill : LearnedSkills(hero)) {
        allDamage += hero.GetSkillDpsRecord(skill);
        allPerSecond += DamagePerSecond(hero, skill);
    }
    damageShare = RatioOf(damage, allDamage);
    perSecondShare = RatioOf(perSecond, allPerSecond);
}

void UIBattleResultSkillItem::Bind(UIBinder& ui) {
    ui(m_ImgSkillIcon, "m_ImgSkillIcon");
    ui(m_TxtSkillICnt, "m_TxtSkillICnt");
    ui(m_TxtSkillITotleDmg, "m_TxtSkillITotleDmg");
    ui(m_SliderSkillITotleDmg, "m_SliderSkillITotleDmg");
    ui(m_TxtSkillISecDmg, "m_TxtSkillISecDmg");
    ui(m_SliderSkillISecDmg, "m_SliderSkillISecDmg");
}

void UIBattleResultSkillItem::Fill(UIBase& window, engine::Object* parent, BattleActorExport* hero,
                                   std::vector<engine::Ref<UIBattleResultSkillItem>>& rows) {
    const TList<int> skills = LearnedSkills(*hero);
    // Makes one row per skill before the loop indexes them; the caller's vector keeps the rows.
    window.CreateWidget(parent, skills.Count(), rows);
    for (int i = 0; i < skills.Count(); ++i) rows[static_cast<size_t>(i)]->OnShow(hero, skills[i]);
}

void UIBattleResultSkillItem::OnShow(BattleActorExport* hero, int skillId) {
    const SkillStats stats(*hero, skillId);
    UISpriteUtils::SetSkillIconSprite(m_ImgSkillIcon, skillId);
    m_TxtSkillICnt->SetText(Format("X{0}", stats.upgradeCount));
    // Hides the counter of a skill without upgrades, so X0 is not seen.
    EngineUtils::SetActive(m_TxtSkillICnt->Owner(), stats.upgradeCount > 0);
    m_TxtSkillITotleDmg->SetText(CommonFuncUtil::ToStringW(stats.damage));
    m_SliderSkillITotleDmg->SetValue(stats.damageShare);
    m_TxtSkillISecDmg->SetText(CommonFuncUtil::ToStringW(stats.perSecond));
    m_SliderSkillISecDmg->SetValue(stats.perSecondShare);
}

void UIBattlePassiveSkillItem::Bind(UIBinder& ui) {
    ui(m_ImgSkillIcon, "m_ImgSkillIcon");
    ui(m_TxtSkillName, "m_TxtSkillName");
    ui(m_TxtSkillCnt, "m_TxtSkillCnt");
}

void UIBattlePassiveSkillItem::OnShow(int itemid, int cnt) {
    UISpriteUtils::SetBattleShopSkillSprite(m_ImgSkillIcon, itemid);
    // If the table has no such item, the name keeps its earlier text, while the count is still
    // set.
    if (const auto* row = RowOf<BattleShopDescExport>(itemid))
        m_TxtSkillName->SetText(row->GetName());
    m_TxtSkillCnt->SetText(Format("X{0}", cnt));
}
