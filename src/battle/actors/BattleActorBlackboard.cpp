/*
 * Keeps the running battle statistics of one unit, fed by calls for hits, casts, heals and kills.
 * Damage goes into totals for the whole battle, into a short-term sum that restarts after a pause,
 * and into a table with one entry per skill. A summoned unit passes its damage on to the
 * blackboard of the hero that called it, so data can cross from one unit to another. The skill
 * table fills from the front and its ids survive Clear, which the searches and State rely on.
 */
#include "battle/actors/BattleActorBlackboard.h"

#include <algorithm>

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorAuxSystem.h"
#include "battle/actors/teams/BattleActorUpgradeConfiguration.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleAuxSystem.h"
#include "battle/skills/casts/BattleActorSkillMgr.h"
#include "battle/skills/casts/MobaSkill.h"
#include "battle/skills/casts/SkillDataCopy.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/SkillTypes.h"

void BattleActorBlackboard::State(StateVisitor& visit) const {
    const Damage& d = m_Damage;
    for (const int value :
         {d.lastDamgeTime, d.lastAttackTime, d.totalDps, d.totalDogfaceDps, d.totalBuildDps,
          d.totalMonstorDps, d.totalNormalSkillDps, d.totalSkillsDps, d.totalReHp, d.totalBearHurt,
          d.totalHurt, d.totalDogfaceBearHurt, d.totalBearAdDps, d.totalBearApDps,
          d.totalBearRealDps, d.bearHurtRecord})
        visit("m_ActorDamageRecord", value);
    visit("heroBearhurtRecord", d.heroBearhurtRecord);
    for (const BattleActorSkillBarRecord& bar : m_SkillBars) {
        // Entries are taken from the front and ids are never reset to 0, so the first free entry
        // ends the used part.
        if (!bar.skillID) break;
        visit("skillID", bar.skillID);
        visit("dps", bar.dps);
        visit("castCnt", bar.castCnt);
        visit("ReHp", bar.ReHp);
        visit("getTime", bar.getTime);
    }
    visit("lastCastNormalSkillTime", m_LastCastNormalSkillTime);
    visit("lastCastAutoSkillID", m_LastCastAutoSkillID);
    visit("lastCastAutoSkillTime", m_LastCastAutoSkillTime);
    visit("skillEnergy", m_SkillEnergy);
    visit("inDeadBattleTime", m_InDeadBattleTime);
    visit("inBattleTime", m_InBattleTime);
    visit("killHeroCnt", m_KillHeroCnt);
    visit("killDogfaceCnt", m_KillDogfaceCnt);
    visit("m_TPPos", m_TPPos);
    visit("m_XPosMark", m_XPosMark);
    visit("m_EnterTransferTime", m_EnterTransferTime);
    visit("m_ExorcismDps", m_ExorcismDps);
    visit("m_ExorcismNum", m_ExorcismNum);
    visit("normalAtk_Cri_N", m_Cri_N);
    visit("normalAtk_AtkMiss_N", m_AtkMiss_N);
    visit("evasion_N", m_Evasion_N);
}

void BattleActorBlackboard::Clear() {
    m_Damage = {};
    // Zeroes the counters but leaves each skill in its entry, so positions in the table stay the
    // same after a reset.
    for (BattleActorSkillBarRecord& bar : m_SkillBars) bar = {.skillID = bar.skillID};
    m_CastSkillPhaseDesc = nullptr;
    m_LastCastNormalSkillTime = m_LastCastAutoSkillID = m_LastCastAutoSkillTime = 0;
    // Set directly, so unlike ClearSkillEnergy this does not notify the owner.
    m_SkillEnergy = 0;
    m_InDeadBattleTime = m_InBattleTime = m_KillHeroCnt = m_KillDogfaceCnt = 0;
    m_EnterTransferTime = 0;
    ResetExorcismRecord();
    m_Cri_N = m_AtkMiss_N = m_Evasion_N = 1;
}

// --- damage ---

void BattleActorBlackboard::OnAddDamgeRecord(BattleActor* attacker, int damage) {
    const Battle& battle = *m_Owner->GetBattle();
    const int now = battle.GetBattleAccuTime();
    const int window =
        battle.GetBattleAuxSystem()->GetBattleAuxGankSystem()->GetHurtHeroTimeSetting();
    // The pause is measured from this unit's own last attack, not from the last hit it took. With
    // a window of 5000 and an attack at 10000, a hit at 15000 still adds to the sums, while one at
    // 15001 clears them first. Until the unit attacks again, each further hit clears them too, so
    // they hold that hit alone.
    if (m_Damage.lastAttackTime + window < now) {
        m_Damage.bearHurtRecord = 0;
        m_Damage.heroBearhurtRecord.fill(0);
    }
    m_Damage.lastDamgeTime = now;
    if (attacker && attacker->IsHero())
        m_Damage.heroBearhurtRecord.at(static_cast<size_t>(attacker->GetTeamType())) += damage;
    m_Damage.bearHurtRecord += damage;
}

