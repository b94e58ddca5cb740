#pragma once

#include "battle/Fwd.h"

/// Keeps the team's AI from casting a skill of this group while a unit is casting one.
struct TeamCastSkillMutex {
    int iSkillGroupID = 0;
    int iCastTime = 0;
    int iDuraTime = 0;  ///< ms

    void State(StateVisitor& visit) const;
};

struct TeamKillActorRecord {
    int totalKillHeroCnt = 0;
    int beKillHeroCnt = 0;
    int maxKillHeroCnt = 0;
    int continueKillHeroCnt = 0;    ///< since the team last lost a hero
    int continueBeKillHeroCnt = 0;  ///< heroes lost since it last killed one
    int lastKillHeroStatus = 0;     ///< streak before the last loss; negative: of losses
    int legendaryCnt = 0;
    int totalKillDogfaceCnt = 0;
    int killDogfaceSarquinCnt = 0;
    int curContinueKillDogfaceCnt = 0;
    int lastKillDogfaceTime = 0;
    int seriesKillHeroCnt = 0;  ///< in quick succession, each of another team than the last
    int lastKillHeroTime = 0;
    int lastKillHeroTeamType = 0;
    int totalDestoryBuildingCnt = 0;

    /// Keeps totalDestoryBuildingCnt.
    void Clear();
    void State(StateVisitor& visit) const;
};

struct TeamCastSkillRecord {
    LogicVector3 m_ExtraParam1;  ///< target of the last skill that summoned a scout

    void Clear() { m_ExtraParam1 = {}; }
};

/// What a team's units share: running casts, kills and losses.
class BattleTeamBlackboard {
  public:
    void OnCreate(BattleTeam* team) { m_Team = team; }
    void OnDestroy();

    void UpdateCastSkillMutex();
    void OnFixedUpdate(int /*elapsedTime*/) { UpdateCastSkillMutex(); }
    void OnAddCastSkillMutex(int skillGroupID, int dura);
    bool HasAddCastSkillMutex(int skillGroupID) const;

    void OnAddKillActorRecord(BattleActor* killed);
    void OnAddBeKillActorRecord(BattleActor* victim);
    void AddLegendaryCnt() { ++m_TeamKillActorRecord.legendaryCnt; }
    int GetTotalKillHeroCnt() const { return m_TeamKillActorRecord.totalKillHeroCnt; }
    int GetLastKillHeroStatus() const { return m_TeamKillActorRecord.lastKillHeroStatus; }
    int GetContinueKillHeroCnt() const { return m_TeamKillActorRecord.continueKillHeroCnt; }
    int GetSerieKillHeroCnt() const { return m_TeamKillActorRecord.seriesKillHeroCnt; }
    int GetLegendaryCnt() const { return m_TeamKillActorRecord.legendaryCnt; }
    int GetTotalKillDogfaceCnt() const { return m_TeamKillActorRecord.totalKillDogfaceCnt; }
    int GetContinueKillDogfaceCnt() const {
        return m_TeamKillActorRecord.curContinueKillDogfaceCnt;
    }
    int GetKillDogfaceSarquinCnt() const { return m_TeamKillActorRecord.killDogfaceSarquinCnt; }
    int GetTotalDestoryBuildingCnt() const { return m_TeamKillActorRecord.totalDestoryBuildingCnt; }
    TeamKillActorRecord* GetTeamKillActorRecord() { return &m_TeamKillActorRecord; }

    void OnAddCastSkillExtraPosRecord(const LogicVector3& pos) {
        m_TeamCastSkillRecord.m_ExtraParam1 = pos;
    }
    LogicVector3 GetCastSkillExtraPos() const { return m_TeamCastSkillRecord.m_ExtraParam1; }

    void State(StateVisitor& visit) const;

  private:
    BattleTeam* m_Team = nullptr;
    TList<TeamCastSkillMutex> m_TeamCastSkillMutexList;
    TeamKillActorRecord m_TeamKillActorRecord;
    TeamCastSkillRecord m_TeamCastSkillRecord;
};
