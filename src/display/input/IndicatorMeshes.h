#pragma once

#include "ui_framework/graphics/ProceduralMesh.h"

/// A rectangle on the ground. The ends and the middle of its image keep their size, and the parts
/// in between are stretched. Lengths are in metres.
class BattleIndicatorAreaRect : public ProceduralMesh {
  public:
    static void Describe(engine::Fields& f);
    void FreshSlicedMesh();

    float Width = 0, Height = 0;
    float constHeight = 5;
    float constSideWidth = 2, constCenterWidth = 3;
    bool bUseHeight = false;  // uses Height, with a column at each end
    float constSideHeight = 1, constCenterHeight = 1.5f;

  private:
    void AddBand(engine::Mesh& mesh, float height, const float (&us)[6], float lowV,
                 float highV) const;
    void AddColumn(engine::Mesh& mesh, float left, float right, float leftU, float rightU) const;
};

/// The part of a unit square's lower half that lies in a sector; it opens downwards.
class SectorMeshMask : public ProceduralMesh {
  public:
    static void Describe(engine::Fields& f);
    void FreshSlicedMesh();
    void Frame() override;

    float MaskAngle = 0;  // degrees

  private:
    float m_BuiltAngle = -1;
};
