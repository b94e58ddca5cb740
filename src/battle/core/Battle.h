#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "base/UniquePtr.h"
#include "battle/Fwd.h"
#include "battle/core/BattleClock.h"

class RangeRestrainMgr;

/// One battle: its legions, its services and its result. The BattleCore that owns it steps it in
/// logic frames of 100 ms. Subclasses differ in who else takes part. OnFixedUpdate() shows what a
/// frame does, and in which order.
///
/// Lifetime: construct, OnInit(seed), SetCreateParams(), add legions and teams,
/// OnBattleCreateFinished(), OnReadyLoadBatle(), frames, DeInit().
class Battle {
  public:
    /// The map's configuration belongs to the caller and must outlive the battle.
    Battle(int battleSceneID, const MobaPvpConfig* config);
    virtual ~Battle();
    Battle(const Battle&) = delete;
    Battle& operator=(const Battle&) = delete;

    /// Visits all state that is kept from one logic frame to the next.
    virtual void State(StateVisitor& visit) const;

    virtual void OnInit(int iRandSeed);
    virtual void DeInit();
    /// Runs one logic frame.
    virtual void OnFixedUpdate(int delayTime);
    virtual void OnFixedFrameEnd();
    /// Called once per rendered frame, for the display.
    virtual void OnUpdate(float elapsedTime);
    virtual void OnLateUpdate();
    virtual void UpdateBattleFinished() {}
    virtual void OnBattleCreateFinished();
    /// Repeats the loading of OnBattleCreateFinished(), so loading must reset and not create.
    virtual void OnReadyLoadBatle();
    virtual void OnReadyBattle();
    virtual void OnStartBattle();
    virtual void RestartBattle() {}
    virtual void OnFinishBattle(bool bIsReplay);
    virtual void OnPauseBattle();
    virtual void OnResumeBattle();
    /// Only the first result counts.
    virtual void OnBattleResult(BattleRusult result, bool bTimeOver);
    virtual void OnBattleSurrenderNotify(BattleTeamType teamType, int legionType);
    /// True when the result is decided. The battle must still be stepped: it ends 8 s later.
    virtual bool IsBattleFinished() const;
    virtual bool IsNetMode() const { return false; }
    virtual bool IsReplaysMode() const { return false; }
    virtual bool IsReplayNetMode() const { return false; }
    /// True when this device decides what happens, and not a server or a recording.
    bool IsLocal() const { return !IsNetMode() && !IsReplaysMode(); }
    virtual bool IsAudienceMode() const { return false; }
    virtual void SetAudienceLeaveFlag(bool /*bExit*/) {}
    virtual bool GetAudienceLeaveFlag() const { return false; }
    virtual int GetLoginWatchType() const { return 0; }

    BATTLEPHASE GetCurBattlePhase() const { return m_BattlePhase; }
    BattleRusult GetBattleRusult() const { return m_BattleRusult; }
    /// Battle time in ms. All battle rules use this time.
    int GetBattleAccuTime() const { return m_BattleClock ? m_BattleClock->GetCurrentTime() : 0; }
    int GetCurrentFrame() const;
    int GetServersCurrentFrame() const;
    int GetBattleServerTime() const;
    /// Game time in ms at the last rendered frame, for the display. Battle rules must not use it.
    int GetBattleVisualTime() const { return m_VisualTime; }
    void SetBattleVisualTime(int time) { m_VisualTime = time; }
    /// Returns the LegionType that has won; 0 for none.
    int GetWinSide() const;

    void AddLegion(std::unique_ptr<BattleLegion> legion);
    void AddTeam(std::unique_ptr<BattleTeam> team);
    BattleLegion* GetLegion(LegionType legionType) const;
    BattleTeam* GetTeam(BattleTeamType teamType) const;
    BattleTeam* GetTeamByPlayerID(int playerId) const;
    const TList<BattleLegion*>& GetLegionList() const { return m_LegionList; }
    const TList<BattleTeam*>& GetTeamList() const { return m_TeamList; }

    /// Makes the end of the frame check whether the battle is decided.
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
    /// Owned by the creator of the battle, and outlives the battle.
    const BattleCreateParams* GetCreateParams() const { return m_BattleCreateParams; }
    /// Also takes the battle's id from `params`.
    void SetCreateParams(const BattleCreateParams* params);

