#pragma once

#include "engine/drawing/Mesh.h"
#include "engine/drawing/MeshLayers.h"
#include "engine/drawing/Renderer.h"
#include "engine/objects/Ref.h"

namespace engine {

/// Holds the mesh that the renderer of the same object shows.
class MeshFilter : public Component {
  public:
    static void Describe(Fields& f);
    std::shared_ptr<Mesh> mesh;
};

/// Draws a mesh, once with each material.
class MeshRenderer : public Renderer {
  public:
    static void Describe(Fields& f);
    Bounds WorldBounds() const override;
    void Draw(const Camera& camera, std::vector<WorldBatch>& out) override;

  protected:
    virtual const Mesh* ShownMesh() const;

  private:
    mutable Ref<MeshFilter> m_Filter;
    std::vector<uint32_t> m_Colours;
    MeshLayers m_Layers;
};

/// A mesh for skeletal animation. Bones are not supported: it is always drawn in its original pose.
class SkinnedMeshRenderer : public MeshRenderer {
  public:
    static void Describe(Fields& f);
    std::shared_ptr<Mesh> mesh;
    /// Copies the mesh as it is shown now.
    void Bake(Mesh& into) const;

  protected:
    const Mesh* ShownMesh() const override { return mesh.get(); }
};

}  // namespace engine
