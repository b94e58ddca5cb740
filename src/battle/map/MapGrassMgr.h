#pragma once

#include <array>

#include "battle/Fwd.h"

/// The units in one patch of grass, by legion.
class MapGrassArea {
  public:
    void OnInit(Battle* battle, int iGrassID);
    void OnDestory();

    void AddBattleActor(BattleActor* actor);
    void RemoveBattleActor(BattleActor* actor);
    int GetLegionCnt(int legionType) const;
    int GetGrassID() const { return m_GrassID; }

    void State(StateVisitor& visit) const;

  private:
    Battle* m_Battle = nullptr;
    int m_GrassID = 0;
    std::array<TList<int>, 3> m_LegionObjects;  ///< object ids, by LegionType; may hold one twice
};

/// The grass of a map. A unit in it is visible only to legions with a unit in the same patch.
class MapGrassMgr {
  public:
    void OnInit(Battle* battle, BattleMapMgr* mapMgr);
    void OnUnInit();

    /// Null when the map has no such grass.
    MapGrassArea* GetGrassArea(int grassId);
    void AddBattleActor(int grassId, BattleActor* actor);
    void RemoveBattleActor(int grassId, BattleActor* actor);
    int GetGrassId(const LogicVector3& pos) const;
    bool IsVisiable(int viewLegionType, BattleActor* target);
    bool IsVisiable(BattleActor* src, BattleActor* target);

    void State(StateVisitor& visit) const;

  private:
    BattleMapMgr* m_BattleMapMgr = nullptr;
    TList<MapGrassArea> m_GrassAreas;
};
