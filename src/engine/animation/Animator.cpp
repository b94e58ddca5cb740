/*
 * Turns state names into clips and hands them to a ClipPlayer. Play() and CrossFade() both go
 * through Begin(), one with a start time and the other with a fade. Step() scales the frame time
 * by the speed and passes it to Advance(). Restart() plays the first clip, so the order of the
 * list matters.
 */
#include "engine/animation/Animator.h"

#include "engine/objects/Object.h"
#include "engine_core/Console.h"

namespace engine {
namespace {

std::string_view WithoutLayer(std::string_view state) {
    constexpr std::string_view kLayer = "Base Layer.";
    if (state.starts_with(kLayer)) state.remove_prefix(kLayer.size());
    return state;
}

}  // namespace

void Animator::Describe(Fields& f) {
    f("clip", &Animator::clips);
    f("speed", &Animator::speed);
    f("unscaled", &Animator::unscaled);
}

bool Animator::HasState(std::string_view state) const {
    return Clip::Find(clips, WithoutLayer(state)) != nullptr;
}

void Animator::Play(std::string_view state, int, float normalisedTime) {
    Begin(state, normalisedTime, 0);
}

void Animator::CrossFade(std::string_view state, float seconds) {
    Begin(state, 0, seconds);
}

void Animator::Begin(std::string_view state, float normalisedTime, float fade) {
    // An unknown state leaves the current clip playing. A normalised time of 0.5 in a clip of 2
    // seconds starts it at 1.
    if (const auto clip = Clip::Find(clips, WithoutLayer(state)))
        m_Player.Start(*this, clip, clip->wrap, normalisedTime * clip->length, fade);
    else
        Console::Warning("the animator of \"{0}\" has no state {1}", Owner()->Name(), state);
}

std::string_view Animator::State() const {
    return m_Player.GetClip() ? std::string_view(m_Player.GetClip()->name) : std::string_view();
}

bool Animator::IsIn(std::string_view state) const {
    return m_Player.GetClip() && State() == WithoutLayer(state);
}

float Animator::NormalisedTime() const {
    const Clip* clip = m_Player.GetClip();
    // A PingPong cycle is two lengths long, so the result can exceed 1 there. A clip without a
    // length gives 0.
    return clip && clip->length > 0 ? m_Player.Time() / clip->length : 0;
}

void Animator::Advance(float seconds) {
    m_Player.Advance(*this, seconds);
}

void Animator::Restart() {
    if (!clips.empty() && clips.front()) Play(clips.front()->name);
}

void Animator::Step() {
    Advance(speed * Elapsed(unscaled));
}

}  // namespace engine
