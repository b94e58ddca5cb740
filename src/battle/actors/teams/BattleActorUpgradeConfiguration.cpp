/*
 * Runs the shop of a battle: it draws goods to offer, takes gold for them and applies their
 * effects. OnInit loads the settings and the skills of this battle. A level-up or a refresh then
 * draws offers, and SelectSkillFinish pays for one and hands it to DoShopItemEffect, whose
 * purchase counts decide what later draws may offer. Boss rewards use the same draw but are
 * granted at once and for free. The draws take numbers from the battle's shared random source, so
 * their number and order must be the same on all devices.
 */
#include "battle/actors/teams/BattleActorUpgradeConfiguration.h"

#include <algorithm>

#include "base/RandomMgr.h"
#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/map/spawn/BattleSpawnMgr.h"
#include "battle/protocol/BattleCreation.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/buffs/Buff.h"
#include "battle/skills/casts/BattleActorSkillMgr.h"
#include "battle/skills/casts/MobaSkill.h"
#include "battle/skills/perks/BattleEffect.h"
#include "foundation/LogUtils.h"
#include "foundation/TypeHelper.h"
#include "tables/Enumerations.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/BattleShop.h"
#include "tables/battle/Skills.h"
#include "tables/growth/Gems.h"
#include "tables/lobby/GlobalParameters.h"

namespace {

// Team gold is held in units of 1 / kGold, while prices are whole gold. Discounts use the same
// scale.
constexpr int kGold = BattleTeam::kGold;
constexpr int kSkillGoods = static_cast<int>(BattleShopGoodsType::BATTLE_SHOP_ITEM_SKILL);

// Adds up the stacks of separate buffs with the same ID, and skips buffs that have ended but are
// still listed.
int CountStacks(const BattleActor* actor, int buffID) {
    int stacks = 0;
    for (const Buff* buff : actor->GetBuffMgr()->GetBuffList())
        if (!buff->IsBuffEnd() && buff->GetBuffID() == buffID) stacks += buff->GetStackAmount();
    return stacks;
}

// The operator is a number from the tables. Operator 3 with 7 and 7 is true, operator 2 is not. An
// unknown operator is false, so its condition is never met.
bool Compare(int value, int op, int other) {
    switch (op) {
        case 0:
            return value < other;
        case 1:
            return value <= other;
        case 2:
            return value > other;
        case 3:
            return value >= other;
        case 4:
            return value == other;
        case 5:
            return value != other;
    }
    return false;
}

}  // namespace

void SkillSlotParam::State(StateVisitor& visit) const {
    // Reports the item ID, as a pointer would differ from run to run. An empty slot counts as 0.
    visit("shopDescExport", shopDescExport ? shopDescExport->GetItemID() : 0);
}

void LearnSkillRecord::State(StateVisitor& visit) const {
    visit("skillID", skillID);
    visit("skillLearnTime", skillLearnTime);
}

void BattleActorUpgradeConfiguration::OnInit() {
    using enum GlobalParameterType;
    // A missing row reads as 0. For a goods weight this means that the type is never drawn.
    const auto parameter = [](GlobalParameterType type, int index) {
        const auto* row = BattleRowOf<ResGlobalSystemParametersDescExport>(static_cast<int>(type));
        return row ? row->GetParameterValue(index) : 0;
    };
    for (int i = 0; i < kGoodsTypes; ++i)
        m_GoodsWeights[i] = parameter(GLOBALPARAMETERE_GOODS_REFRESH_WEIGHT, i);
    m_DefaultRefreshNum = m_RefreshNum = parameter(GLOBALPARAMETERE_SELECT_SKILL_RERESH_COUNT, 0);
    m_RefreshCost = parameter(GLOBALPARAMETERE_REFRESH_PRICE, 0);
    m_AutoSkillMaxNum = parameter(GLOBALPARAMETERE_ACTIVE_SKILL_LIMIT, 0);
    // One table row holds both the interest rate and, at index 1, the upper limit of the interest.
    m_GoldRate = parameter(GLOBALPARAMETERE_WAVE_GOLD_RATE, 0);
    m_GoldInterestUpLimit = parameter(GLOBALPARAMETERE_WAVE_GOLD_RATE, 1);

    // Keeps the order of the table. m_TempShopItemIdxs holds indexes into this list, so another
    // order would give other goods for the same random numbers.
    m_ShopDecList.Clear();
    for (const BattleShopDescExport* row :
         GameCoreDataMgr::Instance()->GetGameDataList<BattleShopDescExport>())
        m_ShopDecList.Add(row);

    m_regionAutoSkillIDList.Clear();
    const BattleCreateParams* params = GetBattle()->GetCreateParams();
    if (!params) return;
    // The initial skill goes first, which gives it precedence in FindRegionSkill. The chosen
    // skills follow without duplicates.
    m_regionAutoSkillIDList.Add(params->stSceneParams.iInitSkillID);
    for (const int skillID : params->stSceneParams.ChoseSkillIDs)
        if (skillID > 0) AddAutoSkillID(skillID);
}

