/*
 * Asks for consent to the privacy terms on the login SDK's call and hands it the answer. The texts
 * come from the fields named in Describe(), and the callback lasts from Created() to Destroyed().
 */
#include "engine/framework/PrivacyQuestion.h"

#include "engine/device/LoginSdk.h"
#include "engine/framework/DialogComponent.h"
#include "engine/objects/Classes.h"

namespace engine {

void PrivacyQuestion::Describe(Fields& f) {
    f("title", &PrivacyQuestion::m_Title);
    f("message", &PrivacyQuestion::m_Message);
    f("agree", &PrivacyQuestion::m_Agree);
    f("refuse", &PrivacyQuestion::m_Refuse);
}

void PrivacyQuestion::Created() {
    LoginSdk::SetPrivacyDialog(Callback<void()>::Of<&PrivacyQuestion::Ask>(this));
}

void PrivacyQuestion::Destroyed() {
    LoginSdk::SetPrivacyDialog({});
}

void PrivacyQuestion::Ask() {
    // The order of the arguments matters: the third text belongs to the first lambda, the fourth
    // to the second.
    FrameworkComponent::Find<DialogComponent>()->Open({m_Title, m_Message, m_Agree, m_Refuse,
                                                       [] { LoginSdk::AnswerPrivacy(true); },
                                                       [] { LoginSdk::AnswerPrivacy(false); }});
}

}  // namespace engine
