/*
 * Looks the tweens up at each enabling instead of keeping a list, so tweens added later are
 * replayed too.
 */
#include "ui_framework/effects/UIWindowStartEffect.h"

#include "engine/animation/Tween.h"

void UIWindowStartEffect::Describe(engine::Fields& f) {
    f("uiEffectObject", &UIWindowStartEffect::uiEffectObject);
}

void UIWindowStartEffect::Enabled() {
    for (engine::Tween* tween : uiEffectObject->GetAllInChildren<engine::Tween>()) tween->Replay();
}
