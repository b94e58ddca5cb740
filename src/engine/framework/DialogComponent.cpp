/*
 * Shows one question at a time and calls back with the answer. Open() fills in the texts and
 * starts the pause; both buttons lead to Answer(), which ignores taps during that pause, and
 * otherwise hides the dialog and runs the chosen callback.
 */
#include "engine/framework/DialogComponent.h"

#include <utility>

#include "engine/canvas/Text.h"
#include "engine/controls/Selectable.h"
#include "engine/objects/Object.h"

namespace engine {

void DialogComponent::Describe(Fields& f) {
    f("root", &DialogComponent::m_Root);
    f("title", &DialogComponent::m_Title);
    f("message", &DialogComponent::m_Message);
    f("confirm", &DialogComponent::m_Confirm);
    f("cancel", &DialogComponent::m_Cancel);
    f("confirmText", &DialogComponent::m_ConfirmText);
    f("cancelText", &DialogComponent::m_CancelText);
}

void DialogComponent::Created() {
    FrameworkComponent::Created();
    m_Root->SetActive(false);
    m_Confirm->onClick.Add([this] { Answer(&Question::onConfirm); });
    m_Cancel->onClick.Add([this] { Answer(&Question::onCancel); });
}

void DialogComponent::Open(Question question) {
    m_Question = std::move(question);
    m_TapPause.Start(ignoreDuration);
    m_Title->SetText(m_Question.title);
    m_Message->SetText(m_Question.message);
    m_ConfirmText->SetText(m_Question.confirmText);
    m_CancelText->SetText(m_Question.cancelText);
    m_Root->SetActive(true);
}

bool DialogComponent::IsOpen() const {
    return m_Root->IsOn();
}

/// The callback may open the next question.
void DialogComponent::Answer(Callback<void()> Question::*answer) {
    if (m_TapPause.IsOn()) {
        // Each ignored tap on confirm starts a new pause, 0.4 seconds with the default of 0.8;
        // ignored taps on cancel do not.
        if (m_Question.ignoresQuickTaps && answer == &Question::onConfirm)
            m_TapPause.Start(ignoreDuration / 2);
        return;
    }
    // The copy and the hiding come first, as the callback may call Open(), which overwrites
    // m_Question and shows the dialog again.
    const auto then = m_Question.*answer;
    m_Root->SetActive(false);
    then();
}

}  // namespace engine
