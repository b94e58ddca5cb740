/*
 * Keeps a running report per team and fills it from one kind of event, the death of a unit.
 * `OnBattleActorDead` credits the killer's team, partly through `AddActorStatistics`, and `Entry`
 * finds the team's slot for writers and readers alike. `OnBattleFinished` adds the data of the
 * battle itself and ends the counting. That call and the queries for a legion need the battle set
 * by `OnInit`.
 */
#include "battle/core/BattleStatisticsMgr.h"

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorBlackboard.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/actors/teams/BattleLegion.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/core/Battle.h"
#include "battle/protocol/Statistics.h"
#include "tables/battle/BattleTypes.h"

BattleStatisticsMgr::BattleStatisticsMgr()
    : m_StatisticsBattle(std::make_unique<CSStatisticsBattle>()) {}

// Defined here because `unique_ptr` needs the complete report type to delete it.
BattleStatisticsMgr::~BattleStatisticsMgr() = default;

// Visits every slot of the array, used or not, under the same two names, so only the order of the
// visits tells the teams apart.
void BattleStatisticsMgr::State(StateVisitor& visit) const {
    visit("m_bEnable", m_bEnable);
    for (const auto& team : m_StatisticsBattle->astTeamsStatistic) {
        visit("nKillDogfaceCnt", team.stDmgStatistics.nKillDogfaceCnt);
        visit("llTotalDPS", team.stDmgStatistics.llTotalDPS);
    }
}

CSStatisticsDmg* BattleStatisticsMgr::Entry(BattleTeamType teamType) const {
    auto& teams = m_StatisticsBattle->astTeamsStatistic;
    // A negative type becomes a huge index here and fails the same bounds check.
    const auto index = static_cast<size_t>(teamType);
    return index < std::size(teams) ? &teams[index].stDmgStatistics : nullptr;
}

void BattleStatisticsMgr::OnBattleActorDead(BattleActor* actor, BattleActor* killer) {
    if (!m_bEnable || !killer) return;
    AddActorStatistics(actor, killer);
    CSStatisticsDmg* entry = Entry(killer->GetBattleTeam()->GetTeamType());
    if (!entry || !actor->IsDogface() || actor->IsSummoned()) return;
    // This is the second count for a hero's kill, after `AddActorStatistics`, and the only one for
    // other killers. A soldier's kill counts only if the soldier belongs to a team group.
    if (!killer->IsDogface() || killer->GetBattleTeamGroup()) ++entry->nKillDogfaceCnt;
}

void BattleStatisticsMgr::AddActorStatistics(BattleActor* actor, BattleActor* killer) {
    if (!killer->IsHero() || actor->IsSummoned()) return;
    CSStatisticsDmg* entry = Entry(killer->GetBattleTeam()->GetTeamType());
    if (!entry) return;
    // The figures come from the blackboard of the dead unit, not of the killer, and enter the
    // report in one go when a hero makes the kill.
    const BattleActorBlackboard& record = *actor->GetActorBlackboard();
    entry->iTotalToDogfaceDps += record.GetTotalDogfaceDps();
    entry->iTotalNormalSkillDps += record.GetTotalNormalSkillDps();
    entry->iTotalSkillsDps += record.GetTotalSkillsDps();
    entry->llTotalDPS += record.GetTotalDps();
    if (actor->IsDogface()) ++entry->nKillDogfaceCnt;
}

void BattleStatisticsMgr::OnBattleFinished() {
    CSStatisticsBattle& report = *m_StatisticsBattle;
    report.ullBattleID = m_Battle->GetBattleID();
    // The division drops the remainder: 90500 gives 90.
    report.nBattleTime = static_cast<int16_t>(m_Battle->GetBattleAccuTime() / 1000);
    report.nBattleSceneID = static_cast<int16_t>(m_Battle->GetBattleSceneID());
    report.chBattleSceneType = static_cast<int8_t>(m_Battle->GetBattleSceneType());
    report.chBattleResult = static_cast<int8_t>(m_Battle->GetBattleRusult());
    report.chWinerLegionType = static_cast<int8_t>(m_Battle->GetWinSide());
    m_bEnable = false;
}

int BattleStatisticsMgr::GetKillDogfaceCnt(BattleTeamType teamType) const {
    const CSStatisticsDmg* entry = Entry(teamType);
    return entry ? entry->nKillDogfaceCnt : 0;
}

int BattleStatisticsMgr::GetKillSatisticsByType(LegionType legionType,
                                                BattleActorType actorType) const {
    const BattleLegion* legion = m_Battle->GetLegion(legionType);
    if (actorType != BattleActorType::DOGFACE || !legion) return 0;
    int count = 0;
    for (const BattleTeam* team : legion->GetTeamList())
        count += GetKillDogfaceCnt(team->GetTeamType());
    return count;
}

int BattleStatisticsMgr::GetOccupationPointHp(LegionType legionType) const {
    const BattleLegion* legion = m_Battle->GetLegion(legionType);
    if (!legion) return 0;
    int points = 0;
    for (const BattleTeam* team : legion->GetTeamList()) {
        for (BattleActor* base : team->GetMember(BattleActorType::BASE)) {
            if (!base->IsALive()) continue;
            // Rounds up, so a wall with 1 health still gives 1, and one with 1001 gives 2. The
            // `break` lets only the first living wall of each team count.
            points += (base->GetActorAttrMgr()->GetHP() + 999) / 1000;
            break;
        }
    }
    return points;
}

int64_t BattleStatisticsMgr::CalcTeamDamage(const CSStatisticsTeam* teamStatistics) {
    return teamStatistics && teamStatistics->chTeamType != 0
               ? teamStatistics->stDmgStatistics.llTotalDPS
               : 0;
}

void BattleStatisticsMgr::SetRankScore(std::span<DateRankType> list,
                                       std::span<const int> rankScores) {
    for (size_t i = 0; i < list.size() && i < rankScores.size(); ++i) {
        // A tie copies the score before it but still uses up a rank: values 50, 50, 30 with scores
        // 10, 7, 5 give 10, 10, 5.
        const bool isTied = i > 0 && list[i].value == list[i - 1].value;
        list[i].score = isTied ? list[i - 1].score : rankScores[i];
    }
}
