#pragma once

#include <memory>
#include <string>

#include "base/LogicTransform.h"
#include "battle/Fwd.h"
#include "battle/actors/orders/BattleActorEventInput.h"
#include "battle/core/export/BattleGodMineExport.h"

/// A text of a table row, or an empty text when there is none.
class RowText {
  public:
    static inline const std::string kNone;

    void operator=(const std::string& text) { m_Text = &text; }
    operator const std::string&() const { return m_Text ? *m_Text : kNone; }

  private:
    const std::string* m_Text = nullptr;
};

/// How a unit looks and sounds, from its table rows.
struct ActorDescString {
    RowText szMonsterCircleIcon, szMonsterSquareIcon, szMonsterHexagonIcon;
    RowText szSpawnSoundPath, szDeathSoundPath, szTalkPath;
    RowText szDeathBodyModelPath, szSpecialDeathBodyModelPath;
    RowText szWinDeathEffectPath, szSpawnEffectPath, szDeathEffectPath, szBuildEffectPath;
    RowText szBeginBuildingShieldEffeft, szEndBuildingShieldEffeft;
    RowText szModePath;
    RowText szMyHeadUI, szFriendHeadUI, szEnemyHeadUI;
    int8_t chIsDeathEffectAffectedByClone = 0;
    int8_t chBuildingAtkWarnning = 0;
    int8_t chMinMapIsShow = 0;
    int baseMoveAniSpeed = 0;
};

/// The miners of a building, and when it creates the next one. Times in ms.
struct CreateMinerInfo {
    int curNum = 0, maxNum = 0;
    int curTempNum = 0, maxTempNum = 0;  // temporary ones
    int createInterval = 0, lastCreateTime = 0, startTime = 0;
};

/// Whether the fog of war hides a unit, and whether a spy shows it.
struct ActorMapFogData {
    bool m_bInMapFog = false;
    bool m_bMapFogSpy = false;

    void Clear() { *this = {}; }
};

/// Facade of a unit for screens and the display, which also passes on their orders. After the unit
/// is gone, functions return 0, null or false unless stated otherwise.
class BattleActorExport : public std::enable_shared_from_this<BattleActorExport> {
  public:
    explicit BattleActorExport(BattleActor* actor);
    /// Null for null.
    static BattleActorExport* Of(const BattleActor* actor);

    /// Call it when the unit's rows are known.
    void Init();
    void Clear() {
        m_DisplayObjId = -1;
        m_ActorMapFogData.Clear();
    }
    void OnDestroy();
    void OnActorSpawn() {}
    void OnUpdateActorResID(int iResID);
    /// Makes the battle check whether it is decided.
    void OnActorDie();

    BattleActor* GetBattleActor() const { return m_BattleActor; }
    BattleExport* GetBattleExport() const;
    BattleTeamExport* GetBattleTeamExport() const;
    /// Slot of the unit's display, set by the display only; -1 for none.
    int GetActorDisplayObjID() const { return m_DisplayObjId; }
    void SetActorDisplayObjID(int displayObjId) { m_DisplayObjId = displayObjId; }

    // --- identity ---
    int GetObjectID() const;
    int GetInsId() const;
    int GetResID() const;
    int GetLevel() const;
    int GetModelSkinID() const;
    BattleActorType GetBattleActorType() const;
    BattleActorSubType GetActorSubType() const;
    BattleActorSubType GetBattleActorSubType() const { return GetActorSubType(); }
    BattleTeamType GetTeamType() const;
    LegionType GetLegionType() const;
    int GetTeamPlayID() const;
    bool IsControlPlayer() const;
    bool IsControlPlayerLegion() const;
    MonsterLevel GetMonsterLevel() const;
    int GetGoldMineIndex() const;
    GoldMinerType GetGoldMinerType() const;
    ResWeaponType GetWeaponType() const;
    int GetAramParam() const;
    int GetPvcGroupID() const;
    int GetHeroSubCapacityType() const;  ///< 6 for none
    int GetCallSkillGroupID() const;     ///< -1 for none
    bool IsHero() const;
    bool IsDogface() const;
    bool IsBuilding() const;
    bool IsTower() const;
    bool IsBase() const;
    bool IsSummoned() const;
    bool IsStillSummoned() const;
    bool IsCreaturesSummoned() const;
    bool IsMonster() const;
    bool IsPet() const;
    bool IsScout() const;
    bool IsCarrier() const;
    bool IsBarracks() const;
    bool IsGate() const;
    bool IsWatchTower() const;
    bool IsGoldMine() const;
    bool IsGoldMiner() const;
    bool IsStasisTrap() const;
    bool IsSceneObject() const;
    bool IsALive() const;  ///< also true while carried
    bool IsDead() const;
    bool CanBeSelect() const;
    bool GetDescCanBeSelect() const;

