#pragma once

#include <string>

#include "battle/Fwd.h"

class FogActorDisplayBase;
enum class SystemAudioEvent : int32_t;
enum class TechLevelSubType : int32_t;
struct BattleBuildTowerParam;
struct BattleEventArgs_TeamSetting;
struct CaptureSkillWatchTowerInfoValue;
struct CaptureWatchTowerInfoValue;
struct MoveCameraArgs;
struct RTFlowDisplayCmdArgs;
struct RTFlowDisplayCmdInput;
struct SkillSlotParam;
namespace engine {
class Object;
struct Vec3;
}  // namespace engine

/// Receives the events of a battle for the display. This base class does nothing: a battle runs the
/// same without a display, and no return value here may influence it.
class BattleDispayEventDispatcher {
  public:
    virtual ~BattleDispayEventDispatcher() = default;

    // --- lifecycle and frame steps ---
    virtual void OnInit(BattleExport* /*battle*/) {}
    virtual void OnUninit() {}
    virtual void OnFixedUpdate(int /*delayTime*/) {}
    virtual void OnUpdate(float /*elaspedTime*/) {}
    virtual void OnLateUpdate() {}

    // --- battle flow ---
    virtual void OnBattleStart() {}
    virtual void OnBattleResult(BattleRusult /*result*/, bool /*bTimeOver*/) {}
    virtual void OnBattleSurrenderNotify(BattleTeamType /*teamType*/, int /*legionType*/) {}
    virtual void OnBattleNotMatch(bool /*IsBattleNotMatch*/) {}
    virtual void OnBattleFinishing() {}
    virtual void OnBattleFinished() {}
    virtual void OnBattleFinishReq() {}

    // --- build UI and construction sites ---
    virtual void OnShowBuildUI(const BattleBuildTowerParam& /*param*/) {}
    virtual void SetBuildTowerUIColorRed() {}
    virtual void SetBuildTowerUIColorDefault() {}
    virtual void HideBuildUI() {}
    virtual void ShowBuildGoldMineUI(int /*index*/, const engine::Vec3& /*pos*/) {}
    virtual void HideBuildGoldMineUI(int /*index*/) {}
    virtual void ShowCancelBuildIngUI_GodMine(int /*index*/, BattleActorExport* /*actor*/) {}
    virtual void HideCancelBuildIngUI_GodMine(int /*index*/) {}
    virtual void ShowCancelBuildIngUI_Tower(int /*index*/, BattleActorExport* /*actor*/) {}
    virtual void HideCancelBuildIngUI_Tower(int /*index*/) {}
    virtual bool ShowDelayBuildTower(const LogicVector3& /*pos*/, const LogicVector3& /*forward*/,
                                     int /*resID*/, const std::string& /*strEffectPath*/) {
        return false;
    }
    virtual void HideDelayBuildTower(engine::Object* /*go*/) {}
    virtual void OnBuildWait(BattleActorExport* /*actor*/) {}
    virtual void OnBuildStart(BattleActorExport* /*actor*/, int /*iCostTime*/) {}
    virtual void OnBuildCancel(BattleActorExport* /*actor*/) {}
    virtual void OnBuildFinished(BattleActorExport* /*actor*/, bool /*bBuild*/) {}

    // --- team commands and control ---
    virtual void OnSwitchTeamGroup(BattleTeamType /*teamType*/) {}
    virtual void ShowAssemblyFlag(BattleTeamType /*teamType*/,
                                  BattleTeamGroupType /*teamGroupType*/,
                                  const LogicVector3& /*pos*/, bool /*bShow*/) {}
    virtual void ShowClickPosEffect(BattleTeamType /*teamType*/, const LogicVector3& /*pos*/,
                                    bool /*isAFloor*/) {}
    virtual void OnChangeCtrlActor(BattleTeamType /*teamType*/,
                                   const TList<BattleActorExport*>& /*actorList*/,
                                   bool /*bShowEffect*/) {}
    virtual void OnCmdRuntimeStart(BattleTeamType /*teamType*/, int /*cmdUID*/) {}
    virtual void OnCmdRuntimeEnd(BattleTeamType /*teamType*/, int /*cmdUID*/) {}
    virtual void OnCarryLoadActorChange(BattleActorExport* /*actor*/, int /*cnt*/,
                                        int /*iMaxCnt*/) {}

