/*
 * Turns sprites and textures into triangles within the box of a graphic and reports their natural
 * size to the layout. Setters mark the mesh as dirty; BuildMesh() later picks the area and lets a
 * SpriteMesh write the form chosen by the type.
 */
#include "engine/canvas/Image.h"

#include "engine/canvas/SpriteMesh.h"
#include "engine/maths/Maths.h"
#include "engine/objects/Classes.h"

namespace engine {

// An area of 200 x 100 with proportions 1:1 gives 100 x 100, and a pivot of 0.5 moves it right by
// half of the spare 100. Proportions of 0 or less return the whole area.
Rect FitAspectRatio(Rect area, Vec2 proportions, Vec2 pivot) {
    if (proportions.x <= 0 || proportions.y <= 0) return area;
    const float width = std::min(area.width, area.height * proportions.x / proportions.y);
    const float height = width * proportions.y / proportions.x;
    return {area.x + (area.width - width) * pivot.x, area.y + (area.height - height) * pivot.y,
            width, height};
}

const EnumNames& NamesOf(ImageType) {
    // The numbers must follow the order of the enumerators in ImageType.
    static const EnumNames names{{{"simple", 0}, {"sliced", 1}, {"tiled", 2}, {"filled", 3}}};
    return names;
}

const EnumNames& NamesOf(FillMethod) {
    static const EnumNames names{
        {{"horizontal", 0}, {"vertical", 1}, {"radial90", 2}, {"radial180", 3}, {"radial360", 4}}};
    return names;
}

void Image::Describe(Fields& f) {
    f.Base<Graphic>();
    f("sprite", &Image::m_Sprite);
    f("type", &Image::m_Type);
    f("fill", &Image::m_FillAmount);
    f("fillMethod", &Image::m_FillMethod);
    f("fillOrigin", &Image::m_FillOrigin);
    f("fillClockwise", &Image::m_FillClockwise);
    f("preserveAspect", &Image::m_PreserveAspect);
}

void Image::SetSprite(std::shared_ptr<Sprite> sprite) {
    if (m_Sprite == sprite) return;
    m_Sprite = std::move(sprite);
    SetMeshDirty();
    SetLayoutDirty();
}

void Image::SetType(ImageType type) {
    m_Type = type;
    SetMeshDirty();
}

void Image::SetFillAmount(float amount) {
    // Compared after clamping, so setting 1.5 on a full image builds nothing.
    if (m_FillAmount == Clamp01(amount)) return;
    m_FillAmount = Clamp01(amount);
    SetMeshDirty();
}

void Image::SetFill(FillMethod method, int origin, bool clockwise) {
    m_FillMethod = method;
    // What the origin means depends on the method. It is stored unchecked and handed to
    // SpriteMesh::Filled().
    m_FillOrigin = origin;
    m_FillClockwise = clockwise;
    SetMeshDirty();
}

std::shared_ptr<const Texture> Image::MainTexture() const {
    return m_Sprite ? m_Sprite->texture : nullptr;
}

Vec2 Image::PreferredSize() const {
    if (!m_Sprite) return {};
    const Vec4& border = m_Sprite->border;
    // Stretched types can shrink to their borders: with 10 pixels left and right, the preferred
    // width is 20 pixels, however wide the sprite is.
    const bool stretches = m_Type == ImageType::Sliced || m_Type == ImageType::Tiled;
    const Vec2 pixels =
        stretches ? Vec2{border.x + border.z, border.y + border.w} : m_Sprite->Size();
    return pixels * SpriteMesh::UnitsPerPixel(*m_Sprite);
}

void Image::BuildMesh(MeshBuilder& mesh) {
    Rect area = Box()->GetRect();
    const bool stretches = m_Type == ImageType::Sliced || m_Type == ImageType::Tiled;
    // Only the picture shrinks; IsHit() still tests the whole rectangle of the box.
    if (m_PreserveAspect && m_Sprite && !stretches)
        area = FitAspectRatio(area, m_Sprite->Size(), Box()->Pivot());
    // The tint is not passed on, as UpdateMesh() multiplies it in afterwards.
    SpriteMesh picture(mesh, m_Sprite.get(), area, m_Colour);
    switch (m_Type) {
        case ImageType::Simple:
            return picture.Simple();
        case ImageType::Sliced:
            return picture.Sliced();
        case ImageType::Tiled:
            return picture.Tiled();
        case ImageType::Filled:
            // Clamped again, as Describe() exposes the field itself and so bypasses
            // SetFillAmount().
            return picture.Filled(m_FillMethod, m_FillOrigin, m_FillClockwise,
                                  Clamp01(m_FillAmount));
    }
}

void RawImage::Describe(Fields& f) {
    f.Base<Graphic>();
    f("texture", &RawImage::m_Texture);
    f("uv", &RawImage::m_UV);
}

void RawImage::BuildMesh(MeshBuilder& mesh) {
    mesh.Quad(Box()->GetRect(), m_UV, m_Colour);
}

Vec2 RawImage::PreferredSize() const {
    if (!m_Texture) return {};
    // One unit per pixel of the whole texture, even if m_UV shows just a part of it.
    return {static_cast<float>(m_Texture->Width()), static_cast<float>(m_Texture->Height())};
}

// The header declares this instantiation as extern, so it has to exist exactly once, here.
template ClassInfo& ClassOf<Image>();

}  // namespace engine
