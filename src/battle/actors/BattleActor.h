#pragma once

#include <array>
#include <cstdint>
#include <memory>

#include "base/LogicTransform.h"
#include "base/UniquePtr.h"
#include "battle/Fwd.h"
#include "battle/actors/BattleActorResData.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/protocol/ServerStates.h"
#include "battle/skills/casts/BattleActorSkillMgr.h"

struct GoldMineRunConfig;
template <class T>
class QuadTreeNode;

/// The wave that a unit belongs to, and the path that it follows.
struct BevAISeekPathData {
    int m_SpawnPathID = -1;
    int m_CurPathID = -1;
    int m_PvcGroupID = -1;
    const SpawnGroupInfo* m_BatchConfig = nullptr;
    bool m_IsDeathCounted = false;
};

/// Work that parts of a unit have to do in a frame. Each part sets its flag only while it has work,
/// so that a frame need not load the memory of idle parts.
enum class ActorUpdate : uint8_t {
    ORDERS,
    BUFFS,
    FORGOTTEN_SKILLS,
    STATES,
    SUMMONED,
    SKILL_POINTS,
    EXECUTION,
};

/// A unit in a battle: heroes and soldiers, walls and gates, and what they summon. Each kind
/// overrides what it does differently. ActorMgr.cpp maps kinds to classes; FullBattleActor has the
/// operations that only some kinds need.
///
/// A unit consists of components, which run in a fixed order within its frame. That order decides
/// battles. Units are pooled: when one is gone, the next of its kind reuses the object. To keep a
/// reference to a unit across frames, use an InstHandle.
///
/// The On...() functions are called when something happens to the unit. They notify its buffs and
/// skills, and the display.
class alignas(64) BattleActor : public Inst {
  public:
    ~BattleActor() override;
    BattleActor(const BattleActor&) = delete;
    BattleActor& operator=(const BattleActor&) = delete;

    /// Everything that is kept from one logic frame to the next, components included.
    virtual void State(StateVisitor& visit) const;

    // --- lifecycle ---
    /// Creates the components. Called once, after construction.
    virtual void OnCreate();
    /// Called when the battle is torn down.
    void OnDestroy();
    virtual void Init(BattleTeam* team, const ResActorCommonData& commonData, int iObjectID,
                      int level, const LogicVector3& pos, const LogicVector3& dir,
                      BattleActor* callerActor);
    /// Resets the unit for reuse. Keeps its level, state, team and position.
    virtual void Clear();
    void ChangeActorMoveType(ResActorMoveType type);
    void ChangeActortWeaponType(ResWeaponType type);
    void ChangeBattleTeam(BattleTeam* team) { m_Team = team; }
    virtual void OnUpdateActorResID(int iResID);
    virtual void LoadResDB(const ResActorCommonData& commonData);
    /// Runs one logic frame. Not called for dead units.
    virtual void OnFixedUpdate(int elaspedTime);
    /// Runs for dead units, too.
    void OnFixedFrameEnd() {
        if (NeedsUpdate(ActorUpdate::BUFFS)) RemoveEndedBuffs();
    }
    void OnEnterBattleAiSetting();

    virtual void OnEnterBattle();
    virtual void OnExitBattle();
    void OnActorSpawn(bool bBuilding);
    virtual void OnActorRevival(BattleActorRevivalType revivalType, int reHmpPrecent);
    virtual void OnActorBeRevival(const LogicVector3& pos, const LogicVector3& dir,
                                  int reHmpPrecent);
    virtual void OnLevelUp();

    // --- casts ---
    void OnPreCastSkill(MobaSkill* mobaSkill, bool hasBeforeRock, SkillInputCastType castType,
                        BattleActor* target, int iSkillSeqID);
    void OnSkillBerforeAttkRoll(MobaSkill* mobaSkill, int skillSeqID);
    void OnSkillAtttackTimeEnd(int skillID, int skillSeqID);
    void OnSkillDone(MobaSkill* mobaSkill, int skillSeqID);
    void OnSkillBeBreak(MobaSkill* mobaSkill, bool bBerforeAttkRoll, int skillSeqID);
    void OnSkillChatStart(MobaSkill* mobaSkill, int duraTime);
    void OnSkillChatEnd(MobaSkill* mobaSkill, bool bBreak);
    void OnBreakCastSkill(SkillPassiveBreakType type);
    void OnBreakCastSkill(SkillAutoBreakBehaviType type);
    void AddSkill(int skillID);
    void RemoveSkill(int skillID);
    void OnSKillLevelUp(int skillID);

