#pragma once

#include <memory>
#include <vector>

#include "engine/objects/Component.h"
#include "engine_core/Vector.h"

enum class DebugDrawObjectType : int32_t { RECT = 0, CIRCLE = 1, SECTOR = 2, LINE = 3 };

/// A shape that is drawn every frame until it is removed.
struct DebugDrawObject {
    virtual ~DebugDrawObject() = default;
    virtual void OnDraw() const = 0;
};

struct DebugDrawRect : DebugDrawObject {
    engine::Vec3 from, dir;
    float length = 0, width = 0;
    void OnDraw() const override;
};

struct DebugDrawCircle : DebugDrawObject {
    engine::Vec3 center;
    float radius = 0;
    void OnDraw() const override;
};

struct DebugDrawSector : DebugDrawObject {
    engine::Vec3 center, dir;
    float radius = 0, angle = 0;
    void OnDraw() const override;
};

struct DebugDrawLine : DebugDrawObject {
    engine::Vec3 from, to;
    void OnDraw() const override;
};

/// Draws debug shapes over a battle: single shapes for one frame, or persistent ones. Lengths are
/// in metres, angles in degrees.
class DebugDrawHelper : public engine::Component {
  public:
    static void DrawCircle(engine::Vec3 center, float radius);
    /// Draws a sector of `angle` degrees, centred on `dir`.
    static void DrawSector(engine::Vec3 center, float radius, engine::Vec3 dir, float angle);
    /// `from` is the middle of the near side; the rectangle extends along `dir`.
    static void DrawRect(engine::Vec3 from, engine::Vec3 dir, float length, float width);

    /// Returns null while BattleDebug hides debug lines, or without a DebugDrawHelper in the scene.
    static DebugDrawObject* CreateDrawObject(DebugDrawObjectType type);
    static void RemoveDrawObject(const DebugDrawObject* obj);

    void Created() override { ins = this; }
    void LateFrame() override;

  private:
    static inline engine::Ref<DebugDrawHelper> ins;
    std::vector<std::unique_ptr<DebugDrawObject>> mDrawObject;
};
