#pragma once

#include <memory>
#include <vector>

#include "battle/Fwd.h"
#include "foundation/BufferPool.h"

/// Gives a versus battle the orders of each frame: from the server, a watched battle or a
/// recording. This base class gives none.
class PVPBattleHandler {
  public:
    virtual ~PVPBattleHandler() = default;

    virtual void OnInit(Battle* battle) { m_Battle = battle; }
    virtual void OnUnInit() { m_Battle = nullptr; }
    /// Called before the frame's orders run.
    virtual void OnFixedUpdate() {}
    virtual void ClearCachePacket(ClearFrameCacheType /*type*/) {}

    /// Passes the orders of this frame to the battle and its units. Rejects all of them when they
    /// are for another frame, or more than allowed.
    void OnBattleFrameEventNotify(const CSBattleFrameEventNotify& notify);

  protected:
    Battle* m_Battle = nullptr;

  private:
    void Dispatch(const CSFrameCmdReq& order);
};

/// Gives the orders that the server has sent, each packet in its frame.
class PVPBattleNetHandler : public PVPBattleHandler {
  public:
    PVPBattleNetHandler();
    ~PVPBattleNetHandler() override;

    void OnFixedUpdate() override;
    void ClearCachePacket(ClearFrameCacheType type) override;

    /// Takes a whole message of one frame, including its header.
    void AddCachedFrameEventNotifyBuffer(BufferPool::Buffer packet);
    /// Does the same for the server's newest frame, and lets the battle run up to it. Ignores it
    /// while frames before it are missing.
    void AddNewestFrame(BufferPool::Buffer packet);
    /// Called when the server is asked for missed frames.
    void ExpectMissedFrames() { m_IsMissingFrames = true; }
    /// Adds frames that were missed. Rejects all of them when their lengths do not fit.
    virtual void OnBattleReStartRsp(const CSGameReStartRsp& rsp);
    /// Called when the server finds that the clients are out of sync.
    void OnDumpInfoRet(const CSDumpInfoRet& rsp);

  protected:
    void DropPackets() { m_Packets.clear(); }

    bool m_IsMissingFrames = false;  // until the server has sent them all

  private:
    /// Returns the newest frame that has arrived.
    int LastFrame() const;
    bool Apply(const ILG_Buffer& packet);

    std::vector<BufferPool::Buffer> m_Packets;  // a vector, as a deque would not keep its memory
    std::unique_ptr<CSBattleFrameEventNotify> m_FrameEventNotify;
};

/// For viewers who watch from the start, or late: the server says where the battle ends for them.
class PVPWatchBattleNetHandler : public PVPBattleNetHandler {
  public:
    void ClearCachePacket(ClearFrameCacheType type) override;
    void OnBattleReStartRsp(const CSGameReStartRsp& rsp) override;
};

/// Gives the orders of a recording.
class PVPBattleReplayHandler : public PVPBattleHandler {
  public:
    void OnFixedUpdate() override;
};

/// Gives the orders that a server's checker passes, or else those of a recording.
class PVPBattleServerReplayHandler : public PVPBattleHandler {
  public:
    void OnFixedUpdate() override;
};