    // --- buffs ---
    void OnAttachBuff(Buff* buff);
    void OnStackBuff(Buff* buff);
    void OnReplaceBuff(Buff* buff);
    void OnRemoveBuff(Buff* buff);
    virtual void OnTrigerBuffEffect(Buff* /*buff*/, bool /*bFlag*/) {}
    void OnAttachBuffCtrEffect(Buff* buff, BuffEffectType buffType, bool bFlag);
    void OnHPMPAffect(BattleActor* giver, ResAttrType type, int iValue);

    // --- hits and death: the damage calculator calls the first four in this order ---
    virtual void OnBeAttacked(BattleActor* pAttacker, int iDamageValue, int iDamageShieldValue,
                              bool bCrit, SkillDmgType dmgType, const SkillDataCopy* skillData,
                              SkillEffectDoDamageType doDmgtype, int skillPhaseID);
    void OnAttack(BattleActor* pTarget, int iDamageValue, int iDamageShieldValue, bool bCrit,
                  const SkillDataCopy* skillDataCopy, SkillEffectDoDamageType doDmgtype);
    virtual BattleActorRevivalType OnDie(BattleActor* pAttacker);
    void OnKillTarget(BattleActor* pTarget, int iDamageValue, const SkillDataCopy* skillData);

    virtual void OnSuicide(BattleActor* killer, bool isNeedDieAnimWithAudio);
    void OnDamageAbsorb(BattleActor* pAttacker, SkillDmgType dmgType, int iValue);
    void OnDamageAbsorb(BattleActor* pAttacker, SkillDmgType dmgType);
    void OnBeSkilIHit(const SkillDataCopy* skillData, BattleActor* attacker);
    void OnSkilIHitInputTarget(const SkillDataCopy* skillData, BattleActor* pTarget);
    void OnSkillSpellShield(BattleActor* attacker, bool bStartImm);
    void OnBeCritHit(BattleActor* attacker);
    void OnBeAttackedMiss(BattleActor* pAttacker);
    void OnAttackedMiss(BattleActor* targeter);
    void OnBlood(SkillDmgType /*dmgType*/, int /*iValue*/) {}
    void OnImmBuff(BattleActor* pAttacker, const ResBuffDescExport* resBuffDesc,
                   BuffEffectType buffEffectType);

    bool IsCanBCalcuteDamage();
    bool IsGmGod() const;
    bool isEnableGMGod() const { return m_IsGMGodMode; }
    void SetEnableGMGod(bool bEnable) { m_IsGMGodMode = bEnable; }
    void SetIsCanBeHeadKill(BattleTeamType teamType, bool bCan);
    bool GetIsCanBeHeadKill(BattleTeamType teamType) const;
    void UpdateIsCanBeHeadKill();
    bool TargetIsHeroIsAtk(BattleActor* target);
    void OnBattleStatusChange(bool bInBattle);
    void UpdateBuildingInBattle();

    // --- changes ---
    void OnAttrChange(ResAttrType type, ResDataSet dataSet);
    void OnSkillAttrChange(ResSkillAttrType type, ResDataSet dataSet);
    void OnSkillEnergyChange(int curVal);
    void OnPositionMove(const LogicVector3& lastPos, const LogicVector3& curPos,
                        BattleActorPosChangeReason reason);
    void OnAITargetChange(BattleActor* newTarget, BattleActor* lastTarget);
    void OnNightDayChanged(NightDayType newDayType);
    void OnChangeDisplay(int iResID);

    // --- summoned units ---
    void OnCallSummmonActor(BattleActor* summoned);
    void OnCallSummmonActorDead(BattleActor* summoned);

    // --- carrying ---
    void OnLoadCarryActor(BattleActor* actor);
    void OnUnLoadCarryAllActor(const LogicVector3& targetPos);
    /// The carrier's own list, not a copy.
    TList<BattleActor*>& GetCarrayActor();
    void OnBeLoadCarryActor(BattleActor* carryer);
    void OnBeUnLoadCarryActor(BattleActor* carryer, const LogicVector3& targetPos, bool bBreak,
                              BattleActor* attacker);

