/*
 * Forward declares the unit classes, so that headers can use pointers and references to them
 * without including their full definitions.
 */
#pragma once

// Classes of units.

class ActorBehaviorMgr;
class ActorMgr;
class ActorMoveAgent;
class BattleActor;
class BattleActorAttrMgr;
class BattleActorAuxSystem;
class BattleActorBlackboard;
class BattleActorBuilding;
class BattleActorCarrier;
class BattleActorEventMgr;
class BattleActorFog;
class BattleActorGrass;
class BattleActorResData;
class BattleActorSkillMgr;
class BattleActorSummonedAttr;
struct ResActorCommonData;
