#pragma once

#include "battle/Fwd.h"

/// The teams of one side. A battle has three legions; the neutral one holds units that belong to
/// neither side. The battle owns the teams.
class BattleLegion {
  public:
    BattleLegion(Battle* battle, LegionType legionType);

    void OnInit() {}
    void OnUnInit();
    void AddTeam(BattleTeam* team);

    void OnFixedUpdate(int elapsedTime);
    void OnFixedFrameEnd();
    void OnBattleStart();
    void RestartBattle();

    /// Adds the living units to the list.
    void GetAllTeamMembers(TList<BattleActor*>& list, BattleActorType type) const;
    /// Overwritten by the next call.
    const TList<BattleActor*>& GetAllTeamMembers(BattleActorType type);
    bool IsTeamAnyBaseAlive() const;
    void OnKillTarget(BattleActor* /*killed*/) {}

    LegionType GetLegionType() const { return m_LegionType; }
    Battle* GetBattle() const { return m_Battle; }
    const TList<BattleTeam*>& GetTeamList() const { return m_BattleTeamList; }
    int GetTeamCount() const { return m_BattleTeamList.Count(); }
    bool IsContainPlayerTeam() const { return m_bContainPlayerTeam; }
    int GetBaseSpawnIndex() const { return m_BaseSpawnIndex; }
    void SetBaseSpawnIndex(int index) { m_BaseSpawnIndex = index; }

    void State(StateVisitor& visit) const;

  private:
    Battle* m_Battle;
    LegionType m_LegionType;
    TList<BattleTeam*> m_BattleTeamList;
    int m_BaseSpawnIndex = 0;
    bool m_bContainPlayerTeam = false;
    TList<BattleActor*> m_TempActorList;
};
