/*
 * Keeps the screen's size, mode and settings, and announces changes of size or mode through an
 * event. Size, full screen and resolutions live in one state object made on first use, while the
 * settings are public statics that change without an event. ClearNow draws nothing itself: the
 * handlers of OnClear do the work.
 */
#include "engine/device/Screen.h"

#include <algorithm>
#include <utility>

#include "engine/Engine.h"

namespace engine {
namespace {

constexpr int kBestQuality = 2;

struct State {
    // Read from the options whenever a State is built, so Reset() picks up their current values.
    // The list below uses both, so they must be declared before it.
    int width = Options().width, height = Options().height;
    bool isFullScreen = false;
    std::vector<Resolution> resolutions{{width, height}};
};

State& TheState() {
    static auto* const state = new State;
    return *state;
}

}  // namespace

int Screen::quality = kBestQuality;
int Screen::vsyncCount = 0;
int Screen::targetFrameRate = -1;
bool Screen::neverSleep = false;
int Screen::keptFrames = 0;
Orientation Screen::orientation = Orientation::Any;
bool Screen::turnsUpsideDown = true;
int Screen::antiAliasing = 0;

int Screen::Width() {
    return TheState().width;
}

int Screen::Height() {
    return TheState().height;
}

void Screen::SetResolution(int width, int height, bool fullScreen) {
    State& state = TheState();
    width = std::max(width, 1);
    height = std::max(height, 1);
    // Compared after clamping, so asking for 0 x 600 twice raises one event at most, for 1 x 600.
    // The new values are stored before the event, so handlers can read them.
    if (width == state.width && height == state.height && fullScreen == state.isFullScreen) return;
    state.width = width;
    state.height = height;
    state.isFullScreen = fullScreen;
    OnChanged().Raise();
}

bool Screen::IsFullScreen() {
    return TheState().isFullScreen;
}

const std::vector<Resolution>& Screen::Resolutions() {
    return TheState().resolutions;
}

void Screen::SetResolutions(std::vector<Resolution> resolutions) {
    TheState().resolutions = std::move(resolutions);
}

Event<>& Screen::OnChanged() {
    static auto* const onChanged = new Event<>;
    return *onChanged;
}

void Screen::ClearNow() {
    OnClear().Raise();
}

Event<>& Screen::OnClear() {
    static auto* const onClear = new Event<>;
    return *onClear;
}

void Screen::Reset() {
    // Raises no event and leaves the handlers of both events subscribed. The values below repeat
    // the initial ones above and must be kept equal to them.
    TheState() = {};
    quality = kBestQuality;
    vsyncCount = 0;
    targetFrameRate = -1;
    neverSleep = false;
    keptFrames = 0;
    orientation = Orientation::Any;
    turnsUpsideDown = true;
    antiAliasing = 0;
}

}  // namespace engine
