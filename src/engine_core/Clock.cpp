#include "engine_core/Clock.h"

#include <algorithm>
#include <atomic>
#include <chrono>
#include <cmath>
#include <cstdint>
#include <ctime>

namespace engine {
namespace {

// Whole microseconds: sums of floating-point seconds would let fixed steps drift from the frames.
using Micros = int64_t;

constexpr Micros kSecond = 1'000'000;
constexpr Micros kStep = static_cast<Micros>(Clock::kFixedStep * kSecond + 0.5f);
/// After a stall, game time is lost instead of being caught up in one frame.
constexpr Micros kMaxPerFrame = kSecond / 3;
/// Must be shorter than the time limits for quick taps, so that a single slow frame cannot exceed
/// them.
constexpr Micros kMaxInputTimePerFrame = kSecond / 5;
constexpr Micros kLive = -1;

struct FrameTimes {
    Micros time = 0, delta = 0;
    Micros unscaledTime = 0, unscaledDelta = 0;
    Micros inputTime = 0;
    Micros stepTime = 0;
    bool inStep = false;
    float scale = 1;
    int count = 0;
};

/// Includes the time in which the device was asleep: the client computes the server's time from the
/// time that has passed since the login.
Micros SinceBoot() {
    timespec now{};
    clock_gettime(CLOCK_BOOTTIME, &now);
    return now.tv_sec * kSecond + now.tv_nsec / 1000;
}

const Micros s_Start = SinceBoot();
FrameTimes s_Frame;
std::atomic<Micros> s_RealTime = kLive;
std::atomic<Micros> s_UnixTimeAtStart = kLive;

Micros ToMicros(double seconds) {
    return std::llround(seconds * kSecond);
}

double ToSeconds(Micros micros) {
    return static_cast<double>(micros) / kSecond;
}

Micros RealMicros() {
    const Micros fixedTime = s_RealTime;
    return fixedTime == kLive ? SinceBoot() - s_Start : fixedTime;
}

}  // namespace

double Clock::Time() {
    return ToSeconds(s_Frame.inStep ? s_Frame.stepTime : s_Frame.time);
}

float Clock::DeltaTime() {
    return s_Frame.inStep ? kFixedStep : static_cast<float>(ToSeconds(s_Frame.delta));
}

double Clock::UnscaledTime() {
    return ToSeconds(s_Frame.unscaledTime);
}

float Clock::UnscaledDeltaTime() {
    return static_cast<float>(ToSeconds(s_Frame.unscaledDelta));
}

double Clock::InputTime() {
    return ToSeconds(s_Frame.inputTime);
}

int Clock::FrameCount() {
    return s_Frame.count;
}

double Clock::RealTime() {
    return ToSeconds(RealMicros());
}

float Clock::TimeScale() {
    return s_Frame.scale;
}

void Clock::SetTimeScale(float scale) {
    s_Frame.scale = std::max(scale, 0.0f);
}

double Clock::UnixTime() {
    const Micros atStart = s_UnixTimeAtStart;
    if (atStart != kLive) return ToSeconds(atStart + RealMicros());
    const auto now = std::chrono::system_clock::now().time_since_epoch();
    return ToSeconds(std::chrono::duration_cast<std::chrono::microseconds>(now).count());
}

DateTime Clock::ToLocal(double unixTime) {
    const double wholeSeconds = std::floor(unixTime);
    const auto seconds = static_cast<time_t>(wholeSeconds);
    tzset();  // localtime_r() does not notice when the player has travelled to another time zone
    std::tm local{};
    localtime_r(&seconds, &local);
    return {local.tm_year + 1900,
            local.tm_mon + 1,
            local.tm_mday,
            local.tm_hour,
            local.tm_min,
            local.tm_sec,
            static_cast<int>((unixTime - wholeSeconds) * 1000),
            local.tm_wday};
}

void Clock::BeginFrame(double seconds) {
    const Micros passed = ToMicros(std::max(seconds, 0.0));
    if (s_RealTime != kLive) s_RealTime += passed;
    s_Frame.unscaledDelta = passed;
    s_Frame.unscaledTime += passed;
    s_Frame.inputTime += std::min(passed, kMaxInputTimePerFrame);
    s_Frame.delta = std::min<Micros>(std::llround(passed * double{s_Frame.scale}), kMaxPerFrame);
    s_Frame.time += s_Frame.delta;
    s_Frame.inStep = false;
    ++s_Frame.count;
}

bool Clock::BeginFixedStep() {
    s_Frame.inStep = s_Frame.scale > 0 && s_Frame.stepTime + kStep <= s_Frame.time;
    if (s_Frame.inStep) s_Frame.stepTime += kStep;
    return s_Frame.inStep;
}

void Clock::SetRealTime(double seconds) {
    s_RealTime = ToMicros(std::max(seconds, 0.0));
}

void Clock::SetUnixTime(double seconds) {
    s_UnixTimeAtStart = ToMicros(seconds) - RealMicros();
}

void Clock::Reset() {
    s_Frame = {};
    s_RealTime = kLive;
    s_UnixTimeAtStart = kLive;
}

}  // namespace engine
