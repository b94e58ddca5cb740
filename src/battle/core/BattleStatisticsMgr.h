#pragma once

#include <memory>
#include <span>

#include "battle/Fwd.h"

enum class TechLevelSubType : int32_t;

/// A team's entry in a ranking.
struct DateRankType {
    BattleTeamType battleTeamType{};
    int64_t value = 0;
    int score = 0;
};

/// Collects what a battle reports when it ends: the kills and the damage of each team. Updated only
/// when a unit dies, and no more once the battle is decided.
class BattleStatisticsMgr {
  public:
    BattleStatisticsMgr();
    ~BattleStatisticsMgr();

    void State(StateVisitor& visit) const;

    void OnInit(Battle* battle) { m_Battle = battle; }
    void OnUnInit() { m_Battle = nullptr; }
    void OnFixedUpdate() {}
    /// `killer` may be null. A soldier killed by a hero counts twice.
    void OnBattleActorDead(BattleActor* actor, BattleActor* killer);
    void OnBattleFinished();

    const CSStatisticsBattle& GetCSStatisticsBattle() const { return *m_StatisticsBattle; }
    int GetKillDogfaceCnt(BattleTeamType teamType) const;
    int GetKillSatisticsByType(LegionType legionType, BattleActorType actorType) const;
    /// Returns the health of the legion's walls in thousands, rounded up.
    int GetOccupationPointHp(LegionType legionType) const;
    int GetOccupationPointMaxHp(LegionType legionType) const {
        return GetOccupationPointHp(legionType);
    }
    /// Returns 0 for a team without an entry.
    static int64_t CalcTeamDamage(const CSStatisticsTeam* teamStatistics);
    /// Sets the scores of a list that is sorted, best first. Teams with equal values get equal
    /// scores, and teams ranked below the last score get none.
    static void SetRankScore(std::span<DateRankType> list, std::span<const int> rankScores);

    // There is no data for these.
    static int GetTechMaxLvl(TechLevelSubType /*techSubType*/, RaceType /*raceType*/) { return 0; }
    static int GetPurpleEquipPrice() { return 0; }

    // --- events from units, skills and the spawner that are not counted ---
    void AddBossStatistics(BattleActor* /*actor*/, BattleActor* /*killer*/) {}
    void OnOccupyWatchToweruccess(BattleTeamType /*teamType*/) {}
    void OnTeamWoodChange(BattleTeam* /*team*/, int /*wood*/) {}
    void OnTeamGoldChange(BattleTeam* /*team*/, int /*gold*/) {}
    void OnTeamMinerChange(BattleTeam* /*team*/, int /*count*/) {}
    void OnCastSkill(MobaSkill* /*skill*/) {}
    void OnAttachBuff(Buff* /*buff*/) {}
    void OnStackBuff(Buff* /*buff*/) {}
    void OnMapDropItem(int /*itemID*/) {}
    void OnMapSpawnGroupAllDead(SpawnGroupInfo* /*group*/) {}
    void OnGroupRefreshSpawn(SpawnGroupInfo* /*group*/) {}

  private:
    void AddActorStatistics(BattleActor* actor, BattleActor* killer);
    /// Returns null for teams without an entry.
    CSStatisticsDmg* Entry(BattleTeamType teamType) const;

    Battle* m_Battle = nullptr;
    std::unique_ptr<CSStatisticsBattle> m_StatisticsBattle;
    bool m_bEnable = true;
};
