/*
 * Times and layers visual effects on windows. An effect passes its drawing order on to what hangs
 * below it, and its LateFrame() counts down to hide or destroy it.
 */
#include "ui/framework/effects/UIEffect.h"

#include "engine/animation/EffectAnimation.h"
#include "engine/core/Clock.h"
#include "engine/drawing/Renderer.h"

using engine::Clock;

void UIEffectEnd::Describe(engine::Fields& f) {
    f("destoryBySelf", &UIEffectEnd::destoryBySelf);
    f("destoryTime", &UIEffectEnd::destoryTime);
    f("destoryParent", &UIEffectEnd::destoryParent);
}

void UIEffectEnd::DestroyInTime() {
    // Counts down only with destoryBySelf set. From 0.05 with frames of 0.02 it goes 0.03, 0.01,
    // -0.01, and the third frame destroys.
    if (!destoryBySelf || (destoryTime -= Clock::DeltaTime()) >= 0) return;
    engine::Object* parent = Owner()->Parent();
    engine::Destroy(destoryParent && parent ? parent : Owner());
}

// --- UIEffect ---

void UIEffect::Describe(engine::Fields& f) {
    f.Base<UIEffectEnd>();
    f("m_Isort", &UIEffect::m_Isort);
    f("bHadeBySelf", &UIEffect::bHadeBySelf);
    f("HadeTime", &UIEffect::HadeTime);
}

void UIEffect::Created() {
    // Done once: renderers added below later keep their own order.
    for (engine::Renderer* renderer : Owner()->AllBelow<engine::Renderer>())
        renderer->SetSortingOrder(m_Isort);
}

void UIEffect::LateFrame() {
    if (bHadeBySelf) {
        // Enabled() refills this from HadeTime, so the next showing gets its full time.
        _fHadeTime -= Clock::DeltaTime();
        Owner()->SetActive(_fHadeTime > 0);
    }
    DestroyInTime();
}

// --- UIEffectFx ---

void UIEffectFx::Describe(engine::Fields& f) {
    f.Base<UIEffectEnd>();
    f("m_Depth", &UIEffectFx::m_Depth);
}

void UIEffectFx::Enabled() {
    m_Panel = Owner()->GetAbove<engine::Canvas>();
}

void UIEffectFx::Collect() {
    m_Panel = Owner()->GetAbove<engine::Canvas>();
    // Emptied first, or Reset() would list the scripts twice.
    m_EfxList.clear();
    for (EffectMaterialScript* script : Owner()->AllBelow<EffectMaterialScript>())
        m_EfxList.emplace_back(script);
}

void UIEffectFx::FirstFrame() {
    Collect();
}

void UIEffectFx::Reset() {
    Collect();
    for (const auto& script : m_EfxList) script->ResetEffectMaterialScript();
    for (auto* animation : Owner()->AllBelow<engine::CurveAnimation>())
        animation->ResetReplay(false);
}

void UIEffectFx::LateFrame() {
    constexpr int kQueueOfCanvas = 3000;
    // An m_Depth of 5 gives 3005 on a canvas and 5 without one.
    const int queue = m_Depth + (m_Panel ? kQueueOfCanvas : 0);
    // A script may have been destroyed since Collect(), hence the test.
    for (const auto& script : m_EfxList)
        if (script) script->SetRenderQueue(queue);
    DestroyInTime();
}
