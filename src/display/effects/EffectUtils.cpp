/*
 * Fits particle effects to the screen's aspect ratio, width over height. AdaptEffectByScreen()
 * stretches one axis at once, relative to the design size; ScaleParticles records the scales in
 * Created() and shrinks them evenly in FirstFrame(), on narrower screens only.
 */
#include "display/effects/EffectUtils.h"

#include "engine/device/Screen.h"
#include "engine/drawing/ParticleSystem.h"
#include "engine/objects/Object.h"

namespace {

float Aspect() {
    const auto height = static_cast<float>(engine::Screen::Height());
    return height > 0 ? static_cast<float>(engine::Screen::Width()) / height : 1;
}

}  // namespace

void EffectUtils::AdaptEffectByScreen(const engine::Object* go, EffectAdaptType adaptType,
                                      AxleType axleType) {
    constexpr float kDesignAspect = 0.5622189f;  // 750 x 1334
    if (!go || adaptType != EffectAdaptType::AdaptByScreenWidth || axleType == AxleType::Y) return;
    // At 1500 x 1334 the ratio is about 2. It replaces the local scale, so repeated calls do not
    // add up.
    const float ratio = Aspect() / kDesignAspect;
    const bool isX = axleType == AxleType::X;
    for (auto* particles : go->GetAllInChildren<engine::ParticleSystem>(true))
        particles->Owner()->SetLocalScale({isX ? ratio : 1, 1, isX ? 1 : ratio});
}

void ScaleParticles::Created() {
    for (auto* particles : Owner()->GetAllInChildren<engine::ParticleSystem>(true))
        scaleDatas.push_back({particles->Owner(), particles->Owner()->LocalScale()});
}

void ScaleParticles::FirstFrame() {
    constexpr float kWideEnough = 1.775f;
    // An aspect of 1.333 gives a scale of about 0.75; from 1.775 upwards it stays 1.
    const float scale = std::min(1.0f, Aspect() / kWideEnough);
    for (const ScaleData& data : scaleDatas)
        if (data.transform) data.transform->SetLocalScale(data.beginScale * scale);
}
