/*
 * Plays particles from an animation event, and looks up which animation belongs to an object.
 * Paohuo_Effect writes an event into the clip "idle01" in FirstFrame, and that event names
 * DoAfterAnimtion as the method to run. SpecifyAnimation is independent of this: it lets an object
 * point to an animation elsewhere.
 */
#include "display/effects/Paohuo_Effect.h"

#include <algorithm>

#include "engine/animation/Clip.h"
#include "engine/objects/Classes.h"
#include "engine/objects/Object.h"

void Paohuo_Effect::Describe(engine::Fields& f) {
    f("m_particleObj", &Paohuo_Effect::m_particleObj);
    // The name must stay equal to kMethod in FirstFrame.
    f.Method("DoAfterAnimtion", &Paohuo_Effect::DoAfterAnimtion);
}

void Paohuo_Effect::FirstFrame() {
    constexpr std::string_view kMethod = "DoAfterAnimtion";
    auto* animation = Owner()->Get<engine::Animation>();
    engine::AnimationState* state = animation ? animation->State("idle01") : nullptr;
    if (!state || !state->clip) return;
    auto& events = state->clip->events;  // all copies of the object share them
    // Without this check, a second copy of the object would add a second event to the shared clip.
    if (std::ranges::none_of(events, [&](const auto& event) { return event.method == kMethod; }))
        events.push_back({0, std::string(kMethod), {}});
}

void Paohuo_Effect::DoAfterAnimtion() {
    if (m_particleObj) m_particleObj->Play();
}

void SpecifyAnimation::Describe(engine::Fields& f) {
    f("Anim", &SpecifyAnimation::Anim);
}

engine::Animation* SpecifyAnimation::GetAnimation(const engine::Object* object) {
    if (!object) return nullptr;
    const auto* specified = object->Get<SpecifyAnimation>();
    return specified && specified->Anim ? specified->Anim.Get() : object->Get<engine::Animation>();
}
