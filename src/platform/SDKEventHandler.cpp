/*
 * Turns events of the login channel into messages for the UI and changes of the session. Login
 * results are posted through UIManager, so this class needs no knowledge of the login screen.
 * Logout and exit lead back to the login through LogicCoreBehavior, whose instance must exist by
 * then. The answer about the privacy terms is either stored or ends the application.
 */
#include "platform/SDKEventHandler.h"

#include "engine/device/Application.h"
#include "engine_core/Settings.h"
#include "foundation/LogUtils.h"
#include "foundation/Text.h"
#include "session/BuildFlags.h"
#include "session/LogicCoreBehavior.h"
#include "session/UIMainContext.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/messages/Login.h"

void SDKEventHandler::Created() {
    engine::LoginSdk::SetListener(this);
}

void SDKEventHandler::onInitSuccess() {
    LogUtils::Log("SDK.onInitSuccess");
}

void SDKEventHandler::onInitFailed(const engine::SdkError& error) {
    LogUtils::LogError("SDK.onInitFailed message:{0}", error.errMsg);
}

void SDKEventHandler::onLoginSuccess(const engine::SdkUser& user) {
    constexpr int kUndefinedFunction = 0;
    LogUtils::Log(Format("SDK.onLoginSuccess {0} {1}",
                         engine::LoginSdk::CallFunction(kUndefinedFunction), user.uid),
                  true);
    UIManager::PostMessage(UIMsgIDDef::SDK_LOGIN_SUCCESS, user);
}

void SDKEventHandler::onLoginFailed(const engine::SdkError& error) {
    LogUtils::LogError("SDK.onLoginFailed errorMsg:{0}", error.errMsg);
    UIManager::PostMessage(UIMsgIDDef::SDK_LOGIN_FAILED, error);
}

void SDKEventHandler::onLogoutSuccess() {
    LogUtils::Log("SDK.onLogoutSuccess", true);
    // Clear the account before going back, so that the login does not start with data of the old
    // one.
    UIMainContext::SDKToken.clear();
    UIMainContext::ChannelCode.clear();
    UIMainContext::AccountID.clear();
    LogicCoreBehavior::instance->DoBackToLogin();
}

void SDKEventHandler::onExitSuccess() {
    LogicCoreBehavior::instance->DoBackToLogin();
}

void SDKEventHandler::onPrivaceAgree() {
    // The setting and the flag change together, so code that reads either one sees the consent.
    engine::Settings::SetInt("User_PrivaceAgree", 1);
    BuildFlags::bAgreePrivace = true;
}

void SDKEventHandler::onPrivaceRefuse() {
    engine::Application::Quit("the privacy terms were refused");
}
