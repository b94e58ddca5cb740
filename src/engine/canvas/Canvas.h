#pragma once

#include "engine/maths/Matrix.h"
#include "engine/objects/Component.h"
#include "engine/objects/Ref.h"

namespace engine {

class Camera;

enum class CanvasSpace : int32_t { Overlay, Camera, World };

/// The root of a UI tree, or a nested part of one with an order of its own.
class Canvas : public Component {
  public:
    static void Describe(Fields& f);

    CanvasSpace space = CanvasSpace::Camera;
    Ref<Camera> camera;
    float planeDistance = 100;
    /// Nested canvases follow their parent's order unless this is set.
    bool overrideSorting = false;
    int sortingLayer = 0;

    int SortingOrder() const;
    void SetSortingOrder(int order) { m_SortingOrder = order; }
    Canvas* RootCanvas();
    Camera* EventCamera() const;
    /// Canvas units to screen pixels.
    float ScaleFactor() const;

    void Enabled() override;
    void Disabled() override;

  private:
    int m_SortingOrder = 0;
};

/// Sizes a root canvas so that it measures `reference` units across (match 0) or up (match 1).
class CanvasScaler : public Component {
  public:
    static void Describe(Fields& f);
    Vec2 reference{750, 1334};
    float match = 0;
};

/// Without one of these on its canvas, nothing there can be tapped.
class InputRaycaster : public Component {
  public:
    static void Describe(Fields& f);
};

/// Fades, and takes or leaves input, for everything below.
class CanvasGroup : public Component {
  public:
    static void Describe(Fields& f);
    float alpha = 1;
    bool interactable = true;
    bool blocksRaycasts = true;
    bool ignoreParentGroups = false;
};

/// Clips what is below to this rectangle. `showGraphic` draws the mask's own picture too.
class Mask : public Component {
  public:
    static void Describe(Fields& f);
    bool showGraphic = true;
};

}  // namespace engine
