#pragma once

#include "battle/Fwd.h"
#include "battle/actors/orders/BattleActorEventInput.h"
#include "battle/actors/orders/CmdParams.h"

/// Queues the orders to a unit, and runs them at the start of the unit's frame. Orders that are
/// added later wait for the next frame, but those added while others run are dropped.
class BattleActorEventMgr {
  public:
    void OnCreate(BattleActor* owner) { m_Owner = owner; }
    void Init() {}
    void Clear();
    void OnActorRevival();
    void OnFixedUpdate(int delayTime);

    /// For orders of the player on this device. In a networked battle they go to the server, which
    /// returns them with a frame. Ignores orders to move or attack: give these to the team.
    void AddAsynEventCmd(const BattleActorEventInput& input);
    /// For orders from the battle itself or the server.
    void AddSyncEventCmd(BattleActorEventInput input);
    void RemoveEventCmd(BattleActorEventCmd cmd);

    void State(StateVisitor& visit) const;

  private:
    // One overload per kind of order; other kinds do nothing.
    template <class Args>
    void Run(const Args& /*args*/) {}
    void Run(const BattleActorEventArgs_MoveForward& args);
    void Run(const BattleActorEventArgs_Attack& args);
    void Run(const BattleActorEventArgs_AFloor& args);
    void Run(const BattleActorEventArgs_CastSkill& args);
    void Run(const BattleActorEventArgs_SkillEvent& args);
    void Run(const BattleActorEventArgs_SkillModtify& args);

    MobaSkill* FindSkill(int groupID, const char* message) const;
    void CancelPreviousOrders();
    void BreakCast();
    void CheckFlashBeforeMove(const LogicVector3& targetPos);
    void DoCmdCastSkill(MobaSkill* skill, BattleActorEventArgs_CastSkill args);
    void DoCmdCastNormalSkill(MobaSkill* skill, const BattleActorEventArgs_CastSkill& args);
    ErrCodeDefine CheckCastSkillCond(MobaSkill* skill, const BattleActorEventArgs_CastSkill& args);
    bool IsNextCastRefused(MobaSkill* skill) const;

    BattleActor* m_Owner = nullptr;
    TList<BattleActorEventInput> m_ActorEventInputList;
    // The AI reads these until it casts. A later order overwrites one that is still pending.
    CmdCastSkillParam m_CastSkillParam;
    CmdCastNormalSkillParam m_CastNormalSkillParam;
    TList<BattleActor*> m_AroundActorList;
};

/// Sets up units that have just been summoned.
class BattleActorEventAuxSystem {
  public:
    void OnTriggerCreatedSummorEvent(ResActorTrigEvent type, BattleActor* summorActor,
                                     int skillGroupID);
};