void BattleActorBlackboard::OnAddAttackRecord() {
    m_Damage.lastAttackTime = m_Owner->GetBattle()->GetBattleAccuTime();
}

void BattleActorBlackboard::AddDps(int dps, BattleActor* behiter, bool normalSkill, int skillID) {
    if (!m_Owner->IsHero()) return AddDpsToCaller(dps, *behiter);
    if (behiter->IsMonster()) m_Damage.totalMonstorDps += dps;
    m_Damage.totalDps += dps;
    // Damage to the WHITE team stops here. A hero's skill hit for 100 on a WHITE monster raises
    // the monster total and the overall total by 100, but neither the normal or skill split nor
    // the skill's entry.
    if (behiter->GetTeamType() == BattleTeamType::WHITE) return;
    if (behiter->IsBuilding())
        m_Damage.totalBuildDps += dps;
    else if (behiter->IsDogface())
        m_Damage.totalDogfaceDps += dps;
    (normalSkill ? m_Damage.totalNormalSkillDps : m_Damage.totalSkillsDps) += dps;

    const MobaSkill* skill =
        skillID > 0 ? m_Owner->GetActorSkillMgr()->GetSkillByID(skillID) : nullptr;
    if (skill) AddSkillDps(*skill, dps);
}

// Credits only the skill entry of the calling hero; the hero's totals stay unchanged. The skill is
// found by the group id stored at the summoning.
void BattleActorBlackboard::AddDpsToCaller(int dps, const BattleActor& behiter) {
    const BattleActor* caller = m_Owner->IsSummoned() ? m_Owner->GetCallerActor() : nullptr;
    if (!caller || !caller->IsHero() || behiter.GetTeamType() == BattleTeamType::WHITE) return;
    const MobaSkill* skill =
        caller->GetActorSkillMgr()->GetSkillByGroupID(m_Owner->GetCallSkillGroupID());
    if (skill) caller->GetActorBlackboard()->AddSkillDps(*skill, dps);
}

void BattleActorBlackboard::AddSkillDps(const MobaSkill& skill, int dps) {
    // A transformed skill counts for the skill that was learned.
    const int skillID = skill.IsAvatarSkill() ? skill.GetParentSkillID() : skill.GetSkillID();
    const auto* upgrades = m_Owner->GetActorAuxSystem()->GetBattleActorUpgradeConfiguration();
    // Only learned auto skills get an entry, which keeps other skills from using up the table. The
    // check uses the upgrades of this blackboard's owner, so for a summoned unit it is the
    // caller's that count.
    if (!upgrades || !upgrades->IsLearnAutoSkill(skillID)) return;
    if (BattleActorSkillBarRecord* bar = FindOrAddSkillBar(skillID)) bar->dps += dps;
}

// The damage type is counted whatever the actor type. A physical hit of 100 with type MONSTER adds
// 100 to totalHurt and totalBearAdDps, but nothing to totalBearHurt.
void BattleActorBlackboard::AddTotalBearHurt(int val, BattleActorType actorType,
                                             SkillDmgType dmgType) {
    m_Damage.totalHurt += val;
    if (actorType != BattleActorType::MONSTER) m_Damage.totalBearHurt += val;
    if (actorType == BattleActorType::DOGFACE) m_Damage.totalDogfaceBearHurt += val;
    if (dmgType == SkillDmgType::SKILLDMGTYPE_PHY) m_Damage.totalBearAdDps += val;
    if (dmgType == SkillDmgType::SKILLDMGTYPE_MGC) m_Damage.totalBearApDps += val;
    if (dmgType == SkillDmgType::SKILLDMGTYPE_ALL) m_Damage.totalBearRealDps += val;
}

void BattleActorBlackboard::AddReHp(int skillID, int val) {
    if (val > 0) m_Damage.totalReHp += val;
    // Healing without a skill counts in the total only. With one, the skill takes an entry even if
    // it is not a learned auto skill, unlike in AddSkillDps.
    if (skillID < 1) return;
    if (BattleActorSkillBarRecord* bar = FindOrAddSkillBar(skillID)) bar->ReHp += val;
}

