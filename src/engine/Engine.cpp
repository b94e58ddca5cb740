/*
 * Sets the engine up once and then drives it: each pass handles window events, steps the game by
 * the real time passed, shows the draw list and sleeps until the next frame is due. Start() has to
 * come first, as it fills in the options and the window that the other functions use. A null
 * window makes them work without a display.
 */
#include "engine/Engine.h"

#include <algorithm>
#include <chrono>
#include <memory>
#include <thread>
#include <utility>

#include "engine/device/Application.h"
#include "engine/device/Audio.h"
#include "engine/device/Screen.h"
#include "engine/drawing/Rasteriser.h"
#include "engine/objects/Loop.h"
#include "engine/window/PngFile.h"
#include "engine/window/Speaker.h"
#include "engine/window/Window.h"

namespace engine {
namespace {

using RealClock = std::chrono::steady_clock;
using Seconds = std::chrono::duration<double>;

constexpr int kDefaultFrameRate = 30;

StartOptions s_Options;
bool s_IsStarted = false;

/// Null when headless. Run() closes the window when the game quits. If the process ends otherwise,
/// the window is never destroyed: closing it would hang if its display is gone.
std::unique_ptr<Window>& s_Window = *new std::unique_ptr<Window>;

RealClock::duration FrameLength() {
    // Read anew for every frame, so a change takes effect at once. A rate of 0 or below counts as
    // 30, about 33 ms a frame.
    const int rate = Screen::targetFrameRate;
    return std::chrono::duration_cast<RealClock::duration>(
        Seconds(1.0 / (rate > 0 ? rate : kDefaultFrameRate)));
}

void OpenDevices() {
    s_Window = Window::Open(s_Options.title, s_Options.width, s_Options.height);
    s_Options.headless = !s_Window;
    if (s_Window) Speaker::Open();
}

}  // namespace

void Start(const StartOptions& options) {
    if (std::exchange(s_IsStarted, true)) return;
    s_Options = options;
    InstallDevice();
    InstallAssets();
    InstallCanvas();
    InstallControls();
    InstallAnimation();
    InstallDrawing();
    InstallFramework();
    if (!options.headless) OpenDevices();
}

const StartOptions& Options() {
    return s_Options;
}

std::string Run(float seconds) {
    const auto start = RealClock::now();
    auto last = start, next = start;
    while (!Application::IsQuitting()) {
        if (Speaker::FinishOpening()) Audio::ResumeLoops();
        if (s_Window) s_Window->HandleEvents();
        const auto now = RealClock::now();
        Loop::Step(static_cast<float>(Seconds(now - last).count()));
        last = now;
        if (s_Window) s_Window->Show(CurrentDrawList());
        // Checked after the frame, so at least one runs. This way out leaves the window and the
        // speaker open, and Run() can be called again.
        if (seconds > 0 && Seconds(now - start).count() >= seconds) return {};
        // A late frame does not shorten the following ones.
        next = std::max(next + FrameLength(), RealClock::now());
        // At 30 frames a second, a frame that took 50 ms is followed at once by the next, which
        // again has its full 33 ms.
        std::this_thread::sleep_until(next);
    }
    s_Window.reset();
    Speaker::Close();
    return Application::QuitReason();
}

bool SavePicture(const std::string& file) {
    // Draws the existing list again; the game does not advance.
    const DrawList& list = CurrentDrawList();
    const int width = Screen::Width(), height = Screen::Height();
    return WritePng(file, width, height,
                    s_Window ? s_Window->Capture(list) : Rasterise(list, width, height));
}

}  // namespace engine
