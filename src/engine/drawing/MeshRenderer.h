#pragma once

#include "engine/drawing/Mesh.h"
#include "engine/drawing/Renderer.h"
#include "engine/objects/Ref.h"

namespace engine {

/// Holds the mesh that the renderer of the same object shows.
class MeshFilter : public Component {
  public:
    static void Describe(Fields& f);
    std::shared_ptr<Mesh> mesh;
};

/// Shows a mesh, once in each of the materials.
class MeshRenderer : public Renderer {
  public:
    static void Describe(Fields& f);
    Bounds WorldBounds() const override;
    void Draw(const Camera& camera, std::vector<WorldBatch>& out) override;

  protected:
    virtual const Mesh* Shown() const;

  private:
    mutable Ref<MeshFilter> m_Filter;
    std::vector<uint32_t> m_Colours;
};

/// A mesh that bones would bend. There are none here: it always stands as it was made.
class SkinnedMeshRenderer : public MeshRenderer {
  public:
    static void Describe(Fields& f);
    std::shared_ptr<Mesh> mesh;
    /// Copies what is shown at this moment.
    void Bake(Mesh& into) const;

  protected:
    const Mesh* Shown() const override { return mesh.get(); }
};

}  // namespace engine