void BattleActorUpgradeConfiguration::Clear() {
    m_learnAutoSkillIDList.Clear();
    m_regionAutoSkillIDList.Clear();
    m_LevelUpSkillSlotParams.Clear();
    m_BossDeadRewardSkillSlotParams.Clear();
    m_LearnSkillPassiveList.Clear();
    m_learnAutoSkillRecordList.Clear();
}

Battle* BattleActorUpgradeConfiguration::GetBattle() const {
    return m_Owner->GetBattle();
}

int BattleActorUpgradeConfiguration::GetBattleLevel() const {
    return GetBattle()->GetBattleSpawnMgr()->GetLevel();
}

// The counters are reset before the new offers are drawn. Free refreshes go back to the default,
// so unused ones and those from AddRefreshNum do not carry over. The window stays closed here; the
// display only hears of the level-up.
void BattleActorUpgradeConfiguration::OnLevelUp() {
    if (GetBattle()->IsBattleFinished()) return;
    m_RefreshNum = m_DefaultRefreshNum;
    ++m_LevelUpNum;
    m_HasRefreshCostCount = m_CurWaveBuyCount = 0;
    ShowLearnSkill(false);
    BattleDisplayUtils::GetBattleDispayEvent().OnBattleLevelUp(m_LevelUpNum);
}

void BattleActorUpgradeConfiguration::ShowLearnSkill(bool bOpenWin) {
    // RandomOptionalGoods appends, so the old offers must go first.
    m_LevelUpSkillSlotParams.Clear();
    RandomOptionalGoods(m_LevelUpSkillSlotParams, false);
    if (bOpenWin)
        BattleDisplayUtils::GetBattleDispayEvent().ShowSkillChooseUI(m_LevelUpSkillSlotParams,
                                                                     false);
}

// Free refreshes are used up before gold is taken. When everything on offer has been bought, a
// refresh costs neither, but without free refreshes left it still counts towards the next price.
// Too little gold leaves the offers as they are.
void BattleActorUpgradeConfiguration::RefreshSkill() {
    if (m_RefreshNum < 1) {
        const int cost = GetRefreshCost();
        if (!IsAllBuyed() && !Pay(cost)) return;
        ++m_HasRefreshCostCount;
    } else if (!IsAllBuyed()) {
        --m_RefreshNum;
    }
    m_CurWaveBuyCount = 0;
    ShowLearnSkill(true);
}

// The price starts above the battle level and grows by `step` with each counted refresh. At level
// 5 with a step of 3 the prices are 8, 11 and 14. The step is at least 1, because the division
// gives 0 at low levels or low costs.
int BattleActorUpgradeConfiguration::GetRefreshCost() const {
    if (IsAllBuyed()) return 0;
    const int level = GetBattleLevel();
    const int step = MathUtils::Max(level * m_RefreshCost / kGold, 1);
    return level + step * (m_HasRefreshCostCount + 1);
}

/// False, taking nothing, when the team has too little gold.
bool BattleActorUpgradeConfiguration::Pay(int gold) {
    BattleTeam* team = m_Owner->GetBattleTeam();
    // The division drops the fraction, so 7.9 gold can pay 7 but not 8. Gold equal to the price is
    // enough.
    if (team->GetGold() / kGold < gold) return false;
    team->AddGold(-gold, ResMoneyAddType::RESMONEYADDTYPE_REPLAIRCOST);
    return true;
}

// The discount is a share of kGold and the result is rounded down. With a quarter off, a price of
// 8 becomes 6 and a price of 7 becomes 5. A discount of kGold or more makes goods free.
int BattleActorUpgradeConfiguration::GetGoldsCost(int price) const {
    const int64_t rest = MathUtils::Max(kGold - int64_t{m_Discount}, 0);  // never a negative price
    return static_cast<int>(rest * price / kGold);
}

