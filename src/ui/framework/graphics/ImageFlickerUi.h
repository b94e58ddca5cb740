#pragma once

#include <vector>

#include "engine/canvas/Image.h"
#include "engine/drawing/ParticleSystem.h"

/// Lets its image grow and fade in whenever it is switched on, and hides it soon after.
class ImageFlickerUi : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    void ResetTime() { m_FFiker = m_FFikerConst; }
    void UpdateAfpth();

    void Created() override;
    void FirstFrame() override;
    void Enabled() override;
    void FixedStep() override;
    void Disabled() override;

  private:
    std::vector<engine::Ref<engine::Image>> m_LstSprites{4};  // the first is its own
    float m_FFikerConst = 0.5f;                               // seconds
    float m_FSpeed = 3;                                       // of the alpha, a second
    float m_FAlph = 0;
    float m_FFiker = 0;  // seconds left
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