    int GetBattleSceneID() const { return m_BattleSceneID; }
    const ResMobaSceneDescExport* GetResMobaSceneDesc() const { return m_ResMobaSceneDesc; }
    BattleSceneType GetBattleSceneType() const;
    int GetBattleMaxTime() const;  // ms
    SlopType GetCellType(const LogicVector3& pos) const;

    // --- services, which exist from OnInit() to DeInit(); some subclasses lack some ---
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
    /// Shared, as screens may keep it for longer than a frame.
    const std::shared_ptr<BattleExport>& GetBattleExport() const { return m_BattleExport; }
    BattleNightDayMgr* GetBattleNightDayMgr() const { return m_BattleNightDayMgr.get(); }
    BattleDump* GetBattleDump() const { return m_BattleDump.get(); }
    RangeRestrainMgr* GetRangeRestrainMgr() const { return m_RangeRestrainMgr.get(); }

  protected:
    /// Steps gates, gold mines and watch towers. Stages do not need it.
    virtual void StepMapObjects(int /*delayTime*/) {}
    /// Starts the end of a decided battle. True only in the frame in which the end starts.
    bool EnterFinishing();
    /// Ends the battle m_BattleFinishWaitTime after it was decided.
    void Finish(bool bIsReplay);

    /// How long a decided battle runs on, so that the player sees its end.
    static constexpr int m_BattleFinishWaitTime = 8000;  // ms

    void ReadyLoad();

    UniquePtr<BattleObjectPoolMgr> m_BattleObjectPoolMgr;
    std::shared_ptr<BattleExport> m_BattleExport;
    UniquePtr<BattleUIDGenerate> m_BattleUIDGenerate;
    UniquePtr<BattleClock> m_BattleClock;
    UniquePtr<RandomMgr> m_RandomMger;
    UniquePtr<BattlePhaseMachine> m_BattleStateMachine;
    UniquePtr<BattleMapPathSystem> m_BattleMapPathSystem;
    UniquePtr<BattleMapMgr> m_MapMgr;
    UniquePtr<BattleSpawnMgr> m_BattleSpawnMgr;
    UniquePtr<BattleRevivalMgr> m_MobaRevivalMgr;
    UniquePtr<BattleSpawnEventMgr> m_BattleSpawnEventMgr;
    UniquePtr<BattleDeadEventMgr> m_BattleDeadEventMgr;
    UniquePtr<BattleDeadBodyMgr> m_BattleDeadBodyMgr;
    UniquePtr<DamageCalculator> m_DamageCalc;
    UniquePtr<SkillMgr> m_SkillMgr;
    UniquePtr<ActorMgr> m_ActorMgr;
    UniquePtr<BattleAuxSystem> m_BattleAuxSystem;
    UniquePtr<BattleFormationSystem> m_BattleFormationSystem;
    UniquePtr<BattleEventMgr> m_BattleEventMgr;
    UniquePtr<GoldMineMgr> m_GoldMineMgr;
    UniquePtr<GateMgr> m_GateMgr;
    UniquePtr<WatchTowerMgr> m_WatchTowerMgr;
    UniquePtr<PVPBattleHandler> m_PVPBattleHandler;
    UniquePtr<BattleNightDayMgr> m_BattleNightDayMgr;
    UniquePtr<BattleStatisticsMgr> m_BattleStatistics;
    UniquePtr<RangeRestrainMgr> m_RangeRestrainMgr;
    UniquePtr<BattleDump> m_BattleDump;
    std::vector<std::unique_ptr<BattleLegion>> m_OwnedLegions;
    std::vector<std::unique_ptr<BattleTeam>> m_OwnedTeams;
    TList<BattleLegion*> m_LegionList;
    TList<BattleTeam*> m_TeamList;

    uint64_t m_BattleID = 0;
    BATTLEPHASE m_BattlePhase{};
    BattleRusult m_BattleRusult{};
    const MobaPvpConfig* m_MobaPvpConfig;
    bool m_bLogicBlock = false;    // frames are being caught up
    bool m_bDisplayBlock = false;  // nothing is drawn while catching up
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
