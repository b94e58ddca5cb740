#pragma once

#include "engine/device/LoginSdk.h"
#include "engine/objects/Component.h"

/// Turns what the channel answers into what the game does. It stands in the start-up scene: the
/// first question, about the privacy terms, comes before anything else is loaded.
class SDKEventHandler : public engine::Component, public engine::LoginSdkListener {
  public:
    void Created() override;

    void onInitSuccess() override;
    void onInitFailed(const engine::SdkError& error) override;
    /// UILoginMain goes on from there: SDK_LOGIN_SUCCESS.
    void onLoginSuccess(const engine::SdkUser& user) override;
    void onLoginFailed(const engine::SdkError& error) override;
    void onLogoutSuccess() override;
    void onExitSuccess() override;
    void onPrivaceAgree() override;
    void onPrivaceRefuse() override;
};
