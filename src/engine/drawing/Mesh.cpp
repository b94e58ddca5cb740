/*
 * Refills, empties and copies the vertex lists of a mesh together with the bounds that belong to
 * them.
 */
#include "engine/drawing/Mesh.h"

namespace engine {

void Mesh::MeasureBounds() {
    // Starts at a real position, since starting at zero would stretch the bounds to the origin.
    bounds = {positions.empty() ? Vec3() : positions.front(), {}};
    for (const Vec3 position : positions) bounds.Include(position);
}

void Mesh::Clear() {
    positions.clear();
    uvs.clear();
    uv2s.clear();
    colours.clear();
    normals.clear();
    indices.clear();
    bounds = {};
}

void Mesh::CopyFrom(const Mesh& other) {
    positions = other.positions;
    uvs = other.uvs;
    uv2s = other.uv2s;
    colours = other.colours;
    normals = other.normals;
    indices = other.indices;
    bounds = other.bounds;
}

}  // namespace engine
