/*
 * Steps an image through a list of sprites with a small state machine driven by Frame.
 * PlayAnimation enters Delay or Playing; Delay turns into Playing when its time is up, and Playing
 * into Finished after the last sprite. A looping sequence then starts again from Finished. The
 * timers use real time.
 */
#include "display/effects/SequenceFrameAni.h"

#include "engine_core/Clock.h"

using engine::Clock;

const engine::EnumNames& NamesOf(SequenceFrameAni::LoopEnum) {
    static const engine::EnumNames names{{{"Loop", 0}, {"Once", 1}}};
    return names;
}

void SequenceFrameAni::Describe(engine::Fields& f) {
    f("m_Image", &SequenceFrameAni::m_Image);
    f("m_AnimationSprites", &SequenceFrameAni::m_AnimationSprites);
    f("m_EnablePlay", &SequenceFrameAni::m_EnablePlay);
    f("m_LoopEnum", &SequenceFrameAni::m_LoopEnum);
    f("m_FrameInterval", &SequenceFrameAni::m_FrameInterval);
    f("m_LoopInterval", &SequenceFrameAni::m_LoopInterval);
    f("m_DelayTime", &SequenceFrameAni::m_DelayTime);
    f.Method("PlayAnimation", &SequenceFrameAni::PlayAnimation);
    f.Method("PauseAnimation", &SequenceFrameAni::PauseAnimation);
    f.Method("OnShowFirstFrame", &SequenceFrameAni::OnShowFirstFrame);
}

void SequenceFrameAni::Enabled() {
    if (m_EnablePlay) PlayAnimation();
}

void SequenceFrameAni::PlayAnimation(bool needDelayTime) {
    // Loops pass false here, so the delay comes before the first round only.
    const bool waits = needDelayTime && m_DelayTime > 0;
    m_SequenceFrameAniState = waits ? SequenceFrameAniState::Delay : SequenceFrameAniState::Playing;
    m_DelayTimer = Clock::RealTime();
    // A restart begins at the first sprite, also after a pause, since the index is not kept.
    m_Index = 0;
}

void SequenceFrameAni::PauseAnimation() {
    // Frame does nothing in this state; only PlayAnimation leads out of it.
    m_SequenceFrameAniState = SequenceFrameAniState::Pause;
}

void SequenceFrameAni::OnShowFirstFrame() {
    if (m_Image && !m_AnimationSprites.empty()) m_Image->SetSprite(m_AnimationSprites.front());
}

void SequenceFrameAni::Frame() {
    const double now = Clock::RealTime(), sinceStep = now - m_LastUpdateFrameAniTime;
    switch (m_SequenceFrameAniState) {
        case SequenceFrameAniState::Playing:
            if (sinceStep < m_FrameInterval) return;
            // Also set by the step that finds the end of the list, so the pause between rounds is
            // counted from there.
            m_LastUpdateFrameAniTime = now;
            return ShowNext();
        case SequenceFrameAniState::Finished:
            if (m_LoopEnum == LoopEnum::Loop && sinceStep >= m_LoopInterval) PlayAnimation(false);
            return;
        case SequenceFrameAniState::Delay:
            if (now - m_DelayTimer > m_DelayTime)
                m_SequenceFrameAniState = SequenceFrameAniState::Playing;
            return;
        case SequenceFrameAniState::Pause:
            return;
    }
}

void SequenceFrameAni::ShowNext() {
    // The end is noticed one step after the last sprite. With three sprites at 0.1 seconds, the
    // fourth step finishes the round, so the last sprite also gets its full interval. An empty
    // list finishes on its first step.
    if (m_Index >= m_AnimationSprites.size())
        m_SequenceFrameAniState = SequenceFrameAniState::Finished;
    else if (m_Image)
        m_Image->SetSprite(m_AnimationSprites[m_Index++]);
}
