#pragma once

#include "battle/Names.h"

/// How screens see a battle. Whoever keeps it longer than the battle lives finds nothing in it.
class BattleExport {
  public:
    /// None while no battle runs.
    static BattleExport* GetInstance();

    void OnInit(Battle* battle) { m_Battle = battle; }
    void OnUnInit();
    void AddTeam(BattleTeamExport* team) { m_TeamList.Add(team); }

    Battle* GetOwner() const { return m_Battle; }
    const TList<BattleTeamExport*>& GetTeamList() const { return m_TeamList; }

  private:
    Battle* m_Battle = nullptr;
    TList<BattleTeamExport*> m_TeamList;
};
