#pragma once

#include <cstdint>
#include <memory>

#include "base/UniquePtr.h"
#include "battle/Fwd.h"
#include "engine_core/Callback.h"

class GameCoreDataMgr;
class PVPBattleRecorder;
class PVPBattleReplayer;

/// The time that the caller passes to a battle, which has no clock of its own. In microseconds, as
/// 32-bit float seconds would be a whole frame behind after ten minutes.
struct BattleStepTime {
    int64_t fixedStep = 20'000;  ///< the length of this fixed step
    int64_t now = 0;             ///< game time, which sets the pace of networked cores
};

/// The team that the player at this device controls or watches. Battle rules must not use it.
struct BattleCtrPlayerInfo {
    bool bAudience = false;
    bool bReplays = false;
    int playerID = 0;
    BattleTeamType teamType{};
    LegionType legionType{};
};

/// Steps a battle at the pace of the clock, the server or a replay. Owns the current battle and the
/// registry of table rows that battles read. Only one core exists at a time.
///
///     core.OnInit();  // table rows are available from here on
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

    /// Null while no battle is entered.
    static BattleCore* Ins() { return s_Ins; }
    /// Null while a battle is being created; still set while it is torn down.
    static Battle* CurBattle();

    virtual void OnInit();
    virtual void OnUnInit();
    virtual void OnFixedUpdate(const BattleStepTime& /*time*/) {}
    /// Called once per rendered frame, for the display.
    virtual void OnUpdate(float elapsedTime);
    virtual void OnLateUpdate();
    virtual void OnStart() { m_bBattleRuning = true; }
    void OnPause();
    void OnResume();
    /// Called when the client has logged in again and asks for the frames that it has missed.
    virtual void OnReStartRequested() {}
    /// Called when the server has told a returning player which frames to catch up on.
    virtual void OnReStart(int /*serversFrame*/, int /*chaseFrame*/) {}
    virtual void ClearCachePacket(ClearFrameCacheType /*type*/) {}
    BattleCoreRunStatus GetRunStatus() const { return m_RunStatus; }
    virtual int GetServersFrame() const { return 0; }
    virtual PVPBattleRecorder* GetRecorder() { return nullptr; }
    /// Null unless a recorded battle is played.
    virtual const PVPBattleReplayer* GetReplayer() const { return nullptr; }
    virtual bool IsEnableRecord() const { return true; }
    virtual int GetWatchRunSpeed() const { return 1; }
    virtual void SetWatchRunSpeed(uint16_t /*runSpeed*/) {}
    virtual int GetWatchType() const { return 0; }

    /// Takes ownership of the battle.
    void AddBattle(std::unique_ptr<Battle> battle);
    /// The callback is called when a hidden catch-up is over.
    void SetReStartFinishedCallback(engine::Callback<void()> callback) {
        m_OnReStartFinishedCallback = std::move(callback);
    }
    bool IsFinished() const { return m_bBattleIsFinished; }
    BattleCoreDump& GetDump() { return *m_BattleCoreDump; }
    /// Number of frames that this core has run.
    int64_t GetCurrFrame() const { return m_CurrFrame; }

    // --- the player at this device; for the display only ---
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
    /// True when the display should show something to this device's player. The flags allow it in
    /// replays and for viewers; the overloads limit it to a player, team or legion.
    static bool DecisionDisplay(bool bReplaysShow, bool bAudienceShow);
    static bool DecisionDisplay(int playerID, bool bReplaysShow, bool bAudienceShow);
    static bool DecisionDisplay(BattleTeamType teamType, bool bReplaysShow, bool bAudienceShow);
    static bool DecisionDisplay(LegionType legionType, bool bReplaysShow, bool bAudienceShow);

    /// Number of frames run in the last step that ran any.
    static inline int m_LastLogicRunFrame = 0;
    /// Duration of that step in ms, set by the caller that steps the battle.
    static inline int m_LastLogicElaspedTime = 0;

  protected:
    bool IsStepping() const { return m_bBattleRuning && !m_bBattleIsFinished; }
    /// Runs up to `count` frames, until the battle is finished. Calls BeforeFrame() and
    /// AfterFrame() around each.
    void RunFrames(int count);
    virtual void BeforeFrame() {}
    virtual void AfterFrame() {}
    virtual void OnBattleEnded() {}
    /// Returns how many frames are due after this fixed step, at most four.
    int FramesDue(const BattleStepTime& time);

    UniquePtr<Battle> m_Battle;
    UniquePtr<GameCoreDataMgr> m_GameCoreDataMgr;
    UniquePtr<BattleCoreDump> m_BattleCoreDump;
    engine::Callback<void()> m_OnReStartFinishedCallback;
    BattleCoreRunStatus m_RunStatus{};
    int64_t m_CurrFrame = 0;
    int64_t m_CurrElaspedTime = 0;  // µs
    bool m_bBattleRuning = false;
    bool m_bBattleIsFinished = false;

  private:
    static inline BattleCore* s_Ins = nullptr;
    static inline BattleCtrPlayerInfo s_SrcPlayer;  // as set when the battle was entered
    static inline BattleCtrPlayerInfo s_CurPlayer;  // as chosen now: a viewer may change sides
};

/// Runs a stage: each step runs the frames that are due.
class LocalBattleCore : public BattleCore {
  public:
    void OnFixedUpdate(const BattleStepTime& time) override;
};

/// Plays a recorded battle, at the pace of a stage.
class ReplaysBattleCore : public LocalBattleCore {
  public:
    explicit ReplaysBattleCore(std::unique_ptr<PVPBattleReplayer> replayer);
    ~ReplaysBattleCore() override;

    const PVPBattleReplayer* GetReplayer() const override { return m_PVPBattleReplayer.get(); }
    /// Runs `frame` frames at once, then continues at the normal pace.
    void QuickUpdate(int frame);

  protected:
    void BeforeFrame() override;

  private:
    UniquePtr<PVPBattleReplayer> m_PVPBattleReplayer;
};
