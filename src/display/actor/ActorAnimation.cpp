/*
 * Turns requested action names into clips of an engine::Animation and plays them. A request passes
 * through Accept, which may refuse it, Resolve, which picks the clip, and Begin, which updates
 * speeds and effects, before StartClip or FadeTo touches the component. mCurAnimation holds the
 * requested action and mCurRealAnimation the clip chosen for it, so the two differ for replaced
 * actions and attack variants.
 */
#include "display/actor/ActorAnimation.h"

#include <algorithm>
#include <cmath>

#include "display/actor/ActorDisplay.h"
#include "display/actor/ActorDisplayEffect.h"
#include "display/actor/ActorDisplayStatus.h"
#include "display/actor/ActorDisplayUnit.h"
#include "engine/animation/Animation.h"

namespace {

// Absorbs rounding errors: 1.00005 counts as 1, while 1.001 does not.
bool IsNearlyEqual(float a, float b) {
    return std::abs(a - b) < 0.0001f;
}

}  // namespace

void ActorAnimation::Init(ActorDisplayUnit* unit, engine::Animation* animation,
                          engine::Animator* /*animator*/, engine::SkeletonAnimation* /*skeleton*/) {
    m_Unit = unit;
    m_Animation = animation;
    m_Enable = true;
    // Needs m_Animation to be set already, because HasClip looks each variant up there.
    FindAttacks();
}

void ActorAnimation::UnInit() {
    m_Animation = nullptr;
    m_Unit = nullptr;
}

void ActorAnimation::OnReInit() {
    // A placeholder name keeps the next unit's first request, such as "idle", from being refused
    // as a repeat.
    mCurAnimation = mCurRealAnimation = "null";
    mSpecialCastAnim = false;
    m_Enable = true;
}

// --- which clip ---

void ActorAnimation::FindAttacks() {
    mAttackAnims.clear();
    mLastAttack = 0;
    for (const char* clip : {"attack01", "attack02"})
        if (HasClip(clip)) mAttackAnims.emplace_back(clip);
}

std::string_view ActorAnimation::GetReplacement(std::string_view anim) const {
    const auto found = std::ranges::find(mReplaceName, anim, &Replacement::src);
    return found == mReplaceName.end() ? anim : std::string_view(found->target);
}

std::string_view ActorAnimation::Resolve(std::string_view anim) {
    const std::string_view clip = GetReplacement(anim);
    if (clip != ActorAnimationNameDef::attackAnim || mAttackAnims.empty()) return clip;
    // Steps before it reads. With two variants the first attack therefore plays index 1,
    // "attack02", and the next one index 0, "attack01"; with a single variant the index stays 0.
    mLastAttack = (mLastAttack + 1) % mAttackAnims.size();
    return mAttackAnims[mLastAttack];
}

void ActorAnimation::AddReplaceAnim(std::string_view src, std::string_view target) {
    const auto found = std::ranges::find(mReplaceName, src, &Replacement::src);
    if (found == mReplaceName.end())
        mReplaceName.push_back({std::string(src), std::string(target)});
    else
        found->target = target;
    // A new replacement shows at once if its action is current; otherwise it waits until the
    // action is next requested.
    if (mCurAnimation != src) return;
    ResetSpeed();
    OnPlayAnim(target);
    SwitchTo(target);
}

void ActorAnimation::RemoveReplaceAnim(std::string_view src) {
    std::erase_if(mReplaceName,
                  [&](const Replacement& replacement) { return replacement.src == src; });
    if (mCurAnimation != src) return;
    ResetSpeed();
    OnPlayAnim(src);
    SwitchTo(src);
}

// --- playing ---

bool ActorAnimation::IsCanChangeAnimation(std::string_view anim) const {
    return !mSpecialCastAnim ||
           (anim != ActorAnimationNameDef::idleAnim && anim != ActorAnimationNameDef::runAnim);
}

bool ActorAnimation::Accept(std::string_view anim, bool isReplay) {
    if (!m_Enable || (!isReplay && anim == mCurAnimation) || !IsCanChangeAnimation(anim))
        return false;
    // Must come before the assignment, since NotifyEffects reports mCurAnimation and the effects
    // have to hear the name of the action that ends.
    NotifyEffects(false);
    mCurAnimation = anim;
    return true;
}

bool ActorAnimation::Begin(std::string_view clip, bool& same) {
    if (!HasClip(clip)) return false;
    // Must run while mCurRealAnimation still names the old clip, whose altered speed it restores.
    // It also has to precede OnPlayAnim, or it could overwrite the run speed when the same clip
    // restarts.
    ResetSpeed();
    same = mCurRealAnimation == clip;
    mCurRealAnimation = clip;
    OnPlayAnim(clip);
    return true;
}

void ActorAnimation::Play(std::string_view anim, bool isReplay) {
    bool same = false;
    if (!Accept(anim, isReplay)) return;
    const std::string_view clip = Resolve(anim);
    if (Begin(clip, same)) StartClip(clip, same);
}

