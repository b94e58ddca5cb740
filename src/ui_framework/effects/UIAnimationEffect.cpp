/*
 * Animates interface elements by curves, in three components. UIAnimationCurve plays its curves
 * directly over seconds. UIAnimationEffect moves from the place it has when Play() is called to an
 * end point, and reads its curves by the fraction of time that has passed. UIAnimtonEffectRoot
 * copies such an element several times and gives each copy a longer delay. In both animations
 * Play() records the start and Frame() does the work until the time is over.
 */
#include "ui_framework/effects/UIAnimationEffect.h"

#include <algorithm>
#include <utility>

#include "engine/canvas/RectTransform.h"
#include "engine/drawing/Camera.h"
#include "engine_core/Clock.h"
#include "engine_core/Random.h"
#include "foundation/LogUtils.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIManager.h"

using engine::Clock;
using engine::Curve;
using engine::Vec2;
using engine::Vec3;

namespace {

// Leaves the first and last key alone, so that a curve still begins and ends where it should.
// Curves with fewer than three keys don't change. Writing i + 1 < size, rather than subtracting
// from the unsigned size, keeps an empty curve from underflowing.
void AddNoise(Curve& curve, float min, float max) {
    std::vector<engine::Key> keys = curve.Keys();
    for (size_t i = 1; i + 1 < keys.size(); ++i) keys[i].value += engine::Random::Float(min, max);
    curve.SetKeys(std::move(keys));
}

}  // namespace

// --- UIAnimationCurve ---

void UIAnimationCurve::Describe(engine::Fields& f) {
    f("m_OffsetCurveX", &UIAnimationCurve::m_OffsetCurveX);
    f("m_OffsetCurveY", &UIAnimationCurve::m_OffsetCurveY);
    f("m_OffsetScale", &UIAnimationCurve::m_OffsetScale);
    f("m_OffsetRotate", &UIAnimationCurve::m_OffsetRotate);
    f("m_ControlOther", &UIAnimationCurve::m_ControlOther);
}

// Remembers the original pose once. Play() returns to it, so a replay doesn't start from wherever
// the last one stopped.
void UIAnimationCurve::Created() {
    m_StartLocalPosition = Owner()->LocalPosition();
    m_StartLocalScale = Owner()->LocalScale();
    m_StartLocalRotation = Owner()->LocalRotation();
}

// The longest curve decides when the animation ends; shorter ones are still read after their own
// end.
void UIAnimationCurve::FirstFrame() {
    m_TotalTime = std::max({m_OffsetCurveX.Duration(), m_OffsetCurveY.Duration(),
                            m_OffsetScale.Duration(), m_OffsetRotate.Duration()});
}

void UIAnimationCurve::Play() {
    m_StartTime = Clock::Time();
    m_bPlaying = true;
    Owner()->SetLocalPosition(m_StartLocalPosition);
    Owner()->SetLocalScale(m_StartLocalScale);
    Owner()->SetLocalRotation(m_StartLocalRotation);
    EngineUtils::SetActiveTrue(m_ControlOther);
}

void UIAnimationCurve::Frame() {
    if (!m_bPlaying) return;
    const auto t = static_cast<float>(Clock::Time() - m_StartTime);
    if (t > m_TotalTime) {
        m_bPlaying = false;
        return EngineUtils::SetActiveFalse(m_ControlOther);
    }
    engine::Object& self = *Owner();
    const float scale = m_OffsetScale.At(t);
    // The curves give x and y themselves, not a distance from the remembered position. Only z is
    // kept.
    self.SetLocalPosition({m_OffsetCurveX.At(t), m_OffsetCurveY.At(t), self.LocalPosition().z});
    self.SetLocalScale({scale, scale, scale});
    self.SetLocalEuler({0, 0, m_OffsetRotate.At(t)});
}

// --- UIAnimationEffect ---

