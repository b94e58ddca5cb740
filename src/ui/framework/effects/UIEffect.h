#pragma once

#include <vector>

#include "display/effects/EffectMaterialScript.h"
#include "engine/canvas/Canvas.h"
#include "engine/objects/Object.h"

/// Ends an effect of a window after some time.
class UIEffectEnd : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    bool destoryBySelf = false;
    float destoryTime = 0;       // seconds left
    bool destoryParent = false;  // with all that hangs there

  protected:
    void DestroyInTime();
};

/// An effect on a window: drawn in its place among the others, and hidden or gone after a while.
class UIEffect : public UIEffectEnd {
  public:
    static void Describe(engine::Fields& f);
    void Created() override;
    void Enabled() override { _fHadeTime = HadeTime; }
    void LateFrame() override;

    int m_Isort = 1;
    bool bHadeBySelf = false;
    float HadeTime = 0;  // seconds until it hides

  private:
    float _fHadeTime = 0;
};

/// Draws the materials of an effect above those of the canvas that it lies on.
class UIEffectFx : public UIEffectEnd {
  public:
    static void Describe(engine::Fields& f);
    /// From the start, for an effect that is played again.
    void Reset();

    void Enabled() override;
    void FirstFrame() override;
    void LateFrame() override;

    int m_Depth = 0;

  private:
    void Collect();

    engine::Ref<engine::Canvas> m_Panel;
    std::vector<engine::Ref<EffectMaterialScript>> m_EfxList;
};
