/*
 * Sums the rows of the refresh table into waves, then lets each counted death advance two separate
 * counters: the deaths of the current wave and the experience towards the next level. FillWaves
 * has to run first, since the death handling indexes the wave list without checking that it has
 * entries. Both counters start from the same totals, but ChangeAddition can lower the kills a
 * level needs, so levels may come sooner than waves. The end of a group is then reported to the
 * gold mines, the export and the statistics.
 */
#include <algorithm>

#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorAuxSystem.h"
#include "battle/actors/teams/BattleActorUpgradeConfiguration.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleStatisticsMgr.h"
#include "battle/core/DisplayTypes.h"
#include "battle/core/export/BattleSpawnExport.h"
#include "battle/map/GoldMineMgr.h"
#include "battle/map/SpawnGroups.h"
#include "battle/map/spawn/BattleSpawnMgr.h"
#include "battle/skills/perks/BattleEffect.h"
#include "foundation/LogUtils.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Monsters.h"
#include "tables/growth/Gems.h"

// The waves that the rows of the refresh table form.

namespace {

/// Returns how many monsters a row can spawn within its time.
int ExpectedCount(const SpawnGroupInfo& group) {
    // The first refresh comes on top of the further ones. From 0 to 60000 with an interval of
    // 20000 there are 3 further refreshes, so a BirthCount of 3 gives 3 + 9 = 12, or 10 if
    // maxLiveCnt is 10.
    const int further = Div(group.EndBirthTime - group.StartBirthTime, group.refreshInterval);
    return std::min(group.BirthCount + further * group.BirthCount, group.maxLiveCnt);
}

bool IsOrdinary(const ResMobaMonsterDescExport& row) {
    return row.iMonsterLevel() != MonsterLevel::BOSS && row.iMonsterLevel() != MonsterLevel::ELITE;
}

/// Calls `visit` for the in-battle shop of every team with a player, on this device or another.
template <class Visit>
void ForEachShop(const Battle& battle, Visit&& visit) {
    // Teams without a player or without a hero are passed over, as are heroes that have no shop.
    for (const BattleTeam* team : battle.GetTeamList()) {
        BattleActor* hero = team->IsPlayer() ? team->GetHero() : nullptr;
        if (!hero) continue;
        BattleActorAuxSystem& system = *hero->GetActorAuxSystem();
        if (auto* shop = system.GetBattleActorUpgradeConfiguration()) visit(*shop);
    }
}

}  // namespace

void BattleSpawnMgr::FillWaves() {
    // The first entry exists before the loop, so looking at the last wave is valid even for the
    // first row. Rows of one wave must be adjacent: wave numbers 1, 1, 2 form two entries, but 1,
    // 2, 1 would form three.
    m_MonsterSpawnWavas.Add({.waveCnt = 1});
    for (const auto& group : _monsterList) {
        if (m_MonsterSpawnWavas[m_MonsterSpawnWavas.Count() - 1].waveCnt != group->waveCnt)
            m_MonsterSpawnWavas.Add({.waveCnt = group->waveCnt});
        SpawnWaveInfo& wave = m_MonsterSpawnWavas[m_MonsterSpawnWavas.Count() - 1];
        wave.totalCnt += ExpectedCount(*group);
        // The last row of a wave decides its reward, as each row overwrites the one before.
        wave.goldWaveReward = group->goldWaveReward;
    }
    m_LevelArr.clear();
    m_GoldArr.clear();
    for (const SpawnWaveInfo& wave : m_MonsterSpawnWavas) {
        m_LevelArr.push_back(wave.totalCnt);
        m_GoldArr.push_back(wave.goldWaveReward);
    }
    if (m_Level >= 0 && m_Level < GetTotalWave())
        m_WaveRewardGold = m_GoldArr[static_cast<size_t>(m_Level)];
}

int BattleSpawnMgr::GetMaxExp() const {
    // The cast turns a negative level into a huge number, so this one comparison rejects both ends
    // of the range and the result falls back to 100.
    const auto level = static_cast<size_t>(m_Level);
    return level < m_LevelArr.size() ? m_LevelArr[level] : 100;
}

int BattleSpawnMgr::GetMaxLevel() const {
    return m_LevelArr.empty() ? 1 : static_cast<int>(m_LevelArr.size());
}

