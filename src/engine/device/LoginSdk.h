#pragma once

#include <array>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// What the login SDK tells the game; always in a later frame, on the main thread.
class LoginSdkListener {
  public:
    virtual ~LoginSdkListener() = default;
    virtual void OnInitSuccess() {}
    virtual void OnInitFailed(const std::string& /*message*/) {}
    virtual void OnLoginSuccess(const std::string& /*userId*/, const std::string& /*userName*/,
                                const std::string& /*token*/, const std::string& /*message*/) {}
    virtual void OnLoginFailed(const std::string& /*message*/) {}
    virtual void OnSwitchAccountSuccess(const std::string& /*userId*/,
                                        const std::string& /*userName*/,
                                        const std::string& /*token*/,
                                        const std::string& /*message*/) {}
    virtual void OnLogoutSuccess() {}
    virtual void OnPaySuccess(const std::string& /*orderId*/, const std::string& /*gameOrderId*/,
                              const std::string& /*extra*/) {}
    virtual void OnPayFailed(const std::string& /*gameOrderId*/) {}
    virtual void OnPayCancelled(const std::string& /*gameOrderId*/) {}
    virtual void OnExitSuccess() {}
    virtual void OnPrivacy(bool /*agreed*/) {}
};

/// The 17 texts that tell the channel about a role.
using RoleInfo = std::array<std::string, 17>;

/// Stands in for a channel's login SDK: a scripted user, scripted failures, and a privacy dialog
/// that a person or a script answers. The token never appears in a log.
class LoginSdk {
  public:
    static void Initialise(LoginSdkListener* listener);
    static void Login();
    static void Logout();
    static void Exit();
    static bool HasOwnExitDialog();
    static void RoleCreated(const RoleInfo& role);
    static void RoleEntered(const RoleInfo& role);
    static void RoleUpdated(const RoleInfo& role);
    static void Pay(const std::string& order);
    static std::string Call(std::string_view function, std::string_view argument);
    static int ParentChannelType();
    static void OpenPrivacyDialog();

    struct Script {
        std::string userId = "player1", userName = "player1", token = "token-of-player1";
        bool failInit = false, failLogin = false;
        bool agreesToPrivacy = true;
        bool ownExitDialog = false;
    };
    static Script& GetScript();
    static void Reset();
};

/// The methods of the device's own activity, called by name. Fails unless scripted.
class Activity {
  public:
    using Answer = std::string;
    static bool Call(std::string_view method, const std::vector<std::string>& arguments,
                     Answer* answer = nullptr);
    static std::string CallText(std::string_view method,
                                const std::vector<std::string>& arguments = {});
    static int CallInt(std::string_view method, const std::vector<std::string>& arguments = {});
    static float CallFloat(std::string_view method, const std::vector<std::string>& arguments = {});
    static bool CallBool(std::string_view method, const std::vector<std::string>& arguments = {});
    using Method = std::string (*)(const std::vector<std::string>& arguments);
    static void Script(std::string_view method, Method answer);
};

}  // namespace engine
