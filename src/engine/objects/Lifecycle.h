#pragma once

#include <vector>

#include "engine/objects/Object.h"

namespace engine {

/// Creates, enables, disables and destroys components. Every change that can make an object active
/// or inactive goes through this class.
class Lifecycle {
  public:
    /// Updates the active state of these trees from their flags and calls the matching callbacks:
    /// Created on all components, then Enabled; or Disabled.
    static void Refresh(const std::vector<Object*>& roots);
    static void Refresh(Object& root);
    /// Starts a component that was just added.
    static void Begin(Component& component);
    /// Enables or disables a component whose flags have changed.
    static void Sync(Component& component);

    static void End(Object& root);
    static void End(Component& component);
    static void EndLater(Object& root);
    static void EndLater(Component& component);
    /// Destroys what EndLater() was given, and frees the memory of everything destroyed.
    static void EndFrame();

  private:
    class ComponentList;
    static bool ShouldBeActive(const Object& object);
    static void Mark(Object& object, bool active, ComponentList& components);
    static void Collect(Object& object, ComponentList& components);
    static void Create(Component& component);
    static void CallDestroyed(Component& component);
    static void MarkDead(Object& object);
    static void MarkDead(Component& component);
    static void FreeMemory();
};

}  // namespace engine
