#pragma once

#include <cstdint>
#include <string>

enum class LanguageDefine : int32_t;

/// Starts the client on a running engine: registers its classes, opens its first scene and begins
/// the launch procedures. Returns false and logs the reason when the first scene is damaged.
bool StartClient();

/// Opens a scene without starting the game, to build it or to try something out in it.
bool OpenScene(const std::string& path);

/// Sets the language of all windows and dialogs. Call it after StartClient(), before the first of
/// them opens.
void ChooseLanguage(LanguageDefine language);

/// Starts a stage in developer mode as soon as the client has reached the login screen. Call it
/// after StartClient().
void TryStage(int stage);
