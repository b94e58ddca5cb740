/*
 * Declares the names of the team and order types, plus some from other folders, without defining
 * them. A header that includes it can hold pointers and references to these types without pulling
 * in their headers. Code that creates one, reads its members or needs its size must include the
 * real definition.
 */
#pragma once

// Teams, their groups, and what they command.

#include <cstdint>

// Teams
class BattleActorUpgradeConfiguration;
class BattleLegion;
class BattleTeam;
class BattleTeamBlackboard;
class BattleTeamBuffStorage;
class BattleTeamGroup;
class BattleTeamRuneMgr;
struct ArmCmdRunTimeInfo;
struct LearnSkillRecord;
struct SingleBattleTeamBuff;
struct SkillSlotParam;
struct TeamCastSkillMutex;
struct TeamCastSkillRecord;
struct TeamKillActorRecord;

// Orders
class BattleActorEventAuxSystem;
class BattleActorEventMgr;
class BattleFormationSystem;
class BattleTeamCmdSystem;
class CmdAFloorRuntime;
class CmdAttackRuntime;
class CmdFormation;
class CmdMoveRuntime;
class CmdRuntime;
class CmdRuntimeDriverGroup;
class MobaFormationSerializer;
struct BattleActorEventArgs_CastSkill;
struct BattleActorEventArgs_SkillEvent;
struct BattleActorEventArgs_SkillModtify;
struct BattleFormationAirPos;
struct BattleFormationConfig;
struct BattleFormationLayer;
struct BattleFormationRunInfo;
struct CmdAFloorParam;
struct CmdAttackParam;
struct CmdCastNormalSkillParam;
struct CmdCastSkillParam;
struct CmdMoveForwardParam;
struct CmdPickItem;
struct CmdRetreatParam;
struct ConditionsActor;
struct ConditionsAttackDis;

// Of the other folders
class ActorAIConfig;
class BattleTeamBuffStorageExport;
class BattleTeamExport;
class BattleTeamGroupExport;
class MobaSkill;
// Giving the underlying type makes the enum complete here, so it can be passed and stored by
// value. The type must match the one in the definition, or the compiler rejects the pair.
enum class ActorCaculatePathState : int32_t;
enum class SkillRCastMode : int32_t;
struct BattleEventArgs_AFloor;
struct BattleEventArgs_Attack;
struct BattleItemDropsInfo;
struct BuildDamageBuff;
struct RuneAttrOp;
struct TeamCreateDataParam;
