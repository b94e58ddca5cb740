#pragma once

#include <deque>
#include <memory>

#include "battle/Fwd.h"

/// The last order to all units of one kind, or to the whole group.
struct ArmCmdRunTimeInfo {
    bool m_bAllTeam = true;
    int m_ArmResID = 0;
    int m_ExeCmdID = -1;
    CmdRuntimeType m_LastExeCmdType{};
    LogicVector3 m_CmdMoveTarget;  ///< of an attack: the target's position
    InstHandle<BattleActor> m_CmdAtkTarget;

    void Clear() { *this = {}; }
    void State(StateVisitor& visit) const;
};

/// One of a team's three groups. The team holds the list of its units; the group remembers their
/// orders, and repeats them to units that join later.
class BattleTeamGroup {
  public:
    BattleTeam* m_Team = nullptr;
    BattleTeamGroupType m_TeamGroupType{};
    std::shared_ptr<BattleTeamGroupExport> m_BattleTeamGroupExport;
    std::deque<ArmCmdRunTimeInfo> m_TeamGroupArmInfo;  ///< a deque keeps pointers valid
    CmdRuntimeType m_LastExeCmdType{};
    LogicVector3 m_CmdMoveTarget;
    InstHandle<BattleActor> m_CmdAtkTarget;
    bool m_bSetAssemblyPos = false;
    LogicVector3 m_AssemblyPos;
    bool m_bCtrlTeamGroup = true;  ///< the player commands the group as a whole
    bool m_bAllOp = false;         ///< the player commands all groups at once
    FormationHeroPosType m_FormationHeroPosType{};
    bool m_LastCmdTp = false;  ///< a hero teleported since the last order

    BattleTeamGroup();
    ~BattleTeamGroup();

    void OnInit(BattleTeam* team, BattleTeamGroupType teamGroupType);
    void OnUnInit();
    void OnBattleStart() {}
    void OnFixedUpdate(int elapsedTime);
    void SetTeamGroupAIEnable(bool /*bEnable*/) {}

    // Events of its units
    void OnBattleActorSpawn(BattleActor* actor);
    void OnHeroRevival(BattleActor* actor);
    void OnActorSwitchToGroupCallBack(const TList<BattleActor*>& actorList);
    void OnAvatarFinished(BattleActor* actor, int beforeResId);
    void OnBattleActorDie(BattleActor* actor);
    void OnHeroTp(BattleActor* /*hero*/) { m_LastCmdTp = true; }

    // Orders
    /// Remembers an order to the whole group or to all units of one kind.
    void SetExeCmdRuntime(CmdRuntime* cmdRuntime, bool isCtrlTeamGroup, int kindArmResID);
    /// The last order, or null. `bLast`: the last match, not the first.
    ArmCmdRunTimeInfo* GetExeCmdRuntime(bool isCtrlTeamGroup, int kindArmResID, bool bLast);
    void OnExecuteLastCmd(BattleActor* actor, int targetResId);
    void SetCtrlTeamGroup(bool bCtrlTeamGroup, bool bAllOp);
    void SetAssemblyPos(const LogicVector3& pos, bool isShow);
    void ClearTeamGroupAssemblyPos();
    void ClearTeamGroupArmInfo(BattleActor* actor);
    void ClearTeamGroupArmInfo();
    void OnMovePosition(const LogicVector3& targetPos);

    /// Living units and all heroes. Overwritten by the next call, even from within your loop.
    const TList<BattleActor*>& GetActorList();
    /// The average position of the units that move with the group; zero if there are none.
    LogicVector3 GetAVGPosition() const;
    LogicVector3 GetAVGPositionAir() const;
    LogicVector3 GetAVGPositionGround() const;
    LogicVector3 GetNearestActorPosToAVGPos() const { return m_NearestActorPosToAVGPos; }
    bool CheckNeedBackTeam(BattleActor* actor) const;
    /// Replaces the list with the living units of this kind, followed by all living heroes.
    void GetMemberCopy(TList<BattleActor*>& list, BattleActorType type,
                       BattleActorSubType subType) const;
    int GetMembeNum(BattleActorType type, BattleActorSubType subType) const;
    bool IsTeamGroupEmpty() { return GetActorList().Count() == 0; }
    int GetFod() const;
    /// Checks the last result of GetActorList().
    bool IsAllDieByActorType(BattleActorType type) const;

    LogicVector3 GetMoveTarget() const { return m_CmdMoveTarget; }
    LogicVector3 GetAssemblyPos() const { return m_AssemblyPos; }
    bool IsSetAssemblyPos() const { return m_bSetAssemblyPos; }
    bool GetCtrlTeamGroupState() const { return m_bCtrlTeamGroup; }
    BattleTeam* GetBattleTeam() const { return m_Team; }
    BattleTeamGroupType GetBattleTeamGroupType() const { return m_TeamGroupType; }
    BattleTeamGroupExport* GetBattleTeamGroupExport() const {
        return m_BattleTeamGroupExport.get();
    }
    Battle* GetBattle() const;
    BattleTeamGroupType GetLastTPTeamGroupType() const { return m_LastTPTeamGroupType; }
    BattleActor* GetLastTPTarget() const;
    void SetFormationHeroPosType(FormationHeroPosType type) { m_FormationHeroPosType = type; }
    void SetLastTPTeamGroupType(BattleTeamGroupType type) { m_LastTPTeamGroupType = type; }
    void SetLastTPTarget(BattleActor* actor);

    void State(StateVisitor& visit) const;

  private:
    const TList<BattleActor*>& Members() const;
    template <class Filter>
    LogicVector3 AveragePosition(Filter&& filter) const;
    /// Handles one of `newcomers` units that join together.
    void OnHandlerToNewEnterGroupActor(BattleActor* actor, int newcomers);
    void UpdateCmdAtk();
    void UpdateNearestActorPosToAVGPos();

    TList<BattleActor*> m_TeamActorList;
    TList<int> m_CtrlActorID;
    int m_StartTime = 0;
    BattleTeamGroupType m_LastTPTeamGroupType{};
    InstHandle<BattleActor> m_LastTPTarget;
    LogicVector3 m_NearestActorPosToAVGPos;
};