// The slot is taken by value, so it stays valid when an effect refills the list it came from. An
// empty slot or too little gold changes nothing.
void BattleActorUpgradeConfiguration::SelectSkillFinish(SkillSlotParam slot) {
    const BattleShopDescExport* row = slot.shopDescExport;
    if (!row || !Pay(GetGoldsCost(row->GetPrice()))) return;
    ++m_CurWaveBuyCount;
    DoShopItemEffect(row);
    NotifyObtained(row);
    // This purchase was the extra one granted by ProbabilityLearnSkill. It is counted for the
    // guarantee there and does not fire the trigger for learned skills.
    if (bLearnSkillAgain) {
        bLearnSkillAgain = false;
        ++m_NowLearnAddSkillCnt;
    } else {
        BattleEffectInput input;
        input.attacker = m_Owner;
        BattleEffect::TriggerEffect(BattleEffectTrigger::EFFECT_AFTER_LEARN_SKILL, input);
    }
}

// The reward takes effect before the window shows it, so the player has nothing to choose or pay.
// It leaves the level-up offers and the purchase count of the wave alone.
void BattleActorUpgradeConfiguration::OnBossDead() {
    if (GetBattle()->IsBattleFinished()) return;
    // Unused, as there is always one reward. But all devices must make this draw.
    GetBattle()->GetRandomMger()->RandomInt(0, 10000);
    m_BossDeadRewardSkillSlotParams.Clear();
    RandomOptionalGoods(m_BossDeadRewardSkillSlotParams, true);
    for (const SkillSlotParam& slot : m_BossDeadRewardSkillSlotParams) {
        const BattleShopDescExport* row = slot.shopDescExport;
        DoShopItemEffect(row);
        NotifyObtained(row);
    }
    BattleDisplayUtils::GetBattleDispayEvent().ShowSkillChooseUI(m_BossDeadRewardSkillSlotParams,
                                                                 true);
}

// Offers an extra choice with a chance of `probability` in 10000, or without a draw when one is
// due. The first three are guaranteed once the next level reaches 3, 6 and 9: with two extras so
// far and next = 9, 2 < 9 / 3 holds. A `level` below the next one returns before any random number
// is used.
void BattleActorUpgradeConfiguration::ProbabilityLearnSkill(int level, int probability) {
    constexpr int kLastGuaranteed = 2;
    const int next = GetBattleLevel() + 1;
    if (level < next) return;
    const bool isGuaranteed =
        m_NowLearnAddSkillCnt <= kLastGuaranteed && m_NowLearnAddSkillCnt < next / 3;
    if (!isGuaranteed && GetBattle()->GetRandomMger()->RandomInt(0, 10000) > probability) return;
    bLearnSkillAgain = true;
    ShowLearnSkill(true);
}

// An ID is kept once, or its goods would be offered twice. The order of locking is the order in
// which they are offered.
void BattleActorUpgradeConfiguration::LockGoods(int id, bool bLock) {
    if (!bLock)
        m_LockGoods.Remove(id);
    else if (!IsLock(id))
        m_LockGoods.Add(id);
    NotifyScreens();
}

// Discounts add up, and a negative value takes one back. The sum may exceed kGold, because
// GetGoldsCost limits it.
void BattleActorUpgradeConfiguration::AddDiscount(int val) {
    m_Discount += val;
    NotifyScreens();
}

void BattleActorUpgradeConfiguration::AddRefreshNum(int val) {
    m_RefreshNum += val;
    NotifyScreens();
}

/// Refreshes prices and offers.
void BattleActorUpgradeConfiguration::NotifyScreens() const {
    // The amount is 0 because the gold itself has not changed.
    BattleDisplayUtils::GetBattleDispayEvent().OnTeamGoldChange(m_Owner->GetTeamType(), 0);
}

// Only goods of the item type are announced; skills and other types pass silently.
void BattleActorUpgradeConfiguration::NotifyObtained(const BattleShopDescExport* row) const {
    if (row->GetItemType() == static_cast<int>(BattleShopGoodsType::BATTLE_SHOP_ITEM_ITEM))
        BattleDisplayUtils::GetBattleDispayEvent().ObtainGoods(row);
}

int BattleActorUpgradeConfiguration::GetHasBuyItemCount(int id) const {
    const int* count = m_ItemBuyCountDic.Find(id);
    return count ? *count : 0;
}

