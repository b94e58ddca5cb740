/*
 * Keeps the AI state of one unit and passes it between the code that gives orders and the
 * behaviour tree that carries them out. Setters fill records inside m_AINodeInputParam, many of
 * which pair their data with a trigger flag; conditions and actions read the same records back
 * through the getters. The cast in progress travels the other way, in m_AINodeOutputParam. Where
 * data and trigger have separate setters, the data should be written first, since raising the
 * trigger alone leaves the previous order's values in force. Units, skills and team groups are
 * held as plain pointers without ownership.
 */
#pragma once

#include <array>
#include <memory>

#include "battle/Fwd.h"
#include "battle/ai/AITypes.h"
#include "battle/ai/ActorAICmdSystem.h"
#include "battle/ai/ActorAIParams.h"
#include "battle/ai/ActorAISkillDecision.h"
#include "battle/ai/tree/BevNodeParams.h"

/// The AI of a unit. In each frame it updates its vision, runs its behaviour tree once and clears
/// the orders for that frame. Orders, conditions and actions share its parameters.
///
/// Without a tree (id 0) the AI does nothing: it sees no targets, and skill mutexes never expire.
class alignas(64) ActorAISystem {
    // The data that each frame reads, up to the vision, fills one cache line. Three flags save a
    // look into the lists and records further down.
    BevNode* m_BevRootNode = nullptr;  ///< owned by ActorMgr
    // Tells whether the tree is in the middle of a run. A tree that is dropped during that time
    // has to outlive the run, because its nodes are still on the call stack; m_DetachedTrees holds
    // it until then.
    bool m_IsTreeRunning = false;
    bool m_bEnableAI = true;
    bool m_bEnableCmd = true;
    // Mirrors whether afloorParam.lockTargetActor is set, so that the getter can answer without
    // reading the large record at the end of the class. SetBevAFloorLockTarget writes both; a
    // direct write to the record leaves this flag stale.
    bool m_HasAFloorLock = false;

  public:
    // Like the other two m_Has flags, this repeats something that is stored elsewhere. Code that
    // adds or removes the underlying data must update the flag too, or a reader that checks only
    // the flag gets the wrong answer.
    bool m_HasCurFrameCmd = false;
    bool m_HasSkillMutex = false;
    bool m_bEnbaleBevTree = true;
    // Kept apart from m_CmdbOpenVisual so that the two reasons for closing the vision do not
    // overwrite each other. An action that ends and sets this flag again leaves a unit that waits
    // to be attacked as it was.
    bool m_bOpenVisual = true;     ///< off while some actions run
    bool m_CmdbOpenVisual = true;  ///< off for units that wait to be attacked
    bool m_bInBattle = false;
    bool m_bForceLockActor = false;
    AINodeOutputParam m_AINodeOutputParam;
    // Set to null until a unit is attached, and not owned. Code that runs before OnCreate cannot
    // count on it.
    BattleActor* m_Owner = nullptr;
    std::unique_ptr<ActorAIVision> m_ActorAIVision;
    // The size must cover each value of the enum that is used as an index. A new value beyond 12
    // needs a larger array. All entries start as false, so no automatic behaviour is enabled by
    // default.
    std::array<bool, 13> m_bAutoBevFlag{};  ///< by Bev_AIAutoControlType
    BattleActor* m_ForceLockActor = nullptr;
    // Independent of m_ForceLockActor and of the lock target in afloorParam: none of the inline
    // setters below keeps the three in step.
    BattleActor* lockTrget = nullptr;  ///< the unit that the player tapped
    ActorAISkillDecision m_ActorAISkillDecision;
    ActorAICmdSystem m_ActorAICmdSystem;
    std::unique_ptr<ActorAISense> m_ActorAISense;

    ActorAISystem();
    // Defined out of line, as unique_ptr needs the complete type when it destroys its object, and
    // a header can then make do with forward declarations. The unique_ptr members also rule out
    // copying, and the declared destructor suppresses the implicit move, so the object stays at
    // one address and pointers to its embedded members hold for its lifetime.
    ~ActorAISystem();

