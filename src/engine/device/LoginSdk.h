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
    std::string token;  // secret: never log it
};

/// A player's role, as reported to the channel.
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

/// A purchase for real money. The game's server assigns the order's number.
struct SdkOrder {
    std::string orderID;
    std::string goodsID, goodsName, goodsDesc;
    int count = 1, amount = 0, price = 0;
};

/// Receives the answers of the login SDK, always in a later frame than the request.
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

/// A stand-in for the login SDK of the sales channel. Its user and its failures are scripted.
class LoginSdk {
  public:
    /// Answers are held back until there is a listener.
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

    /// Asks the player to pay, unless the script answers. Takes no money, and does not report the
    /// result here: the channel tells the game's server (PaymentReceipts.h).
    static void Pay(const SdkOrder& order, const SdkRole& role);
    static const SdkOrder& LastOrder();
    /// Sets the dialog that asks the player. It calls ConfirmPayment() when the player pays.
    static void SetPaymentDialog(Callback<void(const SdkOrder&)> dialog);
    static void ConfirmPayment(const std::string& orderID);

    static std::string CallFunction(int type);
    static std::string ParentChannelType();

    /// Asks the player to accept the privacy terms, unless the script answers.
    static void OpenPrivacyDialog();
    /// Sets the dialog that asks the player. It passes the answer to AnswerPrivacy().
    static void SetPrivacyDialog(Callback<void()> dialog);
    static void AnswerPrivacy(bool agrees);

    struct Script {
        std::string uid = "player1", userName = "player1", token = "token-of-player1";
        std::string initError, loginError;  // not empty: fails with this message
        std::optional<bool> agreesToPrivacy, pays;
        std::string payments;  // folder for PaymentReceipts; empty: the persistent folder
        bool hasOwnExitDialog = false;
        std::string functionResult;
        std::string parentChannelType = "0";
    };
    static Script& GetScript();

    /// For tests. Restores the state at program start.
    static void Reset();

    /// Passes pending answers to the listener, at the start of a frame.
    static void DeliverAnswers();
};

}  // namespace engine
