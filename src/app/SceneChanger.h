#pragma once

#include <any>
#include <optional>
#include <string>
#include <string_view>

#include "engine/objects/Routine.h"
#include "engine_core/EnumNames.h"
#include "session/GameSceneCtrl.h"
#include "ui_framework/UIWindowName.h"
#include "ui_framework/dialogs/LoadFailureDialog.h"

class BaseScenePreloadCtrl;

namespace engine {
struct SceneLoadFailure;
struct SceneLoadSuccess;
}  // namespace engine

enum class LoadScenePhase : int32_t {
    Load_None = 0,
    Load_Begin = 1,
    Load_LoadingUI = 2,
    Load_LoadScene = 3,
    Load_PreLoadRes = 4,
    Load_Finished = 5
};
const engine::EnumNames& NamesOf(LoadScenePhase);

/// Switches scenes: closes all windows, shows the loading window, swaps the scenes, preloads the
/// assets of the new one and opens its first window. When something cannot be loaded, the player is
/// asked what to do, so the loading window never stays for good.
class SceneChanger : public GameSceneCtrl {
  public:
    void ChangeScene(SceneType toType, std::string_view toSceneName) override;
    float GetLoadingProgress() const override { return m_LoadingProgress.GetProgress(); }
    SceneType GetCurrentScene() const override { return m_CurrentSceneType; }
    bool IsLoadingScene() const override {
        return m_LoadScenePhase != LoadScenePhase::Load_None &&
               m_LoadScenePhase != LoadScenePhase::Load_Finished;
    }

    void Created() override;
    void Destroyed() override;

  private:
    /// Overall loading progress, from 0 to 1, made up of consecutive phases.
    class LoadingProgress {
      public:
        void Clear() { _progress = 0; }
        float GetProgress() const { return _progress; }
        void Phase(float start, float end);
        void Step(int current, int total);

      private:
        float _progress = 0, _start = 0, _end = 0;
    };
    void BeginPhase(SceneType toType, float start, float end);

    struct SceneChange {
        SceneType toType;
        std::string toSceneName;
        bool operator==(const SceneChange&) const = default;
    };

    engine::Routine RunChanges();
    engine::Routine Run(SceneChange change);
    engine::Routine ShowWindow(UIWindowName name, std::any param);
    void CleanUpScene(SceneType curType);
    engine::Routine LoadScene(SceneChange change);
    engine::Routine PreLoad(BaseScenePreloadCtrl& preload);
    engine::Routine WaitForTexts();
    engine::Routine ShowFirstWindow(SceneType curType, SceneType toType);
    static void BeginBattle(SceneType toType);
    /// Stores the answer in m_ShouldRetry.
    engine::Routine AskToRetry(std::string what, LoadFallback fallback);

    void SetLoadScenePhase(LoadScenePhase phase);
    void OnLoadSceneSuccess(const engine::SceneLoadSuccess& event);
    void OnLoadSceneFailure(const engine::SceneLoadFailure& event);

    SceneType m_CurrentSceneType = SceneType::NONE;
    LoadScenePhase m_LoadScenePhase = LoadScenePhase::Load_None;
    LoadingProgress m_LoadingProgress;
    std::optional<SceneChange> m_Running, m_Next;
    bool m_HasSceneFailed = false;
    std::optional<bool> m_ShouldRetry;
};
