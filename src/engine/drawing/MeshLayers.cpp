/*
 * Turns a mesh with a second layer or a brightness into plain triangles with packed colours.
 * Build() first works out three colours for each vertex, then copies each triangle up to three
 * times: first layer, added light, second layer. Runs of triangles with the same blending form a
 * part, and Draw() appends one batch for each part. The batches point into the lists of this
 * object, so another Build() before they are drawn would change them.
 */
#include "engine/drawing/MeshLayers.h"

#include <algorithm>

#include "engine/drawing/Mesh.h"

namespace engine {
namespace {

/// Returns the second layer's colour: red and green are in x, blue and alpha in y.
uint32_t LayerColour(Vec3 normal) {
    const auto redGreen = static_cast<uint32_t>(normal.x),
               blueAlpha = static_cast<uint32_t>(normal.y);
    // Red ends up in the lowest byte and alpha in the highest. An x of 65408 is 255 * 256 + 128,
    // so red is 255 and green 128.
    return redGreen >> 8 | (redGreen & 255) << 8 | blueAlpha >> 8 << 16 | (blueAlpha & 255) << 24;
}

/// Adding black light has no effect, whatever its alpha.
bool IsVisible(uint32_t colour, bool isAdditive = false) {
    return colour >> 24 && (!isAdditive || colour << 8);
}

}  // namespace

bool MeshLayers::IsIn(const Mesh& mesh) {
    return std::ranges::any_of(
        mesh.normals, [](Vec3 normal) { return normal.z != 1 || IsVisible(LayerColour(normal)); });
}

void MeshLayers::Build(const Mesh& mesh) {
    UpdateColours(mesh);
    m_Parts.clear();
    m_Positions.clear();
    m_UVs.clear();
    m_Colours.clear();
    for (size_t i = 0; i + 2 < mesh.indices.size(); i += 3) {
        const auto corners = std::span(mesh.indices).subspan(i, 3);
        // Skips a triangle that refers to a missing vertex, as Add() indexes positions and colours
        // unchecked.
        if (std::ranges::max(corners) >= mesh.positions.size()) continue;
        // Complete each triangle before the next one, which may cover it.
        Add(mesh, corners, mesh.uvs, m_First);
        Add(mesh, corners, mesh.uvs, m_Light, true);
        Add(mesh, corners, mesh.uv2s, m_Second);
    }
    // Only ever grows, as the numbers are the same for every mesh.
    while (m_Indices.size() < m_Positions.size())
        m_Indices.push_back(static_cast<uint32_t>(m_Indices.size()));
}

void MeshLayers::UpdateColours(const Mesh& mesh) {
    const size_t count = mesh.positions.size();
    m_First.resize(count);
    m_Second.resize(count);
    // Has to be reset to 0, because the loop writes it only where z is above 1.
    m_Light.assign(count, 0);
    for (size_t i = 0; i < count; ++i) {
        const Colour colour = i < mesh.colours.size() ? mesh.colours[i] : kWhite;
        const Vec3 normal = i < mesh.normals.size() ? mesh.normals[i] : Vec3(0, 0, 1);
        const Colour bright = colour * std::max(normal.z, 0.0f);
        m_First[i] = Packed(bright.WithAlpha(colour.a));
        m_Second[i] = LayerColour(normal);
        // Keeps what exceeds white: white with a z of 1.5 leaves 0.5 to add.
        if (normal.z > 1) m_Light[i] = Packed((bright - kWhite).WithAlpha(colour.a));
    }
}

void MeshLayers::Add(const Mesh& mesh, std::span<const uint32_t> corners,
                     const std::vector<Vec2>& uvs, const std::vector<uint32_t>& colours,
                     bool isAdditive) {
    // One visible corner is enough, because the colours blend across the triangle.
    if (!IsVisible(colours[corners[0]] | colours[corners[1]] | colours[corners[2]], isAdditive))
        return;
    if (m_Parts.empty() || m_Parts.back().isAdditive != isAdditive)
        m_Parts.push_back({m_Positions.size(), isAdditive});
    for (const uint32_t corner : corners) {
        m_Positions.push_back(mesh.positions[corner]);
        m_UVs.push_back(corner < uvs.size() ? uvs[corner] : Vec2());
        m_Colours.push_back(colours[corner]);
    }
}

void MeshLayers::Draw(const Material* material, const Matrix& pose,
                      std::vector<WorldBatch>& out) const {
    for (size_t i = 0; i < m_Parts.size(); ++i) {
        const size_t begin = m_Parts[i].begin;
        // A part ends where the next begins, the last one at the end of the lists.
        const size_t end = i + 1 < m_Parts.size() ? m_Parts[i + 1].begin : m_Positions.size();
        const auto within = [&](const auto& list) {
            return std::span(list).subspan(begin, end - begin);
        };
        out.push_back({material, nullptr, within(m_Positions), within(m_UVs), within(m_Colours),
                       std::span(m_Indices).first(end - begin), &pose, m_Parts[i].isAdditive});
    }
}

}  // namespace engine
