/*
 * Keeps an outline component on one target object and refreshes its colour and width late in the
 * frame. LateFrame decides which object qualifies, and Outline moves the component there or
 * removes it when the target is missing or faded out.
 */
#include "display/effects/OutLineCameraEffect.h"

#include <algorithm>

#include "engine/objects/Classes.h"
#include "engine/objects/Object.h"

namespace {

constexpr float kFaded = 0.001f;

// An object without a renderer counts as not faded, so it can still get an outline.
bool IsFaded(const engine::Object& object) {
    const auto* renderer = object.Get<engine::Renderer>();
    return renderer && renderer->SharedMaterial()->GetColour("_Color").a <= kFaded;
}

}  // namespace

void OutLineCameraEffect::Describe(engine::Fields& f) {
    f("OutLineColor", &OutLineCameraEffect::OutLineColor);
    f("OutLineScale", &OutLineCameraEffect::OutLineScale);
    f("BlurCout", &OutLineCameraEffect::BlurCout);
    f("Alpha", &OutLineCameraEffect::Alpha);
    f("targetObject", &OutLineCameraEffect::targetObject);
}

void OutLineCameraEffect::LateFrame() {
    constexpr float kEach = 0.01f;  // metres
    Outline(targetObject && !IsFaded(*targetObject) ? targetObject.Get() : nullptr);
    if (!m_Outline) return;
    // With both alphas at 1, an OutLineScale of 1 gives 0.5; values above 2 are capped at 1.
    const float alpha = OutLineColor.a * Alpha * std::min(OutLineScale / 2, 1.0f);
    m_Outline->colour = OutLineColor.WithAlpha(alpha);
    // A BlurCout of 3 gives 0.04; negative counts act as 0, so the width stays at least 0.01.
    m_Outline->width = kEach * static_cast<float>(1 + std::max(BlurCout, 0));
}

void OutLineCameraEffect::Outline(engine::Object* object) {
    // Keeps the existing component while the target is unchanged, instead of destroying and adding
    // one every frame.
    if (m_Outline && m_Outline->Owner() == object) return;
    if (m_Outline) engine::Destroy(m_Outline.Get());
    m_Outline = object ? object->Add<engine::Outline>() : nullptr;
}
