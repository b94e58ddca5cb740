#pragma once

// Ready for use: nothing in the game needs it yet.

#include <vector>

#include "display/Names.h"
#include "engine/objects/Component.h"

/// Lets an effect begin again and again.
class ReplayEffect : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    float m_invalTime = 1;  // seconds between two beginnings
    engine::Ref<EffectPlayer> m_effect;

    void Enabled() override;
    void Frame() override;

  private:
    double m_starttime = 0;
    bool isFirstTime = true;
};

/// Hides some particles for a moment each time it is switched on.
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
