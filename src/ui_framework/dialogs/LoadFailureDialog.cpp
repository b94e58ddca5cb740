/*
 * Builds the question from the framework's localization and dialog components and hands both
 * callbacks over to the dialog, so the call returns without an answer.
 */
#include "ui_framework/dialogs/LoadFailureDialog.h"

#include "engine/framework/DialogComponent.h"
#include "engine/framework/LocalizationComponent.h"
#include "engine_core/Format.h"

void AskAfterFailedLoad(std::string_view assetName, engine::Callback<void()> onRetry,
                        LoadFallback fallback, engine::Callback<void()> onFallback) {
    const auto texts = engine::FrameworkComponent::Find<engine::LocalizationComponent>();
    // Indexed by the value of LoadFallback, so the order must match the enum: ToLobby is 2 and
    // picks "LoadFailed.ToLobbyButton". A new enumerator needs an entry here, or the index runs
    // past the end.
    const char* const fallbacks[] = {"LoadFailed.GoOnButton", "LoadFailed.ToLoginButton",
                                     "LoadFailed.ToLobbyButton", "LoadFailed.QuitButton"};
    engine::FrameworkComponent::Find<engine::DialogComponent>()->Open(
        {texts->Text("LoadFailed.Title"),
         engine::Format(texts->Text("LoadFailed.Message"), assetName),
         texts->Text("LoadFailed.AgainButton"), texts->Text(fallbacks[static_cast<int>(fallback)]),
         std::move(onRetry), std::move(onFallback)});
}
