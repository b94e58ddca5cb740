/*
 * Sets the object's scale to 1 at the first frame, then adds both speeds once per frame, not per
 * second: at 1, x is 4 after three frames.
 */
#include "display/effects/GameAutoSacle.h"

#include "engine/objects/Classes.h"
#include "engine/objects/Object.h"

void GameAutoSacle::Describe(engine::Fields& f) {
    f("m_ScaleSpeed_x", &GameAutoSacle::m_ScaleSpeed_x);
    f("m_ScaleSpeed_z", &GameAutoSacle::m_ScaleSpeed_z);
}

void GameAutoSacle::FirstFrame() {
    Owner()->SetLocalScale({1, 1, 1});
}

void GameAutoSacle::Frame() {
    const engine::Vec3 growth(static_cast<float>(m_ScaleSpeed_x), 0,
                              static_cast<float>(m_ScaleSpeed_z));
    Owner()->SetLocalScale(Owner()->LocalScale() + growth);
}
