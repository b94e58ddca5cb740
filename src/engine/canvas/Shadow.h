#pragma once

#include "engine/canvas/Graphic.h"

namespace engine {

/// Draws a copy in one colour behind the graphics of its object, slightly lower, so that texts are
/// legible on pictures. With a `spread`, it is an outline of that width.
class Shadow : public MeshEffect {
  public:
    static void Describe(Fields& f);
    Colour colour{0, 0, 0, 0.5f};
    float spread = 0;

    void ChangeMesh(MeshBuilder& mesh) override;
};

}  // namespace engine
