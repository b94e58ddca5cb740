#pragma once

#include "battle/Names.h"

/// Brings a versus battle the orders of each frame: from the server, a watched battle or a record.
/// This one brings none.
class PVPBattleHandler {
  public:
    virtual ~PVPBattleHandler() = default;

    virtual void OnInit(Battle* battle) { m_Battle = battle; }
    virtual void OnUnInit() { m_Battle = nullptr; }
    /// Before the frame's orders run.
    virtual void OnFixedUpdate() {}
    virtual void ClearCachePacket(ClearFrameCacheType /*type*/) {}

  protected:
    Battle* m_Battle = nullptr;
};
