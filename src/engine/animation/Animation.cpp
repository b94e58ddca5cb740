/*
 * Plays clips through states that are blended layer by layer, from the lowest up, and shown on the
 * object by one blender. A step first advances the states that are on, then shows the blend, and
 * calls the clips' events last, because these may change the states. A generation count in each
 * state reveals whether an event stopped or restarted it.
 */
#include "engine/animation/Animation.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "engine/animation/ClipTime.h"
#include "engine/objects/Object.h"
#include "engine_core/Clock.h"
#include "engine_core/Console.h"

namespace engine {

Animation::Animation() {
    // Windows must keep the values their opening clip ends with.
    m_Blender.returnsValues = false;
}

void Animation::Describe(Fields& f) {
    f("clip", &Animation::clips);
    f("playAutomatically", &Animation::playAutomatically);
}

const std::vector<std::unique_ptr<AnimationState>>& Animation::States() {
    // Picks up clips appended to the public list since the last call and skips null ones.
    // Replacing an entry already seen has no effect on its state.
    for (; m_ClipsSeen < clips.size(); ++m_ClipsSeen)
        if (const auto& clip = clips[m_ClipsSeen]) AddState(clip, clip->name);
    return m_States;
}

void Animation::AddState(const std::shared_ptr<Clip>& clip, std::string_view name) {
    auto state = std::make_unique<AnimationState>();
    state->name = name;
    state->clip = clip;
    state->wrap = clip->wrap;
    m_States.push_back(std::move(state));
}

void Animation::Add(std::shared_ptr<Clip> clip, std::string_view name) {
    // Gives earlier clips their states first, under their own names. The new clip is then marked
    // as seen, or it would get a second state.
    States();
    AddState(clip, name);
    clips.push_back(std::move(clip));
    m_ClipsSeen = clips.size();
}

AnimationState* Animation::State(std::string_view name) {
    for (const auto& state : States())
        if (state->name == name) return state.get();
    return nullptr;
}

bool Animation::Play(std::string_view name) {
    return CrossFade(name, 0);
}

bool Animation::CrossFade(std::string_view name, float seconds) {
    AnimationState* target =
        name.empty() && !States().empty() ? States().front().get() : State(name);
    if (!target) {
        Console::Warning("the animation of \"{0}\" has no clip {1}", Owner()->Name(), name);
        return false;
    }
    for (const auto& state : States())
        if (state.get() != target && state->layer == target->layer) state->on = false;
    // A clip that is already on keeps its time, and a running fade is left as it is.
    if (target->on) return true;
    target->on = true;
    target->time = 0;
    ++target->m_Generation;
    m_Fade.left = seconds;
    // Without a fade, the clip's first values are applied right here instead of in the next step.
    if (seconds > 0)
        m_Blender.ReadCurrentValues();
    else
        Sample();
    return true;
}

void Animation::Stop(std::string_view name) {
    for (const auto& state : States()) {
        if (!name.empty() && state->name != name) continue;
        state->on = false;
        state->time = 0;
        ++state->m_Generation;
    }
}

bool Animation::IsPlaying(std::string_view name) const {
    for (const auto& state : m_States)
        if (state->on && (name.empty() || state->name == name)) return true;
    return false;
}

void Animation::Sample() {
    Show(1);
}

void Animation::Show(float fraction) {
    // Marks the end of the search, so layers must stay below it. The search starts from a 64-bit
    // minimum to include even the lowest int. States on layers 0, 0 and 5 give 0, then 5, then the
    // mark.
    constexpr int kNone = std::numeric_limits<int>::max();
    const auto lowestAbove = [this](int64_t layer) {
        int lowest = kNone;
        for (const auto& state : m_States)
            if (state->on && state->layer > layer) lowest = std::min(lowest, state->layer);
        return lowest;
    };
    const bool wasShowing = std::exchange(m_IsShowing, false);
    for (int layer = lowestAbove(std::numeric_limits<int64_t>::min()); layer != kNone;
         layer = lowestAbove(layer)) {
        for (const auto& state : m_States) {
            if (!state->on || state->layer != layer) continue;
            // Binds on first use. Step() resets the index of a state that is off, so its next
            // start binds again.
            if (state->m_ClipIndex < 0) state->m_ClipIndex = m_Blender.Bind(*Owner(), state->clip);
            m_Blender.Blend(state->m_ClipIndex,
                            WrapTime(state->time, state->clip->length, state->wrap), state->weight);
        }
        m_Blender.EndLayer();
        m_IsShowing = true;
    }
    // When the last state has gone off, the blender is called one more time, then left alone.
    if (m_IsShowing || wasShowing) m_Blender.Show(fraction);
}

void Animation::Restart() {
    // Otherwise Play() would find the default clip still on and let it continue from its old time.
    Stop();
    if (playAutomatically && !States().empty()) Play();
}

void Animation::Step() {
    const float passed = Clock::DeltaTime();
    for (const auto& state : States()) {
        if (!state->on) state->m_ClipIndex = -1;
        // Kept for the events below, which are called for the span passed in this step.
        state->m_PreviousTime = state->time;
        if (state->on)
            state->time = PassTime(*state->clip, state->wrap, state->time, passed * state->speed);
    }
    Show(m_Fade.Pass(passed));
    for (size_t i = 0; i < m_States.size(); ++i) {  // events may add states
        // Stays valid when an event adds states, as the vector holds pointers.
        AnimationState& state = *m_States[i];
        if (!state.on) continue;
        const int generation = state.m_Generation;
        CallEvents(*this, *state.clip, state.wrap, state.m_PreviousTime, passed * state.speed,
                   state.m_Generation);
        // The final values were shown above, so a finished clip can go off now. If an event
        // stopped or restarted it, the count differs and that choice stands.
        if (state.m_Generation == generation && state.wrap == Wrap::Once &&
            state.time >= state.clip->length)
            state.on = false;
    }
}

}  // namespace engine
