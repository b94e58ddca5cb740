#pragma once

// Ready for use: nothing in the game needs it yet.

#include "engine/controls/InputField.h"

/// An input field for messages. It is cleared when the text is sent or editing is cancelled.
class MyInputField : public engine::InputField {
  public:
    static void Describe(engine::Fields& f);

    /// Called before the text is cleared. True: editing is done; false: the player pressed return.
    engine::Callback<void(bool)> callBack;

    void UpdateSelected() override;
};
