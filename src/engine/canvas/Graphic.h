#pragma once

#include <memory>
#include <vector>

#include "engine/canvas/CanvasPart.h"
#include "engine/canvas/MeshBuilder.h"
#include "engine/canvas/RectTransform.h"
#include "engine/drawing/Material.h"
#include "engine/maths/Colour.h"
#include "engine/maths/Rect.h"
#include "engine/objects/Ref.h"

namespace engine {

class Texture;

/// Something visible on a canvas. Derived classes override BuildMesh() and call SetMeshDirty() when
/// its result would change. This class itself shows nothing, but with `hit` it receives hits.
class Graphic : public Component {
  public:
    using NeedsBox = void;
    static void Describe(Fields& f);

    Colour GetColour() const { return m_Colour; }
    virtual void SetColour(Colour colour);
    void SetAlpha(float alpha) { SetColour(GetColour().WithAlpha(alpha)); }
    /// A second colour, multiplied with the first: controls use it to show their state.
    void SetTint(Colour tint);
    std::shared_ptr<Material> GetMaterial() const { return m_Material; }
    virtual void SetMaterial(std::shared_ptr<Material> material);
    bool ReceivesHits() const { return m_Hit; }
    void SetReceivesHits(bool hit) { m_Hit = hit; }

    virtual std::shared_ptr<const Texture> MainTexture() const { return nullptr; }
    /// Adds the triangles. The builder is initially empty and uses the main texture.
    virtual void BuildMesh(MeshBuilder& mesh);
    /// Override it for shapes other than the rectangle, such as round buttons. `local` is relative
    /// to the pivot.
    virtual bool IsHit(Vec2 local) const;
    virtual Vec2 PreferredSize() const { return {}; }
    /// The preferred length in the current rectangle: the height of a text depends on its width.
    virtual float PreferredLength(Axis axis) const { return Along(PreferredSize(), axis); }

    void SetMeshDirty() { m_MeshDirty = true; }
    void SetLayoutDirty();

    // Overrides must call the base version.
    void Enabled() override;
    void Disabled() override;
    void RectChanged() override;

    /// The next graphic on the same object, or null.
    Graphic* NextOnObject() const { return m_Next; }

  protected:
    /// True for meshes made for a certain size in pixels, like those of text: they are built again
    /// when shown in another size.
    virtual bool IsPixelExact() const { return false; }
    /// The number of screen pixels per local unit for which to build the mesh.
    float PixelsPerUnit() const { return m_PixelsPerUnit; }

    Colour m_Colour = kWhite;
    std::shared_ptr<Material> m_Material;
    bool m_Hit = false;

  private:
    friend class CanvasDrawing;

    /// A vertex made by BuildMesh(), with its final colour.
    struct Corner {
        Vec3 position;
        Vec2 uv;
        uint32_t colour;
    };
    void UpdateMesh();
    void ChoosePixelsPerUnit(float actual, float fallback);
    /// True when the graphic has not moved since the last frame.
    bool IsAtRest();

    std::vector<Corner> m_Corners;
    std::vector<uint32_t> m_Indices;
    std::vector<MeshBuilder::Part> m_Parts;
    Rect m_Bounds;  // of the corners
    Colour m_Tint = kWhite;
    Graphic* m_Next = nullptr;
    float m_PixelsPerUnit = 0;  // 0: not shown yet
    float m_LastPixelsPerUnit = 0;
    uint32_t m_LastPose = 0;
    bool m_MeshDirty = true;
};

/// Changes the triangles of the graphics on its object (shadows, gradients, curves).
class MeshEffect : public Component {
  public:
    using NeedsBox = void;
    virtual void ChangeMesh(MeshBuilder& mesh) = 0;
    void Enabled() override;
    void Disabled() override;
};

/// Can reject hits on its object and everything below.
class HitFilter {
  public:
    virtual ~HitFilter() = default;
    virtual bool Accepts(Vec2 screen, const Camera* camera) const = 0;
};

}  // namespace engine
