/*
 * Sets the drawing order of effects shown on windows. UIEffect gives all renderers below it one
 * sorting order when created. UIEffectFx gathers its material scripts in Collect and sets their
 * render queue in LateFrame, on top of what NcRenderSort does.
 */
#include "display/effects/UIEffect.h"

#include "engine/animation/EffectAnimation.h"
#include "engine/drawing/Renderer.h"
#include "engine/objects/Object.h"

void UIEffect::Created() {
    for (engine::Renderer* renderer : Owner()->GetAllInChildren<engine::Renderer>())
        renderer->SetSortingOrder(m_Isort);
}

// --- UIEffectFx ---

void UIEffectFx::Describe(engine::Fields& f) {
    f.Base<NcRenderSort>();
    f("m_Depth", &UIEffectFx::m_Depth);
}

void UIEffectFx::Enabled() {
    NcRenderSort::Enabled();
    m_Panel = Owner()->GetInParents<engine::Canvas>();
}

void UIEffectFx::Collect() {
    m_Panel = Owner()->GetInParents<engine::Canvas>();
    m_EfxList.clear();
    for (EffectMaterialScript* script : Owner()->GetAllInChildren<EffectMaterialScript>())
        m_EfxList.emplace_back(script);
}

void UIEffectFx::Reset() {
    // Gathers the scripts anew, so children added or removed since the last time are accounted
    // for.
    Collect();
    for (const auto& script : m_EfxList) script->ResetEffectMaterialScript();
    for (auto* animation : Owner()->GetAllInChildren<engine::CurveAnimation>()) {
        animation->SetOn(true);  // it may have ended
        animation->ResetReplay(false);
    }
}

void UIEffectFx::LateFrame() {
    constexpr int kCanvasQueue = 3000;
    // A depth of 5 gives queue 3005 below a canvas, and 5 without one.
    const int queue = m_Depth + (m_Panel ? kCanvasQueue : 0);
    for (const auto& script : m_EfxList)
        if (script) script->SetRenderQueue(queue);
    NcRenderSort::LateFrame();
}
