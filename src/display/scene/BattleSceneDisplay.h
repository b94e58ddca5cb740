#pragma once

#include <any>
#include <memory>

#include "battle/core/BattleDispayEventDispatcher.h"
#include "display/Fwd.h"
#include "ui_framework/UIWindowName.h"

/// Displays one battle. There is a subclass for each game mode. The GameSceneBattleEnter creates
/// it, calls OnInit() and OnStart(), and calls OnUninit() before the battle is destroyed. All other
/// calls come from the battle, whose event dispatcher it is.
///
/// The battle may already be running: OnStart() then shows its current state.
class BattleSceneDisplay : public BattleDispayEventDispatcher {
  public:
    BattleSceneDisplay();
    ~BattleSceneDisplay() override;

    static BattleSceneDisplay* getInstance() { return m_Inst; }

    using BattleDispayEventDispatcher::OnInit;
    virtual void OnInit(std::shared_ptr<BattleExport> battle);
    virtual void OnStart();
    void OnUninit() override;
    /// Also works without a display.
    static void OnUninitExt();
    /// Announces the reward that a boss has dropped, once the window for it is loaded.
    static void AnnounceDrop(const BattleShopDescExport* goods);
    /// Destroys the battle's windows: here only the mini-map, if the scene has one.
    virtual void OnDestoryAllBattleWindow();
    virtual void OnChangeControlPlayer(BattleTeamType /*teamType*/) {}
    virtual void OnInitPlayerSettings() {}

    /// True when the battle is over and its resources are released.
    bool GetGCFinish() const { return m_GCFinish; }

    void OnFixedUpdate(int delayTime) override;
    void OnUpdate(float elaspedTime) override;
    void OnLateUpdate() override;

    // --- battle flow ---
    void OnBattleResult(BattleRusult result, bool bTimeOver) override;
    void OnBattleNotMatch(bool IsBattleNotMatch) override;
    void OnBattleFinishing() override;
    void OnBattleFinished() override;
    void OnBattleFinishReq() override;

    // --- construction ---
    void HideDelayBuildTower(engine::Object* go) override;
    void OnBuildWait(BattleActorExport* actor) override;
    void OnBuildStart(BattleActorExport* actor, int iCostTime) override;
    void OnBuildCancel(BattleActorExport* actor) override;
    void OnBuildFinished(BattleActorExport* actor, bool bBuild) override;
    void OnTeamConstructActorCancel(BattleTeamType teamType, BattleTeamGroupType teamGroupType,
                                    int index, int resId) override;
    void OnTeamUpdateActorTechStart(BattleTeamType teamType, int resID, int techID,
                                    BattleActorType actorType, int iNeedTime) override;
    void OnTeamUpdateActorTechCancel(BattleTeamType teamType, int resID, int techID,
                                     BattleActorType actorType) override;
    void OnTeamUpdateActorTechFinished(BattleTeamType teamType, int resID, int techID,
                                       BattleActorType actorType) override;

    // --- bodies, warnings and kills ---
    void OnSystemAudioEvent(SystemAudioEvent audioEvent, BattleTeamType team) override;
    void OnShowActorDeadBody(const BattleDeadBodyInfoExport& data) override;
    void ResycleActorDeadBody(int iObjectID) override;
    void OnBattleGankEvent(BattleActorExport* killer, BattleActorExport* beKiller,
                           CSBattleGankKillEvent killEvent, int continueKillHeroCnt,
                           int serieKillHeroCnt) override;
    void OnBatteKillDogfaceEvent(BattleActorExport* killer, BattleActorExport* beKiller,
                                 int continueKillDogfaceCnt) override;

    // --- signals and replies between players; the server forwards them in networked battles ---
    void OnNetEventMinimapEvent(BattleTeamType teamType, CSMiniMapEvent eventType,
                                const LogicVector3& pos, bool bReplay, int replyCode,
                                bool bPlayEffect) override;
    void OnLocalEventShortSignalEvent(int eventId, const std::string& extraStr,
                                      const std::string& iconPath, const LogicVector3& position,
                                      bool bReplay) override;
    void OnNetEventShortSignalEvent(int eventId, BattleTeamType teamType,
                                    const std::string& extraStr, const std::string& iconPath,
                                    const LogicVector3& position, bool bReplay) override;
    void OnShortSignalEvent(int eventId, BattleTeamType teamType, const std::string& extraStr,
                            const std::string& iconPath, const LogicVector3& position,
                            bool bReplay) override;
    void OnLocalBattleReportEvent(BattleTeamType teamType, int reportID, int reply,
                                  CSBattleEventType eventType) override;
    void OnNetBattleReportEvent(BattleTeamType teamType, int reportID, int reply) override;
    void OnBattleReportEvent(BattleTeamType teamType, int reportID, int reply) override;

    // --- teams and gold ---
    void OnTeamGoldChange(BattleTeamType teamType, int curGold) override;
    void ShowSkillChooseUI(const TList<SkillSlotParam>& skillSlotParams, bool bBossReward) override;
    void DropGold(int goldCount, const LogicVector3& pos) override;
    void ObtainGoods(const BattleShopDescExport* shopDescExport) override;
    void OnBattleLevelUp(int level) override;
    void OnSkillDurationChange(int skillId, int duation, bool bStartCast, bool bEnd) override;
    void SyncPlayerSetting(BattleTeamType teamType,
                           const BattleEventArgs_TeamSetting& evt) override;
    void SetRefugeTrigger(BattleActorExport* actor, bool trigger) override;

