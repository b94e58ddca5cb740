#pragma once

#include <vector>

#include "engine/objects/Component.h"

namespace engine {
class ParticleSystem;
}

/// Lets particles move on while the game's time is slowed or stands still.
class AdjustScaleTimeParticle : public engine::Component {
  public:
    using Particles = std::vector<engine::Ref<engine::ParticleSystem>>;

    /// With `bImpactOnScaleTime` they follow the game's time, as they do by themselves.
    void AddParticle(Particles particles, bool bImpactOnScaleTime);
    void Frame() override;

  private:
    Particles m_particleSystems;
    bool m_bImpactOnScaleTime = true;
};
