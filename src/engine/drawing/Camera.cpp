/*
 * Keeps a list of the enabled cameras and converts positions between the world, the viewport and
 * the screen. Both directions pass through the viewport. HalfViewAt gives the extent of the view
 * at a depth and carries the difference between orthographic and perspective, so the position
 * conversions need no case of their own. Sizes come from the target texture if there is one,
 * otherwise from the screen.
 */
#include "engine/drawing/Camera.h"

#include <algorithm>
#include <cmath>

#include "engine/device/Screen.h"
#include "engine/drawing/Texture.h"
#include "engine/maths/Maths.h"
#include "engine/objects/Object.h"

namespace engine {
namespace {

// Never destroyed, so cameras that are disabled while the program's statics are torn down still
// find it.
std::vector<Camera*>& Cameras() {
    static auto* const cameras = new std::vector<Camera*>;
    return *cameras;
}

}  // namespace

const EnumNames& NamesOf(ClearFlags) {
    static const EnumNames names{{{"skybox", 1}, {"colour", 2}, {"depth", 3}, {"nothing", 4}}};
    return names;
}

void Camera::Describe(Fields& f) {
    f("orthographic", &Camera::orthographic);
    f("size", &Camera::size);
    f("fieldOfView", &Camera::fieldOfView);
    f("near", &Camera::nearPlane);
    f("far", &Camera::farPlane);
    f("depth", &Camera::depth);
    f("cullingMask", &Camera::cullingMask);
    f("clearFlags", &Camera::clearFlags);
    f("background", &Camera::background);
    f("main", &Camera::isMain);
}

// Sorts the live list in place and returns it, so enabling or disabling a camera while going
// through it upsets the loop.
const std::vector<Camera*>& Camera::All() {
    // Depths may change at any time. Equal ones stay in the order in which they were enabled.
    auto& cameras = Cameras();
    for (size_t i = 1; i < cameras.size(); ++i)
        for (size_t k = i; k > 0 && cameras[k]->depth < cameras[k - 1]->depth; --k)
            std::swap(cameras[k], cameras[k - 1]);
    return cameras;
}

Camera* Camera::Main() {
    for (Camera* camera : All())
        if (camera->isMain) return camera;
    return nullptr;
}

Camera* Camera::ForLayer(int layer) {
    // Bit n of the mask stands for layer n, so the layer has to be within 0..31.
    for (Camera* camera : All())
        if (camera->cullingMask >> layer & 1) return camera;
    return nullptr;
}

void Camera::Enabled() {
    Cameras().push_back(this);
}

void Camera::Disabled() {
    std::erase(Cameras(), this);
}

Vec2 Camera::PixelSize() const {
    if (target) return {static_cast<float>(target->Width()), static_cast<float>(target->Height())};
    return {static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
}

float Camera::Aspect() const {
    const Vec2 pixels = PixelSize();
    return pixels.y > 0 ? pixels.x / pixels.y : 1;
}

Vec2 Camera::HalfViewAt(float distance) const {
    // At 60 degrees and distance 10, this is 10 times the tangent of 30 degrees, about 5.77; an
    // orthographic view ignores the distance.
    const float up = orthographic ? size : distance * std::tan(fieldOfView * kDegreesToRadians / 2);
    return {up * Aspect(), up};
}

Matrix Camera::View() const {
    // The inverse of the owner's pose: a point p becomes rotation * (p - position). The owner's
    // scale is left out.
    const Rotation rotation = Owner()->WorldRotation().Inverse();
    return Matrix::FromPose(rotation * -Owner()->Position(), rotation, {1, 1, 1});
}

Matrix Camera::Projection() const {
    return orthographic ? Matrix::Orthographic(size * Aspect(), size, nearPlane, farPlane)
                        : Matrix::Perspective(fieldOfView, Aspect(), nearPlane, farPlane);
}

Vec3 Camera::WorldToViewport(Vec3 world) const {
    const Vec3 inView = Owner()->DirectionToLocal(world - Owner()->Position());
    const Vec2 half = HalfViewAt(inView.z);
    // At distance 0 a perspective view has no extent; the ratio of 0 then yields the middle, 0.5,
    // instead of a division by zero.
    const auto ratio = [](float value, float max) { return max == 0 ? 0 : value / max; };
    return {(ratio(inView.x, half.x) + 1) / 2, (ratio(inView.y, half.y) + 1) / 2, inView.z};
}

Vec3 Camera::ViewportToWorld(Vec3 viewport) const {
    const Vec2 half = HalfViewAt(viewport.z);
    const Vec3 inView((viewport.x * 2 - 1) * half.x, (viewport.y * 2 - 1) * half.y, viewport.z);
    return Owner()->Position() + Owner()->DirectionToWorld(inView);
}

Vec3 Camera::WorldToScreen(Vec3 world) const {
    const Vec3 viewport = WorldToViewport(world);
    const Vec2 pixels = PixelSize();
    return {viewport.x * pixels.x, viewport.y * pixels.y, viewport.z};
}

Vec3 Camera::ScreenToWorld(Vec3 screen) const {
    const Vec2 pixels = PixelSize();
    return ViewportToWorld({screen.x / pixels.x, screen.y / pixels.y, screen.z});
}

Ray Camera::ScreenToRay(Vec3 screen) const {
    const Vec3 start = ScreenToWorld({screen.x, screen.y, nearPlane});
    if (orthographic) return {start, Owner()->Forward()};
    // Two points under the same pixel, one unit of depth apart, give the direction, since
    // perspective rays spread out.
    return {start, Normalized(ScreenToWorld({screen.x, screen.y, nearPlane + 1}) - start)};
}

template ClassInfo& ClassOf<Camera>();

}  // namespace engine
