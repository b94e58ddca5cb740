#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "session/LogicCoreBehavior.h"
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

/// The root of the running client, from the first scene to the end of the process. Owns the
/// managers, creates them in order, updates them every frame, and returns to the login screen.
class ClientRoot : public LogicCoreBehavior {
  public:
    static void Describe(engine::Fields& f);

    static ClientRoot* Instance() { return static_cast<ClientRoot*>(instance.Get()); }

    ClientRoot();
    ~ClientRoot() override;

    engine::Ref<engine::Object> m_UIRoot;
    /// The roots of the windows, by UICanvasLayer.
    std::vector<engine::Ref<engine::Object>> m_CanvasLayer;
    engine::Ref<engine::Camera> m_Camera;

    /// True once the tables are loaded and every manager has run OnInit().
    bool isInited = false;

    /// Loads the files that the managers need, then runs their OnInit() and sets isInited.
    void OnInit();
    /// Called when the first scene is loaded.
    void OnEnterGame();
    void OnChangeSceneStart(SceneType toType);
    void OnChangeSceneEnd(SceneType curType, SceneType toType);

    void DoBackToLogin() override;
    void ShowErrClientVersion(std::string message) override;

    void Created() override;
    void FirstFrame() override;
    void FixedStep() override;
    void Frame() override;
    void Destroyed() override;

  private:
    struct Slot;
    static const std::vector<Slot>& Slots();
    void RunInOrder(int Slot::*order, void (*Slot::*call)(ClientRoot&));

    void ResetCavasScale();
    void InitManagers();
    void OnUpdateBackLogin();
    void OnFocus(bool hasFocus);
    void OnPause(bool isPaused);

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

    /// When the client decided to return to the login scene; empty when it need not return.
    std::optional<double> m_BackLoginTime;
};
