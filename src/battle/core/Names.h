#pragma once

// Classes of the frame, the orders and the facades.

class Battle;
class BattleAuxSystem;
class BattleClock;
class BattleCore;
class BattleDump;
class BattleEventMgr;
class BattleExport;
class BattlePhaseMachine;
class BattleStatisticsMgr;
class BattleUIDGenerate;
class PVPBattleHandler;
