/*
 * Turns table rows into the base attribute values of a unit. OnInit drives the work: the hero or
 * monster row with the team's bonuses comes first, then skin additions for units that are not
 * heroes, then the health that the player's level gives a base, and finally current health is
 * filled. Loading sets values while the later steps add to them, so a load that ran after them
 * would wipe their additions. After a change, ModifiedAttrEnd refreshes the radius cached in the
 * owner and then notifies the owner. Ratios are in 1/10000 throughout.
 */
#include "battle/actors/attributes/MobaActorAttr.h"

#include "base/SafeMath.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/core/TeamCreateDataParam.h"
#include "foundation/LogUtils.h"
#include "tables/Enumerations.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/Heroes.h"
#include "tables/battle/MonsterDisplay.h"
#include "tables/battle/Monsters.h"
#include "tables/growth/PlayerLevels.h"

using enum ResAttrType;
using enum ATTRADDTYPE;

namespace {

// Multiplies in 64 bits because the product can leave the int range although the result fits:
// 300000 * 10000 is 3000000000, yet the result is 300000. The division truncates, so 3333 of 1000
// gives 333.
int Scale(int value, int ratio) {
    return static_cast<int>(int64_t{value} * ratio / 10000);
}

/// Keep the single precision and the order of the operands: both affect the last digit.
int Bonus(int value, int ratio) {
    // Returns only the extra amount, not the total: a value of 2000 with a ratio of 1500 gives
    // 300, which the caller adds to the 2000.
    return ToInt(static_cast<float>(value) * static_cast<float>(ratio) / 10000);
}
// Divides before it multiplies, unlike Bonus, so the rounding can differ between the two. Do not
// merge them: LoadHero uses this form for armor and skill range, and Bonus for health and attack.
int BonusByFactor(int value, int ratio) {
    return ToInt(static_cast<float>(ratio) / 10000 * static_cast<float>(value));
}

// One step of LoadMonster: which attribute to set, where its table value comes from and which team
// ratios raise it.
struct MonsterAttr {
    ResAttrType type;
    // Getter of the table row; null means the row has no value for this attribute and its base
    // becomes 0.
    int32_t (MonsterBaseAttrDescExport::*value)() const;
    int TeamCreateDataParam::*team = nullptr;  // bonus of the unit's team, in 1/10000
    // Bonus that the team gives to its monsters, also in 1/10000. It is added to the ratio from
    // the field above; null counts as 0.
    int TeamCreateDataParam::*monsters = nullptr;
};
using Row = MonsterBaseAttrDescExport;

/// Keep the order: the unit is notified as each attribute is set.
constexpr MonsterAttr kMonsterAttrs[] = {
    {EN_ATTR_MAX_HP, &Row::iMaxHP, &TeamCreateDataParam::iHpExtAdd,
     &TeamCreateDataParam::iMonsterHpExtAdd},
    {EN_ATTR_ATK, &Row::iAttack, &TeamCreateDataParam::iAtkExtAdd,
     &TeamCreateDataParam::iMonsterAtkExtAdd},
    {EN_ATTR_ATK_SPEED, &Row::iAtkSpeed},
    {EN_ATTR_CRI_RATE, &Row::iCriRate_D4},
    {EN_ATTR_CRI_DAM_RATE, &Row::iCriRateDamage_D4},
    {EN_ATTR_ARMOR, &Row::iArmor, nullptr, &TeamCreateDataParam::iMonsterArmorAdd},
    {EN_ATTR_ARMOR_PIERCE, &Row::iArmorPierce},
    {EN_ATTR_ARMOR_PIERCE_RATE, &Row::iArmorPierceRate},
    {EN_ATTR_CD_REDUCTION, &Row::iCD},
    {EN_ATTR_COLLIDERRADIUS, &Row::iColliderRadius},
    {EN_ATTR_VISIONRADIUS, &Row::iVisionRadius},
    {EN_ATTR_WARNRADIUS, &Row::iWarnRadius},
    {EN_ATTR_MOVE_SPEED, &Row::iMoveBaseSpeed},
    {EN_ATTR_RECOVERYCUB_COE, nullptr},
    {EN_ATTR_FIRE_ELE_RES, &Row::iFireEleRes},
    {EN_ATTR_ICE_ELE_RES, &Row::iIceEleRes},
    {EN_ATTR_RAY_ELE_RES, &Row::iRayEleRes},
    {EN_ATTR_LIGHT_ELE_RES, &Row::iLightEleRes},
    {EN_ATTR_CHAOS_ELE_RES, &Row::iChaosEleRes},
    {EN_ATTR_ALL_ELE_RES, &Row::iAllEleRes},
    {EN_ATTR_IMM_FREEZE, &Row::iImmFreeze},
    {EN_ATTR_IMM_SWIM, &Row::iImmSwim},
    {EN_ATTR_IMM_IMPRISON, &Row::iImmImprison},
    {EN_ATTR_IMM_BURN, &Row::iImmBurn},
    {EN_ATTR_IMM_BEATBACK, &Row::iImmBeatback},
    {EN_ATTR_IMM_GROUND_DAMAGE, &Row::iImmGroundDamage},
    {EN_ATTR_IMM_LIGHT_DAMAGE, &Row::iImmLightDamage},
    {EN_ATTR_IMM_FIRE_DAMAGE, &Row::iImmFireDamage},
    {EN_ATTR_IMM_ICE_DAMAGE, &Row::iImmIceDamage},
    {EN_ATTR_IMM_THUNDER_DAMAGE, &Row::iImmThunderDamage},
    {EN_ATTR_IMM_DARK_DAMAGE, &Row::iImmDarkDamage},
    {EN_ATTR_BEATBACK_EFFECT_ADD, &Row::iBeatbackEffectAdd},
    {EN_ATTR_IMPRISON_TIME_ADD, &Row::iImprisonTimeAdd},
    {EN_ATTR_ICE_TIME_ADD, &Row::iFreezeTimeAdd},
    {EN_ATTR_TRAJECTORY_DAMAGE_ADD, &Row::iTrajectoryDamageAdd},
    {EN_ATTR_BLOCK_PIERCE, &Row::iBlockPierce},
    {EN_ATTR_BURN_TIME_ADD, &Row::iBurnTimeAdd},
    {EN_ATTR_ATTRACTION_EFFECT_ADD, &Row::iAttractionEffectAdd},
};

}  // namespace

