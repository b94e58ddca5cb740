#pragma once

#include <variant>

#include "battle/Fwd.h"

// Orders to a single unit. Targets are InstHandles, as they may be gone when the order runs.

struct BattleActorEventArgs_MoveStart {};
struct BattleActorEventArgs_MoveEnd {};

struct BattleActorEventArgs_MoveForward {
    LogicVector3 targetPos;
};

struct BattleActorEventArgs_Attack {
    InstHandle<BattleActor> targetActor;
};

struct BattleActorEventArgs_AFloor {
    LogicVector3 targetPos;
    bool bPlayerOp = false;
};

struct BattleActorEventArgs_CastSkill {
    int skillGroupID = 0;
    SkillCastInputMode inputTarget{};
    LogicVector3 skillCastPos;
    InstHandle<BattleActor> target;
    BattleInputSkillRangeType rangeType{};
    bool bSeekTarget = false;
    int extParam1 = 0;
    LogicVector3 extParamPos;
};

struct BattleActorEventArgs_AddSkillPoint {
    SkillBarType skillBarType{};
};

/// An event for a running cast.
struct BattleActorEventArgs_SkillEvent {
    int skillGroupID = 0;
    SkillEventType eventType{};
    int param1 = 0;
    LogicVector3 param_pos;
    LogicVector3 param_dir;
    InstHandle<BattleActor> targetActor;
};

struct BattleActorEventArgs_EquipOp {
    int iObjectId = 0;
    EquipOpType opType{};
    EquipBarType barType{};
    EquipBarType toBarType{};
    int iParam1 = 0;
};

struct BattleActorEventArgs_SkillModtify {
    int iObjectId = 0;
    SkillModtifyType opType{};
    int iParam1 = 0;  ///< id of the skill
};

/// In the order of BattleActorEventCmd.
using BattleActorEventInput =
    std::variant<BattleActorEventArgs_MoveStart, BattleActorEventArgs_MoveEnd,
                 BattleActorEventArgs_MoveForward, BattleActorEventArgs_Attack,
                 BattleActorEventArgs_AFloor, BattleActorEventArgs_CastSkill,
                 BattleActorEventArgs_AddSkillPoint, BattleActorEventArgs_SkillEvent,
                 BattleActorEventArgs_EquipOp, BattleActorEventArgs_SkillModtify>;

inline BattleActorEventCmd CmdOf(const BattleActorEventInput& input) {
    return static_cast<BattleActorEventCmd>(input.index());
}

/// Reports the order and those of its fields that have an effect.
void VisitState(const BattleActorEventInput& input, StateVisitor& visit);