    // --- the shop between waves, and skills learned there; prices in whole gold ---
    const TList<SkillSlotParam>& GetLevelUpSkillSlotParams() const;
    void SelectSkillFinish(const SkillSlotParam& skillSlotParam);
    void RefreshSkillChoose();
    void BuyFinish();
    void LockGoods(int id, bool bLock);
    bool IsLock(int id) const;
    int GetSkillChooseRefreshNum() const;
    int GetRefreshCost() const;
    int GetGoldsCost(int price) const;
    int GetHasBuyItemCount(int itemId) const;
    const TMap<int, int>& GetBuyShopItems() const;
    int GetInterestGold() const;  ///< 10000 is one gold
    int GetGoldInterestUpLimit() const;
    int GetBaseRateGold() const;  ///< 10000 is one gold
    int GetGoldRate() const;
    void GetLearnSkillAuto(TList<int>& outList, bool bFilterCarrySkill) const;
    void GetLearnSkillPassive(TList<int>& outList) const;
    int GetSkillLearnTime(int skillID) const;  ///< battle time in ms; -1 for never
    int64_t GetSkillDpsRecord(int skillID) const;
    MobaSkillExport* GetSkillByID(int skillID) const;
    // The battle also calls these itself.
    void OnLevelUp();
    void OnBossDead();
    void OnAddEquipSkill(int skillID);
    void RemoveSkill(int skillID);
    void OnSkillLevelUp(int skillID);

    // --- position and movement ---
    LogicVector3 GetPosition() const { return m_Transform->position; }
    LogicVector3 GetFaceDir() const { return m_Transform->faceToD4; }
    LogicVector3 GetSpawnPostion() const;
    LogicVector3 GetHeroSpawnPos() const;
    LogicVector3 GetTPPosition() const;
    LogicVector3 GetScoutMovToPoint() const;
    int GetFightY() const;
    int GetCrowdSize() const;
    int GetColliderRadius() const;
    bool IsInCarrier() const;
    ResActorMoveType GetActorMoveType() const;
    /// Returns how the unit moves at the moment; MAX when it cannot move.
    ActorMoveType GetActorAgentMoveType() const;
    int GetMoveSpeed() const;
    int GetBaseMoveSpeed() const;
    int GetMoveAgentSpeed() const;  ///< in the last frame
    /// Returns how fast the run animation must play to fit the unit's speed.
    float GetMoveAnimSpeed() const;
    int GetMonsterRotateSpeed() const { return 0; }
    bool GetSlopeRotate() const { return false; }
    bool GetAtkRotate() const { return false; }

    // --- attributes, and damage dealt and taken ---
    BattleActorState GetState() const;
    int GetHP() const;
    int GetHPMax() const;
    int GetSkillEnergy() const;
    int GetMaxSkillEnergy() const;
    int GetFood() const;  ///< food that the unit uses; 0 for summoned units
    int GetEvasionRate() const;
    bool IsMagicValAttr() const;
    int GetAttr(ResAttrType attrType) const;
    int GetBaseAttr(ResAttrType attrType) const;
    int GetUpAttr(ResAttrType attrType) const;
    int GetSkillAttr(SkillDescType type, ResSkillAttrType attrType) const;
    int GetSkillAttr(int skillGroupID, ResSkillAttrType type) const;
    int GetLastDamageTime() const;  ///< battle time in ms
    int GetLastAttackTime() const;
    int GetTotalDps() const;
    int GetTotalBearHurt() const;
    int GetTotalBearAdDps() const;
    int GetTotalBearApDps() const;
    int GetTotalBearRealDps() const;
    int GetContinueHurt() const;
    int GetDamageFromHero(BattleTeamType teamType) const;
    bool GetIsCanBeHeadKill(BattleTeamType battleTeamType) const;

