#pragma once

// Not used by the game yet.

#include <vector>

#include "display/Fwd.h"
#include "engine/objects/Component.h"

/// Restarts an effect at intervals.
class ReplayEffect : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    float m_invalTime = 1;  // seconds between two starts
    engine::Ref<EffectPlayer> m_effect;

    void Enabled() override;
    void Frame() override;

  private:
    double m_starttime = 0;
    bool isFirstTime = true;
};

/// Hides some particles for a moment each time it is enabled.
class DeferParticle : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    float m_DeferTime = 0;  // seconds
    std::vector<engine::Ref<engine::ParticleSystem>> m_DeferParticles;

    void Enabled() override;
    void Frame() override;

  private:
    void Show(bool visible) const;

    float m_Timer = 0;
    bool m_StartTrigger = false;
};
