/*
 * Advances the particles itself by the unscaled frame time. If they follow the game's time,
 * Frame() leaves them alone. Empty references are skipped.
 */
#include "ui_framework/effects/AdjustScaleTimeParticle.h"

#include "engine/drawing/ParticleSystem.h"
#include "engine_core/Clock.h"

void AdjustScaleTimeParticle::AddParticle(Particles particles, bool bImpactOnScaleTime) {
    m_particleSystems = std::move(particles);
    m_bImpactOnScaleTime = bImpactOnScaleTime;
}

void AdjustScaleTimeParticle::Frame() {
    if (m_bImpactOnScaleTime) return;
    for (const auto& particles : m_particleSystems)
        if (particles) particles->Simulate(engine::Clock::UnscaledDeltaTime(), false);
}
