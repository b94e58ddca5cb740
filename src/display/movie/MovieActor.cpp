/*
 * Moves and animates figures in staged scenes, a step per frame. For the walker, Frame reads the
 * keys and calls Walk, which turns the figure, waits for the delay of the current point, steps
 * towards it and prepares the next turn on arrival. The animation player goes through its own
 * list, with a delay and a duration for each entry. Both measure time from m_StartTime, which they
 * set anew when they move on to the next entry.
 */
#include "display/movie/MovieActor.h"

#include <string_view>

#include "battle/core/export/BattleActorExport.h"
#include "display/actor/ActorDisplay.h"
#include "engine/animation/Animation.h"
#include "engine/objects/Classes.h"
#include "engine_core/Clock.h"

using engine::Clock;
using engine::Rotation;
using engine::Vec3;

static void PlayAnimation(engine::Animation* animation, std::string_view name) {
    constexpr float kFade = 0.1f;  // seconds
    // Walk asks for its animation in every frame, so a fade begins only if that animation is not
    // playing yet.
    if (animation && !animation->IsPlaying(name)) animation->CrossFade(name, kFade);
}

// --- walking ---

void MovieActor_Move::BehaviorParam::Describe(engine::Fields& f) {
    f("movePos", &BehaviorParam::movePos);
    f("speed", &BehaviorParam::speed);
    f("delayTime", &BehaviorParam::delayTime);
}

void MovieActor_Move::Describe(engine::Fields& f) {
    f("m_Keycode", &MovieActor_Move::m_Keycode);
    f("m_Animation", &MovieActor_Move::m_Animation);
    f("m_BehaviorParam", &MovieActor_Move::m_BehaviorParam);
    f("m_ActorDisplay", &MovieActor_Move::m_ActorDisplay);
}

void MovieActor_Move::FirstFrame() {
    m_StartTime = Clock::Time();
}

void MovieActor_Move::Restart() {
    m_bMoveFinished = false;
    m_bRotateFinished = true;
    m_CurIndex = 0;
    BattleActorExport* unit = m_ActorDisplay ? m_ActorDisplay->GetOwner() : nullptr;
    // Without a figure or a unit the walk still restarts; only the calls on the unit are left out.
    if (!unit) return;
    unit->EnableAutoAI(false);
    unit->EnableAI(false);
    unit->SetEnterBattle(false);
}

void MovieActor_Move::Frame() {
    if (engine::Input::Released(engine::KeyCode::E)) return Restart();
    if (engine::Input::Released(m_Keycode)) {
        // Only lifts the block and keeps the index, so the walk goes on from the current point,
        // while E returns to the first.
        m_bMoveFinished = false;
        return;
    }
    if (m_Animation && !m_bMoveFinished && m_CurIndex < m_BehaviorParam.size()) Walk();
}

void MovieActor_Move::Walk() {
    // Runs before the delay is checked, so a figure that waits at a point already turns towards
    // the next one.
    OnUpdateRotate();
    engine::Object& self = *Owner();
    const BehaviorParam& to = m_BehaviorParam[m_CurIndex];
    if (Clock::Time() - m_StartTime < to.delayTime) return;
    PlayAnimation(m_Animation, "run");
    const Vec3 offset = to.movePos - self.LocalPosition();
    const float step = to.speed * Clock::DeltaTime();
    // At speed 2, a frame of 0.05 s gives a step of 0.1. Within that distance the figure is put on
    // the point itself, so it cannot overshoot and swing back.
    if (offset.Length() > step) {
        // Aims anew from the rotation reached so far, which also sets the turning time back to 0.
        // The next frame of 0.05 s then turns by up to 18 degrees, so the turning speed stays at
        // 360 degrees per second.
        SetRotateParam(to.movePos);
        return self.SetLocalPosition(self.LocalPosition() + offset * (step / offset.Length()));
    }
    self.SetLocalPosition(to.movePos);
    m_StartTime = Clock::Time();
    if (++m_CurIndex < m_BehaviorParam.size())
        return SetRotateParam(m_BehaviorParam[m_CurIndex].movePos);
    m_bMoveFinished = true;
    // Walk is not called again after this, so a turn still under way is completed at once.
    self.SetLocalRotation(m_RotateQuaEnd);
    PlayAnimation(m_Animation, "idle01");
}

void MovieActor_Move::SetRotateParam(Vec3 movePos) {
    constexpr float kNear = 0.01f;
    const Vec3 offset = movePos - Owner()->LocalPosition();
    m_RotateQuaStart = Owner()->LocalRotation();
    // So close to the point the offset gives no reliable direction, and the figure keeps its
    // rotation.
    m_RotateQuaEnd = offset.Length() > kNear ? Rotation::Look(offset) : m_RotateQuaStart;
    m_RotateDuraTime = 0;
    m_bRotateFinished = false;
}

void MovieActor_Move::OnUpdateRotate() {
    constexpr float kSpeed = 360;  // degrees per second
    if (m_bRotateFinished) return;
    m_RotateDuraTime += Clock::DeltaTime();
    const float angle = engine::AngleBetween(m_RotateQuaStart, m_RotateQuaEnd);
    const float turned = m_RotateDuraTime * kSpeed;
    // Angles below 1 degree end at once, which also keeps a zero angle out of the division below.
    // A turn of 90 degrees takes 0.25 s; after 0.1 s it has done 36 degrees, a share of 0.4.
    m_bRotateFinished = angle < 1 || turned >= angle;
    Owner()->SetLocalRotation(
        m_bRotateFinished ? m_RotateQuaEnd
                          : engine::Slerp(m_RotateQuaStart, m_RotateQuaEnd, turned / angle));
}

// --- a list of animations ---

void MovieActor_PlayAnimation::BehaviorParam::Describe(engine::Fields& f) {
    f("animationName", &BehaviorParam::animationName);
    f("delayTime", &BehaviorParam::delayTime);
    f("duraTime", &BehaviorParam::duraTime);
}

void MovieActor_PlayAnimation::Describe(engine::Fields& f) {
    f("m_Animation", &MovieActor_PlayAnimation::m_Animation);
    f("m_BehaviorParam", &MovieActor_PlayAnimation::m_BehaviorParam);
}

void MovieActor_PlayAnimation::FirstFrame() {
    m_StartTime = Clock::Time();
}

void MovieActor_PlayAnimation::Frame() {
    if (m_CurIndex >= m_BehaviorParam.size()) return;
    const BehaviorParam& now = m_BehaviorParam[m_CurIndex];
    const double time = Clock::Time() - m_StartTime;
    // The flag lets each entry start once, so an animation that ends before its duraTime is not
    // started again.
    if (!m_bPlayAnimation && time >= now.delayTime) {
        PlayAnimation(m_Animation, now.animationName);
        m_bPlayAnimation = true;
    }
    if (time < now.delayTime + now.duraTime) return;
    ++m_CurIndex;
    m_StartTime = Clock::Time();
    m_bPlayAnimation = false;
    // With a delay of 1 and a duration of 2, an entry runs from second 1 to second 3. This
    // animation then fills the delay of the next entry, or stays on after the last.
    PlayAnimation(m_Animation, "idle01");
}

void MovieActor_Quaternion::Enabled() {
    from = Owner()->LocalEuler();
    ResetToBeginning();
}