// Interest is based on the gold at this moment, so gold gained or spent later does not count until
// the next call.
void BattleActorUpgradeConfiguration::BuyFinish() {
    m_BaseRateGold = m_Owner->GetBattleTeam()->GetGold();
}

// The rate is in 1/10000. At a rate of 500, a base of 40 gold earns 2 gold, unless the limit is
// lower. Both sides are in the unit of team gold and computed in 64 bits, so large amounts do not
// overflow.
int BattleActorUpgradeConfiguration::GetInterestGold() const {
    return static_cast<int>(MathUtils::Min(int64_t{m_BaseRateGold} * m_GoldRate / 10000,
                                           int64_t{m_GoldInterestUpLimit} * kGold));
}

// Appends up to the wanted number of goods: locked ones first, then random ones. The result is
// shorter when too few goods qualify.
void BattleActorUpgradeConfiguration::RandomOptionalGoods(TList<SkillSlotParam>& result,
                                                          bool bBossReward) {
    // Counts how many more skills the unit can take. With a limit of 4 and three of this battle's
    // skills learned, one is left.
    int freeSkillSlots = m_AutoSkillMaxNum;
    for (const int skillID : m_regionAutoSkillIDList)
        if (m_Owner->GetActorSkillMgr()->GetSkillByID(skillID)) --freeSkillSlots;
    int slots = bBossReward ? 1 : m_LevelUpSkillCnt;
    if (!bBossReward) slots = OfferLockedGoods(result, slots, freeSkillSlots);
    if (slots == 0) return;

    for (auto& list : m_TempShopItemIdxs) list.Clear();
    for (int i = 0; i < m_ShopDecList.Count(); ++i) {
        const BattleShopDescExport* row = m_ShopDecList[i];
        // As an unsigned number, a negative type becomes huge and fails the range check below,
        // before it is used as an index.
        const auto type = static_cast<uint32_t>(row->GetItemType());
        // Boss rewards come from type 0 only and may include locked goods. Otherwise locked goods
        // are left out, since OfferLockedGoods has already placed them.
        const bool isCandidate = bBossReward ? type == 0 : !IsLock(row->GetItemID());
        if (type < kGoodsTypes && isCandidate && CheckPrecondition(row))
            m_TempShopItemIdxs[type].Add(i);
    }
    RandomMgr& random = *GetBattle()->GetRandomMger();
    // PickGoodsType sets weights to 0 as types run out, so it must work on a copy that lasts for
    // this draw only.
    std::array<int, kGoodsTypes> weights = m_GoodsWeights;
    for (; slots > 0; --slots) {
        const int type = PickGoodsType(weights, freeSkillSlots);
        if (type < 0) return;
        // Each offered skill reserves a slot, so the random offers never add more skills than the
        // unit can still take.
        if (type == kSkillGoods) --freeSkillSlots;
        TList<int>& candidates = m_TempShopItemIdxs[type];
        const int last = candidates.Count() - 1;
        // PickGoodsType returns only types with candidates, so `last` is at least 0. A single
        // candidate uses no random number; drawing one anyway would shift all later draws.
        const int chosen = last > 0 ? random.RandomInt(0, last) : 0;
        result.Add({.shopDescExport = m_ShopDecList[candidates[chosen]]});
        // Removed so that the same goods cannot fill two slots.
        candidates.RemoveAt(chosen);
    }
}

/// Offers locked goods first, without a random draw, and unlocks those that can no longer be
/// offered. Returns the number of slots left.
int BattleActorUpgradeConfiguration::OfferLockedGoods(TList<SkillSlotParam>& result, int slots,
                                                      int& freeSkillSlots) {
    // The index moves on only when goods are kept, because a removal shifts the next ID to the
    // same place. Goods that find no slot stay locked for the next offer.
    for (int i = 0; i < m_LockGoods.Count() && slots > 0;) {
        const auto* row = BattleRowOf<BattleShopDescExport>(m_LockGoods[i]);
        if (!row || !CheckPrecondition(row)) {
            m_LockGoods.RemoveAt(i);
            continue;
        }
        // The count may fall below 0 here, which PickGoodsType treats like 0.
        if (row->GetItemType() == kSkillGoods) --freeSkillSlots;
        result.Add({.shopDescExport = row});
        --slots;
        ++i;
    }
    return slots;
}

