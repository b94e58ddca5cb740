/*
 * Runs alpha and scale of the collected images from low to high again and again until the time in
 * m_FFiker is used up. Created collects the images, Enabled resets both counters, and FixedStep
 * advances them and finally switches the component off.
 */
#include "display/effects/ImageFlicker.h"

#include <algorithm>

#include "engine/objects/Object.h"
#include "engine_core/Clock.h"

void ImageFlicker::Describe(engine::Fields& f) {
    f("m_MostSprites", &ImageFlicker::m_MostSprites);
    f("m_FFikerConst", &ImageFlicker::m_FFikerConst);
    f("m_FSpeed", &ImageFlicker::m_FSpeed);
    f.Method("ResetTime", &ImageFlicker::ResetTime);
}

void ImageFlicker::Created() {
    const int count = std::min(m_MostSprites, Owner()->ChildCount());
    for (int i = 0; i < count; ++i)
        m_LstSprites.emplace_back(Owner()->Child(i)->Get<engine::Image>());
}

void ImageFlicker::Enabled() {
    m_FAlph = 0;
    ResetTime();
}

void ImageFlicker::FixedStep() {
    m_FAlph += engine::Clock::kFixedStep * m_FSpeed;
    Show(m_FAlph);
    // At speed 3 a round takes about a third of a second, so 0.5 seconds hold one and a half.
    if (m_FAlph > 1) m_FAlph = 0;
    m_FFiker -= engine::Clock::kFixedStep;
    if (m_FFiker < 0) SetOn(false);
}

void ImageFlicker::Disabled() {
    Show(1);
    Owner()->SetLocalScale({1, 1, 1});
}

void ImageFlicker::Show(float alpha) {
    const float scale = alpha + 0.1f;
    for (const auto& image : m_LstSprites) {
        // A child without an image leaves an empty entry.
        if (!image) continue;
        image->SetAlpha(alpha);
        image->Owner()->SetLocalScale({scale, scale, scale});
    }
}
