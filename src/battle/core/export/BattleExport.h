#pragma once

#include "battle/Names.h"

// What it reads from its battle without more ado, and what it says once that is gone.
#define BATTLE_READS(READ)                                                                      \
    READ(int, GetBattleServerFrame, GetBattleClock()->GetServersCurrentFrame())                 \
    READ(int, GetBattleServerTime, GetBattleServerTime())                                       \
    READ(int, GetWatchBattleServerEndFrame, GetBattleClock()->GetWatchServerEndFrame())         \
    READ(uint64_t, GetBattleID, GetBattleID())                                                  \
    READ(int, GetVsMode, GetVsMode())                                                           \
    READ(int, GetBsRoomID, GetBsRoomID())                                                       \
    READ(int, GetGcRoomID, GetGcRoomID())                                                       \
    READ(BattleSceneType, GetBattleSceneType, GetBattleSceneType())                             \
    READ(bool, IsReplaysMode, IsReplaysMode())                                                  \
    READ(bool, IsLogicBlock, IsLogicBlock())                                                    \
    READ(bool, IsDisplayBlock, IsDisplayBlock())                                                \
    READ(bool, GetAudienceLeaveFlag, GetAudienceLeaveFlag())                                    \
    READ(const MobaPvpConfig*, GetMobaPvpConfig, GetMobaPvpConfig())                            \
    READ(NightDayType, GetCurNightDayType, GetBattleNightDayMgr()->GetCurNightDayType())        \
    READ(int, GetNightDayDuraTime, GetBattleNightDayMgr()->GetCurDuraTime())                    \
    READ(int, GetLightDayPeriod, GetBattleNightDayMgr()->GetLightDayPeriod())                   \
    READ(bool, GetSalarEclipseTrigger, GetBattleNightDayMgr()->GetSalarEclipseTrigger())        \
    READ(BattleDeadBodyExport*, GetDeadBodyExport, GetBattleDeadBodyMgr()->GetDeadBodyExport()) \
    READ(BattleActorGateExport*, GetBattleActorGateExport,                                      \
         GetGateMgr()->GetBattleActorGateExport())                                              \
    READ(BattleWatchTowerExport*, GetBattleWatchTowerExport,                                    \
         GetWatchTowerMgr()->GetBattleWatchTowerExport())                                       \
    READ(int, GetFormationCellSize, GetMapMgr()->GetCurrentMap()->GetMapCellSize())

/// How screens see a battle. Whoever keeps it longer than the battle lives finds nothing in it.
class BattleExport {
  public:
    /// None while no battle runs.
    static BattleExport* GetInstance();
    /// Of the team that is played here. False for none.
    static bool IsPlayerControl(const BattleActorExport* actor);

    static LegionType GetControlLegionType();
    /// Whether a screen may change a battle past its orders: not where a server decides it, nor
    /// where a replay shows it.
    static bool IsOpen(const Battle& battle);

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
    /// Straight into the next frame, whatever team it is for. Nothing unless the battle is open.
    void AddLocalBattleEvent(const BattleEventInput& input);
    /// Whether the team's order of this kind is still on its way.
    bool IsContainCmd(BattleTeamType teamType, BattleInputCmd cmdId) const;
    /// What an order of the team is about. False, and nothing filled in, when it is over.
    bool GetCmdRuntimeInfo(BattleTeamType teamType, int cmdUID, CmdRuntimeType& type, bool& canShow,
                           LogicVector3& moveTarget, BattleActorExport*& atkTarget,
                           bool& bPlayerOp) const;
    /// The server's word.
    void OnBattleResult(BattleRusult result);
    void RestartBattle();

    BattleTeamExport* GetTeamByPlayerID(int playerID) const;
    BattleActorExport* GetInst(int iObjectID) const;
    int GetRemainRevivalTime(const BattleActorExport* actor) const;  ///< ms
    /// In the order of the battle's own search. `teamTag` is a TeamLegionType.
    void GetFindRangeActors(TList<BattleActorExport*>& resObjects, const LogicVector3& center,
                            int range, bool enableActorRadius, int myTeamType, int teamTag) const;

#define READ(Type, Name, value) Type Name() const;
    BATTLE_READS(READ)
#undef READ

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
    bool IsPostionCanReach(const LogicVector3& pos) const;
    bool CanReachPosAndDir(const LogicVector3& src, const LogicVector3& dst,
                           LogicVector3& canReachPos, LogicVector3& dir,
                           LogicVector3& lineEndPos) const;
    bool GetMapPosNormal(const LogicVector3& pos, LogicVector3& normal) const;
    int GetCarrayDeadBodyCnt(const BattleActorExport* actor) const;

  private:
    Battle* m_Battle = nullptr;
    TList<BattleTeamExport*> m_TeamList;
};
