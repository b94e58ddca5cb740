#pragma once

#include <vector>

#include "display/effects/ImageFlicker.h"
#include "engine/drawing/ParticleSystem.h"

/// Makes its image grow and fade in whenever it is enabled, and hides it soon after.
class ImageFlickerUi : public ImageFlicker {
  public:
    static void Describe(engine::Fields& f);
    void Created() override;
    void FirstFrame() override;
    void FixedStep() override;
    void Disabled() override;
};

/// Shrinks the particles of an effect on screens that are narrower than the design.
class UIParticleScale : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    bool IsSpecialParticle(const engine::ParticleSystem* particle) const;
    void FirstFrame() override;

  private:
    std::vector<engine::Ref<engine::ParticleSystem>> special_particles;  // also shrink in height
    float designWidth = 1920, designHeight = 1080;
};