// Level 0 and levels past the end use the reward stored by FillWaves or by the last level-up.
int BattleSpawnMgr::GetNextWaveRewardGold() const {
    const auto level = static_cast<size_t>(m_Level);
    return level > 0 && level < m_GoldArr.size() ? m_GoldArr[level] : m_WaveRewardGold;
}

int BattleSpawnMgr::GetCurWaveTotalCnt() const {
    return m_CurWave < GetTotalWave() ? m_MonsterSpawnWavas[m_CurWave].totalCnt : 100;
}

int BattleSpawnMgr::GetCurWaveDeadCnt() const {
    return m_CurWave < GetTotalWave() ? m_MonsterSpawnWavas[m_CurWave].deadCnt : 0;
}

int BattleSpawnMgr::GetTotleWaveDeadCnt() const {
    int dead = 0;
    // Stops at the current wave, because deaths are never booked on a later one.
    for (int i = 0; i <= m_CurWave && i < GetTotalWave(); ++i)
        dead += m_MonsterSpawnWavas[i].deadCnt;
    return dead;
}

// Both IDs must match, so rows that share a monster but not a batch stay distinct; the first match
// wins.
SpawnGroupInfo* BattleSpawnMgr::RefreshGroupOf(const BattleActor& actor) const {
    for (const auto& group : _monsterList)
        if (group->BatchId == actor.GetPvcGroupID() && group->MonsterId == actor.GetResID())
            return group.get();
    return nullptr;
}

/// Each death counts for the current wave, whichever wave the monster came with. The code called
/// here draws random numbers, so the order of these steps must not change.
void BattleSpawnMgr::OnBattleActorDead(BattleActor* actor, BattleActor* /*killerActor*/) {
    SpawnGroupInfo* group = actor ? RefreshGroupOf(*actor) : nullptr;
    // MarkDeathCounted() is asked only once a group is found, and false ends the method before any
    // counter changes.
    if (!group || !actor->MarkDeathCounted()) return;
    --group->curLiveCnt;
    group->DieTime = m_Battle->GetBattleAccuTime();
    SpawnWaveInfo& wave = m_MonsterSpawnWavas[m_CurWave];
    ++wave.deadCnt;
    m_Battle->OnActorDie();

    // Compared before m_CurWave moves on. The last wave is never left, which keeps the index valid
    // for deaths that still follow.
    const bool isWaveCleared = wave.deadCnt == wave.totalCnt;
    const bool isLastWave = m_CurWave >= GetTotalWave() - 1;
    if (isWaveCleared && !isLastWave) ++m_CurWave;
    const auto* row = BattleRowOf<ResMobaMonsterDescExport>(actor->GetResID());
    // IsLastWaveCleared() sees the wave already advanced. A boss whose death completes the last
    // wave therefore triggers neither the talk nor the shops, while one that completes an earlier
    // wave normally does both.
    if (row && !IsOrdinary(*row) && !IsLastWaveCleared()) {
        PlayTalkAudio(HeroTalkAudioType::BOSS_DIE, m_CurBirthWave);
        ForEachShop(*m_Battle, [](BattleActorUpgradeConfiguration& shop) { shop.OnBossDead(); });
    }
    AddExp();
    OnGroupMemberDead(*group, *actor);
}

bool BattleSpawnMgr::IsLastWaveCleared() const {
    return m_CurWave + 1 == GetTotalWave() && GetCurWaveDeadCnt() == GetCurWaveTotalCnt();
}

// With levels of 10 and 20 kills, the tenth death resets m_Exp to 0 and raises m_Level from 0 to
// 1. The last level has no successor, so from there m_Exp just keeps growing. The reward is read
// with the old level, before the increment.
void BattleSpawnMgr::AddExp() {
    ++m_Exp;
    const auto level = static_cast<size_t>(m_Level);
    if (level + 1 >= m_LevelArr.size() || m_Exp < m_LevelArr[level]) return;
    m_Exp = 0;
    m_WaveRewardGold = m_GoldArr[level];
    ++m_Level;
    BattleEffect::TriggerEffect(BattleEffectTrigger::EFFECT_TRIGGER_WAVEFIN, {});
    ForEachShop(*m_Battle, [](BattleActorUpgradeConfiguration& shop) { shop.OnLevelUp(); });
}

