#pragma once

#include "engine/drawing/MeshRenderer.h"

/// A mesh of its own, for the renderer of the same object.
class OwnMesh : public engine::Component {
  public:
    void Destroyed() override;

  protected:
    /// Emptied; none where the object shows no mesh.
    engine::Mesh* Begin();

  private:
    engine::Ref<engine::MeshFilter> filter;
    std::shared_ptr<engine::Mesh> mesh;
};