/// Returns -1 when nothing is left. Types that have run out get the weight 0.
int BattleActorUpgradeConfiguration::PickGoodsType(std::array<int, kGoodsTypes>& weights,
                                                   int freeSkillSlots) {
    int total = 0;
    for (int type = 0; type < kGoodsTypes; ++type) {
        if (weights[type] <= 0) continue;
        // A skill needs a free slot as well as a candidate.
        if (m_TempShopItemIdxs[type].Count() == 0 || (type == kSkillGoods && freeSkillSlots < 1))
            weights[type] = 0;
        total += weights[type];
    }
    if (total < 1) return -1;
    // The draw is walked down through the weights. With weights of 30 and 50, a draw of 45 exceeds
    // 30, leaves 15 and so picks type 1, while 30 still picks type 0.
    int rest = GetBattle()->GetRandomMger()->RandomInt(0, total);
    for (int type = 0; type < kGoodsTypes; ++type) {
        if (weights[type] <= 0) continue;
        if (rest <= weights[type]) return type;
        rest -= weights[type];
    }
    return -1;
}

// All conditions must hold, so goods without conditions qualify at once.
bool BattleActorUpgradeConfiguration::CheckPrecondition(const BattleShopDescExport* row) const {
    for (int i = 0; i < row->GetPreconditions_Length(); ++i)
        if (!IsMet(*row->GetPreconditions(i), row->GetItemID())) return false;
    return true;
}

// The meaning of the three parameters depends on the type of the condition. `itemID` matters only
// for the purchase limit.
bool BattleActorUpgradeConfiguration::IsMet(const PassivePreconditionExport& condition,
                                            int itemID) const {
    using Type = PassiveSkillPreconditionType;
    const int params[] = {condition.GetParam1(), condition.GetParam2(), condition.GetParam3()};
    const BattleActorSkillMgr& skills = *m_Owner->GetActorSkillMgr();
    switch (static_cast<Type>(condition.GetType())) {
        case Type::PASSIVE_SKILL_PRECONDITION_NONE:
            return true;
        case Type::PASSIVE_SKILL_PRECONDITION_PASSIVE:
            // An ID that is listed more than once needs as many stacks: {7, 7, 0} asks for two
            // stacks of buff 7. Zeros are empty places.
            for (const int buffID : params)
                if (buffID != 0 &&
                    CountStacks(m_Owner, buffID) < std::ranges::count(params, buffID))
                    return false;
            return true;
        case Type::PASSIVE_SKILL_PRECONDITION_BASEWALL_HP: {
            const BattleActor* base = m_Owner->GetBattleTeam()->GetLegionAliveBase();
            // Met when the base is down to this HP or less, but not when no living base is left.
            return base && base->IsALive() && base->GetActorAttrMgr()->GetHP() <= params[0];
        }
        case Type::PASSIVE_SKILL_PRECONDITION_MUTEX_PASSIVE:
            // One of the listed buffs is enough to exclude the goods.
            for (const int buffID : params)
                if (buffID >= 1 && m_Owner->GetBuffMgr()->IsHaveBuffId(buffID)) return false;
            return true;
        case Type::PASSIVE_SKILL_PRECONDITION_LERN_LIMIT:
            // With a limit of 3, the goods qualify after 0, 1 or 2 purchases.
            return GetHasBuyItemCount(itemID) < params[0];
        case Type::PASSIVE_SKILL_PRECONDITION_AUTO_SKILL: {
            if (params[0] < 1) return true;
            // The skill of this group must be learned, with a level within the range, both ends
            // included. A group below 1 means no demand.
            const MobaSkill* skill = skills.GetSkillByGroupID(params[0]);
            return skill && skill->GetSkillLevel() >= params[1] &&
                   skill->GetSkillLevel() <= params[2];
        }
        case Type::PASSIVE_SKILL_PRECONDITION_LEARNABLE_SKILL_CNT:
            return false;
        case Type::PASSIVE_SKILL_PRECONDITION_CAN_LEARNABLE_SKILL:
            // The group must have a skill in this battle that the unit has not learned yet.
            return FindRegionSkill({params[0]}) != 0 && !skills.GetSkillByGroupID(params[0]);
        case Type::PASSIVE_SKILL_PRECONDITION_AUTO_SKILL_ELE_TYPE:
            return params[0] <= 0 || HasLearnedElement(params[0]);
        case Type::PASSIVE_SKILL_PRECONDITION_PASS_LEVEL:
            // Compares the level ID of the scene, which is not the battle level that the next case
            // uses.
            return GetBattle()->GetCreateParams()->stSceneParams.iLevelID >= params[0];
        case Type::PASSIVE_SKILL_PRECONDITION_BTTLE_LEVEL:
            // The first parameter is the operator: {3, 5} holds from battle level 5 on.
            return Compare(GetBattleLevel(), params[0], params[1]);
        case Type::PASSIVE_SKILL_PRECONDITION_MAX:
            break;
    }
    return false;  // unknown type
}

