#pragma once

#include <string_view>
#include <vector>

#include "app/SceneType.h"
#include "engine/core/EnumNames.h"
#include "engine/objects/Component.h"

namespace engine {
class Camera;
}

/// The root of the running client, from the first scene to the end of the process: owns the
/// managers, makes them in their order, drives them every frame, and knows the way back to the
/// login screen.
class LogicCoreBehavior : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    /// Who may open the developers' panels.
    enum class GmMode : int32_t { OFF = 0, ON = 1, PHONE_OFF = 2, RELEASE_OFF = 3 };

    static inline engine::Ref<LogicCoreBehavior> instance;

    engine::Ref<engine::Object> m_UIRoot;
    /// The roots of the windows, by UICanvasLayer.
    std::vector<engine::Ref<engine::Object>> m_CanvasLayer;
    engine::Ref<engine::Camera> m_Camera;

    /// The tables are there and every manager has run its OnInit().
    bool isInited = false;

    void OnInit();
    void OnEnterGame();
    void OnChangeSceneStart(SceneType toType);
    void OnChangeSceneEnd(SceneType curType, SceneType toType);

    /// Forgets the login and everything that came with it, and shows the login scene.
    void DoBackToLogin();
    void ReBackSceneToLogin();
    /// Offers to restart, or to go back to the login scene.
    void ShowErrClientVersion(std::string_view message);

    // Real time, in seconds.
    /// When the player last left the application; 0 before that.
    float GetApplicationPauseTime() const { return m_ApplicationPauseTime; }
    /// How long it was left the last time.
    float GetApplicationLastPauseTime() const { return m_ApplicationLastPauseTime; }

    bool IsOpenGM() const;
    bool IsHallOpenGM() const;

    void Created() override;
    void Destroyed() override;

  private:
    GmMode m_GmMode = GmMode::OFF;
    GmMode m_HallGmMode = GmMode::OFF;
    float m_ApplicationPauseTime = 0;
    float m_ApplicationLastPauseTime = 0;
};
const engine::EnumNames& NamesOf(LogicCoreBehavior::GmMode);
