#pragma once

#include "battle/Fwd.h"

/// Counts the frames of a battle, and stores the newest frame that the server has announced.
class BattleClock {
  public:
    static constexpr int m_PFrameDelayTime = 100;  ///< length of a logic frame in ms
    /// The most logic frames that one fixed step may run. With more to do, a client falls behind
    /// the clock rather than freezing the screen.
    static constexpr int m_MaxNormalRunFrame = 4;
    static constexpr int m_MaxForeRunFrame = 100;  ///< while catching up visibly
    static constexpr int m_MaxBkRunFrame = 200;    ///< while catching up hidden
    /// Not used.
    static constexpr int m_MaxForeFetchFrameData = 16;
    /// While catching up with fewer buffered frames than this, the next ones are requested.
    static constexpr int m_MaxBkFetchFrameData = 16;
    static constexpr int m_DifServersFrame = 2;  ///< clients tolerate a lag of this many frames

    virtual ~BattleClock() = default;

    void State(StateVisitor& visit) const;

    void OnFixedUpdate();
    void RestartBattle() { m_CurrentFrame = m_CurrentTime = 0; }
    int GetCurrentTime() const { return m_CurrentTime; }
    int GetFrameDelay() const { return m_PFrameDelayTime; }
    int GetCurrentFrame() const { return m_CurrentFrame; }
    int GetBattleCountDownTime() const { return 0; }
    int GetDeltaFrame() const { return 1; }
    int GetServersCurrentFrame() const { return m_ServersFrame; }
    int GetServersTime() const { return m_PFrameDelayTime * m_ServersFrame; }
    void SetServersCurrentFrame(int frame) { m_ServersFrame = frame; }
    /// Sets the current frame and time, and not the server's frame.
    void OnSyncServersFrame(int srvframe);

    // --- for viewers; see BattleWatchClock ---
    virtual int GetWatchServerRunTimeEndFrame() const { return 0; }
    virtual void SetWatchServerRunTimeEndFrame(int /*frame*/) {}
    virtual int GetWatchServerEndFrame() const { return 0; }
    virtual void SetWatchServerEndFrame(int /*frame*/) {}

  private:
    int m_CurrentFrame = 0;
    int m_CurrentTime = 0;   // ms
    int m_ServersFrame = 0;  // differs between devices
};

/// The clock for viewers who watch from the start, or three minutes late.
class BattleWatchClock : public BattleClock {
  public:
    static constexpr int m_MaxWatchNormalRunFrame = 8;

    BattleWatchClock();
    int GetWatchServerRunTimeEndFrame() const override { return m_WatchServerRunTimeFrame; }
    void SetWatchServerRunTimeEndFrame(int frame) override { m_WatchServerRunTimeFrame = frame; }
    int GetWatchServerEndFrame() const override { return m_WatchServerEndFrame; }
    void SetWatchServerEndFrame(int frame) override { m_WatchServerEndFrame = frame; }

  private:
    int m_WatchServerRunTimeFrame = 0;
    int m_WatchServerEndFrame = 0;
};