    // --- effects of skills, buffs and deaths ---
    int ExecuteBattleDispayFlow(const std::string& flow, const RuntimeFlowParam& param) override;
    void StopBattleDispayFlow(int seqIndex) override;
    int ExecuteDisplayFlow(const RTFlowDisplayCmdInput& input) override;
    void DisplayFlowParam_Variation(int id, const RTFlowDisplayCmdArgs& arg) override;
    void StopDisplayFlow(int id) override;
    void SendDisplayFlowParam_RectRayNode(int id, const LogicVector3& curDir) override;
    void SendDisplayFlowParam_ExorcismNode(int id, const LogicVector3& startPos,
                                           const LogicVector3& targetPos1, int inc1, int flyTime1,
                                           const LogicVector3& targetPos2, int inc2, int flyTime2,
                                           bool bFlyback) override;
    void SendDisplayFlowParam_ReboundNode(int id, BattleActorExport* startActor,
                                          BattleActorExport* endActor, int flyTime) override;
    void SendDisplayFlowParam_MoveCameraNode(int id, const MoveCameraArgs& args) override;
    void SendDisplayFlowParam_EmissionFlueEffectNode(int id, int mode, int flyTime,
                                                     const LogicVector3& targetPos) override;
    void SendDisplayFlowParam_WolfRiderHookNode(int id, const LogicVector3& backStartPos,
                                                const LogicVector3& backTargetPos,
                                                int backFlyTime) override;
    void SendDisplayFlowParam_SpeedMoveNode(int id, const LogicVector3& startPos,
                                            const LogicVector3& endPos) override;
    void SendDisplayFlowParam_AreaTrapNode(int id, int scale) override;

    // --- visibility ---
    void OnActorVisiableChanged(BattleActorExport* actor, bool visable) override;
    bool GetLodEffectVisable(LODEffectType effectType, BattleActorExport* caster,
                             BattleActorExport* target) override;
    bool IsMapFOWVisiable(const LogicVector3& /*pos*/) override { return true; }
    void MapFowViewChange(MapFogViewType type) override;
    int RandomForDisplay(int low, int end) override;
    void OnDebugDump(const std::string& strLog) override;

    /// Real seconds that the last OnUpdate() took, for developers.
    static inline float m_LastElaspedTime = 0;

  protected:
    /// Called in every frame and step. Shows the result once the battle is over.
    virtual void UpdateBattleFinishUI() = 0;
    /// Opens the main battle window.
    static void ShowBattleMain(BattleTeamExport* team);
    /// Opens a window that the player cannot do without, and then closes the loading window. If it
    /// cannot be loaded, pauses the game and asks the player what to do.
    static void ShowRequiredWindow(UIWindowName name, const std::any& param);
    /// Stores the result and the statistics of the battle.
    void SetBattleStatistics();
    /// Creates a result without rewards, for battles without a server's result.
    void SetEmptyBattleResultNotify();
    /// The bases of the losing side.
    struct LostBases {
        BattleActorExport* standing = nullptr;  // the last surviving base, in team order
        /// The base that fell last. If all fell at once, the one of the later team, by team colour.
        BattleActorExport* fallen = nullptr;
        int alive = 0;
    };
    LostBases FindLostBases(BattleRusult result) const;
    /// Moves the camera to the base whose loss has decided the battle.
    void ShowLostBase(BattleActorExport* lost, bool bTimeOver);
    /// Hides the canvas behind the windows, with the head bars, and the marks on the ground.
    static void HideGround();
    /// Plays the fall of the bases that have surrendered: all of them, or only `only`.
    void ShowSurrender(const BattleActorExport* only = nullptr);

    std::shared_ptr<BattleExport> m_BattleExport;
    std::unique_ptr<ActorDisplayMgr> m_ActorDisplayMgr;
    std::unique_ptr<DisplayFlowMgr> mDisplayFlowMgr;
    std::unique_ptr<RuntimeFlowDisplayMgr> m_RuntimeFlowDisplayMgr;
    std::unique_ptr<BattleDisplayLOD> m_BattleDisplayLOD;
    std::unique_ptr<BattleSceneAudio> m_BattleSceneAudio;
    std::unique_ptr<BattleSceneTowerDisplay> m_BattleExportSceneTowerDisplay;
    std::unique_ptr<BattleDeadBodyDisplayMgr> m_BattleDeadBodyDisplayMgr;
    std::unique_ptr<BattleSpawnWarning> m_BattleSpawnWarning;
    double m_BattleFinishingStartTime = -1;  // real seconds; -1 while the battle is running
    float m_BattleFinishingWaitTime = 0.5f;
    std::shared_ptr<BattleSettleParam> m_BattleSettleParam;
    int surrender_flag = 0;
    bool m_GCFinish = false;
    bool m_bInitPlayerSetttingFinish = false;

  private:
    void OnSurrenderResult(int legionType);
    void OnLoadBattleActorDisplay();
    void ShowActor(BattleActorExport& actor);
    /// Tells the displays of a team's bases about a change in construction.
    void NotifyBases(BattleTeamType teamType, int resID, BattleActorType actorType,
                     void (ActorDisplay::*change)(BattleTeamType)) const;
    /// True when a message from that team concerns the player.
    bool IsFromOwnSide(BattleTeamType teamType) const;

    static inline BattleSceneDisplay* m_Inst = nullptr;
};
