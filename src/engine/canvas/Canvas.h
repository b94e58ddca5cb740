#pragma once

#include "engine/canvas/CanvasPart.h"
#include "engine/maths/Rotation.h"
#include "engine/objects/Ref.h"
#include "engine_core/EnumNames.h"
#include "engine_core/Vector.h"

namespace engine {

class Camera;

/// Overlay: drawn directly on the screen. Camera: fills the view of its camera. World: placed in
/// the scene like any other object.
enum class CanvasSpace : int32_t { Overlay, Camera, World };
const EnumNames& NamesOf(CanvasSpace);

/// The root of a UI tree, or a nested part with its own sorting order. A root canvas controls the
/// rectangle and pose of its object, except in world space.
class Canvas : public CanvasPart<&CanvasParts::canvas> {
  public:
    static void Describe(Fields& f);

    CanvasSpace space = CanvasSpace::Camera;
    /// Null: the camera that shows the owner's layer. If there is none, the canvas is drawn
    /// directly on the screen.
    Ref<Camera> camera;
    float planeDistance = 100;
    /// Nested canvases follow their parent's order unless this is set.
    bool overrideSorting = false;
    int sortingLayer = 0;

    /// A nested canvas without `overrideSorting` returns its parent's order.
    int SortingOrder() const;
    void SetSortingOrder(int order) { m_SortingOrder = order; }
    Canvas* RootCanvas();
    /// The camera that shows the canvas; null when it is drawn directly on the screen.
    Camera* EventCamera() const;

    /// All enabled canvases, in the order in which they were enabled.
    static const std::vector<Canvas*>& All();
    bool IsRoot() const { return !ParentCanvas(); }
    /// Fits a root canvas to the screen or its camera's view. Called before every drawing.
    void FitToScreen();

    void Enabled() override;
    void Disabled() override;

  private:
    Canvas* ParentCanvas() const;
    const Canvas& Root() const;

    /// The size and pose with which a root canvas fills the screen or its camera's view.
    struct Placement {
        Vec2 size;
        Vec3 position;
        Rotation rotation;
        float scale = 1;
    };
    Placement TargetPlacement() const;

    int m_SortingOrder = 0;
    uint32_t m_PlacedPose = 0;  // PoseVersion() when last placed
    Placement m_Placed;
};
extern template ClassInfo& ClassOf<Canvas>();

/// Scales a root canvas so that it is `reference.x` units wide (match 0) or `reference.y` units
/// high (match 1).
class CanvasScaler : public CanvasPart<&CanvasParts::scaler> {
  public:
    static void Describe(Fields& f);
    Vec2 reference{750, 1334};
    float match = 0;

    /// Returns the number of screen pixels per canvas unit.
    float ScaleFor(Vec2 pixels) const;
};

/// Makes the graphics of its canvas tappable. Each nested canvas needs its own.
class InputRaycaster : public CanvasPart<&CanvasParts::raycaster> {
  public:
    static void Describe(Fields& f);
};
extern template ClassInfo& ClassOf<InputRaycaster>();

/// Controls the opacity and input of its object and everything below.
class CanvasGroup : public CanvasPart<&CanvasParts::group> {
  public:
    static void Describe(Fields& f);
    float alpha = 1;
    bool interactable = true;
    bool blocksRaycasts = true;
    bool ignoreParentGroups = false;
};

/// Clips its object and everything below to its rectangle. `showGraphic`: the mask's own graphic is
/// drawn, too.
class Mask : public CanvasPart<&CanvasParts::mask> {
  public:
    static void Describe(Fields& f);
    bool showGraphic = true;
};

/// The same as Mask, for objects without a graphic.
class RectMask : public Mask {
  public:
    static void Describe(Fields& f);
};

}  // namespace engine
