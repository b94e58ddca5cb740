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

/// Runs the battle of a battle scene: creates it from UIBattleContext, updates it with the engine,
/// and ends it with the scene. There is a subclass for each kind of battle.
class GameSceneBattleEnter : public engine::Component {
  public:
    /// Returns null for scenes without a battle.
    static GameSceneBattleEnter* LoadGameSceneBattleEnter(SceneType sceneType);

    GameSceneBattleEnter();
    ~GameSceneBattleEnter() override;

    /// Called when all assets of the scene are loaded. Logic frames begin here.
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
    /// Creates the display that matches the kind of battle.
    virtual std::unique_ptr<BattleSceneDisplay> MakeDisplay() const = 0;
    /// Loads the level's ground. Its two edges stay at the edges of the screen.
    void LoadBattleMap();
    Battle* GetBattle() const;

    // The battle keeps pointers into both.
    std::unique_ptr<MobaConfigDBMeta::MobaPvpConfig> m_Map;
    std::unique_ptr<BattleProtocol::BattleCreateParams> m_BattleCreateParams;
    std::unique_ptr<BattleCore> m_BattleCore;
    /// Declared after the core, to be destroyed first: it returns objects to the core's pools.
    std::unique_ptr<BattleSceneDisplay> m_BattleSceneDisplay;
    bool m_bLoadFinished = false;

  private:
    void FitGround();

    engine::Ref<engine::Object> m_Ground, m_DeepSurf;
    float m_EdgesOutwards = 0, m_SurfDown = 0;  // how far they have been moved, in metres
};
