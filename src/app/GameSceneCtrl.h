#pragma once

#include <string_view>

#include "app/SceneType.h"
#include "engine/core/EnumNames.h"
#include "engine/objects/Component.h"

enum class LoadScenePhase : int32_t {
    Load_None = 0,
    Load_Begin = 1,
    Load_LoadingUI = 2,
    Load_LoadScene = 3,
    Load_PreLoadRes = 4,
    Load_Finished = 5
};
const engine::EnumNames& NamesOf(LoadScenePhase);

/// The one way from scene to scene: closes all windows, shows the loading window, swaps the scenes,
/// loads what the new one needs, and opens its first window.
class GameSceneCtrl : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    static engine::Ref<GameSceneCtrl> Instance() { return m_instance; }

    /// While another change is under way, the latest wish is kept and fulfilled after it.
    void ChangeScene(SceneType toType, std::string_view toSceneName, bool additive = false);

    /// 0 to 1, for the loading window.
    float GetLoadingProgress() const { return 0; }
    /// The scene that is shown, or that is being loaded: see IsLoadingScene().
    SceneType GetCurrentScene() const { return m_CurrentSceneType; }
    bool IsLoadingScene() const {
        return m_LoadScenePhase != LoadScenePhase::Load_None &&
               m_LoadScenePhase != LoadScenePhase::Load_Finished;
    }

    void Created() override { m_instance = this; }

  private:
    static inline engine::Ref<GameSceneCtrl> m_instance;

    SceneType m_CurrentSceneType = SceneType::NONE;
    LoadScenePhase m_LoadScenePhase = LoadScenePhase::Load_None;
};
