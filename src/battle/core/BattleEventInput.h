#pragma once

#include <memory>
#include <string>
#include <variant>
#include <vector>

#include "battle/Fwd.h"
#include "battle/protocol/FrameCommands.h"

/// Ids of units. Null means that no list was given, which differs from an empty list.
using ActorIds = std::shared_ptr<const TList<int>>;

struct BattleEventArgs_MoveStart {};

/// `teamGroupType` is a group from 0 to 2, or 3 for all groups where an order allows it.
struct BattleEventArgs_MoveForward {
    LogicVector3 targetPos;
    bool isCtrlTeamGroup = false;
    bool isAllOp = false;
    int8_t teamGroupType = 0;
    ActorIds ctrlActorID;
};

struct BattleEventArgs_MoveEnd {};

struct BattleEventArgs_Attack {
    int targetObjID = 0;
    bool isCtrlTeamGroup = false;
    bool isAllOp = false;
    int8_t teamGroupType = 0;
    ActorIds ctrlActorID;
};

struct BattleEventArgs_AFloor {
    LogicVector3 targetPos;
    int targetObjectId = 0;  ///< above 0: attack this unit, and no other
    bool isCtrlTeamGroup = false;
    bool isAllOp = false;
    int8_t teamGroupType = 0;
    ActorIds ctrlActorID;
    bool isPlayerOp = false;
};

struct BattleEventArgs_CastSkill {
    int actorResID = 0;
    int skillGroupID = 0;
};

struct BattleEventArgs_FocusTarget {
    int iTargetObjID = 0;
};

struct BattleEventArgs_Retreat {};

struct BattleEventArgs_UseItem {
    int iResID = 0;
    int iParam1 = 0;
    LogicVector3 VParam1;
    SkillCastInputMode skillCastInputMode{};
    LogicVector3 skillCastPos;
    int iSkillTargetObjID = 0;
    int iSkillCasterObjId = 0;
};

struct BattleEventArgs_MoveOut {
    LogicVector3 targetPos;
    int Radius = 0;
};

struct BattleEventArgs_SetAssemblyPos {
    LogicVector3 targetPos;
    int8_t teamGroupType = 0;
};

struct BattleEventArgs_SwitchTeamGroup {
    bool bOpAllTeamGroup = false;
    int8_t fromTeamGroupType = 0;
    int8_t toTeamGroupType = 0;
    int actorResID = 0;
    int actorCnt = 0;
    bool bAppointActors = false;
    ActorIds appointActorIds;
};

struct BattleEventArgs_ChangeTeamGroup {
    BattleTeamGroupType teamGroup{};
};

struct BattleEventArgs_Construct {
    ConstructOpType opType{};
    int param1 = 0;
    int param2 = 0;
    int8_t teamGroupType = 0;
    TechType techType{};
};

struct BattleEventArgs_Building {
    ConstructOpType opType{};
    BuildFuncType funcType{};
    int resID = 0;
    LogicVector3 pos;
    int targetObjectID = 0;
    int buildParam1 = 0;
};

struct BattleEventArgs_SpyPoint {
    int iObjID = 0;
    LogicVector3 pos;
};

struct BattleEventArgs_TeamSetting {
    std::vector<BattleTeamCreateSystemParam> systems;
};

struct BattleEventArgs_Surrender {
    LegionType surrenderLeigonType{};
};

struct BattleEventArgs_GmCmd {
    std::string cmd;
};

struct BattleEventArgs_GmScaleTimeCmd {
    int scalePercent = 0;
};

struct BattleEventArgs_GameEndNotify {
    int winLegionType = 0;
    bool IsBattleNotMatch = false;
};

struct BattleEventArgs_EventNotify {
    CSBattleEventType eventType{};
    int param1 = 0;
    int param2 = 0;
    LogicVector3 point;
};

struct BattleEventArgs_RefudeCmd {
    CSBattleEventType eventType{};
    ActorIds ctrlActorID;
    bool bCancle = false;
};

struct BattleEventArgs_SwitchCastSkillRModeCmd {
    SkillRCastMode skillRCastMode{};
};

/// An order to the battle, from the team `teamType`.
struct BattleEventInput {
    BattleTeamType teamType{};
    /// In the same order as BattleInputCmd.
    std::variant<BattleEventArgs_MoveStart, BattleEventArgs_MoveForward, BattleEventArgs_MoveEnd,
                 BattleEventArgs_Attack, BattleEventArgs_AFloor, BattleEventArgs_CastSkill,
                 BattleEventArgs_FocusTarget, BattleEventArgs_Retreat, BattleEventArgs_UseItem,
                 BattleEventArgs_MoveOut, BattleEventArgs_SetAssemblyPos,
                 BattleEventArgs_SwitchTeamGroup, BattleEventArgs_ChangeTeamGroup,
                 BattleEventArgs_Construct, BattleEventArgs_Building, BattleEventArgs_SpyPoint,
                 BattleEventArgs_TeamSetting, BattleEventArgs_Surrender, BattleEventArgs_GmCmd,
                 BattleEventArgs_GmScaleTimeCmd, BattleEventArgs_GameEndNotify,
                 BattleEventArgs_EventNotify, BattleEventArgs_RefudeCmd,
                 BattleEventArgs_SwitchCastSkillRModeCmd>
        args;

    BattleInputCmd GetCmdId() const { return static_cast<BattleInputCmd>(args.index()); }
    void State(StateVisitor& visit) const;
};
