/*
 * Interpolates a display's uniform scale between two values by the game clock. SetScaleAnimation
 * records the start, and OnUpdate sets the scale on each call until the duration has passed.
 */
#include "display/actor/ActorDisplayScale.h"

#include "display/actor/ActorDisplay.h"
#include "engine/maths/Maths.h"
#include "engine/objects/Object.h"
#include "engine_core/Clock.h"

void ActorDisplayScale::OnCreate(ActorDisplay* actorDisplay) {
    m_ActorDisplay = actorDisplay;
}

void ActorDisplayScale::OnDestory() {
    m_ActorDisplay = nullptr;
}

void ActorDisplayScale::SetScaleAnimation(float startScale, float tosScale) {
    m_StartScale = startScale;
    m_ToScale = tosScale;
    m_StartScaleTime = engine::Clock::Time();
    m_bEnableScaleAnimation = true;
}

void ActorDisplayScale::OnUpdate(float /*elaspedTime*/) {
    if (!m_bEnableScaleAnimation || !m_ActorDisplay) return;
    const auto elapsed = static_cast<float>(engine::Clock::Time() - m_StartScaleTime);
    // The call that reaches 0.4 s still sets the scale below. From 1 to 2, 0.1 s gives 1.25.
    m_bEnableScaleAnimation = elapsed < m_ScaleTime;
    const float scale = engine::Lerp(m_StartScale, m_ToScale, elapsed / m_ScaleTime);
    m_ActorDisplay->GetTransform()->SetLocalScale({scale, scale, scale});
}
