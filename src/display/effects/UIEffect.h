#pragma once

// Ready for use: nothing in the game needs it yet.

#include <vector>

#include "display/effects/EffectMaterialScript.h"
#include "display/effects/NcRenderSort.h"
#include "engine/canvas/Canvas.h"

/// An effect on a window: drawn in its place among the others, and hidden or gone after a while.
class UIEffect : public NcRenderSort {
  public:
    void Created() override;
};

/// Draws the materials of an effect above those of the canvas that it lies on.
class UIEffectFx : public NcRenderSort {
  public:
    static void Describe(engine::Fields& f);
    /// From the start, for an effect that is played again.
    void Reset();

    void Created() override {}
    void Enabled() override;
    void FirstFrame() override { Collect(); }
    void LateFrame() override;

    int m_Depth = 0;

  private:
    void Collect();

    engine::Ref<engine::Canvas> m_Panel;
    std::vector<engine::Ref<EffectMaterialScript>> m_EfxList;
};
