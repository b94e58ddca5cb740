/*
 * Plays a unit's clips on one of three engines: an Animator, a skeleton or a sprite sequence. Each
 * class adds to the shared state of ActorAnimation, such as the current clip, the speeds and
 * m_Enable, a pointer to its engine component, which Init() sets and UnInit() clears. The Animator
 * and sprite classes supply steps for starting a clip, while the skeleton class has its own Play()
 * and CrossFade(), which also keep a hero's attack from being cut short.
 */
#include "display/actor/ActorFigures.h"

#include "battle/core/export/BattleActorExport.h"
#include "display/actor/ActorDisplayUnit.h"
#include "display/actor/AnimatorUtils.h"
#include "display/effects/SpriteSequenceAnimation.h"
#include "engine/animation/Animator.h"
#include "engine/animation/SkeletonAnimation.h"

using Names = ActorAnimationNameDef;

// --- engine::Animator ---

void ActorAnimator::Init(ActorDisplayUnit* unit, engine::Animation* animation,
                         engine::Animator* animator, engine::SkeletonAnimation* skeleton) {
    // Set before the base Init(), which looks for attack variants: HasClip() needs the animator
    // for that.
    m_Animator = animator;
    ActorAnimation::Init(unit, animation, animator, skeleton);
}

void ActorAnimator::UnInit() {
    m_Animator = nullptr;
    ActorAnimation::UnInit();
}

bool ActorAnimator::HasClip(std::string_view clip) const {
    return AnimatorUtils::IsHaveAniInController(m_Animator, clip);
}

void ActorAnimator::SetAnimSpeed(std::string_view clip, float speed) {
    if (!m_Animator) return;
    // The speed belongs to the whole animator, so the clip has to be the current one first. The
    // test keeps a running clip from starting over.
    if (!m_Animator->IsIn(clip)) m_Animator->Play(clip);
    m_Animator->speed = speed;
}

void ActorAnimator::StartClip(std::string_view clip, bool /*same*/) {
    AnimatorUtils::Play(m_Animator, clip, mRunSpeed, mCurAnimSpeed);
}

void ActorAnimator::FadeTo(std::string_view clip, bool same, std::string_view /*previous*/,
                           float seconds) {
    // A clip is not blended with itself but started again.
    if (same) return StartClip(clip, same);
    AnimatorUtils::CrossFadeInFixedTime(m_Animator, clip, seconds, mRunSpeed, mCurAnimSpeed);
}

void ActorAnimator::Pause() {
    m_Enable = false;
    if (m_Animator) m_Animator->SetOn(false);
}

void ActorAnimator::Resume() {
    m_Enable = true;
    if (!m_Animator) return;
    m_Animator->SetOn(true);
    // A clip that the animator is still in goes on; otherwise the current one is started.
    if (!m_Animator->IsIn(mCurRealAnimation)) m_Animator->Play(mCurRealAnimation);
}

float ActorAnimator::GetAnimationSpeed(std::string_view /*name*/) const {
    return m_Animator ? m_Animator->speed : 1;
}

// --- engine::SkeletonAnimation ---

ActorSkeletonAnimation::~ActorSkeletonAnimation() {
    // The callback holds `this`, so a skeleton that outlives this object must not keep it.
    UnInit();
}

void ActorSkeletonAnimation::Init(ActorDisplayUnit* unit, engine::Animation* animation,
                                  engine::Animator* animator, engine::SkeletonAnimation* skeleton) {
    m_Skeleton = skeleton;
    ActorAnimation::Init(unit, animation, animator, skeleton);
    if (skeleton)
        skeleton->onComplete.Add(
            engine::Callback<void(const std::string&)>::Of<&ActorSkeletonAnimation::OnComplete>(
                this));
}

void ActorSkeletonAnimation::UnInit() {
    // Needs the skeleton, so it comes before the pointer is cleared. The callback is built from
    // the same method and object as in Init(), so that it matches the one added there.
    if (m_Skeleton)
        m_Skeleton->onComplete.Remove(
            engine::Callback<void(const std::string&)>::Of<&ActorSkeletonAnimation::OnComplete>(
                this));
    m_Skeleton = nullptr;
    ActorAnimation::UnInit();
}

bool ActorSkeletonAnimation::HasClip(std::string_view clip) const {
    return m_Skeleton && m_Skeleton->Has(clip);
}

void ActorSkeletonAnimation::SetAnimSpeed(std::string_view /*clip*/, float speed) {
    if (m_Skeleton) m_Skeleton->timeScale = speed;
}