    // --- scene events ---
    virtual void OnSystemAudioEvent(SystemAudioEvent /*audioEvent*/, BattleTeamType /*team*/) {}
    virtual void OnShowActorDeadBody(const BattleDeadBodyInfoExport& /*data*/) {}
    virtual void ResycleActorDeadBody(int /*iObjectID*/) {}
    virtual void PlaySpyFlow(BattleTeamType /*teamType*/, const LogicVector3& /*pos*/) {}
    virtual void OnSceneEffectActorDie(BattleActorExport* /*actor*/) {}
    virtual void PlayBuildingGateEffect(BattleActorExport* /*actor*/, bool /*bShow*/) {}
    virtual void PlayGateBeAttackEffect(BattleActorExport* /*attacker*/,
                                        BattleActorExport* /*beAttacker*/) {}
    virtual int ExecuteBattleDispayFlow(const std::string& /*flow*/,
                                        const RuntimeFlowParam& /*param*/) {
        return 0;
    }
    virtual void StopBattleDispayFlow(int /*seqIndex*/) {}
    virtual int ExecuteDisplayFlow(const RTFlowDisplayCmdInput& /*input*/) { return 0; }
    virtual void DisplayFlowParam_Variation(int /*id*/, const RTFlowDisplayCmdArgs& /*arg*/) {}
    virtual void StopDisplayFlow(int /*id*/) {}
    virtual void SendDisplayFlowParam_RectRayNode(int /*id*/, const LogicVector3& /*curDir*/) {}
    virtual void SendDisplayFlowParam_ExorcismNode(int /*id*/, const LogicVector3& /*startPos*/,
                                                   const LogicVector3& /*targetPos1*/, int /*inc1*/,
                                                   int /*flyTime1*/,
                                                   const LogicVector3& /*targetPos2*/, int /*inc2*/,
                                                   int /*flyTime2*/, bool /*bFlyback*/) {}
    virtual void SendDisplayFlowParam_ReboundNode(int /*id*/, BattleActorExport* /*startActor*/,
                                                  BattleActorExport* /*endActor*/,
                                                  int /*flyTime*/) {}
    virtual void SendDisplayFlowParam_MoveCameraNode(int /*id*/, const MoveCameraArgs& /*args*/) {}
    virtual void SendDisplayFlowParam_EmissionFlueEffectNode(int /*id*/, int /*mode*/,
                                                             int /*flyTime*/,
                                                             const LogicVector3& /*targetPos*/) {}
    virtual void SendDisplayFlowParam_WolfRiderHookNode(int /*id*/,
                                                        const LogicVector3& /*backStartPos*/,
                                                        const LogicVector3& /*backTargetPos*/,
                                                        int /*backFlyTime*/) {}
    virtual void SendDisplayFlowParam_SpeedMoveNode(int /*id*/, const LogicVector3& /*startPos*/,
                                                    const LogicVector3& /*endPos*/) {}
    virtual void SendDisplayFlowParam_MovLightBoltNode(int /*id*/,
                                                       const TList<LogicVector3>& /*movPoint*/) {}
    virtual void SendDisplayFlowParam_AreaTrapNode(int /*id*/, int /*scale*/) {}
    /// Returns a random number from `low` to below `end`, for visual effects only.
    virtual int RandomForDisplay(int low, int /*end*/) { return low; }

    // --- visibility and fog ---
    virtual void OnActorVisiableChanged(BattleActorExport* /*actor*/, bool /*visable*/) {}
    virtual bool GetLodEffectVisable(LODEffectType /*effectType*/, BattleActorExport* /*caster*/,
                                     BattleActorExport* /*target*/) {
        return false;
    }
    virtual bool IsMapFOWVisiable(const LogicVector3& /*pos*/) { return false; }
    virtual void MapFowViewChange(MapFogViewType /*type*/) {}
    virtual void AddFogActorDisplay(FogActorDisplayBase* /*fogActorDisplay*/) {}
    virtual void RemoveFogActorDisplay(int /*iObjectID*/) {}

