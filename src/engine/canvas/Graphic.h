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

/// Something visible on a canvas. Derive and override BuildMesh; call SetMeshDirty when what it
/// would build has changed. This class itself shows nothing: with `hit` it makes its rectangle
/// take hits.
class Graphic : public Component {
  public:
    using NeedsBox = void;
    static void Describe(Fields& f);

    Colour GetColour() const { return m_Colour; }
    virtual void SetColour(Colour colour);
    void SetAlpha(float alpha) { SetColour(GetColour().WithAlpha(alpha)); }
    /// A second colour on top of the first: how a control shows its state.
    void SetTint(Colour tint);
    std::shared_ptr<Material> GetMaterial() const { return m_Material; }
    virtual void SetMaterial(std::shared_ptr<Material> material);
    bool TakesHits() const { return m_Hit; }
    void SetTakesHits(bool hit) { m_Hit = hit; }

    virtual std::shared_ptr<const Texture> MainTexture() const { return nullptr; }
    /// The builder is empty and shows the main texture.
    virtual void BuildMesh(MeshBuilder& mesh);
    /// Beyond the rectangle: holes, round buttons. `local` is relative to the pivot.
    virtual bool IsHit(Vec2 local) const;
    virtual Vec2 PreferredSize() const { return {}; }
    /// In the present rectangle: how high a text is follows from its width.
    virtual float PreferredLength(Axis axis) const { return Along(PreferredSize(), axis); }

    void SetMeshDirty() { m_MeshDirty = true; }
    void SetLayoutDirty();

    // Whoever overrides one of these calls it too.
    void Enabled() override;
    void Disabled() override;
    void RectChanged() override;

    /// Another one on the same object.
    Graphic* NextOnObject() const { return m_Next; }

  protected:
    /// For pictures made pixel by pixel, as those of characters are: the mesh is built again when
    /// it appears in another size.
    virtual bool IsPixelExact() const { return false; }
    /// Screen pixels of one local unit, as this mesh is to be seen.
    float PixelsPerUnit() const { return m_PixelsPerUnit; }

    Colour m_Colour = kWhite;
    std::shared_ptr<Material> m_Material;
    bool m_Hit = false;

  private:
    friend class CanvasDrawing;

    /// What BuildMesh made, ready to be brought to the screen.
    struct Corner {
        Vec3 position;
        Vec2 uv;
        uint32_t colour;
    };
    void UpdateMesh();
    void ChoosePixels(float seen, float usual);
    /// True when it stands where it stood in the last frame.
    bool IsAtRest();

    std::vector<Corner> m_Corners;
    std::vector<uint32_t> m_Indices;
    std::vector<MeshBuilder::Part> m_Parts;
    Rect m_Bounds;  // of the corners
    Colour m_Tint = kWhite;
    Graphic* m_Next = nullptr;
    float m_PixelsPerUnit = 0;  // 0: not yet seen
    float m_LastSeenPixels = 0;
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

/// Says no to hits on everything below.
class HitFilter {
  public:
    virtual ~HitFilter() = default;
    virtual bool Accepts(Vec2 screen, const Camera* camera) const = 0;
};

}  // namespace engine
