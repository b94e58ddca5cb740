/*
 * Keeps the list of enabled canvases and works out for each its sorting order, its camera and its
 * place on the screen. Nested canvases look upwards through their parents for what they don't
 * decide themselves. FitToScreen() runs when a canvas is enabled and again before drawing; it
 * computes a target placement, with the help of the scaler if there is one, and writes it to the
 * object when something has changed.
 */
#include "engine/canvas/Canvas.h"

#include <cmath>

#include "engine/canvas/RectTransform.h"
#include "engine/device/Screen.h"
#include "engine/drawing/Camera.h"
#include "engine/maths/Maths.h"
#include "engine/objects/Object.h"

namespace engine {
namespace {

// The list is never destroyed, so canvases that are disabled while the program exits can still
// remove themselves.
std::vector<Canvas*>& Canvases() {
    static auto* const canvases = new std::vector<Canvas*>;
    return *canvases;
}

Vec2 ScreenSize() {
    return {static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
}

}  // namespace

const EnumNames& NamesOf(CanvasSpace) {
    static const EnumNames names{{{"overlay", 0}, {"camera", 1}, {"world", 2}}};
    return names;
}

void Canvas::Describe(Fields& f) {
    f("space", &Canvas::space);
    f("camera", &Canvas::camera);
    f("planeDistance", &Canvas::planeDistance);
    f("overrideSorting", &Canvas::overrideSorting);
    f("sortingLayer", &Canvas::sortingLayer);
    f("order", &Canvas::m_SortingOrder);
}

// Searches by type and not in CanvasParts, as windows ask for their order before they are active.
Canvas* Canvas::ParentCanvas() const {
    const Object* parent = Owner()->Parent();
    return parent ? parent->GetInParents<Canvas>() : nullptr;
}

const Canvas& Canvas::Root() const {
    const Canvas* above = ParentCanvas();
    return above ? above->Root() : *this;
}

Canvas* Canvas::RootCanvas() {
    return const_cast<Canvas*>(&Root());
}

// Climbs until it meets a canvas with overrideSorting or the root, and returns the number stored
// there.
int Canvas::SortingOrder() const {
    const Canvas* above = overrideSorting ? nullptr : ParentCanvas();
    return above ? above->SortingOrder() : m_SortingOrder;
}

// The root decides for the whole tree: `space` and `camera` of a nested canvas have no effect
// here.
Camera* Canvas::EventCamera() const {
    const Canvas& root = Root();
    if (root.space == CanvasSpace::Overlay) return nullptr;
    return root.camera ? root.camera.Get() : Camera::ForLayer(root.Owner()->Layer());
}

void Canvas::Enabled() {
    CanvasPart::Enabled();
    Canvases().push_back(this);
    FitToScreen();
}

void Canvas::Disabled() {
    std::erase(Canvases(), this);
    CanvasPart::Disabled();
}

const std::vector<Canvas*>& Canvas::All() {
    return Canvases();
}

// The size is in canvas units. With 1500 by 2668 pixels and a factor of 2 it is 750 by 1334, and
// an overlay is centred at (750, 1334) with scale 2. For a camera whose view is 10 units high at
// planeDistance, the scale is 10 * 2 / 2668, so that 1334 canvas units fill these 10.
Canvas::Placement Canvas::TargetPlacement() const {
    const Camera* eventCamera = EventCamera();
    const Vec2 pixels = eventCamera ? eventCamera->PixelSize() : ScreenSize();
    const CanvasScaler* scaler = Owner()->Get<CanvasScaler>();
    const float factor = scaler ? scaler->ScaleFor(pixels) : 1;
    if (!eventCamera) return {pixels / factor, pixels / 2, {}, factor};
    const Object& eye = *eventCamera->Owner();
    return {pixels / factor, eye.Position() + eye.Forward() * planeDistance, eye.WorldRotation(),
            2 * eventCamera->HalfViewAt(planeDistance).y * factor / pixels.y};
}

void Canvas::FitToScreen() {
    if (space == CanvasSpace::World || !IsRoot()) return;
    const Placement target = TargetPlacement();
    const bool isNew = !ExactlyEqual(target.size, m_Placed.size) ||
                       !ExactlyEqual(target.position, m_Placed.position) ||
                       !(target.rotation == m_Placed.rotation) || target.scale != m_Placed.scale;
    // Also places the canvas again when the target is the same but the object's pose has changed
    // since.
    if (!isNew && m_PlacedPose == Owner()->PoseVersion()) return;

    RectTransform& box = *Box();
    box.SetAnchorMin({0.5f, 0.5f});
    box.SetAnchorMax({0.5f, 0.5f});
    box.SetPivot({0.5f, 0.5f});
    box.SetSizeDelta(target.size);
    Object& owner = *Owner();
    const Object* parent = owner.Parent();
    const float above = parent ? parent->WorldScale().y : 1;
    // The target scale is meant for the world, so the parent's scale is divided out: 2 under a
    // parent of 4 gives 0.5. A parent scaled to zero would cause a division by zero.
    const float scale = above == 0 ? 0 : target.scale / above;
    owner.SetLocalScale({scale, scale, scale});
    owner.SetRotation(target.rotation);
    owner.SetPosition(target.position);
    m_Placed = target;
    // Must be read after the setters above, as it has to stand for the pose that they leave
    // behind.
    m_PlacedPose = owner.PoseVersion();
}

void CanvasScaler::Describe(Fields& f) {
    f("reference", &CanvasScaler::reference);
    f("match", &CanvasScaler::match);
}

float CanvasScaler::ScaleFor(Vec2 pixels) const {
    const float across = pixels.x / reference.x, up = pixels.y / reference.y;
    // Blends the logarithms, so that halving and doubling weigh the same: ratios of 2 and 8 with
    // match 0.5 give 4, not 5.
    const float scale = std::exp2(Lerp(std::log2(across), std::log2(up), match));
    // A screen or reference size of zero can lead to zero, infinity or NaN, by which no caller
    // could divide.
    return std::isfinite(scale) && scale > 0 ? scale : 1;
}

void InputRaycaster::Describe(Fields&) {}

void CanvasGroup::Describe(Fields& f) {
    f("alpha", &CanvasGroup::alpha);
    f("interactable", &CanvasGroup::interactable);
    f("blocksRaycasts", &CanvasGroup::blocksRaycasts);
    f("ignoreParentGroups", &CanvasGroup::ignoreParentGroups);
}

void Mask::Describe(Fields& f) {
    f("showGraphic", &Mask::showGraphic);
}

void RectMask::Describe(Fields& f) {
    f.Base<Mask>();
}

// The header declares this instantiation as extern, so it has to exist in one source file for the
// others to link.
template ClassInfo& ClassOf<Canvas>();

template ClassInfo& ClassOf<InputRaycaster>();

}  // namespace engine
