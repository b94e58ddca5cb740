#pragma once

#include <memory>
#include <vector>

#include "engine/maths/Colour.h"
#include "engine/maths/Matrix.h"
#include "engine/maths/Rect.h"
#include "engine/objects/Component.h"
#include "engine_core/EnumNames.h"

namespace engine {

class Texture;

enum class ClearFlags : int32_t { Skybox = 1, Colour = 2, Depth = 3, Nothing = 4 };
const EnumNames& NamesOf(ClearFlags);

struct Ray {
    Vec3 origin, direction;
};

/// Looks along its owner's +z. Screen points are pixels from the lower left, viewport points
/// 0..1; their z is the distance along the view.
class Camera : public Component {
  public:
    static void Describe(Fields& f);
    /// The first active camera marked as main; may be none.
    static Camera* Main();
    static Camera* ForLayer(int layer);
    static const std::vector<Camera*>& All();  // by depth

    bool orthographic = false;
    float size = 5;          // half the height, orthographic
    float fieldOfView = 60;  // vertical degrees, perspective
    float nearPlane = 0.3f, farPlane = 1000;
    float depth = 0;
    uint32_t cullingMask = ~0u;
    ClearFlags clearFlags = ClearFlags::Colour;
    Colour background = kBlack;
    bool isMain = false;
    /// None: the screen.
    std::shared_ptr<Texture> target;

    Vec2 PixelSize() const;
    float Aspect() const;
    /// Half of what is seen across and up, in world units, at a distance along the view.
    Vec2 HalfViewAt(float distance) const;
    Matrix View() const;
    Matrix Projection() const;
    Vec3 WorldToViewport(Vec3 world) const;
    Vec3 ViewportToWorld(Vec3 viewport) const;
    Vec3 WorldToScreen(Vec3 world) const;
    Vec3 ScreenToWorld(Vec3 screen) const;
    Ray ScreenToRay(Vec3 screen) const;

    void Enabled() override;
    void Disabled() override;
};
extern template ClassInfo& ClassOf<Camera>();

}  // namespace engine
