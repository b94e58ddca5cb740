/*
 * Plays window effects in three independent ways. One component restarts the tweens of a set
 * chosen by index, one raises the alpha of a canvas group, and one fills an image by elapsed time.
 * The last two advance in Frame by the clock's delta time.
 */
#include "ui_framework/effects/UITweenComponent.h"

#include <algorithm>

#include "engine_core/Clock.h"

using engine::Clock;

void EffectSet::Describe(engine::Fields& f) {
    f("m_EffectGroupID", &EffectSet::m_EffectGroupID);
    f("m_UIEffectMoves", &EffectSet::m_UIEffectMoves);
    f("m_UIEffectAlphas", &EffectSet::m_UIEffectAlphas);
    f("m_UIEffectRotates", &EffectSet::m_UIEffectRotates);
    f("m_UIEffectScales", &EffectSet::m_UIEffectScales);
}

void UITweenComponent::Describe(engine::Fields& f) {
    f("m_UIEffectSets", &UITweenComponent::m_UIEffectSets);
}

void UITweenComponent::PlayUIEffect(int groupId, bool bPlay) {
    // The cast turns a negative index into a huge one, so a single comparison rejects both ends.
    // It also covers Enabled asking for set 0 when there are no sets.
    if (static_cast<size_t>(groupId) >= m_UIEffectSets.size()) return;
    const auto play = [bPlay](const auto& tweens) {
        for (const auto& tween : tweens) {
            if (!tween) continue;
            tween->ResetToBeginning();
            tween->SetOn(bPlay);
        }
    };
    const EffectSet& set = m_UIEffectSets[static_cast<size_t>(groupId)];
    play(set.m_UIEffectAlphas);
    play(set.m_UIEffectMoves);
    play(set.m_UIEffectRotates);
    play(set.m_UIEffectScales);
}

// --- UIAlphaTween ---

engine::CanvasGroup* UIAlphaTween::Group() {
    if (!mCanvasGroup) mCanvasGroup = Owner()->Get<engine::CanvasGroup>();
    return mCanvasGroup;
}

void UIAlphaTween::SetAlpha(float alpha) {
    if (engine::CanvasGroup* group = Group()) group->alpha = alpha;
}

void UIAlphaTween::StartTween(float start, float end, float duration, float delay) {
    mStartAlpha = start;
    mEndAlpha = end;
    mDelay = delay;
    SetAlpha(start);
    mPassTime = 0;
    // From 0 to 1 in 0.5 seconds gives a speed of 2 per second.
    mSpeed = (end - start) / duration;
    bTween = true;
}

void UIAlphaTween::Frame() {
    if (!bTween || !Group()) return;
    // The frame that completes the delay goes on to fade at once. With a delay of 0.1 and frames
    // of 0.04, the third frame reaches 0.12 and falls through.
    if (mDelay > mPassTime) {
        mPassTime += Clock::DeltaTime();
        if (mPassTime < mDelay) return;
    }
    // A start above the end returns here, before std::clamp, whose lower bound must not exceed its
    // upper one.
    if (mCanvasGroup->alpha >= mEndAlpha) return;
    SetAlpha(std::clamp(mCanvasGroup->alpha + mSpeed * Clock::DeltaTime(), mStartAlpha, mEndAlpha));
    bTween = mCanvasGroup->alpha != mEndAlpha;
}

// --- UISpriteAmountEffect ---

void UISpriteAmountEffect::Describe(engine::Fields& f) {
    f("m_Sprite", &UISpriteAmountEffect::m_Sprite);
    f("m_AnimationTime", &UISpriteAmountEffect::m_AnimationTime);
}

void UISpriteAmountEffect::Frame() {
    m_TickTime += Clock::DeltaTime();
    if (m_Sprite) m_Sprite->SetFillAmount(m_TickTime / m_AnimationTime);
}
