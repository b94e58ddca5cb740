#include "display/effects/OutLineCameraEffect.h"

#include "engine/drawing/Renderer.h"
#include "engine/objects/Classes.h"
#include "engine/objects/Object.h"

namespace {

constexpr float kFaded = 0.001f;

bool IsFaded(const engine::Object& object) {
    const auto* renderer = object.Get<engine::Renderer>();
    return renderer && renderer->SharedMaterial()->GetColour("_Color").a <= kFaded;
}

}  // namespace

void OutLineCameraEffect::Describe(engine::Fields& f) {
    f("CameraShader", &OutLineCameraEffect::CameraShader);
    f("OutLineColor", &OutLineCameraEffect::OutLineColor);
    f("OutLineScale", &OutLineCameraEffect::OutLineScale);
    f("BlurCout", &OutLineCameraEffect::BlurCout);
    f("Alpha", &OutLineCameraEffect::Alpha);
    f("targetObject", &OutLineCameraEffect::targetObject);
}

void OutLineCameraEffect::Init() {
    if (!mCameraMat) mCameraMat = std::make_shared<engine::Material>(CameraShader);
}

void OutLineCameraEffect::LateFrame() {
    if (!targetObject || IsFaded(*targetObject)) return;
    Init();
    mCameraMat->Set("_OutlineStrength", OutLineScale);
    mCameraMat->Set("_OutLineColor", OutLineColor);
    mCameraMat->Set("_Alpha", Alpha);
}
