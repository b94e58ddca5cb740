#pragma once

#include <any>
#include <memory>

#include "battle/core/BattleDispayEventDispatcher.h"
#include "display/Names.h"
#include "ui_framework/UIWindowName.h"

/// One battle on the screen. Each way to play has its own kind; the entry into a battle makes it,
/// calls OnInit() and OnStart(), and OnUninit() before the battle itself goes. Everything else
/// reaches it as the registered dispatcher of the battle.
///
/// The battle may run already: OnStart() shows it as it is.
class BattleSceneDisplay : public BattleDispayEventDispatcher {
  public:
    BattleSceneDisplay();
    ~BattleSceneDisplay() override;

    static BattleSceneDisplay* getInstance() { return m_Inst; }

    using BattleDispayEventDispatcher::OnInit;
    virtual void OnInit(std::shared_ptr<BattleExport> battle);
    virtual void OnStart();
    void OnUninit() override;
    /// Also for an entry that has no display yet.
    static void OnUninitExt();
    /// What a boss has left; also while its window is still being loaded.
    static void AnnounceDrop(const BattleShopDescExport* goods);
    /// Here that of the map, where the scene's row names one.
    virtual void OnDestoryAllBattleWindow();
    virtual void OnChangeControlPlayer(BattleTeamType /*teamType*/) {}
    virtual void OnInitPlayerSettings() {}

    /// The battle is over and what it used has been given back.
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

    // --- what is built ---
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

    // --- what lies on the field, and what is called out ---
    void OnSystemAudioEvent(SystemAudioEvent audioEvent, BattleTeamType team) override;
    void OnShowActorDeadBody(const BattleDeadBodyInfoExport& data) override;
    void ResycleActorDeadBody(int iObjectID) override;
    void OnBattleGankEvent(BattleActorExport* killer, BattleActorExport* beKiller,
                           CSBattleGankKillEvent killEvent, int continueKillHeroCnt,
                           int serieKillHeroCnt) override;
    void OnBatteKillDogfaceEvent(BattleActorExport* killer, BattleActorExport* beKiller,
                                 int continueKillDogfaceCnt) override;

    // --- signals and replies between players; in networked battles the server passes them on ---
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

    // --- its teams and their purse ---
    void OnTeamGoldChange(BattleTeamType teamType, int curGold) override;
    void ShowSkillChooseUI(const TList<SkillSlotParam>& skillSlotParams, bool bBossReward) override;
    void DropGold(int goldCount, const LogicVector3& pos) override;
    void ObtainGoods(const BattleShopDescExport* shopDescExport) override;
    void OnBattleLevelUp(int level) override;
    void OnSkillDurationChange(int skillId, int duation, bool bStartCast, bool bEnd) override;
    void SyncPlayerSetting(BattleTeamType teamType,
                           const BattleEventArgs_TeamSetting& evt) override;
    void SetRefugeTrigger(BattleActorExport* actor, bool trigger) override;

    // --- what skills, buffs and deaths show ---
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

    // --- what is seen ---
    void OnActorVisiableChanged(BattleActorExport* actor, bool visable) override;
    bool GetLodEffectVisable(LODEffectType effectType, BattleActorExport* caster,
                             BattleActorExport* target) override;
    bool IsMapFOWVisiable(const LogicVector3& /*pos*/) override { return true; }
    void MapFowViewChange(MapFogViewType type) override;
    int DrawForShow(int low, int end) override;
    void OnDebugDump(const std::string& strLog) override;

    /// Real seconds that the last picture took.
    static inline float m_LastElaspedTime = 0;

  protected:
    /// What whoever plays has before him; the loading window goes when it is there.
    static void ShowBattleMain(BattleTeamExport* team);
    /// A window without which there is no way on: when it cannot be loaded, the game stands still
    /// and the player is asked.
    static void ShowNeeded(UIWindowName name, const std::any& param);
    /// Who has won, by whose numbers.
    void SetBattleStatistics();
    /// Where no server says what the battle was worth.
    void SetEmptyBattleResultNotify();
    /// The bases of a side that has lost.
    struct LostBases {
        BattleActorExport* standing = nullptr;  // the last one in the order of the teams
        /// The one that fell last. Where all fell at once it is that of the later team, by the
        /// order of their colours.
        BattleActorExport* fallen = nullptr;
        int alive = 0;
    };
    LostBases FindLostBases(BattleRusult result) const;
    /// Leads the player to the base whose loss has decided the battle.
    void ShowLostBase(BattleActorExport* lost, bool bTimeOver);
    /// What lies behind the windows, and the marks on the field.
    static void HideGround();
    /// Those of the side that has given up fall: all of them, or that one.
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
    double m_BattleFinishingStartTime = -1;  // real seconds; -1 while it goes on
    float m_BattleFinishingWaitTime = 0.5f;
    std::shared_ptr<BattleSettleParam> m_BattleSettleParam;
    int surrender_flag = 0;
    bool m_GCFinish = false;
    bool m_bInitPlayerSetttingFinish = false;

  private:
    void OnLoadBattleActorDisplay();
    void ShowActor(BattleActorExport& actor);
    /// What is built into the bases of a team shows on them.
    void TellBases(BattleTeamType teamType, int resID, BattleActorType actorType,
                   void (ActorDisplay::*change)(BattleTeamType)) const;
    /// Whether a message from that team is for whoever plays here.
    bool IsFromOwnSide(BattleTeamType teamType) const;

    static inline BattleSceneDisplay* m_Inst = nullptr;
};