// Being in the learned list is not enough. The skill must also be one of this battle's skills and
// still be present in the skill manager.
bool BattleActorUpgradeConfiguration::HasLearnedElement(int eleType) const {
    for (const int skillID : m_learnAutoSkillIDList) {
        const auto* row = BattleRowOf<ResSkillDescExport>(skillID);
        if (row && row->GetSkillElementType() == eleType &&
            m_regionAutoSkillIDList.Contains(skillID) &&
            m_Owner->GetActorSkillMgr()->GetSkillByID(skillID))
            return true;
    }
    return false;
}

/// Returns the first skill of this battle that belongs to one of the groups, or 0.
int BattleActorUpgradeConfiguration::FindRegionSkill(std::initializer_list<int> groups) const {
    // The order of this list decides, not that of the groups. If a skill of group 2 comes before
    // one of group 1, asking for {1, 2} returns the former.
    for (const int skillID : m_regionAutoSkillIDList) {
        const auto* row = BattleRowOf<ResSkillDescExport>(skillID);
        if (row && std::ranges::find(groups, row->GetGroupID()) != groups.end()) return skillID;
    }
    return 0;
}

// The purchase is counted before the effects run, so an effect that draws new offers already sees
// the higher count. Free goods count as well.
void BattleActorUpgradeConfiguration::DoShopItemEffect(const BattleShopDescExport* row) {
    m_ItemBuyCountDic.Set(row->GetItemID(), GetHasBuyItemCount(row->GetItemID()) + 1);
    for (int i = 0; i < row->GetItemEffects_Length(); ++i) {
        const BattleShopItemEffectExport& effect = *row->GetItemEffects(i);
        const int params[] = {effect.GetParam1(), effect.GetParam2(), effect.GetParam3(),
                              effect.GetParam4()};
        switch (static_cast<BattleShopGoodsEffectType>(effect.GetType())) {
            case BattleShopGoodsEffectType::BATTLE_ITEM_EFFECT_LERAN_SKILL:
                // The effect names up to four groups but adds at most one skill, and none when
                // this battle has no match.
                if (const int skillID =
                        FindRegionSkill({params[0], params[1], params[2], params[3]}))
                    m_Owner->GetActorSkillMgr()->OnAddEquipSkill(skillID);
                break;
            case BattleShopGoodsEffectType::BATTLE_ITEM_EFFECT_ADD_BUFF:
                LearnPassive(params[0]);
                break;
            case BattleShopGoodsEffectType::BATTLE_ITEM_EFFECT_ATTACH_GEM_EFFECT:
                BattleEffect::AddBattleEffect(params);
                break;
            default:
                break;
        }
    }
    // For perks, too: a skill's button counts everything that has improved the skill.
    BattleDisplayUtils::GetActorDispayEvent().OnFreshLearnSkillPassive();
}

// Outside a local battle this neither attaches the buff nor records it.
void BattleActorUpgradeConfiguration::LearnPassive(int buffID) {
    if (!GetBattle()->IsLocal()) return;
    m_Owner->GetBuffMgr()->AttachBuff({buffID, buffID, m_Owner, {}});
    OnAddSkillPassive(buffID);
}

// Learning a skill again changes nothing, so the record keeps the time at which it was first
// learned.
void BattleActorUpgradeConfiguration::OnAddEquipSkill(int skillID) {
    if (IsLearnAutoSkill(skillID)) return;
    m_learnAutoSkillIDList.Add(skillID);
    m_learnAutoSkillRecordList.Add({skillID, GetBattle()->GetBattleAccuTime()});
}

void BattleActorUpgradeConfiguration::AddAutoSkillID(int skillID) {
    if (!m_regionAutoSkillIDList.Contains(skillID)) m_regionAutoSkillIDList.Add(skillID);
}

