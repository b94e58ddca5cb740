#pragma once

// Not used yet.

#include "battle/map/MapFogMgr.h"

/// Facade of a map's fog for screens.
class BattleMapFogExport {
  public:
    void OnInit(const MapFogMgr* mapFogMgr) { m_MapFogMgr = mapFogMgr; }
    void OnUnInit() { m_MapFogMgr = nullptr; }
    bool IsMapVisiable(const LogicVector3& pos) const {
        return m_MapFogMgr && m_MapFogMgr->IsMapVisiable(pos);
    }

  private:
    const MapFogMgr* m_MapFogMgr = nullptr;
};
