/*
 * Moves a value between two ends over time. Frame() measures the time passed, Advance() turns it
 * into m_Factor, and Sample() passes the factor through the easing method and the curve to
 * OnUpdate(). The factor is 0 at the start and 1 at the end in either direction; m_Direction only
 * tells which way it runs. The classes at the end read and write the property itself.
 */
#include "engine/animation/Tween.h"

#include <cmath>
#include <utility>

#include "engine/animation/RelativePosition.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Graphic.h"
#include "engine/canvas/Veil.h"
#include "engine/maths/Maths.h"
#include "engine/objects/Callbacks.h"
#include "engine_core/Clock.h"

namespace engine {
namespace {

/// The position of a ball that falls from 0 to 1 and bounces off three times, each jump half as
/// long as the one before, until it rests at 1.
float Bounced(float t) {
    constexpr float kDrop = 1 / 2.75f;  // drop and jumps take 1 + 1 + 0.5 + 0.25
    if (t < kDrop) return t * t / (kDrop * kDrop);
    // The jumps are parabolas as steep as the drop, so half the length gives a quarter of the
    // height: they dip to 0.75, 0.9375 and about 0.984.
    float start = kDrop, half = kDrop / 2;
    // Moves on to the jump that contains t, and stops at the third even if rounding puts t just
    // past its end.
    for (int jump = 1; jump < 3 && t > start + 2 * half; ++jump) {
        start += 2 * half;
        half /= 2;
    }
    // Distance from the middle of the jump. At both of its ends this equals half in size, and the
    // result is 1.
    const float fromTop = t - start - half;
    return 1 - (half * half - fromTop * fromTop) / (kDrop * kDrop);
}

float Eased(Ease method, float t) {
    switch (method) {
        case Ease::Linear:
            return t;
        case Ease::EaseIn:
            return 1 - std::cos(t * kPi / 2);
        case Ease::EaseOut:
            return std::sin(t * kPi / 2);
        case Ease::EaseInOut:
            return (1 - std::cos(t * kPi)) / 2;
        case Ease::BounceIn:
            // The bounce played backwards and upside down, so that it still leads from 0 to 1.
            return 1 - Bounced(1 - t);
        case Ease::BounceOut:
            return Bounced(t);
    }
    return t;
}

}  // namespace

const EnumNames& NamesOf(TweenStyle) {
    static const EnumNames names{{{"once", 0}, {"loop", 1}, {"pingPong", 2}}};
    return names;
}

const EnumNames& NamesOf(Ease) {
    static const EnumNames names{{{"linear", 0},
                                  {"easeIn", 1},
                                  {"easeOut", 2},
                                  {"easeInOut", 3},
                                  {"bounceIn", 4},
                                  {"bounceOut", 5}}};
    return names;
}

// While this is not 0, Sample() passes nothing on, but time, factors and callbacks continue.
int Tween::s_Holds = 0;

void Tween::Describe(Fields& f) {
    f("style", &Tween::style);
    f("method", &Tween::method);
    f("curve", &Tween::curve);
    f("delay", &Tween::delay);
    f("duration", &Tween::duration);
    f("ignoreTimeScale", &Tween::ignoreTimeScale);
    f("receiver", &Tween::receiver);
    f("callWhenFinished", &Tween::callWhenFinished);
}

void Tween::Play(bool forward) {
    // The factor stays, so a tween turned around midway continues from where it is.
    m_Direction = forward ? 1 : -1;
    SetOn(true);
}

void Tween::ResetToBeginning() {
    m_Factor = m_Direction > 0 ? 0 : 1;
    // Breaks the run of frames, so Frame() treats the next one as the first and waits for the
    // delay again.
    m_LastFrame = -1;
    Sample(m_Factor, false);
}

void Tween::Replay() {
    PlayForward();  // first, as the start depends on the direction
    ResetToBeginning();
}

void Tween::Restart(float newDuration) {
    // A looped tween also becomes a single run. Nothing is sampled here, so the value changes only
    // with a later Frame().
    style = TweenStyle::Once;
    duration = newDuration;
    m_Direction = 1;
    m_Factor = 0;
    m_LastFrame = -1;
    SetOn(true);
}

void Tween::Sample(float factor, bool finished) {
    // The curve comes after the easing: with EaseIn, a factor of 0.5 reads the curve at about
    // 0.29.
    if (s_Holds == 0) OnUpdate(curve.At(Eased(method, Clamp01(factor))), finished);
}

void Tween::Frame() {
    const int frame = Clock::FrameCount();
    // Stored even while the tween is covered, so a loop that was already running resumes without a
    // new delay.
    const bool isFirst = std::exchange(m_LastFrame, frame) != frame - 1;
    // Loops pause while covered; a single run goes on and so still reaches its callbacks.
    if (style != TweenStyle::Once && Veil::Covers(*Owner())) return;
    if (isFirst) m_Waited = 0;
    const float passed = ignoreTimeScale ? Clock::UnscaledDeltaTime() : Clock::DeltaTime();
    // The first frame adds nothing, as its time passed before the tween ran.
    Advance(isFirst ? 0 : passed);
}

void Tween::Advance(float seconds) {
    if (m_Waited < delay) {
        m_Waited += seconds;
        if (m_Waited < delay) return;
        // What exceeds the delay counts for the movement: 0.49 waited plus 0.03 with a delay of
        // 0.5 leaves 0.02. m_Waited stays, so further loops do not wait again.
        seconds = m_Waited - delay;
    }
    // Without a duration one step covers the whole way, which also avoids a division by 0.
    const float step = duration > 0 ? seconds / duration : 1;
    float progress = (m_Direction > 0 ? m_Factor : 1 - m_Factor) + step;  // in this direction
    if (progress >= 1 && style == TweenStyle::Once) return Finish();
    // A long frame can span several passes. In PingPong only an odd number turns the direction:
    // forwards, 1.25 becomes a factor of 0.75 running back, while 2.25 becomes 0.25 running
    // forwards.
    const float passes = std::floor(progress);
    progress -= passes;
    if (style == TweenStyle::PingPong && std::fmod(passes, 2.0f) != 0) m_Direction = -m_Direction;
    m_Factor = m_Direction > 0 ? progress : 1 - progress;
    Sample(m_Factor, false);
}

void Tween::Finish() {
    // Sets the exact end, whatever the last step overshot.
    m_Factor = m_Direction > 0 ? 1 : 0;
    Sample(m_Factor, true);
    SetOn(false);  // before the callbacks, which may start it again
    onFinished.Raise();
    if (receiver && !callWhenFinished.empty()) CallMethods(*receiver, callWhenFinished);
}

void TweenPosition::Describe(Fields& f) {
    f.Base<TweenOf<Vec3>>();
    f("worldSpace", &TweenPosition::worldSpace);
}

// Must use the same space as Apply(), or a value read here would put the object elsewhere when
// written back.
Vec3 TweenPosition::Current() const {
    return worldSpace ? Owner()->Position() : RelativePosition(*Owner());
}

void TweenPosition::Apply(const Vec3& value) {
    worldSpace ? Owner()->SetPosition(value) : SetRelativePosition(*Owner(), value);
}

Vec3 TweenScale::Current() const {
    return Owner()->LocalScale();
}

void TweenScale::Apply(const Vec3& value) {
    Owner()->SetLocalScale(value);
}

Vec3 TweenRotation::Current() const {
    return Owner()->LocalEuler();
}

void TweenRotation::Apply(const Vec3& value) {
    Owner()->SetLocalEuler(value);
}

float TweenAlpha::Current() const {
    // A group takes precedence over a graphic, in the same order as in Apply(). With neither, this
    // reads 1 and Apply() does nothing.
    if (const auto* group = Owner()->Get<CanvasGroup>()) return group->alpha;
    const auto* graphic = Owner()->Get<Graphic>();
    return graphic ? graphic->GetColour().a : 1;
}

void TweenAlpha::Apply(const float& value) {
    if (auto* group = Owner()->Get<CanvasGroup>())
        group->alpha = value;
    else if (auto* graphic = Owner()->Get<Graphic>())
        graphic->SetAlpha(value);
}

}  // namespace engine
