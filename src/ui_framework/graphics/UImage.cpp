/*
 * Draws a sprite as one quad, and feeds the grey state and clip edges of another kind of image
 * into its material. The second kind copies its grey material and finds its masks once, on
 * creation. After that Frame runs SetGray before SetClip, because SetGray may create the material
 * without which SetClip does nothing.
 */
#include "ui_framework/graphics/UImage.h"

#include "engine/objects/Object.h"

using engine::Rect;

// --- UImage ---

void UImage::Describe(engine::Fields& f) {
    f.Base<Graphic>();
    f("m_Sprite", &UImage::m_Sprite);
}

void UImage::SetSprite(std::shared_ptr<engine::Sprite> sprite) {
    m_Sprite = std::move(sprite);
    SetMeshDirty();
    SetLayoutDirty();
}

std::shared_ptr<const engine::Texture> UImage::MainTexture() const {
    if (m_Sprite) return m_Sprite->texture;
    return m_Material ? m_Material->MainTexture() : nullptr;
}

void UImage::BuildMesh(engine::MeshBuilder& mesh) {
    const engine::Vec4 d = GetDrawingDimensions(false);
    // Without a sprite the quad spans the whole texture. Quad takes a corner and a size, so edges
    // of 10, 20, 110 and 70 become a quad at 10, 20 that measures 100 by 50.
    const Rect uv = m_Sprite ? m_Sprite->UV() : Rect{0, 0, 1, 1};
    mesh.Quad({d.x, d.y, d.z - d.x, d.w - d.y}, uv, GetColour());
}

engine::Vec4 UImage::GetDrawingDimensions(bool shouldPreserveAspect) const {
    Rect r = Box()->GetRect();
    if (shouldPreserveAspect && m_Sprite)
        r = engine::FitAspectRatio(r, m_Sprite->Size(), Box()->Pivot());
    return {r.x, r.y, r.x + r.width, r.y + r.height};
}

// --- UIImage ---

void UIImage::Describe(engine::Fields& f) {
    f.Base<Image>();
    f("_grayMaterial", &UIImage::_grayMaterial);
    f("m_bGray", &UIImage::m_bGray);
}

void UIImage::Created() {
    Image::Created();
    if (!_grayMaterial) return;
    SetMaterial(_grayMaterial->Clone());
    // The search begins at the parent, so a mask on this object itself is not picked up.
    const engine::Object* parent = Owner()->Parent();
    mask = parent ? parent->GetInParents<engine::Mask>() : nullptr;
    rectmask2d = parent ? parent->GetInParents<engine::RectMask>() : nullptr;
}

void UIImage::Frame() {
    SetGray();
    SetClip();
}

void UIImage::SetGray() {
    // The shared material would turn all images grey.
    if (!m_Material && m_bGray) SetMaterial(std::make_shared<engine::Material>());
    if (m_Material) m_Material->SetKeyword("ENGINE_UI_GRAY", m_bGray);
}

void UIImage::SetClip() {
    static const engine::PropertyId kMinX("_MinX"), kMinY("_MinY"), kMaxX("_MaxX"), kMaxY("_MaxY");
    if (!m_Material) return;
    const engine::Component* clip = rectmask2d ? rectmask2d.Get() : mask.Get();
    if (clip) {
        // Corners 0 and 2 lie opposite each other and serve as minimum and maximum. They are read
        // again on each call, since the mask may have moved.
        const auto corners = clip->Box()->WorldCorners();
        m_Material->Set(kMinX, corners[0].x);
        m_Material->Set(kMinY, corners[0].y);
        m_Material->Set(kMaxX, corners[2].x);
        m_Material->Set(kMaxY, corners[2].y);
    }
    m_Material->SetKeyword("_CLIP_OFF", !clip);
    m_Material->SetKeyword("_CLIP_ON", clip);
}
