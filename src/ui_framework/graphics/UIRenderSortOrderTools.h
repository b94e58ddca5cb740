#pragma once

namespace engine {
class Canvas;
class Object;
}  // namespace engine

/// Keeps the parts of a window in front of the canvas they lie on. Templates use orders from 0 to
/// 99 within the window; the hundreds are those of the layer.
class UIRenderSortOrderTools {
  public:
    /// Returns the nearest canvas from the object upwards, within `maxSortDepth` objects, or null.
    static engine::Canvas* GetCurrentCanvas(engine::Object* object, int maxSortDepth);
    /// Sorts everything below `root`. Can be called again: correct orders do not change.
    static void FreshSortOrder(engine::Object* root);
    /// Gives a window its own canvas with that order, in front of the models in other windows.
    static void OverrideSortOrder(engine::Object& window, int order);
};
