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

    /// Gives the battle and its units these orders, which run in this frame. Those for another
    /// frame, or more than there can be, are refused all together.
    void OnBattleFrameEventNotify(const CSBattleFrameEventNotify& notify);

  protected:
    Battle* m_Battle = nullptr;

  private:
    void Give(const CSFrameCmdReq& order);
};

/// Brings what was recorded.
class PVPBattleReplayHandler : public PVPBattleHandler {
  public:
    void OnFixedUpdate() override;
};

/// Brings what a server's checker hands over, or else what was recorded.
class PVPBattleServerReplayHandler : public PVPBattleHandler {
  public:
    void OnFixedUpdate() override;
};