    // --- lifetime and revival, in ms ---
    int GetSummonedRemainTime() const;  ///< 0 for units that were not summoned
    int GetSummonedLifeTime() const;
    int GetDeadTime() const;  ///< battle time; -1 while alive
    int GetDeadDisplayTime() const;
    int GetRemainRevivalTime() const;
    int GetRevivalNeedTime() const;
    int GetActureRevivalRemainTime() const;
    RevivaState GetRevivalState() const;

    // --- its buffs ---
    BuffExport* GetBuffByGroupID(int groupID) const;
    bool IsContainBufffByBuffID(int buffID) const;
    /// Returns how much damage the shields can still absorb, and the sum of the values in their
    /// rows, which are amounts or shares of health.
    void GetAllBuffDmgAbsorbValue(SkillDmgType type, int& allBuffRealDmgAbs,
                                  int& allBuffTotalDmgAbs) const;
    bool GetBuffCtrlEffect(BuffEffectType type) const;
    bool GetBuffCtrlEffectByLeginType(BuffEffectType type, LegionType legionType) const;
    /// True when a buff of this property has the effect, with 1 as the effect's first parameter.
    bool GetBuffByPropertyAndEffectType(BuffPropertyType buffPropertyType,
                                        BuffEffectType type) const;
    bool GetBuffAIAutoFlag(Bev_AIAutoControlType type) const;
    bool GetSkillAttkRollBuff(SkillAttkRollBuffType type) const;
    bool HasStealthBuff() const;
    bool IsInStealthByView(LegionType viewLegionType) const;
    bool IsBuffStatusCanCastSkill() const;
    bool IsBeSwim() const;
    bool IsBeSilent() const;
    bool IsBeBeatback() const;
    bool IsBeSneer() const;
    bool IsBeFear() const;
    bool IsBeNettrap() const;
    bool IsBeChangeAvataring() const;
    bool IsGod() const;
    bool IsDivineShield() const;
    bool IsInSneer() const;
    bool IsInSoftBuff() const;
    bool IsInDeBuff() const;
    bool HasBehaviorStatuRun(ActorBehaviorType type) const;
    int GetBehavioAvatarResID() const;
    void GetBehavioPolyMorphResID(int& groundResID, int& flyResID) const;

    // --- grass and fog ---
    int GetActorGrassID() const;  ///< 0 on open ground
    void SetActorInMapFog(bool val) { m_ActorMapFogData.m_bInMapFog = val; }
    bool GetInMapFogCulled() const { return m_ActorMapFogData.m_bInMapFog; }
    void SetActorInMapFogSpy(bool val) { m_ActorMapFogData.m_bMapFogSpy = val; }
    bool GetActorInMapFogSpy() const { return m_ActorMapFogData.m_bMapFogSpy; }
    int GetFogViewType() const;
    bool HasDeadFogBuildActor() const;
    bool HasDeadFogGoldMineByIndex() const;
    bool GetBuildActorShowInMap() const;

    // --- buildings ---
    int GetCanBuildRadius() const;
    int GetBuildingRadius() const;
    bool GetBarracksState() const;
    // No map has gold in its mines, nor copper under its bases.
    int GetGoldRemainGold() const { return 0; }
    int GetGoldRemainWood() const { return 0; }
    int GetGoldGetRatio() const { return 0; }
    int GetGoldProtectNum() const { return 0; }
    GoldMineType GetGoldMineType() const;
    bool HaveGoldMineRunConfig() const;
    GoldMineRunConfigExport GetGoldGoldMineRunConfigExport() const;
    /// False unless the unit is a mine or a base, respectively.
    bool GetCreateGoldMinerInfo(CreateMinerInfo& info) const;
    bool GetCreateCopperMinerInfo(CreateMinerInfo& info) const;
    // For recovery points. Others return -1, and 0 for GetRecoverPointAutoCastLine().
    int GetRecoverPointItemID() const;
    int GetRecoverPointSkillID() const;
    int GetRecoverPointAutoCastLine() const;
    int64_t GetRecoverDistance() const;

    // --- related objects; returned lists are refilled by later calls ---
    BattleTeamGroupExport* GetBattleTeamGroupExport() const;
    BattleActorExport* GetCallerActor() const;  ///< the unit that summoned this one
    BattleActorExport* GetActorPetOwner() const;
    BattleActorExport* GetPertainGold() const;
    BattleActorExport* GetGoldMineSceneActor() const;
    BattleActorExport* GetGateSceneActor() const;
    BattleActorExport* GetCurTarget() const;
    BattleActorExport* GetAITarget() const { return GetCurTarget(); }
    /// Returns the unit under attack, while it is visible and a valid target.
    BattleActorExport* GetAttackTarget() const;
    int GetBattleActorDistance(const BattleActorExport* target) const;
    const TList<BattleActorExport*>& GetCarrayActorList();
    const TList<BattleActorExport*>& GetCarrayDogFaceList();
    const TList<BuffExport*>& GetBuffList();

