/*
 * Puts the login SDK's payment orders to the player and reports the answer, yes or no, to the SDK.
 * The SDK calls Ask() through a callback that is set in Created() and cleared in Destroyed(), as
 * it is bound to this component.
 */
#include "engine/framework/PaymentQuestion.h"

#include "engine/device/LoginSdk.h"
#include "engine/framework/DialogComponent.h"
#include "engine/framework/LocalizationComponent.h"
#include "engine_core/Format.h"

namespace engine {

void PaymentQuestion::Created() {
    LoginSdk::SetPaymentDialog(Callback<void(const SdkOrder&)>::Of<&PaymentQuestion::Ask>(this));
}

void PaymentQuestion::Destroyed() {
    LoginSdk::SetPaymentDialog({});
}

void PaymentQuestion::Ask(const SdkOrder& order) {
    const auto texts = FrameworkComponent::Find<LocalizationComponent>();
    // Cancelling is reported too, so the SDK gets an answer from either button.
    FrameworkComponent::Find<DialogComponent>()->Open(
        {.title = texts->Text("Payment.Title"),
         .message = Format(texts->Text("Payment.Message"), order.goodsName, order.price),
         .confirmText = texts->Text("Payment.PayButton"),
         .cancelText = texts->Text("Payment.LaterButton"),
         .onConfirm = [] { LoginSdk::AnswerPayment(true); },
         .onCancel = [] { LoginSdk::AnswerPayment(false); },
         .asksPrice = true});
}

}  // namespace engine
