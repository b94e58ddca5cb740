#pragma once

#include "engine/drawing/Sorting.h"
#include "engine/maths/Matrix.h"

namespace engine {

class Camera;
class Canvas;
class Graphic;
class Object;
class RectTransform;

/// Maps world positions to screen pixels as seen by a camera. Without one, world units are pixels.
class ScreenMap {
  public:
    explicit ScreenMap(const Camera* camera);

    Matrix LocalToScreen(const Matrix& localToWorld) const { return m_Matrix * localToWorld; }
    Rect Screen() const { return m_Screen; }

  private:
    Matrix m_Matrix;
    Rect m_Screen;
};

/// Returns the axis-aligned rectangle that `rect` covers on the screen; empty when a part of it is
/// behind the camera.
Rect AreaOf(const Matrix& localToScreen, Rect rect);

/// Returns the number of screen pixels per local unit, at the pivot.
float PixelsPerUnit(const Matrix& localToScreen);

/// What a graphic inherits from the objects above it.
struct CanvasState {
    DrawOrder order;
    float alpha = 1;
    float pixelsPerUnit = 1;  // of the canvas itself
    Rect clip;                // screen pixels; the whole screen without a mask
    bool isClipped = false;
    bool hasRaycaster = false;
    bool blocksRaycasts = true;
};

/// Visits the visible graphics of canvases, parents before their children.
class CanvasVisitor {
  public:
    virtual ~CanvasVisitor() = default;
    /// Visits all canvases, each once for every camera that shows it.
    void Run();

  protected:
    virtual void Visit(Graphic& graphic, const CanvasState& state) = 0;
    const ScreenMap& Map() const { return *m_Map; }

  private:
    void WalkFor(const Canvas& root, const Camera* camera);
    void Walk(const Object& object, const CanvasState& state);
    bool Enter(const RectTransform& box, CanvasState& state) const;
    const ScreenMap* m_Map = nullptr;
};

}  // namespace engine
