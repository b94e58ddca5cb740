#pragma once

#include <optional>

#include "app/battle/GameSceneBattleEnter.h"

class BattleNetImport;
class NetBattleCore;
namespace BattleProtocol {
enum class LoginWatchType : int32_t;
}

/// A battle against or alongside other players. It is created from the battle server's parameters
/// and driven by the server's frames.
class GameScenePvpBattleEnter : public GameSceneBattleEnter {
  public:
    GameScenePvpBattleEnter();
    ~GameScenePvpBattleEnter() override;

    void Created() override;
    void OnSceneLoadFinished() override;
    void Destroyed() override;

  protected:
    void OnLoadBattleScene() override;
    std::unique_ptr<BattleSceneDisplay> MakeDisplay() const override;
    virtual std::unique_ptr<NetBattleCore> MakeCore() const;
    virtual bool IsAudience() const { return false; }
    /// Called after the server was told that the scene is loaded. Requests the frames that the
    /// server does not send unasked.
    virtual void RequestFrames();

    bool m_bHasBattleReStart = false;  // the battle was already running

  private:
    bool CreateBattle();
    void SetControlBattleTeam();
    static void ClearScreenForMessage();
    void OnReStartFinishedNotify();
    void OnReConnectGameEnd();
    void OnReConnectError();

    std::unique_ptr<BattleNetImport> m_BattleNetImport;
    bool m_bLoadingError = false;
};

/// Another player's battle: live, from its start, or three minutes late.
class GameScenePvpBattleAudienceEnter : public GameScenePvpBattleEnter {
  public:
    void Created() override;
    void LateFrame() override;
    void Destroyed() override;

  protected:
    std::unique_ptr<BattleSceneDisplay> MakeDisplay() const override;
    std::unique_ptr<NetBattleCore> MakeCore() const override;
    bool IsAudience() const override { return true; }
    void RequestFrames() override;

  private:
    void OnLoadMapProgressNotify(int progress);
    void OnNetGameRestart();
    void FetchDelayedFrames();

    // When the last request was sent, to repeat it after a timeout; empty when no answer is due.
    std::optional<double> m_LoadMapEndCkTime, m_StartFetchCkTime;
};
