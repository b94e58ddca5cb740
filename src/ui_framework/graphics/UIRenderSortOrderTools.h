#pragma once

namespace engine {
class Canvas;
class Object;
}  // namespace engine

/// Keeps what belongs to a window in front of the canvas it lies on. Templates give orders from 0
/// to 99 within the window; the hundreds are those of the layer.
class UIRenderSortOrderTools {
  public:
    /// Of the object or the nearest one above, at most `maxSortDepth` objects up.
    static engine::Canvas* GetCurrentCanvas(engine::Object* object, int maxSortDepth);
    /// Can be repeated: what stands right stays as it is.
    static void FreshSortOrder(engine::Object* root);
    /// Gives a window a canvas of its own at that order, in front of figures that stand in others.
    static void StandInFront(engine::Object& window, int order);
};
