#pragma once

#include <string>

#include "battle/core/BattleCore.h"

/// A battle against other players: a frame for every 100 ms, but none that the server has not
/// announced. Whoever is behind hurries, and whoever comes back catches up.
class NetBattleCore : public BattleCore {
  public:
    /// BACK_FRAME for somebody who enters a battle that runs already.
    explicit NetBattleCore(BattleCoreRunStatus status);
    ~NetBattleCore() override;

    /// Writes the battle down from its start on.
    void SetRecorder(std::unique_ptr<PVPBattleRecorder> recorder);
    PVPBattleRecorder* GetRecorder() override { return m_PVPBattleRecorder.get(); }
    void OnStart() override;
    void OnFixedUpdate(const BattleStepTime& time) override;
    /// Nothing is drawn during a hidden catch-up.
    void OnUpdate(float elapsedTime) override;
    void OnLateUpdate() override;
    void OnReStart(int serversFrame, int chaseFrame) override;
    int GetServersFrame() const override { return m_ServersFrame; }

  protected:
    static constexpr int kWait = -1;  ///< instead of a number of frames: this step does nothing

    /// Frames to run at play speed, and while catching up.
    virtual int FramesToPlay();
    virtual int FramesToCatchUp();

    int TicksSince(int64_t then) const;
    /// Whole frames of 100 ms are taken from the time that is still to be played.
    void Pay(int ticks);
    /// True in the first step, which only starts the clock.
    bool StartsTicking();
    /// Asks the server for more frames, once for each that it has announced.
    void Fetch(bool isOver, bool isLow);
    void OnReStartFinished();
    /// Whether this catch-up is hidden from whoever sits here.
    virtual bool IsBlocked() const;
    void AfterFrame() override;
    void OnBattleEnded() override { OnReStartFinished(); }

    int64_t m_Now = 0;              ///< µs
    int64_t m_LastDoFrameTime = 0;  ///< up to here frames have been run
    int m_ServersFrame = 0;         ///< where a catch-up ends

  private:
    int FramesToTheEnd();
    bool IsWaitingForTheStart() const;

    std::unique_ptr<PVPBattleRecorder> m_PVPBattleRecorder;
    bool m_bTickStart = false;
    int64_t m_EndLastDoFrameTime = 0;  ///< the same once the battle is decided; 0 before
    int m_LastFechServersFrame = -1;
    bool m_HasHeardWhatIsMissing = false;
};

/// Somebody else's battle, as it happens.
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

/// Somebody else's battle three minutes late. The frames of a catch-up arrive in portions, so it is
/// over when the server's frames have arrived, and not when they have run.
class NetThreeMinAudienceBattleCore : public NetDefaultAudienceBattleCore {
  public:
    NetThreeMinAudienceBattleCore(BattleCoreRunStatus status, LoginWatchType watchType);

    /// While this file is there, the log tells of every step of a watched battle.
    static std::string GetWatchBattleDebugFile();

    void OnReStart(int serversFrame, int chaseFrame) override;

  protected:
    int FramesToPlay() override;
    int FramesToCatchUp() override;
    bool IsBlocked() const override;

    int m_CurrChaseServerFrame = 0;  ///< follows the frames that have arrived

  private:
    void TellPace(int count, int ticks) const;
    void TellChase() const;

    const bool m_bEnableLog;
};

/// The same from the battle's first frame on.
class NetStartOverAudienceBattleCore : public NetThreeMinAudienceBattleCore {
  public:
    using NetThreeMinAudienceBattleCore::NetThreeMinAudienceBattleCore;

    void ClearCachePacket(ClearFrameCacheType type) override;
};
