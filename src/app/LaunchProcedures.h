#pragma once

#include "engine/framework/ProcedureComponent.h"
#include "engine/framework/SceneComponent.h"

// The way from the program's start to the first scene, one procedure after the other.

/// Waits until the player has accepted the privacy terms, then takes over the stored settings.
class ProcedureLaunch : public engine::Procedure {
  public:
    void Enter() override;
    void Update() override;

  private:
    void InitLanguageSettings();
    void InitSoundSettings();
};

/// Makes the installed assets ready.
class ProcedureInitResources : public engine::Procedure {
  public:
    void Enter() override;
};

/// Loads the scene "entrance" and hands over to the root of the client.
class ProcedureChangeScene : public engine::Procedure {
  public:
    void Enter() override;
    void Leave() override;

  private:
    void LoadEntrance();
    void OnLoadSceneSuccess(const engine::SceneLoadSuccess& event);
    void OnLoadSceneFailure(const engine::SceneLoadFailure& event);
};
