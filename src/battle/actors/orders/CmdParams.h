/*
 * Holds one struct for each kind of order, with Clear() to withdraw the order and State() to
 * report it. The two cast structs have no trigger flag, and clearing them sets their skill to
 * null. The pointers to skills and units are plain references that these structs never delete.
 */
#pragma once

#include "battle/Fwd.h"
#include "battle/map/BattleItemDropsInfo.h"

// Orders as input for a unit's behaviour tree. `bTrigger` marks a pending order; the node that
// carries it out resets it. Clear() keeps some fields.

struct CmdCastSkillParam {
    MobaSkill* mobaSkill = nullptr;
    SkillCastInputMode inputTargeType{};
    // Survives Clear(), unlike the other fields of this struct.
    LogicVector3 skillCastPos;
    BattleActor* lockTarget = nullptr;
    bool bSeekTarget = false;
    int extParam1 = 0;
    LogicVector3 extParamPos;

    void Clear();
    void State(StateVisitor& visit) const;
};

struct CmdCastNormalSkillParam {
    MobaSkill* mobaSkill = nullptr;
    SkillCastInputMode inputTargeType{};
    LogicVector3 skillCastPos;
    BattleActor* lockTarget = nullptr;

    void Clear();
    void State(StateVisitor& visit) const;
};

struct CmdMoveForwardParam {
    bool bTrigger = false;
    LogicVector3 targetPos;
    LogicVector3 transferDoorTargetPos;

    // Only the flag is reset. Both positions keep their old values, so they say nothing about a
    // pending order unless bTrigger is set.
    void Clear() { bTrigger = false; }
    void State(StateVisitor& visit) const;
};

struct CmdRetreatParam {
    bool bTrigger = false;
    LogicVector3 targetPos;

    void Clear() { bTrigger = false; }
    void State(StateVisitor& visit) const;
};

struct CmdPickItem {
    bool bTrigger = false;
    BattleItemDropsInfo dropInfo;

    // dropInfo still describes the last item after this call; check bTrigger before using it.
    void Clear() { bTrigger = false; }
    void State(StateVisitor& visit) const;
};

struct CmdAttackParam {
    bool bTrigger = false;
    BattleActor* targetActor = nullptr;

    // A full reset, so no pointer to the former target stays behind.
    void Clear() { *this = {}; }
    void State(StateVisitor& visit) const;
};

struct CmdAFloorParam {
    bool bTrigger = false;
    LogicVector3 targetPos;
    BattleActor* targetActor = nullptr;  ///< current target on the way
    BattleActor* lockTargetActor = nullptr;
    int lastSearchTime = 0;
    bool bPlayerOp = false;
    LogicVector3 transferDoorTargetPos;  ///< destination after the door
    // This and the two fields below are not touched by Clear().
    LogicVector3 chaseStartPos;
    int lastChaseEndTime = 0;
    bool bStartChase = false;

    void Clear();
    void State(StateVisitor& visit) const;
};
