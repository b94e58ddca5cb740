#pragma once

// Ready for use: nothing in the game needs it yet.

#include "engine/canvas/Graphic.h"

/// Blocks taps to what is behind it, except within one rectangle.
class UIClickPermeate : public engine::Graphic {
  public:
    static void Describe(engine::Fields& f);
    UIClickPermeate() { SetReceivesHits(true); }
    bool IsHit(engine::Vec2 local) const override;

  private:
    engine::Ref<engine::Object> m_Rect;
};
