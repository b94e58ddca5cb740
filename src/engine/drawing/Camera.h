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

/// Looks along its owner's +z. Screen points are in pixels from the lower left, viewport points in
/// 0..1; the z of both is the distance along the view.
class Camera : public Component {
  public:
    static void Describe(Fields& f);
    /// Returns the first enabled camera that is marked as main, or null.
    static Camera* Main();
    /// Returns the first enabled camera that shows this object layer, or null.
    static Camera* ForLayer(int layer);
    static const std::vector<Camera*>& All();  // sorted by depth

    bool orthographic = false;
    float size = 5;          // half the height, orthographic
    float fieldOfView = 60;  // vertical degrees, perspective
    float nearPlane = 0.3f, farPlane = 1000;
    float depth = 0;
    uint32_t cullingMask = ~0u;
    ClearFlags clearFlags = ClearFlags::Colour;
    Colour background = kBlack;
    bool isMain = false;
    /// Null: the screen. A texture is drawn before the screen, without canvases.
    std::shared_ptr<Texture> target;

    Vec2 PixelSize() const;
    float Aspect() const;
    /// Returns half the width and height of the visible area, in world units, at a distance along
    /// the view.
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
