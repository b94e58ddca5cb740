#pragma once

#include <array>
#include <memory>

#include "engine/canvas/Canvas.h"
#include "engine/drawing/Material.h"

/// Clips an effect on a canvas to the nearest mask above it, like the images around it.
class EffectClip : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    engine::Ref<engine::Mask> mask;  // null: the nearest one above

    void SetClip();
    void FirstFrame() override;
    void LateFrame() override;

  private:
    std::shared_ptr<engine::Material> CloneMaterial() const;
    std::shared_ptr<engine::Material> material;
    std::array<engine::Vec3, 4> corners;  // of the mask when last clipped
};
