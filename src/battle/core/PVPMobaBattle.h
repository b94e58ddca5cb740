#pragma once

#include "battle/core/Battle.h"

class PVPBattleDump;
class PVPBattleServerReplayHandler;

/// A battle between players, driven frame by frame by the battle server.
class PVPMobaBattle : public Battle {
  public:
    PVPMobaBattle(int iSceneID, const MobaPvpConfig* config);

    void OnInit(int iRandSeed) override;
    void UpdateBattleFinished() override;
    bool IsNetMode() const override { return true; }

  protected:
    void StepMapObjects(int delayTime) override;
    void CheckWaves();
    /// Reports the battle's state to the server while the battle runs.
    void UpdateDump();
    /// Sets the source of each frame's orders.
    void SetHandler(std::unique_ptr<PVPBattleHandler> handler);
};

/// Another player's battle, which this player watches.
class PVPMobaAudienceBattle : public PVPMobaBattle {
  public:
    PVPMobaAudienceBattle(int iSceneID, const MobaPvpConfig* config, LoginWatchType watchType);

    void OnInit(int iRandSeed) override;
    /// Also true when the viewer has left, or has seen the last frame.
    bool IsBattleFinished() const override;
    bool IsAudienceMode() const override { return true; }
    void SetAudienceLeaveFlag(bool bExit) override;
    bool GetAudienceLeaveFlag() const override { return m_AudienceExitFlag; }
    int GetLoginWatchType() const override { return static_cast<int>(m_LoginWatchType); }

  private:
    bool m_AudienceExitFlag = false;
    LoginWatchType m_LoginWatchType;
};

/// A recorded battle.
class PVPMobaReplayBattle : public PVPMobaBattle {
  public:
    using PVPMobaBattle::PVPMobaBattle;

    void OnInit(int iRandSeed) override;
    void UpdateBattleFinished() override;
    bool IsNetMode() const override { return false; }
    bool IsReplaysMode() const override { return true; }
};

/// A battle that a server's checker feeds frame by frame.
class PVPMobaServerReplayBattle : public PVPMobaReplayBattle {
  public:
    using PVPMobaReplayBattle::PVPMobaReplayBattle;

    void OnInit(int iRandSeed) override;
    void UpdateBattleFinished() override;
    bool IsReplayNetMode() const override { return m_bReplayNetMode; }
    /// True takes the frames from GetFrameEventNotify() and not from a recording.
    void SetReplayNetMode(bool bReplayNetMode) { m_bReplayNetMode = bReplayNetMode; }
    PVPBattleServerReplayHandler* GetServerReplayHandler() const;
    PVPBattleDump* GetPvpBattleDump() const;
    /// Sends the newest digest to the servers, once.
    void SendBattleFrameMd5();

    int m_nLastFrameTime = 0;  ///< the checker's time at the last frame

  private:
    int m_lastMd5Frame = 0;
    bool m_bReplayNetMode = false;
};
