#pragma once

#include "battle/Names.h"
#include "battle/actors/orders/BattleActorEventInput.h"
#include "battle/actors/orders/CmdParams.h"

/// The orders to one unit. They run first in its frame: one that comes later waits for the next.
class BattleActorEventMgr {
  public:
    void OnCreate(BattleActor* owner) { m_Owner = owner; }
    void Init() {}
    void Clear();
    void OnActorRevival();
    void OnFixedUpdate(int delayTime);

    /// From the player at this device. In networked play it goes to the server and comes back in a
    /// frame of his.
    void AddAsynEventCmd(const BattleActorEventInput& input);
    /// From the battle itself, and from the server.
    void AddSyncEventCmd(BattleActorEventInput input);
    void RemoveEventCmd(BattleActorEventCmd cmd);

    void State(StateVisitor& visit) const;

  private:
    // By kind of order; what has no rule does nothing.
    template <class Args>
    void Run(const Args& /*args*/) {}
    void Run(const BattleActorEventArgs_MoveForward& args);
    void Run(const BattleActorEventArgs_Attack& args);
    void Run(const BattleActorEventArgs_AFloor& args);
    void Run(const BattleActorEventArgs_CastSkill& args);
    void Run(const BattleActorEventArgs_SkillEvent& args);
    void Run(const BattleActorEventArgs_SkillModtify& args);

    MobaSkill* FindSkill(int groupID, const char* message) const;
    void DropFormerOrders();
    void BreakCast();
    void CheckFlashBeforeMove(const LogicVector3& targetPos);
    void DoCmdCastSkill(MobaSkill* skill, BattleActorEventArgs_CastSkill args);
    void DoCmdCastNormalSkill(MobaSkill* skill, const BattleActorEventArgs_CastSkill& args);
    ErrCodeDefine CheckCastSkillCond(MobaSkill* skill, const BattleActorEventArgs_CastSkill& args);
    bool IsNextCastRefused(MobaSkill* skill) const;

    BattleActor* m_Owner = nullptr;
    TList<BattleActorEventInput> m_ActorEventInputList;
    // The mind reads these until it acts: a later order overwrites one that was not carried out.
    CmdCastSkillParam m_CastSkillParam;
    CmdCastNormalSkillParam m_CastNormalSkillParam;
    TList<BattleActor*> m_AroundActorList;
};

/// What happens to a unit when it has been summoned.
class BattleActorEventAuxSystem {
  public:
    void OnTriggerCreatedSummorEvent(ResActorTrigEvent type, BattleActor* summorActor,
                                     int skillGroupID);
};
