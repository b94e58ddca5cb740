#pragma once

#include "battle/Names.h"
#include "battle/map/BattleItemDropsInfo.h"

// How orders reach the tree of a unit. A trigger says that the order stands; whoever carries it
// out lowers it. Clear() keeps what it does not name.

struct CmdCastSkillParam {
    MobaSkill* mobaSkill = nullptr;
    SkillCastInputMode inputTargeType{};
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

    void Clear() { bTrigger = false; }
    void State(StateVisitor& visit) const;
};

struct CmdAttackParam {
    bool bTrigger = false;
    BattleActor* targetActor = nullptr;

    void Clear() { *this = {}; }
    void State(StateVisitor& visit) const;
};

struct CmdAFloorParam {
    bool bTrigger = false;
    LogicVector3 targetPos;
    BattleActor* targetActor = nullptr;      ///< whom the unit fights on its way
    BattleActor* lockTargetActor = nullptr;  ///< whom it does not let go
    int lastSearchTime = 0;
    bool bPlayerOp = false;
    LogicVector3 transferDoorTargetPos;  ///< where it goes after the door
    LogicVector3 chaseStartPos;
    int lastChaseEndTime = 0;
    bool bStartChase = false;

    void Clear();
    void State(StateVisitor& visit) const;
};