// Expects curLiveCnt to be already lowered for this death. A negative count is logged, set to 0
// and then treated like a group that has just died out.
void BattleSpawnMgr::OnGroupMemberDead(SpawnGroupInfo& group, const BattleActor& actor) {
    if (group.curLiveCnt < 0)
        LogUtils::LogError("BattleActorDeadcurLiveCnt<0,index:{0}", actor.GetPvcGroupID());
    if (group.curLiveCnt > 0) return;
    group.curLiveCnt = 0;
    // For these two types the refresh time becomes the time of the last death; other types keep
    // the time of their refresh.
    if (group.refreshType == MobaSpawnType::SPAWN_TYPE_ONCE ||
        group.refreshType == MobaSpawnType::SPAWN_TYPE_DEAD)
        group.lastRefreshTime = m_Battle->GetBattleAccuTime();
    m_Battle->GetGoldMineMgr()->OnSpawnGroupDead(actor.GetTeamType(), actor.GetPvcGroupID());
    m_BattleSpawnExport->OnGroupSpawnAllDead(group);
    if (actor.GetTeamType() == BattleTeamType::WHITE && group.groupSpawnOne)
        m_Battle->GetBattleStatisticsMgr()->OnMapSpawnGroupAllDead(&group);
}

void BattleSpawnMgr::ChangeAddition(int expAdd, int spawnCountAdd) {
    m_ExpAdd = expAdd;
    m_SpawnCountAdd = spawnCountAdd;
    // Waves grow before the kills are scaled, because EnlargeWave overwrites m_LevelArr with the
    // new totals and would undo the scaling.
    for (int i = 0; spawnCountAdd > 0 && i < GetTotalWave(); ++i) EnlargeWave(i, spawnCountAdd);
    if (m_ExpAdd < 1) return;
    // An m_ExpAdd of 2500 turns 60 kills into 60 * 10000 / 12500 = 48. The 64-bit product can't
    // overflow, and the minimum of 1 keeps a level from needing no kills.
    for (int& kills : m_LevelArr)
        kills = std::max(1, static_cast<int>(int64_t{kills} * 10000 / (int64_t{m_ExpAdd} + 10000)));
}

/// Adds monsters to a wave, spread over its ordinary rows that have not spawned any yet.
void BattleSpawnMgr::EnlargeWave(int index, int spawnCountAdd) {
    std::vector<SpawnGroupInfo*> groups;
    for (const auto& group : _monsterList) {
        // index starts at 0 but waveCnt at 1. Rows with allCnt of 1 or more have already spawned
        // and are left alone.
        if (group->waveCnt != index + 1 || group->allCnt >= 1) continue;
        const auto* row = BattleRowOf<ResMobaMonsterDescExport>(group->MonsterId);
        if (!row)
            LogUtils::LogError("mobaMonsterDescisnull,id:{0}", group->MonsterId);
        else if (IsOrdinary(*row))
            groups.push_back(group.get());
    }
    // Without a row to take the extra monsters the total must stay as it is, or the wave would
    // wait for deaths that can't come.
    if (groups.empty()) return;

    SpawnWaveInfo& wave = m_MonsterSpawnWavas[index];
    // 10000 means +100 %, so 25 monsters with an addition of 2000 gain 5. Over two rows perGroup
    // is 2, and the last row takes the remaining 3.
    const int added = wave.totalCnt * spawnCountAdd / 10000;
    wave.totalCnt += added;
    const int perGroup = added / static_cast<int>(groups.size());
    int remaining = added;
    for (SpawnGroupInfo* group : groups) {
        const int more = group == groups.back() || remaining < perGroup ? remaining : perGroup;
        group->extCnt += more;
        // maxLiveCnt limits the members spawned in total, so it has to rise with extCnt to leave
        // room for the extra ones.
        group->maxLiveCnt += more;
        remaining -= more;
    }
    // Keeps the kills needed for this level equal to the enlarged wave, until ChangeAddition
    // scales them.
    m_LevelArr[static_cast<size_t>(index)] = wave.totalCnt;
}
