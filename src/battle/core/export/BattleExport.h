#pragma once

#include <span>
#include <string>

#include "battle/Fwd.h"

class PVPBattleNetHandler;
class PVPBattleServerReplayHandler;

/// Facade of a battle for screens. After the battle is gone, functions return empty values.
class BattleExport {
  public:
    /// Null while no battle runs.
    static BattleExport* GetInstance();

    void OnInit(Battle* battle);
    void OnUnInit();
    Battle* GetOwner() const { return m_Battle; }

    /// True when screens may change a battle directly, without an order. Not allowed when a server
    /// decides the battle, or in a replay.
    static bool AllowsDirectChanges(const Battle& battle);
    /// Purchases are not orders, so the shop only works where screens may change the battle.
    bool CanShop() const { return m_Battle && AllowsDirectChanges(*m_Battle); }

    // --- the battle and its state; times in ms ---
    uint64_t GetBattleID() const;
    int GetBattleSceneID() const;
    int GetBattleLevelID() const;
    BattleLevelType GetBattleLevelType() const;
    BattleSceneType GetBattleSceneType() const;
    int GetVsMode() const;
    const MobaPvpConfig* GetMobaPvpConfig() const;
    BATTLEPHASE GetCurBattlePhase() const;
    BattleRusult GetBattleRusult() const;
    bool IsBattleFinished() const;
    int GetBattleAccuTime() const;
    int GetBattleVisualTime() const;
    int GetBattleCountDownTime() const;
    int GetCurrentFrame() const;
    int GetFrameDelay() const;  ///< length of a logic frame
    /// Null once the battle is gone.
    const CSStatisticsBattle* GetCSStatisticsBattle() const;
    int GetKillStatisticsByType(LegionType legionType, BattleActorType actorType) const;
    int GetOccupationPointHp(LegionType legionType) const;
    void RestartBattle();

    // --- teams and units ---
    void AddTeam(BattleTeamExport* team) { m_TeamList.Add(team); }
    const TList<BattleTeamExport*>& GetTeamList() const { return m_TeamList; }
    BattleTeamExport* GetTeam(BattleTeamType teamType) const;
    BattleTeamExport* GetTeamByPlayerID(int playerID) const;
    /// Returns the team that is played on this device; null when it is gone.
    BattleTeamExport* GetControlBattleTeam() const;
    static LegionType GetControlLegionType();
    BattleActorExport* GetControlBattleActor() const;  ///< the hero of that team
    /// Returns the heroes of the player's chosen group.
    const TList<BattleActorExport*>& GetControlBattleActors() const;
    /// True for units of the team that is played on this device. False for null.
    static bool IsPlayerControl(const BattleActorExport* actor);
    BattleActorExport* GetInst(int iObjectID) const;
    BattleActorExport* GetBattleActorExportByObjId(int targetObjID) const {
        return GetInst(targetObjID);
    }
    /// Finds units in the same order as the battle's own search. `teamTag` is a TeamLegionType.
    void GetFindRangeActors(TList<BattleActorExport*>& resObjects, const LogicVector3& center,
                            int range, bool enableActorRadius, int myTeamType, int teamTag) const;
    void FindMapActorsByCircularSingle(TList<BattleActorExport*>& resObjects,
                                       const LogicVector3& center, const LogicVector3& centerDir,
                                       int radius, int angleD1, int myTeamType,
                                       LegionType myLegionType,
                                       SkillAtkActorType skillAtkActorType) const;
    int GetRemainRevivalTime(const BattleActorExport* actor) const;  ///< ms
    /// Always false: teams are not compared.
    static bool CompareFightValue(const BattleTeamExport* /*myTeam*/,
                                  const BattleTeamExport* /*friendTeam*/,
                                  const LogicVector3& /*centerPos*/, int /*range*/,
                                  int /*monsterGroupIndex*/) {
        return false;
    }
    /// Call it when a viewer switches sides. Only has an effect in recorded battles.
    void OnChangeBattleControlTeam(LegionType oldLegionType, LegionType newLegionType) const;
    /// For developers: makes the player's first unit almost immortal. Does nothing unless
    /// AllowsDirectChanges().
    void TestChange();

