/*
 * Keeps the finished triangles of a graphic and builds them again only after something has marked
 * them dirty. Setters, effects and size changes merely set the flag; UpdateMesh() then runs
 * BuildMesh() and the active effects in a shared builder and copies the result. The enabled
 * graphics of an object form a linked list that starts in its parts.
 */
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
constexpr float kSizeTolerance = 0.002f;

bool IsNear(float a, float b) {
    // The tolerance is relative: 100 and 100.1 are near, 100 and 101 are not.
    return std::abs(a - b) <= kSizeTolerance * std::max(a, b);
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

// The tint is baked into the corners by UpdateMesh(), so a change needs a new mesh.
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
    // Appends at the end, so graphics on one object are visited in the order in which they were
    // enabled.
    Graphic** link = &PartsOf(*this).graphic;
    while (*link) link = &(*link)->m_Next;
    *link = this;
    m_Next = nullptr;
    SetMeshDirty();
    SetLayoutDirty();
}

void Graphic::Disabled() {
    Graphic** link = &PartsOf(*this).graphic;
    while (*link && *link != this) link = &(*link)->m_Next;
    if (*link) *link = m_Next;
    // Goes to the box directly, as the graphic's own SetLayoutDirty() does nothing once the
    // graphic is no longer active.
    Box()->SetLayoutDirty();
}

void Graphic::RectChanged() {
    SetMeshDirty();
}

void Graphic::UpdateMesh() {
    if (!m_MeshDirty) return;
    // Cleared before building, so that a SetMeshDirty() during the build leads to another one next
    // time.
    m_MeshDirty = false;
    // All graphics share this builder, so one UpdateMesh() must not start within another.
    static auto& mesh = *new MeshBuilder;
    mesh.Clear();
    mesh.UseTexture(MainTexture());
    Guarded([this] {
        BuildMesh(mesh);
        // Effects run in component order, each on the triangles that the previous one left.
        for (const auto& component : Owner()->Components())
            if (auto* effect = dynamic_cast<MeshEffect*>(component.get()))
                if (effect->IsActiveAndOn()) effect->ChangeMesh(mesh);
    });

    m_Corners.clear();
    Vec2 min{INFINITY, INFINITY}, max{-INFINITY, -INFINITY};
    for (const UIVertex& vertex : mesh.vertices) {
        m_Corners.push_back({vertex.position, vertex.uv, Packed(vertex.colour * m_Tint)});
        const Vec2 at = vertex.position;
        min = {std::min(min.x, at.x), std::min(min.y, at.y)};
        max = {std::max(max.x, at.x), std::max(max.y, at.y)};
    }
    m_Bounds = {min.x, min.y, max.x - min.x, max.y - min.y};
    m_Indices.assign(mesh.indices.begin(), mesh.indices.end());
    m_Parts.assign(mesh.parts.begin(), mesh.parts.end());
    mesh.Clear();  // releases the textures
}

void Graphic::ChoosePixelsPerUnit(float actual, float fallback) {
    if (actual <= 0) return;  // scaled to 0
    // Glyphs are not rendered again while their size is changing, only when it has settled.
    const bool hasSettled = IsNear(actual, m_LastPixelsPerUnit);
    m_LastPixelsPerUnit = actual;
    // A first call with 2 and fallback 1 takes 1, as nothing has settled yet. A second call with 2
    // has settled and takes 2. During a zoom from 2 to 3 the old value stays until 3 comes twice
    // in a row.
    if (m_PixelsPerUnit > 0 && (!hasSettled || IsNear(actual, m_PixelsPerUnit))) return;
    m_PixelsPerUnit = hasSettled ? actual : fallback;
    SetMeshDirty();
}

bool Graphic::IsAtRest() {
    const uint32_t pose = Owner()->PoseVersion();
    // Stores the new version while comparing the old one, so a second call in the same frame
    // returns true even for a moving graphic.
    return std::exchange(m_LastPose, pose) == pose;
}

void MeshEffect::Enabled() {
    DirtyMeshes(PartsOf(*this));
}

void MeshEffect::Disabled() {
    DirtyMeshes(PartsOf(*this));
}

}  // namespace engine
