#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "base/OwnPart.h"
#include "battle/Names.h"
#include "battle/core/BattleClock.h"

class RangeRestrainMgr;

/// One battle: its legions, its services and its result. Stepped in logic frames of 100 ms by a
/// BattleCore, which owns it; the variants differ in who else takes part. What a frame does, in
/// which order, stands in OnFixedUpdate().
///
/// Life: construct, OnInit(seed), SetCreateParams(), legions and teams are added,
/// OnBattleCreateFinished(), OnReadyLoadBatle(), frames, DeInit().
class Battle {
  public:
    /// The map's configuration belongs to the caller and outlives the battle.
    Battle(int battleSceneID, const MobaPvpConfig* config);
    virtual ~Battle();
    Battle(const Battle&) = delete;
    Battle& operator=(const Battle&) = delete;

    /// All that is kept from one logic frame to the next.
    virtual void State(StateVisitor& visit) const;

    virtual void OnInit(int iRandSeed);
    virtual void DeInit();
    /// One logic frame.
    virtual void OnFixedUpdate(int delayTime);
    virtual void OnFixedFrameEnd();
    /// Once a picture, for the display. The times come from whoever steps the battle.
    virtual void OnUpdate(float elapsedTime);
    virtual void OnLateUpdate();
    virtual void UpdateBattleFinished() {}
    virtual void OnBattleCreateFinished();
    /// Runs twice for each battle: whatever it calls sets anew and creates nothing.
    virtual void OnReadyLoadBatle();
    virtual void OnReadyBattle();
    virtual void OnStartBattle();
    virtual void RestartBattle() {}
    virtual void OnFinishBattle(bool bIsReplay);
    virtual void OnPauseBattle();
    virtual void OnResumeBattle();
    /// The first result counts.
    virtual void OnBattleResult(BattleRusult result, bool bTimeOver);
    virtual void OnBattleSurrenderNotify(BattleTeamType teamType, int legionType);
    /// The result is decided. The battle goes on for another 8 s: nobody may stop stepping it.
    virtual bool IsBattleFinished() const;
    virtual bool IsNetMode() const { return false; }
    virtual bool IsReplaysMode() const { return false; }
    virtual bool IsReplayNetMode() const { return false; }
    /// What this device wants happens. Elsewhere a server decides, or all has been decided already.
    bool IsLocal() const { return !IsNetMode() && !IsReplaysMode(); }
    virtual bool IsAudienceMode() const { return false; }
    virtual void SetAudienceLeaveFlag(bool /*bExit*/) {}
    virtual bool GetAudienceLeaveFlag() const { return false; }
    virtual int GetLoginWatchType() const { return 0; }

    BATTLEPHASE GetCurBattlePhase() const { return m_BattlePhase; }
    BattleRusult GetBattleRusult() const { return m_BattleRusult; }
    /// Time of the battle in ms. Every rule of the battle that knows a time takes this one.
    int GetBattleAccuTime() const { return m_BattleClock ? m_BattleClock->GetCurrentTime() : 0; }
    int GetCurrentFrame() const;
    int GetServersCurrentFrame() const;
    int GetBattleServerTime() const;
    /// ms of game time at the last picture, told by whoever draws it. No rule may ask.
    int GetBattleVisualTime() const { return m_VisualTime; }
    void SetBattleVisualTime(int time) { m_VisualTime = time; }
    /// The LegionType that has won; 0 for none.
    int GetWinSide() const;

    void AddLegion(std::unique_ptr<BattleLegion> legion);
    void AddTeam(std::unique_ptr<BattleTeam> team);
    BattleLegion* GetLegion(LegionType legionType) const;
    BattleTeam* GetTeam(BattleTeamType teamType) const;
    BattleTeam* GetTeamByPlayerID(int playerId) const;
    const TList<BattleLegion*>& GetLegionList() const { return m_LegionList; }
    const TList<BattleTeam*>& GetTeamList() const { return m_TeamList; }

    /// The result may have changed.
    void OnActorDie() { m_BCheckResult = true; }
    void CheckPVCBattleTimeout();
    void CheckBattleTimeout() {}

