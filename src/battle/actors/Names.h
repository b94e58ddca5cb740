/*
 * Forward declares the classes of units, teams and legions for headers that need only pointers or
 * references. It repeats the names in the Fwd.h beside it, which C++ allows, so both can be
 * included together.
 */
#pragma once

// Classes of units, teams and legions.

class ActorAISystem;
class ActorBehaviorMgr;
class ActorBuffMgr;
class ActorCrowdMoveAgent;
class ActorFlightMoveAgent;
class ActorMgr;
class ActorMoveAgent;
class ActorNormalMoveAgent;
class BattleActor;
class BattleActorAttrMgr;
class BattleActorAuxSystem;
class BattleActorBlackboard;
class BattleActorBuilding;
class BattleActorCarrier;
class BattleActorEventMgr;
class BattleActorExport;
class BattleActorFog;
class BattleActorGrass;
class BattleActorResData;
class BattleActorSkillMgr;
class BattleActorSummonedAttr;
class BattleLegion;
class BattleTeam;
class BattleTeamGroup;
class CmdRuntime;
struct ActorMapFogData;
struct ResActorCommonData;
