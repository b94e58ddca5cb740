/*
 * Times two simple effects on the game clock. ReplayEffect switches the object of its effect off
 * and on at intervals, while DeferParticle hides particle renderers when enabled and shows them
 * once its delay has passed.
 */
#include "display/effects/ReplayEffect.h"

#include "display/effects/EffectPlayer.h"
#include "engine/drawing/ParticleRenderer.h"
#include "engine/drawing/ParticleSystem.h"
#include "engine/objects/Classes.h"
#include "engine/objects/Object.h"
#include "engine_core/Clock.h"

using engine::Clock;

void ReplayEffect::Describe(engine::Fields& f) {
    f("m_invalTime", &ReplayEffect::m_invalTime);
    f("m_effect", &ReplayEffect::m_effect);
}

void ReplayEffect::Enabled() {
    m_starttime = Clock::Time();
}

void ReplayEffect::Frame() {
    if (!m_effect) return;
    // The first start needs no wait. Enabling the component again restarts the interval but leaves
    // isFirstTime false, so later starts wait in full.
    if (!isFirstTime && Clock::Time() - m_starttime <= m_invalTime) return;
    isFirstTime = false;
    m_starttime = Clock::Time();
    m_effect->Owner()->SetActive(false);
    m_effect->Owner()->SetActive(true);
}

void DeferParticle::Describe(engine::Fields& f) {
    f("m_DeferTime", &DeferParticle::m_DeferTime);
    f("m_DeferParticles", &DeferParticle::m_DeferParticles);
}

void DeferParticle::Enabled() {
    m_StartTrigger = true;
    m_Timer = 0;
    Show(false);
}

void DeferParticle::Frame() {
    if (!m_StartTrigger) return;
    m_Timer += Clock::DeltaTime();
    if (m_Timer < m_DeferTime) return;
    // Ends the countdown, so the renderers are switched on once per enabling.
    m_StartTrigger = false;
    Show(true);
}

void DeferParticle::Show(bool visible) const {
    for (const auto& particles : m_DeferParticles) {
        // Only the renderer is switched; the particle system itself is not touched. Empty
        // references and objects without a renderer are skipped.
        auto* renderer = particles ? particles->Owner()->Get<engine::ParticleRenderer>() : nullptr;
        if (renderer) renderer->SetOn(visible);
    }
}
