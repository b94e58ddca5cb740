/*
 * Runs the timed parts of effects and replays whole effects. Each part reads its EffectTimer in
 * Step(), shows a tile or advances its clip player, and calls End() when its time is over. End()
 * switches the part off and may hide or destroy the object, depending on whether the part was
 * recorded for replay. Replay() undoes this: it activates the tree, restores each part's stored
 * switch and restarts it.
 */
#include "engine/animation/EffectAnimation.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/drawing/ParticleSystem.h"
#include "engine/drawing/Renderer.h"
#include "engine/objects/Object.h"
#include "engine_core/Clock.h"

namespace engine {

void EffectTimer::Start() {
    m_Time = 0;
    m_Step = m_SmoothStep = 0;
    // Counts the present frame as done, so a part reads time 0 in the frame in which it starts.
    m_Frame = Clock::FrameCount();
    m_On = true;
}

void EffectTimer::Update() {
    const int frame = Clock::FrameCount();
    // Later reads in the same frame add nothing. A timer left unread for some frames gains only
    // the step of the frame that reads it.
    if (!m_On || std::exchange(m_Frame, frame) == frame) return;
    constexpr float kSmoothingFactor = 0.2f;
    m_Step = Clock::DeltaTime() * scale;
    m_Time += m_Step;
    m_SmoothStep =
        m_SmoothStep == 0 ? m_Step : m_SmoothStep + (m_Step - m_SmoothStep) * kSmoothingFactor;
}

double EffectTimer::Time() {
    Update();
    return m_Time;
}

float EffectTimer::Step() {
    Update();
    return m_On ? m_Step : 0;
}

float EffectTimer::SmoothStep() {
    Update();
    return m_On ? m_SmoothStep : 0;
}

void EffectAnimation::Describe(Fields& f) {
    f("removesObject", &EffectAnimation::removesObject);
}

void EffectAnimation::RecordReplay() {
    // Later calls must not store again, since End() may have switched the part off by then.
    if (!std::exchange(m_IsRecorded, true)) m_WasOn = IsOn();
}

void EffectAnimation::PrepareReplay() {
    RecordReplay();
    SetOn(m_WasOn);
}

void EffectAnimation::ResetReplay(bool clearParticles) {
    Restart();
    auto* particles = clearParticles ? Owner()->Get<ParticleSystem>() : nullptr;
    if (!particles) return;
    particles->Clear();
    particles->Play();
}

void EffectAnimation::SetActiveAll(Object& root, bool active) {
    const auto& children = root.Children();
    for (size_t i = 0; i < children.size(); ++i) SetActiveAll(*children[i], active);
    root.SetActive(active);
}

void EffectAnimation::Replay(Object& root, bool clearParticles) {
    // Comes first, because End() may have deactivated the whole tree.
    SetActiveAll(root, true);
    for (EffectAnimation* part : root.GetAllInChildren<EffectAnimation>()) {
        part->PrepareReplay();
        part->ResetReplay(clearParticles);
    }
}

void EffectAnimation::End() {
    RestartWhenEnabled();
    SetOn(false);
    // Raised after switching off, so a handler that switches the part on again is not overruled by
    // SetOn(false).
    onEnd.Raise();
    if (!removesObject) return;
    if (m_IsRecorded)
        SetActiveAll(*Owner(), false);
    else
        Destroy(Owner());
}

void SpriteSheetAnimation::Describe(Fields& f) {
    f.Base<EffectAnimation>();
    f("columns", &SpriteSheetAnimation::columns);
    f("rows", &SpriteSheetAnimation::rows);
    f("first", &SpriteSheetAnimation::first);
    f("count", &SpriteSheetAnimation::count);
    f("framesPerSecond", &SpriteSheetAnimation::framesPerSecond);
    f("delay", &SpriteSheetAnimation::delay);
    f("loop", &SpriteSheetAnimation::loop);
}

void SpriteSheetAnimation::Restart() {
    EffectAnimation::Restart();
    m_Renderer = Owner()->Get<Renderer>();
    Show(first);
}

void SpriteSheetAnimation::Step() {
    // With 4 columns, 2 rows and first 3, a count of 0 gives 5 tiles.
    const int all = count > 0 ? count : columns * rows - first;
    const double time = m_Timer.Time() - delay;
    if (time < 0 || all <= 0) return;
    const double passed = time * framesPerSecond;
    const bool isOver = !loop && passed >= all;
    // At the end the last tile is named outright, as the remainder would lead back to the first
    // one.
    Show(first + (isOver ? all - 1 : static_cast<int>(std::fmod(passed, all))));
    if (isOver) End();
}

void SpriteSheetAnimation::Show(int tile) {
    // The exchange stands last, so a tile is remembered as shown only if there is a renderer and a
    // usable grid.
    if (!m_Renderer || columns <= 0 || rows <= 0 || std::exchange(m_Shown, tile) == tile) return;
    static const PropertyId id("_UVTile");
    const float width = 1.0f / static_cast<float>(columns),
                height = 1.0f / static_cast<float>(rows);
    const auto column = static_cast<float>(tile % columns);
    const auto rowFromBelow = static_cast<float>(rows - 1 - tile / columns);
    // Offset and size of the tile, with rows counted from below: tile 5 of 4 columns and 2 rows
    // gives 0.25, 0, 0.25, 0.5.
    m_Renderer->Overrides().Set(id, Vec4{column * width, rowFromBelow * height, width, height});
}

void CurveAnimation::Describe(Fields& f) {
    f.Base<EffectAnimation>();
    f("curve", &CurveAnimation::curves);
    f("wrap", &CurveAnimation::wrap);
    f("delay", &CurveAnimation::delay);
}

void CurveAnimation::Restart() {
    EffectAnimation::Restart();
    // The clip is built once and reused by each restart, so later changes to the curves have no
    // effect.
    if (!m_Clip) {
        m_Clip = std::make_shared<Clip>();
        m_Clip->tracks = curves;
        m_Clip->length = m_Clip->EndTime();
    }
    m_Player.Start(*this, m_Clip, wrap);
}

void CurveAnimation::Step() {
    const auto sinceDelay = static_cast<float>(m_Timer.Time() - delay);
    // In the frame in which the delay ends, only the time after it counts: with a delay of 0.5, a
    // time of 0.51 and a step of 0.03, the clip advances by 0.01. During the delay the result is
    // negative and nothing moves.
    const float seconds = std::min(m_Timer.Step(), sinceDelay);
    if (seconds > 0 && m_Player.Advance(*this, seconds)) End();
}

}  // namespace engine
