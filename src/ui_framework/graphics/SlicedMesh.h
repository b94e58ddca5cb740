#pragma once

// Ready for use: nothing in the game needs it yet.

#include "engine/objects/Classes.h"
#include "ui_framework/graphics/ProceduralMesh.h"

/// Builds a mesh whose borders keep their size while it stretches. Lengths are in units of the
/// object; borders are fractions of the picture.
class SlicedMesh : public ProceduralMesh {
  public:
    static void Describe(engine::Fields& f);

    float Top() const { return top; }
    float Bottom() const { return bottom; }
    float Left() const { return left; }
    float Right() const { return right; }
    // Ignores values that would make two opposite borders overlap.
    void SetTop(float fraction) { Set(top, fraction, bottom); }
    void SetBottom(float fraction) { Set(bottom, fraction, top); }
    void SetLeft(float fraction) { Set(left, fraction, right); }
    void SetRight(float fraction) { Set(right, fraction, left); }

    void FreshSlicedMesh();

    float h = 1, w = 1;           // of the original picture
    float Height = 1, Width = 1;  // of the mesh

  protected:
    virtual void Build(engine::Mesh& mesh) const = 0;
    static void AddVertex(engine::Mesh& mesh, float x, float y, float u, float v);

    float top = 0, bottom = 0;  // `top` is the picture's lower edge, `bottom` its upper edge
    float left = 0, right = 0;

  private:
    static void Set(float& side, float fraction, float opposite);
};

/// Stretches the middle row and the middle column. Its origin is the lower left corner.
class NineSlice : public SlicedMesh {
  public:
    static void Describe(engine::Fields& f) { f.Base<SlicedMesh>(); }
    void FirstFrame() override { FreshSlicedMesh(); }

  private:
    void Build(engine::Mesh& mesh) const override;
};

/// Scales the picture to the mesh's width, in proportion. Its lower and upper borders lie at the
/// edges of the mesh and its middle in the centre; single rows of the picture are stretched to fill
/// the gaps between. The origin is the middle of the lower edge.
class RectSlice : public SlicedMesh {
  public:
    static void Describe(engine::Fields& f) { f.Base<SlicedMesh>(); }

  private:
    void Build(engine::Mesh& mesh) const override;
};
