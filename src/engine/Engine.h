#pragma once

#include <string>

namespace engine {

struct StartOptions {
    /// No window and no sound device; everything else runs the same, pictures included.
    bool headless = false;
    int width = 750, height = 1334;
    std::string title = "Tidewall";
};

/// Makes the engine ready: classes, the steps of a frame, screen. Before anything else; only the
/// first call counts.
void Start(const StartOptions& options);

/// What Start was given; headless too where there is no display.
const StartOptions& Options();

/// Frames at the pace of the clock until Application::Quit or, when given, for that many seconds.
/// Answers the reason given to Quit.
std::string Run(float seconds = 0);

/// Writes what the last frame shows as a PNG: the window's own picture or, without one, a drawn one
/// that looks the same.
bool SavePicture(const std::string& file);

// One for each folder: registers its component classes and its work in the frame. Objects, scenes
// and routines need none.
void InstallAssets();
void InstallCanvas();
void InstallControls();
void InstallDrawing();
void InstallAnimation();
void InstallDevice();
void InstallFramework();

}  // namespace engine
