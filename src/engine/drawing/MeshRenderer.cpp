/*
 * Hands the mesh of an object to the renderer as batches, one or more for each material slot.
 * ShownMesh() decides which mesh that is, so a subclass changes both bounds and drawing by
 * overriding it. A mesh with layers goes through MeshLayers, any other is passed on directly with
 * its colours packed. The batches refer to the mesh, the pose and the lists kept here.
 */
#include "engine/drawing/MeshRenderer.h"

#include <algorithm>

#include "engine/drawing/Texture.h"
#include "engine/objects/Object.h"

namespace engine {

void MeshFilter::Describe(Fields& f) {
    f("mesh", &MeshFilter::mesh);
}

void MeshRenderer::Describe(Fields& f) {
    f.Base<Renderer>();
}

const Mesh* MeshRenderer::ShownMesh() const {
    // Remembers the filter once it is found, and looks again on each call until then.
    if (!m_Filter) m_Filter = Owner()->Get<MeshFilter>();
    return m_Filter ? m_Filter->mesh.get() : nullptr;
}

Bounds MeshRenderer::WorldBounds() const {
    const Mesh* mesh = ShownMesh();
    if (!mesh) return {Owner()->Position(), {}};
    return Owner()->LocalToWorld().Box(mesh->bounds);
}

void MeshRenderer::Draw(const Camera&, std::vector<WorldBatch>& out) {
    const Mesh* mesh = ShownMesh();
    if (!mesh) return;
    const Matrix& pose = Owner()->LocalToWorld();
    // Without materials there is still one slot, so the mesh is not skipped.
    const int slots = std::max(MaterialCount(), 1);
    if (MeshLayers::IsIn(*mesh)) {
        m_Layers.Build(*mesh);
        for (int slot = 0; slot < slots; ++slot) m_Layers.Draw(MaterialAt(slot), pose, out);
        return;
    }
    m_Colours.resize(mesh->colours.size());
    std::ranges::transform(mesh->colours, m_Colours.begin(), Packed);
    for (int slot = 0; slot < slots; ++slot)
        out.push_back({MaterialAt(slot), nullptr, mesh->positions, mesh->uvs, m_Colours,
                       mesh->indices, &pose});
}

void SkinnedMeshRenderer::Describe(Fields& f) {
    f.Base<MeshRenderer>();
    f("mesh", &SkinnedMeshRenderer::mesh);
}

void SkinnedMeshRenderer::Bake(Mesh& into) const {
    if (mesh)
        into.CopyFrom(*mesh);
    else
        into.Clear();
}

}  // namespace engine
