/*
 * Creates the mesh on first use and reuses it afterwards. Derived classes call Begin before each
 * rebuild and fill what it returns.
 */
#include "ui_framework/graphics/ProceduralMesh.h"

#include "engine/objects/Object.h"

engine::Mesh* ProceduralMesh::Begin() {
    if (!filter) filter = Owner()->Get<engine::MeshFilter>();
    if (!filter) return nullptr;
    if (!mesh) mesh = std::make_shared<engine::Mesh>();
    mesh->Clear();
    filter->mesh = mesh;
    return mesh.get();
}

void ProceduralMesh::Destroyed() {
    if (filter && mesh) filter->mesh = nullptr;
    mesh = nullptr;
}
