#pragma once

#include "battle/Names.h"

/// How screens see a battle. Whoever keeps it longer than the battle lives finds nothing in it.
class BattleExport {
  public:
    /// None while no battle runs.
    static BattleExport* GetInstance();
    /// Of the team that is played here. False for none.
    static bool IsPlayerControl(const BattleActorExport* actor);

    void OnInit(Battle* battle) { m_Battle = battle; }
    void OnUnInit();
    void AddTeam(BattleTeamExport* team) { m_TeamList.Add(team); }

    Battle* GetOwner() const { return m_Battle; }
    const TList<BattleTeamExport*>& GetTeamList() const { return m_TeamList; }
    BattleTeamExport* GetTeam(BattleTeamType teamType) const;
    /// The one that is played here; none when it has gone.
    BattleTeamExport* GetControlBattleTeam() const;

    BattleActorExport* GetControlBattleActor() const;  ///< its hero
    BattleSpawnExport* GetBattleSpawnExport() const;

    /// The enemy nearest to a place that the player touches: his hero attacks it first from now on.
    /// None, and nothing changes, where there is none.
    BattleActorExport* LockTargetByPos(const LogicVector3& lPos);
    void AddBattleEvent(const BattleEventInput& input);

    int GetBattleLevelID() const;
    BattleLevelType GetBattleLevelType() const;
    int GetBattleAccuTime() const;  ///< ms
    int GetCurrentFrame() const;
    int GetFrameDelay() const;  ///< ms of a logic frame
    BATTLEPHASE GetCurBattlePhase() const;
    BattleRusult GetBattleRusult() const;
    bool IsBattleFinished() const;
    bool IsNetMode() const;
    bool IsAudienceMode() const;
    int GetBattleSceneID() const;
    /// The height of the ground.
    int GetMapY(const LogicVector3& pos) const;
    bool GetMapPosNormal(const LogicVector3& pos, LogicVector3& normal) const;
    int GetCarrayDeadBodyCnt(const BattleActorExport* actor) const;

  private:
    Battle* m_Battle = nullptr;
    TList<BattleTeamExport*> m_TeamList;
};
