#include "engine/Engine.h"

#include <chrono>
#include <thread>
#include <utility>

#include "engine/device/Application.h"
#include "engine/device/Screen.h"
#include "engine/drawing/Rasteriser.h"
#include "engine/objects/Loop.h"
#include "engine/window/PngFile.h"

namespace engine {
namespace {

using RealClock = std::chrono::steady_clock;
using Seconds = std::chrono::duration<double>;

constexpr int kUsualFrameRate = 30;

StartOptions s_Options;
bool s_IsStarted = false;

Seconds FrameLength() {
    const int rate = Screen::targetFrameRate;
    return Seconds(1.0 / (rate > 0 ? rate : kUsualFrameRate));
}

}  // namespace

void Start(const StartOptions& options) {
    if (std::exchange(s_IsStarted, true)) return;
    s_Options = options;
    InstallDevice();
    InstallAssets();
    InstallCanvas();
    InstallControls();
    InstallDrawing();
    InstallAnimation();
    InstallFramework();
}

const StartOptions& Options() {
    return s_Options;
}

std::string Run(float seconds) {
    const auto start = RealClock::now();
    auto last = start;
    while (!Application::IsQuitting()) {
        const auto now = RealClock::now();
        Loop::Step(Seconds(now - last).count());
        last = now;
        if (seconds > 0 && Seconds(now - start).count() >= seconds) break;
        std::this_thread::sleep_until(
            now + std::chrono::duration_cast<RealClock::duration>(FrameLength()));
    }
    return Application::QuitReason();
}

bool SavePicture(const std::string& file) {
    const int width = Screen::Width(), height = Screen::Height();
    return WritePng(file, width, height, Rasterise(CurrentDrawList(), width, height));
}

}  // namespace engine
