#pragma once

#include <cstdint>
#include <memory>

#include "base/OwnPart.h"
#include "battle/Names.h"
#include "engine_core/Callback.h"

class GameCoreDataMgr;
class PVPBattleRecorder;
class PVPBattleReplayer;

/// What whoever steps a battle knows of time; the battle itself has no clock. Microseconds, as
/// 32-bit seconds would be a whole frame behind after ten minutes.
struct BattleStepTime {
    int64_t fixedStep = 20'000;  ///< the length of this fixed step
    int64_t now = 0;             ///< game time, which networked cores pace by
};

/// Whom the player at this device steers, or watches. No rule of a battle may ask.
struct BattleCtrPlayerInfo {
    bool bAudience = false;
    bool bReplays = false;
    int playerID = 0;
    BattleTeamType teamType{};
    LegionType legionType{};
};

/// Moves a battle from frame to frame at the pace of the clock, the server or a replay. Holds the
/// battle in the slot of the current one, and the registry of the rows that battles read. There is
/// one at a time.
///
///     core.OnInit();  // rows and handlers are there from here on
///     core.AddBattle(BattleCreateUtils::CreatePVCBattle(...));
///     core.OnStart();
///     core.OnFixedUpdate(time);  // on every fixed step
///     core.OnUnInit();
class BattleCore {
  public:
    BattleCore();
    virtual ~BattleCore();
    BattleCore(const BattleCore&) = delete;
    BattleCore& operator=(const BattleCore&) = delete;

    /// None while no battle is entered.
    static BattleCore* Ins() { return s_Ins; }
    /// None while a battle is being created, and still there while it is torn down.
    static Battle* CurBattle();

    virtual void OnInit();
    virtual void OnUnInit();
    virtual void OnFixedUpdate(const BattleStepTime& /*time*/) {}
    /// For the display, once a picture.
    virtual void OnUpdate(float elapsedTime);
    virtual void OnLateUpdate();
    virtual void OnStart() { m_bBattleRuning = true; }
    void OnPause();
    void OnResume();
    /// The server has answered somebody who comes back: he has these frames to catch up.
    virtual void OnReStart(int /*serversFrame*/, int /*chaseFrame*/) {}
    virtual void ClearCachePacket(ClearFrameCacheType /*type*/) {}
    BattleCoreRunStatus GetRunStatus() const { return m_RunStatus; }
    virtual int GetServersFrame() const { return 0; }
    virtual PVPBattleRecorder* GetRecorder() { return nullptr; }
    /// None where no recorded battle is played.
    virtual const PVPBattleReplayer* GetReplayer() const { return nullptr; }
    virtual bool IsEnableRecord() const { return true; }
    virtual int GetWatchRunSpeed() const { return 1; }
    virtual void SetWatchRunSpeed(uint16_t /*runSpeed*/) {}
    virtual int GetWatchType() const { return 0; }

    /// Takes the battle over.
    void AddBattle(std::unique_ptr<Battle> battle);
    /// Called when a hidden catch-up is over.
    void SetReStartFinishedCallback(engine::Callback<void()> callback) {
        m_OnReStartFinishedCallback = std::move(callback);
    }
    bool IsFinished() const { return m_bBattleIsFinished; }
    BattleCoreDump& GetDump() { return *m_BattleCoreDump; }
    /// Frames that this core has run.
    int64_t GetCurrFrame() const { return m_CurrFrame; }

    // --- who sits at this device; for the display alone ---
    static void SetControlBattleTeam(int playerID, BattleTeamType teamType, LegionType legionType,
                                     bool bReplays, bool bAudience);
    static void ChangeControlBattleTeam(BattleTeamExport* battleTeam);
    static BattleTeamType GetSrcControlBattleTeamType() { return s_SrcPlayer.teamType; }
    static LegionType GetSrcControlLegionType() { return s_SrcPlayer.legionType; }
    static int GetOwnerPlayerID() { return s_CurPlayer.playerID; }
    static BattleTeamType GetControlBattleTeamType() { return s_CurPlayer.teamType; }
    static LegionType GetControlLegionType() { return s_CurPlayer.legionType; }
    static bool IsReplaysMode() { return s_CurPlayer.bReplays; }
    static bool IsAudienceMode() { return s_CurPlayer.bAudience; }
    /// Whether he is shown something that replays and viewers may be spared.
    static bool DecisionDisplay(bool bReplaysShow, bool bAudienceShow);
    static bool DecisionDisplay(int playerID, bool bReplaysShow, bool bAudienceShow);
    static bool DecisionDisplay(BattleTeamType teamType, bool bReplaysShow, bool bAudienceShow);
    static bool DecisionDisplay(LegionType legionType, bool bReplaysShow, bool bAudienceShow);

    /// Frames run in the last step that ran any.
    static inline int m_LastLogicRunFrame = 0;
    /// ms that it took. Told by whoever steps the battle.
    static inline int m_LastLogicElaspedTime = 0;

  protected:
    bool IsStepping() const { return m_bBattleRuning && !m_bBattleIsFinished; }
    /// Up to `count` frames, until the battle is finished. The hooks of the cores stand around
    /// each.
    void RunFrames(int count);
    virtual void BeforeFrame() {}
    virtual void AfterFrame() {}
    virtual void OnBattleEnded() {}
    /// Frames due by the fixed steps so far, at most four.
    int FramesDue(const BattleStepTime& time);

    OwnPart<Battle> m_Battle;
    OwnPart<GameCoreDataMgr> m_GameCoreDataMgr;
    OwnPart<BattleCoreDump> m_BattleCoreDump;
    engine::Callback<void()> m_OnReStartFinishedCallback;
    BattleCoreRunStatus m_RunStatus{};
    int64_t m_CurrFrame = 0;
    int64_t m_CurrElaspedTime = 0;  // µs
    bool m_bBattleRuning = false;
    bool m_bBattleIsFinished = false;

  private:
    static inline BattleCore* s_Ins = nullptr;
    static inline BattleCtrPlayerInfo s_SrcPlayer;  // as the battle was entered
    static inline BattleCtrPlayerInfo s_CurPlayer;  // a viewer may change sides
};

/// A stage: runs the frames that are due.
class LocalBattleCore : public BattleCore {
  public:
    void OnFixedUpdate(const BattleStepTime& time) override;
};

/// A recorded battle, at the pace of a stage.
class ReplaysBattleCore : public LocalBattleCore {
  public:
    explicit ReplaysBattleCore(std::unique_ptr<PVPBattleReplayer> replayer);
    ~ReplaysBattleCore() override;

    const PVPBattleReplayer* GetReplayer() const override { return m_PVPBattleReplayer.get(); }
    /// Runs so many frames at once, and goes on from there at its pace.
    void QuickUpdate(int frame);

  protected:
    void BeforeFrame() override;

  private:
    OwnPart<PVPBattleReplayer> m_PVPBattleReplayer;
};
