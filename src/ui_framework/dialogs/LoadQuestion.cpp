/*
 * Fills one dialog with a title, a message that names what is missing, and two labelled buttons,
 * and moves the callbacks into it.
 */
#include "ui_framework/dialogs/LoadQuestion.h"

#include "engine/framework/DialogComponent.h"
#include "engine/framework/LocalizationComponent.h"
#include "engine_core/Format.h"

void AskAfterFailedLoad(std::string_view what, engine::Callback<void()> again, LoadFallback choice,
                        engine::Callback<void()> without) {
    const auto texts = engine::FrameworkComponent::Find<engine::LocalizationComponent>();
    // The number behind `choice` selects the label: 0 gives "LoadFailed.GoOnButton" and 3 gives
    // "LoadFailed.QuitButton". Keep the order, and keep an entry for each value that can be
    // passed.
    const char* const choices[] = {"LoadFailed.GoOnButton", "LoadFailed.ToLoginButton",
                                   "LoadFailed.ToLobbyButton", "LoadFailed.QuitButton"};
    engine::FrameworkComponent::Find<engine::DialogComponent>()->Open(
        {texts->Text("LoadFailed.Title"), engine::Format(texts->Text("LoadFailed.Message"), what),
         texts->Text("LoadFailed.AgainButton"), texts->Text(choices[static_cast<int>(choice)]),
         std::move(again), std::move(without)});
}
