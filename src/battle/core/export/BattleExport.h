#pragma once

#include <span>
#include <string>

#include "battle/Names.h"

class PVPBattleNetHandler;
class PVPBattleServerReplayHandler;

/// How screens see a battle. Whoever keeps it longer than the battle lives finds nothing in it.
class BattleExport {
  public:
    /// None while no battle runs.
    static BattleExport* GetInstance();

    void OnInit(Battle* battle);
    void OnUnInit();
    Battle* GetOwner() const { return m_Battle; }

    /// Whether a screen may change a battle past its orders: not where a server decides it, nor
    /// where a replay shows it.
    static bool IsOpen(const Battle& battle);
    /// What is bought is no order: elsewhere the shop sells nothing, and need not open.
    bool CanShop() const { return m_Battle && IsOpen(*m_Battle); }

    // --- what is fought, and how it stands; times in ms ---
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
    int GetFrameDelay() const;  ///< how long a logic frame is
    /// None once the battle is gone.
    const CSStatisticsBattle* GetCSStatisticsBattle() const;
    int GetKillStatisticsByType(LegionType legionType, BattleActorType actorType) const;
    int GetOccupationPointHp(LegionType legionType) const;
    void RestartBattle();

    // --- teams and units ---
    void AddTeam(BattleTeamExport* team) { m_TeamList.Add(team); }
    const TList<BattleTeamExport*>& GetTeamList() const { return m_TeamList; }
    BattleTeamExport* GetTeam(BattleTeamType teamType) const;
    BattleTeamExport* GetTeamByPlayerID(int playerID) const;
    /// The one that is played here; none when it has gone.
    BattleTeamExport* GetControlBattleTeam() const;
    static LegionType GetControlLegionType();
    BattleActorExport* GetControlBattleActor() const;  ///< its hero
    /// The heroes of the player's chosen group.
    const TList<BattleActorExport*>& GetControlBattleActors() const;
    /// Of the team that is played here. False for none.
    static bool IsPlayerControl(const BattleActorExport* actor);
    BattleActorExport* GetInst(int iObjectID) const;
    BattleActorExport* GetBattleActorExportByObjId(int targetObjID) const {
        return GetInst(targetObjID);
    }
    /// In the order of the battle's own search. `teamTag` is a TeamLegionType.
    void GetFindRangeActors(TList<BattleActorExport*>& resObjects, const LogicVector3& center,
                            int range, bool enableActorRadius, int myTeamType, int teamTag) const;
    void FindMapActorsByCircularSingle(TList<BattleActorExport*>& resObjects,
                                       const LogicVector3& center, const LogicVector3& centerDir,
                                       int radius, int angleD1, int myTeamType,
                                       LegionType myLegionType,
                                       SkillAtkActorType skillAtkActorType) const;
    int GetRemainRevivalTime(const BattleActorExport* actor) const;  ///< ms
    /// No team is thought stronger than another.
    static bool CompareFightValue(const BattleTeamExport* /*myTeam*/,
                                  const BattleTeamExport* /*friendTeam*/,
                                  const LogicVector3& /*centerPos*/, int /*range*/,
                                  int /*monsterGroupIndex*/) {
        return false;
    }
    /// The player looks at another side; only in recorded battles.
    void OnChangeBattleControlTeam(LegionType oldLegionType, LegionType newLegionType) const;
    /// Of developers: the player's first unit can hardly die. Nothing unless the battle is open.
    void TestChange();

    // --- orders ---
    void AddBattleEvent(const BattleEventInput& input);
    /// Straight into the next frame, whatever team it is for. Nothing unless the battle is open.
    void AddLocalBattleEvent(const BattleEventInput& input);
    /// The enemy nearest to a place that the player touches: his hero attacks it first from now on.
    /// None, and nothing changes, where there is none or the battle is not open.
    BattleActorExport* LockTargetByPos(const LogicVector3& lPos);
    /// Whether the team's order of this kind is still on its way.
    bool IsContainCmd(BattleTeamType teamType, BattleInputCmd cmdId) const;
    /// What an order of the team is about. False, and nothing filled in, when it is over.
    bool GetCmdRuntimeInfo(BattleTeamType teamType, int cmdUID, CmdRuntimeType& type, bool& canShow,
                           LogicVector3& moveTarget, BattleActorExport*& atkTarget,
                           bool& bPlayerOp) const;
    /// The same, for the order that a unit carries out.
    bool GetCmdRuntimeInfoByActorObjId(BattleTeamType teamType, int actorObjId,
                                       CmdRuntimeType& type, bool& canShow,
                                       LogicVector3& moveTarget, BattleActorExport*& atkTarget,
                                       bool& bPlayerOp) const;
    CmdRuntimeType GetCmdRuntimeType(BattleTeamType teamType, int cmdUID) const;
    int GetFormationCellSize() const;
    /// The layout of a group that marches: first those on the ground, then the flyers.
    void CalcFormationPos(int ground_shortCnt, int ground_longCnt, int air_shortCnt,
                          int air_longCnt, BattleFormationRunInfo& info) const;

