/*
 * Answers questions about a unit's static data from its hero or monster row, with a fixed default
 * where neither applies. Init stores the two row pointers and a copy of the common data, and the
 * getters read from these. Move type and weapon type can be overridden at run time, and the
 * override then wins over the row. Two small helpers do the null checks, and the order of their
 * arguments decides which row has priority.
 */
#include "battle/actors/BattleActorResData.h"

#include "base/StateVisitor.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/Heroes.h"
#include "tables/battle/Monsters.h"

namespace {

/// Returns the field of the first row that is not null, or `fallback`.
template <class First, class Second, class FirstField, class SecondField>
int FirstFieldOr(const First* first, FirstField firstField, const Second* second,
                 SecondField secondField, int fallback) {
    // If both rows are set, the first decides, even when its field is 0; the fallback is used only
    // when both are null.
    if (first) return (first->*firstField)();
    return second ? (second->*secondField)() : fallback;
}

template <class Row, class Field>
int FieldOr(const Row* row, Field field, int fallback) {
    return row ? (row->*field)() : fallback;
}

using Hero = ResHeroDescExport;
using Monster = ResMobaMonsterDescExport;

}  // namespace

void BattleActorResData::State(StateVisitor& visit) const {
    const ResActorCommonData& data = m_ResActorCommonData;
    visit("iResID", data.iResID);
    visit("subActorType", data.subActorType);
    visit("aiID", data.aiID);
    visit("modelSkinID", data.modelSkinID);
    // Goes through the getters, so the visitor sees the value in effect, whether it comes from an
    // override or from a row.
    visit("actorMoveType", GetActorMoveType());
    visit("actorWeaponType", GetWeaponType());
    visit("food", data.food);
    visit("bCanTeamCtr", data.bCanTeamCtr);
    visit("crowdSize", data.crowdSize);
}

void BattleActorResData::Init(const ResActorCommonData& commonData, const Hero* heroDesc,
                              const Monster* monsterDesc) {
    // Replaces the whole common data, and with it any earlier override of move or weapon type. The
    // rows are kept as pointers and must outlive this object.
    m_ResActorCommonData = commonData;
    m_ResHeroDesc = heroDesc;
    m_ResMobaMonsterDesc = monsterDesc;
}

void BattleActorResData::OnUpdateActorSkinID(int resID) {
    const auto* row = BattleRowOf<Monster>(resID);
    // An unknown id or a skin id of 0 or less leaves the current skin as it is.
    if (row && row->GetSkinIDs(0) > 0) m_ResActorCommonData.modelSkinID = row->GetSkinIDs(0);
}

ResActorMoveType BattleActorResData::GetActorMoveType() const {
    // Empty until a type has been set; testing the optional rather than its value lets an override
    // of 0 count too.
    if (const auto changed = m_ResActorCommonData.actorMoveType) return *changed;
    return static_cast<ResActorMoveType>(FirstFieldOr(
        m_ResHeroDesc, &Hero::chMoveType, m_ResMobaMonsterDesc, &Monster::chMoveType, 0));
}

ResWeaponType BattleActorResData::GetWeaponType() const {
    if (const auto changed = m_ResActorCommonData.actorWeaponType) return *changed;
    // Only the monster row is read, so a hero without an override gets type 1.
    return static_cast<ResWeaponType>(FieldOr(m_ResMobaMonsterDesc, &Monster::chWeaponType, 1));
}

