#pragma once

#include "engine/canvas/Graphic.h"

/// Keeps taps from what is behind it, except within one rectangle.
class UIClickPermeate : public engine::Graphic, public engine::HitFilter {
  public:
    static void Describe(engine::Fields& f);
    bool Accepts(engine::Vec2 screen, const engine::Camera* camera) const override;

  private:
    engine::Ref<engine::Object> m_Rect;
};
