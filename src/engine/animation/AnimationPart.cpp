/*
 * Keeps a list of the enabled parts and steps them once per frame. Enabled() adds a part and
 * Disabled() blanks its entry; StepAll() walks the list, passes over endless parts under a Veil,
 * and then removes the blanks.
 */
#include "engine/animation/AnimationPart.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "engine/canvas/Veil.h"
#include "engine/objects/Callbacks.h"
#include "engine_core/Clock.h"

namespace engine {
namespace {

/// The enabled parts. Disabling one leaves a null entry, as this can happen during iteration.
std::vector<AnimationPart*>& Parts() {
    static auto* const parts = new std::vector<AnimationPart*>;
    return *parts;
}

}  // namespace

void AnimationPart::Enabled() {
    Parts().push_back(this);
    if (std::exchange(m_NeedsRestart, false)) Restart();
}

void AnimationPart::Disabled() {
    std::ranges::replace(Parts(), this, static_cast<AnimationPart*>(nullptr));
    if (!Owner()->IsActive()) m_NeedsRestart = true;
}

void AnimationPart::StepAll() {
    auto& parts = Parts();
    // The count is fixed first, so a part enabled by a step waits for the next frame. Indices stay
    // valid when the list grows.
    for (size_t i = 0, count = parts.size(); i < count; ++i)
        if (parts[i] && !(parts[i]->IsEndless() && Veil::Covers(*parts[i]->Owner())))
            Guarded([&] { parts[i]->Step(); });
    std::erase(parts, nullptr);
}

float AnimationPart::Elapsed(bool runsWhilePaused) {
    return runsWhilePaused && Clock::TimeScale() == 0 ? Clock::UnscaledDeltaTime()
                                                      : Clock::DeltaTime();
}

}  // namespace engine
