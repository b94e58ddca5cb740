#pragma once

// Forward declarations for the battle core.

// The battle and its parts
class Battle;
class BattleAuxSystem;
class BattleClock;
class BattleCore;
class BattleCoreDump;
class BattleDump;
class BattlePhaseMachine;
class BattleStatisticsMgr;
class BattleUIDGenerate;
class PVPBattleHandler;

// Orders
class BattleEventMgr;
struct BattleEventInput;

// Facades
class BattleActorExport;
class BattleExport;
class BattleTeamBuffStorageExport;
class BattleTeamExport;
class BattleTeamGroupExport;
class BuffExport;
class MobaSkillExport;
class SkillFieldExport;
struct BattleDeadBodyInfoExport;
