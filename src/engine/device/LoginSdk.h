#pragma once

#include <optional>
#include <string>

#include "engine_core/Callback.h"

namespace engine {

struct SdkError {
    std::string errMsg;
};

struct SdkUser : SdkError {
    std::string uid;
    std::string userName;
    std::string token;  // a secret: never into a log
};

/// What the channel learns about a player's role.
struct SdkRole {
    std::string serverName, serverID;
    std::string gameRoleName, gameRoleID;
    std::string gameRoleBalance;
    std::string vipLevel;
    std::string gameRoleLevel;
    std::string partyName;
    std::string roleCreateTime;
    std::string profession;
    std::string gameRoleGender;
    std::string gameRolePower;
    std::string partyId;
    std::string professionId;
    std::string partyRoleId, partyRoleName;
    std::string friendlist;
};

/// What a player buys for real money, under the number that the game's server gave the order.
struct SdkOrder {
    std::string orderID;
    std::string goodsID, goodsName, goodsDesc;
    int count = 1, amount = 0, price = 0;
};

/// Hears what the login SDK has to say, always in a later frame than the one that asked.
class LoginSdkListener {
  public:
    virtual ~LoginSdkListener();
    virtual void onInitSuccess() {}
    virtual void onInitFailed(const SdkError&) {}
    virtual void onLoginSuccess(const SdkUser&) {}
    virtual void onSwitchAccountSuccess(const SdkUser&) {}
    virtual void onLoginFailed(const SdkError&) {}
    virtual void onLogoutSuccess() {}
    virtual void onSucceed(const std::string&) {}
    virtual void onFailed(const std::string&) {}
    virtual void onExitSuccess() {}
    virtual void onPrivaceAgree() {}
    virtual void onPrivaceRefuse() {}
};

/// Stands in for the login SDK of the channel that sells the game. Its user and its failures are
/// scripted.
class LoginSdk {
  public:
    /// Answers that come before there is a listener wait for it.
    static void SetListener(LoginSdkListener* listener);

    static void Initialise();
    static void Login();
    static void Logout();
    static void Exit();
    static bool HasOwnExitDialog();

    enum class RoleReport { None, Created, Entered, Updated };
    static void ReportRole(RoleReport report, const SdkRole& role);
    static RoleReport LastReport();
    static const SdkRole& LastRole();

    /// Asks the player to pay, unless the script answers. Takes no money, and tells nobody here
    /// what has come of it: the game's server hears it from the channel (PaidOrders.h).
    static void Pay(const SdkOrder& order, const SdkRole& role);
    static const SdkOrder& LastOrder();
    /// Shows the question; ConfirmPayment() hears of whoever pays.
    static void SetPaymentDialog(Callback<void(const SdkOrder&)> dialog);
    static void ConfirmPayment(const std::string& orderID);

    static std::string CallFunction(int type);
    static std::string ParentChannelType();

    /// Asks the player to accept the privacy terms, unless the script answers.
    static void OpenPrivacyDialog();
    /// Shows the question; its answer goes to AnswerPrivacy().
    static void SetPrivacyDialog(Callback<void()> dialog);
    static void AnswerPrivacy(bool agrees);

    struct Script {
        std::string uid = "player1", userName = "player1", token = "token-of-player1";
        std::string initError, loginError;  // fails with this message
        std::optional<bool> agreesToPrivacy, pays;
        std::string payments;  // the folder of PaidOrders; empty: the persistent one
        bool hasOwnExitDialog = false;
        std::string functionResult;
        std::string parentChannelType = "0";
    };
    static Script& GetScript();

    /// As at the program's start. For tests.
    static void Reset();

    /// At the start of a frame.
    static void Answer();
};

}  // namespace engine
