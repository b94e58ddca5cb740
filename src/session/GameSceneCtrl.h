#pragma once

#include <string_view>

#include "engine/objects/Component.h"
#include "session/SceneType.h"

/// Which scene is shown, and the one way to another. The application does it: app/SceneChanger.h.
class GameSceneCtrl : public engine::Component {
  public:
    /// None before it was created.
    static engine::Ref<GameSceneCtrl> Instance() { return m_instance; }

    /// While scenes are changing the latest wish is kept, and fulfilled after that. A scene that
    /// does not exist leads to a tip, and everything stays as it is.
    virtual void ChangeScene(SceneType toType, std::string_view toSceneName) = 0;

    /// 0 to 1, for the loading window.
    virtual float GetLoadingProgress() const = 0;
    /// The scene that is shown, or that is being loaded: see IsLoadingScene().
    virtual SceneType GetCurrentScene() const = 0;
    virtual bool IsLoadingScene() const = 0;

  protected:
    static inline engine::Ref<GameSceneCtrl> m_instance;
};
