/*
 * Animates an object from the pose it had when created. Created records the start values and the
 * end position, Frame counts the time and turns it into a progress from 0 to 1, and Show computes
 * the pose for that progress. Since Show works from the recorded start values, errors do not add
 * up over the frames.
 */
#include "display/effects/AnimtonEffect.h"

#include <utility>

#include "engine/objects/Object.h"
#include "engine_core/Clock.h"

using engine::Vec3;

void AnimtonEffect::Axes::Describe(engine::Fields& f) {
    f("m_IsEnable", &Axes::m_IsEnable);
    f("m_X", &Axes::m_X);
    f("m_Y", &Axes::m_Y);
    f("m_Z", &Axes::m_Z);
}

void AnimtonEffect::Describe(engine::Fields& f) {
    f("m_TargetTransform", &AnimtonEffect::m_TargetTransform);
    f("m_AnimationPos", &AnimtonEffect::m_AnimationPos);
    f("m_AnimationRotate", &AnimtonEffect::m_AnimationRotate);
    f("m_AnimationScale", &AnimtonEffect::m_AnimationScale);
    f("m_ScaleParam", &AnimtonEffect::m_ScaleParam);
    f("m_DelayTime", &AnimtonEffect::m_DelayTime);
    f("m_AllTime", &AnimtonEffect::m_AllTime);
    f("m_AwakeEable", &AnimtonEffect::m_AwakeEable);
    f.Method("PlayAnew", &AnimtonEffect::PlayAnew);
}

void AnimtonEffect::Created() {
    const engine::Object& self = *Owner();
    // The target becomes a sibling of this object, and its position is read once, so moving it
    // later does not change the end position.
    if (m_TargetTransform) {
        m_TargetTransform->SetParent(self.Parent());  // both positions in the same space
        m_EndPos = m_TargetTransform->LocalPosition();
    }
    m_StartPos = self.LocalPosition();
    m_StartScale = self.LocalScale();
    m_StartRotate = self.LocalEuler();
    m_bPlay = m_AwakeEable;
}

// Stopping does not keep the elapsed time: the next start runs through the delay again.
void AnimtonEffect::Play(bool play) {
    m_bPlay = play;
    m_CurrentTime = 0;
}

void AnimtonEffect::PlayAnew() {
    // Frame does not touch the pose during the delay, so without this reset the object would wait
    // in its last pose.
    if (m_CurrentTime > 0) {  // otherwise it has not moved
        if (m_AnimationPos.m_IsEnable && m_TargetTransform) Owner()->SetLocalPosition(m_StartPos);
        if (m_AnimationScale.m_IsEnable) Owner()->SetLocalScale(m_StartScale);
        if (m_AnimationRotate.m_IsEnable) Owner()->SetLocalEuler(m_StartRotate);
    }
    Play(true);
}

void AnimtonEffect::Frame() {
    if (!m_bPlay) return;
    m_CurrentTime += engine::Clock::DeltaTime();
    if (m_CurrentTime < m_DelayTime) return;

    const float passed = m_CurrentTime - m_DelayTime;
    // With a delay of 1 and a duration of 2 seconds, time 2 gives progress 0.5. A duration of 0
    // does not get here, so there is no division by zero.
    if (passed < m_AllTime) return Show(passed / m_AllTime);
    // Frames rarely hit the end exactly, so the final pose is set explicitly.
    Show(1);
    // Cleared before the callback runs, so that the callback can start the animation again.
    m_bPlay = false;
    std::exchange(CallBack, nullptr)(Owner());
}

void AnimtonEffect::Show(float progress) {
    engine::Object& self = *Owner();
    if (m_AnimationPos.m_IsEnable && m_TargetTransform) {
        const Vec3 offset = m_EndPos - m_StartPos, at = m_AnimationPos.At(progress);
        self.SetLocalPosition(m_StartPos + Vec3(offset.x * at.x, offset.y * at.y, offset.z * at.z));
    }
    if (m_AnimationRotate.m_IsEnable)
        self.SetEuler(m_StartRotate + m_AnimationRotate.At(progress) * 360);
    if (m_AnimationScale.m_IsEnable)
        self.SetLocalScale(m_StartScale + m_AnimationScale.At(progress) * m_ScaleParam);
}

void AnimtonEffectGroup::Describe(engine::Fields& f) {
    f("m_AnimtonEffects", &AnimtonEffectGroup::m_AnimtonEffects);
}