    bool IsLogicBlock() const { return m_bLogicBlock; }
    void SetLogicBlock(bool bBlock) { m_bLogicBlock = bBlock; }
    bool IsDisplayBlock() const { return m_bDisplayBlock; }
    void SetDisplayBlock(bool bBlock) { m_bDisplayBlock = bBlock; }
    bool IsEnableAutoBattle() const { return m_EnableAutoBattle; }
    void EnableAutoBattle(bool bEnable) { m_EnableAutoBattle = bEnable; }
    uint64_t GetBattleID() const { return m_BattleID; }
    void SetBattleID(uint64_t battleID) { m_BattleID = battleID; }
    int GetBsRoomID() const { return m_nBsRoomID; }
    void SetBsRoomID(int roomID) { m_nBsRoomID = roomID; }
    int GetGcRoomID() const { return m_nGcRoomID; }
    void SetGcRoomID(int roomID) { m_nGcRoomID = roomID; }
    int GetVsMode() const { return m_vsMode; }
    void SetVsMode(int vsMode) { m_vsMode = vsMode; }
    CSBattleFrameEventNotify* GetFrameEventNotify() const { return m_FrameEventNotify; }
    void SetFrameEventNotify(CSBattleFrameEventNotify* notify) { m_FrameEventNotify = notify; }
    /// Belongs to whoever created the battle, and outlives it.
    const BattleCreateParams* GetCreateParams() const { return m_BattleCreateParams; }
    /// Takes the battle's id from it, too.
    void SetCreateParams(const BattleCreateParams* params);

    int GetBattleSceneID() const { return m_BattleSceneID; }
    const ResMobaSceneDescExport* GetResMobaSceneDesc() const { return m_ResMobaSceneDesc; }
    BattleSceneType GetBattleSceneType() const;
    int GetBattleMaxTime() const;
    SlopType GetCellType(const LogicVector3& pos) const;

    // --- services; each is there from OnInit() to DeInit(), and some variants lack some ---
    BattleClock* GetBattleClock() const { return m_BattleClock.get(); }
    BattleMapPathSystem* GetBattleMapPathSystem() const { return m_BattleMapPathSystem.get(); }
    BattleUIDGenerate* GetBattleUIDGenerate() const { return m_BattleUIDGenerate.get(); }
    RandomMgr* GetRandomMger() const { return m_RandomMger.get(); }
    BattleMapMgr* GetMapMgr() const { return m_MapMgr.get(); }
    BattleSpawnMgr* GetBattleSpawnMgr() const { return m_BattleSpawnMgr.get(); }
    BattleRevivalMgr* GetMobaRevivalMgr() const { return m_MobaRevivalMgr.get(); }
    BattleDeadBodyMgr* GetBattleDeadBodyMgr() const { return m_BattleDeadBodyMgr.get(); }
    BattleDeadEventMgr* GetBattleDeadEventMgr() const { return m_BattleDeadEventMgr.get(); }
    const MobaPvpConfig* GetMobaPvpConfig() const { return m_MobaPvpConfig; }
    SkillMgr* GetSkillMgr() const { return m_SkillMgr.get(); }
    ActorMgr* GetActorMgr() const { return m_ActorMgr.get(); }
    DamageCalculator* GetDamageCalculator() const { return m_DamageCalc.get(); }
    BattleAuxSystem* GetBattleAuxSystem() const { return m_BattleAuxSystem.get(); }
    BattleStatisticsMgr* GetBattleStatisticsMgr() const { return m_BattleStatistics.get(); }
    BattleFormationSystem* GetBattleFormationSystem() const {
        return m_BattleFormationSystem.get();
    }
    GoldMineMgr* GetGoldMineMgr() const { return m_GoldMineMgr.get(); }
    GateMgr* GetGateMgr() const { return m_GateMgr.get(); }
    WatchTowerMgr* GetWatchTowerMgr() const { return m_WatchTowerMgr.get(); }
    BattleEventMgr* GetBattleEventMgr() const { return m_BattleEventMgr.get(); }
    PVPBattleHandler* GetPVPBattleHandler() const { return m_PVPBattleHandler.get(); }
    /// Shared with screens that keep it longer than a frame.
    const std::shared_ptr<BattleExport>& GetBattleExport() const { return m_BattleExport; }
    BattleNightDayMgr* GetBattleNightDayMgr() const { return m_BattleNightDayMgr.get(); }
    BattleDump* GetBattleDump() const { return m_BattleDump.get(); }
    RangeRestrainMgr* GetRangeRestrainMgr() const { return m_RangeRestrainMgr.get(); }

