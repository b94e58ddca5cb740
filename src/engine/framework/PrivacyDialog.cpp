/*
 * Shows the privacy terms when the login SDK calls back, and returns the player's choice to it.
 * The callback is bound to this component, so Destroyed() clears it.
 */
#include "engine/framework/PrivacyDialog.h"

#include "engine/device/LoginSdk.h"
#include "engine/framework/DialogComponent.h"
#include "engine/objects/Classes.h"

namespace engine {

void PrivacyDialog::Describe(Fields& f) {
    f("title", &PrivacyDialog::m_Title);
    f("message", &PrivacyDialog::m_Message);
    f("agree", &PrivacyDialog::m_Agree);
    f("refuse", &PrivacyDialog::m_Refuse);
}

void PrivacyDialog::Created() {
    LoginSdk::SetPrivacyDialog(Callback<void()>::Of<&PrivacyDialog::Open>(this));
}

void PrivacyDialog::Destroyed() {
    LoginSdk::SetPrivacyDialog({});
}

void PrivacyDialog::Open() {
    // Filled by position: swapping m_Agree and m_Refuse would still compile, but put each label on
    // the opposite answer.
    FrameworkComponent::Find<DialogComponent>()->Open({m_Title, m_Message, m_Agree, m_Refuse,
                                                       [] { LoginSdk::AnswerPrivacy(true); },
                                                       [] { LoginSdk::AnswerPrivacy(false); }});
}

}  // namespace engine
