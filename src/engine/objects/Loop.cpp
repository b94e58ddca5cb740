#include "engine/objects/Loop.h"

#include <vector>

#include "engine/core/Clock.h"
#include "engine/core/Console.h"
#include "engine/core/Settings.h"
#include "engine/objects/Callbacks.h"
#include "engine/objects/DelayedCalls.h"
#include "engine/objects/Lifecycle.h"
#include "engine/objects/Routines.h"
#include "engine/objects/Scenes.h"

namespace engine {
namespace {

using Work = Callback<void()>;

constexpr float kTestFrame = 1 / 30.0f;

std::vector<Work>& WorkOf(Phase phase) {
    static auto* const work = new std::vector<Work>[static_cast<size_t>(Phase::Count)];
    return work[static_cast<size_t>(phase)];
}

void Do(Phase phase) {
    for (const Work& work : WorkOf(phase)) Guarded(work);
}

Callback<void(const std::exception&)>& ExceptionHandler() {
    static auto* const handler = new Callback<void(const std::exception&)>;
    return *handler;
}

}  // namespace

void Loop::Add(Phase phase, Callback<void()> work) {
    WorkOf(phase).push_back(std::move(work));
}

void Loop::Step(float seconds) {
    const Settings::Together settings;
    Clock::BeginFrame(seconds);
    Do(Phase::Input);
    Scenes::Answer();
    Do(Phase::Answers);
    while (Clock::BeginFixedStep()) {
        TellAll(Hook::FixedStep, &Component::FixedStep);
        Do(Phase::FixedSteps);
    }
    Do(Phase::Pointer);
    TellAll(Hook::Frame, &Component::Frame);
    Do(Phase::Frame);
    Routines::Continue(Routines::At::Frame);
    DelayedCalls::Run();
    Do(Phase::Routines);
    Do(Phase::Animation);
    TellAll(Hook::LateFrame, &Component::LateFrame);
    Do(Phase::LateFrame);
    Do(Phase::Layout);
    Do(Phase::Drawing);
    Routines::Continue(Routines::At::FrameEnd);
    Do(Phase::FrameEnd);
    Scenes::EndFrame();
    Lifecycle::EndFrame();
}

void Loop::Run(float seconds) {
    for (double passed = 0; passed < seconds; passed += kTestFrame) Step(kTestFrame);
}

void Loop::SetExceptionHandler(Callback<void(const std::exception&)> handler) {
    ExceptionHandler() = std::move(handler);
}

void Loop::Report(const std::exception& exception) {
    if (ExceptionHandler())
        ExceptionHandler()(exception);
    else
        Console::Error(exception.what());
}

void Loop::Reset() {
    Scenes::Reset();
    Lifecycle::EndFrame();
}

}  // namespace engine
