#pragma once

#include <memory>
#include <vector>

#include "engine/drawing/DrawList.h"
#include "engine/drawing/Material.h"
#include "engine/maths/Rect.h"
#include "engine/objects/Component.h"

namespace engine {

class Camera;

/// Triangles in world space on their way to the screen.
struct WorldBatch {
    const Material* material;
    const Properties* overrides;  // may be none
    std::span<const Vec3> positions;
    std::span<const Vec2> uvs;
    std::span<const uint32_t> colours;  // empty: white
    std::span<const uint32_t> indices;
};

/// Draws something of the world. Order: camera depth, sorting layer, sorting order, material
/// queue, distance; there is no depth buffer.
class Renderer : public Component {
  public:
    static void Describe(Fields& f);

    int SortingLayer() const { return m_SortingLayer; }
    void SetSortingLayer(int layer) { m_SortingLayer = layer; }
    int SortingOrder() const { return m_SortingOrder; }
    void SetSortingOrder(int order) { m_SortingOrder = order; }
    bool IsSeen() const { return m_Seen; }

    /// The shared material changes every user; the own copy appears when first asked for.
    std::shared_ptr<Material> SharedMaterial(int slot = 0) const;
    void SetSharedMaterial(std::shared_ptr<Material> material, int slot = 0);
    std::shared_ptr<Material> OwnMaterial(int slot = 0);
    int MaterialCount() const { return static_cast<int>(m_Materials.size()); }
    /// Replaces properties of the material for this renderer alone.
    Properties& Overrides() { return m_Overrides; }

    virtual Bounds WorldBounds() const = 0;
    virtual void Draw(const Camera& camera, std::vector<WorldBatch>& out) = 0;

    void Enabled() override;
    void Disabled() override;

  protected:
    std::vector<std::shared_ptr<Material>> m_Materials;
    Properties m_Overrides;

  private:
    friend class SceneDrawing;
    std::vector<bool> m_IsOwn;
    int m_SortingLayer = 0;
    int m_SortingOrder = 0;
    bool m_Seen = false;
};

/// Sorting layers by name, in drawing order; the first is "Default".
int SortingLayerByName(std::string_view name);

/// Layers of objects by name ("UI"; 4 is "Water").
int LayerByName(std::string_view name);

}  // namespace engine