int BattleActorResData::GetCrowdSizeByDesc() const {
    // This is the table's size, or 3 without a monster row; GetCrowdSize returns the stored size,
    // which can differ.
    return FieldOr(m_ResMobaMonsterDesc, &Monster::chCrowdSize, 3);
}
int BattleActorResData::GetCanBeSelect() const {
    // The default of 1 is what lets units without a monster row pass BattleActor::CanBeSelect,
    // which asks for at least 1.
    return FieldOr(m_ResMobaMonsterDesc, &Monster::chCanBeSelect, 1);
}
int BattleActorResData::GetDeadStayTime() const {
    return FieldOr(m_ResMobaMonsterDesc, &Monster::iDeadStayTime, 5000);
}
int BattleActorResData::GetDeadDisplayTime() const {
    return FieldOr(m_ResMobaMonsterDesc, &Monster::iDeadDisplayTime, 5000);
}
int BattleActorResData::GetDropGold() const {
    return FieldOr(m_ResMobaMonsterDesc, &Monster::iDropGold, 0);
}
int BattleActorResData::GetFightY() const {
    return FieldOr(m_ResMobaMonsterDesc, &Monster::iFightY, 0);
}
int BattleActorResData::GetKeepAtkDistance() const {
    return FieldOr(m_ResMobaMonsterDesc, &Monster::iKeepAtkDis, 0);
}
int BattleActorResData::GetKeepAtkDisCD() const {
    return FieldOr(m_ResMobaMonsterDesc, &Monster::iKeepAtkDisCD, 10000);
}
int BattleActorResData::GetTraceRadius() const {
    return FieldOr(m_ResMobaMonsterDesc, &Monster::iTraceRadius, 500000);
}
int BattleActorResData::GetEnterBattleDistance() const {
    // Here the monster row comes first, unlike in GetActorMoveType and GetMaxSkillEnergy.
    return FirstFieldOr(m_ResMobaMonsterDesc, &Monster::iEnterBattleDis, m_ResHeroDesc,
                        &Hero::iEnterBattleDis, 80000);
}
int BattleActorResData::GetMaxSkillEnergy() const {
    return FirstFieldOr(m_ResHeroDesc, &Hero::iMaxSkillEnergy, m_ResMobaMonsterDesc,
                        &Monster::iMaxSkillEnergy, 0);
}
int BattleActorResData::GetAITargetType(int index) const {
    // The hero row wins here, while GetPriorityAITargetType asks the monster row first and reads
    // only index 0. With a single row, both agree for index 0.
    if (m_ResHeroDesc) return m_ResHeroDesc->GetAITargetType(index);
    return m_ResMobaMonsterDesc ? m_ResMobaMonsterDesc->GetAITargetType(index) : 0;
}
int BattleActorResData::GetPriorityAITargetType() const {
    if (m_ResMobaMonsterDesc) return m_ResMobaMonsterDesc->GetAITargetType(0);
    return m_ResHeroDesc ? m_ResHeroDesc->GetAITargetType(0) : 0;
}
SkillAttackType BattleActorResData::GetSkillAttackType() const {
    return static_cast<SkillAttackType>(
        FieldOr(m_ResMobaMonsterDesc, &Monster::chSkillAttackType, 0));
}
AIAttackType BattleActorResData::GetAIAttackType() const {
    return static_cast<AIAttackType>(FieldOr(m_ResMobaMonsterDesc, &Monster::chAIAttackType, 0));
}
int BattleActorResData::GetMovePathType() const {
    return FieldOr(m_ResMobaMonsterDesc, &Monster::iMovePathType, 0);
}
MonsterLevel BattleActorResData::GetMonsterLevel() const {
    return static_cast<MonsterLevel>(FieldOr(m_ResMobaMonsterDesc, &Monster::iMonsterLevel, 0));
}
int BattleActorResData::GetMonsterResId() const {
    return FieldOr(m_ResMobaMonsterDesc, &Monster::iResID, 0);
}
bool BattleActorResData::GetBeDeadAlongSummoner() const {
    // The row holds a number; any value above 0 makes the unit die with its summoner, and no row
    // means it does not.
    return FieldOr(m_ResMobaMonsterDesc, &Monster::chDeadAlongSummoner, 0) > 0;
}
const MonsterDeadEventDescExport* BattleActorResData::GetMonsterDeadEventDesc(int index) const {
    // Null without a monster row, so callers have to check the result.
    return m_ResMobaMonsterDesc ? m_ResMobaMonsterDesc->GetDeadEvents(index) : nullptr;
}
