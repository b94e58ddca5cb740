/*
 * Passes the world rectangle of a mask to the material of an effect. FirstFrame gives the effect
 * its own material and finds the mask, and LateFrame repeats SetClip when the corners have
 * changed.
 */
#include "display/effects/EffectClip.h"

#include "engine/canvas/Graphic.h"
#include "engine/drawing/Renderer.h"
#include "engine/objects/Classes.h"
#include "engine/objects/Object.h"

void EffectClip::Describe(engine::Fields& f) {
    f("mask", &EffectClip::mask);
}

void EffectClip::FirstFrame() {
    material = CloneMaterial();
    if (!mask) mask = Owner()->GetInParents<engine::Mask>();
    SetClip();
}

/// The mask moves when the screen changes.
void EffectClip::LateFrame() {
    // A mask that becomes null is not noticed here; SetClip has to be called to turn clipping off.
    if (material && mask && mask->Box()->WorldCorners() != corners) SetClip();
}

std::shared_ptr<engine::Material> EffectClip::CloneMaterial() const {
    if (auto* renderer = Owner()->Get<engine::Renderer>()) return renderer->OwnMaterial();
    auto* graphic = Owner()->Get<engine::Graphic>();
    if (!graphic || !graphic->GetMaterial()) return nullptr;
    // Without a clone, the rectangle would also clip other graphics that use this material.
    graphic->SetMaterial(graphic->GetMaterial()->Clone());
    return graphic->GetMaterial();
}

void EffectClip::SetClip() {
    if (!material) return;
    // The two keywords are kept opposite, so exactly one of them is on.
    material->SetKeyword("_CLIP_OFF", !mask);
    material->SetKeyword("_CLIP_ON", mask);
    if (!mask) return;
    corners = mask->Box()->WorldCorners();
    // Two opposite corners are enough for the limits: (-2, -1) and (2, 1) give X from -2 to 2 and
    // Y from -1 to 1.
    const engine::Vec3 lowerLeft = corners[0], upperRight = corners[2];
    material->Set("_MinX", lowerLeft.x);
    material->Set("_MinY", lowerLeft.y);
    material->Set("_MaxX", upperRight.x);
    material->Set("_MaxY", upperRight.y);
}