void UIAnimationEffect::AnimationPos::Describe(engine::Fields& f) {
    f("m_IsEnable", &AnimationPos::m_IsEnable);
    f("m_TargetTransform", &AnimationPos::m_TargetTransform);
    f("m_PosX", &AnimationPos::m_PosX);
    f("m_PosY", &AnimationPos::m_PosY);
    f("m_SpreadX", &AnimationPos::m_SpreadX);
    f("m_SpreadY", &AnimationPos::m_SpreadY);
}

void UIAnimationEffect::AnimationScale::Describe(engine::Fields& f) {
    f("m_IsEnable", &AnimationScale::m_IsEnable);
    f("m_ScaleParam", &AnimationScale::m_ScaleParam);
    f("m_ScaleX", &AnimationScale::m_ScaleX);
    f("m_ScaleY", &AnimationScale::m_ScaleY);
}

void UIAnimationEffect::Describe(engine::Fields& f) {
    f("m_AnimationPos", &UIAnimationEffect::m_AnimationPos);
    f("m_AnimationScale", &UIAnimationEffect::m_AnimationScale);
    f("m_DelayTime", &UIAnimationEffect::m_DelayTime);
    f("m_AllTime", &UIAnimationEffect::m_AllTime);
}

void UIAnimationEffect::Created() {
    m_CanvasGroup = Owner()->Get<engine::CanvasGroup>();
}

void UIAnimationEffect::HideFirstFrame() {
    if (m_CanvasGroup) m_CanvasGroup->alpha = 0;
}

// Takes the current place and scale as the start, so the element must already be where it should
// set out from. Needs a rectangle, as the movement uses anchored positions. The callbacks and the
// end point are left as they are.
void UIAnimationEffect::Play(bool /*bPlay*/) {
    if (!Owner()->Box()) return LogUtils::LogError("UIAnimationEffect.Awake.m_Rect isNull");
    m_StartPos = Owner()->Box()->AnchoredPosition();
    m_StartScale = Owner()->LocalScale();
    SetSpreadLine(-m_AnimationPos.m_SpreadX, m_AnimationPos.m_SpreadX, -m_AnimationPos.m_SpreadY,
                  m_AnimationPos.m_SpreadY);
    m_CurrentTime = 0;
    m_bPlay = m_bFirstFrame = true;
}

void UIAnimationEffect::SetSpreadLine(float minX, float maxX, float minY, float maxY) {
    if (!m_AnimationPos.m_IsEnable) return;
    AddNoise(m_AnimationPos.m_PosX, minX, maxX);
    AddNoise(m_AnimationPos.m_PosY, minY, maxY);
}

// Converts a world position through the screen into the parent's coordinates, in which the element
// moves. If the camera or the parent's rectangle is missing, or the conversion yields nothing, the
// previous end point stays in force.
void UIAnimationEffect::SetTargetPos(const Vec3& worldPos) {
    if (!m_AnimationPos.m_IsEnable) return;
    const engine::Object* parent = Owner()->Parent();
    if (!parent) return LogUtils::LogError("UIAnimationEffect.Awake.transform.parent isNull");
    if (!parent->Box())
        return LogUtils::LogError("UIAnimationEffect.Awake.transform.parent.rectParent isNull");
    const engine::Camera* camera = UIManager::Instance()->GetCamera();
    if (!camera) return;
    const Vec3 screen = camera->WorldToScreen(worldPos);
    if (const auto local = parent->Box()->ScreenToLocal(screen, camera)) m_EndPos = *local;
}

