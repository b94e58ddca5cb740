#pragma once

#include <string>

#include "battle/core/BattleCore.h"

/// Runs a battle against other players: one frame per 100 ms, but only frames that the server has
/// announced. A client that lags behind speeds up, and a returning player catches up.
class NetBattleCore : public BattleCore {
  public:
    /// Pass BACK_FRAME to enter a battle that is already running.
    explicit NetBattleCore(BattleCoreRunStatus status);
    ~NetBattleCore() override;

    /// Records the battle from its start on.
    void SetRecorder(std::unique_ptr<PVPBattleRecorder> recorder);
    PVPBattleRecorder* GetRecorder() override { return m_PVPBattleRecorder.get(); }
    void OnStart() override;
    void OnFixedUpdate(const BattleStepTime& time) override;
    /// Nothing is drawn during a hidden catch-up.
    void OnUpdate(float elapsedTime) override;
    void OnLateUpdate() override;
    void OnReStartRequested() override;
    void OnReStart(int serversFrame, int chaseFrame) override;
    void ClearCachePacket(ClearFrameCacheType type) override;
    int GetServersFrame() const override { return m_ServersFrame; }

  protected:
    static constexpr int kWait = -1;  ///< returned instead of a frame count: do nothing

    /// Return the number of frames to run at normal speed, and while catching up.
    virtual int FramesToPlay();
    virtual int FramesToCatchUp();

    int TicksSince(int64_t start) const;
    /// Deducts whole frames of 100 ms from the time that is still to be played.
    void ConsumeTime(int ticks);
    /// True in the first step, which only starts the clock.
    bool TryStartClock();
    /// Asks the server for more frames when few are left: once per announced frame, and again after
    /// an answer that leaves frames missing. Tells it to stop when the catch-up is over.
    void Fetch(bool isOver, bool isLow);
    void OnReStartFinished();
    /// True when this catch-up is hidden from the player.
    virtual bool IsBlocked() const;
    void AfterFrame() override;
    void OnBattleEnded() override { OnReStartFinished(); }

    int64_t m_Now = 0;              ///< µs
    int64_t m_LastDoFrameTime = 0;  ///< µs up to which frames have been run
    int m_ServersFrame = 0;         ///< the frame at which a catch-up ends

  private:
    int FramesToTheEnd();
    bool IsWaitingForTheStart() const;

    std::unique_ptr<PVPBattleRecorder> m_PVPBattleRecorder;
    bool m_bTickStart = false;
    int64_t m_EndLastDoFrameTime = 0;  ///< m_LastDoFrameTime once the battle is decided; 0 before
    int m_LastFechServersFrame = -1;
    bool m_HasRestartReply = false;  ///< since the last reconnect or request
};

/// Shows another player's battle live.
class NetDefaultAudienceBattleCore : public NetBattleCore {
  public:
    NetDefaultAudienceBattleCore(BattleCoreRunStatus status, LoginWatchType watchType)
        : NetBattleCore(status), m_WatchType(watchType) {}

    bool IsEnableRecord() const override { return false; }
    int GetWatchRunSpeed() const override { return m_WatchRunSpeed; }
    void SetWatchRunSpeed(uint16_t runSpeed) override { m_WatchRunSpeed = runSpeed; }
    int GetWatchType() const override { return static_cast<int>(m_WatchType); }

  private:
    LoginWatchType m_WatchType;
    uint16_t m_WatchRunSpeed = 1;
};

/// Shows another player's battle three minutes late. The frames of a catch-up arrive in portions,
/// so it is over when the server's frames have arrived, and not when they have run.
class NetThreeMinAudienceBattleCore : public NetDefaultAudienceBattleCore {
  public:
    NetThreeMinAudienceBattleCore(BattleCoreRunStatus status, LoginWatchType watchType);

    /// While this file exists, every step of a watched battle is logged.
    static std::string GetWatchBattleDebugFile();

    void OnReStart(int serversFrame, int chaseFrame) override;

  protected:
    int FramesToPlay() override;
    int FramesToCatchUp() override;
    bool IsBlocked() const override;

    int m_CurrChaseServerFrame = 0;  ///< advances with the frames that have arrived

  private:
    void LogRunFrames(int count, int ticks) const;
    void LogCatchUp() const;

    const bool m_bEnableLog;
};

/// Shows another player's battle from its first frame on.
class NetStartOverAudienceBattleCore : public NetThreeMinAudienceBattleCore {
  public:
    using NetThreeMinAudienceBattleCore::NetThreeMinAudienceBattleCore;

    void ClearCachePacket(ClearFrameCacheType type) override;
};
