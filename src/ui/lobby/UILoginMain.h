#pragma once

#include "engine/canvas/Text.h"
#include "engine/controls/Controls.h"
#include "session/ServerNode.h"
#include "ui/lobby/UILoginStep.h"

namespace engine {
struct SdkError;
struct SdkUser;
}  // namespace engine

/// The first window of the login scene: the channel logs the player in, who then chooses a server
/// and enters the game. The parameter is the SceneType of the previous scene.
class UILoginMain : public UILoginStep {
  public:
    static const ServerNode& ServerNodeInfo();
    /// Sets the server for this login, and shows its name in this window.
    static void SetServerNodeInfo(ServerNode server);

    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnOpen() override;
    void Frame() override { OnUpdateAutoLogin(); }

  private:
    void OnInitLastServer();
    void SetLoginServerName();

    void OnSdkLoginSuccess(const engine::SdkUser& user);
    void OnSdkLoginFailed(const engine::SdkError& error);

    void OnClickBtnServer();
    void OnClickBtngonggao();
    void OnClickBtnLogin();
    void OnInputAccountNameChanged(const std::string& text);
    void OnClickBtnRandomName();

    void OnUpdateAutoLogin();
    void OnDoEnterGame();
    void loginSuccesstoConnect();
    void OnConnectLogicSucc() override;
    void OnLoginSucc(const proto::S2cLoginRsp& rsp) override;
    void OnLoginFailed(const proto::S2cLoginRsp& rsp) override;

    engine::Ref<engine::Text> m_TxtServerName, m_TxtVersion;
    engine::Ref<engine::Object> m_BtnServer, m_Btngonggao;
    engine::Ref<engine::Button> m_BtnLogin;
    /// An account typed by hand instead of the channel's.
    engine::Ref<engine::Object> m_GoAccountRoot;
    engine::Ref<engine::InputField> m_InputAccountName;
    engine::Ref<engine::Button> m_BtnRandomName;
};
