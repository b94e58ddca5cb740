#pragma once

#include <memory>
#include <vector>

#include "engine/drawing/DrawList.h"
#include "engine/drawing/Material.h"
#include "engine/maths/Colour.h"
#include "engine/maths/Rect.h"
#include "engine/objects/Component.h"
#include "engine/objects/Ref.h"

namespace engine {

class Canvas;
class Texture;

struct UIVertex {
    Vec3 position;  // local to the rectangle's pivot
    Vec2 uv;
    Colour colour;
};

/// The triangles of one UI element. A batch of one texture; texts with pictures use two.
class MeshBuilder {
  public:
    void Clear();
    void Quad(Rect area, Rect uv, Colour colour);
    void Quad(const UIVertex (&corners)[4]);  // lower left, upper left, upper right, lower right
    void Triangle(int a, int b, int c);
    int Vertex(const UIVertex& vertex);
    /// What follows shows this texture.
    void UseTexture(std::shared_ptr<const Texture> texture);

    struct Part {
        std::shared_ptr<const Texture> texture;
        uint32_t firstIndex;
    };
    std::vector<UIVertex> vertices;
    std::vector<uint32_t> indices;
    std::vector<Part> parts;
};

/// Something visible on a canvas. Derive and override BuildMesh; call SetMeshDirty when what it
/// would build has changed.
class Graphic : public Component {
  public:
    static void Describe(Fields& f);

    Colour GetColour() const { return m_Colour; }
    virtual void SetColour(Colour colour);
    void SetAlpha(float alpha) { SetColour(GetColour().WithAlpha(alpha)); }
    std::shared_ptr<Material> GetMaterial() const { return m_Material; }
    virtual void SetMaterial(std::shared_ptr<Material> material);
    bool TakesHits() const { return m_Hit; }
    void SetTakesHits(bool hit) { m_Hit = hit; }

    virtual std::shared_ptr<const Texture> MainTexture() const { return nullptr; }
    virtual void BuildMesh(MeshBuilder& mesh);
    /// Beyond the rectangle: holes, round buttons. `local` is relative to the pivot.
    virtual bool IsHit(Vec2 local) const;
    virtual Vec2 PreferredSize() const { return {}; }

    Canvas* GetCanvas() const;
    void SetMeshDirty() { m_MeshDirty = true; }
    void SetLayoutDirty();

    void Enabled() override;
    void Disabled() override;
    void RectChanged() override;

  protected:
    Colour m_Colour = kWhite;
    std::shared_ptr<Material> m_Material;
    bool m_Hit = false;

  private:
    friend class CanvasDrawing;
    MeshBuilder m_Mesh;
    bool m_MeshDirty = true;
};

/// Changes the triangles of the graphics on its object (shadows, gradients, curves).
class MeshEffect : public Component {
  public:
    virtual void ChangeMesh(MeshBuilder& mesh) = 0;
};

/// Says no to hits on everything below.
class HitFilter {
  public:
    virtual ~HitFilter() = default;
    virtual bool Accepts(Vec2 screen, const Camera* camera) const = 0;
};

}  // namespace engine