    virtual bool CanBeSelect();

    // --- kind: use these instead of casts. A scout derives from soldiers, but is not a soldier ---
    virtual bool IsHero() const { return false; }
    virtual bool IsDogface() const { return false; }
    virtual bool IsMonster() const { return false; }
    virtual bool IsBuilding() const { return false; }
    virtual bool IsTower() const { return false; }
    virtual bool IsBarracks() const { return false; }
    virtual bool IsMechine() const { return false; }
    virtual bool IsGoldMiner() const { return false; }
    virtual bool IsGoldMine() const { return false; }
    virtual bool IsGate() const { return false; }
    virtual bool IsEnegyTower() const { return false; }
    virtual bool IsWatchTower() const { return false; }
    virtual bool IsCarrier() const { return false; }
    virtual bool IsCaster() const { return false; }
    virtual bool IsSceneObject() const { return false; }
    virtual bool IsScout() const { return false; }
    virtual bool IsBase() const { return false; }
    virtual bool IsTeamSummoner() const { return false; }
    virtual bool IsStasisTrap() const { return false; }
    virtual bool IsPet() const { return false; }
    virtual bool IsTeamGroupControl() const { return false; }
    virtual int GetHeroSubCapacityType() const { return 6; }  // none

    int GetArmorType() const;
    int GetColliderRadius() const;
    void CleanMapTreeNode();
    bool IsInSkill() const;
    bool IsControlPlayerLegion() const;
    bool IsControlPlayer() const;
    bool GetFogVisibleByLegionType(LegionType legionType) const;

    // --- position and movement ---
    const LogicVector3& GetPosition() const { return m_Transform.position; }
    /// Breaks chants like any movement, even when the position stays the same.
    void SetPosition(const LogicVector3& pos, BattleActorPosChangeReason reason);
    const LogicVector3& GetFaceDir() const { return m_Transform.faceToD4; }
    void SetFaceDir(const LogicVector3& dir, BattleActorFaceChangeReason reason);
    void InitActorMoveAgent();
    void ReleaseHoldCell() {}
    void BiologyHoldObstacle() {}
    void HoldCell(int /*cellX*/, int /*cellZ*/, CellActorBlockType /*type*/) {}
    bool IsCanCmdMove();
    bool IsCanAIMove();
    bool IsCanDeBuffPassiveMove();
    bool IsSkillBeforeRollCanMove();
    bool GetSkillBeforeRollMoveCanTurnFace();
    bool IsBreakMove();
    /// The team order that the unit follows; -1: none.
    int GetExeCmdID() const { return m_ExeCmdID; }
    void SetExeCmdID(int iExeCmdID);
    CmdRuntime* GetExeCmdRuntime();
    bool IsCmdExecuting();
    bool IsExecuteCmdMove() const { return false; }
    bool IsExecuteCmdAttack() const { return false; }
    bool IsInStealthByView(LegionType legionType);
    bool GetCanTeamCtr() const;
    bool GetCanPlayerCtr() const;
    bool IsCanTpCondition(BattleActor* tpTarget);
    int GetCanBuildRadius() const;
    int GetBuildingRadius() const { return 10000; }
    /// The collider radius.
    int GetRadius() const { return m_Radius; }
    LegionType GetLegionType() const { return m_Team->GetLegionType(); }

    // --- casting, and what buffs prevent ---
    ErrCodeDefine IsCanCastCmdSkill(MobaSkill* mobaSkill);
    ErrCodeDefine IsCanCastCmdNormalSkill();
    bool IsCanCastAISkill();
    bool IsCanCastAINormalSkill();
    bool IsBreakSkill();
    bool IsInDeBuff() const;
    bool IsInSoftBuff() const;
    bool IsGod() const;
    bool IsDivineShield() const;
    bool IsPhyImm() const;
    bool IsMagicImm() const;
    bool IsInSneer() const;
    bool IsMindCtrl() const;
    bool IsInNetTrap() const;
    MobaSkill* GetSkillByID(int skillID);
    MobaSkill* GetSkillByGroupID(int skillGroupID);
    MobaSkill* GetSkillByIndex(int index);
    /// Overwritten by the next call.
    const TList<MobaSkill*>& GetSkillListByGroupID(int skillGroupID);
    int GetSkillAttr(int skillGroupID, ResSkillAttrType type);
    SkillDescType GetSkillDescType(int skillGroupID);
    int GetSkillDescTypeAttr(SkillDescType descType, ResSkillAttrType type);

