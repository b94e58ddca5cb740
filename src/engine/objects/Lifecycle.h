#pragma once

#include <vector>

#include "engine/objects/Object.h"

namespace engine {

/// Decides when components come to life, are enabled, disabled and end. Whatever changes whether
/// an object is active leads here.
class Lifecycle {
  public:
    /// Makes the trees below these objects as active as their flags say, and calls what follows
    /// from it: Created on all of them, then Enabled; or Disabled.
    static void Refresh(const std::vector<Object*>& roots);
    static void Refresh(Object& root);
    /// For a component just added.
    static void Begin(Component& component);
    /// Enables or disables a component whose flags have changed.
    static void Sync(Component& component);

    static void End(Object& root);
    static void End(Component& component);
    static void EndLater(Object& root);
    static void EndLater(Component& component);
    /// Ends what is due and frees the memory of all that has ended.
    static void EndFrame();

  private:
    class Walk;
    static bool ShouldBeActive(const Object& object);
    static void Mark(Object& object, bool active, Walk& walk);
    static void Collect(Object& object, Walk& walk);
    static void Create(Component& component);
    static void TellDestroyed(Component& component);
    static void Bury(Object& object);
    static void Bury(Component& component);
    static void FreeMemory();
};

}  // namespace engine
