#pragma once

#include <memory>
#include <vector>

#include "battle/Names.h"
#include "foundation/BufferPool.h"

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

/// Brings what the server has sent, each packet in its frame.
class PVPBattleNetHandler : public PVPBattleHandler {
  public:
    PVPBattleNetHandler();
    ~PVPBattleNetHandler() override;

    void OnFixedUpdate() override;
    void ClearCachePacket(ClearFrameCacheType type) override;

    /// A whole message of a frame, its head included.
    void AddCachedFrameEventNotifyBuffer(BufferPool::Buffer packet);
    /// Frames that were missed. Refused as a whole when its lengths do not fit.
    virtual void OnBattleReStartRsp(const CSGameReStartRsp& rsp);
    /// The clients have parted.
    void OnDumpInfoRet(const CSDumpInfoRet& rsp);

  protected:
    void DropPackets() { m_Packets.clear(); }

  private:
    bool Apply(const ILG_Buffer& packet);

    std::vector<BufferPool::Buffer> m_Packets;  // keeps its memory, as a deque would not
    std::unique_ptr<CSBattleFrameEventNotify> m_FrameEventNotify;
};

/// For who watches from the start, or late: the server says where his battle ends.
class PVPWatchBattleNetHandler : public PVPBattleNetHandler {
  public:
    void ClearCachePacket(ClearFrameCacheType type) override;
    void OnBattleReStartRsp(const CSGameReStartRsp& rsp) override;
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
