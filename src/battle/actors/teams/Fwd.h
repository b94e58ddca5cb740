/*
 * Declares names so that headers can use pointers and references to these types without including
 * their definitions; code that creates an object or reads its members still needs the full header.
 */
#pragma once

// Teams, their groups and their orders.

#include <cstdint>

// Teams
class BattleActorUpgradeConfiguration;
class BattleLegion;
class BattleTeam;
class BattleTeamBlackboard;
class BattleTeamBuffStorage;
class BattleTeamGroup;
class BattleTeamRuneMgr;
struct SkillSlotParam;

// Orders
class BattleActorEventAuxSystem;
class BattleFormationSystem;
class BattleTeamCmdSystem;
class CmdFormation;
class CmdRuntime;
class CmdRuntimeDriverGroup;
struct BattleActorEventArgs_CastSkill;
struct BattleActorEventArgs_SkillEvent;
struct BattleActorEventArgs_SkillModtify;
struct BattleFormationConfig;
struct BattleFormationRunInfo;
struct CmdAFloorParam;
struct CmdAttackParam;
struct CmdCastNormalSkillParam;
struct CmdCastSkillParam;
struct CmdMoveForwardParam;
struct CmdPickItem;
struct CmdRetreatParam;

// From other folders
enum class ActorCaculatePathState : int32_t;
// The underlying type is part of an enum's declaration, so int32_t must match the definition, here
// and for the enum above.
enum class SkillRCastMode : int32_t;
struct BattleEventArgs_AFloor;
struct BattleEventArgs_Attack;
struct BattleItemDropsInfo;
struct RuneAttrOp;
struct TeamCreateDataParam;
