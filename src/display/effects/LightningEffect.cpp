/*
 * Draws jagged lines between two points and gives them a new random shape at intervals. PreHandle
 * has to collect the lines and animations first, and SetStartEndPoint should come before Play,
 * which shapes the bolt at once. After that, Frame calls Reshape whenever NoiseSpeed seconds have
 * passed, until Stop. The lines take turns with one point buffer, m_LightningEffectPos.
 */
#include "display/effects/LightningEffect.h"

#include "engine/animation/EffectAnimation.h"
#include "engine/drawing/LineRenderer.h"
#include "engine/maths/Maths.h"
#include "engine/objects/Classes.h"
#include "engine/objects/Object.h"
#include "engine_core/Clock.h"
#include "engine_core/Random.h"

using engine::Random;
using engine::Vec3;

void LightningEffect::Describe(engine::Fields& f) {
    f("msLength", &LightningEffect::msLength);
    f("NoiseSpeed", &LightningEffect::NoiseSpeed);
    f("m_MaxPoint", &LightningEffect::m_MaxPoint);
}

void LightningEffect::PreHandle() {
    const auto lines = Owner()->GetAllInChildren<engine::LineRenderer>(true);
    m_LineRenderers.assign(lines.begin(), lines.end());
    const auto animations = Owner()->GetAllInChildren<engine::SpriteSheetAnimation>(true);
    m_NcSpriteAnimations.assign(animations.begin(), animations.end());
}

void LightningEffect::SetStartEndPoint(Vec3 startPos, Vec3 endPos) {
    m_StartPos = startPos;
    m_EndPos = endPos;
}

void LightningEffect::Play() {
    bPlay = true;
    for (const auto& line : m_LineRenderers)
        if (line) line->SetOn(true);
    for (const auto& animation : m_NcSpriteAnimations) {
        if (!animation) continue;
        animation->Owner()->SetActive(true);
        animation->SetOn(true);
    }
    Reshape();  // otherwise the previous bolt would flash up
}

void LightningEffect::Stop() {
    bPlay = false;
    for (const auto& line : m_LineRenderers)
        if (line) line->SetOn(false);
}

void LightningEffect::Frame() {
    if (bPlay && engine::Clock::RealTime() - NoiseLastTime > NoiseSpeed) Reshape();
}

void LightningEffect::Reshape() {
    NoiseLastTime = engine::Clock::RealTime();
    // A length of 0 would keep the loop in ChangeLine running forever, as the distance to the end
    // is never below 0.
    if (msLength <= 0) return;
    for (const auto& line : m_LineRenderers)
        if (line) ChangeLine(*line);
}

void LightningEffect::ChangeLine(engine::LineRenderer& line) {
    m_LightningEffectPos.assign(1, m_StartPos);
    if (m_MaxPoint < 0 || m_MaxPoint > 2) {
        // Drawn once per line and shape. With msLength 1 and a draw of 1.5, each step goes 1.5
        // towards the end and then shifts by up to 1 on each axis.
        const float length = Random::Float(0.5f * msLength, 2.5f * msLength);
        const float maxOffset = length * 2 / 3;
        for (Vec3 at = m_StartPos; (m_EndPos - at).Length() >= length;) {
            // Aiming at the end anew from each shifted point keeps the bends from leading the bolt
            // astray.
            at += engine::Normalized(m_EndPos - at) * length;
            at.x += Random::Float(-maxOffset, maxOffset);
            at.y += Random::Float(-maxOffset, maxOffset);
            at.z += Random::Float(-maxOffset, maxOffset);
            m_LightningEffectPos.push_back(at);
        }
        // A last segment that looks too short from above would flip the band of the line.
        const Vec3 rest = m_EndPos - m_LightningEffectPos.back();
        // The size check protects the start point, which must stay even if the end is very near.
        if (m_LightningEffectPos.size() > 1 && engine::Vec2(rest.x, rest.z).Length() < length / 2)
            m_LightningEffectPos.pop_back();
    }
    m_LightningEffectPos.push_back(m_EndPos);
    line.points = m_LightningEffectPos;
}