    // --- minimap events and short signals ---
    virtual void OnLocalEventMinimapEvent(CSMiniMapEvent /*eventType*/, const LogicVector3& /*pos*/,
                                          bool /*bReplay*/, int /*replyCode*/,
                                          bool /*bPlayEffect*/) {}
    virtual void OnNetEventMinimapEvent(BattleTeamType /*teamType*/, CSMiniMapEvent /*eventType*/,
                                        const LogicVector3& /*pos*/, bool /*bReplay*/,
                                        int /*replyCode*/, bool /*bPlayEffect*/) {}
    virtual void OnMinimapEvent(BattleTeamType /*teamType*/, CSMiniMapEvent /*eventType*/,
                                const LogicVector3& /*pos*/, bool /*bReplay*/, int /*replyCode*/,
                                bool /*bEffect*/) {}
    virtual void OnSkillEffectMapSpyMode(BattleActorExport* /*actor*/,
                                         const LogicVector3& /*center*/, int /*time*/,
                                         int /*range*/) {}
    virtual void OnSendReplyMinimapSignalMsg(bool /*isAgree*/, CSMiniMapEvent /*miniMapEvent*/,
                                             int /*playerID*/, const std::string& /*name*/) {}
    virtual void OnLocalEventShortSignalEvent(int /*eventId*/, const std::string& /*extraStr*/,
                                              const std::string& /*iconPath*/,
                                              const LogicVector3& /*position*/, bool /*bReplay*/) {}
    virtual void OnNetEventShortSignalEvent(int /*eventId*/, BattleTeamType /*teamType*/,
                                            const std::string& /*extraStr*/,
                                            const std::string& /*iconPath*/,
                                            const LogicVector3& /*position*/, bool /*bReplay*/) {}
    virtual void OnShortSignalEvent(int /*eventId*/, BattleTeamType /*teamType*/,
                                    const std::string& /*extraStr*/,
                                    const std::string& /*iconPath*/,
                                    const LogicVector3& /*position*/, bool /*bReplay*/) {}

    // --- team research, construction and technology ---
    virtual void OnTeamReserchStart(BattleTeamType /*teamType*/, int /*resId*/) {}
    virtual void OnTeamReserchCancel(BattleTeamType /*teamType*/, int /*resId*/) {}
    virtual void OnTeamReserchFinished(BattleTeamType /*teamType*/, int /*resId*/) {}
    virtual void OnTeamConstructActorEnterQueue(BattleTeamType /*teamType*/,
                                                BattleTeamGroupType /*teamGroupType*/,
                                                int /*index*/, int /*resId*/) {}
    virtual void OnTeamConstructActorStart(BattleTeamType /*teamType*/,
                                           BattleTeamGroupType /*teamGroupType*/, int /*index*/,
                                           int /*resId*/) {}
    virtual void OnTeamConstructActorCancel(BattleTeamType /*teamType*/,
                                            BattleTeamGroupType /*teamGroupType*/, int /*index*/,
                                            int /*resId*/) {}
    virtual void OnTeamConstructActorFinished(BattleTeamType /*teamType*/,
                                              BattleTeamGroupType /*teamGroupType*/,
                                              BattleActorExport* /*battleActorExport*/) {}
    virtual void OnTeamConstructBuildDataChange(int /*resID*/, bool /*bCancle*/) {}
    virtual void OnTeamConstructBuildStart(BattleActorExport* /*battleActorExport*/) {}
    virtual void OnTeamConstructGoodsStart(BattleTeamType /*teamType*/,
                                           BattleTeamGroupType /*teamGroupType*/, int /*index*/,
                                           int /*resId*/) {}
    virtual void OnTeamConstructGoodsCancel(BattleTeamType /*teamType*/,
                                            BattleTeamGroupType /*teamGroupType*/, int /*index*/,
                                            int /*resId*/) {}
    virtual void OnTeamConstructGoodsDataChange(BattleTeamType /*teamType*/,
                                                BattleTeamGroupType /*teamGroupType*/,
                                                int /*index*/) {}
    virtual void OnTeamUpdateActorTechStart(BattleTeamType /*teamType*/, int /*resID*/,
                                            int /*techID*/, BattleActorType /*actorType*/,
                                            int /*iNeedTime*/) {}
    virtual void OnTeamUpdateActorTechCancel(BattleTeamType /*teamType*/, int /*resID*/,
                                             int /*techID*/, BattleActorType /*actorType*/) {}
    virtual void OnTeamUpdateActorTechFinished(BattleTeamType /*teamType*/, int /*resID*/,
                                               int /*techID*/, BattleActorType /*actorType*/) {}
    virtual void OnTeamActorAvatarTechStart(BattleTeamType /*teamType*/, int /*resID*/,
                                            int /*avatarResID*/, int /*techID*/,
                                            BattleActorType /*actorType*/, int /*iNeedTime*/) {}
    virtual void OnTeamActorAvatarTechCancel(BattleTeamType /*teamType*/, int /*resID*/,
                                             int /*avatarResID*/, int /*techID*/,
                                             BattleActorType /*actorType*/) {}
    virtual void OnTeamActorAvatarTechFinished(BattleTeamType /*teamType*/, int /*resID*/,
                                               int /*avatarResID*/, int /*techID*/,
                                               BattleActorType /*actorType*/) {}
    virtual void OnTeamActorAvatarTechDataChange(BattleTeamType /*teamType*/, int /*resID*/,
                                                 int /*avatarResID*/) {}
    virtual void OnTeamUpdateTeamTechWait(BattleTeamType /*teamType*/, int /*techID*/,
                                          TechLevelSubType /*subType*/) {}
    virtual void OnTeamUpdateTeamTechStart(BattleTeamType /*teamType*/, int /*techID*/,
                                           TechLevelSubType /*subType*/) {}
    virtual void OnTeamUpdateTeamTechCancel(BattleTeamType /*teamType*/, int /*techID*/,
                                            TechLevelSubType /*subType*/) {}
    virtual void OnTeamUpdateTeamTechFinished(BattleTeamType /*teamType*/, int /*techID*/,
                                              TechLevelSubType /*subType*/) {}
    virtual void OnTeamUpdateAddTempCopper(BattleTeamType /*teamType*/, int /*CopperObjID*/) {}
    virtual void OnTeamUpdateRemoveTempCopper(BattleTeamType /*teamType*/, int /*CopperObjID*/) {}
    virtual void OnBaseBuildFinished(BattleTeamType /*teamType*/) {}