    // --- orders ---
    void AddBattleEvent(const BattleEventInput& input);
    /// Adds an order of any team to the next frame. Does nothing unless AllowsDirectChanges().
    void AddLocalBattleEvent(const BattleEventInput& input);
    /// Makes the player's hero prefer the enemy nearest to a touched position, or else one in that
    /// direction, and returns it. Returns null when there is none, or screens may not change the
    /// battle.
    BattleActorExport* LockTargetByPos(const LogicVector3& lPos);
    /// True when the player has given such an order since the last command step.
    bool IsContainCmd(BattleTeamType teamType, BattleInputCmd cmdId) const;
    /// Describes an order of the team. False when the order is over or has lost its target.
    bool GetCmdRuntimeInfo(BattleTeamType teamType, int cmdUID, CmdRuntimeType& type, bool& canShow,
                           LogicVector3& moveTarget, BattleActorExport*& atkTarget,
                           bool& bPlayerOp) const;
    /// Describes the order that a unit is carrying out.
    bool GetCmdRuntimeInfoByActorObjId(BattleTeamType teamType, int actorObjId,
                                       CmdRuntimeType& type, bool& canShow,
                                       LogicVector3& moveTarget, BattleActorExport*& atkTarget,
                                       bool& bPlayerOp) const;
    CmdRuntimeType GetCmdRuntimeType(BattleTeamType teamType, int cmdUID) const;
    int GetFormationCellSize() const;
    /// Calculates the formation of a marching group: ground units first, then flyers.
    void CalcFormationPos(int ground_shortCnt, int ground_longCnt, int air_shortCnt,
                          int air_longCnt, BattleFormationRunInfo& info) const;

    // --- skills ---
    /// Returns all active skill fields. The list is refilled by the next call.
    const TList<SkillFieldExport*>& GetAllSkillField();
    static bool IsSkillTargetConditions(SkillTargetType skillTargetType,
                                        const BattleActorExport* owner,
                                        const BattleActorExport* target);
    static bool IsSkillCanAtkTargetByActorType(SkillAtkActorType atkActorType,
                                               const BattleActorExport* target,
                                               const MobaSkillExport* mobaSkillExport);
    int GetAramParam(const BattleActorExport* beAttacker, SkillAttackType skillAttackType) const;
    /// Finds the perk that has replaced another. False when it was not replaced.
    static bool GetReplaceEffectID(int effectId, int& replaceEffectId);

    // --- the ground ---
    /// Returns the height of the ground.
    int GetMapY(const LogicVector3& pos) const;
    int GetCurrentMapPosY(const LogicVector3& position) const { return GetMapY(position); }
    bool GetMapPosNormal(const LogicVector3& pos, LogicVector3& normal) const;
    int GetMapBlockId(const LogicVector3& pos) const;
    SlopType GetCellType(const LogicVector3& pos) const;
    bool GetCellIndexByPos(const LogicVector3& pos, int& cellX, int& cellZ) const;
    LogicVector3 GetCellCenterPos(int cellX, int cellZ) const;
    uint32_t GetCellPassFlag(int CellX, int CellZ, int chRowSize) const;
    /// Always false: see MapAstarFind::HasBlockBetween().
    bool HasBlockBetween(const LogicVector3& start, const LogicVector3& end, int crowdSize) const;
    bool IsPostionCanReach(const LogicVector3& pos) const;
    /// See BattleMap::CanReachPosAndDir().
    bool CanReachPosAndDir(const LogicVector3& src, const LogicVector3& dst,
                           LogicVector3& canReachPos, LogicVector3& dir,
                           LogicVector3& lineEndPos) const;
    /// Adds a box that units walk around, on a map with a navigation mesh: no battle has one. Both
    /// functions do nothing unless screens may change the battle.
    bool AddObstacle(const LogicVector3& center, const LogicVector3& shapSize,
                     const LogicVector3& faceDir, uint32_t& _uid);
    void RemoveObstacle(uint32_t _uid);
    /// Cells that stay free around each building.
    static int GetMaxGapsBetweenBuild();
    /// False next to the base of a player.
    bool IsCanBuildTower(const LogicVector3& pos) const;
    SpawnBuildRetCode IsCanBuildBuiding(int resID, BattleTeamType teamType,
                                        const LogicVector3& pos) const;

