#pragma once

#include <vector>

#include "display/effects/ImageFlicker.h"
#include "engine/drawing/ParticleSystem.h"

/// Lets its image grow and fade in whenever it is switched on, and hides it soon after.
class ImageFlickerUi : public ImageFlicker {
  public:
    static void Describe(engine::Fields& f);
    void Created() override;
    void FirstFrame() override;
    void FixedStep() override;
    void Disabled() override;
};

/// Makes the particles of an effect smaller on screens that are narrower than those it was made
/// for.
class UIParticleScale : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    bool IsSpecialParticle(const engine::ParticleSystem* particle) const;
    void FirstFrame() override;

  private:
    std::vector<engine::Ref<engine::ParticleSystem>> special_particles;  // shrink upwards, too
    float designWidth = 1920, designHeight = 1080;
};
