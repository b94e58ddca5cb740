#pragma once

#include "engine/drawing/MeshRenderer.h"

/// The base of components that build their own mesh for the object's renderer.
class ProceduralMesh : public engine::Component {
  public:
    void Destroyed() override;

  protected:
    /// Returns the emptied mesh; null when the object shows no mesh.
    engine::Mesh* Begin();

  private:
    engine::Ref<engine::MeshFilter> filter;
    std::shared_ptr<engine::Mesh> mesh;
};