    void OnCreate(BattleActor* actor);
    void OnDestroy();
    void Init(int bevId);
    void Clear();
    void Reset();
    void CreateBevTree();
    void DeleteBevTree();
    void OnFixedUpdate(int elapsedTime);

    // Switches
    /// Switching the AI back on resets it and enables all automatic behaviours. It is on for a new
    /// unit, which therefore also needs EnableAutoAI(true).
    void EnableAI(bool val);
    bool IsEnabelAI() const { return m_bEnableAI; }
    // Changes the flag alone. Orders that are already stored in the input records keep their data
    // and triggers.
    void EnableCmd(bool val) { m_bEnableCmd = val; }
    bool IsEnableCmd() const { return m_bEnableCmd; }
    void EnableBevTree(bool val) { m_bEnbaleBevTree = val; }
    bool IsEnableBevTree() const { return m_bEnbaleBevTree; }
    void EnableVisual(bool val) { m_bOpenVisual = val; }
    bool IsEnableVisual() const { return m_bOpenVisual; }
    void EnableCmdVisual(bool val) { m_CmdbOpenVisual = val; }
    bool IsEnableCmdVisual() const { return m_CmdbOpenVisual; }
    /// For units that wait to be attacked.
    void WakeUp();
    // Overwrites all 13 flags at once, so choices made earlier through SetAutoFlag are lost. To
    // enable all but one behaviour, call this first and SetAutoFlag after it.
    void EnableAutoAI(bool isEnabled) { m_bAutoBevFlag.fill(isEnabled); }
    bool GetAutoFlag(Bev_AIAutoControlType type) const;
    void SetAutoFlag(Bev_AIAutoControlType type, bool val);
    void ChangeAIAutoStatus(MobaSkill* mobaSkill);
    void SetForceLockActor(bool flag, BattleActor* target);

    // Events of the unit
    void OnPreCastSkill(MobaSkill* mobaSkill, bool hasBeforeRock, SkillInputCastType castType,
                        BattleActor* target, int iSkillSeqID);
    void OnSkillBerforeAttkRoll(int skillID, int skillSeqID);
    void OnSkillAtttackTimeEnd(int skillID, int skillSeqID);
    void OnSkillBeBreak(MobaSkill* mobaSkill, bool bBerforeAttkRoll, int skillSeqID);
    void OnSkillChatStart(MobaSkill* mobaSkill);
    void OnSkillChatEnd(MobaSkill* mobaSkill, bool bBreak);
    void OnBeAttacked(BattleActor* pAttacker, const SkillDataCopy* skillData, int iDamageValue);
    void OnAttack(BattleActor* pTarget);
    void OnAITargetChange(BattleActor* newTarget, BattleActor* lastTarget);
    void OnBattleStatusChange(bool bInBattle);
    void OnBackSpawnFinished();
    void OnAICancelBuild() {}
    void OnAutoEscape(BattleActor* /*pAttacker*/, const SkillDataCopy* /*skillData*/,
                      int /*iDamageValue*/, BattleActor* /*target*/) {}

    bool IsInBattle() const { return m_bInBattle; }
    void SetEnterBattle(bool bVal);
    int GetLastEnterBattleTime() const { return m_LastEnterBattleTime; }
    // Lends the object; the unique_ptr keeps ownership, so callers must not delete it. The result
    // is null as long as no vision has been created.
    ActorAIVision* GetActorAIVision() const { return m_ActorAIVision.get(); }
    ActorAISense* GetActorAISense() const { return m_ActorAISense.get(); }
    ActorAISkillDecision* GetActorAISkillDecision() { return &m_ActorAISkillDecision; }
    ActorAICmdSystem* GetActorAICmdSystem() { return &m_ActorAICmdSystem; }
    // Gives write access to all records. Changing afloorParam.lockTargetActor through this pointer
    // bypasses m_HasAFloorLock, so use SetBevAFloorLockTarget for that field.
    AINodeInputParam* GetAINodeInputParam() { return &m_AINodeInputParam; }
    AINodeOutputParam* GetAINodeOutputParam() { return &m_AINodeOutputParam; }
    int GetAIID() const { return m_AIId; }
    BevNode* GetAIRootNode() const { return m_BevRootNode; }
    ActorCaculatePathRequest* GetActorCaculatePathRequest() const;
    bool HasBevNodeRun() const;

