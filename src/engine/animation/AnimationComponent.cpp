/*
 * Keeps the enabled animation components in one shared list and steps them in the order they were
 * enabled. A restart is noted when the object goes inactive and carried out on the next enabling.
 */
#include "engine/animation/AnimationComponent.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "engine/canvas/Veil.h"
#include "engine/objects/Callbacks.h"
#include "engine_core/Clock.h"

namespace engine {
namespace {

/// The enabled parts. Disabling one leaves a null entry, as this can happen during iteration.
std::vector<AnimationComponent*>& Parts() {
    static auto* const parts = new std::vector<AnimationComponent*>;
    return *parts;
}

}  // namespace

void AnimationComponent::Enabled() {
    Parts().push_back(this);
    if (std::exchange(m_NeedsRestart, false)) Restart();
}

void AnimationComponent::Disabled() {
    std::ranges::replace(Parts(), this, static_cast<AnimationComponent*>(nullptr));
    // Disabling just the component, on an active object, lets it resume where it was.
    if (!Owner()->IsActive()) m_NeedsRestart = true;
}

void AnimationComponent::StepAll() {
    auto& parts = Parts();
    // The count is fixed beforehand: parts enabled during the pass wait for the next one.
    for (size_t i = 0, count = parts.size(); i < count; ++i)
        if (parts[i] && !(parts[i]->IsEndless() && Veil::Covers(*parts[i]->Owner())))
            Guarded([&] { parts[i]->Step(); });
    std::erase(parts, nullptr);
}

float AnimationComponent::Elapsed(bool runsWhilePaused) {
    return runsWhilePaused && Clock::TimeScale() == 0 ? Clock::UnscaledDeltaTime()
                                                      : Clock::DeltaTime();
}

}  // namespace engine
