#pragma once

#include "engine/framework/ProcedureComponent.h"
#include "engine/framework/SceneComponent.h"

// The procedures that run one after another from program start to the first scene.

/// Waits until the player has accepted the privacy terms, then applies the stored settings.
class ProcedureLaunch : public engine::Procedure {
  public:
    void Enter() override;
    void Update() override;

  private:
    void InitLanguageSettings();
    void InitSoundSettings();
};

/// Initialises the installed assets.
class ProcedureInitResources : public engine::Procedure {
  public:
    void Enter() override;
};

/// Loads the scene "entrance" and hands over to ClientRoot.
class ProcedureChangeScene : public engine::Procedure {
  public:
    void Enter() override;
    void Leave() override;

  private:
    void LoadEntrance();
    void OnLoadSceneSuccess(const engine::SceneLoadSuccess& event);
    void OnLoadSceneFailure(const engine::SceneLoadFailure& event);
};
