#pragma once

#include "engine/canvas/Graphic.h"

namespace engine {

/// A copy in one colour behind the graphics of its object, for texts that stand on pictures; light
/// falls from above. With a `spread` it reaches so far beyond them on all sides: an edge.
class Shadow : public MeshEffect {
  public:
    static void Describe(Fields& f);
    Colour colour{0, 0, 0, 0.5f};
    float spread = 0;

    void ChangeMesh(MeshBuilder& mesh) override;
};

}  // namespace engine