void BattleActorBlackboard::AddSkillGetTime(int skillID, int time) {
    auto bar = std::ranges::find(m_SkillBars, skillID, &BattleActorSkillBarRecord::skillID);
    // A known skill keeps its entry and just gets the new time; otherwise the first free entry is
    // used. When the table is full, the time is dropped.
    if (bar == m_SkillBars.end())
        bar = std::ranges::find(m_SkillBars, 0, &BattleActorSkillBarRecord::skillID);
    if (bar == m_SkillBars.end()) return;
    bar->skillID = skillID;
    bar->getTime = time;
}

BattleActorSkillBarRecord* BattleActorBlackboard::FindOrAddSkillBar(int skillID) {
    for (BattleActorSkillBarRecord& bar : m_SkillBars) {
        // Since used entries have no gaps, a skill that is already present is reached before the
        // first free entry, so it can't be added twice.
        if (bar.skillID != 0 && bar.skillID != skillID) continue;
        bar.skillID = skillID;
        return &bar;
    }
    return nullptr;
}

int BattleActorBlackboard::GetDamageFromHero(BattleTeamType teamType) const {
    const auto team = static_cast<size_t>(teamType);
    // Teams beyond the array yield 0; a negative value would turn into a huge index and fail the
    // same test.
    return team < m_Damage.heroBearhurtRecord.size() ? m_Damage.heroBearhurtRecord[team] : 0;
}

const BattleActorSkillBarRecord* BattleActorBlackboard::GetTotalSkillBarRecord(int index) const {
    return index >= 0 && index < std::ssize(m_SkillBars) ? &m_SkillBars[index] : nullptr;
}

int64_t BattleActorBlackboard::GetSkillDpsRecord(int skillID) const {
    const auto bar = std::ranges::find(m_SkillBars, skillID, &BattleActorSkillBarRecord::skillID);
    return bar == m_SkillBars.end() ? 0 : bar->dps;
}

// --- casts ---

void BattleActorBlackboard::OnAddCastSkillRecord(MobaSkill* mobaSkill) {
    const int now = m_Owner->GetBattle()->GetBattleAccuTime();
    if (mobaSkill->IsNormalSkillType()) m_LastCastNormalSkillTime = now;
    const auto bar = static_cast<int>(mobaSkill->GetSkillBarType());
    // Bars 1 to 4 map to entries 0 to 3 by position, not by skill id: a cast from bar 3 raises
    // castCnt of entry 2. Casts from other bars leave the auto skill fields alone.
    if (bar < 1 || bar > 4) return;
    ++m_SkillBars[bar - 1].castCnt;
    m_LastCastAutoSkillTime = now;
    m_LastCastAutoSkillID = mobaSkill->GetSkillID();
}

void BattleActorBlackboard::AddSkillEnergy(int skillEnergy) {
    // A negative amount spends energy. With 80 of 100, adding 30 gives 100 and adding -90 gives 0.
    // The inner max keeps the upper bound from falling below 0, as std::clamp is undefined when
    // its bounds cross.
    m_SkillEnergy =
        std::clamp(m_SkillEnergy + skillEnergy, 0, std::max(0, m_Owner->GetMaxSkillEnergy()));
    m_Owner->OnSkillEnergyChange(m_SkillEnergy);
}

void BattleActorBlackboard::ClearSkillEnergy() {
    m_SkillEnergy = 0;
    m_Owner->OnSkillEnergyChange(0);
}

// --- kills and fights ---

void BattleActorBlackboard::OnAddKillActorRecord(BattleActor* actor) {
    if (actor->IsHero())
        ++m_KillHeroCnt;
    else if (actor->IsDogface() && !actor->IsSummoned())
        ++m_KillDogfaceCnt;
}

void BattleActorBlackboard::AddInDeadBattleTime() {
    // Overwrites the previous value instead of adding to it. Entering battle at 60000 and dying at
    // 72500 gives 12500, so the owner's death time must be set before this call.
    m_InDeadBattleTime = m_Owner->GetDeadTime() - m_Owner->GetAISystem()->GetLastEnterBattleTime();
}

void BattleActorBlackboard::AddExorcismDps(int dps, BattleActor* /*behiter*/,
                                           const SkillDataCopy* skillDataCopy) {
    constexpr int kExorcismSkillGroup = 1202040;
    // Damage without skill data is ignored. The sum grows until ResetExorcismRecord or Clear sets
    // it back to 0.
    if (skillDataCopy && skillDataCopy->iSkillGroupID == kExorcismSkillGroup) m_ExorcismDps += dps;
}