    // --- team economy ---
    virtual void OnTeamAddSystemGold(BattleTeamType /*teamType*/, int /*iGold*/) {}
    virtual void OnTeamFoodChange(BattleTeamType /*teamType*/) {}
    virtual void OnTeamMaxFoodChange(BattleTeamType /*teamType*/, int /*addFood*/) {}
    virtual void OnTeamRepaireCostExtTypeChange(BattleTeamType /*teamType*/) {}
    virtual void OnTeamGoldChange(BattleTeamType /*teamType*/, int /*curGold*/) {}
    virtual void OnTeamGoldSpeedUp(BattleTeamType /*teamType*/) {}
    virtual void OnTeamWoodChange(BattleTeamType /*teamType*/, int /*curWood*/) {}
    virtual void OnUseGoodsItemEnd(BattleTeamType /*teamType*/, int /*resId*/) {}

    // --- audio cues, day and night ---
    virtual void PlayAudioBattleIsVictory(bool /*isWin*/) {}
    virtual void PlayAudioBattleRepariCostChange() {}
    virtual void OnNightDayChange(NightDayType /*type*/) {}
    virtual void OnPreNightDayChange(NightDayType /*type*/) {}
    virtual void EnterSalarEclipse(bool /*bTrigger*/) {}

    // --- kills, reports and monster groups ---
    virtual void OnBattleGankEvent(BattleActorExport* /*killer*/, BattleActorExport* /*beKiller*/,
                                   CSBattleGankKillEvent /*killEvent*/, int /*continueKillHeroCnt*/,
                                   int /*serieKillHeroCnt*/) {}
    virtual void OnBatteKillDogfaceEvent(BattleActorExport* /*killer*/,
                                         BattleActorExport* /*beKiller*/,
                                         int /*continueKillDogfaceCnt*/) {}
    virtual void OnLocalBattleReportEvent(BattleTeamType /*teamType*/, int /*reportID*/,
                                          int /*reply*/, CSBattleEventType /*eventType*/) {}
    virtual void OnNetBattleReportEvent(BattleTeamType /*teamType*/, int /*reportID*/,
                                        int /*reply*/) {}
    virtual void OnBattleReportEvent(BattleTeamType /*teamType*/, int /*reportID*/, int /*reply*/) {
    }
    virtual void OnMonsterGroupSpawn(int /*groupIndex*/) {}
    virtual void OnMonsterGroupRefresh(int /*groupIndex*/) {}
    virtual void OnMonsterGroupAllDead(int /*groupIndex*/) {}

