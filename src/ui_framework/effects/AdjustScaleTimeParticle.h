#pragma once

#include <vector>

#include "engine/objects/Component.h"

namespace engine {
class ParticleSystem;
}

/// Keeps particles moving while the game's time is slowed or stopped.
class AdjustScaleTimeParticle : public engine::Component {
  public:
    using Particles = std::vector<engine::Ref<engine::ParticleSystem>>;

    /// Replaces the earlier particles. With `bImpactOnScaleTime` they follow the game's time, which
    /// is the default.
    void AddParticle(Particles particles, bool bImpactOnScaleTime);
    void Frame() override;

  private:
    Particles m_particleSystems;
    bool m_bImpactOnScaleTime = true;
};
