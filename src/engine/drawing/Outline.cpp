/*
 * Draws the shapes of other renderers in one colour, shifted in eight directions, so that a rim
 * shows around them. Enabled() gathers the parts once; parts added later are missing until it runs
 * again. For each Draw(), CollectShapes() lets the active parts draw into a private list and keeps
 * their batches with shape textures. These are then repeated with the colours and poses stored
 * here, which must stay unchanged until the batches are drawn.
 */
#include "engine/drawing/Outline.h"

#include <algorithm>
#include <utility>

#include "engine/drawing/Camera.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/ResolvedMaterial.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/drawing/Texture.h"
#include "engine/maths/EightDirections.h"
#include "engine/objects/Object.h"

namespace engine {

void Outline::Describe(Fields& f) {
    f("colour", &Outline::colour);
    f("width", &Outline::width);
}

void Outline::Enabled() {
    m_Parts.clear();
    for (auto* part : Owner()->GetAllInChildren<SpriteRenderer>(true)) m_Parts.emplace_back(part);
    for (auto* part : Owner()->GetAllInChildren<MeshRenderer>(true)) m_Parts.emplace_back(part);
    // CollectShapes() copies layer and order from the lowest part, so the queue is what sets the
    // outline apart from it.
    OwnMaterial()->queue = Material().queue - 1;
    Renderer::Enabled();
}

Bounds Outline::WorldBounds() const {
    Bounds bounds{Owner()->Position(), {}};
    for (const auto& part : m_Parts) {
        if (!part || !part->IsActiveAndOn()) continue;
        const Bounds partBounds = part->WorldBounds();
        bounds.Include(partBounds.centre - partBounds.extents);
        bounds.Include(partBounds.centre + partBounds.extents);
    }
    // The copies are shifted by the width, so the bounds must grow with it.
    bounds.extents += Vec3(width, width, width);
    return bounds;
}

/// Collects the shapes of all parts that are opaque enough. Puts the outline behind the lowest one.
void Outline::CollectShapes(const Camera& camera) {
    static const TextureEffects shape{.isShape = true};
    const auto orderOf = [](const Renderer& renderer) {
        // The layer counts first: layer 0 with order 5 is lower than layer 1 with order -3.
        return std::pair(renderer.SortingLayer(), renderer.SortingOrder());
    };
    const Renderer* lowest = nullptr;
    m_Shapes.clear();
    for (const auto& part : m_Parts) {
        if (!part || !part->IsActiveAndOn()) continue;
        m_Drawn.clear();
        part->Draw(camera, m_Drawn);
        for (WorldBatch& batch : m_Drawn) {
            // Has to be looked up before the batch gets the material of the outline, as the
            // picture may come from the part's material or overrides.
            const auto picture =
                ResolvedMaterial(batch.material, &part->Overrides()).Picture(batch.texture);
            if (!picture) continue;
            batch.texture = shape.ApplyTo(*picture);
            if (batch.texture->GetVisibleArea().across.Length() <= 0) continue;
            batch.material = MaterialAt(0);
            m_Shapes.push_back(std::move(batch));
            if (!lowest || orderOf(*part) < orderOf(*lowest)) lowest = part.Get();
        }
    }
    // Without shapes the outline keeps its former layer and order.
    if (!lowest) return;
    SetSortingLayer(lowest->SortingLayer());
    SetSortingOrder(lowest->SortingOrder());
}

void Outline::Draw(const Camera& camera, std::vector<WorldBatch>& out) {
    CollectShapes(camera);
    size_t corners = 0;
    for (const WorldBatch& shape : m_Shapes) corners = std::max(corners, shape.positions.size());
    // One list, as long as the largest shape needs, serves all batches.
    m_Colours.assign(corners, Packed(colour));
    // Sized before the loop, because growing it later would move the matrices that batches already
    // point to. Three shapes need 24.
    m_Poses.resize(m_Shapes.size() * std::size(kEightDirections));
    Matrix* pose = m_Poses.data();
    for (const WorldBatch& shape : m_Shapes)
        for (const Vec2 direction : kEightDirections) {
            const Object& eye = *camera.Owner();
            // Shifts along the axes of the camera, so the rim surrounds the shape as seen on the
            // screen. The shift is applied after the part's own pose, so the scale of the part
            // does not change the width.
            const Vec3 moved = (eye.Right() * direction.x + eye.Up() * direction.y) * width;
            *pose = Matrix::FromPose(moved, {}, {1, 1, 1}) * (shape.pose ? *shape.pose : Matrix());
            out.push_back(shape);
            out.back().colours = m_Colours;
            out.back().pose = pose++;
        }
}

}  // namespace engine