    // --- state ---
    BattleActorState GetState() const { return m_State; }
    void SetState(BattleActorState state) { m_State = state; }
    /// Also stops what the unit is doing, such as walking.
    void SetAIEnable(bool bEnable);
    bool IsALive() const {  ///< also while it is carried
        return m_State == BattleActorState::EN_ACTORSTATE_ALIVE || IsInCarrier();
    }
    bool IsDead() const { return m_State == BattleActorState::EN_ACTORSTATE_DEATH; }
    bool IsFreeze() const { return m_State == BattleActorState::EN_ACTORSTATE_FREEZE; }
    bool IsRecycle() const { return m_State == BattleActorState::EN_ACTORSTATE_RECYCLE; }
    bool IsInCarrier() const { return m_State == BattleActorState::EN_ACTORSTATE_CARRIER; }

    // --- set by its components ---
    void SetNeedsUpdate(ActorUpdate update, bool isOn) {
        const uint8_t bit = 1 << static_cast<int>(update);
        m_PendingUpdates = isOn ? m_PendingUpdates | bit : m_PendingUpdates & ~bit;
    }
    void SetHasEffect(bool hasEffect) { m_HasEffect = hasEffect; }
    void SetRadius(int radius) { m_Radius = radius; }

    // --- components ---
    Battle* GetBattle() const { return m_Battle; }
    BattleTeam* GetBattleTeam() const { return m_Team; }
    BattleLegion* GetBattleLegion() const;
    BattleTeamType GetTeamType() const;
    BattleTeamGroup* GetBattleTeamGroup() const { return m_TeamGroup; }
    void SetBattleTeamGroup(BattleTeamGroup* group) { m_TeamGroup = group; }
    ActorAISystem* GetAISystem() const { return m_AISystem.get(); }
    BattleActorAttrMgr* GetActorAttrMgr() const { return m_BattleActorAttrMgr.get(); }
    ActorBehaviorMgr* GetActorBehaviorMgr() const { return m_ActorBehaviorMgr.get(); }
    ActorBuffMgr* GetBuffMgr() const { return m_ActorBuffMgr.get(); }
    BattleActorEventMgr* GetActorEventMgr() const { return m_BattleActorEventMgr.get(); }
    BattleActorSkillMgr* GetActorSkillMgr() const { return &m_BattleActorSkillMgr; }
    BattleActorAuxSystem* GetActorAuxSystem() const { return m_BattleActorAuxSystem.get(); }
    BattleActorBlackboard* GetActorBlackboard() const { return m_BattleActorBlackboard.get(); }
    /// Null for buildings that cannot move.
    ActorMoveAgent* GetActorMoveAgent() const { return m_ActorMoveAgent; }
    BattleActorSummonedAttr* GetActorSummonedAttr() const {
        return m_BattleActorSummonedAttr.get();
    }
    /// Screens may keep it for longer than a frame.
    BattleActorExport* GetBattleActorExport() const { return m_BattleActorExport.get(); }
    BattleActorResData* GetActorResData() { return &m_BattleActorResData; }
    const BattleActorResData* GetActorResData() const { return &m_BattleActorResData; }
    /// Null for kinds that cannot hide in grass.
    BattleActorGrass* GetActorGrass() const { return m_ActorGrass.get(); }
    BattleActorFog* GetBattleActorFog() const { return m_BattleActorFog.get(); }

