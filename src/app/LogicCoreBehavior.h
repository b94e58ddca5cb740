#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/EnumNames.h"
#include "engine/objects/Component.h"
#include "session/SceneType.h"

class AppMgr;
class FpsRecord;
class GameDataMgr;
class InputMgr;
class LODMgr;
class NetMgr;
class PlatformMgr;
class PlayerDataMgr;
class ResourceMgr;
class UIManager;
class VersionUpdateMgr;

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
    enum class GmMode : int32_t {
        OFF = 0,
        ON = 1,
        PHONE_OFF = 2,   // everybody but players on phones
        RELEASE_OFF = 3  // everybody but players of released builds
    };

    static inline engine::Ref<LogicCoreBehavior> instance;

    LogicCoreBehavior();
    ~LogicCoreBehavior() override;

    engine::Ref<engine::Object> m_UIRoot;
    /// The roots of the windows, by UICanvasLayer.
    std::vector<engine::Ref<engine::Object>> m_CanvasLayer;
    engine::Ref<engine::Camera> m_Camera;

    /// The tables are there and every manager has run its OnInit().
    bool isInited = false;

    /// Once what the managers read is loaded; isInited tells when it is done.
    void OnInit();
    /// The first scene is there.
    void OnEnterGame();
    void OnChangeSceneStart(SceneType toType);
    void OnChangeSceneEnd(SceneType curType, SceneType toType);

    /// Forgets the login and everything that came with it, and shows the login scene.
    void DoBackToLogin();
    void ReBackSceneToLogin();
    /// Offers to restart, or to go back to the login scene.
    void ShowErrClientVersion(std::string message);

    // Real time, in seconds.
    /// When the player last left the application; 0 before that.
    double GetApplicationPauseTime() const { return m_ApplicationPauseTime; }
    /// How long it was left the last time.
    double GetApplicationLastPauseTime() const { return m_ApplicationLastPauseTime; }
    /// How long the player has been away, or was until a moment ago; 0 when he has been here for
    /// a while.
    double GetTimeAway() const;

    int GetFps() const;
    bool IsOpenGM() const { return IsOpen(m_GmMode); }
    bool IsHallOpenGM() const { return IsOpen(m_HallGmMode); }

    void Created() override;
    void FirstFrame() override;
    void FixedStep() override;
    void Frame() override;
    void Destroyed() override;

  private:
    struct Slot;
    static const std::vector<Slot>& Slots();
    void RunTurns(int Slot::*turn, void (*Slot::*call)(LogicCoreBehavior&));

    void ResetCavasScale();
    void InitManagers();
    void OnUpdateBackLogin();
    void OnFocus(bool hasFocus);
    void OnPause(bool isPaused);
    static bool IsOpen(GmMode mode);

    std::unique_ptr<AppMgr> m_AppMgr;
    std::unique_ptr<FpsRecord> m_FpsRecord;
    std::unique_ptr<PlatformMgr> m_PlatformMgr;
    std::unique_ptr<LODMgr> m_LodMgr;
    std::unique_ptr<ResourceMgr> m_ResourceMgr;
    std::unique_ptr<UIManager> m_UIManager;
    std::unique_ptr<NetMgr> m_NetMgr;
    std::unique_ptr<GameDataMgr> m_GameDataMgr;
    std::unique_ptr<PlayerDataMgr> m_PlayerDataMgr;
    std::unique_ptr<VersionUpdateMgr> m_VersionUpdateMgr;
    std::unique_ptr<InputMgr> m_InputMgr;

    GmMode m_GmMode = GmMode::OFF;
    GmMode m_HallGmMode = GmMode::OFF;
    double m_ApplicationPauseTime = 0;
    double m_ApplicationLastPauseTime = 0;
    double m_ApplicationBackTime = 0;  // when he last came back
    /// When the return to the login scene was found to be due; none: it is not.
    std::optional<double> m_BackLoginTime;
};
const engine::EnumNames& NamesOf(LogicCoreBehavior::GmMode);
