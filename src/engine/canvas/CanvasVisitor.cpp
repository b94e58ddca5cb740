/*
 * Walks all root canvases for drawing and hit testing and hands each graphic to Visit() together
 * with its inherited state. Run() chooses the cameras, WalkFor() sets up the starting state and
 * the map to the screen, and Walk() descends through the active objects. Enter() changes a copy of
 * the state where a canvas, group or mask stands, so that siblings aren't affected.
 */
#include "engine/canvas/CanvasVisitor.h"

#include <algorithm>
#include <cmath>

#include "engine/canvas/Canvas.h"
#include "engine/canvas/Graphic.h"
#include "engine/device/Screen.h"
#include "engine/drawing/Camera.h"
#include "engine/objects/Object.h"

namespace engine {
namespace {

/// Added to the sorting distance of graphics, in world units, so that models placed on a canvas are
/// drawn in front of them despite rounding errors.
constexpr float kDepthBias = 0.001f;

// Cameras that render to a target are left out. For the others, bit n of the mask stands for layer
// n: layer 5 is shown when bit 5 is set.
bool Shows(const Camera& camera, const Canvas& canvas) {
    return !camera.target && camera.cullingMask >> canvas.Owner()->Layer() & 1;
}

}  // namespace

ScreenMap::ScreenMap(const Camera* camera) {
    const Vec2 pixels =
        camera ? camera->PixelSize()
               : Vec2{static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
    m_Screen = {0, 0, pixels.x, pixels.y};
    if (!camera) return;
    // Converts the camera's -1..1 to pixels before the perspective division.
    const Vec2 half = pixels / 2;
    // The offset sits in the last column, so it is multiplied by w and survives the later
    // division. With 1000 pixels across, x = 0.5 and w = 1 become 500 * 0.5 + 500 = 750.
    const Matrix toPixels{{half.x, 0, 0, 0, 0, half.y, 0, 0, 0, 0, 1, 0, half.x, half.y, 0, 1}};
    m_Matrix = toPixels * camera->Projection() * camera->View();
}

// Returns the upright rectangle around the four projected corners, which is larger than the shape
// itself when that is rotated.
Rect AreaOf(const Matrix& localToScreen, Rect rect) {
    Vec2 min{INFINITY, INFINITY}, max{-INFINITY, -INFINITY};
    for (const Vec2 corner : {Vec2{rect.x, rect.y}, Vec2{rect.x, rect.Top()},
                              Vec2{rect.Right(), rect.Top()}, Vec2{rect.Right(), rect.y}}) {
        const Vec4 projected = localToScreen.Project(corner);
        // A corner at or behind the camera has no usable position after the division, so the whole
        // area counts as empty.
        if (projected.w <= 0) return {};
        const Vec2 at{projected.x / projected.w, projected.y / projected.w};
        min = {std::min(min.x, at.x), std::min(min.y, at.y)};
        max = {std::max(max.x, at.x), std::max(max.y, at.y)};
    }
    return {min.x, min.y, max.x - min.x, max.y - min.y};
}

float PixelsPerUnit(const Matrix& localToScreen) {
    const auto& m = localToScreen.m;
    // The length of the projected y axis, which stays the same when the object is turned in the
    // screen plane. m[15] is w at the object's origin, so under perspective the result holds for
    // that point.
    return std::hypot(m[4], m[5]) / m[15];
}

void CanvasVisitor::Run() {
    for (const Canvas* canvas : Canvas::All()) {
        // Nested canvases are reached from their root, and starting at them too would visit their
        // graphics twice.
        if (!canvas->IsRoot()) continue;
        if (canvas->space == CanvasSpace::World) {
            // A world canvas is walked once for each camera that shows it, so Visit() can get the
            // same graphic several times in one run.
            for (const Camera* camera : Camera::All())
                if (Shows(*camera, *canvas)) WalkFor(*canvas, camera);
            continue;
        }
        const Camera* camera = canvas->EventCamera();
        if (!camera || Shows(*camera, *canvas)) WalkFor(*canvas, camera);
    }
}

void CanvasVisitor::WalkFor(const Canvas& root, const Camera* camera) {
    const ScreenMap map(camera);
    // Points to a local variable, so Map() may be used during this walk but not after it.
    m_Map = &map;
    CanvasState state;
    state.clip = map.Screen();
    const Matrix toScreen = map.LocalToScreen(root.Owner()->LocalToWorld());
    state.pixelsPerUnit = PixelsPerUnit(toScreen);
    state.order.camera = camera;
    state.order.sortingLayer = root.sortingLayer;
    state.order.sortingOrder = root.SortingOrder();
    if (camera) {
        const Vec3 away = root.Owner()->Position() - camera->Owner()->Position();
        // This is the depth along the view direction, not the straight distance, so moving a
        // canvas sideways doesn't change its order.
        state.order.distance = Dot(away, camera->Owner()->Forward()) + kDepthBias;
    }
    Walk(*root.Owner(), state);
}

/// Applies the canvas parts of an object to `state`. False when nothing below can be seen or hit.
bool CanvasVisitor::Enter(const RectTransform& box, CanvasState& state) const {
    const CanvasParts& parts = box.Parts();
    if (const Canvas* canvas = parts.canvas) {
        if (canvas->overrideSorting) {
            state.order.sortingLayer = canvas->sortingLayer;
            state.order.sortingOrder = canvas->SortingOrder();
        }
        // Replaces the inherited value: a nested canvas without its own raycaster takes no hits,
        // even if its parent has one.
        state.hasRaycaster = parts.raycaster;
    }
    if (const CanvasGroup* group = parts.group) {
        // Must come before the group's own values are applied. With 0.5 from above and 0.8 here,
        // alpha becomes 0.4, or 0.8 when the parents are ignored.
        if (group->ignoreParentGroups) state.alpha = 1, state.blocksRaycasts = true;
        state.alpha *= group->alpha;
        state.blocksRaycasts &= group->blocksRaycasts;
    }
    if (parts.mask) {
        // Nested masks can shrink the clip rectangle but never enlarge it.
        state.clip = state.clip.Intersection(
            AreaOf(m_Map->LocalToScreen(box.Owner().LocalToWorld()), box.GetRect()));
        state.isClipped = true;
        if (state.clip.width <= 0 || state.clip.height <= 0) return false;
    }
    return true;
}

void CanvasVisitor::Walk(const Object& object, const CanvasState& state) {
    const CanvasState* here = &state;
    CanvasState own;
    if (const RectTransform* box = object.Box()) {
        const CanvasParts& parts = box->Parts();
        if (parts.canvas || parts.group || parts.mask) {
            // The state is copied just where something can change it; other objects pass on their
            // parent's by reference.
            own = state;
            if (!Enter(*box, own)) return;
            here = &own;
        }
        // An object's own graphics come before its children's, so children are drawn over their
        // parent and win ties in hit tests.
        for (Graphic* graphic = parts.graphic; graphic; graphic = graphic->NextOnObject())
            Visit(*graphic, *here);
    }
    for (const Object* child : object.Children())
        if (child->IsActive()) Walk(*child, *here);
}

}  // namespace engine
