#pragma once

// Not used by the game yet.

#include <vector>

#include "display/effects/EffectMaterialScript.h"
#include "display/effects/NcRenderSort.h"
#include "engine/canvas/Canvas.h"

/// An effect on a window, with one sorting order. Can be hidden or destroyed after a delay.
class UIEffect : public NcRenderSort {
  public:
    void Created() override;
};

/// Draws the materials of an effect above those of its canvas.
class UIEffectFx : public NcRenderSort {
  public:
    static void Describe(engine::Fields& f);
    /// Restarts an effect that is played again.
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
