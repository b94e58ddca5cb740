#include "engine/animation/ClipTime.h"

#include <algorithm>
#include <deque>

#include "engine/objects/Callbacks.h"

namespace engine {
namespace {

/// The events being called, nested when a method triggers further events. They are copies, as a
/// method may change the clip. Entries are reused, so that calls do not allocate.
std::deque<Clip::TimedEvent> s_Calls;
size_t s_CallCount = 0;

void CallEvent(Object& object, const Clip::TimedEvent& event) {
    if (s_CallCount == s_Calls.size()) s_Calls.emplace_back();
    Clip::TimedEvent& call = s_Calls[s_CallCount++];
    call = event;
    CallMethods(object, call.method);
    --s_CallCount;
}

}  // namespace

const std::string& Clip::EventText() {
    static const std::string none;
    return s_CallCount > 0 ? s_Calls[s_CallCount - 1].text : none;
}

float PassTime(const Clip& clip, Wrap wrap, float time, float seconds) {
    const float then = time + seconds;
    if (!IsEndless(wrap)) return std::clamp(then, 0.0f, std::max(clip.length, 0.0f));
    return WithinCycle(then, wrap == Wrap::Loop ? clip.length : 2 * clip.length);
}

void CallEvents(Component& component, const Clip& clip, Wrap wrap, float time, float seconds,
                const int& generation) {
    if (clip.events.empty() || seconds <= 0) return;
    // Limits the work per frame for extremely short clips.
    constexpr float kMaxPasses = 100;
    const int initialGeneration = generation;
    const float length = clip.length;
    seconds = std::min(seconds, kMaxPasses * length);
    bool isBackwards = wrap == Wrap::PingPong && time >= length;
    float from = isBackwards ? time - length : time;
    // Handles one pass through the clip at a time. With PingPong, events at the turning points
    // belong to the forward pass.
    for (float to = from + seconds; from < length; from = 0, to -= length) {
        for (size_t i = 0; i < clip.events.size(); ++i) {
            const float eventTime = clip.events[i].time;
            const float at = isBackwards ? length - eventTime : eventTime;
            if (at < from || (at >= to && to < length)) continue;
            if (isBackwards && (at <= 0 || at >= length)) continue;
            CallEvent(*component.Owner(), clip.events[i]);
            if (generation != initialGeneration || !component.IsActiveAndOn()) return;
        }
        if (to < length || !IsEndless(wrap)) return;
        isBackwards = wrap == Wrap::PingPong && !isBackwards;
    }
}

}  // namespace engine
