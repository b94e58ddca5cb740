/*
 * Plays clips chosen by name through a single player. Play() starts a clip, and Step() advances it
 * by the scaled time of the frame. The end of a clip is only noted in Advance(), which other code
 * may call too; the next Step() then raises the event.
 */
#include "engine/animation/SkeletonAnimation.h"

#include <utility>

#include "engine/objects/Object.h"
#include "engine_core/Console.h"

namespace engine {

void SkeletonAnimation::Describe(Fields& f) {
    f("clip", &SkeletonAnimation::clips);
    f("start", &SkeletonAnimation::start);
    f("startLoops", &SkeletonAnimation::startLoops);
    f("timeScale", &SkeletonAnimation::timeScale);
    f("unscaled", &SkeletonAnimation::unscaled);
}

bool SkeletonAnimation::Has(std::string_view animation) const {
    return Clip::Find(clips, animation) != nullptr;
}

float SkeletonAnimation::Duration(std::string_view animation) const {
    const auto clip = Clip::Find(clips, animation);
    return clip ? clip->length : 0;
}

bool SkeletonAnimation::Play(std::string_view animation, bool loop) {
    auto clip = Clip::Find(clips, animation);
    if (!clip) return false;
    // Drops an end not yet reported, which Step() would otherwise raise with the name of the new
    // clip.
    m_HasCompleted = false;
    m_Player.Start(*this, std::move(clip), loop ? Wrap::Loop : Wrap::Once);
    return true;
}

std::string_view SkeletonAnimation::Current() const {
    return m_Player.GetClip() ? std::string_view(m_Player.GetClip()->name) : std::string_view();
}

void SkeletonAnimation::Advance(float seconds) {
    if (m_Player.Advance(*this, seconds)) m_HasCompleted = true;
}

void SkeletonAnimation::Restart() {
    if (!start.empty() && !Play(start, startLoops))
        Console::Warning("the skeleton of \"{0}\" has no animation {1}", Owner()->Name(), start);
}

void SkeletonAnimation::Step() {
    Advance(timeScale * Elapsed(unscaled));
    // Cleared before the event, so that an end noted while a handler runs is kept for the next
    // step.
    if (!std::exchange(m_HasCompleted, false)) return;
    // A copy, as a handler may start another animation.
    const std::string completed = m_Player.GetClip()->name;
    onComplete.Raise(completed);
}

}  // namespace engine