void ActorAnimation::CrossFade(std::string_view anim, float timeLength, bool isReplay) {
    // A copy, because Accept overwrites mCurAnimation.
    const std::string previous = mCurAnimation;
    bool same = false;
    if (!Accept(anim, isReplay)) return;
    const std::string_view clip = Resolve(anim);
    if (Begin(clip, same)) FadeTo(clip, same, previous, timeLength);
}

void ActorAnimation::OnPlayAnim(std::string_view clip) {
    if (mCurAnimation == ActorAnimationNameDef::runAnim) SetAnimSpeed(clip, mRunSpeed);
    NotifyEffects(true);
}

void ActorAnimation::NotifyEffects(bool bEnter) {
    const ActorDisplay* display = m_Unit ? m_Unit->GetActorDisplay() : nullptr;
    if (display && display->GetActorDisplayEffect())
        display->GetActorDisplayEffect()->OnAnimationEvent(mCurAnimation, bEnter);
}

BattleActorExport* ActorAnimation::Actor() const {
    const ActorDisplay* display = m_Unit ? m_Unit->GetActorDisplay() : nullptr;
    return display ? display->GetOwner() : nullptr;
}

void ActorAnimation::SetSpecialCastAnim(bool enable, std::string_view animName, float speed) {
    if (enable) {
        // Lifts the lock for the call below, so that a cast may itself use the idle or run action;
        // the lock is set again right after.
        mSpecialCastAnim = false;
        Play(animName, true);
        mSpecialCastAnim = true;
        // Nothing to do at normal speed, as a newly begun clip has already dropped the previous
        // special speed.
        if (IsNearlyEqual(speed, 1)) return;
        mCurAnimSpeed = speed;
        SetAnimSpeed(animName, speed);
        return;
    }
    // Switching off twice has no further effect.
    if (!mSpecialCastAnim) return;
    mSpecialCastAnim = false;
    SetCurAnimSpeed(mCurAnimSpeed);
    const ActorDisplay* display = m_Unit ? m_Unit->GetActorDisplay() : nullptr;
    if (display && display->GetActorDisplayStatus())
        display->GetActorDisplayStatus()->OnReSwitchStatus();
}

// --- speeds ---

void ActorAnimation::ResetSpeed() {
    if (IsNearlyEqual(mCurAnimSpeed, 1)) return;
    mCurAnimSpeed = 1;
    SetAnimSpeed(mCurRealAnimation, 1);
}

void ActorAnimation::SetCurAnimSpeed(float speed) {
    if (IsNearlyEqual(speed, 1)) return;
    mCurAnimSpeed = speed;
    SetAnimSpeed(mCurRealAnimation, speed);
}

void ActorAnimation::SetRunSpeed(float runSpeed) {
    if (IsNearlyEqual(runSpeed, mRunSpeed)) return;
    mRunSpeed = runSpeed;
    // While another action plays, the speed is just stored; OnPlayAnim applies it when "run" next
    // starts.
    if (mCurAnimation == ActorAnimationNameDef::runAnim) SetAnimSpeed(mCurRealAnimation, runSpeed);
}

// --- an engine::Animation ---

bool ActorAnimation::HasClip(std::string_view clip) const {
    return m_Animation && m_Animation->State(clip);
}

void ActorAnimation::SetAnimSpeed(std::string_view clip, float speed) {
    if (engine::AnimationState* state = m_Animation ? m_Animation->State(clip) : nullptr)
        state->speed = speed;
}

void ActorAnimation::StartClip(std::string_view clip, bool same) {
    // m_Animation needs no check here: Begin has found the clip in it.
    if (same) m_Animation->Stop();
    m_Animation->Play(clip);
}

void ActorAnimation::FadeTo(std::string_view clip, bool same, std::string_view previous,
                            float seconds) {
    // Unlike StartClip, this is also reached through SwitchTo, without a preceding HasClip.
    if (!m_Animation) return;
    if (same || (!previous.empty() && m_Animation->IsPlaying(previous))) m_Animation->Stop();
    // A time below 0.01 does not mean an instant cut: 0 becomes 0.3 seconds, while 0.15 is kept.
    m_Animation->CrossFade(clip, seconds < 0.01f ? kDefaultFade : seconds);
}

void ActorAnimation::Pause() {
    m_Enable = false;
    if (m_Animation) m_Animation->Stop();
}

void ActorAnimation::Resume() {
    m_Enable = true;
    // Requests made during the pause were refused, so this is still the clip from before it.
    if (HasClip(mCurRealAnimation) && !m_Animation->IsPlaying(mCurRealAnimation))
        m_Animation->Play(mCurRealAnimation);
}

void ActorAnimation::Enable(bool enable) {
    // Switches the component itself and leaves m_Enable alone, so requests are still accepted
    // afterwards.
    if (m_Animation && m_Animation->IsOn() != enable) m_Animation->SetOn(enable);
}

float ActorAnimation::GetAnimationSpeed(std::string_view name) const {
    const engine::AnimationState* state = m_Animation ? m_Animation->State(name) : nullptr;
    return state ? state->speed : 1;
}