bool ActorSkeletonAnimation::Refuses(std::string_view anim, bool isReplay) const {
    // Refused while paused, for the current clip without isReplay, and when the base class forbids
    // the change.
    if (!m_Enable || (!isReplay && anim == mCurAnimation) || !IsCanChangeAnimation(anim))
        return true;
    const BattleActorExport* actor = Actor();
    // A hero's "attack01" runs to its end. A request for another clip meanwhile is dropped, not
    // queued, and isReplay doesn't help.
    return actor && actor->IsHero() && mCurAnimation == "attack01" && !m_bAniFinished;
}

void ActorSkeletonAnimation::Play(std::string_view anim, bool isReplay) {
    // HasClip() also ensures that there is a skeleton, which Start() uses without a test.
    if (Refuses(anim, isReplay) || !HasClip(anim)) return;
    NotifyEffects(false);
    mCurAnimation = mCurRealAnimation = anim;
    ResetSpeed();
    Start(GetReplacement(anim));
}

void ActorSkeletonAnimation::CrossFade(std::string_view anim, float /*timeLength*/, bool isReplay) {
    // There is no blending, so the length is ignored. Play() checks again, this time with the
    // resolved name.
    if (!Refuses(anim, isReplay)) Play(Resolve(anim), isReplay);
}

void ActorSkeletonAnimation::Start(std::string_view clip) {
    const bool isRun = clip == Names::runAnim;
    m_bAniFinished = false;
    // Only running and idling loop. Running takes mRunSpeed and the rest mCurAnimSpeed.
    m_Skeleton->Play(clip, isRun || clip == Names::idleAnim);
    m_Skeleton->timeScale = isRun ? mRunSpeed : mCurAnimSpeed;
}

void ActorSkeletonAnimation::OnComplete(const std::string& /*clip*/) {
    const BattleActorExport* actor = Actor();
    if (!actor || !actor->IsHero()) return;
    // Must precede Play(), or Refuses() would still see an unfinished attack and reject the idle
    // clip. If idle itself completes, Play() refuses it as the current clip.
    m_bAniFinished = true;
    Play(Names::idleAnim, false);
}

void ActorSkeletonAnimation::Pause() {
    m_Enable = false;
    if (m_Skeleton) m_Skeleton->SetOn(false);
}

void ActorSkeletonAnimation::Resume() {
    m_Enable = true;
    if (!m_Skeleton) return;
    m_Skeleton->SetOn(true);
    // Start() also marks the clip as unfinished and sets its speed again.
    if (HasClip(mCurRealAnimation)) Start(mCurRealAnimation);
}

float ActorSkeletonAnimation::GetAnimationSpeed(std::string_view /*name*/) const {
    return m_Skeleton ? m_Skeleton->timeScale : 1;
}

float ActorSkeletonAnimation::GetAniDuration(std::string_view name) const {
    return m_Skeleton ? m_Skeleton->Duration(name) : 0;
}

// --- SpriteSequenceAnimation ---

void ActorSpriteAnimationSequence::Init(ActorDisplayUnit* unit, SpriteSequenceAnimation* sprites) {
    ActorAnimation::Init(unit, nullptr, nullptr, nullptr);
    // Set after Init(), which must not find attack variants: "attack" is a clip of its own here.
    m_Sprites = sprites;
}

void ActorSpriteAnimationSequence::UnInit() {
    m_Sprites = nullptr;
    ActorAnimation::UnInit();
}

bool ActorSpriteAnimationSequence::HasClip(std::string_view clip) const {
    return m_Sprites && m_Sprites->IsContainAni(clip);
}

void ActorSpriteAnimationSequence::SetAnimSpeed(std::string_view clip, float speed) {
    if (!m_Sprites) return;
    // As with the Animator, the clip is made current before its speed is set, and not restarted if
    // it already is.
    if (m_Sprites->GetCurActionName() != clip) m_Sprites->Play(clip);
    m_Sprites->playSpeed = speed;
}

void ActorSpriteAnimationSequence::StartClip(std::string_view clip, bool /*same*/) {
    if (!m_Sprites) return;
    // Every clip takes mRunSpeed here, not just running as on a skeleton.
    m_Sprites->playSpeed = mRunSpeed;
    m_Sprites->Play(clip);
}

void ActorSpriteAnimationSequence::SetOrderLayer(int layer) {
    if (m_Sprites) m_Sprites->SetOrderLayer(layer);
}

void ActorSpriteAnimationSequence::Pause() {
    m_Enable = false;
    if (m_Sprites) m_Sprites->SetOn(false);
}

void ActorSpriteAnimationSequence::Resume() {
    // No clip is started here, unlike in the other two classes; the component is just switched on
    // again.
    m_Enable = true;
    if (m_Sprites) m_Sprites->SetOn(true);
}

float ActorSpriteAnimationSequence::GetAnimationSpeed(std::string_view /*name*/) const {
    return m_Sprites ? m_Sprites->playSpeed : 1;
}
