#pragma once

#include <string>

#include "engine/controls/TapPause.h"
#include "engine/framework/FrameworkComponent.h"
#include "engine_core/Callback.h"

namespace engine {

class Button;
class Object;
class Text;

/// Shows a question with two answers, for the time before the game has loaded its windows, after
/// failures, and for questions of the sales channel. Its parts are in the start-up scene.
///
/// Questions appear by themselves, so the dialog ignores taps right after opening: the player may
/// have meant what lay there before.
class DialogComponent : public FrameworkComponent {
  public:
    static void Describe(Fields& f);

    struct Question {
        std::string title, message, confirmText, cancelText;
        Callback<void()> onConfirm, onCancel;
        /// The confirm button also ignores taps that quickly follow the ignored ones: a player who
        /// taps repeatedly must not pay by accident.
        bool ignoresQuickTaps = false;
    };
    /// Replaces the open question, if any.
    void Open(Question question);
    bool IsOpen() const;

    /// How long taps are ignored after opening, in seconds. Tests set it to 0.
    static inline float ignoreDuration = 0.8f;

    void Created() override;

  private:
    void Answer(Callback<void()> Question::*answer);

    Question m_Question;
    TapPause m_TapPause;
    Ref<Object> m_Root;
    Ref<Text> m_Title, m_Message, m_ConfirmText, m_CancelText;
    Ref<Button> m_Confirm, m_Cancel;
};

}  // namespace engine
