#include "battlerun/Shopper.h"

#include <algorithm>
#include <map>
#include <vector>

#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorBlackboard.h"
#include "battle/actors/teams/BattleActorUpgradeConfiguration.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/core/Battle.h"
#include "battle/protocol/BattleCreation.h"
#include "tables/Ids.h"
#include "tables/battle/BattleShop.h"

namespace {

using Skill = Ids::Skills;
/// The worth of each skill relative to Ember Fan: roughly its damage per second, as `battlerun
/// --stage N --shop random --runs 400` lists it. That order differs from night to night; this one
/// wins the most overall. By the order of night 10, a third of the wins at night 6 would be lost.
const std::map<int, double> kSkillWorth = {
    {Skill::EmberFan, 100}, {Skill::Beam, 80},     {Skill::Arc, 75},   {Skill::TarPool, 65},
    {Skill::FrostLob, 60},  {Skill::HookRush, 55}, {Skill::Sweep, 45}, {Skill::Undertow, 40},
    {Skill::LampCall, 25},  {Skill::Ward, 50},  // does no damage, but wins battles
    {Skill::Mend, 0},
};
/// For skills that are not in the list: an average worth.
constexpr double kDefaultWorth = 50;

}  // namespace

bool Shopper::CanPay(const SkillSlotParam& offer) const {
    return !offer.bHasBuyed && m_Team.GetGold() / BattleTeam::kGold >= PriceOf(offer);
}

int Shopper::PriceOf(const SkillSlotParam& offer) const {
    return m_Shop.GetGoldsCost(offer.shopDescExport->GetPrice());
}

void Shopper::Buy(SkillSlotParam& offer) {
    offer.bHasBuyed = true;
    m_Shop.SelectSkillFinish(offer);
}

void Shopper::BuyAtRandom(std::minstd_rand& random) {
    for (;;) {
        std::vector<SkillSlotParam*> payable;  // a purchase can bring new offers
        for (SkillSlotParam& offer : m_Shop.m_LevelUpSkillSlotParams)
            if (CanPay(offer)) payable.push_back(&offer);
        if (!payable.empty())
            Buy(*payable[random() % payable.size()]);
        else if (m_Shop.m_RefreshNum > 0)
            m_Shop.RefreshSkill();
        else
            return;
    }
}

void Shopper::BuySensibly() {
    constexpr double kMinWorth = 0.1;  // gold that is kept earns interest
    for (;;) {
        SkillSlotParam* best = nullptr;
        double bestWorth = kMinWorth;
        for (SkillSlotParam& offer : m_Shop.m_LevelUpSkillSlotParams) {
            const double worth = WorthOf(*offer.shopDescExport) / std::max(PriceOf(offer), 1);
            if (worth > bestWorth && CanPay(offer)) bestWorth = worth, best = &offer;
        }
        if (best)
            Buy(*best);
        else if (m_Shop.m_RefreshNum > 0)
            m_Shop.RefreshSkill();
        else
            return;
    }
}

/// The damage that an offer adds, in per cent. Only the order of offers has to be right.
double Shopper::WorthOf(const BattleShopDescExport& goods) const {
    constexpr double kItemWorth = 10, kUpgradeWorth = 40;
    if (goods.GetItemType() == static_cast<int>(BattleShopGoodsType::BATTLE_SHOP_ITEM_ITEM))
        return kItemWorth;
    const int group = goods.GetRelateSkillGroup();
    if (goods.GetItemType() == static_cast<int>(BattleShopGoodsType::BATTLE_SHOP_ITEM_SKILL)) {
        const bool isWeak = group == Skill::Sweep || group == Skill::LampCall;
        if (isWeak && HasManySkills()) return 0;
        const auto known = kSkillWorth.find(group);
        return known == kSkillWorth.end() ? kDefaultWorth : known->second;
    }
    const BattleActor& hero = *m_Team.GetHero();
    TList<int> learned;
    m_Shop.GetLearnSkillAuto(learned, true);
    int64_t groupDamage = 0, totalDamage = 1;
    for (const int skill : learned) {
        const int64_t damage = hero.GetActorBlackboard()->GetSkillDpsRecord(skill);
        totalDamage += damage;
        if (skill / 100 == group) groupDamage = damage;
    }
    return kUpgradeWorth * static_cast<double>(groupDamage) / static_cast<double>(totalDamage);
}

/// Four skills can be learned besides the first. A player with many to choose from keeps these
/// slots for the better ones.
bool Shopper::HasManySkills() const {
    constexpr int kMany = 10;
    const auto& known =
        m_Team.GetHero()->GetBattle()->GetCreateParams()->stSceneParams.ChoseSkillIDs;
    return std::ranges::count_if(known, [](int skill) { return skill > 0; }) >= kMany;
}
