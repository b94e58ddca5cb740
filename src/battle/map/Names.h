#pragma once

// The ground, who is put on it, and what stands on it from the start.

// Ground
class BattleMap;
class BattleMapMgr;
class BattleMapPathSystem;
class MapAstarFind;
class MapUnionFind;
struct AstarNode;
struct MapBaseInfo;
struct MapOneCell;

// Ways over the ground
namespace MOBA {
class NavMesh;
class NavTileCache;
struct NavRaycastHit;
}  // namespace MOBA

// Who stands where, and who sees whom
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

// What teams hold and capture
class GateMgr;
class GoldMineMgr;
class WatchTowerMgr;
struct CaptureSkillWatchTowerInfoValue;
struct CaptureWatchTowerInfoValue;
struct GateRunConfig;
struct GoldMineRunConfig;
struct GoldMiner;

// Their facades
class BattleActorGateExport;
class BattleDeadBodyExport;
class BattleGodMineExport;
class BattleSpawnExport;
class BattleWatchTowerExport;
struct GoldMineRunConfigExport;