    // --- its skills ---
    const TList<MobaSkillExport*>& GetAutoMainSkillsList();
    const TList<MobaSkillExport*>& GetAutoSkillsList();
    const TList<MobaSkillExport*>& GetRaceSkillsList();
    const TList<MobaSkillExport*>& GetAllTalentSkills();
    const TList<MobaSkillExport*>& GetAllSkillsList() const;
    MobaSkillExport* GetSkillBySkillBarType(SkillBarType barType) const;
    MobaSkillExport* GetNormalSkillByIndex(int index) const;
    MobaSkillExport* GetNormalSKill(const BattleActorExport* target) const;
    int GetNormalAttackRange(const BattleActorExport* target) const;
    int GetAICurCastMobaSkillID() const;  ///< 0 for none
    Bev_SkillCastState GetAICastSkillState() const;
    bool IsSkillBeforeRoll() const;
    bool IsSkillAfterRoll() const;
    bool GetSkillBeforeRollMoveCanTurnFace() const;
    bool IsSkillMove() const;
    /// Returns the damage dealt by the skill in one of the four slots.
    int64_t GetTotalSkillBarDps(SkillBarType skillBarType) const;

    // --- AI ---
    bool IsHasAI() const;
    int GetInitAIID() const;
    bool IsEnableAI() const;
    bool IsEnableBevTree() const;
    bool HasBevNodeRun() const;
    bool IsEnableVisual() const;
    bool IsEnableCmdVisual() const;
    bool IsInBattle() const;
    AILockTargetType GetAILockTargetType() const;
    int GetAILockTime() const;
    bool GetAIAutoFlag(Bev_AIAutoControlType type) const;
    bool IsAiAttackTrigger() const;
    LogicVector3 GetAiAttackTargetPos() const;
    bool IsAiAfloorTrigger() const;
    LogicVector3 GetAiAfloorTargetPos() const;
    bool IsAiMoveTrigger() const;
    LogicVector3 GetAiMoveTargetPos() const;
    bool IsFollowSelfTeamGroupTrigger() const;
    /// Also true when an opposing group is in sight.
    bool IsFollowOneTeamGroupTrigger() const;
    bool IsInLongWaponAfloorWaitToMove() const;
    bool GetPickItemTirrger() const;
    bool IsInRefugeState() const;
    bool IsRefugeToSpringCondition() const;
    bool IsForceEnterRefugeState() const;
    bool IsCmdExecuting() const;
    int GetExeCmdUID() const;  ///< -1 for none
    bool GetCanTeamCtr() const;
    bool GetCanPlayerCtr() const;

    // --- orders of the player, and of developers ---
    /// Passes on an order of the player, except to move or attack: these go to the team. Does
    /// nothing in replays and for viewers.
    void AddEventCmd(const BattleActorEventInput& input);

    // For developers
    void SetEnableGMGodMode(bool isEnable);
    const TList<int>& GetAutoSkillList_GM() const;  ///< skills that this battle can offer
    void ReplaceAutoSkillId_GM(int skillId);
    void AddGoodsGM(int goodsId);

    // The functions below do nothing when a server decides the battle, or in a replay.
    void AddSyncEventCmd(const BattleActorEventInput& input);
    void ChangePosition(const LogicVector3& pos, const LogicVector3& direction);
    void OnChangeHp(int value);
    void KillSelf();
    void EnableAI(bool bEnableAI);
    void EnableAutoAI(bool enableAI);
    void SetAIAutoFlag(Bev_AIAutoControlType type, bool flag);
    void SetBuffReverseAIAutoFlag(Bev_AIAutoControlType type, bool flag);
    void SetEnterBattle(bool inBattle);
    void EnableCmd(bool isOn);
    void LockAITarget(const BattleActorExport* targetActor);
    bool IsLockTarget() const;
    void OnAddBuffID(int iBuffID);
    void OnRemoveBuffByBuffID(int buffID);
    void SetEndAllRunStatus();
    void SetActorAnimationState(ActorBehaviorType type);
    void JoinActorInTeamGroup(const BattleTeamGroupExport* teamGroup);