// Replaces the content of `list`. With the filter, skills that are not among this battle's skills
// are left out.
void BattleActorUpgradeConfiguration::GetLearnSkillAuto(TList<int>& list,
                                                        bool bFilterCarrySkill) const {
    list.Clear();
    for (const int skillID : m_learnAutoSkillIDList)
        if (!bFilterCarrySkill || m_regionAutoSkillIDList.Contains(skillID)) list.Add(skillID);
}

void BattleActorUpgradeConfiguration::GetLearnSkillPassive(TList<int>& list) const {
    TypeHelper::Clone(m_LearnSkillPassiveList, list);
}

// A skill without a record gives a default one.
LearnSkillRecord BattleActorUpgradeConfiguration::GetLearnAutoSkilRecord(int skillID) const {
    for (const LearnSkillRecord& record : m_learnAutoSkillRecordList)
        if (record.skillID == skillID) return record;
    return {};
}

// Skips the price and the preconditions, but the goods still count as bought in m_ItemBuyCountDic.
void BattleActorUpgradeConfiguration::AddGoodsGM(int goodsId) {
    const auto* row = BattleRowOf<BattleShopDescExport>(goodsId);
    if (!row) return LogUtils::LogError("局内商店表 不存在ID = ", goodsId);
    DoShopItemEffect(row);
    NotifyObtained(row);
}

// Puts the skill in place of the one from the same group, both in this battle's list and on the
// unit. Without such a skill in the list it is added at the end.
void BattleActorUpgradeConfiguration::ReplaceAutoSkillId_GM(int skillId) {
    const auto* row = BattleRowOf<ResSkillDescExport>(skillId);
    if (!row)
        return LogUtils::LogError(
            "GM BattleActorUpgradeConfiguration ResSkillDesc is null,skillid:{0}", skillId);
    bool isReplaced = false;
    for (int& existingID : m_regionAutoSkillIDList) {
        const auto* existingRow = BattleRowOf<ResSkillDescExport>(existingID);
        // A broken entry is logged and passed over, so the search still reaches the later ones.
        if (!existingRow) {
            LogUtils::LogError("BattleActorUpgradeConfiguration ResSkillDesc is null,skillid:{0}",
                               existingID);
        } else if (existingRow->GetGroupID() == row->GetGroupID()) {
            // Overwrites the entry in place, so the skill keeps its precedence in FindRegionSkill.
            existingID = skillId;
            isReplaced = true;
            break;
        }
    }
    if (!isReplaced) m_regionAutoSkillIDList.Add(skillId);

    BattleActorSkillMgr& skills = *m_Owner->GetActorSkillMgr();
    const MobaSkill* existingSkill = skills.GetSkillByGroupID(row->GetGroupID());
    // If the group is not learned yet, only the list changes, and the skill can still be bought
    // later. If this very skill is learned, it is left alone.
    if (existingSkill && existingSkill->GetSkillID() != skillId) {
        skills.OnRemoveEquipSkill(existingSkill->GetSkillID(), EquipSkillSource::BUFF);
        skills.OnAddEquipSkill(skillId);
    }
}

// Leaves out m_GoodsWeights, m_RefreshCost and m_GoldRate, which OnInit reads from the tables and
// no method here changes afterwards.
void BattleActorUpgradeConfiguration::State(StateVisitor& visit) const {
    visit("m_LevelUpNum", m_LevelUpNum);
    visit("m_LevelUpSkillSlotParams", m_LevelUpSkillSlotParams);
    visit("m_RefreshNum", m_RefreshNum);
    visit("m_Discount", m_Discount);
    visit("m_AutoSkillMaxNum", m_AutoSkillMaxNum);
    visit("m_learnAutoSkillIDList", m_learnAutoSkillIDList);
    visit("m_regionAutoSkillIDList", m_regionAutoSkillIDList);
    visit("m_learnAutoSkillRecordList", m_learnAutoSkillRecordList);
    visit("m_LockGoods", m_LockGoods);
    visit("m_LearnSkillPassiveList", m_LearnSkillPassiveList);
    visit("bLearnSkillAgain", bLearnSkillAgain);
    visit("m_ItemBuyCountDic", m_ItemBuyCountDic);
    visit("m_BaseRateGold", m_BaseRateGold);
    visit("m_HasRefreshCostCount", m_HasRefreshCostCount);
    visit("m_CurWaveBuyCount", m_CurWaveBuyCount);
    visit("m_NowLearnAddSkillCnt", m_NowLearnAddSkillCnt);
}
