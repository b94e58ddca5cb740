/*
 * ImageFlickerUi grows its own image once instead of in rounds, then deactivates the object; the
 * counters and their reset come from ImageFlicker. UIParticleScale adjusts particle systems once,
 * by comparing the screen's aspect ratio with that of the design.
 */
#include "display/effects/ImageFlickerUi.h"

#include <algorithm>

#include "engine/drawing/ParticleRenderer.h"
#include "engine/objects/Object.h"
#include "engine_core/Clock.h"
#include "ui_framework/UIManager.h"

// --- ImageFlickerUi ---

void ImageFlickerUi::Describe(engine::Fields& f) {
    f("m_LstSprites", &ImageFlickerUi::m_LstSprites);
    f("m_FFikerConst", &ImageFlickerUi::m_FFikerConst);
    f("m_FSpeed", &ImageFlickerUi::m_FSpeed);
    f.Method("ResetTime", &ImageFlickerUi::ResetTime);
}

void ImageFlickerUi::Created() {
    // Slot 0 is reserved for the object's own image; further entries set through the fields stay
    // and are animated too.
    if (m_LstSprites.empty()) m_LstSprites.resize(1);
    m_LstSprites[0] = Owner()->Get<engine::Image>();
}

void ImageFlickerUi::FirstFrame() {
    Owner()->SetLocalScale({});
}

void ImageFlickerUi::FixedStep() {
    constexpr float kAfterglow = 0.2f;  // seconds
    m_FAlph += engine::Clock::kFixedStep * m_FSpeed;
    Show(m_FAlph);
    // Holding the value at 1, where the base class returns to 0, keeps the image at full size.
    m_FAlph = std::min(m_FAlph, 1.0f);
    m_FFiker -= engine::Clock::kFixedStep;
    // With m_FFikerConst at 0.5, the object goes inactive about 0.7 seconds after enabling.
    if (m_FFiker < -kAfterglow) Owner()->SetActive(false);
}

void ImageFlickerUi::Disabled() {
    Show(1);
    // Has to follow Show, which scales this same object to 1.1. At zero size it can't flash up
    // when next enabled.
    Owner()->SetLocalScale({});
}

// --- UIParticleScale ---

void UIParticleScale::Describe(engine::Fields& f) {
    f("special_particles", &UIParticleScale::special_particles);
    f("designWidth", &UIParticleScale::designWidth);
    f("designHeight", &UIParticleScale::designHeight);
}

bool UIParticleScale::IsSpecialParticle(const engine::ParticleSystem* particle) const {
    return std::ranges::find(special_particles, particle) != special_particles.end();
}

void UIParticleScale::FirstFrame() {
    const engine::Vec2 screen = UIManager::Instance()->GetScreen();
    // A 1600 x 1200 screen against 1920 x 1080 gives 1.333 / 1.778 = 0.75. Wider screens are held
    // at 1, so nothing grows.
    const float ratio = std::min(screen.x / screen.y / (designWidth / designHeight), 1.0f);
    for (engine::ParticleSystem* particle : Owner()->GetAllInChildren<engine::ParticleSystem>()) {
        // The factors multiply the present values, so a second run would shrink the particles
        // again.
        particle->startSize *= ratio;
        const engine::Vec3 scale = particle->Owner()->LocalScale();
        particle->Owner()->SetLocalScale(
            {scale.x, IsSpecialParticle(particle) ? scale.y * ratio : scale.y, scale.z * ratio});
        auto* renderer = particle->Owner()->Get<engine::ParticleRenderer>();
        if (!renderer) continue;
        renderer->lengthScale *= ratio;
        renderer->velocityScale *= ratio;
    }
}
