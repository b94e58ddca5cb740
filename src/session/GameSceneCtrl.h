#pragma once

#include <string_view>

#include "engine/objects/Component.h"
#include "session/SceneType.h"

/// Tells which scene is shown and changes scenes. Implemented by app/SceneChanger.h.
class GameSceneCtrl : public engine::Component {
  public:
    /// Null before the component is created.
    static engine::Ref<GameSceneCtrl> Instance() { return m_instance; }

    /// While a scene is loading, only the latest request is kept and carried out afterwards. For a
    /// player who has logged out, though, the lobby does not replace the login screen. An unknown
    /// type or an empty name only shows the player a tip.
    virtual void ChangeScene(SceneType toType, std::string_view toSceneName) = 0;

    /// 0 to 1, for the loading window.
    virtual float GetLoadingProgress() const = 0;
    /// The current scene, or the one being loaded: see IsLoadingScene().
    virtual SceneType GetCurrentScene() const = 0;
    virtual bool IsLoadingScene() const = 0;

  protected:
    static inline engine::Ref<GameSceneCtrl> m_instance;
};