    // --- models, effects, sounds and icons ---
    const std::string& GetModePath() const { return m_ActorDescString.szModePath; }
    const std::string& GetSpawnEffectPath() const { return m_ActorDescString.szSpawnEffectPath; }
    const std::string& GetDeathEffectPath() const { return m_ActorDescString.szDeathEffectPath; }
    const std::string& GetWinDeathEfffectPath() const {
        return m_ActorDescString.szWinDeathEffectPath;
    }
    const std::string& GetBuildEffectPath() const { return m_ActorDescString.szBuildEffectPath; }
    const std::string& GetBeginBuildingShieldEffeft() const {
        return m_ActorDescString.szBeginBuildingShieldEffeft;
    }
    const std::string& GetEndBuildingShieldEffeft() const {
        return m_ActorDescString.szEndBuildingShieldEffeft;
    }
    const std::string& GeSpawnSoundPath() const { return m_ActorDescString.szSpawnSoundPath; }
    const std::string& GeDeathSoundPath() const { return m_ActorDescString.szDeathSoundPath; }
    const std::string& GetTalkSoundPath() const { return m_ActorDescString.szTalkPath; }
    const std::string& GetMonsterCircleIcon() const {
        return m_ActorDescString.szMonsterCircleIcon;
    }
    const std::string& GetMonsterSquareIcon() const {
        return m_ActorDescString.szMonsterSquareIcon;
    }
    const std::string& GetMonsterHexagonIcon() const {
        return m_ActorDescString.szMonsterHexagonIcon;
    }
    /// Templates of the bar above the unit: for the player's own, an ally's and an enemy's.
    const std::string& GetMyHeadUI() const { return m_ActorDescString.szMyHeadUI; }
    const std::string& GetFriendHeadUI() const { return m_ActorDescString.szFriendHeadUI; }
    const std::string& GetEnemyHeadUI() const { return m_ActorDescString.szEnemyHeadUI; }
    const std::string& GeDeathBodyEffectPath() const {
        return m_ActorDescString.szDeathBodyModelPath;
    }
    const std::string& GetSpecialDeathBodyEffectPath() const {
        return m_ActorDescString.szSpecialDeathBodyModelPath;
    }
    bool GetIsDeathEffectAffectedByClone() const {
        return m_ActorDescString.chIsDeathEffectAffectedByClone > 0;
    }
    bool IsShowBuildingAtkWarnning() const { return m_ActorDescString.chBuildingAtkWarnning > 0; }
    bool IsMinMapShow() const { return m_ActorDescString.chMinMapIsShow > 0; }
    int GetActorDisplaySize() const { return 0; }

    // --- unused: no unit has or does this any more ---
    int GetMP() const { return 0; }
    int GetMPMax() const { return 0; }
    const std::string& GetHeroGhostModePath() const { return RowText::kNone; }
    const std::string& GetHeroCircleIcon() const { return RowText::kNone; }
    const std::string& GetHeroSquareIcon() const { return RowText::kNone; }
    const std::string& GetHeroHexagonIcon() const { return RowText::kNone; }
    BevNode* GetAIRootNode() const { return nullptr; }
    BevNode* GetSetDcsAIRootNode() const { return nullptr; }
    bool IsExecuteCmdMove() const { return false; }
    bool IsExecuteCmdAttack() const { return false; }

  private:
    /// Returns the unit if screens may change it directly, without an order; otherwise null.
    BattleActor* GetChangeableActor() const;
    const TList<MobaSkillExport*>& List(const TList<MobaSkill*>& (BattleActorSkillMgr::*list)());
    BattleActorUpgradeConfiguration* Upgrades() const;
    /// Like Upgrades(), but null when screens may not shop.
    BattleActorUpgradeConfiguration* ShopIfAllowed() const;
    const BattleRevivalMgr* Revival() const;
    void ReadHeroRows();
    void ReadMonsterRows();

    BattleActor* m_BattleActor;
    const LogicTransform* m_Transform;  // of the unit; read in every rendered frame
    int m_DisplayObjId = -1;
    ActorMapFogData m_ActorMapFogData;
    ActorDescString m_ActorDescString;
    TList<MobaSkillExport*> m_TempMobaSkillExportList;
    TList<BattleActorExport*> m_CarryActorExportList;
    TList<BuffExport*> m_BuffExportList;
};
