/*
 * Walks the object trees of root canvases and hands each graphic to Visit(), together with the
 * state gathered from the objects above it. Run() pairs canvases with cameras, WalkFor() prepares
 * the map to pixels and the first state, and Walk() descends, calling Enter() where an object has
 * a canvas, group or mask. The map lives on the stack of WalkFor(), so Map() may be used only from
 * within Visit().
 */
#include "engine/canvas/CanvasWalk.h"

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
constexpr float kBehind = 0.001f;

// The shift binds tighter than `&`: for layer 5, the mask moves right by five and its lowest bit
// decides. Cameras with a target of their own never show a canvas.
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
    // The offset in the last column is multiplied by w and so survives the later division: with a
    // width of 800, -1 becomes pixel 0 and 1 becomes pixel 800.
    const Matrix toPixels{{half.x, 0, 0, 0, 0, half.y, 0, 0, 0, 0, 1, 0, half.x, half.y, 0, 1}};
    m_Matrix = toPixels * camera->Projection() * camera->View();
}

Rect AreaOf(const Matrix& localToScreen, Rect rect) {
    Vec2 least{INFINITY, INFINITY}, most{-INFINITY, -INFINITY};
    for (const Vec2 corner : {Vec2{rect.x, rect.y}, Vec2{rect.x, rect.Top()},
                              Vec2{rect.Right(), rect.Top()}, Vec2{rect.Right(), rect.y}}) {
        const Vec4 seen = localToScreen.Project(corner);
        // Dividing by a w of 0 or less would give infinite or mirrored points, so a single such
        // corner empties the whole area.
        if (seen.w <= 0) return {};
        const Vec2 at{seen.x / seen.w, seen.y / seen.w};
        least = {std::min(least.x, at.x), std::min(least.y, at.y)};
        most = {std::max(most.x, at.x), std::max(most.y, at.y)};
    }
    return {least.x, least.y, most.x - least.x, most.y - least.y};
}

float PixelsPerUnit(const Matrix& localToScreen) {
    const auto& m = localToScreen.m;
    // This is the length of the local y axis in pixels, divided by the w of the pivot: an axis of
    // 200 at w 100 gives 2. Scaling along x alone doesn't change it.
    return std::hypot(m[4], m[5]) / m[15];
}

void CanvasWalk::Run() {
    for (const Canvas* canvas : Canvas::All()) {
        // Nested canvases are reached from their root by Walk(); starting from them too would
        // visit them twice.
        if (!canvas->IsRoot()) continue;
        if (canvas->space == CanvasSpace::World) {
            for (const Camera* camera : Camera::All())
                if (Shows(*camera, *canvas)) WalkFor(*canvas, camera);
            continue;
        }
        const Camera* camera = canvas->EventCamera();
        if (!camera || Shows(*camera, *canvas)) WalkFor(*canvas, camera);
    }
}

void CanvasWalk::WalkFor(const Canvas& root, const Camera* camera) {
    const ScreenMap map(camera);
    m_Map = &map;
    CanvasPlace place;
    place.clip = map.Screen();
    const Matrix toScreen = map.From(root.Owner()->LocalToWorld());
    place.pixelsPerUnit = PixelsPerUnit(toScreen);
    place.order.camera = camera;
    place.order.sortingLayer = root.sortingLayer;
    place.order.sortingOrder = root.SortingOrder();
    if (camera) {
        // Measured along the view direction and only for the root, so everything below it gets the
        // same distance.
        const Vec3 away = root.Owner()->Position() - camera->Owner()->Position();
        place.order.distance = Dot(away, camera->Owner()->Forward()) + kBehind;
    }
    Walk(*root.Owner(), place);
}

/// Applies the canvas parts of an object to `place`. False when nothing below can be seen or hit.
bool CanvasWalk::Enter(const RectTransform& box, CanvasPlace& place) const {
    const CanvasParts& parts = box.Parts();
    if (const Canvas* canvas = parts.canvas) {
        // Without overrideSorting, a nested canvas keeps the inherited order, but its raycaster,
        // or the lack of one, always replaces the inherited flag.
        if (canvas->overrideSorting) {
            place.order.sortingLayer = canvas->sortingLayer;
            place.order.sortingOrder = canvas->SortingOrder();
        }
        place.hasRaycaster = parts.raycaster;
    }
    if (const CanvasGroup* group = parts.group) {
        // The reset comes before the group's own values: with 0.5 from above and 0.8 here, alpha
        // is 0.8 instead of 0.4.
        if (group->ignoreParentGroups) place.alpha = 1, place.blocksRaycasts = true;
        place.alpha *= group->alpha;
        place.blocksRaycasts &= group->blocksRaycasts;
    }
    if (parts.mask) {
        place.clip =
            place.clip.Intersection(AreaOf(m_Map->From(box.Owner().LocalToWorld()), box.GetRect()));
        place.isClipped = true;
        // Nested masks can only shrink the clip, so once it is empty, the whole subtree is
        // skipped.
        if (place.clip.width <= 0 || place.clip.height <= 0) return false;
    }
    return true;
}

void CanvasWalk::Walk(const Object& object, const CanvasPlace& place) {
    const CanvasPlace* here = &place;
    // Only objects that change the state pay for a copy. The caller's state stays untouched, so
    // nothing leaks to siblings.
    CanvasPlace own;
    if (const RectTransform* box = object.Box()) {
        const CanvasParts& parts = box->Parts();
        if (parts.canvas || parts.group || parts.mask) {
            own = place;
            if (!Enter(*box, own)) return;
            here = &own;
        }
        for (Graphic* graphic = parts.graphic; graphic; graphic = graphic->NextOnObject())
            Visit(*graphic, *here);
    }
    for (const Object* child : object.Children())
        if (child->IsActive()) Walk(*child, *here);
}

}  // namespace engine
