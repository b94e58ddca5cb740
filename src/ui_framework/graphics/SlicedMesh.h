#pragma once

// Ready for use: nothing in the game needs it yet.

#include "engine/objects/Classes.h"
#include "ui_framework/graphics/OwnMesh.h"

/// Builds a mesh whose borders keep their size while it stretches. Lengths are units of the object;
/// borders are shares of the art.
class SlicedMesh : public OwnMesh {
  public:
    static void Describe(engine::Fields& f);

    float Top() const { return top; }
    float Bottom() const { return bottom; }
    float Left() const { return left; }
    float Right() const { return right; }
    // Two opposite borders never take more than the whole: what would is refused.
    void SetTop(float share) { Set(top, share, bottom); }
    void SetBottom(float share) { Set(bottom, share, top); }
    void SetLeft(float share) { Set(left, share, right); }
    void SetRight(float share) { Set(right, share, left); }

    void FreshSlicedMesh();

    float h = 1, w = 1;           // of the art as it was drawn
    float Height = 1, Width = 1;  // of the mesh

  protected:
    virtual void Build(engine::Mesh& mesh) const = 0;
    static void AddVertex(engine::Mesh& mesh, float x, float y, float u, float v);

    float top = 0, bottom = 0;  // of the picture's lower and upper edge
    float left = 0, right = 0;

  private:
    static void Set(float& side, float share, float opposite);
};

/// Stretches its middle row and its middle column. It begins at its lower left corner.
class NineSlice : public SlicedMesh {
  public:
    static void Describe(engine::Fields& f) { f.Base<SlicedMesh>(); }
    void FirstFrame() override { FreshSlicedMesh(); }

  private:
    void Build(engine::Mesh& mesh) const override;
};

/// Keeps the art's proportions at the mesh's width, in the middle of its height. One row of the
/// picture fills what is left above and below. It stands on the middle of its lower edge.
class RectSlice : public SlicedMesh {
  public:
    static void Describe(engine::Fields& f) { f.Base<SlicedMesh>(); }

  private:
    void Build(engine::Mesh& mesh) const override;
};
