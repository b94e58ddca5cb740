#pragma once

#include <optional>

#include "app/battle/GameSceneBattleEnter.h"

class BattleNetImport;
class NetBattleCore;
namespace BattleProtocol {
enum class LoginWatchType : int32_t;
}

/// A battle against or beside other players. The battle server's record makes it, and the server's
/// frames drive it.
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
    /// The server has heard that the scene is there. Asks it for whatever does not come by itself.
    virtual void AskForFrames();

    bool m_bHasBattleReStart = false;  // it runs already

  private:
    bool CreateBattle();
    void SetControlBattleTeam();
    static void LeaveItToTheMessage();
    void OnReStartFinishedNotify();
    void OnReConnectGameEnd();
    void OnReConnectError();

    std::unique_ptr<BattleNetImport> m_BattleNetImport;
    bool m_bLoadingError = false;
};

/// Somebody else's battle: as it happens, from its start on or three minutes late.
class GameScenePvpBattleAudienceEnter : public GameScenePvpBattleEnter {
  public:
    void Created() override;
    void LateFrame() override;
    void Destroyed() override;

  protected:
    std::unique_ptr<BattleSceneDisplay> MakeDisplay() const override;
    std::unique_ptr<NetBattleCore> MakeCore() const override;
    bool IsAudience() const override { return true; }
    void AskForFrames() override;

  private:
    void OnLoadMapProgressNotify(int progress);
    void OnNetGameRestart();
    void AskForLateFrames();

    // When to ask once more; none as long as there is nothing to wait for.
    std::optional<double> m_LoadMapEndCkTime, m_StartFetchCkTime;
};