    // The skill being cast, and the one being channelled
    Bev_SkillCastState GetCastSkillState() const { return m_AINodeOutputParam.curCastState; }
    // Moves only the state. The current skill and its sequence id stay as they are and have to be
    // changed separately when another cast begins.
    void SetCastSkillState(Bev_SkillCastState val) { m_AINodeOutputParam.curCastState = val; }
    void SetBevOutputCastSkill(MobaSkill* mobaSkill, int iSkillSeqID);
    MobaSkill* GetBevOutputCastSkill() const;
    MobaSkill* GetBevChatCastSkill() const;
    int GetBevOutputSkillSeqID() const { return m_AINodeOutputParam.curSkillSeqID; }
    // Before and after the roll are two values of one state, so they are never true together, but
    // both can be false, for example when no cast is in progress. The negation of one does not
    // imply the other.
    bool IsSkillBeforeRoll() const {
        return GetCastSkillState() == Bev_SkillCastState::BEVSKILL_CAST_BEFOREROCK;
    }
    bool IsSkillAfterRoll() const {
        return GetCastSkillState() == Bev_SkillCastState::BEVSKILL_CAST_AFTERROCK;
    }
    bool IsSkillCastFinished() const { return m_AINodeOutputParam.IsSkillCastFinished(); }
    bool IsSkillChatting() const { return m_AINodeOutputParam.IsSkillChatting(); }
    bool IsSkillChatCanCmdMove() const { return m_AINodeOutputParam.bSkillChatCanCmdMove; }