void UIAnimationEffect::Frame() {
    if (!m_bPlay) return;
    m_CurrentTime += Clock::DeltaTime();
    if (m_CurrentTime < m_DelayTime) return;
    // The target may move, so the end point is computed anew in each frame. Without a target, the
    // point from the last SetTargetPos() counts.
    if (m_AnimationPos.m_IsEnable && m_AnimationPos.m_TargetTransform)
        SetTargetPos(m_AnimationPos.m_TargetTransform->Position());
    // With a delay of 0.5 and a duration of 2 seconds, a current time of 1.5 gives 1 second passed
    // and a progress of 0.5.
    const float passed = std::min(m_CurrentTime - m_DelayTime, m_AllTime);
    // The exact comparison works because std::min returns m_AllTime itself once the time is over.
    if (passed == m_AllTime) {
        m_bPlay = false;
        // The callback is taken out before it is called, so it runs once, and one that it sets
        // meanwhile for the next run isn't erased.
        std::exchange(CallBack, nullptr)(Owner());
    }
    // A duration of 0 would divide by zero; it goes straight to the end instead.
    Show(m_AllTime > 0 ? passed / m_AllTime : 1);
    if (!std::exchange(m_bFirstFrame, false)) return;
    // Made visible only after Show() has placed the element, so that it doesn't flash up at its
    // old place.
    if (m_CanvasGroup) m_CanvasGroup->alpha = 1;
    std::exchange(StartCallback, nullptr)(Owner());
}

void UIAnimationEffect::Show(float progress) {
    if (m_AnimationPos.m_IsEnable) {
        // From x = 100 to x = 300, a curve value of 0.25 gives 150. Values outside 0 to 1
        // overshoot the start or the end.
        const Vec2 offset = m_EndPos - m_StartPos;
        Owner()->Box()->SetAnchoredPosition(m_StartPos +
                                            Vec2(offset.x * m_AnimationPos.m_PosX.At(progress),
                                                 offset.y * m_AnimationPos.m_PosY.At(progress)));
    }
    if (m_AnimationScale.m_IsEnable) {
        const AnimationScale& scale = m_AnimationScale;
        // Added to the starting scale, not multiplied: a start of 1, a parameter of 0.5 and a
        // curve value of 0.4 give 1.2.
        Owner()->SetLocalScale({m_StartScale.x + scale.m_ScaleParam * scale.m_ScaleX.At(progress),
                                m_StartScale.y + scale.m_ScaleParam * scale.m_ScaleY.At(progress),
                                0});
    }
}

// --- UIAnimtonEffectRoot ---

void UIAnimtonEffectRoot::Describe(engine::Fields& f) {
    f("m_CopyNum", &UIAnimtonEffectRoot::m_CopyNum);
    f("m_UIAnimationEffect", &UIAnimtonEffectRoot::m_UIAnimationEffect);
    f("m_IntervalTime", &UIAnimtonEffectRoot::m_IntervalTime);
    f("m_DelayTime", &UIAnimtonEffectRoot::m_DelayTime);
    // Enabled() schedules OnPlay by this name and Disabled() cancels it by the same name, so all
    // three must agree.
    f.Method("OnPlay", &UIAnimtonEffectRoot::OnPlay);
}

void UIAnimtonEffectRoot::OnPlay() {
    if (!m_UIAnimationEffect) return;
    const engine::Object* element = m_UIAnimationEffect->Owner();
    for (int i = 0; i < m_CopyNum; ++i) {
        engine::Object* copy = engine::Copy(element, element->Parent());
        m_Cache.emplace_back(copy);
        auto* effect = copy->Get<UIAnimationEffect>();
        // Replaces the delay set in the copied element. An interval of 0.2 seconds starts the
        // copies after 0, 0.2, 0.4 seconds and so on.
        effect->SetDelayTime(m_IntervalTime * static_cast<float>(i));
        copy->SetActive(true);
        // Has an effect only once Created() has found the canvas group. It keeps the waiting
        // copies invisible until their delay is over.
        effect->HideFirstFrame();
        effect->Play(true);
    }
}

// Cancels a start that is still pending, then removes the copies. A copy may have been destroyed
// already, hence the check.
void UIAnimtonEffectRoot::Disabled() {
    CancelCalls("OnPlay");
    for (const auto& copy : m_Cache)
        if (copy) engine::Destroy(copy);
    m_Cache.clear();
}
