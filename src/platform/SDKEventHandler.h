#pragma once

#include "engine/device/LoginSdk.h"
#include "engine/objects/Component.h"

/// Handles the events of the login channel. Part of the start-up scene, because the question about
/// the privacy terms comes before anything else is loaded.
class SDKEventHandler : public engine::Component, public engine::LoginSdkListener {
  public:
    void Created() override;

    void onInitSuccess() override;
    void onInitFailed(const engine::SdkError& error) override;
    /// UILoginMain continues the login when it receives SDK_LOGIN_SUCCESS.
    void onLoginSuccess(const engine::SdkUser& user) override;
    void onLoginFailed(const engine::SdkError& error) override;
    void onLogoutSuccess() override;
    void onExitSuccess() override;
    void onPrivaceAgree() override;
    void onPrivaceRefuse() override;
};
