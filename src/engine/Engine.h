#pragma once

#include <string>

namespace engine {

struct StartOptions {
    /// Without window and sound device. Everything else works the same, including SavePicture().
    bool headless = false;
    int width = 750, height = 1334;
    std::string title = "Tidewall";
};

/// Sets up the engine: classes, the steps of a frame, the screen. Call it before anything else;
/// further calls do nothing.
void Start(const StartOptions& options);

/// The options given to Start(). `headless` is also true when no window could be opened.
const StartOptions& Options();

/// Runs frames in real time until Application::Quit() or, when given, for that many seconds.
/// Returns the reason given to Quit().
std::string Run(float seconds = 0);

/// Saves the last frame as a PNG: the window's picture or, without a window, a software rendering
/// of it.
bool SavePicture(const std::string& file);

// Each registers the component classes of a folder, and its work in the frame.
void InstallAssets();
void InstallCanvas();
void InstallControls();
void InstallDrawing();
void InstallAnimation();
void InstallDevice();
void InstallFramework();

}  // namespace engine
