#pragma once

#include <string>

/// Puts the client onto a started engine: its classes, its first scene, the first step of its
/// launch. False, with the reason on the console, when the first scene is damaged.
bool StartClient();

/// The same with another scene, which stands alone: to build it, or to try something out in it.
bool OpenScene(const std::string& path);

/// A stage for developers, as soon as the client stands at its login.
void TryStage(int stage);
