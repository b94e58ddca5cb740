#pragma once

// Forward declarations for the battle map.

// Ground
class BattleMap;
class BattleMapMgr;
class BattleMapPathSystem;
class MapAstarFind;
class MapUnionFind;
struct AstarNode;
struct MapBaseInfo;
struct MapOneCell;

// Path finding
namespace MOBA {
class NavMesh;
class NavTileCache;
struct NavRaycastHit;
}  // namespace MOBA

// Positions and visibility
class ActorAreaFinder;
class MapFogMgr;
class MapGrassMgr;
class MapQuadTreeMgr;
template <class T>
class QuadTreeNode;

// Population
class BattleDeadBodyMgr;
class BattleDeadEventMgr;
class BattleNightDayMgr;
class BattleRevivalMgr;
class BattleSpawnEventMgr;
class BattleSpawnMgr;
struct DeadBodyInfo;
struct SpawnBatchInfo;
struct SpawnGroupInfo;
struct SpawnWaveInfo;

// Objects that teams hold and capture
class GateMgr;
class GoldMineMgr;
class WatchTowerMgr;
struct CaptureSkillWatchTowerInfoValue;
struct CaptureWatchTowerInfoValue;
struct GateRunConfig;
struct GoldMineRunConfig;
struct GoldMiner;

// Facades
class BattleActorGateExport;
class BattleDeadBodyExport;
class BattleGodMineExport;
class BattleSpawnExport;
class BattleWatchTowerExport;
struct GoldMineRunConfigExport;