  protected:
    /// Gates, mines and towers, which stages do not step.
    virtual void StepMapObjects(int /*delayTime*/) {}
    /// True in the one frame in which a decided battle begins to end.
    bool EnterFinishing();
    /// Ends the battle when it has run on for long enough.
    void Finish(bool bIsReplay);

    /// Between the decision and the end the battle runs on, so that the end can be seen.
    static constexpr int m_BattleFinishWaitTime = 8000;  // ms

    void ReadyLoad();

    OwnPart<BattleObjectPoolMgr> m_BattleObjectPoolMgr;
    std::shared_ptr<BattleExport> m_BattleExport;
    OwnPart<BattleUIDGenerate> m_BattleUIDGenerate;
    OwnPart<BattleClock> m_BattleClock;
    OwnPart<RandomMgr> m_RandomMger;
    OwnPart<BattlePhaseMachine> m_BattleStateMachine;
    OwnPart<BattleMapPathSystem> m_BattleMapPathSystem;
    OwnPart<BattleMapMgr> m_MapMgr;
    OwnPart<BattleSpawnMgr> m_BattleSpawnMgr;
    OwnPart<BattleRevivalMgr> m_MobaRevivalMgr;
    OwnPart<BattleSpawnEventMgr> m_BattleSpawnEventMgr;
    OwnPart<BattleDeadEventMgr> m_BattleDeadEventMgr;
    OwnPart<BattleDeadBodyMgr> m_BattleDeadBodyMgr;
    OwnPart<DamageCalculator> m_DamageCalc;
    OwnPart<SkillMgr> m_SkillMgr;
    OwnPart<ActorMgr> m_ActorMgr;
    OwnPart<BattleAuxSystem> m_BattleAuxSystem;
    OwnPart<BattleFormationSystem> m_BattleFormationSystem;
    OwnPart<BattleEventMgr> m_BattleEventMgr;
    OwnPart<GoldMineMgr> m_GoldMineMgr;
    OwnPart<GateMgr> m_GateMgr;
    OwnPart<WatchTowerMgr> m_WatchTowerMgr;
    OwnPart<PVPBattleHandler> m_PVPBattleHandler;
    OwnPart<BattleNightDayMgr> m_BattleNightDayMgr;
    OwnPart<BattleStatisticsMgr> m_BattleStatistics;
    OwnPart<RangeRestrainMgr> m_RangeRestrainMgr;
    OwnPart<BattleDump> m_BattleDump;
    std::vector<std::unique_ptr<BattleLegion>> m_OwnLegions;
    std::vector<std::unique_ptr<BattleTeam>> m_OwnTeams;
    TList<BattleLegion*> m_LegionList;
    TList<BattleTeam*> m_TeamList;

    uint64_t m_BattleID = 0;
    BATTLEPHASE m_BattlePhase{};
    BattleRusult m_BattleRusult{};
    const MobaPvpConfig* m_MobaPvpConfig;
    bool m_bLogicBlock = false;    // frames are being caught up
    bool m_bDisplayBlock = false;  // nothing is drawn meanwhile
    int m_BattleFinishStartTime = 0;
    int m_VisualTime = 0;
    bool m_EnableAutoBattle = false;
    int m_BattleSceneID;
    const ResMobaSceneDescExport* m_ResMobaSceneDesc = nullptr;
    CSBattleFrameEventNotify* m_FrameEventNotify = nullptr;
    const BattleCreateParams* m_BattleCreateParams = nullptr;
    int m_nBsRoomID = 0, m_nGcRoomID = 0;
    int m_vsMode = 0;
    bool m_BCheckResult = false;
};
