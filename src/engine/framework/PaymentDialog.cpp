/*
 * Shows the login SDK's payment orders as a dialog, with texts from the LocalizationComponent. The
 * SDK holds a callback to this component from Created() to Destroyed(). Confirming passes the
 * order's ID back to the SDK; cancelling reports nothing.
 */
#include "engine/framework/PaymentDialog.h"

#include "engine/device/LoginSdk.h"
#include "engine/framework/DialogComponent.h"
#include "engine/framework/LocalizationComponent.h"
#include "engine_core/Format.h"

namespace engine {

void PaymentDialog::Created() {
    LoginSdk::SetPaymentDialog(Callback<void(const SdkOrder&)>::Of<&PaymentDialog::Open>(this));
}

void PaymentDialog::Destroyed() {
    // The callback is bound to `this`, so it must be cleared before the component is gone.
    LoginSdk::SetPaymentDialog({});
}

/// Does not replace another question, as the game may be waiting for its answer. The player can
/// order again.
void PaymentDialog::Open(const SdkOrder& order) {
    const auto texts = FrameworkComponent::Find<LocalizationComponent>();
    const auto dialog = FrameworkComponent::Find<DialogComponent>();
    if (dialog->IsOpen()) return;
    // The ID is copied into the lambda, as the answer comes after this call, when `order` may no
    // longer exist.
    dialog->Open({.title = texts->Text("Payment.Title"),
                  .message = Format(texts->Text("Payment.Message"), order.goodsName, order.price),
                  .confirmText = texts->Text("Payment.PayButton"),
                  .cancelText = texts->Text("Payment.LaterButton"),
                  .onConfirm = [id = order.orderID] { LoginSdk::ConfirmPayment(id); },
                  .onCancel = {},
                  .ignoresQuickTaps = true});
}

}  // namespace engine