MobaActorAttr::MobaActorAttr(BattleActor* owner) : m_Owner(owner) {}

// The order matters. Skin and level values are added on top of what the load has set, and health
// is filled last so that it matches the maximum with those additions included.
void MobaActorAttr::OnInit() {
    OnInitAttrRange(*GameCoreDataMgr::Instance());
    UpdateRadius();
    OnLoadAttrFromDb();
    // A hero's skin gives no attributes here, only that of other units does.
    if (!m_Owner->IsHero()) OnHandleSkinAttr();
    OnInitPlayerLevelBaseAttrAdd();
    FillHpMpMax();
}

// Replaces the base part of the attribute, so repeating a load does not pile up values. Parts of
// other kinds, such as ATTRADD_UPADD, are not addressed here.
void MobaActorAttr::SetBase(ResAttrType type, int value) {
    AttrOpeSet(static_cast<int>(type), value, ATTRADD_BASE);
}

// Raises the base part on top of its current value, so calling it twice for the same source counts
// that source twice.
void MobaActorAttr::AddBase(ResAttrType type, int value) {
    AttrOpeAdd(static_cast<int>(type), value, ATTRADD_BASE);
}

// Also runs on level up, through OnLevelUp(), where it sets the base values again.
void MobaActorAttr::OnLoadAttrFromDb() {
    m_Owner->IsHero() ? LoadHero() : LoadMonster();
}

// Sets just the attributes that the hero's row lists; the others are not touched. Without a row
// nothing is set.
void MobaActorAttr::LoadHero() {
    const auto* row = BattleRowOf<ProtagonistAttrDescExport>(m_Owner->GetResID());
    if (!row) return;
    const TeamCreateDataParam& team = *m_Owner->GetBattleTeam()->GetCreateDataParam();
    for (int i = 0; i < row->GetAttribute_Length(); ++i) {
        const auto type = static_cast<ResAttrType>(row->GetAttribute(i)->iAttributeType());
        int value = row->GetAttribute(i)->iAttributeParam();
        // Each bonus is taken from the table value, and at most one of these four conditions holds
        // for an entry. With 2000 health and iHpExtAdd at 1000, the base becomes 2200.
        if (type == EN_ATTR_MAX_HP) value += Bonus(value, team.iHpExtAdd);
        if (type == EN_ATTR_ATK) value += Bonus(value, team.iAtkExtAdd);
        if (type == EN_ATTR_ARMOR) value += BonusByFactor(value, team.iArmorAdd);
        if (type == EN_ATTR_SKILL_RANGE) value += BonusByFactor(value, team.iSkillRangeAdd);
        SetBase(type, value);
    }
}

