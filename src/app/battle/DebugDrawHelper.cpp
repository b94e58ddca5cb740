/*
 * Draws wireframe shapes through DebugLines, either once per call or every frame. The helper in
 * ins owns the shapes from CreateDrawObject and redraws them in LateFrame until RemoveDrawObject
 * destroys them. Callers hold plain pointers and fill in the fields after creation.
 */
#include "app/battle/DebugDrawHelper.h"

#include "engine/drawing/DebugLines.h"
#include "engine/maths/Maths.h"
#include "engine/maths/Rotation.h"
#include "session/BattleDebug.h"

using engine::DebugLines;
using engine::Rotation;
using engine::Vec3;

void DebugDrawRect::OnDraw() const {
    DebugDrawHelper::DrawRect(from, dir, length, width);
}

void DebugDrawCircle::OnDraw() const {
    DebugDrawHelper::DrawCircle(center, radius);
}

void DebugDrawSector::OnDraw() const {
    DebugDrawHelper::DrawSector(center, radius, dir, angle);
}

void DebugDrawLine::OnDraw() const {
    DebugLines::Line(from, to);
}

void DebugDrawHelper::DrawCircle(Vec3 center, float radius) {
    DebugLines::Sphere(center, radius);
}

void DebugDrawHelper::DrawSector(Vec3 center, float radius, Vec3 dir, float angle) {
    // With angle 90 and radius 5, the sides lie 45 degrees to either side of dir and are 5 long.
    // The middle line has length 1, as forward is normalized.
    DebugLines::Sphere(center, radius);
    const Vec3 forward = engine::Normalized(dir);
    const Rotation side = Rotation::FromEuler(0, angle / 2, 0);
    DebugLines::Line(center, center + side.Inverse() * forward * radius);
    DebugLines::Line(center, center + side * forward * radius);
    DebugLines::Line(center, center + forward);
}

void DebugDrawHelper::DrawRect(Vec3 from, Vec3 dir, float length, float width) {
    const Rotation along = Rotation::Look(dir);
    const auto corner = [&](float x, float z) { return from + along * Vec3(x, 0, z); };
    // The corners go round the outline, so joining each to the next closes it, with % 4 leading
    // from the last to the first. Width 2 and length 5 give (-1, 0), (-1, 5), (1, 5), (1, 0) in x
    // and z.
    const Vec3 corners[] = {corner(-width / 2, 0), corner(-width / 2, length),
                            corner(width / 2, length), corner(width / 2, 0)};
    for (size_t i = 0; i < 4; ++i) DebugLines::Line(corners[i], corners[(i + 1) % 4]);
}

DebugDrawObject* DebugDrawHelper::CreateDrawObject(DebugDrawObjectType type) {
    if (!ins || !BattleDebug::Ins || !BattleDebug::Ins->showDebugDrawLine) return nullptr;
    std::unique_ptr<DebugDrawObject> object;
    switch (type) {
        case DebugDrawObjectType::RECT:
            object = std::make_unique<DebugDrawRect>();
            break;
        case DebugDrawObjectType::CIRCLE:
            object = std::make_unique<DebugDrawCircle>();
            break;
        case DebugDrawObjectType::SECTOR:
            object = std::make_unique<DebugDrawSector>();
            break;
        case DebugDrawObjectType::LINE:
            object = std::make_unique<DebugDrawLine>();
            break;
        default:
            return nullptr;
    }
    // The unique_ptr keeps the shape's address fixed when the vector grows, so the returned
    // pointer stays valid until removal.
    return ins->mDrawObject.emplace_back(std::move(object)).get();
}

void DebugDrawHelper::RemoveDrawObject(const DebugDrawObject* obj) {
    // Erasing destroys the shape, so obj must not be used afterwards. Null or an unknown pointer
    // matches nothing.
    if (ins) std::erase_if(ins->mDrawObject, [=](const auto& drawn) { return drawn.get() == obj; });
}

void DebugDrawHelper::LateFrame() {
    for (const auto& object : mDrawObject) object->OnDraw();
}
