#pragma once

#include <cstdint>
#include <string>

enum class LanguageDefine : int32_t;

/// Puts the client onto a started engine: its classes, its first scene, the first step of its
/// launch. False, with the reason on the console, when the first scene is damaged.
bool StartClient();

/// The same with another scene, which stands alone: to build it, or to try something out in it.
bool OpenScene(const std::string& path);

/// Of the windows, and of what the framework asks. Before the first of them opens.
void ChooseLanguage(LanguageDefine language);

/// A stage for developers, as soon as the client stands at its login.
void TryStage(int stage);