    // Orders: to move
    void SetBevMoveForwardParam(const LogicVector3& pos) {
        // Both positions start out equal, which discards a door position left by an earlier order.
        // The trigger is untouched, so a move that is already triggered continues with the new
        // target.
        CmdMoveForwardParam& param = m_AINodeInputParam.moveForwardParam;
        param.targetPos = param.transferDoorTargetPos = pos;
    }
    void SetBevMoveForwardTrigger(bool val) { m_AINodeInputParam.moveForwardParam.bTrigger = val; }
    bool IsBevMoveForwardTrigger() const { return m_AINodeInputParam.moveForwardParam.bTrigger; }
    // to attack
    void SetBevAttackParam(BattleActor* actor) {
        // Stores the target without starting the attack; SetBevAttackTrigger does that. Lowering
        // the trigger later does not clear the target either, so GetAttackTarget can still return
        // the unit of a finished order.
        m_AINodeInputParam.attackParam.targetActor = actor;
    }
    void SetBevAttackTrigger(bool val) { m_AINodeInputParam.attackParam.bTrigger = val; }
    bool IsBevAttackTrigger() const { return m_AINodeInputParam.attackParam.bTrigger; }
    BattleActor* GetAttackTarget() const { return m_AINodeInputParam.attackParam.targetActor; }
    // to move and attack on the way
    void SetBevAFloorParam(const LogicVector3& pos, bool bPlayerOp) {
        // Begins a new order without the free target found during the last one. The lock target,
        // the trigger, the search time and the chase data survive, so a caller that wants a fresh
        // start has to reset them itself.
        CmdAFloorParam& param = m_AINodeInputParam.afloorParam;
        param.targetPos = param.transferDoorTargetPos = pos;
        param.targetActor = nullptr;
        param.bPlayerOp = bPlayerOp;
    }
    void SetBevAFloorTrigger(bool val) { m_AINodeInputParam.afloorParam.bTrigger = val; }
    bool IsBevAFloorTrigger() const { return m_AINodeInputParam.afloorParam.bTrigger; }
    bool IsPlayerOpBevAFloor() const { return m_AINodeInputParam.afloorParam.bPlayerOp; }
    LogicVector3 GetBevAFloorTargetPos() const { return m_AINodeInputParam.afloorParam.targetPos; }
    void SetBevAFloorFreeTarget(BattleActor* actor) {
        m_AINodeInputParam.afloorParam.targetActor = actor;
    }
    BattleActor* GetBevAFloorFreeTarget() const {
        return m_AINodeInputParam.afloorParam.targetActor;
    }
    void SetBevAFloorLockTarget(BattleActor* actor) {
        // The pointer converts to bool: null clears the flag and any unit sets it. Keeping both
        // writes in this one place is what lets the getter rely on the flag.
        m_HasAFloorLock = actor;
        m_AINodeInputParam.afloorParam.lockTargetActor = actor;
    }
    BattleActor* GetBevAFloorLockTarget() const {
        // Without a lock the record is not read at all, which spares a cache line in the common
        // case.
        return m_HasAFloorLock ? m_AINodeInputParam.afloorParam.lockTargetActor : nullptr;
    }
    void SetBevAFloorSearchTargetTime(int time) {
        m_AINodeInputParam.afloorParam.lastSearchTime = time;
    }
    int GetBevAFloorSearchTargetTime() const {
        return m_AINodeInputParam.afloorParam.lastSearchTime;
    }
    void SetBevAFloorLastChaseEndTime();
    int GetBevAFloorLastChaseEndTime() const {
        return m_AINodeInputParam.afloorParam.lastChaseEndTime;
    }
    void SetBevAFloorChaseStartPos(const LogicVector3& pos) {
        m_AINodeInputParam.afloorParam.chaseStartPos = pos;
    }
    LogicVector3 GetBevAFloorChaseStartPos() const {
        return m_AINodeInputParam.afloorParam.chaseStartPos;
    }
    void SetBevAFloorStartChase(bool val) { m_AINodeInputParam.afloorParam.bStartChase = val; }
    bool GetBevAFloorIsStartChase() const { return m_AINodeInputParam.afloorParam.bStartChase; }
    // to cast: the caller still owns the record
    void SetBevCmdCastSkillParam(CmdCastSkillParam* param) {
        // Only the address is stored, so the record must stay alive until the order is done or
        // this is set to null. Later changes by the caller are visible here at once.
        m_AINodeInputParam.cmdCastSkillParam = param;
    }
    CmdCastSkillParam* GetBevCmdCastSkillParam() const {
        return m_AINodeInputParam.cmdCastSkillParam;
    }
    void SetInputParamCmdSkill(MobaSkill* skill, SkillCastInputMode inputTargetType,
                               const LogicVector3& castPos, BattleActor* lockTarget);
    void SetInputParamCmdSkill(MobaSkill* skill, SkillCastInputMode inputTargetType,
                               const LogicVector3& castPos, BattleActor* lockTarget,
                               const LogicVector3& extParamPos);
    /// Drops orders for a skill that the unit has lost.
    void OnForgetSkill(const MobaSkill* skill);
    void SetBevCmdCastNormalSkillParam(CmdCastNormalSkillParam* param) {
        m_AINodeInputParam.cmdCastNormalSkillParam = param;
    }
    void SetInputParamCmdNormalSkill(MobaSkill* skill, SkillCastInputMode inputTargetType,
                                     const LogicVector3& castPos, BattleActor* lockTarget);
    // to flee, to retreat, to pick something up
    EscapeParam* GetBevCmdEscapeParam() { return &m_AINodeInputParam.escapeParam; }
    // Lowers the trigger and keeps the rest of the record, so the values of the last flight can
    // still be read afterwards.
    void SetBevCmdEscapeFinished() { m_AINodeInputParam.escapeParam.bTrigger = false; }
    void SetBevCmdRetreatTrigger(const LogicVector3& pos) {
        // Position and trigger are written together, so a retreat cannot start with the position
        // of an earlier one.
        m_AINodeInputParam.retreatParam = {true, pos};
    }
    void SetBevCmdRetreatFinished() { m_AINodeInputParam.retreatParam.bTrigger = false; }
    void SetCmdPickItemTrigger(bool val) { m_AINodeInputParam.cmdPickItem.bTrigger = val; }
    bool GetCmdPickItemTrigger() const { return m_AINodeInputParam.cmdPickItem.bTrigger; }
    void SetCmdPickItemDropsInfo(const BattleItemDropsInfo& info) {
        m_AINodeInputParam.cmdPickItem.dropInfo = info;
    }
    // Returns a copy, which stays unchanged when a later order replaces the stored drop.
    BattleItemDropsInfo GetCmdPickItemDropsInfo() const {
        return m_AINodeInputParam.cmdPickItem.dropInfo;
    }

