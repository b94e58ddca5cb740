/*
 * Holds two helpers for masks. One finds a rectangular mask once, on creation, and copies its
 * corners to a material every frame, so the clipping follows a moving window. The other decides
 * for each tap whether its area catches it or a hole lets it through.
 */
#include "ui_framework/graphics/Masks.h"

#include <algorithm>

#include "engine/objects/Object.h"

// --- Ui2dMaskRender ---

engine::RectMask* Ui2dMaskRender::GetRect() const {
    // The search starts at the object itself, so it covers that object and up to 18 of its
    // ancestors.
    constexpr int kMaxLevels = 19;
    const engine::Object* at = Owner();
    for (int level = 0; at && level < kMaxLevels; ++level, at = at->Parent())
        if (auto* mask = at->Get<engine::RectMask>()) return mask;
    return nullptr;
}

void Ui2dMaskRender::Created() {
    m_RectMask2D = GetRect();
    m_Renderer = Owner()->Get<engine::Renderer>();
}

void Ui2dMaskRender::Frame() {
    static const engine::PropertyId kClip("_ClipRect");
    if (!m_RectMask2D || !m_Renderer) return;
    const auto material = m_Renderer->SharedMaterial();
    if (!material) return;
    const auto corners = m_RectMask2D->Box()->WorldCorners();
    material->Set(kClip, engine::Vec4(corners[0].x, corners[0].y, corners[2].x, corners[2].y));
    material->SetKeyword("ENGINE_UI_CLIP_RECT", true);
}

// --- UIMultiRectHoleMask ---

void UIMultiRectHoleMask::Describe(engine::Fields& f) {
    f.Base<Graphic>();
    f("m_AllCanClickRect", &UIMultiRectHoleMask::m_AllCanClickRect);
}

bool UIMultiRectHoleMask::IsRaycastLocationValid(engine::Vec2 sp,
                                                 const engine::Camera* eventCamera) const {
    // With no holes every tap is caught. Empty references and holes without a box are skipped, and
    // the callback is asked only about holes that contain the point.
    return std::ranges::none_of(m_AllCanClickRect, [&](engine::Object* hole) {
        return hole && hole->Box() && hole->Box()->ContainsScreenPoint(sp, eventCamera) &&
               (!m_CheckItemEvent || m_CheckItemEvent(hole));
    });
}
