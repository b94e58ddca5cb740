#pragma once

#include <memory>
#include <span>
#include <string>

#include "battle/Fwd.h"

/// Reads a recorded battle: what it was built from, and then the orders of each frame.
class PVPBattleReplayer {
  public:
    PVPBattleReplayer();
    ~PVPBattleReplayer();

    /// False, after a line in the log, when the file contains no battle.
    bool OnInit(const std::string& filePath, BattleCreateParams& createParam);
    /// Reads the orders of the frame that is about to run. Call it exactly once per frame.
    void OnFixedUpdate(int64_t battleFrame);

    /// Returns the orders of this frame; null when they are damaged.
    const CSBattleFrameEventNotify* GetBattleFrameEventNotify() const {
        return m_HasNotify ? m_BattleFrameEventNotify.get() : nullptr;
    }
    /// True when there are no more orders.
    bool IsBattleFrameFinished() const { return m_IsBattleFrameEnd; }
    /// Returns NO_WIN when the recording was cut off.
    BattleRusult GetResult() const;
    const BattleReplaysHeader& GetReplayHeader() const { return *m_PVPBattleReplaysHeader; }

  private:
    bool ReadNotify();

    std::string m_Bytes;
    std::span<const uint8_t> m_Unread;  // the unread part of m_Bytes
    std::unique_ptr<BattleReplaysHeader> m_PVPBattleReplaysHeader;
    std::unique_ptr<CSBattleFrameEventNotify> m_BattleFrameEventNotify;
    bool m_HasNotify = false;
    bool m_IsBattleFrameEnd = false;
};

/// The files of recorded battles.
class PVPBattleReplayUtils {
  public:
    static std::string GetReplayDir();
    static std::string GetReplayFilePath(uint64_t battleID);
    /// Deletes all but the latest `count` battles that were recorded on this device.
    static void KeepLatest(size_t count);
    /// False, after a line in the log, when the file contains no battle.
    static bool GetPVPBattleReplaysHeader(const std::string& filePath, BattleReplaysHeader& header);
};
