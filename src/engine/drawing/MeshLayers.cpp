#include "engine/drawing/MeshLayers.h"

#include <algorithm>

#include "engine/drawing/Mesh.h"

namespace engine {
namespace {

/// Returns the second layer's colour: red and green are in x, blue and alpha in y.
uint32_t LayerColour(Vec3 normal) {
    const auto redGreen = static_cast<uint32_t>(normal.x),
               blueAlpha = static_cast<uint32_t>(normal.y);
    return redGreen >> 8 | (redGreen & 255) << 8 | blueAlpha >> 8 << 16 | (blueAlpha & 255) << 24;
}

bool IsVisible(uint32_t colour) {
    return colour >> 24;
}

}  // namespace

bool MeshLayers::IsIn(const Mesh& mesh) {
    return std::ranges::any_of(
        mesh.normals, [](Vec3 normal) { return normal.z != 1 || IsVisible(LayerColour(normal)); });
}

void MeshLayers::Build(const Mesh& mesh) {
    const size_t count = mesh.positions.size();
    m_Positions = mesh.positions;
    m_Positions.insert(m_Positions.end(), mesh.positions.begin(), mesh.positions.end());
    m_UVs = mesh.uvs;
    m_UVs.resize(count);
    m_UVs.insert(m_UVs.end(), mesh.uv2s.begin(), mesh.uv2s.end());
    m_UVs.resize(count * 2);
    m_Colours.resize(count * 2);
    m_Light.clear();
    for (size_t i = 0; i < count; ++i) {
        const Colour colour = i < mesh.colours.size() ? mesh.colours[i] : kWhite;
        const Vec3 normal = i < mesh.normals.size() ? mesh.normals[i] : Vec3(0, 0, 1);
        const float dimmed = std::clamp(normal.z, 0.0f, 1.0f);
        m_Colours[i] = Packed((colour * dimmed).WithAlpha(colour.a));
        m_Colours[count + i] = LayerColour(normal);
        if (normal.z <= 1) continue;
        m_Light.resize(count * 2);
        m_Light[i] = Packed((colour * (normal.z - 1)).WithAlpha(colour.a));
    }

    // Each triangle is followed by its second layer, as the next one may cover both.
    const auto first = static_cast<uint32_t>(count);
    m_Indices.clear();
    for (size_t i = 0; i + 2 < mesh.indices.size(); i += 3) {
        const uint32_t a = mesh.indices[i], b = mesh.indices[i + 1], c = mesh.indices[i + 2];
        m_Indices.insert(m_Indices.end(), {a, b, c});
        if (std::max({a, b, c}) >= first) continue;
        if (IsVisible(m_Colours[first + a] | m_Colours[first + b] | m_Colours[first + c]))
            m_Indices.insert(m_Indices.end(), {first + a, first + b, first + c});
    }
}

void MeshLayers::Draw(const Material* material, const Matrix& pose,
                      std::vector<WorldBatch>& out) const {
    out.push_back({material, nullptr, m_Positions, m_UVs, m_Colours, m_Indices, &pose});
    if (m_Light.empty()) return;
    out.push_back({material, nullptr, m_Positions, m_UVs, m_Light, m_Indices, &pose});
    out.back().addsLight = true;
}

}  // namespace engine
