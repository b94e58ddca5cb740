#pragma once

#include <memory>
#include <span>
#include <string>

#include "battle/Names.h"

/// Reads a recorded battle: what it was built from, and then the orders of frame after frame.
class PVPBattleReplayer {
  public:
    PVPBattleReplayer();
    ~PVPBattleReplayer();

    /// False, after a line in the log, when the file holds no battle.
    bool OnInit(const std::string& filePath, BattleCreateParams& createParam);
    /// Reads on, to the frame that is about to run. Once for each frame: the file has no numbers.
    void OnFixedUpdate(int64_t battleFrame);

    /// Of this frame; none when they are damaged.
    const CSBattleFrameEventNotify* GetBattleFrameEventNotify() const {
        return m_HasNotify ? m_BattleFrameEventNotify.get() : nullptr;
    }
    /// There are no more orders.
    bool IsBattleFrameFinished() const { return m_IsBattleFrameEnd; }
    /// Nobody has won where the recording was cut off.
    BattleRusult GetResult() const;
    const BattleReplaysHeader& GetReplayHeader() const { return *m_PVPBattleReplaysHeader; }

  private:
    bool ReadNotify();

    std::string m_Bytes;
    std::span<const uint8_t> m_Left;  // of m_Bytes
    std::unique_ptr<BattleReplaysHeader> m_PVPBattleReplaysHeader;
    std::unique_ptr<CSBattleFrameEventNotify> m_BattleFrameEventNotify;
    bool m_HasNotify = false;
    bool m_IsBattleFrameEnd = false;
};

/// Where recorded battles lie.
class PVPBattleReplayUtils {
  public:
    static std::string GetReplayDir();
    static std::string GetReplayFilePath(uint64_t battleID);
    /// Deletes the oldest of those that were recorded here.
    static void KeepLatest(size_t count);
    /// False, after a line in the log, when the file holds no battle.
    static bool GetPVPBattleReplaysHeader(const std::string& filePath, BattleReplaysHeader& header);
};
