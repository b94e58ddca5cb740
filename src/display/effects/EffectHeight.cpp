/*
 * Scales and shifts an object each frame by the height of its parent, starting from the scale and
 * position the object had on its first frame.
 */
#include "display/effects/EffectHeight.h"

#include <algorithm>

#include "engine/objects/Classes.h"
#include "engine/objects/Object.h"

void EffectHeight::Describe(engine::Fields& f) {
    f("m_Grows", &EffectHeight::m_Grows);
    f("m_Falls", &EffectHeight::m_Falls);
    f("m_Highest", &EffectHeight::m_Highest);
}

void EffectHeight::FirstFrame() {
    m_Scale = Owner()->LocalScale();
    m_Position = Owner()->LocalPosition();
}

void EffectHeight::LateFrame() {
    const engine::Object* effect = Owner()->Parent();
    if (!effect) return;
    // Heights are limited at both ends: with m_Highest 1.5, a parent at y = 2 counts as 1.5 and
    // one at y = -1 as 0.
    const float height = std::clamp(effect->Position().y, 0.0f, m_Highest);
    Owner()->SetLocalScale(m_Scale * (1 + m_Grows * height));
    Owner()->SetLocalPosition(m_Position + m_Falls * height);
}
