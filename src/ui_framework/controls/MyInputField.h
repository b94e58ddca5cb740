#pragma once

// Ready for use: nothing in the game needs it yet.

#include "engine/controls/InputField.h"

/// A field for messages: it is empty again once its text has been sent or given up.
class MyInputField : public engine::InputField {
  public:
    static void Describe(engine::Fields& f);

    /// The text can be read now. True: the player is done; false: he has struck return.
    engine::Callback<void(bool)> callBack;

    void UpdateSelected() override;
};
