/*
 * Plays named sprite sequences on the sprite renderer of an object. Each SpriteSequenceAction
 * holds the sprites and speed of one sequence, and SpriteSequenceAnimation selects one by name in
 * Play. Frame then counts down the time per sprite and puts the next one on the renderer until the
 * sequence ends or loops.
 */
#include "display/effects/SpriteSequenceAnimation.h"

#include <cmath>

#include "engine/objects/Object.h"
#include "engine_core/Clock.h"

void SpriteSequenceAction::Describe(engine::Fields& f) {
    f("frames", &SpriteSequenceAction::frames);
    f("framesPerSecond", &SpriteSequenceAction::framesPerSecond);
    f("playbackSpeed", &SpriteSequenceAction::playbackSpeed);
    f("isLoop", &SpriteSequenceAction::isLoop);
}

const std::string& SpriteSequenceAction::GetActionName() const {
    return Owner()->Name();
}

void SpriteSequenceAnimation::Describe(engine::Fields& f) {
    f("m_Actions", &SpriteSequenceAnimation::m_Actions);
    f("m_Action", &SpriteSequenceAnimation::m_Action);
    f("playSpeed", &SpriteSequenceAnimation::playSpeed);
}

engine::SpriteRenderer* SpriteSequenceAnimation::GetSpriteRenderer() const {
    return Owner()->Get<engine::SpriteRenderer>();
}

SpriteSequenceAction* SpriteSequenceAnimation::Find(std::string_view actionName) const {
    for (const auto& action : m_Actions)
        if (action && action->GetActionName() == actionName) return action;
    return nullptr;
}

void SpriteSequenceAnimation::Play(std::string_view actionName) {
    SpriteSequenceAction* action = Find(actionName);
    // An unknown name leaves the current action running as it was.
    if (!action) return;
    m_Action = action;
    m_CurActionName = actionName;
    isPaused = m_bPlayFinish = false;
    currentFrameIndex = 0;
    // With no time left to wait, the call of Frame below gets past its countdown and need not wait
    // for the next frame.
    timeBetweenFrames = 0;
    Frame();
}

void SpriteSequenceAnimation::SetOrderLayer(int layer) {
    if (auto* renderer = GetSpriteRenderer()) renderer->SetSortingOrder(layer);
}

void SpriteSequenceAnimation::Frame() {
    if (!m_Action || m_Action->frames.empty() || m_bPlayFinish || isPaused || playSpeed == 0)
        return;
    timeBetweenFrames -= engine::Clock::DeltaTime();
    if (timeBetweenFrames > 0) return;

    const auto& frames = m_Action->frames;
    // Starts a loop over, and keeps the index valid if the new list is shorter. The list is not
    // empty here, so the division is defined.
    currentFrameIndex %= frames.size();
    if (auto* renderer = GetSpriteRenderer()) renderer->sprite = frames[currentFrameIndex];
    ++currentFrameIndex;
    // Set as soon as the last sprite is shown, not when its time is over: with four sprites, the
    // index becomes 4 right after sprite 3 is set.
    m_bPlayFinish = !m_Action->isLoop && currentFrameIndex >= frames.size();
    // Time left over is dropped, so a call shows at most one sprite, and a slow frame delays the
    // sequence rather than skipping sprites.
    timeBetweenFrames = SecondsPerFrame();
}

float SpriteSequenceAnimation::SecondsPerFrame() const {
    constexpr float kMinRate = 0.001f;
    const float rate = m_Action->framesPerSecond * m_Action->playbackSpeed * playSpeed;
    // 10 sprites per second at playbackSpeed 1 and playSpeed 2 give a rate of 20, or 0.05 seconds
    // each. A rate near zero would make the wait huge, so framesPerSecond is then used alone.
    return 1 / (std::abs(rate) > kMinRate ? rate : m_Action->framesPerSecond);
}
