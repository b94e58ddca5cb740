/*
 * Tracks a team's running skill casts and its tally of kills and losses. Cast locks are stamped
 * with the battle's accumulated time and dropped by the update; the lookup only searches the list,
 * so a lock holds until an update removes it. Kills and losses write to one record from two sides:
 * a hero kill ends the losing streak, a hero loss ends the killing streak. The team must be set
 * through OnCreate() first, because the clock is read from its battle.
 */
#include "battle/actors/teams/BattleTeamBlackboard.h"

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleAuxSystem.h"

void TeamCastSkillMutex::State(StateVisitor& visit) const {
    visit("iSkillGroupID", iSkillGroupID);
    visit("iCastTime", iCastTime);
    visit("iDuraTime", iDuraTime);
}

void TeamKillActorRecord::Clear() {
    // Saved across the reset, because assigning a fresh record zeroes every field.
    const int buildings = totalDestoryBuildingCnt;
    *this = {};
    totalDestoryBuildingCnt = buildings;
}

void TeamKillActorRecord::State(StateVisitor& visit) const {
    visit("totalKillHeroCnt", totalKillHeroCnt);
    visit("beKillHeroCnt", beKillHeroCnt);
    visit("maxKillHeroCnt", maxKillHeroCnt);
    visit("continueKillHeroCnt", continueKillHeroCnt);
    visit("continueBeKillHeroCnt", continueBeKillHeroCnt);
    visit("lastKillHeroStatus", lastKillHeroStatus);
    visit("legendaryCnt", legendaryCnt);
    visit("totalKillDogfaceCnt", totalKillDogfaceCnt);
    visit("killDogfaceSarquinCnt", killDogfaceSarquinCnt);
    visit("curContinueKillDogfaceCnt", curContinueKillDogfaceCnt);
    visit("lastKillDogfaceTime", lastKillDogfaceTime);
    visit("seriesKillHeroCnt", seriesKillHeroCnt);
    visit("lastKillHeroTime", lastKillHeroTime);
    visit("lastKillHeroTeamType", lastKillHeroTeamType);
    visit("totalDestoryBuildingCnt", totalDestoryBuildingCnt);
}

void BattleTeamBlackboard::OnDestroy() {
    m_TeamCastSkillMutexList.Clear();
}

void BattleTeamBlackboard::UpdateCastSkillMutex() {
    const int now = m_Team->GetBattle()->GetBattleAccuTime();
    // The index moves on only when an entry stays: after RemoveAt() the next entry has moved into
    // the same slot.
    for (int i = 0; i < m_TeamCastSkillMutexList.Count();) {
        const TeamCastSkillMutex& mutex = m_TeamCastSkillMutexList[i];
        if (now - mutex.iCastTime < mutex.iDuraTime)
            ++i;
        else
            m_TeamCastSkillMutexList.RemoveAt(i);
    }
}

void BattleTeamBlackboard::OnAddCastSkillMutex(int skillGroupID, int dura) {
    // Duplicates are not merged, so a group stays locked until the longest of its entries has run
    // out.
    m_TeamCastSkillMutexList.Add({skillGroupID, m_Team->GetBattle()->GetBattleAccuTime(), dura});
}

bool BattleTeamBlackboard::HasAddCastSkillMutex(int skillGroupID) const {
    for (const TeamCastSkillMutex& mutex : m_TeamCastSkillMutexList)
        if (mutex.iSkillGroupID == skillGroupID) return true;
    return false;
}

void BattleTeamBlackboard::OnAddKillActorRecord(BattleActor* killed) {
    TeamKillActorRecord& record = m_TeamKillActorRecord;
    if (!killed->IsHero()) {
        if (killed->IsDogface())
            ++record.totalKillDogfaceCnt;
        else if (killed->IsBuilding())
            ++record.totalDestoryBuildingCnt;
        return;
    }
    ++record.totalKillHeroCnt;
    ++record.continueKillHeroCnt;
    record.continueBeKillHeroCnt = 0;
    record.maxKillHeroCnt = MathUtils::Max(record.maxKillHeroCnt, record.continueKillHeroCnt);

    Battle* battle = m_Team->GetBattle();
    const int now = battle->GetBattleAccuTime();
    const int window =
        battle->GetBattleAuxSystem()->GetBattleAuxGankSystem()->GetKillHeroTimeSetting();
    const int teamType = static_cast<int>(killed->GetTeamType());
    // A gap equal to the window still continues the series. With a window of 10000, kills at 1000
    // (team 1) and 5000 (team 2) extend it; another of team 2 at 6000 leaves the count alone but
    // still restarts the window.
    if (now - record.lastKillHeroTime > window)
        record.seriesKillHeroCnt = 1;
    else if (teamType != record.lastKillHeroTeamType)
        ++record.seriesKillHeroCnt;
    record.lastKillHeroTeamType = teamType;
    record.lastKillHeroTime = now;
}

void BattleTeamBlackboard::OnAddBeKillActorRecord(BattleActor* victim) {
    if (!victim->IsHero()) return;
    TeamKillActorRecord& record = m_TeamKillActorRecord;
    ++record.beKillHeroCnt;
    // Must be read before the two streaks change below. After three kills, the first loss stores
    // 3, the second -1 and the third -2.
    record.lastKillHeroStatus = record.continueKillHeroCnt >= 1 ? record.continueKillHeroCnt
                                                                : -record.continueBeKillHeroCnt;
    record.continueKillHeroCnt = 0;
    ++record.continueBeKillHeroCnt;
}

void BattleTeamBlackboard::State(StateVisitor& visit) const {
    visit("m_TeamCastSkillMutexList", m_TeamCastSkillMutexList);
    visit("m_TeamKillActorRecord", m_TeamKillActorRecord);
    visit("m_ExtraParam1", m_TeamCastSkillRecord.m_ExtraParam1);
}
