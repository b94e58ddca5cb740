#pragma once

#include <string>

#include "engine/framework/FrameworkComponent.h"
#include "engine_core/Callback.h"

namespace engine {

class Button;
class Object;
class Text;

/// A question with two answers, for the time before the game has windows of its own, and for those
/// that are not the game's. Its parts stand in the start-up scene.
class DialogComponent : public FrameworkComponent {
  public:
    static void Describe(Fields& f);

    struct Question {
        std::string title, message, confirmText, cancelText;
        Callback<void()> onConfirm, onCancel;
        bool asksPrice = false;  // then the rest of a row of quick taps is no answer
    };
    /// In place of the one that is open, if any.
    void Open(Question question);
    bool IsOpen() const;

    void Created() override;

  private:
    void Answer(Callback<void()> Question::*answer);

    Question m_Question;
    double m_HearsFrom = 0;
    Ref<Object> m_Root;
    Ref<Text> m_Title, m_Message, m_ConfirmText, m_CancelText;
    Ref<Button> m_Confirm, m_Cancel;
};

}  // namespace engine