    int GetObjectID() const { return mInsId; }
    int GetLevel() const { return m_Level; }
    void SetLevel(int level) { m_Level = level; }
    BattleActorType GetActorType() const { return m_BattleActorType; }
    int GetCardID() const { return m_CardID; }
    int GetSpawnTime() const { return m_SpawnTime; }
    int GetDeadTime() const { return m_DeadTime; }
    int GetBeAttackTime() const { return m_beAttackTime; }
    const LogicTransform& GetSpawnTransform() const { return m_SpawnTransform; }
    void SetSpawnTransform(const LogicTransform& transform) { m_SpawnTransform = transform; }
    const LogicTransform& GetTransform() const { return m_Transform; }
    AIAttackType GetAIAttackType() const { return m_AIAttackType; }
    void SetAIAttackType(AIAttackType type) { m_AIAttackType = type; }
    MoveType GetMoveType() const { return m_MoveType; }
    void SetMoveType(MoveType type) { m_MoveType = type; }
    const LogicVector3& GetMoveSpeedDir() const { return m_MoveSpeedDir; }
    void SetMoveSpeedDir(const LogicVector3& dir) { m_MoveSpeedDir = dir; }
    int GetHoldCellX() const { return m_HoldCellX; }
    int GetHoldCellZ() const { return m_HoldCellZ; }
    QuadTreeNode<BattleActor>* GetInMapQuadTreeNode() const { return m_InMapQuadTreeNode; }
    void SetInMapQuadTreeNode(QuadTreeNode<BattleActor>* node) { m_InMapQuadTreeNode = node; }
    const GoldMineRunConfig* GetGoldGoldMineRunConfig() const { return m_GoldMineRunConfig; }
    void SetGoldMineRunConfig(const GoldMineRunConfig* config) { m_GoldMineRunConfig = config; }
    bool IsEnterTransferDoor() const { return m_IsEnterTransferDoor; }
    void SetEnterTransferDoor(bool bEnter) { m_IsEnterTransferDoor = bEnter; }
    bool GetIsANoFloorToMove() const { return m_IsANoFloorToMove; }
    void SetIsANoFloorToMove(bool bMove) { m_IsANoFloorToMove = bMove; }
    int GetEnterNoFloorToMoveExeCmdID() const { return m_EnterNoFloorToMoveExeCmdID; }
    void SetEnterNoFloorToMoveExeCmdID(int id) { m_EnterNoFloorToMoveExeCmdID = id; }
    bool IsBeAttractionImpact() const { return m_BeAttractionImpact; }
    void SetBeAttractionImpact(bool bImpact) { m_BeAttractionImpact = bImpact; }
    bool IsSkillMove() const { return m_IsSkillMove; }
    void SetSkillMove(bool bMove) { m_IsSkillMove = bMove; }
    bool IsBuildingBeSpy() const { return m_BuildingBeSpy; }
    bool GetCurveLeftMove() const { return m_CurveLeftMove; }
    void SetCurveLeftMove(bool bLeft) { m_CurveLeftMove = bLeft; }

    // --- table data ---
    int GetResID() const;
    int GetActorSubType() const;
    ResWeaponType GetWeaponType() const { return m_WeaponType; }
    ResActorMoveType GetActorMoveType() const { return m_ActorMoveType; }
    bool IsFlying() const;
    int GetCrowdSize() const;
    void SetCrowdSize(int8_t crowdSize);
    int GetCrowdSizeByDesc() const;
    int GetFightY() const;
    int GetDeadStayTime() const;
    int GetDeadDisplayTime() const;
    int GetMaxSkillEnergy() const;
    int GetKeepAtkDistance() const;
    int GetKeepAtkDisCD() const;
    int GetFood() const;
    int GetModelSkinID() const;
    int GetPriorityAITargetType() const;
    SkillAttackType GetSkillAttackType() const;
    int GetMonsterLevel() const;

    // --- summoner and wave ---
    /// The unit that summoned it, or null.
    BattleActor* GetCallerActor() const;
    int GetCallSkillGroupID() const;
    void SetCallSkillGroupID(int skillGroupID);
    bool IsSummoned() const;
    bool IsCreaturesSummoned() const;
    bool IsStillSummoned() const;
    bool IsSummonCanbeDispel() const;
    int GetInitAIID() const;
    int GetCurPathID() const;
    void SetCurPathID(int pathID);
    int GetPvcGroupID() const;
    const SpawnGroupInfo* GetSpawnBatchConfig() const;
    int GetSpawnWaveId() const;
    /// Marks the death as counted for its wave. False when it was already, as after a revival.
    bool MarkDeathCounted();
    /// Null removes the unit from its group.
    void SetSpawnBatchInfo(const SpawnGroupInfo* info, int groupID);

    // --- display ---
    void ShowActorDisplay(bool bShow);
    void ShowSkillStatusVisiable(bool bShow);
    void ShowMeshRenderVisiable(bool bShow);
    void SetScale(float scale);

  private:
    friend class FullBattleActor;  // the base of all kinds
    explicit BattleActor(Battle* battle);
    BattleActor(Battle* battle, BattleActorType type);

