#pragma once

#include <memory>
#include <span>
#include <vector>

#include "engine/drawing/DrawList.h"
#include "engine/drawing/Material.h"
#include "engine/maths/Matrix.h"
#include "engine/maths/Rect.h"
#include "engine/objects/Component.h"
#include "engine_core/EnumNames.h"

namespace engine {

class Camera;

/// Sorting layers, from back to front.
enum class SortLayer : int32_t { Default, Floor, Fence, Actor, Hero, Effect };
const EnumNames& NamesOf(SortLayer);

/// Returns the number of an object layer, such as "UI"; -1 when unknown.
int LayerByName(std::string_view name);

/// Triangles in the world, to be projected to the screen.
struct WorldBatch {
    const Material* material = nullptr;           // null: plain
    std::shared_ptr<const Texture> texture = {};  // null: that of the material
    std::span<const Vec3> positions = {};
    std::span<const Vec2> uvs = {};          // empty: zero
    std::span<const uint32_t> colours = {};  // empty: white
    std::span<const uint32_t> indices = {};
    const Matrix* pose = nullptr;  // from local to world; null: positions are world positions
    bool isAdditive = false;       // drawn with additive blending, whatever the material says
};

/// Base class of everything drawn in the world. The drawing order is: camera depth, sorting layer,
/// sorting order, material queue, distance. There is no depth buffer.
class Renderer : public Component {
  public:
    Renderer();
    static void Describe(Fields& f);

    int SortingLayer() const { return static_cast<int>(m_SortingLayer); }
    void SetSortingLayer(int layer) { m_SortingLayer = static_cast<SortLayer>(layer); }
    int SortingOrder() const { return m_SortingOrder; }
    void SetSortingOrder(int order) { m_SortingOrder = order; }

    /// Changing a shared material affects all its users. OwnMaterial() replaces it with a copy on
    /// first use. Slot 0 always has a material; null for slots that do not exist.
    std::shared_ptr<Material> SharedMaterial(int slot = 0) const;
    void SetSharedMaterial(std::shared_ptr<Material> material, int slot = 0);
    std::shared_ptr<Material> OwnMaterial(int slot = 0);
    int MaterialCount() const { return static_cast<int>(m_Materials.size()); }
    /// Values that replace those of the materials, for this renderer only.
    Properties& Overrides() { return m_Overrides; }
    float dissolve = 0;  // 1: completely dissolved

    virtual Bounds WorldBounds() const = 0;
    /// Appends the triangles to draw. What they point to must stay valid until the next call.
    virtual void Draw(const Camera& camera, std::vector<WorldBatch>& out) = 0;

    void Enabled() override;
    void Disabled() override;

  protected:
    const Material* MaterialAt(size_t slot) const {
        return slot < m_Materials.size() ? m_Materials[slot].get() : nullptr;
    }

  private:
    friend class SceneDrawing;
    static constexpr int kMaxMaterials = 32;
    std::vector<std::shared_ptr<Material>> m_Materials;
    uint32_t m_OwnSlots = 0;  // one bit each
    Properties m_Overrides;
    SortLayer m_SortingLayer = SortLayer::Default;
    int m_SortingOrder = 0;
    bool m_IsVisible = false;
};

}  // namespace engine
