#pragma once

#include "battle/Fwd.h"

/// Runs the orders of a team. Each is a pooled CmdRuntime, updated every frame until it is
/// finished.
///
/// `teamGroupType` is a group (0 to 2) or all of them (3). Lists of ids may be null.
class BattleTeamCmdSystem {
  public:
    void OnInit(BattleTeam* team) { m_BattleTeam = team; }
    void OnUnInit();
    void ClearCmdRuntime();
    void OnFixedUpdate(int elaspedTime);

    void OnCmdMove(bool bFromPlayer, const LogicVector3& targetPos, bool isCtrlTeamGroup,
                   bool isAllOp, int8_t teamGroupType, const TList<int>* ctrlActorID,
                   bool bShowEffect, bool bOffsetPos);
    void OnCmdAttack(bool bFromPlayer, int targetObjID, bool isCtrlTeamGroup, bool isAllOp,
                     int8_t teamGroupType, const TList<int>* ctrlActorID, bool bShowEffect);
    void OnCmdAFloor(bool bFromPlayer, const LogicVector3& targetPos, bool isCtrlTeamGroup,
                     bool isAllOp, int8_t teamGroupType, const TList<int>* ctrlActorID,
                     bool bShowEffect);

    // Orders to a list of units. `bSetExeCmdRt`: remembered as the group's last order
    void OnCmdMove(const LogicVector3& targetPos, const TList<BattleActor*>& ctrlActorList,
                   int8_t teamGroupType, bool bSetExeCmdRt);
    void OnCmdAttack(int targetObjID, const TList<BattleActor*>& ctrlActorList,
                     int8_t teamGroupType, bool bSetExeCmdRt);
    void OnCmdAFloor(const LogicVector3& targetPos, const TList<BattleActor*>& ctrlActorList,
                     int8_t teamGroupType, bool bSetExeCmdRt);
    void OnCmdDoLastExeCmd(const TList<BattleActor*>& ctrlActorList, int8_t teamGroupType,
                           bool bSetExeCmdRt);

    void OnCmdForceAttackTarget(const BattleEventArgs_AFloor& args);
    void OnCmdCancleForceAttackTarget(const TList<int>* ctrlListId);
    /// Towers and stationary summoned units join a player's attack.
    void OnCmdAttackCallBack(const BattleEventArgs_Attack& args);

    int GetGenerateCmdUID();
    CmdRuntime* GetCmdRunTimeByActorId(int actorObjId) const;
    CmdRuntime* GetCmdRuntimeByCmdID(int cmdID) const;
    bool HasInCmdRunTimeByActorId(const CmdRuntime* cmdRuntime, int actorObjId) const;
    bool IsInLongWaponAfloorWaitToMove(int objectId) const;
    const TList<CmdRuntime*>& GetActiveCmdRunTime() const { return m_ActiveCmdRunTime; }
    /// The path to the target of the unit's order: one point, or none.
    ActorCaculatePathState GetActorCaculatePath(BattleActor* owner,
                                                TList<LogicVector3>& outPathList) const;
    void SetActorListEnterTransferDoorState(BattleActor* owner, const LogicVector3& targetPos,
                                            LogicVector3& formationPos);

    void State(StateVisitor& visit) const;

  private:
    struct Order;

    bool SetCtrlFlags(const Order& order);
    bool SelectRecipients(const Order& order);
    bool AddRecipients(const TList<BattleActor*>& actors);
    template <class Runtime, class... Target>
    CmdRuntime* Start(bool bShowEffect, bool bOffsetPos, Target... target);
    void Record(CmdRuntime* cmdRuntime, const Order& order);
    void RecordOnGroup(CmdRuntime* cmdRuntime, int8_t teamGroupType, bool bSetExeCmdRt);
    void Release(int index);
    BattleActor* FindAlive(int objId) const;
    void SetForceLockActor(const TList<int>& ids, bool flag, BattleActor* target);

    BattleTeam* m_BattleTeam = nullptr;
    TList<CmdRuntime*> m_ActiveCmdRunTime;    ///< oldest first
    TList<BattleActor*> m_SteeringActorList;  ///< units that receive the current order
    TList<BattleActor*> m_TempActorList;
};
