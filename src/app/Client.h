#pragma once

/// Puts the client onto a started engine: its classes, its first scene, the first step of its
/// launch. False, with the reason on the console, when the first scene is damaged.
bool StartClient();
