#pragma once

#include "battle/core/Battle.h"

class PVPBattleDump;
class PVPBattleServerReplayHandler;

/// A battle between players, frame by frame as the battle server says.
class PVPMobaBattle : public Battle {
  public:
    PVPMobaBattle(int iSceneID, const MobaPvpConfig* config);

    void OnInit(int iRandSeed) override;
    void UpdateBattleFinished() override;
    bool IsNetMode() const override { return true; }

  protected:
    void StepMapObjects(int delayTime) override;
    void CheckWaves();
    /// Tells the server what the battle has come to, while it runs.
    void UpdateDump();
    /// Who brings the orders of each frame.
    void SetHandler(std::unique_ptr<PVPBattleHandler> handler);
};

/// Somebody else's battle.
class PVPMobaAudienceBattle : public PVPMobaBattle {
  public:
    PVPMobaAudienceBattle(int iSceneID, const MobaPvpConfig* config, LoginWatchType watchType);

    void OnInit(int iRandSeed) override;
    /// Also when the viewer has left, or there is no more to see.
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
    /// Frames come from GetFrameEventNotify(), and not from a record.
    void SetReplayNetMode(bool bReplayNetMode) { m_bReplayNetMode = bReplayNetMode; }
    PVPBattleServerReplayHandler* GetServerReplayHandler() const;
    PVPBattleDump* GetPvpBattleDump() const;
    /// Tells the servers the newest digest, once.
    void SendBattleFrameMd5();

    int m_nLastFrameTime = 0;  ///< the driver's time of the last frame

  private:
    int m_lastMd5Frame = 0;
    bool m_bReplayNetMode = false;
};