    // --- capture, energy, identity colours and watch towers ---
    virtual void OnShowCaptureSlider(BattleActorExport* /*battleActor*/, bool /*bShow*/) {}
    virtual void OnChangeIdentityColor(BattleActorExport* /*battleActor*/,
                                       BattleTeamType /*BattleteamType*/) {}
    virtual void OnShowEnergyLight(BattleActorExport* /*battleActor*/, bool /*bShow*/) {}
    virtual void OnResetBossTime(int /*time*/) {}
    virtual void OnEnergyNotify(bool /*bBoss*/) {}
    virtual void OnShowWatchTowerCaptureSlider(BattleActorExport* /*battleActor*/, bool /*bShow*/) {
    }
    virtual void OnCaptureWTDataChange(const CaptureWatchTowerInfoValue& /*info*/, bool /*bShow*/,
                                       bool /*bSuccess*/, bool /*bStop*/) {}
    virtual void OnCaptureWTDataChange(const CaptureSkillWatchTowerInfoValue& /*info*/,
                                       bool /*bStop*/) {}
    virtual void OnChangeWatchTowerIdentityColor(const CaptureWatchTowerInfoValue& /*info*/) {}
    virtual void OnScanWatchTowerCapSuccess(const CaptureSkillWatchTowerInfoValue& /*info*/) {}
    virtual void OnDragonWatchTowerCapSuccess(const CaptureSkillWatchTowerInfoValue& /*info*/) {}

    // --- surrender, debugging, host and settings ---
    virtual void OnSurrenderReq(bool /*bRobot*/, LegionType /*legionType*/) {}
    virtual void OnDebugDump(const std::string& /*strLog*/) {}
    virtual void OnDebugBattleScore(BattleTeamType /*battleTeamType*/, int /*heroScore_Scale*/,
                                    int /*resource_Scale*/, int /*techScore_Scale*/,
                                    int /*foodScore_Scale*/, int /*killDogfaceScore_Scale*/,
                                    int /*killBuildScore_Scale*/, int /*equipScore_Scale*/,
                                    int /*atkScore_Scale*/, int /*defenseScore_Scale*/,
                                    int /*resultScore_Scale*/, int /*damageScore_Scale*/,
                                    int /*goldScore_Scale*/, int /*woodScore_Scale*/) {}
    virtual void OnDebugSurrender(int /*condIndex*/, int /*val*/) {}
    virtual void OnFirstTimeSpyActor(BattleActorExport* /*actor*/) {}
    virtual void OnAssistHostChange(BattleTeamType /*teamType*/) {}
    virtual void OnUnControlWarning(BattleTeamType /*teamType*/) {}
    virtual void SyncPlayerSetting(BattleTeamType /*teamType*/,
                                   const BattleEventArgs_TeamSetting& /*evt*/) {}
    virtual void OnShowEquipBarFullTips() {}
    virtual void OnShowHostUI(BattleTeamType /*teamType*/, bool /*boo*/) {}

    // --- dragons, replay speed, refuge and restart ---
    virtual void OnFreshDragonBirth(int /*resId*/, int /*objId*/, const LogicVector3& /*pos*/) {}
    virtual void OnFreshDragonDead(int /*resId*/) {}
    virtual void OnAdvanceDragon(int /*resId*/, int /*advanceEndTime*/,
                                 const LogicVector3& /*pos*/) {}
    virtual void SetGamePlayTimeScale(float /*scale*/) {}
    virtual void SetRefugeTrigger(BattleActorExport* /*actor*/, bool /*trigger*/) {}
    virtual void OnNetGameRestart() {}

    // --- stage shop, growth, spawning and skill timing ---
    virtual void ShowSkillChooseUI(const TList<SkillSlotParam>& /*skillSlotParams*/,
                                   bool /*bBossReward*/) {}
    virtual void DropGold(int /*goldCount*/, const LogicVector3& /*pos*/) {}
    virtual void ObtainGoods(const BattleShopDescExport* /*shopDescExport*/) {}
    virtual void OnBattleLevelUp(int /*level*/) {}
    virtual int GetSpawnPosZ() { return 0; }
    virtual void OnSkillDurationChange(int /*skillId*/, int /*duation*/, bool /*bStartCast*/,
                                       bool /*bEnd*/) {}
};