// Walks kMonsterAttrs instead of a list in the row, so a monster gets a value for each attribute
// in that array, even if it is 0.
void MobaActorAttr::LoadMonster() {
    const auto* row = BattleRowOf<Row>(m_Owner->GetResID());
    if (!row) return;
    const TeamCreateDataParam& team = *m_Owner->GetBattleTeam()->GetCreateDataParam();
    for (const MonsterAttr& attr : kMonsterAttrs) {
        const int value = attr.value ? (row->*attr.value)() : 0;
        // The two ratios are summed before they are applied, so they do not compound: 1000 and
        // 1000 on a value of 1000 give 1200, not 1210. Attributes without a ratio get 0 and keep
        // the table value.
        const int ratio =
            (attr.team ? team.*attr.team : 0) + (attr.monsters ? team.*attr.monsters : 0);
        SetBase(attr.type, value + Bonus(value, ratio));
    }
}

// Adds the skin's attributes to the loaded base values. A skin without a row is normal and changes
// nothing.
void MobaActorAttr::OnHandleSkinAttr() {
    const auto* row = BattleRowOf<ResMobaMonsterSkinAttrAddExport>(m_Owner->GetModelSkinID());
    if (!row) return;
    for (int i = 0; i < row->GetAttrList_Length(); ++i) {
        const int type = row->GetAttrList(i)->iType();
        // The type comes straight from the table and would index outside the attributes if it were
        // negative or reached EN_ATTR_MAX. Such an entry is logged and skipped, and the rest of
        // the list still applies.
        if (type < 0 || type >= static_cast<int>(EN_ATTR_MAX))
            LogUtils::LogError("OnHandleSkinAttr:skin {0} has no attribute {1}",
                               m_Owner->GetModelSkinID(), type);
        else if (type > 0)  // 0 is an empty entry
            AddBase(static_cast<ResAttrType>(type), row->GetAttrList(i)->iValue());
    }
}

/// The player's level adds health to the wall.
void MobaActorAttr::OnInitPlayerLevelBaseAttrAdd() {
    // Only the base of a team profits from the player's level; other units leave here.
    if (!m_Owner->IsBase()) return;
    const auto* row =
        BattleRowOf<ResSystemSummonerLevelDescExport>(m_Owner->GetBattleTeam()->GetPlayerLevel());
    if (row) AddBase(EN_ATTR_MAX_HP, row->iAddBaseHp());
}

int MobaActorAttr::GetHP() {
    return GetAttr(EN_ATTR_HP);
}
int MobaActorAttr::GetHPMax() {
    return GetAttr(EN_ATTR_MAX_HP);
}
// Writes only EN_ATTR_HP, from the maximum at the moment of the call. Later rises of the maximum
// need another call to be filled.
void MobaActorAttr::FillHpMpMax() {
    SetBase(EN_ATTR_HP, GetHPMax());
}
// With a maximum of 3000, 5000 sets health to 1500. The share is not clamped here.
void MobaActorAttr::FillHpPrecent(int precent) {
    SetBase(EN_ATTR_HP, Scale(GetHPMax(), precent));
}

// Subtracts a part that grows with the square: 4000 becomes 4000 - 16000000 / 20000 = 3200, and
// 10000 becomes 5000. The 64-bit type keeps the square from overflowing.
int MobaActorAttr::GetEvasionRate() {
    const int64_t evasion = GetAttr(EN_ATTR_EVASION_RATE);
    return static_cast<int>(evasion - evasion * evasion / 20000);
}

// Clearing changes the radius slot too, so the copy in the owner has to be computed again
// afterwards.
void MobaActorAttr::Clear() {
    ActorAttrBase::Clear();
    UpdateRadius();
}

void MobaActorAttr::UpdateRadius() {
    constexpr int kRadius = static_cast<int>(EN_ATTR_COLLIDERRADIUS);
    // Computes the value from the slot directly and hands it to the unit, which otherwise would go
    // on using its old radius.
    m_Owner->SetRadius(ComputeValue(kRadius, Slot(kRadius)));
}

// Refreshes the radius before the unit is notified, so a handler of OnAttrChange already sees the
// new one.
void MobaActorAttr::ModifiedAttrEnd(int id) {
    ActorAttrBase::ModifiedAttrEnd(id);
    if (EN_ATTR_COLLIDERRADIUS == id) UpdateRadius();
    m_Owner->OnAttrChange(static_cast<ResAttrType>(id), ResDataSet::RESDATASET_SET);
}
