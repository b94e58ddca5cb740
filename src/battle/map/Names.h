#pragma once

// The ground, who is put on it, and what stands on it from the start.

// Ground
class BattleMap;
class BattleMapMgr;
class BattleMapPathSystem;
class BattleMapUtils;
class BattleNavMeshMap;
class MapAstarFind;
class MapFindAstar;
class MapFindBfs;
class MapUnionFind;
struct AstarNode;
struct MapBaseInfo;
struct MapFogBaseInfo;
struct MapOneCell;

// Ways over the ground
class ActorPathCorridor;
namespace MOBA {
class NavMesh;
class NavMeshQuery;
class NavTileCache;
struct NavRaycastHit;
}  // namespace MOBA

// Who stands where, and who sees whom
class ActorAreaFinder;
class ActorCrowdMoveAgent;
class MapFogMgr;
class MapGrassArea;
class MapGrassMgr;
class MapQuadTreeMgr;
template <class T>
class QuadTreeNode;

// Population
class BattleDeadBodyMgr;
class BattleDeadEventMgr;
class BattleNightDayMgr;
class BattleRevivalMgr;
class BattleSpawnEventCond;
class BattleSpawnEventMgr;
class BattleSpawnEventTrigger;
class BattleSpawnMgr;
struct DeadBodyInfo;
struct RevivaInfo;
struct SpawnBatchInfo;
struct SpawnGroupInfo;
struct SpawnWaveInfo;

// What teams hold and capture
class CurveMgr;
class GateMgr;
class GoldMineMgr;
class SkillWatchTowerCD;
class WatchTowerMgr;
struct CaptureSkillWatchTowerInfo;
struct CaptureSkillWatchTowerInfoValue;
struct CaptureWatchTowerInfo;
struct CaptureWatchTowerInfoValue;
struct Curve;
struct GateRunConfig;
struct GoldMineRunConfig;
struct GoldMiner;
struct WatchTowerRunConfig;

// Their facades
class BattleActorGateExport;
class BattleDeadBodyExport;
class BattleGodMineExport;
class BattleMapFogExport;
class BattleSpawnExport;
class BattleWatchTowerExport;
struct GoldMineRunConfigExport;
