#include "engine/canvas/Graphic.h"

#include <algorithm>
#include <cmath>

#include "engine/drawing/DrawList.h"
#include "engine/drawing/Texture.h"
#include "engine/objects/Callbacks.h"
#include "engine/objects/Object.h"

namespace engine {
namespace {

/// Glyphs are kept while the size of a text differs by no more than this fraction.
constexpr float kSamePixels = 0.002f;

bool IsNear(float a, float b) {
    return std::abs(a - b) <= kSamePixels * std::max(a, b);
}

void DirtyMeshes(const CanvasParts& parts) {
    for (Graphic* graphic = parts.graphic; graphic; graphic = graphic->NextOnObject())
        graphic->SetMeshDirty();
}

}  // namespace

void Graphic::Describe(Fields& f) {
    f("colour", &Graphic::m_Colour);
    f("material", &Graphic::m_Material);
    f("hit", &Graphic::m_Hit);
}

void Graphic::SetColour(Colour colour) {
    if (m_Colour == colour) return;
    m_Colour = colour;
    SetMeshDirty();
}

void Graphic::SetTint(Colour tint) {
    if (m_Tint == tint) return;
    m_Tint = tint;
    SetMeshDirty();
}

void Graphic::SetMaterial(std::shared_ptr<Material> material) {
    m_Material = std::move(material);
    SetMeshDirty();
}

void Graphic::BuildMesh(MeshBuilder&) {}

bool Graphic::IsHit(Vec2 local) const {
    return Box()->GetRect().Contains(local);
}

void Graphic::SetLayoutDirty() {
    if (IsActiveAndOn()) Box()->SetLayoutDirty();
}

void Graphic::Enabled() {
    Graphic** place = &PartsOf(*this).graphic;
    while (*place) place = &(*place)->m_Next;
    *place = this;
    m_Next = nullptr;
    SetMeshDirty();
    SetLayoutDirty();
}

void Graphic::Disabled() {
    Graphic** place = &PartsOf(*this).graphic;
    while (*place && *place != this) place = &(*place)->m_Next;
    if (*place) *place = m_Next;
    Box()->SetLayoutDirty();
}

void Graphic::RectChanged() {
    SetMeshDirty();
}

void Graphic::UpdateMesh() {
    if (!m_MeshDirty) return;
    m_MeshDirty = false;
    static auto& mesh = *new MeshBuilder;
    mesh.Clear();
    mesh.UseTexture(MainTexture());
    Guarded([this] {
        BuildMesh(mesh);
        for (const auto& component : Owner()->Components())
            if (auto* effect = dynamic_cast<MeshEffect*>(component.get()))
                if (effect->IsActiveAndOn()) effect->ChangeMesh(mesh);
    });

    m_Corners.clear();
    Vec2 least{INFINITY, INFINITY}, most{-INFINITY, -INFINITY};
    for (const UIVertex& vertex : mesh.vertices) {
        m_Corners.push_back({vertex.position, vertex.uv, Packed(vertex.colour * m_Tint)});
        const Vec2 at = vertex.position;
        least = {std::min(least.x, at.x), std::min(least.y, at.y)};
        most = {std::max(most.x, at.x), std::max(most.y, at.y)};
    }
    m_Bounds = {least.x, least.y, most.x - least.x, most.y - least.y};
    m_Indices.assign(mesh.indices.begin(), mesh.indices.end());
    m_Parts.assign(mesh.parts.begin(), mesh.parts.end());
    mesh.Clear();  // releases the textures
}

void Graphic::ChoosePixels(float seen, float usual) {
    if (seen <= 0) return;  // scaled to 0
    // Glyphs are not rendered again while their size is changing, only when it has settled.
    const bool hasSettled = IsNear(seen, m_LastSeenPixels);
    m_LastSeenPixels = seen;
    if (m_PixelsPerUnit > 0 && (!hasSettled || IsNear(seen, m_PixelsPerUnit))) return;
    m_PixelsPerUnit = hasSettled ? seen : usual;
    SetMeshDirty();
}

bool Graphic::IsAtRest() {
    const uint32_t pose = Owner()->PoseVersion();
    return std::exchange(m_LastPose, pose) == pose;
}

void MeshEffect::Enabled() {
    DirtyMeshes(PartsOf(*this));
}

void MeshEffect::Disabled() {
    DirtyMeshes(PartsOf(*this));
}

}  // namespace engine
