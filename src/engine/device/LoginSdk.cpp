/*
 * Answers login, payment and privacy requests from a script. A request with an outcome for the
 * listener wraps one of its methods, and any argument, in a callback and queues it with the
 * current frame number; DeliverAnswers later takes the queue in order. The script, listener,
 * queue, dialogs and last reports share one state object, created on first use. Payments bypass
 * the queue and end as a receipt in a folder.
 */
#include "engine/device/LoginSdk.h"

#include <utility>
#include <vector>

#include "engine/objects/Callbacks.h"
#include "engine_core/Clock.h"
#include "engine_core/Console.h"
#include "engine_core/Files.h"
#include "engine_core/PaymentReceipts.h"

namespace engine {
namespace {

struct PendingAnswer {
    int requestedAt;  // frame
    Callback<void(LoginSdkListener&)> notify;
};

struct State {
    LoginSdk::Script script;
    LoginSdkListener* listener = nullptr;
    std::vector<PendingAnswer> answers;
    Callback<void()> privacyDialog;
    Callback<void(const SdkOrder&)> paymentDialog;
    LoginSdk::RoleReport lastReport = LoginSdk::RoleReport::None;
    SdkRole lastRole;
    SdkOrder lastOrder;
};

State& TheState() {
    // Never deleted, so a listener that is destroyed while the program exits can still reach the
    // state from its destructor.
    static auto* const state = new State;
    return *state;
}

void AnswerLater(Callback<void(LoginSdkListener&)> notify) {
    TheState().answers.push_back({Clock::FrameCount(), std::move(notify)});
}

void AnswerLater(void (LoginSdkListener::*method)()) {
    AnswerLater([method](LoginSdkListener& listener) { (listener.*method)(); });
}

template <class Record>
void AnswerLater(void (LoginSdkListener::*method)(const Record&), const Record& record) {
    // The record is captured by copy, as callers pass temporaries that are gone by the time the
    // answer is delivered.
    AnswerLater([method, record](LoginSdkListener& listener) { (listener.*method)(record); });
}

}  // namespace

LoginSdkListener::~LoginSdkListener() {
    // A listener that has already been replaced must not unregister its successor.
    if (TheState().listener == this) TheState().listener = nullptr;
}

void LoginSdk::SetListener(LoginSdkListener* listener) {
    TheState().listener = listener;
}

void LoginSdk::Initialise() {
    // The outcome is fixed at the request: changing the script before delivery does not alter an
    // answer that is already queued.
    const std::string& error = GetScript().initError;
    if (error.empty())
        AnswerLater(&LoginSdkListener::onInitSuccess);
    else
        AnswerLater<SdkError>(&LoginSdkListener::onInitFailed, {error});
}

void LoginSdk::Login() {
    const Script& script = GetScript();
    // The empty braces at the start of the user fill its SdkError base, so a successful login
    // carries no message.
    if (script.loginError.empty())
        AnswerLater<SdkUser>(&LoginSdkListener::onLoginSuccess,
                             {{}, script.uid, script.userName, script.token});
    else
        AnswerLater<SdkError>(&LoginSdkListener::onLoginFailed, {script.loginError});
}

void LoginSdk::Logout() {
    AnswerLater(&LoginSdkListener::onLogoutSuccess);
}

void LoginSdk::Exit() {
    AnswerLater(&LoginSdkListener::onExitSuccess);
}

bool LoginSdk::HasOwnExitDialog() {
    return GetScript().hasOwnExitDialog;
}

void LoginSdk::ReportRole(RoleReport report, const SdkRole& role) {
    TheState().lastReport = report;
    TheState().lastRole = role;
}

LoginSdk::RoleReport LoginSdk::LastReport() {
    return TheState().lastReport;
}

const SdkRole& LoginSdk::LastRole() {
    return TheState().lastRole;
}

void LoginSdk::Pay(const SdkOrder& order, const SdkRole& role) {
    TheState().lastOrder = order;
    TheState().lastRole = role;
    const Callback<void(const SdkOrder&)>& dialog = TheState().paymentDialog;
    // There are three cases: true confirms at once, false drops the order silently, and an unset
    // value leaves the decision to the dialog.
    if (const auto pays = GetScript().pays) {
        if (*pays) ConfirmPayment(order.orderID);
    } else if (dialog) {
        dialog(order);
    } else {
        Console::Warning("The order cannot be paid: there is no dialog to ask the player.");
    }
}

const SdkOrder& LoginSdk::LastOrder() {
    return TheState().lastOrder;
}

void LoginSdk::SetPaymentDialog(Callback<void(const SdkOrder&)> dialog) {
    TheState().paymentDialog = std::move(dialog);
}

void LoginSdk::ConfirmPayment(const std::string& orderID) {
    const std::string& folder = GetScript().payments;
    const PaymentReceipts paid(folder.empty() ? Files::PersistentFolder() : folder);
    // A receipt that cannot be added is only logged; the caller does not learn of it.
    if (!paid.Add(orderID)) Console::Error("Order {0} cannot be paid", orderID);
}

std::string LoginSdk::CallFunction(int) {
    return GetScript().functionResult;
}

std::string LoginSdk::ParentChannelType() {
    return GetScript().parentChannelType;
}

void LoginSdk::OpenPrivacyDialog() {
    const Callback<void()>& dialog = TheState().privacyDialog;
    // Unlike a refused payment, a scripted refusal is also reported to the listener, through the
    // same queue as a refusal in the dialog.
    if (const auto agrees = GetScript().agreesToPrivacy)
        AnswerPrivacy(*agrees);
    else if (dialog)
        dialog();
    else
        Console::Warning(
            "The privacy terms cannot be accepted: there is no dialog to ask the player.");
}

void LoginSdk::SetPrivacyDialog(Callback<void()> dialog) {
    TheState().privacyDialog = std::move(dialog);
}

void LoginSdk::AnswerPrivacy(bool agrees) {
    AnswerLater(agrees ? &LoginSdkListener::onPrivaceAgree : &LoginSdkListener::onPrivaceRefuse);
}

LoginSdk::Script& LoginSdk::GetScript() {
    return TheState().script;
}

void LoginSdk::Reset() {
    // Assigns in place, so references from GetScript() stay valid but now read the defaults.
    // Pending answers, both dialogs and the listener are dropped.
    TheState() = {};
}

void LoginSdk::DeliverAnswers() {
    State& state = TheState();
    // The listener is checked again for each answer, because a notification may remove or replace
    // it.
    while (state.listener && !state.answers.empty()) {
        // Requests are appended in order, so the first one of this frame ends the loop. With
        // requests from frames 7, 7 and 8, frame 8 delivers two and keeps the third. This also
        // keeps a listener that makes a new request in its answer from looping forever.
        if (state.answers.front().requestedAt == Clock::FrameCount()) break;
        // The answer leaves the queue before it is called, as the call may append to the queue and
        // move its elements.
        const auto notify = std::move(state.answers.front().notify);
        state.answers.erase(state.answers.begin());
        Guarded([&] { notify(*state.listener); });
    }
}

}  // namespace engine
