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

    /// Takes a whole message of one frame, including its header, and lets the battle run up to it.
    void AddCachedFrameEventNotifyBuffer(BufferPool::Buffer packet);
    /// Call this when entering a battle that is already running.
    void WaitForMissedFrames() { m_WaitsForMissedFrames = true; }
    /// Adds frames that were missed. Rejects all of them when their lengths do not fit.
    virtual void OnBattleReStartRsp(const CSGameReStartRsp& rsp);
    /// Called when the server finds that the clients are out of sync.
    void OnDumpInfoRet(const CSDumpInfoRet& rsp);

  protected:
    /// True when the battle must stop at a missing frame until it arrives. False for players and
    /// viewers who joined at the start and have not lost the connection: the server does not repeat
    /// the frames that it sent while they were loading the battle.
    bool m_WaitsForMissedFrames = false;

  private:
    void Insert(BufferPool::Buffer packet);
    void UpdateServersFrame();
    bool Apply(const ILG_Buffer& packet);

    /// Sorted by frame. A vector, as a deque would not keep its memory.
    std::vector<BufferPool::Buffer> m_Packets;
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