  protected:
    bool NeedsUpdate(ActorUpdate update) const {
        return m_PendingUpdates >> static_cast<int>(update) & 1;
    }
    void RemoveEndedBuffs();
    void ReadTypes();
    void UpdateSpawnLockStatus();
    /// True when a skill could revive the unit now; sets the delay, and the health to restore in
    /// 1/10000.
    bool FindSelfRevival(BattleActor* attacker, int& time, int& ratio);
    void NotifyDeath(BattleActor* attacker);
    MobaSkill* FindSkill(int skillGroupID);

    // The first 64 bytes, up to the table row in m_BattleActorResData, hold what other units read
    // when they look for targets, and the flags of the work due in a frame.
    BattleActorType m_BattleActorType : 8;
    BattleActorState m_State : 8 {};
    uint8_t m_PendingUpdates = 0;  // one bit per ActorUpdate
    bool m_bSpwanLock = false;     // after spawning: the AI is off, and the unit cannot be targeted
    int m_Radius = 0;
    bool m_HasEffect = false;  // has a buff effect, or is invulnerable while casting
    ResActorMoveType m_ActorMoveType : 8 {};
    ResWeaponType m_WeaponType : 8 {};
    BattleTeam* m_Team = nullptr;
    LogicTransform m_Transform;
    BattleActorResData m_BattleActorResData;
    int m_Level = 1;
    MoveType m_MoveType{};

    // The next 64 bytes, up to the first attack in m_BattleActorSkillMgr, hold what the unit's own
    // frame reads.
    Battle* m_Battle;
    UniquePtr<ActorAISystem> m_AISystem;
    UniquePtr<ActorBuffMgr> m_ActorBuffMgr;
    mutable BattleActorSkillMgr m_BattleActorSkillMgr;  // const getters return it, too

    // The rest is not read every frame.
    UniquePtr<BattleActorAttrMgr> m_BattleActorAttrMgr;
    UniquePtr<ActorBehaviorMgr> m_ActorBehaviorMgr;
    BattleTeamGroup* m_TeamGroup = nullptr;
    UniquePtr<BattleActorBlackboard> m_BattleActorBlackboard;
    std::shared_ptr<BattleActorExport> m_BattleActorExport;
    UniquePtr<BattleActorFog> m_BattleActorFog;
    UniquePtr<BattleActorEventMgr> m_BattleActorEventMgr;
    UniquePtr<BattleActorSummonedAttr> m_BattleActorSummonedAttr;
    UniquePtr<BattleActorCarrier> m_ActorCarrier;
    UniquePtr<BattleActorGrass> m_ActorGrass;
    UniquePtr<BattleActorAuxSystem> m_BattleActorAuxSystem;
    AIAttackType m_AIAttackType{};
    int m_SpawnTime = 0;  // ms of the battle, like all times here
    int m_DeadTime = -1;
    int m_beAttackTime = 0;
    int m_LastUpdateBeHeadKillTime = 0;
    std::array<bool, 7> m_BeHeadKillInfos{};                   // which teams may execute it
    QuadTreeNode<BattleActor>* m_InMapQuadTreeNode = nullptr;  // null while it is not on the map
    std::array<UniquePtr<ActorMoveAgent>, 3> m_ActorMoveAgentArray;  // by ActorMoveType
    ActorMoveAgent* m_ActorMoveAgent = nullptr;                      // the one in use
    BevAISeekPathData m_BevAISeekPathData;
    LogicTransform m_SpawnTransform;

    int m_HoldCellX = -1, m_HoldCellZ = -1;
    int m_ObstacleRef = -1;
    const GoldMineRunConfig* m_GoldMineRunConfig = nullptr;
    int m_CardID = -1;
    int m_ExeCmdID = -1;
    int m_ExeAIDecID = -1;
    LogicVector3 m_MoveSpeedDir;
    bool m_IsEnterTransferDoor = false;
    bool m_IsANoFloorToMove = false;
    int m_EnterNoFloorToMoveExeCmdID = -1;
    bool m_IsSkillMove = false;
    bool m_IsGMGodMode = false;
    bool m_BuildingBeSpy = false;
    bool m_CurveLeftMove = true;
    bool m_BeAttractionImpact = false;  // pulled by a black hole
};
