#pragma once

#include <memory>

#include "engine/objects/Component.h"
#include "session/SceneType.h"

class Battle;
class BattleCore;
class BattleSceneDisplay;

namespace BattleProtocol {
struct BattleCreateParams;
}
namespace MobaConfigDBMeta {
struct MobaPvpConfig;
}

/// The battle of a battle scene: builds it from the context when it is created itself, hands it the
/// engine's steps, and ends it with the scene. Each kind of battle has an entry of its own.
class GameSceneBattleEnter : public engine::Component {
  public:
    /// None for scenes without a battle.
    static GameSceneBattleEnter* LoadGameSceneBattleEnter(SceneType sceneType);

    GameSceneBattleEnter();
    ~GameSceneBattleEnter() override;

    /// All that the scene needs is there: logic frames begin.
    virtual void OnSceneLoadFinished();
    /// Also true during the first countdown.
    bool IsGameRunning() const;

    void FixedStep() override;
    void Frame() override;
    void LateFrame() override;
    void Destroyed() override;

  protected:
    void OnLoadAllBattleDisplay();
    void OnLoadCamera();
    virtual void OnLoadBattleScene();
    /// None for a battle that nobody sees.
    virtual std::unique_ptr<BattleSceneDisplay> MakeDisplay() const = 0;
    /// The ground of the level. Its two edges stand where the screen's are.
    void LoadBattleMap();
    Battle* GetBattle() const;

    // The battle points into the map and the record.
    std::unique_ptr<MobaConfigDBMeta::MobaPvpConfig> m_Map;
    std::unique_ptr<BattleProtocol::BattleCreateParams> m_BattleCreateParams;
    std::unique_ptr<BattleCore> m_BattleCore;
    /// Ends before the core, to whose pools it gives back what it holds.
    std::unique_ptr<BattleSceneDisplay> m_BattleSceneDisplay;
    bool m_bLoadFinished = false;
};