    // --- objects on the map ---
    BattleSpawnExport* GetBattleSpawnExport() const;
    /// Returns in how many ms a group of the map respawns, and where. False while it is alive.
    bool GetSpawnMgrRemainTime(BattleTeamType teamType, GroupDescType type, int& remainTime,
                               LogicVector3& centerPos) const;
    /// No map of the game has mines.
    BattleGodMineExport* GetBattleGodMineExport() const { return nullptr; }
    const TList<GoldMineRunConfig*>* GetGlodMineRunConfig() const;
    BattleActorGateExport* GetBattleActorGateExport() const;
    BattleWatchTowerExport* GetBattleWatchTowerExport() const;
    BattleDeadBodyExport* GetDeadBodyExport() const;
    int GetCarrayDeadBodyCnt(const BattleActorExport* actor) const;
    int GetRegionActorDeadBodyCount(const LogicVector3& center, int radius,
                                    LegionType legionType) const;

    // --- day, night and fog; times in ms ---
    NightDayType GetCurNightDayType() const;
    int GetNightDayDuraTime() const;
    int GetLightDayPeriod() const;
    bool GetSalarEclipseTrigger() const;
    int GetSalarEclipseStartTime() const;
    int GetSalarEclipseTotleTime() const;
    bool GetNeedOpenMapFog() const;
    std::string GetMapFogFile() const;
    MapFogViewType GetMapFogViewType() const;
    void SetMapFogViewType(MapFogViewType type);
    int GetHideInFogDelayTime() const { return m_HideInFogDelayTime; }

    // --- the network ---
    bool IsNetMode() const;
    bool IsReplaysMode() const;
    bool IsAudienceMode() const;
    bool IsLogicBlock() const;
    bool IsDisplayBlock() const;
    static BattleCoreRunStatus GetBattleCoreRunStatus();
    /// Returns the receiver of the server's frames; null in battles without a server.
    static PVPBattleNetHandler* GetPVPBattleHandler();
    /// Null unless a server's checker recomputes the battle.
    PVPBattleServerReplayHandler* GetBattleServerReplayHandler() const;
    std::span<const uint8_t> GetBattleLastMd5() const;
    int GetBattleServerFrame() const;
    int GetBattleServerTime() const;
    int GetWatchBattleServerEndFrame() const;
    int GetWatchBattleServerEndTime() const;
    int GetLoginWatchType() const;
    bool GetAudienceLeaveFlag() const;
    CSBattleFrameEventNotify* GetFrameEventNotify() const;
    int GetBsRoomID() const;
    int GetGcRoomID() const;
    // Distances for the display
    int GetMySyncPosDistance() const { return m_MySyncPosDistance; }
    int GetOtherSyncPosDistance() const { return m_OtherSyncPosDistance; }
    // Values passed on to the battle
    void OnBattleResult(BattleRusult result);
    void SetServersCurrentFrame(int nServerFrame);
    void SetWatchBattleServerEndFrame(int frame);
    void SetBattleID(uint64_t ullBattleID);
    void SetBsRoomID(int roomID);
    void SetGcRoomID(int roomID);
    void SetFrameEventNotify(CSBattleFrameEventNotify* notify);
    void SetAudienceLeaveFlag(bool bExit);
    /// Called with the packet whose orders run in this frame.
    void SetNetPacketProto(int frame, std::span<const uint8_t> packet) const;

  private:
    const MapAstarFind* Cells() const;

    Battle* m_Battle = nullptr;
    TList<BattleTeamExport*> m_TeamList;
    TList<SkillFieldExport*> m_SkillFieldList;
    int m_MySyncPosDistance = 60000;
    int m_OtherSyncPosDistance = 30000;
    int m_HideInFogDelayTime = 0;
};