    // --- skills ---
    /// Those that lie on the ground at this moment. Refilled by the next call.
    const TList<SkillFieldExport*>& GetAllSkillField();
    static bool IsSkillTargetConditions(SkillTargetType skillTargetType,
                                        const BattleActorExport* owner,
                                        const BattleActorExport* target);
    static bool IsSkillCanAtkTargetByActorType(SkillAtkActorType atkActorType,
                                               const BattleActorExport* target,
                                               const MobaSkillExport* mobaSkillExport);
    int GetAramParam(const BattleActorExport* beAttacker, SkillAttackType skillAttackType) const;
    /// What a perk became. False where it is still itself.
    static bool GetReplaceEffectID(int effectId, int& replaceEffectId);

    // --- the ground ---
    /// The height of the ground.
    int GetMapY(const LogicVector3& pos) const;
    int GetCurrentMapPosY(const LogicVector3& position) const { return GetMapY(position); }
    bool GetMapPosNormal(const LogicVector3& pos, LogicVector3& normal) const;
    int GetMapBlockId(const LogicVector3& pos) const;
    SlopType GetCellType(const LogicVector3& pos) const;
    bool GetCellIndexByPos(const LogicVector3& pos, int& cellX, int& cellZ) const;
    LogicVector3 GetCellCenterPos(int cellX, int cellZ) const;
    uint32_t GetCellPassFlag(int CellX, int CellZ, int chRowSize) const;
    /// Only walls count.
    bool HasBlockBetween(const LogicVector3& start, const LogicVector3& end, int crowdSize) const;
    bool IsPostionCanReach(const LogicVector3& pos) const;
    bool CanReachPosAndDir(const LogicVector3& src, const LogicVector3& dst,
                           LogicVector3& canReachPos, LogicVector3& dir,
                           LogicVector3& lineEndPos) const;
    /// A box that units walk around. False, as the next does nothing, unless the battle is open.
    bool AddObstacle(const LogicVector3& center, const LogicVector3& shapSize,
                     const LogicVector3& faceDir, uint32_t& _uid);
    void RemoveObstacle(uint32_t _uid);
    /// Cells that stay free around each building.
    static int GetMaxGapsBetweenBuild();
    /// Not next to the base of any player.
    bool IsCanBuildTower(const LogicVector3& pos) const;
    SpawnBuildRetCode IsCanBuildBuiding(int resID, BattleTeamType teamType,
                                        const LogicVector3& pos) const;

    // --- what stands and lies on it ---
    BattleSpawnExport* GetBattleSpawnExport() const;
    /// ms until a group of the map comes again, and where. False while it lives.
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
    /// Who takes in what the server sends; none in battles without one.
    static PVPBattleNetHandler* GetPVPBattleHandler();
    /// Of a battle that a server's checker computes again; none in all others.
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
    // Lengths; settings of the display
    int GetMySyncPosDistance() const { return m_MySyncPosDistance; }
    int GetOtherSyncPosDistance() const { return m_OtherSyncPosDistance; }
    // What it tells:
    void OnBattleResult(BattleRusult result);
    void SetServersCurrentFrame(int nServerFrame);
    void SetWatchBattleServerEndFrame(int frame);
    void SetBattleID(uint64_t ullBattleID);
    void SetBsRoomID(int roomID);
    void SetGcRoomID(int roomID);
    void SetFrameEventNotify(CSBattleFrameEventNotify* notify);
    void SetAudienceLeaveFlag(bool bExit);
    /// The packet whose orders run in this frame.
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
