#pragma once

#include "engine/drawing/Sorting.h"
#include "engine/maths/Matrix.h"

namespace engine {

class Camera;
class Canvas;
class Graphic;
class Object;
class RectTransform;

/// From the world to the pixels of the screen, as a camera sees them; without one, a world unit is
/// a pixel.
class ScreenMap {
  public:
    explicit ScreenMap(const Camera* camera);

    Matrix From(const Matrix& localToWorld) const { return m_Matrix * localToWorld; }
    Rect Screen() const { return m_Screen; }

  private:
    Matrix m_Matrix;
    Rect m_Screen;
};

/// The upright rectangle that a rectangle covers on the screen; empty when a part of it lies behind
/// the camera.
Rect AreaOf(const Matrix& localToScreen, Rect rect);

/// Screen pixels of one local unit, at the pivot.
float PixelsPerUnit(const Matrix& localToScreen);

/// What everything above a graphic makes of it.
struct CanvasPlace {
    DrawOrder order;
    float alpha = 1;
    float pixelsPerUnit = 1;  // of the canvas itself
    Rect clip;                // screen pixels; the whole screen where no mask is
    bool isClipped = false;
    bool hasRaycaster = false;
    bool blocksRaycasts = true;
};

/// Goes through the visible graphics of canvases, each before those that lie on it.
class CanvasWalk {
  public:
    virtual ~CanvasWalk() = default;
    /// All canvases, each for every camera that shows it.
    void Run();

  protected:
    virtual void Visit(Graphic& graphic, const CanvasPlace& place) = 0;
    const ScreenMap& Map() const { return *m_Map; }

  private:
    void WalkFor(const Canvas& root, const Camera* camera);
    void Walk(const Object& object, const CanvasPlace& place);
    bool Enter(const RectTransform& box, CanvasPlace& place) const;
    const ScreenMap* m_Map = nullptr;
};

}  // namespace engine