    // Behaviours
    void SetBevTpTrigger(bool val) { m_AINodeInputParam.tpParam.bTrigger = val; }
    // Does not touch the distance walked so far. ClearBackSpawnMoveDistance has to be called as
    // well if the count should start again at zero.
    void SetBackSpwanTrigger(bool val) { m_AINodeInputParam.backSpwanParam.trigger = val; }
    bool GetBackSpwanTrigger() const { return m_AINodeInputParam.backSpwanParam.trigger; }
    void AddBackSpawnMoveDistance(int distance) {
        // Adds up over calls: steps of 300 and 200 give 500, and the sum keeps growing until it is
        // cleared.
        m_AINodeInputParam.backSpwanParam.totalMoveDistance += distance;
    }
    void ClearBackSpawnMoveDistance() { m_AINodeInputParam.backSpwanParam.totalMoveDistance = 0; }
    void SetFollowParamTarget(BattleActor* actor) {
        m_AINodeInputParam.followTargetParam.target = actor;
    }
    BattleActor* GetFollowParamTarget() const {
        return m_AINodeInputParam.followTargetParam.target;
    }
    void SetFollowSelfTeamGroupTrigger(bool val) {
        m_AINodeInputParam.followSelfTeamGroupParam.trigger = val;
    }
    bool IsFollowSelfTeamGroupTrigger() const {
        return m_AINodeInputParam.followSelfTeamGroupParam.trigger;
    }
    void SetFollowOneTeamGroupTrigger(bool trigger, BattleTeamGroup* teamGroup, int followDisMin,
                                      int followDisMax) {
        m_AINodeInputParam.followOneTeamGroupParam = {trigger, teamGroup, followDisMin,
                                                      followDisMax};
    }
    // Returns a reference to the live record, so its contents change with the next set or clear.
    // Copy it if the values are needed beyond that.
    const FollowOneTeamGroupParam& GetFollowOneTeamGroupParam() const {
        return m_AINodeInputParam.followOneTeamGroupParam;
    }
    void ClearFollowOneTeamGroupParam() { m_AINodeInputParam.followOneTeamGroupParam.Clear(); }
    bool IsFollowOneTeamGroupTrigger() const {
        return m_AINodeInputParam.followOneTeamGroupParam.trigger;
    }
    void SetBackFormationParam(bool trigger, const LogicVector3& pos) {
        // The position is replaced even when the trigger is false, so cancelling through this call
        // also loses the old position unless the caller passes it again.
        m_AINodeInputParam.backFormationParam = {trigger, pos};
    }
    bool IsBackFormationTrigger() const { return m_AINodeInputParam.backFormationParam.bTrigger; }
    LogicVector3 GetBackFormationPos() const {
        return m_AINodeInputParam.backFormationParam.targetPos;
    }
    void SetSkillSeekTargetParam(bool trigger, BattleActor* actor, MobaSkill* skill) {
        m_AINodeInputParam.skillSeekTargetParam = {trigger, actor, skill};
    }
    /// Leaves the trigger as it is.
    void SetSkillSeekTargetParam(BattleActor* actor, MobaSkill* skill) {
        SetSkillSeekTargetParam(IsSkillSeekTargetTrigger(), actor, skill);
    }
    bool IsSkillSeekTargetTrigger() const {
        return m_AINodeInputParam.skillSeekTargetParam.bTrigger;
    }
    void SetSeekTargetPosParam(bool trigger, const LogicVector3& pos) {
        m_AINodeInputParam.seekTargetPosParam = {trigger, pos};
    }
    void SetMoveOutParam(bool trigger, const LogicVector3& pos) {
        m_AINodeInputParam.moveOutParamParam = {trigger, pos};
    }
    void SetBevKeepAtkDistanceParam(bool trigger, const LogicVector3& pos, int triggerTime) {
        m_AINodeInputParam.keepAtkDistanceParam = {trigger, pos, triggerTime};
    }
    bool IsBevKeepAtkDistanceTrigger() const {
        return m_AINodeInputParam.keepAtkDistanceParam.bTrigger;
    }
    // Position and trigger time remain readable through GetBevKeepAtkDistanceParam after the
    // trigger has dropped.
    void SetBevKeepAtkDistanceFinished() {
        m_AINodeInputParam.keepAtkDistanceParam.bTrigger = false;
    }
    const KeepAtkDistanceParam& GetBevKeepAtkDistanceParam() const {
        return m_AINodeInputParam.keepAtkDistanceParam;
    }
    void SetBevMoveToBuildingPos(const LogicVector3& pos) {
        m_AINodeInputParam.moveToBuildingParam.targetPos = pos;
    }
    LogicVector3 GetBevMoveToBuildingPos() const {
        return m_AINodeInputParam.moveToBuildingParam.targetPos;
    }
    // The position and the building id are set by their own calls and are not checked here, so
    // both should be in place before the trigger is raised.
    void SetBevMoveToBuildingTrigger(bool val) {
        m_AINodeInputParam.moveToBuildingParam.bTrigger = val;
    }
    bool GetBevMoveToBuildingTrigger() const {
        return m_AINodeInputParam.moveToBuildingParam.bTrigger;
    }
    void SetBevBuildingObjID(int id) { m_AINodeInputParam.moveToBuildingParam.buildingObjID = id; }
    int GetBuildingObjID() const { return m_AINodeInputParam.moveToBuildingParam.buildingObjID; }
    void SetAtkBackFormationTargetParam(const LogicVector3& pos, int targetObjID) {
        AtkBackFormationParam& param = m_AINodeInputParam.atkBackFormationParam;
        // The braces are evaluated before the assignment, so the old trigger is read first and
        // written back unchanged. Position and target id can therefore be updated while the
        // behaviour is active.
        param = {param.bTrigger, pos, targetObjID};
    }
    void SetAtkBackFormationTriggerParam(bool val) {
        m_AINodeInputParam.atkBackFormationParam.bTrigger = val;
    }
    bool IsAtkBackFormationTrigger() const {
        return m_AINodeInputParam.atkBackFormationParam.bTrigger;
    }
    int GetAtkBackFormationTargetObjIDParam() const {
        return m_AINodeInputParam.atkBackFormationParam.targetObjID;
    }
    void SetAttackObstacleTargetActor(BattleActor* actor) {
        m_AINodeInputParam.attackObstacleParam.targetObstacleActor = actor;
    }
    BattleActor* GetAttackObstacleTargetActor() const {
        return m_AINodeInputParam.attackObstacleParam.targetObstacleActor;
    }
    void SetSpawnBackTeamTrigger(bool val) { m_AINodeInputParam.spawnBackTeam.bTrigger = val; }
    bool GetSpawnBackTeamTrigger() const { return m_AINodeInputParam.spawnBackTeam.bTrigger; }

    void State(StateVisitor& visit) const;

  private:
    // Pairs a root with its tree id, as m_AIId may already belong to another tree by the time the
    // entry is handled. Equality compares both members, so two trees with the same id still count
    // as different entries.
    struct DetachedTree {
        int id = 0;
        BevNode* root = nullptr;
        bool operator==(const DetachedTree&) const = default;
    };

    void RunTree();
    void DeleteDetachedTrees();
    void CheckKeepAtkDistance();
    MobaSkill* SkillOfGroup(int skillGroupID) const;
    void UpdateInBattle();
    void UpdateForceLockActor();

    TList<DetachedTree> m_DetachedTrees;  ///< returned to the pool after the current run
    int m_AIId = 0;
    int m_LastEnterBattleTime = 0;
    std::unique_ptr<ActorCaculatePathRequest> m_CaculatePathRequest;
    AIBuildAutoCancelParam m_AIBuildAutoCancelParam;

  public:
    // Placed behind the fields that each frame reads; moving it up would push them out of the
    // first cache line.
    AINodeInputParam m_AINodeInputParam;  ///< last, as it is large and rarely read
};
