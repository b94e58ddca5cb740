/*
 * Tests the tapped point against the rectangle by going through world space, since the two objects
 * have different local coordinates. Without a rectangle, the whole graphic blocks taps.
 */
#include "ui_framework/controls/UIClickPermeate.h"

#include "engine/objects/Classes.h"
#include "engine/objects/Object.h"

void UIClickPermeate::Describe(engine::Fields& f) {
    f.Base<engine::Graphic>();
    f("m_Rect", &UIClickPermeate::m_Rect);
}

bool UIClickPermeate::IsHit(engine::Vec2 local) const {
    if (!m_Rect || !m_Rect->Box()) return true;
    const engine::Vec3 world = Owner()->PointToWorld({local.x, local.y, 0});
    const engine::Vec3 point = m_Rect->PointToLocal(world);
    return !m_Rect->Box()->GetRect().Contains({point.x, point.y});
}
