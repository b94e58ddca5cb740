#pragma once

// Ready for use: nothing in the game needs it yet.

#include "battle/map/MapFogMgr.h"

/// How screens see the fog over a map.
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
