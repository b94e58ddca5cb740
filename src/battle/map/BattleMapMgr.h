#pragma once

#include <memory>

#include "battle/Fwd.h"

/// Owns the map of a battle and everything that answers queries about it, and keeps the index of
/// unit positions.
class BattleMapMgr {
  public:
    Battle* m_Battle = nullptr;
    MapType m_MapType;
    std::unique_ptr<BattleMap> m_Map;
    std::unique_ptr<MapQuadTreeMgr> m_MapQuadTreeMgr;
    std::unique_ptr<MapFogMgr> m_MapFogMgr;
    std::unique_ptr<MapAstarFind> m_MapAstarFind;
    std::unique_ptr<MapGrassMgr> m_MapGrassMgr;

    BattleMapMgr();
    ~BattleMapMgr();

    void OnInit(Battle* battle);
    void OnUnInit();
    /// First part of loading: the fog.
    void OnReadyLoadBattle();
    /// Second part, after the effects of entering a level: the map.
    void OnReadyLoadBatle();
    void OnBattleCreateFinished();
    void OnFixedUpdate();

    void AddToMap(BattleActor* actor);
    void OnUpdateInMapPos(BattleActor* actor);
    void RemoveFromMap(BattleActor* actor);

    BattleMap* GetCurrentMap() const { return m_Map.get(); }
    MapQuadTreeMgr* GetQuadTreeMgr() const { return m_MapQuadTreeMgr.get(); }
    ActorAreaFinder* GetAreaFinder() const;
    MapAstarFind* GetMapAstarFind() const { return m_MapAstarFind.get(); }
    MapFogMgr* GetMapFogMgr() const { return m_MapFogMgr.get(); }
    MapGrassMgr* GetMapGrassMgr() const { return m_MapGrassMgr.get(); }

    void State(StateVisitor& visit) const;
};
