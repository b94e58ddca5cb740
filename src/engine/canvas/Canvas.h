#pragma once

#include "engine/canvas/CanvasPart.h"
#include "engine/maths/Rotation.h"
#include "engine/objects/Ref.h"
#include "engine_core/EnumNames.h"
#include "engine_core/Vector.h"

namespace engine {

class Camera;

/// Overlay: straight on the screen. Camera: fills the view of its camera. World: stands in the
/// scene as its owner does.
enum class CanvasSpace : int32_t { Overlay, Camera, World };
const EnumNames& NamesOf(CanvasSpace);

/// The root of a UI tree, or a nested part of one with an order of its own. The rectangle and the
/// pose of a root belong to it, except in the world.
class Canvas : public CanvasPart<&CanvasParts::canvas> {
  public:
    static void Describe(Fields& f);

    CanvasSpace space = CanvasSpace::Camera;
    /// None: whichever looks at the owner's layer; without any, the canvas lies on the screen.
    Ref<Camera> camera;
    float planeDistance = 100;
    /// Nested canvases follow their parent's order unless this is set.
    bool overrideSorting = false;
    int sortingLayer = 0;

    /// For a nested canvas without an order of its own, its parent's.
    int SortingOrder() const;
    void SetSortingOrder(int order) { m_SortingOrder = order; }
    Canvas* RootCanvas();
    /// None when screen points need no camera.
    Camera* EventCamera() const;

    /// The enabled ones, in the order in which they were enabled.
    static const std::vector<Canvas*>& All();
    bool IsRoot() const { return !Above(); }
    /// Takes the size of the screen. Happens before every drawing.
    void FitToScreen();

    void Enabled() override;
    void Disabled() override;

  private:
    Canvas* Above() const;
    const Canvas& Root() const;

    /// What the screen and the camera ask of the owner of a root.
    struct Placement {
        Vec2 size;
        Vec3 position;
        Rotation rotation;
        float scale = 1;
    };
    Placement WantedPlacement() const;

    int m_SortingOrder = 0;
    uint32_t m_PlacedPose = 0;  // PoseVersion() when last placed
    Placement m_Placed;
};
extern template ClassInfo& ClassOf<Canvas>();

/// Sizes a root canvas so that it measures `reference` units across (match 0) or up (match 1).
class CanvasScaler : public CanvasPart<&CanvasParts::scaler> {
  public:
    static void Describe(Fields& f);
    Vec2 reference{750, 1334};
    float match = 0;

    /// Screen pixels of one canvas unit.
    float ScaleFor(Vec2 pixels) const;
};

/// Without one of these on its canvas, nothing there can be tapped.
class InputRaycaster : public CanvasPart<&CanvasParts::raycaster> {
  public:
    static void Describe(Fields& f);
};
extern template ClassInfo& ClassOf<InputRaycaster>();

/// Fades, and takes or leaves input, for everything below.
class CanvasGroup : public CanvasPart<&CanvasParts::group> {
  public:
    static void Describe(Fields& f);
    float alpha = 1;
    bool interactable = true;
    bool blocksRaycasts = true;
    bool ignoreParentGroups = false;
};

/// Clips what is below to this rectangle. `showGraphic` draws the mask's own picture too.
class Mask : public CanvasPart<&CanvasParts::mask> {
  public:
    static void Describe(Fields& f);
    bool showGraphic = true;
};

/// A mask that needs no picture.
class RectMask : public Mask {
  public:
    static void Describe(Fields& f);
};

}  // namespace engine
